#include "planedit/dialogs/members/member_panel.h"

#include "common/core/number.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/formwork.h"
#include "planedit/dialogs/buildout/beam_panel.h"
#include "planedit/dialogs/buildout/column_panel.h"
#include "planedit/dialogs/members/bend_point_dialog.h"
#include "planedit/dialogs/members/member_panel_layout.h"
#include "planedit/dialogs/members/slope_dialog.h"

using namespace ui;
using plan::MemberKind;

namespace {

constexpr int kLines = 10, kUsualOffset = 75;
const Rules kRules = {.fields = {{{kSection, kOffsetX}, 5, "%s"}}, .moves = {}, .report = {}};

const char* const kTurns[] = {"  0ﾟ", " 90ﾟ", "180ﾟ", "270ﾟ"};

}  // namespace

Cad_7::Cad_7(PlanWindow& plan) : PlanDialog(plan.Window(), plan, IDD_DIALOG_7, IDA_ACCEL_7, kRules), last_(kSection) {
  answer_ = ChildResult(plan::AnswerCode::MemberSet, kNothing);
}

void Cad_7::EvInitDialog() {
  pickMode_ = plan::WayOfPicking(state_);
  picked_ = plan::ReadPickedMember(state_, pickMode_);
  PlanDialog::EvInitDialog();

  const bool wide = Is(MemberKind::Column) || Is(MemberKind::Beam);
  Rect place = Place();
  if (!wide) place.right = place.left + (place.right - place.left) * kPanelHalf / kPanelWidth;
  SetPlace(0, place);
  PutAtEdge(*this, plan_, Side::Right);
  if (wide) OpenBuildout();
  Focus(kSection);
}

void Cad_7::ShowSpec() {
  const plan::PlacementState& placement = state_.placement;
  const bool exists = picked_.exists, beam = Is(MemberKind::Beam), slab = Is(MemberKind::Slab), column = Is(MemberKind::Column);
  ShowSection(picked_.number, picked_.digit);
  if (exists && picked_.number == 0) SetEntry(kSection, "");
  existing_ = Entry(kSection);
  ShowRotation(column || Is(MemberKind::IsolatedFooting) ? picked_.digit : 0);
  Enable(kRotation, column || Is(MemberKind::IsolatedFooting));

  const bool aligned = column || IsLine(), flat = picked_.line.a.y == picked_.line.b.y;
  Enable({kOffsetY, kOffsetX}, aligned);
  if (IsLine()) Enable(flat ? kOffsetX : kOffsetY, false);
  for (const int field : {kOffsetY, kOffsetX}) {
    const auto [code, offset] = AlignmentOf(field);
    const bool shown = aligned && offset != 0 && (code != 0 || exists);
    SetEntry(field, shown ? Format("%5d", code == 0 ? offset : offset * code) : "");
  }

  FillList();
  std::vector<std::string> concretes = {"ｷｰﾌﾟﾗﾝ値"};
  for (int kind = 1; kind <= 8; ++kind) concretes.emplace_back(ConcreteName(state_.keyPlan, kind));
  Fill(kConcrete, concretes);
  Select(kConcrete, std::clamp(placement.concreteKind, 0, 8));
  Fill(kDirection, {"自動設定", "ｘ方向→", "ｙ方向↑"});
  Select(kDirection, std::clamp(placement.slabDirection, 0, 2));
  Show(kDirection, slab);
  Show(kDirectionLabel, slab);
  Enable(kDirection, pickMode_ == plan::PickMode::SlabByDiagonal);
  Show(kStud, column && pickMode_ != plan::PickMode::InclinedColumn);
  Tick(kStud, placement.column.studColumn != 0);
  Show(kPriority, beam && exists && placement.family == kFoundationBeam);
  Tick(kPriority, placement.beam.priority != 0);

  Show({kFoundationBeams, kSmallBeams}, beam);
  const int storey = state_.currentStorey;
  const bool foundation = storey == 0 || storey < state_.keyPlan.foundationLayers;
  Enable(kFoundationBeams, foundation);
  Enable(kGirders, storey > 0);
  Tick(foundation ? kFoundationBeams : kGirders);
  Unlock();
}

