#include "plan/beams/place_beams.h"

#include "common/buildout/beam_buildout.h"
#include "common/buildout/column_buildout.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

using PlaceLines = Storey;

TEST_F(PlaceLines, OneGirderForEachSpan) {
  for (const Mm x : {0, 6000, 12000}) AddColumn(x, 0);
  ASSERT_EQ(Place({{12000, 0}, {0, 0}}), Placed::Done);
  EXPECT_EQ(Outlines(), (std::vector<Words4>{{60, -40, 1140, 40}, {1260, -40, 2340, 40}}));
  const Beam& second = now().beams[1];
  EXPECT_EQ(Of(second.axis), (Words4{1200, 0, 2400, 0}));
  EXPECT_EQ(second.axisLength, 1200);
  EXPECT_EQ(second.haunchStart, 108);
  EXPECT_EQ(second.jointCode, 1);
  EXPECT_EQ(state.grid.x, (std::vector<Mm>{0, 6000, 12000}));
  cad.Clear(kColumns, Box{{5900, -100}, {6100, 100}});
  EXPECT_EQ(Of(now().beams[0].outline), (Words4{60, -40, 2340, 40})) << "one girder when nothing divides it";
}

TEST_F(PlaceLines, PriorityAndStudColumnsLetTheBeamThrough) {
  for (const Mm x : {0, 6000, 12000}) AddColumn(x, 0);
  LinePlacementRequest request = Line({{0, 0}, {12000, 0}});
  request.beam.priority = 1;
  ASSERT_EQ(cad.PlaceLineMember(request), Placed::Done);
  now().columns[1].studColumn = 1;
  request.beam.priority = 0;
  request.level = -1000;
  ASSERT_EQ(cad.PlaceLineMember(request), Placed::Done);
  EXPECT_EQ(Outlines(), (std::vector<Words4>{{0, -40, 2400, 40}, {60, -40, 2340, 40}}));
  EXPECT_EQ(now().beams[0].haunchStart, 240);
  EXPECT_EQ(now().beams[1].haunchStart, 228);
}

TEST_F(PlaceLines, AlignmentMovesTheBodyAcrossItsLine) {
  struct {
    int code, low, high;
  } const cases[] = {{-1, -65, 15}, {0, -55, 25}, {1, -15, 65}};
  AddColumn(0, 0);
  AddColumn(6000, 0);
  for (const auto& [code, low, high] : cases) {
    now().beams.used = 0;
    now().beams[0] = {};
    LinePlacementRequest request = Line({{0, 0}, {6000, 0}});
    request.alignment = {code, 75};
    ASSERT_EQ(cad.PlaceLineMember(request), Placed::Done);
    EXPECT_EQ(Outlines(), (std::vector<Words4>{{60, low, 1140, high}}));
  }
}

TEST_F(PlaceLines, SmallBeamsStopAtTheGirdersThatTheyMeetInHeight) {
  Place({{0, 0}, {6000, 0}});
  Place({{0, 6000}, {6000, 6000}});
  ASSERT_EQ(Place({{3000, 0}, {3000, 6000}}, kSmallBeam), Placed::Done);
  const Beam& between = now().beams[2];
  EXPECT_EQ(Of(between.outline), (Words4{575, 40, 625, 1160}));
  EXPECT_EQ(Of(between.axis), (Words4{600, 0, 600, 1200}));
  EXPECT_EQ(between.haunchStart, 112);

  ASSERT_EQ(Place({{2000, -1000}, {2000, 7000}}, kSmallBeam), Placed::Done);
  LinePlacementRequest below = Line({{2000, -1000}, {2000, 7000}}, kSmallBeam);
  below.level = -800;
  ASSERT_EQ(cad.PlaceLineMember(below), Placed::Done);
  std::vector<std::pair<int, int>> spans;
  for (const Beam& beam : now().beams.Used().subspan(3)) spans.push_back({beam.outline[1], beam.outline[3]});
  EXPECT_EQ(spans, (std::vector<std::pair<int, int>>{{-200, -40}, {40, 1160}, {1240, 1400}, {-200, 1400}}));
}

