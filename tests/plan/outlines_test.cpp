#include "plan/bodies/outlines.h"

#include "plan/bodies/column_height.h"
#include "plan/bodies/member_area.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

using Recalculation = Storey;
using Areas = Storey;

TEST_F(Recalculation, ANewWidthKeepsTheAlignedEdge) {
  const struct { int alignment, low, high; } cases[] = {{0, -250, 150}, {1, -200, 200}, {2, -150, 250}};
  for (const auto& [alignment, low, high] : cases) {
    I32 outline[4];
    Store(outline, Point{0, -150}, Point{6000, 150});
    ResizeAcross(outline, {{0, 0}, {6000, 0}}, 400, alignment);
    EXPECT_EQ(Of(outline), (Words4{0, low / 5, 1200, high / 5}));
  }
}

TEST_F(Recalculation, MembersFollowTheirSections) {
  now().sections.columns = {ColumnSection(600, 400)};
  now().sections.isolatedFootings.resize(1);
  IsolatedFootingSectionRecord& triangle = now().sections.isolatedFootings[0];
  triangle.name.set("F1");
  triangle.shape = ColumnShape::Hexagon;
  triangle.sizeX = triangle.sizeY = 1000;
  AddColumn(6000, 6000).rotation = 1;
  AddColumn(0, 0).section = 2;               // no longer registered
  AddColumn(3000, 0).referenceX = 3100 / 5;  // its middle was set 100 beside its point
  now().columns[2].buildout.enteredLine[0] = 8;
  now().isolatedFootings.used = 2;
  for (IsolatedFooting& footing : now().isolatedFootings.Used()) {
    footing.section = 1;
    footing.alignmentX = footing.alignmentY = kCentred;
  }
  now().isolatedFootings[1].alignmentX = kLowEdge;
  Store(now().isolatedFootings[1].outline, Point{-100, -500}, Point{900, 500});

  cad.RecalculateStorey();
  ASSERT_EQ(now().columns.used, 2);
  EXPECT_EQ(Of(now().columns[0].outline), (Words4{1160, 1140, 1240, 1260}));
  EXPECT_EQ(Of(now().columns[1].outline), (Words4{540, -40, 660, 40}));
  EXPECT_EQ(now().columns[1].buildout.enteredLine[0], 8);  // moved into the gap with its lines
  EXPECT_EQ(Of(now().isolatedFootings[0].outline), (Words4{-200, -173, 200, 173}));
  EXPECT_EQ(Of(now().isolatedFootings[1].outline), (Words4{-20, -173, 380, 173})) << "its flush edge stays";
}

TEST_F(Recalculation, BeamsEndAtWhatStandsBeforeThem) {
  for (const Mm x : {0, 6000, 12000}) AddColumn(x, 0);
  Place({{0, 0}, {6000, 0}});
  Place({{3000, 0}, {3000, 4000}}, kSmallBeam);
  Place({{6000, 0}, {12000, 0}});
  now().columns[2] = {};
  now().columns.used = 2;
  now().beams[2].outline[2] = 2450;  // entered: 250 beyond its axis
  now().sections.columns = {ColumnSection(800, 800)};
  now().sections.girders = {BeamSection(500, 700)};

  cad.RecalculateStorey();
  EXPECT_EQ(Outlines(), (std::vector<Words4>{{80, -50, 1120, 50}, {1280, -50, 2450, 50}, {575, 50, 625, 800}}));
}

TEST_F(Recalculation, ABaseProjectsAtAFreeEndByItsNewWidth) {
  ContinuousFootingSectionRecord& section = now().sections.continuousFootings.emplace_back();
  section.name.set("J1");
  section.baseWidth = 1200;
  section.stemWidth = section.stemHeight = section.baseThickness = 400;
  state.placement.section = 1;
  for (const Segment line : {Segment{{0, 0}, {6000, 0}}, {{0, 5000}, {3000, 9000}}}) {
    LinePlacementRequest request = Line(line, kStripFamily);
    request.projectBase = true;
    cad.PlaceLineMember(request);
  }
  LinePlacementRequest beam = Line({{0, 0}, {6000, 0}}, kFoundationBeam);
  beam.level = section.baseThickness + section.stemHeight;  // in its stem
  cad.PlaceLineMember(beam);
  now().continuousFootings[0].baseOutline[2] = 1250;  // entered: 250 beyond its axis
  section.baseWidth = 1800;

  cad.RecalculateStorey();
  EXPECT_EQ(Of(now().continuousFootings[0].baseOutline), (Words4{-140, -180, 1250, 180}));
  EXPECT_EQ(Of(now().continuousFootings[1].baseOutline), (Words4{180, 0, -140, -140}));
}

