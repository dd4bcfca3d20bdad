#include <cmath>

#include "takeoffcalc/slab/stair_parts.h"

namespace stairs {
namespace {

enum Kind { kLevel = 1, kSloped = 2, kStepped = 3, kArc = 4, kHalfCircle = 5 };

struct Wall {
  int kind, count;
  Mm thickness, height, length, rise, step;
  Mm entered;                                  // length, chord or diameter
  Mm wedge = 0, nextLength = 0, nextRise = 0;  // of the second and further walls of a stepped one
  bool Stepped() const { return kind == kStepped; }
};

Mm ArcLength(Mm chord, Mm rise) {
  if (rise == 0) return chord;
  const double half = chord * 0.5, radius = (1.0 * rise * rise + half * half) / (2.0 * rise);
  return RoundHalfUp(radius * kPi * RoundToHundredths(ArcAngle(radius, rise)) / 180);
}

bool Measure(Wall& wall) {  // false: there is none
  if (wall.kind == 0 || wall.count <= 0) return false;
  if (wall.kind == kArc) wall.length = ArcLength(wall.entered, wall.rise);
  if (wall.kind == kHalfCircle) wall.length = static_cast<Mm>(wall.entered * kPi * 0.5);
  if (!wall.Stepped() && wall.kind <= kHalfCircle) return true;
  if (wall.rise == 0 || wall.length == 0) return false;
  const std::int64_t length = wall.length, rise = wall.rise;
  wall.wedge = WithinReach(length * wall.step / (2 * rise));
  wall.nextLength = std::max(wall.length - WithinReach(length * wall.height / (2 * rise)) / 2, 0);
  wall.nextRise = WithinReach(rise * wall.nextLength / length);
  return true;
}

void AddConcrete(TakeoffEngineState& e, const Wall& wall) {
  if (!e.run.materials.concrete) return;
  const auto& [kind, count, thickness, height, length, rise, step, entered, wedge, nextLength, nextRise] = wall;
  if (!wall.Stepped()) {
    if (!AddBox(e, count, length, height, thickness) || kind != kHalfCircle) return;
    FormulaText text("W ");
    AddFormula(e, Column::Concrete, text.Metres(length).Text("=").Metres(entered).Times().Text("3.1416/2"));
    return;
  }
  if (!AddBox(e, 1, length, height, thickness) || !AddBox(e, count - 1, nextLength, height, thickness)) return;
  AddVolume(e, count - 1, CubicMetres(step, wedge, thickness) / 2,
            [&](FormulaText& text) { text.Metres(step).Times().Metres(wedge).Times().Metres(thickness).Text("/2"); });
}

void AddFormwork(TakeoffEngineState& e, const Wall& wall, int kindAndEnds) {
  if (!e.run.materials.formwork) return;
  const int formwork = kindAndEnds / 100, ends = kindAndEnds % 100, others = wall.count - 1;
  if (!wall.Stepped()) {
    AddFace(e, formwork, 2 * wall.count, wall.length, wall.height);
  } else if (AddFace(e, formwork, 2, wall.length, wall.height) && AddFace(e, formwork, 2 * others, wall.nextLength, wall.height)) {
    AddArea(e, formwork, 2 * others, SquareMetres(wall.step, wall.wedge) / 2,
            [&](FormulaText& text) { text.Metres(wall.step).Times().Metres(wall.wedge).Text("/2"); });
    AddFace(e, formwork, others, wall.step, wall.thickness);
  }
  AddFace(e, formwork, ends, wall.height, wall.thickness);
}

void AddBars(TakeoffEngineState& e, const Wall& wall, const StairRecord::HandrailWall& bars) {
  if (!e.run.materials.bars) return;
  const int others = wall.count - 1;
  const auto add = [&](int diameter, int members, Mm length, Mm anchorage, int count, int name, int position) {
    if (members > 0) AddStairBars(e, {diameter, members, length, {anchorage, 0}, count, name, position});
  };

  const int vertical = bars.verticalBars / 1000;
  const Mm pitch = bars.verticalBars % 1000, anchorage = RuleLength(e, e.spec.wall.ordinary.upright, vertical);
  add(vertical, wall.Stepped() ? 1 : wall.count, wall.height, anchorage, CountAcross(wall.length, pitch), kUprightBar, kUprightMain);
  if (wall.Stepped()) {
    add(vertical, others, wall.height, anchorage, CountAcross(wall.nextLength, pitch), kUprightBar, kUprightMain);
    add(vertical, others, wall.step / 2, 0, CountAcross(wall.wedge, pitch), kUprightBar, kUprightMain);
  }

  const auto along = [&](int diameter, int count, int name, int position) {  // as long as the walls
    const bool slopes = wall.kind == kSloped || wall.Stepped() || wall.kind == kHalfCircle;
    const Mm length = slopes ? RoundHalfUp(std::hypot(wall.length, wall.rise)) : wall.length;
    add(diameter, wall.Stepped() ? 1 : wall.count, length, 0, count, name, position);
    if (wall.Stepped()) add(diameter, others, RoundHalfUp(std::hypot(wall.nextLength, wall.nextRise)), 0, count, name, position);
  };
  const bool straight = wall.kind < kArc;
  const int horizontal = bars.horizontalBars / 1000;
  const Mm horizontalPitch = bars.horizontalBars % 1000;
  along(horizontal, CountAcross(wall.height, horizontalPitch), kLevelBar, straight ? kLevelMain : kCurvedShape);
  if (wall.Stepped()) add(horizontal, others, wall.step / 2, 0, CountAcross(wall.wedge, horizontalPitch), kLevelBar, kLevelMain);

  const int upright = bars.verticalEndBars, level = bars.horizontalEndBars;
  add(upright % 100, 1, wall.height, RuleLength(e, e.spec.wall.ordinary.upright, upright % 100), upright / 100, kUprightEndBar,
      kUprightShape);
  along(level % 100, level / 100, kLevelEndBar, straight ? kLevelEndShape : kCurvedShape);
}

}  // namespace

void TakeHandrailWall(TakeoffEngineState& e, const StairRecord& stair, std::size_t number) {
  const auto size = [](const I32& mm) { return std::max(WithinReach(mm), 0); };
  const StairRecord::HandrailWall& record = stair.handrailWall[number];
  Wall wall{.kind = record.kindAndCount / 1000,
            .count = record.kindAndCount % 1000,
            .thickness = size(record.thickness),
            .height = size(record.height),
            .length = size(record.length),
            .rise = size(record.rise),
            .step = size(record.stepLength),
            .entered = size(record.length)};
  if (!Measure(wall)) return;
  BeginPart(e, wall.count);
  AddConcrete(e, wall);
  AddFormwork(e, wall, record.formworkAndEndFaces);
  AddBars(e, wall, record);
}

}  // namespace stairs
