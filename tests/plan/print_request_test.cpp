#include "plan/storey/print_request.h"

#include "plan/storey/aux_lines.h"
#include "platform/bench/bench.h"
#include "tests/common/project_folder.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

class PrintRequest : public Storey {};

TEST_F(PrintRequest, ThePrintProgramSeesTheSamePlan) {
  AddColumn(0, 0).computedHeight = 2800;
  state.scope = {{-500, -600}, 0.25, {0, 26, 1200, 700}};
  state.grid.x = {-500, 0, 6000};
  state.display = {0x1DF, 2, 4, 1, 0x10000, 1, 1, 1, 1, 0};
  state.mode = Item::Print;
  state.previousMode = Item::Formwork;
  state.currentKind = MemberKind::Beam;
  state.picked = {2, {{{1, 2}, {3, 4}}}};
  state.currentLevel = -350;
  PrintChoice choice;
  choice.mode = PrintChoice::DetailNumbers;
  choice.kinds = {false, true};
  choice.dimensions = 2;
  const PlanPrintRequest request = FillPlanPrintRequest(state, choice);
  EXPECT_EQ(request.gridX[0], 0);  // only what lies inside the view
  EXPECT_EQ(request.gridX[1], 2147483647);
  EXPECT_EQ(request.planWidth, 1200);
  EXPECT_EQ(request.columnHeight[0], 2800);

  PlanState printed;
  printed.now = state.now;
  printed.now.columns[0].computedHeight = 0;
  const PrintChoice taken = TakePlanPrintRequest(request, printed);
  printed.grid = state.grid;
  const PlanPrintRequest again = FillPlanPrintRequest(printed, taken);
  EXPECT_EQ(std::memcmp(&request, &again, sizeof request), 0);
}

TEST(AuxLines, ComeBackFromTheProject) {
  const ProjectFolder folder;
  const platform::Bench bench;
  ASSERT_TRUE(platform::MakeFolder("project"));
  PlanState state;
  state.folder = "project";
  ASSERT_TRUE(ReadAuxLines({}, state));  // none yet
  state.wallLines.kind[299] = 2;
  ASSERT_TRUE(WriteAuxLines({}, state));
  state.wallLines = {};
  ASSERT_TRUE(ReadAuxLines({}, state));
  EXPECT_EQ(state.wallLines.kind[299], 2);
}

}  // namespace
}  // namespace plan
