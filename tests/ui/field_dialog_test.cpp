// Confirmed texts: what Enter, leaving a field, the storing key and the move tables do
#include "ui/field_dialog.h"

#include <gtest/gtest.h>

#include "common/core/number.h"
#include "tests/ui/test_dialog.h"
#include "ui/menu_dialog.h"
#include "ui/pick_list.h"

using namespace platform;
using ui::By, ui::LastOf;

namespace {

enum : int { kUp = 112, kDown, kNext, kHome = 120, kEscape = 122, kChildDone = 1225 };
constexpr ui::Ids kLengths = {201, 204};

const ui::Control kControls[] = {
    {ui::Edit, 101, {10, 10, 40, 12}},   {ui::Edit, kLengths, {10, 30, 40, 12}, "", {50, 0}},
    {ui::Button, 110, {10, 50, 60, 14}}, {ui::Button, 2, {80, 50, 60, 14}},
    {ui::Label, 900, {10, 70, 200, 10}},
};
const ui::Layout kLayout = {"長さ", 220, 90, kControls, {}, {255, 255, 223}};
const ui::KeyCommand kKeys[] = {{F10, ui::kF10}, {Enter, ui::kEnter}, {Up, kUp},        {Down, kDown},
                                {F9, kNext},     {Home, kHome},       {Escape, kEscape}};
const ui::Rules kRules = {
    .fields = {{101, 6, "%s", "名称"}, {kLengths, 5, "%5d", "長さ"}},
    .moves = {{ui::kEnter, 101, 201},
              {ui::kEnter, kLengths, By(+1), 110},
              {kUp, 101, LastOf(kLengths)},
              {kUp, 201, ui::kBeep},
              {kDown, ui::kAnything, By(+1)}},
    .hints = {{110, "確定"}},
    .report = {kChildDone, 2},
};

struct Lengths : ui::FieldDialog {
  Lengths(ui::Dialog& menu, const ui::Rules& rules, std::string& record) : FieldDialog(menu, kLayout, kKeys, rules), record(record) {}
  void ShowSpec() override {
    SetEntry(101, "標準");
    for (int id = 201; id <= 204; ++id) SetEntry(id, Format("%5d", id));
    Enable(204, false);
  }
  bool TakeEntry(int id, std::string& text) override { return id == 101 || Number(text) > 0 || Refuse(id, "範囲外"); }
  bool StoreSpec() override {
    if (Entry(202).empty()) return Refuse(202, "入力して下さい。");
    record = Format("%s,%s", Entry(101).c_str(), Entry(201).c_str());
    return true;
  }
  void EvCommand(int key) override {
    switch (key) {
      case ui::kF10: return FlashButton(110), CmOk();
      case ui::kEnter: return EnterField();
      case kEscape: return CmCancel();
      case kHome: return RunCalculator();
      default: Follow(key);
    }
  }
  void Command(int id) override { id == 110 ? CmOk() : CmCancel(); }
  std::string& record;
};

struct Fields : testing::Test {
  Bench bench;
  std::string log, record = "old";
  std::unique_ptr<TestDialog> menu = std::make_unique<TestDialog>(nullptr, kLayout, kKeys, Shape::Program);

