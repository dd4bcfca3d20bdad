// How the bars of a beam run
#include <gtest/gtest.h>

#include <deque>

#include "common/bars/beam_bars.h"
#include "common/core/number.h"
#include "common/records/standard_spec.h"
#include "tests/common/members/beam_frame.h"
#include "tests/common/rule_word.h"

namespace takeoff {
namespace {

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
    if (bar.plates != 0) rows.back() += Format(" a%d", bar.plates);
    if (bar.joints != 0) rows.back() += Format(" j%d", bar.joints);
    if (bar.members < 0) rows.back() += " less";
  }
  return rows;
}

void MakeSmallBeam(Frame& frame, std::initializer_list<int> girders) {  // of the first beam, on girders across it
  frame.columns.clear();
  frame.beams[0].sectionWord = kSmallBeam * 256 + 1;
  for (const int x : girders) frame.Beam(kGirder, x, -600, x, 600);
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
      {"the thinner of two kinds into a beam that has only those",
       bars({4, 4, 4}),
       [](Frame& f) {
         for (const int at : {0, 1, 2}) f.sections[0].mainBars[0][0][at] = Bars(4, 25), f.sections[0].mainBars[0][1][at] = Bars(2, 22);
         f.Column(2400, 0).Beam(kGirder, 1200, 0, 2400, 0);
       },
       {"4*(5400+700+710+0) 1/4", "2*(5400+700+300+0) 1/2 w4"}},
      {"entered lengths of the end bars",
       bars({4, 2, 4}),
       [](Frame& f) { f.beams[0].topBarLengthAtStart = 1800; },
       {"2*(5400+700+700+0) 1/4", "2*(1800+710+0+0) 51/6", "2*(1350+710+300+0) 51/10"}},
      {"two entered splices", bars({4, 4, 4}), [](Frame& f) { f.beams[0].spliceCounts = 3 * 16; }, {"4*(5400+700+700+0) 1/4 w16"}},
      {"anchor plates on the top storey",
       bars({4, 2, 4}),
       [](Frame& f) { f.spec.beamPlates = 1; },
       {"2*(5400+700+700+0) 1/4 a4", "4*(1350+710+300+0) 51/102 a4"}},
      {"which are not those of the others",
       bars({4, 4, 4}),
       [](Frame& f) { f.spec.beamPlates = 1, f.Above(0, 0).Above(1200, 0); },
       {"4*(5400+300+300+0) 1/4"}},
      {"mechanical joints at both ends", bars({4, 4, 4}), [](Frame& f) { f.beams[0].jointCode = 2; }, {"4*(5400+700+700+0) 1/4 j8"}},
      {"only half may run on",
       bars({4, 4, 4}),
       [](Frame& f) {
         f.spec.girder.passThrough[GirderRules::kTopStorey] = 100 * rule::kHalfAnchored, f.Column(2400, 0).Beam(kGirder, 1200, 0, 2400, 0);
       },
       {"2*(5400+700+300+0) 1/2 w4", "2*(5400+700+710+0) 1/4"}},
      {"those that run on are spliced from centre to centre",
       bars({4, 4, 4}),
       [](Frame& f) { f.spec.splice.beam.firstBound = 58, f.Column(2400, 0).Beam(kGirder, 1200, 0, 2400, 0); },
       {"4*(5400+700+300+0) 1/2 w8"}},
      {"a beam that nothing carries does not count as going on",
       bars({4, 2, 4}),
       [](Frame& f) {
         f.columns.clear();
         f.Beam(kGirder, 1200, 0, 2400, 0, f.sections[0]);
         f.spec.girder.extra[rule::kTop][rule::kContinuous] = Millimetres(500);
       },
       {"2*(5400+700+0+0) 1/1 w4", "2*(1350+710+300+0) 51/5", "2*(1350+0+300+0) 51/9"}},
      {"bottom bars of a small beam end at a sixth of the span",
       bars({0, 0, 0}),
       [](Frame& f) {
         MakeSmallBeam(f, {0, 1200});
         for (const int at : {0, 1, 2}) f.sections[0].mainBars[0][2][at] = Bars(at == 1 ? 4 : 2, 22);
         f.spec.beam.endLength = BeamRules::kSixth;
       },
       {"2*(5400+0+0+0) 2/4", "2*(3600+0+0+0) 2/8"}},
      {"bars in a haunch are anchored from three quarters of the column",
       bars({0, 0, 0}),
       [](Frame& f) {
         for (const int at : {0, 1, 2}) f.sections[0].mainBars[0][2][at] = Bars(at == 0 ? 4 : 2, 22);
         f.sections[0].depth[0] = 1000, f.sections[0].width[1] = 400, f.sections[0].depth[1] = 800;
         f.beams[0].haunchStart = 200, f.spec.girder.type[GirderRules::kHaunchInColumn] = rule::kFromThreeQuarters;
       },
       {"2*(5400+300+300+0) 2/4", "2*(1000+450+0+0) 52/7"}},
      {"bottom bars of haunches and of the middle reach into each other",
       Arranged(2),
       [](Frame& f) {
         BeamSectionRecord& s = f.sections[0];
         s.depth[0] = 1000, s.width[1] = 400, s.depth[1] = 800;
         s.mainBars[0][0][0] = {}, s.mainBars[0][3][1] = Bars(3, 19);
         f.beams[0].haunchStart = f.beams[0].haunchEnd = 200;
         f.spec.girder.anchorage[GirderRules::kHaunchInColumn] = Millimetres(700);
         f.spec.girder.anchorage[GirderRules::kHaunchInGirder] = Millimetres(300);
         f.spec.girder.added[GirderRules::kHaunchInGirder] = Millimetres(100);
       },
       {"8*(1000+700+400+0) 52/103", "3*(2700+400+400+0) 2/8"}},
      {"top bars of a cantilever at two thirds of it",
       bars({4, 4, 2}),
       [](Frame& f) { MakeSmallBeam(f, {0}), f.spec.cantilever.rootLength = CantileverRules::kTwoThirds; },
       {"2*(5400+0+0+0) 1/2", "2*(3600+0+0+0) 1/13"}},
      {"or at its middle",
       bars({4, 4, 2}),
       [](Frame& f) { MakeSmallBeam(f, {0}), f.spec.cantilever.rootLength = CantileverRules::kHalf; },
       {"2*(5400+0+0+0) 1/2", "2*(2700+0+0+0) 1/13"}},
      {"a diameter that is not in use",
       bars({4, 4, 4}),
       [](Frame& f) { f.sections[0].mainBars[0][0][0] = Bars(4, 24); },
       {"4*(4050+710+300+0) 1/15"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Frame frame;
    GirderRules& rules = frame.spec.girder;
    rules.anchorage[GirderRules::kTopAtRoof] = Millimetres(700);
    rules.anchorage[GirderRules::kTopAtRoofContinuous] = rules.anchorage[GirderRules::kShortTopAtRoof] = Millimetres(710);
    for (const auto end : {rule::kEnding, rule::kContinuous}) {
      rules.extra[rule::kTop][end] = Millimetres(300);
      rules.extra[rule::kBottom][end] = Millimetres(320);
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
      {"one that runs through two corners: the others hold it",
       kSmallBeam,
       1,
       [](Frame& f) { f.Beam(kSmallBeam, 100, 0, 100, 1200), f.Beam(kSmallBeam, 1100, 0, 1100, 1200); },
       {"4*(4600+1760+1760+0) 1/4 w8", "4*(4600+1768+1768+0) 2/4 w8", "2*(4600+1776+1776+918) 4/1"}},
      {"and that reaches 300 past them",
       kSmallBeam,
       1,
       [](Frame& f) { f.Beam(kSmallBeam, 160, 0, 160, 1200), f.Beam(kSmallBeam, 1040, 0, 1040, 1200); },
       {"4*(4000+1760+1760+0) 1/4 w8", "4*(4000+1768+1768+0) 2/4 w8", "2*(4000+1776+1776+918) 4/1"}},
      {"a girder with an entered anchorage of the web bars",
       kGirder,
       1,
       [](Frame& f) { f.Column(0, 0).Column(1200, 0), f.beams[0].webBarAnchorage = 30; },
       {"4*(5400+1500+1500+0) 1/4 w8", "4*(5400+1530+1530+0) 2/4 w8", "2*(5400+30+30+0) 4/1"}},
      {"a small beam as a cantilever",
       kSmallBeam,
       4,
       [](Frame& f) { f.Beam(kGirder, 0, -600, 0, 600); },
       {"4*(5400+1960+974+0) 1/2 w8", "4*(5400+1968+978+0) 2/2 w8", "2*(5400+990+0+1010) 4/1"}},
      {"whose top bars start at three quarters of the girder",
       kSmallBeam,
       4,
       [](Frame& f) { f.Beam(kGirder, 0, -600, 0, 600), f.spec.cantilever.rootType[rule::kTop] = rule::kFromThreeQuarters; },
       {"4*(5400+2260+974+0) 1/2 w8", "4*(5400+1968+978+0) 2/2 w8", "2*(5400+990+0+1010) 4/1"}},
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
      for (int word = from; word <= to; word += 4) RuleWord(frame.spec, word) = Millimetres(word - 3000).word;
    }
    for (const auto& [from, to] : {std::pair{3326, 3338}, {3502, 3514}}) {
      for (int word = from; word <= to; word += 4) RuleWord(frame.spec, word) = Millimetres(word % 100).word;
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
  BeamSectionRecord widened = section(5, {{1, 10, 200}, {1, 10, 200}, {1, 10, 200}}), tapering = section(4, {{1, 10, 200}, {1, 10, 100}});
  widened.width[0] = 500, widened.stirrupPiece[0][0].length = 2400;
  tapering.depth[0] = 500, tapering.stirrupPiece[0][0].length = 1600;
  const auto both = [](const BeamBars& beam, std::vector<BarPart>& rows) { AddStirrups(beam, rows), AddTies(beam, rows); };
  const struct {
    const char* what;
    BeamSectionRecord section;
    int haunchRule, members;
    std::vector<std::string> rows;
    void (*build)(Frame& f) = [](Frame&) {};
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
      {"one more of the shortest where one end is wider",
       widened,
       3,
       1,
       {"5*(2400+0+0+0) 3/32", "26*(2200+0+0+0) 3/32", "1*(2200+0+0+0) 13/32"},
       [](Frame& f) { f.spec.bend.shear[BendRules::kWiderHaunch] = BendRules::kOneMore; }},
      {"those of the root go two thirds along a cantilever",
       tapering,
       0,
       1,
       {"41*(2200+0+0+0) 3/32", "10*(1600+0+0+0) 3/32"},
       [](Frame& f) { f.columns.pop_back(); }},
      {"or half, here from its end",
       tapering,
       0,
       1,
       {"16*(1600+0+0+0) 3/32", "30*(2200+0+0+0) 3/32"},
       [](Frame& f) { f.columns.pop_front(), f.spec.cantilever.rootLength = CantileverRules::kHalf; }},
      {"ties are as long as the beam is wide", tied, 0, 1, {"4*(350+0+0+0) 5/37", "10*(300+0+0+0) 5/37"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Frame frame;
    frame.spec.bend.shear[BendRules::kDeeperHaunch] = c.haunchRule;
    frame.Column(-60, 0).Column(1260, 0);
    BeamPlacementRecord& beam = frame.Beam(kGirder, -60, 0, 1260, 0, c.section);
    if (c.section.width[0] != c.section.width[1]) beam.haunchStart = beam.haunchEnd = 200;
    c.build(frame);
    EXPECT_EQ(RowsOf(frame, both, c.members), c.rows);
  }
}

}  // namespace
}  // namespace takeoff
