#include "planedit/dialogs/walls/wall_dialog_layout.h"

using namespace ui;
using namespace platform;

namespace wall_dialog {
namespace {

enum : int { kPlain = 100, kHeading = 200, kWarning = 400, kCaption = 501, kTitle = 800 };  // labels, by their colours
constexpr Point kDown = {0, 10}, kPairs = {0, 11};

// clang-format off
const Control kControls[] = {  // in the order in which Tab reaches them
    {Label, kCaption, {3, 156, 26, 8}, "区分No."},
    {Label, kHeading, {4, 171, 36, 8}, "区分No.=\t入力レベル\t断面No.\tＷ\tＨ\tｺﾝｸﾘｰﾄFc\t端部縦\t\t端部横", {0, 12}},
    {Edit, kDivision, {41, 170, 15, 10}},
    {Edit, kLevel, {41, 182, 26, 10}},
    {CheckBox, kLevelFixed, {80, 182, 28, 10}, "固定"},
    {Edit, kSection, {41, 194, 15, 10}},
    {Label, kSectionName, {58, 195, 29, 8}},
    {Label, kSectionKind, {87, 195, 36, 8}},
    {Edit, {kWidth, kHeight}, {41, 206, 26, 10}, "", {0, 12}},
    {Label, kPlain, {69, 183, 8, 8}, "mm"},
    {Label, kPlain, {69, 207, 8, 8}, "mm\tmm", {0, 12}},
    {CheckBox, {kWidthFixed, kHeightFixed}, {80, 206, 20, 10}, "Ｗ\tＨ", {0, 12}},
    {Label, kWarning, {87, 171, 36, 8}, "＝長さ固定"},
    {DropDown, kConcrete, {41, 230, 46, 10}},
    {Label, kPlain, {54, 243, 7, 8}, "-D\t-D\t-D", {0, 12}},
    {Edit, {kEndVertical, kEndVertical + 1}, {41, 242, 12, 10}, "", {21, 0}},
    {Edit, {kSecondEndVertical, kSecondEndVertical + 1}, {41, 254, 12, 10}, "", {21, 0}},
    {DropDown, kEndPlaces, {76, 254, 30, 10}},
    {Edit, {kEndHorizontal, kEndHorizontal + 1}, {41, 266, 12, 10}, "", {21, 0}},
    {DropDown, kSideBars, {76, 266, 47, 10}},

    {Label, kTitle, {4, 285, 44, 8}, "構造スリット"},
    {DropDown, kSlitWidth, {50, 284, 24, 10}},
    {Label, kTitle, {76, 285, 8, 8}, "mm"},
    {CheckBox, kSlits, {92, 284, 20, 10}, "左\t右\t下", {23, 0}},
    {Label, kTitle, {4, 296, 16, 8}, "増減"},
    {Label, kTitle, {40, 296, 8, 8}, "縦\t横", {56, 0}},
    {Edit, {kAdjustVertical, kAdjustHorizontal}, {50, 295, 26, 10}, "", {56, 0}},
    {Label, kTitle, {78, 296, 8, 8}, "mm\tmm", {56, 0}},
    {Label, kTitle, {4, 307, 44, 8}, "壁シーリング"},
    {DropDown, kSealing, {50, 306, 30, 10}},

    {Label, kHeading, {128, 171, 70, 8}, "壁接続部 縦補強筋"},
    {Label, kHeading, {128, 182, 15, 8}, "Ｌ型\tＴ型\t＋型", {0, 33}},
    {Label, kPlain, {145, 182, 22, 8}, "ﾀﾞﾌﾞﾙ\t 〃\tｼﾝｸﾞﾙ\tﾀﾞﾌﾞﾙ\t 〃\tｼﾝｸﾞﾙ\tﾀﾞﾌﾞﾙ\t 〃\tｼﾝｸﾞﾙ", kPairs},
    {Label, kPlain, {180, 182, 7, 8}, "-D\t-D\t-D\t-D\t-D\t-D\t-D\t-D\t-D", kPairs},
    {Edit, kJunctions, {167, 181, 12, 10}, "", {21, 0}, 2, kPairs},

    {Label, kHeading, {214, 177, 15, 8}, "建具"},
    {Label, kHeading, {266, 177, 8, 8}, "ｗ\tｈ", {23, 0}},
    {Label, kHeading, {311, 169, 15, 8}, "縦筋"},
    {Label, kHeading, {361, 169, 15, 8}, "横筋\t斜筋", {27, 0}},
    {Label, kPlain, {308, 177, 22, 8}, "本  径"},
    {Label, kPlain, {358, 177, 22, 8}, "本  径\t本  径", {27, 0}},
    {Label, kPlain, {205, 186, 8, 8}, " 1\t 2\t 3\t 4\t 5\t 6\t 7\t 8\t 9\t10", kDown},
    {Edit, kFitting, {214, 185, 15, 10}, "", kDown},
    {Label, kFittingName, {230, 186, 28, 8}, "", kDown},
    {Edit, kKeyIn, {229, 185, 29, 10}, "", kDown},
    {Edit, {kOpeningWidth.first, kOpeningHeight.last}, {259, 185, 22, 10}, "", kDown, kRows, {23, 0}},
    {Edit, {OpeningCount(0, 0), OpeningCount(1, 0) - 1}, {306, 185, 12, 10}, "", kDown, kRows, {13, 0}},
    {CheckBox, kRunsThrough, {332, 185, 24, 10}, "", kDown},
    {Edit, {OpeningCount(1, 0), OpeningCount(2, 0) - 1}, {356, 185, 12, 10}, "", kDown, kRows, {13, 0}},
    {Edit, {OpeningCount(2, 0), kOpeningBars.last}, {383, 185, 12, 10}, "", kDown, kRows, {13, 0}},

    {Label, kHeading, {206, 288, 29, 8}, "引通し筋"},
    {Label, kPlain, {236, 288, 8, 8}, "縦\t横", kDown},
    {Label, kPlain, {258, 288, 7, 8}, "-D\t-D", kDown},
    {Edit, {kThroughVertical, kThroughHorizontal + 1}, {245, 287, 12, 10}, "", {21, 0}, 2, kDown},
    {Label, kHeading, {286, 288, 29, 8}, "差し筋\t(その他)", kDown},
    {Label, kDowelUnits, {317, 288, 50, 8}, kPitchUnits, kDown},
    {Label, kPlain, {370, 288, 7, 8}, "L=\tL=\tL=", kDown},
    {Label, kPlain, {399, 288, 8, 8}, "mm\tmm\tmm", kDown},
    {Edit, DowelId(0, kDowelDiameter), {321, 287, 12, 10}}, {Edit, DowelId(0, kDowelSpacing), {339, 287, 19, 10}}, {Edit, DowelId(0, kDowelLength), {378, 287, 19, 10}},
    {Edit, DowelId(1, kDowelDiameter), {321, 297, 12, 10}}, {Edit, DowelId(1, kDowelSpacing), {339, 297, 19, 10}}, {Edit, DowelId(1, kDowelLength), {378, 297, 19, 10}},
    {Edit, DowelId(2, kDowelDiameter), {321, 307, 12, 10}}, {Edit, DowelId(2, kDowelSpacing), {339, 307, 19, 10}}, {Edit, DowelId(2, kDowelLength), {378, 307, 19, 10}},

    {Label, kTitle, {412, 169, 36, 8}, "定着＋余長"},
    {CheckBox, kAnchorTop, {449, 174, 15, 10}},
    {CheckBox, kAnchorBottom, {441, 215, 15, 10}},
    {CheckBox, {kAnchorStart, kAnchorEnd}, {414, 195, 15, 10}, "", {68, 0}},
    {Edit, kExtraVertical, {466, 174, 22, 10}},
    {Edit, kExtraHorizontal, {412, 207, 22, 10}},
    {CheckBox, kLap, {461, 215, 15, 10}},
    {Label, kTitle, {477, 216, 22, 8}, "継ぎ手"},
    {Label, kTitle, {412, 229, 16, 8}, "型枠"},
    {Edit, kFirstFace, {451, 246, 12, 10}},
    {Edit, kSecondFace, {454, 227, 12, 10}},
    {Edit, {kStartFace, kEndFace}, {419, 246, 12, 10}, "", {66, 0}},
    {Edit, kBottomFace, {451, 268, 12, 10}},
    {Label, kTitle, {412, 288, 52, 8}, "開口仕口の型枠"},
    {Edit, kReveals, {466, 287, 12, 10}},

    {Centred, kGuide, {2, 321, 496, 8}},
    {Button, {kReverse, kFittings}, {3, 331, 60, 13}, "[F1] 反 転\t[F2] 全面コピ-\t[F3] 仮断面\t[F4] 本断面\t[F5] 立面印刷\t[F6] 建 具", {62, 0}},
    {Button, kF10, {375, 331, 60, 13}, "[F10] 確 定"},
    {Button, kCancelButton, {437, 331, 60, 13}, "[ESC] ｷｬﾝｾﾙ"},
};

constexpr Colour kGreen = {0, 128, 0}, kBoxGround = {104, 104, 104};  // an empty box would not be seen on the darker ground
const Tint kTints[] = {
    {kPlain, kBlack, kLightGrey}, {kLevelFixed, kBlack, kLightGrey}, {kSectionName, kBlack, kLightGrey}, {kFittingName, kBlack, kLightGrey},
    {kHeading, kBlue, kLightGrey}, {kDowelUnits, kBlue, kLightGrey}, {{kWidthFixed, kHeightFixed}, kBlue, kLightGrey},
    {kWarning, kRed, kLightGrey}, {kSectionKind, kRed, kLightGrey}, {kRunsThrough, kGreen, kLightGrey},
    {kCaption, kCyan}, {kTitle, kCyan}, {kGuide, kWhite}, {kAnchors, kWhite, kBoxGround}, {kLap, kWhite, kBoxGround}, {kSlits, kWhite, kBoxGround},
    {kSection, kBlack, kFieldYellow}, {{kWidth, kFitting.last}, kBlack, kFieldYellow},
    {{kOpeningWidth.first, kThroughHorizontal + 1}, kBlack, kFieldYellow}, {{kSecondEndVertical, kSecondEndVertical + 1}, kBlack, kFieldYellow},
    {{kJunctions.first, kDowels.last}, kBlack, kFieldYellow}, {kReveals, kBlack, kFieldYellow}};

const KeyCommand kKeys[] = {
    {F1, kReverse}, {F2, kCopyToAll}, {F3, kProvisional}, {F4, kActual}, {F5, kPrint}, {F6, kFittings}, {F7, kDeleteRow}, {F8, 108}, {F9, 109},
    {F10, kF10}, {Enter, kEnter}, {Escape, kEscape}, {Shift + Up, kFieldAbove}, {Shift + Down, kFieldBelow},
    {Ctrl + Tab, kNextGroup}, {Ctrl + Shift + Tab, kPreviousGroup}, {PageDown, kPageDown}, {PageUp, kPageUp},
    {'w', kWholeWidth}, {'W', kWholeWidth}, {'h', kWholeHeight}, {'H', kWholeHeight}, {'=', 121}, {'d', 126}, {'D', 127},
    {Ctrl + Up, kOtherDowelMode}, {Ctrl + Down, kOtherDowelMode},
    {End, kHelpButton}, {Shift + Enter, 889}, {Ctrl + Enter, 889}, {Ctrl + Shift + Enter, 889}, {Alt + F4, 999}};

constexpr const char *kCountHint = "※ 鉄筋の本数を入力して下さい。", *kDiameterHint = "※ 鉄筋の径を入力して下さい。";
const Field kFields[] = {  // and those of the bars. The dialog shows what was confirmed in the form that it has in the wall.
    {kDivision, 3, "%s", "※ 区分Ｎｏ．入力。   【F1】反転【F5】立面印刷  【F10】終了"},
    {kSection, 3, "%s", "※ 壁の断面Ｎｏ．を入力して下さい。 （ = 0 は壁の消去）【PageUp/Down】リスト切換"},
    {kWidth, 5, "%s", "※ 壁のＷ寸法を入力して下さい。（チェック→Ｗ寸法固定）"},
    {kHeight, 5, "%s", "※ 壁のＨ寸法を入力して下さい。（チェック→Ｈ寸法固定）"},
    {kLevel, 6, "%s", "※ 壁上端の入力レベルを変更可能です。当階の上部（ｷｰﾌﾟﾗﾝﾚﾍﾞﾙ）を基準とします。"},
    {kFitting, 3, "%s", "※ 建具Ｎｏ.を入力して下さい。（ 0 \xF5\x4E:自由開口  【TAB】行スキップ 【F･7】削除）"},
    {{kOpeningWidth.first, kOpeningHeight.last}, 5, "%s", "※ 寸法を入力して下さい。"},
    {kKeyIn, 5, "%s", "※ \xF5\x4A\xF5\x4B\xF5\x4C\xF5\x4D 建具（開口）移動     \xF5\x4E 位置セット"},
    {kDiagonalDiameters, 2, "%s", "※ 鉄筋の径を入力して下さい。 但し'99'は溶接金網"},
    {kExtraVertical, 5, "%s", "※ 縦筋に追加する余長の実長を入力して下さい。（マイナス入力可）"},
    {kExtraHorizontal, 5, "%s", "※ 横筋に追加する余長の実長を入力して下さい。（マイナス入力可）"},
    {kFormwork, 2, "%s", "※ 各面の型枠Ｎｏ．を入力して下さい。"},
    {kAdjustVertical, 6, "%s", "※ 縦方向に入るスリットの増減値を入力します。"},
    {kAdjustHorizontal, 6, "%s", "※ 横方向に入るスリットの増減値を入力します。"}};

const Hint kHints[] = {
    {{kWidthFixed, kHeightFixed}, "※ チェックＯＮ→寸法固定　　チェックＯＦＦ→断面変更時に自動計算"},
    {kLevelFixed, "※ チェックＯＮ→入力レベル固定　　チェックＯＦＦ→断面変更時に自動計算"},
    {kConcrete, "※ コンクリート強度を指定します。"},
    {kEndPlaces, "※ 端部のか所数を指定します。（縦筋のピッチ数より差し引いて計算します）"},
    {kSideBars, "※ 開口仕口部／壁端部の横筋補強の仕様を選択します。"},
    {kRunsThrough, "※ 開口補強（縦）筋を壁高さ分引通す場合は、チェックします。"},
    {kAnchors, "※ 定着する ＝ １     定着しない ＝ ０　（スペースキーで切り替え）"},
    {kLap, "継ぎ手あり＝ １　　継ぎ手なし＝ ０　（スペースキーで切り替え）"},
    {kSlitWidth, "※ スリットの厚さを選択します。\xF5\x4A\xF5\x4B"},
    {kSlits, "※ チェックＯＮ→スリットが入る　　チェックＯＦＦ→スリットが入らない"},
    {kSealing, "※ スリットを覆う為のシーリングの指定を行います。\xF5\x4A\xF5\x4B"}};
// clang-format on

std::vector<Field> Fields() {
  std::vector<Field> fields(std::begin(kFields), std::end(kFields));
  for (const auto& [count, diameter] : BarGroups()) {
    fields.push_back({count, 2, "%s", kCountHint});
    fields.push_back({diameter, 2, "%s", kDiameterHint});
  }
  for (int row = 0; row < 3; ++row) {
    fields.push_back({DowelId(row, kDowelDiameter), 2, "%s", kDiameterHint});
    fields.push_back({DowelId(row, kDowelSpacing), 4, "%s"});
    fields.push_back({DowelId(row, kDowelLength), 4, "%s", "※ 差し筋の実長を入力します。"});
  }
  return fields;
}

std::vector<Move> Moves() {
  std::vector<Move> moves;
  const auto between = [&](Ids from, Step above, Step below, Step otherwise = kStay) {
    moves.push_back({kFieldAbove, from, above});
    moves.push_back({kFieldBelow, from, below, otherwise});
  };
  const auto pair = [](int count) { return Ids{count, count + 1}; };
  const auto dowels = [](int row) { return Ids{DowelId(row, kDowelDiameter), DowelId(row, kDowelLength)}; };
  between(kSection, kStay, kWidth);
  between(kWidth, kSection, kHeight);
  between(kHeight, kWidth, kEndVertical);
  between(kEndVertical, kHeight, kSecondEndVertical);
  between(kEndVertical + 1, kStay, kSecondEndVertical);
  between(pair(kSecondEndVertical), kEndVertical, kEndHorizontal);
  between(pair(kEndHorizontal), kSecondEndVertical, kJunctions.first);
  between(kSideBars, kSecondEndVertical, kJunctions.first);
  for (int count = kJunctions.first; count < kJunctions.last; count += 2)
    between(pair(count), count == kJunctions.first ? kEndHorizontal : count - 2, count + 1 == kJunctions.last ? kFitting.first : count + 2);
  for (int row = 0; row < kRows; ++row) {
    const int above = row == 0 ? kJunctions.last - 1 : kFitting.first + row - 1;
    const int below = row + 1 == kRows ? kThroughVertical : kFitting.first + row + 1;
    for (int id = kFitting.first + row; id <= kOpeningBars.last; id += kRows) between(id, above, below, kThroughVertical);
  }
  between(pair(kThroughVertical), LastOf(kFitting), kThroughHorizontal);
  between(pair(kThroughHorizontal), kThroughVertical, kDowels.first);
  between(dowels(0), kThroughHorizontal, dowels(1).first);
  between(dowels(1), dowels(0).first, dowels(2).first);
  between(dowels(2), dowels(1).first, kAnchorTop);
  between({kAnchorTop, kExtraVertical}, dowels(2).first, kFirstFace);
  between(kFaces, kAnchorTop, kReveals);
  between(kReveals, kFirstFace, kStay);

  const auto group = [&](Ids from, int next, int previous) {  // a block wall has no formwork: the keys pass over it
    moves.push_back({kNextGroup, from, next, kSection});
    moves.push_back({kPreviousGroup, from, previous, kAnchorTop});
  };
  group(kSection, kFitting.first, kFirstFace);
  group({kEndVertical, kEndHorizontal + 1}, kFitting.first, kFirstFace);
  group({kFitting.first, kOpeningBars.last}, kThroughVertical, kSection);
  group({kThroughVertical, kThroughHorizontal + 1}, kAnchorTop, kFitting.first);
  group({kAnchorTop, kExtraHorizontal}, kFirstFace, kThroughVertical);
  group(kFaces, kReveals, kAnchorTop);
  group(kReveals, kSection, kFirstFace);
  return moves;
}

// Runs of controls, each in the order in which Enter goes through it. A run may end in the first control of another.
std::vector<std::vector<int>> EnterOrders() {
  const auto run = [](std::initializer_list<Ids> parts) {
    std::vector<int> order;
    for (const Ids& part : parts)
      for (int id = part.first; id <= part.last; ++id) order.push_back(id);
    return order;
  };
  std::vector<std::vector<int>> orders = {
      run({kDivision,
           kSection,
           {kEndVertical, kEndVertical + 1},
           {kSecondEndVertical, kSecondEndVertical + 1},
           kEndPlaces,
           {kEndHorizontal, kEndHorizontal + 1},
           kSideBars,
           kFitting.first}),
      run({kJunctions, kFitting.first}),
      run({{kThroughVertical, kThroughHorizontal + 1}, kDowels, {kAnchorTop, kExtraHorizontal}, kFormwork}),
      run({{kSlitWidth, kSealing}}),
      {kLevel, kSection},
      {kLevelFixed, kSection},
      {kWidth, kHeight, kEndVertical},
      {kWidthFixed, kEndVertical},
      {kHeightFixed, kEndVertical},
      {kConcrete, kEndVertical},
      {kLap, kExtraVertical}};
  for (int row = 0; row < kRows; ++row) {
    std::vector<int> bars = {kKeyIn.first + row};
    for (int id = kOpeningBars.first + row; id <= kOpeningBars.last; id += kRows) bars.push_back(id);
    if (row + 1 < kRows) bars.push_back(kFitting.first + row + 1);
    bars.push_back(kThroughVertical);
    orders.push_back(bars);
    orders.push_back({kRunsThrough.first + row, OpeningCount(1, row)});
  }
  return orders;
}

}  // namespace

const Layout IDD_DIALOG_17 = {"壁のセット", 500, 346, kControls, kTints, kDarkGrey, 11};
const std::span<const KeyCommand> IDA_ACCEL_17 = kKeys;

const std::vector<BarGroup>& BarGroups() {
  static const std::vector<BarGroup> groups = [] {
    std::vector<BarGroup> all;
    for (const int count : {kEndVertical, kSecondEndVertical, kEndHorizontal, kThroughVertical, kThroughHorizontal})
      all.push_back({count, count + 1});
    for (int count = kJunctions.first; count < kJunctions.last; count += 2) all.push_back({count, count + 1});
    for (int group = 0; group < kOpeningBarGroups; ++group)
      for (int row = 0; row < kRows; ++row) all.push_back({OpeningCount(group, row), OpeningCount(group, row) + kRows});
    return all;
  }();
  return groups;
}

const Rules& FieldRules() {
  static const Rules rules = {.fields = Fields(),
                              .moves = Moves(),
                              .hints = {std::begin(kHints), std::end(kHints)},
                              .report = ChildResult(plan::AnswerCode::Wall, -1)};
  return rules;
}

std::span<const int> EnterOrderAfter(int id) {
  static const std::vector<std::vector<int>> orders = EnterOrders();
  for (const std::vector<int>& order : orders) {
    const auto at = std::find(order.begin(), order.end() - 1, id);
    if (at != order.end() - 1) return {at + 1, order.end()};
  }
  return {};
}

}  // namespace wall_dialog
