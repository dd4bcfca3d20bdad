#include "planedit/controller/items.h"

namespace plan {

// clang-format off
extern const ItemRow
    kChooseStorey, kCopyStorey, kClearStorey, kSectionChange,
    kMemberSet,
    kMechanicalJoints, kWeldedSplices, kTopBarLengths, kWebBarAnchorages, kCages,
    kBuildoutMode,
    kWallSet, kWallPaste, kWallRun,
    kAuxiliaryLines, kDisplay, kMiscItems,
    kFormwork,
    kDimensions,
    kPrint,
    kCutList,
    kLevelDifference, kFootingDepth,
    kDummies, kHaunch, kEccentricity, kColumnHeight;
// clang-format on

namespace {

const ItemRow kMenu{.item = Item::Menu};

// clang-format off
constexpr const ItemRow* kRows[] = {
    &kMenu,
    &kChooseStorey, &kCopyStorey, &kClearStorey, &kSectionChange,  // storeys.cpp
    &kMemberSet,                                                   // member_set.cpp
    &kMechanicalJoints, &kWeldedSplices,                           // bar_modes.cpp
    &kTopBarLengths, &kWebBarAnchorages, &kCages,
    &kBuildoutMode,                                                // buildout_mode.cpp
    &kWallSet, &kWallPaste, &kWallRun,                             // wall_set.cpp
    &kAuxiliaryLines, &kDisplay, &kMiscItems,                      // aids.cpp
    &kFormwork,                                                    // formwork.cpp
    &kDimensions,                                                  // dimensions.cpp
    &kPrint,                                                       // print.cpp
    &kCutList,                                                     // cut_list.cpp
    &kLevelDifference, &kFootingDepth,                             // levels.cpp
    &kDummies, &kHaunch, &kEccentricity, &kColumnHeight,           // member_details.cpp
};
// clang-format on

constexpr const char* kNames[] = {"",         "階の選択", "部材のセット", "補助線",   "階のコピー", "階のクリア", "ダミー",
                                  "レベル差", "基礎深さ", "型枠",         "",         "梁ハンチ",   "基礎偏心",   "寸法出し",
                                  "表示設定", "伏図印刷", "柱の高さ",     "断面変更", "雑(単独)",   "梁 施工拾"};

constexpr PickWay kWays[] = {
    {PickMode::Column, 1, "１点"},           {PickMode::InclinedColumn, 2, "斜め柱"},
    {PickMode::ExistingBeam, 1, "既存"},     {PickMode::BeamLine, 2, "２点"},
    {PickMode::BeamArc, 2, "曲点"},          {PickMode::ExistingSlab, 1, "既存"},
    {PickMode::SlabByDiagonal, 2, "対角"},   {PickMode::SlabByThreePoints, 3, "３点"},
    {PickMode::SlabByFourPoints, 4, "４点"}, {PickMode::SlabArc, 2, "曲点"},
    {PickMode::IsolatedFooting, 1, "１点"},  {PickMode::ExistingFooting, 1, "既存"},
    {PickMode::FootingLine, 2, "２点"},      {PickMode::ExistingWall, 1, "既存"},
    {PickMode::WallLine, 2, "２点"},         {PickMode::WallArc, 2, "曲点"},
    {PickMode::Region, 2, "範囲"},
};
constexpr PickWay kNoWay{PickMode::None, 0, ""};

}  // namespace

const char* NameOf(Item item) { return kNames[static_cast<int>(item)]; }

std::span<const ItemRow* const> ItemRows() { return kRows; }

const ItemRow* RowOf(Item item, MemberKind kind) {
  const ItemRow* first = nullptr;
  for (const ItemRow* row : kRows) {
    if (row->item != item || row->input != InputMode::None) continue;
    if (row->kinds & MaskOf(kind)) return row;
    if (!first) first = row;
  }
  return first;
}

const ItemRow* RowOf(InputMode mode) {
  const auto row = std::ranges::find(kRows, mode, &ItemRow::input);
  return mode == InputMode::None || row == std::end(kRows) ? nullptr : *row;
}

int KindsOf(Item item) {
  int kinds = 0;
  for (const ItemRow* row : kRows) kinds |= row->item == item && row->input == InputMode::None ? row->kinds : 0;
  return kinds;
}

const PickWay& WayOf(PickMode mode) {
  const PickWay* way = std::ranges::find(kWays, mode, &PickWay::mode);
  return way == std::end(kWays) ? kNoWay : *way;
}

PickMode FirstWay(MemberKind kind) { return PicksExisting(ByOnePoint(kind)) ? NextWay(ByOnePoint(kind)) : ByOnePoint(kind); }

PickMode NextWay(PickMode mode) {
  const PickWay* next = std::ranges::find(kWays, mode, &PickWay::mode) + 1;
  return next < std::end(kWays) && KindOf(next->mode) == KindOf(mode) ? next->mode : ByOnePoint(KindOf(mode));
}

}  // namespace plan
