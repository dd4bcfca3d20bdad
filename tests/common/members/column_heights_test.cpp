// What a column stands on, and how high it is
#include <gtest/gtest.h>

#include <deque>

#include "common/records/standard_spec.h"
#include "tests/common/members/column_building.h"

namespace takeoff {
namespace {

TEST(ColumnHeights, FollowTheMembersAtHeadAndFoot) {
  const struct {
    const char* what;
    void (*build)(Building& b);
    bool foundationStorey;
    Mm height, clear, headBand, deepestJoint;
  } cases[] = {
      {"alone", [](Building&) {}, false, 3500, 3500, 0, 0},
      {"a girder at its head", [](Building& b) { b.now.GirderRight(0, 800); }, false, 3500, 2700, 800, 800},
      {"too shallow to frame in, but higher", [](Building& b) { b.now.GirderRight(20, 180); }, false, 3600, 3600, 0, 0},
      {"girders on two levels without a common band",
       [](Building& b) {
         b.now.GirderRight(0, 400), b.now.Beam(kGirder, {0, 0, 0, 1200}, {-40, 60, 40, 1140}, -100, 400);
       },
       false, 3500, 3100, 400, 400},
      {"a girder that runs through it",
       [](Building& b) {
         b.now.Beam(kGirder, {0, 0, 1200, 0}, {-60, -40, 1140, 40}, 0, 800, true);
       },
       false, 3500, 2700, 800, 800},
      {"low girders under a column", [](Building& b) { b.now.GirderRight(-20, 800), b.above.Column(); }, false, 3400, 2600, 800, 800},
      {"a raised girder below", [](Building& b) { b.now.GirderRight(0, 800), b.below.GirderRight(10, 600); }, false, 3450, 2650, 800, 800},
      {"a footing alone does not raise its foot", [](Building& b) { b.below.Pad(-120, 600, 50); }, false, 3500, 3500, 0, 0},
      {"its own height", [](Building& b) { b.now.GirderRight(0, 800), b.column.height = 500; }, false, 2500, 1700, 800, 800},
      {"a stud column", [](Building& b) { b.now.GirderRight(0, 800), b.column.studColumn = 1; }, false, 3500, 2700, 0, 800},
      {"inclined", [](Building& b) { b.column.inclined = 1, b.column.height = 700, b.column.topX = 525; }, false, 4375, 3500, 0, 0},
      {"the foundation storey without a foundation", [](Building&) {}, true, 1500, 1500, 0, 0},
      {"on a footing", [](Building& b) { b.now.Pad(-300, 600, 0); }, true, 900, 1500, 0, 0},
      {"on the higher of two footings", [](Building& b) { b.now.Pad(-300, 600, 0), b.now.Strip(-300, 300, 100, 300); }, true, 800, 1500, 0,
       1000},
      {"on the lower of two that meet below it", [](Building& b) { b.now.Strip(-300, 300, 0, 400), b.now.Strip(-400, 300, 0, 400); }, true,
       1300, 2000, 0, 1000},
      {"in either order", [](Building& b) { b.now.Strip(-400, 300, 0, 400), b.now.Strip(-300, 300, 0, 400); }, true, 1300, 2000, 0, 1000},
      {"a foundation beam rises out of the footing",
       [](Building& b) {
         b.now.Pad(-300, 600, 0), b.now.Beam(kFoundationBeam, {-600, 0, 600, 0}, {-600, -40, 600, 40}, -100, 800);
       },
       true, 500, 1500, 0, 800},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Building building;
    c.build(building);
    const ColumnHeights heights = building.Measure(c.foundationStorey);
    EXPECT_EQ(heights.height, c.height);
    EXPECT_EQ(heights.clear, c.clear);
    EXPECT_EQ(heights.headBand, c.headBand);
    EXPECT_EQ(heights.deepestJoint, c.deepestJoint);
  }
}

TEST(ColumnHeights, FoundationSlabsAndBeamsCarryWhatStandsOnThem) {
  const struct {
    std::vector<std::pair<int, int>> slabs;  // level and thickness
    Mm depth;                                // 0: none carries the column
  } slabs[] = {{{{-2, 300}, {-4, 250}}, 260}, {{{-2, 300}, {0, 250}}, 310}, {{{1, 300}}, 0}};
  for (const auto& c : slabs) {
    Building building;
    for (const auto& [level, thickness] : c.slabs) building.now.Slab(level, thickness);
    EXPECT_EQ(building.Measure().foot.slabDepth, c.depth);
  }
  const struct {
    int x1, y1, x2, y2;  // of a beam along x; the column's centre is the origin
    bool carries;
  } beams[] = {{-200, -30, 200, 30, true}, {0, -30, 200, 30, false},  {-1, -30, 200, 30, true},   {-200, 1, 200, 61, true},
               {-200, 2, 200, 62, false},  {-200, -60, 200, 0, true}, {-200, -61, 200, -1, false}};
  for (const auto& c : beams) {
    Building building;
    building.now.Beam(kFoundationBeam, {c.x1, 0, c.x2, 0}, {c.x1, c.y1, c.x2, c.y2}, 0, 600);
    EXPECT_EQ(building.Measure().foot.beam != nullptr, c.carries) << c.x1 << "," << c.y1;
  }
}

TEST(ColumnHeights, CurvedMembersCarryWhatStandsOnTheirArc) {
  BeamPlacementRecord beam{};  // half a circle above its chord, 400 mm wide
  beam.sectionWord = kFoundationBeam * 256 + 1;
  beam.alignment = kCentred, beam.shape = MemberShape::Arc;
  Copy({600, 0, 0, 180}, beam.outline);
  Copy({0, 0, 1200, 0}, beam.axis);
  beam.haunchStart = beam.haunchEnd = 600;
  BeamSectionRecord beamSection{};
  beamSection.width[0] = 400;
  beamSection.depth[0] = 800;
  SlabPlacementRecord slab{};  // the floor within it, up to a rise of 400 units
  Copy({600, -250, 0, 180}, slab.outline);
  Copy({0, 0, 1200, 0}, slab.reference);
  slab.arcRadius = 650;
  slab.arcRise = 400;
  slab.shape = MemberShape::Arc;
  SlabSectionRecord slabSection{};
  slabSection.thickness = 200;
  slabSection.kindCode = 100;
  StoreyMembers storey;
  storey.beams.push_back(Place(beam, beamSection, 0));
  storey.slabs.push_back(Place(slab, slabSection, 0));

  const struct {
    int x, y;
    bool onBeam, onSlab;
  } cases[] = {{600, 600, true, false},  {600, 639, true, false},   {600, 645, false, false},
               {600, 555, false, false}, {600, -600, false, false}, {600, 300, false, true},
               {600, -10, false, false}, {600, 0, false, true},     {176, 424, true, false}};
  for (const auto& c : cases) {
    const Point centre{ToMm(c.x), ToMm(c.y)};
    const ColumnFoot foot = FindColumnFoot(NearbyMembers(storey), {{centre.x - 300, centre.y - 300}, {centre.x + 300, centre.y + 300}});
    EXPECT_EQ(foot.beam != nullptr, c.onBeam) << c.x << "," << c.y;
    EXPECT_EQ(foot.slab != nullptr, c.onSlab) << c.x << "," << c.y;
  }
}

TEST(ColumnHeights, AMemberJoinsTheFaceTowardsItsOuterEnd) {
  const Box column{{-300, -300}, {300, 300}};
  const struct {
    std::array<int, 4> axis, outline;
    int shape, face;
    Point at;
  } cases[] = {
      {{0, 0, 1200, 0}, {60, -40, 1140, 20}, 2, 3, {300, -50}}, {{-1200, 0, 0, 0}, {-1140, -40, -60, 40}, 2, 1, {-300, 0}},
      {{0, 0, 0, 1200}, {-40, 60, 40, 1140}, 2, 2, {0, 300}},   {{0, -1200, 0, 0}, {-40, -1140, 40, -60}, 2, 0, {0, -300}},
      {{0, 0, 400, 800}, {40, 0, 0, 0}, 2, 2, {150, 300}},      {{0, 0, 800, -400}, {40, 0, 0, 0}, 2, 3, {300, -150}},
      {{-800, -400, 0, 0}, {40, 0, 0, 0}, 2, 1, {-300, -150}},  {{0, 0, 1200, 0}, {0, 0, 0, 180}, 6, 2, {300, 300}},  // an arc
      {{0, 0, -1200, 0}, {0, 0, 0, 180}, 6, 0, {-300, -300}},   {{0, 0, 400, 800}, {0, 0, 0, 90}, 6, 1, {-300, 300}},
  };
  for (const auto& c : cases) {
    BeamPlacementRecord beam{};
    std::copy(c.axis.begin(), c.axis.end(), beam.axis);
    std::copy(c.outline.begin(), c.outline.end(), beam.outline);
    beam.alignment = kCentred, beam.shape = static_cast<MemberShape>(c.shape);
    const FaceJoint joint = JointAt(OutlineOf(beam), column);
    EXPECT_EQ(joint.face, c.face) << c.axis[2] << "," << c.axis[3];
    EXPECT_EQ(joint.at, c.at) << joint.at.x << "," << joint.at.y;
  }
}

}  // namespace
}  // namespace takeoff