TEST_F(PlaceLines, TooShortAndTooLongPieces) {
  AddColumn(0, 0);
  AddColumn(640, 0);
  EXPECT_EQ(Place({{0, 0}, {640, 0}}), Placed::Nothing);     // 40 clear
  EXPECT_EQ(Place({{-100, 0}, {200, 0}}), Placed::Nothing);  // within a column
  EXPECT_EQ(Place({{0, 0}, {200, 150}}), Placed::Nothing);
  now().columns[1] = {};
  now().columns.used = 1;
  AddColumn(650, 0);
  EXPECT_EQ(Place({{0, 0}, {650, 0}}), Placed::Done);
  EXPECT_EQ(Outlines(), (std::vector<Words4>{{60, -40, 70, 40}}));

  EXPECT_EQ(Place({{0, 9000}, {32000, 9000}}), Placed::Done);
  state.grid = {};
  EXPECT_EQ(Place({{0, 12000}, {32005, 12000}}), Placed::TooLong);
  EXPECT_EQ(host.messages, "距離 [ MAX=32000 mm ] オーバー！");
}

TEST_F(PlaceLines, AShorteningAppliesOnlyAtAFreeEnd) {
  AddColumn(0, 0);
  state.placement.corrections = {-100, -100, 0, 0};
  ASSERT_EQ(Place({{0, 0}, {6000, 0}}), Placed::Done);
  EXPECT_EQ(Outlines(), (std::vector<Words4>{{60, -40, 1180, 40}}));
}

TEST_F(PlaceLines, ADiagonalGirderStopsAtItsColumns) {
  AddColumn(0, 0);
  for (const Point end : {Point{4000, 3000}, Point{10, 6000}}) {  // the other one is all but upright
    cad.Clear(kBeams);
    AddColumn(end.x, end.y);
    ASSERT_EQ(Place({{0, 0}, end}), Placed::Done);
    EXPECT_EQ(Outlines(), (std::vector<Words4>{{40, 0, 60, 60}}));  // half width, no shift, 300 off each end
  }
}

TEST_F(PlaceLines, AColumnBesideTheLineDividesItWithoutATurn) {
  AddColumn(6000, 5);
  ASSERT_EQ(Place({{0, 0}, {12000, 0}}), Placed::Done);
  EXPECT_EQ(Outlines(), (std::vector<Words4>{{0, -40, 1140, 40}, {1260, -40, 2400, 40}}));
}

TEST_F(PlaceLines, ObliqueGirdersFillTheirCorner) {
  const struct {
    Segment other;
    Words4 outlines[2];                                                       // of an oblique one: half width, shift, what its ends lack
  } cases[] = {{{{-3000, 4000}, {0, 0}}, {{40, 0, -40, 0}, {40, 0, 0, 40}}},  // square: the one along x has the corner
               {{{0, 0}, {0, 5000}}, {{40, 0, 0, 0}, {-40, 0, 40, 1000}}}};   // any other angle: what is too much inside is missing outside
  for (const auto& [other, outlines] : cases) {
    cad.Clear(kBeams);
    Place({{0, 0}, {4000, 3000}});
    Place(other);
    EXPECT_EQ(Outlines(), std::vector(std::begin(outlines), std::end(outlines)));
  }
}

TEST_F(PlaceLines, AnObliqueGirderIsOneAgainWhenItsColumnHasGone) {  // which stood a little beside its line
  Place({{5000, 0}, {10195, 3000}});
  cad.Refitted({{6730, 1000}, {6730, 1000}}, [&] { AddColumn(6730, 1000); });
  ASSERT_EQ(now().beams.used, 2);
  EXPECT_EQ(Of(now().beams[0].axis), (Words4{1000, 0, 1346, 200})) << "as if the column had been there first";
  cad.DeleteMember(MemberKind::Column, 0);
  EXPECT_EQ(Of(now().beams[0].axis), (Words4{1000, 0, 2039, 600}));
  EXPECT_EQ(now().beams[1].sectionWord, 0);
}

