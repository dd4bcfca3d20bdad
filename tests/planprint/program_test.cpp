// The plan printer from its request to its notice
#include <climits>
#include <cmath>
#include <map>
#include <set>
#include <sstream>

#include "planprint/form.h"
#include "tallyprint/reports/catalogue.h"
#include "tests/planprint/large_building.h"
#include "tests/tallyprint/reports/printed.h"
#include "ui/messages.h"

namespace {

using plan::PrintChoice, platform::Drawn;
using Texts = std::multiset<std::string>;

constexpr int kCell = 27;  // dots of a character on A4

template <class Building>
class Printing : public testing::Test {
 protected:
  Printing() {
    building.TakeOff();
    bench.SetPrinter(6817, 4758, 289);
    Listen(&DriveSettings::planWindow, "plan");
  }
  void Listen(I32 DriveSettings::*slot, const std::string& name) {
    const platform::Window window = bench.Foreign(name, [this, name](platform::Message message) {
      told += name + (message.number == UM_ELEVATION_PRINTED ? " elevation;" : Format(" %d:%d;", message.number, message.word));
      return 0;
    });
    UpdateRecord<DriveSettings>({}, "drv.dat", [&](DriveSettings& drive) { drive.*slot = drive.planListener = window; });
  }
  std::string Run() {  // its jobs: "FUSEZU_LIST 1;" with the number of pages
    told.clear();
    planprint::TForm1 form;
    form.Create();
    bench.Pass(200);
    bench.Pass(0);
    std::string jobs, job;
    int pages = 0;
    texts.clear();
    for (const Drawn& drawn : bench.Printed()) {
      if (drawn.kind == Drawn::Job) job = drawn.text, pages = 0;
      pages += drawn.kind == Drawn::Page;
      if (drawn.kind == Drawn::End) jobs += job + Format(" %d;", pages);
      if (drawn.kind == Drawn::Text) texts.push_back(drawn);
    }
    return jobs;
  }
  std::string Run(int storey, const PrintChoice& choice) {
    Screen(building, storey).Request(choice);
    return Run();
  }
  Texts Printed(std::size_t from = 0) const {
    Texts printed;
    for (const Drawn& text : std::span(texts).subspan(from)) printed.insert(text.text);
    return printed;
  }
  const Drawn& Text(std::string_view text) const {
    static const Drawn none{};
    const auto found = std::ranges::find(texts, text, &Drawn::text);
    EXPECT_NE(found, texts.end()) << text;
    return found == texts.end() ? none : *found;
  }

