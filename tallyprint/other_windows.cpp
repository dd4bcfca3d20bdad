// What the main form opens: the preview, the tally and the spreadsheet output
#include "common/core/number.h"
#include "report/output.h"
#include "tallyprint/form.h"
#include "tallyprint/form_layout.h"
#include "tallyprint/preview.h"
#include "tallyprint/spreadsheet_dialog.h"
#include "tallyprint/tally_dialog.h"
#include "ui/messages.h"
#include "ui/programs.h"

using namespace ui;

namespace {

constexpr const char* kTallyCaption = "明細集計処理";
constexpr int kTallyWatch = 500;  // ms

report::PageRange ShownPages(int report, report::PageRange chosen, int last) {
  const bool fromStart = report == kMemberIntermediate || report == kMemberGrand;
  return {fromStart ? 1 : chosen.first, report == kSlitSealing ? chosen.last : last};
}

}  // namespace

// ---- on the screen ------------------------------------------------------------------------------------------------

void TForm1::ShowOnScreen(int report) {
  if (busy_ || previewOpen_ || IsPrinting()) return platform::Beep();
  if (!IsUpToDate()) return;
  busy_ = true;
  const ReportEntry entry = EntryOf(report, session_.options);
  const int last = choice_.Pages(report).Last();
  const std::string file = Format("DISP%02d.DAT", entry.display);
  platform::Remove(file);  // a table of before must not stand for one that cannot be laid out
  const report::CharGrid grid = report::ScreenGrid(Selected(kScreenSize));
  report::DisplayOutput output(file, grid, ShownPages(report, choice_.Chosen(report), last));
  const report::Outcome outcome = RunReport(Boxes(), session_, report, Arguments(choice_.Group()), output);
  busy_ = false;
  if (outcome == report::Outcome::Empty || (!IsCurrent(session_) && !IsUpToDate())) return;
  previewOpen_ = true;
  Open(std::make_unique<TForm3>(*this, PreviewOf{entry.title, file, last, grid}, [this] { previewOpen_ = false; }));
}

// ---- for a spreadsheet --------------------------------------------------------------------------------------------

void TForm1::OpenSpreadsheetOutput() {
  if (busy_ || mode_ != Mode::Select || !Enabled(kSpreadsheet) || !IsUpToDate()) return;
  Lock(true);
  TForm4(*this, session_).Execute();
  Lock(false);
  if (!IsCurrent(session_)) IsUpToDate();  // tells why nothing was written
}

// ---- the tally ----------------------------------------------------------------------------------------------------

void TForm1::Lock(bool on) {
  busy_ = on;
  Enable({kF1, kF10}, !on);
}

void TForm1::RequestTally() {
  if (busy_ || mode_ != Mode::Select) return;
  if (const platform::Window running = platform::FindTopLevel(kTallyCaption)) return platform::Raise(running);
  if (Renew(true) == Renewal::Failed) return;
  Lock(true);
  platform::Beep(platform::Sound::Information);
  tallyOptions_ = session_.options.word[TakeoffOptions::TallyOptions];
  TForm2 dialog(*this, session_);
  dialog.Execute();
  if (dialog.TallyRequested() && StartProgram(Handle(), "tallyrun.exe", "ERROR TALLYRUN", &tally_)) {
    tallyEnded_ = false;
    return StartTimer(kTallyTimer, kTallyWatch);
  }
  Lock(false);
  Focus(kF4);
}

int TForm1::EvMessage(Message message) {
  if (message.number != UM_TALLY_FINISHED || !tally_) return 0;
  if (message.word != 0) {  // there are no other tables, so those of before keep their options
    session_.options.word[TakeoffOptions::TallyOptions] = tallyOptions_;
    StoreOptions(Boxes(), session_);
  }
  ReloadAfterTally();
  return 0;
}

void TForm1::WatchTally() {  // it tells its end; it may also end without a word
  if (!tally_) return;
  if (!tallyEnded_) {
    tallyEnded_ = !platform::Runs(tally_);  // its message may still be on the way
    return StartTimer(kTallyTimer, kTallyWatch);
  }
  ReloadAfterTally();
  platform::Box(Handle(), "集計処理が途中で終了しました！", "ERROR TALLYRUN");
}

void TForm1::ReloadAfterTally() {
  tally_ = 0;
  ReloadOptions(Boxes(), session_);
  Lock(false);
  SetUpReportPanel();
  Focus(kF4);
}
