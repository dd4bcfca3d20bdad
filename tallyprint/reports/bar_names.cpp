#include "tallyprint/reports/bar_names.h"

#include <iterator>
#include <span>

namespace {

// clang-format off
constexpr const char* kArrangements[] = {
    "上端筋", "下端筋", "肋　筋", "腹　筋", "巾止め", "柱主筋", "帯　筋", "副帯金", "ベース", "斜　筋",
    "袴　筋", "吊上げ", "補強筋", "肩　筋", "ベンド", "トップ", "受け筋", "柱頭補", "柱脚補", "周囲筋",
    "主　筋", "配力筋", "稲妻筋", "壁斜め", "壁縦筋", "受　筋", "段鼻筋", "段下筋", "壁補強", "つなぎ",
    "縦　筋", "横　筋", "縦補強", "横補強", "斜補強", "縦端部", "横端部", "偶角補", "補強筋", "その他",
    "出隅補", "入隅補", "先端補", "開口補", "溶金網", "中断筋", "縦引筋", "横引筋", "補助上", "補助下",
    "ﾄｯﾌﾟ上", "ﾄｯﾌﾟ下", "溶ﾌｰﾌﾟ", "かぶせ", "折曲げ", "差し筋", "振止筋",
};
constexpr int kShapes[][3] = {  // user-defined characters from F500 on; 0: blank
    {0x50, 0x50, 0x50}, {0x51, 0x50, 0x50}, {0x50, 0x50, 0x52}, {0x51, 0x50, 0x52}, {0x50, 0, 0}, {0x51, 0, 0},
    {0x55, 0x56, 0}, {0, 0x50, 0}, {0, 0, 0x50}, {0, 0, 0x52}, {0, 0x59, 0x5A}, {0x50, 0x50, 0},
    {0x51, 0x50, 0}, {0, 0x50, 0x50}, {0, 0x50, 0x52}, {0, 0x5B, 0}, {0, 0x5C, 0}, {0, 0x5D, 0},
    {0, 0x65, 0}, {0, 0x72, 0}, {0, 0x6D, 0}, {0, 0x60, 0}, {0, 0x6E, 0}, {0, 0x63, 0},
    {0, 0x6F, 0}, {0, 0x70, 0}, {0, 0x63, 0}, {0x50, 0x77, 0x50}, {0x51, 0x77, 0x50}, {0x50, 0x77, 0x52},
    {0x51, 0x77, 0x52}, {0, 0x66, 0}, {0, 0x67, 0}, {0, 0x68, 0}, {0, 0x69, 0}, {0, 0x73, 0},
    {0, 0x5F, 0}, {0, 0x5E, 0}, {0, 0x74, 0}, {0, 0x75, 0}, {0x50, 0x78, 0}, {0x51, 0x78, 0},
    {0, 0x79, 0x50}, {0, 0x79, 0x52}, {0, 0x6A, 0}, {0, 0x6B, 0}, {0, 0x6C, 0}, {0, 0x76, 0},
    {0, 0, 0}, {0, 0x81, 0}, {0, 0x7A, 0}, {0, 0x7B, 0}, {0, 0x7C, 0}, {0, 0x7D, 0},
    {0, 0x7E, 0}, {0, 0x80, 0}, {0x82, 0x82, 0x82}, {0x83, 0x82, 0x82}, {0x82, 0x82, 0x84}, {0x83, 0x82, 0x84},
    {0x82, 0, 0}, {0x83, 0, 0}, {0x58, 0, 0}, {0, 0x82, 0}, {0, 0, 0x82}, {0, 0, 0x84},
    {0, 0, 0x57}, {0x82, 0x82, 0}, {0x83, 0x82, 0}, {0, 0x82, 0x82}, {0, 0x82, 0x84}, {0x82, 0x85, 0x82},
    {0x83, 0x85, 0x82}, {0x82, 0x85, 0x84}, {0x83, 0x85, 0x84}, {0x82, 0x86, 0}, {0x83, 0x86, 0}, {0, 0x87, 0x82},
    {0, 0x87, 0x84}, {0x88, 0x82, 0x82}, {0x82, 0x82, 0x89}, {0x88, 0x82, 0x84}, {0x83, 0x82, 0x89}, {0x88, 0x82, 0x89},
    {0, 0x8A, 0}, {0, 0x8B, 0}, {0, 0x8C, 0}, {0, 0x8D, 0}, {0, 0x8E, 0}, {0, 0, 0},
    {0, 0, 0}, {0, 0x8F, 0x8F}, {0, 0x90, 0x90}, {0x92, 0x93, 0x8A}, {0x92, 0x93, 0x93}, {0x93, 0x93, 0x8A},
    {0x93, 0x93, 0x93}, {0x94, 0x95, 0x96}, {0, 0x9B, 0}, {0, 0x9C, 0}, {0x50, 0, 0x50}, {0x51, 0, 0x52},
    {0x55, 0x56, 0}, {0x82, 0, 0x82}, {0x83, 0, 0x84}, {0x58, 0, 0x57}, {0, 0x9D, 0}, {0, 0xA1, 0},
    {0, 0xA2, 0}, {0, 0xA3, 0}, {0, 0xA4, 0}, {0, 0xA5, 0}, {0, 0xA6, 0}, {0, 0xA7, 0},
    {0, 0xA8, 0}, {0, 0xA9, 0}, {0, 0xAA, 0}, {0, 0xAB, 0}, {0, 0xAC, 0}, {0, 0xAD, 0},
    {0, 0xAE, 0}, {0, 0xAF, 0}, {0, 0xB0, 0}, {0, 0xB1, 0}, {0, 0x16F, 0x16F}, {0, 0x170, 0x171},
    {0, 0x92, 0}, {0, 0x53, 0}, {0, 0x51, 0},  // of build-outs alone
};
constexpr const char* kBuildoutBars[] = {"補主筋", "補帯筋", "補肋筋", "補腹筋", "補巾止", "補壁縦", "補壁横"};
constexpr const char* kBuildoutSlabBars[] = {"上端筋", "下端筋", "幅止め", "補強筋"};
constexpr struct { int code; const char* name; } kMemberKinds[] = {
    {401, "傾斜柱"}, {402, "間柱"}, {500, "ｘ梁"}, {501, "ｙ梁"}, {502, "斜め/"}, {503, "斜め"}, {506, "Ｒ梁"}, {700, "もち網"},
    {701, "片持ち"}, {704, "３角床"}, {705, "４角床"}, {706, "Ｒ床"}, {802, "垂れ壁"}, {803, "腰壁"}, {804, "袖壁"}, {805, "束壁"}, {806, "Ｒ壁"},
};
// clang-format on

template <class Table>
constexpr bool Has(const Table& table, int number) {
  return number >= 1 && number <= static_cast<int>(std::size(table));
}

enum MemberKind : int { kColumn = 1, kBeam, kSlab, kWall = 6 };

}  // namespace