TEST_F(PlaceLines, AStripFootingHasStemAndBase) {
  now().sections.continuousFootings.resize(1);
  ContinuousFootingSectionRecord& section = now().sections.continuousFootings[0];
  section.name.set("FS1");
  section.baseThickness = 300;
  section.stemHeight = 600;
  section.baseWidth = 1000;
  section.stemWidth = 300;
  AddColumn(0, 0);
  AddColumn(6000, 0);
  now().columns[0].buildoutThickness[0] = 100;
  state.placement.section = 1;
  LinePlacementRequest request = Line({{0, 0}, {6000, 0}}, kStripFamily);
  request.projectBase = true;
  request.alignment = {-1, 100};
  ASSERT_EQ(cad.PlaceLineMember(request), Placed::Done);
  const ContinuousFooting& footing = now().continuousFootings[0];
  EXPECT_EQ(Of(footing.stemOutline), (Words4{60, -40, 1140, 20}));
  EXPECT_EQ(Of(footing.baseOutline), (Words4{-70, -110, 1270, 90}));  // beyond the stem by half the difference of the widths
  EXPECT_EQ(std::pair(+now().columns[0].buildoutAnchorFlags, +now().columns[1].buildoutAnchorFlags),
            std::pair(+takeoff::kAnchoredBelow, 0));
  cad.DeleteOnLine(MemberKind::ContinuousFooting, {{3000, 0}, {6000, 0}}, MemberShape::Straight, 0);
  EXPECT_EQ(Of(footing.baseOutline), (Words4{-70, -110, 670, 90})) << "as at any free end";
  cad.DeleteOnLine(MemberKind::ContinuousFooting, {{0, 0}, {3000, 0}}, MemberShape::Straight, 0);
  EXPECT_EQ(now().columns[0].buildoutAnchorFlags, 0) << "without a footing";
}

TEST_F(PlaceLines, AnObliqueStripFootingEndsAtAFooting) {  // half way between where its two sides do
  now().sections.continuousFootings.resize(1);
  ContinuousFootingSectionRecord& strip = now().sections.continuousFootings[0];
  strip.name.set("FS1");
  strip.baseThickness = 300;
  strip.baseWidth = 1000;
  now().sections.isolatedFootings.resize(1);
  IsolatedFootingSectionRecord& section = now().sections.isolatedFootings[0];
  section.name.set("F1");
  section.baseHeight = 600;
  now().isolatedFootings.used = 1;
  now().isolatedFootings[0].section = 1;
  Store(now().isolatedFootings[0].outline, Point{-1500, -450}, Point{1500, 450});
  Place({{0, 0}, {4000, 3000}}, kStripFamily);
  EXPECT_EQ(now().continuousFootings[0].baseOutline[kStartTrim], 750 / 5);  // 450 / 0.6
}

TEST_F(PlaceLines, AReplacedBeamKeepsItsLinesAndARefusalKeepsTheBeam) {
  AddColumn(0, 0);
  AddColumn(6000, 0);
  Place({{0, 0}, {6000, 0}});
  now().beams[0].buildout.computedLine[0] = 7;
  EXPECT_EQ(cad.PlaceLineMember(Line({{0, 0}, {6000, 0}})), Placed::Done);
  EXPECT_EQ(now().beams[0].buildout.computedLine[0], 7);
  EXPECT_EQ(now().beams.used, 1);

  LinePlacementRequest unregistered = Line({{0, 0}, {6000, 0}});
  unregistered.section = 2;
  EXPECT_EQ(cad.PlaceLineMember(unregistered), Placed::Nothing);
  EXPECT_EQ(now().beams[0].sectionWord, kGirder * 256 + 1);
  EXPECT_TRUE(state.taken.beams.empty());
}

struct Entry {
  Segment line;
  int family = kGirder;
};

