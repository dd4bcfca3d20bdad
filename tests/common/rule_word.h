// Lengths for the rules of the estimation specification. The tests of its editor and of its print name the rules by their byte in the
// file: that checks the names of the fields.
#pragma once
#include <algorithm>

#include "common/records/spec.h"

inline LengthSpec Millimetres(int mm) { return LengthSpec::Of(LengthSpec::kMillimetres, mm); }

inline I32& RuleWord(EstimationSpec& spec, int byte) { return *reinterpret_cast<I32*>(BytesOf(spec).data() + byte); }

inline void ClearMemberRules(EstimationSpec& spec) {  // all before the splices
  std::ranges::fill(BytesOf(spec).subspan(offsetof(EstimationSpec, pad), offsetof(EstimationSpec, splice) - offsetof(EstimationSpec, pad)),
                    std::byte{});
}
