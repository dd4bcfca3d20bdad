#include "plan/bodies/outlines.h"

#include "common/records/beam_words.h"
#include "plan/bodies/formwork.h"

namespace plan {
namespace {

struct Direction {
  Mm Point::*along;
  Mm Point::*across;
};
Direction DirectionOf(Segment axis) {
  return ClassifySegment(axis) == LineClass::Vertical ? Direction{&Point::y, &Point::x} : Direction{&Point::x, &Point::y};
}

bool IsEmpty(const I32 (&outline)[4]) {
  return std::all_of(outline, outline + 4, [](int word) { return word == 0; });
}

Mm WidthOf(const I32 (&outline)[4], Segment axis) {
  if (IsOblique(ClassifySegment(axis))) return 2 * ToMm(outline[kHalfWidth]);
  Mm Point::*const across = DirectionOf(axis).across;
  return RectangleOf(outline).high.*across - RectangleOf(outline).low.*across;
}

// At a free end a base is placed as far beyond its axis as it is beside its stem. Any other length there was entered, and stays.
void RefitProjections(ContinuousFooting& footing, const ContinuousFootingSectionRecord& section) {
  constexpr Mm kRounding = 10;
  const Segment axis = LineOf(footing.axis);
  const Mm before = (WidthOf(footing.baseOutline, axis) - WidthOf(footing.stemOutline, axis)) / 2, now = BaseBeyondStem(section);
  if (before <= 0 || std::abs(now - before) < kRounding) return;
  const auto refit = [&](I32& end, Mm from, int outward) {
    if (std::abs((ToMm(end) - from) * outward - before) < kRounding) end = ToUnits(from + outward * now);
  };
  I32(&base)[4] = footing.baseOutline;
  if (IsOblique(ClassifySegment(axis))) return refit(base[kStartTrim], 0, -1), refit(base[kEndTrim], 0, -1);
  const int along = ClassifySegment(axis) == LineClass::Vertical ? 1 : 0;
  refit(base[along], ToMm(footing.axis[along]), -1);
  refit(base[along + 2], ToMm(footing.axis[along + 2]), 1);
}

}  // namespace

void CentreOn(I32 (&outline)[4], const I32 (&other)[4], Segment axis, Mm width) {
  if (IsOblique(ClassifySegment(axis))) {
    outline[kHalfWidth] = width / 10;
    outline[kShiftToLeft] = other[kShiftToLeft];
    return;
  }
  Mm Point::*const across = DirectionOf(axis).across;
  Box body = IsEmpty(outline) ? Box{axis.a, axis.b} : RectangleOf(outline);
  body.low.*across = RectangleOf(other).Centre().*across - width / 2;
  body.high.*across = body.low.*across + width;
  Store(outline, body);
}

void ResizeAcross(I32 (&outline)[4], Segment axis, Mm width, int alignment) {
  const int keep = 2 - alignment;
  if (IsOblique(ClassifySegment(axis))) {
    const Mm half = ToMm(outline[kHalfWidth]), shift = ToMm(outline[kShiftToLeft]);
    if (shift != 0 && keep != 1) outline[kShiftToLeft] = ToUnits((keep - 1) * (width / 2 - (half - (keep - 1) * shift)));
    outline[kHalfWidth] = width / 10;
    return;
  }
  Mm Point::*const across = DirectionOf(axis).across;
  Box body = RectangleOf(outline);
  body.low.*across -= (width - (body.high.*across - body.low.*across)) * keep / 2;
  body.high.*across = body.low.*across + width;
  Store(outline, body);
}

bool FitWidth(const StoreyTables& storey, Beam& beam) {
  const auto* section = storey.sections.Of(beam);
  const Mm width = !section ? 0 : section->width[1] > 0 ? section->width[1] : section->width[0];
  if (width <= 0) return false;
  if ((beam.soffit1Width == 0) != (beam.soffit2Width == 0)) {  // an unsplit soffit is as wide as the beam
    (beam.soffit1Width != 0 ? beam.soffit1Width : beam.soffit2Width) = static_cast<std::uint16_t>(width);
  }
  BeamFormwork formwork = FormworkOf(beam);
  FitSoffit(formwork, WidthAsSet(beam), width);
  SetFormwork(beam, formwork);
  if (IsCentredArc(beam)) {
    BeamArc arc = ArcOf(beam);
    arc.outerFace = ToUnits(width / 2);
    SetArc(beam, arc);
  }
  if (ShapeOf(beam) != MemberShape::Straight) return true;
  const Segment axis = LineOf(beam.axis);
  ResizeAcross(beam.outline, axis, width, beam.alignment);
  return true;
}

Mm BaseBeyondStem(const ContinuousFootingSectionRecord& section) {
  return (section.baseWidth - (section.stemHeight != 0 ? Mm{section.stemWidth} : 0)) / 2;
}

bool FitWidth(const StoreyTables& storey, ContinuousFooting& footing) {
  const auto* section = storey.sections.Of(footing);
  if (!section || section->name.view().empty()) return false;
  const Segment axis = LineOf(footing.axis);
  const FootingSides sides = FootingSideCase(*section);
  const int alignment = footing.alignment;
  if (sides & kBaseOnly) RefitProjections(footing, *section);
  if (sides & kStemOnly) {
    if (IsEmpty(footing.stemOutline)) {
      CentreOn(footing.stemOutline, footing.baseOutline, axis, section->stemWidth);
    } else {
      ResizeAcross(footing.stemOutline, axis, section->stemWidth, alignment);
    }
  }
  if (sides & kBaseOnly) {
    if (sides == kBaseAndStem) {
      CentreOn(footing.baseOutline, footing.stemOutline, axis, section->baseWidth);
    } else {
      ResizeAcross(footing.baseOutline, axis, section->baseWidth, alignment);
    }
  }
  return true;
}

}  // namespace plan
