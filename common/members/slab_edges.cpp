#include "common/members/slab_edges.h"

#include <algorithm>

namespace takeoff {
namespace {

// The corner points into the slab: the edge after it turns away to the outer side of the edge before it
bool PointsInward(std::span<const Point> corners, std::size_t corner) {
  const std::size_t count = corners.size();
  const auto turn = [&](std::size_t i) {
    return SideOfLine({corners[(i + count - 1) % count], corners[i % count]}, corners[(i + 1) % count]);
  };
  return turn(corner) * turn(corner + 1) < 0 && turn(corner) * turn(corner + count - 1) < 0;  // against both of its neighbours
}

}  // namespace

bool MeetsSlab(const BeamPlacementRecord& beam, Mm depth, Band slab) {
  const Mm level = ToMm(beam.level), above = beam.buildoutMode == 0 ? WithinReach(beam.buildoutThickness[1]) : 0;
  return level - depth - WithinReach(beam.buildoutThickness[3]) < slab.top && level + above > slab.bottom;
}

StripPart PartAtSlab(const ContinuousFootingPlacementRecord& footing, const ContinuousFootingSectionRecord& section, Band slab) {
  const Mm underside = ToMm(footing.level), base = underside + WithinReach(section.baseThickness);
  if (underside < slab.top && base > slab.bottom) return StripPart::Base;
  const Mm top = base + WithinReach(std::int64_t{section.haunchHeight} + section.stemHeight);
  return base < slab.top && top > slab.bottom ? StripPart::Stem : StripPart::None;
}

bool ReachesSlab(const WallPlacementRecord& wall, Band slab) {
  const Mm top = ToMm(wall.topLevel);
  return top >= slab.top && top - ToMm(wall.height) < slab.top;
}

Stretch StretchBeside(Segment edge, std::span<const Point> body) {
  const AxisFrame frame(edge);
  const Mm start = frame.To(edge.a).x, end = std::max(start, frame.To(edge.b).x);
  Mm low = kFarthest, high = -kFarthest;
  for (const Point corner : body) {
    low = std::min(low, frame.To(corner).x);
    high = std::max(high, frame.To(corner).x);
  }
  return {std::clamp(low, start, end) - start, std::clamp(high, start, end) - start};
}

bool LiesAlong(const Outline& member, Segment edge) {
  if (!member.Exists() || member.cls != ClassifySegment(edge)) return false;
  if (member.axis == edge) return true;
  Segment chord;
  return !Apart(Widened(member.box, kPlanMargin, kPlanMargin), BoxOf(std::array{edge.a, edge.b})) &&
         ClipSegmentToQuad(member.quad, edge, kPlanMargin, chord) == Crossing::AlongMember;
}

bool InLine(Segment one, Segment other) {
  if (SegmentLength(one) < SegmentLength(other)) std::swap(one, other);
  const AxisFrame frame(one);
  const auto beside = [&](Point end) { return std::abs(frame.To(end).y - frame.To(one.a).y) <= kPlanUnit; };
  return beside(other.a) && beside(other.b);
}

bool LiesAtLeft(std::span<const Point> corners, std::size_t edge) {
  const std::size_t count = corners.size();
  const Segment stored{corners[edge], corners[(edge + 1) % count]};
  int side = 1;
  if (count > 2) side = SideOfLine(stored, corners[(edge + 2) % count]) * (PointsInward(corners, edge + 1) ? -1 : 1);
  if (side == 0) side = SideOfLine(stored, corners[(edge + count - 1) % count]);  // the next corner stands on a straight side
  return (side >= 0) == (OrderSegmentEnds(stored) == stored);
}

std::vector<Point> CornersAtFaces(std::span<const Point> corners, std::span<const Outline* const> members, Mm reach) {
  const std::size_t count = corners.size();
  std::vector<Point> moved(corners.begin(), corners.end());
  const Box box = Widened(BoxOf(corners), reach, reach);
  for (std::size_t i = 0; i < count && !members.empty(); ++i) {
    const std::size_t next = (i + 1) % count, before = (i + count - 1) % count, beyond = (i + 2) % count;
    const Segment edge = OrderSegmentEnds({corners[i], corners[next]});
    const auto found = MemberAlong(members, edge, [&](const Outline* one) { return LiesAlong(*one, edge) ? one : nullptr; });
    if (found == members.end()) continue;

    const Outline& member = **found;
    const auto& [leftStart, rightStart, rightEnd, leftEnd] = member.quad;
    const bool ordered = OrderSegmentEnds(member.axis) == member.axis;
    const Segment face = LiesAtLeft(corners, i) == ordered ? Segment{leftStart, leftEnd} : Segment{rightStart, rightEnd};
    // Along the neighbouring edge; where that runs straight on, square to the face
    const auto move = [&](std::size_t corner, std::size_t neighbour) {
      Segment way{moved[corner], moved[neighbour]};
      if (InLine(edge, {corners[corner], corners[neighbour]})) way.b = {way.a.x + face.a.y - face.b.y, way.a.y + face.b.x - face.a.x};
      Point at;
      if (LineIntersection(way, face, at) && Holds(box, at)) moved[corner] = at;
    };
    move(i, before);
    move(next, beyond);
  }
  return moved;
}

}  // namespace takeoff
