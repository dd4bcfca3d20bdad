#include "common/members/slab_edges.h"

#include <algorithm>

namespace takeoff {
namespace {

struct Corners {  // counted round the slab
  std::vector<Point> points;
  Point& operator[](std::size_t i) { return points[i % points.size()]; }
};

Mm Distance(Point a, Point b, LineClass along) { return std::abs(along == LineClass::Horizontal ? a.x - b.x : a.y - b.y); }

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

bool LiesAlong(const Outline& member, Segment edge) {
  if (!member.Exists() || member.cls != ClassifySegment(edge)) return false;
  Segment chord;
  return member.axis == edge || ClipSegmentToQuad(member.quad, edge, kPlanMargin, chord) == Crossing::AlongMember;
}

bool PointsInward(std::span<const Point> corners, std::size_t corner) {
  const std::size_t count = corners.size();
  const auto turn = [&](std::size_t i) {
    return SideOfLine({corners[(i + count - 1) % count], corners[i % count]}, corners[(i + 1) % count]);
  };
  return turn(corner) * turn(corner + 1) < 0 && turn(corner) * turn(corner + count - 1) < 0;  // against both of its neighbours
}

std::vector<Point> CornersAtFaces(std::span<const Point> corners, std::span<const Outline* const> members, Mm reach) {
  const std::size_t count = corners.size();
  Corners moved{{corners.begin(), corners.end()}};
  const Box box = Widened(BoxOf(corners), reach, reach);
  for (std::size_t i = 0; i < count; ++i) {
    const Segment edge = OrderSegmentEnds({corners[i], corners[(i + 1) % count]});
    const auto found = std::find_if(members.begin(), members.end(), [&](const Outline* member) { return LiesAlong(*member, edge); });
    if (found == members.end()) continue;

    const MemberQuad& quad = (*found)->quad;
    const Segment next = OrderSegmentEnds({moved[i + 1], moved[i + 2]});
    const Segment previous{moved[i + count - 1], moved[i]};
    Segment face{quad[0], quad[3]};
    Point end, other;
    if (!LineIntersection(next, face, end)) continue;
    const Segment opposite{quad[1], quad[2]};
    const LineClass cls = ClassifySegment(next);
    const auto isNearer = [&] { return Distance(other, moved[i + 2], cls) < Distance(end, moved[i + 2], cls); };
    if (LineIntersection(next, opposite, other) && isNearer() != PointsInward(corners, i + 1)) {
      face = opposite;
      end = other;
    }
    Point start;
    if (LineIntersection(previous, face, start) && Holds(box, start)) moved[i] = start;
    if (Holds(box, end)) moved[i + 1] = end;
  }
  return moved.points;
}

}  // namespace takeoff
