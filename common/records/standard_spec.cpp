#include "common/records/standard_spec.h"

#include <algorithm>
#include <iterator>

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

struct Size {
  const char* diameter;
  double weight;  // kg/m
};
constexpr Size kSizes[] = {{"10", 0.560}, {"13", 0.995}, {"16", 1.56}, {"19", 2.25}, {"22", 3.04}, {"25", 3.98},
                           {"29", 5.04},  {"32", 6.23},  {"35", 7.51}, {"38", 8.95}, {"41", 10.5}, {"51", 15.9}};

// Lengths of the member kinds. 1, 2: anchorage, of bottom bars; 3: lap; kExtra: 15 diameters beyond the need
constexpr int kExtra = 0x1000F;
struct Run {
  int first, last, value;  // bytes of the first and the last word
};
constexpr Run kLengths[] = {
    // clang-format off
    {3282, 3282, 3},                                                                                          // isolated footings
    {3386, 3402, 1}, {3406, 3422, 1}, {3426, 3438, kExtra}, {3446, 3458, kExtra}, {3466, 3466, kExtra}, {3470, 3474, 3},  // foundation beams
    {3550, 3570, 1}, {3574, 3590, kExtra}, {3594, 3594, 3},                                                   // foundation slabs
    {3642, 3650, 1}, {3666, 3670, kExtra}, {3674, 3674, 3},                                                   // columns
    {3734, 3766, 1}, {3806, 3822, kExtra}, {3826, 3830, 3},                                                   // girders
    {3874, 3882, 1}, {3878, 3878, 2}, {3898, 3910, kExtra}, {3914, 3918, 3}, {3922, 3922, 6}, {3926, 3926, 1},  // small beams; 6: a sixth of the span
    {3966, 3970, 1}, {3982, 3990, 1}, {4002, 4002, kExtra}, {4006, 4010, 3}, {4014, 4014, 2},                 // cantilevers
    {4090, 4126, 1}, {4138, 4138, kExtra}, {4142, 4142, 3}, {4146, 4146, 13}, {4190, 4190, 1},                // slabs; 13: support bars D13
    {4210, 4214, 1}, {4218, 4218, 3}, {4222, 4226, 1}, {4230, 4230, 3}, {4246, 4246, 1}, {4290, 4290, 1},     // walls
    {4310, 4342, 1}, {4346, 4346, kExtra}, {4350, 4362, 1}, {4366, 4366, 3},                                  // stairs
    {4406, 4426, 6},                                                                                          // bars bend up to a slope of 1/6
    {4522, 4522, 700}, {4526, 4526, 1500},                                                                    // steps between beam and footing
    // clang-format on
};
constexpr int kSlabBottomBars[] = {4094, 4102, 4110, 4118, 4126};

constexpr int kSplices[25] = {60, 10, 70, 10, 50, 5, 100, 10, 0, 20, 10, 70, 10, 30, 10, 50, 5, 100, 10, 0, 20, 5, 45, 5, 5};

}  // namespace

void SetStandardGrades(EstimationSpec& spec) {
  for (std::size_t k = 0; k < std::size(kGrades); ++k) {
    spec.gradeName[k].set(kGrades[k].name);
    for (int bend = 0; bend < 3; ++bend) spec.gradeHookFactor[bend][k] = kGrades[k].hookFactor[bend];
  }
}

void SetStandardSplices(EstimationSpec& spec) {
  std::copy(std::begin(kSplices), std::end(kSplices), spec.splice);
  spec.columnPlates = 3;
  spec.beamPlates = 63;
}

EstimationSpec StandardSpec() {
  constexpr const char *kGradeOfRange[] = {"SD295A", "SD345", "SD390"}, *kAnchorageSymbols[] = {"L2", "L3", "L1"},
                       *kBarSymbols[] = {"D", "SD", "HD", "UD", "TD"};
  constexpr int kStrengths[] = {18, 21, 24, 30}, kWeldFrom = 19, kLossRate = 40;
  EstimationSpec spec{};
  spec.name.set("標準");
  for (int i = 0; i < 3; ++i) spec.anchorageSymbol[i].set(kAnchorageSymbols[i]);
  for (int group = 0; group < 5; ++group) {
    spec.diameterBound[group][0] = 16;
    spec.diameterBound[group][1] = 25;
    spec.mainBarSymbol[group].set(kBarSymbols[group]);
    for (I32& from : spec.weldFrom[group]) from = kWeldFrom;
    for (int range = 0; range < 3; ++range) {
      spec.gradeOfRange[range][group].set(kGradeOfRange[range]);
      for (int bend = 0; bend < 3; ++bend) spec.hookFactor[group][bend][range] = kHookFactor[bend][range];
      for (int row = 0; row < 4; ++row) {
        spec.concreteRow[group][range][row] = kStrengths[row];
        for (int hook = 0; hook < 2; ++hook) {
          spec.anchorage[group][row][hook][range] = kAnchorage[range][row][hook];
          spec.lap[group][row][hook][range] = kLap[range][row][hook];
          spec.beamBottomAnchorage[group][row][hook][range] = kBeamBottom[hook];
          spec.slabBottomAnchorage[group][row][hook][range] = kSlabBottom;
          spec.slabBottomLeast[group][row][hook][range] = kSlabBottomLeast;
        }
      }
    }
    for (std::size_t i = 0; i < std::size(kSizes); ++i) {
      spec.lossRate[group][i] = kLossRate;
      spec.diameter[group][i].set(kSizes[i].diameter);
      spec.unitWeight[group][i] = kSizes[i].weight;
      spec.tallyColumn[group][i] = spec.diameter[group][i];
      spec.tallyColumnWeight[group][i] = kSizes[i].weight;
    }
  }
  for (I32& limit : spec.jointDeductionLimit) limit = 1;
  spec.openingLimit = 1;
  spec.buildoutBar[0] = spec.buildoutBar[1] = 4;
  spec.buildoutBar[2] = 2;
  for (const Run& run : kLengths)
    for (int at = run.first; at <= run.last; at += 4) spec.RuleWord(at) = run.value;
  for (const int at : kSlabBottomBars) spec.RuleWord(at) = 2;
  SetStandardGrades(spec);
  SetStandardSplices(spec);
  return spec;
}
