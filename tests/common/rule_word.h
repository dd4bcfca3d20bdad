// Tests name the rules of the estimation specification by their byte in the file: that checks the names of the fields
#pragma once
#include "common/records/spec.h"

inline I32& RuleWord(EstimationSpec& spec, int byte) { return *reinterpret_cast<I32*>(BytesOf(spec).data() + byte); }

inline void ClearMemberRules(EstimationSpec& spec) {  // all before the splices
  for (int byte = 3274; byte < 4642; byte += 4) RuleWord(spec, byte) = 0;
}
