#include "planedit/dialogs/details/joint_dialog.h"

#include "common/core/number.h"
#include "common/members/beam_ends.h"
#include "plan/bodies/column_height.h"
#include "plan/bodies/supports.h"

using namespace ui;

namespace {

constexpr int kNone = 100, kOne = 101, kTwo = 102, kDefault = 103, kFromEnd = 104, kInColumn = 105, kLeft = 151, kRight = 152,
              kDistance = 201;

constexpr struct Ends {
  const char *left, *right;                       // the buttons
  const char* part[2];                            // start and end, in a refusal
} kEnds[] = {{"左", "右", {"左部に", "右部に"}},  // [LineClass]
             {"上", "下", {"下部に", "上部に"}},
             {"左下", "右上", {"左下部に", "右上部に"}},
             {"左上", "右下", {"右上部に", "左下部に"}}};

const Control kControls[] = {
    {Label, DetailDialog::kTitle, {6, 4, 160, 8}},
    {Radio, {kNone, kTwo}, {8, 17, 44, 10}, "０か所\t１か所\t２か所", {0, 12}},
    {Radio, {kLeft, kRight}, {62, 29, 32, 10}, "", {36, 0}},
    {Radio, {kDefault, kInColumn}, {8, 59, 160, 10}, "\t端部より\t柱内（引き通し筋）", {0, 13}},
    {Edit, kDistance, {58, 71, 24, 11}},
    {Label, DetailDialog::kText, {85, 73, 10, 8}, "mm"},
    {Button, DetailDialog::kOk, {42, 102, 40, 13}, "OK"},
    {Button, DetailDialog::kCancel, {92, 102, 40, 13}, "CANCEL"},
};
const Tint kTints[] = {
    {{kNone, kInColumn}, kWhite}, {{kLeft, DetailDialog::kText}, kWhite}, {DetailDialog::kTitle, kCyan}, {kDistance, kBlack, kYellow}};
const Layout IDD_DIALOG_TUGI = {"機械式継手", 174, 120, kControls, kTints, DetailDialog::kGreenGround, 12};

const std::vector<Move> kMoves = {{kEnter, kFromEnd, kDistance},        {kUp, {kOne, kTwo}, By(-1)},    {kUp, kRight, kLeft},
                                  {kUp, {kFromEnd, kInColumn}, By(-1)}, {kDown, {kNone, kOne}, By(+1)}, {kDown, kLeft, kRight},
                                  {kDown, {kDefault, kFromEnd}, By(+1)}};

std::string DefaultOfTwo(const KeyPlan& building) {
  const auto [fromEnd, beyondDepth] = JointDistance::Of(building.jointPosition);
  return fromEnd != 0 ? Format("ﾃﾞﾌｫﾙﾄ位置（端部より＋%dmm）", fromEnd) : Format("ﾃﾞﾌｫﾙﾄ位置（端部より梁成＋%dmm）", beyondDepth);
}

}  // namespace

Cad_Tugi::Cad_Tugi(PlanWindow& plan) : BeamDetailDialog(plan, IDD_DIALOG_TUGI, plan::AnswerCode::MechanicalJoints, kMoves) {
  SetLimit(kDistance, kLengthDigits);
  Rect button = Place(kFromEnd);  // it ends before its field
  button.right = Place(kDistance).left;
  SetPlace(kFromEnd, button);
}

void Cad_Tugi::ShowSpec() {
  const int code = beam_.jointCode, position = beam_.jointPosition;
  const int count = code == BarJoints::kNone || code == BarJoints::kNoneChosen ? kNone : code % 2 != 0 ? kOne : kTwo;
  const int atRight = direction_ == plan::LineClass::Vertical ? BarJoints::kStart : BarJoints::kEnd;
  SetText(kTitle, Title());
  SetText(kLeft, kEnds[static_cast<int>(direction_)].left);
  SetText(kRight, kEnds[static_cast<int>(direction_)].right);
  ShowLength(kDistance, position > 0 ? position : state_.lastJointDistance);
  Tick(count);
  Tick(code == atRight ? kRight : kLeft);
  Tick(count == kNone || position == 0 ? kDefault : position > 0 ? kFromEnd : kInColumn);
  ChooseCount(count);
  Focus(count);
}