TEST_F(PlaceLines, BeamsThatMeetShareNothingAndLeaveNothingOut) {
  const Segment along{{0, 0}, {6000, 0}}, onwards{{6000, 0}, {12000, 0}};
  const struct {
    const char* name;
    std::vector<Entry> entries;
    std::vector<Words4> outlines;  // in ascending order
  } cases[] = {
      {"T", {{along}, {{{3000, 0}, {3000, 5000}}}}, {{0, -40, 1200, 40}, {560, 40, 640, 1000}}},
      {"L", {{along}, {{{6000, 0}, {6000, 5000}}}}, {{0, -40, 1240, 40}, {1160, 40, 1240, 1000}}},
      {"L, a third one on in line",
       {{along}, {{{6000, 0}, {6000, 5000}}}, {onwards}},
       {{0, -40, 1200, 40}, {1160, 40, 1240, 1000}, {1200, -40, 2400, 40}}},
      {"X", {{along}, {{{3000, -2000}, {3000, 2000}}}}, {{0, -40, 1200, 40}, {560, -400, 640, -40}, {560, 40, 640, 400}}},
      {"X, the other one deeper",
       {{along}, {{{3000, -2000}, {3000, 2000}}, kFoundationBeam}},
       {{0, -40, 560, 40}, {560, -400, 640, 400}, {640, -40, 1200, 40}}},
      {"a small beam across a girder",
       {{along, kSmallBeam}, {{{3000, -2000}, {3000, 2000}}}},
       {{0, -25, 560, 25}, {560, -400, 640, 400}, {640, -25, 1200, 25}}},
      {"a small beam across the ends of two girders",
       {{along, kSmallBeam}, {{{3000, 0}, {3000, 2000}}}, {{{0, 0}, {0, 2000}}}},
       {{-40, -25, 40, 400}, {40, -25, 560, 25}, {560, -25, 640, 400}, {640, -25, 1200, 25}}},
  };
  now().sections.foundationBeams[0].depth[0] = 900;
  for (const auto& [name, entries, outlines] : cases) {
    for (const bool backwards : {false, true}) {
      SCOPED_TRACE(testing::Message() << name << (backwards ? ", backwards" : ""));
      cad.Clear(kBeams);
      std::vector<Entry> order = entries;
      if (backwards) std::ranges::reverse(order);
      for (const Entry& entry : order) Place(entry.line, entry.family);
      const auto found = [&] {
        std::vector<Words4> all = Outlines();
        std::erase(all, Words4{});
        std::ranges::sort(all);
        return all;
      };
      EXPECT_EQ(found(), outlines);
      cad.RecalculateStorey();
      EXPECT_EQ(found(), outlines) << "after a change of sections that changes none";
    }
  }
}

TEST_F(PlaceLines, GirdersFollowAColumnThatComesAndGoes) {
  AddColumn(0, 0);
  AddColumn(12000, 0);
  Place({{0, 0}, {12000, 0}});
  const std::vector<Words4> whole = {{60, -40, 2340, 40}}, halves = {{60, -40, 1140, 40}, {1260, -40, 2340, 40}};
  ASSERT_EQ(Outlines(), whole);
  EXPECT_EQ(now().beams[0].jointCode, 2);
  now().beams[0].buildout.enteredLine[0] = 7;
  const Box middle{{6000, 0}, {6000, 0}};
  cad.Refitted(middle, [&] { AddColumn(6000, 0); });
  EXPECT_EQ(Outlines(), halves);
  EXPECT_EQ(std::tuple(+now().beams[0].jointCode, +now().beams[0].haunchStart), std::tuple(1, 108));
  cad.Refitted(middle, [&] { cad.DeleteMember(MemberKind::Column, 2); });
  now().beams.used = 1;
  EXPECT_EQ(Outlines(), whole);
  EXPECT_EQ(std::tuple(+now().beams[0].jointCode, +now().beams[0].haunchStart), std::tuple(2, 228));
  EXPECT_EQ(now().beams[0].buildout.enteredLine[0], 7);
}

TEST_F(PlaceLines, ABuiltOutPieceStaysInItsPlaceWhenAColumnComesAndGoes) {
  const struct {
    Mm piece, first, second;  // as the word has them: at an end, or below 0 between both; 0 and no thickness: none
    bool fromStart;
  } cases[] = {{1000, 1000, 0, true}, {1000, 0, 1000, false}, {-4000, 1700, 1700, false}, {-600, 0, 0, false}};
  AddColumn(0, 0);
  AddColumn(6000, 0);
  for (const auto& [piece, first, second, fromStart] : cases) {
    cad.Clear(kBeams);
    Place({{0, 0}, {6000, 0}});
    Beam& girder = now().beams[0];
    girder.buildoutThickness[0] = 100;
    girder.pieceLength = piece;
    girder.pieceFromStart = fromStart;
    cad.Refitted({{3000, 0}, {3000, 0}}, [&] { AddColumn(3000, 0); });
    EXPECT_EQ(std::pair(+now().beams[0].pieceLength, +now().beams[1].pieceLength), std::pair(+first, +second)) << piece;
    EXPECT_EQ(std::pair(now().beams[0].buildoutThickness[0] != 0, now().beams[1].buildoutThickness[0] != 0),
              std::pair(first != 0, second != 0));
    const bool through = first != 0 && second != 0;  // so are its bars
    EXPECT_EQ(std::pair(+now().beams[0].buildoutRunFlags, +now().beams[1].buildoutRunFlags),
              through ? std::pair(+takeoff::kSecondRunsOn, +takeoff::kFirstRunsOn) : std::pair(0, 0));
    cad.Refitted({{3000, 0}, {3000, 0}}, [&] { cad.DeleteMember(MemberKind::Column, 2); });
    EXPECT_EQ(now().beams[1].sectionWord, 0);
    EXPECT_EQ(now().beams[0].buildoutRunFlags, 0);
    EXPECT_EQ(std::pair(+now().beams[0].pieceLength, now().beams[0].pieceFromStart != 0),
              std::pair(first + second != 0 ? piece : 0, fromStart));
  }
}

