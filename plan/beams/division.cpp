#include "plan/beams/division.h"

#include <cmath>

#include "plan/beams/built_out_part.h"
#include "plan/model/buildout_words.h"

namespace plan {
namespace {

constexpr Mm kWidest = 1500;  // beside an axis

std::optional<Faces> FacesOf(const Outline& body) { return Faces{body.body.low.y, body.body.high.y}; }

Box ReachOf(Segment axis) { return Widened(BoxBetween(axis.a, axis.b), kWidest, kWidest); }

bool Square(const LineBody& a, const LineBody& b) {
  constexpr double kLeastAngle = 0.05;
  return std::abs(a.frame.cosine * b.frame.cosine + a.frame.sine * b.frame.sine) < kLeastAngle;
}

// What of an oblique line lies in a column: a beam reaches that from every side, as if it were a square that is turned along the line
std::optional<Faces> PartInColumn(const AxisFrame& frame, Faces line, Box column) {
  const Point centre = frame.To(column.Centre());
  const Mm half = std::min(column.Width(), column.Depth()) / 2;
  if (std::abs(centre.y - (line.low + line.high) / 2) > half + takeoff::kPlanMargin) return {};
  return Faces{centre.x - half, centre.x + half};
}

// And in an isolated footing. The sides of the line are not equally long there: on average
std::optional<Faces> PartInFooting(const AxisFrame& frame, Faces line, Box footing) {
  constexpr int kStrips = 20;
  MemberQuad corners = CornersOf(footing);
  for (Point& corner : corners) corner = frame.To(corner);
  const Box reach = BoxOf(corners);
  if (line.high <= reach.low.y || line.low >= reach.high.y) return {};
  double from = 0, to = 0;
  for (int strip = 0; strip < kStrips; ++strip) {
    const double middle = line.low + (strip + 0.5) * (line.high - line.low) / kStrips;
    const double across = std::clamp(middle, reach.low.y + 1.0, reach.high.y - 1.0);
    double low = reach.high.x, high = reach.low.x;
    for (std::size_t i = 0; i < corners.size(); ++i) {
      const Point a = corners[i], b = corners[(i + 1) % corners.size()];
      if ((a.y < across) == (b.y < across)) continue;
      const double at = a.x + (across - a.y) * (b.x - a.x) / (b.y - a.y);
      low = std::min(low, at);
      high = std::max(high, at);
    }
    from += low / kStrips;
    to += high / kStrips;
  }
  return Faces{RoundHalfUp(from), RoundHalfUp(to)};
}

class Division {
 public:
  Division(const StoreyTables& storey, const std::vector<LineMember>& bodies, const LineMember& line) : storey_(storey), line_(line) {
    for (const LineMember& body : bodies) {
      if (body.member != line.member && !Apart(body.reach, line.reach)) near_.push_back(&body);
    }
    around_.assign(near_.begin(), near_.end());
    around_.push_back(&line);
  }
  bool IsHeld(Part part, int end) const;
  std::vector<LinePiece> Pieces(LinePiece whole);

 private:
  struct Cut {
    std::optional<Segment> gap[2];  // by part
    Point at;                       // where the axis is divided
    bool column = false;
  };
  std::optional<Faces> FacesMet(const LineMember& other, Part part) const;
  std::optional<Segment> GapAt(const LineMember& other, Part part, Faces faces) const;
  bool StandsAt(Point node, Part part) const;
  Point OffsetOf(Part part) const;
  void CutAtLines(LinePiece& whole);
  void CutAtPoints(MemberKind kind, const LinePiece& whole);
  std::optional<Point> PointCut(Box support, Point reference) const;
  std::optional<Segment> GapIn(const Cutter& support, bool column, Part part, Segment side) const;
  void Apply(const Cut& cut, std::vector<LinePiece>& pieces) const;
  bool TooShort(const LinePiece& piece, Part part) const {
    return !line_.faces[static_cast<int>(part)] || SegmentLength(piece.side[static_cast<int>(part)]) < kShortestSide;
  }

