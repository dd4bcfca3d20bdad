// The main form: which reports, which pages, which date; then print, show, tally or hand on
#pragma once
#include <memory>

#include "platform/printer.h"
#include "report/grid.h"
#include "tallyprint/page_choice.h"
#include "tallyprint/reports/catalogue.h"
#include "ui/dialog.h"

class TForm1 : public ui::Dialog {
 public:
  TForm1();

 protected:
  void EvInitDialog() override;
  bool EvKey(int key) override;
  void Command(int id) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  void EvSelChange(int id) override;
  void EvPaint(ui::Canvas& canvas) override;
  void EvTimer(int timer) override;
  int EvMessage(ui::Message message) override;
  void Report() override;

 private:
  enum : int { kPrintTimer = 1, kTallyTimer };
  enum class Mode { Select, Reports, Pages, Date, Printing, AskingToStop, Stopping };
  ::Owner Boxes() const { return {Handle(), true}; }
  bool IsPrinting() const { return mode_ >= Mode::Printing; }

  // The list of reports
  void SetUpReportPanel();               // anew from the counters: all pages, selected are those of the last print run
  bool TellFault(bool ofTally);          // of the results; false: there is none
  Renewal Renew(bool forTally = false);  // what other programs have changed; with other results the list is theirs. Failed: told
  bool IsUpToDate();                     // before any output. false: told
  void RestoreSelection();
  void ShowReports();
  void SelectReport(int report, bool on);
  void SelectAllBelow(bool on);

  // Modes and fields
  void OpenMode(Mode mode);
  void LeaveMode();
  void CmEnd();
  void ShowDate();
  void PlaceDateEdits();
  bool AcceptField();  // Enter; false: the focused control is no field
  void RefuseEntry();
  void AcceptPage(int report, bool first);
  void AcceptDate(int id);
  bool FocusBeside(int id, int step);  // from box to box, or from start page to start page; false: there is none

  // The print run: one kind of report after the other
  void StartPrintRun();
  void PrintNext();
  bool PrintReport(int report);  // false: the printer has failed
  void EndPrintRun();
  void AskToStop();
  std::vector<PageChoice::Part> PartsOf(int report) const;
  ReportRunArgs Arguments(int group) const;

  // Other windows and programs
  void ShowOnScreen(int report);
  void OpenSpreadsheetOutput();
  void RequestTally();
  void WatchTally();
  void ReloadAfterTally();
  void Lock(bool on);

  Session session_;
  bool opened_ = false;
  PageChoice choice_;
  Mode mode_ = Mode::Select;
  bool busy_ = false;  // with another window or a tally
  int eraYear_ = 0, month_ = 0, day_ = 0;
  bool previewOpen_ = false;

  std::unique_ptr<platform::Printer> printer_;
  platform::File printing_;  // open during a run
  std::vector<report::CharGrid> grids_;
  std::size_t step_ = 0;
  bool printed_ = false;  // something in this run

  int tally_ = 0;         // process that makes the tables
  int tallyOptions_ = 0;  // of the tables before
  bool tallyEnded_ = false;
};
