#include "common/buildout/slab_buildout.h"

#include <cmath>
#include <utility>

#include "common/core/number.h"
#include "common/core/text.h"
#include "common/rules/lengths.h"
#include "common/rules/splices.h"

namespace takeoff {
namespace {

double Hundredths(double x) { return RoundHalfUp(x * 100) / 100.0; }
constexpr double kLeast = 0.005;  // of a rounded quantity: 0.01 has no exact image

// A formula as the printers' fonts show it: a sign for what it is about, "x" for "times" and "^" for "squared"
enum Sign : char { kVolume = '\x41', kArea = '\x42', kSide = '\x43', kTimes = '\x44', kSquared = '\x45' };
std::string Formula(Sign about, std::string_view text, int count = 1) {
  std::string shown{'\xF5', about, ' '};
  for (const char c : text) {
    if (c == 'x' || c == '^') {
      shown.append({'\xF5', c == 'x' ? kTimes : kSquared});
    } else {
      shown += c;
    }
  }
  return count == 1 ? shown : shown + '\xF5' + char{kTimes} + std::to_string(count);
}

void AddFormulas(BuildoutSheet& sheet, std::initializer_list<std::string> formulas) {
  constexpr int kWidth = 40;
  std::string line;
  for (std::string formula : formulas) {
    PadRight(kWidth, formula);
    line += formula;
  }
  sheet.AddComment(line);
}

// ---- concrete and formwork

class Lines {
 public:
  Lines(const SlabBuildout& slab, BuildoutSheet& sheet) : slab_(slab), sheet_(sheet) {}
  void AddConcrete(double m3) {
    if (m3 < kLeast) return;
    beside_ = &sheet_.AddConcreteLine();
    const bool box = slab_.kind == SlabOpeningKind::Rectangle || slab_.kind == SlabOpeningKind::RectangularVoid;
    const Mm depth = slab_.kind == SlabOpeningKind::Rectangle ? slab_.thickness : slab_.voidLength;
    SetConcrete(*beside_, box ? slab_.sizeX : 0, box ? slab_.sizeY : 0, box ? depth : 0, -slab_.count, slab_.concreteKind);
    beside_->concreteVolume = -m3;
  }
  void AddFormwork(int kind, Mm width, Mm length, int places, double m2) {
    if (kind == 0 || m2 < kLeast) return;
    BuildoutLineRecord& line = beside_ ? *std::exchange(beside_, nullptr) : sheet_.AddConcreteLine();
    SetFormwork(line, width, length, places, kind);
    line.formworkArea = places < 0 ? -m2 : m2;
  }

