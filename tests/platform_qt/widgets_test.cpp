// What real widgets do with the estimator's acts, seen where the dialogs see it
#include <gtest/gtest.h>

#include <QAbstractItemView>
#include <QApplication>
#include <QClipboard>
#include <QComboBox>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QWheelEvent>

#include "platform/bench/bench.h"
#include "platform/qt/keys.h"
#include "platform/qt/pane.h"
#include "platform/qt/text.h"

using namespace platform;

namespace {

struct Shown : ViewEvents {  // one window, and what was told of it
  std::string log;
  std::function<void()> onClick, onMessage;
  bool takesKeys = false;
  std::unique_ptr<View> view;

  explicit Shown(Window owner = 0, Shape shape = Shape::Dialog) : view(MakeView(*this, owner, shape)) { view->SetPlace({0, 0, 400, 300}); }
  void Note(const std::string& what) { log += (log.empty() ? "" : " ") + what; }
  std::string Log() { return std::exchange(log, {}); }
  template <class Widget>
  Widget& Find(int id) {
    for (const auto& control : PaneOf(view->Handle())->controls)
      if (control->id == id) return *qobject_cast<Widget*>(control->widget);
    throw std::logic_error("no such control");
  }

  bool OnKey(int key) override {
    Note("key" + std::to_string(key));
    return takesKeys;
  }
  bool OnPress(int id) override {
    view->SetFocus(id);
    return true;
  }
  void OnClick(int id) override {
    Note("click" + std::to_string(id));
    if (onClick) onClick();
  }
  void OnType(int, std::string text) override { Note(ToUtf8(text)); }
  void OnChoice(int, int line, bool twice) override { Note((twice ? "twice" : "line") + std::to_string(line)); }
  void OnActive(bool active) override { Note(active ? "active" : "inactive"); }
  void OnCloseBox() override { view.reset(); }
  void OnPaint(Canvas&) override {}
  void OnPaintButton(int, Canvas&, bool) override {}
  void OnMouse(Mouse, Point at) override { Note("at" + std::to_string(at.x)); }
  void OnTimer(int) override {}
  int OnMessage(Message message) override {
    Note("message" + std::to_string(message.number));
    if (onMessage) onMessage();
    return 0;
  }
};

struct Widgets : testing::Test {
  Bench bench;
  Shown shown;
  void SetUp() override {
    View& view = *shown.view;
    view.Add(101, Kind::Edit, {10, 10, 110, 36}, "");
    view.Add(102, Kind::Edit, {130, 10, 230, 36}, "");
    view.Add(110, Kind::Button, {10, 50, 110, 80}, "&F");
    view.Add(301, Kind::DropDown, {10, 90, 110, 116}, "");
    view.SetLines(301, std::vector<std::string>{"10", "9", "8"});
    view.Select(301, 0);
    view.SetLimit(101, 5);
    view.Show(true);
    view.SetFocus(101);
    bench.Pass(0);
    shown.log.clear();
  }
};

TEST(Keys, AsTheTablesNameThem) {
  const Bench bench;  // events need the application
  const struct {
    int code;
    Qt::KeyboardModifiers held;
    const char* text;
    int key;
  } cases[] = {
      {Qt::Key_Equal, {}, "=", '='},
      {Qt::Key_Minus, Qt::ShiftModifier, "=", '='},  // where a Japanese keyboard has it
      {Qt::Key_Semicolon, Qt::ShiftModifier, "+", '+'},
      {Qt::Key_Plus, Qt::KeypadModifier, "+", PadPlus},
      {Qt::Key_Minus, Qt::KeypadModifier, "-", PadMinus},
      {Qt::Key_5, Qt::KeypadModifier, "5", '5'},
      {Qt::Key_Enter, Qt::KeypadModifier, "\r", Enter},
      {Qt::Key_Return, Qt::ShiftModifier | Qt::ControlModifier, "\r", Shift + Ctrl + Enter},
      {Qt::Key_Backtab, Qt::ShiftModifier, "", Shift + Tab},
      {Qt::Key_Backtab, Qt::ShiftModifier | Qt::ControlModifier, "", Shift + Ctrl + Tab},
      {Qt::Key_F1, Qt::ShiftModifier | Qt::ControlModifier, "", Shift + Ctrl + F1},
      {Qt::Key_W, Qt::ShiftModifier, "W", 'W'},
      {Qt::Key_W, {}, "w", 'w'},
      {Qt::Key_S, Qt::AltModifier, "s", Alt + 'S'},
      {Qt::Key_Shift, Qt::ShiftModifier, "", 0},
      {0, {}, "階", 0},
  };
  for (const auto& test : cases) EXPECT_EQ(KeyOf(QKeyEvent(QEvent::KeyPress, test.code, test.held, test.text)), test.key) << test.text;
}

TEST_F(Widgets, ALimitCountsBytesHoweverTheTextComes) {
  const auto paste = [&](const char* text) {
    QApplication::clipboard()->setText(text);
    shown.Find<QLineEdit>(101).paste();
  };
  paste("階段室");
  EXPECT_EQ(shown.Log(), "階段");
  bench.Type("1");
  EXPECT_EQ(shown.Log(), "key49 階段1");
  shown.Find<QLineEdit>(101).setCursorPosition(1);
  paste("ab");
  EXPECT_EQ(shown.Find<QLineEdit>(101).text(), "階段1") << "what is there stays";

  shown.view->SetFocus(101);
  paste("60\n0\t0😀");  // from a spreadsheet
  EXPECT_EQ(shown.Find<QLineEdit>(101).text(), "6000");
  shown.view->SetFocus(102);
  EXPECT_EQ(shown.Find<QLineEdit>(101).findChild<QLabel*>()->text(), "「😀」は使用出来ない文字です。") << "also after Enter";

  shown.view->SetFocus(101);
  paste("カ\u3099ヒ\u309A");  // from a system that writes the marks apart
  EXPECT_EQ(shown.Find<QLineEdit>(101).text(), "ガピ");

  shown.view->SetText(101, "1234567");  // the program may
  shown.Log();
  shown.Find<QLineEdit>(101).end(false);
  bench.Type("8");
  EXPECT_EQ(shown.Find<QLineEdit>(101).text(), "1234567");
  shown.Find<QLineEdit>(101).backspace();
  EXPECT_EQ(shown.Find<QLineEdit>(101).text(), "123456");
}

TEST_F(Widgets, KeysBelongToTheInputMethodWhileItComposes) {
  QInputMethodEvent composing("かい", {}), done;
  QCoreApplication::sendEvent(&shown.Find<QLineEdit>(101), &composing);
  bench.Press(Enter);
  EXPECT_EQ(shown.Log(), "");
  done.setCommitString("階");
  QCoreApplication::sendEvent(&shown.Find<QLineEdit>(101), &done);
  bench.Press(Enter);
  EXPECT_EQ(shown.Log(), "階 key13");
}

TEST_F(Widgets, TheFocusWaitsAtADisabledField) {
  shown.view->Enable(101, false);
  bench.Type("1");
  EXPECT_EQ(shown.Log(), "key49") << "not into the next field";
  shown.view->Enable(101, true);
  bench.Type("2");
  EXPECT_EQ(shown.Log(), "key50 2");
}

TEST_F(Widgets, ADropDownList) {
  auto& list = shown.Find<QComboBox>(301);
  QWheelEvent wheel({5, 5}, list.mapToGlobal(QPointF(5, 5)), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
  QCoreApplication::sendEvent(&list, &wheel);
  EXPECT_EQ(list.currentIndex(), 0) << "the wheel changes no list that has no focus";

  shown.view->SetFocus(301);
  shown.view->OpenList(301, true);
  bench.Pass(0);
  bench.Press(Down);
  EXPECT_EQ(shown.Log(), "key" + std::to_string(Down) + " line1") << "the table comes first, also while the list is open";
  shown.takesKeys = true;
  QWidget& lines = *list.view()->viewport();
  const auto pointAt = [&](int line) {
    const QPoint at = list.view()->visualRect(list.model()->index(line, 0)).center();
    QMouseEvent move(QEvent::MouseMove, at, lines.mapToGlobal(at), Qt::NoButton, {}, {});
    QCoreApplication::sendEvent(&lines, &move);
  };
  pointAt(2);
  bench.Press(Enter);
  EXPECT_EQ(shown.Log(), "line2 key" + std::to_string(Enter)) << "the line that is highlighted";
  EXPECT_TRUE(list.view()->isVisible());
  QObject::connect(&list, &QComboBox::activated, [&] { shown.view->SetFocus(101); });
  pointAt(0);
  bench.Press(Enter);
  EXPECT_EQ(shown.Log(), "line0") << "its choice has led on";
  EXPECT_FALSE(list.view()->isVisible());
}

TEST_F(Widgets, TheWindowSystemMayTellItsOpinionLate) {
  Shown popup(shown.view->Handle(), Shape::Popup);
  popup.view->Add(500, Kind::List, {0, 0, 100, 100}, "");
  popup.view->SetLines(500, std::vector<std::string>{"1", "2"});
  popup.view->Show(true);
  bench.Pass(400);
  EXPECT_EQ(shown.Log() + popup.Log(), "") << "shown without the keyboard";

  popup.view->SetFocus(500);  // the dialogs move it, and do not hear of it again
  shown.view->SetFocus(102);
  bench.Pass(400);
  bench.Type("7");
  EXPECT_EQ(shown.Log() + popup.Log(), "key55 7");

  PaneOf(popup.view->Handle())->activateWindow();  // the estimator does
  bench.Pass(0);
  EXPECT_EQ(shown.Log() + popup.Log(), "inactiveactive");
}

TEST_F(Widgets, AMenuAtThePointer) {
  shown.takesKeys = true;
  const std::vector<MenuLine> menu = {{"a"}, {"b"}};
  bench.ChooseLine(1);
  EXPECT_EQ(shown.view->Choose(menu), 1);
  EXPECT_EQ(shown.view->Choose(menu), -1);
  bench.Pass(300);
  bench.Press('=');
  EXPECT_EQ(shown.Log(), "key61") << "the field has kept the keyboard";
}

TEST_F(Widgets, AProgramEndsAfterItsLastBox) {
  shown.onClick = [&] {
    Quit(3);
    Box(shown.view->Handle(), "?", "");
  };
  Post(shown.view->Handle(), {1225});
  shown.onMessage = [&] { bench.Click(shown.view->Handle(), 110); };
  EXPECT_EQ(platform::Run(), 3);
  EXPECT_EQ(bench.Boxes(), ": ?\n");
}

TEST_F(Widgets, AWindowMayGoInItsOwnHandler) {
  Post(shown.view->Handle(), {1225});
  shown.view->Flash(110);
  EXPECT_EQ(shown.Log(), "") << "no event while a button is shown pressed";
  shown.onClick = [&] {
    Box(shown.view->Handle(), "?", "");
    shown.view.reset();
  };
  bench.Click(shown.view->Handle(), 110);
  EXPECT_EQ(shown.Log(), "click110 inactive message1225 active");
  bench.Pass(0);
  bench.Press(Enter);
  EXPECT_EQ(shown.Log(), "");
}

}  // namespace
