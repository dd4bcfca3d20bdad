// The wall dialog on a line of three bays between columns of 600; the storey is 3500 high and has no beams
#include "planedit/dialogs/walls/wall_dialog.h"
#include "tests/planedit/walls/wall_project.h"

using namespace wall_dialog;

namespace {

enum Section { kPlain = 1, kDouble, kBlock, kWallType };

class WallDialog : public WallProject {
 protected:
  WallDialog() {
    project.Clear(kBeamFile, 2);
    project.Clear(kSlabFile, 2);
    for (const int x : {2400, 3600}) project.Place(kColumnFile, 2, ColumnAt(x, 0));
    WallSectionRecord section = SectionWithOpeningBars();
    const auto add = [&](Section number, const char* name, int type) {
      section.name.set(name);
      section.typeCode = type;
      section.bearing = number == kWallType;
      project.Register(kSectionFiles[7], section, number);
    };
    section.openingVerticalBars = 216;
    add(kDouble, "W2", 2);
    add(kBlock, "CB15", 11);
    add(kWallType, "WALLTYPE", 2);
    project.Spec([](EstimationSpec& spec) { spec.wall.crossing.single[WallRules::kTee] = 213, spec.wall.endBarsInPlace = 1; });
    StartWithWalls();
  }
  void Open(plan::Segment line = {{0, 0}, {18000, 0}}) {
    if (dialog) dialog->Close(), bench.Pass(0);
    editor->State().picked = {2, {line.a, line.b}};
    dialog = &editor->Open(std::make_unique<Cad_17>(*editor));
    bench.Pass(0);
    bench.Boxes(), bench.Beeps();
  }
  void OpenEmpty() {
    editor->Engine().Clear(plan::kWalls);
    Open();
  }
  std::string Openings(int wall = 1) {
    std::string text;
    for (int n = 0; n < kWallOpenings; ++n) {
      const WallOpening at = OpeningAt(Walls()[wall - 1], n);
      if (at.width == 0) continue;
      text += Format("%d:%d %dx%d@%d,%d %d/%d/%d%s;", n + 1, at.fitting, at.width, at.height, at.x, at.y, at.verticalBars,
                     at.horizontalBars, at.diagonalBars, at.runsThrough ? " through" : "");
    }
    return text;
  }
  ui::Dialog* dialog = nullptr;
};

TEST_F(WallDialog, WrongEntriesAreRefusedWhereTheyStand) {
  const struct {
    const char* keys;
    int focus;
    const char* box = "";
  } cases[] = {
      {"0\n", kDivision},
      {"4\n", kDivision},
      {"[F2]1\n", kDivision},
      {"1\n\n", kSection},
      {"1\n5\n", kSection},
      {"1\n1\n[F10]1\n4\n", kSection, "注　意！: 壁式の壁から、一般の壁に変更することは出来ません。\n\nクリア後に再入力して下さい。\n"},
      {"1\n1\n[Shift+↑]50001\n", kHeight},
      {"1\n1\n[Shift+↑][Shift+↑]0\n", kWidth},
      {"1\n1\n[Shift+↑][Shift+↑][Shift+↑][Shift+Tab][Shift+Tab]100000\n", kLevel, "ERROR !: レベルの移動量は、５桁までです。\n"},
      {"1\n1\n[Shift+↑][Shift+↑][Shift+↑][Shift+Tab][Shift+Tab]-3500\n", kLevel},
      {"1\n1\n-1\n", kEndVertical},
      {"1\n1\n2\n14\n", kEndVertical + 1},
      {"1\n1\n2\n13\n2\n13\n", kSecondEndVertical + 1, "ERORR !: 同じ径は、まとめて入力して下さい。\n"},
      {"1\n1\n[Ctrl+Tab]9\n", kFitting.first},
      {"1\n1\n[Ctrl+Tab]4\n", kFitting.first},  // a further part
      {"1\n1\n[Ctrl+Tab]6\n", kFitting.first},  // without a height
      {"1\n1\n[Ctrl+Tab]8\n", kFitting.first},  // without its further part
      {"1\n1\n[Shift+↑][Shift+↑]1799\n\n[Ctrl+Tab]1\n", kFitting.first, "ERROR !: 壁に建具が収まりません。\n"},
      {"1\n1\n[Shift+↑]799\n[Ctrl+Tab]5\n", kFitting.first, "ERROR !: 壁に建具が収まりません。\n"},
      {"1\n1\n[Ctrl+Tab]0\n5401\n", kOpeningWidth.first},
      {"1\n1\n[Ctrl+Tab]0\n500\n[F10]", kOpeningHeight.first},  // it has no height yet
      {"1\n1\n[Shift+↑]40000\n[Ctrl+Tab]0\n100\n32768\n", kOpeningHeight.first},
      {"1\n1\n[Ctrl+Tab]2\n\n\n99\n", OpeningCount(0, 0) + kRows},
      {"1\n1\n[Ctrl+Tab]\n\n\n13\n0\n", DowelId(0, kDowelSpacing)},
      {"1\n1\n[Ctrl+Tab]\n[Ctrl+Tab]\n\n\n\n10000\n", kExtraVertical},
      {"1\n1\n[Ctrl+Shift+Tab]13\n", kFirstFace},
      {"1\n1\n[Ctrl+Shift+Tab]12\n", kSecondFace, "注　意 !: 先に型枠の名称を登録して下さい。\n"},
      {"1\n1\n[Tab][Tab][Tab]\n\n\n\n32001\n", kAdjustVertical},
  };
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) { building.formworkName[11].set(""); });
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    OpenEmpty();
    Keys(c.keys);
    EXPECT_EQ(bench.Beeps(), 1);
    EXPECT_EQ(bench.Boxes(), c.box);
    EXPECT_EQ(dialog->Focused(), c.focus);
  }
}

