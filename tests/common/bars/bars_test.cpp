#include "common/bars/bars.h"

#include <gtest/gtest.h>

#include "common/bars/bar_zones.h"
#include "common/members/bar_sizes.h"

namespace takeoff {

TEST(BarRows, CountAtAPitch) {
  const struct {
    Mm length, pitch;
    int hoops, zone, stirrups, wall, spaces, uprights;
  } cases[] = {
      {3000, 200, 16, 16, 15, 16, 15, 15}, {3019, 200, 16, 16, 16, 17, 16, 15}, {3020, 200, 17, 17, 16, 17, 16, 15},
      {3100, 200, 17, 17, 16, 17, 16, 16}, {150, 200, 2, 0, 1, 0, 0, 1},        {0, 200, 1, 0, 0, 0, 0, 0},
      {3000, 0, 0, 0, 0, 0, 0, 0},         {-500, 200, 0, 0, 0, 0, 0, 0},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.length);
    EXPECT_EQ(CountAtPitch(c.length, c.pitch, kHoops), c.hoops);
    EXPECT_EQ(CountAtPitch(c.length, c.pitch, kZoneBars), c.zone);
    EXPECT_EQ(CountAtPitch(c.length, c.pitch, kStirrups), c.stirrups);
    EXPECT_EQ(CountAtPitch(c.length, c.pitch, kWallBars), c.wall);
    EXPECT_EQ(CountAtPitch(c.length, c.pitch, kWallSpaces), c.spaces);
    EXPECT_EQ(CountAtPitch(c.length, c.pitch, kFootingUprights), c.uprights);
  }
  const BarTurn turn = LaidInTurn(9, OddBar::Second);
  EXPECT_EQ(turn.first, 4);
  EXPECT_EQ(turn.second, 5);
}

static BarPart Bars(int code, int members, Mm length, int perMember, int position = 0) {
  BarPart bar;
  bar.code = code;
  bar.members = members;
  bar.length = length;
  bar.perMember = perMember;
  bar.positionCode = position;
  bar.metres = BarMetres(bar, StockRule::PerBar, 0);
  return bar;
}

TEST(BarRows, MetresCountStockLengthsFromASizeOn) {
  const struct {
    int code, members;
    Mm length;
    int perMember;
    StockRule rule;
    int stock;
    double metres;
  } cases[] = {
      {5, 4, 4420, 4, StockRule::PerBar, 0, 70.72},   {5, 4, 4420, 4, StockRule::PerBar, 5, 72.0},
      {5, 4, 4420, 4, StockRule::PerBar, 6, 70.72},   {5, 4, 4420, 4, StockRule::OnTotal, 5, 71.0},
      {1, 1, 2204, 3, StockRule::OnTotal, 0, 6.61},   {65536 + 102, 1, 2100, 1, StockRule::PerBar, 3, 2.1},  // a spiral of size 2
      {5, -4, 4420, 4, StockRule::PerBar, 5, -70.72}, {21, 1, 2100, 1, StockRule::PerBar, 9, 2.5},
  };
  for (const auto& c : cases) EXPECT_EQ(BarMetres(Bars(c.code, c.members, c.length, c.perMember), c.rule, c.stock), c.metres);
}

TEST(BarRows, SplicesAreLapsOrWelds) {
  EXPECT_EQ(TotalLap(2, 800, LapRounding::UpToTen), 1600);
  EXPECT_EQ(TotalLap(2, 805, LapRounding::UpToTen), 1610);
  EXPECT_EQ(TotalLap(1.5, 401, LapRounding::UpToTen), 610);
  EXPECT_EQ(TotalLap(1.5, 403, LapRounding::Cut), 604);
  EXPECT_EQ(TotalLap(1.5, 403, LapRounding::Nearest), 605);
  EXPECT_EQ(TotalLap(1.5, 403, LapRounding::NearestTen), 600);

  BarPart bar = Bars(5, 3, 6000, 4);
  AddSplices(bar, 1.5, true, 400, LapRounding::Cut);
  EXPECT_EQ(bar.welds, 36);
  EXPECT_EQ(bar.lap, 0);
}

