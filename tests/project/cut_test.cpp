// Whatever a copy that broke off has left of a project file: the take-off gives the true totals, or the file is named in a box
#include <filesystem>

#include "common/files/new_project.h"
#include "companions/launcher/project_dialogs.h"
#include "takeoffcalc/engine/input_check.h"
#include "takeoffcalc/steps.h"
#include "tests/takeoffcalc/frame.h"

namespace {

void PlaceDoorAndBuildout(const FrameProject& project) {
  FittingTable fittings{};
  fittings.name[0].set("SD1");
  fittings.width[0] = 900, fittings.height[0] = 2000, fittings.shape[0] = OpeningShape::Rectangle;
  project.Put("r-t.dat", 1, fittings);
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.nextSection[KeyPlan::kFittings] = 2; });
  WallPlacementRecord wall = WallUnder(0, 1200, 1200);
  constexpr int kFitting = 0, kWidth = 1, kHeight = 2, kPosition = 3;
  wall.opening[kFitting][0][0] = 1, wall.opening[kPosition][0][0] = 1000;
  wall.opening[kWidth][0][0] = 900, wall.opening[kHeight][0][0] = 2000;
  project.Place(kWallFile, 2, wall);

  BuildoutLineRecord line{};
  line.kind = 5, line.concreteVolume = 1.5;
  project.Put("F-TRN.DAT", 1, line);
  BuildoutIndexRecord index{};
  index.enteredLine[0] = 1, index.inUse[30] = '1';
  ColumnPlacementRecord column = ColumnAt(4000, 4000);
  column.buildoutFlags.section = 1;
  project.Put("f-c.dat", project.Place(kColumnFile, 2, column), index);
}

}  // namespace

TEST(CutFiles, GiveTheTrueTotalsOrTheirName) {
  platform::Bench bench;
  const FrameProject project(3);
  PlaceSmallBuilding(project);
  PlaceDoorAndBuildout(project);
  const auto options = project.Get<TakeoffOptions>("d-hir.dat");
  const auto takeOff = [&]() -> std::vector<double> {  // none: told
    KeyPlan plan{};
    if (!CanBeOpened(0, project.folder, plan) || !engine::CheckInput({}, project.folder, options)) return {};
    project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& chosen) {
      for (const TakeoffStep& step : TakeoffSteps()) chosen.word[step.pendingWord] = 1;
    });
    project.StartRun({});
    for (const TakeoffStep& step : TakeoffSteps()) {
      engine::TakeoffEngineState e;
      e.folder = project.folder;
      step.takeOff(e);
    }
    return project.Totals();
  };
  const std::vector<double> whole = takeOff();
  EXPECT_GT(whole.at(0), 10);
  ASSERT_EQ(bench.Boxes(), "");

  std::vector<std::string> names;
  for (const auto& entry : std::filesystem::directory_iterator(project.folder)) names.push_back(entry.path().filename());
  for (const std::string& name : names) {
    const std::string content = project.Text(name.c_str());
    for (std::size_t tenth = 0; tenth < 10 && !content.empty(); ++tenth) {
      platform::Replace(PathOf(project.folder, name), std::as_bytes(std::span(content.data(), content.size() * tenth / 10)));
      const std::vector<double> found = takeOff();
      const std::string told = bench.Boxes();
      EXPECT_TRUE(found.empty() ? told.find(name) != told.npos : found == whole) << name << " " << tenth << " " << told;
      platform::Replace(PathOf(project.folder, name), std::as_bytes(std::span(content)));
    }
  }
}
