#include "ui/dialog.h"

#include <utility>

#include "common/core/sjis.h"
#include "ui/dialog_core.h"

namespace ui {

Dialog::Dialog(Dialog* owner, const Layout& layout, std::span<const KeyCommand> keys, platform::Shape shape)
    : core_(std::make_unique<Core>(*this, owner, layout, keys, shape)) {}
Dialog::~Dialog() = default;

void Dialog::Create() {
  const Core::Running running(*core_);
  EvInitDialog();
  if (!core_->closed) core_->Show(true);
}

void Dialog::Execute() {
  const Core::Running running(*core_);
  EvInitDialog();
  if (core_->closed) return;
  core_->Show(true, true);
  core_->view->Wait();
}

void Dialog::Close() { core_->Close(); }

void Dialog::Key(int command) {
  const Core::Running running(*core_);
  if (!core_->closed) EvCommand(command);
}

Dialog& Dialog::Open(std::unique_ptr<Dialog> child) {
  Core& owner = child->core_->owner ? *child->core_->owner : *core_;
  Dialog& opened = *owner.children.emplace_back(std::move(child));
  opened.Create();
  return opened;
}

platform::Window Dialog::Handle() const { return core_->view->Handle(); }
Dialog& Dialog::Owner() const { return core_->owner->dialog; }

std::string Dialog::Text(int id, int bytes) const {
  const auto found = core_->items.find(id);
  return found == core_->items.end() ? "" : std::string(CutText(found->second.text, static_cast<std::size_t>(bytes)));
}

void Dialog::SetText(int id, std::string_view text) {
  if (!core_->items.contains(id)) return;
  core_->items[id].text = text;
  core_->view->SetText(id, text);
  if (core_->here && core_->focus == id) core_->view->SetFocus(id);  // selects it, so that typing replaces it
}

void Dialog::SetLimit(Ids ids, int bytes) {
  for (const auto& [id, item] : core_->items)
    if (ids.Has(id)) core_->view->SetLimit(id, bytes);
}

void Dialog::AlignRight(int id) { core_->view->AlignRight(id); }

bool Dialog::Enabled(int id) const { return core_->items.contains(id) && core_->items.at(id).enabled; }
void Dialog::Enable(Ids ids, bool on) {
  for (auto& [id, item] : core_->items)
    if (ids.Has(id) && std::exchange(item.enabled, on) != on) core_->view->Enable(id, on);
}

bool Dialog::Shown(int id) const { return id == 0 ? core_->shown : core_->items.contains(id) && core_->items.at(id).shown; }
void Dialog::Show(Ids ids, bool on) {
  if (ids.first == 0 && ids.last == 0) return core_->Show(on);
  for (auto& [id, item] : core_->items)
    if (ids.Has(id) && std::exchange(item.shown, on) != on) core_->view->ShowControl(id, on);
}

int Dialog::Ticked(int id) const { return core_->items.contains(id) ? core_->items.at(id).tick : 0; }
void Dialog::Tick(int id, int state) {
  if (core_->items.contains(id)) core_->Tick(id, state);
}

int Dialog::Selected(int id) const { return core_->items.contains(id) ? core_->items.at(id).line : -1; }
void Dialog::Select(int id, int line) {
  if (!core_->items.contains(id)) return;
  core_->Choose(id, line);
  core_->view->Select(id, line);
}

void Dialog::StepInList(int id, int by) {
  if (!core_->items.contains(id)) return;
  const int line = Selected(id) + by;
  if (line < 0 || line >= static_cast<int>(core_->items[id].lines.size())) return platform::Beep();
  Select(id, line);
}

int Dialog::Top(int id) const { return core_->view->Top(id); }
void Dialog::SetTop(int id, int line) { core_->view->SetTop(id, line); }

Rect Dialog::Place(int id) const { return id == 0 ? core_->view->Place() : core_->items.at(id).place; }
void Dialog::SetPlace(int id, Rect place) {
  if (id == 0) return core_->view->SetPlace(place);
  core_->items[id].place = place;
  core_->view->Move(id, place);
}
void Dialog::CentreAt(Point screen) {
  const Rect place = Place();
  const int width = place.right - place.left, height = place.bottom - place.top;
  const Point corner = {screen.x - width / 2, screen.y - height / 2};
  SetPlace(0, {corner.x, corner.y, corner.x + width, corner.y + height});
}

int Dialog::Focused() const { return core_->focus; }
bool Dialog::Focus(int id) { return core_->Focus(id); }
void Dialog::FocusNext() { core_->Focus(core_->NextStop(core_->focus, 1)); }

void Dialog::Fill(int id, std::vector<std::string> lines) {
  core_->view->SetLines(id, lines);
  core_->items[id].lines = std::move(lines);
  core_->items[id].line = -1;
}

void Dialog::OpenList(int id, bool open) { core_->view->OpenList(id, open); }
void Dialog::SetCaption(std::string_view caption) { core_->view->SetCaption(caption); }
void Dialog::SetTint(const Tint& tint) {
  for (const auto& [id, item] : core_->items)
    if (tint.ids.Has(id)) core_->view->SetColours(id, tint.text, tint.ground);
}
void Dialog::FlashButton(int id) {
  if (core_->items.contains(id)) core_->view->Flash(id);
}
void Dialog::Repaint() { core_->view->Repaint(); }
void Dialog::SetExtent(int width, int height) { core_->view->SetExtent(width, height); }
void Dialog::Scroll(Point by) { core_->view->Scroll(by); }
void Dialog::StartTimer(int timer, int ms) { core_->view->StartTimer(timer, ms); }
void Dialog::SetLeastSize(int width, int height) { core_->view->SetLeastSize(width, height); }
void Dialog::StayOnTop() { core_->view->StayOnTop(); }
int Dialog::Choose(std::span<const platform::MenuLine> menu, std::optional<Point> at) { return core_->view->Choose(menu, at); }

}  // namespace ui
