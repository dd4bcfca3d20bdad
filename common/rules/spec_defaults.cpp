#include "common/rules/spec_defaults.h"

#include <algorithm>

#include "common/records/standard_spec.h"

void ApplySpecDefaults(EstimationSpec& spec) {
  if (spec.wall.cap.word == 0) spec.wall.cap = LengthSpec::Of(LengthSpec::kSymbol, LengthSpec::kGeneral);
  if (spec.slab.supportAnchorage.word == 0) spec.slab.supportAnchorage = LengthSpec::Of(LengthSpec::kDiameters, 0);
}

bool MendSpliceRules(EstimationSpec& spec) {
  const SpliceRules& rules = spec.splice;
  const int lengths[] = {
      rules.thin.interval,   rules.thick.interval,        rules.foundationBeam.firstBound, rules.foundationBeam.secondBound,
      rules.column.interval, rules.foundationColumn.from, rules.beam.firstBound,           rules.beam.secondBound,
      rules.slab.interval,   rules.weldDifference};
  if (std::ranges::count(lengths, 0) == 0) return false;
  SetStandardSplices(spec);
  return true;
}
