// One numbered control: a widget that shows what it is told and reports only what the estimator does
#pragma once
#include <QStringList>
#include <QWidget>
#include <memory>
#include <optional>

#include "platform/view.h"

namespace platform {

class Pane;

class Control {
 public:
  Control(int id, Kind kind, QWidget* widget) : id(id), kind(kind), widget(widget) {}
  virtual ~Control() = default;
  Control(const Control&) = delete;

  virtual void SetText(const QString&) {}
  virtual void SetLimit(int) {}
  virtual void AlignRight() {}
  virtual void SetLines(const QStringList&) {}
  virtual void Select(int) {}
  virtual void SetTop(int) {}
  virtual int Top() const { return 0; }
  virtual void SetTick(int) {}
  virtual void SetColours(const QColor& text, const std::optional<QColor>& ground);
  virtual void TakeFocus();
  virtual void OpenList(bool) {}
  virtual bool IsOpen() const { return false; }
  virtual void Push(bool) {}              // the look of a button that is held down
  virtual void PaintBehind(QPainter&) {}  // under the figures of the window

  const int id;
  const Kind kind;
  QWidget* const widget;  // owned by the pane
};

using ControlMaker = std::unique_ptr<Control>(Pane& pane, int id, Kind kind);
ControlMaker MakeLabel, MakeFrame, MakeEdit, MakeButton, MakeList, MakeDropDown, MakeTabs;

}  // namespace platform
