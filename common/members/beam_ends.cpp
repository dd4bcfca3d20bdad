#include "common/members/beam_ends.h"

#include <cmath>
#include <cstdlib>

#include "common/geometry/nearby.h"
#include "common/members/bar_sizes.h"
#include "common/members/limits.h"

namespace takeoff {
namespace {

constexpr std::size_t kStart = 0, kEnd = 1;

bool Same(Mm a, Mm b) { return std::abs(a - b) < kPlanUnit; }  // oblique members are stored to whole plan units
bool Between(Mm low, Mm x, Mm high) { return x >= low && x <= high; }
Point AxisEnd(const PlacedBeam& beam, std::size_t end) { return end == kStart ? beam.outline.axis.a : beam.outline.axis.b; }

Band BuiltOutBand(const PlacedBeam& beam) {  // a joint with a ground slab is no part of the beam
  const bool partOfIt = beam.record->buildoutMode == 0;
  const Mm top = partOfIt ? beam.Top() : beam.level;
  return {top, beam.level - beam.sizes.DepthInForce() - (partOfIt ? beam.below : 0)};
}

class EndSearch {
 public:
  EndSearch(const StoreyMembers& storey, std::vector<BeamSpan>& spans);
  void FindColumns(BeamSpan& span) const;
  void FindBeams(std::size_t beam);
  void FindCorners();  // when all beams are known that carry others

