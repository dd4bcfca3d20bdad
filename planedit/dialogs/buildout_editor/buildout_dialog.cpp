#include "planedit/dialogs/buildout_editor/buildout_dialog.h"

#include "planedit/dialogs/buildout_editor/beam_takeoff_panel.h"
#include "planedit/dialogs/buildout_editor/column_takeoff_panel.h"
#include "planedit/dialogs/buildout_editor/slab_takeoff_panel.h"
#include "planedit/dialogs/buildout_editor/special_notes.h"
#include "planedit/dialogs/buildout_editor/wall_takeoff_panel.h"

using namespace fks;
using plan::LinePage, plan::MemberKind;

namespace {

constexpr int kLastTop = plan::BuildoutLineTable::kLines - kRows;
constexpr std::pair<int, int> kOptionBoxes[] = {
    {kFixed, takeoff::kLinesFixed}, {kNoBars, takeoff::kWithoutBars}, {kNoFormwork, takeoff::kWithoutFormwork}};

}  // namespace

Cad_Fks::Cad_Fks(PlanWindow& plan)
    : Dialog(&plan.Window(), IDD_DIALOG_F, IDA_ACCEL_4),
      plan_(plan),
      state_(plan.State()),
      job_(Handle(), plan.State(), plan.Lines()),
      lines_(job_.Lines()),
      kinds_(*this, job_.Kind()),
      names_(*this),
      summary_(*this) {
  for (const ui::Ids cells : kCellControls) SetLimit(cells, 9);
  SetLimit(plan::cell::kKind, 1);
  SetLimit(plan::cell::kComment, takeoff::kCommentBytes);
}

void Cad_Fks::EvInitDialog() {
  StandAside();
  plan_.dropEntry = [this] { job_.PutBack(); };
  job_.ReadLines();
  for (const ui::Ids cells : kCellControls) Show(cells, false);
  Enable(kEdit, !job_.IsBatch());
  Enable(kF10, !job_.IsBatch());
  Enable({kInsert, kDelete}, false);
  Enable(kNotes, job_.Kind() == MemberKind::Beam);
  Fill(kPages, {"ｺﾝｸﾘｰﾄ・型枠(&C)", "鉄　筋(&D)"});
  Select(kPages, 0);
  ShowChoices();
  OpenPanel();
  usual_.concrete = std::visit([](const auto& member) { return member.concreteKind; }, panel_->Figures());
  SetText(kGuide, GuideText(job_.Kind(), 0));
  RefreshLineView();
  if (job_.IsBatch()) PostKey(kToPanel);  // when this has been shown, and has taken the keyboard
}

void Cad_Fks::StandAside() {  // in that half of the plan in which the marker is not
  constexpr int kCaption = 24;
  PutAtEdge(*this, plan_, Side::Right);
  const ui::Rect area = plan_.PlanArea(), own = Place();
  const ui::Rect& client = state_.scope.client;
  if (state_.scope.ToScreen(state_.marker).y <= (client.top + client.bottom) / 2) return;
  SetPlace(0, {own.left, area.top + kCaption, own.right, area.top + kCaption + own.bottom - own.top});
}

void Cad_Fks::PutOverLines(Dialog& box) const {
  const ui::Rect own = Place(), row = Place(kFirstRow + kRows / 2);
  box.CentreAt({own.left + (row.left + row.right) / 2, own.top + row.top});
}

void Cad_Fks::ShowChoices() {
  const plan::BuildoutChoices stored = job_.StoredChoices(plan_.User());
  std::vector<std::string> names;
  for (const auto& name : state_.keyPlan.tallyName) names.emplace_back(name.view());
  const bool listed = stored.tallyGroup >= 1 && stored.tallyGroup <= std::ssize(names);
  Fill(kCategory, std::move(names));
  Select(kCategory, listed ? stored.tallyGroup - 1 : -1);
  Enable(kNoFormwork, job_.Kind() == MemberKind::Column || job_.Kind() == MemberKind::Beam);
  for (const auto& [box, option] : kOptionBoxes) Tick(box, Enabled(box) && (stored.options & option) != 0);
}

plan::BuildoutChoices Cad_Fks::Choices() const {
  plan::BuildoutChoices choices{Selected(kCategory) + 1};
  for (const auto& [box, option] : kOptionBoxes) choices.options |= Ticked(box) ? option : 0;
  return choices;
}

void Cad_Fks::OpenPanel() {
  std::unique_ptr<TakeoffPanel> panel;
  switch (job_.Kind()) {
    case MemberKind::Column: panel = std::make_unique<Cad_Fc>(*this); break;
    case MemberKind::Beam: panel.reset(beamPanel_ = new Cad_Fg(*this)); break;
    case MemberKind::Slab: panel = std::make_unique<Cad_Fs>(*this); break;
    default: panel = std::make_unique<Cad_Fw>(*this);
  }
  panel_ = panel.get();
  constexpr int kMargin = 5;
  const ui::Rect size = panel->Place();
  panel->SetPlace(0, {kMargin, kMargin, kMargin + size.right, kMargin + size.bottom});
  Open(std::move(panel));
}

