// What carries a beam, and which beams go on beyond it
#include <gtest/gtest.h>

#include <deque>

#include "common/core/number.h"
#include "common/records/standard_spec.h"
#include "tests/common/members/beam_frame.h"
#include "tests/common/rule_word.h"

namespace takeoff {
namespace {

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
      {"oblique ones in a row do not carry each other",
       [](Frame& f) {
         const int untrimmed[] = {40, 0, 0, 0};  // the second one turns by 6 mm
         std::copy_n(untrimmed, 4, f.Beam(kGirder, 0, 0, 1159, 311).outline);
         std::copy_n(untrimmed, 4, f.Beam(kGirder, 1159, 311, 2125, 569).outline);
       },
       {"- -/1 111 00", "-/0 - 111 00"}},
      {"a curved beam",
       [](Frame& f) {
         f.Column(0, 0).Column(1200, 0).Above(0, 0);
         f.Beam(kGirder, 0, 0, 1200, 0).shape = MemberShape::Arc, f.Beam(kGirder, 1200, 0, 2400, 0);
       },
       {"column column 111 00", "column - 111 00"}},
      {"a curved cantilever",
       [](Frame& f) { f.Column(0, 0).Beam(kGirder, 0, 0, 400, 0, Arranged(4)).shape = MemberShape::Arc; },
       {"column - 201 00"}},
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
    for (const auto bend : {BendRules::kLevelStep, BendRules::kSideStep}) {
      frame.spec.bend.slope[bend] = c.slope;
      frame.spec.bend.step[bend] = c.step;
    }
    frame.Column(0, 0).Column(1200, 0).Beam(kGirder, 0, 0, 1200, 0);
    BeamPlacementRecord& next = frame.Beam(kGirder, 1200, 0, 2400, 0);
    next.level = -c.lower / 5;
    for (const int y : {1, 3}) next.outline[y] = next.outline[y] + c.aside / 5;
    const BeamEnd& end = frame.Spans()[0].ends[1];
    EXPECT_EQ(end.topStops, c.topStops);
    EXPECT_EQ(end.bottomStops, c.bottomStops);
  }
}

}  // namespace
}  // namespace takeoff
