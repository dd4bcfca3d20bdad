#include "plan/bodies/bodies.h"

#include <cmath>

#include "common/geometry/plan_shape.h"
#include "common/records/beam_words.h"

namespace plan {

using namespace takeoff;

Point CentreOffset(const Outline& body) {
  const Segment centre = CentreLine(body);
  switch (body.cls) {
    case LineClass::Horizontal: return {0, centre.a.y - body.axis.a.y};
    case LineClass::Vertical: return {centre.a.x - body.axis.a.x, 0};
    default: break;
  }
  const AxisFrame frame(body.axis);
  return Across(frame, frame.To(centre.a).y - frame.To(body.axis.a).y);
}

Mm WidthAsSet(const BeamPlacementRecord& beam) {
  const Outline body = OutlineOf(beam);
  if (body.straight) return body.body.Depth();
  if (IsCentredArc(beam)) return 2 * ToMm(ArcOf(beam).outerFace);
  return beam.soffit1Width + beam.soffit2Width;  // nothing else tells it
}

static MemberQuad DrawnOutline(Segment axis, const I32 (&words)[4]) {
  const AxisFrame frame(axis);
  const auto corner = [&](Point from, double along, double left) {
    return Point{static_cast<Mm>(from.x + along * frame.cosine - left * frame.sine),
                 static_cast<Mm>(from.y + along * frame.sine + left * frame.cosine)};
  };
  const double half = ToMm(words[kHalfWidth]), shift = ToMm(words[kShiftToLeft]), start = ToMm(words[kStartTrim]),
               end = -ToMm(words[kEndTrim]);
  return {corner(axis.a, start, shift - half), corner(axis.a, start, shift + half), corner(axis.b, end, shift + half),
          corner(axis.b, end, shift - half)};
}

MemberQuad BeamOutline(const Beam& beam) { return DrawnOutline(LineOf(beam.axis), beam.outline); }
MemberQuad WallOutline(const Wall& wall) { return DrawnOutline(LineOf(wall.axis), wall.outline); }
MemberQuad FootingOutline(const ContinuousFooting& footing, FootingPart part) {
  return DrawnOutline(LineOf(footing.axis), part == kStem ? footing.stemOutline : footing.baseOutline);
}

SectionSizes LoadSectionSizes(const Sections& sections, int family, int section) {
  if (family == kStripFamily) {
    const auto* footing = Registered(sections.continuousFootings, section);
    if (!footing) return {};
    return {FootingSideCase(*footing) == kBaseOnly ? footing->baseWidth : footing->stemWidth,
            footing->baseThickness + footing->haunchHeight + footing->stemHeight};
  }
  const auto* beam = Registered(sections.BeamsOf(family), section);
  if (!beam) return {};
  const BeamSizes sizes = takeoff::SizesOf(*beam);
  return {sizes.WidthInForce(), sizes.DepthInForce()};
}

static Point Turned(Point size, int quarterTurns) { return quarterTurns % 2 == 0 ? size : Point{size.y, size.x}; }

Point BodySize(const ColumnSectionRecord& section, int quarterTurns) {
  return Turned({section.sizeX, section.sizeY == 0 ? section.sizeX : section.sizeY}, quarterTurns);
}

Point BodySize(const IsolatedFootingSectionRecord& section, int quarterTurns) {
  const Mm both = section.sizeX + section.sizeY;
  return Turned(section.shape == ColumnShape::Hexagon ? Point{both, static_cast<Mm>(both * 0.866)} : Point{section.sizeX, section.sizeY},
                quarterTurns);
}

FootingSides FootingSideCase(const ContinuousFootingSectionRecord& section) {
  return static_cast<FootingSides>((section.baseThickness != 0 ? kBaseOnly : 0) + (section.stemHeight != 0 ? kStemOnly : 0));
}

LevelBand BeamLevels(Mm top, Mm depth) { return {top, top - depth, top - depth}; }

LevelBand BeamLevels(const Beam& beam, Mm depth) {
  const Mm bottom = ToMm(beam.level) - depth - beam.buildoutThickness[3];
  return {ToMm(beam.level) + beam.buildoutThickness[1], bottom, bottom};
}

LevelBand FootingLevels(Mm underside, const ContinuousFootingSectionRecord& section) {
  const Mm joint = underside + section.baseThickness + section.haunchHeight;
  return {joint + section.stemHeight, joint, underside};
}

LevelBand FootingLevels(const IsolatedFooting& footing, const IsolatedFootingSectionRecord& section) {
  const Mm underside = ToMm(footing.level), top = underside + section.baseHeight + section.slopeHeight;
  return {top, top, underside};
}

int SpanOverlapCode(Mm top, Mm bottom, const LevelBand& band) {
  if (top <= bottom) return 0;
  int code = 0;
  if (band.top > band.joint && top > band.joint && bottom < band.top) code += top > band.top ? 0x10 : 0x20;
  if (band.joint > band.bottom && top > band.bottom && bottom < band.joint) code += top > band.joint ? 1 : 2;
  return code;
}

}  // namespace plan
