// Where the edges of a slab lie, where it joins other members, and its area
#include <gtest/gtest.h>

#include "common/members/slab_edges.h"
#include "common/members/slab_joints.h"
#include "common/members/slab_sizes.h"
#include "tests/common/geometry/beam_record.h"
#include "tests/takeoffcalc/frame_members.h"

namespace takeoff {
namespace {

TEST(SlabEdges, MoveToTheInnerFacesOfTheirMembers) {
  const std::array corners{Point{0, 0}, Point{6000, 0}, Point{6000, 4000}, Point{0, 4000}};
  const Outline below = OutlineOf(BeamAt({0, 0, 1200, 0}, {60, -40, 1140, 40}));
  const Outline left = OutlineOf(BeamAt({0, 0, 0, 800}, {-30, 60, 30, 740}));
  const Outline other = OutlineOf(BeamAt({0, 0, 1200, 0}, {60, -60, 1140, 60}));

  const Outline nextBay = OutlineOf(BeamAt({1200, 0, 2400, 0}, {1190, -60, 2340, 60}));

  const std::array members{&nextBay, &below, &other, &left};  // the first that lies along most of the edge wins
  EXPECT_EQ(CornersAtFaces(corners, members, 500), (std::vector<Point>{{150, 200}, {6000, 200}, {6000, 4000}, {150, 4000}}));
  EXPECT_EQ(CornersAtFaces(corners, {}, 500), (std::vector<Point>(corners.begin(), corners.end())));

  const std::array triangle{Point{0, 0}, Point{6000, 0}, Point{0, 300}};  // the face would carry its end far away
  EXPECT_EQ(CornersAtFaces(triangle, std::array{&below}, 100)[0], (Point{0, 200}));
  EXPECT_EQ(CornersAtFaces(triangle, std::array{&below}, 100)[1], (Point{2000, 200}));

  // The corner at the end of the beam points into the slab, and so does its face: the slab does not cover the beam
  std::vector<Point> notched{{0, 0}, {6000, 0}, {9000, -3000}, {6000, 6000}}, atFace{{200, 200}, {5800, 200}, {9000, -3000}, {6000, 6000}};
  EXPECT_EQ(CornersAtFaces(notched, std::array{&below}, 500), atFace);
  std::ranges::reverse(notched), std::ranges::reverse(atFace);
  EXPECT_EQ(CornersAtFaces(notched, std::array{&below}, 500), atFace);

  // A corner on a straight side, level or oblique and then to 5 mm: it moves with the side, wherever the count begins
  const Outline slant = OutlineOf(BeamAt({0, 0, 600, 800}, {40, 0, 0, 0}));  // its right face: 200 mm towards (4, -3)
  const struct {
    const Outline& member;
    std::vector<Point> corners, atFace;
  } straight[] = {
      {below, {{0, 0}, {4000, 0}, {6000, 0}, {0, 6000}}, {{0, 200}, {4000, 200}, {5800, 200}, {0, 6000}}},
      {below, {{0, 0}, {4000, 0}, {6000, 0}, {0, -6000}}, {{0, -200}, {4000, -200}, {5800, -200}, {0, -6000}}},
      {slant, {{0, 0}, {1000, 1335}, {3000, 4000}, {3000, 0}}, {{250, 0}, {1161, 1214}, {3000, 3667}, {3000, 0}}},
  };
  for (auto [member, from, to] : straight) {
    for (std::size_t turn = 0; turn < 2 * from.size(); ++turn) {
      if (turn == from.size()) std::ranges::reverse(from), std::ranges::reverse(to);
      EXPECT_EQ(CornersAtFaces(from, std::array{&member}, 500), to) << to[0].x << "," << to[0].y;
      std::ranges::rotate(from, from.begin() + 1), std::ranges::rotate(to, to.begin() + 1);
    }
  }
}

TEST(SlabJoints, LieWhereAnEdgeEndsOnTheMember) {
  const Outline alongX = OutlineOf(BeamAt({0, 0, 1200, 0}, {60, -40, 1140, 40})),
                alongY = OutlineOf(BeamAt({0, 0, 0, 1200}, {-40, 60, 40, 1140}));
  const Outline slant = OutlineOf(BeamAt({0, 0, 600, 800}, {40, 0, 0, 0})), arc = OutlineOf(BeamAt({0, 0, 1200, 0}, {}, MemberShape::Arc));
  const struct {
    const char* what;
    const Outline& member;
    std::vector<Point> slab;
    std::string joints;  // side and length
  } cases[] = {
      {"above", alongX, {{200, 200}, {5800, 200}, {5800, 5800}, {200, 5800}}, "left 5400, "},
      {"below, half as long", alongX, {{3000, -4000}, {6000, -4000}, {6000, -200}, {3000, -200}}, "right 2700, "},
      {"above, with a corner that points inward", alongX, {{0, 0}, {6000, 0}, {9000, -3000}, {6000, 6000}}, "left 5400, "},
      {"below, with a corner on its straight side", alongX, {{0, 0}, {3000, 0}, {6000, 0}, {0, -3000}}, "right 2700, right 2700, "},
      {"across it", alongX, {{0, -1000}, {6000, -1000}, {6000, 1000}, {0, 1000}}, ""},
      {"away from it", alongX, {{0, 205}, {6000, 205}, {6000, 1000}, {0, 1000}}, ""},
      {"a sloping edge", alongX, {{0, 0}, {6000, 5}, {3000, 3000}}, ""},
      {"9 mm", alongX, {{5691, 0}, {6000, 0}, {6000, 1000}, {5691, 1000}}, ""},
      {"at the right", alongY, {{200, 200}, {5800, 200}, {5800, 5800}, {200, 5800}}, "right 5400, "},
      {"a triangle along a diagonal", slant, {{0, 0}, {3000, 4000}, {0, 4000}}, "left 5000, "},
      {"on its other side", slant, {{0, 0}, {3000, 0}, {3000, 4000}}, "right 5000, "},
      {"an arc slab above its chord", alongX, {{0, 0}, {6000, 0}}, "left 5400, "},
      {"below it", alongX, {{6000, 0}, {0, 0}}, "right 5400, "},
      {"a curved beam", arc, {{0, 0}, {6000, 0}}, "left 0, "},
      {"the other way round", arc, {{6000, 0}, {0, 0}}, ""},
  };
  for (const auto& c : cases) {
    std::string joints;
    for (const SlabJoint& joint : SlabJointsAt(c.member, c.slab))
      joints += (joint.left ? "left " : "right ") + std::to_string(joint.length) + ", ";
    EXPECT_EQ(joints, c.joints) << c.what;
  }
}

TEST(SlabSizes, ATrapezoidIsAsLargeAsTheSlab) {
  const struct {
    const char* what;
    std::vector<Point> corners;
    std::array<double, 4> slope;
    std::array<Mm, 3> sizes;  // base and sides
  } cases[] = {
      {"a right angle", {{0, 0}, {4000, 0}, {0, 3000}}, {1, 1, 1, 1}, {4000, 3000, 0}},
      {"an oblique one", {{0, 0}, {3000, 3000}, {0, 6000}}, {1, 1, 1, 1}, {4243, 4243, 0}},
      {"none", {{0, 0}, {4000, 0}, {1000, 3000}}, {1, 1, 1, 1}, {4243, 2828, 0}},
      {"on slopes", {{0, 0}, {4000, 0}, {0, 3000}}, {1.1, 1, 1.1, 1}, {5000, 2856, 0}},
      {"a point", {{7, 7}, {7, 7}, {7, 7}}, {1, 1, 1, 1}, {0, 0, 0}},
      {"parallel sides", {{0, 0}, {4000, 0}, {3000, 3000}, {1000, 3000}}, {1, 1, 1, 1}, {3000, 4000, 2000}},
      {"on a slope", {{0, 0}, {4000, 0}, {3000, 3000}, {1000, 3000}}, {1, 1.2, 1, 1.2}, {3600, 4000, 2000}},
      {"no parallel sides", {{0, 0}, {4000, 0}, {4000, 4000}, {0, 3000}}, {1, 1, 1, 1}, {4000, 4000, 3000}},
      {"a kite", {{0, 0}, {2000, -1000}, {5000, 0}, {2000, 1000}}, {1, 1, 1, 1}, {5000, 1000, 1000}},
      {"an arrowhead", {{2000, -1000}, {1000, 0}, {2000, 1000}, {0, 0}}, {1, 1, 1, 1}, {1000, 1000, 1000}},
  };
  for (const auto& c : cases) {
    const Trapezoid found = TrapezoidOf(c.corners, c.slope);
    EXPECT_EQ((std::array{found.base, found.sides[0], found.sides[1]}), c.sizes) << c.what;
  }
}

TEST(SlabSizes, AnArcEndsAtTheFacesOfItsBeams) {
  SlabPlacementRecord record = {};
  const int chord[] = {0, 0, 800, 0};
  std::copy_n(chord, 4, record.reference);
  record.shape = MemberShape::Arc;
  record.arcRadius = 500;
  record.arcRise = 200;
  SlabSectionRecord section = {};
  section.thickness = 150;
  const PlacedSlab slab = Place(record, section, 0);
  const ArcSlab alone = MeasureArc(slab, {});
  EXPECT_EQ((std::array{alone.length, alone.chord, alone.rise, alone.radius, alone.angle}), (std::array{4636, 4000, 1000, 2500, 106260}));
  EXPECT_NEAR(alone.Area(), 2.795, 1e-9);

  const BeamSectionRecord girder = GirderSection();  // 400 x 800
  BeamPlacementRecord straight = GirderBetween(0, 0, 800, 0), round = straight;
  round.alignment = kCentred, round.shape = MemberShape::Arc;
  round.haunchEnd = 200;
  round.axisLength = 40;  // its outer face
  const std::vector<PlacedBeam> beams{Place(straight, girder, 0), Place(round, girder, 1)};
  const ArcCarriers carriers = ArcCarriersOf(slab, beams);
  ASSERT_TRUE(carriers.arc == &beams[1] && carriers.chord == &beams[0]);
  const ArcSlab carried = MeasureArc(slab, carriers);
  EXPECT_EQ((std::array{carried.chord, carried.rise, carried.radius, carried.inset}), (std::array{3098, 600, 2300, 200}));
  EXPECT_NEAR(carried.Area(), 1.276, 0.002);  // 2.3^2 / 2 x (1.4781 - sin 1.4781)

  record.level = 200;  // above both
  const PlacedSlab higher = Place(record, section, 0);
  EXPECT_EQ(ArcCarriersOf(higher, beams).chord, nullptr);
  record.arcRise = 0;
  EXPECT_EQ(MeasureArc(Place(record, section, 0), {}).Area(), 0);
}

}  // namespace
}  // namespace takeoff
