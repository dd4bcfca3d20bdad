#include "common/buildout/buildout_lengths.h"

#include "common/rules/lengths.h"

namespace takeoff {

static bool IsHooked(int d) { return d > 13; }

double BuildoutHookLengthForClass(const EstimationSpec& spec, int bend, int d) {
  return IsHooked(d) ? HookLengthForClass(spec, bend, d, 0) : 0;
}
double BuildoutHookLengthForAngle(const EstimationSpec& spec, int angle, int d) {
  return IsHooked(d) ? HookLengthForAngle(spec, angle, d, 0) : 0;
}

double EvaluateBuildoutLengthSpec(const EstimationSpec& spec, LengthSpec length, int d, int fc) {
  return length.IsHook() && !IsHooked(d) ? 0 : EvaluateLengthSpec(spec, length, d, fc, 0, 0, 0);
}

}  // namespace takeoff