  const StoreyTables& storey_;
  const LineMember& line_;
  std::vector<const LineMember*> near_;
  Bodies around_;  // with the line itself
  std::vector<Cut> cuts_;
};

// The part of the other one that this part runs into
std::optional<Faces> Division::FacesMet(const LineMember& other, Part part) const {
  if (!line_.faces[static_cast<int>(part)]) return {};
  const LevelBand& of = line_.band;
  const int code = part == Part::A ? SpanOverlapCode(of.top, of.joint, other.band) : SpanOverlapCode(of.joint, of.bottom, other.band);
  if (!other.footing) return part == Part::A && code != 0 ? other.faces[0] : std::nullopt;
  if (code & kUpperPart) return other.faces[0];
  return line_.footing && (code & kWithinLower) ? other.faces[1] : std::nullopt;
}

Point Division::OffsetOf(Part part) const {  // from the axis to the middle of the body
  const Faces faces = *line_.faces[static_cast<int>(part)];
  const Mm beside = (faces.low + faces.high) / 2 - line_.across;
  if (line_.cls == LineClass::Horizontal) return {0, beside};
  return line_.cls == LineClass::Vertical ? Point{beside, 0} : Across(line_.frame, beside);
}

// Between the other one's faces, on the axis
std::optional<Segment> Division::GapAt(const LineMember& other, Part part, Faces faces) const {
  const Point offset = OffsetOf(part);
  const auto at = [&](Mm face) {
    const Point across = IsOblique(other.cls)               ? Across(other.frame, face - other.across)
                         : other.cls == LineClass::Vertical ? Point{face - other.across, 0}
                                                            : Point{0, face - other.across};
    Point point;
    return LineIntersection(line_.axis + offset, other.axis + across, point) ? std::optional(point - offset) : std::nullopt;
  };
  const auto a = at(faces.low), b = at(faces.high);
  if (!a || !b) return {};
  return line_.frame.To(*a).x <= line_.frame.To(*b).x ? Segment{*a, *b} : Segment{*b, *a};
}

bool Division::StandsAt(Point node, Part part) const {  // a column or isolated footing, where both end at its faces
  if (part == Part::A) {
    return std::ranges::any_of(storey_.columns.Used(), [&](const Column& column) {
      return column.section != 0 && column.studColumn == 0 && Holds(BoxOf(column), node) && storey_.sections.Of(column);
    });
  }
  return std::ranges::any_of(storey_.isolatedFootings.Used(), [&](const IsolatedFooting& footing) {
    const auto* section = storey_.sections.Of(footing);
    return section && Holds(BoxOf(footing), node) &&
           (SpanOverlapCode(line_.band.joint, line_.band.bottom, FootingLevels(footing, *section)) & kWithinLower);
  });
}

void Division::CutAtLines(LinePiece& whole) {
  for (const LineMember* other : near_) {
    Cut cut;
    if (Parallel(line_.frame, other->frame) || !LineIntersection(line_.axis, other->axis, cut.at)) continue;
    for (const Point end : {other->axis.a, other->axis.b, line_.axis.a, line_.axis.b}) {  // where one ends, both have their axes
      if (IsOblique(line_.cls) && SegmentLength({cut.at, end}) <= kRounded) cut.at = end;
    }
    for (const Part part : {Part::A, Part::B}) {
      const int number = static_cast<int>(part);
      const std::optional<Faces> faces = FacesMet(*other, part);
      if (!faces) continue;
      const Faces& own = *line_.faces[number];
      const Meeting meeting = MeetingOf(line_, *other, *faces), back = MeetingOf(*other, line_, own);
      const std::optional<Segment> gap = GapAt(*other, part, *faces);
      if (!meeting || !gap || !back) continue;
      const Point node = gap->a + OffsetOf(part) + Point{(gap->b.x - gap->a.x) / 2, (gap->b.y - gap->a.y) / 2};
      if (!other->throughColumns && (StandsAt(cut.at, part) || StandsAt(node, part))) continue;
      const bool goesOn = GoesOn(around_, line_, *other, *faces);
      if (!Square(line_, *other) && meeting.Ends() && back.Ends() && !goesOn && !GoesOn(around_, *other, line_, own)) continue;  // mitred
      if (RunsThrough(around_, *other, *faces, line_, own)) {
        cut.gap[number] = gap;
      } else if (!goesOn) {  // the corner is its own
        Segment& side = whole.side[number];
        if (meeting.ends[0] && line_.frame.To(gap->a).x < line_.frame.To(side.a).x) side.a = gap->a;
        if (meeting.ends[1] && line_.frame.To(gap->b).x > line_.frame.To(side.b).x) side.b = gap->b;
      }
    }
    if (cut.gap[0] || cut.gap[1]) cuts_.push_back(cut);
  }
}

// Where the axis is divided at a column or isolated footing: at its reference point
std::optional<Point> Division::PointCut(Box support, Point reference) const {
  const Segment& axis = line_.axis;
  if (!IsOblique(line_.cls)) return line_.cls == LineClass::Horizontal ? Point{reference.x, axis.a.y} : Point{axis.a.x, reference.y};
  if (LiesOn(axis, reference)) return reference;
  constexpr Mm kProbe = 5000;
  const auto crossing = [&](Point along) {
    const Segment probe{reference - along, reference + along};
    Point cut;
    return LineIntersection(axis, probe, cut) && NearLine(probe, cut) ? std::optional(cut) : std::nullopt;
  };
  const bool flat = std::abs(axis.b.x - axis.a.x) >= std::abs(axis.b.y - axis.a.y);
  const Point upright{0, kProbe}, level{kProbe, 0};
  const std::optional<Point> first = crossing(flat ? upright : level);
  return first && !Holds(support, *first) ? crossing(flat ? level : upright) : first;
}

std::optional<Segment> Division::GapIn(const Cutter& support, bool column, Part part, Segment side) const {
  const int number = static_cast<int>(part);
  if (!line_.faces[number] || !support.cuts[number]) return {};
  if (IsOblique(line_.cls)) {
    const std::optional<Faces> inside = (column ? PartInColumn : PartInFooting)(line_.frame, *line_.faces[number], support.box);
    const Point start = line_.axis.a;
    const auto at = [&](Mm along) { return start + Along(line_.frame, along - line_.frame.To(start).x); };
    return inside ? std::optional(Segment{at(inside->low), at(inside->high)}) : std::nullopt;
  }
  const Point offset = OffsetOf(part);
  const LineCrossing crossing = LineCrossesOutline(CornersOf(support.box), side + offset);
  return crossing && crossing.chord.a != crossing.chord.b ? std::optional(crossing.chord - offset) : std::nullopt;
}

void Division::CutAtPoints(MemberKind kind, const LinePiece& whole) {
  const bool column = kind == MemberKind::Column;
  const std::vector<Cutter> cutters = CuttersOf(storey_, kind, line_.axis, line_.band);
  for (auto cutter = cutters.rbegin(); cutter != cutters.rend(); ++cutter) {
    Cut cut{{GapIn(*cutter, column, Part::A, whole.side[0]), GapIn(*cutter, column, Part::B, whole.side[1])}, {}, column};
    const auto at = cut.gap[0] || cut.gap[1] ? PointCut(cutter->box, cutter->reference) : std::nullopt;
    if (!at) continue;
    cut.at = *at;
    cuts_.push_back(cut);
  }
}

// Shortens the piece on top, or divides it: what lies behind the support waits below.
void Division::Apply(const Cut& cut, std::vector<LinePiece>& pieces) const {
  const AxisFrame& frame = line_.frame;
  for (int part = 0; part < 2; ++part) {
    if (!cut.gap[part]) continue;
    LinePiece& piece = pieces.back();
    Segment& side = piece.side[part];
    const Segment gap = *cut.gap[part];
    const Mm s1 = frame.To(side.a).x, s2 = frame.To(side.b).x, g1 = frame.To(gap.a).x, g2 = frame.To(gap.b).x;
    if (s2 <= s1 || g2 <= g1 || s1 >= g2 || s2 <= g1) continue;
    const bool before = g1 > s1, behind = g2 < s2;
    if (before && behind) {
      LinePiece rest = piece;
      Segment &other = piece.side[1 - part], &otherRest = rest.side[1 - part];
      const auto passes = [&](Point p, Point q) { return frame.To(p).x < frame.To(q).x; };
      rest.axis.a = cut.at;
      rest.hasEnd[0] = piece.hasEnd[1] = false;
      rest.side[part].a = gap.b;
      if (passes(otherRest.a, cut.at)) otherRest.a = cut.at;
      piece.axis.b = cut.at;
      side.b = gap.a;
      if (passes(cut.at, other.b)) other.b = cut.at;
      pieces.insert(pieces.end() - 1, rest);
    } else if (before) {
      piece.axis.b = cut.at;
      side.b = gap.a;
    } else if (behind) {
      piece.axis.a = cut.at;
      side.a = gap.b;
    } else if (cut.column) {
      side.b = side.a;  // nothing of it is seen
    }
  }
}

bool Division::IsHeld(Part part, int end) const {
  const Point point = end == 0 ? line_.axis.a : line_.axis.b;
  if (PointOnSupport(storey_, point, part, line_.band)) return true;
  return std::ranges::any_of(near_, [&](const LineMember* other) {
    if (Parallel(line_.frame, other->frame)) {  // another one like it goes on there
      const Mm a = line_.frame.To(other->axis.a).x, b = line_.frame.To(other->axis.b).x, at = line_.frame.To(point).x;
      const bool alike = other->footing == line_.footing && other->faces[static_cast<int>(part)];
      return alike && InLine(line_, *other) && std::min(a, b) <= at + kTouch && std::max(a, b) >= at - kTouch;
    }
    const std::optional<Faces> faces = FacesMet(*other, part);
    return faces && MeetingOf(line_, *other, *faces).ends[end] && MeetingOf(*other, line_, *line_.faces[static_cast<int>(part)]);
  });
}

std::vector<LinePiece> Division::Pieces(LinePiece whole) {
  for (const Part part : {Part::A, Part::B}) {
    Segment& side = whole.side[static_cast<int>(part)];
    if (!line_.faces[static_cast<int>(part)]) continue;
    if (IsHeld(part, 0)) side.a = whole.axis.a;
    if (IsHeld(part, 1)) side.b = whole.axis.b;
  }
  CutAtLines(whole);
  if (!line_.throughColumns) CutAtPoints(MemberKind::Column, whole);
  if (line_.faces[1]) CutAtPoints(MemberKind::IsolatedFooting, whole);

  std::vector<LinePiece> found;
  for (std::vector<LinePiece> pieces{whole}; !pieces.empty(); pieces.pop_back()) {
    const auto tooShort = [&] { return TooShort(pieces.back(), Part::A) && TooShort(pieces.back(), Part::B); };
    if (tooShort()) continue;
    for (const Cut& cut : cuts_) Apply(cut, pieces);
    const Point extent = pieces.back().axis.b - pieces.back().axis.a;
    if (!tooShort() && (std::abs(extent.x) > kTouch || std::abs(extent.y) > kTouch)) found.push_back(pieces.back());
  }
  if (!found.empty()) found.front().hasEnd[0] = found.back().hasEnd[1] = true;  // what lay beyond was too short
  return found;
}

Segment SideOf(Segment axis, const I32 (&outline)[4]) {
  const LineClass cls = ClassifySegment(axis);
  if (IsOblique(cls)) {
    const AxisFrame frame(axis);
    return {axis.a + Along(frame, ToMm(outline[kStartTrim])), axis.b - Along(frame, ToMm(outline[kEndTrim]))};
  }
  Mm Point::*const along = cls == LineClass::Vertical ? &Point::y : &Point::x;
  const Box body = RectangleOf(outline);
  axis.a.*along = body.low.*along;
  axis.b.*along = body.high.*along;
  return axis;
}

void StoreSide(I32 (&outline)[4], Segment axis, Segment side) {
  const LineClass cls = ClassifySegment(axis);
  if (IsOblique(cls)) return StoreTrims(outline, axis, side);
  Mm Point::*const along = cls == LineClass::Vertical ? &Point::y : &Point::x;
  Box body = RectangleOf(outline);
  body.low.*along = side.a.*along;
  body.high.*along = side.b.*along;
  Store(outline, body);
}

bool IsEmpty(const I32 (&outline)[4]) {
  return std::ranges::all_of(outline, [](int word) { return word == 0; });
}

template <class Row>
Segment StoreAxis(Row& member, Segment axis) {  // what is stored is cut to 5 mm; all else follows from that
  Store(member.axis, axis);
  const Segment stored = LineOf(member.axis);
  member.axisLength = ToUnits(RoundHalfUp(SegmentLength(stored)));
  return stored;
}

}  // namespace

LineMember::LineMember(const Sections& sections, const Beam& beam)
    : LineBody(&beam, LineOf(beam.axis)), band(BeamLevels(beam, SizesOf(sections, beam).depth)), reach(ReachOf(axis)) {
  faces[0] = FacesOf(OutlineOf(beam));
  height = {band.top, band.bottom};
  throughColumns = beam.priority != 0;
  carried = FamilyOf(beam) == kSmallBeam;
  lesser = true;
  strength = SizesOf(sections, beam).depth;
}

LineMember::LineMember(const Sections& sections, const ContinuousFooting& strip)
    : LineBody(&strip, LineOf(strip.axis)),
      band(FootingLevels(ToMm(strip.level), *sections.Of(strip))),
      reach(ReachOf(axis)),
      footing(true) {
  const FootingSides sides = FootingSideCase(*sections.Of(strip));
  if (sides & kStemOnly) faces[0] = FacesOf(StemOutline(strip));
  if (sides & kBaseOnly) faces[1] = FacesOf(BaseOutline(strip));
  height = {band.top, band.bottom};
  strength = band.top - band.bottom;
}

std::vector<LineMember> LineMembersOf(const StoreyTables& storey, const Box& axes) {
  const Box reach = Widened(axes, kWidest, kWidest);
  std::vector<LineMember> bodies;
  const auto collect = [&](const auto& members) {
    for (const auto& member : members.Used()) {
      if (Apart(ReachOf(LineOf(member.axis)), reach) || !storey.sections.Of(member) || ShapeOf(member) != MemberShape::Straight) continue;
      const LineMember body(storey.sections, member);
      if (body.axis.a != body.axis.b && (body.faces[0] || body.faces[1])) bodies.push_back(body);
    }
  };
  collect(storey.continuousFootings);
  collect(storey.beams);
  return bodies;
}

void StoreTrims(I32 (&outline)[4], Segment axis, Segment side) {
  const AxisFrame frame(axis);
  const auto between = [&](Point from, Point to) { return ToUnits(10 * std::lround((frame.To(to).x - frame.To(from).x) / 10.0)); };
  outline[kStartTrim] = between(axis.a, side.a);
  outline[kEndTrim] = between(side.b, axis.b);
}

LinePiece WholeOf(const Beam& beam) {
  const Segment axis = LineOf(beam.axis);
  return {axis, {SideOf(axis, beam.outline), axis}};
}

LinePiece WholeOf(const ContinuousFooting& footing) {
  const Segment axis = LineOf(footing.axis);
  const auto side = [&](const I32(&outline)[4]) { return IsEmpty(outline) ? axis : SideOf(axis, outline); };
  return {axis, {side(footing.stemOutline), side(footing.baseOutline)}};
}

void TakeShape(Beam& beam, const LinePiece& piece) {
  const Beam before = beam;
  StoreSide(beam.outline, StoreAxis(beam, piece.axis), piece.side[0]);
  KeepBuildoutInPlace(before, piece.hasEnd, beam);
  if (!piece.hasEnd[0]) beam.topBarLengthAtStart = 0;
  if (!piece.hasEnd[1]) beam.topBarLengthAtEnd = 0;
}

void TakeShape(ContinuousFooting& footing, const LinePiece& piece) {
  const Segment axis = StoreAxis(footing, piece.axis);
  if (!IsEmpty(footing.stemOutline)) StoreSide(footing.stemOutline, axis, piece.side[0]);
  if (!IsEmpty(footing.baseOutline)) StoreSide(footing.baseOutline, axis, piece.side[1]);
}

template <class Row>
void AddPiece(MemberTable<Row>& members, int slot, const Row& whole, const LinePiece& shape) {
  Row piece = whole;
  TakeShape(piece, shape);
  piece.detail = {};
  if constexpr (BuiltOut<Row>) {
    piece.buildout = members[slot].buildout;  // the lines stay with the first one
    LeaveFixedLines(piece);
  }
  members[slot] = piece;
  members.Count(slot);
}
template void AddPiece(BeamTable&, int, const Beam&, const LinePiece&);
template void AddPiece(ContinuousFootingTable&, int, const ContinuousFooting&, const LinePiece&);

Mm BeyondAxis(const LineMember& line, Part part) {
  if (part == Part::A || !line.faces[1]) return 0;
  const Faces base = *line.faces[1], stem = line.faces[0].value_or(Faces{});
  return ((base.high - base.low) - (stem.high - stem.low)) / 2;
}

bool LiesOn(const LineMember& line, const LineMember& old) {
  const Mm across = old.frame.To(line.axis.a).y, a = old.frame.To(line.axis.a).x, b = old.frame.To(line.axis.b).x;
  const Faces body = old.faces[0] ? *old.faces[0] : *old.faces[1];
  const bool along = std::min(b, old.frame.To(old.axis.b).x) - std::max(a, old.frame.To(old.axis.a).x) > kShortestSide;
  const bool on = std::abs(across - old.across) <= kTouch || (body.low <= across && across <= body.high);
  const Mm shared = std::min(line.band.top, old.band.top) - std::max(line.band.bottom, old.band.bottom);
  return line.footing == old.footing && Parallel(line.frame, old.frame) && along && on &&
         2 * shared >= std::min(line.strength, old.strength);
}

std::vector<LinePiece> Beyond(const LineMember& old, Segment line, const LinePiece& whole) {
  const Faces body = old.faces[0] ? *old.faces[0] : *old.faces[1];
  const Mm least = body.high - body.low;
  const Point beyond = Along(old.frame, BeyondAxis(old, Part::B));
  std::vector<LinePiece> rest;
  if (old.frame.To(line.a).x - old.frame.To(whole.axis.a).x > least) {
    rest.push_back(whole);
    rest.back().axis.b = rest.back().side[0].b = line.a;
    rest.back().side[1].b = line.a + beyond;
    rest.back().hasEnd[1] = false;
  }
  if (old.frame.To(whole.axis.b).x - old.frame.To(line.b).x > least) {
    rest.push_back(whole);
    rest.back().axis.a = rest.back().side[0].a = line.b;
    rest.back().side[1].a = line.b - beyond;
    rest.back().hasEnd[0] = false;
  }
  return rest;
}

std::vector<LinePiece> PiecesOf(const StoreyTables& storey, const std::vector<LineMember>& bodies, const LineMember& line,
                                LinePiece whole) {
  return Division(storey, bodies, line).Pieces(whole);
}

bool IsHeld(const StoreyTables& storey, const std::vector<LineMember>& bodies, const LineMember& line, Part part, int end) {
  return Division(storey, bodies, line).IsHeld(part, end);
}

}  // namespace plan
