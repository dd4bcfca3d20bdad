#include "plan/engine/supports.h"

namespace plan {
namespace {

bool OnColumn(const StoreyTables& storey, Point point) {
  return std::ranges::any_of(storey.columns.Used(),
                             [&](const Column& column) { return storey.sections.Of(column) && Holds(BoxOf(column), point); });
}

bool OnBeam(const StoreyTables& storey, Point point, const LevelBand& of, const void* except) {
  return std::ranges::any_of(storey.beams.Used(), [&](const Beam& beam) {
    return &beam != except && storey.sections.Of(beam) && ShapeOf(beam) == MemberShape::Straight &&
           SpanOverlapCode(of.top, of.joint, BeamLevels(beam, SizesOf(storey.sections, beam).depth)) != 0 && Holds(OutlineOf(beam), point);
  });
}

bool OnFooting(const StoreyTables& storey, Point point, Part part, Mm top, Mm bottom, const void* except) {
  return std::ranges::any_of(storey.continuousFootings.Used(), [&](const ContinuousFooting& footing) {
    const auto* section = storey.sections.Of(footing);
    if (&footing == except || !section || ShapeOf(footing) != MemberShape::Straight) return false;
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

template <class Row>
Cutter CutterAt(const Row& member, Segment line) {  // a column or isolated footing
  Cutter cutter;
  cutter.box = BoxOf(member);
  cutter.reference = {ToMm(member.referenceX), ToMm(member.referenceY)};
  cutter.line = {{cutter.box.low.x, cutter.reference.y}, {cutter.box.high.x, cutter.reference.y}};
  const MemberQuad outline = IsOblique(ClassifySegment(line)) ? TurnedSquare(cutter.box, AxisFrame(line)) : CornersOf(cutter.box);
  cutter.outline[0] = cutter.outline[1] = outline;
  return cutter;
}

Mm OverlapWithColumn(const Beam& beam, const Column& column) {
  const Outline body = OutlineOf(beam);
  if (!body.straight) return 0;
  const LineCrossing inside = LineCrossesOutline(CornersOf(BoxOf(column)), body.axis + CentreOffset(body));
  return inside ? static_cast<Mm>(SegmentLength(inside.chord)) / 2 : 0;
}

}  // namespace

std::vector<Cutter> CuttersOf(const StoreyTables& storey, MemberKind kind, Segment line, const LevelBand& of, bool withBase) {
  const Sections& sections = storey.sections;
  std::vector<Cutter> cutters;
  const auto add = [&](int slot, Cutter cutter) {
    cutter.slot = slot;
    if (cutter.outline[0] || cutter.outline[1]) cutters.push_back(cutter);
  };
  const auto meets = [&](int part, const LevelBand& other) {
    return part == 0 ? SpanOverlapCode(of.top, of.joint, other) : SpanOverlapCode(of.joint, of.bottom, other);
  };
  if (kind == MemberKind::Column) {
    for (const Column& column : storey.columns.Used()) {
      if (!sections.Of(column) || column.studColumn != 0) continue;
      Cutter cutter = CutterAt(column, line);
      cutter.outline[1].reset();
      add(storey.columns.SlotOf(column), cutter);
    }
  }
  if (kind == MemberKind::Beam) {
    for (const Beam& beam : storey.beams.Used()) {
      const Outline body = OutlineOf(beam);
      if (!sections.Of(beam) || !body.straight || !meets(0, BeamLevels(beam, SizesOf(sections, beam).depth))) continue;
      add(storey.beams.SlotOf(beam), {0, {body.quad, {}}, body.axis, {}, {}});
    }
  }
  if (kind == MemberKind::ContinuousFooting) {
    for (const ContinuousFooting& footing : storey.continuousFootings.Used()) {
      const auto* section = sections.Of(footing);
      if (!section || ShapeOf(footing) != MemberShape::Straight) continue;
      Cutter cutter{0, {}, LineOf(footing.axis), {}, {}};
      for (int part = 0; part < 2; ++part) {
        const int code = meets(part, FootingLevels(ToMm(footing.level), *section));
        if (code & kUpperPart) {
          cutter.outline[part] = StemOutline(footing).quad;
        } else if (withBase && (code & kWithinLower) && (FootingSideCase(*section) & kBaseOnly)) {
          cutter.outline[part] = BaseOutline(footing).quad;
        }
      }
      add(storey.continuousFootings.SlotOf(footing), cutter);
    }
  }
  if (kind == MemberKind::IsolatedFooting && withBase) {
    for (const IsolatedFooting& footing : storey.isolatedFootings.Used()) {
      const auto* section = sections.Of(footing);
      if (!section) continue;
      Cutter cutter = CutterAt(footing, line);
      for (int part = 0; part < 2; ++part) {
        if (!(meets(part, FootingLevels(footing, *section)) & kWithinLower)) cutter.outline[part].reset();
      }
      add(storey.isolatedFootings.SlotOf(footing), cutter);
    }
  }
  return cutters;
}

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
