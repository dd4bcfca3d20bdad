// How a tally by member or by storey is named, and the tables from which those of the whole building are laid out
#pragma once
#include <algorithm>

#include "tallyprint/data/tables.h"
#include "tallyprint/reports/run.h"

struct TallyWording {
  int report;  // ReportIndex
  TallyBy by;
  bool buildouts;
  int titleColumn;
  const char* title;
  int dateColumn;
  const char* marker;
};

template <class Wording, std::size_t kSize>
const Wording& WordingOf(const Wording (&wordings)[kSize], int report) {
  return *std::ranges::find(wordings, report, &Wording::report);
}

template <class Print>
report::Outcome PrintWholeBuilding(const ReportRun& run, const TallyWording& wording, Print print) {  // print(table)
  const auto printLoaded = [&](const auto& table) { return table ? print(*table) : report::Outcome::Empty; };
  const std::string folder = run.session.Folder();
  return wording.buildouts ? printLoaded(LoadBuildoutGrandTally(run.owner, folder, wording.by))
                           : printLoaded(LoadGrandTally(run.owner, folder, wording.by));
}
