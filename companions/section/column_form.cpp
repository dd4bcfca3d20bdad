// Columns
#include <algorithm>
#include <cmath>
#include <cstddef>

#include "companions/section/plan_shapes.h"

namespace {

using R = ColumnSectionRecord;
constexpr Choice kShapes[] = {{ColumnShape::Rectangle, "矩形"},
                              {ColumnShape::CutCorners, "隅切り（三角）"},
                              {ColumnShape::NotchedCorners, "隅欠き（矩形）"},
                              {ColumnShape::Circle, "円形"}};
constexpr int kCover = 40;

bool IsRectangle(const SectionImage& section) { return section.As<R>().shape == ColumnShape::Rectangle; }
bool IsRound(const SectionImage& section) { return section.As<R>().shape == ColumnShape::Circle; }
bool HasSides(const SectionImage& section) { return !IsRound(section); }

constexpr Cell MainBars(int pass, int end) {  // 0 head, 1 foot; the second diameter two words on
  const int first = 4 * pass + end;
  return {.kind = Cell::Bars, .at = At(offsetof(R, mainBars), first), .with = At(offsetof(R, mainBars), first + 2), .hint = kMainBarsHint};
}
constexpr Row Hoops(const char* label, int set) {
  const int bars = At(offsetof(R, hoops), set), piece = At(offsetof(R, hoopPiece), set), pitch = At(offsetof(R, hoopPitch), set);
  return {label,
          {{.kind = Cell::Hoops, .at = bars, .pitch = pitch, .with = piece},
           {.kind = Cell::PieceLength, .at = piece},
           {.kind = Cell::HoopShape, .at = bars}}};
}

const Row kRows[] = {
    // clang-format off
    {"形状",           {{.kind = Cell::OneOf, .at = offsetof(R, shape), .choices = kShapes}}},
    {"幅　　（Ｘ方向）", {{.kind = Cell::Millimetres, .at = offsetof(R, sizeX)}}, HasSides, HasSides},
    {"せい　（Ｙ方向）", {{.kind = Cell::Millimetres, .at = offsetof(R, sizeY)}}, HasSides, HasSides},
    {"直径",           {{.kind = Cell::Millimetres, .at = offsetof(R, sizeX)}}, IsRound, IsRound},
    Corners<R>("隅　左下、左上", 0),
    Corners<R>("隅　右上、右下", 2),
    {"主筋　柱頭",     {MainBars(0, 0)}},
    {"主筋　柱脚",     {MainBars(0, 1)}},
    {.label = "", .heads = {"径@ピッチ", "１本の長さ", "形状"}},
    Hoops("帯筋",           0),
    Hoops("副帯筋　１",     1),
    Hoops("副帯筋　２",     2),
    Hoops("副帯筋　３",     3),
    Hoops("仕口部　帯筋",   4),
    Hoops("仕口部　副帯筋", 5),
    {"集計区分",       {{.kind = Cell::TallyGroup, .at = offsetof(R, tallyGroup)}}},
    // clang-format on
};
constexpr const char* kTaperHint = "※　上下で寸法が違う柱の、もう一方の端の寸法です。平均の寸法で拾います。(単位 mm)";
const Row kDetails[] = {
    // clang-format off
    {"芯筋　柱頭",         {MainBars(1, 0)}},
    {"芯筋　柱脚",         {MainBars(1, 1)}},
    {"他端の幅　（Ｘ）",   {{.kind = Cell::Millimetres, .at = offsetof(R, cutX), .hint = kTaperHint}}, IsRectangle},
    {"他端のせい（Ｙ）",   {{.kind = Cell::Millimetres, .at = offsetof(R, cutY), .hint = kTaperHint}}, IsRectangle},
    // clang-format on
};

int HoopLength(const SectionImage& section, int set) {  // measured along the concrete
  constexpr double kPi = 3.1416;
  const R& column = section.As<R>();
  if (column.hoops[set].bars == 0) return 0;
  if (set != 0 && set != 4) return column.sizeX;
  return column.shape == ColumnShape::Circle ? static_cast<int>(std::lround(column.sizeX * kPi)) : 2 * (column.sizeX + column.sizeY);
}

void FollowEntry(SectionImage& now, const SectionImage& before) {
  R& column = now.As<R>();
  const R& old = before.As<R>();
  ClearCutsOfOtherShape<R>(now, before);
  if (column.shape == ColumnShape::Circle) column.sizeY = column.sizeX;
  if (column.shape == ColumnShape::Rectangle) {  // its second width and depth
    Follow(column.cutX[0], old.shape == ColumnShape::Rectangle ? old.sizeX : 0, column.sizeX);
    Follow(column.cutY[0], old.shape == ColumnShape::Rectangle ? old.sizeY : 0, column.sizeY);
  }
  for (const int line : {0, 2, 4, 6}) {  // the foot is as the head
    const int head = At(offsetof(R, mainBars), line);
    Follow(now.Word(head + 4), before.Word(head), now.Word(head));
  }
  for (int set = 0; set < 6; ++set) Follow(column.hoopPiece[set].length, HoopLength(before, set), HoopLength(now, set));
}

// ---- the sketch ---------------------------------------------------------------------------------------------------

platform::Outline RoundOutline(int diameter, int inset, int corners) {
  platform::Outline outline;
  for (int i = 0; i < corners; ++i) {
    const double angle = i * 2 * 3.14159265 / corners;
    outline.push_back({static_cast<int>(diameter / 2.0 + (diameter / 2.0 - inset) * std::sin(angle)),
                       static_cast<int>(diameter / 2.0 - (diameter / 2.0 - inset) * std::cos(angle))});
  }
  return outline;
}

void AddRing(Sketch& sketch, const BarWord& word, int inset, int right, int bottom) {  // in the corners, the others along the sides
  const int count = word.bars.Count(), diameter = word.bars.Diameter(), more = std::max(count - 4, 0);
  const int left = inset, top = inset,
            corners[][2] = {{left, top}, {right - inset, bottom - inset}, {right - inset, top}, {left, bottom - inset}};
  for (int i = 0; i < std::min(count, 4); ++i) sketch.bars.push_back({{corners[i][0], corners[i][1]}, diameter});
  for (int side = 0; side < 4; ++side) {
    const int here = std::min((more + 3 - side) / 4, 20);
    for (int i = 1; i <= here; ++i) {
      const int x = left + (right - 2 * inset) * i / (here + 1), y = top + (bottom - 2 * inset) * i / (here + 1);
      sketch.bars.push_back(
          {side < 2 ? platform::Point{x, side ? bottom - inset : top} : platform::Point{side == 2 ? left : right - inset, y}, diameter});
    }
  }
}

Sketch DrawColumn(const SectionImage& section, int) {
  const R& column = section.As<R>();
  const int width = column.sizeX, depth = column.sizeY;
  Sketch sketch;
  if (width <= 0 || depth <= 0) return sketch;
  const BarWord &first = column.mainBars[0][0], &second = column.mainBars[0][2];
  if (column.shape == ColumnShape::Circle) {
    sketch.concrete.push_back(RoundOutline(width, 0, 48));
    platform::Outline hoop = RoundOutline(width, kCover, 48);
    hoop.push_back(hoop.front());
    if (column.hoops[0].bars) sketch.rods.push_back(hoop);
    for (const platform::Point& at : RoundOutline(width, 2 * kCover, std::min(first.bars.Count(), 60)))
      sketch.bars.push_back({at, first.bars.Diameter()});
  } else {
    if (column.shape == ColumnShape::Rectangle)
      sketch.AddBox(0, 0, width, depth);
    else
      sketch.concrete.push_back(CutOutline(column));
    if (column.hoops[0].bars) sketch.AddHoop(kCover, kCover, width - kCover, depth - kCover);
    AddRing(sketch, first, kCover + 25, width, depth);
    AddRing(sketch, second, kCover + 75, width, depth);
    AddRing(sketch, column.mainBars[1][0], std::min(width, depth) / 3, width, depth);
    sketch.measures.push_back({.from = 0, .to = depth, .upright = true});
  }
  sketch.measures.push_back({.from = 0, .to = width});
  return sketch;
}

std::vector<int> Taken(const SectionImage& section) {
  const R& column = section.As<R>();
  return {IsRound(section), column.sizeX, column.sizeY != 0 ? column.sizeY : column.sizeX};
}

}  // namespace

const Form kColumnForm = {kRows,       kDetails,
                          Taken,       [](SectionImage& section, int tallyGroup) { section.As<R>().tallyGroup = tallyGroup; },
                          FollowEntry, DrawColumn};
