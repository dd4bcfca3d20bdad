#include "planprint/jobs.h"

#include "planprint/formula_list.h"
#include "planprint/sheets.h"
#include "report/output.h"

namespace planprint {
namespace {

using plan::PrintChoice;

bool PrintSheet(platform::Printer& printer, std::string_view title, void (*draw)(const Order&, Paper, platform::Canvas&),
                const Order& order) {
  if (!printer.Begin(title)) return false;
  draw(order, {printer.HorzRes(), printer.VertRes(), printer.HorzSize()}, printer.Page());
  return printer.End();
}

bool PrintFormulaLists(platform::Printer& printer, const Order& order) {
  report::PrintOutput output(printer, {report::FormulaGrid({printer.HorzRes(), printer.VertRes()})});
  for (int kind = 1; kind <= std::ssize(order.choice.kinds); ++kind) {
    if (!(order.choice.formulaLists & 1 << (kind - 1))) continue;
    if (PrintFormulaList(order, static_cast<plan::MemberKind>(kind), output) == report::Outcome::Failed) return false;
  }
  return true;
}

}  // namespace

bool PrintJobs(platform::Printer& printer, const Order& order) {
  const auto printPlan = [&] { return PrintSheet(printer, "FUSEZU_LIST", DrawPlanSheet, order); };
  const bool anyKind = std::ranges::count(order.choice.kinds, true) != 0;
  switch (order.choice.mode) {
    case PrintChoice::Plan: return printPlan();
    case PrintChoice::DetailNumbers: return (!anyKind || printPlan()) && PrintFormulaLists(printer, order);
    case PrintChoice::Elevation: return PrintSheet(printer, "RITUMEN_LIST", DrawElevationSheet, order);
    default: return true;
  }
}

}  // namespace planprint