  Building building;
  platform::Bench& bench = building.bench;
  std::vector<Drawn> texts;
  std::string told;
};
using PlanPrint = Printing<ReferenceBuilding>;
using LargePlanPrint = Printing<LargeBuilding>;

const std::string kPrinted = Format("plan %d:515;", UM_CHILD_RESULT);

Texts OnGrid(std::initializer_list<std::pair<const char*, int>> texts) {  // each so many times, beside those of the grid
  Texts all = {"6,000", "6,000", "X1", "X2", "Y1", "Y2"};
  for (const auto& [text, times] : texts)
    for (int i = 0; i < times; ++i) all.insert(text);
  return all;
}

TEST_F(PlanPrint, TheFramingPlanNamesItsMembers) {
  constexpr const char* kTitle = "【　1F  伏図　※ 工事名：基準建物　新築工事　】 Level:    0 mm";
  EXPECT_EQ(Run(1, {}), "FUSEZU_LIST 1;");
  EXPECT_EQ(Printed(), OnGrid({{kTitle, 1}, {"C1", 4}, {"G1", 4}, {"S1", 1}, {"W1", 1}}));
  EXPECT_EQ(std::pair(Text(kTitle).from.x, Text(kTitle).from.y), std::pair(680, 253));
  EXPECT_EQ(std::ranges::count(texts, true, [](const Drawn& text) { return text.font.upward; }), 3);
  EXPECT_EQ(told, kPrinted);
  EXPECT_EQ(bench.Boxes(), "");

  Screen screen(building, 1);
  screen.state.display.names |= plan::kConcreteNames;
  plan::FitView(screen.state, {0, 0, 800, 900});  // higher than the paper
  screen.Request({});
  Run();
  EXPECT_EQ(Printed(1), OnGrid({{"【 階別コンクリート強度＝ Fc24 】", 1}, {"C1", 4}, {"G1", 4}, {"S1", 1}, {"W1", 1}}));
  EXPECT_LE(Text("X1").from.y + 2 * kCell, 4758);
}

TEST_F(PlanPrint, TheTitleTellsFloorAndSubject) {
  UpdateRecord<UserSettings>({}, "usr.dat", [](UserSettings& user) { user.storeysByName = 0; });
  Run(0, {});
  EXPECT_TRUE(texts[0].text.starts_with("【　1F  伏図　※"));
  Screen screen(building, 1);
  screen.state.mode = plan::Item::Formwork;
  screen.state.currentKind = plan::MemberKind::Slab;
  screen.state.currentLevel = -350;
  screen.Request({});
  Run();
  EXPECT_EQ(texts[0].text, "【　Ｒ階  伏図 （スラブ・型枠）　※ 工事名：基準建物　新築工事　】 Level: -350 mm");
  EXPECT_EQ(Printed(1), OnGrid({{"S1", 1}, {"+350", 1}, {"1+1", 1}}));
}

TEST_F(PlanPrint, ChosenKindsCarryNumbersAndFormulas) {
  EXPECT_EQ(Run(1, Numbers({true, true, true, false, false, true}, 63)), "FUSEZU_LIST 1;");
  EXPECT_TRUE(texts[0].text.starts_with("【　1F  伏図 （ 柱 ・ 梁 ・ スラブ ・ 壁 ・ 明細表躯体Ｎｏ．）　※"));
  // clang-format off
  EXPECT_EQ(Printed(1), OnGrid({{"C1", 4}, {"P2-1", 1}, {"P2-2", 1}, {"P2-3", 1}, {"P2-4", 1}, {"0.600*0.600*3.500", 4},
                                {"G1", 4}, {"P3-1", 1}, {"P3-2", 1}, {"P3-3", 1}, {"P3-4", 1}, {"0.400*0.800*5.400", 4},
                                {"S1", 1}, {"P4-1", 1}, {"5.600*5.600*0.150", 1}, {"W1 P5-1", 1}, {"5.400*2.700*0.180", 1}}));
  // clang-format on
  EXPECT_LT(Text("P2-1").from.x, Text("P2-2").from.x) << "X1 Y1, then X2 Y1";
  EXPECT_GT(Text("P2-1").from.y, Text("P2-3").from.y);
  EXPECT_GT(Text("P3-1").from.y, Text("P3-2").from.y) << "Y1, Y2, X1, X2";
  EXPECT_LT(Text("P3-3").from.x, Text("P3-4").from.x);

  Run(1, Numbers({false, true}));
  EXPECT_EQ(Printed(1), OnGrid({{"G1", 4}, {"P3-1", 1}, {"P3-2", 1}, {"P3-3", 1}, {"P3-4", 1}}));
  Run(0, Numbers({false, false, false, true}, 8));
  EXPECT_EQ(Printed(1), OnGrid({{"F1", 4}, {"P1-1", 1}, {"P1-2", 1}, {"P1-3", 1}, {"P1-4", 1}, {"2.000*1.500*0.600", 4}}));
}

TEST_F(PlanPrint, EachKindWithFormulasHasItsList) {
  EXPECT_EQ(Run(1, Numbers({}, 0, 2 + 8)), "CONC(梁)_LIST 1;");
  constexpr const char* kHead = "No.  符号              【 コンクリート計算式 】";
  EXPECT_EQ(Printed(), (Texts{"1F(梁)コンクリート計算式一覧表", "基準建物　新築工事", "令和   年   月   日　頁  1", kHead, kHead, kHead,
                              "  1     G1 0.400*0.800*5.400", "  2     G1 0.400*0.800*5.400", "  3     G1 0.400*0.800*5.400",
                              "  4     G1 0.400*0.800*5.400"}));
  const platform::Point fourth = Text("  4     G1 0.400*0.800*5.400").from;
  EXPECT_EQ(std::pair(fourth.x, fourth.y), std::pair((10 + 2) * 32, (1 + 8) * 118 + 23));
  EXPECT_EQ(Run(1, Numbers({true}, 0, 63)), "FUSEZU_LIST 1;CONC(柱)_LIST 1;CONC(梁)_LIST 1;CONC(床版)_LIST 1;CONC(壁)_LIST 1;");
}

TEST_F(PlanPrint, AListKeepsGapsLongFormulasAndMembersWhole) {
  const std::string longest(59, '9');
  std::string lines;
  for (int member = 1; member <= 88; ++member) lines += Format("2,1F,2,梁,%3d,G1,1*1,,,,\r\n", member);
  lines += "2,1F,2,梁,120,G2,a,,c," + longest + ",e,f\r\n";
  for (const char* skipped :
       {"1,B,2,梁,121,G3,x,,,,", "2,1F,2,梁,  0,G3,x,,,,", "2,1F,2,梁,2000,G3,x,,,,", "2,1F,9,?,122,G3,x,,,,", "2,1F,2"})
    lines += std::string(skipped) + "\r\n";
  lines += "2,1F,2,梁,123,G3," + std::string(1024, 'x') + "\r\n2,1F,2,梁,124,G3,cut sho";
  platform::Replace(PathOf(building.folder, "conc_a.csv"), std::as_bytes(std::span(lines)));
  PrintChoice choice = Numbers({}, 0, 2);
  choice.listDate.year = 8, choice.listDate.month = 4, choice.listDate.day = 1;
  EXPECT_EQ(Run(1, choice), "CONC(梁)_LIST 2;");
  EXPECT_EQ(Text("令和  8年  4月  1日　頁  2").from.x, (10 + 170) * 32);
  EXPECT_EQ(Text(" 31     G1 1*1").from.x, (10 + 68) * 32);
  EXPECT_EQ(Text("120     G2 a").from.y, Text("  1     G1 1*1").from.y);
  EXPECT_EQ(Printed(texts.size() - 5), (Texts{"120     G2 a", "           c", "           ", longest, "           e,f"}));
  EXPECT_LE(Text(longest).from.x + 59 * Text(longest).font.width, (10 + 66) * 32);
}

TEST_F(PlanPrint, AnElevationGoesToTheWallDialog) {
  constexpr const char* kTitle = "        1F  立面図  階高さ＝ 3500 mm";
  Listen(&DriveSettings::planListener, "wall");
  RegisterFittings(building);
  Screen screen(building, 1);
  screen.RequestElevation({{6000, 0}, {0, 0}});
  EXPECT_EQ(Run(), "RITUMEN_LIST 1;");
  EXPECT_EQ(Printed(), (Texts{kTitle, "C1", "C1", "W1", "G1(D=800)", "X1", "X2", "Y1-Y1"}));
  EXPECT_EQ(Text("W1").font.height, 50);
  EXPECT_EQ(told, "wall elevation;");

  ASSERT_TRUE(screen.project.Reload());
  SetOpening(screen.state.now.walls[0], 0, {1, 900, 2000, 600, 0});
  screen.state.modified = true;
  screen.state.section.currentWall = 1;
  screen.RequestElevation({{0, 0}, {6000, 0}});
  Run();
  EXPECT_EQ(Printed().count("SD1"), 1U) << "also of the wall that is open in the dialog";

  screen.state.section.line.b.x = 9;
  screen.Request({.mode = PrintChoice::Elevation});
  Run();
  EXPECT_EQ(Printed(), Texts{kTitle});
  platform::Remove("prt_fz.tmp");
  Run();
  EXPECT_EQ(told, "wall elevation;") << "it waits, whatever has become of the request";
}

TEST_F(PlanPrint, APrinterThatFailsGetsNoFurtherJob) {
  bench.SetPrinter(6817, 4758, 289, false);
  EXPECT_EQ(Run(1, {}) + bench.Boxes(), "") << "cancelled";
  EXPECT_EQ(told, kPrinted);
  bench.SetPrinter(6817, 4758, 289);
  for (const bool withPlan : {true, false}) {
    for (const int page : {0, 1}) {
      bench.FailPage(page);
      EXPECT_EQ(Run(1, Numbers({withPlan}, 0, 63)), "");
      EXPECT_EQ(bench.Boxes(), "Error !: 印刷できませんでした。\n");
      EXPECT_EQ(told, kPrinted);
    }
  }
}

TEST_F(PlanPrint, WhatCannotBeReadGivesOneBoxAndNoSheet) {
  const auto refused = [&](std::string_view box) {
    EXPECT_EQ(Run(), "") << box;
    const std::string boxes = bench.Boxes();
    EXPECT_TRUE(boxes.find(box) != boxes.npos && std::ranges::count(boxes, '\n') == 1) << boxes;
    EXPECT_EQ(told, kPrinted) << box;
  };
  refused("Error !: 印刷パラメータファイルのオープンエラー\n");

  Screen screen(building, 1);
  void (*const damages[])(PlanPrintRequest&) = {
      [](PlanPrintRequest& request) { request.planWidth = 0; },      [](PlanPrintRequest& request) { request.planHeight = -1; },
      [](PlanPrintRequest& request) { request.viewScale = NAN; },    [](PlanPrintRequest& request) { request.currentStorey = 2; },
      [](PlanPrintRequest& request) { request.currentStorey = -1; }, [](PlanPrintRequest& request) { request.viewOrigin.x = INT_MIN; }};
  for (const auto damage : damages) {
    screen.Request({});
    UpdateRecord<PlanPrintRequest>({}, "prt_fz.tmp", damage);
    refused("Error !: 印刷パラメータファイルの読み込みエラー\n");
  }
  screen.Request({});
  platform::File::Existing("prt_fz.tmp").Cut(40000);
  refused("読み込みエラー");

  screen.Request(Numbers({true}, 1));
  {
    const platform::File held = platform::File::Existing(PathOf(building.folder, "conc_a.csv"));
    refused("conc_a.csv");
  }
  platform::File::Existing(PathOf(building.folder, "u-s.dat")).Cut(1000);
  refused("u-s.dat");
  platform::Remove(PathOf(building.folder, "u-c.dat"));
  refused("u-c.dat");
  platform::Remove(PathOf(building.folder, "kpl.dat"));
  refused("キープランデータファイルのオープンエラー");
}

// Equal members share their lines, which begin with their name and their places, each with its number. These lines by "G1 P3-1".
std::map<std::string, std::string> MembersIn(const std::vector<report::Page>& pages) {
  constexpr int kNameCells = 13, kRows = 66;
  std::map<std::string, std::string> members;
  std::vector<std::string> equal;
  std::string name;
  for (const report::Page& page : pages) {
    for (int row = 0; row < kRows; ++row) {
      const std::string line = page.Cells(row, 0, 205);
      if (line.find(" ( ") == line.npos || line.find(" , ") == line.npos) {
        for (const std::string& member : equal) members[member] += line;
        continue;
      }
      if (std::istringstream(line.substr(0, kNameCells)) >> name) equal.clear();
      for (std::size_t at = 0; (at = line.find(" ( ", at + 1)) != line.npos;)
        equal.push_back(name + Format(" P%d-%d", page.number, Number(line.substr(at - 3, 3))));
    }
  }
  return members;
}

TEST_F(LargePlanPrint, EveryNumberLeadsToItsMemberInTheDetailList) {
  KeptPages list;
  ASSERT_EQ(RunReport({}, building.Opened(), 0, {}, list), report::Outcome::Done);
  auto listed = MembersIn(list.pages);
  // 28 columns and 45 foundation beams on 28 + 4 footings; 30 columns, 45 + 3 girders, 18 beams, 36 + 2 slabs and 14 walls
  for (const auto& [storey, members] : {std::pair{0, 105}, {1, 148}}) {
    Run(storey, Numbers({true, true, true, true, true, true}, 63));
    int numbers = 0;
    for (std::size_t i = 1; i < texts.size(); ++i) {
      const bool besideName = texts[i].text.find(" P") != std::string::npos;  // of a wall
      if (!besideName && !texts[i].text.starts_with('P')) continue;
      ++numbers;
      const std::string member = besideName ? texts[i].text : texts[i - 1].text + ' ' + texts[i].text, &formula = texts[i + 1].text;
      EXPECT_TRUE(listed.contains(member)) << member;
      std::istringstream sizes(formula.find('*') != formula.npos ? formula : "");  // of a box
      for (std::string size; std::getline(sizes, size, '*');) EXPECT_NE(listed[member].find(size), size.npos) << member << ' ' << formula;
    }
    EXPECT_EQ(numbers, members);
  }
}

TEST_F(LargePlanPrint, NumbersOfAllKindsDoNotCoverEachOther) {
  const auto signs = [](const Drawn& text) {  // without the blank above and below them
    const int blank = text.font.height / 4, length = static_cast<int>(text.text.size()) * text.font.width;
    const auto [x, y] = text.from;
    return text.font.upward ? platform::Rect{x + blank, y - length, x + text.font.height - blank, y}
                            : platform::Rect{x, y + blank, x + length, y + text.font.height - blank};
  };
  for (const int storey : {0, 1}) {
    Screen screen(building, storey);
    plan::Zoom(screen.state, 0.7);  // as a building of 60 m
    screen.Request(Numbers({true, true, true, true, true, true}));
    Run();
    std::string covered;
    for (const Drawn& text : texts) {
      const platform::Rect a = signs(text);
      for (const Drawn* other = &text + 1; other < texts.data() + texts.size(); ++other) {
        const platform::Rect b = signs(*other);
        if (a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom) covered += text.text + '/' + other->text + ' ';
      }
    }
    EXPECT_EQ(covered, "") << storey;
  }
}

}  // namespace
