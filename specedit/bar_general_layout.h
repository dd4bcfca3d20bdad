// What stands where among the general items of bars, and where the keys lead
#pragma once
#include "ui/field_dialog.h"

namespace specedit::bar_general {

struct RangeControls {  // of the thin, the middle and the thick bars of a group
  int bound, nextSize;  // its thickest bar, and the first of the next range; 0: it has no end
  int grade, gradeName, aboveHooks, aboveTables;
  int firstStrength;  // 0: thick bars have no first row
  ui::Ids thresholds, tables;
};
inline constexpr RangeControls kRanges[] = {
    {201, 204, 202, 203, 301, 307, 241, {242, 244}, {501, 540}},
    {205, 208, 206, 207, 302, 308, 245, {246, 248}, {541, 580}},
    {0, 0, 209, 210, 303, 309, 0, {249, 251}, {581, 610}},
};
inline constexpr ui::Ids kSymbols = {151, 154}, kWeldTitles = {161, 165}, kWelds = {211, 215}, kHooks = {221, 229}, kTables = {501, 610};
inline constexpr ui::Ids kAnchorageSymbols = {231, 233}, kSymbolsAboveTables = {304, 306};
enum TableColumn { kGeneral, kBeamBottom, kSlabBottom, kSlabLeast, kLap, kTableColumns };  // of each line

ui::Layout BarGeneralLayout();  // in a smaller font where the screen is too narrow for it
ui::Rules BarGeneralRules();

}  // namespace specedit::bar_general
