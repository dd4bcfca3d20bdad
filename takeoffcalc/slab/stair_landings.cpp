#include <cmath>

#include "takeoffcalc/slab/arc_formula.h"
#include "takeoffcalc/slab/stair_parts.h"

namespace stairs {
namespace {

constexpr int kSegment = 20;  // kind of a landing between an arc and its chord

struct Landing {
  int count;
  bool round;
  Mm thickness, width, length;  // round: its chord and its rise
  Mm radius = 0, arc = 0;
  int angle = 0;  // whole degrees
  double m2;
  ArcShape Shape() const { return {radius, arc, width, length}; }
};

bool MeasureArc(Landing& landing) {
  const double rise = landing.length, half = landing.width * 0.5;
  landing.radius = RoundHalfUp((rise * rise + half * half) / (2 * rise));
  if (landing.radius == 0) return false;
  landing.angle = RoundHalfUp(ArcAngle(landing.radius, rise));
  landing.arc = RoundHalfUp(landing.radius * kPi * landing.angle / 180);
  landing.m2 = (SquareMetres(landing.arc - landing.width, landing.radius) + SquareMetres(landing.width, rise)) / 2;
  return landing.m2 > 0;
}

void AddConcrete(TakeoffEngineState& e, const Landing& landing) {
  if (!e.run.materials.concrete) return;
  const auto& [count, round, thickness, chord, rise, radius, arc, angle, m2] = landing;
  if (!round) {
    AddBox(e, count, chord, rise, thickness);
    return;
  }
  if (!e.rows.AddConcrete({e.group.concreteKind, count, 0, 0, 0, 0, count * m2 * thickness * 0.001})) return;
  FormulaText text(e.rows.concrete.back().m3);
  AddArcArea(text, landing.Shape()).Times().Metres(thickness).Count(count).Text("   ! ").Metres(radius).Text("=(");
  text.Metres(rise).Squared().Text("+").Metres(chord).Squared().Text("/4)/(2").Times().Metres(rise).Text(")");
  text.Flush(e, Column::Concrete);
  FormulaText along("     ! ");
  along.Metres(arc).Text("=2").Times().Text("3.1416").Times().Metres(radius).Times().Number(angle).Text("/360   ! ").Number(angle);
  along.Text("=180-2").Times().Text("arcsin{(").Metres(radius).Text("-").Metres(rise).Text(")/").Metres(radius).Text("}");
  along.Flush(e, Column::Concrete);
}

void AddFormwork(TakeoffEngineState& e, const Landing& landing, const std::array<int, 5>& kinds) {
  if (!e.run.materials.formwork) return;
  const auto& [unused, otherSide, front, side, soffit] = kinds;
  const int count = landing.count;
  if (landing.round) {
    AddArea(e, soffit, count, landing.m2, [&](FormulaText& text) { AddArcArea(text, landing.Shape()); });
    AddFace(e, front, count, landing.thickness, landing.arc);
    return;
  }
  AddFace(e, soffit, count, landing.width, landing.length);
  AddFace(e, side, count, landing.thickness, landing.length);
  AddFace(e, front, count, landing.thickness, landing.width);
  AddFace(e, otherSide, count, landing.thickness, landing.length);
}

void AddBars(TakeoffEngineState& e, const StairRecord& stair, const Landing& landing, const Anchored& anchored) {
  if (!e.run.materials.bars || landing.width == 0) return;
  const Mm length = landing.round ? RoundHalfUp(landing.m2 * 1e6 / landing.width) : landing.length;  // of a rectangle as large
  const auto laid = [](const I32(&diameters)[2], const I32(&pitches)[2]) {
    return std::array{PitchedBarsOf(diameters[0], pitches[0]), PitchedBarsOf(diameters[1], pitches[1])};
  };
  const auto& [along, across] = anchored;
  AddLayer(e, {.length = length, .width = landing.width, .main = false, .anchored = {across[1], across[0]}},
           laid(stair.landingDistributionBars, stair.landingDistributionPitch));
  AddLayer(e, {.length = landing.width, .width = length, .anchored = along}, laid(stair.landingMainBars, stair.landingMainPitch));
  if (!landing.round) return;
  FormulaText text("Y' ");
  text.Metres(length).Text("=");
  AddArcArea(text, landing.Shape()).Text("/").Metres(landing.width).Flush(e, Column::Bars);
}

}  // namespace

void TakeLanding(TakeoffEngineState& e, const StairRecord& stair, std::size_t number) {
  const auto size = [](const I32& mm) { return std::max(WithinReach(mm), 0); };
  const StairRecord::Landing& sizes = stair.landing[number];
  const int code = stair.landingCode[number], kind = code / 100;
  Landing landing{.count = code % 100,
                  .round = kind == kSegment,
                  .thickness = size(sizes.thickness),
                  .width = size(sizes.width),
                  .length = size(sizes.length),
                  .m2 = 0};
  if (kind == 0 || landing.count <= 0 || landing.length == 0) return;
  if (landing.round && !MeasureArc(landing)) return;
  BeginPart(e, landing.count);
  AddConcrete(e, landing);
  AddFormwork(e, landing, FormworkKinds<5>(stair.formwork[2 + number]));
  AddBars(e, stair, landing, Anchored(stair.endFlags[2 + number]));
}

}  // namespace stairs
