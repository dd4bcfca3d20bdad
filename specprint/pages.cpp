#include "specprint/pages.h"

namespace specprint {

report::Page PageOf(int number, int group, const EstimationSpec& spec, const KeyPlan& plan) {
  switch (number) {
    case 1: return PrintGeneralItems(spec, plan);
    case 2: return PrintFormworkRules(spec, plan);
    case kBarPage: return PrintBarGeneralRules(spec, group);
    case 4: return PrintMemberRules1(spec);
    case 5: return PrintMemberRules2(spec);
    case 6: return PrintMemberRules3(spec);
    default: return PrintDetailingRules(spec);
  }
}

}  // namespace specprint