bool Cad_7::IsOneMember() const {
  return (Is(MemberKind::Beam) ? state_.placement.beamPickStatus : state_.placement.footingPickStatus) != plan::PickStatus::Several;
}

// ---- the build-out beside it --------------------------------------------------------------------------------------

void Cad_7::OpenBuildout() {
  std::unique_ptr<Dialog> child;
  if (Is(MemberKind::Column)) {
    plan_.LoadNeighbours();
    auto panel = std::make_unique<Cad_7c>(*this, plan_);
    columnPanel_ = panel.get();
    child = std::move(panel);
  } else {
    const bool one = picked_.exists && picked_.firstSlot == picked_.lastSlot;
    auto panel = std::make_unique<Cad_7g>(*this, plan_, one ? &state_.now.beams[picked_.firstSlot] : nullptr);
    beamPanel_ = panel.get();
    child = std::move(panel);
  }
  const Rect own = Place(), place = child->Place();
  const int width = place.right - place.left, height = place.bottom - place.top, gap = (own.bottom - own.top - height) / 2;
  const int right = own.right - own.left - gap;
  child->SetPlace(0, {right - width, gap, right, gap + height});
  Open(std::move(child));
  ShowBuildout();
}

void Cad_7::ShowBuildout() {
  const plan::PlacementState& placement = state_.placement;
  if (columnPanel_) columnPanel_->ShowSection(placement.section, placement.digit);
  if (beamPanel_) beamPanel_->ShowSection(placement.family, placement.section);
}

// ---- the section --------------------------------------------------------------------------------------------------

void Cad_7::FillList() {
  std::vector<std::string> lines = plan::SectionLines(state_);
  if (picked_.exists) lines.insert(lines.begin(), "  0: 削 除");
  listed_ = static_cast<int>(lines.size());
  Fill(kList, std::move(lines));
}

// A section that was registered moves those of the following families on: the panel goes on showing the same one.
void Cad_7::RenewNumbers() {
  if (!Is(MemberKind::Beam)) return;
  const plan::PlacementState& placement = state_.placement;
  if (picked_.exists && picked_.firstSlot >= 0) {
    const auto [family, section] = SectionNumber::Of(state_.now.beams[picked_.firstSlot].sectionWord);
    picked_.number = plan::NumberOf(state_, {family, section});
    existing_ = Format("%3d.%d", picked_.number, picked_.digit);
  }
  if (const int number = plan::NumberOf(state_, {placement.family, placement.section})) ShowSection(number, placement.digit);
}

void Cad_7::ChooseFromList() {
  const int number = Selected(kList) + (picked_.exists ? 0 : 1);
  if (Selected(kList) < 0 || busy_ != Free) return;
  if (number == 0) return Answer(kDelete);
  ShowSection(number, rotation_);
  Focus(kSection);
  if (Is(MemberKind::Column) || IsLine()) EnterField();
}

void Cad_7::ShowSection(int number, int digit) { SetEntry(kSection, Format("%3d.%d", number, digit)); }

void Cad_7::ShowRotation(int digit) {
  rotation_ = digit;
  SetText(kRotation, kTurns[digit & 3]);
}

bool Cad_7::TakeSection(const std::string& text, bool typed) {
  plan::PlacementState& placement = state_.placement;
  const std::string shown = Format("%5.1f", Real(text));
  const int number = static_cast<int>(Real(shown)), digit = shown.back() - '0';
  if (typed && picked_.exists && Real(text) == 0 && text.find('0') != text.npos) return Answer(kDelete), false;

  const plan::ListedSection section = plan::SectionAt(state_, number);
  const bool turned = Is(MemberKind::Beam) ? digit == 0 || digit == 2 : Is(MemberKind::Slab) && typed ? digit == 0 : digit <= 3;
  if (section.section == 0 || !turned) return Refuse(kSection, "入力エラー！", "ERROR !", typed ? Silent : Loud);
  if (!plan::IsUsable(state_, section)) {
    SetEntry(kSection, existing_);
    placement.digit = picked_.digit;
    ShowRotation(picked_.digit);
    return Refuse(kSection, "断面データが異常です！", "ERROR !", typed ? Silent : Loud);
  }
  RefitFormwork(section, digit);
  placement.digit = digit;
  placement.section = section.section;
  placement.family = section.family;
  placement.sectionValue = Real(shown);
  SetEntry(kSection, shown);
  return true;
}