TEST(BarRows, EqualRowsBecomeOne) {
  std::vector<BarPart> bars{Bars(3, 1, 900, 7),     Bars(3, 2, 1500, 4, 5), Bars(0, 0, 0, 0),      Bars(3, 2, 1500, 4, 9),
                            Bars(3, 2, 1500, 2, 6), Bars(4, 2, 1500, 4, 9), Bars(3, 2, 1500, 1, 6)};
  MergeBarRows(bars, 1, 0);
  ASSERT_EQ(bars.size(), 4u);
  EXPECT_EQ(bars[1].positionCode, 101);
  EXPECT_EQ(bars[1].perMember, 8);
  EXPECT_EQ(bars[1].metres, 24.0);
  EXPECT_EQ(bars[2].perMember, 3);  // 6 and 6; 6 and 9 stay apart

  std::vector<BarPart> trailing{Bars(3, 1, 900, 7), Bars(3, 1, 900, 2), Bars(3, 1, 900, 1)};
  MergeTrailingBarRows(trailing);
  ASSERT_EQ(trailing.size(), 1u);
  EXPECT_EQ(trailing[0].metres, 9.0);
}

TEST(BarZones, BarsRunAsFarAsTheyCan) {
  const struct {
    int start, centre, end, openStart, openEnd;
    std::array<int, kBarRuns> runs;  // from 1
  } cases[] = {
      {4, 4, 4, 0, 0, {0, 0, 0, 0, 4}},                                   // through, anchored at both ends
      {4, 2, 4, 0, 0, {0, 0, 0, 0, 2, 0, 2, 0, 0, 0, 2}},                 //
      {4, 4, 4, 3, 0, {0, 0, 0, 3, 1}},                                   //
      {8, 4, 8, 0, 8, {0, 0, 4, 0, 0, 0, 4, 0, 0, 4}},                    //
      {8, 8, 4, 8, 0, {0, 0, 0, 4, 0, 0, 0, 0, 0, 0, 0, 0, 4}},           //
      {4, 8, 8, 8, 0, {0, 0, 0, 4, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 4}},  //
      {0, 0, 0, 9, 9, {}},                                                //
  };
  for (const auto& c : cases)
    EXPECT_EQ(SplitBarRuns(c.start, c.centre, c.end, c.openStart, c.openEnd), c.runs) << c.start << c.centre << c.end;

  const ZoneEnd a{300, 700, 310, 710, 40, 50}, b{301, 701, 311, 711, 41, 51};
  const auto runs = RunLengths(6000, 1500, 3000, 1500, a, b);
  EXPECT_EQ(runs[kThroughOpenEnd].end1 + runs[kThroughOpenEnd].end2, 700 + 301);
  EXPECT_EQ(runs[kStartCentreAnchored].length, 4500);
  EXPECT_EQ(runs[kCentreEndOpen].end1 + runs[kCentreEndOpen].end2, 311 + 41);
}

TEST(BarSizes, FollowTheMember) {
  EstimationSpec spec{};
  const struct {
    int setting, mainBar, products, size;
  } cases[] = {{0, 25, 0, 22}, {0, 13, 0, 10},  {0, 10, 0, 10},  {0, 17, 0, 10},  {1, 25, 0, 25},
               {3, 25, 0, 13}, {13, 25, 5, 51}, {13, 25, 6, 41}, {14, 25, 0, 10}, {-1, 25, 0, 10}};
  for (const auto& c : cases) {
    spec.buildoutBar[0] = c.setting;
    spec.highStrengthCount[0] = c.products;
    EXPECT_EQ(BuildoutMainBarSize(spec, BuildoutBars::Columns, c.mainBar), c.size) << c.setting;
  }

  EXPECT_EQ(NextLargerSize(22), 25);
  EXPECT_EQ(NextLargerSize(51), 0);
  EXPECT_EQ(ColumnHoop(1).position, 32);
  EXPECT_EQ(ColumnHoop(18).barKind, 1);
  EXPECT_TRUE(ColumnHoop(20).countsPieces);
  EXPECT_EQ(ColumnHoop(21).position, 0);

  EXPECT_TRUE(BarRunsOn({6, 50, 0}, 650, 100));
  EXPECT_FALSE(BarRunsOn({6, 50, 0}, 649, 100));
  EXPECT_TRUE(BarRunsOn({6, 50, 100}, 0, -100));  // either limit allows it
  EXPECT_TRUE(BarRunsOn({0, 0, 0}, 600, 0));
  EXPECT_FALSE(BarRunsOn({0, 0, 0}, 600, 5));
}

}  // namespace takeoff