void Cad_Tugi::ChooseCount(int button) {
  Enable({kLeft, kRight}, button == kOne);
  Enable({kDefault, kInColumn}, button != kNone);
  Enable(kDistance, button != kNone);
  SetText(kDefault, button == kNone ? "ﾃﾞﾌｫﾙﾄ位置" : button == kOne ? "ﾃﾞﾌｫﾙﾄ位置（梁中央部）" : DefaultOfTwo(state_.keyPlan));
}

void Cad_Tugi::Command(int id) { Ids(kNone, kTwo).Has(id) ? ChooseCount(id) : DetailDialog::Command(id); }

void Cad_Tugi::EvCommand(int key) {
  if (FollowAndChoose(key)) return;
  if (key == kF10 && Focused() == kDistance) return EnterDistance();
  const int id = key == kEnter ? Focused() : 0;
  if (id == kNone || id == kOne || id == kDefault) return CmOk();
  if (id == kTwo) return void(Focus(Ticked(kDefault) ? kDefault : kFromEnd));
  id == kDistance ? EnterDistance() : DetailDialog::EvCommand(key);
}

void Cad_Tugi::EnterDistance() {
  const int distance = Number(Text(kDistance));
  if (distance == 0) Tick(kDefault, 0);
  if (distance <= 0) return void(BeepAt(distance == 0 ? kDefault : kDistance));
  Tick(kFromEnd);  // who confirms a distance means it
  CmOk();
}

int Cad_Tugi::ChosenEnd() const {  // a vertical beam starts at its lower end
  return (Ticked(kLeft) != 0) == (direction_ == plan::LineClass::Vertical) ? BarJoints::kEnd : BarJoints::kStart;
}

bool Cad_Tugi::Tell(const std::string& fault) { return Refuse(Focused(), fault, "Error !"); }

// Bars run through a column into the next beam, and only one of the two has their joint
bool Cad_Tugi::MayRunThrough(int code) {
  const plan::EndColumns columns = plan::BeamEndColumns(state_.now, beam_);
  if (code == BarJoints::kBothEnds && columns.Count() < 2) return Tell("両端部に柱が存在しません！");
  for (const bool start : {true, false}) {
    const int opposite = start ? BarJoints::kEnd : BarJoints::kStart, column = start ? columns.start : columns.end;
    if (code == opposite) continue;
    if (column < 0) return Tell("端部に柱が存在しません！");
    const std::string part = kEnds[static_cast<int>(direction_)].part[start ? 0 : 1];
    const int slot = plan::FindJoiningBeam(state_, PickedSlot(), column, start ? columns.startOverlap : columns.endOverlap, start);
    if (slot < 0) return Tell(part + "連続した梁が見つかりません！");
    const plan::Beam& next = state_.now.beams[slot];
    if (next.jointPosition == BarJoints::kInColumn && (next.jointCode == BarJoints::kBothEnds || next.jointCode == opposite))
      return Tell(part + "既に設定済みです！");
  }
  return true;
}

bool Cad_Tugi::StoreSpec() {
  if (Ticked(kNone)) return answer_.value = BarJoints::kNoneChosen, true;
  const bool inColumn = Ticked(kInColumn);
  const int position = inColumn ? BarJoints::kInColumn : Ticked(kDefault) ? 0 : Number(Text(kDistance));
  const int code = Ticked(kTwo) ? BarJoints::kBothEnds : position == 0 ? BarJoints::kMiddle : ChosenEnd();
  if (inColumn && !MayRunThrough(code)) return false;
  if (!inColumn && position < 0) return BeepAt(kDistance);
  if (position > plan::BeamLength(beam_) / 2) {
    platform::Box(Handle(), "端部からの距離が長すぎます！", "Error !", platform::Icon::None);
    Focus(kDistance);
    return false;
  }
  if (position > 0) state_.lastJointDistance = position;
  answer_.value = Halves(position, code);
  return true;
}
