// Lists, long texts that are only read, drop-down lists and tabs
#include <QAbstractItemView>
#include <QComboBox>
#include <QItemDelegate>
#include <QKeyEvent>
#include <QPainter>
#include <QScrollBar>
#include <QSignalBlocker>
#include <QTabBar>

#include "platform/qt/byte_limit.h"
#include "platform/qt/canvas.h"
#include "platform/qt/keys.h"
#include "platform/qt/pane.h"

namespace platform {

namespace {

class Lines final : public QAbstractScrollArea {  // a list has a selection, a read-only text has none
 public:
  Lines(Pane& pane, int id, bool selects) : QAbstractScrollArea(&pane), pane_(pane), cells_(pane.cells), id_(id), selects_(selects) {
    verticalScrollBar()->setFocusPolicy(Qt::NoFocus);
    horizontalScrollBar()->setFocusPolicy(Qt::NoFocus);
    setHorizontalScrollBarPolicy(selects ? Qt::ScrollBarAlwaysOff : Qt::ScrollBarAsNeeded);
  }
  void Fill(const QStringList& lines) {
    lines_ = lines;
    selected_ = -1;
    PlaceBars();
    verticalScrollBar()->setValue(0);
    viewport()->update();
  }
  void Select(int line) {
    PlaceBars();
    selected_ = line < lines_.size() ? line : -1;
    const int top = verticalScrollBar()->value();
    if (selected_ >= 0 && selected_ < top) verticalScrollBar()->setValue(selected_);
    if (selected_ >= top + Rows()) verticalScrollBar()->setValue(selected_ - Rows() + 1);
    viewport()->update();
  }
  void SetTop(int line) {
    PlaceBars();
    verticalScrollBar()->setValue(line);
  }
  int Top() const { return verticalScrollBar()->value(); }

 protected:
  void paintEvent(QPaintEvent*) override {
    QPainter painter(viewport());
    for (int line = Top(), y = 0; line < lines_.size() && y < viewport()->height(); ++line, y += cells_.height) {
      const bool marked = line == selected_, active = marked && hasFocus();
      if (marked) painter.fillRect(0, y, viewport()->width(), cells_.height, active ? palette().color(QPalette::Highlight) : kResting);
      painter.setPen(palette().color(active ? QPalette::HighlightedText : QPalette::Text));
      DrawCells(painter, QPointF(kMargin - horizontalScrollBar()->value(), y), lines_[line], cells_);
    }
  }
  void resizeEvent(QResizeEvent*) override { PlaceBars(); }
  void focusInEvent(QFocusEvent*) override { viewport()->update(); }
  void focusOutEvent(QFocusEvent*) override { viewport()->update(); }
  void mousePressEvent(QMouseEvent* event) override {
    down_ = true;
    mouseMoveEvent(event);
  }
  void mouseMoveEvent(QMouseEvent* event) override {
    const int line = Top() + static_cast<int>(event->position().y()) / cells_.height;
    if (down_ && selects_ && line >= 0 && line < lines_.size()) Select(line);
  }
  void mouseReleaseEvent(QMouseEvent*) override {
    if (std::exchange(down_, false)) Report(false);
  }
  void mouseDoubleClickEvent(QMouseEvent*) override { Report(true); }
  void keyPressEvent(QKeyEvent* event) override {
    if (event->key() == Qt::Key_Left) horizontalScrollBar()->triggerAction(QScrollBar::SliderSingleStepSub);
    if (event->key() == Qt::Key_Right) horizontalScrollBar()->triggerAction(QScrollBar::SliderSingleStepAdd);
    const int step = StepOf(event->key());
    if (step == 0 || lines_.isEmpty()) return;
    if (!selects_) return SetTop(Top() + step);
    const int line = std::clamp(selected_ + step, 0, static_cast<int>(lines_.size()) - 1);
    if (line == selected_) return;
    Select(line);
    Report(false);
  }

 private:
  static constexpr int kMargin = 2;
  static constexpr QColor kResting{200, 210, 220};  // the selected line while the keyboard is elsewhere
  int Rows() const { return std::max(1, (height() - 2 * frameWidth()) / cells_.height); }
  int StepOf(int key) const {
    const int all = static_cast<int>(lines_.size());
    switch (key) {
      case Qt::Key_Up: return -1;
      case Qt::Key_Down: return 1;
      case Qt::Key_PageUp: return -Rows();
      case Qt::Key_PageDown: return Rows();
      case Qt::Key_Home: return -all;
      case Qt::Key_End: return all;
      default: return 0;
    }
  }
  void PlaceBars() {
    double widest = 0;
    if (!selects_)
      for (const QString& line : lines_) widest = std::max(widest, WidthOf(line, cells_));
    horizontalScrollBar()->setRange(0, std::max(0, static_cast<int>(widest) + 2 * kMargin - viewport()->width()));
    horizontalScrollBar()->setPageStep(viewport()->width());
    horizontalScrollBar()->setSingleStep(cells_.width);
    verticalScrollBar()->setRange(0, std::max(0, static_cast<int>(lines_.size()) - Rows()));
    verticalScrollBar()->setPageStep(Rows());
  }
  void Report(bool twice) {
    if (selected_ >= 0) pane_.Tell([&](ViewEvents& events) { events.OnChoice(id_, selected_, twice); });
  }

