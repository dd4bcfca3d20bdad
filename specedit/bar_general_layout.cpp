#include "specedit/bar_general_layout.h"

#include "specedit/group_dialog.h"
#include "ui/messages.h"

namespace specedit::bar_general {

namespace {

using namespace ui;

constexpr int kTitle = 100, kText = 150, kRule = 199;
constexpr Point kLine = {0, 12}, kRow = {0, 24}, kColumn = {22, 0}, kRange = {148, 0};

// clang-format off
const Control kControls[] = {
    {Label,  kTitle,      {6, 20, 130, 8}, "(1) 鉄筋の規格\t(2) 圧接の下限\t(3) フック長（径の倍率）", {156, 0}},
    {Label,  {151, 153},  {62, 34, 9, 8}, "", {-52, 14}, 2, {0, 14}},
    {Label,  154,         {10, 62, 9, 8}},
    {Edit,   201,         {71, 32, 14, 11}},
    {Edit,   202,         {106, 32, 14, 11}},
    {Edit,   205,         {71, 46, 14, 11}},
    {Edit,   206,         {106, 46, 14, 11}},
    {Edit,   209,         {106, 60, 14, 11}},
    {Label,  204,         {19, 48, 9, 8}},
    {Label,  208,         {19, 62, 9, 8}},
    {Label,  kText,       {31, 48, 17, 8}, "以上\t以上", {0, 14}},
    {Label,  kText,       {87, 34, 17, 8}, "以下\t以下", {0, 14}},
    {Label,  203,         {123, 34, 36, 8}},
    {Label,  207,         {123, 48, 36, 8}},
    {Label,  210,         {123, 62, 36, 8}},
    {Label,  kText,       {10, 81, 34, 8}, "定着記号"},
    {Label,  kText,       {50, 81, 17, 8}, "一般\t下端\t継手", {36, 0}},
    {Label,  kAnchorageSymbols, {69, 81, 14, 8}, "", {36, 0}},

    {Label,  kWeldTitles, {172, 33, 90, 8}, "", kLine},
    {Edit,   kWelds,      {225, 31, 14, 11}, "", kLine},

    {Label,  {301, 303},  {340, 33, 33, 9}, "", {35, 0}},
    {Label,  kText,       {318, 47, 20, 8}, "180ﾟ\t135ﾟ\t 90ﾟ", {0, 13}},
    {Edit,   kHooks,      {340, 45, 28, 11}, "", {0, 13}, 3, {35, 0}},

    {Label,  kTitle,      {6, 97, 300, 8}, "(4) 定着長・継手長（径の倍率、余長は mm）"},
    {Frame,  kRule,       {4, 107, 146, 134}, "\t\t", kRange},
    {Label,  {307, 309},  {6, 110, 30, 9}, "", kRange},
    {Label,  304,         {40, 120, 21, 8}, "\t\t", kRange},
    {Label,  305,         {73, 120, 21, 8}, "\t\t", kRange},
    {Label,  306,         {128, 120, 21, 8}, "\t\t", kRange},
    {Label,  kText,       {73, 110, 21, 8}, "下端\t下端\t下端", kRange},
    {Label,  kText,       {8, 131, 31, 8}, "Fc ﾌｯｸ\tFc ﾌｯｸ\tFc ﾌｯｸ", kRange},
    {Label,  kText,       {40, 131, 20, 8}, "一般\t小梁\tｽﾗﾌﾞ\t余長\t継手\t一般\t小梁\tｽﾗﾌﾞ\t余長\t継手\t一般\t小梁\tｽﾗﾌﾞ\t余長\t継手", kColumn, 5, kRange},
    {Label,  kText,       {27, 144, 9, 8}, "有\t無\t有\t無\t有\t無\t有\t無\t有\t無\t有\t無\t有\t無\t有\t無", kLine, 8, kRange},
    {Label,  kText,       {323, 168, 9, 8}, "有\t無\t有\t無\t有\t無", kLine},
    {Label,  241,         {9, 150, 14, 8}},
    {Label,  245,         {157, 150, 14, 8}},
    {Edit,   {242, 244},  {7, 172, 18, 11}, "", kRow},
    {Edit,   {246, 251},  {155, 172, 18, 11}, "", kRow, 3, kRange},
    {Edit,   {501, 540},  {38, 142, 22, 11}, "", kColumn, kTableColumns, kLine},
    {Edit,   {541, 580},  {186, 142, 22, 11}, "", kColumn, kTableColumns, kLine},
    {Edit,   {581, 610},  {334, 166, 22, 11}, "", kColumn, kTableColumns, kLine},

    {Button, kF10,        {302, 262, 70, 14}, kConfirmCaption},
    {Button, kEscape,     {376, 262, 70, 14}, kCancelCaption},
    {Button, {kF1, kF4},  {4, 245, 109, 14}, "[F1] 規格名変更\t[F2] 使用する径の変更\t[F3] 継手一般事項\t[F4] 定着プレート", {111, 0}},
    {Tabs,   kGroupTabs,  {4, 2, 442, 14}},
    {Label,  kHintLine,   {6, 265, 290, 9}},
};
const Tint kTints[] = {
    {kTitle, kBlue}, {kSymbols, kBlue}, {kWeldTitles, kBlue}, {{201, 215}, kBlack, kLightYellow},
    {203, kRed}, {207, kRed}, {210, kRed}, {kHintLine, kRed},
    {{301, 303}, kGreen, kLightGrey}, {{307, 309}, kGreen, kLightGrey},
};

constexpr const char *kSizeHint = "※　鉄筋の径を入力して下さい。", *kGradeHint = "※　鉄筋規格を該当する番号で入力して下さい。";
constexpr const char* kTableHints[kTableColumns] = {
    "※　一般の定着長を、鉄筋径の倍率で入力して下さい。",
    "※　小梁下端筋の定着長を、鉄筋径の倍率で入力して下さい。",
    "※　スラブ下端筋の定着長を、鉄筋径の倍率で入力して下さい。",
    "※　スラブ下端筋の余長を、数値（mm）で入力して下さい。",
    "※　重ね継ぎ手長を、鉄筋径の倍率で入力して下さい。",
};

const Move kMoves[] = {
    {kEnter, 202, 205}, {kEnter, 206, 209}, {kEnter, 209, 211}, {kEnter, 215, 221}, {kEnter, 229, 242}, {kEnter, 244, 246},
    {kEnter, 251, 501}, {kEnter, {201, 610}, By(+1), kF10},

    {kDown, 202, 205}, {kDown, 206, 209}, {kDown, 209, 211}, {kDown, 215, 221}, {kDown, 223, 242}, {kDown, 226, 242}, {kDown, 229, 242},
    {kDown, 244, 246}, {kDown, 251, 501}, {kDown, {201, 250}, By(+1)}, {kDown, kTables, By(+kTableColumns), kF10},

    {kUp, 205, 201}, {kUp, 209, 206}, {kUp, 211, 209}, {kUp, 221, 215}, {kUp, 224, 215}, {kUp, 227, 215}, {kUp, 242, 229}, {kUp, 246, 244},
    {kUp, {202, 251}, By(-1)}, {kUp, kTables, By(-kTableColumns), 251}, {kUp, {kF10, kEscape}, 606},
};
// clang-format on

const Layout IDD_DIALOG_2 = {"鉄筋一般事項", 450, 280, kControls, kTints, kLightYellow};

}  // namespace

Layout BarGeneralLayout() {
  constexpr int kWidth = 1125;  // pixels, in the usual font
  const Rect screen = platform::Screen();
  Layout layout = IDD_DIALOG_2;
  if (screen.right - screen.left < kWidth) layout.points = 12;
  return layout;
}

Rules BarGeneralRules() {
  Rules rules = {
      .fields = {{kWelds, 2, "%2d", kSizeHint}, {kHooks, 5, "%5.2f", "※　各フック長を、鉄筋径の倍率で入力して下さい。"}},
      .moves = {std::begin(kMoves), std::end(kMoves)},
      .hints = {{{kF10, kEscape}, kRestingHint}},
      .report = {UM_MENU_CHILD_DONE, kF2},
      .endsCalculator = true,
  };
  for (const RangeControls& range : kRanges) {
    if (range.bound != 0) rules.fields.push_back({range.bound, 2, "%2d", kSizeHint});
    rules.fields.push_back({range.grade, 2, "%2d", kGradeHint});
    rules.fields.push_back({range.thresholds, 3, "%3d", "※　コンクリート強度（N/mm2）の数値を入力して下さい。"});
  }
  for (int id = kTables.first; id <= kTables.last; ++id) {
    const int column = (id - kTables.first) % kTableColumns;
    rules.fields.push_back({id, 4, column == kSlabLeast ? "%4d" : "%2d", kTableHints[column]});
  }
  return rules;
}

}  // namespace specedit::bar_general
