#include "common/members/column_heights.h"

#include <cmath>
#include <limits>
#include <optional>

namespace takeoff {
namespace {

constexpr Mm kLeastDepth = 200;  // a shallower member frames into no column

// ---- who stands on whom

const PlacedColumn* ColumnOver(const NearbyMembers* storey, const PlacedColumn& column) {
  if (!storey || column.inclined) return nullptr;
  for (const PlacedColumn& other : storey->columns.At(column.box)) {
    if (!other.inclined && HoldsInside(column.box, ColumnCentre(other.box))) return &other;
  }
  return nullptr;
}

// ---- members at the head

struct Head {
  std::vector<const PlacedBeam*> beams;
  std::vector<const PlacedStrip*> strips;
  std::optional<Mm> Top(bool withStrips) const {
    std::optional<Mm> top;
    for (const PlacedBeam* beam : beams) top = std::max(top.value_or(beam->Top()), beam->Top());
    if (!withStrips) return top;
    for (const PlacedStrip* strip : strips) top = std::max(top.value_or(strip->top), strip->top);
    return top;
  }
};

Head MembersAt(const NearbyMembers& storey, Box column) {
  Head head;
  for (const PlacedBeam& beam : storey.beams.At(column)) {
    if (MeetsColumn(beam.outline, column)) head.beams.push_back(&beam);
  }
  for (const PlacedStrip& strip : storey.strips.At(column)) {
    if (strip.hasStem && MeetsColumn(strip.stem, column)) head.strips.push_back(&strip);
  }
  return head;
}

bool Continues(const PlacedBeam& beam, const std::vector<const PlacedBeam*>& others, bool inCantilevers) {
  for (const PlacedBeam* other : others) {
    Segment chord;
    if (other == &beam || other->outline.cls != beam.outline.cls) continue;
    if (!inCantilevers && other->sizes.arrangement == BeamArrangement::TipAndRoot) continue;
    if (!IsOblique(beam.outline.cls)) return true;
    if (LineThroughQuad(other->outline.quad, beam.outline.axis, kPlanMargin, chord) == Crossing::AlongMember) return true;
  }
  return false;
}

int EndAt(const PlacedBeam& beam, Box column, const std::vector<const PlacedBeam*>& others, bool inCantilevers) {
  switch (beam.sizes.arrangement) {
    case BeamArrangement::Uniform:
    case BeamArrangement::EndsAndCentre: return 0;
    case BeamArrangement::OuterCentreInner: return Continues(beam, others, inCantilevers) ? 2 : 0;
    case BeamArrangement::TipAndRoot: return 1;
    default: return Holds(column, beam.outline.axis.a) ? 0 : 2;
  }
}

// Beams on different levels have no common band: then that of the highest one, of equally high ones the shallowest
Mm StaggeredBand(std::span<const HeadJoint> joints) {
  const HeadJoint* highest = nullptr;
  const auto order = [](const HeadJoint& joint) { return std::pair(joint.beam->Top(), -joint.depth); };
  for (const HeadJoint& joint : joints) {
    if (joint.beam && (!highest || order(joint) > order(*highest))) highest = &joint;
  }
  return highest ? highest->beam->Top() - highest->beam->Bottom(highest->depth) : 0;
}

// Fills the joints with their band and depth; gives the level at which the column's clear height ends
Mm CollectJoints(const Head& head, Box column, bool onFooting, Mm footingTop, ColumnHeights& heights) {
  std::optional<Mm> highestBottom, lowestTop, bound;
  const auto lower = [](std::optional<Mm>& level, Mm other) { level = std::min(level.value_or(other), other); };
  const auto raise = [](std::optional<Mm>& level, Mm other) { level = std::max(level.value_or(other), other); };
  const int most = static_cast<int>(heights.joints.size());

  for (const PlacedBeam* beam : head.beams) {
    if (heights.jointCount == most) break;
    // A cantilever beyond the column makes this the inner end of the beam; the heights go by its outer one
    const Mm depth = beam->sizes.depth[static_cast<std::size_t>(EndAt(*beam, column, head.beams, false))];
    if (depth < kLeastDepth) continue;
    heights.deepestJoint = std::max(heights.deepestJoint, depth);
    HeadJoint& joint = heights.joints[static_cast<std::size_t>(heights.jointCount++)];
    if (!beam->priority) joint = {JointAt(beam->outline, column), beam, nullptr, EndAt(*beam, column, head.beams, true), depth};

    if (!onFooting && beam->family != kFoundationBeam) {
      raise(highestBottom, beam->Bottom(depth));
      lower(lowestTop, beam->Top());
    } else if (!onFooting || beam->Top() >= footingTop) {
      lower(bound, beam->Top());
    }
  }
  for (const PlacedStrip* strip : head.strips) {
    const Mm depth = WithinReach(strip->section->baseWidth);
    if (heights.jointCount == most) break;
    if (depth < kLeastDepth) continue;
    heights.deepestJoint = std::max(heights.deepestJoint, depth);
    heights.joints[static_cast<std::size_t>(heights.jointCount++)] = {JointAt(strip->stem, column), nullptr, strip, 0, depth};
    lower(bound, strip->top);
  }
  if (highestBottom) {
    heights.headBand = *lowestTop - *highestBottom;
    lower(bound, *highestBottom);
  }
  if (heights.headBand < 0) heights.headBand = StaggeredBand(heights.Joints());
  return bound.value_or(0);
}

// ---- members under the foot, in the storey below

struct FootLevels {
  Mm highest = 0;  // top of the members there
  Mm seat = 0;     // where the column's clear height begins
};

FootLevels LevelsBelow(const NearbyMembers* below, Box column) {
  FootLevels levels;
  if (!below) return levels;
  Mm floor = std::numeric_limits<Mm>::min();  // members under the top of a footing do not count
  const ColumnFoot footing = FindFooting(*below, column);
  if (footing.pad) floor = footing.pad->top;
  if (footing.strip) floor = std::max(floor, footing.strip->top);

  const Head head = MembersAt(*below, column);
  std::optional<Mm> highest, lowest, highestBottom;
  bool foundationBeam = false;
  int counted = 0;
  constexpr int kMost = 6;
  for (const PlacedBeam* beam : head.beams) {
    const Mm depth = beam->sizes.depth[0];
    if (depth < kLeastDepth || beam->Top() < floor) continue;
    highest = std::max(highest.value_or(beam->Top()), beam->Top());
    if (counted++ >= kMost) continue;
    lowest = std::min(lowest.value_or(beam->Top()), beam->Top());
    highestBottom = std::max(highestBottom.value_or(beam->Bottom(depth)), beam->Bottom(depth));
    foundationBeam = foundationBeam || beam->family == kFoundationBeam;
  }
  if (lowest) levels.seat = !foundationBeam && *lowest < *highestBottom ? *highest : *lowest;
  for (const PlacedStrip* strip : head.strips) {
    if (lowest && counted++ < kMost) levels.seat = std::max(levels.seat, strip->top);
    if (strip->top >= floor) highest = std::max(highest.value_or(strip->top), strip->top);
  }
  levels.highest = highest.value_or(0);
  return levels;
}

Mm InclinedHeight(const PlacedColumn& column) {
  const ColumnPlacementRecord& record = *column.record;
  const Point centre = ColumnCentre(column.box), top{ToMm(record.topX), ToMm(record.topY)};
  const Mm straight = ToMm(record.straightHeight);
  return straight + WithinReach(std::llround(std::floor(std::hypot(SegmentLength({centre, top}), ToMm(record.height) - straight))));
}

// Between the members at the foot and those at the head; `bound`: the level at which the latter begin
Mm ClearHeight(const ColumnHeights& heights, const PlacedColumn& column, const ColumnNeighbours& around, Mm bound, Mm seat) {
  const Mm entered = ToMm(column.record->height);
  if (!heights.supported) {
    const Mm upTo = heights.above || column.stud ? bound : std::max(heights.headTop, 0) - heights.headBand;
    return (entered != 0 ? entered : around.storeyHeight) + upTo - seat;
  }
  if (heights.above)
    return entered != 0 ? entered + heights.support.part : (heights.foot ? heights.support.underside : around.foundationDepth) + bound;
  const bool measured = heights.foot || column.inclined || entered > 0;
  return (measured ? heights.height : around.foundationDepth) + heights.support.part;
}

}  // namespace

FaceJoint LeavesAt(Segment line, bool towardsStart, Box column) {
  const Point from = towardsStart ? line.b : line.a, to = towardsStart ? line.a : line.b;
  const bool up = to.y > from.y, right = to.x > from.x;
  const Mm x = right ? column.high.x : column.low.x, y = up ? column.high.y : column.low.y;
  Point at;
  if (LineIntersection(line, {{column.low.x, y}, {column.high.x, y}}, at)) {
    if (to.x == from.x || (at.x >= column.low.x && at.x <= column.high.x)) return {up ? 2 : 0, at};
  }
  if (!LineIntersection(line, {{x, column.low.y}, {x, column.high.y}}, at)) return {0, ColumnCentre(column)};
  return {right ? 3 : 1, {x, std::clamp(at.y, column.low.y, column.high.y)}};
}

FaceJoint JointAt(const Outline& member, Box column) {
  const bool fromStart = !Holds(column, member.axis.a);
  if (member.straight) return LeavesAt(CentreLine(member), fromStart, column);
  const auto [a, b] = member.axis;  // an arc leaves the column to the left of its chord
  const Point left{a.y - b.y, b.x - a.x}, outer = fromStart ? a : b;
  const Point corner{std::clamp(outer.x, column.low.x, column.high.x), std::clamp(outer.y, column.low.y, column.high.y)};
  if (std::abs(left.y) >= std::abs(left.x))
    return left.y > 0 ? FaceJoint{2, {corner.x, column.high.y}} : FaceJoint{0, {corner.x, column.low.y}};
  return left.x > 0 ? FaceJoint{3, {column.high.x, corner.y}} : FaceJoint{1, {column.low.x, corner.y}};
}

ColumnHeights MeasureColumn(const PlacedColumn& column, const ColumnNeighbours& around) {
  ColumnHeights heights;
  const ColumnFoot& foot = heights.foot = FindColumnFoot(*around.storey, column.box);
  const ColumnSupport& support = heights.support = SupportOf(foot);
  heights.above = ColumnOver(around.above, column);
  heights.below = ColumnOver(around.below, column);
  heights.supported = around.foundationStorey || (!column.inclined && foot);

  const Head head = MembersAt(*around.storey, column.box);
  const FootLevels below = heights.supported ? FootLevels{} : LevelsBelow(around.below, heights.below ? heights.below->box : column.box);
  if (!column.inclined) heights.headTop = head.Top(heights.supported).value_or(0);
  if (foot.OnFooting() && heights.supported && heights.headTop < support.footingTop) heights.headTop = 0;

  const Mm toHead = heights.headTop >= 0 || heights.above ? heights.headTop : 0, entered = ToMm(column.record->height);
  const Mm toLevel = heights.supported ? (foot ? support.top : around.foundationDepth) : around.storeyHeight - below.highest;
  if (column.inclined) {
    heights.height = InclinedHeight(column);
  } else {
    heights.barZone = toHead + (foot && heights.supported ? BuiltOutSupportOf(foot).top : toLevel);
    heights.height = entered > 0 ? entered : toLevel + (column.stud && !heights.supported ? heights.headTop : toHead);
  }

  const Mm bound = CollectJoints(head, column.box, foot.OnFooting(), support.footingTop, heights);
  heights.clear = std::max(ClearHeight(heights, column, around, bound, below.seat), 0);
  heights.height = std::max(heights.height, 0);
  if (column.stud && !heights.supported) heights.headBand = 0;
  return heights;
}

}  // namespace takeoff
