// Beams and continuous footings follow their sections, and are cut anew at what stands in their way
#pragma once
#include "plan/site/site.h"

namespace plan {

struct DividedLine {  // a beam or continuous footing that a support divides
  MemberKind kind{};
  LineClass direction{};
  Point at;
  bool operator==(const DividedLine&) const = default;
};
using DividedLines = std::vector<DividedLine>;

bool HasUsualHaunches(const KeyPlan& building, const Beam& beam);  // those that follow from its span

void LoosenLines(Site& site, const Box& area, DividedLines& divided);  // adds those that are divided now
void FitLines(Site& site, const Box& area, const DividedLines& before);

}  // namespace plan
