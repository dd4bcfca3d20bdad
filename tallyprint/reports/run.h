// What a report is made of: its choices, its pages, and what the pages of all reports have in common
#pragma once
#include <functional>
#include <optional>

#include "tallyprint/reports/catalogue.h"

struct ReportRun {
  Owner owner;
  const Session& session;
  int report;  // ReportIndex
  const ReportRunArgs& args;
  std::string jobTitle;
  ReportPages pages;
  report::Output& output;
  mutable bool toldBadRecord = false;

  // One page after the other from the first, so that a layout can carry totals
  report::Outcome Print(const std::function<void(report::Page&)>& layOut, report::Grid grid = report::Grid::Main) const;
  void TellBadRecord() const;  // once; its line stays blank
};

struct HeadLine {
  int row, column;          // of the date
  std::string_view marker;  // between date and page number: which report it is
  int ruleColumn;           // under the page number
  report::Rule rule = report::Rule::Medium;
  int ruleWidth = 9;
};
void PrintHeadLine(const ReportRun& run, report::Page& page, const HeadLine& line);  // building, date, page number
void PrintBeforeTitle(report::Page& page, int end, std::string_view text);           // in its line and font
std::string StoreyRange(const Session& session);                                     // of the take-off, "1F～5F"
void PrintKindLegend(const KeyPlan& plan, report::Page& page);                       // letters of concrete and formwork, marks

std::string StripFormworkWord(std::string_view formwork);  // "普通型枠" stands as "普通" above a column

// Of the bars by member, storey by storey. None: there is no table, as its printing will tell
std::optional<int> CountPagesWithBars(const Session& session, int group);

// The reports. Each one ends as its output does; Empty also when a file was missing, which was told.
report::Outcome PrintDetailList(const ReportRun& run);
report::Outcome PrintBuildoutDetailList(const ReportRun& run);
report::Outcome PrintIntermediateTally(const ReportRun& run);
report::Outcome PrintCombinedTally(const ReportRun& run);
report::Outcome PrintConcreteTally(const ReportRun& run);
report::Outcome PrintBarTally(const ReportRun& run);
report::Outcome PrintAllGroupsList(const ReportRun& run);
report::Outcome PrintStoreyOtherTally(const ReportRun& run);
report::Outcome PrintSlitSealingTally(const ReportRun& run);