TEST_F(PlaceLines, GirdersThatBecomeOneKeepWhatWasBuiltOutOfEach) {
  const struct {
    Mm first, second;  // how thick
    int group, pieces;
    Mm piece;  // without a column between them it reaches to their axis point
    bool fromStart;
  } cases[] = {{100, 0, 0, 1, 2700, true},
               {0, 100, 0, 1, 2700, false},
               {100, 100, 0, 1, 0, false},
               {100, 150, 0, 2, 0, false},
               {100, 100, 3, 2, 0, false}};
  for (const auto& [first, second, group, pieces, piece, fromStart] : cases) {
    now().beams.slots.assign(kRoom, {});
    now().beams.used = now().columns.used = 0;
    for (const Mm x : {0, 3000, 6000}) AddColumn(x, 0);
    Place({{0, 0}, {6000, 0}});
    now().beams[0].buildoutThickness[0] = first;
    now().beams[1].buildoutThickness[0] = second;
    now().beams[1].buildoutTallyGroup = group;
    now().beams[0].buildout.enteredLine[0] = 7;
    now().beams[1].buildout.enteredLine[0] = 8;
    for (Beam& beam : now().beams.Used()) beam.buildout.inUse[30] = '1';
    cad.Refitted({{3000, 0}, {3000, 0}}, [&] { cad.DeleteMember(MemberKind::Column, 1); });
    SCOPED_TRACE(testing::Message() << first << " and " << second);
    EXPECT_EQ(std::ranges::count_if(now().beams.Used(), [](const Beam& beam) { return beam.sectionWord != 0; }), pieces);
    EXPECT_EQ(std::pair(+now().beams[0].pieceLength, now().beams[0].pieceFromStart != 0), std::pair(piece, fromStart));
    EXPECT_EQ(+now().beams[0].buildout.enteredLine[1], pieces == 1 ? 8 : 0);
    EXPECT_TRUE(pieces == 2 || now().beams[0].buildout.inUse[0] == '0') << "it would pass for one that was never stored";
  }
}

TEST_F(PlaceLines, TopBarsAndFormworkOfAnEndStayThereWhenAColumnComesAndGoes) {
  AddColumn(0, 0);
  AddColumn(6000, 0);
  Place({{0, 0}, {6000, 0}});
  now().beams[0].topBarLengthAtStart = 1500;
  now().beams[0].topBarLengthAtEnd = 2000;
  const auto topBars = [&](int slot) { return std::pair(+now().beams[slot].topBarLengthAtStart, +now().beams[slot].topBarLengthAtEnd); };
  cad.Refitted({{3000, 0}, {3000, 0}}, [&] { AddColumn(3000, 0); });
  EXPECT_EQ(topBars(0), std::pair(1500, 0));
  EXPECT_EQ(topBars(1), std::pair(0, 2000));
  now().beams[1].endFormwork = 2;
  cad.Refitted({{3000, 0}, {3000, 0}}, [&] { cad.DeleteMember(MemberKind::Column, 2); });
  EXPECT_EQ(topBars(0), std::pair(1500, 2000));
  EXPECT_EQ(now().beams[0].endFormwork, 2);
  EXPECT_EQ(now().beams[1].sectionWord, 0);
}

