#include "takeoffcalc/wall/surroundings.h"

#include <optional>
#include <ranges>
#include <tuple>

#include "common/members/limits.h"
#include "common/members/wall_openings.h"

namespace walls {
namespace {

bool IsAlong(const Outline& member, Segment line) {
  Segment chord;
  return member.Exists() && ClipSegmentToQuad(member.quad, line, kJointMargin, chord) == Crossing::AlongMember;
}

Mm SharedLength(const Outline& one, const Outline& other) {  // along the first
  const AxisFrame frame(one.axis);
  const Segment line = CentreLine(one);
  const Box own = BoxOf(std::array{frame.To(line.a), frame.To(line.b)}), along = BoxIn(frame, other.quad);
  return std::min(own.high.x, along.high.x) - std::max(own.low.x, along.low.x);
}

Mm Distance(Point a, Point b) { return RoundHalfUp(SegmentLength({a, b})); }

// ---- walls that end at its sides

Mm OpeningsAtEnd(const PlacedWall& wall, bool atEnd) {
  std::int64_t heights = 0;
  for (int i = 0; i < OpeningsOf(*wall.record); ++i) {
    const Opening opening = OpeningOf(*wall.record, i);
    const bool reaches = atEnd ? opening.position + opening.width >= wall.length : opening.position <= 0;
    if (opening.width != 0 && reaches) heights += opening.height;
  }
  return WithinReach(heights);
}

std::optional<Junction> JunctionWith(const PlacedWall& other, const PlacedWall& wall) {
  const Segment axis = OrderSegmentEnds(wall.outline.axis), line = other.outline.axis;
  Segment chord;
  if (LineThroughQuad(wall.outline.quad, line, kJointMargin, chord) != Crossing::AcrossFace) return {};
  const Box inside = Widened(BoxOf(std::array{chord.a, chord.b}), kPlanUnit, kPlanUnit);
  const bool endsHere = Holds(inside, line.b);
  if (!endsHere && !Holds(inside, line.a)) return {};
  const Box own = wall.outline.body, met = BoxIn(AxisFrame(wall.outline.axis), other.outline.quad);
  const Mm beside = std::max(std::min(own.high.x, met.high.x) - std::max(own.low.x, met.low.x), 0);
  Junction junction{&other,
                    SideOfLine(axis, endsHere ? line.a : line.b) > 0,
                    BandOverlap(LevelsOf(wall), LevelsOf(other)),
                    std::min(beside, other.thickness),
                    {}};
  const Mm openings = OpeningsAtEnd(other, endsHere);
  if (openings <= junction.height) junction.height -= openings;
  return junction.height != 0 && LineIntersection(axis, line, junction.at) ? std::optional(junction) : std::nullopt;
}

void FindTee(const PlacedWall& wall, const NearbyMembers& storey, Junction& junction) {
  const auto order = [](const PlacedWall& of) { return std::tuple(-of.thickness, -of.height, of.place); };
  for (const PlacedWall& next : storey.walls.At(Widened(wall.outline.box, kJointMargin, kJointMargin))) {
    if (&next == &wall || next.record->dummy || !next.outline.Exists() || next.outline.cls != wall.outline.cls) continue;
    if (!JunctionWith(*junction.wall, next) || SharedLength(wall.outline, next.outline) > kJointMargin) continue;
    junction.tee = order(wall) < order(next) ? Junction::First : Junction::Elsewhere;
    if (junction.tee == Junction::Elsewhere) return;
  }
}

// ---- the shapes that they make with it

struct Counted {
  const Junction* junction;
  bool doubled, matched = false;
};

bool AtOnePlace(const Junction& one, const Junction& other) {
  const Mm half = one.wall->thickness / 2;
  return std::abs(one.at.x - other.at.x) <= half && std::abs(one.at.y - other.at.y) <= half;
}

std::vector<Counted> OnOneSide(const std::vector<Junction>& junctions, bool left) {  // a low and a hanging wall at one place are one
  std::vector<Counted> counted;
  for (auto junction = junctions.begin(); junction != junctions.end(); ++junction) {
    const auto again = [&](const Junction& later) { return later.left == left && AtOnePlace(*junction, later); };
    if (junction->left == left && junction->tee != Junction::Elsewhere && std::none_of(junction + 1, junctions.end(), again))
      counted.push_back({&*junction, junction->wall->section->typeCode.Layers() >= kDoubleLayer});
  }
  return counted;
}

Junctions CountJunctions(const PlacedWall& wall, const std::vector<Junction>& junctions) {
  Junctions counts;
  const Segment axis = wall.outline.axis;
  const auto count = [&](const Counted& one, bool crosses) {
    constexpr int kLeast = 5;
    const Point at = one.junction->at;
    const bool inMiddle =
        one.junction->tee == Junction::First || RoundHalfUp(std::min(Distance(at, axis.a), Distance(at, axis.b)) / (1.0 * kPlanUnit)) >=
                                                    one.junction->wall->thickness / (2 * kPlanUnit) + kLeast;
    auto& [single, doubled] = counts.count[static_cast<std::size_t>(inMiddle) + crosses];  // at an end a cross is a tee
    ++(one.doubled ? doubled : single);
  };
  std::vector<Counted> right = OnOneSide(junctions, false);
  for (Counted& one : OnOneSide(junctions, true)) {
    const auto across = std::ranges::find_if(
        right, [&](const Counted& other) { return 2 * Distance(one.junction->at, other.junction->at) < wall.thickness; });
    if (across != right.end()) {
      one.doubled = one.doubled || (across->doubled && !across->matched);
      across->matched = true;
    }
    count(one, across != right.end());
  }
  for (const Counted& one : right) {
    if (!one.matched) count(one, false);
  }
  return counts;
}

// ---- its ends, and what lies above and below

bool OtherWallAt(const PlacedWall& wall, const NearbyMembers& storey, Point point) {
  return std::ranges::any_of(storey.walls.At(point), [&](const PlacedWall& other) {
    const Outline& outline = other.outline;
    const bool low = 2 * other.height < wall.height;  // above it the end stands free
    return &other != &wall && !low && outline.Exists() && Holds(Widened(outline.box, kWallGap, kWallGap), point) &&
           Holds(Widened(outline.body, kWallGap, kWallGap), AxisFrame(outline.axis).To(point));
  });
}

Mm NextInLine(const PlacedWall& wall, const NearbyMembers& storey, Point end) {  // how thick it goes on; 0: not at all
  Mm thickest = 0;
  for (const PlacedWall& other : storey.walls.At(end)) {
    const Outline& outline = other.outline;
    const bool follows = &other != &wall && outline.Exists() && outline.cls == wall.outline.cls && other.height >= wall.height;
    if (follows && Holds(Widened(outline.body, kWallGap, kWallGap), AxisFrame(outline.axis).To(end)))
      thickest = std::max(thickest, other.thickness);
  }
  return thickest;
}

bool ColumnAt(const NearbyMembers& storey, Point point) {
  return std::ranges::any_of(storey.columns.At(point),
                             [&](const PlacedColumn& column) { return Holds(Widened(column.box, kWallGap, kWallGap), point); });
}

void FindEnds(const PlacedWall& wall, const std::vector<Junction>& junctions, const NearbyMembers& storey, Situation& place) {
  const Outline& own = wall.outline;
  if (!own.straight) {
    place.meets = {true, true};
    return;
  }
  const std::array axisEnds{own.axis.a, own.axis.b}, faceCentres{CentreLine(own).a, CentreLine(own).b};
  for (std::size_t end = 0; end < 2; ++end) {
    const bool atColumn = ColumnAt(storey, faceCentres[end]);
    place.meets[end] = atColumn || OtherWallAt(wall, storey, axisEnds[end]);
    if (atColumn) continue;
    if (const Mm next = NextInLine(wall, storey, faceCentres[end]); next != 0 && next < wall.thickness) {
      place.shown[end] = {WallFace::Left, wall.thickness - next};
      continue;
    }
    if (OtherWallAt(wall, storey, faceCentres[end])) continue;
    const auto corner = std::ranges::find_if(
        junctions, [&](const Junction& junction) { return 2 * Distance(junction.at, axisEnds[end]) <= junction.wall->thickness; });
    if (corner != junctions.end()) place.shown[end] = {corner->left ? WallFace::Right : WallFace::Left, wall.thickness};
  }
}

Mm FoundationBelow(const PlacedWall& wall, const NearbyMembers& below) {
  const Outline& own = wall.outline;
  const Box reach = ReachOf(own);
  Mm most = 0, depth = 0;  // of the member that carries most of it
  const auto carries = [&](const Outline& member, Mm itsDepth) {
    if ((member.cls != own.cls && own.straight) || !IsAlong(member, own.axis)) return;
    const Mm shared = SharedLength(own, member);
    if (shared > most) most = shared, depth = itsDepth;
  };
  for (const PlacedStrip& strip : below.strips.At(reach)) {
    for (const Outline* part : {&strip.base, &strip.stem}) carries(*part, -strip.bottom);
  }
  for (const PlacedBeam& beam : below.beams.At(reach)) {
    if (beam.family == kFoundationBeam) carries(beam.outline, beam.sizes.DepthInForce() - beam.level);
  }
  return depth;
}

Mm BeamAbove(const PlacedWall& wall, const NearbyMembers& storey) {
  for (const PlacedBeam& beam : storey.beams.At(ReachOf(wall.outline))) {
    if (RunAlong(beam.outline, wall.outline)) return beam.sizes.DepthInForce();
  }
  return 0;
}

int SplicesOf(const PlacedWall& wall, const Surroundings& around) {
  const auto standsThere = [&](const Outline& other) {  // walls of the next bay overlap by the thickness of one between them
    const Mm shorter = std::min(wall.outline.body.Width(), other.body.Width());
    return RunAlong(other, wall.outline) && (!other.straight || 2 * SharedLength(wall.outline, other) > shorter);
  };
  const auto differs = [&](const PlacedWall& other) {  // it has its upright bars at another pitch
    const bool reaches = WallEdges::Of(other.record->edgeJointsAndForm).ReachesNextStorey();
    const auto &own = wall.section->spacing, &theirs = other.section->spacing;
    return reaches && (own[0] != theirs[0] || own[1] != theirs[1]) && standsThere(other.outline);
  };
  return 1 - std::ranges::any_of(around.below.walls, differs) + std::ranges::any_of(around.above.walls, differs);
}

}  // namespace

bool RunAlong(const Outline& one, const Outline& other) {
  if (one.straight != other.straight || one.cls != other.cls) return false;
  if (!one.straight) return one.axis == other.axis;
  return OverlapOrTouch(one.box, other.box) && (IsAlong(one, other.axis) || IsAlong(other, one.axis));
}

std::vector<Junction> JunctionsOf(const PlacedWall& wall, const Surroundings& around) {
  std::vector<Junction> junctions;
  const Outline& own = wall.outline;
  for (const PlacedWall& other : std::views::reverse(around.nearby.walls.At(own.box))) {
    const Outline& outline = other.outline;
    if (&other == &wall || !own.Exists() || !outline.Exists() || (outline.cls == own.cls && !IsOblique(own.cls))) continue;
    if (!OverlapOrTouch(Widened(outline.box, kJointMargin, kJointMargin), own.box)) continue;
    const auto junction = JunctionWith(other, wall);
    if (!junction) continue;
    junctions.push_back(*junction);
    FindTee(wall, around.nearby, junctions.back());
  }
  return junctions;
}

Situation SituationOf(const PlacedWall& wall, const std::vector<Junction>& junctions, const Surroundings& around) {
  Situation place;
  place.record = wall.record;
  place.junctions = CountJunctions(wall, junctions);
  const std::array ends{wall.outline.axis.a, wall.outline.axis.b};
  for (const Junction& junction : junctions) {
    const Mm thickness = junction.wall->thickness;
    const auto isAt = [&](std::size_t end) { return 2 * Distance(junction.at, ends[end]) <= thickness; };
    if (!isAt(0) && !isAt(1)) continue;
    const std::size_t end = isAt(1) ? 1 : 0;
    Mm& thinnest = place.crossing[end];
    if (thinnest == 0 || thickness < thinnest) thinnest = thickness;
    if (junction.tee != Junction::Elsewhere) place.junctions.atEnd[end] = true;
  }
  FindEnds(wall, junctions, around.nearby, place);
  place.onFoundation = around.onFoundation;
  if (IsBearing(*wall.section)) place.splices = SplicesOf(wall, around);
  if (around.onFoundation) place.foundation = FoundationBelow(wall, around.nearbyBelow);
  place.beamAbove = BeamAbove(wall, around.nearby);
  return place;
}

}  // namespace walls
