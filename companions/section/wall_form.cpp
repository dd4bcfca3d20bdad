// Walls
#include <cstddef>

#include "common/records/proposals.h"
#include "companions/section/form.h"

namespace {

using R = WallSectionRecord;
constexpr int kNoLintel = 0, kUpToTop = 1, kUsualLintel = 200;  // or any other height
constexpr Choice kLintels[] = {{kNoLintel, "なし"}, {kUpToTop, "壁の上端まで"}, {kUsualLintel, "高さを指定"}};
constexpr Choice kKinds[] = {{kOrdinaryWall, "一般壁"}, {kBlockWall, "ブロック壁"}, {kShearWall, "耐震壁"}};
constexpr Choice kLayouts[] = {{kSingleLayer, "シングル"}, {kDoubleLayer, "ダブル"}, {kStaggeredLayers, "千鳥"}, {kThickWall, "厚壁"}};
constexpr Choice kYesNo[] = {{0, "いいえ"}, {1, "はい"}};

bool IsDouble(const SectionImage& section) { return section.As<R>().typeCode.Layers() >= kDoubleLayer; }
bool IsSingle(const SectionImage& section) { return !IsDouble(section); }
bool IsBlock(const SectionImage& section) { return section.As<R>().typeCode.Kind() == kBlockWall; }
bool HasLintel(const SectionImage& section) { return IsBlock(section) && section.As<R>().lintelHeight != kNoLintel; }
bool HasLintelToTop(const SectionImage& section) { return IsBlock(section) && section.As<R>().lintelHeight == kUpToTop; }
bool HasLintelOfHeight(const SectionImage& section) { return HasLintel(section) && !HasLintelToTop(section); }

// Eight words of bars, each with its spacing: outer and inner face, upright and level, the main layer and the other one
enum Bars { kUpright = 0, kLevel = 2, kOtherUpright = 4, kOtherLevel = 6, kBarWords = 8 };
constexpr int BarsAt(int word) { return At(offsetof(R, verticalBars), word); }
constexpr int SpacingAt(int word) { return At(offsetof(R, spacing), word); }
static_assert(BarsAt(kOtherLevel) == offsetof(R, otherHorizontalBars) && SpacingAt(kOtherUpright) == offsetof(R, otherSpacing));

constexpr Cell Face(int word) { return {.kind = Cell::WallMesh, .at = BarsAt(word), .pitch = SpacingAt(word), .plain = true}; }
constexpr Row Interrupted(const char* label, int way, const char* hint) {
  return {
      label,
      {{.kind = Cell::Ties, .at = At(offsetof(R, cutBars), way), .pitch = At(offsetof(R, cutBarPitch), way), .plain = true, .hint = hint},
       {.kind = Cell::Millimetres, .at = At(offsetof(R, cutBarLength), way)}}};
}
constexpr Row AtOpenings(const char* label, std::size_t bars, std::size_t length, bool wholeBar = false) {
  return {label, {{.kind = Cell::Bars, .at = At(bars), .plain = true}, {.kind = Cell::Length, .at = At(length), .wholeBar = wholeBar}}};
}

const Row kRows[] = {
    // clang-format off
    {"種類",     {{.kind = Cell::OneOf, .at = offsetof(R, typeCode), .choices = kKinds, .digit = 10}}},
    {"配筋",     {{.kind = Cell::OneOf, .at = offsetof(R, typeCode), .choices = kLayouts, .digit = 1}}},
    {"壁式構造", {{.kind = Cell::OneOf, .at = offsetof(R, bearing), .choices = kYesNo}}},
    {"厚さ",     {{.kind = Cell::Millimetres, .at = offsetof(R, thickness)}}, Always, Always},
    {.label = "", .applies = IsDouble, .heads = {"外側", "内側"}},
    {"縦筋",     {Face(kUpright)}, IsSingle},
    {"横筋",     {Face(kLevel)}, IsSingle},
    {"縦筋",     {Face(kUpright), Face(kUpright + 1)}, IsDouble},
    {"横筋",     {Face(kLevel), Face(kLevel + 1)}, IsDouble},
    {"幅止筋",   {{.kind = Cell::Pitched, .at = offsetof(R, tieDiameter), .pitch = offsetof(R, tiePitch), .plain = true}}},
    {.label = "", .heads = {"開口補強筋", "定着・長さ"}},
    AtOpenings("開口部　縦", offsetof(R, openingVerticalBars), offsetof(R, openingVerticalExtension)),
    AtOpenings("　　　　横", offsetof(R, openingHorizontalBars), offsetof(R, openingHorizontalExtension)),
    AtOpenings("　　　　斜め", offsetof(R, openingDiagonalBars), offsetof(R, openingDiagonalLength), true),
    {"集計区分", {{.kind = Cell::TallyGroup, .at = offsetof(R, tallyGroup)}}},
    // clang-format on
};
const Row kDetails[] = {
    // clang-format off
    {.label = "", .applies = IsDouble, .heads = {"外側", "内側"}},
    {"その他　縦筋",   {Face(kOtherUpright)}, IsSingle},
    {"　　　　横筋",   {Face(kOtherLevel)}, IsSingle},
    {"その他　縦筋",   {Face(kOtherUpright), Face(kOtherUpright + 1)}, IsDouble},
    {"　　　　横筋",   {Face(kOtherLevel), Face(kOtherLevel + 1)}, IsDouble},
    {.label = "", .heads = {"径@ピッチ", "１本の長さ"}},
    Interrupted("中断筋　縦", 0, "※　径@ピッチを入力して下さい。　例：D10@200　ピッチごとに２本は 2-D10@200"),
    Interrupted("　　　　横", 1, "※　片側の径@ピッチを入力して下さい。両側の分を拾います。　例：D10@200、2-D10@200"),
    {.label = "ブロック壁の開口", .applies = IsBlock},
    {"　両側の枠の幅", {{.kind = Cell::Millimetres, .at = offsetof(R, jambWidth)}}, IsBlock},
    {"　まぐさ",       {{.kind = Cell::OneOf, .at = offsetof(R, lintelHeight), .choices = kLintels, .open = true}}, IsBlock},
    {"　　高さ",       {{.kind = Cell::Millimetres, .at = offsetof(R, lintelHeight)}}, HasLintelOfHeight},
    {"　　かかり代",   {{.kind = Cell::Millimetres, .at = offsetof(R, lintelBearing)}}, HasLintel},
    {"　　横筋",       {{.kind = Cell::Mesh, .at = offsetof(R, lintelHorizontalBars), .pitch = offsetof(R, lintelHorizontalPitch), .plain = true}}, HasLintelToTop},
    {"　　横筋",       {{.kind = Cell::NumberedMesh, .at = offsetof(R, lintelHorizontalBars), .with = offsetof(R, lintelHorizontalPitch), .plain = true}}, HasLintelOfHeight},
    {"　　縦筋、長さ", {{.kind = Cell::Mesh, .at = offsetof(R, lintelVerticalBars), .pitch = offsetof(R, lintelVerticalPitch), .plain = true},
                        {.kind = Cell::Millimetres, .at = offsetof(R, lintelVerticalLength), .hint = "※　１本の長さを入力して下さい。空欄は、まぐさの高さです。(単位 mm)"}}, HasLintel},
    // clang-format on
};

void FollowBars(I32& extension, int was, int is) {  // the general anchorage, unless another length is entered
  constexpr int kGeneral = -LengthSpec::kGeneral;
  if (was != is && (extension == 0 || extension == kGeneral)) extension = is != 0 ? kGeneral : 0;
}

void FollowEntry(SectionImage& now, const SectionImage& before) {
  const auto outer = [](const SectionImage& section, int at) { return IsDouble(section) ? section.Word(at) : 0; };
  for (int word = 0; word < kBarWords; word += 2) {  // the inner face is as the outer one
    for (const int at : {BarsAt(word), SpacingAt(word)}) {
      Follow(now.Word(at + 4), outer(before, at), outer(now, at));
      if (IsSingle(now) && IsDouble(before)) now.Word(at + 4) = 0;  // it has no field any more, but would be taken off
    }
  }
  R& wall = now.As<R>();
  FollowBars(wall.openingVerticalExtension, before.As<R>().openingVerticalBars, wall.openingVerticalBars);
  FollowBars(wall.openingHorizontalExtension, before.As<R>().openingHorizontalBars, wall.openingHorizontalBars);
  if ((wall.lintelHeight == kUpToTop) != (before.As<R>().lintelHeight == kUpToTop))  // a pitch is no number of bars
    wall.lintelHorizontalBars = wall.lintelHorizontalPitch = 0;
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
    const int pitch = wall.spacing[face].IsNumber() ? 200 : wall.spacing[face].Value();
    for (int x = pitch / 2; wall.verticalBars[face] && pitch >= 10 && x < kLength; x += pitch)
      sketch.bars.push_back({{x, y + in}, wall.verticalBars[face].First()});
  }
  sketch.measures = {{.from = 0, .to = thickness, .upright = true}};
  return sketch;
}

std::vector<int> Taken(const SectionImage& section) {
  const R& wall = section.As<R>();
  const auto& [vertical, horizontal, diagonal, shear, frameless] = WallSectionProposals::Of(wall);
  return {wall.thickness, vertical, horizontal, diagonal, shear, frameless};
}

}  // namespace

const Form kWallForm = {kRows,
                        kDetails,
                        Taken,
                        [](SectionImage& section, int tallyGroup) {
                          section.As<R>().typeCode = 1;
                          section.As<R>().tallyGroup = tallyGroup;
                        },
                        FollowEntry,
                        DrawWall};
