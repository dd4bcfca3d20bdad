// The estimator of a test: his keys and his mouse reach the widgets the way those of the window system do
#include "platform/bench/around.h"

#include <gtest/gtest.h>

#include <QAbstractItemView>
#include <QAction>
#include <QApplication>
#include <QComboBox>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QMenu>
#include <QMessageBox>
#include <QTabBar>
#include <QTimer>
#include <QWindow>
#include <deque>
#include <optional>
#include <stdexcept>

#include "common/core/sjis.h"
#include "platform/qt/application.h"
#include "platform/qt/keyboard.h"
#include "platform/qt/keys.h"
#include "platform/qt/messenger.h"
#include "platform/qt/text.h"
#include "tests/own_desktop.h"
#include "tests/qt_bench/clock.h"
#include "tests/qt_bench/picture.h"

// The toolkit's doors for events, of which its own test library makes use
Q_GUI_EXPORT void qt_handleMouseEvent(QWindow* window, const QPointF& local, const QPointF& global, Qt::MouseButtons state,
                                      Qt::MouseButton button, QEvent::Type type, Qt::KeyboardModifiers held, int timestamp);
Q_GUI_EXPORT void qt_handleKeyEvent(QWindow* window, QEvent::Type type, int key, Qt::KeyboardModifiers held, const QString& text,
                                    bool repeated, ushort count);

namespace platform {

namespace {

struct Estimator : QObject {
  std::deque<bool> answers;
  std::optional<int> choice;
  std::function<void(Window)> whenModal;
  std::string boxes;
  int time = 0;  // of the mouse, in ms
  Clock clock;

