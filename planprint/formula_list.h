// The list of the concrete formulas of one kind of member in a storey: three columns of thirty lines
#pragma once
#include "planprint/order.h"
#include "report/page.h"

namespace planprint {

report::Outcome PrintFormulaList(const Order& order, plan::MemberKind kind, report::Output& output);  // without members no sheet

}  // namespace planprint
