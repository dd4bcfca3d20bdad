#include "platform/qt/pane.h"

#include <QApplication>
#include <QCloseEvent>
#include <QComboBox>
#include <QInputMethodEvent>

#include "platform/qt/canvas.h"
#include "platform/qt/keyboard.h"
#include "platform/qt/keys.h"
#include "platform/qt/messenger.h"
#include "platform/qt/style.h"

namespace platform {

namespace {

std::map<Window, Pane*> panes;

Qt::WindowFlags FlagsOf(Shape shape, const QWidget* owner) {
  switch (shape) {
    case Shape::Panel: return Qt::Widget;
    case Shape::Popup: return Qt::Tool | Qt::FramelessWindowHint;
    case Shape::Program: return Qt::Window;
    case Shape::Dialog: break;
  }
  return (owner ? Qt::Dialog : Qt::Window) | Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowSystemMenuHint |
         Qt::WindowCloseButtonHint;
}

}  // namespace

Pane* PaneOf(Window window) {
  const auto found = panes.find(window);
  return found == panes.end() ? nullptr : found->second;
}

Pane::Pane(ViewEvents& events, Pane* owner, Shape shape) : QWidget(owner, FlagsOf(shape, owner)), shape(shape), events_(&events) {
  setAttribute(Qt::WA_ShowWithoutActivating, shape == Shape::Popup);
  setMouseTracking(true);
  installEventFilter(this);
  SetGround({240, 240, 240});
  SetCells({Face::Mincho, 19, 10});
}

Pane::~Pane() = default;

void Pane::Register(Window window) { panes[handle = window] = this; }

void Pane::Abandon() {
  events_ = nullptr;
  panes.erase(handle);
}

void Pane::SetCells(const Font& font) {
  cells = font;
  setFont(FontOf(font));
}

void Pane::SetGround(const QColor& ground) {
  ground_ = ground;
  QPalette colours = palette();
  colours.setColor(QPalette::Window, ground);
  setPalette(colours);
  update();
}

// Events

bool Pane::event(QEvent* event) {
  const QEvent::Type type = event->type();
  const bool activity = type == QEvent::WindowActivate || type == QEvent::WindowDeactivate;
  if (activity && isWindow()) OutsideSend(handle, [this, type] { keyboard.Heard(*this, type); });  // panels hear it, too
  return QWidget::event(event);
}

bool Pane::eventFilter(QObject* object, QEvent* event) {
  switch (event->type()) {
    case QEvent::ShortcutOverride: event->accept(); return true;  // else the letter of a caption would come before the keys table
    case QEvent::KeyPress: return TakeKey(object, *static_cast<QKeyEvent*>(event));
    case QEvent::InputMethod: composing_ = !static_cast<QInputMethodEvent*>(event)->preeditString().isEmpty(); return false;
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick: return object != this && !TakePress(static_cast<QWidget*>(object), *static_cast<QMouseEvent*>(event));
    case QEvent::Wheel: return qobject_cast<QComboBox*>(object) && !static_cast<QWidget*>(object)->hasFocus();
    default: return false;
  }
}

bool Pane::TakeKey(QObject* object, QKeyEvent& event) {
  if (composing_) return false;
  Pane& reader = keyboard.ReaderOf(*this);
  bool taken = false;
  if (const int key = KeyOf(event)) reader.Tell([&](ViewEvents& events) { taken = events.OnKey(key); });
  event.accept();
  if (taken || !reader.Told()) return true;
  const bool inList = static_cast<QWidget*>(object)->window()->windowType() == Qt::Popup;
  if (inList && (event.key() == Qt::Key_Return || event.key() == Qt::Key_Escape || event.key() == Qt::Key_F4)) return false;  // closes it
  QObject* const control = reader.Top().focusWidget();
  if (!control || dynamic_cast<Pane*>(control)) return true;
  control->event(&event);  // left to the toolkit, a key that the control ignores would climb to the window and be asked again
  event.accept();
  return true;
}

bool Pane::TakePress(const QWidget* widget, const QMouseEvent& event) {
  const auto isOf = [&](const auto& control) { return control->widget == widget || control->widget->isAncestorOf(widget); };
  const auto control = std::ranges::find_if(controls, isOf);
  if (control == controls.end() || event.button() != Qt::LeftButton || !widget->isEnabled()) return false;
  keyboard.Touched(*this);
  bool acts = false;
  Tell([&](ViewEvents& events) { acts = events.OnPress((*control)->id); });
  return acts && events_ && widget->isEnabled() && widget->isVisible() &&
         QApplication::mouseButtons() != Qt::NoButton;  // a box takes the release
}

void Pane::TellMouse(Mouse act, const QMouseEvent& event) {
  const QPoint at = event.position().toPoint() - Origin();
  Tell([&](ViewEvents& events) { events.OnMouse(act, {at.x(), at.y()}); });
}

void Pane::mousePressEvent(QMouseEvent* event) {
  keyboard.Touched(*this);
  if (event->button() == Qt::LeftButton) TellMouse(Mouse::LeftDown, *event);
  if (event->button() == Qt::RightButton) TellMouse(Mouse::RightDown, *event);
}

void Pane::mouseReleaseEvent(QMouseEvent* event) {
  if (event->button() == Qt::LeftButton) TellMouse(Mouse::LeftUp, *event);
  if (event->button() == Qt::RightButton) TellMouse(Mouse::RightUp, *event);
}

void Pane::mouseMoveEvent(QMouseEvent* event) { TellMouse(Mouse::Move, *event); }

void Pane::wheelEvent(QWheelEvent* event) {
  if (down_) QCoreApplication::sendEvent(down_, event);
}

void Pane::closeEvent(QCloseEvent* event) {
  event->ignore();  // the dialog decides
  OutsideSend(handle, [this] { Tell([](ViewEvents& events) { events.OnCloseBox(); }); });
}

// What is seen

int Pane::MenuHeight() const {
  int height = 0;
  for (const auto& control : controls)
    if (control->kind == Kind::MenuItem) height = std::max(height, control->widget->geometry().bottom() + 1);
  return height;
}

QPoint Pane::Origin() const { return {across_ ? -across_->value() : 0, MenuHeight() - (down_ ? down_->value() : 0)}; }

void Pane::paintEvent(QPaintEvent* event) {
  QPainter painter(this);
  painter.fillRect(event->rect(), ground_);
  for (const auto& control : controls)
    if (control->widget->isVisible()) control->PaintBehind(painter);
  painter.save();
  painter.translate(Origin());
  const auto canvas = MakeCanvas(painter);
  Tell([&](ViewEvents& events) { events.OnPaint(*canvas); });
  painter.restore();
  painter.fillRect(0, 0, width(), MenuHeight(), QApplication::palette().color(QPalette::Window));
}

void Pane::SetExtent(QSize extent) {
  extent_ = extent;
  if (!across_) {
    across_ = new QScrollBar(Qt::Horizontal, this);
    down_ = new QScrollBar(Qt::Vertical, this);
    for (QScrollBar* bar : {across_, down_}) {
      bar->setFocusPolicy(Qt::NoFocus);
      connect(bar, &QScrollBar::valueChanged, this, [this] { update(); });
    }
  }
  PlaceBars();
  update();
}

void Pane::PlaceBars() {
  if (!across_) return;
  const int thick = down_->sizeHint().width(), top = MenuHeight();
  const bool isWide = extent_.width() > width(), isHigh = extent_.height() > height() - top;
  const QSize seen(width() - (isHigh ? thick : 0), height() - top - (isWide ? thick : 0));
  across_->setGeometry(0, height() - thick, seen.width(), thick);
  down_->setGeometry(width() - thick, top, thick, seen.height());
  across_->setRange(0, std::max(0, extent_.width() - seen.width()));
  down_->setRange(0, std::max(0, extent_.height() - seen.height()));
  across_->setPageStep(seen.width());
  down_->setPageStep(seen.height());
  across_->setVisible(isWide);
  down_->setVisible(isHigh);
}

void Pane::Scroll(QPoint by) {
  if (!across_) return;
  across_->setValue(across_->value() + by.x());
  down_->setValue(down_->value() + by.y());
}

void Pane::resizeEvent(QResizeEvent*) { PlaceBars(); }

}  // namespace platform
