#include "planedit/controller/items.h"

namespace plan {
namespace {

constexpr const char* kItems[] = {"",         "階の選択", "部材のセット", "補助線",   "階のコピー",   "階のクリア", "ダミー",
                                  "レベル差", "基礎深さ", "型枠",         "",         "梁ハンチ",     "基礎偏心",   "寸法出し",
                                  "表示設定", "伏図印刷", "柱の高さ",     "断面変更", "雑入力(単独)", "梁 施工拾"};

constexpr Way kWays[] = {{11, 1, "１点"}, {12, 2, "斜め柱"}, {21, 1, "既存"}, {22, 2, "２点"}, {26, 2, "曲点"},
                         {31, 1, "既存"}, {32, 2, "対角"},   {33, 3, "３点"}, {34, 4, "４点"}, {36, 2, "曲点"},
                         {41, 1, "１点"}, {51, 1, "既存"},   {52, 2, "２点"}, {61, 1, "既存"}, {kRegion, 2, "範囲"}};
constexpr Way kNoWay{0, 0, ""};

}  // namespace

const char* NameOfItem(int item) { return kItems[item]; }

int KindsOf(int item) {
  constexpr int kFootings = kIsolatedFootings | kContinuousFootings;
  switch (item) {
    case kMemberSet: return kColumns | kBeams | kSlabs | kFootings;
    case kDummies: return kColumns | kBeams | kSlabs | kFootings | kWalls;
    case kLevelDifference: return kBeams | kSlabs;
    case kFootingDepth: return kFootings;
    case kHaunch: return kBeams;
    case kEccentricity: return kIsolatedFootings;
    case kColumnHeight: return kColumns;
    default: return 0;
  }
}

bool PicksMember(int item) { return item == kDummies || item == kHaunch || item == kEccentricity || item == kColumnHeight; }

const Way& WayOf(int pickMode) {
  const Way* way = std::ranges::find(kWays, pickMode, &Way::pickMode);
  return way == std::end(kWays) ? kNoWay : *way;
}

const Way& FirstWay(MemberKind kind) {
  const int first = static_cast<int>(kind) * 10 + 1;
  return WayOf(PicksExisting(first) ? first + 1 : first);
}

const Way& NextWay(int pickMode) {
  const int kind = pickMode / 10;
  const Way* next = std::ranges::find(kWays, pickMode, &Way::pickMode) + 1;
  if (next == std::end(kWays) || next->pickMode / 10 != kind)
    next = std::ranges::find(kWays, kind, [](const Way& way) { return way.pickMode / 10; });
  return *next;
}

}  // namespace plan
