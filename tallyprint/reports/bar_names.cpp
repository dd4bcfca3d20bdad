#include "tallyprint/reports/bar_names.h"

#include <span>

#include "common/bars/bar_names.h"
#include "common/bars/bar_texts.h"
#include "common/bars/bar_zones.h"

using namespace takeoff;

namespace {

// clang-format off
constexpr const char* kBuildoutBars[] = {"補主筋", "補帯筋", "補肋筋", "補腹筋", "補巾止", "補壁縦", "補壁横"};
constexpr const char* kBuildoutSlabBars[] = {"上端筋", "下端筋", "幅止め", "補強筋"};
constexpr struct { int code; const char* name; } kMemberKinds[] = {
    {401, "傾斜柱"}, {402, "間柱"}, {500, "ｘ梁"}, {501, "ｙ梁"}, {502, "斜め/"}, {503, "斜め"}, {506, "Ｒ梁"}, {700, "もち網"},
    {701, "片持ち"}, {704, "３角床"}, {705, "４角床"}, {706, "Ｒ床"}, {802, "垂れ壁"}, {803, "腰壁"}, {804, "袖壁"}, {805, "束壁"}, {806, "Ｒ壁"},
};
// clang-format on

enum MemberKind : int { kColumn = 1, kBeam, kSlab, kWall = 6 };

}  // namespace

std::string_view BuildoutBarName(int memberKind, int barKind) {
  const std::span<const char* const> names = memberKind == kSlab ? std::span<const char* const>(kBuildoutSlabBars) : kBuildoutBars;
  return barKind >= 1 && barKind <= static_cast<int>(names.size()) ? names[static_cast<std::size_t>(barKind) - 1] : "";
}

std::string BuildoutBarShape(int memberKind, int barKind, int flags) {
  constexpr int kStraight = kThroughOpen;
  constexpr int kBeamMain[] = {kThroughAnchored, kThroughOpenEnd, kThroughOpenStart, kStraight};     // by their hooks
  constexpr int kStirrups[] = {kBuildoutHoop, kAnchoredEnds, kOpenBuildoutHoop, kOpenBuildoutHoop};  // the same
  switch (memberKind) {
    case kColumn: return BarShape(barKind == 1 ? kUprightShape : kBuildoutHoop);
    case kBeam:
      switch (barKind) {
        case 1: return BarShape(kBeamMain[flags & 3]);
        case 3: return BarShape(kStirrups[flags >> 2 & 3]);
        case 4: return BarShape(kStraight);
        default: return BarShape(kBuildoutTie);
      }
    case kSlab: return BarShape(barKind == 3 ? kSpacerShape : kStraight);
    case kWall: return BarShape(barKind == 6 ? kUprightMain : kLevelMain);
    default: return {};
  }
}

std::string_view MemberKindName(int code) {
  for (const auto& kind : kMemberKinds)
    if (kind.code == code) return kind.name;
  return "";
}
