// Who has the focus, what a key or a click means, and in which order handlers hear of it
#include "ui/dialog.h"

#include <gtest/gtest.h>

#include "tests/ui/test_dialog.h"

using namespace platform;

namespace {

const ui::Control kControls[] = {
    {ui::Edit, {201, 204}, {10, 10, 40, 12}, "", {50, 0}},
    {ui::CheckBox, 301, {10, 30, 40, 12}, "ゴシック体"},
    {ui::Radio, {401, 403}, {10, 50, 40, 12}, "上\t中\t下", {50, 0}},
    {ui::List, 501, {10, 70, 60, 40}},
    {ui::DropDown, 601, {80, 70, 60, 12}},
    {ui::Button, 110, {10, 120, 60, 14}, "[F10] 終了"},
    {ui::Button, 2, {80, 120, 60, 14}, "&Z 取り消し"},
    {ui::Label, 900, {10, 140, 200, 10}},
};
const ui::Layout kLayout = {"試験", 220, 160, kControls, {}, {255, 255, 223}};
const ui::KeyCommand kKeys[] = {{F10, 1110}, {Enter, 1111}, {'=', 1121}, {Shift + Up, 1114}};

struct Dialogs : testing::Test {
  Bench bench;
  std::string log;
  std::unique_ptr<TestDialog> owner = std::make_unique<TestDialog>(nullptr, kLayout, kKeys, Shape::Program);
  TestDialog* dialog = nullptr;

  void SetUp() override {
    owner->name = "owner";
    owner->Create();
    dialog = &Child();
    bench.Pass(0);
    log.clear();
    owner->log = &log;
  }
  TestDialog& Child(Shape shape = Shape::Dialog) {
    auto child = std::make_unique<TestDialog>(owner.get(), kLayout, kKeys, shape);
    child->log = &log;
    child->Fill(501, {"一", "二", "三"});
    child->Fill(601, {"10", "9", "8"});
    child->Enable(204, false);
    child->SetLimit({201, 203}, 5);
    return static_cast<TestDialog&>(owner->Open(std::move(child)));
  }
  std::string Log() { return std::exchange(log, {}); }
};

TEST_F(Dialogs, WhatAnActMeans) {
  struct Case {
    const char* what;
    std::function<void(Dialogs&)> act;
    const char* events;
    int focus;
  };
  const Window window = dialog->Handle();
  const Case cases[] = {
      {"a key of the table", [](Dialogs& t) { t.bench.Press(F10); }, "key 1110 1110", 201},
      {"a character of the table", [](Dialogs& t) { t.bench.Type("a=b"); }, "key 1121 1121", 201},
      {"tab", [](Dialogs& t) { t.bench.Press(Tab); }, "-201 +202", 202},
      {"tab over a disabled field", [](Dialogs& t) { t.dialog->Focus(203), t.Log(), t.bench.Press(Tab); }, "-203 +301", 301},
      {"shift and tab, round the end", [](Dialogs& t) { t.bench.Press(Shift + Tab); }, "-201 +2", 2},
      {"escape", [](Dialogs& t) { t.bench.Press(Escape); }, "2", 201},
      {"space on a button", [](Dialogs& t) { t.dialog->Focus(110), t.Log(), t.bench.Press(Space); }, "110", 110},
      {"the letter of a caption", [](Dialogs& t) { t.bench.Press(Alt + 'Z'); }, "-201 +2 2", 2},
      {"a click", [=](Dialogs& t) { t.bench.Click(window, 110); }, "-201 +110 110", 110},
      {"a click where the focus is", [=](Dialogs& t) { t.dialog->Focus(110), t.Log(), t.bench.Click(window, 110); }, "110", 110},
      {"a click on a disabled field", [=](Dialogs& t) { t.bench.Click(window, 204); }, "", 201},
      {"a line of a list", [=](Dialogs& t) { t.bench.Pick(window, 501, 1); }, "-201 +501 choice 501 line 1", 501},
      {"the same line again", [=](Dialogs& t) { t.dialog->Select(501, 1), t.bench.Pick(window, 501, 1); }, "-201 +501 choice 501 line 1",
       501},
      {"two clicks on a line", [=](Dialogs& t) { t.bench.Pick(window, 501, 2, true); }, "-201 +501 choice 501 line 2 twice 501", 501},
      {"down in a list", [](Dialogs& t) { t.dialog->Select(501, 0), t.dialog->Focus(501), t.Log(), t.bench.Press(Down); },
       "choice 501 line 1", 501},
      {"a line of a drop-down list", [=](Dialogs& t) { t.bench.Pick(window, 601, 2); }, "-201 +601 choice 601 line 2", 601},
      {"focus on its holder", [](Dialogs& t) { t.dialog->Focus(201); }, "", 201},
      {"focus on a disabled field", [](Dialogs& t) { t.dialog->Focus(204); }, "", 201},
      {"focus on nothing", [](Dialogs& t) { t.dialog->Focus(999), t.dialog->Focus(900); }, "", 201},
      {"what the program sets", [](Dialogs& t) { t.dialog->SetText(201, "1"), t.dialog->Tick(301), t.dialog->Select(601, 1); }, "", 201},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.what);
    dialog->Focus(201);
    log.clear();
    test.act(*this);
    EXPECT_EQ(log, test.events);
    EXPECT_EQ(dialog->Focused(), test.focus);
  }
}

