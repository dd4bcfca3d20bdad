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
  const Stretch part = StretchBeside(edge, member.quad);
  const double length = std::max(SegmentLength(edge), 1.0), alongX = (edge.b.x - edge.a.x) / length,
               alongY = (edge.b.y - edge.a.y) / length;
  const auto at = [&](Mm from) { return Point{RoundHalfUp(edge.a.x + from * alongX), RoundHalfUp(edge.a.y + from * alongY)}; };
  return {at(part.from), at(part.to)};
}

}  // namespace

std::vector<SlabJoint> SlabJointsAt(const Outline& member, std::span<const Point> slab, Mm least) {
  std::vector<SlabJoint> joints;
  const bool chord = slab.size() == 2;
  if (!member.straight) {
    if (chord && member.axis == Segment{slab[0], slab[1]}) joints.push_back({true, member.axis, 0});
    return joints;
  }
  for (std::size_t i = 0; i < (chord ? 1 : slab.size()) && member.Exists(); ++i) {
    const Segment edge = OrderSegmentEnds({slab[i], slab[(i + 1) % slab.size()]});
    if (!LiesOn(member, edge)) continue;
    const Segment part = Shared(member, edge);
    const Mm length = RoundHalfUp(SegmentLength(part));
    if (length < least || length > 32767) continue;
    joints.push_back({LiesAtLeft(slab, i), part, length});
  }
  return joints;
}

Band JointBand(const PlacedSlab& slab) {
  const bool haunched = slab.section->kindCode.Kind() != kCantileverSlab;
  return {slab.top, slab.top - slab.thickness - (haunched ? WithinReach(slab.section->haunchDepth) : 0)};
}

}  // namespace takeoff
