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
constexpr int kShownReports = kReports - kMemberIntermediate;  // from there on all have a window, too

// Of these the project keeps which were printed last (PrintSelection), from bit 1 on. Bit 0: of every rebar group
inline constexpr ReportIndex kKeptChoice[] = {kBuildoutStoreyGrandBars,
                                              kBuildoutStoreyGrand,
                                              kBuildoutMemberGrandBars,
                                              kBuildoutMemberGrand,
                                              kBuildoutStoreyIntermediate,
                                              kBuildoutMemberIntermediate,
                                              kStoreyOther,
                                              kAllGroups,
                                              kStoreyGrandBars,
                                              kStoreyGrand,
                                              kMemberGrandBars,
                                              kMemberGrand,
                                              kStoreyIntermediate,
                                              kMemberIntermediate};

struct ReportPages {  // as they are numbered on paper. The detail lists are numbered through, all others begin with 1.
  int first = 0, count = 0;
  int Last() const { return first + count - 1; }
};
std::array<ReportPages, kReports> CountReportPages(const TakeoffOptions& options, int tab);  // count 0: nothing to print