void Cad_7::RefitFormwork(plan::ListedSection next, int digit) {
  plan::PlacementState& placement = state_.placement;
  const auto width = [&](int family, int section) { return plan::LoadSectionSizes(state_.now.sections, family, section).width; };
  auto& [column, beam, slab] = placement.formwork;
  if (next.section != placement.section) column.reset();
  const auto* section = column ? plan::Registered(state_.now.sections.columns, next.section) : nullptr;
  if (section) plan::FitFaces(*column, plan::BodySize(*section, placement.digit), plan::BodySize(*section, digit));
  if (beam) plan::FitSoffit(*beam, width(placement.family, placement.section), width(next.family, next.section));
  if (slab && plan::UseOf(state_, next.section) != plan::UseOf(state_, placement.section)) slab.reset();  // on the ground it has none below
}

// ---- where the member lies to its line or point -------------------------------------------------------------------

plan::Alignment& Cad_7::AlignmentOf(int field) { return field == kOffsetY ? state_.placement.horizontal : state_.placement.across; }

void Cad_7::TakeDistance(int field, int distance) {
  auto& [code, offset] = AlignmentOf(field);
  offset = code == 0 ? distance : code * distance;
  SetEntry(field, Format("%5d", distance));
}

void Cad_7::StepAlignment(int button) {
  const int field = button <= kDownwards ? kOffsetY : kOffsetX, step = button == kUpwards || button == kRightwards ? -1 : 1;
  auto& [code, offset] = AlignmentOf(field);
  if (!Enabled(field)) return;
  const std::string text = Text(field, 5);
  if (text != Entry(field) && FitsWord(text) && text.find_first_of("0123456789") != text.npos) {  // typed for this side
    code = step;
    TakeDistance(field, Number(text));
    return Repaint();
  }
  if (code == step) return;
  code += step;
  if (step < 0 ? code < 0 : code == 0) offset = -offset;
  SetEntry(field, code == 0 ? "" : Format("%5d", offset == 0 ? kUsualOffset : offset * code));
  Repaint();
}

void Cad_7::ScrollList(int lines) {
  const int top = Top(kList);
  if (lines < 0 || top < listed_ - kLines) SetTop(kList, std::max(0, top + lines));
}

// ---- keys and buttons ---------------------------------------------------------------------------------------------

void Cad_7::EvCommand(int key) {
  if (busy_ != Free) return;
  const bool list = last_ == kConcrete || last_ == kDirection, section = last_ == kSection || last_ == kList;
  const auto press = [this](int button) {
    if (Enabled(button)) Command(button);
  };
  switch (key) {
    case kF1: return press(kCorrection);
    case kF2: return press(kFormwork);
    case kF3: return press(kExtension);
    case kF4: return press(kProvisional);
    case kF5: return press(kActual);
    case kOtherSide: return MoveToOtherSide(*this, plan_);
    case kEscape: return Answer(kNothing);
    case kEnter: return EnterKey();
    case kUpKey:
    case kDownKey: {
      const int step = key == kUpKey ? -1 : 1;
      if (last_ == kOffsetY) return StepAlignment(key == kUpKey ? kUpwards : kDownwards);
      if (list) return StepInList(last_, step);
      if (section) ScrollList(step);
      return;
    }
    case kLeftKey:
    case kRightKey:
      if (last_ == kOffsetX) StepAlignment(key == kLeftKey ? kLeftwards : kRightwards);
      return;
    case kPageDown:
    case kPageUp: {
      if (last_ != kConcrete) return list ? void() : ScrollList(key == kPageDown ? kLines : -kLines);
      const int end = key == kPageDown ? 8 : 0;
      if (Selected(kConcrete) == end) return platform::Beep();
      return Select(kConcrete, end);
    }
    case kAltA:
      if (columnPanel_) columnPanel_->Focus(BuildoutPanel::kFaces);
      if (beamPanel_) beamPanel_->Focus(BuildoutPanel::kFaces);
      return;
    default: return;
  }
}

