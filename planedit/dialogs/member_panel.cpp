#include "planedit/dialogs/member_panel.h"

#include "common/core/number.h"
#include "plan/engine/bodies.h"
#include "planedit/dialogs/beam_panel.h"
#include "planedit/dialogs/bend_point_dialog.h"
#include "planedit/dialogs/column_panel.h"
#include "planedit/dialogs/end_correction_dialog.h"
#include "planedit/dialogs/extension_dialog.h"
#include "planedit/dialogs/slope_dialog.h"

using namespace ui;
using plan::MemberKind;

namespace {

constexpr int kSection = 201, kOffsetY = 202, kOffsetX = 203, kPriority = 210, kList = 300, kConcrete = 400, kDirection = 401, kStud = 402;
constexpr int kRotation = 500, kUpwards = 501, kDownwards = 502, kLeftwards = 503, kRightwards = 504;
constexpr int kCorrection = 510, kFormwork = 511, kExtension = 512, kProvisional = 513, kActual = 514;
constexpr int kFoundationBeams = 521, kGirders = 522, kSmallBeams = 523, kDirectionLabel = 151;
enum : int {  // keys of IDA_ACCEL_7
  kF1 = 101,
  kF2,
  kF3,
  kF4 = 105,
  kF5,
  kUpKey = 113,
  kDownKey,
  kLeftKey,
  kRightKey,
  kPageDown,
  kPageUp,
  kAltA = 1001
};
constexpr int kHalf = 160, kWidth = 319, kLines = 10, kUsualOffset = 75, kSectfixDone = 915, kFormworkDone = 109;

const Control kControls[] = {
    // clang-format off
    {Label,  100,        {3, 6, 32, 8}, "断面No.="},
    {Edit,   kSection,   {36, 4, 26, 11}},
    {Label,  100,        {3, 20, 28, 8}, "回転 ="},
    {Button, kRotation,  {36, 17, 26, 12}},
    {DrawnButton, {kUpwards, kDownwards}, {3, 33, 11, 11}, "", {12, 0}},
    {Edit,   kOffsetY,   {30, 33, 26, 11}},
    {Label,  100,        {58, 35, 8, 8}, "mm"},
    {DrawnButton, {kLeftwards, kRightwards}, {3, 98, 11, 11}, "", {12, 0}},
    {Edit,   kOffsetX,   {30, 98, 26, 11}},
    {Label,  100,        {58, 100, 8, 8}, "mm"},
    {Label,  100,        {78, 4, 60, 8}, "No.: 断面ﾘｽﾄ"},
    {List,   kList,      {77, 13, 81, 81}},
    {Label,  100,        {3, 116, 26, 8}, "ｺﾝｸﾘｰﾄ"},
    {DropDown, kConcrete, {30, 114, 46, 11}},
    {Label,  kDirectionLabel, {3, 130, 32, 8}, "長辺方向"},
    {DropDown, kDirection, {36, 128, 48, 11}},
    {CheckBox, kPriority, {3, 129, 66, 9}, "梁を優先する"},
    {CheckBox, kStud,    {3, 129, 74, 9}, "間柱として配置"},
    {Button, kCorrection, {94, 98, 64, 12}, "[F1] 端部補正"},
    {Button, kFormwork,  {94, 111, 64, 12}, "[F2] 型枠指定"},
    {Button, kExtension, {94, 124, 64, 12}, "[F3] 伸縮率  "},
    {Button, kProvisional, {94, 137, 64, 12}, "[F4] 仮断面  "},
    {Button, kActual,    {94, 150, 64, 12}, "[F5] 本断面  "},
    {Radio,  {kFoundationBeams, kSmallBeams}, {52, 141, 40, 9}, "基礎梁\t大　梁\t小　梁", {0, 10}},
    {Button, kF10,       {60, 171, 46, 13}, "OK"},
    {Button, kCancelButton, {110, 171, 48, 13}, "ｷｬﾝｾﾙ"},
    // clang-format on
};
const Tint kTints[] = {{kList, kBlack, kWhite}};
const Layout IDD_DIALOG_7 = {"部材のセット", kWidth, 187, kControls, kTints, kLightGrey, 12};
const Rules kRules = {.fields = {{{kSection, kOffsetX}, 5, "%s"}}, .moves = {}, .report = {UM_CHILD_RESULT, 201, 3}};

const char* const kTurns[] = {"  0ﾟ", " 90ﾟ", "180ﾟ", "270ﾟ"};
std::string SectionText(int number, int digit) { return Format("%3d.%d", number, digit); }

}  // namespace

