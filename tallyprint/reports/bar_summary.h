// What stands below the grand total of the bars: weights, losses and what has to be bought, by diameter
#pragma once
#include <array>

#include "tallyprint/reports/rebar_group.h"
#include "tallyprint/reports/run.h"

using WideLine = std::array<double, kWideColumns>;

std::string WideText(const WideLine& quantities, const Figure& figure);  // cells of kWideCell
void PrintWideRules(report::Page& page, int firstRow, int lastRow);      // between the columns of the table and of the summary

class BarSummary {
 public:
  BarSummary(const ReportRun& run, const RebarGroup& group) : run_(run), group_(group) {}

  void Add(BarKind kind, const WideLine& quantities);  // a line of the grand total
  void Print(report::Page& page);                      // begins anew

 private:
  struct Bars {  // tons
    WideLine design{}, required{};
  };
  void PrintRates(report::Page& page) const;
  void PrintTotals(report::Page& page) const;

  const ReportRun& run_;
  const RebarGroup& group_;
  Bars lengths_, spirals_;
  double equalWelds_ = 0, unequalWelds_ = 0, welds_ = 0;
};