void Cad_7::EnterKey() {
  if (last_ == kList) return ChooseFromList();
  if (last_ == kConcrete || last_ == kDirection) {
    OpenList(last_, false);
    Focus(kF10);
    return;
  }
  if (Focused() != last_) Focus(last_);  // from a box or radio button back to the fields
  EnterField();
}

void Cad_7::Command(int id) {
  if (id == kProvisional || id == kActual) return StartSectionProgram(id);
  if (busy_ != Free) return;
  switch (id) {
    case kF10: return CmOk();
    case kCancelButton: return Answer(kNothing);
    case kCorrection: return CorrectEnds();
    case kFormwork: return ChooseFormwork();
    case kExtension: return SetExtension();
    case kRotation: {
      const int number = Number(Entry(kSection));
      if (number == 0) platform::Beep();
      if (number != 0) {
        ShowRotation((rotation_ + 1) % 4);
        ShowSection(number, rotation_);
      }
      Focus(kSection);
      return;
    }
    case kUpwards:
    case kDownwards:
    case kLeftwards:
    case kRightwards:
      if (Focus(id <= kDownwards ? kOffsetY : kOffsetX)) StepAlignment(id);
      return;
    default: return;
  }
}

void Cad_7::EvSelChange(int id) {
  if (id == kList) ChooseFromList();
}

void Cad_7::EvSetFocus(int id) {
  for (const Ids remembered : {Ids(kSection, kOffsetX), Ids(kList), Ids(kConcrete, kDirection), Ids(kF10), Ids(kCancelButton)})
    if (remembered.Has(id)) last_ = id;
  if (busy_ != Free) return;
  if (id == kOffsetY || id == kOffsetX) return plan_.Guide("※ 通り芯からの距離を入力して下さい。（矢印で寄せる側） 【ESC】ｷｬﾝｾﾙ");
  plan_.Prompt(picked_.exists ? plan::Prompt::ExistingSection : plan::Prompt::NewSection);
}

void Cad_7::EvKillFocus(int id) {
  if (busy_ != Free) return;
  const std::string typed = Text(id, 5);
  if ((id == kOffsetY || id == kOffsetX) && FitsWord(typed)) return typed != Entry(id) ? TakeDistance(id, Number(typed)) : void();
  const bool section = id == kSection && plan::IsUsable(state_, plan::SectionAt(state_, static_cast<int>(Real(typed))));
  section ? SetEntry(id, typed) : PlanDialog::EvKillFocus(id);  // OK counts what is shown
}

bool Cad_7::TakeEntry(int id, std::string& text) {
  if (id == kSection) {
    if (!TakeSection(text, true)) return false;
    text = Entry(kSection);
    return true;
  }
  if (!FitsWord(text)) return Refuse(id, "入力エラー！");
  TakeDistance(id, Number(text));
  text = Entry(id);
  return true;
}

void Cad_7::EvEntered(int id) {
  if (id != kSection) {
    if (id == kOffsetX || !Focus(kOffsetX)) Finish();
    return;
  }
  if (Is(MemberKind::Slab) || Is(MemberKind::IsolatedFooting)) return Finish();
  if (Is(MemberKind::Column)) ShowRotation(state_.placement.digit);
  Show(kPriority, state_.placement.family == kFoundationBeam && Is(MemberKind::Beam));
  Unlock();
  ShowBuildout();
  if (!Focus(kOffsetY)) Focus(kOffsetX);
}

// ---- the end ------------------------------------------------------------------------------------------------------

bool Cad_7::StoreSpec() {  // by the button
  Finish();
  return false;
}

void Cad_7::Finish() {
  if (!TakeSection(Entry(kSection), false)) return;
  if (Is(MemberKind::Column) && pickMode_ == plan::PickMode::InclinedColumn) return OpenSub(std::make_unique<Cad_71>(*this, plan_));
  if (plan::ShapeOf(pickMode_) == MemberShape::Arc) return OpenSub(std::make_unique<Cad_73>(*this, plan_));
  Accept();
}