TEST_F(PlaceLines, OneGirderInPlaceOfTwoHasWhatBothHad) {
  now().sections.girders.push_back(BeamSection(400, 800));
  const struct {
    Mm first, second;  // how thick they are built out
    Mm piece;
    bool all;  // of it stays
  } cases[] = {{0, 100, 2700, true}, {100, 100, 0, true}, {100, 150, 2800, false}};
  AddColumn(6000, 0);
  for (const auto& [first, second, piece, all] : cases) {
    now().beams.slots.assign(kRoom, {});
    now().beams.used = 0;
    state.placement = {};
    Place({{0, 0}, {3000, 0}});
    state.placement.corrections.startA = -200;  // at its free end
    Place({{0, 0}, {3000, 0}});
    state.placement = {};
    LinePlacementRequest other = Line({{3000, 0}, {6000, 0}});
    other.section = 2;
    cad.PlaceLineMember(other);
    for (const int slot : {0, 1}) {
      Beam& beam = now().beams[slot];
      beam.buildoutThickness[0] = slot == 0 ? first : second;
      beam.buildout.enteredLine[0] = 7 + slot;
      beam.buildout.inUse[30] = '1';
    }
    now().beams[1].topBarLengthAtEnd = 2000;
    state.placement.beamPickStatus = PickStatus::Several;
    LinePlacementRequest again = Line({{0, 0}, {6000, 0}});
    again.beam = BeamToSetAgain(now().beams[0], PickStatus::Several);
    cad.PlaceLineMember(again);
    SCOPED_TRACE(testing::Message() << first << " and " << second);
    EXPECT_EQ(now().beams[1].sectionWord, 0);
    const Beam& both = now().beams[0];
    EXPECT_EQ(Of(both.outline), (Words4{40, -40, 1140, 40}));
    EXPECT_EQ(both.buildoutThickness[0], std::max(first, all ? second : 0));
    EXPECT_EQ(both.pieceLength, piece);
    EXPECT_EQ(std::pair(+both.buildout.enteredLine[0], +both.buildout.enteredLine[1]), std::pair(7, 8));
    EXPECT_EQ(both.topBarLengthAtEnd, 2000);
    EXPECT_EQ(std::exchange(host.messages, {}).empty(), all);
  }
}

TEST_F(PlaceLines, ANewBeamLeavesTheRestOfAnOldOne) {
  Place({{0, 0}, {9000, 0}});
  now().beams[0].buildout.enteredLine[0] = 7;
  LinePlacementRequest lower = Line({{3000, 0}, {6000, 0}});
  lower.level = -100;
  cad.PlaceLineMember(lower);
  std::vector<Words4> found = Outlines();
  std::ranges::sort(found);
  EXPECT_EQ(found, (std::vector<Words4>{{0, -40, 600, 40}, {600, -40, 1200, 40}, {1200, -40, 1800, 40}}));
  EXPECT_EQ(now().beams[0].buildout.enteredLine[0], 7);
}

TEST_F(PlaceLines, ADeletedBayLeavesTheRestOfALongerGirder) {
  Place({{0, 0}, {12000, 0}});
  cad.DeleteOnLine(MemberKind::Beam, {{6000, 0}, {12000, 0}}, MemberShape::Straight, 0);
  EXPECT_EQ(Outlines()[0], (Words4{0, -40, 1200, 40}));
  cad.DeleteOnLine(MemberKind::Beam, {{2000, 0}, {4000, 0}}, MemberShape::Straight, 0);
  EXPECT_EQ((std::vector{Outlines()[0], Outlines()[1]}), (std::vector<Words4>{{0, -40, 400, 40}, {800, -40, 1200, 40}}));
}

TEST_F(PlaceLines, ABuildOutGoesOnToTheNewEndOfALongerGirder) {
  for (const Mm piece : {0, 1000}) {  // all along, or at its end
    cad.Clear(kBeams);
    Place({{0, 0}, {6000, 0}});
    now().beams[0].buildoutThickness[0] = 100;
    now().beams[0].pieceLength = piece;
    LinePlacementRequest longer = Line({{0, 0}, {8000, 0}});
    longer.beam = now().beams[0];
    cad.PlaceLineMember(longer);
    EXPECT_EQ(now().beams[0].pieceLength, piece == 0 ? 0 : -1000);  // where it was
  }
}

TEST_F(PlaceLines, AFullStoreyIsTold) {
  now().beams.slots.resize(1);
  Place({{0, 0}, {6000, 0}});
  EXPECT_EQ(Place({{0, 3000}, {6000, 3000}}), Placed::Full);
  EXPECT_EQ(host.messages, "オーバーフロー！\n\n登録可能件数は 1 件です。");
}

}  // namespace
}  // namespace plan
