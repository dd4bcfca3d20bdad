// What carries a beam, how its bars run, and the lines of its build-out
#include <gtest/gtest.h>

#include <deque>

#include "common/core/number.h"
#include "common/records/standard_spec.h"
#include "common/takeoff/beam_bars.h"
#include "common/takeoff/beam_buildout.h"
#include "tests/common/buildout_text.h"
#include "tests/takeoffcalc/frame_members.h"

namespace takeoff {
namespace {

constexpr int Millimetres(int mm) { return 2 * 65536 + mm; }  // a length rule

// Columns of 600 x 600 and beams between them, in units of 5 mm
struct Frame {
  Frame() : spec(StandardSpec()) {
    for (I32& rule : spec.memberRule) rule = 0;
    for (I32& limit : spec.weldFrom[0]) limit = 19;
    spec.beamPlates = 0;
  }
  Frame& Column(int x, int y) {
    columns.push_back(ColumnAt(x, y));
    return *this;
  }
  Frame& Above(int x, int y) {
    above.push_back(ColumnAt(x, y));
    return *this;
  }
  BeamPlacementRecord& Beam(int family, int x1, int y1, int x2, int y2, const BeamSectionRecord& section = GirderSection()) {
    sections.push_back(section);
    beams.push_back(GirderBetween(x1, y1, x2, y2));
    beams.back().sectionWord = family * 256 + static_cast<int>(beams.size());
    return beams.back();
  }
  const std::vector<BeamSpan>& Spans() {
    storey = {};
    for (const auto& column : columns) storey.columns.push_back(Place(column, columnSection, 0));
    for (std::size_t i = 0; i < beams.size(); ++i) storey.beams.push_back(Place(beams[i], sections[i], static_cast<int>(i)));
    columnsAbove.clear();
    for (const auto& column : above) columnsAbove.push_back(Place(column, columnSection, 0));
    return spans = FindBeamSpans(storey, columnsAbove, spec);
  }

