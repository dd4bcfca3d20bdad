// Printing: at each tick of the form's timer one kind of report
#include "common/files/printing.h"
#include "report/output.h"
#include "tallyprint/form.h"
#include "tallyprint/form_layout.h"

using namespace ui;
using enum TakeoffOptions::Word;
using report::Outcome;

namespace {

constexpr int kFirstTick = 1000, kNextTick = 100;  // ms
// clang-format off
constexpr int kOrder[] = {
    0, 1, 2, 3, 4, 5, 6, 7, 8, 9, kDetailVolume99, kBuildoutDetail,
    kMemberIntermediate, kMemberGrand, kMemberGrandBars, kStoreyIntermediate, kStoreyGrand, kStoreyGrandBars, kAllGroups, kStoreyOther,
    kBuildoutMemberIntermediate, kBuildoutMemberGrand, kBuildoutMemberGrandBars,
    kBuildoutStoreyIntermediate, kBuildoutStoreyGrand, kBuildoutStoreyGrandBars, kSlitSealing};
// clang-format on
static_assert(std::size(kOrder) == kReports);

}  // namespace

std::vector<PageChoice::Part> TForm1::PartsOf(int report) const {
  if (!Ticked(kBoxes + report)) return {};
  const bool everyGroup = Ticked(kEveryGroup) && choice_.Groups().size() > 1 && EntryOf(report, session_.options).everyGroup;
  return choice_.ToPrint(report, everyGroup);
}

ReportRunArgs TForm1::Arguments(int group) const {
  return {group, Ticked(kTons) != 0, Selected(kMinusSign) == 1 ? MinusSign::Triangle : MinusSign::Plain, eraYear_, month_, day_};
}

void TForm1::StartPrintRun() {
  if (busy_ || mode_ != Mode::Select || !IsUpToDate()) return;
  if (std::ranges::all_of(kOrder, [this](int report) { return PartsOf(report).empty(); }))
    return platform::Box(Handle(), "印刷指定がされていないか、又は印刷データがありません。", "ERROR !");
  Enable(kTabs, false);
  printer_ = platform::MakePrinter(PathOf(session_.Folder(), "print"));
  if (!printer_->SetUp() || !IsUpToDate()) return Enable(kTabs);  // its dialog may have been open for long
  printing_ = BeginPrinting();
  const bool mincho = Ticked(kMincho) != 0;
  session_.options.word[PrintFont] = mincho;
  grids_ = report::TallyGrids({printer_->HorzRes(), printer_->VertRes(), mincho ? platform::Face::Mincho : platform::Face::Gothic});

  mode_ = Mode::Printing;
  step_ = 0;
  printed_ = false;
  SetText(kModeName, " 《   印 刷 中   》 ");
  Enable({kF1, kF10}, false);
  Enable(kF5);
  Enable(kEscape);
  Focus(kEscape);
  StartTimer(kPrintTimer, kFirstTick);
}

void TForm1::PrintNext() {
  if (mode_ == Mode::Stopping) return LeaveMode();
  if (mode_ == Mode::Printing) {
    if (!IsCurrent(session_)) {
      LeaveMode();
      IsUpToDate();  // tells it
      return;
    }
    if (step_ == std::size(kOrder)) return EndPrintRun();
    if (!PrintReport(kOrder[step_++])) {
      LeaveMode();
      return platform::Box(Handle(), "印刷できませんでした。", "Error !");
    }
  }
  StartTimer(kPrintTimer, kNextTick);
}

bool TForm1::PrintReport(int report) {
  for (const auto& [group, pages] : PartsOf(report)) {
    report::PrintOutput output(*printer_, grids_, pages, [this] { return mode_ != Mode::Printing || !IsCurrent(session_); });
    const Outcome outcome = RunReport(Boxes(), session_, report, Arguments(group), output);
    printed_ |= outcome == Outcome::Done;
    if (outcome == Outcome::Failed) return false;
    if (outcome == Outcome::Stopped) break;
  }
  return true;
}

void TForm1::EndPrintRun() {
  LeaveMode();
  if (printed_) {
    Date& date = session_.plan.printed;
    date.year = eraYear_ + session_.project.eraBase;
    date.month = month_;
    date.day = day_;
    StorePlan(Boxes(), session_);
  }
  int selection = Enabled(kEveryGroup) && Ticked(kEveryGroup);
  for (int bit = 1; const int report : kKeptChoice) selection |= (Ticked(kBoxes + report) != 0) << bit++;
  session_.options.word[PrintOptions] = session_.options.word[TallyOptions];
  session_.options.word[PrintSelection] = selection;
}

void TForm1::AskToStop() {
  if (mode_ != Mode::Printing) return;
  mode_ = Mode::AskingToStop;  // nothing is begun meanwhile
  const bool stop = platform::Ask(Handle(), "印刷処理を中止しますか？", "確認", platform::Icon::Information, platform::OnEnter::No);
  if (mode_ == Mode::AskingToStop) mode_ = stop ? Mode::Stopping : Mode::Printing;
}
