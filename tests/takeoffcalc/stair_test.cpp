#include "takeoffcalc/slab/stair_step.h"

#include <bit>
#include <cstring>

#include "common/records/single_items.h"
#include "tests/common/rule_word.h"
#include "tests/takeoffcalc/damage.h"

namespace {

using Rows = std::vector<std::string>;

// Sets the words from a field on
void Fill(StairRecord& stair, const void* from, std::initializer_list<int> words) {
  auto at = static_cast<std::size_t>(static_cast<const char*>(from) - reinterpret_cast<const char*>(&stair));
  auto bytes = std::bit_cast<std::array<std::byte, sizeof stair>>(stair);
  for (const int word : words) std::memcpy(&bytes[at], &word, sizeof word), at += sizeof word;
  stair = std::bit_cast<StairRecord>(bytes);
}

StairRecord Stair() {
  StairRecord stair = {};
  stair.symbol.set("K1");
  stair.construction = 11;
  stair.tallyGroups = 1515;
  stair.firstStorey = stair.lastStorey = 2;
  return stair;
}

class StairTest : public testing::Test {
 protected:
  void Run(const StairRecord& stair, bool formulas = true) { Run(project, stair, formulas); }
  static void Run(const FrameProject& project, const StairRecord& stair, bool formulas = true) {
    project.Put("Q-K.DAT", 1, stair);
    project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.nextStair = 2; });
    project.StartRun({TakeoffOptions::KindPending + 8}, formulas);
    engine::TakeoffEngineState e;
    e.folder = project.folder;
    stairs::TakeoffStairs(e);
  }
  platform::Bench bench;
  FrameProject project;
};

}  // namespace

