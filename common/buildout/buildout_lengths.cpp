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

double EvaluateBuildoutLengthSpec(const EstimationSpec& spec, int lengthSpec, int d, int fc) {
  constexpr int kHookMode = 3;
  return lengthSpec >> 16 == kHookMode && !IsHooked(d) ? 0 : EvaluateLengthSpec(spec, lengthSpec, d, fc, 0, 0, 0);
}

}  // namespace takeoff