  void SetUp() override {
    menu->Create();
    menu->message = [](Message message) { return message.word; };
  }
  ui::Dialog& Open(ui::Rules rules = kRules) {
    ui::Dialog& dialog = menu->Open(std::make_unique<Lengths>(*menu, rules, record));
    log.clear();
    menu->log = &log;
    return dialog;
  }
};

TEST_F(Fields, AcceptsWithEnterAndRestoresWhatWasLeft) {
  ui::Dialog& dialog = Open();
  EXPECT_EQ(dialog.Text(900), "名称");
  bench.Type("階段");
  bench.Press(Enter);
  EXPECT_EQ(dialog.Text(101), "階段");
  EXPECT_EQ(dialog.Focused(), 201);
  EXPECT_EQ(dialog.Text(900), "長さ");

  bench.Type("6000");
  bench.Press(Enter);
  bench.Type("75");
  bench.Press(Down);  // not accepted
  EXPECT_EQ(dialog.Text(201) + dialog.Text(202), " 6000  202");

  bench.Type("-5");
  bench.Press(Enter);
  EXPECT_EQ(bench.Boxes(), "ERROR !: 範囲外\n");
  EXPECT_EQ(dialog.Focused(), 203);
  EXPECT_EQ(dialog.Text(203), "  203");
  bench.Press(Enter);
  EXPECT_EQ(dialog.Focused(), 110) << "204 is disabled";
  EXPECT_EQ(dialog.Text(900), "確定");
  bench.Press(Enter);
  EXPECT_EQ(record, "階段, 6000");
}

TEST_F(Fields, TakesNumbersFromAnInputMethodThatWasLeftOn) {
  ui::Dialog& dialog = Open();
  const struct {
    int id;
    const char *typed, *text;
  } cases[] = {{201, "１２３４５６", "12345"}, {101, "ー３０。５", "-30.5"}, {101, "コー１", "コー１"}};
  for (const auto& test : cases) {
    dialog.Focus(test.id);
    bench.Type(test.typed);
    bench.Press(Enter);
    EXPECT_EQ(dialog.Text(test.id), test.text);
  }
}

TEST_F(Fields, FollowsTheFirstMoveThatFits) {
  ui::Dialog& dialog = Open();
  const struct {
    int from, key, to, beeps;
  } cases[] = {{101, Up, 203, 0}, {201, Up, 201, 1}, {202, Up, 202, 0}, {203, Down, 203, 0}, {2, Down, 2, 0}, {101, F9, 101, 0}};
  for (const auto& test : cases) {
    dialog.Focus(test.from);
    bench.Press(test.key);
    EXPECT_EQ(dialog.Focused(), test.to) << test.from;
    EXPECT_EQ(bench.Beeps(), test.beeps) << test.from;
  }
}

TEST_F(Fields, StoresTypedOrConfirmedTexts) {
  ui::Rules typed = kRules;
  typed.takesTyped = typed.sent = true;
  Open();
  bench.Type("階段");
  bench.Press(F10);
  EXPECT_EQ(record, "標準,  201");
  EXPECT_EQ(log, "+101") << "the report is posted";
  bench.Pass(0);
  EXPECT_EQ(log, "+101 message 1225");

  Open(typed);
  bench.Type("階段");
  bench.Press(F10);
  EXPECT_EQ(record, "階段,  201");
  EXPECT_EQ(log, "message 1225 +101");

  ui::Dialog& dialog = Open(typed);
  bench.Type("壁");
  bench.Click(dialog.Handle(), 110);
  EXPECT_EQ(record, "壁,  201");

  ui::Dialog& refusing = Open(typed);
  refusing.SetText(202, "");
  bench.Press(F10);
  EXPECT_EQ(bench.Boxes(), "ERROR !: 入力して下さい。\n");
  EXPECT_EQ(refusing.Focused(), 202);
  bench.Press(Escape);
  EXPECT_EQ(record, "壁,  201");
}

TEST_F(Fields, ACalculatorIsRaisedOrStarted) {
  Open();
  bench.Press(Home);
  EXPECT_EQ(bench.Started(), "calcpad.exe\n");
  bench.FailStart(2);
  bench.Press(Home);
  EXPECT_EQ(bench.Boxes(), "ERROR CALCPAD: Error No. = 2\n");
  bench.Foreign("『Qarvo』電卓", {});
  bench.Press(Home);
  EXPECT_EQ(bench.Started(), "raise 『Qarvo』電卓\n");
}

TEST_F(Fields, APickIsTypedIntoItsField) {
  struct List : ui::PickList {
    using PickList::PickList;
    void EvSelChange(int) override { Pick("350"), Close(); }
  };
  const ui::Control controls[] = {{ui::List, 200, {0, 0, 40, 40}}};
  const ui::Layout layout = {"", 40, 40, controls, {}, {}};
  ui::Dialog& dialog = Open();
  dialog.Focus(202);
  ui::Dialog& list = menu->Open(std::make_unique<List>(dialog, layout, kKeys));
  list.Fill(200, {"350"});
  bench.Pick(list.Handle(), 200, 0);
  EXPECT_EQ(dialog.Text(202), "  350");
  EXPECT_EQ(dialog.Focused(), 203);
  bench.Type("12");
  EXPECT_EQ(dialog.Text(203), "12");
}

TEST_F(Fields, AMenuOpensOneDialogAtATime) {
  struct Menu : ui::MenuDialog {
    Menu(ui::Dialog* owner, std::string& record) : MenuDialog(owner, kLayout, kKeys, {101, 110}), record(record) {}
    std::unique_ptr<Dialog> ChildOf(int button) override {
      ++opened;
      return button == 2 ? nullptr : std::make_unique<Lengths>(*this, kRules, record);
    }
    void EvCommand(int) override { PressButton(110); }
    int EvMessage(Message) override { return EvChildDone(), 1; }
    std::string& record;
    int opened = 0;
  };
  Menu shown(menu.get(), record);
  shown.Create();
  bench.Press(F10);
  EXPECT_FALSE(shown.Enabled(101));
  shown.Key(ui::kF10);
  EXPECT_EQ(shown.opened, 1);
  bench.Press(Escape);
  bench.Pass(0);
  EXPECT_TRUE(shown.Enabled(101));
  EXPECT_EQ(shown.Focused(), 110);
  bench.Click(shown.Handle(), 2);  // cannot be opened
  EXPECT_TRUE(shown.Enabled(101));
}

}  // namespace
