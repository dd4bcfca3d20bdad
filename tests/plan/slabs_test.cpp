#include "plan/engine/search.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

class Slabs : public Storey {
 protected:
  void Girders() {  // along all four edges of 6000 x 6000
    Place({{0, 0}, {6000, 0}});
    Place({{0, 6000}, {6000, 6000}});
    for (const Mm x : {0, 6000}) AddBeam({{x - 200, -200}, {x + 200, 6200}}, {{x, 0}, {x, 6000}});
  }
  void AddBeam(Box body, Segment axis, Mm level = 0) {
    Beam& beam = now().beams[now().beams.used++];
    beam.sectionWord = kSmallBeam * 256 + 1;
    beam.alignment = kCentred, beam.shape = MemberShape::Straight;
    beam.level = ToUnits(level);
    Store(beam.outline, body);
    Store(beam.axis, axis);
  }
  SlabPlacementRequest Region(Point from, Point to) {
    SlabPlacementRequest request;
    request.corners = {from, to};
    request.section = 1;
    return request;
  }
  std::vector<std::pair<Words4, Words4>> Placed() {  // slab and reference rectangle in mm
    const auto mm = [](Words4 words) {
      for (int& word : words) word *= 5;
      return words;
    };
    std::vector<std::pair<Words4, Words4>> slabs;
    for (const Slab& slab : now().slabs.Used()) slabs.push_back({mm(Of(slab.outline)), mm(Of(slab.reference))});
    return slabs;
  }
  using Rectangles = std::vector<std::pair<Words4, Words4>>;
};

TEST_F(Slabs, ARegionFillsWithOneSlabForEachBay) {
  Girders();
  cad.PlaceSlabsInRegion(Region({0, 0}, {6000, 6000}));
  EXPECT_EQ(Placed(), (Rectangles{{{200, 200, 5800, 5800}, {0, 0, 6000, 6000}}}));

  cad.ClearSlabs();
  AddBeam({{2875, 0}, {3125, 6000}}, {{3000, 0}, {3000, 6000}});
  cad.PlaceSlabsInRegion(Region({6000, 6000}, {0, 0}));
  cad.PlaceSlabsInRegion(Region({0, 0}, {6000, 6000}));  // the same again doubles nothing
  EXPECT_EQ(Placed(), (Rectangles{{{200, 200, 2875, 5800}, {0, 0, 3000, 6000}}, {{3125, 200, 5800, 5800}, {3000, 0, 6000, 6000}}}));

  cad.ClearSlabs();
  AddBeam({{200, 1875}, {2875, 2125}}, {{0, 2000}, {3000, 2000}});
  cad.PlaceSlabsInRegion(Region({0, 0}, {6000, 6000}));
  ASSERT_EQ(now().slabs.used, 3);
  EXPECT_EQ(Placed()[2].first, (Words4{3125, 200, 5800, 5800})) << "the beam beside it does not divide it";
}

TEST_F(Slabs, OnlyTheBaysWithASmallBeamAreHalved) {
  for (const Mm y : {0, 5000, 10000})
    for (const Mm x : {0, 6000}) AddBeam({{x + 300, y - 200}, {x + 5700, y + 200}}, {{x, y}, {x + 6000, y}});
  for (const Mm x : {0, 6000, 12000})
    for (const Mm y : {0, 5000}) AddBeam({{x - 200, y + 300}, {x + 200, y + 4700}}, {{x, y}, {x, y + 5000}});
  AddBeam({{2850, 200}, {3150, 4800}}, {{3000, 0}, {3000, 5000}});
  AddBeam({{6200, 7350}, {11800, 7650}}, {{6000, 7500}, {12000, 7500}});
  cad.PlaceSlabsInRegion(Region({0, 0}, {12000, 10000}));
  Rectangles slabs = Placed();
  std::ranges::sort(slabs);
  EXPECT_EQ(slabs, (Rectangles{{{200, 200, 2850, 4800}, {0, 0, 3000, 5000}},
                               {{200, 5200, 5800, 9800}, {0, 5000, 6000, 10000}},
                               {{3150, 200, 5800, 4800}, {3000, 0, 6000, 5000}},
                               {{6200, 200, 11800, 4800}, {6000, 0, 12000, 5000}},
                               {{6200, 5200, 11800, 7350}, {6000, 5000, 12000, 7500}},
                               {{6200, 7650, 11800, 9800}, {6000, 7500, 12000, 10000}}}));
}

TEST_F(Slabs, ABeamUnderTheSlabDoesNotDivideIt) {
  for (const auto& [level, slabs] : {std::pair(-150, 1), std::pair(-145, 2)}) {
    now().beams.used = 0;
    AddBeam({{2875, 0}, {3125, 6000}}, {{3000, 0}, {3000, 6000}}, level);
    cad.ClearSlabs();
    cad.PlaceSlabsInRegion(Region({0, 0}, {6000, 6000}));
    EXPECT_EQ(now().slabs.used, slabs) << level;
  }
}

TEST_F(Slabs, AShortBeamDoesNotDivideASlab) {
  for (const auto& [reach, slabs] : {std::pair(195, 1), std::pair(200, 2)}) {
    now().beams.used = 0;
    AddBeam({{1375, -1000}, {1625, reach}}, {{1500, -1000}, {1500, reach}});
    cad.ClearSlabs();
    cad.PlaceSlabsInRegion(Region({0, 0}, {3000, 2000}));
    EXPECT_EQ(now().slabs.used, slabs) << reach;
  }
}

TEST_F(Slabs, AReplacedSlabKeepsItsBuildout) {
  cad.PlaceSlabsInRegion(Region({0, 0}, {3000, 3000}));
  cad.PlaceSlabsInRegion(Region({3000, 0}, {6000, 3000}));
  now().slabs[1].buildout.enteredLine[0] = 9;
  now().slabs[1].voidPitch = 400;
  EXPECT_EQ(cad.ReplaceSlabsInRegion(Region({3000, 0}, {6000, 3000})), Placed::Done);
  EXPECT_EQ(now().slabs[1].buildout.enteredLine[0], 9);
  EXPECT_EQ(now().slabs[1].voidPitch, 400);
  EXPECT_EQ(cad.ReplaceSlabsInRegion(Region({3000, 0}, {3100, 3000})), Placed::Nothing);
  EXPECT_EQ(now().slabs.used, 2);
}

TEST_F(Slabs, CornersFindASlabInAnyOrder) {
  SlabPlacementRequest request = Region({0, 0}, {3000, 0});
  request.corners = {{{0, 0}, {3000, 0}, {3000, 2000}, {0, 2500}}};
  request.shape = MemberShape::Quadrilateral;
  state.placement.targetMember = 0;
  ASSERT_EQ(cad.RegisterSlab(request), Placed::Done);
  request.corners[3] = {3000, 4000};
  EXPECT_EQ(cad.RegisterSlab(request), Placed::Nothing);  // three corners on one line

  state.picked.at = {{{3000, 2000}, {0, 2500}, {0, 0}, {3000, 0}}};
  EXPECT_EQ(FindSlab(state, PickMode::SlabByFourPoints), 1);
  state.placement.formwork.slab = {4, 5, 6};
  cad.SetSlabFormwork(MemberShape::Quadrilateral);
  EXPECT_EQ(now().slabs[0].sideFormwork, 5);
  cad.DeleteSlabs(state.picked.at, MemberShape::Quadrilateral, 0);
  EXPECT_EQ(now().slabs.used, 0);
}

}  // namespace
}  // namespace plan
