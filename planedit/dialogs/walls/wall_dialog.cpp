// Keys and focus of the wall dialog, and what it does with the line
#include "planedit/dialogs/walls/wall_dialog.h"

#include "common/core/number.h"
#include "planedit/dialogs/walls/wall_rules.h"

using namespace wall_dialog;

namespace {

constexpr int kMarkErrorDelay = 500;
constexpr int kWidestPitch = 999;  // above it a section tells a count

bool IsButton(int id) { return (id >= kReverse && id <= kFittings) || id == kF10 || id == kCancelButton; }

}  // namespace

Cad_17::Cad_17(PlanWindow& plan)
    : PlanDialog(plan.Window(), plan, IDD_DIALOG_17, IDA_ACCEL_17, FieldRules()), line_(plan.State(), plan.Engine()) {}

void Cad_17::ShowSpec() {
  plan_.ReadRules();
  plan_.LoadNeighbours();
  state_.section.direction = 1;
  state_.section.dummy = false;
  std::vector<std::string> concrete = {"ｷｰﾌﾟﾗﾝ値"};
  for (const auto& name : state_.keyPlan.concreteName) concrete.emplace_back(name.view());
  Fill(kConcrete, concrete);
  Fill(kSideBars, {"かぶせ筋", "折曲げ×２", "折曲げ×１", "補強なし　"});
  Fill(kEndPlaces, {"片側", "両側"});
  Fill(kSlitWidth, {"15", "20", "25", "30", "35", "40", "45", "50"});
  Fill(kSealing, {"なし", "片面", "両面"});
  ResetLine();
}

void Cad_17::EvTimer(int timer) {
  if (timer == kProgramTimer) return WatchProgram();
  platform::Beep();
  platform::Box(Handle(), "※ マークエラー！\n\nこの位置で壁の入力は出来ません。", "ERROR !");
  CmCancel();
}

// ---- the line and its divisions

void Cad_17::ResetLine() {
  if (stage_ >= Stage::Section) takenOver_ = wall_.choices;
  entered_ = false;
  wall_ = {};
  wall_.choices.sideBarOption = kCaps;
  wall_.choices.verticalLap = kWithLap;
  dowels_ = {};
  unplaced_ = {};
  freeRow_ = movingRow_ = -1;
  stage_ = line_.Build() ? Stage::Division : Stage::NoLine;
  if (stage_ == Stage::NoLine) StartTimer(kMarkErrorTimer, kMarkErrorDelay);
  ShowWall();
}

void Cad_17::BackToDivision() {  // after the walls of the line have changed
  plan_.ShowMemberCount();
  plan_.Redraw();
  ResetLine();
  Focus(kDivision);
  if (const std::string lost = line_.TakeLostOpenings(); !lost.empty()) platform::Box(Handle(), lost, "警告！");
}

bool Cad_17::TakeDivision(int number) {
  Record wall;
  wall.choices = takenOver_;
  if (number < 1 || number > line_.Divisions() || !line_.Load(number - 1, wall)) return Refused();
  if (wall.length > plan::kLongestWall) {
    ResetLine();
    return Refuse(kDivision, "距離 [ MAX=50000 mm ] オーバー！", "ERROR !", Loud);
  }
  if (wall.height == 0) platform::Beep();
  for (auto& shape : wall.choices.junctions) {
    for (Record::Bars& bars : shape)
      if (bars.diameter == 0) bars = {};  // as the estimation specification may have them
  }
  wall_ = wall;
  division_ = number - 1;
  stage_ = Stage::Section;
  for (std::size_t row = 0; row < dowels_.size(); ++row) dowels_[row] = {wall_.choices.dowels[row]};
  return true;
}

void Cad_17::CopyOrDeleteAll(int number) {
  copying_ = false;
  if (number == 0) {
    line_.DeleteAll();
  } else if (number < 0 || number > line_.Divisions() || line_.WallIn(number - 1) == 0) {
    platform::Beep();
  } else if (!line_.CopyToFreeDivisions(number - 1)) {
    TellOverflow();
  }
  BackToDivision();
  SetText(kDivision, "");
  ShowGuide(kDivision);
}

