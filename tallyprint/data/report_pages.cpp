#include "tallyprint/data/report_pages.h"

#include "common/records/results.h"
#include "common/tally/page_lines.h"
#include "tallyprint/data/session.h"

namespace {

using Options = TakeoffOptions;

int PagesOf(int lines, int pageLines) { return lines > 0 ? (lines + pageLines - 1) / pageLines : 0; }

constexpr int kListLines = DetailPageMap::kPageLines;
static_assert(kListLines == BuildoutPageMap::kPageLines && kListLines == IntermediateTallyTable::kPageRows);

}  // namespace

std::array<ReportPages, kReports> CountReportPages(const TakeoffOptions& options, int tab) {
  std::array<ReportPages, kReports> reports{};
  const auto rows = [&](int word) { return options.word[word] - 1; };  // the counters hold the next free one

  int printed = 0;
  const auto number = [&](int report, int lines) {
    const int pages = PagesOf(lines, kListLines);
    if (pages > 0) reports[static_cast<std::size_t>(report)] = {printed + 1, pages};
    printed += pages;
    return pages > 0;
  };
  if (rows(Options::PageMapSlots) > 0) {
    for (int volume = 0; volume < options.word[Options::PageMapFile] && volume < 10; ++volume)
      if (!number(kDetailVolume1 + volume, rows(Options::PageMapSlots + volume))) break;
  }
  number(kDetailVolume99, rows(Options::Volume99Lines));
  number(kBuildoutDetail, rows(Options::BuildoutPageSlots));

  const auto set = [&](int report, int pages) {
    if (pages > 0) reports[static_cast<std::size_t>(report)] = {1, pages};
  };
  const bool apart = options.word[Options::TallyOptions] & 2;
  const std::vector<int> tabs = TabGroups(options);
  if (tab >= 0 && tab < static_cast<int>(tabs.size())) {
    const int group = tabs[static_cast<std::size_t>(tab)] - 1;
    set(kMemberIntermediate, PagesOf(rows(Options::MemberTally + group), kListLines));
    set(kStoreyIntermediate, PagesOf(rows(Options::StoreyTally + group), kListLines));
    if (!apart) {
      set(kMemberGrand, PagesOf(rows(Options::MemberGroupGrand + group), kCountedRows));
      set(kStoreyGrand, PagesOf(rows(Options::StoreyGroupGrand + group), kCountedRows));
    } else {
      set(kMemberGrandBars, PagesOf(rows(Options::MemberGrand), kCountedRows));
      set(kStoreyGrandBars, PagesOf(rows(Options::StoreyGrand), kCountedRows));
    }
    if (apart && tab == 0) {
      set(kMemberGrand, PagesOf(options.word[Options::MemberConcreteGrand], kConcreteLines));
      set(kStoreyGrand, PagesOf(options.word[Options::StoreyConcreteGrand], kConcreteLines));
    }
    set(kStoreyOther, PagesOf(options.word[Options::StoreyConcreteGrand], kOtherLines));
  }
  if (tabs.size() > 1) set(kAllGroups, 1);

  set(kBuildoutMemberIntermediate, PagesOf(rows(Options::MemberBuildoutTally), kListLines));
  set(kBuildoutStoreyIntermediate, PagesOf(rows(Options::StoreyBuildoutTally), kListLines));
  set(kBuildoutMemberGrand, PagesOf(rows(Options::MemberBuildoutGrand), kCountedBuildoutRows));
  set(kBuildoutStoreyGrand, PagesOf(rows(Options::StoreyBuildoutGrand), kCountedBuildoutRows));
  if (apart) {
    set(kBuildoutMemberGrandBars, PagesOf(rows(Options::MemberBuildoutGrand), kCountedRows));
    set(kBuildoutStoreyGrandBars, PagesOf(rows(Options::StoreyBuildoutGrand), kCountedRows));
  }
  return reports;
}
