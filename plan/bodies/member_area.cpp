#include "plan/bodies/member_area.h"

#include <cmath>
#include <numbers>

#include "common/records/beam_words.h"
#include "common/records/slab_words.h"
#include "common/records/wall_words.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/search.h"
#include "plan/bodies/slab_polygon.h"

namespace plan {
namespace {

// From one end of the chord to the other, round the centre
std::vector<Point> ArcPoints(Point centre, double radius, Segment chord) {
  constexpr int kSteps = 24;
  const auto angle = [&](Point p) { return std::atan2(p.y - centre.y, p.x - centre.x); };
  const double from = angle(chord.a);
  double turn = angle(chord.b) - from;  // clockwise: the arc rises to the left of its chord
  if (turn > 0) turn -= 2 * std::numbers::pi;
  std::vector<Point> points;
  for (int step = 0; step <= kSteps; ++step) {
    const double at = from + turn * step / kSteps;
    points.push_back(centre + Point{RoundHalfUp(radius * std::cos(at)), RoundHalfUp(radius * std::sin(at))});
  }
  return points;
}

std::vector<Point> Ring(Point centre, double outer, double inner, Segment chord) {
  std::vector<Point> ring = ArcPoints(centre, outer, chord), back = ArcPoints(centre, inner, chord);
  ring.insert(ring.end(), back.rbegin(), back.rend());
  return ring;
}

std::vector<Point> Corners(const MemberQuad& quad) { return {quad.begin(), quad.end()}; }

std::vector<Point> AreaOf(const Sections& sections, const Beam& beam) {
  const Outline body = OutlineOf(beam);
  if (body.straight) return Corners(body.quad);
  const BeamArc arc = ArcOf(beam);
  const Mm width = SizesOf(sections, beam).width, outer = ToMm(arc.radius) + OuterFaceOf(beam, width);
  return Ring({ToMm(arc.centreX), ToMm(arc.centreY)}, outer, outer - width, body.axis);
}

std::vector<Point> AreaOf(const Sections& sections, const Wall& wall) {
  const Outline body = OutlineOf(wall);
  if (body.straight) return Corners(body.quad);
  const StoredArc arc = ArcOf(wall);
  const auto* section = sections.Of(wall);
  const double half = section ? section->thickness / 2.0 : 0;
  return Ring({ToMm(arc.centreX), ToMm(arc.centreY)}, ToMm(arc.radius) + half, ToMm(arc.radius) - half, body.axis);
}

}  // namespace

std::vector<Point> AreaOf(const StoreyTables& storey, const Slab& slab) {
  if (ShapeOf(slab) == MemberShape::Rectangle) return Corners(CornersOf(RectangleOf(slab.outline)));
  if (ShapeOf(slab) != MemberShape::Arc) return SlabPolygon(storey, slab);
  const StoredArc arc = ArcOf(slab);
  return ArcPoints({ToMm(arc.centreX), ToMm(arc.centreY)}, ToMm(arc.radius), LineOf(slab.reference));
}

bool AreaHolds(std::span<const Point> corners, Point point) {
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Segment edge{corners[i], corners[(i + 1) % corners.size()]};
    if (SideOfLine(edge, point) == 0 && NearLine(edge, point)) return true;
  }
  return PolygonHolds(corners, point);
}

std::vector<Point> MemberArea(const StoreyTables& storey, MemberKind kind, int slot) {
  switch (kind) {
    case MemberKind::Column: return Corners(CornersOf(BoxOf(storey.columns[slot])));
    case MemberKind::Beam: return AreaOf(storey.sections, storey.beams[slot]);
    case MemberKind::Slab: return AreaOf(storey, storey.slabs[slot]);
    case MemberKind::IsolatedFooting: return Corners(CornersOf(BoxOf(storey.isolatedFootings[slot])));
    case MemberKind::ContinuousFooting: {
      const Outline base = BaseOutline(storey.continuousFootings[slot]);
      return Corners((base.Exists() ? base : StemOutline(storey.continuousFootings[slot])).quad);
    }
    case MemberKind::Wall: return AreaOf(storey.sections, storey.walls[slot]);
    case MemberKind::None: break;
  }
  return {};
}

Box GroundIn(const PlanState& state, int kinds, Box region) {
  std::vector<Point> ground{region.low, region.high};
  for (const MemberKind kind : kMemberKinds) {
    if ((kinds & MaskOf(kind)) == 0) continue;
    for (const int number : MembersInRect(state, kind, region)) {
      const std::vector<Point> area = MemberArea(state.now, kind, number - 1);
      ground.insert(ground.end(), area.begin(), area.end());
    }
  }
  return BoxOf(ground);
}

int MemberAtPoint(const PlanState& state, MemberKind kind, Point point) {
  const StoreyTables& storey = state.now;
  const auto find = [&](const auto& members, auto atLevel) {
    for (const auto& member : members.Used()) {
      if (SectionWord(member) == 0 || !atLevel(member)) continue;
      if (AreaHolds(MemberArea(storey, kind, members.SlotOf(member)), point)) return members.SlotOf(member) + 1;
    }
    return 0;
  };
  const auto onFloor = [&](const auto& member) { return ToMm(member.level) == state.currentLevel; };
  const auto onGround = [&](const auto& member) { return ToMm(member.level) == state.currentFootingDepth; };
  const auto any = [](const auto&) { return true; };
  switch (kind) {
    case MemberKind::Column: return find(storey.columns, any);
    case MemberKind::Beam: return find(storey.beams, onFloor);
    case MemberKind::Slab: return find(storey.slabs, onFloor);
    case MemberKind::IsolatedFooting: return find(storey.isolatedFootings, any);
    case MemberKind::ContinuousFooting: return find(storey.continuousFootings, onGround);
    case MemberKind::Wall: return find(storey.walls, any);
    case MemberKind::None: break;
  }
  return 0;
}

}  // namespace plan
