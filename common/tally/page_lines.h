// Lines of a page of the tallies: who makes the tables counts by them, and the reports lay out as many
#pragma once
#include "common/records/settings.h"
#include "common/records/tally.h"

constexpr int kConcreteLines = 21;                      // of concrete and formwork
constexpr int kOtherLines = 18;                         // of mechanical joints and anchor plates, by storey
constexpr int PagesOfLines(int lines, int pageLines) {  // on later pages the first line is carried over
  return 1 + (lines > pageLines ? (lines - pageLines + pageLines - 2) / (pageLines - 1) : 0);
}

// The counters of the grand tallies tell their pages as if each had so many rows
constexpr int kCountedRows = GrandTallyTable::kPageRows, kCountedBuildoutRows = 42;

inline int BuildoutPageRows(const TakeoffOptions& options) {  // of a table of one rebar group
  return options.word[TakeoffOptions::UnequalWelds] != 0 ? GrandTallyTable::kPageRows : GroupGrandTallyTable::kPageRows;
}
