// The programs that the menu starts, besides those of the sections (`kSectionFiles`). By their titles they find each other: that is how a
// take-off and the editors keep apart
#pragma once

struct MenuProgram {
  const char *file, *title;  // the title stands in the caption of its window, before the building's name
};

inline constexpr MenuProgram kGridedit = {"gridedit.exe", "キープラン入力処理"}, kSpecedit = {"specedit.exe", "積算仕様入力"},
                             kFitsect = {"fitsect.exe", "断面登録（建具の登録）"}, kPlanedit = {"planedit.exe", "伏図入力処理"},
                             kTakeoffcalc = {"takeoffcalc.exe", "拾い出し処理"}, kTallyprint = {"tallyprint.exe", "明細表（印刷）"};
