// What stands where in the build-out dialog, its keys and its guide texts
#pragma once
#include "planedit/buildout/line_cells.h"
#include "planedit/dialogs/plan_dialog.h"

namespace fks {

enum Control : int {
  kPages = 100,
  kEdit,
  kInsert,
  kDelete,
  kHeader = 120,
  kFirstRow,
  kDivider = 131,
  kCategory = 134,
  kFixed = 136,
  kBarKindName = 241,
  kDiameterMark = 251,
  kNotes = 800,
  kGuide = 900,
  kNoBars = 1136,
  kNoFormwork = 2136
};
enum Command : int {  // of keys that have no button
  kPageDown = 119,
  kPageUp,
  kNotesKey = 152,
  kPanelButtons = 1001,  // Alt+A, Alt+S, Alt+E
  kConcretePage = 1004,
  kBarPage,
  kQuickLines = 1031,  // of the four faces
  kToPanel = 1100
};
constexpr int kRows = 10;
constexpr ui::Ids kCellControls[] = {{plan::cell::kKind, plan::cell::kComment},
                                     plan::cell::kBarPlaces};  // all that are laid over the current row
inline constexpr ui::Colour kCurrentRow = {191, 255, 255}, kHandLine = {0, 128, 0}, kHeaderBlue = {0, 0, 169};

const char* GuideText(plan::MemberKind member, int id);  // id 0: while no line is edited

}  // namespace fks

extern const ui::Layout IDD_DIALOG_F;
extern const std::span<const ui::KeyCommand> IDA_ACCEL_4;
