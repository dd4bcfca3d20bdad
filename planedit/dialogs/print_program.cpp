#include "planedit/dialogs/print_program.h"

#include "plan/storey/print_request.h"
#include "ui/programs.h"

bool StartPlanPrint(platform::Window listener, const plan::PlanState& state, const plan::PrintChoice& choice, int* process) {
  return plan::WritePlanPrintRequest(listener, plan::FillPlanPrintRequest(state, choice)) &&
         UpdateRecord<DriveSettings>(listener, "drv.dat", [&](DriveSettings& drive) { drive.planListener = listener; }) &&
         ui::StartProgram(listener, "planprint.exe", "ERROR planprint", process);
}
