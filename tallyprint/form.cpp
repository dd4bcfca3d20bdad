#include "tallyprint/form.h"

#include <algorithm>
#include <utility>

#include "common/core/number.h"
#include "common/files/takeoff_mark.h"
#include "common/records/programs.h"
#include "tallyprint/data/tally_csv.h"
#include "tallyprint/form_layout.h"
#include "ui/messages.h"

using namespace ui;
using enum TakeoffOptions::Word;

namespace {

bool IsOldTally(const TakeoffOptions& options) {
  const auto grandTables = std::span(options.word).subspan(MemberGroupGrand, 6);
  return options.word[TallyVersion] == 1 && std::ranges::any_of(grandTables, [](int next) { return next > 1; });
}
std::string DatePart(int value) { return value ? Format("%2d", value) : "  "; }

}  // namespace

TForm1::TForm1() : Dialog(nullptr, kFormLayout, {}, platform::Shape::Program) {}

void TForm1::EvInitDialog() {
  opened_ = OpenSession(Boxes(), session_);
  if (!opened_) return Close();
  const auto& [drive, user, plan, project, spec, options, hasOptions, takeoffMark] = session_;
  SetCaption(Format("%s 『%s』", kTallyprint.title, std::string(plan.buildingName.view()).c_str()));
  const platform::Time now = platform::Now();
  eraYear_ = now.year - project.eraBase, month_ = now.month, day_ = now.day;
  ShowDate();
  PlaceDateEdits();
  Show(kDateEdits, false);
  SetLimit(kDateEdits, 2);
  SetLimit(kPageEdits, 4);
  Enable(kEscape, false);
  Fill(kMinusSign, {" -", "△"});
  Select(kMinusSign, 0);
  Fill(kScreenSize, {"小", "中", "大"});
  Select(kScreenSize, std::clamp<int>(plan.displayFont, 0, 2));
  Tick(kGothic);
  Tick(kMetres);
  SetUpReportPanel();
  if (IsOldTally(options))
    platform::Box(Handle(), "古いタイプの集計データです！\n\n印刷処理及び画面で確認するには、[F4]集計処理 を実行する必要があります。",
                  "注　意！", platform::Icon::Information);
  SetText(kWithoutBlocks, Format("型枠合計に“%s”を加算しない。", std::string(FormworkName(plan, 6)).c_str()));
  Tick(kWithoutBlocks, spec.excludeBlocks != 0);
  TellFault(true);
}

void TForm1::Report() {
  mode_ = Mode::Stopping;  // a report that is being printed
  if (opened_) StoreAtEnd(Boxes(), session_);
  for (int file = 1; file <= kShownReports; ++file) platform::Remove(Format("DISP%02d.DAT", file));
  platform::Send(session_.drive.launcher, {UM_LAUNCHER_NOTICE, 999});
  platform::Quit();
}

void TForm1::EvTimer(int timer) { timer == kPrintTimer ? PrintNext() : WatchTally(); }

// ---- the list of reports ------------------------------------------------------------------------------------------

void TForm1::SetUpReportPanel() {
  const TakeoffOptions& options = session_.options;
  if (options.word[PrintFont]) Tick(kMincho);
  if (options.word[BarUnit]) Tick(kTons);
  choice_.Count(session_);
  std::vector<std::string> tabs;
  for (const int group : choice_.Groups())
    tabs.push_back(
        Format("%s ｸﾞﾙｰﾌﾟ(&%d) ", std::string(session_.spec.mainBarSymbol[group - 1].view()).c_str(), static_cast<int>(tabs.size()) + 1));
  const bool several = tabs.size() != 1;
  Fill(kTabs, std::move(tabs));
  Select(kTabs, 0);
  Enable(kEveryGroup, several);
  Tick(kEveryGroup, several);
  for (int report = 0; report < kReports; ++report) SelectReport(report, false);
  ShowReports();
  Enable(kSpreadsheet, choice_.Pages(kStoreyIntermediate).count > 0 && ExporterInstalled());
  Enable(kCheckList, options.word[NextDetail] > 1 && options.word[TakeConcrete] != 0);
  RestoreSelection();
}

bool TForm1::TellFault(bool ofTally) {
  Show(kPlanChanged, PlanHasChanged(session_.Folder(), session_.plan));
  std::string fault = FaultOfResults(session_.Folder(), session_.options, session_.plan, &session_.spec);
  if (fault.empty() && ofTally) fault = FaultOfTally(session_.Folder(), session_.options);
  if (!fault.empty()) platform::Box(Handle(), fault, "注　意！", platform::Icon::Information);
  return !fault.empty();
}

Renewal TForm1::Renew(bool forTally) {
  const Renewal renewal = RenewSession(Boxes(), session_);
  if (renewal == Renewal::OtherResults) SetUpReportPanel();
  return renewal != Renewal::Failed && TellFault(!forTally) ? Renewal::Failed : renewal;
}

