// The seven pages of the estimation specification
#pragma once
#include "common/records/key_plan.h"
#include "common/records/spec.h"
#include "report/page.h"

namespace specprint {

constexpr int kPages = 7, kBarPage = 3;
report::Page PageOf(int number, int group, const EstimationSpec& spec, const KeyPlan& plan);  // from 1; the group is that of kBarPage

report::Page PrintGeneralItems(const EstimationSpec& spec, const KeyPlan& plan);
report::Page PrintFormworkRules(const EstimationSpec& spec, const KeyPlan& plan);
report::Page PrintBarGeneralRules(const EstimationSpec& spec, int group);  // one sheet for each group of bars, from 0
report::Page PrintMemberRules1(const EstimationSpec& spec);                // foundations, columns, girders
report::Page PrintMemberRules2(const EstimationSpec& spec);                // beams and slabs
report::Page PrintMemberRules3(const EstimationSpec& spec);                // walls and stairs
report::Page PrintDetailingRules(const EstimationSpec& spec);

}  // namespace specprint
