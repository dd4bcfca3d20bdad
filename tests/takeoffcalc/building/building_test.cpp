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
        const int x = 1200 * (i % 3), y = kBay * (i / 3);
        const bool alongX = i % 3 < 2, alongY = i / 3 < 2;
        if (Mostly()) project.Place(kColumnFile, storey, move(BuiltOut(ColumnAt(x, y))));
        if (storey == 1 && Mostly()) project.Place(kIsolatedFootingFile, 1, move(PadAt(x, y)));
        if (storey == 1 && alongX && !Mostly()) project.Place(kContinuousFootingFile, 1, move(StripBetween(x, y, x + 1200, y)));
        if (alongX && Mostly()) project.Place(kBeamFile, storey, move(BuiltOut(GirderBetween(x, y, x + 1200, y))));
        if (alongY && Mostly()) project.Place(kBeamFile, storey, move(BuiltOut(GirderBetween(x, y, x, y + kBay))));
        if (alongX && alongY && Mostly()) project.Place(kSlabFile, storey, move(Opened(SlabBetween(x, y, x + 1200, y + kBay))));
        if (alongX && !Mostly()) project.Place(kWallFile, storey, move(WithDoor(BuiltOut(WallUnder(x, y, x + 1200)))));
      }
    }
  }

 private:
  static constexpr int kBay = 1000;  // along y
  bool Mostly() { return random_() % 4 != 0; }
  template <class Member>
  Member BuiltOut(Member member) {  // some, at any of their sides
    for (I32& thickness : member.buildoutThickness) thickness = Mostly() ? 0 : 100;
    return member;
  }
  SlabPlacementRecord Opened(SlabPlacementRecord slab) {
    constexpr std::pair<SlabOpeningKind, int> kOpenings[] = {
        {SlabOpeningKind::None, 0}, {SlabOpeningKind::Rectangle, 1500}, {SlabOpeningKind::Circle, 600}, {SlabOpeningKind::ByArea, 150}};
    std::tie(slab.openingKind, slab.openingSize[0]) = kOpenings[random_() % 4];
    slab.openingSize[1] = 800;
    slab.openingFormwork = 0x101;
    slab.voidDirectionAndCount.Set(1, false);
    return slab;
  }
  static WallPlacementRecord WithDoor(WallPlacementRecord wall) {
    enum { kWidth = 1, kHeight, kPlace };
    wall.opening[kWidth][0][0] = 900, wall.opening[kHeight][0][0] = 2000, wall.opening[kPlace][0][0] = 700;
    return wall;
  }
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
  SlabSectionRecord slab = project.Get<SlabSectionRecord>(kSectionFiles[6].name);
  slab.barCode[0][0][0] = 1300;  // the short way
  project.Register(kSectionFiles[6], slab);
  for (unsigned seed = 1; seed <= 8; ++seed) {
    SCOPED_TRACE(seed);
    RandomBuilding(seed).Place(project, {"as it is"});
    project.ExpectStoreysAddUp([&] { TakeOff(project); });
    const std::vector<double> totals = project.Totals(), buildouts = project.BuildoutTotals();
    for (const Movement& movement : kMovements) {
      RandomBuilding(seed).Place(project, movement);
      TakeOff(project);
      const std::vector<double> moved = project.Totals(), movedBuildouts = project.BuildoutTotals();
      for (std::size_t i = 0; i < totals.size(); ++i) EXPECT_NEAR(moved[i], totals[i], 0.12) << movement.name << ", total " << i;
      for (std::size_t i = 0; i < buildouts.size(); ++i)
        EXPECT_NEAR(movedBuildouts[i], buildouts[i], 0.12) << movement.name << ", build-outs " << i;
    }
  }
  EXPECT_EQ(bench.Boxes(), "");
}
