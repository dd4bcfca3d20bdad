// How many splices a bar of length L (mm) has; halves are possible
#pragma once
#include "common/records/spec.h"

double CountGeneralSplices(const EstimationSpec& spec, int d, double length);
double CountFoundationBeamSplices(const EstimationSpec& spec, int d, double length);
double CountBeamSplices(const EstimationSpec& spec, int d, double length);
double CountColumnSplices(const EstimationSpec& spec, double length);
double CountSlabSplices(const EstimationSpec& spec, double length);
