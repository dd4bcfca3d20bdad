#include "plan/engine/outlines.h"

#include <limits>
#include "common/records/beam_words.h"
#include "plan/engine/formwork.h"

namespace plan {
namespace {

constexpr int kAll = std::numeric_limits<int>::max();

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

// What was entered for the ends stays, except where an end stands in another member.
template <class OnSupport>
void KeepEntered(I32 (&outline)[4], Segment axis, OnSupport onSupport) {
  if (IsOblique(ClassifySegment(axis))) {
    if (outline[kStartTrim] != 0 && onSupport(axis.a)) outline[kStartTrim] = 0;
    if (outline[kEndTrim] != 0 && onSupport(axis.b)) outline[kEndTrim] = 0;
    return;
  }
  Mm Point::*const along = DirectionOf(axis).along;
  Box body = RectangleOf(outline);
  if (body.low.*along != axis.a.*along && onSupport(axis.a)) body.low.*along = axis.a.*along;
  if (body.high.*along != axis.b.*along && onSupport(axis.b)) body.high.*along = axis.b.*along;
  Store(outline, body);
}

// A part that the section has got since it was placed lies in the middle of the other one.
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

class Trimming {
 public:
  Trimming(const StoreyTables& storey, Segment axis, Point offset, const LevelBand& band, bool footing)
      : storey_(storey), axis_(axis), class_(ClassifySegment(axis)), offset_(offset), band_(band), footing_(footing) {}

  void Add(int part, I32 (&outline)[4]) { tiers_[part] = {&outline, Extent(outline)}; }
  bool CutAt(MemberKind kind, int before);  // false: nothing is left
  void Store() const;

 private:
  struct Tier {
    I32 (*outline)[4] = nullptr;
    Segment line;
  };
  Segment Extent(const I32 (&outline)[4]) const;
  void CutInterval(Segment& line, Segment inside) const;
  void CutAtCrossing(Segment& line, Segment inside, Segment cutter, Mm margin) const;

