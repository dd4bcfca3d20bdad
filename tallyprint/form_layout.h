// What stands where on the main form
#pragma once
#include "tallyprint/data/report_pages.h"
#include "ui/dialog.h"

enum : int {
  kModeName = 1,
  kDate,
  kF1 = 101,
  kF2,
  kF3,
  kF4,
  kF5,
  kF10,
  kEscape,
  kBoxes = 121,  // of each report, as the next four
  kStartPages = 151,
  kEndPages = 181,
  kPreviews = 211,
  kMarks = 241,
  kRanges = 271,
  kEraYear = 301,
  kMonth,
  kDay,
  kGothic = 311,
  kMincho,
  kMetres = 321,
  kTons,
  kMinusSign = 331,
  kScreenSize,
  kTabs,
  kEveryGroup = 341,
  kWithoutBlocks,
  kSpreadsheet = 351,
  kCheckList,
  kHelpLine = 900,
};
static_assert(kReports <= kStartPages - kBoxes);
constexpr ui::Ids OfReports(int first) { return {first, first + kReports - 1}; }
constexpr ui::Ids InRow(int first) { return {first, first + kSlitSealing - 1}; }  // the last report stands alone
inline constexpr ui::Ids kModeButtons = {kF1, kF5}, kReportBoxes = OfReports(kBoxes), kFirstPages = OfReports(kStartPages),
                         kPageEdits = {kStartPages, OfReports(kEndPages).last}, kDateEdits = {kEraYear, kDay},
                         kPreviewButtons = OfReports(kPreviews);
inline constexpr ui::Ids kPlanChanged = {361, 362};                   // its lines
inline constexpr ui::Ids kBoxesInRow = InRow(kBoxes);                 // Insert and Delete go through them
inline constexpr ui::Ids kPlainControls = {kGothic, kWithoutBlocks};  // keep their keys

extern const ui::Layout kFormLayout;
const char* HelpLine(int focused);
void PaintBoxKeys(ui::Canvas& canvas, int focused);  // what Insert and Delete do in the list of reports
