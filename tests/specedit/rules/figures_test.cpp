// The figures can be read: no label touches a line, and a legend is there only while its field has the focus
#include "specedit/rules/figures.h"

#include <algorithm>
#include <stdexcept>

#include "tests/specedit/rules/rule_bench.h"

namespace specedit {
namespace {

using platform::Point, platform::Rect, ui::figure::Mark;

bool Holds(Rect box, Point at) { return box.left <= at.x && at.x < box.right && box.top <= at.y && at.y < box.bottom; }

bool Crosses(const ui::figure::Path& path, Rect box) {
  constexpr int kSteps = 500;
  for (std::size_t i = 1; i < path.size(); ++i) {
    const Point from = path[i - 1], to = path[i];
    for (int step = 0; step <= kSteps; ++step)
      if (Holds(box, {from.x + (to.x - from.x) * step / kSteps, from.y + (to.y - from.y) * step / kSteps})) return true;
  }
  return false;
}

bool Covers(const Mark& mark, Rect box) {
  if (mark.kind != Mark::Area) return false;
  const Rect area = {mark.path[0].x, mark.path[0].y, mark.path[2].x, mark.path[2].y};
  return Holds(area, {box.left, box.top}) && Holds(area, {box.right, box.bottom});
}

TEST(RuleFigures, NoLabelTouchesALine) {
  for (const Figure& figure :
       {PadFigure(), FoundationBeamFigure(), FoundationBeamInLargeColumn(false), FoundationBeamInLargeColumn(true), BaseSlabFigure(),
        ColumnFigure(), GirderFigure() + GirderInLargeColumn(false), GirderInLargeColumn(true), BeamFigure(), SlabFigure(), WallFigure(),
        StairFigure(), BendLimitFigure(), JointFigure(), SlabReinforcementFigure()}) {
    for (const Mark& label : figure) {
      if (label.kind != Mark::Text) continue;
      const Point at = label.path[0];
      const Rect box = {at.x, at.y, at.x + label.font.width * static_cast<int>(label.text.size()), at.y + label.font.height};
      bool touched = false;
      for (const Mark& mark : figure) touched = !Covers(mark, box) && (touched || Crosses(mark.path, box));
      EXPECT_FALSE(touched) << "the label at " << at.x << ", " << at.y;
    }
  }
}

using RulePictures = RuleBench;

TEST_F(RulePictures, EveryDialogFitsASmallScreen) {
  for (DialogMaker* const maker : kAllDialogs) {
    Open(maker);
    const Rect place = dialog->Place();
    EXPECT_LE(place.right - place.left, 1366);
    EXPECT_LE(place.bottom - place.top, 768 - 80);  // caption and task bar
    Keys("[Esc]");
  }
}

TEST_F(RulePictures, ALegendFollowsTheFocusAndTheMarkInALargeColumnItsType) {
  try {
    bench.Paint(menu.Handle());
  } catch (const std::logic_error& why) { GTEST_SKIP() << why.what(); }
  const auto shows = [&](std::string_view text) {
    return std::ranges::any_of(bench.Paint(dialog->Handle()), [&](const platform::Drawn& drawn) { return drawn.text == text; });
  };
  for (const auto& [maker, field] : {std::pair(&FoundationBeamDialog, 1319), std::pair(&GirderDialog, 1254)}) {
    Open(maker);
    Keys("[F1]");
    EXPECT_TRUE(shows("３＝柱幅の３/４から"));
    Keys("\n");
    EXPECT_FALSE(shows("３＝柱幅の３/４から"));
    TabTo(field);
    Keys("0\n");
    EXPECT_TRUE(shows("1/2"));
    Keys("[Shift+Tab]1\n");
    EXPECT_TRUE(shows("3/4") && !shows("1/2"));
    Keys("[Esc]");
  }
}

}  // namespace
}  // namespace specedit
