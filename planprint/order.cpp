#include "planprint/order.h"

#include "common/files/damage.h"
#include "plan/walls/line_section.h"
#include "plan/storey/aux_lines.h"
#include "plan/storey/print_request.h"
#include "plan/storey/storey_files.h"

namespace planprint {
namespace {

bool ReadMembers(Owner owner, const PlanPrintRequest& request, plan::PlanState& state) {
  plan::StoreyFiles files(owner, state.folder);
  return files.Open() && files.ReadStorey(state, request.currentStorey) &&
         (request.printMode != plan::PrintChoice::Elevation || files.LoadLowerStorey(state));
}

}  // namespace

std::unique_ptr<Order> ReadOrder(Owner owner, Folder folder) {
  auto order = std::make_unique<Order>();
  const auto request = std::make_unique<PlanPrintRequest>();
  plan::PlanState& state = order->state;
  state.folder = folder;
  if (!ReadKeyPlan(owner, folder, state.keyPlan, state.blocks) || !plan::ReadPlanPrintRequest(owner, state.keyPlan, *request) ||
      !ReadMembers(owner, *request, state))
    return {};
  order->choice = plan::TakePlanPrintRequest(*request, state);
  order->planWidth = request->planWidth;
  order->planHeight = request->planHeight;
  order->elevationScaleX = request->elevationScaleX;
  order->elevationScaleY = request->elevationScaleY;
  const bool needsFormulas = order->choice.dimensions != 0 || order->choice.formulaLists != 0;
  if (needsFormulas && !order->formulas.Read(owner, folder, state.currentStorey)) return {};

  // Each of these tells its fault, and a sheet lacks no member without it
  ReadKojFile(owner, folder, order->project);
  ReadUsrFile(owner, order->user);
  plan::ReadAuxLines(owner, state);
  if (!CheckFittings(owner, folder, state.keyPlan) || !ReadFittingTable(owner, folder, state.fittings)) return {};

  if (order->choice.mode == plan::PrintChoice::Elevation)
    order->hasElevation = plan::BuildLineSection(state, state.picked.FirstTwo(), state.section.arcLength);
  return order;
}

}  // namespace planprint
