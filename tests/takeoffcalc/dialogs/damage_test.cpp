// A total that is too low is never given without a word
#include "common/records/single_items.h"
#include "takeoffcalc/main_dialog.h"
#include "tests/keys.h"
#include "tests/takeoffcalc/frame.h"
#include "tests/ui/test_dialog.h"

using namespace platform;

namespace {

class DamageTest : public testing::Test {
 protected:
  DamageTest() { PlaceSmallBuilding(project); }
  void ChooseAll() {
    EXPECT_TRUE(OpenProject({}, project.folder, project.folder, bench.Foreign("『Qarvo』", [](Message) { return 1; })));
    frame.Create();
    frame.Open(std::make_unique<Hir_1>(frame));
    TypeKeys(bench, "[F2]+[F10]");
  }

  Bench bench;
  FrameProject project{3};
  TestDialog frame{nullptr, {"", 10, 10, {}, {}, {}}, {}};
};

}  // namespace

TEST_F(DamageTest, ADamagedFileIsToldOnceAndTheResultsOfBeforeStay) {
  project.Edit<KeyPlan>("kpl.dat",
                        [](KeyPlan& plan) { plan.nextStair = plan.nextSingleWall = plan.nextMiscItem = plan.nextSection[8] = 2; });
  for (const char* file : {"Q-K.DAT", "q-w.dat", "r-t.dat"}) project.Put(file, 1, std::array<char, sizeof(StairRecord)>{'A'});
  BuildoutIndexRecord index{};  // a line that was typed for a column, and one for a single item
  index.enteredLine[0] = 1, index.inUse[30] = '1';
  ColumnPlacementRecord column = ColumnAt(4000, 4000);
  column.buildoutFlags.section = 1;
  project.Put("f-c.dat", project.Place(kColumnFile, 2, column), index);
  SingleMiscIndexRecord item{};
  item.name.set("M1");
  item.line[0][0] = 1, item.inUse[0][0] = '1';
  project.Put("zindx.dat", 1, item);
  BuildoutLineRecord line{};
  line.kind = 5, line.concreteVolume = 1.5;
  for (const char* file : {"F-TRN.DAT", "z-trn.dat"}) project.Put(file, 1, line);
  ChooseAll();
  const std::string before = project.Text("d-hir.dat");

  const struct {
    const char* file;
    std::size_t cutTo;
  } cases[] = {{"u-c.dat", 61404}, {"U-G.DAT", 100000}, {"u-s.dat", 1000},  {"u-w.dat", 1000},  {"u-f.dat", 1000},
               {"u-j.dat", 10},    {"r-c.dat", 20000},  {"r-g.dat", 20000}, {"r-s.dat", 20},    {"r-w.dat", 20},
               {"r-f.dat", 20},    {"r-t.dat", 5400},   {"ksn.dat", 4750},  {"kpl.dat", 1690},  {"f-c.dat", 20000},
               {"F-TRN.DAT", 79},  {"Q-K.DAT", 290},    {"q-w.dat", 140},   {"zindx.dat", 500}, {"z-trn.dat", 79}};
  for (const auto& [file, cutTo] : cases) {
    const std::string name = PathOf(project.folder, file), whole = project.Text(file);
    for (const std::string& damaged : {whole.substr(0, cutTo), std::string(), std::string(whole.size(), '\0')}) {
      Replace(name, std::as_bytes(std::span(damaged)));
      bench.Press(F9);
      const std::string box = bench.Boxes();  // lost lines are told with their member
      ASSERT_TRUE(box == "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : " + name + "\n" ||
                  (box.starts_with(Format("Error !: %s の一部", file)) && box.ends_with(" : ふかし・雑の明細\n\n")))
          << damaged.size() << box;
    }
    Remove(name);
    bench.Press(F9);
    ASSERT_EQ(bench.Boxes(), "Error !: *** ｵｰﾌﾟﾝ ｴﾗｰ : " + name + "\n");
    Replace(name, std::as_bytes(std::span(whole)));
  }
  EXPECT_EQ(project.Text("d-hir.dat"), before);
  bench.Press(F9);
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_NE(project.Text("d-hir.dat"), before);
}

TEST_F(DamageTest, MembersWithoutASectionAreToldAtTheEnd) {
  ColumnPlacementRecord column = ColumnAt(4000, 4000);
  column.section = 9;
  for (const int storey : {2, 4}) project.Place(kColumnFile, storey, column);
  ChooseAll();
  bench.Press(F9);
  bench.Pass(3500);
  EXPECT_EQ(bench.Boxes(), "警告！: 断面が登録されていない部材は、拾い出していません。\n\n柱 : 1F 3F\n\n");
  EXPECT_EQ(bench.Started(), "tallyrun.exe\n");
}

TEST_F(DamageTest, BarsThatTheSpecificationLacksAreToldBeforeTheRun) {
  ColumnSectionRecord column = ColumnSection();
  column.mainBars[0][0] = Bars(8, 35);
  column.hoops[0] = Bars(1, 16, 5);
  project.Register(kColumnSections, column);
  project.Spec([](EstimationSpec& spec) {  // a product of eight bars has crowded out D35, and is gone again
    for (int place = 8; place < 16; ++place) spec.tallyColumn[0][place].set("");
  });
  ChooseAll();
  const std::string before = project.Text("d-hir.dat");
  bench.Say(false);
  bench.Press(F9);
  EXPECT_EQ(bench.Boxes(),
            "警告！: C1: D35 は、積算仕様にない鉄筋です。\nC1: 高強度せん断補強筋 16 は、積算仕様にない鉄筋です。\n\n"
            "これらの鉄筋は、拾い出されません。続けますか？\n");
  EXPECT_EQ(project.Text("d-hir.dat"), before);
  TypeKeys(bench, "[F3]\n\n[Space]\n[F9]");  // without the bars
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_NE(project.Text("d-hir.dat"), before);
}

TEST_F(DamageTest, WhatIsSavedDuringTheRunBelongsToTheNextOne) {
  ChooseAll();
  TypeKeys(bench, "[F4]-[F10]");  // no tally, which would have to end
  const auto run = [&](bool changes) {
    bench.Press(F9);
    if (changes) {
      ColumnSectionRecord column = ColumnSection();
      column.sizeX = 900;
      project.Register(kColumnSections, column);
      project.Spec([](EstimationSpec& spec) { spec.jointDeductionLimit[EstimationSpec::kBeamJoints] = 1; });
      project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.height[1] = 900; });
    }
    bench.Pass(3500);
    return project.Totals();
  };
  const std::vector<double> before = run(false);
  EXPECT_EQ(run(true), before);
  EXPECT_NE(run(false), before);
}

TEST_F(DamageTest, AFileThatIsTakenAwayDuringTheRunEndsIt) {
  ChooseAll();
  bench.Press(F9);
  Remove(PathOf(project.folder, "D-MID.DAT"));
  bench.Pass(3500);
  EXPECT_EQ(bench.Boxes(), "Error !: *** ｵｰﾌﾟﾝ ｴﾗｰ : " + PathOf(project.folder, "D-MID.DAT") + "\n");
  EXPECT_EQ(bench.Started(), "") << "no tally";
}