TEST_F(Recalculation, ASlabFollowsTheBeamsAroundIt) {
  for (const Mm y : {0, 6000}) Place({{0, y}, {6000, y}});
  PlaceSlabs({0, 0}, {6000, 6000});
  now().sections.girders = {BeamSection(600, 700)};
  cad.RecalculateStorey();
  EXPECT_EQ(Of(now().slabs[0].outline), (Words4{0, 60, 1200, 1140}));
  EXPECT_EQ(Of(now().slabs[0].reference), (Words4{0, 0, 1200, 1200}));

  Place({{4500, 0}, {4500, 6000}}, kSmallBeam);
  Place({{6000, 0}, {6000, 6000}});
  cad.RecalculateStorey();
  ASSERT_EQ(now().slabs.used, 2) << "the small beam runs through it";
  EXPECT_EQ(Of(now().slabs[0].outline), (Words4{0, 60, 875, 1140}));
  EXPECT_EQ(Of(now().slabs[1].outline), (Words4{925, 60, 1140, 1140}));
}

TEST_F(Recalculation, AColumnStandsOnItsFooting) {
  now().sections.isolatedFootings.resize(1);
  IsolatedFootingSectionRecord& section = now().sections.isolatedFootings[0];
  section.name.set("F1");
  section.sizeX = section.sizeY = 2000;
  section.baseHeight = 300;
  section.slopeHeight = 700;
  AddColumn(0, 0);
  AddColumn(6000, 0);
  IsolatedFooting& footing = now().isolatedFootings[now().isolatedFootings.used++];
  footing.section = 1;
  footing.level = -1500 / 5;
  Store(footing.outline, Point{-1000, -1000}, Point{1000, 1000});
  Place({{0, 0}, {6000, 0}}, kFoundationBeam);
  state.currentStorey = 0;
  const ColumnHeightRecord height = ColumnHeightData(state, 0);
  EXPECT_EQ(height.baseDepth, 1500);
  EXPECT_EQ(height.baseHeight, 1000);
  EXPECT_EQ(height.height, 500);
  EXPECT_EQ(FootingUnderColumn(now(), now().columns[0]), 1);
  EXPECT_EQ(FootingUnderColumn(now(), now().columns[1]), 0);

  now().beams[0].level = -600 / 5;  // below the footing, where the column of the next storey does not reach
  state.below = now();
  now().isolatedFootings.used = now().beams.used = 0;
  state.currentStorey = 1;
  EXPECT_EQ(ColumnHeightData(state, 0).lowerBeamTop, 0);
  EXPECT_EQ(ColumnHeightData(state, 1).lowerBeamTop, -600);
}

TEST_F(Recalculation, BarsRunThroughAColumnIntoTheNextBeam) {
  for (const Mm x : {0, 6000, 12000}) AddColumn(x, 0);
  Place({{0, 0}, {12000, 0}});
  const auto joined = [&](int slope, int step) {
    state.spec.bend.slope[BendRules::kLevelStep] = slope;
    state.spec.bend.step[BendRules::kLevelStep] = step;
    return FindJoiningBeam(state, 0, 1, 300, false);
  };
  EXPECT_EQ(joined(0, 0), 1);
  EXPECT_EQ(FindJoiningBeam(state, 1, 1, 300, true), 0);
  now().beams[1].level = -100 / 5;
  EXPECT_EQ(joined(0, 50), -1);
  EXPECT_EQ(joined(6, 0), -1);
  EXPECT_EQ(joined(3, 0), 1);
}

TEST_F(Areas, APointFindsTheMemberWhoseAreaHoldsIt) {
  AddColumn(0, 0);
  AddColumn(6000, 0);
  Place({{0, 0}, {6000, 0}});
  EXPECT_EQ(MemberAtPoint(state, MemberKind::Column, {6300, 300}), 2);  // its corner
  EXPECT_EQ(MemberAtPoint(state, MemberKind::Column, {6301, 300}), 0);
  EXPECT_EQ(MemberAtPoint(state, MemberKind::Beam, {3000, 200}), 1);
  EXPECT_EQ(MemberAtPoint(state, MemberKind::Beam, {3000, 205}), 0);
  state.currentLevel = 100;
  EXPECT_EQ(MemberAtPoint(state, MemberKind::Beam, {3000, 200}), 0);  // stands at another level
}

}  // namespace
}  // namespace plan
