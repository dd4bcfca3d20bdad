// The controls and keys of the wall dialog
#pragma once
#include "planedit/dialogs/plan_dialog.h"

namespace wall_dialog {

using ui::Ids;

// clang-format off
enum : int {
  kReverse = 101, kCopyToAll, kProvisional, kActual, kPrint, kFittings,  // buttons, and the commands of their keys
  kDeleteRow,
  kFieldAbove = 113, kFieldBelow, kNextGroup, kPreviousGroup, kPageDown, kPageUp, kWholeWidth = 122, kWholeHeight = 124,
  kOtherDowelMode = 1113,

  kDivision = 201, kSection, kSectionName, kWidth, kHeight, kLevel = 1201, kLevelFixed, kSectionKind,
  kWidthFixed = 401, kHeightFixed, kConcrete = 410,
  kEndVertical = 206, kSecondEndVertical = 1206, kEndHorizontal = 208,   // counts; each diameter is the next control
  kThroughVertical = 311, kThroughHorizontal = 313,
  kSideBars = 1208, kEndPlaces = 1300,
  kAnchorTop = 321, kAnchorBottom, kAnchorStart, kAnchorEnd, kExtraVertical, kExtraHorizontal, kLap,
  kFirstFace = 331, kSecondFace, kStartFace, kEndFace, kBottomFace, kReveals,
  kSlitWidth = 340, kSlitStart, kSlitEnd, kSlitBottom, kAdjustVertical, kAdjustHorizontal, kSealing,
  kGuide = 900
};
inline constexpr Ids kJunctions = {1210, 1227},  // count and diameter by turns
                     kDowels = {1228, 1236}, kDowelUnits = {171, 173},
                     kAnchors = {kAnchorTop, kAnchorEnd}, kFaces = {kFirstFace, kBottomFace}, kFormwork = {kFirstFace, kReveals}, kSlits = {kSlitStart, kSlitBottom};
static_assert(kFaces.last - kFaces.first == static_cast<int>(WallFace::Last), "a face has no field");
enum DowelField { kDowelDiameter, kDowelSpacing, kDowelLength, kDowelFields };

// The columns of the openings, one control for each row
inline constexpr Ids kFitting = {211, 220}, kFittingName = {221, 230}, kOpeningWidth = {231, 240}, kOpeningHeight = {241, 250},
                     kKeyIn = {991, 1000}, kRunsThrough = {1261, 1270};
inline constexpr Ids kOpeningBars = {251, 310};  // count and diameter of the vertical, the horizontal and the diagonal ones
inline constexpr Ids kDiagonalDiameters = {301, 310};
// clang-format on
constexpr int kRows = 10, kOpeningBarGroups = 3;
constexpr int OpeningCount(int group, int row) { return kOpeningBars.first + 2 * kRows * group + row; }
constexpr int DowelId(int row, DowelField field) { return kDowels.first + kDowelFields * row + field; }
constexpr int RowOf(int id) { return (id - 1) % kRows; }  // of a control of the openings

struct BarGroup {  // the fields of so many bars of one diameter
  int count, diameter;
};
const std::vector<BarGroup>& BarGroups();

extern const ui::Layout IDD_DIALOG_17;
extern const std::span<const ui::KeyCommand> IDA_ACCEL_17;
const ui::Rules& FieldRules();
std::span<const int> EnterOrderAfter(int id);  // Enter goes on to the first of them that is enabled

inline constexpr ui::Colour kDarkGrey = {64, 64, 64}, kFieldYellow = {255, 255, 223};
inline constexpr const char *kPitchUnits = "D    @      mm", *kCountUnits = "D           本";

}  // namespace wall_dialog