Cad_7::Cad_7(PlanWindow& plan) : PlanDialog(plan.Window(), plan, IDD_DIALOG_7, IDA_ACCEL_7, kRules), last_(kSection) {}

int Cad_7::PromptNumber() const { return (picked_.Exists() ? 710 : 700) + static_cast<int>(state_.currentKind); }

void Cad_7::EvInitDialog() {
  pickMode_ = plan::WayOfPicking(state_);
  picked_ = plan::ReadPickedMember(state_, plan_.Engine(), pickMode_);
  PlanDialog::EvInitDialog();

  const bool wide = Is(MemberKind::Column) || Is(MemberKind::Beam);
  Rect place = Place();
  if (!wide) place.right = place.left + (place.right - place.left) * kHalf / kWidth;
  SetPlace(0, place);
  PutAtEdge(*this, plan_, Side::Right);
  if (wide) OpenBuildout();
  Focus(kSection);
}

void Cad_7::ShowSpec() {
  const plan::PlacementState& placement = state_.placement;
  const bool exists = picked_.Exists(), beam = Is(MemberKind::Beam), slab = Is(MemberKind::Slab), column = Is(MemberKind::Column);
  SetEntry(kSection, existing_ = SectionText(picked_.number, picked_.digit));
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
  Select(kConcrete, std::clamp(placement.formwork.concreteKind, 0, 8));
  Fill(kDirection, {"自動設定", "ｘ方向→", "ｙ方向↑"});
  Select(kDirection, std::clamp(placement.slabDirection, 0, 2));
  Show(kDirection, slab);
  Show(kDirectionLabel, slab);
  Enable(kDirection, pickMode_ == 32);
  Show(kStud, column && pickMode_ != 12);
  Tick(kStud, placement.column.studColumn != 0);
  Show(kPriority, beam && exists && placement.family == plan::kFoundationBeam);
  Tick(kPriority, placement.formwork.beamPriority != 0);

  Show({kFoundationBeams, kSmallBeams}, beam);
  const int storey = state_.currentStorey;
  const bool foundation = storey == 0 || storey < state_.keyPlan.foundationLayers;
  Enable(kFoundationBeams, foundation);
  Enable(kGirders, storey > 0);
  Tick(foundation ? kFoundationBeams : kGirders);
  Unlock();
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
    const bool one = picked_.Exists() && picked_.firstSlot == picked_.lastSlot;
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
  if (picked_.Exists()) lines.insert(lines.begin(), "  0: 削 除");
  listed_ = static_cast<int>(lines.size());
  Fill(kList, std::move(lines));
}

void Cad_7::ChooseFromList() {
  const int number = Selected(kList) + (picked_.Exists() ? 0 : 1);
  if (Selected(kList) < 0 || busy_ != Free) return;
  if (number == 0) return Answer(kDelete);
  SetEntry(kSection, SectionText(number, rotation_));
  Focus(kSection);
  if (Is(MemberKind::Column) || IsLine()) EnterField();
}

void Cad_7::ShowRotation(int digit) {
  rotation_ = digit;
  SetText(kRotation, kTurns[digit & 3]);
}

bool Cad_7::TakeSection(const std::string& text, bool typed) {
  plan::PlacementState& placement = state_.placement;
  const std::string shown = Format("%5.1f", Real(text));
  const int number = static_cast<int>(Real(shown)), digit = shown.back() - '0';
  if (typed && picked_.Exists() && Real(text) == 0 && text.find('0') != text.npos) return Answer(kDelete), false;

  const plan::ListedSection section = plan::SectionAt(state_, number);
  const bool turned = Is(MemberKind::Beam) ? digit == 0 || digit == 2 : Is(MemberKind::Slab) && typed ? digit == 0 : digit <= 3;
  if (section.section == 0 || !turned) return Refuse(kSection, "入力エラー！", "ERROR !", typed ? Silent : Loud);
  if (!plan::IsUsable(state_, section)) {
    SetEntry(kSection, existing_);
    placement.digit = picked_.digit;
    ShowRotation(picked_.digit);
    return Refuse(kSection, "断面データが異常です！", "ERROR !", typed ? Silent : Loud);
  }
  placement.digit = digit;
  placement.section = section.section;
  placement.family = section.family;
  placement.sectionValue = Real(shown);
  SetEntry(kSection, shown);
  return true;
}

// ---- where the member lies to its line or point -------------------------------------------------------------------

plan::Alignment& Cad_7::AlignmentOf(int field) { return field == kOffsetY ? state_.placement.horizontal : state_.placement.across; }

