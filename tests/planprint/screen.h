// A storey as the plan editor shows it and hands it over to be printed
#pragma once
#include "plan/storey/print_request.h"
#include "planedit/controller/view.h"
#include "planedit/placement/project.h"
#include "tests/tallyprint/reference_building.h"

class Screen : public plan::PlanHost {
 public:
  Screen(const TestProject& building, int storey) : project({}, *this, building.folder), state(project.state) {
    EXPECT_TRUE(project.ReadBuilding() && project.ReadSettings() && project.OpenFiles() && project.ChangeStorey(storey));
    plan::FitView(state, {0, 0, 1366, 640});
    plan::ShowWholePlan(state);
  }
  void Request(const plan::PrintChoice& choice) {
    EXPECT_TRUE(project.Release() && plan::WritePlanPrintRequest({}, plan::FillPlanPrintRequest(state, choice)));
  }
  void RequestElevation(plan::Segment line, MemberShape shape = MemberShape::Straight, plan::Mm arcLength = 0) {
    state.section.shape = shape;
    project.engine.BuildLineSection(line, 1, arcLength);
    Request({.mode = plan::PrintChoice::Elevation});
  }
  void Message(std::string_view text, std::string_view) override { ADD_FAILURE() << text; }
  void Beep() override { ADD_FAILURE() << "a member could not be placed"; }
  void MembersRenumbered() override {}

  plan::Project project;
  plan::PlanState& state;
};

inline plan::PrintChoice Numbers(std::array<bool, 6> kinds, int dimensions = 0, int formulaLists = 0) {
  return {.mode = plan::PrintChoice::DetailNumbers, .kinds = kinds, .dimensions = dimensions, .formulaLists = formulaLists};
}

inline void RegisterFittings(const TestProject& building) {  // a door, a window, a round one, and a door between two windows
  building.Edit<FittingTable>("r-t.dat", [](FittingTable& fittings) {
    const struct {
      const char* name;
      int width, height, shape;
    } rows[] = {{"SD1", 900, 2000, 1},  {"AW1", 1800, 1200, 1}, {"AW2", 600, 600, 2},
                {"AD1", 3000, 2100, 5}, {"", 900, 1200, -1},    {"", 1200, 900, -1}};
    for (int row = 0; const auto& [name, width, height, shape] : rows) {
      fittings.name[row].set(name);
      fittings.width[row] = width, fittings.height[row] = height, fittings.shape[row++] = OpeningShape{shape};
    }
  });
  building.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.nextSection[KeyPlan::kFittings] = 7; });
}