 private:
  const SlabBuildout& slab_;
  BuildoutSheet& sheet_;
  BuildoutLineRecord* beside_ = nullptr;  // the concrete, until a formwork stands there, too
};

void AddOpenings(const SlabBuildout& slab, BuildoutSheet& sheet) {
  const int count = slab.count;
  const bool rectangle = slab.kind == SlabOpeningKind::Rectangle;
  const double metres = slab.thickness * 0.001 * count;
  Lines lines(slab, sheet);
  lines.AddConcrete(rectangle ? LineVolume(slab.sizeX, slab.sizeY, slab.thickness, -count) : Hundredths(slab.area * metres));
  if (sheet.concreteLines != 0) SetName(sheet.lines[0], "ｽﾗﾌ開口");

  const Mm width = rectangle ? slab.sizeX : 0, length = rectangle ? slab.sizeY : 0;
  const double face = rectangle ? LineArea(width, length, -count) : Hundredths(slab.area * count);
  lines.AddFormwork(slab.bottomFormwork, width, length, -count, face);
  const double round = slab.sizeX * 0.001 * kPi;
  const bool sized = slab.kind != SlabOpeningKind::Circle;
  const double side = sized ? LineArea(slab.perimeter, slab.thickness, count) : Hundredths(round * metres);
  lines.AddFormwork(slab.sideFormwork, sized ? slab.perimeter : 0, sized ? slab.thickness : 0, count, side);
  if (slab.kind != SlabOpeningKind::ByArea) lines.AddFormwork(slab.topFormwork, width, length, -count, face);
}

void ExplainCircles(const SlabBuildout& slab, BuildoutSheet& sheet) {
  const int count = slab.count;
  const double diameter = slab.sizeX * 0.001, thickness = slab.thickness * 0.001;
  const double volume = Hundredths(slab.area * thickness * count), area = Hundredths(slab.area * count),
               side = Hundredths(diameter * kPi * thickness * count);
  std::string concrete;  // until it stands in a line
  if (volume >= kLeast) concrete = Formula(kVolume, Format("%.2f＝(%.3f/2)^x3.1416x%.3f", volume, diameter, thickness), count);
  if ((slab.bottomFormwork != 0 || slab.topFormwork != 0) && area >= kLeast)
    AddFormulas(sheet, {std::exchange(concrete, {}), Formula(kArea, Format("%.2f＝(%.3f/2)^x3.1416", area, diameter), count)});
  if (slab.sideFormwork != 0 && side >= kLeast)
    AddFormulas(sheet, {std::exchange(concrete, {}), Formula(kArea, Format("%.2f＝%.3fx3.1416x%.3f", side, diameter, thickness), count)});
  if (!concrete.empty()) AddFormulas(sheet, {concrete});
}

void ExplainArea(const SlabBuildout& slab, BuildoutSheet& sheet) {
  const double thickness = slab.thickness * 0.001, volume = Hundredths(slab.area * thickness * slab.count);
  std::string concrete, side;
  if (volume >= kLeast) concrete = Formula(kVolume, Format("%.2f＝%.3fx%.3f", volume, slab.area, thickness), slab.count);
  const bool cut = std::ranges::any_of(slab.bars[0], [](const PitchedBars& bars) { return bars.first != 0; });
  if (cut && slab.sizeX > 0) side = Formula(kSide, Format("%d＝√%.0f (mm^)", slab.sizeX, slab.area * 1e6));
  if (!concrete.empty() || !side.empty()) AddFormulas(sheet, {concrete, "", side});
}

void AddVoids(const SlabBuildout& slab, BuildoutSheet& sheet) {
  const double length = slab.voidLength * 0.001, one = slab.area * length, volume = Hundredths(one * slab.count);
  const double surface = LineArea(slab.perimeter, slab.voidLength, slab.count);
  Lines lines(slab, sheet);
  lines.AddConcrete(volume);
  lines.AddFormwork(slab.bottomFormwork, slab.perimeter, slab.voidLength, slab.count, surface);
  if (sheet.concreteLines == 0) return;
  SetName(sheet.lines[0], "中空ｽﾗﾌ");
  if (slab.bottomFormwork != 0 && surface >= kLeast) ++sheet.concreteLines;  // the next line stays free

  if (slab.kind == SlabOpeningKind::RectangularVoid || volume < kLeast) return;
  const double diameter = slab.sizeX * 0.001;
  if (slab.kind == SlabOpeningKind::RoundVoid) {
    AddFormulas(sheet, {Formula(kVolume, Format("%.4f＝(%.3f/2)^x3.1416x%.3f", one, diameter, length)),
                        Formula(kArea, Format("%.3f＝%.3fx3.1416", diameter * kPi, diameter))});
  } else {
    AddFormulas(sheet, {Formula(kVolume, Format("%.4f＝%.3fx%.3f", one, slab.area, length)), ""});
  }
  AddFormulas(sheet, {Formula(kVolume, Format("%.2f＝%.4fx%d", volume, one, slab.count))});
}

// ---- bars that an opening cuts, and those around it

class OpeningBars {
 public:
  OpeningBars(const SlabBuildout& slab, const EstimationSpec& spec, BuildoutSheet& sheet) : slab_(slab), spec_(spec), sheet_(sheet) {}
  void Add(std::size_t set);

