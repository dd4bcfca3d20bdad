#include "planedit/dialogs/walls/move_box.h"

#include <cmath>

#include "common/core/number.h"
#include "planedit/buildout/unedited_lines.h"

using namespace ui;
using plan::LineClass, plan::operator+, plan::operator-;

namespace {

constexpr int kDistance = 201, kUpwards = 101, kDownwards = 102, kLeftwards = 103, kRightwards = 104, kUpLeft = 105, kUpRight = 106,
              kDownLeft = 107, kDownRight = 108, kLinePicture = 109, kCancel = 112, kTakeIn = 113, kCopy = 114;
enum : int { kUpKey = 115, kDownKey, kLeftKey, kRightKey };
constexpr int kMost = 32000;

const Control kControls[] = {
    {Label, 100, {4, 6, 48, 8}, "旗の移動距離"},
    {Edit, kDistance, {54, 4, 26, 11}},
    {Label, 100, {82, 6, 8, 8}, "mm"},
    {DrawnButton, kUpLeft, {6, 20, 16, 16}},
    {DrawnButton, kUpwards, {23, 20, 16, 16}},
    {DrawnButton, kUpRight, {40, 20, 16, 16}},
    {DrawnButton, kLeftwards, {6, 37, 16, 16}},
    {DrawnButton, kLinePicture, {23, 37, 16, 16}},
    {DrawnButton, kRightwards, {40, 37, 16, 16}},
    {DrawnButton, kDownLeft, {6, 54, 16, 16}},
    {DrawnButton, kDownwards, {23, 54, 16, 16}},
    {DrawnButton, kDownRight, {40, 54, 16, 16}},
    {Button, kF10, {62, 19, 46, 12}, "OK"},
    {Button, kCancel, {62, 32, 46, 12}, "CANCEL"},
    {Button, kTakeIn, {62, 46, 46, 12}, "取 込(&S)"},
    {Button, kCopy, {62, 59, 46, 12}, "コピ-(&C)"},
};
const Layout IDD_DIALOG_MOVE = {"マーク位置（垂直）移動", 112, 75, kControls, {}, {223, 255, 225}, 12};

struct Arrows {  // of a line: the buttons that its arrow keys press
  int up, down, left, right;
};
constexpr Arrows kArrows[] = {{kUpwards, kDownwards, 0, 0},
                              {0, 0, kLeftwards, kRightwards},
                              {kUpLeft, kDownRight, kUpLeft, kDownRight},
                              {kUpRight, kDownLeft, kDownLeft, kUpRight}};
const Arrows& ArrowsOf(LineClass line) { return kArrows[static_cast<int>(line)]; }

}  // namespace

Cad_Mv::Cad_Mv(PlanWindow& plan) : Dialog(&plan.Window(), IDD_DIALOG_MOVE, IDA_ACCEL_MV), plan_(plan), state_(plan.State()) {
  SetLimit(kDistance, 5);
  Show({kUpwards, kDownRight}, false);
}

int Cad_Mv::EvMessage(Message message) {
  if (message.number == UM_MOVE_REFRESH) Refresh();
  if (message.number == UM_MOVE_CLEAR) taken_ = {};
  return 0;
}

void Cad_Mv::Refresh() {
  plan_.LoadNeighbours();
  line_ = state_.picked.FirstTwo();
  marker_ = line_.b;
  state_.section.shape = plan::ShapeOf(state_.pickMode);
  if (!IsArc()) line_ = plan::OrderSegmentEnds(line_);
  orientation_ = plan::ClassifySegment(line_);
  const auto& [up, down, left, right] = ArrowsOf(orientation_);
  for (int button = kUpwards; button <= kDownRight; ++button)
    Show(button, button == up || button == down || button == left || button == right);
  const bool walls = state_.currentKind == plan::MemberKind::Wall;
  Enable(kF10);
  Enable(kTakeIn, walls);
  Enable(kCopy, walls && CanCopy());
  SetText(kDistance, "    0");
  Focus(kDistance);
}

void Cad_Mv::EvCommand(int key) {
  if (key >= kUpLeft && key <= kLinePicture) return;
  if (key == kEnter) return EnterKey();
  if (key >= kUpKey && key <= kRightKey) return Step(key);
  Command(key);
}

void Cad_Mv::EnterKey() {
  if (Focused() != kDistance) return Command(Focused());
  const int distance = Number(Text(kDistance, 5));
  if (distance == 0) return Accept();
  SetText(kDistance, Format("%5d", distance));
  Focus(kF10);
}

void Cad_Mv::Command(int id) {
  if (id >= kUpwards && id <= kDownRight) return Move(id);
  if (id == kF10) return Accept();
  if (id == kCancel) return Hide(plan::BoxEnd::Cancelled);
  if (state_.currentKind != plan::MemberKind::Wall) return;
  if (id == kTakeIn) TakeIn();
  if (id == kCopy && CanCopy()) CopyWalls();
}

// ---- moving -------------------------------------------------------------------------------------------------------

