// The whole take-off of random buildings: no member is lost, and none is counted twice
#include <random>

#include "takeoffcalc/steps.h"
#include "tests/takeoffcalc/frame.h"
#include "tests/takeoffcalc/movement.h"

namespace {

class RandomBuilding {  // three storeys on a grid of three by three columns
 public:
  explicit RandomBuilding(unsigned seed) : random_(seed) {}

  void Place(const FrameProject& project, const Movement& move) {
    const KeyPlan plan = project.Get<KeyPlan>("kpl.dat");
    for (const int storey : {1, 2, 3}) {
      for (const PlacementFile& file : kPlacementFiles) {
        if (storey <= file.Blocks(plan)) project.Clear(file, storey);
      }
      for (int i = 0; i < 9; ++i) {
        const int x = 1200 * (i % 3), y = 1200 * (i / 3);
        const bool alongX = i % 3 < 2, alongY = i / 3 < 2;
        if (Mostly()) project.Place(kColumnFile, storey, move(ColumnAt(x, y)));
        if (storey == 1 && Mostly()) project.Place(kIsolatedFootingFile, 1, move(PadAt(x, y)));
        if (storey == 1 && alongX && !Mostly()) project.Place(kContinuousFootingFile, 1, move(StripBetween(x, y, x + 1200, y)));
        if (alongX && Mostly()) project.Place(kBeamFile, storey, move(GirderBetween(x, y, x + 1200, y)));
        if (alongY && Mostly()) project.Place(kBeamFile, storey, move(GirderBetween(x, y, x, y + 1200)));
        if (alongX && alongY && Mostly()) project.Place(kSlabFile, storey, move(SlabBetween(x, y, x + 1200, y + 1200)));
        if (alongX && !Mostly()) project.Place(kWallFile, storey, move(WallUnder(x, y, x + 1200)));
      }
    }
  }

 private:
  bool Mostly() { return random_() % 4 != 0; }
  std::mt19937 random_;
};

void TakeOff(const FrameProject& project) {
  constexpr int kPending = TakeoffOptions::KindPending;
  project.StartRun({kPending, kPending + 1, kPending + 3, kPending + 4, kPending + 6, kPending + 7});
  for (const TakeoffStep& step : TakeoffSteps()) {
    engine::TakeoffEngineState e;
    e.folder = project.folder;
    step.takeOff(e);
  }
}

}  // namespace

TEST(Building, IsTheSumOfItsStoreysWhereverItStands) {
  platform::Bench bench;
  FrameProject project(2);
  PlaceSmallBuilding(project);  // for its sections
  project.Register(kSectionFiles[1], StripSection());
  for (unsigned seed = 1; seed <= 8; ++seed) {
    SCOPED_TRACE(seed);
    RandomBuilding(seed).Place(project, {"as it is"});
    project.ExpectStoreysAddUp([&] { TakeOff(project); });
    const std::vector<double> totals = project.Totals();
    for (const Movement& movement : kMovements) {
      RandomBuilding(seed).Place(project, movement);
      TakeOff(project);
      const std::vector<double> moved = project.Totals();
      for (std::size_t i = 0; i < totals.size(); ++i) EXPECT_NEAR(moved[i], totals[i], 0.12) << movement.name << ", total " << i;
    }
  }
  EXPECT_EQ(bench.Boxes(), "");
}
