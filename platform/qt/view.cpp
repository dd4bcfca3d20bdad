// What a dialog tells its window
#include "platform/view.h"

#include <QCursor>
#include <QEventLoop>
#include <QGuiApplication>
#include <QMenu>
#include <QScreen>
#include <QThread>
#include <QTimer>

#include "platform/qt/application.h"
#include "platform/qt/canvas.h"
#include "platform/qt/front.h"
#include "platform/qt/keyboard.h"
#include "platform/qt/messenger.h"
#include "platform/qt/pane.h"
#include "platform/qt/text.h"

namespace platform {

namespace {

constexpr int kTitleBar = 32;  // pixels: the window system tells its true height only when the window is shown

QRect RectOf(Rect place) { return {place.left, place.top, place.right - place.left, place.bottom - place.top}; }
QColor ColourOf(Colour colour) { return {colour.r, colour.g, colour.b}; }
QStringList LinesOf(std::span<const std::string> lines) {
  QStringList all;
  for (const std::string& line : lines) all << ToQt(line);
  return all;
}

ControlMaker* MakerOf(Kind kind) {
  switch (kind) {
    case Kind::Label:
    case Kind::Centred: return MakeLabel;
    case Kind::Frame: return MakeFrame;
    case Kind::Edit: return MakeEdit;
    case Kind::Memo:
    case Kind::List: return MakeList;
    case Kind::DropDown: return MakeDropDown;
    case Kind::Tabs: return MakeTabs;
    default: return MakeButton;
  }
}

class WidgetView final : public View {
 public:
  WidgetView(ViewEvents& events, Window owner, Shape shape)
      : pane_(new Pane(events, PaneOf(owner), shape)),
        registration_({.message = [this](Message message) { return Receive(message); },
                       .raise = [this] { Raise(); },
                       .closeBox = [this] { pane_->Tell([](ViewEvents& told) { told.OnCloseBox(); }); }}) {
    pane_->Register(registration_.Handle());
  }
  ~WidgetView() override {
    if (!pane_) return;  // with its owner
    for (QObject* child : QObjectList(pane_->children()))
      if (auto* const pane = dynamic_cast<Pane*>(child); pane && pane->Told()) pane->setParent(nullptr);  // its own view frees it
    Show(false, false);
    pane_->Abandon();
    pane_->deleteLater();
  }

  Window Handle() const override { return registration_.Handle(); }
  Rect Place() const override {
    const QPoint corner = pane_->isWindow() ? pane_->geometry().topLeft() : pane_->pos();
    return {corner.x(), corner.y(), corner.x() + pane_->width(), corner.y() + pane_->height()};
  }
  void SetPlace(Rect place) override {
    const Rect screen = Screen();
    maximised_ = RectOf(place) == RectOf(screen);
    if (pane_->shape == Shape::Dialog) pane_->setFixedSize(RectOf(place).size());
    const bool titled = !maximised_ && (pane_->shape == Shape::Dialog || pane_->shape == Shape::Program);
    const int down = titled ? std::max(0, screen.top + kTitleBar - place.top) : 0;
    pane_->setGeometry(RectOf(place).translated(0, down));
  }
  void SetLeastSize(int width, int height) override { pane_->setMinimumSize(QSize(width, height).boundedTo(RectOf(Screen()).size())); }
  void StayOnTop() override { pane_->setWindowFlag(Qt::WindowStaysOnTopHint); }
  void SetFont(const Font& font) override { pane_->SetCells(font); }
  void SetCaption(std::string_view caption) override {
    caption_ = caption;
    pane_->setWindowTitle(caption.empty() ? u" "_qs : ToQt(caption));  // an empty one would be the program's name
    if (pane_->isVisible() && pane_->isWindow()) registration_.SetCaption(caption);
  }

  void Show(bool on, bool modal) override {
    if (pane_->isWindow()) registration_.SetCaption(on ? std::string_view(caption_) : std::string_view());
    if (!on) {
      pane_->hide();
      keyboard.Lost(*pane_);
      if (waiting_) waiting_->quit();
      return;
    }
    pane_->setWindowModality(modal ? Qt::ApplicationModal : Qt::NonModal);
    const bool restorable = maximised_ && pane_->shape == Shape::Program && pane_->minimumWidth() > 0 && !pane_->isVisible();
    if (restorable) pane_->setGeometry(RectOf(Screen()).adjusted(kTitleBar, 2 * kTitleBar, -kTitleBar, -kTitleBar));
    if (maximised_)
      pane_->showMaximized();
    else
      pane_->show();
    if (pane_->shape == Shape::Popup) keyboard.Refresh();  // some window systems have given it the keyboard all the same
  }
  void Wait() override {
    if (!pane_->isVisible()) return;
    QEventLoop loop;
    waiting_ = &loop;
    loop.exec();
    waiting_ = nullptr;
  }
  void Repaint() override { pane_->update(); }
  void SetExtent(int width, int height) override { pane_->SetExtent({width, height}); }
  void Scroll(Point by) override { pane_->Scroll({by.x, by.y}); }
  void StartTimer(int timer, int ms) override {
    QTimer*& ticking = timers_[timer];
    if (!ticking) {
      ticking = new QTimer(pane_);
      ticking->setSingleShot(true);
      QObject::connect(ticking, &QTimer::timeout, pane_, [pane = pane_.data(), timer] {
        OutsideSend(pane->handle, [pane, timer] { pane->Tell([timer](ViewEvents& events) { events.OnTimer(timer); }); });
      });
    }
    ticking->start(ms);
  }
  int Choose(std::span<const MenuLine> menu, std::optional<Point> at) override {
    const KeyboardLoan loan(false);
    QMenu choices;
    QList<QAction*> lines;
    for (const MenuLine& line : menu) {
      QAction* action = lines.emplace_back(choices.addAction(ToQt(line.text)));
      action->setEnabled(line.enabled);
      action->setCheckable(line.ticked);
      action->setChecked(line.ticked);
    }
    return static_cast<int>(lines.indexOf(choices.exec(at ? QPoint(at->x, at->y) : QCursor::pos())));
  }

