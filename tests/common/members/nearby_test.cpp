// A search that asks only the members nearby must lose none
#include <gtest/gtest.h>

#include <random>

#include "common/members/nearby_members.h"
#include "tests/common/geometry/beam_record.h"
#include "tests/takeoffcalc/frame_members.h"

namespace takeoff {
namespace {

TEST(Nearby, GivesWhatAWalkThroughTheListWouldFindInItsOrder) {
  std::mt19937 random(1);
  const auto upTo = [&](int steps) { return static_cast<Mm>(random() % static_cast<unsigned>(steps)) * kPlanMargin; };
  const auto anyBox = [&] {  // on both sides of the origin; some are longer than all lanes together
    const Point low{upTo(4000) - 200'000, upTo(400) - 20'000};
    return Box{low, {low.x + upTo(random() % 10 == 0 ? 3000 : 80), low.y + upTo(80)}};
  };
  std::vector<Box> boxes(500);
  std::ranges::generate(boxes, anyBox);
  boxes[64] = kEverywhere;
  const Nearby<Box> nearby(boxes, std::identity());
  for (int i = 0; i < 500; ++i) {
    const Box place = i == 0 ? kEverywhere : anyBox();
    std::vector<const Box*> walked, found;
    for (const Box& box : boxes) {
      if (!Apart(box, Widened(place, kPlanMargin, kPlanMargin))) walked.push_back(&box);
    }
    for (const Box& box : nearby.At(place)) found.push_back(&box);
    ASSERT_EQ(found, walked) << i;
  }
  EXPECT_TRUE(Nearby<Box>().At(kEverywhere).empty());
}

TEST(Nearby, ABeamIsFoundAtItsAxisAndAtItsBody) {
  const BeamPlacementRecord beside = BeamAt({0, 0, 1200, 0}, {60, 200, 1140, 280}), oblique = BeamAt({0, 0, 1200, 1200}, {40, 400, 0, 0}),
                            arc = BeamAt({0, 0, 1200, 0}, {600, 0, 0, 0}, MemberShape::Arc);
  const struct {
    const BeamPlacementRecord& beam;
    Point at;
    bool found;
  } cases[] = {{beside, {0, 0}, true},         {beside, {3000, 1400}, true},    {beside, {3000, 1600}, false},
               {oblique, {-1500, 1500}, true}, {oblique, {-2000, 1500}, false}, {arc, {3000, 3000}, true}};
  const BeamSectionRecord section = GirderSection();
  for (const auto& c : cases) {
    StoreyMembers storey;
    storey.beams.push_back(Place(c.beam, section, 0));
    EXPECT_EQ(!NearbyMembers(storey).beams.At(c.at).empty(), c.found) << c.at.x << "," << c.at.y;
  }
}

}  // namespace
}  // namespace takeoff
