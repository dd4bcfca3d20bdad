// How many pages each report has, from the counters that the take-off and the tally leave
#pragma once
#include <array>

#include "common/records/settings.h"

enum ReportIndex : int {
  kDetailVolume1,  // to 10
  kDetailVolume99 = 10,
  kBuildoutDetail,
  kMemberIntermediate,
  kStoreyIntermediate,
  kMemberGrand,  // with the concrete apart from the bars: concrete and formwork, on the first tab only
  kMemberGrandBars,
  kStoreyGrand,
  kStoreyGrandBars,
  kAllGroups,
  kStoreyOther,
  kBuildoutMemberIntermediate,
  kBuildoutStoreyIntermediate,
  kBuildoutMemberGrand,
  kBuildoutMemberGrandBars,
  kBuildoutStoreyGrand,
  kBuildoutStoreyGrandBars,
  kSlitSealing,  // its pages: SlitSealingTable
  kReports
};
struct ReportPages {  // as they are numbered on paper. The detail lists are numbered through, all others begin with 1.
  int first = 0, count = 0;
  int Last() const { return first + count - 1; }
};
std::array<ReportPages, kReports> CountReportPages(const TakeoffOptions& options, int tab);  // count 0: nothing to print
