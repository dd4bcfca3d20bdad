#include "plan/drawing/elevation.h"

#include <cmath>

#include "common/core/number.h"
#include "plan/engine/bodies.h"
#include "plan/engine/column_height.h"
#include "plan/engine/wall_record.h"

namespace plan {
namespace {

constexpr int kLeft = 64, kRight = 935, kBaseline = 230, kLongest = 871, kHighest = 218;
constexpr platform::Colour kWhite{255, 255, 255}, kYellow{255, 255, 0}, kGrey{191, 191, 191}, kJointGrey{128, 128, 128}, kCyan{0, 255, 255},
    kGreen{0, 255, 0}, kDarkGrey{64, 64, 64};
constexpr platform::Font kSmall{platform::Face::Gothic, 12, 6}, kGridFont{platform::Face::Gothic, 13, 6};

int Width(std::string_view text) { return static_cast<int>(text.size()) * kSmall.width; }

// The rectangles of which an opening consists, from its left bottom corner; the first runs its full height
std::vector<Box> PartsOf(const OpeningItem& item) {
  const Mm w = item.width[0], h = item.height[0], w2 = item.width[1], h2 = item.height[1], w3 = item.width[2], h3 = item.height[2];
  switch (item.shape) {
    case 3: return {{{0, 0}, {w2, h}}, {{w2, h - h2}, {w, h}}};
    case 4: return {{{w - w2, 0}, {w, h}}, {{0, h - h2}, {w - w2, h}}};
    case 5: return {{{w2, 0}, {w - w3, h}}, {{0, h - h2}, {w2, h}}, {{w - w3, h - h3}, {w, h}}};
    default: return {{{0, 0}, {w, h}}};
  }
}

std::vector<Point> OutlineOf(const OpeningItem& item) {
  const Mm w = item.width[0], h = item.height[0], w2 = item.width[1], h2 = item.height[1], w3 = item.width[2], h3 = item.height[2];
  switch (item.shape) {
    case 3: return {{0, 0}, {0, h}, {w, h}, {w, h - h2}, {w2, h - h2}, {w2, 0}};
    case 4: return {{w - w2, 0}, {w - w2, h - h2}, {0, h - h2}, {0, h}, {w, h}, {w, 0}};
    case 5: return {{w2, 0}, {w2, h - h2}, {0, h - h2}, {0, h}, {w, h}, {w, h - h3}, {w - w3, h - h3}, {w - w3, 0}};
    default: return {{0, 0}, {0, h}, {w, h}, {w, 0}};
  }
}

std::string BeamLabel(const Beam& beam, std::string_view name, Mm depth) {
  const int above = beam.buildoutThickness[1], below = beam.buildoutThickness[3];
  std::string label = std::string(name) + Format("(D=%d", depth);
  if (above != 0 || below != 0) label += Format("+%d", above);
  if (below != 0) label += Format("+%d", below);
  return label + ")";
}

}  // namespace

std::optional<OpeningItem> OpeningOf(const PlanState& state, const WallEditRecord& wall, int opening) {
  const WallOpening& stored = wall.opening[static_cast<std::size_t>(opening)];
  OpeningItem item;
  item.mirrored = stored.fitting < 0;
  item.fitting = std::abs(stored.fitting);
  item.width[0] = stored.width;
  item.height[0] = stored.height;
  item.x = stored.x;
  item.y = stored.y;
  if (item.width[0] == 0 || item.height[0] == 0) return {};
  const int registered = std::min(state.keyPlan.nextSection[8] - 1, 300);
  if (item.fitting > registered) item.fitting = 0;
  if (item.fitting != 0) item.shape = state.fittings.shape[item.fitting - 1];
  if (item.shape < 1 || item.shape > 5) return {};
  for (int part = 1; part < std::max(item.shape - 2, item.shape > 2 ? 2 : 0); ++part) {
    const int row = item.fitting + part;
    if (row > registered) return {};
    item.width[part] = state.fittings.width[row - 1];
    item.height[part] = state.fittings.height[row - 1];
  }
  item.spaceRight = wall.length - item.width[0] - item.x;
  item.spaceAbove = wall.height - item.height[0] - item.y;
  return item;
}

Point NudgeOpening(OpeningItem& item, Nudge way, Mm most, bool mirroredLine) {
  if (way == Nudge::Up || way == Nudge::Down) {
    const Mm up = way == Nudge::Up ? std::min(most, item.spaceAbove) : -std::min(most, item.y);
    item.y += up;
    item.spaceAbove -= up;
    return {0, up};
  }
  const Mm back = item.mirrored ? item.width[0] : 0;  // it lies before its offset
  const bool along = (way == Nudge::Right) != mirroredLine;
  const Mm by = along ? std::min(most, item.spaceRight + back) : -std::min(most, item.x - back);
  item.x += by;
  item.spaceRight -= by;
  return {by, 0};
}

ElevationDrawing::ElevationDrawing(platform::Canvas& canvas, const PlanState& state)
    : canvas_(canvas), state_(state), section_(state.section) {
  const double length = section_.end - section_.start, height = section_.topLevel;
  if (length > 0) scale_ = height / length > 1.0 * kHighest / kLongest ? kHighest / height : kLongest / length;
}

int ElevationDrawing::Pixels(double length) const { return static_cast<int>(std::floor(length * scale_ + 1e-9)); }
int ElevationDrawing::X(Mm along) const {
  return section_.direction < 0 ? kRight - Pixels(along - section_.start) : kLeft + Pixels(along - section_.start);
}
int ElevationDrawing::Y(Mm height) const { return kBaseline - Pixels(height); }

void ElevationDrawing::Frame(int x1, int y1, int x2, int y2) {
  const platform::Point corners[]{{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}};
  canvas_.Polygon(corners);
}

void ElevationDrawing::Hatched(int x1, int y1, int x2, int y2, platform::Colour colour) {
  canvas_.SetBrush({platform::Brush::Hatch, colour});
  canvas_.Fill(platform::Rect{std::min(x1, x2), std::min(y1, y2), std::max(x1, x2) + 1, std::max(y1, y2) + 1});
  canvas_.SetBrush({platform::Brush::None, {}});
}

void ElevationDrawing::Draw() {
  canvas_.SetTextGround({});
  canvas_.SetBrush({platform::Brush::None, {}});
  for (std::size_t i = 0; i < section_.breaks.size(); ++i) {
    const LineSection::Break& at = section_.breaks[i];
    if (at.code == LineSection::Column) DrawColumn(at, section_.StartOf(i));
    if (at.code == LineSection::WallAlong || at.code == LineSection::WallBeyond || at.code == LineSection::WallAcross) {
      DrawWall(at, section_.StartOf(i));
    }
  }
  for (const LineSection::Item& item : section_.items) DrawItem(item);
  canvas_.SetPen({platform::Pen::DashDotDot, 1, kCyan});
  for (const Mm floor : {section_.floorLevel, section_.upperFloorLevel}) canvas_.Line({kLeft, Y(floor)}, {kRight, Y(floor)});
  DrawGridMarks();
  DrawPanels();
}

void ElevationDrawing::DrawColumn(const LineSection::Break& at, Mm from) {
  const int slot = at.member - 1, x1 = X(from), x2 = X(at.at);
  const Mm hanging = HangingColumnFoot(state_, slot);
  const int bottom = std::min(hanging == 0 ? kBaseline + 5 : kBaseline, kBaseline + 5);
  const int top = std::max(hanging == 0 ? Y(section_.topLevel) - 5 : Y(section_.topLevel + hanging), 7);
  canvas_.SetPen({platform::Pen::Solid, 1, kWhite});
  canvas_.Line({x1, bottom}, {x1, top});
  canvas_.Line({x2, bottom}, {x2, top});
  const auto* section = state_.now.sections.Of(state_.now.columns[slot]);
  const std::string_view name = section ? section->name.view() : std::string_view();
  if (Width(name) >= std::abs(x2 - x1)) return;
  canvas_.SetFont(kSmall);
  canvas_.SetTextColour(kGreen);
  canvas_.Text({std::min(x1, x2) + 1, top + (bottom - top) / 6}, name);
}

void ElevationDrawing::DrawWall(const LineSection::Break& at, Mm from) {
  WallEditRecord wall{};
  if (!LoadWallEdit(state_.now, at.member, wall)) return;
  const bool across = at.code == LineSection::WallAcross;
  wall.frameStart = from;
  wall.frameEnd = across ? at.at : from + wall.length;
  wall.frameTop = wall.topLevel + section_.upperFloorLevel;
  wall.frameBottom = wall.frameTop - wall.height;
  auto [x1, x2] = std::minmax({X(wall.frameStart), X(wall.frameEnd)});
  int top = Y(wall.frameTop), bottom = Y(wall.frameBottom);
  if (!across) ++x1, --x2, ++top, --bottom;  // inside the outlines of its neighbours
  canvas_.SetPen({platform::Pen::Solid, 1, kYellow});
  Frame(x1, top, x2, bottom);
  if (across) return Hatched(x1, top, x2, bottom, kYellow);

  if (wall.block) DrawBond(x1, top, x2, bottom);
  if (at.member != section_.currentWall) {
    canvas_.SetClip(platform::Rect{x1, top, x2 + 1, bottom + 1});
    for (int n = 0; n < wall.OpeningRows(); ++n) {
      if (const auto item = OpeningOf(state_, wall, n)) DrawOpening(wall, *item);
    }
    canvas_.SetClip({});
  }
  canvas_.SetFont(kSmall);
  canvas_.SetTextColour(kWhite);
  const std::string name(state_.now.sections.Of(state_.now.walls[at.member - 1])->name.view());
  canvas_.Text({x1 + 2, top}, section_.shape == kArc ? name + Format(" (弧の高さ=%d)", section_.arcRise) : name);
}

void ElevationDrawing::DrawBond(int x1, int top, int x2, int bottom) {  // blocks of 400 x 200
  const int block = std::max(Pixels(400), 2), course = std::max(Pixels(200), 2);
  canvas_.SetPen({platform::Pen::Solid, 1, kJointGrey});
  bool shifted = false;
  for (int y = bottom; y > top; y -= course, shifted = !shifted) {
    canvas_.Line({x1, y}, {x2, y});
    for (int x = x1 + (shifted ? block / 2 : block); x < x2; x += block) canvas_.Line({x, y}, {x, std::max(y - course, top)});
  }
}

void ElevationDrawing::DrawOpening(const WallEditRecord& wall, const OpeningItem& item, bool highlighted) {
  const int direction = (section_.direction < 0) != item.mirrored ? -1 : 1;
  const int x0 = X(item.x + wall.frameStart), y0 = Y(item.y + wall.frameBottom);
  const auto x = [&](Mm v) { return x0 + direction * Pixels(v); };
  const auto y = [&](Mm v) { return y0 - Pixels(v); };
  const platform::Colour colour = highlighted ? kWhite : kYellow;
  const std::vector<Box> parts = PartsOf(item);
  const Box& main = parts.front();
  canvas_.SetPen({platform::Pen::Solid, 1, colour});
  canvas_.SetBrush({highlighted ? platform::Brush::None : platform::Brush::Solid, kDarkGrey});
  if (item.shape == 2) {
    const auto [left, right] = std::minmax({x(0), x(item.width[0])});
    canvas_.Ellipse({left, y(item.height[0]), right + 1, y0 + 1});
    canvas_.SetBrush({platform::Brush::None, {}});
  } else {
    std::vector<platform::Point> corners;
    for (const Point corner : OutlineOf(item)) corners.push_back({x(corner.x), y(corner.y)});
    canvas_.Polygon(corners);
    canvas_.SetBrush({platform::Brush::None, {}});
    canvas_.SetPen({platform::Pen::DashDotDot, 1, colour});
    canvas_.Line({x(main.low.x), y(main.low.y)}, {x(main.high.x), y(main.high.y)});
    canvas_.Line({x(main.low.x), y(main.high.y)}, {x(main.high.x), y(main.low.y)});
  }
  canvas_.SetPen({platform::Pen::Solid, 1, colour});
  if (wall.block) {  // lintel and jambs
    const Mm beyond = wall.lintelOverhang + wall.jambWidth, depth = wall.lintelDepth == 1 ? item.spaceAbove : wall.lintelDepth;
    Frame(x(-beyond), y(item.height[0]), x(item.width[0] + beyond), y(item.height[0] + depth));
    for (const Box& box : parts) {
      if (box.low.x == 0 || &box == &main) Frame(x(box.low.x - wall.jambWidth), y(box.low.y), x(box.low.x), y(box.high.y));
      if (box.high.x == item.width[0] || &box == &main) Frame(x(box.high.x), y(box.low.y), x(box.high.x + wall.jambWidth), y(box.high.y));
    }
  }
  if (item.fitting == 0) return;
  const std::string name(state_.fittings.name[item.fitting - 1].view());
  if (Width(name) >= Pixels(item.width[0])) return;
  canvas_.SetFont(kSmall);
  canvas_.SetTextColour(colour);
  canvas_.Text({std::min(x(0), x(item.width[0])) + 2, y(item.height[0])}, name);
}

void ElevationDrawing::DrawItem(const LineSection::Item& item) {
  using Item = LineSection::Item;
  const Mm floor = section_.floorLevel, ceiling = section_.upperFloorLevel;
  switch (item.kind) {
    case Item::Beam: return DrawBeam(state_.now, item, ceiling);
    case Item::LowerBeam: return DrawBeam(state_.below, item, floor);
    case Item::Slab: return DrawSlab(state_.now, item, ceiling);
    case Item::LowerSlab: return DrawSlab(state_.below, item, floor);
    case Item::LowerFooting: return;
  }
}

void ElevationDrawing::DrawBeam(const StoreyTables& storey, const LineSection::Item& item, Mm floor) {
  const Beam& beam = storey.beams[item.slot];
  const Mm depth = SizesOf(storey.sections, beam).depth;
  const LevelBand levels = BeamLevels(beam, depth);
  const int x1 = X(item.entry), x2 = X(item.exit), top = Y(levels.top + floor), bottom = Y(levels.bottom + floor);
  canvas_.SetPen({platform::Pen::Solid, 1, kWhite});
  Frame(x1, top, x2, bottom);
  if (item.across) return Hatched(x1, top, x2, bottom, kGrey);
  canvas_.SetFont(kSmall);
  canvas_.SetTextColour(kGreen);
  const auto* section = storey.sections.Of(beam);
  canvas_.Text({std::min(x1, x2) + 2, top}, BeamLabel(beam, section ? section->name.view() : "", depth));
}

void ElevationDrawing::DrawSlab(const StoreyTables& storey, const LineSection::Item& item, Mm floor) {
  const Slab& slab = storey.slabs[item.slot];
  const auto* section = storey.sections.Of(slab);
  const Mm level = ToMm(slab.level) + floor;
  const int x1 = X(item.entry), x2 = X(item.exit), top = Y(level), bottom = Y(level - (section ? Mm{section->thickness} : 0));
  canvas_.SetPen({platform::Pen::Solid, 1, kWhite});
  Frame(x1, top, x2, bottom);
  Hatched(x1, top, x2, bottom, kGrey);
}

// The grid lines that the line meets, each with its name; on a diagonal line those of y stand a little lower
void ElevationDrawing::DrawGridMarks() {
  const Segment line = section_.line;
  const double length = SegmentLength(line);
  const int low = Y(section_.floorLevel) + 40, high = Y(section_.upperFloorLevel) - 10;
  canvas_.SetPen({platform::Pen::DashDotDot, 1, kCyan});
  canvas_.SetFont(kGridFont);
  canvas_.SetTextColour(kCyan);
  const auto marks = [&](const GridAxis& axis, Mm Point::*along, int lower) {
    const Mm extent = line.b.*along - line.a.*along;
    if (extent == 0) return;
    for (int grid = 0; grid <= axis.spans; ++grid) {
      const double part = 1.0 * (ToMm(axis.line[grid]) - line.a.*along) / extent;
      if (IsOblique(section_.orientation) && (part < 0 || part > 1)) continue;
      const int x = X(section_.start + static_cast<Mm>(part * length));
      canvas_.Line({x, low}, {x, high});
      canvas_.Text({x + 2, low + lower}, axis.name[grid].view());
    }
  };
  const KeyPlan& building = state_.keyPlan;
  marks(building.x, &Point::x, 0);
  marks(building.y, &Point::y, IsOblique(section_.orientation) ? 20 : 0);
  if (IsOblique(section_.orientation)) return;

  // Between which grid lines it runs
  const bool upright = section_.orientation == LineClass::Vertical;
  const GridAxis& axis = upright ? building.x : building.y;
  const Mm at = upright ? line.a.x : line.a.y;
  std::string before = "  ", after = "  ";
  for (int grid = axis.spans; grid >= 0; --grid) {
    if (ToMm(axis.line[grid]) >= at) after = axis.name[grid].view();
  }
  for (int grid = 0; grid <= axis.spans; ++grid) {
    if (ToMm(axis.line[grid]) <= at) before = axis.name[grid].view();
  }
  canvas_.Text({50, upright ? 270 : 290}, before + "-" + after);
}

void ElevationDrawing::DrawPanels(std::size_t selected) {
  constexpr platform::Colour kFree{0, 0, 255}, kSelected{64, 255, 0}, kExisting{255, 0, 0};
  constexpr int kTop = 314, kBottom = 326, kTick = 4;
  canvas_.SetFont(kSmall);
  canvas_.SetTextColour(kYellow);
  std::size_t number = 0;
  for (const LineSection::Panel& panel : section_.panels) {
    if (++number != selected && selected != 0) continue;
    const auto [left, right] = std::minmax({X(section_.StartOf(panel.end)), X(section_.breaks[panel.end].at)});
    const bool existing = section_.breaks[panel.end].code == LineSection::WallAlong;
    canvas_.SetPen({platform::Pen::Solid, 1, kWhite});
    canvas_.SetBrush({platform::Brush::Solid, selected != 0 ? kSelected : existing ? kExisting : kFree});
    canvas_.Rectangle({left, kTop, right + 1, kBottom + 1});
    canvas_.SetBrush({platform::Brush::None, {}});
    canvas_.SetPen({platform::Pen::Solid, 2, kWhite});
    for (const int x : {left, right}) canvas_.Line({x, kTop - kTick}, {x, kBottom + kTick});
    const std::string text = Format("%d", static_cast<int>(number));
    if (right - left > Width(text)) canvas_.Text({left + (right - left - Width(text)) / 2, kTop}, text);
  }
}

}  // namespace plan