TEST_F(WallDialog, OpeningsArePlacedAndGetTheirBars) {
  const struct {
    const char *keys, *openings;
  } cases[] = {
      {"2\n\n", "1:2 900x2000@0,0 113/113/110;"},
      {"2\n→→[Shift+→][Shift+↑]↓\n", "1:2 900x2000@1200,900 213/213/410;"},
      {"2\n0→[Tab]↑\n", "1:2 900x2000@4500,1500 113/113/110;"},
      {"2\n1000→", "1:2 900x2000@1000,0 213/113/210;"},  // registered while it is moved
      {"2", "1:2 900x2000@0,0 113/113/110;"},            // or while it is typed
      {"2\n→\n3\n[Shift+↓][Shift+↑]\n→", "1:2 900x2000@200,0 213/113/210;"},
      {"2\n1000→[Shift+Tab]", "1:2 900x2000@0,0 0/0/0;"},
      {"5\n\n\n\n\n\n1\n99\n", "1:5 800x800@0,1000 113/213/199;"},
      {"2\n→\n3\n[Shift+↓][Shift+↑]\n\n", "1:2 900x2000@100,0 313/113/210;"},   // not moved: it keeps them
      {"2\n→\n3\n[Shift+↓][Shift+↑]\n→\n", "1:2 900x2000@200,0 213/113/210;"},  // moved
      {"2\n→\n[Shift+↓][Shift+↑]1\n\n", "1:1 1800x1200@0,900 113/213/210;"},
      {"2\n→\n[Ctrl+Shift+Tab]2\n", "1:2 900x2000@100,0 416/113/210;"},  // another section
      {"3\n[F1]\n", "1:-3 1800x2000@1800,0 113/113/110;"},
      {"[F1]3\n[F1]1000←\n", "1:-3 1800x2000@2800,0 213/113/210;"},  // seen from behind
      {"2\n[F1]→\n", "1:2 900x2000@100,0 213/113/210;"},
      {"[Ctrl+Shift+Tab][Shift+↓][Shift+↓]2700\n[Ctrl+Tab]7\n\n", "1:7 600x1200@0,1500 113/113/110;"},
      {"2\n0→\n[Ctrl+Shift+Tab][Shift+↓]3000\n", "1:2 900x2000@2100,0 113/113/110;"},
      {"2\n\n[Shift+↓]1\n→\n[Shift+↓]5\n\n[Shift+↑][F7]", "1:2 900x2000@0,0 113/113/110;2:5 800x800@0,1000 113/213/210;"},
      {"2\n\n[Shift+↓]5\n\n[Shift+↑]0\n", "1:5 800x800@0,1000 113/213/210;"},  // the first row was left without a size
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    OpenEmpty();
    Keys(Format("1\n1\n[Ctrl+Tab]%s[F10]", c.keys));
    ASSERT_EQ(Walls().used, 1);
    EXPECT_EQ(Openings(), c.openings);
    EXPECT_EQ(bench.Beeps(), 0);
  }
}

