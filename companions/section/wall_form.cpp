// Walls
#include <cstddef>

#include "companions/section/form.h"

namespace {

using R = WallSectionRecord;
constexpr Choice kKinds[] = {{0, "一般壁"}, {1, "ブロック壁"}, {2, "耐震壁"}};
constexpr Choice kLayouts[] = {{1, "シングル"}, {2, "ダブル"}, {3, "千鳥"}, {4, "厚壁"}};
constexpr Choice kYesNo[] = {{0, "いいえ"}, {1, "はい"}};

bool IsDouble(const SectionImage& section) { return section.As<R>().typeCode % 10 > 1; }
bool IsSingle(const SectionImage& section) { return !IsDouble(section); }
bool Always(const SectionImage&) { return true; }

constexpr Cell Bars(std::size_t bars, int face, int spacing) {
  return {.kind = Cell::WallMesh, .at = At(bars, face), .pitch = At(offsetof(R, spacing), spacing), .plain = true};
}
constexpr Row AtOpenings(const char* label, std::size_t bars, std::size_t length) {
  return {label, {{.kind = Cell::Bars, .at = At(bars), .plain = true}, {.kind = Cell::Length, .at = At(length)}}};
}

const Row kRows[] = {
    // clang-format off
    {"種類",     {{.kind = Cell::OneOf, .at = offsetof(R, typeCode), .choices = kKinds, .digit = 10}}},
    {"配筋",     {{.kind = Cell::OneOf, .at = offsetof(R, typeCode), .choices = kLayouts, .digit = 1}}},
    {"壁式構造", {{.kind = Cell::OneOf, .at = offsetof(R, wallTypeStructure), .choices = kYesNo}}},
    {"厚さ",     {{.kind = Cell::Millimetres, .at = offsetof(R, thickness)}}, Always, Always},
    {.label = "", .applies = IsDouble, .heads = {"外側", "内側"}},
    {"縦筋",     {Bars(offsetof(R, verticalBars), 0, 0)}, IsSingle},
    {"横筋",     {Bars(offsetof(R, horizontalBars), 0, 2)}, IsSingle},
    {"縦筋",     {Bars(offsetof(R, verticalBars), 0, 0), Bars(offsetof(R, verticalBars), 1, 1)}, IsDouble},
    {"横筋",     {Bars(offsetof(R, horizontalBars), 0, 2), Bars(offsetof(R, horizontalBars), 1, 3)}, IsDouble},
    {"幅止筋",   {{.kind = Cell::Pitched, .at = offsetof(R, tieDiameter), .pitch = offsetof(R, tiePitch), .plain = true}}},
    {.label = "", .heads = {"開口補強筋", "定着・長さ"}},
    AtOpenings("開口部　縦", offsetof(R, openingVerticalBars), offsetof(R, openingVerticalExtension)),
    AtOpenings("　　　　横", offsetof(R, openingHorizontalBars), offsetof(R, openingHorizontalExtension)),
    AtOpenings("　　　　斜め", offsetof(R, openingDiagonalBars), offsetof(R, openingDiagonalLength)),
    {"集計区分", {{.kind = Cell::TallyGroup, .at = offsetof(R, tallyGroup)}}},
    // clang-format on
};

void FollowEntry(SectionImage& now, const SectionImage& before) {
  R& wall = now.As<R>();
  const R& old = before.As<R>();
  const bool two = IsDouble(now), hadTwo = IsDouble(before);
  const auto face = [&](auto bars, int spacing) {  // the inner one is as the outer one
    Follow((wall.*bars)[1], hadTwo ? int((old.*bars)[0]) : 0, two ? int((wall.*bars)[0]) : 0);
    Follow(wall.spacing[spacing + 1], hadTwo ? int(old.spacing[spacing]) : 0, two ? int(wall.spacing[spacing]) : 0);
  };
  face(&R::verticalBars, 0);
  face(&R::horizontalBars, 2);
}

Sketch DrawWall(const SectionImage& section, int) {  // cut across, seen from above
  constexpr int kLength = 1200, kCover = 30;
  const R& wall = section.As<R>();
  const int thickness = wall.thickness;
  Sketch sketch;
  if (thickness <= 0) return sketch;
  sketch.AddBox(0, 0, kLength, thickness);
  for (int face = 0; face < (IsDouble(section) ? 2 : 1); ++face) {
    const int y = IsSingle(section) ? thickness / 2 : face ? thickness - kCover : kCover, in = face ? -10 : 10;
    if (wall.horizontalBars[face]) sketch.rods.push_back({{0, y}, {kLength, y}});
    const int pitch = wall.spacing[face] < 10000 ? int(wall.spacing[face]) : 200;
    for (int x = pitch / 2; wall.verticalBars[face] && pitch >= 10 && x < kLength; x += pitch)
      sketch.bars.push_back({{x, y + in}, wall.verticalBars[face] / 100});
  }
  sketch.measures = {{.from = 0, .to = thickness, .upright = true}};
  return sketch;
}

}  // namespace

const Form kWallForm = {kRows,
                        [](SectionImage& section, int tallyGroup) {
                          section.As<R>().typeCode = 1;
                          section.As<R>().tallyGroup = tallyGroup;
                        },
                        FollowEntry, DrawWall};
