#include "planedit/dialogs/plan_dialog.h"

#include "common/core/number.h"

using namespace platform;

namespace {

// clang-format off
const ui::KeyCommand kSubDialogKeys[] = {
    {Shift + F1, 101}, {F10, kF10}, {Enter, kEnter}, {Escape, kEscape}, {Up, kUp}, {Down, kDown}, {PageUp, 119}, {PageDown, 120},
    {End, kHelpButton}, {Shift + Enter, 889}, {Ctrl + Enter, 889}, {Ctrl + Shift + Enter, 889}, {Alt + F4, 999}};
const ui::KeyCommand kPanelKeys[] = {
    {F1, 101}, {F2, 102}, {F3, 103}, {Shift + F1, 104}, {F4, 105}, {F5, 106}, {Enter, kEnter}, {Escape, kEscape},
    {Up, 113}, {Down, 114}, {Left, 115}, {Right, 116}, {PageDown, 117}, {PageUp, 118}, {Alt + 'A', 1001},
    {End, kHelpButton}, {Shift + Enter, 889}, {Ctrl + Enter, 889}, {Ctrl + Shift + Enter, 889}, {Alt + F4, 999}};
const ui::KeyCommand kPopupKeys[] = {
    {Enter, kEnter}, {Escape, kEscape}, {Space, 113},
    {Shift + Enter, 889}, {Ctrl + Enter, 889}, {Ctrl + Shift + Enter, 889}, {Alt + F4, 999}};
const ui::KeyCommand kChildKeys[] = {
    {F1, 101}, {Shift + F1, 131}, {F10, kF10}, {F12, 152}, {Enter, kEnter}, {Escape, kEscape}, {End, kHelpButton},
    {Alt + 'C', 1004}, {Alt + 'D', 1005}, {Shift + Enter, 889}, {Ctrl + Enter, 889}, {Ctrl + Shift + Enter, 889}, {Alt + F4, 999}};
const ui::KeyCommand kMoveKeys[] = {
    {F1, 101}, {F2, 102}, {F3, 103}, {F4, 104}, {F5, 105}, {F6, 106}, {F7, 107}, {F8, 108}, {F9, 109}, {F10, kF10},
    {Enter, kEnter}, {Escape, kEscape}, {'S', 113}, {'s', 113}, {'C', 114}, {'c', 114},
    {Up, 115}, {Down, 116}, {Left, 117}, {Right, 118},
    {Shift + Enter, 889}, {Ctrl + Enter, 889}, {Ctrl + Shift + Enter, 889}, {Alt + F4, 999}};
// clang-format on

}  // namespace

const std::span<const ui::KeyCommand> IDA_ACCEL_5 = kSubDialogKeys, IDA_ACCEL_7 = kPanelKeys, IDA_ACCEL_8 = kPopupKeys,
                                      IDA_ACCEL_18 = kChildKeys, IDA_ACCEL_MV = kMoveKeys;

PlanDialog::PlanDialog(ui::Dialog& owner, PlanWindow& plan, const ui::Layout& layout, std::span<const ui::KeyCommand> keys,
                       const ui::Rules& rules, Shape shape)
    : FieldDialog(owner, layout, keys, rules, shape), plan_(plan), state_(plan.State()), answer_(rules.report), sent_(rules.sent) {}

void PlanDialog::EvInitDialog() {
  Enable(kHelpButton, false);
  FieldDialog::EvInitDialog();
}

void PlanDialog::EvCommand(int key) {
  switch (key) {
    case kEnter: return EnterField();
    case kF10: return CmOk();
    case kEscape: return CmCancel();
    case kOtherSide: return MoveToOtherSide(*this, plan_);
    default: Follow(key);
  }
}

void PlanDialog::Command(int id) {
  if (id == kCancelButton) return CmCancel();
  if (id != kF10) return;
  if (const int field = PutBackTyped()) {
    std::string text = Text(field);
    if (!TakeEntry(field, text)) return;
    SetEntry(field, text);
  }
  CmOk();
}

