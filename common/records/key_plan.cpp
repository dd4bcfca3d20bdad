#include "common/records/key_plan.h"

namespace {

template <std::size_t Width, std::size_t Count>
std::string_view NameOf(const Sjis<Width> (&names)[Count], int number) {
  return number >= 1 && number <= static_cast<int>(Count) ? names[number - 1].view() : std::string_view();
}
bool Within(int value, int least, int most) { return value >= least && value <= most; }

}  // namespace

bool HasSoundCounts(const KeyPlan& plan) {
  for (const int count : {plan.basements, plan.aboveGround, plan.penthouses})
    if (!Within(count, 0, kMostStoreys)) return false;
  for (const int next : plan.nextSection)
    if (!Within(next, 0, 0x7FFF)) return false;
  return Storeys(plan) <= kMostStoreys && Within(plan.foundationLayers, 0, kMostStoreys) && Within(plan.x.spans, 0, kMostSpans) &&
         Within(plan.y.spans, 0, kMostSpans);
}

std::string_view ConcreteName(const KeyPlan& plan, int kind) { return NameOf(plan.concreteName, kind); }
std::string_view FormworkName(const KeyPlan& plan, int kind) { return NameOf(plan.formworkName, kind); }
std::string_view TallyName(const KeyPlan& plan, int group) { return NameOf(plan.tallyName, group); }
std::string_view StoreyName(const KeyPlan& plan, int storey) { return NameOf(plan.storeyName, storey); }
