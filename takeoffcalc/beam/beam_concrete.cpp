#include "common/geometry/number_texts.h"
#include "takeoffcalc/beam/beam_group.h"
#include "takeoffcalc/engine/formula.h"

namespace beams {
namespace {

void AddBox(TakeoffEngineState& e, Mm width, Mm depth, Mm length) {
  const double m3 = CubicMetres(width, depth, length) * e.group.count;
  if (m3 > 0 && e.rows.AddConcrete({e.group.concreteKind, e.group.count, width, depth, length, 0, m3}))
    e.csv.AddSizes(width, depth, length);
}

void AddBody(TakeoffEngineState& e, const BeamGroup& group) {
  const auto& [width, depth] = group.sizes;
  const Mm length = group.length;
  if (group.Haunched()) return AddBox(e, width[1], depth[1], length);
  const bool tapersInDepth = depth[0] != depth[2], tapersInWidth = width[0] != width[2];
  if (!tapersInDepth && !tapersInWidth) return AddBox(e, width[0], depth[0], length);
  if (tapersInDepth != tapersInWidth) {
    const auto& ends = tapersInDepth ? depth : width;
    const Mm other = tapersInDepth ? width[0] : depth[0];
    return AddOwnVolume(e, CubicMetres(ends[0] + ends[2], length, other) / 2, [&](FormulaText& text) {
      text.Metres(length).Times().Text("(").Metres(ends[0]).Text("+").Metres(ends[2]).Text(")").Times().Metres(other).Text("/2");
    });
  }
  const double m3 =
      (CubicMetres(2.0 * width[0] + width[2], depth[0], length) + CubicMetres(width[0] + 2.0 * width[2], depth[2], length)) / 6;
  AddOwnVolume(e, m3, [&](FormulaText& text) {
    text.Metres(length).Times().Text("{(2").Times().Metres(width[0]).Text("+").Metres(width[2]).Text(")").Times().Metres(depth[0]);
    text.Text("+(").Metres(width[0]).Text("+2").Times().Metres(width[2]).Text(")").Times().Metres(depth[2]).Text("}/6");
  });
}

void WriteArc(TakeoffEngineState& e, const BeamGroup& group) {
  const BeamPlacementRecord& record = *group.Beam().record;
  const Mm radius = ToMm(ArcOf(record).radius), rise = ToMm(ArcOf(record).rise);
  const Mm chord = RoundHalfUp(SegmentLength(group.Beam().outline.axis) / 5) * 5;
  const std::string angle = FormatHundredths(RoundHalfUp(ArcAngle(radius, rise) * 100));
  const Mm straight = WithinReach(std::int64_t{record.arcExtension[0]} + record.arcExtension[1]);
  FormulaText text("L ");
  text.Metres(group.length).Text("=2").Times().Text("3.1416").Times().Metres(radius).Times().Text(angle).Text("ﾟ/360ﾟ");
  if (straight != 0) text.Text(straight > 0 ? "+" : "-").Metres(std::abs(straight));
  text.Text("   ! ").Metres(radius).Text("=(").Metres(rise).Squared().Text("+").Metres(chord).Squared().Text("/4)/(2");
  text.Times().Metres(rise).Text(")").Text("   ! ").Text(angle).Text("ﾟ=180ﾟ-2").Times().Text("arcsin{(");
  text.Metres(radius).Text("-").Metres(rise).Text(")/").Metres(radius).Text("}").FlushBody(e);
}

// ---- haunches

struct Haunch {
  Mm length = 0, width = 0, depth = 0, drop = 0;
  bool wider = false;
  bool Exists() const { return wider || drop > 0; }
  bool operator==(const Haunch&) const = default;
};

void AddWedge(TakeoffEngineState& e, int places, Mm outer, Mm inner, Mm across, Mm length) {
  AddOwnVolume(e, CubicMetres(outer - inner, across, length) / 2 * places, [&](FormulaText& text) {
    if (places > 1) text.Number(places).Times();
    text.Text("(").Metres(outer).Text("-").Metres(inner).Text(")").Times().Metres(across).Times().Metres(length).Text("/2");
  });
}

void AddHaunch(TakeoffEngineState& e, const Haunch& haunch, int places, Mm width, Mm depth) {
  if (!haunch.wider) return AddWedge(e, places, haunch.depth, depth, haunch.width, haunch.length);
  AddWedge(e, places, haunch.width, width, depth, haunch.length);
  if (haunch.drop == 0) return;
  AddOwnVolume(e, CubicMetres(2.0 * haunch.width + width, haunch.length, haunch.drop) / 6 * places, [&](FormulaText& text) {
    if (places > 1) text.Number(places).Times();
    text.Metres(haunch.length)
        .Times()
        .Metres(haunch.drop)
        .Times()
        .Text("(")
        .Metres(width)
        .Text("+2")
        .Times()
        .Metres(haunch.width)
        .Text(")/6");
  });
}

}  // namespace

void AddConcrete(TakeoffEngineState& e, const BeamGroup& group) {
  if (!e.run.materials.concrete) return;
  AddBody(e, group);
  if (!group.Beam().outline.straight) WriteArc(e, group);
}

void AddHaunchConcrete(TakeoffEngineState& e, const BeamGroup& group) {
  if (!e.run.materials.concrete || !group.Haunched()) return;
  const auto& [width, depth] = group.sizes;
  std::array<Haunch, 2> haunches;
  for (std::size_t end = 0; end < 2; ++end) {
    const Mm length = group.First().ends[end].haunch;
    if (length != 0) haunches[end] = {length, width[2 * end], depth[2 * end], group.sizes.Drop(end), width[2 * end] != width[1]};
  }
  if (haunches[0] == haunches[1]) {
    if (haunches[0].Exists()) AddHaunch(e, haunches[0], 2, width[1], depth[1]);
    return;
  }
  for (const Haunch& haunch : haunches) {
    if (haunch.Exists()) AddHaunch(e, haunch, 1, width[1], depth[1]);
  }
}

void AddHaunches(TakeoffEngineState& e, const BeamGroup& group) {
  e.rows.PadToCommonRow();
  const int row = e.rows.CommonRows();
  AddHaunchConcrete(e, group);
  AddHaunchFormwork(e, group);
  if (e.rows.CommonRows() > row) e.rows.Head(row) = {"  ﾊﾝﾁ ", ' ', 0};
}

}  // namespace beams