TEST_F(WallDialog, TenOpeningsAreEnteredWithTheElevationFollowingEachKey) {
  const auto picture = [&] {
    std::string drawn;
    for (const platform::Drawn& thing : bench.Paint(dialog->Handle())) drawn += Format("%d,%d ", thing.from.x, thing.from.y);
    return drawn;
  };
  Open({{0, 0}, {6000, 0}});
  Keys("1\n2\n[Ctrl+Tab]");
  std::string expected;
  for (int row = 0; row < kRows; ++row) {
    Keys("0\n400\n");
    for (const std::string& step : {std::string("600\n"), Format("%d→", 100 + 520 * row), Format("%d↑", 200 + 250 * row)}) {
      const std::string before = picture();
      Keys(step);
      EXPECT_NE(picture(), before);
    }
    EXPECT_EQ(Number(dialog->Text(kOpeningWidth.first + row)), 100 + 520 * row);
    Keys("\n\n\n\n\n\n\n");
    expected += Format("%d:0 400x600@%d,%d 416/213/410;", row + 1, 100 + 520 * row, 200 + 250 * row);
  }
  EXPECT_EQ(dialog->Focused(), kThroughVertical);
  Keys("[F10]1\n\n[Ctrl+Tab]\n\n\n");
  EXPECT_EQ(Openings(), expected);
}