TEST_F(Dialogs, TypingReplacesTheSelectedTextWithinItsLimit) {
  bench.Type("123456");
  EXPECT_EQ(dialog->Text(201), "12345");
  bench.Type("7");
  EXPECT_EQ(dialog->Text(201), "12345");
  dialog->Focus(201);  // selects it again
  bench.Type("上下階");
  EXPECT_EQ(dialog->Text(201), "上下");  // two bytes each
  dialog->SetText(201, " 6000");
  bench.Type("75");
  EXPECT_EQ(dialog->Text(201), "75");
  bench.Click(dialog->Handle(), 201);  // the caret goes where it was clicked
  bench.Type("0");
  EXPECT_EQ(dialog->Text(201).size(), 3U);

  dialog->SetLimit(201, 0);
  dialog->Focus(201);
  bench.Type("9");
  EXPECT_EQ(dialog->Text(201).size(), 3U) << "read-only";
  dialog->Enable(201, false);  // the focus stays, the characters do not arrive
  bench.Type("9");
  bench.Press(F10);
  EXPECT_EQ(dialog->Text(201).size(), 3U);
  EXPECT_EQ(Log(), "key 1110 1110");
}

TEST_F(Dialogs, ALayoutIsMeasuredInItsUnits) {
  const ui::Control rows[] = {{ui::Edit, {1, 5}, {10, 8, 20, 8}, "", {40, 0}, 2, {4, 16}},
                              {ui::Label, 900, {0, 0, 8, 8}, "一\t二\t三", {0, 8}}};
  const auto place = [&](int points, int id) {
    TestDialog measured(nullptr, {"", 100, 80, rows, {}, {}, points}, {});
    const Rect at = measured.Place(id);
    return std::vector{at.left, at.top, at.right, at.bottom};
  };
  EXPECT_EQ(place(14, 1), (std::vector{25, 19, 75, 38}));
  EXPECT_EQ(place(12, 2), (std::vector{100, 16, 140, 32}));
  EXPECT_EQ(place(12, 5), (std::vector{36, 80, 76, 96}));
  EXPECT_EQ(place(14, 900)[1], 38) << "the last of three";
}

TEST_F(Dialogs, ADialogMayHideForAWhile) {
  TestDialog& popup = Child(Shape::Popup);
  popup.name = "popup";
  popup.Focus(201);
  log.clear();
  popup.Show(0, false);
  EXPECT_EQ(Log(), "popup-201 owner+201");
  popup.Show(0);
  EXPECT_EQ(Log(), "");
  EXPECT_TRUE(popup.Shown());
}

TEST_F(Dialogs, BoxesAndButtonsOfChoice) {
  const Window window = dialog->Handle();
  bench.Click(window, 301);
  EXPECT_EQ(dialog->Ticked(301), 1);
  bench.Press(Space);
  EXPECT_EQ(dialog->Ticked(301), 0);
  bench.Click(window, 402);
  bench.Press(Down);
  EXPECT_EQ(dialog->Ticked(402), 0);
  EXPECT_EQ(dialog->Ticked(403), 1);
  bench.Press(Right);
  EXPECT_EQ(dialog->Ticked(401), 1);
  bench.Press(Shift + Tab);
  EXPECT_EQ(dialog->Focused(), 301);  // a group is one stop
}

TEST_F(Dialogs, AHandlerMovesTheFocusOn) {
  dialog->arrive = [&](int id) {
    if (id == 202) dialog->Focus(203);
  };
  bench.Press(Tab);
  EXPECT_EQ(Log(), "-201 +202 -202 +203");

  dialog->leave = [&](int id) {
    if (id == 203) dialog->Focus(301);
  };
  bench.Click(dialog->Handle(), 110);
  EXPECT_EQ(Log(), "-203 +301") << "the button does not act";
  EXPECT_EQ(dialog->Focused(), 301);
}

TEST_F(Dialogs, AMessageBoxTakesTheFocus) {
  dialog->command = [&](int) { Box(dialog->Handle(), "入力エラー！", "ERROR !"), dialog->Note("after"); };
  bench.Press(F10);
  EXPECT_EQ(Log(), "key 1110 1110 -201 +201 after");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 入力エラー！\n");

  dialog->leave = [&](int) { Box(dialog->Handle(), "範囲外", "ERROR !"); };
  bench.Click(dialog->Handle(), 110);
  EXPECT_EQ(Log(), "-201 +110") << "the box has swallowed the release of the button";
}

