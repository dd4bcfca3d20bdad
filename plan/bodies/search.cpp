#include "plan/bodies/search.h"

#include "plan/bodies/bodies.h"
#include "plan/bodies/slab_shape.h"
#include "plan/bodies/supports.h"

namespace plan {
namespace {

template <class Row, class Test>
int FirstNumber(const MemberTable<Row>& table, Test test) {  // slot + 1, 0: none
  const auto found = std::ranges::find_if(table.Used(), [&](const Row& row) { return SectionWord(row) != 0 && test(row); });
  return found == table.Used().end() ? 0 : table.SlotOf(*found) + 1;
}

bool AxisEndIn(Box area, Segment axis) { return Holds(area, axis.a) || Holds(area, axis.b); }

Hit PieceOf(const Beam& beam, int number, Segment line) {
  const Outline outline = OutlineOf(beam);
  if (!outline.straight) return {number};
  const AxisFrame frame(outline.axis);
  const Mm a = frame.To(line.a).x, b = frame.To(line.b).x;
  const Mm from = std::max(std::min(a, b), outline.body.low.x), to = std::min(std::max(a, b), outline.body.high.x);
  const bool atStart = from - outline.body.low.x <= kPlanUnit, atEnd = outline.body.high.x - to <= kPlanUnit;
  if (atStart && atEnd) return {number};
  return {number, atStart || atEnd ? to - from : from - to, atStart};
}

// Do they share a part of their length? A body may reach round a corner.
bool ShareLength(Segment axis, Segment line) {
  const AxisFrame frame(axis);
  const Mm a = frame.To(line.a).x, b = frame.To(line.b).x;
  return std::min(std::max(a, b), frame.To(axis.b).x) - std::max(std::min(a, b), frame.To(axis.a).x) > takeoff::kJointMargin;
}

template <class Row, class Body>
std::vector<int> OnLine(const MemberTable<Row>& members, Segment line, MemberShape shape, Body body) {  // no body: it does not count
  line = AsStored(shape == MemberShape::Arc ? line : OrderSegmentEnds(line));
  std::vector<int> slots;
  for (int slot = members.used - 1; slot >= 0; --slot) {
    const Row& member = members[slot];
    if (ShapeOf(member) != shape) continue;
    const std::optional<Outline> outline = body(member);
    if (!outline || outline->cls != ClassifySegment(line)) continue;
    const bool along = outline->axis == line || (shape != MemberShape::Arc && ShareLength(outline->axis, line) &&
                                                 LineCrossesOutline(outline->quad, line).kind == Crossing::AlongMember);
    if (along) slots.push_back(slot);
  }
  return slots;
}

}  // namespace

// ---- at the picked points

int HitTestMember(const PlanState& state) {
  if (state.currentKind == MemberKind::Column) return FindColumnAtPoint(state);
  return state.currentKind == MemberKind::IsolatedFooting ? FindIsolatedFootingAtPoint(state) : 0;
}

int FindColumnAtPoint(const PlanState& state) {
  const auto find = [&](bool inclined) {
    return FirstNumber(state.now.columns, [&](const Column& column) {
      const bool onePoint = column.referenceX == column.topX && column.referenceY == column.topY;
      return (inclined ? column.inclined == 1 : onePoint) && Holds(BoxOf(column), state.picked.at[0]);
    });
  };
  const int upright = state.pickMode == PickMode::Column ? find(false) : 0;
  return upright != 0 ? upright : find(true);
}

int FindSlab(const PlanState& state, PickMode way) {
  const std::vector<int> slots = SlabsByPoints(state, state.picked.at, ShapeOf(way), state.currentLevel);
  return slots.empty() ? 0 : slots.back() + 1;
}

int FindIsolatedFootingAtPoint(const PlanState& state) {
  return FirstNumber(state.now.isolatedFootings, [&](const IsolatedFooting& footing) { return Holds(BoxOf(footing), state.picked.at[0]); });
}

std::vector<int> SlabsByPoints(const PlanState& state, std::span<const Point, 4> points, MemberShape shape, Mm level) {
  const auto find = [&](auto atLevel) {
    std::vector<int> slots;
    for (int slot = state.now.slabs.used - 1; slot >= 0; --slot) {
      const Slab& slab = state.now.slabs[slot];
      if (atLevel(slab) && SlabPicked(slab, points, shape)) slots.push_back(slot);
    }
    return slots;
  };
  const std::vector<int> here = find([&](const Slab& slab) { return std::abs(ToMm(slab.level) - level) < kPlanUnit; });
  return !here.empty() ? here : find([&](const Slab& slab) { return OnSameFloor(slab, level); });
}

std::vector<Hit> FindHits(const PlanState& state) {
  if (state.pickMode == PickMode::Region) return {};
  const MemberKind kind = state.currentKind;
  const Segment line = state.picked.FirstTwo();
  const MemberShape shape = ShapeOf(state.pickMode);
  const Mm level = kind == MemberKind::ContinuousFooting ? state.currentFootingDepth : state.currentLevel;
  std::vector<Hit> hits;
  if (kind == MemberKind::Column || kind == MemberKind::IsolatedFooting) {
    if (const int member = HitTestMember(state)) hits.push_back({member});
    return hits;
  }
  for (const int slot :
       kind == MemberKind::Slab ? SlabsByPoints(state, state.picked.at, shape, level) : MembersOnLine(state, kind, line, shape, level))
    hits.insert(hits.begin(), kind == MemberKind::Beam ? PieceOf(state.now.beams[slot], slot + 1, line) : Hit{slot + 1});
  return hits;
}

// ---- in an area

// Of an oblique member the box around it may reach into an area that it doesn't touch
static bool Touches(Box area, const Box& around, std::span<const Point> corners) {
  const MemberQuad quad = CornersOf(area);
  return Overlap(around, area) && !Shared({corners.begin(), corners.end()}, {quad.begin(), quad.end()}).empty();
}

bool InRect(const PlanState&, Box area, const Column& column) { return Overlap(BoxOf(column), area); }
bool InRect(const PlanState&, Box area, const IsolatedFooting& footing) { return Overlap(BoxOf(footing), area); }

bool InRect(const PlanState& state, Box area, const Beam& beam) {
  if (ToMm(beam.level) != state.currentLevel) return false;
  const Outline body = OutlineOf(beam);
  return body.straight ? Touches(area, body.box, body.quad) : AxisEndIn(area, body.axis);
}

bool InRect(const PlanState& state, Box area, const Slab& slab) {
  if (ToMm(slab.level) != state.currentLevel) return false;
  const std::vector<Point> corners = PickedCorners(slab);
  const Box box = BoxOf(corners);
  if (ShapeOf(slab) == MemberShape::Arc) return Holds(area, box.low) || Holds(area, box.high);
  return ShapeOf(slab) == MemberShape::Rectangle ? Overlap(box, area) : Touches(area, box, corners);
}

bool InRect(const PlanState&, Box area, const ContinuousFooting& footing) {
  const Outline base = BaseOutline(footing), body = base.Exists() ? base : StemOutline(footing);
  return Touches(area, body.box, body.quad);
}

bool InRect(const PlanState&, Box area, const Wall& wall) {
  const Outline body = OutlineOf(wall);
  const bool line = area.Width() == 0 || area.Depth() == 0;
  return line && body.straight ? Overlap(body.box, area) : AxisEndIn(area, body.axis);
}

std::vector<int> MembersInRect(const PlanState& state, MemberKind kind, Box area) {
  std::vector<int> numbers;
  const auto collect = [&](const auto& members) {
    for (const auto& member : members.Used()) {
      if (SectionWord(member) != 0 && InRect(state, area, member)) numbers.push_back(members.SlotOf(member) + 1);
    }
  };
  if (kind == MemberKind::Column) collect(state.now.columns);
  if (kind == MemberKind::Beam) collect(state.now.beams);
  if (kind == MemberKind::Slab) collect(state.now.slabs);
  if (kind == MemberKind::IsolatedFooting) collect(state.now.isolatedFootings);
  if (kind == MemberKind::ContinuousFooting) collect(state.now.continuousFootings);
  if (kind == MemberKind::Wall) collect(state.now.walls);
  return numbers;
}

// ---- along a line

std::vector<int> MembersOnLine(const PlanState& state, MemberKind kind, Segment line, MemberShape shape, Mm level) {
  const Sections& sections = state.now.sections;
  if (kind == MemberKind::Beam) {
    const auto within = [&](auto heightOf) {  // how far their tops may lie from the level
      return OnLine(state.now.beams, line, shape, [&](const Beam& beam) {
        return sections.Of(beam) && std::abs(ToMm(beam.level) - level) <= heightOf(beam) ? std::optional(OutlineOf(beam)) : std::nullopt;
      });
    };
    const std::vector<int> here = within([](const Beam&) { return 0; });
    return !here.empty() ? here : within([&](const Beam& beam) { return SizesOf(sections, beam).depth / 2; });  // a new one would meet it
  }
  if (kind == MemberKind::Wall)
    return OnLine(state.now.walls, line, shape, [](const Wall& wall) { return std::optional(OutlineOf(wall)); });
  if (kind != MemberKind::ContinuousFooting) return {};
  return OnLine(state.now.continuousFootings, line, shape, [&](const ContinuousFooting& footing) -> std::optional<Outline> {
    const auto* section = sections.Of(footing);
    const FootingSides sides = section ? FootingSideCase(*section) : kNeither;
    const LevelBand band = section ? FootingLevels(ToMm(footing.level), *section) : LevelBand{};
    if (sides == kNeither || std::abs(ToMm(footing.level) - level) > (band.top - band.bottom) / 2) return {};
    return sides == kBaseOnly ? BaseOutline(footing) : StemOutline(footing);
  });
}

std::pair<int, int> MemberSpanOnLine(const PlanState& state, MemberKind kind, Segment line, MemberShape shape, Mm level) {
  const std::vector<int> slots = MembersOnLine(state, kind, line, shape, level);
  if (slots.empty()) return {-1, -1};
  const auto axis = [&](int slot) {
    return LineOf(kind == MemberKind::Beam ? state.now.beams[slot].axis : state.now.continuousFootings[slot].axis);
  };
  const Segment ordered = shape == MemberShape::Arc ? line : OrderSegmentEnds(line);
  const auto same = std::find_if(slots.rbegin(), slots.rend(), [&](int slot) { return axis(slot) == ordered; });
  if (same != slots.rend()) return {*same, *same};
  const auto before = [&](Point a, Point b) { return ordered.a.x == ordered.b.x ? a.y < b.y : a.x < b.x; };
  const auto first = std::min_element(slots.rbegin(), slots.rend(), [&](int a, int b) { return before(axis(a).a, axis(b).a); });
  const auto last = std::max_element(slots.rbegin(), slots.rend(), [&](int a, int b) { return before(axis(a).b, axis(b).b); });
  return {*first, *last};
}

}  // namespace plan
