// The print jobs of an order: the elevation, or the plan and then a list for each kind of member
#pragma once
#include "planprint/order.h"
#include "platform/printer.h"

namespace planprint {

bool PrintJobs(platform::Printer& printer, const Order& order);  // it is set up; false: it has failed, and got no further job

}  // namespace planprint