 private:
  struct Cut {
    int diameter, count;
  };
  // Of a row of bars: they lie along one side of the opening and are spaced along the other
  Mm Across(std::size_t row) const { return row < 2 ? slab_.sizeX : slab_.sizeY; }
  Mm Along(std::size_t row) const { return row < 2 ? slab_.sizeY : slab_.sizeX; }
  std::array<Cut, 2> CutBars(std::size_t set, std::size_t row) const;
  void Add(int kind, int diameter, Mm length, Mm anchorage, int count, int places);
  void AddReinforcement(std::size_t set);

  const SlabBuildout& slab_;
  const EstimationSpec& spec_;
  BuildoutSheet& sheet_;
};

std::array<OpeningBars::Cut, 2> OpeningBars::CutBars(std::size_t set, std::size_t row) const {
  const PitchedBars& bars = slab_.bars[set][row];
  if (!bars.Exist()) return {};
  const int count = CountAtPitch(Across(row), WithinReach((bars.second != 0 ? 2LL : 1LL) * bars.pitch), {0, 0});
  return {{{bars.first, count}, {bars.second, count}}};
}

void OpeningBars::Add(int kind, int diameter, Mm length, Mm anchorage, int count, int places) {
  const double splices = CountGeneralSplices(spec_, diameter, length + 2.0 * anchorage);
  AddBuildoutBar(sheet_, {kind, diameter, length, anchorage, anchorage, 0, count, splices, places}, spec_, WeldLimit::Slabs);
}

void OpeningBars::AddReinforcement(std::size_t set) {
  const SlabOpeningRules& rules = spec_.slabOpening;
  const auto anchorage = [&](LengthSpec rule, int diameter) {
    return static_cast<Mm>(EvaluateLengthSpec(spec_, rule, {diameter, slab_.strength}));
  };
  const int chosen = OpeningBarSize(spec_);
  for (const std::size_t row : {0u, 2u}) {  // equal bars at the top and at the bottom become one line
    std::array top = CutBars(set, row), bottom = CutBars(set, row + 1);
    for (Cut& above : top) {
      const auto same = std::ranges::find(bottom, above.diameter, &Cut::diameter);
      if (above.diameter == 0 || same == bottom.end()) continue;
      above.count += same->count;
      *same = {};
    }
    for (const auto& layer : {top, bottom}) {
      for (const Cut& bars : layer) {
        if (bars.diameter == 0) continue;
        const int diameter = chosen != 0 ? chosen : bars.diameter;
        Add(kSlabReinforcement, diameter, Along(row), anchorage(rules.perimeterAnchorage, diameter), bars.count, slab_.count);
      }
    }
  }
  const int corner = rules.diagonalDiameter;
  if (set == 0 && corner != 0)
    Add(kSlabReinforcement, corner, 0, anchorage(rules.diagonalAnchorage, corner), WithinReach(4LL * rules.diagonalBars), slab_.count);
}

void OpeningBars::Add(std::size_t set) {
  const Mm longer = std::max(slab_.sizeX, slab_.sizeY);
  const auto fitsBetween = [&](std::size_t row) {
    const Mm first = slab_.bars[set][row].pitch, second = slab_.bars[set][row + 1].pitch;
    return (first > 0 && second > 0 ? std::min(first, second) : std::max(first, second)) >= longer;
  };
  if (fitsBetween(0) && fitsBetween(2)) return;
  for (std::size_t row = 0; row < 4; ++row) {
    for (const Cut& bars : CutBars(set, row))
      Add(row % 2 == 0 ? kSlabTop : kSlabBottom, bars.diameter, Along(row), 0, bars.count, -slab_.count);
  }
  if (set == 0 && slab_.gridBars.Exist() && slab_.gridBars.pitch >= longer)
    Add(kSlabGrid, slab_.gridBars.first, slab_.thickness, 0, 1, -slab_.count);
  if (longer <= spec_.slabOpening.upperBound) AddReinforcement(set);
}

// Which of the section's bars lie along y: 0 those along the slab's short side, as the main bars of a cantilever, 1 those along the long one
std::size_t BarsAlongY(const PlacedSlab& slab) { return LongSideIsAlongX(slab.box) == BarsAreTurned(slab) ? 1 : 0; }

}  // namespace

int OpeningBarSize(const EstimationSpec& spec) { return NominalDiameterOfIndex(spec.slabOpening.perimeterSize); }

SlabBuildout BuildoutOf(const PlacedSlab& slab, const SlabPlace& place) {
  const SlabPlacementRecord& record = *slab.record;
  SlabBuildout buildout;
  buildout.thickness = slab.thickness;
  buildout.concreteKind = place.concreteKind;
  buildout.strength = place.strength;
  buildout.hasBars = (record.buildoutFlags.flags & kWithoutBars) == 0;
  const std::size_t alongY = BarsAlongY(slab);
  for (std::size_t set = 0; set < 2; ++set) {
    for (std::size_t row = 0; row < 4; ++row)
      buildout.bars[set][row] = BarsOf(*slab.section, set, row / 2 ^ alongY, row % 2, SlabPart::Centre);
  }
  buildout.gridBars = PitchedBarsOf(slab.section->gridBarDiameter, slab.section->gridBarPitch);

  const SlabOpeningKind kind = record.openingKind;
  if (kind < SlabOpeningKind::Rectangle || kind > SlabOpeningKind::VoidByArea) return buildout;
  buildout.kind = kind;
  const Mm first = std::max(WithinReach(record.openingSize[0]), 0), second = std::max(WithinReach(record.openingSize[1]), 0);
  const bool round = kind == SlabOpeningKind::Circle || kind == SlabOpeningKind::RoundVoid,
             byArea = kind == SlabOpeningKind::ByArea || kind == SlabOpeningKind::VoidByArea;
  buildout.sizeX = first;
  buildout.sizeY = second;
  buildout.area = first * 0.001 * second * 0.001;
  buildout.perimeter = WithinReach(2LL * first + 2LL * second);
  if (round) {
    buildout.sizeY = first;
    const double radius = first * 0.0005;
    buildout.area = radius * radius * kPi;
    buildout.perimeter = RoundHalfUp(first * kPi);
  } else if (byArea) {
    buildout.area = first * (kind == SlabOpeningKind::ByArea ? 0.01 : 0.001);
    buildout.perimeter = second;
    buildout.sizeX = buildout.sizeY = static_cast<Mm>(std::sqrt(buildout.area * 1e6) + 1e-6);  // of a square as large
  }
  buildout.count = std::max(record.voidDirectionAndCount.Count(), 0);
  buildout.voidLength = std::max(WithinReach(record.voidLength), 0);
  const OpeningFormwork formwork = OpeningFormworkOf(record);
  buildout.bottomFormwork = formwork.bottom;
  buildout.sideFormwork = formwork.side;
  buildout.topFormwork = formwork.top;
  return buildout;
}

void BuildSlabLines(const SlabBuildout& slab, const EstimationSpec& spec, BuildoutSheet& sheet) {
  if (slab.kind == SlabOpeningKind::None || slab.count == 0) return;
  if (slab.kind >= SlabOpeningKind::RectangularVoid) return AddVoids(slab, sheet);
  AddOpenings(slab, sheet);
  for (std::size_t set = 0; slab.hasBars && set < 2; ++set) OpeningBars(slab, spec, sheet).Add(set);
  if (slab.kind == SlabOpeningKind::Circle) ExplainCircles(slab, sheet);
  if (slab.kind == SlabOpeningKind::ByArea) ExplainArea(slab, sheet);
}

}  // namespace takeoff