void PlanDialog::EvKillFocus(int id) {
  const std::string typed = Text(id);
  FieldDialog::EvKillFocus(id);
  left_ = typed != Text(id) ? std::pair(id, typed) : std::pair(0, std::string());
}

int PlanDialog::PutBackTyped() {
  const auto [field, text] = std::exchange(left_, {});
  if (field == 0 || Focused() != kF10 || !Focus(field)) return 0;
  SetText(field, text);
  return field;
}

void PlanDialog::EvEntered(int) {
  if (!Follow(kEnter)) CmOk();
}

void PlanDialog::Report() {
  if (sent_)
    Send(Owner().Handle(), answer_);
  else
    Post(Owner().Handle(), answer_);
}

bool PlanDialog::RefuseOverflow(int firstField) { return Refuse(firstField, "入力値オーバーフロー！"); }

bool FitsWord(std::string_view text) { return std::abs(Number(text)) <= 0x7FFF; }

bool IsMeant(const ui::Dialog& dialog, const std::string& unlikely) {
  return Ask(dialog.Handle(), unlikely + "\n\nこのまま続けますか？", "確　認！", Icon::Question, OnEnter::No);
}

bool IsMeantLevel(const ui::Dialog& dialog, const plan::PlanState& state, const char* what, plan::Mm level) {
  const KeyPlan& building = state.keyPlan;
  const int storey = std::max(state.currentStorey, 1);  // the foundation is measured by the storey on it, for it may be shallow
  const plan::Mm height =
      plan::ToMm(std::max<int>(building.height[storey - 1], state.currentStorey == 0 ? building.foundationDepth[0] : 0));
  return height == 0 || std::abs(level) <= 2 * height ||
         IsMeant(dialog, Format("%s %d mm は、階高さ %d mm の２倍を越えています。", what, level, height));
}

bool IsMeantBuildout(const ui::Dialog& dialog, plan::Mm thickness) {
  constexpr plan::Mm kUnlikely = 1000;
  return thickness < kUnlikely || IsMeant(dialog, Format("ふかし厚さが %d mm です。", thickness));
}

void PutAtEdge(ui::Dialog& dialog, const PlanWindow& plan, Side side) {
  const Rect area = plan.PlanArea(), place = dialog.Place();
  const int width = place.right - place.left, left = side == Side::Left ? area.left : area.right - width;
  dialog.SetPlace(0, {left, area.bottom - (place.bottom - place.top), left + width, area.bottom});
}

void MoveToOtherSide(ui::Dialog& dialog, const PlanWindow& plan) {
  const Rect area = plan.PlanArea(), place = dialog.Place();
  const int width = place.right - place.left, left = place.left == area.left ? area.right - width : area.left;
  dialog.SetPlace(0, {left, place.top, left + width, place.bottom});
}

void DrawArrow(ui::Canvas& canvas, Arrow arrow, bool pressed, int size) {
  constexpr Point kDirections[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}};
  const auto [x, y] = kDirections[static_cast<int>(arrow)];
  const int middle = size / 2 + pressed, reach = size / 3;
  canvas.SetScale(ui::zoom, ui::zoom);
  canvas.SetPen({Pen::Solid, 1, kGrey});
  canvas.SetBrush({Brush::Solid, pressed ? kGrey : ui::Colour{224, 224, 224}});
  canvas.Rectangle({0, 0, size, size});
  canvas.SetPen({Pen::Solid, 1, kNavy});
  canvas.SetBrush({Brush::Solid, kNavy});
  const auto at = [middle](int right, int down) { return Point{middle + right, middle + down}; };
  const Point tip = at(x * reach, y * reach), back = {x * reach / 2, y * reach / 2};
  const bool diagonal = x != 0 && y != 0;
  const Point left = diagonal ? at(-back.x, y * reach) : at(-back.x - y * reach, -back.y + x * reach),
              right = diagonal ? at(x * reach, -back.y) : at(-back.x + y * reach, -back.y - x * reach);
  canvas.Polygon(std::initializer_list<Point>{tip, left, right});
}

void DrawLines(ui::Canvas& canvas, std::initializer_list<std::pair<Point, Point>> lines) {
  for (const auto& [from, to] : lines) canvas.Line(from, to);
}
