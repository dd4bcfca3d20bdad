#include "planedit/dialogs/buildout_editor/buildout_layout.h"

using namespace ui;
using namespace plan::cell;
using plan::MemberKind;

namespace fks {
namespace {

constexpr int kLeft = 166, kTop = 29, kRowHeight = 11, kLetter = 4, kRowWidth = 338;

constexpr Box Over(int letter, int letters) { return {kLeft + kLetter * letter - 2, kTop, kLetter * letters + 4, kRowHeight}; }
constexpr Box Among(int letter, int letters) { return {kLeft + kLetter * letter, kTop, kLetter * letters, kRowHeight}; }

const ui::Control kControls[] = {
    // clang-format off
    {Frame,    99,                 {157, 0, 1, 184}},
    {Button,   {kEdit, kDelete},   {162, 169, 55, 13}, "編 集 [F1]\t行追加 [F2]\t行削除 [F3]", {56, 0}},
    {Button,   kNotes,             {330, 169, 64, 13}, "特記事項 [F12]"},
    {Button,   kF10,               {401, 169, 50, 13}, "終了 [F10]"},
    {Button,   kEscape,            {452, 169, 53, 13}, "ｷｬﾝｾﾙ [ESC]"},
    {Label,    133,                {kLeft, 144, 26, 8}, "集計区"},
    {DropDown, kCategory,          {194, 142, 72, 12}},
    {CheckBox, kFixed,             {290, 143, 60, 10}, "データ固定"},
    {CheckBox, kNoFormwork,        {360, 143, 60, 10}, "型枠拾わず"},
    {CheckBox, kNoBars,            {430, 143, 60, 10}, "鉄筋拾わず"},
    {Tabs,     kPages,             {162, 2, 200, 15}},
    {Label,    132,                {kLeft - 4, 18, kRowWidth + 5, 122}},
    {Label,    kHeader,            {kLeft - 4, 18, kRowWidth + 5, 10}},
    {Label,    {kFirstRow, kFirstRow + kRows - 1}, {kLeft, kTop, kRowWidth, kRowHeight}, "", {0, kRowHeight}},
    {Label,    kDivider,           {kLeft + 50 * kLetter + 2, kTop, 1, kRows * kRowHeight}},
    {Label,    kGuide,             {kLeft - 4, 157, kRowWidth + 5, 9}},

    {Edit,  kKind,           Over(4, 1)},
    {Edit,  kName,           Over(6, 6)},
    {Edit,  kWidth,          Over(14, 6)},
    {Edit,  kHeight,         Over(21, 6)},
    {Edit,  kLength,         Over(28, 6)},
    {Edit,  kPlaces,         Over(36, 3)},
    {Edit,  kConcrete,       Over(40, 1)},
    {Edit,  kVolume,         Over(42, 8)},
    {Edit,  kFormworkWidth,  Over(52, 6)},
    {Edit,  kFormworkLength, Over(59, 6)},
    {Edit,  kFormworkPlaces, Over(66, 3)},
    {Edit,  kFormwork,       Over(70, 2)},
    {Edit,  kArea,           Over(73, 8)},
    {Edit,  kBarKind,        Over(13, 1)},
    {Label, kBarKindName,    Among(15, 6)},
    {Label, kDiameterMark,   Among(21, 1), "D"},
    {Edit,  kDiameter,       {kLeft + kLetter * 22, kTop, 15, kRowHeight}},
    {Edit,  kBarLength,      Over(26, 6)},
    {Edit,  kAnchorage,      Over(33, 5)},
    {Edit,  kExtra,          Over(39, 5)},
    {Edit,  kLap,            Over(45, 5)},
    {Edit,  kPerBar,         Over(51, 7)},
    {Edit,  kBars,           Over(60, 3)},
    {Edit,  kBarPlaces,      Over(64, 3)},
    {Edit,  kTotal,          Over(68, 8)},
    {Edit,  kWelds,          Over(77, 5)},
    {Edit,  kComment,        Over(12, 71)},
    // clang-format on
};

const Tint kTints[] = {{132, kBlack, kWhite},
                       {kHeader, kWhite, kHeaderBlue},
                       {kDivider, kBlack, kLightGrey},
                       {kGuide, kRed, kLightGrey},
                       {kCategory, kBlack, kWhite},
                       {kCellControls[0], kBlack, kCyan},
                       {kCellControls[1], kBlack, kCyan},
                       {kBarKindName, kBlack, kCurrentRow},
                       {kDiameterMark, kBlack, kCurrentRow}};

using namespace platform;

// clang-format off
const KeyCommand kKeys[] = {
    {F1, kEdit}, {F2, kInsert}, {F3, kDelete}, {F10, kF10}, {F12, kNotesKey}, {Enter, kEnter}, {Escape, kEscape},
    {Up, kUp}, {Down, kDown}, {PageDown, kPageDown}, {PageUp, kPageUp},
    {Alt + 'A', kPanelButtons}, {Alt + 'S', kPanelButtons + 1}, {Alt + 'E', kPanelButtons + 2},
    {Alt + 'C', kConcretePage}, {Alt + 'D', kBarPage},
    {Alt + '1', kQuickLines}, {Alt + '2', kQuickLines + 1}, {Alt + '3', kQuickLines + 2}, {Alt + '4', kQuickLines + 3},
    {End, 130}, {Shift + Enter, 889}, {Ctrl + Enter, 889}, {Ctrl + Shift + Enter, 889}, {Alt + F4, 999}};

constexpr MemberKind kColumn = MemberKind::Column, kBeam = MemberKind::Beam, kSlab = MemberKind::Slab, kWall = MemberKind::Wall,
                     kAny = MemberKind::None;
constexpr struct {
  int id;
  MemberKind member;
  const char* text;
} kGuides[] = {
    {0,               kColumn, "※　コンクリート寸法 ・・・ Ｗ：ふかし厚さ　Ｈ：辺の長さ　Ｌ：柱の高さ"},
    {0,               kBeam,   "※　コンクリート寸法 ・・・ Ｗ：ふかし厚さ　Ｈ：辺の長さ　Ｌ：梁の長さ"},
    {0,               kSlab,   "※　コンクリート寸法 ・・・ Ｗ：ｘ辺長　Ｈ：ｙ辺長　Ｌ：スラブ厚（ボイド長）"},
    {0,               kWall,   "※　コンクリート寸法 ・・・ Ｗ：壁横辺　Ｈ：壁縦辺　Ｌ：ふかし厚さ"},
    {kKind,           kAny,    "※　データ区分を入力して下さい。 0: 空白行　2: 明細行　4: コメント行"},
    {kWidth,          kColumn, "※　柱ふかし厚さを入力（mm）　【自動表示】ALT + '1 ～ 4'"},
    {kWidth,          kBeam,   "※　梁ふかし厚さを入力（mm）　【自動表示】ALT + '1 ～ 4'"},
    {kWidth,          kWall,   "※　壁Ｗ寸法を入力（mm）　【自動表示】ALT + '1 ～ 4'"},
    {kHeight,         kColumn, "※　柱幅を入力（mm）"},
    {kHeight,         kBeam,   "※　梁の該当する厚さを入力[幅／成]（mm）"},
    {kHeight,         kWall,   "※　壁Ｈ寸法を入力（mm）"},
    {kLength,         kColumn, "※　柱高さを入力（mm）"},
    {kLength,         kBeam,   "※　梁の実長を入力（mm）"},
    {kLength,         kWall,   "※　壁のふかし厚さを入力（mm）"},
    {kPlaces,         kAny,    "※　ヶ所数を入力（マイナス入力可）"},
    {kConcrete,       kAny,    "※　コンクリートＮｏ．を入力"},
    {kVolume,         kAny,    "※　コンクリート数量を入力（\xF5\x40）"},
    {kFormworkWidth,  kAny,    "※　ふかし厚さを入力（mm）"},
    {kFormworkLength, kAny,    "※　型枠の長さを入力（mm）"},
    {kFormworkPlaces, kAny,    "※　ヶ所数を入力（マイナス入力可）"},
    {kFormwork,       kAny,    "※　型枠Ｎｏ．を入力"},
    {kArea,           kAny,    "※　型枠数量を入力（㎡）"},
    {kBarKind,        kColumn, "※　鉄筋の種類を入力　1: 補主筋　2: 補帯筋　0: クリア"},
    {kBarKind,        kBeam,   "※　鉄筋の種類を入力　1: 補主筋　3: 補肋筋　4: 補腹筋　5: 補巾止　0: クリア"},
    {kBarKind,        kSlab,   "※　鉄筋の種類を入力　1: 上端筋　2: 下端筋　3: 巾止め　4: 補強筋　0: クリア"},
    {kBarKind,        kWall,   "※　鉄筋の種類を入力　6: 補壁縦　7: 補壁横　0: クリア"},
    {kDiameter,       kAny,    "※　鉄筋の径を入力して下さい。"},
    {kBarLength,      kAny,    "※　鉄筋の主長を入力して下さい。（mm）"},
    {kAnchorage,      kAny,    "※　定着長を入力して下さい。（mm）・・・倍数入力可能 (??d)"},
    {kExtra,          kAny,    "※　定着長、又は余長を入力して下さい。（mm）・・・倍数入力可能 (??d)"},
    {kLap,            kAny,    "※　継ぎ手長を入力して下さい。（mm）・・・倍数入力可能 (??d)"},
    {kPerBar,         kAny,    "※　鉄筋１本あたりの長さを入力して下さい。（ｍ）"},
    {kBars,           kAny,    "※　本数を入力して下さい。"},
    {kBarPlaces,      kAny,    "※　か所数を入力して下さい。（マイナス入力可）"},
    {kTotal,          kAny,    "※　鉄筋総量を入力して下さい。（ｍ）"},
    {kWelds,          kAny,    "※　圧接ヶ所数を入力して下さい。"},
    {kName,           kAny,    "※　部材名称を入力して下さい。（マイナスデータ）"}};
// clang-format on

}  // namespace

const char* GuideText(MemberKind member, int id) {
  for (const auto& guide : kGuides) {
    if (guide.id == id && (guide.member == member || guide.member == kAny)) return guide.text;
  }
  return "";
}

}  // namespace fks

const Layout IDD_DIALOG_F = {"ふかし・雑入力", 509, 184, fks::kControls, fks::kTints, {0, 223, 191}, 12};
const std::span<const KeyCommand> IDA_ACCEL_4 = fks::kKeys;
