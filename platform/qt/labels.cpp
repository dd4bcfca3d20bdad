// Texts, group boxes and coloured grounds
#include <QPainter>

#include "platform/qt/canvas.h"
#include "platform/qt/pane.h"

namespace platform {

namespace {

class LabelWidget final : public QWidget {
 public:
  LabelWidget(Pane& pane, bool centred) : QWidget(&pane), cells_(pane.cells), centred_(centred) {
    setAttribute(Qt::WA_TransparentForMouseEvents);
  }
  QStringList lines;

 protected:
  void paintEvent(QPaintEvent*) override {
    QPainter painter(this);
    painter.setPen(palette().color(QPalette::WindowText));
    for (qsizetype i = 0; i < lines.size(); ++i) {
      const double left = centred_ ? (width() - WidthOf(lines[i], cells_)) / 2 : 0;
      DrawCells(painter, QPointF(left, static_cast<double>(i) * cells_.height), lines[i], cells_);
    }
  }

 private:
  const Font cells_;
  const bool centred_;
};

class LabelControl final : public Control {
 public:
  LabelControl(Pane& pane, int id, Kind kind) : Control(id, kind, new LabelWidget(pane, kind == Kind::Centred)) {}
  void SetText(const QString& text) override {
    static_cast<LabelWidget*>(widget)->lines = text.split('\n');
    widget->setAccessibleName(text);  // what a screen reader reads
    widget->update();
  }
};

class FrameControl final : public Control {  // its widget shows nothing: figures may lie on a coloured ground
 public:
  FrameControl(Pane& pane, int id, Kind kind) : Control(id, kind, new QWidget(&pane)), cells_(pane.cells) {
    widget->setAttribute(Qt::WA_TransparentForMouseEvents);
    widget->lower();
  }
  void SetText(const QString& text) override {
    title_ = text;
    widget->parentWidget()->update();
  }
  void SetColours(const QColor& text, const std::optional<QColor>& ground) override {
    text_ = text;
    ground_ = ground;
    widget->parentWidget()->update();
  }
  void PaintBehind(QPainter& painter) override {
    const QRect at = widget->geometry();
    if (ground_) painter.fillRect(at, *ground_);
    if (ground_ && title_.isEmpty()) return;
    const int top = title_.isEmpty() ? at.top() : at.top() + cells_.height / 2, titleAt = at.left() + cells_.width;
    const int titleEnd = title_.isEmpty() ? titleAt : titleAt + static_cast<int>(WidthOf(title_, cells_));
    painter.setPen(QColor(160, 160, 160));
    painter.drawPolyline(
        QPolygon({{titleAt, top}, {at.left(), top}, at.bottomLeft(), at.bottomRight(), {at.right(), top}, {titleEnd, top}}));
    painter.setPen(text_);
    DrawCells(painter, QPointF(titleAt, at.top()), title_, cells_);
  }

 private:
  const Font cells_;
  QString title_;
  QColor text_ = Qt::black;
  std::optional<QColor> ground_;
};

}  // namespace

std::unique_ptr<Control> MakeLabel(Pane& pane, int id, Kind kind) { return std::make_unique<LabelControl>(pane, id, kind); }
std::unique_ptr<Control> MakeFrame(Pane& pane, int id, Kind kind) { return std::make_unique<FrameControl>(pane, id, kind); }

}  // namespace platform
