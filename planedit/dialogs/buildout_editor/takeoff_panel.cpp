#include "planedit/dialogs/buildout_editor/takeoff_panel.h"

TakeoffPanel::TakeoffPanel(Cad_Fks& host, const ui::Layout& layout, ui::Ids edits, const ui::Rules& rules)
    : BuildoutPanel(host, host.Plan(), layout, rules), host_(host), job_(host.Job()), edits_(edits) {}

void TakeoffPanel::EvInitDialog() {
  OpenEdits(job_.IsBatch());
  ShowSpec();
  takenOff_ = Sizes();
}

std::string TakeoffPanel::Sizes() const {
  std::string sizes;
  for (int id = edits_.first; id <= edits_.last; ++id) sizes += Entry(id) + '/';
  return sizes;
}

bool TakeoffPanel::TakeOffChanges() {
  if (Sizes() == takenOff_) return false;
  endsDialog_ = true;
  CmTakeoff();
  return true;
}

void TakeoffPanel::OpenEdits(bool open) {
  Enable(edits_, open);
  Enable(kStart, !open);
  Enable({kTakeOff, kGiveUp}, open);
}

bool TakeoffPanel::EvKey(int key) {  // from its last button Tab leads on to the choices of the host
  const bool last = Focused() >= kStart && !Enabled(Focused() + 1);
  return key == platform::Tab && last && host_.Focus(fks::kCategory);
}

bool TakeoffPanel::TakesTyped() {  // what stands in the field counts as if it was confirmed; false: it is refused
  const int field = Focused();
  if (!edits_.Has(field) || Text(field) == Entry(field)) return true;
  const std::string before = Entry(field);
  EnterField();
  return Entry(field) != before;
}

void TakeoffPanel::EvCommand(int key) {
  switch (key) {
    case kEnter: return EnterField();
    case kF10:
      if (TakesTyped()) host_.PostKey(key);
      return;
    case kEscape:
    case fks::kNotesKey: return host_.PostKey(key);
    case fks::kEdit:
    case fks::kConcretePage:
    case fks::kBarPage:
      if (job_.IsBatch()) return;
      OpenEdits(false);
      ReturnToHost();
      return host_.Key(key);
    case kStart:
    case kTakeOff:
    case kGiveUp: return Command(key);
  }
}

void TakeoffPanel::Command(int id) {
  if (id == kStart || (id == kGiveUp && job_.IsBatch())) {
    OpenEdits(true);
    Focus(edits_.first);
  } else if (id == kGiveUp && Enabled(kGiveUp)) {
    ShowStored();
    OpenEdits(false);
    ReturnToHost();
  } else if (id == kTakeOff && Enabled(kTakeOff)) {
    endsDialog_ = false;
    if (!host_.IsEditing()) return CmTakeoff();
    platform::Beep();
    platform::Box(Handle(), "明細の編集を、終了してから\n\n‘拾い出し’を実行して下さい。", "Error !");
  }
}

bool TakeoffPanel::AskToClear(std::string_view question, int fieldOnNo) {
  platform::Beep();
  if (!platform::Ask(Handle(), question, "確　認！", platform::Icon::Question, platform::OnEnter::No)) {
    Focus(fieldOnNo);
    return false;
  }
  if (!job_.Clear() && !job_.IsBatch()) return false;
  host_.Tick(fks::kFixed, 0);
  Tell(job_.Lines().IsEmpty() ? Cad_Fks::kFinish : Cad_Fks::kLinesCleared);
  return true;
}

void TakeoffPanel::ShowLines(bool all) {
  endsDialog_ &= all;
  Tell(job_.IsBatch() ? Cad_Fks::kFinish : Cad_Fks::kLinesMade);
}

void TakeoffPanel::Tell(Cad_Fks::PanelReport report) {
  takenOff_ = Sizes();
  OpenEdits(false);
  ReturnToHost();
  platform::Send(host_.Handle(), {UM_BUILDOUT_PANEL, endsDialog_ ? Cad_Fks::kFinish : report});
}
