// Lengths of the bars in build-outs: as all others, but thin bars get no hooks. In millimetres, for bar group 0.
#pragma once
#include "common/records/spec.h"

namespace takeoff {

double BuildoutHookLengthForClass(const EstimationSpec& spec, int bend, int d);   // 1 to 3: 90, 135, 180 degrees
double BuildoutHookLengthForAngle(const EstimationSpec& spec, int angle, int d);  // in degrees
double EvaluateBuildoutLengthSpec(const EstimationSpec& spec, LengthSpec length, int d, int fc);

}  // namespace takeoff