TEST_F(StairTest, FlightsAreMeasuredAlongTheirSteps) {
  const struct {
    const char* what;
    int construction, code;
    Rows rows, concrete, formwork;
  } cases[] = {
      {"an inclined slab",
       10,
       1001,
       {"K1|1,1,1200,3081,223=0.82|1,1,1200,3081=3.70|", "||2,1,1200,1800=2.16|", "||3,1,1200,2250=2.70|", "||4,2,3081,223=1.37|"},
       {"H 3.081=√{(10x0.250)^+(10x0.180)^}", "L 0.223=0.150+0.250x0.180/2/√(0.250^+0.180^)"},
       {"H 1.800=0.180x10", "W 3.081=√{(10x0.250)^+(10x0.180)^}"}},
      {"a folded plate",
       20,
       1001,
       {"K1|1,1,1200,4300,150=0.77|1,1,1200,4300=5.16|", "||2,1,1200,1800=2.16|", "||3,1,1200,2250=2.70|", "||4,2,4300,150=1.29|"},
       {"H 4.300=(0.250+0.180)x10"},
       {"H 1.800=0.180x10", "W 4.300=(0.250+0.180)x10"}},
      {"around a quarter circle",
       10,
       3301,
       {"K1|1,1,849,2240,203=0.39|1,1,849,2240=1.90|", "||2,1,1200,1800=2.16|", "||3,1,0,0=1.13|", "||4,2,2606,203=1.06|"},
       {"W 0.849=1.200/√2", "H 2.240=√{1.334^+(10x0.180)^}", "     ! 1.334=2x3.1416x0.849/4",
        "L 0.203=0.150+0.133x0.180/2/√(0.133^+0.180^)", "     ! 0.133=1.334/10"},
       {"H 1.800=0.180x10", " 1.13=3.1416x1.200^/4", "W 2.606=√{1.885^+(10x0.180)^}", "     ! 1.885=2x3.1416x1.200/4"}},
      {"folded, on four legs",
       20,
       3202,
       {"K1|1,2,849,5200,150=1.32|1,2,0,0=10.08|", "||2,2,1200,1800=4.32|", "||3,2,1200,2400=5.76|", "||4,4,6600,150=3.96|"},
       {"W 0.849=1.200/√2", "H 5.200=(0.340+0.180)x10   ! 0.340=4x0.849/10"},
       {"10.08=(1.200x1.800+1.200x2.400)x2", "H 1.800=0.180x10", "W 6.600=4.800+1.800   ! 4.800=4x1.200"}},
      {"an unknown turn", 10, 3501, {}, {}, {}},
      {"none", 10, 0, {}, {}, {}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    StairRecord stair = Stair();
    stair.construction = c.construction;
    stair.flightCode[0] = c.code;
    Fill(stair, &stair.flight[0], {10, 150, 1200, 180, 250});
    stair.formwork[0] = 0x12344;
    Run(stair);
    EXPECT_EQ(project.Rows(), c.rows);
    EXPECT_EQ(project.Formulas(0), c.concrete);
    EXPECT_EQ(project.Formulas(1), c.formwork);
  }
}

TEST_F(StairTest, BarsOfFlightsFollowTheWalls) {
  project.Spec([](EstimationSpec& spec) {
    StairRules& rules = spec.stair;
    int length = 0;  // 100, 200 ... 1500
    for (LengthSpec* rule : {&rules.inWall[0], &rules.inWall[1], &rules.atTip[0], &rules.atTip[1], &rules.diagonal, &rules.main[0],
                             &rules.main[1], &rules.across[0], &rules.across[1], &rules.extra, &rules.zigzag, &rules.wallDiagonal,
                             &rules.landing[0], &rules.landing[1], &rules.lap})
      *rule = Millimetres(length += 100);
    for (const int i : {0, 1}) rules.inWallAdded[i] = rules.mainAdded[i] = 30;
  });
  const struct {
    const char* what;
    int code, flags, construction;
    std::initializer_list<int> bars, pitches;
    Rows rows;
  } cases[] = {
      {"between a wall and a free tip",
       1001,
       01001,
       10,
       {113, 210, 1613, 200},
       {},
       {"2:1*10*(1200+130+300+0)=16.30 27/2 w0", "1:1*20*(1200+230+400+0)=36.60 28/2 w0", "3:1*4*(3081+0+500+0)=14.32 10/19 w0",
        "2:1*3*(3081+0+500+0)=10.74 10/19 w0", "1:1*7*(4300+0+1100+0)=37.80 23/20 w0", "2:1*2*(3081+0+1200+0)=8.56 24/19 w0",
        "2:1*10*(900+0+0+0)=9.00 25/92 w0"}},
      {"between two walls",
       1001,
       01111,
       20,
       {113, 110, 1300, 200},
       {},
       {"2:1*10*(1200+130+130+0)=14.60 27/4 w0", "1:1*10*(1200+230+230+0)=16.60 28/4 w0", "2:1*7*(4300+500+500+0)=37.10 10/20 w0",
        "1:1*7*(4300+1100+1100+1500)=56.00 23/20 w0", "2:1*2*(3081+1200+1200+0)=10.96 24/19 w0", "2:1*10*(900+0+0+0)=9.00 25/92 w0"}},
      {"a slab",
       2001,
       01010,
       10,
       {1300, 1310, 0, 0, 1000, 1000},
       {200, 200, 0, 0, 250, 250},
       {"2:1*7*(4000+630+0+0)=32.41 1/2 w0", "2:1*3*(4000+730+0+0)=14.19 2/2 w0", "1:1*4*(4000+730+0+0)=18.92 2/2 w0",
        "1:1*14*(1200+0+800+0)=28.00 49/3 w0", "1:1*14*(1200+0+900+0)=29.40 50/3 w0", "1:1*10*(1200+800+0+0)=20.00 17/2 w0"}},
      {"a slab with other bars at its ends",
       2101,
       00011,
       10,
       {1300, 1000, 1000, 1000, 1013},  // each of two diameters in turn is counted by itself here
       {200, 200, 400, 200, 200},
       {"2:1*14*(1000+630+1000+0)=36.82 16/102 w0", "1:1*4*(2000+1000+1000+0)=16.00 1/8 w0", "1:1*7*(4000+730+730+0)=38.22 2/4 w0",
        "1:1*9*(1200+0+0+0)=10.80 49/1 w0", "2:1*9*(1200+0+0+0)=10.80 49/1 w0", "1:1*10*(1200+0+0+0)=12.00 17/1 w0"}},
      {"with some that bend down",
       2201,
       0,
       10,
       {1310, 1300, 1300, 1310},
       {200, 200, 200, 200},
       {"2:1*3*(4000+0+0+0)=12.00 1/1 w0", "2:1*5*(4000+0+0+0)=20.00 2/1 w0", "1:1*2*(4223+0+0+0)=8.45 15/28 w0",
        "1:1*10*(1200+0+0+0)=12.00 17/1 w0"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    StairRecord stair = Stair();
    stair.construction = c.construction;
    stair.flightCode[0] = c.code;
    stair.endFlags[0] = c.flags;
    Fill(stair, &stair.flight[0], {10, 150, 1200, 180, 250});
    if (c.code > 2000) Fill(stair, &stair.flight[1], {0, 500, 419});  // level parts at its ends: 4 m in all
    Fill(stair, &stair.flightBars[0], c.bars);
    Fill(stair, &stair.flightBars[1], c.pitches);
    Fill(stair, &stair.receivingBars, {110, 10200, 213, 113, 900});
    Run(stair);
    const Rows rows = project.Rows();
    for (std::size_t i = 0; i < c.rows.size(); ++i) EXPECT_EQ(rows[i].substr(rows[i].rfind('|') + 1), c.rows[i]);
    EXPECT_EQ(project.Formulas(2), Rows{"D10  4.300=(0.250+0.180)x10"});
  }
}

TEST_F(StairTest, LandingsAndHandrailsHaveTheirOwnGroups) {
  StairRecord stair = Stair();
  stair.tallyGroups = 1503;
  stair.handrailTallyGroup = 7;
  stair.landingCode[0] = 102;
  stair.landingCode[1] = 2001;
  Fill(stair, &stair.landing[0], {200, 1500, 2800});
  Fill(stair, &stair.landing[1], {200, 4000, 1000});
  stair.formwork[2] = stair.formwork[3] = 0x11110;
  Fill(stair, &stair.landingMainBars, {1300, 1000, 1000, 1013, 200, 200, 250, 250});
  Fill(stair, &stair.extraBars, {1013, 0, 210, 1500, 0, 800});
  Fill(stair, &stair.handrailWall[0], {1002, 150, 1100, 3000, 0, 0, 13200, 10250, 213, 113, 102});
  Run(stair);
  EXPECT_EQ(
      project.Rows(),
      (Rows{"|||2:1*10*(1500+0+0+0)=15.00 40/0 w0", "ｵﾄﾞﾘﾊﾞ|1,2,1500,2800,200=1.68|1,2,1500,2800=8.40|1:2*7*(2800+0+0+0)=39.20 1/1 w0",
            "||1,2,200,2800=1.12|1:2*3*(2800+0+0+0)=16.80 2/1 w0", "||1,2,200,1500=0.60|2:2*4*(2800+0+0+0)=22.40 2/1 w0",
            "||1,2,200,2800=1.12|2:2*15*(1500+0+0+0)=45.00 1/1 w0", "|||1:2*15*(1500+0+0+0)=45.00 2/1 w0",
            "|1,1,0,0,0=0.56|1,1,0,0=2.78|1:1*17*(695+0+0+0)=11.82 1/1 w0", "||1,1,200,4625=0.93|1:1*8*(695+0+0+0)=5.56 2/1 w0",
            "|||2:1*9*(695+0+0+0)=6.26 2/1 w0", "|||2:1*5*(4000+0+0+0)=20.00 1/1 w0", "|||1:1*5*(4000+0+0+0)=20.00 2/1 w0",
            "ﾃｽﾘ|1,2,3000,1100,150=0.99|1,4,3000,1100=13.20|2:2*16*(1100+400+0+0)=48.00 31/92 w0",
            "||1,2,1100,150=0.33|1:2*6*(3000+0+0+0)=36.00 32/93 w0", "|||2:1*2*(1100+400+0+0)=3.00 36/21 w0",
            "|||2:2*1*(3000+0+0+0)=6.00 37/14 w0"}));
  EXPECT_EQ(project.Formulas(0), (Rows{" 0.56={2.500x(4.625-4.000)+4.000x1.000}/2x0.200", "     ! 2.500=(1.000^+4.000^/4)/(2x1.000)",
                                       "     ! 4.625=2x3.1416x2.500x106/360", "     ! 106=180-2xarcsin{(2.500-1.000)/2.500}"}));
  EXPECT_EQ(project.Formulas(1), Rows{" 2.78={2.500x(4.625-4.000)+4.000x1.000}/2"});
  EXPECT_EQ(project.Formulas(2), Rows{"Y' 0.695={2.500x(4.625-4.000)+4.000x1.000}/2/4.000"});
  EXPECT_EQ(
      project.Lines(),
      "115 202, 0 0, 0 0, 200 1, 600 0, 300 1, 0 0, 103 202, 0 0, 200 2, 200 3, 200 4, 200 5, 200 6, 0 0, 200 7, 200 8, 200 9, 200 10, "
      "200 11, 0 0, 400 1, 400 2, 400 3, 400 4, 600 0, 300 2, 0 0, 107 202, 0 0, 200 12, 200 13, 200 14, 200 15, 600 0, 300 3, ");
}

TEST_F(StairTest, HandrailsFollowTheirStairs) {
  const struct {
    const char* what;
    std::initializer_list<int> wall;
    Rows rows, formulas;
  } cases[] = {
      {"sloped",
       {2001, 150, 1100, 4000, 3000, 0, 0, 10250, 0, 0, 100},
       {"ﾃｽﾘ|1,1,4000,1100,150=0.66|1,2,4000,1100=8.80|1:1*6*(5000+0+0+0)=30.00 32/93 w0"},
       {}},
      {"stepped",
       {3003, 150, 1100, 3000, 1500, 600, 13200, 10250, 0, 210, 100},
       {"ﾃｽﾘ|1,1,3000,1100,150=0.50|1,2,3000,1100=6.60|2:1*16*(1100+400+0+0)=24.00 31/92 w0",
        "|1,2,2450,1100,150=0.81|1,4,2450,1100=10.78|2:2*14*(1100+400+0+0)=42.00 31/92 w0",
        "|1,2,0,0,0=0.05|1,4,0,0=0.72|2:2*4*(300+0+0+0)=2.40 31/92 w0", "||1,2,600,150=0.18|1:1*6*(3354+0+0+0)=20.12 32/93 w0",
        "|||1:2*6*(2739+0+0+0)=32.87 32/93 w0", "|||1:2*4*(300+0+0+0)=2.40 32/93 w0", "|||1:1*2*(3354+0+0+0)=6.71 37/14 w0",
        "|||1:2*2*(2739+0+0+0)=10.96 37/14 w0"},
       {" 0.05=0.600x0.600x0.150/2x2"}},
      {"stepped by whole millimetres",
       {3002, 150, 1100, 4000, 580, 290, 0, 0, 0, 0, 100},
       {"ﾃｽﾘ|1,1,4000,1100,150=0.66|1,2,4000,1100=8.80|", "|1,1,2104,1100,150=0.35|1,2,2104,1100=4.63|", "|1,1,0,0,0=0.02|1,2,0,0=0.29|",
        "||1,1,290,150=0.04|"},
       {" 0.02=0.290x1.000x0.150/2"}},
      {"an arc",
       {4001, 150, 1100, 4000, 1000, 0, 0, 10250, 0, 0, 100},
       {"ﾃｽﾘ|1,1,4636,1100,150=0.76|1,2,4636,1100=10.20|1:1*6*(4636+0+0+0)=27.82 32/98 w0"},
       {}},
      {"more than half a circle",
       {4001, 150, 1100, 2000, 2000, 0, 0, 0, 0, 0, 100},
       {"ﾃｽﾘ|1,1,5536,1100,150=0.91|1,2,5536,1100=12.18|"},
       {}},
      {"an arc without a rise", {4001, 150, 1100, 4000, 0, 0, 0, 0, 0, 0, 100}, {"ﾃｽﾘ|1,1,4000,1100,150=0.66|1,2,4000,1100=8.80|"}, {}},
      {"half a circle",
       {5001, 150, 1100, 2000, 1500, 0, 0, 10250, 0, 0, 100},
       {"ﾃｽﾘ|1,1,3141,1100,150=0.52|1,2,3141,1100=6.91|1:1*6*(3481+0+0+0)=20.89 32/98 w0"},
       {"W 3.141=2.000x3.1416/2"}},
      {"steps without a rise", {3001, 150, 1100, 3000, 0, 600, 0, 0, 0, 0, 100}, {}, {}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    StairRecord stair = Stair();
    Fill(stair, &stair.handrailWall[0], c.wall);
    Run(stair);
    EXPECT_EQ(project.Rows(), c.rows);
    EXPECT_EQ(project.Formulas(0), c.formulas);
  }
}

TEST_F(StairTest, StoreysOfEqualStrengthAreTakenTogether) {
  FrameProject tall(7);
  tall.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) {
    plan.concreteName[0].set("Fc21");
    plan.concreteName[1].set("Fc24");
    for (int storey = 0; storey < 8; ++storey) plan.concrete[storey] = storey < 4 ? 1 : 2;
  });
  const struct {
    const char* what;
    int firstStorey, lastStorey, flightGroup, from, to;
    bool onlyFormwork;
    const char* lines;
  } cases[] = {
      {"in two strengths", 3, 6, 15, 1, 8, false,
       "115 304, 0 0, 200 1, 0 0, 0 0, 0 0, 600 0, 300 1, 0 0, 115 506, 0 0, 200 2, 0 0, 0 0, 0 0, 600 0, 300 2, "},
      {"from a later storey on", 3, 6, 15, 6, 8, false, "115 606, 0 0, 200 1, 0 0, 0 0, 0 0, 600 0, 300 1, "},
      {"outside", 3, 6, 15, 7, 8, false, ""},
      {"without a group", 3, 6, 0, 1, 8, false, ""},
      {"above the roof", 3, 9, 15, 1, 8, false, ""},
      {"from above to below", 6, 3, 15, 1, 8, false, ""},
      {"formwork knows no strength", 3, 6, 15, 1, 8, true, "115 306, 0 0, 200 1, 0 0, 0 0, 0 0, 600 0, 300 1, "},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    StairRecord stair = Stair();
    stair.firstStorey = c.firstStorey;
    stair.lastStorey = c.lastStorey;
    stair.tallyGroups = c.flightGroup * 100;
    stair.flightCode[0] = 1001;
    stair.formwork[0] = 0x10000;
    Fill(stair, &stair.flight[0], {10, 150, 1200, 180, 250});
    tall.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
      options.word[TakeoffOptions::FirstStorey] = c.from;
      options.word[TakeoffOptions::LastStorey] = c.to;
      options.word[TakeoffOptions::TakeConcrete] = options.word[TakeoffOptions::TakeBars] = !c.onlyFormwork;
    });
    Run(tall, stair, false);
    EXPECT_EQ(tall.Lines(), c.lines);
  }
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(StairTest, DamagedRecordsDoNoHarm) {
  Damage damage(7);
  for (int round = 0; round < 200; ++round) {
    SCOPED_TRACE(round);
    Run(damage(Stair(),
               [&](StairRecord& stair) {
                 stair.tallyGroups = 1503;
                 stair.firstStorey = stair.lastStorey = 2;
                 const int kinds[] = {1, 2, 3}, walls[] = {1, 2, 3, 4, 5, 6};
                 stair.flightCode[0] = kinds[round % 3] * 1000 + round % 5 * 100 + 2;
                 stair.landingCode[0] = round % 2 ? 2002 : 102;
                 stair.handrailWall[0].kindAndCount = walls[round % 6] * 1000 + 2;
               }),
        round % 2 == 0);
    bench.Boxes();
  }
}
