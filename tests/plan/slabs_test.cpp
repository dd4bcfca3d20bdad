#include <functional>
#include <map>
#include <random>
#include <sstream>

#include "common/buildout/buildout_line.h"
#include "common/buildout/slab_openings.h"
#include "plan/bodies/search.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

class Slabs : public Storey {
 protected:
  Slabs() {
    now().sections.slabs.resize(2, now().sections.slabs[0]);
    now().sections.girders.push_back(BeamSection(500, 700));
  }
  void Girders() {  // along all four edges of 6000 x 6000
    for (const Mm at : {0, 6000}) Place({{0, at}, {6000, at}}), Place({{at, 0}, {at, 6000}});
  }
  SlabPlacementRequest Region(Point from, Point to) {
    SlabPlacementRequest request;
    request.corners = {from, to};
    request.section = 1;
    return request;
  }
  void PlaceWall(Segment line) {
    now().sections.walls.resize(1);
    now().sections.walls[0].name.set("W18");
    now().sections.walls[0].thickness = 180;
    ASSERT_TRUE(cad.BuildLineSection(line, 1, 0));
    WallEditRecord record{};
    ASSERT_TRUE(cad.PreparePanelWall(0, record));
    record.section = 1;
    cad.StorePanelWalls(0, record);
  }
  std::vector<std::pair<Words4, Words4>> Rects() {  // slab and reference rectangle in mm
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
  cad.PlaceSlabs(Region({0, 0}, {6000, 6000}));
  EXPECT_EQ(Rects(), (Rectangles{{{200, 200, 5800, 5800}, {0, 0, 6000, 6000}}}));

  cad.Clear(kSlabs);
  Place({{3000, 0}, {3000, 6000}}, kSmallBeam);
  cad.PlaceSlabs(Region({6000, 6000}, {0, 0}));
  cad.PlaceSlabs(Region({0, 0}, {6000, 6000}));  // the same again doubles nothing
  EXPECT_EQ(Rects(), (Rectangles{{{200, 200, 2875, 5800}, {0, 0, 3000, 6000}}, {{3125, 200, 5800, 5800}, {3000, 0, 6000, 6000}}}));

  cad.Clear(kSlabs);
  Place({{0, 2000}, {3000, 2000}}, kSmallBeam);
  cad.PlaceSlabs(Region({0, 0}, {6000, 6000}));
  ASSERT_EQ(now().slabs.used, 3);
  EXPECT_EQ(Rects()[2].first, (Words4{3125, 200, 5800, 5800})) << "the beam beside it does not divide it";
}

TEST_F(Slabs, OnlyTheBaysWithASmallBeamAreHalved) {
  for (const Mm y : {0, 5000, 10000}) Place({{0, y}, {12000, y}});
  for (const Mm x : {0, 6000, 12000}) Place({{x, 0}, {x, 10000}});
  Place({{3000, 0}, {3000, 5000}}, kSmallBeam);
  Place({{6000, 7500}, {12000, 7500}}, kSmallBeam);
  cad.PlaceSlabs(Region({0, 0}, {12000, 10000}));
  Rectangles slabs = Rects();
  std::ranges::sort(slabs);
  EXPECT_EQ(slabs, (Rectangles{{{200, 200, 2875, 4800}, {0, 0, 3000, 5000}},
                               {{200, 5200, 5800, 9800}, {0, 5000, 6000, 10000}},
                               {{3125, 200, 5800, 4800}, {3000, 0, 6000, 5000}},
                               {{6200, 200, 11800, 4800}, {6000, 0, 12000, 5000}},
                               {{6200, 5200, 11800, 7375}, {6000, 5000, 12000, 7500}},
                               {{6200, 7625, 11800, 9800}, {6000, 7500, 12000, 10000}}}));
}

TEST_F(Slabs, ABeamUnderTheSlabDoesNotDivideIt) {
  for (const auto& [level, builtUp, slabs] : {std::tuple(-150, 0, 1), {-145, 0, 2}, {-150, 50, 2}}) {
    cad.Clear(kBeams);
    LinePlacementRequest beam = Line({{3000, 0}, {3000, 6000}}, kSmallBeam);
    beam.level = level;
    beam.beam.buildoutThickness[1] = builtUp;
    cad.PlaceLineMember(beam);
    cad.Clear(kSlabs);
    cad.PlaceSlabs(Region({0, 0}, {6000, 6000}));
    EXPECT_EQ(now().slabs.used, slabs) << level;
  }
}

TEST_F(Slabs, AMemberDividesOrBoundsASlabOnlyWhereItRuns) {
  const struct {
    std::vector<Segment> girders;
    std::vector<Words4> bodies;
  } cases[] = {{{{{6000, 5000}, {12000, 5000}}}, {{0, 0, 6000, 5000}, {6000, 0, 12000, 4800}}},
               {{{{6000, 0}, {12000, 0}}, {{0, 2500}, {12000, 2500}}},  // the first one divides only what lies beside it
                {{0, 0, 6000, 2300}, {0, 2700, 12000, 5000}, {6000, 200, 12000, 2300}}},
               {{{{9000, 0}, {9000, 2500}}}, {{0, 0, 8800, 2500}, {0, 2500, 12000, 5000}, {9200, 0, 12000, 2500}}},
               {{{{0, 2500}, {3000, 2500}}, {{3000, 0}, {3000, 2500}}},  // round a stair
                {{0, 0, 2800, 2300}, {0, 2700, 3000, 5000}, {3000, 2500, 12000, 5000}, {3200, 0, 12000, 2500}}}};
  for (const auto& [girders, bodies] : cases) {
    for (const bool slabFirst : {false, true}) {
      cad.Clear(kBeams | kSlabs);
      if (slabFirst) cad.PlaceSlabs(Region({0, 0}, {12000, 5000}));
      for (const Segment& girder : girders) Place(girder);
      if (!slabFirst) cad.PlaceSlabs(Region({0, 0}, {12000, 5000}));
      std::vector<Words4> found;
      for (const auto& [body, region] : Rects()) found.push_back(body);
      std::ranges::sort(found);
      EXPECT_EQ(found, bodies) << girders[0].a << slabFirst;
    }
  }
}

TEST_F(Slabs, WhatAGirderEndingAtItsEdgeHasDividedIsOneAgainButNotTheNextBay) {
  cad.PlaceSlabs(Region({0, 0}, {6000, 5000}));
  cad.PlaceSlabs(Region({6000, 0}, {12000, 5000}));
  for (const auto& [from, to, slabs] : {std::tuple(0, 3000, 3), {3000, 6000, 2}, {6000, 12000, 2}}) {
    Place({{from, 5000}, {to, 5000}});
    EXPECT_EQ(now().slabs.used, slabs) << to;
  }
}

TEST_F(Slabs, AShortBeamDoesNotDivideASlab) {
  for (const auto& [reach, slabs] : {std::pair(500, 1), std::pair(600, 3)}) {
    cad.Clear(kBeams);
    Place({{1500, -1000}, {1500, reach}}, kSmallBeam);
    cad.Clear(kSlabs);
    cad.PlaceSlabs(Region({0, 0}, {3000, 2000}));
    EXPECT_EQ(now().slabs.used, slabs) << reach;
  }
}

TEST_F(Slabs, ABayEndsAtItsOwnGirdersAlsoWhenItIsSetWithTheNextOne) {
  for (const Mm y : {0, 5000, 10000}) Place({{0, y}, {6000, y}});
  Place({{6000, 0}, {6000, 5000}});
  LinePlacementRequest wider = Line({{6000, 5000}, {6000, 10000}});
  wider.section = 2;
  cad.PlaceLineMember(wider);
  cad.PlaceSlabs(Region({0, 0}, {6000, 10000}));
  EXPECT_EQ(Rects(), (Rectangles{{{0, 200, 5800, 4800}, {0, 0, 6000, 5000}}, {{0, 5200, 5750, 9800}, {0, 5000, 6000, 10000}}}));
}

TEST_F(Slabs, AGirderRoundTheCornerOfASlabDoesNotBoundIt) {
  Place({{6000, 5000}, {12000, 5000}});
  Place({{6000, 0}, {6000, 5000}});
  cad.RecalculateStorey();
  ASSERT_EQ(Of(now().beams[0].outline)[0], 5800 / 5) << "the corner is its own";
  cad.PlaceSlabs(Region({0, 5000}, {6000, 10000}));
  EXPECT_EQ(Rects(), (Rectangles{{{0, 5000, 6000, 10000}, {0, 5000, 6000, 10000}}}));
}

TEST_F(Slabs, WhatIsSetTakesThePlaceOfWhatItCovers) {
  const Words4 whole{200, 200, 5800, 5800}, left{200, 200, 2875, 5800}, right{3125, 200, 5800, 5800};
  const auto bodies = [&] {
    std::map<Words4, int> sections;
    for (const Slab& slab : now().slabs.Used()) {
      Words4 body = Of(slab.outline);
      for (int& word : body) word *= 5;
      sections[body] += slab.section;
    }
    return sections;
  };
  using Bodies = std::map<Words4, int>;
  Girders();
  SlabPlacementRequest half = Region({0, 0}, {3000, 6000});
  half.section = 2;
  cad.PlaceSlabs(Region({0, 0}, {6000, 6000}));
  cad.PlaceSlabs(half);
  EXPECT_EQ(bodies(), (Bodies{{{200, 200, 3000, 5800}, 2}, {{3000, 200, 5800, 5800}, 1}})) << "the rest of the old one stays";

  cad.PlaceSlabs(Region({0, 0}, {6000, 6000}));
  Place({{3000, 0}, {3000, 6000}}, kSmallBeam);
  EXPECT_EQ(bodies(), (Bodies{{left, 1}, {right, 1}})) << "a beam divides the slab through which it runs";
  cad.Refitted({{3000, 0}, {3000, 6000}}, [&] { cad.DeleteOnLine(MemberKind::Beam, {{3000, 0}, {3000, 6000}}, MemberShape::Straight, 0); });
  EXPECT_EQ(bodies(), (Bodies{{whole, 1}})) << "and without it this is one again";

  cad.Clear(kBeams | kSlabs);
  Place({{0, 0}, {0, 3000}});
  cad.PlaceSlabs(Region({0, 0}, {6000, 6000}));
  half.corners[1] = {3000, 3000};
  cad.PlaceSlabs(half);
  EXPECT_EQ(bodies(), (Bodies{{{200, 0, 3000, 3000}, 2}, {{0, 3000, 3000, 6000}, 1}, {{3000, 0, 6000, 6000}, 1}}))
      << "a beam beside the new one alone does not divide the rest";
}

TEST_F(Slabs, AFloorSetAgainLeavesLoweredSlabsAtTheirLevel) {
  using Widths = std::map<Mm, Mm>;  // by level
  const struct {
    Mm lowered, setAt;
    Widths widths;
  } cases[] = {{-100, 0, {{-100, 2000}, {0, 4000}}},
               {-1000, 0, {{-1000, 2000}, {0, 4000}}},
               {-1005, 0, {{-1005, 0}, {0, 6000}}},  // it belongs to another floor
               {-900, 50, {{50, 6000}}}};
  for (const auto& [lowered, setAt, widths] : cases) {
    cad.Clear(kSlabs);
    cad.PlaceSlabs(Region({0, 0}, {2000, 1000}));
    now().slabs[0].level = ToUnits(lowered);
    cad.PlaceSlabs(Region({2000, 0}, {6000, 1000}));
    SlabPlacementRequest floor = Region({0, 0}, {6000, 1000});
    floor.section = 2;
    floor.level = setAt;
    cad.PlaceSlabs(floor);
    Widths found;
    for (const Slab& slab : now().slabs.Used()) found[ToMm(slab.level)] += slab.section == 2 ? RectangleOf(slab.outline).Width() : 0;
    EXPECT_EQ(found, widths) << lowered;
  }
  cad.Clear(kSlabs);
  Place({{0, 0}, {3000, 0}});
  Place({{0, 2000}, {6000, 2000}}, kSmallBeam);
  for (int run = 0; run < 2; ++run) {
    cad.PlaceSlabs(Region({0, 0}, {6000, 4000}));
    EXPECT_EQ(now().slabs.used, 3) << "beyond the small beam no girder ends";
    for (Slab& slab : now().slabs.Used()) slab.level = ToUnits(-250);
  }
  cad.Clear(kSlabs);
  Place({{2000, 2000}, {2000, 4000}}, kSmallBeam);
  for (int run = 0; run < 2; ++run) {
    cad.PlaceSlabs(Region({0, 0}, {6000, 4000}));
    EXPECT_EQ(now().slabs.used, 4) << "two on each side of it";
    for (Slab& slab : now().slabs.Used()) slab.level = RectangleOf(slab.reference) == Box{{0, 2000}, {2000, 4000}} ? ToUnits(-50) : Unit{0};
  }
}

TEST_F(Slabs, ASlabSetAgainKeepsWhatBelongsToIt) {
  cad.PlaceSlabs(Region({0, 0}, {3000, 3000}));
  cad.PlaceSlabs(Region({3000, 0}, {6000, 3000}));
  Slab& slab = now().slabs[1];
  slab.buildout.enteredLine[0] = 9;
  slab.buildout.inUse[takeoff::kBlockLines] = '1';
  slab.openingKind = SlabOpeningKind::Rectangle;
  slab.openingSize[0] = slab.openingSize[1] = 400;
  slab.voidDirectionAndCount.Set(1, false);
  slab.dummy = true;
  Place({{6000, 0}, {6000, 3000}});  // its outline changes, too
  SlabPlacementRequest other = Region({3000, 0}, {6000, 3000});
  other.section = 2;
  EXPECT_EQ(cad.PlaceSlabs(other), Placed::Done);
  Place({{4000, 0}, {4000, 3000}}, kSmallBeam);
  ASSERT_EQ(now().slabs.used, 3);
  const Slab &larger = now().slabs[1], &smaller = now().slabs[2];
  EXPECT_EQ(larger.section, 2);
  EXPECT_EQ(larger.buildout.enteredLine[0], 9);
  EXPECT_EQ(larger.buildout.enteredLine[1], 0) << "once";
  EXPECT_EQ(larger.openingSize[0], 400);
  EXPECT_EQ(smaller.buildout.enteredLine[0], 0);
  EXPECT_EQ(smaller.openingSize[0], 0) << "an opening does not double";
  EXPECT_TRUE(larger.dummy && smaller.dummy);

  EXPECT_EQ(cad.PlaceSlabs(Region({3000, 0}, {3100, 3000})), Placed::Nothing);
  EXPECT_EQ(now().slabs.used, 3);

  now().slabs[0].bottomFormwork = 3;  // the panel shows the first one: what is left as it is there stays as each has it
  now().slabs[1].bottomFormwork = now().slabs[2].bottomFormwork = 2;
  state.placement.targetMember = 1;
  SlabPlacementRequest all = Region({0, 0}, {6000, 3000});
  all.formwork[0] = 3;
  cad.PlaceSlabs(all);
  EXPECT_EQ(now().slabs[0].bottomFormwork, 3);
  EXPECT_EQ(now().slabs[now().slabs.used - 1].bottomFormwork, 2);
}

TEST_F(Slabs, TwoSlabsSetAgainAsOneKeepWhatBothHad) {
  for (const Mm second : {400, 500}) {
    cad.Clear(kSlabs);
    for (const int bay : {0, 1}) {
      cad.PlaceSlabs(Region({3000 * bay, 0}, {3000 * bay + 3000, 3000}));
      Slab& slab = now().slabs[bay];
      slab.buildout.enteredLine[0] = 7 + bay;
      slab.buildout.inUse[takeoff::kBlockLines] = '1';
      slab.openingKind = SlabOpeningKind::Rectangle;
      slab.openingSize[0] = 400;
      slab.openingSize[1] = bay == 0 ? 400 : second;
      slab.voidDirectionAndCount.Set(1 + bay, false);
    }
    cad.PlaceSlabs(Region({0, 0}, {6000, 3000}));
    ASSERT_EQ(now().slabs.used, 1);
    const Slab& both = now().slabs[0];
    EXPECT_EQ(std::pair(+both.buildout.enteredLine[0], +both.buildout.enteredLine[1]), std::pair(7, 8));
    EXPECT_EQ(std::string_view(both.buildout.inUse + takeoff::kBlockLines, 2), "11");
    EXPECT_EQ(takeoff::SlabOpenings::Of(both).count, second == 400 ? 3 : 1);
    EXPECT_EQ(host.messages.empty(), second == 400) << "openings of another size are lost, which is told";
  }
}

TEST_F(Slabs, WithoutItsBeamASlabIsOneAgainWithAllThatItsHalvesHave) {
  const Segment middle{{3000, 0}, {3000, 3000}};
  const auto divided = [&](auto change) {  // how many slabs stay after the beam has come, something was changed, and the beam has gone
    cad.Clear(kSlabs);
    cad.PlaceSlabs(Region({0, 0}, {6000, 3000}));
    Slab& slab = now().slabs[0];
    slab.openingKind = SlabOpeningKind::Rectangle;
    slab.openingSize[0] = slab.openingSize[1] = 400;
    slab.voidDirectionAndCount.Set(2, false);
    slab.buildout.enteredLine[0] = 7;
    slab.buildout.inUse[takeoff::kBlockLines] = '1';
    Place(middle, kSmallBeam);
    EXPECT_EQ(now().slabs.used, 2);
    change(now().slabs[0], now().slabs[1]);
    cad.Refitted({middle.a, middle.b}, [&] { cad.DeleteOnLine(MemberKind::Beam, middle, MemberShape::Straight, 0); });
    return now().slabs.used;
  };
  const auto opening = [](Slab& slab, int size) {
    slab.openingKind = SlabOpeningKind::Rectangle;
    slab.openingSize[0] = slab.openingSize[1] = size;
    slab.voidDirectionAndCount.Set(1, false);
  };
  EXPECT_EQ(divided([](Slab&, Slab&) {}), 1);
  EXPECT_EQ(Rects(), (Rectangles{{{0, 0, 6000, 3000}, {0, 0, 6000, 3000}}}));
  EXPECT_EQ(divided([&](Slab&, Slab& other) {
              opening(other, 400);
              other.buildout.enteredLine[0] = 8;
              other.buildout.inUse[takeoff::kBlockLines] = '1';
            }),
            1);
  const Slab& whole = now().slabs[0];
  EXPECT_EQ(takeoff::SlabOpenings::Of(whole).count, 3);
  EXPECT_EQ(std::pair(+whole.buildout.enteredLine[0], +whole.buildout.enteredLine[1]), std::pair(7, 8));

  EXPECT_EQ(divided([&](Slab&, Slab& other) { opening(other, 500); }), 2) << "a slab has openings of one size";
  EXPECT_EQ(divided([&](Slab& one, Slab& other) {
              opening(other, 400);
              one.buildoutFlags.flags = takeoff::kLinesFixed;
            }),
            2)
      << "lines that were edited are those of the half";
}

TEST_F(Slabs, WhateverBeamsComeAndGoABayIsDividedAsIfItsSlabWasSetLast) {
  std::mt19937 chance(7);
  const auto upTo = [&](int most) { return static_cast<int>(chance() % static_cast<unsigned>(most + 1)); };
  std::vector<Segment> beams;  // each ends at girders or at those before it
  const std::function<void(Box, int)> divide = [&](const Box& bay, int times) {
    Mm Point::*const across = upTo(1) == 0 ? &Point::x : &Point::y;
    const Mm width = bay.high.*across - bay.low.*across;
    if (width < 2000 || times == 0) return;
    Box low = bay, high = bay;
    low.high.*across = high.low.*across = bay.low.*across + 1000 * (1 + upTo(width / 1000 - 2));
    beams.push_back({high.low, low.high});
    divide(low, times - 1);
    divide(high, times - 1);
  };
  const auto setSlab = [&] {
    cad.Clear(kSlabs);
    cad.PlaceSlabs(Region({0, 0}, {6000, 6000}));
  };
  const auto slabs = [&] {
    Rectangles found = Rects();
    std::ranges::sort(found);
    return found;
  };
  for (int run = 0; run < 150; ++run) {
    cad.Clear(kBeams);
    Girders();
    setSlab();
    beams.clear();
    divide({{0, 0}, {6000, 6000}}, 1 + upTo(2));
    std::vector<Segment> order = beams;
    std::ranges::shuffle(order, chance);
    std::ostringstream steps;
    for (const Segment& line : order) {
      Place(line, kSmallBeam);
      steps << " set " << line.a << line.b;
    }
    for (int gone = upTo(2); gone > 0 && !beams.empty(); --gone, beams.pop_back()) {
      const auto [a, b] = beams.back();
      cad.Refitted({a, b}, [&] { cad.DeleteOnLine(MemberKind::Beam, {a, b}, MemberShape::Straight, 0); });
      steps << " deleted " << a << b;
    }
    const Rectangles revised = slabs();
    setSlab();
    ASSERT_EQ(revised, slabs()) << steps.str();
  }
}

TEST_F(Slabs, VoidsFromEdgeToEdgeFillASlabAgainThatNothingDivides) {
  const Segment middle{{3000, 0}, {3000, 3000}};
  for (const Mm length : {6000, 1000}) {
    cad.Clear(kSlabs);
    cad.PlaceSlabs(Region({0, 0}, {6000, 3000}));
    takeoff::SlabOpenings voids{
        .voids = true, .form = takeoff::SlabOpenings::kRound, .size = 100, .count = 6, .pitch = 500, .length = length};
    voids.StoreIn(now().slabs[0]);
    Place(middle, kSmallBeam);
    ASSERT_EQ(now().slabs.used, 2);
    EXPECT_EQ(now().slabs[1].voidLength, length == 6000 ? 2875 : 1000);
    cad.Refitted({middle.a, middle.b}, [&] { cad.DeleteOnLine(MemberKind::Beam, middle, MemberShape::Straight, 0); });
    EXPECT_EQ(now().slabs.used, length == 6000 ? 1 : 2) << "nobody knows how long the others would be";
    EXPECT_EQ(now().slabs[0].voidLength, length);
  }
}

TEST_F(Slabs, OfASlabThatAnOlderProjectHasTwiceTheOneWithOpeningsStays) {
  for (const int builtOut : {0, 1}) {
    cad.Clear(kSlabs);
    cad.PlaceSlabs(Region({0, 0}, {3000, 3000}));
    now().slabs[1] = now().slabs[0];
    now().slabs.used = 2;
    now().slabs[builtOut].openingKind = SlabOpeningKind::Rectangle;
    now().slabs[builtOut].voidDirectionAndCount.Set(1, false);
    cad.RecalculateStorey();
    EXPECT_EQ(now().slabs.used, 1);
    EXPECT_EQ(takeoff::SlabOpenings::Of(now().slabs[0]).count, 1);
  }
}

TEST_F(Slabs, WhatIsSetByCornersTakesThePlaceOfWhatItCoversToo) {
  using Corners = std::vector<Point>;
  const auto place = [&](const Corners& corners, int section) {  // two: a region
    SlabPlacementRequest request;
    std::ranges::copy(corners, request.corners.begin());
    request.shape = std::array{MemberShape::Rectangle, MemberShape::Triangle, MemberShape::Quadrilateral}[corners.size() - 2];
    request.section = section;
    return cad.PlaceSlabs(request);
  };
  const auto sorted = [](Corners corners) {
    std::ranges::sort(corners, {}, [](Point p) { return std::pair(p.x, p.y); });
    return corners;
  };
  struct Case {
    const char* name;
    Corners old, now;
    std::vector<Corners> rest;
  };
  const Corners bay{{0, 0}, {6000, 4000}}, half{{0, 0}, {6000, 0}, {6000, 4000}};
  const Case cases[] = {
      {"a triangle on half of a bay", bay, half, {{{0, 0}, {6000, 4000}, {0, 4000}}}},
      {"an oblique edge", bay, {{0, 0}, {6000, 0}, {6000, 4000}, {0, 2000}}, {{{0, 2000}, {6000, 4000}, {0, 4000}}}},
      {"corners of a rectangle", bay, {{0, 0}, {3000, 0}, {3000, 4000}, {0, 4000}}, {{{3000, 0}, {6000, 4000}}}},
      {"a corner cut off",
       bay,
       {{0, 0}, {3000, 0}, {0, 2000}},
       {{{0, 2000}, {3000, 0}, {3000, 4000}, {0, 4000}}, {{3000, 0}, {6000, 4000}}}},
      {"a region on half of a triangle", half, {{3000, 0}, {6000, 4000}}, {{{0, 0}, {3000, 0}, {3000, 2000}}}},
      {"two triangles", half, {{0, 0}, {6000, 0}, {0, 4000}}, {{{3000, 2000}, {6000, 0}, {6000, 4000}}}},
      {"the whole bay", half, bay, {}},
      {"the next bay", half, {{6000, 0}, {9000, 0}, {6000, 4000}}, {half}},
      {"one that reaches a little over", half, {{5950, 0}, {9000, 0}, {5950, 4000}}, {half}},
      {"a corner that points inward", bay, {{0, 0}, {6000, 0}, {1000, 1000}, {0, 4000}}, {bay}},  // it can't be cut off
  };
  for (const Case& one : cases) {
    cad.Clear(kSlabs);
    EXPECT_EQ(place(one.old, 1), Placed::Done);
    EXPECT_EQ(place(one.now, 2), Placed::Done);
    std::vector<Corners> rest, wanted;
    for (const Slab& slab : now().slabs.Used()) {
      if (slab.section == 1) rest.push_back(sorted(takeoff::PickedCorners(slab)));
    }
    for (const Corners& corners : one.rest) wanted.push_back(sorted(corners));
    const auto first = [](const Corners& corners) { return std::pair(corners[0].x, corners[0].y); };
    std::ranges::sort(rest, {}, first);
    std::ranges::sort(wanted, {}, first);
    EXPECT_EQ(rest, wanted) << one.name;
    EXPECT_EQ(now().slabs.used, std::ssize(wanted) + 1) << one.name;
  }
}

TEST_F(Slabs, AnArcSetAgainKeepsWhatBelongsToIt) {
  SlabPlacementRequest arc = Region({0, 0}, {6000, 0});
  arc.shape = MemberShape::Arc;
  for (const Mm rise : {1500, 1000}) {
    state.placement.arc[1] = rise;
    EXPECT_EQ(cad.PlaceSlabs(arc), Placed::Done);
    ASSERT_EQ(now().slabs.used, 1);
    Slab& slab = now().slabs[0];
    EXPECT_EQ(ToMm(slab.arcRise), rise);
    EXPECT_EQ(slab.buildout.enteredLine[0], rise == 1500 ? 0 : 9);
    slab.buildout.enteredLine[0] = 9;
    slab.buildout.inUse[takeoff::kBlockLines] = '1';
  }
  state.placement.arc[1] = 0;
  EXPECT_EQ(cad.PlaceSlabs(arc), Placed::Nothing);
}

TEST_F(Slabs, TheHalvesOfARoundSlabStandBesideEachOther) {
  SlabPlacementRequest half = Region({0, 0}, {6000, 0});
  half.shape = MemberShape::Arc;
  state.placement.arc[1] = 3000;
  cad.PlaceSlabs(half);
  std::swap(half.corners[0], half.corners[1]);
  for (int run = 0; run < 2; ++run) {
    cad.PlaceSlabs(half);
    EXPECT_EQ(now().slabs.used, 2);
  }
}

TEST_F(Slabs, AnAreaTakesOnlyObliqueMembersThatItTouches) {
  Place({{0, 0}, {6000, 6000}});
  SlabPlacementRequest triangle;
  triangle.corners = {{{0, 0}, {6000, 6000}, {0, 6000}}};
  triangle.shape = MemberShape::Triangle;
  triangle.section = 1;
  cad.PlaceSlabs(triangle);
  for (const auto& [x, members] : {std::pair(4500, 0), std::pair(2500, 1)}) {
    const Box area{{x, 1000}, {x + 1000, 3000}};
    EXPECT_EQ(std::ssize(MembersInRect(state, MemberKind::Beam, area)), members) << x;
    EXPECT_EQ(std::ssize(MembersInRect(state, MemberKind::Slab, area)), members) << x;
  }
}

TEST_F(Slabs, AnArcTakesThePlaceOfWhatItCoversForTheMostPart) {
  SlabPlacementRequest arc = Region({0, 3000}, {6000, 3000});
  arc.shape = MemberShape::Arc;
  state.placement.arc[1] = 1500;
  for (const auto& [depth, slabs] : {std::pair(1500, 1), std::pair(3000, 2)}) {
    cad.Clear(kSlabs);
    cad.PlaceSlabs(Region({0, 3000}, {6000, 3000 + depth}));
    cad.PlaceSlabs(arc);
    EXPECT_EQ(now().slabs.used, slabs) << depth;
  }
}

TEST_F(Slabs, WallsThatCarryASlabBoundItWhicheverWasSetFirst) {
  cad.PlaceSlabs(Region({0, 0}, {6000, 3000}));
  for (const Segment line : {Segment{{0, 0}, {6000, 0}}, {{2000, 0}, {2000, 3000}}}) PlaceWall(line);
  for (int run = 0; run < 2; ++run) {
    cad.RecalculateStorey();
    EXPECT_EQ(Rects(), (Rectangles{{{0, 90, 6000, 3000}, {0, 0, 6000, 3000}}}));
    EXPECT_EQ(now().walls[0].topLevel, 0);
    EXPECT_EQ(now().walls[1].topLevel, -150 / 5) << "within it a wall ends under it";
  }
}

TEST_F(Slabs, AWallOverASmallBeamLeavesTheSlabBeyondThisWhole) {
  cad.PlaceSlabs(Region({0, 0}, {12000, 5000}));
  Place({{9000, 0}, {9000, 2500}}, kSmallBeam);
  PlaceWall({{9000, 0}, {9000, 5000}});
  Place({{6000, 2500}, {12000, 2500}}, kSmallBeam);  // the one before ends at it
  Place({{6000, 0}, {6000, 5000}});
  std::vector<Words4> regions;
  for (const auto& [outline, region] : Rects()) regions.push_back(region);
  std::ranges::sort(regions);
  EXPECT_EQ(regions, (std::vector<Words4>{{0, 0, 6000, 5000}, {6000, 0, 9000, 2500}, {6000, 2500, 12000, 5000}, {9000, 0, 12000, 2500}}));
}

TEST_F(Slabs, CornersFindASlabInAnyOrder) {
  SlabPlacementRequest request = Region({0, 0}, {3000, 0});
  request.corners = {{{0, 0}, {3000, 0}, {3000, 2000}, {0, 2500}}};
  request.shape = MemberShape::Quadrilateral;
  ASSERT_EQ(cad.PlaceSlabs(request), Placed::Done);
  request.corners[3] = {3000, 4000};
  EXPECT_EQ(cad.PlaceSlabs(request), Placed::Nothing);  // three corners on one line

  state.picked.at = {{{3000, 2000}, {0, 2500}, {0, 0}, {3000, 0}}};
  EXPECT_EQ(FindSlab(state, PickMode::SlabByFourPoints), 1);
  state.placement.formwork.slab = {4, 5, 6};
  SetSlabFormwork(state, MemberShape::Quadrilateral);
  EXPECT_EQ(now().slabs[0].sideFormwork, 5);
  cad.DeleteSlabs(state.picked.at, MemberShape::Quadrilateral, 0);
  EXPECT_EQ(now().slabs.used, 0);
}

}  // namespace
}  // namespace plan