  Pane& pane_;
  const Font cells_;
  const int id_;
  const bool selects_;
  QStringList lines_;
  int selected_ = -1;
  bool down_ = false;
};

class ListControl final : public Control {
 public:
  ListControl(Pane& pane, int id, Kind kind)
      : Control(id, kind, new Lines(pane, id, kind == Kind::List)), list_(*static_cast<Lines*>(widget)) {
    pane.Watch(*list_.viewport());
  }
  void SetText(const QString& text) override {
    if (kind == Kind::Memo) list_.Fill(QString(text).remove('\r').split('\n'));
  }
  void SetLines(const QStringList& lines) override { list_.Fill(lines); }
  void Select(int line) override { list_.Select(line); }
  void SetTop(int line) override { list_.SetTop(line); }
  int Top() const override { return list_.Top(); }

 private:
  Lines& list_;
};

class LineDrawer final : public QItemDelegate {  // of the open list, in cells as all texts
 public:
  LineDrawer(QObject* parent, const Font& cells) : QItemDelegate(parent), cells_(cells) {}

 protected:
  void drawDisplay(QPainter* painter, const QStyleOptionViewItem& option, const QRect& at, const QString& text) const override {
    const bool marked = option.state & QStyle::State_Selected;
    if (marked) painter->fillRect(at, option.palette.color(QPalette::Highlight));
    painter->setPen(option.palette.color(marked ? QPalette::HighlightedText : QPalette::Text));
    DrawCells(*painter, QPointF(at.left() + 2, at.top() + (at.height() - cells_.height) / 2), text, cells_);
  }

 private:
  const Font cells_;
};

// Enter goes to the dialog, which asks for the chosen line: the one that the mouse has highlighted in the open list is chosen first
class HighlightTaker final : public QObject {
 public:
  explicit HighlightTaker(QComboBox& box) : QObject(&box), box_(box) { box.view()->installEventFilter(this); }

 private:
  bool eventFilter(QObject*, QEvent* event) override {
    if (event->type() != QEvent::KeyPress || KeyOf(*static_cast<QKeyEvent*>(event)) != Enter) return false;
    const int line = box_.view()->currentIndex().row();
    if (box_.isEditable() || line < 0 || line == box_.currentIndex()) return false;  // what is typed holds
    Q_EMIT box_.activated(line);
    return !box_.view()->isVisible();  // where a choice leads on, as Enter does, the key would act twice
  }
  QComboBox& box_;
};

class DropDownControl final : public Control {
 public:
  DropDownControl(Pane& pane, int id, Kind kind)
      : Control(id, kind, new QComboBox(&pane)), pane_(pane), box_(*static_cast<QComboBox*>(widget)) {
    box_.setItemDelegate(new LineDrawer(&box_, pane.cells));
    pane.Watch(*box_.view());
    new HighlightTaker(box_);  // the later filter is asked first
    QObject::connect(&box_, &QComboBox::activated, &pane, [this](int line) {
      Select(line);  // also in the open list
      pane_.Tell([&](ViewEvents& events) { events.OnChoice(this->id, line, false); });
    });
  }
  void SetText(const QString& text) override {
    if (limit_) limit_->Put(text);
  }
  void SetLimit(int bytes) override {
    if (!limit_) {
      box_.setEditable(true);
      box_.setInsertPolicy(QComboBox::NoInsert);
      box_.setCompleter(nullptr);
      pane_.Watch(*box_.lineEdit());
      limit_ = new ByteLimit(*box_.lineEdit());
      QObject::connect(box_.lineEdit(), &QLineEdit::textEdited, &pane_,
                       [this](const QString& text) { pane_.Tell([&](ViewEvents& events) { events.OnType(id, FromQt(text)); }); });
    }
    limit_->limit = bytes;
  }
  void SetLines(const QStringList& lines) override {
    box_.clear();
    box_.addItems(lines);
    box_.setCurrentIndex(-1);
  }
  void Select(int line) override {
    box_.setCurrentIndex(line);
    if (IsOpen()) box_.view()->setCurrentIndex(box_.model()->index(line, 0));
  }
  void TakeFocus() override {
    Control::TakeFocus();
    if (limit_) box_.lineEdit()->selectAll();
  }
  void OpenList(bool open) override {
    if (open && box_.count() > 0) box_.showPopup();
    if (!open) box_.hidePopup();
  }
  bool IsOpen() const override { return box_.view()->isVisible(); }

 private:
  Pane& pane_;
  QComboBox& box_;
  ByteLimit* limit_ = nullptr;  // when it is typed into
};

class TabsControl final : public Control {
 public:
  TabsControl(Pane& pane, int id, Kind kind) : Control(id, kind, new QTabBar(&pane)), tabs_(*static_cast<QTabBar*>(widget)) {
    tabs_.setExpanding(false);
    tabs_.setDrawBase(false);
    tabs_.setFocusPolicy(Qt::NoFocus);
    tabs_.lower();  // its place includes the page
    QObject::connect(&tabs_, &QTabBar::currentChanged, &pane,
                     [&pane, id](int line) { pane.Tell([&](ViewEvents& events) { events.OnChoice(id, line, false); }); });
  }
  void SetLines(const QStringList& lines) override {
    const QSignalBlocker silent(tabs_);
    while (tabs_.count() > 0) tabs_.removeTab(0);
    for (const QString& line : lines) tabs_.addTab(line);
  }
  void Select(int line) override {
    const QSignalBlocker silent(tabs_);
    tabs_.setCurrentIndex(line);
  }

 private:
  QTabBar& tabs_;
};

}  // namespace

std::unique_ptr<Control> MakeList(Pane& pane, int id, Kind kind) { return std::make_unique<ListControl>(pane, id, kind); }
std::unique_ptr<Control> MakeDropDown(Pane& pane, int id, Kind kind) { return std::make_unique<DropDownControl>(pane, id, kind); }
std::unique_ptr<Control> MakeTabs(Pane& pane, int id, Kind kind) { return std::make_unique<TabsControl>(pane, id, kind); }

}  // namespace platform
