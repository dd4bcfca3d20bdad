// Formula texts, and the items that were entered line by line
#include "common/records/single_items.h"
#include "takeoffcalc/engine/formula.h"
#include "takeoffcalc/engine/single_misc.h"
#include "tests/takeoffcalc/project.h"

using namespace engine;

TEST(Formula, TellsHowAQuantityCameAbout) {
  const struct {
    double value;
    int count;
    const char* text;
  } starts[] = {{1.26, 1, " 1.26="},
                {-12.6, -3,
                 "12.60=\xF5\x44"
                 "3"},
                {1234.5, 0, "1234.50="},
                {12345.6, 2,
                 "12345.600000=\xF5\x44"
                 "2"}};
  for (const auto& [value, count, text] : starts) EXPECT_EQ(FormulaText(value).Count(count).Whole(), text);
  EXPECT_EQ(FormulaText(2.52).Metres(3500).Times().Text("(").Metres(50).Squared().Text(")").Whole(), " 2.52=3.500\xF5\x44(0.050\xF5\x45)");
}

TEST(Formula, BreaksAtFiftyFourBytes) {
  const std::string letters(60, 'a'), digits(60, '1'), indent(5, ' ');
  std::string auxiliary = letters, signs, bracket = "(" + digits;
  auxiliary[39] = '!';
  for (int i = 0; i < 30; ++i) signs += "幅";
  const struct {
    std::string text;
    std::vector<std::string> lines;
  } cases[] = {
      {letters.substr(0, 54), {letters.substr(0, 54)}},
      {letters, {letters.substr(0, 53), indent + letters.substr(53)}},
      {auxiliary, {auxiliary.substr(0, 39), indent + auxiliary.substr(39)}},
      {digits, {digits.substr(0, 54), indent + digits.substr(54)}},
      {bracket, {bracket.substr(0, 54), indent + bracket.substr(54)}},  // nothing but the bracket could be cut off
      {signs, {signs.substr(0, 52), indent + signs.substr(52)}},
  };
  for (const auto& c : cases) EXPECT_EQ(CutFormula(c.text), c.lines);
}

TEST(Formula, FillsTheFieldsOfTheConcreteList) {
  ConcreteFormulaLine line;
  line.SetSection("C1");
  const std::string first = " 1.26=3.500(0.600-0.050)!0.600";
  line.AddFormulaLines({first + std::string(54 - first.size(), ' '), "12.60=1", "     !rest"});
  EXPECT_EQ(line.Fields(), "C1,1.26=3.500(0.600-0.050),     !0.600,12.60=1,     !rest,");
}

TEST(SingleMisc, TakesTheLinesOfEachItem) {
  platform::Bench bench;
  TestProject project;
  const auto run = [&] {
    TakeoffEngineState e;
    e.folder = project.folder;
    SingleMiscTakeoff(e);
    return e.status;
  };
  constexpr int kPending = TakeoffOptions::KindPending + 5;

  BuildoutLineRecord line = {};
  line.concreteWidth = 0.3, line.concreteHeight = 0.4, line.concreteLength = 2, line.concreteVolume = 0.24;
  line.concretePlaces = line.concreteKind = 1;
  line.barSize = 3, line.barLength = 2.1, line.totalLength = 8.4, line.welds = 1, line.bars = 2, line.places = 2;
  SingleMiscIndexRecord item = {};
  item.name.set("貫通孔１");
  item.comment.set("設備");
  item.places = 3, item.itemKind = 1, item.tallyGroup = 9, item.holeKind = 12, item.firstStorey = 0, item.lastStorey = 5;
  item.line[0][4] = 1, item.inUse[0][4] = '1';
  item.line[1][0] = 7, item.inUse[1][0] = '1';  // there is no such line
  for (const auto& [file, bytes] : {std::pair{"zindx.dat", 1000}, {"z-trn.dat", 158}})
    platform::Replace(PathOf(project.folder, file), std::vector<std::byte>(static_cast<std::size_t>(bytes)));
  project.Put("zindx.dat", 1, item);
  project.Put("z-trn.dat", 1, line);
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.nextMiscItem = 2; });

  project.StartRun({kPending}, true);
  EXPECT_EQ(run(), EngineStatus::SingleMisc);
  EXPECT_EQ(project.Lines(), "109 102, 400 1, 400 2, 0 0, 200 1, 600 0, 300 1, 300 2, ");
  const std::string boxes = bench.Boxes();
  EXPECT_NE(boxes.find("z-trn.dat"), std::string::npos);
  EXPECT_EQ(std::count(boxes.begin(), boxes.end(), '\n'), 1);
  EXPECT_EQ(project.Get<TakeoffFormulaRecord>("D-CMT.DAT").text[0].view(), "梁貫通孔　[ MH1 ]   円形");
  const auto row = project.Get<TakeoffDetailRecord>("D-TRN.DAT");
  EXPECT_EQ(row.symbol.view(), "貫通孔");
  EXPECT_EQ(row.places, 3);
  EXPECT_EQ(row.concreteLength, 2000);
  EXPECT_DOUBLE_EQ(row.concreteVolume, 0.72);
  EXPECT_EQ(row.barMembers, 6);
  EXPECT_EQ(row.equalWelds, 6);
  EXPECT_DOUBLE_EQ(row.barMetres, 25.2);

  project.StartRun({kPending});
  project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[TakeoffOptions::StockLengths] = 103; });
  run();
  EXPECT_DOUBLE_EQ(project.Get<TakeoffDetailRecord>("D-TRN.DAT").barMetres, 30);  // 12 bars of 2.5 m
  bench.Boxes();

  platform::Remove(PathOf(project.folder, "zindx.dat"));  // the step ends as if there were no items
  project.StartRun({kPending});
  EXPECT_EQ(run(), EngineStatus::SingleMisc);
  EXPECT_NE(bench.Boxes().find("zindx.dat"), std::string::npos);
  EXPECT_EQ(project.Get<TakeoffOptions>("d-hir.dat").word[kPending], 0);
}
