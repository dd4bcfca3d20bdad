#include "takeoffcalc/main_layout.h"

#include <algorithm>

#include "takeoffcalc/keys.h"

using namespace ui;

namespace {

const Control kControls[] = {
    // clang-format off
    {Label,    100,            {4, 4, 286, 11}, " 《　拾い出し　》"},
    {Label,    kDate,          {294, 5, 94, 10}},
    {Button,   {101, 110},     {4, 20, 24, 14}, "F1\tF2\tF3\tF4\tF5\tF6\tF7\tF8\tF9\tF10", {0, 20}},
    {Label,    {111, 120},     {32, 23, 44, 10}, "  階 指定\t 部材指定\t 材料指定\t 計算指定\t 鉄筋指定\t\t 圧接指定\t\t  実　行\t  終　了", {0, 20}},

    {Frame,    299,            {80, 20, 150, 44}, "階 指定"},
    {Label,    140,            {88, 32, 34, 10}, "開始階 =\t終了階 =", {0, 15}},
    {DropDown, kStoreyLists,   {124, 31, 64, 12}, "", {0, 15}},

    {Frame,    299,            {80, 66, 150, 84}, "部材指定"},
    {Label,    {kMemberMark, 160}, {86, 77, 9, 10}, "", {0, 14}, 5, {72, 0}},
    {CheckBox, kMemberBoxes,   {96, 76, 50, 11}, "独立基礎\t連続基礎\t********\t　 柱\t　 梁\t床　　板\t　 壁\t階　　段\t単 品 壁\t単 品 雑", {0, 14}, 5, {72, 0}},

    {Frame,    299,            {80, 152, 150, 56}, "材料指定"},
    {Label,    {161, 163},     {86, 163, 9, 10}, "", {0, 14}},
    {CheckBox, kMaterialBoxes, {96, 162, 50, 11}, " ｺﾝｸﾘｰﾄ\t型　　枠\t鉄　　筋", {0, 14}},

    {Frame,    299,            {234, 20, 154, 84}, "計算指定"},
    {Label,    171,            {240, 31, 9, 10}},
    {CheckBox, kTallyTables,   {250, 30, 58, 11}, "集計表作成"},
    {CheckBox, kByStorey,      {262, 44, 66, 11}, "階毎の部材別"},
    {CheckBox, kBarsApart,     {262, 58, 124, 11}, "ｺﾝｸﾘｰﾄ・型枠と鉄筋を分ける"},
    {Label,    {172, 173},     {240, 73, 9, 10}, "", {0, 14}},
    {CheckBox, {kDetailList, kFormulas}, {250, 72, 58, 11}, "明細表作成\t計算式つき", {0, 14}},

    {Frame,    299,            {234, 106, 154, 42}, "鉄筋指定"},
    {Radio,    kAsCalculated,  {240, 116, 90, 11}, " 積算基準で拾う"},
    {DropDown, kStockFrom,     {240, 131, 36, 12}},
    {Label,    190,            {278, 132, 26, 10}, "以上を"},
    {Radio,    kInStock,       {306, 131, 78, 11}, "500mm単位で出力"},

    {Frame,    299,            {234, 150, 154, 58}, "圧接指定"},
    {Label,    141,            {239, 161, 28, 10}, "　柱\t　梁\t 床板\t　壁\t　他", {29, 0}},
    {DropDown, kWeldLists,     {239, 173, 28, 12}, "", {29, 0}},
    {CheckBox, kUnequalWelds,  {240, 192, 106, 11}, "柱の異径圧接を分類する"},

    {Label,    142,            {80, 213, 72, 10}, "※ 基礎柱の集計先"},
    {DropDown, kFoundationColumns, {154, 212, 76, 12}},
    {Button,   kHelp,          {354, 211, 34, 14}, "ﾍﾙﾌﾟ"},
    {Label,    kHintLine,      {4, 232, 384, 10}},
    // clang-format on
};

constexpr Colour kTitle = {64, 64, 64}, kYellow = {255, 255, 0}, kGreen = {0, 128, 0}, kMagenta = {255, 0, 255}, kRed = {255, 0, 0};
const Tint kTints[] = {
    // clang-format off
    {100, kYellow, kTitle}, {{111, 120}, kGreen}, {kDate, kNavy}, {299, kNavy, kWhite}, {{140, 190}, kBlue}, {{141, 142}, kBlack},
    {{kMemberMark, 173}, kMagenta}, {{kStartStorey, kUnequalWelds}, kBlue}, {{kByStorey, kBarsApart}, kBlue}, {kHintLine, kRed},
    // clang-format on
};

const struct {
  Ids ids;
  const char* text;
} kHints[] = {
    // clang-format off
    {kClearingHint,     "※　データをクリアしています。"},
    {kRunningHint,      "※　拾い出し処理実行中！　・・・しばらくお待ち下さい"},
    {kChooseHint,       "※　F1 ～ F10 の処理を選択して下さい。"},
    {kStartStorey,      "※　開始階を\uE3B6\uE3B7で選択して下さい。"},
    {kEndStorey,        "※　終了階を\uE3B6\uE3B7で選択して下さい。"},
    {{211, 216},        "※　拾い出しを行う⇒●　個別拾い⇒◎　拾わない⇒チェック無し 　ｽﾍﾟｰｽｷｰ：選択"},
    {{217, 220},        "※　拾い出しを行う⇒●　拾わない⇒チェック無し 　ｽﾍﾟｰｽｷｰ：選択"},
    {kMaterialBoxes,    "※　材料の拾い出しを行う⇒●　拾わない⇒チェック無し 　ｽﾍﾟｰｽｷｰ：選択"},
    {kOutputBoxes,      "※　計算処理を行う⇒●　行わない⇒チェック無し 　ｽﾍﾟｰｽｷｰ：選択"},
    {kStockFrom,        "※　定尺出力する鉄筋の下限値を設定して下さい。\uE3B6\uE3B7：選択"},
    {{241, 243},        "※　鉄筋の出力を指定します。　\uE3B6\uE3B7：選択　スペースキー：確定"},
    {kWeldLists,        "※　各圧接下限値を鉄筋の径で選択して下さい。\uE3B6\uE3B7：選択"},
    {kHelp,             "※　ヘルプ画面を開きます。"},
    {kByStorey,         "※　部材別集計表を階毎に集計する⇒チェックする 　ｽﾍﾟｰｽｷｰ：選択"},
    {kBarsApart,        "※　ｺﾝｸﾘｰﾄ・型枠と鉄筋の大集計表を別にする⇒チェックする 　ｽﾍﾟｰｽｷｰ：選択"},
    // clang-format on
};

}  // namespace