  bool eventFilter(QObject* object, QEvent* event) override;
  void Answer(QMessageBox& box);
  void Choose(QMenu& menu);
};
Estimator* estimator = nullptr;
std::map<Window, std::unique_ptr<Registration>> others;  // windows of other programs

// Keys

QKeyEvent EventOf(int key) {  // the one that `KeyOf` reads as this key
  const int base = key & 0xFFF;
  Qt::KeyboardModifiers held;
  held.setFlag(Qt::ShiftModifier, key & Shift).setFlag(Qt::ControlModifier, key & Ctrl).setFlag(Qt::AltModifier, key & Alt);
  if (base >= Space && base < 0x100) return {QEvent::KeyPress, toupper(base), held, ToQt(std::string(1, static_cast<char>(base)))};
  if (base == PadPlus || base == PadMinus) {
    const bool plus = base == PadPlus;
    return {QEvent::KeyPress, plus ? Qt::Key_Plus : Qt::Key_Minus, held | Qt::KeypadModifier, plus ? "+" : "-"};
  }
  for (int code = Qt::Key_Menu; code >= Qt::Key_Escape; --code)
    if (const QKeyEvent event(QEvent::KeyPress, code, held); KeyOf(event) == key) return {QEvent::KeyPress, code, held};
  throw std::logic_error("no such key");
}

void PressIn(const QWidget& window, const QKeyEvent& event) {
  for (const auto type : {QEvent::KeyPress, QEvent::KeyRelease})
    if (QWindow* const shown = window.windowHandle())
      qt_handleKeyEvent(shown, type, event.key(), event.modifiers(), event.text(), false, 1);
}

// The mouse

void Act(QWidget& widget, QPoint at, QEvent::Type type, Qt::MouseButton button = Qt::LeftButton) {
  QWindow* const window = widget.window()->windowHandle();
  if (!window) return;
  const QPoint global = widget.mapToGlobal(at);
  const Qt::MouseButtons down = type == QEvent::MouseButtonPress ? button : Qt::NoButton;
  qt_handleMouseEvent(window, window->mapFromGlobal(global), global, down, type == QEvent::MouseMove ? Qt::NoButton : button, type, {},
                      estimator->time);
}

void ClickAt(QWidget& widget, QPoint at, int since = 1000) {  // ms since the last one: a short time makes a double click
  estimator->time += since;
  const QPointer alive = &widget;
  Act(widget, at, QEvent::MouseButtonPress);
  if (alive && QApplication::mouseButtons()) Act(widget, at, QEvent::MouseButtonRelease);
}

Control* Find(Window window, int id) {
  Pane* const pane = PaneOf(window);
  if (!pane) return nullptr;
  const auto found = std::ranges::find_if(pane->controls, [id](const auto& control) { return control->id == id; });
  return found == pane->controls.end() ? nullptr : found->get();
}

// Boxes and menus

void Keep(const Pane* window) {  // its picture
  static const QString folder = qEnvironmentVariable("PICTURES");
  static int count = 0;
  if (!window || !window->isWindow() || folder.isEmpty()) return;
  const QString name = QString("%1/%2 %3.png").arg(folder).arg(++count, 3, 10, QChar(u'0')).arg(window->windowTitle().replace(u'/', u'-'));
  SaveWindowPicture(window->handle, name.toStdString());
}

bool Estimator::eventFilter(QObject* object, QEvent* event) {
  if (event->type() == QEvent::Hide) Keep(dynamic_cast<Pane*>(object));
  if (event->type() != QEvent::Show || !object->isWidgetType()) return false;
  if (auto* const box = qobject_cast<QMessageBox*>(object)) QTimer::singleShot(0, box, [this, box] { Answer(*box); });
  if (auto* const menu = qobject_cast<QMenu*>(object)) QTimer::singleShot(0, menu, [this, menu] { Choose(*menu); });
  auto* const pane = dynamic_cast<Pane*>(object);
  if (pane && pane->isModal() && whenModal)
    QTimer::singleShot(0, pane, [act = std::exchange(whenModal, nullptr), pane] { act(pane->handle); });
  return false;
}

void Estimator::Answer(QMessageBox& box) {
  boxes += FromQt(box.windowTitle() + ": " + box.text() + "\n");
  if (QApplication::mouseButtons()) Act(box, box.rect().center(), QEvent::MouseButtonRelease);
  if (box.buttons().size() == 1) return PressIn(box, EventOf(Enter));
  if (answers.empty()) ADD_FAILURE() << "an unexpected question: " << box.text().toStdString();
  const bool yes = !answers.empty() && answers.front();
  if (!answers.empty()) answers.pop_front();
  PressIn(box, EventOf(yes ? 'y' : 'n'));
}

void Estimator::Choose(QMenu& menu) {
  const int line = std::exchange(choice, std::nullopt).value_or(-1);
  if (line >= 0 && line < menu.actions().size()) menu.setActiveAction(menu.actions()[line]);
  PressIn(menu, EventOf(menu.activeAction() ? Enter : Escape));
}

}  // namespace

Bench::Bench() {
  static const OwnDesktop own;
  const QByteArray platform = qgetenv("QT_QPA_PLATFORM");
  if (platform.isEmpty() || platform == "offscreen") qputenv("QT_QPA_PLATFORM", "offscreen:configfile=" SCREEN_FILE);
  around = {};
  estimator = new Estimator;
  Application().installEventFilter(estimator);
}
Bench::~Bench() {
  Pass(0);
  delete estimator;
  others.clear();
}

void Bench::Press(int key) {
  static QPointer<QWidget> window;  // without a screen no window is active any more once a drop-down list has closed; keys still come
  if (Pane* const pane = keyboard.Holder()) window = &pane->Top();
  if (window) PressIn(*window, EventOf(key));
}

void Bench::Type(std::string_view text) {
  while (!text.empty()) {
    const std::string_view character = text.substr(0, IsLeadByte(static_cast<unsigned char>(text[0])) ? 2 : 1);
    text.remove_prefix(character.size());
    Pane* const pane = keyboard.Holder();
    if (character.size() == 1) {
      Press(static_cast<unsigned char>(character[0]));
    } else if (QWidget* const field = pane ? pane->Top().focusWidget() : nullptr) {
      QInputMethodEvent composed;
      composed.setCommitString(ToQt(character));
      QCoreApplication::sendEvent(field, &composed);
    }
  }
}

void Bench::Click(Window window, int id) {
  if (const Control* const control = Find(window, id)) ClickAt(*control->widget, control->widget->rect().center());
}

void Bench::Pick(Window window, int id, int line, bool twice) {
  Control* const control = Find(window, id);
  if (!control) return;
  if (auto* const tabs = qobject_cast<QTabBar*>(control->widget)) return ClickAt(*tabs, tabs->tabRect(line).center());
  if (auto* const box = qobject_cast<QComboBox*>(control->widget)) {
    ClickAt(*box, {box->width() - 8, box->height() / 2});  // its arrow: what is left of it may be typed into
    QAbstractItemView& list = *box->view();
    if (!list.isVisible()) return;
    const QModelIndex index = box->model()->index(line, 0);
    list.scrollTo(index);
    return ClickAt(*list.viewport(), list.visualRect(index).center());
  }
  if (line < control->Top()) control->SetTop(line);
  const Font& cells = PaneOf(window)->cells;
  while (control->Top() < line && (line - control->Top() + 1) * cells.height > control->widget->height())
    control->SetTop(control->Top() + 1);
  const QPointer list = control->widget->childAt(control->widget->rect().center());
  const QPoint at(list->width() / 2, (line - control->Top()) * cells.height + cells.height / 2);
  ClickAt(*list, at);
  if (twice && list) ClickAt(*list, at, 50);
}

void Bench::Touch(Window window, Mouse act, Point at) {
  Pane* const pane = PaneOf(window);
  if (!pane) return;
  const bool right = act == Mouse::RightDown || act == Mouse::RightUp;
  const QEvent::Type type = act == Mouse::Move                                  ? QEvent::MouseMove
                            : act == Mouse::LeftDown || act == Mouse::RightDown ? QEvent::MouseButtonPress
                                                                                : QEvent::MouseButtonRelease;
  estimator->time += 1000;
  Act(*pane, {at.x, at.y}, type, right ? Qt::RightButton : Qt::LeftButton);
}

void Bench::CloseBox(Window window) {
  if (Pane* const pane = PaneOf(window)) pane->close();
}

void Bench::Pass(int ms) {
  const long long until = estimator->clock.Now() + ms;
  HandleMessages(ms);  // the toolkit's own timers go by the real time
  do {
    for (int round = 0; round < 5; ++round) HandleMessages();  // what the handlers have posted
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  } while (estimator->clock.RingNext(until));
}

Window Bench::Foreign(std::string_view caption, std::function<int(Message)> receive) {
  const std::string name(caption);
  const auto handle = std::make_shared<Window>(0);
  auto window = std::make_unique<Registration>(
      Answers{.message = [receive](Message message) { return receive ? receive(message) : 0; },
              .raise = [name] { around.started += "raise " + name + "\n"; },
              .closeBox = [name, handle] { around.started += "close " + name + "\n", others.erase(*handle); }});
  window->SetCaption(caption);
  *handle = window->Handle();
  others[*handle] = std::move(window);
  return *handle;
}

void Bench::Say(bool yes) { estimator->answers.push_back(yes); }
void Bench::ChooseLine(int line) { estimator->choice = line; }
void Bench::WhenModal(std::function<void(Window)> act) { estimator->whenModal = std::move(act); }
std::string Bench::Boxes() { return std::exchange(estimator->boxes, {}); }

// What is drawn and printed is recorded on the other bench only.
std::vector<Drawn> Bench::Paint(Window) { throw std::logic_error("real widgets keep no list of what they draw"); }
std::vector<Drawn> Bench::Printed() { throw std::logic_error("a real printer keeps no list of what it draws"); }
void Bench::SetPrinter(int, int, int, bool) {}
void Bench::FailPage(int) {}

}  // namespace platform
