#include "common/records/standard_spec.h"

#include <algorithm>
#include <iterator>
#include <string>

namespace {

struct Grade {
  const char* name;
  int hookFactor[3];  // 180, 135, 90 degrees: a hundredth of the bar diameter
};
constexpr Grade kGrades[] = {
    // clang-format off
    {"SD295A", {1028, 1071, 1114}},
    {"SD295B", {1185, 1071, 1114}},
    {"SD345",  {1028, 1071, 1114}},
    {"SD390",  {1342, 1307, 1271}},
    {"SR235",  {1028, 1071, 1114}},
    {"SR295",  {1028, 1071, 1114}},
    {"SD30A",  {1342, 1307, 1271}},
    {"SD30B",  {1342, 1307, 1271}},
    {"SD35",   {1342, 1307, 1271}},
    {"SD40",   {1342, 1307, 1271}},
    {"",       {0, 0, 0}},
    {"",       {0, 0, 0}},
    // clang-format on
};
// Multiples of the bar diameter: [range of diameters][row of concrete strengths][with, without hook]
using Multiples = int[3][4][2];
constexpr Multiples kAnchorage = {
    // clang-format off
    {{30, 40}, {25, 35}, {20, 30}, {20, 30}},
    {{30, 40}, {25, 35}, {25, 35}, {20, 30}},
    {{30, 40}, {30, 40}, {30, 40}, {25, 35}},
    // clang-format on
};
constexpr Multiples kLap = {
    // clang-format off
    {{35, 45}, {30, 40}, {25, 35}, {25, 35}},
    {{35, 50}, {30, 45}, {30, 40}, {25, 35}},
    {{35, 50}, {35, 50}, {35, 45}, {30, 40}},
    // clang-format on
};
constexpr int kBeamBottom[2] = {10, 20}, kSlabBottom = 10, kSlabBottomLeast = 150;
constexpr int kHookFactor[3][3] = {{1114, 1114, 1271}, {1071, 1071, 1307}, {1028, 1028, 1342}};  // [90, 135, 180 degrees][range]

constexpr double kWeights[] = {0.560, 0.995, 1.56, 2.25, 3.04, 3.98, 5.04, 6.23, 7.51, 8.95, 10.5, 15.9};  // kg/m
static_assert(std::size(kWeights) == EstimationSpec::kDiameters);

const LengthSpec kGeneral = LengthSpec::Of(LengthSpec::kSymbol, LengthSpec::kGeneral),
                 kOfBottomBars = LengthSpec::Of(LengthSpec::kSymbol, LengthSpec::kBottomBar),
                 kLapped = LengthSpec::Of(LengthSpec::kSymbol, LengthSpec::kLap),
                 kExtra = LengthSpec::Of(LengthSpec::kDiameters, 15);  // beyond the need

// No length, as a word of 0; but the editor would ask for a symbol there
const LengthSpec kNone = LengthSpec::Of(LengthSpec::kMillimetres, 0);

void Set(LengthSpec& field, LengthSpec length) { field = length; }
template <class Row, std::size_t N>
void Set(Row (&rows)[N], LengthSpec length) {
  for (Row& row : rows) Set(row, length);
}

void SetFoundations(EstimationSpec& spec) {
  PadRules& pad = spec.pad;
  pad.baseRise = pad.baseHook = pad.perimeterHook = pad.skirtBend = pad.skirtDirect = kNone;
  pad.perimeterLap = kLapped;

  FoundationBeamRules& beam = spec.foundationBeam;
  Set(beam.anchorage, kGeneral);
  for (auto& block : beam.extra) std::fill_n(block, FoundationBeamRules::kWeb, kExtra);
  beam.least = kExtra;
  Set(beam.lap, kLapped);
  Set(beam.tipExtra, kNone);

  BaseSlabRules& slab = spec.baseSlab;
  Set(slab.anchorage, kGeneral);
  slab.haunchBend = slab.haunchInBeam = slab.haunchInSlab = slab.topAtHaunch = kGeneral;
  Set(slab.extra, kExtra);
  slab.least = kExtra;
  slab.lap = kLapped;
  slab.supportBar = 13;

  spec.joint.middleBound = 700;
  spec.joint.upperBound = 1500;
}

void SetFrame(EstimationSpec& spec) {
  ColumnRules& column = spec.column;
  Set(column.anchorage, kGeneral);
  Set(column.added, kNone);
  column.footExtra = column.headExtra = kExtra;
  column.lap = kLapped;

  GirderRules& girder = spec.girder;
  Set(girder.anchorage, kGeneral);
  Set(girder.added, kNone);
  Set(girder.extra, kExtra);
  girder.least = kExtra;
  Set(girder.lap, kLapped);

  BeamRules& beam = spec.beam;
  Set(beam.anchorage, kGeneral);
  beam.anchorage[BeamRules::kBottom] = kOfBottomBars;
  beam.added[BeamRules::kTop] = beam.added[BeamRules::kBottom] = kNone;
  Set(beam.extra, kExtra);
  Set(beam.lap, kLapped);
  beam.endLength = BeamRules::kSixth;
  beam.topAtCantilever = kGeneral;

  CantileverRules& cantilever = spec.cantilever;
  Set(cantilever.root, kGeneral);
  Set(cantilever.added, kNone);
  Set(cantilever.tip, kNone);
  Set(cantilever.tipAtBeam, kGeneral);
  cantilever.web = kGeneral;
  cantilever.extra = kExtra;
  Set(cantilever.lap, kLapped);
  cantilever.rootLength = CantileverRules::kHalf;

  for (I32& slope : spec.bend.slope) slope = 6;
}

void SetSlabsAndWalls(EstimationSpec& spec) {
  SlabRules& slab = spec.slab;
  for (int edge = 0; edge < SlabRules::kTip; ++edge) {
    slab.anchorage[edge][rule::kTop] = kGeneral;
    slab.anchorage[edge][rule::kBottom] = kOfBottomBars;
  }
  Set(slab.anchorage[SlabRules::kTip], kNone);
  slab.extra = kExtra;
  slab.lap = kLapped;
  slab.supportBar = 13;
  slab.supportAnchorage = kGeneral;
  spec.slabOpening.perimeterAnchorage = kNone;
  Set(spec.slabStep.anchorage, kNone);
  spec.slabStep.tieDiameter[SlabStepRules::kDeep] = 10;
  spec.slabStep.tiePitch[SlabStepRules::kDeep] = 200;

  WallRules& wall = spec.wall;
  wall.ordinary = wall.shear = {kGeneral, kGeneral, kLapped};
  wall.opening = wall.cap = kGeneral;

  StairRules& stair = spec.stair;
  for (auto* pair : {&stair.inWall, &stair.atTip, &stair.main, &stair.across, &stair.landing}) Set(*pair, kGeneral);
  stair.diagonal = stair.zigzag = stair.wallDiagonal = kGeneral;
  stair.extra = kExtra;
  stair.lap = kLapped;
}

}  // namespace