std::string_view ArrangementName(int arrangement) { return Has(kArrangements, arrangement) ? kArrangements[arrangement - 1] : ""; }

std::string BarShape(int shape) {
  std::string picture;
  if (!Has(kShapes, shape)) return picture;
  for (const int character : kShapes[shape - 1]) {
    const int code = character == 0 ? 0x8140 : 0xF500 + character;
    picture += static_cast<char>(code >> 8);
    picture += static_cast<char>(code);
  }
  return picture;
}

std::string_view BuildoutBarName(int memberKind, int barKind) {
  const std::span<const char* const> names = memberKind == kSlab ? std::span<const char* const>(kBuildoutSlabBars) : kBuildoutBars;
  return barKind >= 1 && barKind <= static_cast<int>(names.size()) ? names[static_cast<std::size_t>(barKind) - 1] : "";
}

std::string BuildoutBarShape(int memberKind, int barKind, int flags) {
  constexpr int kStraight = 1, kMain = 21, kTie = 25, kVertical = 92, kHorizontal = 93, kHoop = 127, kSpacer = 128;
  constexpr int kBeamMain[] = {4, 2, 3, kStraight}, kStirrups[] = {kHoop, 102, 129, 129};  // by their hooks
  switch (memberKind) {
    case kColumn: return BarShape(barKind == 1 ? kMain : kHoop);
    case kBeam:
      switch (barKind) {
        case 1: return BarShape(kBeamMain[flags & 3]);
        case 3: return BarShape(kStirrups[flags >> 2 & 3]);
        case 4: return BarShape(kStraight);
        default: return BarShape(kSpacer);
      }
    case kSlab: return BarShape(barKind == 3 ? kTie : kStraight);
    case kWall: return BarShape(barKind == 6 ? kVertical : kHorizontal);
    default: return {};
  }
}

std::string_view MemberKindName(int code) {
  for (const auto& kind : kMemberKinds)
    if (kind.code == code) return kind.name;
  return "";
}
