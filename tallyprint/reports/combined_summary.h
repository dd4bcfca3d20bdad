// What stands below the grand total: concrete and formwork of all kinds, and the bars that have to be bought
#pragma once
#include <array>

#include "common/records/tally.h"
#include "tallyprint/reports/rebar_group.h"
#include "tallyprint/reports/run.h"

using Columns = std::array<double, kColumns>;

class CombinedSummary {
 public:
  CombinedSummary(const ReportRun& run, const RebarGroup& group, bool buildouts) : run_(run), group_(group), buildouts_(buildouts) {}

  // A line of the grand total. `tons`: what the lines above it add up to, when the table shows weights.
  void Add(const GroupGrandTallyRow& line, const Columns* tons);
  void PrintCombinedSummary(report::Page& page);  // begins anew

 private:
  struct Bars {  // tons of a line of diameters
    Columns design{}, required{};
  };
  struct Sums {
    double concrete = 0, formwork = 0, blocks = 0;
    Bars lengths[2], spirals[2];  // [first, second line]
    double designTotal[2] = {};   // [lengths, spirals]
    double pressureWelds = 0, welds = 0;
  };
  void PrintMaterials(report::Page& page) const;
  void PrintRates(report::Page& page, bool secondLine) const;
  void PrintWeights(report::Page& page, bool secondLine) const;
  void PrintTotals(report::Page& page) const;

  const ReportRun& run_;
  const RebarGroup& group_;
  const bool buildouts_;
  Sums sums_;
};