  const StoreyTables& storey_;
  const Segment axis_;
  const LineClass class_;
  const Point offset_;
  const LevelBand band_;
  const bool footing_;
  Tier tiers_[2];
};

Segment Trimming::Extent(const I32 (&outline)[4]) const {  // of the body, on the axis
  if (IsOblique(class_)) {
    const AxisFrame frame(axis_);
    return {axis_.a + Along(frame, ToMm(outline[kStartTrim])), axis_.b - Along(frame, ToMm(outline[kEndTrim]))};
  }
  Mm Point::*const along = DirectionOf(axis_).along;
  Segment line = axis_;
  line.a.*along = RectangleOf(outline).low.*along;
  line.b.*along = RectangleOf(outline).high.*along;
  return line;
}

bool Trimming::CutAt(MemberKind kind, int before) {
  const bool oblique = IsOblique(class_), point = kind == MemberKind::Column || kind == MemberKind::IsolatedFooting;
  const Mm margin = oblique && kind == MemberKind::Column ? 100 : 0;
  for (const Cutter& cutter : CuttersOf(storey_, kind, axis_, band_, footing_ && tiers_[1].outline)) {
    if (cutter.slot >= before) break;
    for (int part = 0; part < 2; ++part) {
      if (!tiers_[part].outline || !cutter.outline[part]) continue;
      Segment& line = tiers_[part].line;
      const LineCrossing crossing = LineCrossesOutline(*cutter.outline[part], line + offset_, margin);
      if (!crossing || crossing.chord.a == crossing.chord.b) continue;
      if (point && !oblique) {
        CutInterval(line, crossing.chord - offset_);
      } else {
        CutAtCrossing(line, crossing.chord - offset_, cutter.line, margin);
      }
    }
  }
  Mm Point::*const along = DirectionOf(axis_).along;
  return std::ranges::any_of(tiers_, [&](const Tier& tier) { return tier.outline && tier.line.a.*along < tier.line.b.*along; });
}

void Trimming::CutInterval(Segment& line, Segment inside) const {
  Mm Point::*const along = DirectionOf(axis_).along;
  const Mm a = line.a.*along, b = line.b.*along, c = inside.a.*along, d = inside.b.*along;
  if (b <= a || d <= c || d <= a || b <= c) return;
  if (a < c && b <= d) line.b.*along = c;
  if (a >= c && b > d) line.a.*along = d;
}

// The end that lies in the cutter, or beyond which the cutter crosses the axis, moves to its face.
void Trimming::CutAtCrossing(Segment& line, Segment inside, Segment cutter, Mm margin) const {
  Point at;
  if (!LineIntersection(axis_, cutter, at) || !NearLine(axis_, at, margin) || !NearLine(cutter, at, margin)) return;
  const auto [along, across] = DirectionOf(axis_);
  const Mm low = inside.a.*along, high = inside.b.*along;
  const auto in = [&](Point end) {
    const auto [from, to] = std::minmax(inside.a.*across, inside.b.*across);
    return low <= end.*along && end.*along <= high && (!IsOblique(class_) || (from <= end.*across && end.*across <= to));
  };
  const Mm beside = IsOblique(class_) ? offset_.x : 0;
  const bool start = in(axis_.a) || (at.*along <= low && high < axis_.b.*along + beside);
  const bool end = in(axis_.b) || (at.*along >= high && axis_.a.*along + beside < low);
  if (start) line.a = inside.b;
  if (end) line.b = inside.a;
}

void Trimming::Store() const {
  for (const auto& [outline, line] : tiers_) {
    if (!outline) continue;
    if (IsOblique(class_)) {
      DiagonalTrims(axis_, line, *outline);
      continue;
    }
    Mm Point::*const along = DirectionOf(axis_).along;
    Box body = RectangleOf(*outline);
    body.low.*along = line.a.*along;
    body.high.*along = line.b.*along;
    plan::Store(*outline, body);
  }
}

}  // namespace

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

bool RecalcBeamOutline(const StoreyTables& storey, Beam& beam) {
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
  const LevelBand band = BeamLevels(ToMm(beam.level), SizesOf(storey.sections, beam).depth);
  KeepEntered(beam.outline, axis, [&](Point end) { return PointOnSupport(storey, end, Part::A, band, &beam); });
  return true;
}

Mm BaseBeyondStem(const ContinuousFootingSectionRecord& section) {
  return (section.baseWidth - (section.stemHeight != 0 ? Mm{section.stemWidth} : 0)) / 2;
}

bool RecalcFootingTiers(const StoreyTables& storey, ContinuousFooting& footing) {
  const auto* section = storey.sections.Of(footing);
  if (!section || section->name.view().empty()) return false;
  const Segment axis = LineOf(footing.axis);
  const FootingSides sides = FootingSideCase(*section);
  const LevelBand band = FootingLevels(ToMm(footing.level), *section);
  const int alignment = footing.alignment;
  if (sides & kBaseOnly) RefitProjections(footing, *section);
  if (sides & kStemOnly) {
    if (IsEmpty(footing.stemOutline)) {
      CentreOn(footing.stemOutline, footing.baseOutline, axis, section->stemWidth);
    } else {
      ResizeAcross(footing.stemOutline, axis, section->stemWidth, alignment);
    }
    KeepEntered(footing.stemOutline, axis, [&](Point end) { return PointOnSupport(storey, end, Part::A, band, &footing); });
  }
  if (sides & kBaseOnly) {
    if (sides == kBaseAndStem) {
      CentreOn(footing.baseOutline, footing.stemOutline, axis, section->baseWidth);
    } else {
      ResizeAcross(footing.baseOutline, axis, section->baseWidth, alignment);
    }
    KeepEntered(footing.baseOutline, axis, [&](Point end) { return PointOnSupport(storey, end, Part::B, band, &footing); });
  }
  return true;
}

bool TrimBeamEnds(const StoreyTables& storey, const KeyPlan& building, Beam& beam) {
  const Outline body = OutlineOf(beam);
  if (!storey.sections.Of(beam) || !body.straight || body.axis.a == body.axis.b) return true;
  const LevelBand band = BeamLevels(ToMm(beam.level), SizesOf(storey.sections, beam).depth);
  Trimming trimming(storey, body.axis, CentreOffset(body), band, false);
  trimming.Add(0, beam.outline);
  if (beam.priority == 0 && !trimming.CutAt(MemberKind::Column, kAll)) return false;
  if (!trimming.CutAt(MemberKind::Beam, storey.beams.SlotOf(beam)) || !trimming.CutAt(MemberKind::ContinuousFooting, kAll)) return false;
  trimming.Store();
  if (beam.jointCode == 0 && FamilyOf(beam) != kSmallBeam) {
    const EndColumns ends = BeamEndColumns(storey, beam);
    const Mm span = BeamLength(beam) + ends.startOverlap + ends.endOverlap;
    if (ends.Count() == 2) beam.jointCode = static_cast<std::uint16_t>(JointsOfSpan(building, span));
  }
  return true;
}

bool TrimFootingEnds(const StoreyTables& storey, ContinuousFooting& footing) {
  const auto* section = storey.sections.Of(footing);
  const Segment axis = LineOf(footing.axis);
  if (!section || ShapeOf(footing) != MemberShape::Straight || axis.a == axis.b) return true;
  const FootingSides sides = FootingSideCase(*section);
  const Outline body = sides == kBaseOnly ? BaseOutline(footing) : StemOutline(footing);
  Trimming trimming(storey, axis, CentreOffset(body), FootingLevels(ToMm(footing.level), *section), true);
  if (sides & kStemOnly) trimming.Add(0, footing.stemOutline);
  if (sides & kBaseOnly) trimming.Add(1, footing.baseOutline);
  const bool left = trimming.CutAt(MemberKind::Column, kAll) && trimming.CutAt(MemberKind::Beam, kAll) &&
                    trimming.CutAt(MemberKind::ContinuousFooting, storey.continuousFootings.SlotOf(footing)) &&
                    trimming.CutAt(MemberKind::IsolatedFooting, kAll);
  if (left) trimming.Store();
  return left;
}

}  // namespace plan