  EstimationSpec spec;
  std::deque<ColumnPlacementRecord> columns, above;
  std::deque<BeamPlacementRecord> beams;
  std::deque<BeamSectionRecord> sections;
  ColumnSectionRecord columnSection = ColumnSection();
  StoreyMembers storey;
  std::vector<PlacedColumn> columnsAbove;
  std::vector<BeamSpan> spans;
};

BeamSectionRecord Arranged(int arrangement) {
  BeamSectionRecord section = GirderSection();
  section.arrangement = arrangement;
  return section;
}

// "column>beam": what carries the ends; ">" where the next beam goes on; then places in the section and columns above
std::string TextOf(const Frame& frame, const BeamSpan& span) {
  const auto side = [&](const BeamEnd& end) {
    constexpr const char* kNames[] = {"-", "column", "beam"};
    return std::string(kNames[static_cast<int>(end.Carrier())]) +
           (end.next ? Format("/%d", static_cast<int>(end.next - frame.storey.beams.data())) : "");
  };
  const auto& [start, end] = span.ends;
  return side(start) + " " + side(end) + Format(" %d%d%d %d%d", start.position, span.centre, end.position, start.above, end.above);
}

}  // namespace

TEST(BeamSpans, KnowWhatCarriesThemAndWhatGoesOn) {
  const struct {
    const char* what;
    void (*build)(Frame& f);
    std::vector<std::string> spans;
  } cases[] = {
      {"between columns",
       [](Frame& f) { f.Column(0, 0).Column(1200, 0).Beam(kGirder, 0, 0, 1200, 0, Arranged(3)); },
       {"column column 121 00"}},
      {"two in a row, one column goes on",
       [](Frame& f) {
         f.Column(0, 0).Column(1200, 0).Column(2400, 0).Above(0, 0);
         f.Beam(kGirder, 0, 0, 1200, 0, Arranged(3)), f.Beam(kGirder, 1200, 0, 2400, 0, Arranged(3));
       },
       {"column column/1 123 21", "column/0 column 321 10"}},
      {"a cantilever", [](Frame& f) { f.Column(0, 0).Beam(kGirder, 0, 0, 400, 0, Arranged(4)); }, {"column - 201 00"}},
      {"it runs through columns", [](Frame& f) { f.Column(0, 0).Beam(kGirder, 0, 0, 400, 0).priority = 1; }, {"- - 111 00"}},
      {"small beams on girders, one of them much higher",
       [](Frame& f) {
         f.Column(0, 0).Column(1200, 0).Column(0, 1200).Column(1200, 1200);
         f.Beam(kGirder, 0, 0, 1200, 0), f.Beam(kGirder, 0, 1200, 1200, 1200);
         f.Beam(kSmallBeam, 400, 0, 400, 1200), f.Beam(kSmallBeam, 800, 0, 800, 1200).level = 151;  // 45 mm in common
       },
       {"column column 111 00", "column column 111 00", "beam beam 111 00", "- - 111 00"}},
      {"a curved beam",
       [](Frame& f) {
         f.Column(0, 0).Column(1200, 0).Above(0, 0);
         f.Beam(kGirder, 0, 0, 1200, 0).shapeAndAlignment = 0x601, f.Beam(kGirder, 1200, 0, 2400, 0);
       },
       {"column column 111 00", "column - 111 00"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Frame frame;
    c.build(frame);
    std::vector<std::string> spans;
    for (const BeamSpan& span : frame.Spans()) spans.push_back(TextOf(frame, span));
    EXPECT_EQ(spans, c.spans);
  }
}

TEST(BeamSpans, BarsRunOnIntoABeamThatLiesNoMoreThanAStepAway) {
  const struct {
    int slope, step, lower, aside;  // the next one lies so far beside and below, in mm
    bool topStops, bottomStops;
  } cases[] = {{0, 0, 0, 0, false, false},   {0, 125, 100, 0, false, false}, {0, 125, 150, 0, true, true}, {0, 0, 5, 0, true, true},
               {0, 125, 0, 150, true, true}, {6, 0, 100, 0, false, false},   {6, 0, 105, 0, true, true}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.lower);
    Frame frame;
    frame.spec.RuleWord(4418) = frame.spec.RuleWord(4422) = c.slope;
    frame.spec.RuleWord(4466) = frame.spec.RuleWord(4470) = c.step;
    frame.Column(0, 0).Column(1200, 0).Beam(kGirder, 0, 0, 1200, 0);
    BeamPlacementRecord& next = frame.Beam(kGirder, 1200, 0, 2400, 0);
    next.level = -c.lower / 5;
    for (const int y : {1, 3}) next.outline[y] = next.outline[y] + c.aside / 5;
    const BeamEnd& end = frame.Spans()[0].ends[1];
    EXPECT_EQ(end.topStops, c.topStops);
    EXPECT_EQ(end.bottomStops, c.bottomStops);
  }
}

// "bars*(length+anchorage+anchorage+lap) name/position"
template <class AddBars>
std::vector<std::string> RowsOf(Frame& frame, AddBars add, int members = 1) {
  const BeamSpan& span = frame.Spans()[0];
  std::vector<BarPart> bars;
  add({frame.spec, span, members, 24, false, span.length, span.length / 2, 0}, bars);
  std::vector<std::string> rows;
  for (const BarPart& bar : bars) {
    rows.push_back(
        Format("%d*(%d+%d+%d+%d) %d/%d", bar.perMember, bar.length, bar.end1, bar.end2, bar.lap, bar.nameCode, bar.positionCode));
    if (bar.welds != 0) rows.back() += Format(" w%d", bar.welds);
    if (bar.pieces != 0) rows.back() += Format(" p%d", bar.pieces);
    if (bar.members < 0) rows.back() += " less";
  }
  return rows;
}

TEST(BeamBars, RunAsFarAsTheSectionSays) {
  const auto bars = [](std::initializer_list<int> top) {  // at the start, in the middle, at the end
    BeamSectionRecord section = Arranged(5);
    section.mainBars[0][2][0] = {};
    std::size_t position = 0;
    for (const int count : top) section.mainBars[0][0][position++] = Bars(count, 22);
    return section;
  };
  const struct {
    const char* what;
    BeamSectionRecord section;
    void (*build)(Frame& f);
    std::vector<std::string> rows;
  } cases[] = {
      {"through", bars({4, 4, 4}), [](Frame&) {}, {"4*(5400+700+700+0) 1/4"}},
      {"fewer in the middle", bars({4, 2, 4}), [](Frame&) {}, {"2*(5400+700+700+0) 1/4", "4*(1350+710+300+0) 51/102"}},
      {"more in the middle",
       bars({4, 6, 2}),
       [](Frame&) {},
       {"2*(5400+700+700+0) 1/4", "2*(2700+320+320+0) 1/8", "2*(4050+710+300+0) 1/13"}},
      {"three of four run on",
       bars({4, 4, 4}),
       [](Frame& f) {
         BeamSectionRecord next = GirderSection();
         next.mainBars[0][0][0] = Bars(3, 22);
         f.Column(2400, 0).Beam(kGirder, 1200, 0, 2400, 0, next);
       },
       {"3*(5400+700+300+0) 1/2 w6", "1*(5400+700+710+0) 1/4"}},
      {"into a beam of other bars",
       bars({4, 4, 4}),
       [](Frame& f) {
         BeamSectionRecord next = GirderSection();
         next.mainBars[0][0][0] = Bars(4, 25);
         f.Beam(kGirder, 1200, 0, 2400, 0, next);
       },
       {"4*(5400+700+710+0) 1/4"}},
      {"entered lengths of the end bars",
       bars({4, 2, 4}),
       [](Frame& f) { f.beams[0].topBarLengthAtStart = 1800; },
       {"2*(5400+700+700+0) 1/4", "2*(1800+710+0+0) 51/6", "2*(1350+710+300+0) 51/10"}},
      {"two entered splices", bars({4, 4, 4}), [](Frame& f) { f.beams[0].spliceCounts = 3 * 16; }, {"4*(5400+700+700+0) 1/4 w16"}},
      {"a diameter that is not in use",
       bars({4, 4, 4}),
       [](Frame& f) { f.sections[0].mainBars[0][0][0] = Bars(4, 24); },
       {"4*(4050+710+300+0) 1/15"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Frame frame;
    frame.spec.RuleWord(3734) = Millimetres(700);
    frame.spec.RuleWord(3738) = frame.spec.RuleWord(3742) = Millimetres(710);
    for (const int goesOn : {0, 4}) {
      frame.spec.RuleWord(3806 + goesOn) = Millimetres(300);
      frame.spec.RuleWord(3814 + goesOn) = Millimetres(320);
    }
    frame.Column(0, 0).Column(1200, 0).Beam(kGirder, 0, 0, 1200, 0, c.section);
    c.build(frame);
    EXPECT_EQ(RowsOf(frame, AddMainBars), c.rows);
  }
}

// Each length rule gives a length that tells its place: the word at 3874 gives 874 mm
TEST(BeamBars, AreAnchoredAsTheRulesOfTheirBeamSay) {
  const struct {
    const char* what;
    int family, arrangement;
    void (*build)(Frame& f);
    std::vector<std::string> rows;  // of top, bottom and web bars
  } cases[] = {
      {"a girder in columns of the top storey",
       kGirder,
       1,
       [](Frame& f) { f.Column(0, 0).Column(1200, 0); },
       {"4*(5400+1500+1500+0) 1/4 w8", "4*(5400+1530+1530+0) 2/4 w8", "2*(5400+1550+1550+830) 4/1"}},
      {"below columns",
       kGirder,
       1,
       [](Frame& f) { f.Column(0, 0).Column(1200, 0).Above(0, 0).Above(1200, 0); },
       {"4*(5400+1540+1540+0) 1/4 w8", "4*(5400+1540+1540+0) 2/4 w8", "2*(5400+1550+1550+830) 4/1"}},
      {"a small beam on girders",
       kSmallBeam,
       1,
       [](Frame& f) { f.Beam(kGirder, 0, -600, 0, 600), f.Beam(kGirder, 1200, -600, 1200, 600); },
       {"4*(5400+1760+1760+0) 1/4 w8", "4*(5400+1768+1768+0) 2/4 w8", "2*(5400+1776+1776+918) 4/1"}},
      {"a small beam as a cantilever",
       kSmallBeam,
       4,
       [](Frame& f) { f.Beam(kGirder, 0, -600, 0, 600); },
       {"4*(5400+1960+974+0) 1/2 w8", "4*(5400+1968+978+0) 2/2 w8", "2*(5400+990+0+1010) 4/1"}},
      {"a foundation beam with a free end",
       kFoundationBeam,
       1,
       [](Frame& f) { f.Column(0, 0); },
       {"4*(5400+770+470+0) 1/4", "4*(5400+770+470+0) 2/4", "2*(5400+420+420+474) 4/1"}},
      {"one that tapers",
       kFoundationBeam,
       4,
       [](Frame& f) { f.Column(0, 0); },
       {"4*(5400+770+486+0) 1/2", "4*(5400+770+490+0) 2/2", "2*(5400+420+420+474) 4/1"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Frame frame;
    for (const auto& [from, to] :
         {std::pair{3386, 3422}, {3426, 3438}, {3446, 3474}, {3486, 3490}, {3734, 3830}, {3874, 3918}, {3966, 4010}}) {
      for (int word = from; word <= to; word += 4) frame.spec.RuleWord(word) = Millimetres(word - 3000);
    }
    for (const auto& [from, to] : {std::pair{3326, 3338}, {3502, 3514}}) {
      for (int word = from; word <= to; word += 4) frame.spec.RuleWord(word) = Millimetres(word % 100);
    }
    BeamSectionRecord section = Arranged(c.arrangement);
    section.mainBars[0][0][1] = section.mainBars[0][2][1] = section.mainBars[0][0][0];
    section.webBars[0] = section.webBars[1] = Bars(2, 10);
    frame.Beam(c.family, 0, 0, 1200, 0, section);
    c.build(frame);
    EXPECT_EQ(RowsOf(frame, AddMainBars), c.rows);
  }
}

TEST(BeamBars, StirrupsAndTiesStandInTheirZones) {
  struct Zone {
    int kind, diameter, pitch;
  };
  const auto section = [](int arrangement, std::initializer_list<Zone> zones) {
    BeamSectionRecord made = Arranged(arrangement);
    std::size_t position = 0;
    for (const Zone& zone : zones) {
      made.width[position] = 400;
      made.depth[position] = 800;
      made.stirrups[0][position] = Bars(zone.kind, zone.diameter);
      made.stirrupPiece[0][position].length = 2200;
      made.stirrupPitch[0][position++] = zone.pitch;
    }
    return made;
  };
  BeamSectionRecord doubled = section(1, {{6, 10, 200}}), haunched = section(2, {{1, 13, 200}, {1, 13, 200}}), tied = haunched;
  doubled.stirrupPiece[0][0].count = 2;
  haunched.depth[0] = 1000;
  tied.stirrups[0][0] = tied.stirrups[0][1] = {};
  tied.width[1] = 300;
  tied.ties[0] = tied.ties[1] = 210;
  tied.tiePitch[0] = tied.tiePitch[1] = 1000;
  const auto both = [](const BeamBars& beam, std::vector<BarPart>& rows) { AddStirrups(beam, rows), AddTies(beam, rows); };
  const struct {
    const char* what;
    BeamSectionRecord section;
    int haunchRule, members;
    std::vector<std::string> rows;
  } cases[] = {
      {"the same everywhere", section(1, {{1, 10, 100}}), 0, 1, {"61*(2200+0+0+0) 3/32"}},
      {"closer at the ends", section(2, {{1, 10, 100}, {1, 10, 200}}), 0, 1, {"30*(2200+0+0+0) 3/32", "16*(2200+0+0+0) 3/32"}},
      {"three zones",
       section(5, {{1, 10, 100}, {1, 10, 150}, {1, 13, 150}}),
       0,
       1,
       {"15*(2200+0+0+0) 3/32", "21*(2200+0+0+0) 3/32", "10*(2200+0+0+0) 3/32"}},
      {"welded ones in two pieces", doubled, 0, 3, {"31*(2200+0+0+0) 53/100 p186"}},
      {"no pitch", section(1, {{1, 10, 0}}), 0, 1, {}},
      {"stronger at haunches", haunched, 3, 1, {"31*(2200+0+0+0) 3/32", "2*(2200+0+0+0) 13/32 less", "2*(2200+0+0+0) 13/32"}},
      {"only D10 becomes stronger", haunched, 1, 1, {"31*(2200+0+0+0) 3/32"}},
      {"ties are as long as the beam is wide", tied, 0, 1, {"4*(350+0+0+0) 5/37", "10*(300+0+0+0) 5/37"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Frame frame;
    frame.spec.RuleWord(4482) = c.haunchRule;
    frame.Column(-60, 0).Column(1260, 0);
    BeamPlacementRecord& beam = frame.Beam(kGirder, -60, 0, 1260, 0, c.section);
    if (c.section.width[0] != c.section.width[1]) beam.haunchStart = beam.haunchEnd = 200;
    EXPECT_EQ(RowsOf(frame, both, c.members), c.rows);
  }
}

// Lines as "width*height*length=m3 width*length n=m2 name", and the bars as "kind: bars D diameter (lengths)"
std::vector<std::string> Lines(const BeamBuildout& beam, const EstimationSpec& spec, std::span<const EndingBeam> ending = {}) {
  BuildoutSheet sheet;
  BuildBeamLines(beam, ending, spec, sheet);
  return TextsOf(sheet);
}

BeamBuildout Built(std::array<Mm, 4> thickness, int arrangement = 1) {
  BeamBuildout beam;
  beam.thickness = thickness;
  beam.sizes = {arrangement, {300, 300, 300}, {600, 600, 600}};
  beam.length = 6000;
  beam.side = {{{1, 0, 120}, {1, 0, 120}}};
  beam.concreteKind = 1;
  beam.strength = 24;
  return beam;
}

TEST(BeamBuildout, ConcreteIsCastAgainstEachSide) {
  const struct {
    const char* what;
    std::array<Mm, 4> thickness;
    void (*change)(BeamBuildout& beam);
    std::vector<std::string> lines;
  } cases[] = {
      {"above, between slabs", {0, 150, 0, 0}, [](BeamBuildout&) {}, {"150*300*6000=0.27 30*6000 2=0.36"}},
      {"slabs as high", {0, 150, 0, 0}, [](BeamBuildout& b) { b.side[0].slab = b.side[1].slab = 150; }, {"150*300*6000=0.27"}},
      {"each takes one corner",
       {100, 0, 0, 50},
       [](BeamBuildout& b) { b.side[0].below = 2; },
       {"100*600*6000=0.36 100*6000 1=0.6", "50*400*6000=0.12 50*6000 2=0.6"}},
      {"edges of two kinds",
       {0, 0, 0, 100},
       [](BeamBuildout& b) { b.side[1].formwork = 2; },
       {"100*300*6000=0.18 100*6000 1=0.6", " 100*6000 1=0.6"}},
      {"too thin to count", {0, 0, 0, 2}, [](BeamBuildout& b) { b.length = 6000, b.formwork = false; }, {""}},
      {"haunches on both sides",
       {100, 0, 0, 0},
       [](BeamBuildout& b) {
         b.sizes.arrangement = 2, b.sizes.depth[0] = 1000;
         b.end[0].haunch = 800, b.end[1].haunch = 1000;
       },
       {"100*600*6000=0.36", "0*0*0=0.04 ﾊﾝﾁ"}},
      {"a piece in the middle",
       {100, 0, 0, 0},
       [](BeamBuildout& b) {
         b.sizes.arrangement = 2, b.sizes.depth[0] = 1000;
         b.end[0].haunch = 800, b.piece = -1500;
       },
       {"100*600*1500=0.09"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    BeamBuildout beam = Built(c.thickness);
    c.change(beam);
    EXPECT_EQ(Lines(beam, StandardSpec()), c.lines);
  }
}

TEST(BeamBuildout, BeamsThatEndAtItAreTakenOff) {
  BeamBuildout beam = Built({100, 0, 200, 0});
  const EndingBeam thin{0, 300, 600, "G1"}, thick{2, 300, 600, "G2"};
  EXPECT_EQ(Lines(beam, StandardSpec(), std::array{thin, thick}),
            (std::vector<std::string>{"100*600*6000=0.36", "200*600*6000=0.72", "300*600*200=-0.03 -G2"}));
  const std::vector<EndingBeam> many(20, thick);
  const std::vector<std::string> lines = Lines(beam, StandardSpec(), many);
  ASSERT_EQ(lines.size(), 19u);
  EXPECT_EQ(lines.back(), "0*0*0=-0.12 -ｿﾉﾀ梁");

  Frame frame;
  frame.Beam(kGirder, 0, 0, 1200, 0);
  frame.Beam(kSmallBeam, 400, 0, 400, 1200), frame.Beam(kSmallBeam, 800, -1200, 800, 0),
      frame.Beam(kSmallBeam, 600, 0, 600, 1200).level = 200;
  frame.Spans();
  const std::vector<EndingBeam> ending = BeamsEndingAt(frame.storey.beams[0], frame.storey);
  ASSERT_EQ(ending.size(), 2u);
  EXPECT_EQ(ending[0].side, 0);
  EXPECT_EQ(ending[1].side, 2);
}

TEST(BeamBuildout, ItsBarsFollowThoseOfTheBeam) {
  const struct {
    const char* what;
    std::array<Mm, 4> thickness;
    int arrangement;
    void (*change)(BeamBuildout& beam);
    std::vector<std::string> bars;
  } cases[] = {
      {"too thin", {50, 0, 0, 0}, 1, [](BeamBuildout&) {}, {}},
      {"on one side",
       {100, 0, 0, 0},
       1,
       [](BeamBuildout&) {},
       {"1: 2 D16 (6000+480+480+0)", "3: 31 D10 (1400+0+0+0)", "4: 1 D10 (6000+30+30+150)", "5: 7 D10 (400+0+0+0)"}},
      {"on both sides of a deep beam",
       {100, 0, 100, 0},
       1,
       [](BeamBuildout& b) {
         b.sizes.depth = {900, 900, 900};
       },
       {"1: 4 D16 (6000+480+480+0)", "3: 31 D10 (3400+0+0+0)", "4: 4 D10 (6000+30+30+150)", "5: 14 D10 (500+0+0+0)"}},
      {"in three zones with the same stirrups",
       {0, 100, 0, 0},
       2,
       [](BeamBuildout&) {},
       {"1: 2 D16 (6000+480+480+0)", "3: 31 D10 (1100+0+0+0)"}},
      {"wider ends",
       {0, 100, 0, 0},
       2,
       [](BeamBuildout& b) { b.sizes.width[0] = 500, b.end[0].haunch = 800, b.end[1].haunch = 1000; },
       {"1: 3 D16 (6000+480+480+0)", "3: 9 D10 (1200+0+0+0)", "3: 22 D10 (1100+0+0+0)"}},
      {"a part in the middle",
       {0, 100, 0, 0},
       2,
       [](BeamBuildout& b) { b.piece = -1500; },
       {"1: 2 D16 (1700+480+480+0)", "3: 9 D10 (1100+0+0+0)"}},
      {"a part at the start",
       {0, 100, 0, 0},
       2,
       [](BeamBuildout& b) { b.piece = 2000; },
       {"1: 2 D16 (2100+480+480+0)", "3: 12 D10 (1100+0+0+0)"}},
      {"bars run on",
       {0, 100, 0, 0},
       1,
       [](BeamBuildout& b) {
         b.end[0] = {0, true, true, 300};
       },
       {"1: 2 D16 (6000+300+480+560)", "3: 31 D10 (1100+0+0+0)"}},
      {"a joint with a ground slab",
       {0, 60, 0, 0},
       1,
       [](BeamBuildout& b) { b.joint = BeamBuildout::kType2; },
       {"1: 2 D13 (6000+390+390+460)", "3: 62 D10 (660+0+0+0)"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    BeamBuildout beam = Built(c.thickness, c.arrangement);
    beam.mainBar = 25;
    beam.stirrups.fill({10, 200});
    beam.webBar = 10;
    beam.ties = {10, 1000};
    beam.formwork = false;
    c.change(beam);
    std::vector<std::string> bars;
    for (const std::string& line : Lines(beam, StandardSpec())) {
      if (const std::size_t at = line.find(": "); at != std::string::npos) bars.push_back(line.substr(at - 1));
    }
    EXPECT_EQ(bars, c.bars);
  }
}

}  // namespace takeoff