bool TForm1::IsUpToDate() {
  const Renewal renewal = Renew();
  if (renewal == Renewal::OtherResults)
    platform::Box(Handle(), "拾い出しのデータが更新されました。\n\n帳票を指定し直して下さい。", "注　意！", platform::Icon::Information);
  return renewal == Renewal::Same;
}

void TForm1::RestoreSelection() {
  auto& words = session_.options.word;
  if ((words[TallyOptions] ^ words[PrintOptions]) & 2) {  // there are other reports now
    words[PrintOptions] = words[TallyOptions];
    words[PrintSelection] = 0;
    return;
  }
  if (Enabled(kEveryGroup) && words[PrintSelection] != 0) Tick(kEveryGroup, words[PrintSelection] & 1);  // 0: nothing was printed yet
  for (int bit = 1; const int report : kKeptChoice)
    if (words[PrintSelection] >> bit++ & 1 && Enabled(kBoxes + report)) SelectReport(report, true);
}

void TForm1::ShowReports() {
  for (int report = 0; report < kReports; ++report) {
    const std::string caption = EntryOf(report, session_.options).caption;
    const ReportPages& pages = choice_.Pages(report);
    const auto [first, last] = choice_.Chosen(report);
    const bool exists = !caption.empty(), has = exists && pages.count > 0;
    SetText(kBoxes + report, caption);
    Show(kBoxes + report, exists);
    Show(kPreviews + report, exists);
    Enable(kBoxes + report, has);
    Enable(kPreviews + report, has);
    SetText(kRanges + report, has ? Format("%4d ～ %4d (%4d)", first, last, pages.Last()) : "");
    for (const int edits : {kStartPages, kEndPages}) {
      SetText(edits + report, Format("%4d", edits == kStartPages ? first : last));
      Show(edits + report, has && mode_ == Mode::Pages);
    }
  }
}

void TForm1::SelectReport(int report, bool on) {
  Tick(kBoxes + report, on);
  SetText(kMarks + report, on ? "●" : "");
}

void TForm1::SelectAllBelow(bool on) {
  for (int box = Focused(); kBoxesInRow.Has(box); ++box)
    if (Enabled(box)) SelectReport(box - kBoxes, on);
}

void TForm1::EvSelChange(int id) {
  if (id != kTabs) return;
  choice_.tab = Selected(kTabs);
  if (session_.ConcreteApart() && choice_.tab > 0)  // they stand on the first tab only
    for (const int report : {kMemberGrand, kStoreyGrand}) SelectReport(report, false);
  ShowReports();
}

// ---- keys ---------------------------------------------------------------------------------------------------------

bool TForm1::EvKey(int key) {
  const int at = Focused();
  const bool onBox = kBoxesInRow.Has(at), onEdit = kPageEdits.Has(at) || kDateEdits.Has(at);
  if ((key == 'Q' || key == 'q') && !onEdit) {
    if (Enabled(kCheckList)) Command(kCheckList);
    return true;
  }
  const bool isCommand = key >= platform::F1 && key <= platform::F12;
  if (kPlainControls.Has(at) && !isCommand) return false;
  switch (key) {
    case platform::Enter:
      if (!AcceptField()) FocusNext();
      return true;
    case platform::Escape: return Command(kEscape), true;
    case platform::F10: return Command(kF10), true;
    case platform::F12: return Command(kSpreadsheet), true;
    case platform::Up:
    case platform::Down: {
      if (!onEdit) return false;
      const int first = kFirstPages.Has(at) ? at : at - kEndPages + kStartPages;  // the start page beside an end page
      if (kDateEdits.Has(at) || (key == platform::Down && first == kFirstPages.last))
        platform::Beep();
      else
        FocusBeside(first, key == platform::Up ? -1 : 1);
      return true;
    }
    case platform::Insert:
    case platform::Delete:
      if (onBox) SelectAllBelow(key == platform::Insert);
      return onBox;
    default: break;
  }
  if (key < platform::F1 || key > platform::F5) return false;
  Command(kF1 + key - platform::F1);
  return true;
}

void TForm1::Command(int id) {
  switch (id) {
    case kF1: return OpenMode(Mode::Reports);
    case kF2: return OpenMode(Mode::Pages);
    case kF3: return OpenMode(Mode::Date);
    case kF4: return RequestTally();
    case kF5: return StartPrintRun();
    case kF10: return CmEnd();
    case kEscape: return AskToStop();
    case kSpreadsheet: return OpenSpreadsheetOutput();
    case kCheckList: platform::Start("tallyxls.exe"); return;
    case kWithoutBlocks: session_.spec.excludeBlocks = Ticked(id); return;
    default: break;
  }
  if (kReportBoxes.Has(id)) SelectReport(id - kBoxes, Ticked(id) != 0);
  if (kPreviewButtons.Has(id)) ShowOnScreen(id - kPreviews);
}

void TForm1::EvSetFocus(int id) {
  SetText(kHelpLine, HelpLine(id));
  Repaint();
}

void TForm1::EvPaint(Canvas& canvas) { PaintBoxKeys(canvas, Focused()); }

// ---- modes and fields ---------------------------------------------------------------------------------------------

