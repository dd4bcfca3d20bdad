// What stands where on the main form
#pragma once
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
  kBoxes = 121,  // each + the report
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
inline constexpr ui::Ids kModeButtons = {kF1, kF5}, kReportBoxes = {kBoxes, kBoxes + 26}, kFirstPages = {kStartPages, kStartPages + 26},
                         kPageEdits = {kStartPages, kEndPages + 26}, kDateEdits = {kEraYear, kDay},
                         kPreviewButtons = {kPreviews, kPreviews + 26};
inline constexpr ui::Ids kPlanChanged = {361, 362};                   // its lines
inline constexpr ui::Ids kBoxesInRow = {kBoxes, kBoxes + 25};         // all but the last report: Insert and Delete go through them
inline constexpr ui::Ids kPlainControls = {kGothic, kWithoutBlocks};  // keep their keys

extern const ui::Layout kFormLayout;
const char* HelpLine(int focused);
void PaintBoxKeys(ui::Canvas& canvas, int focused);  // what Insert and Delete do in the list of reports
