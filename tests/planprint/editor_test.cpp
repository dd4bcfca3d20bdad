// Printing from the plan editor: its options, the printer's program, and the way back
#include "tests/planedit/editor.h"
#include "planprint/form.h"
#include "tests/keys.h"
#include "ui/messages.h"

namespace {

class PrintFromEditor : public PlanEditorTest {
 protected:
  PrintFromEditor() {
    bench.SetPrinter(6817, 4758, 289);
    Start();
    Keys("[F2][F4]");
    SetColumn();
  }
  void Keys(std::string_view keys) { TypeKeys(bench, keys); }
  void SetColumn() { Keys("\n1\n\n\n"), bench.Pass(200), Keys("→"); }
  int Columns() const { return editor->State().now.columns.used; }
  bool HoldsItsFiles() const { return !platform::File::Existing(PathOf(project.folder, "u-c.dat")); }
  PlanPrintRequest Request() const {
    PlanPrintRequest request{};
    platform::File::Existing("prt_fz.tmp").Read(0, BytesOf(request));
    return request;
  }
  long RunPlanprint() {  // how many columns it has printed
    EXPECT_EQ(bench.Started(), "planprint.exe\n");
    planprint::TForm1 form;
    form.Create();
    bench.Pass(200);
    bench.Pass(0);
    platform::Raise(editor->Handle());
    return std::ranges::count(bench.Printed(), "C1", &platform::Drawn::text);
  }
};

TEST_F(PrintFromEditor, WhatWasJustEnteredIsPrintedAndTheItemGoesOn) {
  for (const int columns : {1, 2}) {
    const std::string status = editor->Status();
    Keys("[Shift+F5][F10]");
    EXPECT_FALSE(HoldsItsFiles());
    Keys("\n[Shift+F5]");  // its keys rest
    EXPECT_EQ(RunPlanprint(), columns);
    EXPECT_TRUE(HoldsItsFiles());
    EXPECT_EQ(editor->Status(), status);
    SetColumn();
  }
  EXPECT_EQ(Columns(), 3);
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(PrintFromEditor, TheOptionsGoIntoTheRequest) {
  Keys("[Shift+F5][Esc]");
  EXPECT_EQ(bench.Started(), "");
  Keys("[Shift+F6][Shift+F5]↓[Space]\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 印刷する部材を選んで下さい。\n");
  Keys("↓[Space]→[Space]→↓[Space]↓↓↓↓[Space]↓8\n13\n1\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 入力エラー！\n");
  Keys("4[F10]");
  const PlanPrintRequest request = Request();
  EXPECT_EQ((std::vector<int>{request.printMode, request.kindFlags[0], request.kindFlags[1], request.dimensionMask, request.formulaListMask,
                              request.thickLines, request.listDate.year, request.listDate.month, request.listDate.day}),
            (std::vector{2, 0, 1, 2, 4, 1, 8, 4, 1}));
  EXPECT_EQ((std::vector<int>{request.currentMenuItem, request.previousMenuItem, request.columnHeight[0]}), (std::vector{15, 16, 3500}));
}

TEST_F(PrintFromEditor, HoweverThePrintEndsTheEditorGoesOn) {
  const auto print = [&] { Keys("[Shift+F5][F10]"); };
  const struct {
    std::function<void()> act;
    std::string box;
  } cases[] = {
      {[&] { bench.SetPrinter(6817, 4758, 289, false), print(), RunPlanprint(); }, ""},
      {[&] { bench.SetPrinter(6817, 4758, 289), bench.FailPage(1), print(), RunPlanprint(); }, "Error !: 印刷できませんでした。\n"},
      {[&] { print(), platform::Remove("prt_fz.tmp"), RunPlanprint(); }, "Error !: 印刷パラメータファイルのオープンエラー\n"},
      {[&] { print(), platform::Replace("prt_fz.tmp", {}), RunPlanprint(); }, "Error !: 印刷パラメータファイルの読み込みエラー\n"},
      {[&] { bench.FailStart(2), print(); }, "ERROR planprint: Error No. = 2\n"},
      {[&] {
         const auto held = platform::File::Existing("prt_fz.tmp");
         print();
       },
       "ERROR !: 印刷パラメータファイルのオープンエラー！\n"},
      {[&] { print(), Keys("[Esc]"); }, ""},  // it has ended without a word
  };
  for (const auto& [act, box] : cases) {
    bench.Started();
    act();
    EXPECT_EQ(bench.Boxes(), box);
    EXPECT_TRUE(HoldsItsFiles()) << box;
  }
  Keys("\n1");
  platform::Send(editor->Handle(), {UM_CHILD_RESULT, 515});  // and has one after all, while a member is being set
  Keys("\n\n\n");
  EXPECT_EQ(Columns(), 2);
}

}  // namespace