void TForm1::OpenMode(Mode mode) {
  if (busy_ || mode_ != Mode::Select) return;
  int withPages = 0;
  while (withPages < kBuildoutStoreyGrandBars && !Enabled(kBoxes + withPages)) ++withPages;
  if (mode != Mode::Date && withPages == kBuildoutStoreyGrandBars) return platform::Box(Handle(), "出力データがありません。", "ERROR !");
  mode_ = mode;
  const char* const names[] = {"", " 《   帳票指定   》 ", " 《   頁 指 定   》 ", " 《   日付変更   》 "};
  const int number = static_cast<int>(mode);
  SetText(kModeName, names[number]);
  Enable(kModeButtons, false);
  Enable(kF1 + number - 1);
  if (mode == Mode::Reports) {
    Focus(kBoxes + withPages);
  } else if (mode == Mode::Pages) {
    ShowReports();
    if (!Focus(kStartPages)) FocusBeside(kStartPages, 1);
  } else {
    SetText(kEraYear, DatePart(eraYear_));
    SetText(kMonth, DatePart(month_));
    SetText(kDay, DatePart(day_));
    Show(kDateEdits);
    Focus(kEraYear);
  }
}

void TForm1::LeaveMode() {
  const Mode left = std::exchange(mode_, Mode::Select);
  printing_ = {};
  if (left == Mode::Pages) ShowReports();
  if (left == Mode::Date) ShowDate();
  Show(kDateEdits, false);
  Enable(kModeButtons);
  Enable(kF10);
  Enable(kEscape, false);
  Enable(kTabs);
  SetText(kModeName, " 《  選択モード  》 ");
  Focus(kF10);
}

void TForm1::CmEnd() {
  if (busy_) return platform::Beep();
  if (IsPrinting()) return;
  if (mode_ != Mode::Select) return LeaveMode();
  session_.options.word[PrintFont] = Ticked(kMincho);
  session_.options.word[BarUnit] = Ticked(kTons);
  session_.plan.displayFont = Selected(kScreenSize);
  StorePlan(Boxes(), session_);
  Close();
}

void TForm1::ShowDate() {
  const std::string era(session_.project.eraName.view());
  SetText(kDate, Format("%s %s年 %s月 %s日", era.c_str(), DatePart(eraYear_).c_str(), DatePart(month_).c_str(), DatePart(day_).c_str()));
}

void TForm1::PlaceDateEdits() {  // over the numbers of the date
  constexpr int kCell = 8, kBetween = 5;
  const int firstCell = static_cast<int>(session_.project.eraName.view().size()) + 1;
  for (int part = 0; part < 3; ++part) {
    Rect place = Place(kEraYear + part);
    const int width = place.right - place.left;
    place.left = Place(kDate).left + (firstCell + part * kBetween) * kCell - (width - 2 * kCell) / 2;
    place.right = place.left + width;
    SetPlace(kEraYear + part, place);
  }
}

bool TForm1::AcceptField() {
  const int at = Focused();
  if (kReportBoxes.Has(at)) {
    if (at >= kBoxesInRow.last || !FocusBeside(at, 1)) Focus(kF10);
  } else if (kPageEdits.Has(at)) {
    const bool first = at < kEndPages;
    AcceptPage(at - (first ? kStartPages : kEndPages), first);
  } else if (kDateEdits.Has(at)) {
    AcceptDate(at);
  } else {
    return false;
  }
  return true;
}

void TForm1::RefuseEntry() {
  platform::Beep();
  Focus(Focused());  // the next typing replaces it
}

void TForm1::AcceptPage(int report, bool first) {
  const int page = Number(Text(Focused())), lowest = first ? choice_.Pages(report).first : choice_.Chosen(report).first;
  if (page < lowest || page > choice_.Pages(report).Last()) return RefuseEntry();
  report::PageRange chosen = choice_.Chosen(report);
  (first ? chosen.first : chosen.last) = page;
  choice_.Choose(report, chosen);
  if (first)
    Focus(kEndPages + report);
  else if (!FocusBeside(kStartPages + report, 1))
    Focus(kF10);
}

void TForm1::EvKillFocus(int id) {  // only a confirmed page counts
  if (!kPageEdits.Has(id)) return;
  const bool first = id < kEndPages;
  const report::PageRange chosen = choice_.Chosen(id - (first ? kStartPages : kEndPages));
  SetText(id, Format("%4d", first ? chosen.first : chosen.last));
}

bool TForm1::FocusBeside(int id, int step) {
  const Ids row = kReportBoxes.Has(id) ? kReportBoxes : kFirstPages;
  for (id += step; row.Has(id); id += step)
    if (Focus(id)) return true;
  return false;
}

void TForm1::AcceptDate(int id) {
  static constexpr int kMost[] = {99, 12, 31};
  int* const parts[] = {&eraYear_, &month_, &day_};
  const int value = Number(Text(id)), part = id - kEraYear;
  if (value < 0 || value > kMost[part]) return RefuseEntry();
  *parts[part] = value;
  SetText(id, DatePart(value));
  Focus(id == kDay ? static_cast<int>(kF10) : id + 1);
}