void Cad_7::StepAlignment(int button) {
  const int field = button <= kDownwards ? kOffsetY : kOffsetX, step = button == kUpwards || button == kRightwards ? -1 : 1;
  auto& [code, offset] = AlignmentOf(field);
  if (!Enabled(field) || code == step) return;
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
    case kFormwork: return platform::Beep();
    case kExtension: return SetExtension();
    case kRotation: {
      const int number = Number(Entry(kSection));
      if (number == 0) platform::Beep();
      if (number != 0) {
        ShowRotation((rotation_ + 1) % 4);
        SetEntry(kSection, SectionText(number, rotation_));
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
}

void Cad_7::EvKillFocus(int id) {
  if (busy_ != Free) return;
  const int offset = Number(Text(id, 5));
  if ((id == kOffsetY || id == kOffsetX) && IsOffset(offset))
    SetEntry(id, Format("%5d", offset));
  else
    PlanDialog::EvKillFocus(id);
}

bool Cad_7::IsOffset(int mm) { return std::abs(mm) <= 32767; }

bool Cad_7::TakeEntry(int id, std::string& text) {
  if (id == kSection) {
    if (!TakeSection(text, true)) return false;
    text = Entry(kSection);
    return true;
  }
  if (!IsOffset(Number(text))) return Refuse(id, "入力エラー！");
  text = Format("%5d", Number(text));
  return true;
}

void Cad_7::EvEntered(int id) {
  if (id != kSection) {
    if (id == kOffsetX || !Focus(kOffsetX)) Finish();
    return;
  }
  if (Is(MemberKind::Slab) || Is(MemberKind::IsolatedFooting)) return Finish();
  if (Is(MemberKind::Column)) ShowRotation(state_.placement.digit);
  Show(kPriority, state_.placement.family == plan::kFoundationBeam && Is(MemberKind::Beam));
  Unlock();
  ShowBuildout();
  if (!Focus(kOffsetY)) Focus(kOffsetX);
}

// ---- the end ------------------------------------------------------------------------------------------------------

bool Cad_7::StoreSpec() {  // by the button
  if (TakeSection(Entry(kSection), false)) Finish();
  return false;
}

void Cad_7::Finish() {
  if (Is(MemberKind::Column) && pickMode_ == 12) return OpenSub(std::make_unique<Cad_71>(*this, plan_));
  if (IsLine() ? pickMode_ % 10 != plan::kStraight : pickMode_ == 36) return OpenSub(std::make_unique<Cad_73>(*this, plan_));
  Accept();
}

void Cad_7::Accept() {
  plan::PlacementState& placement = state_.placement;
  if (Real(Entry(kSection)) == 0) {
    Refuse(kSection, "入力エラー！");
    return;
  }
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
    const int taken = code != 0 ? offset * code : picked_.Exists() ? offset : 0;
    offset = Is(MemberKind::IsolatedFooting) ? taken : Number(Entry(field));
  }
  placement.formwork.concreteKind = std::max(Selected(kConcrete), 0);
  placement.formwork.beamPriority = placement.family == plan::kFoundationBeam && Is(MemberKind::Beam) && Ticked(kPriority);
  placement.slabDirection = Enabled(kDirection) ? Selected(kDirection) : 0;
  if (Is(MemberKind::Column)) AcceptColumn(placement.column);
  if (Is(MemberKind::Beam)) AcceptBeam(placement.beam);
  Answer(picked_.Exists() ? kReplace : kPlace);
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
  if (placement.beamPickStatus <= 4) return;
  placement.haunchStart = placement.haunchEnd = -1;  // each beam of the line has its own ends
  placement.corrections = {};
  placement.correctionsSet = false;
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

// ---- dialogs and programs that work on the same member meanwhile --------------------------------------------------

void Cad_7::Lock(Busy busy, std::initializer_list<int> buttons) {
  busy_ = busy;
  Enable(kF10, false);
  Enable(kCancelButton, false);
  for (const int button : buttons) Enable(button, false);
}

void Cad_7::Unlock() {
  const bool exists = picked_.Exists(), beam = Is(MemberKind::Beam);
  busy_ = Free;
  for (const int id : {kSection, +kF10, +kCancelButton, kProvisional, kActual}) Enable(id);
  Enable(kCorrection, exists && IsLine());
  Enable(kFormwork, Is(MemberKind::Slab) || ((beam || Is(MemberKind::Column)) && state_.placement.section != 0));
  Enable(kExtension, exists && beam && pickMode_ == 22);
  plan_.Prompt(PromptNumber());
}

void Cad_7::OpenSub(std::unique_ptr<Dialog> dialog, std::initializer_list<int> buttons) {
  Lock(SubDialog, buttons);
  const Rect place = Place();
  dialog->CentreAt({(place.left + place.right) / 2, (place.top + place.bottom) / 2});
  Open(std::move(dialog));
}

void Cad_7::CorrectEnds() {
  const bool beam = Is(MemberKind::Beam);
  if ((beam ? state_.placement.beamPickStatus : state_.placement.footingPickStatus) > 4)
    return platform::Box(Handle(), "補正処理は、各区間内で行って下さい。！", "ERROR !");
  std::unique_ptr<Dialog> dialog;
  if (pickMode_ == 26)
    dialog = std::make_unique<Cad_72r>(*this, plan_);
  else
    dialog = std::make_unique<Cad_72>(*this, plan_);
  OpenSub(std::move(dialog), {kCorrection, kFormwork, kExtension, kProvisional, kActual});
}

void Cad_7::SetExtension() {
  if (state_.placement.beamPickStatus > 4) {
    platform::Beep();
    return platform::Box(Handle(), "伸び率設定処理は、各区間内で行って下さい。！", "ERROR !");
  }
  OpenSub(std::make_unique<Cad_74>(*this, plan_), {kCorrection, kFormwork, kExtension, kProvisional, kActual});
}

void Cad_7::StartSectionProgram(int button) {
  if (busy_ == SubDialog) return;
  if (busy_ == Program) {
    if (!program_.Runs()) return Unlock();  // it has ended without a word
    return program_.Raise(state_.keyPlan);
  }
  constexpr int kFiles[] = {3, 2, 6, 0, 1};  // of kSectionFiles, by member kind
  int file = kFiles[static_cast<int>(state_.currentKind) - 1];
  if (Is(MemberKind::Beam) && Ticked(kGirders)) file = 4;
  if (Is(MemberKind::Beam) && Ticked(kSmallBeams)) file = 5;
  Lock(Program, {kCorrection, kFormwork, kExtension, button == kProvisional ? kActual : kProvisional});
  if (!program_.Start(Handle(), kSectionFiles[file], button == kActual ? SectionProgram::Actual : SectionProgram::Provisional)) Unlock();
}

int Cad_7::EvMessage(Message message) {
  if (message.number == UM_SUBDIALOG_DONE) EvSubdialogDone(message.word);
  if (message.number == UM_SECTION_REGISTERED) EvSectionRegistered(message.word >> 16, message.word & 0xFFFF, message.value);
  if (message.number == UM_REFRESH && message.word == kSectfixDone && busy_ == Program) EvProgramEnded();
  return 0;
}

void Cad_7::EvSubdialogDone(int answer) {
  Unlock();
  if (answer == kFormworkDone) ShowBuildout();
  if (answer != 0 && answer != kFormworkDone) Accept();
}

void Cad_7::EvSectionRegistered(int registered, int count, int section) {
  if (registered != 1 && count != 0) return CarryOutChange();
  if (count != 0) plan_.ReadSections();
  FillList();
  if (busy_ == SubDialog) return;
  const int family = program_.File() == &kSectionFiles[2]   ? plan::kFoundationBeam
                     : program_.File() == &kSectionFiles[4] ? plan::kGirder
                                                            : plan::kSmallBeam;
  const int number = plan::NumberOf(state_, {Is(MemberKind::Beam)                ? family
                                             : Is(MemberKind::ContinuousFooting) ? plan::kFootingFamily
                                                                                 : 0,
                                             section});
  if (count == 1 && number != 0 && !picked_.Exists()) SetEntry(kSection, SectionText(number, 0));
  Unlock();
  Focus(kSection);
}

void Cad_7::CarryOutChange() {  // of sections that are placed already
  if (busy_ == SubDialog) return;
  if (!plan_.ReleaseStorey()) return Unlock();
  Lock(Program, {kCorrection, kFormwork, kExtension});
  if (!program_.StartSectfix(Handle())) EvProgramEnded();
}

void Cad_7::EvProgramEnded() {
  plan_.ReloadStorey();
  const plan::PlacementState kept = state_.placement;  // only the slots may have changed
  picked_ = plan::ReadPickedMember(state_, plan_.Engine(), pickMode_);
  const int target = state_.placement.targetMember;
  state_.placement = kept;
  state_.placement.targetMember = target;
  FillList();
  Unlock();
  Focus(kSection);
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