void Cad_7::Accept() {
  if (!TakeSection(Entry(kSection), false)) return;
  plan::PlacementState& placement = state_.placement;
  const int offsetY = Number(Entry(kOffsetY)), offsetX = Number(Entry(kOffsetX));
  if (IsLine()) {
    const int width = plan::LoadSectionSizes(state_.now.sections, placement.family, placement.section).width;
    const int field = offsetY != 0 ? kOffsetY : kOffsetX, offset = std::abs(offsetY != 0 ? offsetY : offsetX);
    if (offset > (AlignmentOf(field).code == 0 ? width / 2 : width)) {
      Refuse(Enabled(kOffsetY) ? kOffsetY : kOffsetX, "設定位置を越える偏心は設定出来ません！");
      return;
    }
  }
  placement.acceptedValue = Real(Entry(kSection));
  for (const int field : {kOffsetY, kOffsetX}) {  // distances; an isolated footing has no fields for them
    auto& [code, offset] = AlignmentOf(field);
    const int taken = code != 0 ? offset * code : picked_.exists ? offset : 0;
    offset = Is(MemberKind::IsolatedFooting) ? taken : Number(Entry(field));
  }
  placement.concreteKind = std::max(Selected(kConcrete), 0);
  placement.beam.priority = placement.family == kFoundationBeam && Is(MemberKind::Beam) && Ticked(kPriority);
  placement.slabDirection = Enabled(kDirection) ? Selected(kDirection) : 0;
  if (Is(MemberKind::Column)) AcceptColumn(placement.column);
  if (Is(MemberKind::Beam)) AcceptBeam(placement.beam);
  if (IsLine() && !IsOneMember()) {  // each member of the line has its own ends
    placement.haunchStart = placement.haunchEnd = plan::kToWorkOut;
    placement.corrections = {};
    placement.correctionsSet = false;
  }
  Answer(picked_.exists ? kReplace : kPlace);
}

void Cad_7::AcceptColumn(ColumnPlacementRecord& column) {
  const auto* section = plan::Registered(state_.now.sections.columns, state_.placement.section);
  column.studColumn = Shown(kStud) && Ticked(kStud);
  if (column.buildoutTallyGroup == 0) column.buildoutTallyGroup = section->tallyGroup;
}

void Cad_7::AcceptBeam(BeamPlacementRecord& beam) {
  plan::PlacementState& placement = state_.placement;
  const auto* section = plan::Registered(state_.now.sections.BeamsOf(placement.family), placement.section);
  if (beam.buildoutTallyGroup == 0) beam.buildoutTallyGroup = section->tallyGroup;
}

void Cad_7::Answer(Result result) {
  if (result == kNothing) state_.placement.corrections = {};
  answer_.value = result;
  Close();
}

void Cad_7::Report() {
  program_.End(state_.keyPlan);
  if (answer_.value == kNothing)
    platform::Send(Owner().Handle(), answer_);
  else
    platform::Post(Owner().Handle(), answer_);
}

// ---- the sketch ---------------------------------------------------------------------------------------------------

void Cad_7::EvPaint(Canvas& canvas) {
  canvas.SetScale(zoom, zoom);
  canvas.SetBrush({platform::Brush::Solid, kGrey});
  canvas.Fill(Rect{50, 120, 110, 180});
  canvas.SetPen({platform::Pen::DashDotDot, 1, kRed});
  const int y = AlignmentOf(kOffsetY).code, x = AlignmentOf(kOffsetX).code;
  if (Enabled(kOffsetY)) {
    const int line = 150 + 15 * y, edge = 150 + 30 * y;
    canvas.Line({40, line}, {120, line});
    if (y != 0) DrawLines(canvas, {{{37, edge}, {43, edge}}, {{40, edge}, {40, line}}});
  }
  if (Enabled(kOffsetX)) {
    const int line = 80 - 15 * x, edge = 80 - 30 * x;
    canvas.Line({line, 110}, {line, 190});
    if (x != 0) DrawLines(canvas, {{{edge, 107}, {edge, 113}}, {{edge, 110}, {line, 110}}});
  }
}

void Cad_7::EvPaintButton(int id, Canvas& canvas, bool pressed) { DrawArrow(canvas, static_cast<Arrow>(id - kUpwards), pressed); }
