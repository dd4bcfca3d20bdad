// Lines and areas in the plan, and the outlines of members

#include <gtest/gtest.h>

#include "common/geometry/outline.h"
#include "tests/common/geometry/beam_record.h"

namespace takeoff {
namespace {

static const MemberQuad kBeam{{{0, 200}, {0, 0}, {3000, 0}, {3000, 200}}};

TEST(PlanGeometry, LinesMeetOnceOrNever) {
  const struct {
    Segment s, t;
    bool meet;
    Point at;
  } cases[] = {
      {{{0, 7}, {100, 7}}, {{40, 0}, {40, 5}}, true, {40, 7}},  // beyond the end of one of them
      {{{0, 0}, {100, 50}}, {{0, 3}, {200, 103}}, false, {}},   // parallel
      {{{0, 0}, {3, 1}}, {{2, 0}, {2, 9}}, true, {2, 1}},       // 0.67 rounds up
      {{{0, 0}, {3, -1}}, {{2, 0}, {2, 9}}, true, {2, -1}},     //
      {{{0, 0}, {0, 0}}, {{2, 0}, {2, 9}}, false, {}},          // a point has no direction
      {{{0, 0}, {100'000'000, 1}}, {{0, 1}, {100'000'000, 0}}, true, {50'000'000, 1}},
      {{{0, 0}, {100'000'000, 2}}, {{0, 9}, {100'000'000, 10}}, false, {}},  // far outside every plan
  };
  for (const auto& c : cases) {
    Point at;
    EXPECT_EQ(LineIntersection(c.s, c.t, at), c.meet);
    EXPECT_EQ(at, c.at) << at.x << "," << at.y;
  }
  EXPECT_EQ(OrderSegmentEnds({{5, 9}, {5, 2}}), (Segment{{5, 2}, {5, 9}}));
  EXPECT_EQ(ClassifySegment({{5, 2}, {5, 9}}), LineClass::Vertical);
  EXPECT_EQ(ClassifySegment({{5, 2}, {5, 2}}, LineClass::Vertical), LineClass::Vertical);
  EXPECT_EQ(RoundToHundredths(ArcAngle(1000, 1000)), 180.0);
  EXPECT_EQ(ArcAngle(0, 0), 0);
}

TEST(PlanGeometry, ALineRunsAlongAMemberOrAcrossIt) {
  const struct {
    Segment line;
    Mm margin;
    Crossing endless, clipped;
  } cases[] = {
      {{{-500, 100}, {3500, 100}}, 0, Crossing::AlongMember, Crossing::AlongMember},
      {{{1000, 100}, {2000, 100}}, 0, Crossing::AlongMember, Crossing::AlongMember},  // inside it
      {{{3000, 100}, {9000, 100}}, 0, Crossing::AlongMember, Crossing::None},         // begins where the member ends
      {{{1000, -500}, {1000, 900}}, 0, Crossing::AcrossFace, Crossing::AcrossFace},
      {{{-200, 250}, {-100, 150}}, 0, Crossing::AcrossFace, Crossing::None},  // cuts the corner, but only when made longer
      {{{0, 300}, {3000, 300}}, 100, Crossing::AlongMember, Crossing::AlongMember},
      {{{0, 301}, {3000, 301}}, 100, Crossing::None, Crossing::None},
  };
  for (const auto& c : cases) {
    Segment chord;
    EXPECT_EQ(LineThroughQuad(kBeam, c.line, c.margin, chord), c.endless) << c.line.a.x << "," << c.line.a.y;
    EXPECT_EQ(ClipSegmentToQuad(kBeam, c.line, c.margin, chord), c.clipped) << c.line.a.x << "," << c.line.a.y;
  }
}

TEST(PlanGeometry, RegionsOwnTheirLowEdgesOnly) {
  const Box box{{0, 0}, {100, 50}};
  const std::array diamond{Point{50, 0}, Point{100, 50}, Point{50, 100}, Point{0, 50}};
  const std::array square{Point{0, 0}, Point{100, 0}, Point{100, 50}, Point{0, 50}};
  const struct {
    Point p;
    bool closed, open, region, diamond;
  } cases[] = {
      {{0, 0}, true, false, true, false},      {{50, 0}, true, false, true, false},     {{100, 0}, true, false, false, false},
      {{0, 50}, true, false, false, true},     {{99, 49}, true, true, true, false},     {{100, 50}, true, false, false, false},
      {{50, 100}, false, false, false, false}, {{101, 10}, false, false, false, false},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(Holds(box, c.p), c.closed) << c.p.x << "," << c.p.y;
    EXPECT_EQ(HoldsInside(box, c.p), c.open) << c.p.x << "," << c.p.y;
    EXPECT_EQ(RegionHolds(box, c.p), c.region) << c.p.x << "," << c.p.y;
    EXPECT_EQ(PolygonHolds(square, c.p), c.region) << c.p.x << "," << c.p.y;
    EXPECT_EQ(PolygonHolds(diamond, c.p), c.diamond) << c.p.x << "," << c.p.y;
  }
  EXPECT_TRUE(DiscHolds({0, 0}, 5, {3, -4}));
  EXPECT_FALSE(DiscHolds({0, 0}, 5, {4, -4}));
  EXPECT_FALSE(OverlapOrTouch(box, {{100, 50}, {200, 90}}));  // at a corner
  EXPECT_TRUE(OverlapOrTouch(box, {{100, 20}, {200, 90}}));   // along an edge
  EXPECT_FALSE(Overlap(box, {{100, 20}, {200, 90}}));
  EXPECT_EQ(BandOverlap({0, -600}, {-591, -900}, kLeastJoint), 0);
  EXPECT_EQ(BandOverlap({0, -600}, {-590, -900}, kLeastJoint), 10);
}

TEST(MemberOutlines, CornersGoRoundFromTheLeftOfTheStart) {
  const struct {
    std::array<int, 4> axis, outline;
    MemberQuad quad;
  } cases[] = {
      {{0, 0, 1200, 0}, {60, -40, 1140, 40}, {{{300, 200}, {300, -200}, {5700, -200}, {5700, 200}}}},
      {{0, 0, 0, 1200}, {-40, 60, 40, 1140}, {{{-200, 300}, {200, 300}, {200, 5700}, {-200, 5700}}}},
      {{0, 0, 600, 800}, {40, 10, 100, 50}, {{{100, 550}, {420, 310}, {2970, 3710}, {2650, 3950}}}},
      {{0, 800, 600, 0}, {40, 0, 0, 0}, {{{160, 4120}, {-160, 3880}, {2840, -120}, {3160, 120}}}},
  };
  for (const auto& c : cases) {
    const Outline outline = OutlineOf(BeamAt(c.axis, c.outline));
    for (std::size_t i = 0; i < 4; ++i) EXPECT_EQ(outline.quad[i], c.quad[i]) << i << ": " << outline.quad[i].x << "," << outline.quad[i].y;
    EXPECT_TRUE(Holds(outline, outline.quad[0]));
    EXPECT_EQ(SideOfLine(outline.axis, outline.quad[0]), 1);
  }
  const Outline slant = OutlineOf(BeamAt({0, 0, 600, 800}, {40, 0, 0, 0}));
  EXPECT_TRUE(Holds(slant, {1500, 2000}));
  EXPECT_FALSE(Holds(slant, {2000, 1500}));
  EXPECT_FALSE(OutlineOf(BeamAt({0, 0, 1200, 0}, {60, -40, 1140, 40}, MemberShape::Arc)).Exists());  // an arc
  EXPECT_FALSE(OutlineOf(BeamAt({0, 0, 0, 0}, {0, 0, 0, 0})).Exists());                              // damaged
  EXPECT_TRUE(OutlineOf(BeamAt({INT32_MIN, 0, INT32_MAX, 9}, {1, INT32_MAX, 2, 3})).straight);       // no overflow
}

TEST(MemberOutlines, ABeamMeetsTheColumnThatItTouches) {
  const Box column{{-300, -300}, {300, 300}};
  EXPECT_TRUE(MeetsColumn(OutlineOf(BeamAt({0, 0, 1200, 0}, {60, -40, 1140, 40})), column));
  EXPECT_TRUE(MeetsColumn(OutlineOf(BeamAt({0, 0, 1200, 0}, {61, -40, 1140, 40})), column));     // stops 5 mm before it
  EXPECT_FALSE(MeetsColumn(OutlineOf(BeamAt({0, 0, 1200, 0}, {62, -40, 1140, 40})), column));    //
  EXPECT_FALSE(MeetsColumn(OutlineOf(BeamAt({0, 80, 1200, 80}, {61, 60, 1140, 100})), column));  // a corner only
  EXPECT_TRUE(MeetsColumn(OutlineOf(BeamAt({0, 0, 600, 800}, {40, 0, 80, 0})), column));
  EXPECT_TRUE(MeetsColumn(OutlineOf(BeamAt({-600, -800, 600, 800}, {40, 0, 0, 0})), column));  // runs through
  EXPECT_FALSE(MeetsColumn(OutlineOf(BeamAt({-600, -800, 600, 900}, {40, 0, 0, 0})), {{-300, 300}, {0, 600}}));
}

}  // namespace
}  // namespace takeoff
