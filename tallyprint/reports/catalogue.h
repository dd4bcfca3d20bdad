// The reports that the main form offers, and the one call that prints or shows one of them
#pragma once
#include <string>

#include "report/page.h"
#include "tallyprint/data/report_pages.h"
#include "tallyprint/data/session.h"
#include "tallyprint/reports/figures.h"

struct ReportEntry {
  std::string caption;      // beside its box; empty: there is no such report with these tally options
  std::string title;        // of the window that shows it; empty: it is only printed
  int display = 0;          // 1 to 15: number of the file with which it is shown
  bool everyGroup = false;  // there is one for each rebar group, with the pages of the group's tab
};
ReportEntry EntryOf(int report, const TakeoffOptions& options);
ReportPages PagesOf(const Session& session, int report, int group = 0);  // rebar group, 0 to 4

struct ReportRunArgs {
  int group = 0;      // rebar group, 0 to 4
  bool tons = false;  // bars by their weight in the tables that can show it, else by their length
  MinusSign minus = MinusSign::Plain;
  int eraYear = 0, month = 0, day = 0;  // of the print; one that is 0 stays blank
};

// Lays out every page; the output drops those outside its range. Empty: nothing to print, or a file was missing, which was told.
report::Outcome RunReport(Owner owner, const Session& session, int report, const ReportRunArgs& args, report::Output& output);
