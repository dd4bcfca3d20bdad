// The widget of a view: what it shows, and what the estimator does in it
#pragma once
#include <QPainter>
#include <QPointer>
#include <QScrollBar>
#include <map>
#include <vector>

#include "platform/qt/control.h"

namespace platform {

class Pane final : public QWidget {
 public:
  Pane(ViewEvents& events, Pane* owner, Shape shape);
  ~Pane() override;

  template <class Event>
  void Tell(Event event) {  // nobody is told any more when the view has gone
    if (events_) event(*events_);
  }
  void Register(Window window);
  void Abandon();  // the view goes; the widget stays until no event of it can be running
  bool Told() const { return events_ != nullptr; }

  Pane& Top() { return *static_cast<Pane*>(window()); }
  Pane& LastReader() { return last_ ? static_cast<Pane&>(*last_) : *this; }  // of a window: who in it had the keyboard last
  void SetLastReader(Pane* pane) { last_ = pane; }
  void Watch(QWidget& widget) { widget.installEventFilter(this); }  // a part of a control that gets keys or clicks
  void SetCells(const Font& font);                                  // of the controls that follow
  void SetGround(const QColor& ground);
  const QColor& Ground() const { return ground_; }
  void SetExtent(QSize extent);
  void Scroll(QPoint by);

  const Shape shape;
  Window handle = 0;
  Font cells = {};  // of its texts
  std::vector<std::unique_ptr<Control>> controls;
  int focus = 0;  // the control that its dialog has given the focus

 protected:
  bool event(QEvent* event) override;
  bool eventFilter(QObject* object, QEvent* event) override;
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  void closeEvent(QCloseEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void wheelEvent(QWheelEvent* event) override;

 private:
  bool TakeKey(QObject* object, QKeyEvent& event);                  // true: done
  bool TakePress(const QWidget* widget, const QMouseEvent& event);  // true: the control may act
  void TellMouse(Mouse act, const QMouseEvent& event);
  void PlaceBars();
  int MenuHeight() const;
  QPoint Origin() const;  // of the figures, which stand below the menu

  ViewEvents* events_;
  QPointer<QWidget> last_;
  QColor ground_;
  QSize extent_;
  QScrollBar *across_ = nullptr, *down_ = nullptr;
  bool composing_ = false;  // Japanese text: the keys belong to the input method
};

Pane* PaneOf(Window window);  // none: gone, or of another program

}  // namespace platform
