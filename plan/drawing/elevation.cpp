#include "plan/drawing/elevation.h"

#include <cmath>

#include "common/core/number.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/column_height.h"
#include "plan/walls/wall_record.h"

namespace plan {
namespace {

constexpr int kLeft = 64, kRight = 935, kBaseline = 230, kLongest = 871, kHighest = 218;
constexpr int kUpperRow = 270, kLowerRow = 290;  // of names under the drawing
using platform::Brush, platform::Colour, platform::Pen;
constexpr Colour kWhite{255, 255, 255}, kYellow{255, 255, 0}, kLightGrey{191, 191, 191}, kGrey{128, 128, 128}, kCyan{0, 255, 255},
    kGreen{0, 255, 0}, kDarkGrey{64, 64, 64}, kBlack;
constexpr platform::Font kSmall{platform::Face::Gothic, 12, 6}, kGridFont{platform::Face::Gothic, 13, 6};
constexpr Brush kHollow{Brush::None, {}};

int Width(std::string_view text) { return static_cast<int>(text.size()) * kSmall.width; }

// The part of an opening that runs its full height, from the opening's left bottom corner
Box FullPartOf(const OpeningItem& item) {
  const Mm w = item.width[0], h = item.height[0], w2 = item.width[1], w3 = item.width[2];
  switch (item.shape) {
    case OpeningShape::TallStart: return {{0, 0}, {w2, h}};
    case OpeningShape::TallEnd: return {{w - w2, 0}, {w, h}};
    case OpeningShape::TallMiddle: return {{w2, 0}, {w - w3, h}};
    default: return {{0, 0}, {w, h}};
  }
}

std::vector<Point> OutlineOf(const OpeningItem& item) {
  const Mm w = item.width[0], h = item.height[0], w2 = item.width[1], h2 = item.height[1], w3 = item.width[2], h3 = item.height[2];
  switch (item.shape) {
    case OpeningShape::TallStart: return {{0, 0}, {0, h}, {w, h}, {w, h - h2}, {w2, h - h2}, {w2, 0}};
    case OpeningShape::TallEnd: return {{w - w2, 0}, {w - w2, h - h2}, {0, h - h2}, {0, h}, {w, h}, {w, 0}};
    case OpeningShape::TallMiddle: return {{w2, 0}, {w2, h - h2}, {0, h - h2}, {0, h}, {w, h}, {w, h - h3}, {w - w3, h - h3}, {w - w3, 0}};
    default: return {{0, 0}, {0, h}, {w, h}, {w, 0}};
  }
}

// In a block wall: the lintel, and a jamb outside each upright edge of the opening
std::vector<Box> BlocksAround(const WallEditRecord& wall, const OpeningItem& item) {
  const Mm beyond = wall.lintelOverhang + wall.jambWidth, depth = wall.lintelDepth == 1 ? item.spaceAbove : wall.lintelDepth;
  std::vector<Box> blocks{{{-beyond, item.height[0]}, {item.width[0] + beyond, item.height[0] + depth}}};
  const std::vector<Point> outline = OutlineOf(item);  // clockwise
  for (std::size_t i = 1; i < outline.size(); ++i) {
    const Point from = outline[i - 1], to = outline[i];
    if (from.x != to.x || from.y == to.y) continue;
    blocks.push_back(BoxBetween(from, {to.x + (from.y < to.y ? -wall.jambWidth : wall.jambWidth), to.y}));
  }
  return blocks;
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
  const int registered = std::min<int>(RegisteredFittings(state.keyPlan), std::ssize(state.fittings.name));
  if (item.fitting > registered) item.fitting = 0;
  if (item.fitting != 0) item.shape = state.fittings.shape[item.fitting - 1];
  if (item.shape < OpeningShape::Rectangle || item.shape > OpeningShape::TallMiddle) return {};
  const int parts = item.shape == OpeningShape::TallMiddle ? 3 : item.shape >= OpeningShape::TallStart ? 2 : 1;
  for (int part = 1; part < parts; ++part) {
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

struct ElevationDrawing::Look {
  Pen frame, wall, guide, bond;  // frame: columns, beams and slabs; guide: floors and grid lines
  Colour frameHatch, wallHatch, openingGround;
  Colour frameName, wallName, fittingName, gridName;
};
// clang-format off
const ElevationDrawing::Look ElevationDrawing::kOnScreen = {
    {Pen::Solid, 1, kWhite}, {Pen::Solid, 1, kYellow}, {Pen::DashDotDot, 1, kCyan}, {Pen::Solid, 1, kGrey},
    kLightGrey, kYellow, kDarkGrey,
    kGreen, kWhite, kYellow, kCyan};
const ElevationDrawing::Look ElevationDrawing::kOnPaper = {
    {Pen::Solid, 2, kDarkGrey}, {Pen::Solid, 2, kDarkGrey}, {Pen::DashDotDot, 1, kDarkGrey}, {Pen::Solid, 1, kLightGrey},
    kGrey, kGrey, kWhite,
    kBlack, kBlack, kBlack, kBlack};
// clang-format on

ElevationDrawing::ElevationDrawing(platform::Canvas& canvas, const PlanState& state) : ElevationDrawing(canvas, state, {}, kOnScreen) {}

ElevationDrawing::ElevationDrawing(platform::Canvas& canvas, const PlanState& state, Sheet sheet)
    : ElevationDrawing(canvas, state, sheet, kOnPaper) {}

ElevationDrawing::ElevationDrawing(platform::Canvas& canvas, const PlanState& state, Sheet sheet, const Look& look)
    : canvas_(canvas), state_(state), section_(state.section), sheet_(sheet), look_(look) {
  const double length = section_.end - section_.start, height = section_.topLevel;
  if (length > 0) scale_ = height / length > 1.0 * kHighest / kLongest ? kHighest / height : kLongest / length;
}

bool ElevationDrawing::OnPaper() const { return &look_ == &kOnPaper; }

int ElevationDrawing::Pixels(double length) const { return static_cast<int>(std::floor(length * scale_ + 1e-9)); }
int ElevationDrawing::X(Mm along) const {
  return section_.direction < 0 ? kRight - Pixels(along - section_.start) : kLeft + Pixels(along - section_.start);
}
int ElevationDrawing::Y(Mm height) const { return kBaseline - Pixels(height); }

platform::Point ElevationDrawing::At(int x, int y) const {
  return {static_cast<int>(x * sheet_.scale + sheet_.margin), static_cast<int>(y * sheet_.scale + sheet_.margin)};
}

platform::Rect ElevationDrawing::Between(int x1, int y1, int x2, int y2) const {
  const platform::Point first = At(std::min(x1, x2), std::min(y1, y2)), last = At(std::max(x1, x2), std::max(y1, y2));
  return {first.x, first.y, last.x + 1, last.y + 1};
}

// On paper a name may reach beyond its member: there is nothing to point at instead
bool ElevationDrawing::Fits(std::string_view name, int pixels) const { return Width(name) < std::abs(pixels) * sheet_.scale; }

void ElevationDrawing::Frame(int x1, int y1, int x2, int y2) {
  const platform::Point corners[]{At(x1, y1), At(x2, y1), At(x2, y2), At(x1, y2)};
  canvas_.Polygon(corners);
}

void ElevationDrawing::Hatched(int x1, int y1, int x2, int y2, Colour colour) {
  canvas_.SetBrush({Brush::Hatch, colour});
  canvas_.Fill(Between(x1, y1, x2, y2));
  canvas_.SetBrush(kHollow);
}

void ElevationDrawing::Label(int x, int y, std::string_view text, Colour colour) {
  canvas_.SetFont({platform::Face::Gothic, 2 * sheet_.cell, sheet_.cell});
  canvas_.SetTextColour(colour);
  canvas_.Text(At(x, y), text);
}

void ElevationDrawing::Draw() {
  canvas_.SetTextGround({});
  canvas_.SetBrush(kHollow);
  for (std::size_t i = 0; i < section_.breaks.size(); ++i) {
    if (section_.breaks[i].code == LineSection::Column) DrawColumn(section_.breaks[i], section_.StartOf(i));
  }
  cuts_.clear();
  for (const Crossing kind : {Crossing::AcrossFace, Crossing::AlongMember}) {
    for (const Wall& wall : state_.now.walls.Used()) DrawWall(wall, kind);
  }
  for (const LineSection::Item& item : section_.items) DrawItem(item);
  canvas_.SetPen(look_.guide);
  for (const Mm floor : {section_.floorLevel, section_.upperFloorLevel}) Line(kLeft, Y(floor), kRight, Y(floor));
  DrawGridMarks();
  if (!OnPaper()) DrawPanels();
}

void ElevationDrawing::DrawColumn(const LineSection::Break& at, Mm from) {
  const int slot = at.member - 1, x1 = X(from), x2 = X(at.at);
  const Mm hanging = HangingColumnFoot(state_, slot);
  const int bottom = hanging == 0 ? kBaseline + 5 : kBaseline;
  const int top = std::max(hanging == 0 ? Y(section_.topLevel) - 5 : Y(section_.topLevel + hanging), 7);
  canvas_.SetPen(look_.frame);
  Line(x1, bottom, x1, top);
  Line(x2, bottom, x2, top);
  const auto* section = state_.now.sections.Of(state_.now.columns[slot]);
  const std::string_view name = section ? section->name.view() : std::string_view();
  if (Fits(name, x2 - x1)) Label(std::min(x1, x2) + 1, top + (bottom - top) / 6, name, look_.frameName);
}

// Where it stands itself, whatever divides the line there: walls may stand above each other, or reach into one that crosses them
std::optional<Segment> ElevationDrawing::ReachOf(const Wall& wall, Crossing kind) const {
  if (ShapeOf(wall) != section_.shape) return {};
  if (section_.shape == MemberShape::Arc) {
    if (kind != Crossing::AlongMember || LineOf(wall.axis) != section_.line) return {};
    return Segment{{section_.start, 0}, {section_.end, 0}};
  }
  const LineCrossing crossing = LineCrossesOutline(plan::OutlineOf(wall).quad, section_.line);
  if (crossing.kind != kind) return {};
  const Segment reach = ToFrame(AxisFrame(section_.line), crossing.chord);
  const Mm shared = std::min(reach.b.x, section_.end) - std::max(reach.a.x, section_.start);
  if (kind == Crossing::AlongMember && crossing.partial && IsOnlyOverhang(shared, reach.b.x - reach.a.x)) return {};  // of the next bay
  return reach;
}

void ElevationDrawing::DrawWall(const Wall& stored, Crossing kind) {
  const std::optional<Segment> reach = ReachOf(stored, kind);
  const int number = state_.now.walls.SlotOf(stored) + 1;
  const bool across = kind == Crossing::AcrossFace;
  WallEditRecord wall{};
  if (!reach || !LoadWallEdit(state_.now, number, wall)) return;
  wall.frameStart = reach->a.x;
  wall.frameEnd = reach->b.x;
  wall.frameTop = wall.topLevel + section_.upperFloorLevel;
  wall.frameBottom = wall.frameTop - wall.height;
  auto [x1, x2] = std::minmax({X(wall.frameStart), X(wall.frameEnd)});
  int top = Y(wall.frameTop), bottom = Y(wall.frameBottom);
  if (!across) ++x1, --x2, ++top, --bottom;  // inside the outlines of its neighbours
  canvas_.SetPen(look_.wall);
  Frame(x1, top, x2, bottom);
  if (across) Hatched(x1, top, x2, bottom, look_.wallHatch), cuts_.push_back({x1, x2});
  if (wall.block) DrawBond(x1, top, x2, bottom);
  if (across) return;

  if (number != section_.currentWall) {
    canvas_.SetClip(Between(x1, top, x2, bottom));
    for (int n = 0; n < wall.OpeningRows(); ++n) {
      if (const auto item = OpeningOf(state_, wall, n)) DrawOpening(wall, *item);
    }
    canvas_.SetClip({});
  }
  std::string name(state_.now.sections.Of(stored)->name.view());
  if (section_.shape == MemberShape::Arc && !OnPaper()) name += Format(" (弧の高さ=%d)", section_.arcRise);
  for (const auto& [from, to] : cuts_) {  // not on their hatching
    if (from <= x1 && x1 < to) x1 = to;
  }
  Label(x1 + 2, top, name, look_.wallName);
}

void ElevationDrawing::DrawBond(int x1, int top, int x2, int bottom) {  // blocks of 400 x 200
  const int block = std::max(Pixels(400), 2), course = std::max(Pixels(200), 2);
  canvas_.SetPen(look_.bond);
  bool shifted = false;
  for (int y = bottom; y > top; y -= course, shifted = !shifted) {
    if (y != bottom) Line(x1, y, x2, y);
    for (int x = x1 + (shifted ? block / 2 : block); x < x2; x += block) Line(x, y, x, std::max(y - course, top));
  }
}

void ElevationDrawing::DrawOpening(const WallEditRecord& wall, const OpeningItem& item, bool highlighted) {
  const int direction = (section_.direction < 0) != item.mirrored ? -1 : 1;
  const int x0 = X(item.x + wall.frameStart), y0 = Y(item.y + wall.frameBottom);
  const auto x = [&](Mm v) { return x0 + direction * Pixels(v); };
  const auto y = [&](Mm v) { return y0 - Pixels(v); };
  const Pen outline = highlighted ? Pen{Pen::Solid, 1, kWhite} : look_.wall, diagonals{Pen::DashDotDot, 1, outline.colour};
  const Brush ground{Brush::Solid, look_.openingGround};
  if (wall.block) {
    canvas_.SetPen({Pen::Solid, 1, outline.colour});
    canvas_.SetBrush(OnPaper() ? ground : kHollow);
    for (const Box& block : BlocksAround(wall, item)) Frame(x(block.low.x), y(block.low.y), x(block.high.x), y(block.high.y));
  }
  canvas_.SetPen(outline);
  canvas_.SetBrush(highlighted ? kHollow : ground);
  if (item.shape == OpeningShape::Circle) {
    canvas_.Ellipse(Between(x0, y0, x(item.width[0]), y(item.height[0])));
  } else {
    std::vector<platform::Point> corners;
    for (const Point corner : OutlineOf(item)) corners.push_back(At(x(corner.x), y(corner.y)));
    canvas_.Polygon(corners);
    const Box full = FullPartOf(item);
    canvas_.SetPen(diagonals);
    Line(x(full.low.x), y(full.low.y), x(full.high.x), y(full.high.y));
    Line(x(full.low.x), y(full.high.y), x(full.high.x), y(full.low.y));
  }
  canvas_.SetBrush(kHollow);
  if (item.fitting == 0) return;
  const std::string_view name = state_.fittings.name[item.fitting - 1].view();
  if (Fits(name, Pixels(item.width[0])))
    Label(std::min(x0, x(item.width[0])) + 2, y(item.height[0]), name, highlighted ? kWhite : look_.fittingName);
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
  canvas_.SetPen(look_.frame);
  Frame(x1, top, x2, bottom);
  if (item.across) return Hatched(x1, top, x2, bottom, look_.frameHatch);
  const auto* section = storey.sections.Of(beam);
  const std::string name(section ? section->name.view() : ""), label = BeamLabel(beam, name, depth);
  const bool tooShort = OnPaper() && static_cast<int>(std::abs(x2 - x1) * sheet_.scale) < std::ssize(label) * sheet_.cell;
  Label(std::min(x1, x2) + 2, top, tooShort ? name : label, look_.frameName);
}

void ElevationDrawing::DrawSlab(const StoreyTables& storey, const LineSection::Item& item, Mm floor) {
  const Slab& slab = storey.slabs[item.slot];
  const auto* section = storey.sections.Of(slab);
  const Mm level = ToMm(slab.level) + floor;
  const int x1 = X(item.entry), x2 = X(item.exit), top = Y(level), bottom = Y(level - (section ? Mm{section->thickness} : 0));
  canvas_.SetPen(look_.frame);
  Frame(x1, top, x2, bottom);
  Hatched(x1, top, x2, bottom, look_.frameHatch);
}

// The grid lines that the line meets, each with its name; those of y stand a little lower
void ElevationDrawing::DrawGridMarks() {
  const Segment line = section_.line;
  const double length = SegmentLength(line);
  const int low = Y(section_.floorLevel) + 40, high = Y(section_.upperFloorLevel) - 10;
  canvas_.SetPen(look_.guide);
  canvas_.SetFont(OnPaper() ? platform::Font{platform::Face::Gothic, 2 * sheet_.cell, sheet_.cell} : kGridFont);
  canvas_.SetTextColour(look_.gridName);
  const auto marks = [&](const GridAxis& axis, Mm Point::*along, int nameTop) {
    const Mm extent = line.b.*along - line.a.*along;
    if (extent == 0) return;
    for (int grid = 0; grid <= axis.spans; ++grid) {
      const double part = 1.0 * (ToMm(axis.line[grid]) - line.a.*along) / extent;
      if (IsOblique(section_.orientation) && (part < 0 || part > 1)) continue;
      const int x = X(section_.start + static_cast<Mm>(part * length));
      Line(x, low, x, high);
      canvas_.Text(At(x + 2, nameTop), axis.name[grid].view());
    }
  };
  const KeyPlan& building = state_.keyPlan;
  marks(building.x, &Point::x, low);
  marks(building.y, &Point::y, IsOblique(section_.orientation) ? low + 20 : kLowerRow);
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
  canvas_.Text(At(50, upright ? kUpperRow : kLowerRow), before + "-" + after);
}

void ElevationDrawing::DrawPanels(std::size_t selected) {
  constexpr Colour kFree{0, 0, 255}, kSelected{64, 255, 0}, kExisting{255, 0, 0};
  constexpr int kTop = 314, kBottom = 326, kTick = 4;
  canvas_.SetFont(kSmall);
  canvas_.SetTextColour(kYellow);
  std::size_t number = 0;
  for (const LineSection::Panel& panel : section_.panels) {
    if (++number != selected && selected != 0) continue;
    const auto [left, right] = std::minmax({X(section_.StartOf(panel.end)), X(section_.breaks[panel.end].at)});
    const bool existing = section_.breaks[panel.end].code == LineSection::WallAlong;
    canvas_.SetPen({Pen::Solid, 1, kWhite});
    canvas_.SetBrush({Brush::Solid, selected != 0 ? kSelected : existing ? kExisting : kFree});
    canvas_.Rectangle({left, kTop, right + 1, kBottom + 1});
    canvas_.SetBrush(kHollow);
    canvas_.SetPen({Pen::Solid, 2, kWhite});
    for (const int x : {left, right}) canvas_.Line({x, kTop - kTick}, {x, kBottom + kTick});
    const std::string text = Format("%d", static_cast<int>(number));
    if (right - left > Width(text)) canvas_.Text({left + (right - left - Width(text)) / 2, kTop}, text);
  }
}

}  // namespace plan
