// What a section, a window or a rule of the estimation specification asks for later holds for the members that stand, but for what was typed there
#include "tests/planedit/walls/wall_project.h"

namespace {

constexpr int kTyped = 516;

class Following : public WallProject {
 protected:
  // Two walls of 2500 mm under a girder that is built out by 100, each with a window, and two slabs. In the second of each all is typed.
  void Enter() {
    StartWithWalls();
    for (const char* const line : {"\n→\n", "6000↑\n6000←\n"}) {
      Keys(line);
      Keys("\n1\n1\n[Shift+↑]2500\n[Ctrl+Tab]1\n1000→\n[F10][F10]");
    }
    plan::PlanState& state = editor->State();
    ASSERT_EQ(state.now.walls.used, 2);
    state.now.beams[0].buildoutThickness[3] = 100;
    plan::Wall& wall = state.now.walls[1];
    wall.crossing.single[WallRules::kTee] = kTyped;
    wall.revealFormwork = 5;
    wall.verticalLapOption = kWithLap;
    SetExtraLengths(wall, {.vertical = 50});
    WallOpening opening = OpeningAt(wall, 0);
    opening.verticalBars = opening.horizontalBars = opening.diagonalBars = kTyped;
    opening.y = 700;
    opening.runsThrough = true;
    SetOpening(wall, 0, opening);
    Keys("[Esc][Esc][F2][F6]");
    for (const int x : {0, 6000}) {
      state.marker = {x, 0};
      Keys("\n6000→5000↑\n1\n");
      bench.Pass(200);
    }
    ASSERT_GE(state.now.slabs.used, 2);
    Slabs().back().bottomFormwork = 2;
    End();
  }
  void ChangeSections() {
    Start();
    Keys("[Shift+F7]↓[Space][F10]");
    bench.Pass(500);
  }
  std::span<plan::Slab> Slabs() { return editor->State().now.slabs.Used(); }
};

using Wall = const plan::Wall&;
WallOpening Window(Wall wall) { return OpeningAt(wall, 0); }

TEST_F(Following, MembersTakeWhatNobodyTypedOtherwise) {
  const auto section = [this](auto word, int value) {
    project.Edit<WallSectionRecord>("r-w.dat", [=](WallSectionRecord& wall) { wall.*word = value; });
  };
  const struct {
    const char* what;
    std::function<void()> change;
    int (*of)(Wall);
    int then, typed;
  } cases[] = {
      // clang-format off
      {"開口補強筋 縦", [&] { section(&WallSectionRecord::openingVerticalBars, 216); }, [](Wall wall) { return Window(wall).verticalBars; }, 416, kTyped},
      {"開口補強筋 横", [&] { section(&WallSectionRecord::openingHorizontalBars, 0); }, [](Wall wall) { return Window(wall).horizontalBars; }, 0, kTyped},
      {"開口補強筋 斜め", [&] { section(&WallSectionRecord::openingDiagonalBars, 113); }, [](Wall wall) { return Window(wall).diagonalBars; }, 413, kTyped},
      {"種類 耐震壁", [&] { section(&WallSectionRecord::typeCode, 21); }, [](Wall wall) { return ExtraLengthsOf(wall).vertical; }, 100, 50},
      {"壁式構造", [&] { section(&WallSectionRecord::bearing, 1); }, [](Wall wall) -> int { return Window(wall).runsThrough; }, 1, 1},
      {"取付高さ", [&] { project.Edit<FittingTable>("r-t.dat", [](FittingTable& table) { table.sill[0] = 300; }); },
       [](Wall wall) { return Window(wall).y; }, 300, 700},
      {"型枠 壁の開口", [&] { project.Spec([](EstimationSpec& spec) { spec.openingFormwork = RevealFormwork{true, 2}.Word(); }); },
       [](Wall wall) -> int { return wall.revealFormwork; }, 3, 5},
      {"腰壁の継手", [&] { project.Spec([](EstimationSpec& spec) { spec.wall.lowWall = 1; }); },
       [](Wall wall) -> int { return wall.verticalLapOption; }, kWithLap, kWithLap},
      {"交差部補強筋", [&] { project.Spec([](EstimationSpec& spec) { spec.wall.crossing.single[WallRules::kTee] = 416; }); },
       [](Wall wall) -> int { return wall.crossing.single[WallRules::kTee]; }, 416, kTyped},
      // clang-format on
  };
  Enter();
  for (const auto& [what, change, of, then, typed] : cases) {
    change();
    ChangeSections();
    EXPECT_EQ(std::pair(of(Walls()[0]), of(Walls()[1])), std::pair(then, typed)) << what;
    End();
  }
  project.Edit<SlabSectionRecord>("r-s.dat", [](SlabSectionRecord& slab) { slab.kindCode = 100 * kFoundationSlab; });
  ChangeSections();
  EXPECT_EQ(std::pair(+Slabs().front().bottomFormwork, +Slabs().back().bottomFormwork), std::pair(0, 2)) << "基礎床";
}

// A project of an older version has noted nothing: what its members have was typed, or holds
TEST_F(Following, AnOlderProjectFollowsFromItsNextChangeOfSectionsOn) {
  Enter();
  platform::Remove(project.folder + "/proposed.dat");
  for (const auto& [bars, diagonal] : {std::pair(216, 0), std::pair(0, 113)}) {
    project.Edit<WallSectionRecord>("r-w.dat", [=](WallSectionRecord& wall) {
      if (bars != 0) wall.openingVerticalBars = bars;
      if (diagonal != 0) wall.openingDiagonalBars = diagonal;
    });
    ChangeSections();
    EXPECT_EQ(std::pair(Window(Walls()[0]).verticalBars, Window(Walls()[0]).diagonalBars), std::pair(213, diagonal != 0 ? 413 : 410));
    End();
  }
}

TEST_F(Following, BarsThatWereTakenOutOfACrossingStayOut) {  // though the specification had none there once
  Enter();
  const auto specify = [this](int bars) {
    project.Spec([=](EstimationSpec& spec) { std::ranges::fill(spec.wall.crossing.single, bars); });
  };
  specify(413);
  StartWithWalls();
  Keys("6000→\n5000↑\n\n1\n1\n[F10][F10]");
  ASSERT_EQ(Walls().used, 3);
  Walls()[2].crossing.single[WallRules::kTee] = 0;
  End();
  specify(416);
  ChangeSections();
  const auto& bars = Walls()[2].crossing.single;
  EXPECT_EQ((std::vector<int>{bars[WallRules::kCorner], bars[WallRules::kTee], bars[WallRules::kCross]}), (std::vector{416, 0, 416}));
}

}  // namespace
