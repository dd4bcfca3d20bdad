#include "tallyprint/page_choice.h"

#include <algorithm>

#include "tallyprint/reports/catalogue.h"

void PageChoice::Count(const Session& session) {
  tab = 0;
  groups_ = TabGroups(session.options);
  for (std::size_t i = 0; i < tabs_.size(); ++i) {
    auto& [pages, chosen] = tabs_[i];
    pages = CountReportPages(session.options, static_cast<int>(i));
    if (i == 0) pages[kSlitSealing] = PagesOf(session, kSlitSealing);
    if (i < groups_.size()) pages[kMemberGrandBars] = PagesOf(session, kMemberGrandBars, groups_[i] - 1);
    std::ranges::transform(pages, chosen.begin(), [](const ReportPages& all) { return report::PageRange{all.first, all.Last()}; });
  }
}

int PageChoice::Group() const { return groups_.empty() ? 0 : groups_[static_cast<std::size_t>(tab)] - 1; }

std::size_t PageChoice::TabOf(int report) const {
  const bool ofGroup = (report >= kMemberIntermediate && report <= kStoreyGrandBars) || report == kStoreyOther;
  return ofGroup ? static_cast<std::size_t>(tab) : 0;
}

std::vector<PageChoice::Part> PageChoice::ToPrint(int report, bool ofEveryGroup) const {
  const std::size_t at = Index(report);
  const report::PageRange wanted = Chosen(report);
  const bool whole = wanted.first == Pages(report).first && wanted.last == Pages(report).Last();
  std::vector<Part> parts;
  const auto add = [&](int group, const ReportPages& pages, report::PageRange range) {
    if (pages.count > 0 && range.first <= range.last) parts.push_back({group, range});
  };
  if (!ofEveryGroup) add(Group(), Pages(report), wanted);
  for (std::size_t i = 0; ofEveryGroup && i < groups_.size(); ++i) {
    const auto& [pages, chosen] = tabs_[i];
    const int last = std::min(wanted.last, chosen[at].last);
    add(groups_[i] - 1, pages[at], whole ? chosen[at] : report::PageRange{wanted.first, last});
  }
  return parts;
}
