// The pages that the estimator wants of each report. The reports of a rebar group have their own on every tab.
#pragma once
#include <vector>

#include "report/page.h"
#include "tallyprint/data/report_pages.h"
#include "tallyprint/data/session.h"

class PageChoice {
 public:
  void Count(const Session& session);  // and choose all of them; the first tab is the current one

  int tab = 0;
  int Group() const;                                          // of the current tab, 0 to 4
  const std::vector<int>& Groups() const { return groups_; }  // of all tabs, 1 to 5
  const ReportPages& Pages(int report) const { return tabs_[TabOf(report)].pages[Index(report)]; }
  const report::PageRange& Chosen(int report) const { return tabs_[TabOf(report)].chosen[Index(report)]; }
  void Choose(int report, report::PageRange pages) { tabs_[TabOf(report)].chosen[Index(report)] = pages; }

  struct Part {
    int group;
    report::PageRange pages;
  };
  // With every group: what was chosen on each tab, or, when it is less than the whole report here, the same pages of each.
  std::vector<Part> ToPrint(int report, bool ofEveryGroup) const;

 private:
  struct Tab {
    std::array<ReportPages, kReports> pages{};
    std::array<report::PageRange, kReports> chosen{};
  };
  static std::size_t Index(int report) { return static_cast<std::size_t>(report); }
  std::size_t TabOf(int report) const;

  std::vector<int> groups_;
  std::array<Tab, 5> tabs_{};
};
