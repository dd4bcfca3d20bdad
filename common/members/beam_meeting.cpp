#include "common/members/beam_meeting.h"

#include <cstdlib>

#include "common/members/bar_sizes.h"

namespace takeoff {
namespace {

Band LevelsOf(const PlacedBeam& beam) { return {beam.level, beam.level - beam.sizes.DepthInForce()}; }

// Its faces belong to it: a beam may stand with one of them on the line where others end
bool Reaches(const Outline& beam, Point p) {
  return Holds(Widened(beam.box, kPlanUnit, kPlanUnit), p) && Holds(Widened(beam.body, kPlanUnit, kPlanUnit), AxisFrame(beam.axis).To(p));
}

bool IsOther(const PlacedBeam& beam, const PlacedBeam& other) {
  return &beam != &other && other.outline.Exists() && BandOverlap(LevelsOf(beam), LevelsOf(other)) != 0;
}

void FindCarrier(const PlacedBeam& beam, Point at, const StoreyMembers& storey, BeamMeeting& meeting) {
  for (const PlacedColumn& column : storey.columns) {
    if (!Holds(column.box, at)) continue;
    meeting.column = &column;
    meeting.half = (beam.outline.cls == LineClass::Vertical ? column.box.Depth() : column.box.Width()) / 2;
    return;
  }
  for (const PlacedBeam& other : storey.beams) {
    Point cross;
    Segment chord;
    if (!IsOther(beam, other) || !Reaches(other.outline, at) || !LineIntersection(beam.outline.axis, other.outline.axis, cross)) continue;
    if (LineThroughQuad(other.outline.quad, beam.outline.axis, kPlanMargin, chord) != Crossing::AcrossFace) return;
    meeting.crossing = &other;
    meeting.half = RoundHalfUp(SegmentLength(chord)) / 2;
    return;
  }
}

// Bars bend from one beam into the next when it lies no more than a step away
bool BarsBendInto(const PlacedBeam& beam, const PlacedBeam& next, Mm half, const EstimationSpec& spec) {
  const AxisFrame frame(beam.outline.axis);
  const Box &own = beam.outline.body, other = BoxIn(frame, next.outline.quad);
  const Mm offset = std::max(std::abs(own.low.y - other.low.y), std::abs(own.high.y - other.high.y));
  return BarRunsOn(BendLimitOf(spec, BendRules::kLevelStep), half, beam.level - next.level) &&
         BarRunsOn(BendLimitOf(spec, BendRules::kSideStep), half, offset);
}

}  // namespace

BeamMeeting MeetingAt(const PlacedBeam& beam, std::size_t end, const StoreyMembers& storey, const EstimationSpec& spec) {
  const Point at = end == 0 ? beam.outline.axis.a : beam.outline.axis.b;
  BeamMeeting meeting;
  if (!beam.outline.Exists()) return meeting;
  FindCarrier(beam, at, storey, meeting);
  const auto carried = [&](Point p) { return meeting.column ? Holds(meeting.column->box, p) : Reaches(meeting.crossing->outline, p); };
  for (const PlacedBeam& other : storey.beams) {
    const Outline& outline = other.outline;
    Segment chord;
    if (!IsOther(beam, other) || &other == meeting.crossing || outline.cls != beam.outline.cls) continue;
    const Crossing crossing = LineThroughQuad(outline.quad, beam.outline.axis, kPlanMargin, chord);
    if (meeting.column || meeting.crossing) {
      if ((!carried(outline.axis.a) && !carried(outline.axis.b)) || crossing != Crossing::AlongMember) continue;
      if (!BarsBendInto(beam, other, meeting.half, spec)) continue;
    } else {
      if (other.level != beam.level || !Reaches(outline, at)) continue;
      if (crossing == Crossing::AcrossFace) return meeting;
    }
    meeting.next = &other;
    return meeting;
  }
  return meeting;
}

}  // namespace takeoff