void Cad_17::Register() {
  if (wall_.height == 0) {  // there is no room between the members above and below
    platform::Beep();
    Focus(kHeight);
    return;
  }
  const auto unfinished =
      std::ranges::find_if(wall_.opening, [](const auto& opening) { return opening.width != 0 && opening.height == 0; });
  if (unfinished != wall_.opening.end()) {
    platform::Beep();
    Focus(kOpeningHeight.first + static_cast<int>(unfinished - wall_.opening.begin()));
    return;
  }
  const auto lacksDiameter = [&](const BarGroup& group) {
    return Enabled(group.diameter) && BarsAt(group.count).count != 0 && BarsAt(group.count).diameter == 0;
  };
  if (const auto bars = std::ranges::find_if(BarGroups(), lacksDiameter); bars != BarGroups().end()) {
    platform::Beep();
    Focus(bars->diameter);
    return;
  }
  const std::string overlap = OverlapText();
  if (!line_.Register(division_, wall_)) TellOverflow();
  BackToDivision();
  if (!overlap.empty()) platform::Box(Handle(), overlap, "警告！");
}

bool Cad_17::MayDrop() {
  if (!entered_) return true;
  asking_ = true;
  const std::string question = Format("区分No.%d の入力は、登録されていません。\n\nこの入力を取り消しますか？", division_ + 1);
  const bool dropped = platform::Ask(Handle(), question, "確　認！", platform::Icon::Question, platform::OnEnter::No);
  asking_ = false;
  return dropped;
}

// Two openings that share a part of the wall are both taken off whole
std::string Cad_17::OverlapText() {
  const auto isPlain = [&](const WallOpening& opening) {
    const int fitting = std::abs(opening.fitting);
    return opening.width != 0 &&
           (fitting == 0 || fitting > std::ssize(state_.fittings.shape) || state_.fittings.shape[fitting - 1] == OpeningShape::Rectangle);
  };
  const auto boxOf = [](const WallOpening& opening) {
    return plan::Box{{opening.NearEdge(), opening.y}, {opening.NearEdge() + opening.width, opening.y + opening.height}};
  };
  std::string text;
  for (int row = 0; row < wall_.OpeningRows(); ++row) {
    for (int other = 0; other < row; ++other) {
      if (!isPlain(OpeningIn(row)) || !isPlain(OpeningIn(other))) continue;
      const plan::Box one = boxOf(OpeningIn(other)), two = boxOf(OpeningIn(row));
      if (one.low.x < two.high.x && two.low.x < one.high.x && one.low.y < two.high.y && two.low.y < one.high.y)
        text += Format("開口 %d と %d が重なっています。\n", other + 1, row + 1);
    }
  }
  return text.empty() ? "" : text + "\n重なった部分は二重に差し引かれます。位置を確かめて下さい。";
}

void Cad_17::TellOverflow() {
  platform::Beep();
  platform::Box(Handle(), Format("登録件数オーバーフロー\n\n登録可能件数は %d 件です。", state_.now.walls.Capacity()), "ERROR !");
}

bool Cad_17::StoreSpec() {
  if (!Enabled(kF10)) return false;
  const auto typed = [this] { return Focused() == field_ && Text(field_) != shown_; };
  if (field_ != kDivision) {
    while (movingRow_ >= 0 || typed()) {  // what is shown is what is stored
      const int from = field_;
      movingRow_ >= 0 ? ConfirmPosition() : EnterControl();
      if (field_ == from || field_ == kDivision) return false;  // refused, or stored already
    }
    return Register(), false;
  }
  answer_.value = 1;
  return true;
}

const WallSectionRecord& Cad_17::Section() const {
  static const WallSectionRecord none{};
  const WallSectionRecord* section = plan::Registered(state_.now.sections.walls, wall_.section);
  return section ? *section : none;
}

// ---- keys and buttons

bool Cad_17::EvKey(int key) { return kKeyIn.Has(Focused()) && Editable() && KeyInKey(key); }

void Cad_17::EvCommand(int key) {
  if (key == kEscape) return Command(kCancelButton);
  if (IsButton(key)) return Command(key);
  const int id = Focused();
  if (key == kEnter && IsButton(id)) return EnterField();
  if (!Enabled(id)) return;
  switch (key) {
    case kEnter: return EnterControl();
    case kDeleteRow: return kFitting.Has(id) ? DeleteOpeningRow(RowOf(id)) : void();
    case kPageDown:
    case kPageUp: return list_ ? void(platform::Send(list_->Handle(), {UM_LIST_PAGE, key})) : void();
    case kWholeWidth:
    case kWholeHeight: return ProposeWholeSize(key);
    case kOtherDowelMode: return ToggleDowelMode();
    default: break;
  }
  if (id != kConcrete || (key != kFieldAbove && key != kFieldBelow)) return void(Follow(key));
  StepInList(kConcrete, key == kFieldAbove ? -1 : 1);
  EvSelChange(kConcrete);
}