const Layout IDD_DIALOG_1 = {"拾い出し", 392, 246, kControls, kTints, {255, 255, 223}};

// Enter on the last field of a section leads to its function key, which ends the section.
const std::vector<Move> kMainMoves = {
    // clang-format off
    {kEnter, kStartStorey,       kEndStorey},
    {kEnter, kEndStorey,         101},
    {kEnter, 212,                214},
    {kEnter, kMiscItems,         102},
    {kEnter, kMemberBoxes,       By(+1)},
    {kEnter, kBars,              103},
    {kEnter, kMaterialBoxes,     By(+1)},
    {kEnter, kTallyTables,       kByStorey},
    {kEnter, kByStorey,          kBarsApart},
    {kEnter, kBarsApart,         kDetailList},
    {kEnter, kDetailList,        kFormulas},
    {kEnter, kFormulas,          104},
    {kEnter, kInStock,           105},
    {kEnter, {241, 242},         By(+1)},
    {kEnter, kWeldLists,         By(+1)},
    {kEnter, kUnequalWelds,      107},
    {kEnter, kFoundationColumns, 109},

    {kUp,    101,                kBeep},
    {kUp,    107,                105},
    {kUp,    109,                107},
    {kUp,    kKeyButtons,        By(-1)},
    {kDown,  110,                kBeep},
    {kDown,  105,                107},
    {kDown,  107,                109},
    {kDown,  kKeyButtons,        By(+1)},

    {kUp,    211,                kBeep},
    {kUp,    214,                212},
    {kUp,    kConcrete,          kBeep},
    {kUp,    kTallyTables,       kBeep},
    {kUp,    kAsCalculated,      kBeep},
    {kUp,    kInStock,           kAsCalculated},
    {kDown,  212,                214},
    {kDown,  kMiscItems,         kBeep},
    {kDown,  kBars,              kBeep},
    {kDown,  kFormulas,          kBeep},
    {kDown,  kInStock,           kBeep},
    {kDown,  kAsCalculated,      kInStock},
    {kUp,    {211, 233},         By(-1)},
    {kDown,  {211, 233},         By(+1)},
    // clang-format on
};

const char* MainHint(int code) {
  const auto hint = std::ranges::find_if(kHints, [code](const auto& hint) { return hint.ids.Has(code); });
  return hint == std::end(kHints) ? "" : hint->text;
}