TEST_F(WallDialog, EntriesReachTheirWords) {
  const struct {
    const char* keys;
    std::map<int, int> words;
  } cases[] = {
      {"2\n2\n13\n1\n16\n↓\n3\n10\n↓\n[F10]", {{10, 116 << 16 | 213}, {92, 1}, {11, 310}, {66, 2}, {71, 213}}},
      {"1\n2\n13\n[Shift+↑]4\n[F10]", {{10, 413}}},
      {"1\n2\n[F10]13\n[F10]", {{10, 213}}},  // not before they have a diameter
      {"1\n[Shift+↓][Shift+↓][Shift+↓]\n2\n13\n1\n16\n[F10]", {{67, 213}, {70, 116}}},
      {"1\n[Ctrl+Tab]\n2\n13\n4\n16\n10\n\n600\n13\n[Ctrl+↑]3\n700\n16\n[Ctrl+↓]150\n800\n[F10]",
       {{63, 213}, {57, 416}, {73, 10}, {74, 600 << 16 | 200}, {75, 1 << 16 | 13}, {76, 700 << 16 | 3}, {89, 1 << 16 | 16}}},
      {"1\n[Ctrl+Tab]\n[Ctrl+Tab][Space]\n[Space]\n-50\n200\n2\n\n1\n\n\n0\n",
       {{62, 0x209}, {52, 0xFFCE}, {53, 200}, {9, 0x21100}, {88, 0}}},
      {"1\n[Shift+↑][Shift+↑]5000\n3000\n[F10]", {{3, 1060}, {5, 1000}, {6, 600}, {7, 0}, {65, 3}}},
      {"1\n[Shift+↑][Shift+↑]5400\n\n[Shift+Tab][Shift+↓][Shift+↓]\n[F10]", {{65, 0}, {87, 2}}},
      {"1\n[Shift+↑][Shift+↑][Shift+↑][Shift+Tab][Shift+Tab]-500\n\n[F10]", {{6, 600}, {7, -100}, {62, 0x24B}, {65, 6}, {91, 2}}},
      {"1\n[Shift+↑][Shift+↑][Shift+↑][Shift+Tab][Shift+Tab]-500[F10]", {{6, 600}, {7, -100}}},
      {"1\n[Tab][Tab][Tab]\n\n\n\n\n\n↓\n", {{93, 40}}},                     // no sealing without a slit
      {"3\n[Ctrl+Shift+Tab]\n\n\n\n\n\n", {{0, 3}, {9, 0x11000}, {88, 1}}},  // a block wall keeps what it would have otherwise
      {"3\n[F10]1\n1\n[F10]", {{0, 1}, {9, 0x11000}}},
      {"4\n[Ctrl+Tab]2\n→\n[F10]", {{62, 0x249}, {65, 4}, {54, 1}}},
      {"1\n[Ctrl+Tab]0\nw\n2000\n\n", {{6, 300}, {7, 0}, {9, 0x11001}, {62, 0x104A}, {91, 2}, {17, 0}}},
      {"1\n[Ctrl+Tab]0\nw\n2000\n0↑\n", {{6, 300}, {7, -400}, {62, 0x24B}, {91, 2}}},
      {"1\n[Ctrl+Tab]0\nw\n2000\n0↑\n1\n\n[Shift+↑]1000\n[F10]", {{6, 200}, {7, -500}}},
      {"1\n[Ctrl+Tab]0\nw\n2000\n\n1\n\n[Ctrl+Tab]0\n1000\nh\n\n", {{1, 260}, {5, 880}, {6, 300}, {62, 0x100A}}},
      {"1\n[Shift+↑][Shift+↑]5000\n\n[Ctrl+Tab]0\n1000\nh\n\n", {{1, 260}, {3, 1060}, {5, 800}}},
      {"4\n[Ctrl+Tab]0\nw\n2000\n\n[F10]", {{6, 700}, {17, 5400}, {37, 0}}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    OpenEmpty();
    Keys(Format("1\n%s", c.keys));
    ASSERT_EQ(Walls().used, 1);
    EXPECT_EQ(dialog->Focused(), kDivision);
    for (const auto& [word, value] : c.words) EXPECT_EQ(plan::Words(Walls()[0])[word], value) << word;
    EXPECT_EQ(bench.Boxes(), "");
  }
}

TEST_F(WallDialog, ANewWallTakesOverSlitsAndDowelsAndAStoredOneKeepsItsOwn) {
  Open();
  Keys("1\n1\n[Shift+Tab]↓[Tab][Ctrl+Tab]\n\n\n10\n\n600\n[Ctrl+Tab][Shift+↑]");
  bench.Click(dialog->Handle(), kSlitBottom);
  Keys("[F10]2\n1\n");
  EXPECT_EQ(dialog->Text(DowelId(0, kDowelLength)), " 600");
  EXPECT_EQ(dialog->Text(kAnchorBottom) + dialog->Text(kLap), "00");
  Keys("[F10]");
  EXPECT_EQ((std::vector<int>{Walls()[1].edgeJointsAndForm, Walls()[1].verticalLapOption, Walls()[1].concreteKind.value}),
            (std::vector{0x1049, 2, 0}));
  Walls()[0].shape = MemberShape::Straight, Walls()[0].dummy = true;
  const WallPlacementRecord before = Walls()[0];
  Keys("1\n\n[Shift+Tab]\n[F10]");
  EXPECT_EQ(std::memcmp(&before, static_cast<WallPlacementRecord*>(&Walls()[0]), sizeof before), 0);
}

TEST_F(WallDialog, OneWallIsCopiedIntoTheFreeDivisionsAndAllAreDeleted) {
  Open({{0, 6000}, {6000, 6000}});
  Keys("1\n2\n[F10]");
  Open();
  Keys("3\n3\n[F10]1\n1\n[Ctrl+Tab]2\n→\n[F10][F2]1\n");
  ASSERT_EQ(Walls().used, 4);
  EXPECT_EQ(Walls()[1].section, kBlock);
  EXPECT_EQ(plan::LineOf(Walls()[3].axis), (plan::Segment{{6000, 0}, {12000, 0}}));
  EXPECT_EQ(Openings(4), Openings(3));
  Keys("[F2]0\n");
  ASSERT_EQ(Walls().used, 1);
  EXPECT_EQ(Walls()[0].section, kDouble);
}

TEST_F(WallDialog, WhatAnOpeningLeavesOfAWallKeepsWhatLiesThere) {
  Open();
  Keys("1\n1\n[Ctrl+Tab]2\n3000→\n");
  for (int slit = kSlits.first; slit <= kSlits.last; ++slit) bench.Click(dialog->Handle(), slit);
  const std::string door = "x2000@1000,0 213/113/210;";
  Keys("[F10]1\n\n[Ctrl+Tab][Shift+↓]0\n1000\nh\n1000→\n");
  ASSERT_EQ(Walls().used, 2);
  EXPECT_EQ(Openings(1) + Openings(2), "1:2 900" + door);
  EXPECT_EQ((std::vector<int>{Walls()[0].slit % 10, Walls()[1].slit % 10}), (std::vector{5, 3})) << "left and below, right and below";
  Keys("1\n\n[Ctrl+Tab]0\nw\n500\n\n");
  EXPECT_EQ(Walls()[0].slit % 10, 4) << "it hangs";
}

TEST_F(WallDialog, OpeningsForWhichThereIsNoRoomAreNamed) {
  Open();
  Keys("1\n1\n[Ctrl+Tab]2\n1000→\n\n\n\n\n\n\n1\n3000→\n[F10]");
  Keys("1\n\n[Shift+↑][Shift+↑]3000\n\n[F10]");
  EXPECT_EQ(Openings(), "1:2 900x2000@300,0 213/113/210;2:1 1800x1200@1200,900 213/213/410;") << "both have room";
  EXPECT_EQ(bench.Boxes(), "");
  Keys("1\n\n[Shift+↑][Shift+↑]2400\n\n[F10]");
  const std::string told = bench.Boxes();
  EXPECT_TRUE(told.find("壁に収まらなくなった開口を削除しました。") != told.npos && told.find(" の SD1\n") != told.npos) << told;
  EXPECT_EQ(Openings().substr(0, 18), "2:1 1800x1200@600,");
  Keys("1\n\n[Shift+↑]1100\n[F10]");
  EXPECT_NE(bench.Boxes().find(" の AW1\n"), std::string::npos);
}

TEST_F(WallDialog, OpeningsThatOverlapAreNamed) {
  Open();
  Keys("1\n1\n[Ctrl+Tab]2\n1000→\n\n\n\n\n\n\n1\n1800→\n[F10]");
  EXPECT_TRUE(bench.Boxes().starts_with("警告！: 開口 1 と 2 が重なっています。\n"));
  Keys("1\n\n[Ctrl+Tab][Shift+↓]\n100→\n[F10]");  // side by side
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_EQ(Openings(), "1:2 900x2000@1000,0 213/113/210;2:1 1800x1200@1900,900 213/213/410;");
}

TEST_F(WallDialog, WhatIsNotRegisteredIsDroppedOnlyWhenTheEstimatorSaysSo) {
  Open();
  Keys("1\n1\n[Ctrl+Tab]2\n1000→\n");
  bench.Say(false), bench.Say(false), bench.Say(true);
  Keys("[Esc]");
  dialog->Focus(kDivision);
  EXPECT_NE(dialog->Focused(), kDivision);
  EXPECT_EQ(dialog->Text(kOpeningWidth.first), "  900");
  dialog->Focus(kDivision);
  EXPECT_EQ(dialog->Text(kOpeningWidth.first), "");
  Keys("1\n1\n[Shift+↑]2000");
  bench.Click(dialog->Handle(), ui::kF10);
  ASSERT_EQ(Walls().used, 1);
  EXPECT_EQ(plan::ToMm(Walls()[0].height), 2000) << "what was typed before the click counts";
}

TEST_F(WallDialog, AWaistWallHasALapFromTheLimitOfTheSpecificationOn) {
  project.Spec([](EstimationSpec& spec) { spec.wall.lowWall = 1500; });
  const char* const level = "[Shift+↑][Shift+↑][Shift+↑][Shift+Tab][Shift+Tab]";
  const std::pair<std::string, UprightLap> cases[] = {
      {"[Ctrl+Tab]0\nw\n2000\n0↑\n", kWithLap},
      {"[Ctrl+Tab]0\nw\n2005\n0↑\n", kWithoutLap},
      {"[Ctrl+Tab]0\nw\n2005\n0↑\n1\n\n[Shift+↑]1500\n[F10]", kWithLap},
      {std::string(level) + "-2000\n\n[F10]", kWithLap},
      {std::string(level) + "-2005\n\n[F10]", kWithoutLap},
  };
  for (const auto& [keys, lap] : cases) {
    SCOPED_TRACE(&keys - &cases[0].first);
    OpenEmpty();
    Keys("1\n1\n" + keys);
    ASSERT_EQ(Walls().used, 1);
    EXPECT_EQ(Walls()[0].verticalLapOption, lap);
    EXPECT_FALSE(WallEdges::Of(Walls()[0].edgeJointsAndForm).top);
  }
}

TEST_F(WallDialog, AFullBlockRefusesAndLosesNothing) {
  Open();
  Walls().slots.resize(2);
  Keys("1\n1\n[F10][F2]1\n");
  EXPECT_TRUE(bench.Boxes().starts_with("ERROR !: 登録件数オーバーフロー\n\n登録可能件数は "));
  Keys("3\n");
  EXPECT_EQ(bench.Boxes(), "警 告！: 「データオーバーです。\n\n  これ以上、壁をセットできません。」\n");
  Keys("1\n\n[Ctrl+Tab]0\n1000\nh\n→\n");
  EXPECT_TRUE(bench.Boxes().starts_with("ERROR !: 登録件数オーバーフロー\n\n登録可能件数は "));
  EXPECT_EQ((std::vector<int>{Walls().used, Walls()[0].length, Walls()[1].length}), (std::vector{2, 1080, 1080}));
  Keys("0←\n");
  EXPECT_EQ(Walls()[0].length, 880) << "one piece has room";
}

TEST_F(WallDialog, LinesThatTakeNoWallAreTold) {
  Open({{0, 20000}, {50001, 20000}});
  Keys("1\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 距離 [ MAX=50000 mm ] オーバー！\n");
  Open({{-300, 0}, {300, 0}});
  Keys("1[F10]");
  bench.Pass(1000);
  EXPECT_EQ(bench.Boxes(), "ERROR !: ※ マークエラー！\n\nこの位置で壁の入力は出来ません。\n");
  EXPECT_EQ(platform::FindTopLevel("壁のセット"), 0);
}

TEST_F(WallDialog, OtherProgramsAreWaitedFor) {
  const auto tell = [&](ui::Message message) { platform::Send(dialog->Handle(), message); };
  const auto filesAreFree = [&] { return static_cast<bool>(platform::File::Existing(PathOf(project.folder, "u-w.dat"))); };
  Open();
  Keys("1\n1\n2\n13\n[F4][F10]5\n");
  EXPECT_EQ(bench.Started(), "wallsect.exe\n");
  project.Register(kSectionFiles[7], WallSection(), 5);
  tell({UM_SECTION_REGISTERED, 0x10001});
  Keys("[Shift+↑][Ctrl+Tab][F6]");
  EXPECT_EQ(bench.Started(), "fitsect.exe\n");
  project.Edit<FittingTable>("r-t.dat", [](FittingTable& table) { table.height[5] = 700; });
  tell({UM_FITTINGS_CLOSED});
  Keys("6\n\n[Ctrl+Shift+Tab]5\n[F10]");
  EXPECT_EQ((std::vector<int>{Walls()[0].section, Walls()[0].endVerticalBars[0], OpeningAt(Walls()[0], 0).height}),
            (std::vector{5, 213, 700}));

  Keys("[F3]");
  bench.EndPrograms();  // without a word
  bench.Pass(1000);
  bench.Started();
  Keys("[F5]");
  EXPECT_EQ(bench.Started(), "planprint.exe\n");
  EXPECT_TRUE(filesAreFree());
  tell({UM_ELEVATION_PRINTED});
  EXPECT_FALSE(filesAreFree());
  Keys("[F5]");
  bench.Pass(1000);
  EXPECT_TRUE(filesAreFree());
  bench.EndPrograms();
  bench.Pass(1000);
  EXPECT_FALSE(filesAreFree());
  Keys("[F3]");
  tell({UM_SECTION_REGISTERED, 1});
  tell({UM_REFRESH, 914});
  EXPECT_TRUE(filesAreFree());
  tell({UM_REFRESH, 915});
  EXPECT_EQ(bench.Boxes(), "");

  bench.FailStart(2);
  Keys("[F5]2\n1\n[F10][F5][Esc]");
  EXPECT_EQ(bench.Boxes(), "ERROR planprint: Error No. = 2\n");
  EXPECT_FALSE(filesAreFree());
  EXPECT_EQ(Walls().used, 2);
}

TEST_F(WallDialog, APickInAListIsTypedIntoItsField) {
  Open();
  Keys("1\n");
  const platform::Window sections = dialog->Handle() + 1;  // windows are numbered as they are made
  bench.Pick(sections, 201, 2);
  Keys("[Ctrl+Tab]");
  bench.Pick(sections + 1, 201, 2);
  Keys("\n[Shift+↓]");
  bench.Pick(sections + 2, 201, 1);
  Keys("\n[Shift+↑]");
  bench.Click(sections + 3, kDeleteRow);
  Keys("[Ctrl+Tab][Ctrl+Tab][Ctrl+Tab][Ctrl+Tab]");
  bench.Pick(sections + 4, 200, 2);
  ASSERT_EQ(Walls().used, 1);
  EXPECT_EQ((std::vector<int>{Walls()[0].section, Walls()[0].revealFormwork}), (std::vector{2, 2}));
  EXPECT_EQ(Openings(), "1:1 1800x1200@0,900 216/213/210;");
}

}  // namespace