 private:
  static constexpr Mm kReach = 500;      // from the end of a beam to the face that carries it
  static constexpr int kLeastTurn = 50;  // 1 : 50, from which on two beams are no longer in line
  static Box Surroundings(const PlacedBeam& beam);
  struct Body {
    AxisFrame frame;
    Band band;
  };
  bool Joins(std::size_t beam, std::size_t other);
  bool EndsOn(const PlacedBeam& beam, std::size_t end, std::size_t other) const;
  const StoreyMembers& storey_;
  std::vector<BeamSpan>& spans_;
  std::vector<Body> bodies_;
  Nearby<PlacedColumn> columns_;
  Nearby<PlacedBeam> beams_;
};

EndSearch::EndSearch(const StoreyMembers& storey, std::vector<BeamSpan>& spans)
    : storey_(storey), spans_(spans), columns_(storey.columns, &PlacedColumn::box), beams_(storey.beams, Surroundings) {
  for (const PlacedBeam& beam : storey.beams) bodies_.push_back({AxisFrame(beam.outline.axis), BuiltOutBand(beam)});
}

// Beams whose surroundings lie apart have nothing to do with each other
Box EndSearch::Surroundings(const PlacedBeam& beam) {
  const Outline& outline = beam.outline;
  const Mm margin = kReach + (IsOblique(outline.cls) ? outline.body.Depth() : 0);
  return Widened(BoxOf(std::array{outline.axis.a, outline.axis.b, outline.box.low, outline.box.high}), margin, margin);
}

void EndSearch::FindColumns(BeamSpan& span) const {
  if (span.beam->priority) return;
  auto& [start, end] = span.ends;
  for (const PlacedColumn& column : columns_.At(BoxOf(std::array{AxisEnd(*span.beam, kStart), AxisEnd(*span.beam, kEnd)}))) {
    if (start.column && end.column) return;
    if (Holds(column.box, AxisEnd(*span.beam, kStart))) {
      start.column = &column;
    } else if (Holds(column.box, AxisEnd(*span.beam, kEnd))) {
      end.column = &column;
    }
  }
}

// Both know of each other then. Oblique lines have their points on whole plan units, so that their parts turn a little
bool EndSearch::Joins(std::size_t beam, std::size_t other) {
  const Outline &own = storey_.beams[beam].outline, &next = storey_.beams[other].outline;
  auto& [start, end] = spans_[beam].ends;
  if (own.cls != next.cls || (start.next && end.next)) return false;
  const Body& body = bodies_[other];
  const Point from = body.frame.To(own.axis.a), to = body.frame.To(own.axis.b);
  const Mm turn = std::max(kPlanUnit - 1, std::abs(to.x - from.x) / kLeastTurn);
  if (std::abs(to.y - from.y) > turn || !Between(next.body.low.y, from.y, next.body.high.y)) return false;
  if (!start.next && Same(from.x, body.frame.To(next.axis.b).x)) {
    start.next = &storey_.beams[other];
    spans_[other].ends[kEnd].next = &storey_.beams[beam];
    return true;
  }
  if (!end.next && Same(to.x, body.frame.To(next.axis.a).x)) {
    end.next = &storey_.beams[other];
    spans_[other].ends[kStart].next = &storey_.beams[beam];
    return true;
  }
  return false;
}

// A beam ends at the face of another one, or reaches into it; its axis may end there or not
bool EndSearch::EndsOn(const PlacedBeam& beam, std::size_t end, std::size_t other) const {
  const Outline &own = beam.outline, &carrier = storey_.beams[other].outline;
  if (IsOblique(own.cls) || IsOblique(carrier.cls)) {
    return Holds(Widened(carrier.body, kPlanUnit - 1, kPlanUnit - 1), bodies_[other].frame.To(AxisEnd(beam, end)));
  }
  const bool alongX = own.cls == LineClass::Horizontal, low = (OrderSegmentEnds(own.axis) == own.axis) == (end == kStart);
  const Point centre = own.box.Centre(), face = low ? own.box.low : own.box.high, side = low ? carrier.box.high : carrier.box.low;
  return alongX ? std::abs(face.x - side.x) <= kReach && Between(carrier.box.low.y, centre.y, carrier.box.high.y)
                : std::abs(face.y - side.y) <= kReach && Between(carrier.box.low.x, centre.x, carrier.box.high.x);
}

void EndSearch::FindBeams(std::size_t beam) {
  const PlacedBeam& own = storey_.beams[beam];
  auto& ends = spans_[beam].ends;
  const auto isStronger = [](const PlacedBeam& one, const PlacedBeam& other) {  // it carries a beam that ends where both meet
    return std::pair(one.sizes.WidthInForce(), one.sizes.DepthInForce()) >
           std::pair(other.sizes.WidthInForce(), other.sizes.DepthInForce());
  };
  const Band band{own.level, own.level - own.sizes.DepthInForce()};
  for (const PlacedBeam& near : beams_.At(Surroundings(own))) {
    const auto other = static_cast<std::size_t>(&near - storey_.beams.data());
    const Outline& carrier = near.outline;
    if (other == beam || !carrier.straight || Joins(beam, other)) continue;
    if (ends[kStart].next == &near || ends[kEnd].next == &near) continue;  // it was joined from the other side
    if (carrier.cls == own.outline.cls && !IsOblique(carrier.cls)) continue;
    if (BandOverlap(bodies_[other].band, band, kLeastSupport) == 0) continue;
    for (const std::size_t end : {kStart, kEnd}) {
      const PlacedBeam*& carrying = ends[end].beam;
      if (!ends[end].column && EndsOn(own, end, other) && (!carrying || isStronger(near, *carrying))) carrying = &near;
    }
  }
}

// A cantilever carries what ends at its tip; but a beam in the ground is none, nor one that nothing else carries
bool MayBeHeldAtCorners(const BeamSpan& span) {
  if (span.beam->priority) return false;  // columns hold it all the same
  return span.beam->family == kFoundationBeam ? span.beam->sizes.arrangement != BeamArrangement::TipAndRoot : span.Carriers() == 0;
}

void EndSearch::FindCorners() {
  for (const BeamSpan& span : spans_) {
    for (const BeamEnd& held : span.ends) {
      if (!held.beam) continue;
      const auto carrier = static_cast<std::size_t>(held.beam - storey_.beams.data());
      if (!MayBeHeldAtCorners(spans_[carrier])) continue;
      const auto& [frame, band] = bodies_[carrier];
      const Box body = held.beam->outline.body, across = BoxIn(frame, span.beam->outline.quad);
      const bool forwards = frame.To(AxisEnd(*held.beam, kStart)).x < frame.To(AxisEnd(*held.beam, kEnd)).x;
      for (const std::size_t end : {kStart, kEnd}) {
        BeamEnd& corner = spans_[carrier].ends[end];
        const bool low = forwards == (end == kStart);
        const Mm beyond = low ? body.low.x - across.low.x : across.high.x - body.high.x;
        const Mm within = low ? across.high.x - body.low.x : body.high.x - across.low.x;
        const bool slants = within > 2 * span.beam->sizes.WidthInForce();
        if (corner.next || corner.Carrier() != Support::None || beyond < -kReach || within <= corner.inCorner || slants) continue;
        corner.corner = span.beam;
        corner.inCorner = within;
      }
    }
  }
}

void FindColumnsAbove(BeamSpan& span, const Nearby<PlacedColumn>& above) {
  if (!span.beam->outline.straight || !span.ends[kStart].column || !span.ends[kEnd].column) return;
  for (const std::size_t end : {kStart, kEnd}) {
    const Point at = AxisEnd(*span.beam, end);
    const bool stands = std::ranges::any_of(above.At(at), [&](const PlacedColumn& column) { return Holds(column.box, at); });
    span.ends[end].above = stands ? 2 : span.ends[end].next ? 1 : 0;
  }
}

// Outer ends of beams in a row and the tips of cantilevers have their own place in the section
void SetPositions(BeamSpan& span) {
  constexpr int kOfArrangement[][3] = {{0, 0, 0}, {1, 1, 1}, {1, 2, 1}, {3, 2, 3}, {2, 0, 2}, {1, 2, 3}};
  const BeamArrangement arrangement = span.beam->sizes.arrangement;
  const auto& positions = kOfArrangement[IsKnown(arrangement) ? static_cast<int>(arrangement) : 0];
  auto& [start, end] = span.ends;
  start.position = positions[0];
  span.centre = positions[1];
  end.position = positions[2];
  if (arrangement == BeamArrangement::LeftCentreRight) {
    if (span.beam->record->turned) std::swap(start.position, end.position);
    return;
  }
  if (!span.beam->outline.straight && arrangement != BeamArrangement::TipAndRoot) return;  // what goes on beyond an arc is not known
  for (BeamEnd& each : span.ends) {
    const bool outer = !each.next && (span.centre != 0 || each.Carrier() == Support::None);
    if (outer && each.position > 1) each.position = 1;
  }
  if (span.centre == 0 && start.position == 1 && end.position == 1) start.position = end.position = 2;
}

Mm WidthOfSupport(const PlacedBeam& beam, const BeamEnd& end) {
  if (end.beam) return end.beam->sizes.WidthInForce();
  if (!end.column) return 0;
  return beam.outline.straight && beam.outline.cls == LineClass::Vertical ? end.column->box.Depth() : end.column->box.Width();
}

void SetNext(const PlacedBeam& beam, BeamEnd& end, std::size_t at, const EstimationSpec& spec) {
  const PlacedBeam& next = *end.next;
  const AxisFrame frame(beam.outline.axis);
  const auto across = [&](const PlacedBeam& other, std::size_t face) {  // twice the middle of an end
    const MemberQuad& quad = other.outline.quad;
    return frame.To(quad[2 * face]).y + frame.To(quad[2 * face + 1]).y;
  };
  const Mm offset = std::abs(across(beam, at) - across(next, 1 - at)) / 2 / kPlanUnit * kPlanUnit;
  if (!BarRunsOn(BendLimitOf(spec, BendRules::kSideStep), end.supportWidth, offset)) return;
  const BendLimit level = BendLimitOf(spec, BendRules::kLevelStep);
  const Mm top = next.level - beam.level, deeper = next.sizes.DepthInForce() - beam.sizes.DepthInForce();
  end.topStops = !BarRunsOn(level, end.supportWidth, top);
  end.bottomStops = !BarRunsOn(level, end.supportWidth, top - deeper);
}

bool RestsOnFooting(const BeamSpan& span, const StoreyMembers& storey) {
  constexpr Mm kDeeper = 100;  // a footing may lie this much below the beam
  const PlacedBeam& beam = *span.beam;
  const Point start = AxisEnd(beam, kStart), end = AxisEnd(beam, kEnd);
  const auto bottomOf = [](const PlacedBeam& other) { return other.level - other.sizes.DepthInForce(); };
  const auto near = [&](Mm footing) { return footing - bottomOf(beam) > -kDeeper; };
  const auto holds = [&](const auto& outline) { return Holds(outline, start) || Holds(outline, end); };
  for (const BeamEnd& each : span.ends) {
    if (each.beam && bottomOf(*each.beam) - each.beam->below < bottomOf(beam) - beam.below) return false;
  }
  if (std::ranges::any_of(storey.pads, [&](const PlacedPad& pad) { return holds(pad.box) && near(pad.bottom); })) return true;
  const auto strip = std::ranges::find_if(storey.strips, [&](const PlacedStrip& each) { return holds(each.base); });
  return strip != storey.strips.end() && near(strip->bottom);
}

}  // namespace

bool IsBeam(const PlacedBeam& beam) {
  const bool known = beam.outline.straight || beam.record->shape == MemberShape::Arc;
  return known && beam.sizes.WidthInForce() > 0 && beam.sizes.DepthInForce() > 0;
}

bool IsDummy(const PlacedBeam& beam) { return beam.record->dummy; }

Mm ColumnThickening(const KeyPlan& building, int storey) { return storey == 0 ? WithinReach(building.columnThickening) : 0; }

void BeamSpan::Turn() {
  std::swap(ends[kStart], ends[kEnd]);
  if (joints.places == BarJoints::kStart) {
    joints.places = BarJoints::kEnd;
  } else if (joints.places == BarJoints::kEnd) {
    joints.places = BarJoints::kStart;
  }
}

std::vector<BeamSpan> FindBeamSpans(const StoreyMembers& storey, const std::vector<PlacedColumn>& above, const EstimationSpec& spec) {
  std::vector<BeamSpan> spans;
  for (const PlacedBeam& beam : storey.beams) {
    BeamSpan& span = spans.emplace_back();
    span.beam = &beam;
    span.length = BeamLength(*beam.record);
    span.joints = JointsOf(*beam.record);
    span.ends[kStart].topBars = beam.record->topBarLengthAtStart;
    span.ends[kEnd].topBars = beam.record->topBarLengthAtEnd;
    if (!beam.outline.straight) continue;
    span.ends[kStart].haunch = ToMm(beam.record->haunchStart);
    span.ends[kEnd].haunch = ToMm(beam.record->haunchEnd);
  }
  EndSearch search(storey, spans);
  for (std::size_t i = 0; i < spans.size(); ++i) {
    search.FindColumns(spans[i]);
    if (spans[i].beam->outline.straight) search.FindBeams(i);
  }
  search.FindCorners();
  const Nearby<PlacedColumn> columnsAbove(above, &PlacedColumn::box);
  for (BeamSpan& span : spans) {
    FindColumnsAbove(span, columnsAbove);
    SetPositions(span);
    for (BeamEnd& end : span.ends) end.supportWidth = WidthOfSupport(*span.beam, end);
    span.onFooting = span.beam->family == kFoundationBeam && RestsOnFooting(span, storey);
  }
  for (BeamSpan& span : spans) {
    for (const std::size_t at : {kStart, kEnd}) {
      BeamEnd& end = span.ends[at];
      if (!end.next) continue;
      const BeamSpan& next = spans[static_cast<std::size_t>(end.next - storey.beams.data())];
      end.nextPosition = next.ends[1 - at].position;
      end.nextFar = next.ends[at].Carrier();
      SetNext(*span.beam, end, at, spec);
    }
  }
  return spans;
}

Mm SpanSizes::Drop(std::size_t end) const {
  const Mm drop = depth[2 * end] - depth[1];
  return drop >= 0 && drop < depth[2 * end] ? drop : 0;
}

SpanSizes SizesOf(const BeamSpan& span) {
  const BeamSizes section = SizesOf(*span.beam->section);
  const std::array positions{span.ends[kStart].position, span.centre, span.ends[kEnd].position};
  SpanSizes sizes;
  for (std::size_t i = 0; i < positions.size(); ++i) {
    if (positions[i] == 0) continue;
    sizes.width[i] = section.width[static_cast<std::size_t>(positions[i]) - 1];
    sizes.depth[i] = section.depth[static_cast<std::size_t>(positions[i]) - 1];
  }
  return sizes;
}

Mm BeamLength(const BeamPlacementRecord& beam) {
  const Outline outline = OutlineOf(beam);
  double length = 0;
  if (beam.shape == MemberShape::Arc) {
    const BeamArc arc = ArcOf(beam);
    const double radius = ToMm(arc.radius), angle = RoundToHundredths(ArcAngle(radius, ToMm(arc.rise)));
    length = RoundHalfUp(radius * kPi * angle / 180) + 0.0 + beam.arcExtension[0] + beam.arcExtension[1];
  } else if (IsOblique(outline.cls)) {
    const double axis = beam.axisLength != 0 ? ToMm(beam.axisLength) : SegmentLength(outline.axis);
    length = RoundHalfUp(axis - ToMm(beam.outline[kStartTrim]) - ToMm(beam.outline[kEndTrim]));
  } else {
    length = outline.cls == LineClass::Horizontal ? outline.box.Width() : outline.box.Depth();
  }
  return RoundHalfUp(beam.extensionRate == 0 ? length : length * beam.extensionRate / kNoExtension);
}

}  // namespace takeoff
