#include "ui/dialog_core.h"

#include <algorithm>
#include <utility>

namespace ui {

namespace {

enum : int { kFreeMessage = -1, kKeyMessage = -2 };  // posted by a dialog to its owner and to itself

struct Unit {
  double x, y;
};
Unit DialogUnit(int points) { return points == 14 ? Unit{2.5 * zoom, 2.375 * zoom} : Unit{2 * zoom, 2 * zoom}; }

platform::Font DialogFont(const Layout& layout) {
  const int width = static_cast<int>((layout.points == 14 ? 10 : layout.points == 12 ? 8 : 7) * zoom);
  return {layout.face, layout.points == 14 ? 2 * width - 1 : 2 * width, width};
}

std::vector<std::string> SplitTexts(std::string_view text) {
  std::vector<std::string> texts;
  for (std::size_t tab = text.find('\t'); tab != text.npos; tab = text.find('\t')) {
    texts.emplace_back(text.substr(0, tab));
    text.remove_prefix(tab + 1);
  }
  texts.emplace_back(text);
  return texts;
}

bool TakesFocus(platform::Kind kind) { return kind != Label && kind != Centred && kind != Frame && kind != MenuItem; }

}  // namespace

Dialog::Core::Core(Dialog& dialog, Dialog* owner, const Layout& layout, std::span<const KeyCommand> keys, platform::Shape shape)
    : dialog(dialog), owner(owner ? owner->core_.get() : nullptr), layout(layout), keys(keys), shape(shape) {
  view = platform::MakeView(*this, owner ? owner->Handle() : 0, shape);
  view->SetFont(DialogFont(layout));
  view->SetCaption(layout.caption);
  view->SetColours(0, {}, layout.ground);
  for (const Control& row : layout.controls) Place(row);
  for (const Tint& tint : layout.tints) {
    for (const auto& [id, item] : items)
      if (tint.ids.Has(id)) view->SetColours(id, tint.text, tint.ground);
  }
  const Unit unit = DialogUnit(layout.points);
  const int width = static_cast<int>(layout.width * unit.x), height = static_cast<int>(layout.height * unit.y);
  const Rect screen = platform::Screen();
  const Point corner = shape == platform::Shape::Panel
                           ? Point{}
                           : Point{(screen.left + screen.right - width) / 2, (screen.top + screen.bottom - height) / 2};
  view->SetPlace({corner.x, corner.y, corner.x + width, corner.y + height});
  focus = NextStop(0, 1);
  if (this->owner) this->owner->owned.push_back(this);
}

Dialog::Core::~Core() {
  closed = true;  // a window that goes may still tell that it lost the keyboard, or ask to be painted
  shown = false;
  children.clear();
  if (owner) std::erase(owner->owned, this);
  if (active == this) active = nullptr;
}

void Dialog::Core::Place(const Control& row) {
  const Unit unit = DialogUnit(layout.points);
  const std::vector<std::string> texts = SplitTexts(row.text);
  const int count = std::max(row.ids.last - row.ids.first + 1, static_cast<int>(texts.size()));
  for (int i = 0; i < count; ++i) {
    const int id = std::min(row.ids.first + i, row.ids.last);
    const int x = row.at.x + i % row.count * row.step.x + i / row.count * row.wrap.x;
    const int y = row.at.y + i % row.count * row.step.y + i / row.count * row.wrap.y;
    const Rect place = {static_cast<int>(x * unit.x), static_cast<int>(y * unit.y), static_cast<int>((x + row.at.width) * unit.x),
                        static_cast<int>((y + row.at.height) * unit.y)};
    const std::string& text = texts[texts.size() == 1 ? 0 : static_cast<std::size_t>(i)];
    view->Add(id, row.kind, place, text);
    if (!items.contains(id)) order.push_back(id);
    const bool automatic = row.kind == Radio && row.ids.last > row.ids.first;
    items[id] = {.kind = row.kind, .place = place, .text = text, .lines = {}, .group = automatic ? row.ids.first : 0};
  }
}

void Dialog::Core::Show(bool on, bool modal) {
  if (on == shown) return;
  const bool takes = shape == platform::Shape::Program || shape == platform::Shape::Dialog;
  const bool gives = !on && active == this && owner && owner->shown;
  if (on && !CanFocus(focus)) focus = NextStop(focus, 1);
  shown = on;
  view->Show(on, modal);
  if (on && takes) Take(focus);
  if (gives) owner->Take(owner->focus);
}

void Dialog::Core::Close() {
  if (std::exchange(closed, true)) return;
  const Running running(*this);
  const bool had = HasKeyboard();
  for (Core* child : std::vector<Core*>(owned)) child->Close();
  if (had) active = nullptr;
  here = false;
  dialog.Report();
  view->Show(false);
  shown = false;
  Core* next = owner;
  while (next && next->closed && !next->shown) next = next->owner;  // the report has closed it, too
  if (had && !active && next && next->shown && !next->closed) next->Take(next->focus);
}

bool Dialog::Core::HasKeyboard() const {
  const Core* holder = active;
  while (holder && holder != this) holder = holder->owner;
  return holder;
}

bool Dialog::Core::CanFocus(int id) const {
  if (id == 0) return items.empty();
  const auto found = items.find(id);
  return found != items.end() && TakesFocus(found->second.kind) && found->second.enabled && found->second.shown;
}

bool Dialog::Core::Focus(int id) {
  if (closed || !CanFocus(id)) return false;
  if (!shown)
    focus = id;
  else if (active == this && here && id == focus)
    view->SetFocus(id);
  else
    Take(id);
  return true;
}

void Dialog::Core::Take(int id) {
  const Running running(*this);
  const int mine = ++moves, old = std::exchange(focus, id);
  Core* const left = std::exchange(active, this);
  between = true;
  if (left) left->Leave(left == this ? old : left->focus);
  between = false;
  if (mine != moves || active != this) return;  // a handler has moved it on
  here = CanFocus(id);
  view->SetFocus(here ? id : 0);
  if (here) dialog.EvSetFocus(id);
}

void Dialog::Core::Leave(int id) {
  const Running running(*this);
  if (std::exchange(here, false)) dialog.EvKillFocus(id);
}

int Dialog::Core::NextStop(int id, int step) const {
  const int count = static_cast<int>(order.size());
  int at = static_cast<int>(std::ranges::find(order, id) - order.begin());
  if (at == count) at = step > 0 ? -1 : 0;
  for (int tries = 0; tries < count; ++tries) {
    at = (at + step + count) % count;
    const int stop = order[static_cast<std::size_t>(at)];
    const Item& item = items.at(stop);
    const bool ticked =
        std::ranges::any_of(items, [&](const auto& other) { return other.second.group == item.group && other.second.tick; });
    if (CanFocus(stop) && (item.group == 0 || item.tick || (!ticked && stop == item.group))) return stop;
  }
  return id;
}

void Dialog::Core::Tick(int id, int state) {
  const int group = items[id].group;
  for (auto& [other, item] : items) {
    if (other != id && (group == 0 || state == 0 || item.group != group || item.tick == 0)) continue;
    item.tick = other == id ? state : 0;
    view->SetTick(other, item.tick);
  }
}

void Dialog::Core::Choose(int id, int line) {
  Item& item = items[id];
  item.line = line;
  if (item.kind == DropDown && line >= 0 && line < static_cast<int>(item.lines.size()))
    item.text = item.lines[static_cast<std::size_t>(line)];
}

bool Dialog::Core::StandardKey(int key) {
  const platform::Kind kind = focus ? items[focus].kind : Label;
  if (key == platform::Tab || key == platform::Shift + platform::Tab) return Focus(NextStop(focus, key == platform::Tab ? 1 : -1));
  if ((key == platform::Enter || key == platform::Escape) && kind == DropDown && view->ListIsOpen(focus))
    return view->OpenList(focus, false), true;
  if (key == platform::Escape) return dialog.Command(2), true;
  if (key == platform::Enter) {
    if (kind == Button || kind == DrawnButton)
      OnClick(focus);
    else
      dialog.Command(1);
    return true;
  }
  if (key == platform::Space && (kind == Button || kind == DrawnButton || kind == CheckBox || kind == Radio)) return OnClick(focus), true;
  const int step = key == platform::Down || key == platform::Right ? 1 : key == platform::Up || key == platform::Left ? -1 : 0;
  if (kind == Radio && step != 0) {
    if (const int beside = StepInGroup(step); beside && Focus(beside)) OnClick(beside);
    return true;
  }
  return key > platform::Alt && AltKey(key - platform::Alt);
}

int Dialog::Core::StepInGroup(int step) {
  const int group = items[focus].group;
  if (group == 0) return 0;
  const auto in = [&](int id) { return items.contains(id) && items[id].group == group; };
  int beside = focus + step;
  if (!in(beside)) {
    beside = group;
    while (step < 0 && in(beside + 1)) ++beside;
  }
  return CanFocus(beside) ? beside : 0;
}

bool Dialog::Core::AltKey(int letter) {
  const auto names = [&](std::string_view text) {
    for (std::size_t at = 0; at + 1 < text.size(); ++at)
      if (text[at] == '&' && (text[at + 1] == letter || (text[at + 1] & ~0x20) == letter)) return true;
    return false;
  };
  for (auto& [id, item] : items) {
    if (!item.enabled || !item.shown) continue;
    if (item.kind == Tabs) {
      const auto tab = std::ranges::find_if(item.lines, names);
      if (tab == item.lines.end()) continue;
      const int line = static_cast<int>(tab - item.lines.begin());
      view->Select(id, line);
      return OnChoice(id, line, false), true;
    }
    if (item.kind == Label || item.kind == Edit || !names(item.text)) continue;
    if (item.kind == MenuItem || OnPress(id)) OnClick(id);
    return true;
  }
  return false;
}

void Dialog::Core::AskToBeFreed() {
  if (owner) platform::Post(owner->view->Handle(), {kFreeMessage});
}

bool Dialog::Core::Done() const {
  return closed && running == 0 && std::ranges::all_of(owned, [](const Core* child) { return child->Done(); });
}

void Dialog::Core::FreeChildren() {
  std::vector<std::unique_ptr<Dialog>> gone;
  for (auto& child : children)
    if (child->core_->Done()) gone.push_back(std::move(child));
  std::erase(children, nullptr);
  if (Done()) AskToBeFreed();
}

bool Dialog::Core::OnKey(int key) {
  if (closed) return true;
  const Running running(*this);
  if (dialog.EvKey(key)) return true;
  const auto found = std::ranges::find(keys, key, &KeyCommand::key);
  if (found == keys.end()) return StandardKey(key);
  dialog.EvCommand(found->command);
  return true;
}

bool Dialog::Core::OnPress(int id) {
  if (closed) return false;
  const auto found = items.find(id);
  if (found == items.end() || !TakesFocus(found->second.kind)) return true;
  const Running running(*this);
  return Focus(id) && active == this && focus == id;
}

void Dialog::Core::OnClick(int id) {
  if (closed) return;
  const Running running(*this);
  const Item& item = items[id];
  if (item.kind == CheckBox) Tick(id, item.tick == 0);
  if (item.group) Tick(id, 1);
  dialog.Command(id);
}

void Dialog::Core::OnType(int id, std::string text) { items[id].text = std::move(text); }

void Dialog::Core::OnChoice(int id, int line, bool twice) {
  if (closed) return;
  const Running running(*this);
  Choose(id, line);
  if (twice)
    dialog.EvDoubleClick(id);
  else
    dialog.EvSelChange(id);
}

void Dialog::Core::OnActive(bool on) {
  if (between || closed || !shown) return;
  const bool frame = items.empty() && keys.empty();  // it has no use for the keyboard: its dialog gets it back
  if (on && frame && active != this && HasKeyboard() && active->shown) return active->Take(active->focus);
  if (on && (active != this || !here)) Take(focus);
  if (!on && active == this) Leave(focus);
}

void Dialog::Core::OnCloseBox() {
  const Running running(*this);
  if (!closed) dialog.EvSysCommand();
}

void Dialog::Core::OnPaint(Canvas& canvas) {
  const Running running(*this);
  if (!shown) return;
  canvas.SetFont(DialogFont(layout));
  dialog.EvPaint(canvas);
}

void Dialog::Core::OnPaintButton(int id, Canvas& canvas, bool pressed) {
  const Running running(*this);
  if (!closed) dialog.EvPaintButton(id, canvas, pressed);
}

void Dialog::Core::OnMouse(platform::Mouse act, Point at) {
  const Running running(*this);
  if (!closed) dialog.EvMouse(act, at);
}

void Dialog::Core::OnTimer(int timer) {
  const Running running(*this);
  if (!closed) dialog.EvTimer(timer);
}

int Dialog::Core::OnMessage(Message message) {
  if (message.number == kFreeMessage) return FreeChildren(), 0;
  if (closed) return 0;
  const Running running(*this);
  if (message.number == kKeyMessage) return dialog.EvCommand(message.word), 0;
  return dialog.EvMessage(message);
}

void Dialog::PostKey(int command) { platform::Post(Handle(), {kKeyMessage, command}); }

}  // namespace ui