void Cad_Fks::OpenSpecialNotes() {
  if (!Enabled(kNotes)) return;
  Enable(kNotes, false);  // until they are closed
  Open(std::make_unique<Cad_Toki>(*this, beamPanel_->Entered()));
}

// ---- keys and buttons

void Cad_Fks::EvCommand(int key) {
  switch (key) {
    case kEnter: return ConfirmField();
    case kUp:
    case kDown:
    case kPageUp:
    case kPageDown: return Focused() == kCategory ? MoveInCategories(key) : MoveCursor(key);
    case kNotesKey: return OpenSpecialNotes();
    case kToPanel: return panel_->Key(TakeoffPanel::kStart);
    case kConcretePage: return page_ == LinePage::Concrete ? void() : ShowPage(LinePage::Concrete);
    case kBarPage: return page_ == LinePage::Bars ? void() : ShowPage(LinePage::Bars);
  }
  if (key >= kPanelButtons && key < kConcretePage) return panel_->Key(TakeoffPanel::kStart + key - kPanelButtons);
  if (key >= kQuickLines && key < kQuickLines + 4) return QuickLine(key - kQuickLines);
  Command(key);
}

void Cad_Fks::Command(int id) {
  if (!Enabled(id)) return;
  switch (id) {
    case kEdit: return ToggleEditMode();
    case kInsert: return InsertLine();
    case kDelete: return DeleteLine();
    case kNotes: return OpenSpecialNotes();
    case kF10: return editing_ ? ConfirmLine() : CmOk();
    case kEscape: return GiveUp();
  }
}

void Cad_Fks::EvSelChange(int id) {
  if (id == kPages) ShowPage(Selected(kPages) == 0 ? LinePage::Concrete : LinePage::Bars);
}

int Cad_Fks::EvMessage(ui::Message message) {
  if (message.number != UM_BUILDOUT_PANEL) return 0;
  if (message.word == kFinish) CmOk();
  if (message.word == kLinesMade || message.word == kLinesCleared) {
    top_ = 0;
    RefreshLineView();
    Focus(kF10);
  }
  return 1;
}

// ---- the view

void Cad_Fks::ShowPage(LinePage page) {
  if (!KeepLine()) return Select(kPages, page_ == LinePage::Bars);
  page_ = page;
  Select(kPages, page == LinePage::Bars);
  CloseLine();
  RefreshLineView();
}

void Cad_Fks::MoveCursor(int key) {
  int top = top_, row = row_;
  if (key == kUp) --(editing_ && row > 0 ? row : top);
  if (key == kDown) ++(editing_ && row < kRows - 1 ? row : top);
  if (key == kPageDown) top = (top / kRows + 1) * kRows;
  if (key == kPageUp) top = (top + kRows - 1) / kRows * kRows - kRows;
  if (top < 0 || top > kLastTop) return platform::Beep();
  if (!KeepLine()) return;
  CloseLine();
  top_ = top;
  row_ = row;
  RefreshLineView();
}

void Cad_Fks::MoveInCategories(int key) {
  if (key == kUp || key == kDown) return StepInList(kCategory, key == kUp ? -1 : 1);
  SetTop(kCategory, key == kPageUp ? 0 : std::max(Top(kCategory), kRows));
}

void Cad_Fks::RefreshLineView() {
  SetText(kHeader, std::string(" ") + plan::HeaderOf(page_));
  Show(kDivider, page_ == LinePage::Concrete);
  for (int row = 0; row < kRows; ++row) {
    const BuildoutLineRecord& line = lines_[top_ + row];
    const bool current = editing_ && row == row_;
    SetText(kFirstRow + row, job_.IsBatch() ? "" : plan::RowText(line, top_ + row + 1, page_, job_.Kind(), state_.spec));
    SetTint({kFirstRow + row, !current && takeoff::IsByHand(line.kind) ? kHandLine : kBlack, current ? kCurrentRow : kWhite});
  }
  if (!editing_) return;
  LayOverRow(plan::cell::kKind);
  SetText(plan::cell::kKind, ConfirmedText(plan::cell::kKind));
  Focus(plan::cell::kKind);
  ShowHelpers(plan::cell::kKind);  // beside this row, also when the focus was there before
}

// ---- the end

void Cad_Fks::CmOk() {
  OpenList(kCategory, false);
  if (panel_->TakeOffChanges()) return;
  if (!job_.StoreLines(Choices())) return;
  plan_.State().miscCopySource = job_.FirstHit().member;
  Close();
}

void Cad_Fks::GiveUp() {
  constexpr const char* kQuestion = "入力した明細は、登録されていません。\n\n登録せずに終了しますか？";
  const bool entered = unstored_ || EnteredLine();
  if (!entered || platform::Ask(Handle(), kQuestion, "確　認！", platform::Icon::Question, platform::OnEnter::No)) Close();
}

void Cad_Fks::Report() {
  OpenList(kCategory, false);
  job_.PutBack();
  plan_.dropEntry = nullptr;
  platform::Post(Owner().Handle(), ChildResult(plan::AnswerCode::Buildout, 0));
}
