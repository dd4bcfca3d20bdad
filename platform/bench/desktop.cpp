#include "platform/desktop.h"

#include <algorithm>

#include "common/core/sjis.h"
#include "platform/bench/around.h"
#include "platform/bench/view.h"

namespace platform {

State state;

namespace {

void Deliver() {  // messages, then what has to be painted
  while (!state.posted.empty()) {
    const auto [to, message] = state.posted.front();
    state.posted.pop_front();
    Send(to, message);
  }
  std::vector<Drawn> unseen;
  Recorder canvas(unseen);
  for (const Window window : std::exchange(state.unpainted, {}))
    if (BenchView* view = ViewOf(window); view && view->Shown()) view->Events().OnPaint(canvas);
}

void ShowBox(std::string_view text, std::string_view caption) {  // takes the keyboard while it is open, and pumps messages
  ++state.boxCount;
  state.boxes += std::string(caption) + ": " + std::string(text) + "\n";
  const Window before = state.keyboard;
  if (BenchView* view = ViewOf(before)) view->Events().OnActive(false);
  PassTime(0);
  BenchView* view = ViewOf(before);
  if (!view || !view->Shown()) return;
  state.keyboard = before;
  view->Events().OnActive(true);
}

}  // namespace

void Post(Window to, Message message) { state.posted.emplace_back(to, message); }

int Send(Window to, Message message) {
  if (BenchView* view = ViewOf(to)) return view->Events().OnMessage(message);
  const auto other = state.others.find(to);
  return other != state.others.end() && other->second.receive ? other->second.receive(message) : 0;
}

Window FindTopLevel(std::string_view caption) {
  const auto named = [&](const std::string& other) { return other == caption || other.starts_with(std::string(caption) + " 『"); };
  for (const auto& [window, view] : state.views)
    if (view->Shown() && view->TopLevel() && named(view->Caption())) return window;
  for (const auto& [window, other] : state.others)
    if (named(other.caption)) return window;
  return 0;
}

void Raise(Window window) {
  if (BenchView* view = ViewOf(window)) return view->Hold();
  if (state.others.contains(window)) around.started += "raise " + state.others[window].caption + "\n";
}

void Close(Window window) {
  if (BenchView* view = ViewOf(window)) return view->Events().OnCloseBox();
  if (!state.others.contains(window)) return;
  around.started += "close " + state.others[window].caption + "\n";
  state.others.erase(window);
}

bool CanMeetOthers() { return true; }

void Box(Window, std::string_view text, std::string_view caption, Icon) { ShowBox(text, caption); }
bool Ask(Window, std::string_view text, std::string_view caption, Icon, OnEnter) {
  if (state.answers.empty()) throw std::logic_error("an unexpected question: " + std::string(text));
  const bool answer = state.answers.front();
  state.answers.pop_front();
  ShowBox(text, caption);
  return answer;
}

int Run() {
  while (!state.quit && (!state.posted.empty() || !state.timers.empty())) PassTime(100);
  return state.quit.value_or(0);
}
void Quit(int result) { state.quit = result; }
void HandleMessages(int ms) { PassTime(ms); }

void PassTime(int ms) {
  const long long end = state.clock + ms;
  for (Deliver();; Deliver()) {
    const auto next = std::ranges::min_element(state.timers, {}, &Waiting::due);
    if (next == state.timers.end() || next->due > end) break;
    const Waiting timer = *next;
    state.timers.erase(next);
    state.clock = std::max(state.clock, timer.due);
    if (BenchView* view = ViewOf(timer.window)) view->Events().OnTimer(timer.timer);
  }
  state.clock = std::max(state.clock, end);
}

Bench::Bench() {
  state = {};
  around = {};
}
Bench::~Bench() = default;

void Bench::Press(int key) {
  if (BenchView* view = ViewOf(state.keyboard)) view->Press(key);
}
void Bench::Type(std::string_view text) {
  while (!text.empty()) {
    const std::string_view character = text.substr(0, IsLeadByte(static_cast<unsigned char>(text[0])) ? 2 : 1);
    text.remove_prefix(character.size());
    if (character.size() == 1)
      Press(static_cast<unsigned char>(character[0]));
    else if (BenchView* view = ViewOf(state.keyboard))
      view->Type(character);
  }
}
void Bench::Click(Window window, int id) {
  if (BenchView* view = ViewOf(window)) view->Click(id);
}
void Bench::Pick(Window window, int id, int line, bool twice) {
  if (BenchView* view = ViewOf(window)) view->Pick(id, line, twice);
}
void Bench::Touch(Window window, Mouse act, Point at) {
  if (BenchView* view = ViewOf(window)) view->Events().OnMouse(act, at);
}
void Bench::CloseBox(Window window) { Close(window); }
void Bench::Pass(int ms) { PassTime(ms); }

void Bench::Say(bool yes) { state.answers.push_back(yes); }
void Bench::ChooseLine(int line) { state.choice = line; }
void Bench::WhenModal(std::function<void(Window)> act) { state.whenModal = std::move(act); }
std::string Bench::Boxes() { return std::exchange(state.boxes, {}); }
Window Bench::Foreign(std::string_view caption, std::function<int(Message)> receive) {
  const Window window = ++state.lastWindow;
  state.others[window] = {std::string(caption), std::move(receive)};
  return window;
}

std::vector<Drawn> Bench::Paint(Window window) {
  std::vector<Drawn> drawn;
  Recorder canvas(drawn);
  if (BenchView* view = ViewOf(window)) view->Events().OnPaint(canvas);
  return drawn;
}

}  // namespace platform
