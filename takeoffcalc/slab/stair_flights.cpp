#include <cmath>

#include "common/rules/lengths.h"
#include "takeoffcalc/slab/stair_parts.h"

namespace stairs {
namespace {

enum Kind { kSlabStair = 2, kTurning = 3 };
enum Turn { kTwoLegs = 1, kFourLegs = 2, kQuarterCircle = 3, kHalfCircle = 4 };
enum Construction { kInclinedSlab = 1, kFoldedPlate = 2 };
enum SlabBars { kUniform = 0, kZoned = 1, kBentBars = 2 };

struct Flight {
  int count, kind, subKind, construction, steps;
  Mm thickness, width, rise, tread;
  Mm walkingWidth = 0;       // turning flights are measured at their middle
  Mm height = 0, going = 0;  // of all steps
  Mm length = 0;             // along its slope
  Mm depth = 0;              // of the concrete, with the steps on it
  Mm outerPath = 0, outerLength = 0;
  std::array<Mm, 2> extension{};  // of a slab stair: level parts at its ends
  Anchored anchored;
  std::array<int, 5> formwork;

  bool Turns() const { return kind == kTurning; }
  bool Folded() const { return construction == kFoldedPlate; }
  bool Round() const { return Turns() && subKind >= kQuarterCircle; }
  Mm Unfolded() const { return WithinReach((std::int64_t{tread} + rise) * steps); }
};

Mm Slanted(double x, double y) { return RoundHalfUp(std::hypot(x, y)); }

Mm TurnPath(int turn, Mm width) {
  constexpr double kFactors[] = {0, 2, 4, kPi / 2, kPi};
  return RoundHalfUp(width * kFactors[turn]);
}
const char* Divisor(const Flight& flight) { return flight.subKind == kQuarterCircle ? "4" : "2"; }

struct Plan {  // of a turn; round ones have no sides
  double m2;
  Mm x = 0, y = 0;
};
Plan PlanOf(const Flight& flight) {
  const Mm width = flight.width, twice = WithinReach(2LL * width);
  const double square = SquareMetres(width, width);
  switch (flight.subKind) {
    case kTwoLegs: return {square, width, width};
    case kFourLegs: return {2 * square, twice, width};
    case kQuarterCircle: return {kPi * square / 4};
    default: return {kPi * square / 2};
  }
}

bool Measure(Flight& flight) {  // false: there is none
  if (flight.kind == 0 || flight.count <= 0 || flight.steps <= 0) return false;
  if (flight.Turns() && (flight.subKind < kTwoLegs || flight.subKind > kHalfCircle)) return false;
  flight.walkingWidth = flight.width;
  flight.height = WithinReach(std::int64_t{flight.steps} * flight.rise);
  flight.going = WithinReach(std::int64_t{flight.steps} * flight.tread);
  if (flight.Turns()) {
    flight.outerPath = TurnPath(flight.subKind, flight.width);
    flight.outerLength = Slanted(flight.outerPath, flight.height);
    flight.walkingWidth = RoundHalfUp(flight.width * 0.7071);
    flight.going = TurnPath(flight.subKind, flight.walkingWidth);
    flight.tread = RoundHalfUp(1.0 * flight.going / flight.steps);
  }
  flight.length = Slanted(flight.going, flight.height);
  flight.depth = flight.thickness;
  if (flight.Folded()) return true;
  if (flight.tread == 0 && flight.rise == 0) return false;
  flight.depth += RoundHalfUp(0.5 * flight.tread * flight.rise / std::hypot(flight.tread, flight.rise));
  return true;
}

// ---- formulas

FormulaText& Squares(FormulaText& text, const Flight& flight) {  // "√{(10x0.250)²+(10x0.180)²}"
  text.Root().Text("{(").Number(flight.steps).Times().Metres(flight.tread).Text(")").Squared();
  return text.Text("+(").Number(flight.steps).Times().Metres(flight.rise).Text(")").Squared().Text("}");
}
FormulaText& RisingPath(FormulaText& text, const Flight& flight, Mm path) {
  text.Root().Text("{").Metres(path).Squared();
  return text.Text("+(").Number(flight.steps).Times().Metres(flight.rise).Text(")").Squared().Text("}");
}
FormulaText& Path(FormulaText& text, const Flight& flight, Mm path, Mm width) {  // "   ! 2.000=2x1.000"
  text.Text("   ! ").Metres(path).Text("=");
  if (flight.Round()) return text.Text("2").Times().Text("3.1416").Times().Metres(width).Text("/").Text(Divisor(flight));
  return text.Text(flight.subKind == kTwoLegs ? "2" : "4").Times().Metres(width);
}
FormulaText& Unfolded(FormulaText& text, const Flight& flight) {
  text.Metres(flight.Unfolded()).Text("=(").Metres(flight.tread).Text("+").Metres(flight.rise).Text(")");
  return text.Times().Number(flight.steps);
}

// ---- quantities

void AddConcrete(TakeoffEngineState& e, const Flight& flight) {
  if (!e.run.materials.concrete) return;
  const Mm length = flight.Folded() ? flight.Unfolded() : flight.length, walk = flight.walkingWidth;
  if (!AddBox(e, flight.count, walk, length, flight.depth)) return;
  if (flight.Turns()) {
    FormulaText width("W ");
    AddFormula(e, Column::Concrete, width.Metres(walk).Text("=").Metres(flight.width).Text("/").Root().Text("2"));
  }
  FormulaText text("H ");
  if (flight.Folded()) {
    Unfolded(text, flight);
    if (flight.Turns()) Path(text, flight, flight.tread, walk).Text("/").Number(flight.steps);
    return AddFormula(e, Column::Concrete, text);
  }
  text.Metres(flight.length).Text("=");
  if (flight.Turns()) {
    Path(RisingPath(text, flight, flight.going), flight, flight.going, walk);
  } else {
    Squares(text, flight);
  }
  AddFormula(e, Column::Concrete, text);

  FormulaText depth("L ");
  depth.Metres(flight.depth).Text("=").Metres(flight.thickness).Text("+").Metres(flight.tread).Times().Metres(flight.rise);
  depth.Text("/2/").Root().Text("(").Metres(flight.tread).Squared().Text("+").Metres(flight.rise).Squared().Text(")");
  if (flight.Turns()) depth.Text("   ! ").Metres(flight.tread).Text("=").Metres(flight.going).Text("/").Number(flight.steps);
  AddFormula(e, Column::Concrete, depth);
}

void AddSoffit(TakeoffEngineState& e, const Flight& flight, int kind) {
  if (!flight.Folded() || !flight.Turns()) {
    AddFace(e, kind, flight.count, flight.walkingWidth, flight.Folded() ? flight.Unfolded() : flight.length);
    return;
  }
  const Plan plan = PlanOf(flight);
  AddArea(e, kind, flight.count, SquareMetres(flight.height, flight.width) + plan.m2, [&](FormulaText& text) {
    const bool several = flight.count > 1;
    text.Text(several ? "(" : "").Metres(flight.width).Times().Metres(flight.height).Text("+");
    if (flight.Round()) {
      text.Text("3.1416").Times().Metres(flight.width).Squared().Text("/").Text(Divisor(flight));
    } else {
      text.Metres(flight.width).Times().Metres(plan.x);
    }
    text.Text(several ? ")" : "");
  });
}

void AddTreads(TakeoffEngineState& e, const Flight& flight, int kind) {
  if (!flight.Turns()) {
    AddFace(e, kind, flight.count, flight.walkingWidth, WithinReach(std::int64_t{flight.steps - 1} * flight.tread));
    return;
  }
  const Plan plan = PlanOf(flight);
  if (!flight.Round()) {
    AddFace(e, kind, flight.count, plan.y, plan.x);
    return;
  }
  AddArea(e, kind, flight.count, plan.m2,
          [&](FormulaText& text) { text.Text("3.1416").Times().Metres(flight.width).Squared().Text("/").Text(Divisor(flight)); });
}

void AddSide(TakeoffEngineState& e, const Flight& flight, int kind, int sides) {
  const bool inclined = flight.construction == kInclinedSlab;
  const Mm path = WithinReach(std::int64_t{flight.outerPath} + flight.height);
  const Mm length = flight.Turns() ? (inclined ? flight.outerLength : path) : inclined ? flight.length : flight.Unfolded();
  if (!AddFace(e, kind, sides, length, flight.depth)) return;
  FormulaText text("W ");
  if (!flight.Turns() && !inclined) {
    Unfolded(text, flight);
  } else {
    text.Metres(length).Text("=");
    if (!flight.Turns()) {
      Squares(text, flight);
    } else if (inclined) {
      RisingPath(text, flight, flight.outerPath);
    } else {
      text.Metres(flight.outerPath).Text("+").Metres(flight.height);
    }
  }
  if (flight.Turns()) Path(text, flight, flight.outerPath, flight.width);
  AddFormula(e, Column::Formwork, text);
}

void AddFormwork(TakeoffEngineState& e, const Flight& flight) {
  if (!e.run.materials.formwork) return;
  const auto& [otherSide, side, treads, risers, soffit] = flight.formwork;
  AddSoffit(e, flight, soffit);
  if (AddFace(e, risers, flight.count, flight.width, flight.height)) {
    FormulaText text("H ");
    text.Metres(flight.height).Text("=").Metres(flight.rise).Times().Number(flight.steps);
    AddFormula(e, Column::Formwork, text);
  }
  AddTreads(e, flight, treads);
  AddSide(e, flight, side, side == otherSide ? 2 * flight.count : flight.count);
  if (side != otherSide) AddSide(e, flight, otherSide, flight.count);
}

// ---- bars

int AcrossPosition(const Flight& flight) {  // by the sides in which the bars are anchored
  constexpr int kPositions[] = {kThroughOpen, kThroughOpenEnd, kThroughAnchored};
  return kPositions[flight.anchored.across[0] + flight.anchored.across[1]];
}

class Bars {
 public:
  Bars(TakeoffEngineState& e, const StairRecord& stair, const Flight& flight) : e_(e), stair_(stair), flight_(flight) {}
  void AddCantilevered(const StairRecord::FlightBars& bars);
  void AddAsSlab();
  void AddOthers();

