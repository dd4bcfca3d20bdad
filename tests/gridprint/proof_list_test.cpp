#include "gridprint/proof_list.h"

#include <gtest/gtest.h>

#include "gridprint/form.h"
#include "platform/bench/bench.h"
#include "tests/common/project_folder.h"
#include "tests/gridprint/building.h"
#include "ui/messages.h"

using namespace platform;

namespace {

struct Cell {
  int row, column;
  const char* text;
};
void ExpectCells(const KeyPlan& plan, std::initializer_list<Cell> cells) {
  const report::Page page = ProofList(plan, "令和");
  for (const Cell& cell : cells) {
    const std::string_view text = cell.text;
    EXPECT_EQ(page.Cells(cell.row, cell.column, static_cast<int>(text.size())), text) << cell.row << ", " << cell.column;
  }
}

}  // namespace

TEST(ProofList, ShowsTheKeyPlan) {
  ExpectCells(Building(), {
                              {3, 158, "令和  8年 3月 4日"},
                              {8, 0, "　　地　下　 2 階　　　Ｘスパン数 ＝  5"},
                              {12, 0, "　　塔　屋　 1 階　　　基礎　層数 ＝  1"},
                              {12, 66, "4. Fc27                 8. "},
                              {7, 130, "1. 基礎型枠              7. 円形型枠"},
                              {15, 0, "基礎の種類 ＝ 直接基礎"},
                              {15, 44, "基礎柱ふかし ＝    50 mm"},
                              {21, 0, "  1  地下2階      4500 mm  2500 mm  Fc30 "},
                              {23, 0, "  3  1階          4200 mm       mm  Fc30 "},
                              {35, 0, " 15  塔屋１階西        mm       mm  Fc24 "},
                              {36, 0, "                                        "},
                              {52, 60, "基礎コンクリート  Fc24"},
                              {25, 94, "  5   X5          7200 mm"},
                              {26, 94, "  6   X6               mm"},
                              {27, 94, "                         "},
                              {25, 129, "  5   Y5               mm"},
                          });
}

TEST(ProofList, KeepsToItsFrames) {
  ExpectCells(
      {},
      {{8, 0, "　　地　下　   階　　　Ｘスパン数 ＝   "}, {21, 0, "        "}, {21, 94, "  1                    mm"}, {22, 94, "      "}});

  KeyPlan plan = Building();
  plan.aboveGround = 47;  // 50 storeys in all
  plan.x.spans = 30;
  for (int i = 0; i <= 30; ++i) plan.x.line[i] = i * 100, plan.x.name[i].set("X通り");
  ExpectCells(plan, {{52, 0, " 32  "},
                     {21, 42, " 33  "},
                     {38, 42, " 50  "},
                     {50, 94, " 30   X通          500 mm"},
                     {51, 94, " 31   X通り             mm"}});
  plan.x.line[10] = 0;  // a gap hides only the line behind it
  ExpectCells(plan, {{30, 94, " 10   X通              mm"}, {31, 94, "      "}, {32, 94, " 12   X通          500 mm"}});
}

class GridPrint : public testing::Test {
 protected:
  GridPrint() {
    DriveSettings drive{};
    drive.projectFolder.set("project");
    drive.gridedit = bench.Foreign("キープラン入力", [this](Message message) {
      told += message.number == UM_KEYPLAN_CHILD_DONE ? Format("%d ", message.word) : "?";
      return 0;
    });
    MakeFolder("project");
    Store("drv.dat", drive);
    Store("project\\kpl.dat", Building());
    ProjectRecord project{};
    project.eraName.set("令和");
    Store("project\\koj.dat", project);
    bench.SetPrinter(6816, 4760, 289);
  }
  template <class R>
  void Store(std::string_view name, const R& record) {
    ASSERT_TRUE(Replace(name, BytesOf(record)));
  }
  std::string Jobs() {  // "KEYPLAN_LIST 1": its pages
    std::string jobs;
    int pages = 0;
    for (const Drawn& drawn : bench.Printed()) {
      if (drawn.kind == Drawn::Job) jobs += drawn.text;
      pages += drawn.kind == Drawn::Page;
      if (drawn.kind == Drawn::End) jobs += Format(" %d", pages);
      face = drawn.kind == Drawn::Text ? drawn.font.face : face;
    }
    return jobs;
  }
  void RunProgram() {
    TForm1 form;
    form.Create();
    bench.Pass(200);
    bench.Pass(0);
  }

  ProjectFolder folder;
  Bench bench;
  std::string told;
  Face face = Face::Proportional;
};

TEST_F(GridPrint, PrintsOnePageAndTellsTheMenuTwice) {
  RunProgram();
  EXPECT_EQ(Jobs(), "KEYPLAN_LIST 1");
  EXPECT_EQ(face, Face::Gothic);
  EXPECT_EQ(told, "6 6 ");

  KeyPlan plan = Building();
  plan.printFonts = 1;
  Store("project\\kpl.dat", plan);
  RunProgram();
  EXPECT_EQ(Jobs(), "KEYPLAN_LIST 1");
  EXPECT_EQ(face, Face::Mincho);
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(GridPrint, TellsTheMenuAlsoWithoutAPage) {
  const auto run = [&] {
    told.clear();
    RunProgram();
    EXPECT_EQ(told, "6 6 ");
  };
  bench.SetPrinter(6816, 4760, 289, false);
  run();
  EXPECT_EQ(Jobs(), "") << "cancelled";
  bench.SetPrinter(6816, 4760, 289);

  bench.FailPage(1);
  run();
  EXPECT_EQ(bench.Boxes(), "Error !: 印刷できませんでした。\n");
  bench.Printed();

  Remove("project\\koj.dat");
  run();
  EXPECT_EQ(Jobs(), "KEYPLAN_LIST 1") << "only the era's name is missing";
  EXPECT_EQ(bench.Boxes(), "Error !: 工事名ファイルのオープンエラー\n");

  Remove("project\\kpl.dat");
  run();
  EXPECT_EQ(Jobs(), "") << "no sheet of zeros";
  EXPECT_EQ(bench.Boxes(), "Error !: キープランデータファイルのオープンエラー\n");
}