void SetStandardGrades(EstimationSpec& spec) {
  for (std::size_t k = 0; k < std::size(kGrades); ++k) {
    spec.gradeName[k].set(kGrades[k].name);
    for (int bend = 0; bend < 3; ++bend) spec.gradeHookFactor[bend][k] = kGrades[k].hookFactor[bend];
  }
}

void SetStandardSplices(EstimationSpec& spec) {
  SpliceRules& splice = spec.splice;
  splice.thin.interval = 60, splice.thin.count = 10;
  splice.thick.interval = 70, splice.thick.count = 10;
  for (SpliceRules::Beams* beams : {&splice.foundationBeam, &splice.beam}) {
    *beams = {};
    beams->firstBound = 50, beams->secondBound = 100;
    beams->below = 5, beams->between = 10, beams->above = 20;
  }
  splice.column.perStorey = 10, splice.column.interval = 70, splice.column.added = 10;
  splice.foundationColumn.from = 30, splice.foundationColumn.count = 10;
  splice.slab.perSlab = 5, splice.slab.interval = 45, splice.slab.added = 5;
  splice.weldDifference = 5;
  spec.columnPlates = EstimationSpec::kPlatesAtTop | EstimationSpec::kPlatesAtFoundation;
  spec.beamPlates = (1 << EstimationSpec::kPlatesSmallBeams) - 1;  // all but those
}

EstimationSpec StandardSpec() {
  constexpr const char *kGradeOfRange[] = {"SD295A", "SD345", "SD390"}, *kAnchorageSymbols[] = {"L2", "L3", "L1"},
                       *kBarSymbols[] = {"D", "SD", "HD", "UD", "TD"};
  constexpr int kWeakest = 18, kThresholds[] = {21, 24, 30}, kWeldFrom = 19, kLossRate = 40;
  EstimationSpec spec{};
  spec.name.set("標準");
  for (int i = 0; i < 3; ++i) spec.anchorageSymbol[i].set(kAnchorageSymbols[i]);
  for (int group = 0; group < EstimationSpec::kGroups; ++group) {
    spec.diameterBound[group][0] = 16;
    spec.diameterBound[group][1] = 25;
    spec.mainBarSymbol[group].set(kBarSymbols[group]);
    for (I32& from : spec.weldFrom[group]) from = kWeldFrom;
    for (int range = 0; range < EstimationSpec::kRanges; ++range) {
      spec.gradeOfRange[range][group].set(kGradeOfRange[range]);
      for (int bend = 0; bend < 3; ++bend) spec.hookFactor[group][bend][range] = kHookFactor[bend][range];
      spec.concreteRows[group][range].label = kWeakest;
      std::ranges::copy(kThresholds, spec.concreteRows[group][range].threshold);
      for (int row = 0; row < EstimationSpec::kConcreteRows; ++row) {
        for (int hook = 0; hook < 2; ++hook) {
          spec.anchorage[group][row][hook][range] = kAnchorage[range][row][hook];
          spec.lap[group][row][hook][range] = kLap[range][row][hook];
          spec.beamBottomAnchorage[group][row][hook][range] = kBeamBottom[hook];
          spec.slabBottomAnchorage[group][row][hook][range] = kSlabBottom;
          spec.slabBottomLeast[group][row][hook][range] = kSlabBottomLeast;
        }
      }
    }
    for (std::size_t i = 0; i < std::size(kWeights); ++i) {
      spec.lossRate[group][i] = kLossRate;
      spec.diameter[group][i].set(std::to_string(EstimationSpec::kNominalDiameters[i]));
      spec.unitWeight[group][i] = kWeights[i];
      spec.tallyColumn[group][i] = spec.diameter[group][i];
      spec.tallyColumnWeight[group][i] = kWeights[i];
    }
  }
  for (I32& limit : spec.jointDeductionLimit) limit = 1;
  spec.openingLimit = 1;
  constexpr int kD10 = EstimationSpec::kFirstFixedSize, kD16 = kD10 + 2;
  spec.buildoutBar[EstimationSpec::kBuildoutColumns] = spec.buildoutBar[EstimationSpec::kBuildoutBeams] = kD16;
  spec.buildoutBar[EstimationSpec::kBuildoutWalls] = kD10;
  SetFoundations(spec);
  SetFrame(spec);
  SetSlabsAndWalls(spec);
  SetStandardGrades(spec);
  SetStandardSplices(spec);
  return spec;
}
