#include "plan/bodies/lines.h"

#include "plan/bodies/arcs.h"
#include "plan/bodies/bodies.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

TEST(Lines, RunAlongAMemberOrAcrossIt) {
  const MemberQuad member = CornersOf({{0, -200}, {6000, 200}});
  struct {
    Segment line;
    int code;
  } const cases[] = {{{{0, 0}, {6000, 0}}, 1},
                     {{{3000, 0}, {9000, 0}}, 3},
                     {{{6000, 0}, {9000, 0}}, 0},
                     {{{3000, -1000}, {3000, 1000}}, 5},
                     {{{3000, 0}, {3000, 1000}}, 7}};
  for (const auto& c : cases) EXPECT_EQ(LineCrossesOutline(member, c.line).Code(), c.code) << c.line.a << c.line.b;
}

TEST(Lines, CrossInWholeMillimetres) {
  Point at;
  ASSERT_TRUE(LineIntersection({{0, 0}, {7, 3}}, {{0, 3}, {7, 0}}, at));
  EXPECT_EQ(at, (Point{4, 2}));
}

TEST(Lines, MeetAFootingInItsStemOrItsBase) {
  ContinuousFootingSectionRecord section{};
  section.baseThickness = 300;
  section.haunchHeight = 200;
  section.stemHeight = 600;
  const LevelBand footing = FootingLevels(0, section);
  const int cases[][3]{{1300, 700, 16}, {1300, 400, 17}, {1100, 700, 32}, {400, 100, 2}, {1500, 1100, 0}};
  for (const auto& [top, bottom, code] : cases) EXPECT_EQ(SpanOverlapCode(top, bottom, footing), code) << top << ' ' << bottom;
}

TEST(Lines, AnArcFollowsFromChordAndRise) {
  const auto arc = ArcFromChord({{0, 0}, {6000, 0}}, 1000);
  ASSERT_TRUE(arc);
  EXPECT_EQ(arc->radius, 5000);
  EXPECT_EQ(arc->centre, (Point{3000, -4000}));
  EXPECT_EQ(arc->startAngle, 233);
  EXPECT_EQ(arc->endAngle, 307);
  EXPECT_EQ(arc->length, 6435);
  EXPECT_EQ(ArcFromChord({{0, 0}, {6000, 0}}, 4000)->length, 11591);  // more than half a circle
  EXPECT_FALSE(ArcFromChord({{0, 0}, {6000, 0}}, 0));
}

TEST(Lines, ADiagonalBeamIsCutByItsFootprintAndDrawnByItsOutline) {
  Beam beam{};
  beam.alignment = kCentred, beam.shape = MemberShape::Straight;
  Store(beam.axis, Point{0, 0}, Point{4000, 4000});
  beam.outline[0] = 400 / 10;
  EXPECT_EQ(OutlineOf(beam).quad, (MemberQuad{{{-141, 141}, {141, -141}, {4141, 3859}, {3859, 4141}}}));
  EXPECT_EQ(BeamOutline(beam), (MemberQuad{{{141, -141}, {-141, 141}, {3858, 4141}, {4141, 3858}}}));
}

}  // namespace
}  // namespace plan
