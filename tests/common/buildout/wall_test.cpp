// The lines of a wall's build-out
#include <gtest/gtest.h>

#include <functional>

#include "common/buildout/wall_buildout.h"
#include "common/records/standard_spec.h"
#include "tests/common/buildout/buildout_text.h"

namespace takeoff {
namespace {

using Texts = std::vector<std::string>;

FittingTable Fittings() {
  FittingTable fittings = {};
  const int rows[][3] = {{600, 0, 2}, {1800, 2000, 3}, {800, 1000, -1}};
  for (int i = 0; i < 3; ++i) fittings.width[i] = rows[i][0], fittings.height[i] = rows[i][1], fittings.shape[i] = OpeningShape{rows[i][2]};
  fittings.name[0].set("AW1");
  fittings.name[1].set("アルミ建具１");
  return fittings;
}

TEST(WallBuildout, HasTheLinesOfItsSidesAndOpenings) {
  using Record = WallPlacementRecord;
  const auto set = [](Record& wall, int n, std::array<int, 5> opening) {  // fitting, width, height, position, sill
    for (int i = 0; i < 5; ++i) wall.opening[i][n][0] = static_cast<std::uint16_t>(opening[static_cast<std::size_t>(i)]);
  };
  const struct {
    const char* what;
    std::function<void(Record& wall)> change;
    Texts lines;
  } cases[] = {
      {"the whole of one side",
       [&](Record& w) { w.buildoutThickness[0] = 100; },
       {"5000*3000*100=1.5 100*3000 2=0.6 6: 26 D10 (3000+300+0+0)", " 100*5000 1=0.5 7: 16 D10 (5000+0+0+0)"}},
      {"other formwork at its ends",
       [&](Record& w) {
         w.buildoutThickness[0] = 49;
         w.formwork = 0x11230;
       },
       {"5000*3000*49=0.74 49*3000 1=0.15", " 49*3000 1=0.15"}},
      {"a part",
       [&](Record& w) {
         w.buildoutThickness[0] = 60;
         w.buildoutArea[0].width = 1200;
         w.buildoutArea[0].height = 800;
       },
       {"1200*800*60=0.06 60*2800 1=0.17 6: 7 D10 (920+300+300+0)", " 7: 5 D10 (1320+300+300+0)"}},
      {"both sides, with a window",
       [&](Record& w) {
         w.buildoutThickness[0] = 100;
         w.buildoutThickness[1] = 60;
         set(w, 0, {0, 1000, 2000, 500, 500});
         w.revealFormwork = 3;
       },
       {"5000*3000*100=1.5 100*3000 2=0.6 6: 26 D10 (3000+300+0+0)", " 100*5000 1=0.5 6: 26 D10 (3000+300+0+0)",
        "5000*3000*60=0.9 60*3000 2=0.36 7: 16 D10 (5000+0+0+0)", " 60*5000 1=0.3 7: 16 D10 (5000+0+0+0)",
        "1000*2000*160=-0.32 160*6000 1=0.96 -ｶｲｺｳ 6: 10 D10 (2000+0+0+0)x-1", " 7: 20 D10 (1000+0+0+0)x-1"}},
      {"the right side, a round window and a door",
       [&](Record& w) {
         w.buildoutThickness[1] = 60;
         set(w, 0, {1, 600, 0, 500, 0});
         set(w, 1, {2, 1800, 2000, 2000, 0});
       },
       {"5000*3000*60=0.9 60*3000 2=0.36 6: 26 D10 (3000+300+0+0)", " 60*5000 1=0.3 7: 16 D10 (5000+0+0+0)",
        "0*0*0=-0.01 -AW1 6: 3 D10 (531+0+0+0)x-1", " 7: 3 D10 (531+0+0+0)x-1", "0*0*0=-0.15 -アルミ建 6: 1 D10 (0+0+0+0)x-1",
        " 7: 1 D10 (0+0+0+0)x-1"}},
      {"without bars",
       [&](Record& w) {
         w.buildoutThickness[0] = 100;
         w.buildoutFlags.flags = 2;
         set(w, 0, {0, 1000, 2000, 0, 0});
       },
       {"5000*3000*100=1.5 100*3000 2=0.6", " 100*5000 1=0.5", "1000*2000*100=-0.2 -ｶｲｺｳ"}},
  };
  WallSectionRecord section = {};
  section.verticalBars[0] = 1300;
  section.horizontalBars[0] = 1000;
  section.spacing[2] = 200;
  const FittingTable fittings = Fittings();
  for (const auto& c : cases) {
    Record wall = {};
    wall.shape = MemberShape::Straight;
    wall.length = 1000;
    wall.height = 600;
    wall.formwork = 0x11112;
    wall.edgeJointsAndForm = 0x1001;
    c.change(wall);
    BuildoutSheet sheet;
    BuildWallLines(BuildoutOf(Place(wall, section, 0), {1, 24}, fittings, 3), StandardSpec(), sheet);
    EXPECT_EQ(TextsOf(sheet), c.lines) << c.what;
  }
}

}  // namespace
}  // namespace takeoff
