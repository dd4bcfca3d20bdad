// The lines of a beam's build-out
#include <gtest/gtest.h>

#include <deque>

#include "common/buildout/beam_buildout.h"
#include "common/core/number.h"
#include "common/records/standard_spec.h"
#include "tests/common/buildout/buildout_text.h"
#include "tests/common/members/beam_frame.h"

namespace takeoff {
namespace {

// Lines as "width*height*length=m3 width*length n=m2 name", and the bars as "kind: bars D diameter (lengths)"
std::vector<std::string> Lines(const BeamBuildout& beam, const EstimationSpec& spec, std::span<const EndingBeam> ending = {}) {
  BuildoutSheet sheet;
  BuildBeamLines(beam, ending, spec, sheet);
  return TextsOf(sheet);
}

BeamBuildout Built(std::array<Mm, 4> thickness, int arrangement = 1) {
  BeamBuildout beam;
  beam.thickness = thickness;
  beam.sizes = {static_cast<BeamArrangement>(arrangement), {300, 300, 300}, {600, 600, 600}};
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
         b.sizes.arrangement = BeamArrangement::EndsAndCentre, b.sizes.depth[0] = 1000;
         b.end[0].haunch = 800, b.end[1].haunch = 1000;
       },
       {"100*600*6000=0.36", "0*0*0=0.04 ﾊﾝﾁ"}},
      {"a piece as long as the beam once was",
       {0, 150, 0, 0},
       [](BeamBuildout& b) { b.TakePiece(7000, true); },
       {"150*300*6000=0.27 30*6000 2=0.36"}},
      {"a piece in the middle",
       {100, 0, 0, 0},
       [](BeamBuildout& b) {
         b.sizes.arrangement = BeamArrangement::EndsAndCentre, b.sizes.depth[0] = 1000;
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

TEST(BeamBuildout, BarsRunOnOverWhatStandsBesideTheLine) {
  for (const bool column : {true, false}) {
    for (const int side : {-1, 0, 1}) {  // it has a face or its middle on the line where both beams end
      SCOPED_TRACE(Format("%s %d", column ? "column" : "girder", side));
      const int half = column ? 60 : 40, middle = 1200 + side * half;
      Frame frame;
      frame.Beam(kSmallBeam, 0, 0, 1200, 0).outline[2] = middle - half;
      frame.Beam(kSmallBeam, 1200, 0, 2400, 0).outline[0] = middle + half;
      if (column) {
        frame.Column(middle, 0);
      } else {
        frame.Beam(kGirder, middle, -600, middle, 600);
      }
      frame.Spans();
      const std::vector<PlacedBeam>& beams = frame.storey.beams;
      for (const std::size_t at : {0u, 1u}) {
        const BeamMeeting meeting = MeetingAt(beams[at], 1 - at, frame.storey, frame.spec);
        EXPECT_EQ(meeting.next, &beams[1 - at]);
        EXPECT_EQ(meeting.half, ToMm(half));
      }
    }
  }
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

}  // namespace
}  // namespace takeoff
