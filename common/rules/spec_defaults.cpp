#include "common/rules/spec_defaults.h"

#include <algorithm>

#include "common/records/standard_spec.h"

void ApplySpecDefaults(EstimationSpec& spec) {
  constexpr int kCapBarAnchorage = 4290, kSupportBarAnchorage = 4190, kGeneralAnchorage = 1, kNoDiameters = 0x10000;
  if (spec.RuleWord(kCapBarAnchorage) == 0) spec.RuleWord(kCapBarAnchorage) = kGeneralAnchorage;
  if (spec.RuleWord(kSupportBarAnchorage) == 0) spec.RuleWord(kSupportBarAnchorage) = kNoDiameters;
}

bool MendSpliceRules(EstimationSpec& spec) {
  constexpr int kNeeded[] = {0, 2, 4, 6, 11, 13, 15, 17, 22, 24};  // intervals and bounds: 0 is no length
  if (std::none_of(std::begin(kNeeded), std::end(kNeeded), [&](int word) { return spec.splice[word] == 0; })) return false;
  SetStandardSplices(spec);
  return true;
}
