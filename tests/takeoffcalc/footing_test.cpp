#include "takeoffcalc/foundation/foundation_step.h"

#include <cstring>
#include <random>

#include "common/takeoff/plan_shape.h"
#include "tests/takeoffcalc/frame.h"
#include "tests/takeoffcalc/movement.h"

namespace {

using Rows = std::vector<std::string>;
using namespace takeoff;

class FootingTest : public testing::Test {
 protected:
  void Run(bool formulas = false, int choice = 1) {
    constexpr int kPads = TakeoffOptions::KindPending, kStrips = kPads + 1;
    project.StartRun({kPads, kStrips}, formulas);
    project.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) { options.word[kPads] = options.word[kStrips] = choice; });
    engine::TakeoffEngineState pads, strips;
    pads.folder = strips.folder = project.folder;
    foundation::TakeoffPadFootings(pads);
    foundation::TakeoffStripFootings(strips);
  }
  platform::Bench bench;
  FrameProject project;
};

// ---- a foundation of random members

class RandomFoundation {
 public:
  explicit RandomFoundation(unsigned seed) : random_(seed) {
    for (int i = 0; i < 12; ++i) {
      const int x = Grid(), y = Grid();
      pads_.push_back(PadAt(x, y, 1 + Below(3)));
      pads_.back().level = -20 * (4 + Below(4));
      if (Below(2)) columns_.push_back(ColumnAt(x + 10 * Below(3), y));
    }
    for (int i = 0; i < 12; ++i) {
      const int x = Grid(), y = Grid(), length = 600 * (1 + Below(3));
      const bool alongX = Below(2) != 0;
      strips_.push_back(StripBetween(x, y, alongX ? x + length : x, alongX ? y : y + length, Below(2) != 0, Below(2) != 0));
      strips_.back().section = 1 + Below(2);
      strips_.back().level = -240 - 20 * Below(3);
      beams_.push_back(GirderBetween(x, y, x + 1200, y));
      beams_.back().sectionWord = (Below(2) ? 3 : 5) * 256 + 1;
      beams_.back().level = -20 * Below(4);
    }
    for (int i = 0; i < 4; ++i) {
      const int x = Grid(), y = Grid();
      slabs_.push_back(SlabBetween(x, y, x + 1200, y + 1200));
      slabs_.back().level = -20 * Below(4);
    }
  }
  void Place(const FrameProject& project, const Movement& move) const {
    const auto all = [&](const PlacementFile& file, const auto& members) {
      project.Clear(file, 1);
      for (const auto& member : members) project.Place(file, 1, move(member));
    };
    all(kIsolatedFootingFile, pads_);
    all(kContinuousFootingFile, strips_);
    all(kColumnFile, columns_);
    all(kBeamFile, beams_);
    all(kSlabFile, slabs_);
  }

 private:
  int Below(int n) { return static_cast<int>(random_() % static_cast<unsigned>(n)); }
  int Grid() { return 600 * Below(5); }
  std::mt19937 random_;
  std::vector<IsolatedFootingPlacementRecord> pads_;
  std::vector<ContinuousFootingPlacementRecord> strips_;
  std::vector<ColumnPlacementRecord> columns_;
  std::vector<BeamPlacementRecord> beams_;
  std::vector<SlabPlacementRecord> slabs_;
};

void RegisterSections(const FrameProject& project) {
  IsolatedFootingSectionRecord pad = PadSection();
  project.Register(kSectionFiles[0], pad);
  pad.slopeHeight = 400;
  pad.verticalBarDiameter = 10;
  pad.verticalBarPitch = 300;
  project.Register(kSectionFiles[0], pad, 2);
  pad.shape = kCutCorners;
  pad.cutX[0] = pad.cutY[0] = 300;
  project.Register(kSectionFiles[0], pad, 3);
  ContinuousFootingSectionRecord strip = StripSection();
  project.Register(kSectionFiles[1], strip);
  strip.stemMainBars[0][1] = 522;
  strip.secondBarsAlong[1] = 313;
  project.Register(kSectionFiles[1], strip, 2);
  project.Register(kSectionFiles[2], GirderSection());
  project.Register(kColumnSections, ColumnSection());
  project.Register(kGirderSections, GirderSection());
  SlabSectionRecord slab = {};
  slab.name.set("S1");
  slab.thickness = 200;
  project.Register(kSectionFiles[6], slab);
}

}  // namespace

TEST_F(FootingTest, TotalsDoNotDependOnPlaceDirectionOrGroups) {
  RegisterSections(project);
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.columnThickening = 20; });
  project.Spec([](EstimationSpec& spec) {
    spec.footingTopFormwork = 1;
    for (int row = 6; row <= 10; ++row) {  // anchorages of the stem's bars
      spec.RuleWord(3342 + 4 * row) = row % 3;
      spec.RuleWord(3382 + 4 * row) = Millimetres(100 * row);
    }
    spec.RuleWord(3466) = Millimetres(700);
    for (const int limit : {4454, 4466, 4470}) spec.RuleWord(limit) = 100;  // bars pass steps up to it
  });
  for (unsigned seed = 1; seed <= 20; ++seed) {
    const RandomFoundation foundation(seed);
    foundation.Place(project, {"as it is"});
    Run();
    const std::vector<double> totals = project.Totals();
    const auto expectSame = [&](const char* what) {
      const std::vector<double> others = project.Totals();
      for (std::size_t i = 0; i < totals.size(); ++i)
        EXPECT_NEAR(others[i], totals[i], 0.06) << what << ", total " << i << ", seed " << seed;
    };
    Run(false, 2);
    expectSame("one by one");
    for (const Movement& movement : kMovements) {
      foundation.Place(project, movement);
      Run();
      expectSame(movement.name);
    }
  }
  EXPECT_EQ(bench.Boxes(), "");
}