void Cad_17::Command(int id) {
  if (!Enabled(id)) return;
  switch (id) {
    case kF10: return PutBackTyped(), CmOk();
    case kCancelButton: return MayDrop() && TakeFilesBack() ? CmCancel() : void();
    case kProvisional:
    case kActual:
    case kFittings: return StartProgram(id);
    case kPrint: return PrintElevation();
    case kCopyToAll:
      copying_ = true;
      Focus(kDivision);
      return ShowGuide(kDivision);
    case kReverse:
      if (movingRow_ >= 0) ReverseFitting();
      if (movingRow_ < 0) state_.section.direction = -state_.section.direction;
      if (Focused() != field_) Focus(field_);
      return Repaint();
    default: TakeTick(id);
  }
}

void Cad_17::EnterControl() {
  const int id = Focused();
  if (id == kDivision && copying_) return Text(id).empty() ? platform::Beep() : CopyOrDeleteAll(Number(Text(id)));  // 0 deletes them all
  if (kKeyIn.Has(id)) return ConfirmPosition();
  const bool choice = id == kConcrete || id == kSideBars || id == kEndPlaces || id == kSlitWidth || id == kSealing;
  if (choice) OpenList(id, false);
  if (choice || FlagAt(id) || id == kLap) return GoOn(id);
  EnterField();
}

void Cad_17::GoOn(int from) {
  for (const int next : EnterOrderAfter(from))
    if (Focus(next)) return;
  Register();  // it was the last one
}

// ---- focus

void Cad_17::EvSetFocus(int id) {
  if (busy_ != Busy::Free || stage_ == Stage::NoLine || asking_) return;
  ShowListFor(id);
  if (IsButton(id)) return;
  if (id == kDivision && !MayDrop()) return void(Focus(field_));
  field_ = id;
  if (id == kDivision && stage_ != Stage::Division) ResetLine();
  if (!kKeyIn.Has(id) && std::exchange(movingRow_, -1) >= 0) ShowWall();
  ShowButtons();
  ShowGuide(id);
  ShowProposal(id);
}

void Cad_17::EvKillFocus(int id) {
  if (!kKeyIn.Has(id)) PlanDialog::EvKillFocus(id);
  SetText(kGuide, "");
}

void Cad_17::ShowGuide(int id) {
  FieldDialog::EvSetFocus(id);
  if (id == kDivision && copying_) SetText(kGuide, "※ コピー元の区分No. を入力して下さい。  ( No. = 0 は全面削除 )");
  if (kKeyIn.Has(id) && plan::IsComposite(state_, moving_.fitting))
    SetText(kGuide, "※ \xF5\x4A\xF5\x4B\xF5\x4C\xF5\x4D 建具（開口）移動   【F1】建具反転   \xF5\x4E 位置セット");
  for (int row = 0; row < std::ssize(dowels_); ++row) {
    if (id != DowelId(row, kDowelSpacing)) continue;
    SetText(kGuide, IsByCount(row) ? "※ 差し筋の本数を入力して下さい。【Ctrl】+ \xF5\x4A、\xF5\x4B でピッチ切り替え"
                                   : "※ 差し筋のピッチを入力して下さい。【Ctrl】+ \xF5\x4A、\xF5\x4B で本数切り替え");
  }
}

// What a field shows only while it has the focus
void Cad_17::ShowProposal(int id) {
  if (id == kSection && wall_.section != 0) SetText(id, Format("%3d", wall_.section));
  if (kFitting.Has(id)) {
    const WallOpening& opening = OpeningIn(RowOf(id));
    SetText(id, opening.width != 0 || RowOf(id) == freeRow_ ? Format("%3d", std::abs(opening.fitting)) : "");
  }
  const auto isPitch = [](int spacing) { return spacing >= 1 && spacing <= kWidestPitch; };
  for (int row = 0; row < 2; ++row) {
    if (id != DowelId(row, kDowelSpacing) || !Entry(id).empty() || IsByCount(row)) continue;
    const int pitch = Section().spacing[isPitch(Section().spacing[row]) ? row : 0];
    if (isPitch(pitch)) SetText(id, Format("%4d", pitch));
  }
  shown_ = Text(id);
}

void Cad_17::ShowListFor(int id) {
  std::optional<WallList::Kind> kind;
  if (id == kSection) kind = WallList::Sections;
  if (kFitting.Has(id)) kind = WallList::Fittings;
  if (kFormwork.Has(id)) kind = WallList::Formwork;
  if (list_ && list_->Lists() == kind) return;
  if (WallList* const old = std::exchange(list_, nullptr)) {
    listTop_[old->Lists()] = old->TopLine();
    old->Close();
  }
  if (kind) list_ = &static_cast<WallList&>(Open(MakeWallList(*this, state_, *kind, listTop_[*kind])));
}
