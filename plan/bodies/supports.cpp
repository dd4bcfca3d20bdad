#include "plan/bodies/supports.h"

namespace plan {
namespace {

bool OnColumn(const StoreyTables& storey, Point point) {
  return std::ranges::any_of(storey.columns.Used(),
                             [&](const Column& column) { return storey.sections.Of(column) && Holds(BoxOf(column), point); });
}

bool OnIsolatedFooting(const StoreyTables& storey, Point point, Mm top, Mm bottom) {
  return std::ranges::any_of(storey.isolatedFootings.Used(), [&](const IsolatedFooting& footing) {
    const auto* section = storey.sections.Of(footing);
    return section && (SpanOverlapCode(top, bottom, FootingLevels(footing, *section)) & kWithinLower) && Holds(BoxOf(footing), point);
  });
}

template <class Row>
Cutter CutterAt(const Row& member) {
  const Box box = BoxOf(member);
  return {{true, true}, box, {ToMm(member.referenceX), ToMm(member.referenceY)}};
}

Mm OverlapWithColumn(const Beam& beam, const Column& column) {
  const Outline body = OutlineOf(beam);
  if (!body.straight) return 0;
  const LineCrossing inside = LineCrossesOutline(CornersOf(BoxOf(column)), body.axis + CentreOffset(body));
  return inside ? static_cast<Mm>(SegmentLength(inside.chord)) / 2 : 0;
}

}  // namespace

std::vector<Cutter> CuttersOf(const StoreyTables& storey, MemberKind kind, Segment line, const LevelBand& of) {
  constexpr Mm kBeside = 1000;
  const Box reach = Widened(BoxBetween(line.a, line.b), kBeside, kBeside);
  std::vector<Cutter> cutters;
  if (kind == MemberKind::Column) {
    for (const Column& column : storey.columns.Used()) {
      if (!storey.sections.Of(column) || column.studColumn != 0 || Apart(BoxOf(column), reach)) continue;
      cutters.push_back(CutterAt(column));
      cutters.back().cuts[1] = false;
    }
  }
  if (kind == MemberKind::IsolatedFooting) {
    for (const IsolatedFooting& footing : storey.isolatedFootings.Used()) {
      const auto* section = storey.sections.Of(footing);
      if (!section || Apart(BoxOf(footing), reach)) continue;
      const LevelBand levels = FootingLevels(footing, *section);
      Cutter cutter = CutterAt(footing);
      if (!(SpanOverlapCode(of.top, of.joint, levels) & kWithinLower)) cutter.cuts[0] = false;
      if (!(SpanOverlapCode(of.joint, of.bottom, levels) & kWithinLower)) cutter.cuts[1] = false;
      if (cutter.cuts[0] || cutter.cuts[1]) cutters.push_back(cutter);
    }
  }
  return cutters;
}

bool PointOnSupport(const StoreyTables& storey, Point point, Part part, const LevelBand& of) {
  const Mm top = part == Part::A ? of.top : of.joint, bottom = part == Part::A ? of.joint : of.bottom;
  return (part == Part::A && OnColumn(storey, point)) || OnIsolatedFooting(storey, point, top, bottom);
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
  const JointSpans from = building.jointSpans == 0 ? JointSpans{30, 120} : JointSpans::Of(building.jointSpans);
  return (span >= from.one * 100) + (span >= from.two * 100);
}

}  // namespace plan
