#include "plan/engine/supports.h"

namespace plan {
namespace {

bool OnColumn(const StoreyTables& storey, Point point) {
  return std::ranges::any_of(storey.columns.Used(),
                             [&](const Column& column) { return storey.sections.Of(column) && Holds(BoxOf(column), point); });
}

bool OnBeam(const StoreyTables& storey, Point point, const LevelBand& of, const void* except) {
  return std::ranges::any_of(storey.beams.Used(), [&](const Beam& beam) {
    return &beam != except && storey.sections.Of(beam) && ShapeOf(beam) == kStraight &&
           SpanOverlapCode(of.top, of.joint, BeamLevels(beam, SizesOf(storey.sections, beam).depth)) != 0 && Holds(OutlineOf(beam), point);
  });
}

bool OnFooting(const StoreyTables& storey, Point point, Part part, Mm top, Mm bottom, const void* except) {
  return std::ranges::any_of(storey.continuousFootings.Used(), [&](const ContinuousFooting& footing) {
    const auto* section = storey.sections.Of(footing);
    if (&footing == except || !section || ShapeOf(footing) != kStraight) return false;
    if (part == Part::A && FootingSideCase(*section) == kBaseOnly) return false;
    const int meets = SpanOverlapCode(top, bottom, FootingLevels(ToMm(footing.level), *section));
    return ((meets & kUpperPart) && Holds(StemOutline(footing), point)) || ((meets & kLowerPart) && Holds(BaseOutline(footing), point));
  });
}

bool OnIsolatedFooting(const StoreyTables& storey, Point point, Mm top, Mm bottom) {
  return std::ranges::any_of(storey.isolatedFootings.Used(), [&](const IsolatedFooting& footing) {
    const auto* section = storey.sections.Of(footing);
    return section && (SpanOverlapCode(top, bottom, FootingLevels(footing, *section)) & kWithinLower) && Holds(BoxOf(footing), point);
  });
}

Mm OverlapWithColumn(const Beam& beam, const Column& column) {
  const Outline body = OutlineOf(beam);
  if (!body.straight) return 0;
  const LineCrossing inside = LineCrossesOutline(CornersOf(BoxOf(column)), body.axis + CentreOffset(body));
  return inside ? static_cast<Mm>(SegmentLength(inside.chord)) / 2 : 0;
}

}  // namespace

bool PointOnSupport(const StoreyTables& storey, Point point, Part part, const LevelBand& of, const void* except) {
  const Mm top = part == Part::A ? of.top : of.joint, bottom = part == Part::A ? of.joint : of.bottom;
  if (part == Part::A && (OnColumn(storey, point) || OnBeam(storey, point, of, except))) return true;
  return OnFooting(storey, point, part, top, bottom, except) || OnIsolatedFooting(storey, point, top, bottom);
}

EndColumns BeamEndColumns(const StoreyTables& storey, const Beam& beam) {
  const Segment axis = LineOf(beam.axis);
  const auto under = [&](Point end, int& slot, Mm& overlap) {
    for (const Column& column : storey.columns.Used()) {
      if (column.studColumn != 0 || !Holds(BoxOf(column), end)) continue;
      slot = storey.columns.SlotOf(column);
      overlap = OverlapWithColumn(beam, column);
      return;
    }
  };
  EndColumns ends;
  under(axis.a, ends.start, ends.startOverlap);
  under(axis.b, ends.end, ends.endOverlap);
  return ends;
}

int JointsOfSpan(const KeyPlan& building, Mm span) {
  const int longSpan = building.jointSpans == 0 ? 12000 : (building.jointSpans & 0xFFFF) * 100;
  return span < longSpan ? 1 : 2;
}

}  // namespace plan