TEST_F(Dialogs, TheKeyboardGoesFromDialogToDialog) {
  TestDialog& popup = Child(Shape::Popup);
  EXPECT_EQ(Log(), "") << "a popup is shown without the keyboard";
  popup.name = "popup";
  bench.Press(F10);
  EXPECT_EQ(Log(), "key 1110 1110");
  bench.Pick(popup.Handle(), 501, 1);
  EXPECT_EQ(Log(), "-201 popup+201 popup-201 popup+501 popupchoice 501 popupline 1");
  dialog->Focus(201);
  EXPECT_EQ(Log(), "popup-501 +201");

  TestDialog& panel = Child(Shape::Panel);
  panel.name = "panel";
  panel.Focus(202);
  bench.Press(F10);
  EXPECT_EQ(Log(), "-201 panel+202 panelkey 1110 panel1110");
  popup.Close();
  EXPECT_EQ(Log(), "popupend") << "the keyboard stays where it is";
}

TEST_F(Dialogs, AnEmptyFrameLeavesTheKeyboardToItsDialog) {
  TestDialog frame(nullptr, ui::Layout{"枠", 100, 50, {}, {}, {}}, {}, Shape::Program);
  frame.Create();
  auto& inside = static_cast<TestDialog&>(frame.Open(std::make_unique<TestDialog>(&frame, kLayout, kKeys)));
  inside.Focus(202);
  bench.Pass(0);
  Raise(frame.Handle());  // by another program
  bench.Pass(300);
  bench.Type("7");
  EXPECT_EQ(inside.Text(202), "7");
}

TEST_F(Dialogs, ADialogReportsOnceAndGivesTheKeyboardBack) {
  dialog->command = [&](int) { dialog->Close(), dialog->Close(), dialog->Note("after"); };
  bench.Press(F10);
  EXPECT_EQ(Log(), "key 1110 1110 end owner+201 after");
  bench.Pass(0);  // freed
  bench.Press(F10);
  EXPECT_EQ(Log(), "ownerkey 1110 owner1110");

  TestDialog& next = Child();
  EXPECT_EQ(Log(), "owner-201 +201");
  next.report = [&] { owner->Focus(110); };
  bench.CloseBox(next.Handle());
  EXPECT_EQ(Log(), "end owner+110") << "the answer has moved it";

  TestDialog& answering = Child();
  TestDialog over(&answering, kLayout, kKeys);
  over.Create();
  over.report = [&] { answering.Close(); };
  Log();
  over.Close();
  EXPECT_EQ(Log(), "end owner+110") << "the answer has closed its owner";
}

TEST_F(Dialogs, AMessageClosesADialogThatShowsABox) {
  dialog->message = [&](Message) { return dialog->Close(), 0; };
  dialog->command = [&](int) {
    Post(dialog->Handle(), {1225});
    Box(dialog->Handle(), "入力エラー！", "ERROR !");
    dialog->Note("after");  // it is not freed yet
  };
  bench.Press(F10);
  EXPECT_EQ(Log(), "key 1110 1110 -201 message 1225 end owner+201 after");
  bench.Pass(0);
  bench.Press(F10);
  EXPECT_EQ(Log(), "ownerkey 1110 owner1110");
}

TEST_F(Dialogs, EnterAndEscapeCloseAnOpenListAndDoNothingElse) {
  TestDialog form(owner.get(), kLayout, {});
  form.Fill(601, {"10", "9", "8"});
  form.Select(601, 0);
  form.Create();
  form.Focus(601);
  std::string commands;
  form.command = [&](int id) { commands += std::to_string(id); };
  for (const int key : {Enter, Escape}) {
    form.OpenList(601);
    bench.Pass(0);
    bench.Press(key);
    EXPECT_EQ(commands, "");
    bench.Pass(0);
    bench.Press(key);
    EXPECT_EQ(std::exchange(commands, {}), key == Enter ? "1" : "2");
  }
}

TEST_F(Dialogs, TheOwnerClosesItsDialogs) {
  owner->Close();
  EXPECT_EQ(Log(), "end ownerend");
  EXPECT_EQ(Send(dialog->Handle(), {1225}), 0);
  EXPECT_EQ(Log(), "");
}

TEST_F(Dialogs, SendIsAtOnceAndPostComesLater) {
  dialog->message = [](Message message) { return message.word; };
  Post(dialog->Handle(), {1225});
  dialog->PostKey(1111);
  EXPECT_EQ(Send(dialog->Handle(), {1226, 7}), 7);
  dialog->Key(1110);
  dialog->StartTimer(1, 100);
  EXPECT_EQ(Log(), "message 1226 key 1110 1110");
  bench.Pass(0);
  EXPECT_EQ(Log(), "message 1225 key 1111 1111");
  bench.Pass(300);
  EXPECT_EQ(Log(), "timer 1") << "once";
}

TEST_F(Dialogs, AModalDialogHoldsItsCaller) {
  TestDialog question(dialog, kLayout, {});
  question.log = &log;
  question.name = "modal";
  question.command = [&](int) { question.Close(); };
  bench.WhenModal([&](Window window) {
    bench.Click(dialog->Handle(), 110);
    EXPECT_EQ(window, question.Handle());
    bench.Press(Escape);
  });
  question.Execute();
  EXPECT_EQ(Log(), "-201 modal+201 modal2 modalend +201");
}

}  // namespace