  void Add(int id, Kind kind, Rect at, std::string_view text) override {
    Control& control = *pane_->controls.emplace_back(MakerOf(kind)(*pane_, id, kind));
    control.widget->setFocusPolicy(Qt::NoFocus);  // else a control that is disabled while it has the focus would hand it on
    control.widget->setGeometry(RectOf(at));
    control.SetText(ToQt(text));
    pane_->Watch(*control.widget);
    if (pane_->isVisible()) control.widget->show();
  }
  void SetText(int id, std::string_view text) override {
    Each(id, [text = ToQt(text)](Control& control) { control.SetText(text); });
  }
  void SetLimit(int id, int bytes) override {
    Each(id, [&](Control& control) { control.SetLimit(bytes); });
  }
  void AlignRight(int id) override {
    Each(id, [](Control& control) { control.AlignRight(); });
  }
  void SetLines(int id, std::span<const std::string> lines) override {
    Each(id, [lines = LinesOf(lines)](Control& control) { control.SetLines(lines); });
  }
  void Select(int id, int line) override {
    Each(id, [&](Control& control) { control.Select(line); });
  }
  void SetTop(int id, int line) override {
    Each(id, [&](Control& control) { control.SetTop(line); });
  }
  int Top(int id) const override {
    int top = 0;
    Each(id, [&](const Control& control) { top = control.Top(); });
    return top;
  }
  void SetTick(int id, int state) override {
    Each(id, [&](Control& control) { control.SetTick(state); });
  }
  void Enable(int id, bool on) override {
    Each(id, [&](Control& control) { control.widget->setEnabled(on); });
    if (on) Resume(id);
  }
  void ShowControl(int id, bool on) override {
    Each(id, [&](Control& control) { control.widget->setVisible(on); });
    if (on) Resume(id);
  }
  void Move(int id, Rect at) override {
    Each(id, [&](Control& control) { control.widget->setGeometry(RectOf(at)); });
  }
  void SetColours(int id, Colour text, std::optional<Colour> ground) override {
    const std::optional<QColor> behind = ground ? std::optional(ColourOf(*ground)) : std::nullopt;
    if (id == 0) return pane_->SetGround(behind.value_or(pane_->Ground()));
    Each(id, [&](Control& control) { control.SetColours(ColourOf(text), behind); });
  }
  void SetFocus(int id) override {
    if (id != pane_->focus) OpenList(pane_->focus, false);
    pane_->focus = id;
    if (id == 0) pane_->setFocus();
    Each(id, [](Control& control) { control.TakeFocus(); });
    keyboard.Take(*pane_);
  }
  void OpenList(int id, bool open) override {
    Each(id, [&](Control& control) { control.OpenList(open); });
  }
  bool ListIsOpen(int id) const override {
    bool open = false;
    Each(id, [&](const Control& control) { open = control.IsOpen(); });
    return open;
  }
  void Flash(int id) override {
    Each(id, [&](Control& control) {
      control.Push(true);
      control.widget->repaint();
      QThread::msleep(60);
      control.Push(false);
      control.widget->repaint();
    });
  }

 private:
  template <class Act>
  void Each(int id, Act act) const {
    for (const auto& control : pane_->controls)
      if (control->id == id) act(*control);
  }
  void Resume(int id) {  // the focus has waited at a control that could not have it
    if (id == pane_->focus && keyboard.Holder() == pane_) Each(id, [](Control& control) { control.TakeFocus(); });
  }
  int Receive(Message message) {
    int answer = 0;
    pane_->Tell([&](ViewEvents& events) { answer = events.OnMessage(message); });
    return answer;
  }
  void Raise() {
    pane_->Top().setWindowState(pane_->Top().windowState() & ~Qt::WindowMinimized);
    pane_->Top().raise();
    keyboard.Touched(*pane_);
    keyboard.Refresh();
    AskForFront(pane_->Top());
  }

  const QPointer<Pane> pane_;
  Registration registration_;
  std::string caption_;
  std::map<int, QTimer*> timers_;
  QEventLoop* waiting_ = nullptr;
  bool maximised_ = false;
};

}  // namespace

std::unique_ptr<View> MakeView(ViewEvents& events, Window owner, Shape shape) {
  Application();
  return std::make_unique<WidgetView>(events, owner, shape);
}

Rect Screen() {
  Application();
  const QRect free = QGuiApplication::primaryScreen()->availableGeometry();
  return {free.left(), free.top(), free.right() + 1, free.bottom() + 1};
}

}  // namespace platform
