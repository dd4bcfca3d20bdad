#include "platform/bench/view.h"

#include <algorithm>

#include "platform/charset.h"

namespace platform {

std::unique_ptr<View> MakeView(ViewEvents& events, Window owner, Shape shape) { return std::make_unique<BenchView>(events, owner, shape); }
Rect Screen() { return {0, 0, 1920, 1040}; }

BenchView* ViewOf(Window window) {
  const auto found = state.views.find(window);
  return found == state.views.end() ? nullptr : found->second;
}

BenchView::BenchView(ViewEvents& events, Window owner, Shape shape)
    : events_(events), handle_(++state.lastWindow), owner_(owner), shape_(shape) {
  state.views[handle_] = this;
}

BenchView::~BenchView() {
  Show(false, false);
  state.views.erase(handle_);
  std::erase_if(state.timers, [this](const Waiting& timer) { return timer.window == handle_; });
}

Window BenchView::Top() const {
  const BenchView* owner = ViewOf(owner_);
  return shape_ == Shape::Panel && owner ? owner->Top() : handle_;
}

void BenchView::Show(bool on, bool modal) {
  shown_ = on;
  if (on && modal) state.modal.push_back(handle_);
  if (on) Repaint();
  if (!on) {
    std::erase(state.modal, handle_);
    if (state.keyboard == handle_) state.keyboard = 0;
  }
}

void BenchView::Wait() {
  if (const auto act = std::exchange(state.whenModal, nullptr)) act(handle_);
  PassTime(0);
  for (int idle = 0; shown_ && idle < 1000; ++idle) PassTime(100);
  if (shown_) throw std::logic_error("nobody answers the modal window " + caption_);
}

void BenchView::StartTimer(int timer, int ms) {
  std::erase_if(state.timers, [&](const Waiting& old) { return old.window == handle_ && old.timer == timer; });
  state.timers.push_back({state.clock + ms, handle_, timer});
}

int BenchView::Choose(std::span<const MenuLine> menu, std::optional<Point>) {
  const int line = std::exchange(state.choice, std::nullopt).value_or(-1);
  return line >= 0 && line < static_cast<int>(menu.size()) && menu[static_cast<std::size_t>(line)].enabled ? line : -1;
}

void BenchView::Add(int id, Kind kind, Rect, std::string_view text) {
  Control& control = controls_[id];
  control.kind = kind;
  control.text = text;
  if (kind == Kind::Edit) control.limit = 255;
}

void BenchView::SetText(int id, std::string_view text) {
  Control& control = controls_[id];
  control.text = text;
  control.selected = false;
}

void BenchView::SetLines(int id, std::span<const std::string> lines) {
  Control& control = controls_[id];
  control.lines = static_cast<int>(lines.size());
  control.line = -1;
  control.top = 0;
}

void BenchView::SetFocus(int id) {
  if (focus_ && id != focus_) controls_[focus_].open = false;
  focus_ = id;
  state.keyboard = handle_;
  if (id) controls_[id].selected = true;
}

void BenchView::Hold() {
  BenchView* const before = ViewOf(state.keyboard);
  if (before && before->Top() == Top()) return;
  if (before) before->events_.OnActive(false);
  state.keyboard = handle_;
  events_.OnActive(true);
}

bool BenchView::Takes(int id) const {
  const auto found = controls_.find(id);
  return found != controls_.end() && found->second.enabled && found->second.shown;
}

bool BenchView::Reaches(int id) {
  if (!shown_ || (!state.modal.empty() && state.modal.back() != handle_)) return false;
  const Window self = handle_;
  const int boxes = state.boxCount;
  Hold();
  if (!Takes(id) || !events_.OnPress(id) || state.boxCount != boxes) return false;  // a box has swallowed the release
  return ViewOf(self) && shown_ && Takes(id);
}

void BenchView::Click(int id) {
  if (!Reaches(id)) return;
  Control& control = controls_[id];
  control.selected = false;  // the caret stands where it was clicked
  if (control.kind == Kind::Button || control.kind == Kind::DrawnButton || control.kind == Kind::CheckBox || control.kind == Kind::Radio ||
      control.kind == Kind::MenuItem)
    events_.OnClick(id);
}

void BenchView::Pick(int id, int line, bool twice) {
  const Window self = handle_;
  if (!Reaches(id) || line >= controls_[id].lines) return;
  controls_[id].line = line;
  events_.OnChoice(id, line, false);
  if (twice && ViewOf(self) && Reaches(id)) events_.OnChoice(id, line, true);
}

void BenchView::Press(int key) {
  const Window self = handle_;
  if (events_.OnKey(key) || !ViewOf(self) || !Takes(focus_)) return;
  Control& control = controls_[focus_];
  if (control.limit > 0 && key >= Space && key < 0x100) return Type(std::string(1, static_cast<char>(key)));
  if (control.limit > 0 && key == Delete && control.selected) {
    control.text.clear();
    return events_.OnType(focus_, control.text);
  }
  const int step = key == Down || key == Right ? 1 : key == Up || key == Left ? -1 : 0;
  const bool lines = control.kind == Kind::List || control.kind == Kind::DropDown || control.kind == Kind::Tabs;
  if (!lines || step == 0 || control.line + step < 0 || control.line + step >= control.lines) return;
  control.line += step;
  events_.OnChoice(focus_, control.line, false);
}

void BenchView::Type(std::string_view character) {
  if (!Takes(focus_) || controls_[focus_].limit == 0) return;
  Control& control = controls_[focus_];
  if (std::exchange(control.selected, false)) control.text.clear();
  std::string text = ToSjis(PlainNumber(ToUnicode(control.text + std::string(character))));
  if (text.size() > static_cast<std::size_t>(control.limit)) return;
  control.text = std::move(text);
  events_.OnType(focus_, control.text);
}

}  // namespace platform
