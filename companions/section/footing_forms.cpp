// Isolated and continuous footings
#include <algorithm>
#include <cmath>
#include <cstddef>

#include "common/rules/lengths.h"
#include "companions/section/plan_shapes.h"

namespace {

constexpr int kCover = 50;

// ---- isolated footings --------------------------------------------------------------------------------------------

using Pad = IsolatedFootingSectionRecord;
constexpr Choice kPadShapes[] = {{ColumnShape::Rectangle, "矩形"},
                                 {ColumnShape::CutCorners, "隅切り（三角）"},
                                 {ColumnShape::NotchedCorners, "隅欠き（矩形）"},
                                 {ColumnShape::Hexagon, "六角形"},
                                 {ColumnShape::Trapezoid, "台形"}};

template <ColumnShape Shape>
bool PadIs(const SectionImage& section) {
  return section.As<Pad>().shape == Shape;
}
constexpr Cell Size(std::size_t field, int words = 0) { return {.kind = Cell::Millimetres, .at = At(field, words)}; }

constexpr Row PadBars(const char* label, int entry) {
  return {label,
          {{.kind = Cell::Bars, .at = At(offsetof(Pad, bars), entry), .plain = true},
           {.kind = Cell::Millimetres, .at = At(offsetof(Pad, barLength), entry)},
           {.kind = Cell::Extension, .at = At(offsetof(Pad, barEnd), entry)}}};
}
const Row kPadRows[] = {
    // clang-format off
    {"幅　　（Ｘ方向）", {{.kind = Cell::Millimetres, .at = offsetof(Pad, sizeX)}}, Always, Always},
    {"幅　　（Ｙ方向）", {{.kind = Cell::Millimetres, .at = offsetof(Pad, sizeY)}}, Always, Always},
    {"高さ",             {{.kind = Cell::Millimetres, .at = offsetof(Pad, baseHeight)}}, Always, Always},
    {"傾斜部の高さ",     {{.kind = Cell::Millimetres, .at = offsetof(Pad, slopeHeight)}}},
    {.label = "", .heads = {"本数-径", "１本の長さ", "両端の余長"}},
    PadBars("ベース筋　Ｘ方向", 0),
    PadBars("　　　　　Ｙ方向", 1),
    PadBars("袴筋　　　Ｘ方向", 2),
    PadBars("　　　　　Ｙ方向", 3),
    PadBars("斜め筋",           4),
    PadBars("その他　１",       5),
    PadBars("その他　２",       6),
    PadBars("その他　３",       7),
    {"外周筋",           {{.kind = Cell::Bars, .at = offsetof(Pad, perimeterBars), .plain = true}}},
    {"縦筋",             {{.kind = Cell::Pitched, .at = offsetof(Pad, verticalBarDiameter), .pitch = offsetof(Pad, verticalBarPitch), .plain = true}}},
    {"集計区分",         {{.kind = Cell::TallyGroup, .at = offsetof(Pad, tallyGroup)}}},
    // clang-format on
};
const Row kPadDetails[] = {
    // clang-format off
    {"平面の形状",       {{.kind = Cell::OneOf, .at = offsetof(Pad, shape), .choices = kPadShapes}}},
    Corners<Pad>("隅　左下、左上", 0),
    Corners<Pad>("隅　右上、右下", 2),
    {"下の辺",           {Size(offsetof(Pad, sizeX))},   PadIs<ColumnShape::Hexagon>},
    {"上の辺",           {Size(offsetof(Pad, sizeY))},   PadIs<ColumnShape::Hexagon>},
    {"幅　　（Ｘ方向）", {Size(offsetof(Pad, sizeX))},   PadIs<ColumnShape::Trapezoid>},
    {"左の辺",           {Size(offsetof(Pad, sizeY))},   PadIs<ColumnShape::Trapezoid>},
    {"右の辺",           {Size(offsetof(Pad, cutX), 1)}, PadIs<ColumnShape::Trapezoid>},
    {"右の辺の下がり",   {Size(offsetof(Pad, cutX), 0)}, PadIs<ColumnShape::Trapezoid>},
    // clang-format on
};

int PadBarLength(const SectionImage& section, int entry) {
  const Pad& pad = section.As<Pad>();
  if (pad.bars[entry] == 0) return 0;
  const int legs = 2 * pad.baseHeight;
  const int lengths[] = {pad.sizeX, pad.sizeY, pad.sizeX + legs, pad.sizeY + legs,
                         static_cast<int>(RoundTo10(std::hypot(int(pad.sizeX), int(pad.sizeY)), 1))};
  return entry < 5 ? lengths[entry] : int(pad.sizeX);
}

void FollowPad(SectionImage& now, const SectionImage& before) {
  ClearCutsOfOtherShape<Pad>(now, before);
  for (int entry = 0; entry < 8; ++entry) Follow(now.As<Pad>().barLength[entry], PadBarLength(before, entry), PadBarLength(now, entry));
}

platform::Outline PadOutline(const Pad& pad) {
  const int a = pad.sizeX, b = pad.sizeY;
  if (pad.shape == ColumnShape::Trapezoid)
    return {{0, b}, {0, 0}, {a, TopSideOf(pad).beside}, {a, TopSideOf(pad).beside + TopSideOf(pad).length}};
  if (pad.shape != ColumnShape::Hexagon) return CutOutline(pad);
  const auto rise = [](int side) { return static_cast<int>(side * std::sqrt(3) / 2); };
  return {{a / 2, 0}, {a / 2 + b, 0}, {a + b, rise(a)}, {a + b / 2, rise(a + b)}, {b / 2, rise(a + b)}, {0, rise(a)}};
}

Sketch DrawPad(const SectionImage& section, int) {  // from above, and below it from the side
  const Pad& pad = section.As<Pad>();
  Sketch sketch;
  if (pad.sizeX <= 0 || pad.sizeY <= 0) return sketch;
  const platform::Outline outline = PadOutline(pad);
  const int width = std::ranges::max(outline, {}, &platform::Point::x).x, depth = std::ranges::max(outline, {}, &platform::Point::y).y;
  const int height = pad.baseHeight, slope = pad.slopeHeight;
  sketch.concrete.push_back(outline);
  const auto lay = [&](CountedBars<I32> bars, bool alongX) {
    const int count = std::min(bars.Count(), 60), across = (alongX ? depth : width) - 2 * kCover;
    for (int i = 0; i < count; ++i) {
      const int at = kCover + (count > 1 ? across * i / (count - 1) : across / 2);
      sketch.rods.push_back(alongX ? platform::Outline{{kCover, at}, {width - kCover, at}}
                                   : platform::Outline{{at, kCover}, {at, depth - kCover}});
    }
  };
  if (pad.shape == ColumnShape::Rectangle) {
    lay(pad.bars[0] ? pad.bars[0] : pad.bars[2], true);
    lay(pad.bars[1] ? pad.bars[1] : pad.bars[3], false);
  }
  sketch.measures = {{.from = 0, .to = width}, {.from = 0, .to = depth, .upright = true}};
  if (height <= 0) return sketch;
  const int top = depth + std::max(width, depth) / 8, base = top + slope;
  sketch.AddBox(0, base, width, base + height);
  if (slope > 0) sketch.concrete.push_back({{0, base}, {width / 3, top}, {width - width / 3, top}, {width, base}});
  if (slope > 0) sketch.measures.push_back({.from = top, .to = base, .upright = true});
  sketch.measures.push_back({.from = base, .to = base + height, .upright = true});
  if (pad.bars[0]) sketch.rods.push_back({{kCover, base + height - kCover}, {width - kCover, base + height - kCover}});
  return sketch;
}

// ---- continuous footings ------------------------------------------------------------------------------------------

using Strip = ContinuousFootingSectionRecord;

const Strip& StripOf(const SectionImage& section) { return section.As<Strip>(); }
bool HasBase(const SectionImage& section) {
  return StripOf(section).baseThickness || StripOf(section).baseWidth || !(StripOf(section).stemHeight || StripOf(section).stemWidth);
}
bool HasStem(const SectionImage& section) { return StripOf(section).stemHeight || StripOf(section).stemWidth; }

constexpr Row StemBars(const char* label, int position) {  // two diameters of one row
  return {label,
          {{.kind = Cell::Bars,
            .at = At(offsetof(Strip, stemMainBars), 3 * position),
            .with = At(offsetof(Strip, stemMainBars), 3 * position + 3),
            .plain = true}}};
}
constexpr Row StemStirrups(const char* label, int set) {
  const int bars = At(offsetof(Strip, stemStirrups), 3 * set), piece = At(offsetof(Strip, stemStirrupPiece), 3 * set);
  return {label,
          {{.kind = Cell::Hoops, .at = bars, .pitch = At(offsetof(Strip, stemStirrupPitch), 3 * set), .with = piece},
           {.kind = Cell::PieceLength, .at = piece},
           {.kind = Cell::HoopShape, .at = bars, .most = 10}}};
}
const Row kStripRows[] = {
    // clang-format off
    {"ベース　幅、厚さ",   {{.kind = Cell::Millimetres, .at = offsetof(Strip, baseWidth)}, {.kind = Cell::Millimetres, .at = offsetof(Strip, baseThickness)}}, Always, HasBase},
    {"ハンチ　高さ",       {{.kind = Cell::Millimetres, .at = offsetof(Strip, haunchHeight)}}},
    {"立上り　幅、高さ",   {{.kind = Cell::Millimetres, .at = offsetof(Strip, stemWidth)}, {.kind = Cell::Millimetres, .at = offsetof(Strip, stemHeight)}}, Always, HasStem},
    {.label = "", .heads = {"鉄筋", "余長", ""}},
    {"ベース筋",           {{.kind = Cell::Mesh, .at = offsetof(Strip, transverseBars), .pitch = offsetof(Strip, transversePitch), .plain = true},
                            {.kind = Cell::Extension, .at = offsetof(Strip, transverseExtension)}}},
    {"配力筋",             {{.kind = Cell::Bars, .at = At(offsetof(Strip, barsAlong)), .with = At(offsetof(Strip, barsAlong), 1), .plain = true},
                            {.kind = Cell::Extension, .at = offsetof(Strip, barsAlongExtension)}}},
    {"袴筋",               {{.kind = Cell::Mesh, .at = offsetof(Strip, haunchBars), .pitch = offsetof(Strip, haunchPitch), .plain = true},
                            {.kind = Cell::Extension, .at = offsetof(Strip, haunchExtension)}}},
    {"袴筋の配力筋",       {{.kind = Cell::Bars, .at = At(offsetof(Strip, secondBarsAlong)), .with = At(offsetof(Strip, secondBarsAlong), 1), .plain = true},
                            {.kind = Cell::Extension, .at = offsetof(Strip, secondBarsAlongExtension)}}},
    StemBars("立上り　上端筋", 0),
    StemBars("　　　　下端筋", 2),
    {"　　　　腹筋",       {{.kind = Cell::Bars, .at = offsetof(Strip, stemFifthBars), .plain = true}}},
    {.label = "", .heads = {"径@ピッチ", "１本の長さ", "形状"}},
    StemStirrups("　　　　肋筋",   0),
    StemStirrups("　　　　副肋筋", 1),
    {"　　　　幅止筋",     {{.kind = Cell::Ties, .at = offsetof(Strip, stemTies), .pitch = offsetof(Strip, stemTiePitch), .plain = true}}},
    {"集計区分",           {{.kind = Cell::TallyGroup, .at = offsetof(Strip, tallyGroup)}}},
    // clang-format on
};
const Row kStripDetails[] = {
    // clang-format off
    {.label = "", .heads = {"鉄筋", "余長"}},
    {"斜め筋", {{.kind = Cell::Numbered, .at = offsetof(Strip, diagonalDiameter), .with = offsetof(Strip, diagonalCount), .plain = true},
                {.kind = Cell::Extension, .at = offsetof(Strip, diagonalExtension)}}},
    {"外周筋", {{.kind = Cell::Numbered, .at = offsetof(Strip, perimeterDiameter), .with = offsetof(Strip, perimeterCount), .plain = true}}},
    {"縦筋",   {{.kind = Cell::Pitched, .at = offsetof(Strip, verticalDiameter), .pitch = offsetof(Strip, verticalPitch), .plain = true}}},
    // clang-format on
};

int StemStirrupLength(const SectionImage& section, int set) {  // from the underside of the base to the top
  const Strip& strip = StripOf(section);
  const int height = strip.baseThickness + strip.haunchHeight + strip.stemHeight;
  if (strip.stemStirrups[set][0].bars == 0) return 0;
  return set == 0 ? 2 * (strip.stemWidth + height) : height;
}

void FollowStrip(SectionImage& now, const SectionImage& before) {
  Strip& strip = now.As<Strip>();
  for (int set = 0; set < 2; ++set)
    Follow(strip.stemStirrupPiece[set][0].length, StemStirrupLength(before, set), StemStirrupLength(now, set));
  const auto spread = [](auto& words) { words[1] = words[2] = words[0]; };  // start, middle and end are alike
  for (auto& words : strip.stemMainBars) spread(words);
  for (int set = 0; set < 2; ++set) {
    spread(strip.stemStirrups[set]);
    spread(strip.stemStirrupPiece[set]);
    spread(strip.stemStirrupPitch[set]);
  }
  spread(strip.stemFifthBars);
  spread(strip.stemTies);
  spread(strip.stemTiePitch);
}

Sketch DrawStrip(const SectionImage& section, int) {
  const Strip& strip = StripOf(section);
  const int t1 = strip.baseThickness, t2 = strip.haunchHeight, t3 = strip.stemHeight, b = strip.stemWidth;
  const int width = std::max(int(strip.baseWidth), b), height = t1 + t2 + t3, left = (width - b) / 2, right = left + b;
  Sketch sketch;
  if (width <= 0 || height <= 0) return sketch;
  if (b > 0 && t3 > 0) sketch.AddBox(left, 0, right, t3);
  if (b > 0 && t2 > 0) sketch.concrete.push_back({{left, t3}, {right, t3}, {width, t3 + t2}, {0, t3 + t2}});
  sketch.AddBox(0, t3 + t2, width, height);
  if (strip.transverseBars && t1) sketch.rods.push_back({{kCover, height - kCover}, {width - kCover, height - kCover}});
  if (t1)
    sketch.AddRow(strip.barsAlong[0].Count() + strip.barsAlong[1].Count(), strip.barsAlong[0].Diameter(), kCover, width - kCover,
                  height - kCover - 20);
  if (strip.stemStirrups[0][0].bars) sketch.AddHoop(left + 40, 40, right - 40, height - kCover);
  if (b)
    sketch.AddRow(strip.stemMainBars[0][0].Count() + strip.stemMainBars[1][0].Count(), strip.stemMainBars[0][0].Diameter(), left + 60,
                  right - 60, 60);
  if (b)
    sketch.AddRow(strip.stemMainBars[2][0].Count() + strip.stemMainBars[3][0].Count(), strip.stemMainBars[2][0].Diameter(), left + 60,
                  right - 60, height - kCover - 20);
  sketch.measures = {{.from = left, .to = right},
                     {.from = 0, .to = t1 ? width : 0, .lane = 1},
                     {.from = 0, .to = t3, .upright = true},
                     {.from = t3, .to = t3 + t2, .upright = true},
                     {.from = t3 + t2, .to = height, .upright = true}};
  return sketch;
}

std::vector<int> TakenFromPad(const SectionImage& section) {
  const Pad& pad = section.As<Pad>();
  return {PadIs<ColumnShape::Hexagon>(section), pad.sizeX, pad.sizeY, pad.baseHeight + pad.slopeHeight};
}

std::vector<int> TakenFromStrip(const SectionImage& section) {
  const Strip& strip = section.As<Strip>();
  return {strip.baseThickness, strip.haunchHeight, strip.stemHeight, strip.baseWidth, strip.stemWidth};
}

}  // namespace

const Form kIsolatedFootingForm = {kPadRows,     kPadDetails,
                                   TakenFromPad, [](SectionImage& section, int tallyGroup) { section.As<Pad>().tallyGroup = tallyGroup; },
                                   FollowPad,    DrawPad};
const Form kContinuousFootingForm = {
    kStripRows,  kStripDetails, TakenFromStrip, [](SectionImage& section, int tallyGroup) { section.As<Strip>().tallyGroup = tallyGroup; },
    FollowStrip, DrawStrip};