void Cad_Mv::Step(int key) {
  const auto& [up, down, left, right] = ArrowsOf(orientation_);
  const int button = key == kUpKey ? up : key == kDownKey ? down : key == kLeftKey ? left : right;
  if (button == 0) return;
  FlashButton(button);
  Move(button);
}

plan::Point Cad_Mv::Shift(int button, int distance) const {
  const auto next = [&](const std::vector<plan::Mm>& lines, plan::Mm from, bool up) {
    return distance > 0 ? (up ? distance : -distance) : plan::GridLists::DistanceToNext(lines, from, up);
  };
  if (button <= kDownwards) return {0, next(state_.grid.y, line_.a.y, button == kUpwards)};
  if (button <= kRightwards) return {next(state_.grid.x, line_.a.x, button == kRightwards), 0};
  const plan::Point extent = line_.b - line_.a;
  const double part = distance / plan::SegmentLength(line_);
  const auto along = [part](int side) { return static_cast<int>(std::floor(std::abs(side) * part + 0.5)); };
  const int x = along(extent.y), y = along(extent.x);
  return {button == kUpLeft || button == kDownLeft ? -x : x, button == kUpLeft || button == kUpRight ? y : -y};
}

void Cad_Mv::Move(int button) {
  const int distance = Number(Text(kDistance, 5));
  if (distance < 0 || distance > kMost) {
    platform::Box(Handle(), "移動可能範囲は\n\n0～32000mm です", "Error !");
    Focus(kDistance);
    return;
  }
  SetText(kDistance, Format("%5d", distance));
  const plan::Point shift = Shift(button, distance);
  const bool straight = button <= kRightwards, moves = !straight || shift != plan::Point{};
  const bool fits = std::abs(shift.x) <= 0x7FFF && std::abs(shift.y) <= 0x7FFF;
  const int words = static_cast<int>(static_cast<unsigned>(shift.y & 0xFFFF) << 16 | static_cast<unsigned>(shift.x & 0xFFFF));
  if (!moves || !fits || platform::Send(Owner().Handle(), ChildResult(plan::AnswerCode::MoveLine, words)) == 0) {
    platform::Beep();
    Focus(kDistance);
    return;
  }
  line_ = line_ + shift;
  marker_ = marker_ + shift;
  Enable(kF10);
  Focus(kF10);
}

void Cad_Mv::Accept() {
  if (!Enabled(kF10)) return;
  state_.marker = marker_;
  Hide(plan::BoxEnd::LineTaken);
}

void Cad_Mv::Hide(plan::BoxEnd answer) {
  platform::Post(Owner().Handle(), ChildResult(plan::AnswerCode::BoxClosed, answer));
  Show(0, false);
}

// ---- walls on the line --------------------------------------------------------------------------------------------

void Cad_Mv::Tell(plan::CopyFault fault) {
  if (fault == plan::CopyFault::Target) platform::Box(Handle(), "コピー先（w2）エラー！", "Error!", platform::Icon::None);
  if (fault == plan::CopyFault::LineTooShort || fault == plan::CopyFault::NoPanel)
    platform::Box(Handle(), Format("コピー出来ません！(%d)", static_cast<int>(fault)), "Error !");
}

void Cad_Mv::TakeIn() {
  Tell(plan::TakeWalls(state_, plan_.Engine(), line_, taken_));
  platform::Beep(taken_.Any() ? platform::Sound::Information : platform::Sound::Error);
  Enable(kCopy, taken_.Any());
}

void Cad_Mv::CopyWalls() {
  plan::LostOpenings lost;
  plan::Cad_Sub& engine = plan_.Engine();
  std::vector<int> sources;
  for (const auto& panel : taken_.panels) sources.push_back(panel.wall);
  const plan::LinesOfCopiedWalls lines(state_, sources);
  Tell(engine.Refitted(plan::BoxBetween(line_.a, line_.b), plan::kWalls,
                       [&] { return plan::CopyWalls(state_, engine, line_, taken_, lost); }));
  lines.Renew(state_, plan_.Lines(), {line_});
  plan_.ShowMemberCount();
  platform::Post(Owner().Handle(), ChildResult(plan::AnswerCode::WallsCopied, 0));
  if (!lost.empty()) platform::Box(Handle(), plan::TextOfLostOpenings(state_, lost), "警告！");
}

// ---- pictures -----------------------------------------------------------------------------------------------------

void Cad_Mv::EvPaintButton(int id, Canvas& canvas, bool pressed) {
  if (id != kLinePicture) return DrawArrow(canvas, static_cast<Arrow>(id - kUpwards), pressed, 32);
  constexpr std::pair<Point, Point> kLines[] = {{{3, 16}, {29, 16}}, {{16, 3}, {16, 29}}, {{4, 28}, {28, 4}}, {{4, 4}, {28, 28}}};
  const auto& [from, to] = kLines[static_cast<int>(orientation_)];
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 3, kRed});
  canvas.Line(from, to);
}
