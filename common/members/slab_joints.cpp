#include "common/members/slab_joints.h"

#include "common/members/slab_edges.h"

namespace takeoff {
namespace {

bool LiesOn(const Outline& member, Segment edge) {
  if (ClassifySegment(edge) != member.cls) return false;
  const Box& box = member.box;
  if (member.cls == LineClass::Horizontal) return edge.a.y >= box.low.y && edge.a.y <= box.high.y;
  if (member.cls == LineClass::Vertical) return edge.a.x >= box.low.x && edge.a.x <= box.high.x;
  Segment chord;
  return ClipSegmentToQuad(member.quad, edge, kJointMargin, chord) == Crossing::AlongMember;
}

// What of the edge lies between the ends of the member
Segment Shared(const Outline& member, Segment edge) {
  const AxisFrame frame(OrderSegmentEnds(member.axis));
  Mm low = kFarthest, high = -kFarthest;
  for (const Point corner : member.quad) {
    low = std::min(low, frame.To(corner).x);
    high = std::max(high, frame.To(corner).x);
  }
  const Mm from = frame.To(edge.a).x, to = frame.To(edge.b).x;
  const auto at = [&](Mm along) {
    const double part = from == to ? 0 : std::clamp(static_cast<double>(along - from) / (to - from), 0.0, 1.0);
    return Point{RoundHalfUp(edge.a.x + part * (edge.b.x - edge.a.x)), RoundHalfUp(edge.a.y + part * (edge.b.y - edge.a.y))};
  };
  return {at(low), at(high)};
}

}  // namespace

std::vector<SlabJoint> SlabJointsAt(const Outline& member, std::span<const Point> slab, Mm least) {
  std::vector<SlabJoint> joints;
  const bool chord = slab.size() == 2;
  if (!member.straight) {
    if (chord && member.axis == Segment{slab[0], slab[1]}) joints.push_back({true, member.axis, 0});
    return joints;
  }
  const Segment axis = OrderSegmentEnds(member.axis);
  for (std::size_t i = 0; i < (chord ? 1 : slab.size()) && member.Exists(); ++i) {
    const Segment stored{slab[i], slab[(i + 1) % slab.size()]}, edge = OrderSegmentEnds(stored);
    if (!LiesOn(member, edge)) continue;
    const Segment part = Shared(member, edge);
    const Mm length = RoundHalfUp(SegmentLength(part));
    if (length < least || length > 32767) continue;
    const bool left = chord ? stored == edge : (SideOfLine(axis, slab[(i + 2) % slab.size()]) >= 0) != PointsInward(slab, i + 1);
    joints.push_back({left, part, length});
  }
  return joints;
}

Band JointBand(const PlacedSlab& slab) {
  const bool haunched = slab.section->kindCode.Kind() != kCantileverSlab;
  return {slab.top, slab.top - slab.thickness - (haunched ? WithinReach(slab.section->haunchDepth) : 0)};
}

}  // namespace takeoff