 private:
  // `length` of one end from whether it is anchored
  template <class Length>
  std::array<Mm, 2> Ends(const std::array<bool, 2>& anchored, Length length) const {
    return {length(anchored[0]), length(anchored[1])};
  }
  std::array<Mm, 2> EndsAlong(LengthSpec rule, int diameter) const {
    return Ends(flight_.anchored.along, [&](bool anchored) { return anchored ? RuleLength(e_, rule, diameter) : 0; });
  }
  void Add(int diameter, Mm length, std::array<Mm, 2> ends, std::int64_t count, int name, int position) {
    AddStairBars(e_, {diameter, flight_.count, length, ends, WithinReach(count), name, position});
  }
  void AddDiagonal(int diameters, Mm pitch);

  TakeoffEngineState& e_;
  const StairRecord& stair_;
  const Flight& flight_;
};

void Bars::AddDiagonal(int diameters, Mm pitch) {
  PitchedBars bars = PitchedBarsOf(diameters, pitch);
  for (int* diameter : {&bars.first, &bars.second}) *diameter = FindDiameterIndex(*diameter, 0, e_.spec) != 0 ? *diameter : 0;
  if (bars.first < bars.second) std::swap(bars.first, bars.second);
  const int count = CountAcross(flight_.walkingWidth, pitch);
  const BarTurn turn = bars.second != 0 ? LaidInTurn(count, OddBar::First) : BarTurn{count, 0};
  const bool inclined = flight_.construction == kInclinedSlab;
  const auto add = [&](int diameter, int of) {
    Add(diameter, inclined ? flight_.length : flight_.Unfolded(), EndsAlong(e_.spec.stair.diagonal, diameter), of, kDiagonalBar,
        inclined ? kAlongSlope : kAlongSteps);
  };
  add(bars.first, turn.first);
  add(bars.second, turn.second);
}

void Bars::AddCantilevered(const StairRecord::FlightBars& bars) {
  const StairRules& rules = e_.spec.stair;
  const auto perStep = [&](int word, StairRules::StepBar bar, int name) {
    const int diameter = word % 100;
    const Mm addition = WithinReach(rules.inWallAdded[bar]);
    const auto ends = Ends(flight_.anchored.across, [&](bool anchored) {
      return anchored ? RuleLength(e_, rules.inWall[bar], diameter) + addition : RuleLength(e_, rules.atTip[bar], diameter);
    });
    Add(diameter, flight_.walkingWidth, ends, std::int64_t{word / 100} * flight_.steps, name, AcrossPosition(flight_));
  };
  perStep(bars.nosingBars, StairRules::kNosing, kNosingBar);
  perStep(bars.underStepBars, StairRules::kUnderStep, kUnderStepBar);
  AddDiagonal(bars.diagonalDiameters, WithinReach(bars.diagonalPitch));
}

// The fields of both flights hold the bars of a slab stair: diameters in the first, pitches in the second
void Bars::AddAsSlab() {
  const auto& [top, bottom, topCentre, bottomCentre, distribution] = stair_.flightBars[0];
  const auto& pitches = stair_.flightBars[1];
  const ZonedBars bars{{PitchedBarsOf(top, pitches.nosingBars), PitchedBarsOf(bottom, pitches.underStepBars)},
                       {PitchedBarsOf(topCentre, pitches.diagonalDiameters), PitchedBarsOf(bottomCentre, pitches.diagonalPitch)}};
  const auto& [along, across] = flight_.anchored;
  constexpr Mm kLeastZoned = 200;
  const Mm length = WithinReach(std::int64_t{flight_.extension[0]} + flight_.length + flight_.extension[1]);
  BarLayer main{length, flight_.walkingWidth, 0, true, true, flight_.depth, along};
  const BarLayer other{flight_.walkingWidth, flight_.length, 0, false, true, flight_.depth, {across[1], across[0]}};
  const std::array otherBars{PitchedBarsOf(distribution[0], pitches.distributionBars[0]),
                             PitchedBarsOf(distribution[1], pitches.distributionBars[1])};
  if (flight_.subKind == kUniform || bars.atEnds == bars.inCentre) {
    AddLayer(e_, main, bars.atEnds);
    AddLayer(e_, other, otherBars);
  } else {
    if (length >= kLeastZoned) main.endZone = length / 4;
    AddZonedLayer(e_, main, bars, flight_.subKind == kBentBars);
    AddZonedLayer(e_, other, {otherBars, otherBars}, false);
  }

  const int receiving = stair_.receivingBars, diameter = receiving % 100;
  const auto ends =
      Ends(across, [&](bool anchored) { return anchored ? RuleLength(e_, e_.spec.stair.across[rule::kTop], diameter, true) : 0; });
  Add(diameter, flight_.walkingWidth, ends, std::int64_t{receiving / 100} * flight_.steps, kReceivingBar, AcrossPosition(flight_));
}

void Bars::AddOthers() {
  const int zigzag = stair_.zigzagBars / 1000, wall = stair_.wallDiagonalBars % 100, upright = stair_.wallVerticalBars;
  const int count = CountAcross(flight_.walkingWidth, stair_.zigzagBars % 1000);
  if (count != 0 && zigzag != 0) {
    Add(zigzag, flight_.Unfolded(), EndsAlong(e_.spec.stair.zigzag, zigzag), count, kZigzagBar, kAlongSteps);
    FormulaText text("D");
    AddFormula(e_, Column::Bars, Unfolded(text.Number(zigzag).Text("  "), flight_));
  }
  const Mm length = flight_.Turns() ? flight_.outerLength : flight_.length;
  if (stair_.wallDiagonalBars / 100 != 0 && wall != 0) {
    Add(wall, length, EndsAlong(e_.spec.stair.wallDiagonal, wall), stair_.wallDiagonalBars / 100, kWallDiagonalBar, kAlongSlope);
    FormulaText text("D");
    if (flight_.Turns())
      AddFormula(e_, Column::Bars, RisingPath(text.Number(wall).Text("  ").Metres(length).Text("="), flight_, flight_.outerPath));
  }
  Add(upright % 100, WithinReach(stair_.wallVerticalLength), {}, std::int64_t{upright / 100} * flight_.steps, kWallVerticalBar,
      kUprightMain);
}

}  // namespace

void TakeFlight(TakeoffEngineState& e, const StairRecord& stair, std::size_t number) {
  const int first = stair.flightCode[0] / 100, code = stair.flightCode[number];
  constexpr int kUniformSlabStair = 20;  // it has no second flight
  if (number == 1 && (first == 0 || first == kUniformSlabStair)) return;
  const auto size = [](const I32& mm) { return std::max(WithinReach(mm), 0); };
  const StairRecord::Flight& sizes = stair.flight[number];
  Flight flight{.count = code % 100,
                .kind = code / 1000,
                .subKind = code / 100 % 10,
                .construction = number == 0 ? stair.construction / 10 % 10 : stair.construction % 10,
                .steps = sizes.steps,
                .thickness = size(sizes.thickness),
                .width = size(sizes.width),
                .rise = size(sizes.rise),
                .tread = size(sizes.tread),
                .anchored = Anchored(stair.endFlags[number]),
                .formwork = FormworkKinds<5>(stair.formwork[number])};
  if (!Measure(flight)) return;
  const bool asSlab = flight.kind == kSlabStair;
  if (asSlab && number == 0) flight.extension = {size(stair.flight[1].thickness), size(stair.flight[1].width)};
  BeginPart(e, flight.count);
  AddConcrete(e, flight);
  AddFormwork(e, flight);
  if (!e.run.materials.bars) return;
  Bars bars(e, stair, flight);
  if (asSlab) {
    bars.AddAsSlab();
  } else {
    bars.AddCantilevered(stair.flightBars[number]);
  }
  bars.AddOthers();
}

}  // namespace stairs
