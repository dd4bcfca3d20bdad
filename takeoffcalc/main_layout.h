// The main dialog's controls, where its keys lead, and what its hint line says
#pragma once
#include <vector>

#include "ui/moves.h"

enum : int {
  kDate = 121,
  kMemberMark = 151,
  kStartStorey = 201,
  kEndStorey,
  kIsolatedFootings = 211,
  kPlaceholder = 213,
  kWalls = 217,
  kMiscItems = 220,
  kConcrete,
  kFormwork,
  kBars,
  kTallyTables = 231,
  kDetailList,
  kFormulas,
  kAsCalculated = 241,
  kStockFrom,
  kInStock,
  kWeldsOfColumns = 251,
  kWeldsOfOthers = 255,
  kUnequalWelds,
  kFoundationColumns = 270,
  kHelp = 330,
  kHintLine = 900,
  kByStorey = 1231,
  kBarsApart,
};
inline constexpr ui::Ids kKeyButtons = {101, 110}, kStoreyLists = {kStartStorey, kEndStorey},
                         kMemberBoxes = {kIsolatedFootings, kMiscItems}, kMaterialBoxes = {kConcrete, kBars},
                         kOutputBoxes = {kTallyTables, kFormulas}, kWeldLists = {kWeldsOfColumns, kWeldsOfOthers};

extern const ui::Layout IDD_DIALOG_1;
extern const std::vector<ui::Move> kMainMoves;  // `kLeave`: the section ends, too

enum : int { kChooseHint = 100, kClearingHint, kRunningHint };  // beside the control numbers
const char* MainHint(int code);
