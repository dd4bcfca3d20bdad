#include <gtest/gtest.h>

#include "common/records/standard_spec.h"
#include "common/rules/lengths.h"
#include "common/rules/spec_defaults.h"
#include "common/rules/splices.h"

namespace {

EstimationSpec TestSpec() {
  EstimationSpec spec = StandardSpec();
  for (int range = 0; range < 3; ++range)
    for (int k = 0; k < 3; ++k) spec.concreteRows[0][range].threshold[k] = (const int[]){21, 27, 36}[k];
  spec.anchorage[0][1][1][2] = 45;  // row 1, without hook, thick bars
  spec.anchorage[0][0][1][2] = 99;  // never used
  spec.anchorage[0][1][1][0] = 40;
  spec.anchorage[0][2][1][0] = 35;
  spec.beamBottomAnchorage[0][1][1][0] = 25;
  return spec;
}

TEST(Lengths, FollowTheSpecification) {
  const EstimationSpec spec = TestSpec();
  const struct {
    double found, expected;
  } cases[] = {
      // clang-format off
      {RoundTo10(35, 25), 880}, {RoundTo10(35, 13), 460}, {RoundTo10(-35, 25), -870}, {RoundTo10(0, 25), 0},
      {EvaluateLengthSpec(spec, LengthSpec::Of(0x10023), {25, 24}), 880},
      {EvaluateLengthSpec(spec, LengthSpec::Of(0x2FFF6), {25, 24}), -10},
      {EvaluateLengthSpec(spec, LengthSpec::Of(0x20078), {25, 24}), 120},
      {EvaluateLengthSpec(spec, LengthSpec::Of(0x40000), {25, 24}), 0},
      {EvaluateLengthSpec(spec, LengthSpec::Of(0x30000 + 90), {25, 24}), 280},
      {EvaluateLengthSpec(spec, LengthSpec::Of(1), {0, 24}), 0},
      {EvaluateLengthSpec(spec, LengthSpec::Of(1), {16, 26}), 640},   // a bar of the bound belongs to the thinner ones
      {EvaluateLengthSpec(spec, LengthSpec::Of(1), {16, 27}), 560},   // a strength of the bound to the stronger ones
      {EvaluateLengthSpec(spec, LengthSpec::Of(1), {29, 18}), 1310},
      {AnchorageLengthForSymbol(spec, 2, {.diameter = 10, .strength = 24, .inSlab = true}), 150},  // slabs have a least length
      {AnchorageLengthForSymbol(spec, 2, {.diameter = 16, .strength = 24, .inSlab = true}), 160},
      {AnchorageLengthForSymbol(spec, 2, {16, 24}), 400},
      {AnchorageLengthForSymbol(spec, 4, {16, 24}), 0},
      {AnchorageLengthForSymbol(spec, 1, {.diameter = 16, .strength = 24, .group = 5}), 0},
      {HookLengthForAngle(spec, 90, 25, 0), 280}, {HookLengthForAngle(spec, 180, 22, 0), 230}, {HookLengthForAngle(spec, 120, 22, 0), 0},
      {RoundUpToHalf(2.1), 2.5}, {RoundUpToHalf(2.5), 2.5}, {RoundUpToHalf(2.6), 3}, {RoundUpToHalf(-0.3), 0}, {RoundUpToHalf(3), 3},
      // clang-format on
  };
  for (std::size_t i = 0; i < std::size(cases); ++i) EXPECT_DOUBLE_EQ(cases[i].found, cases[i].expected) << "case " << i;
}

TEST(Splices, FollowTheSpecification) {
  EstimationSpec spec = StandardSpec();
  const struct {
    double found, expected;
  } cases[] = {
      // clang-format off
      {CountGeneralSplices(spec, 13, 5999), 0}, {CountGeneralSplices(spec, 13, 6000), 1}, {CountGeneralSplices(spec, 14, 6000), 0},
      {CountFoundationBeamSplices(spec, 22, 4999), 0.5}, {CountFoundationBeamSplices(spec, 22, 5000), 1},
      {CountFoundationBeamSplices(spec, 22, 10000), 2}, {CountFoundationBeamSplices(spec, 22, 17000), 3},
      {CountFoundationBeamSplices(spec, 13, 22000), 4}, {CountBeamSplices(spec, 22, 4999), 0.5},
      {CountColumnSplices(spec, 6999), 1}, {CountColumnSplices(spec, 7000), 2}, {CountColumnSplices(spec, 14000), 3},
      {CountSlabSplices(spec, 0), 0}, {CountSlabSplices(spec, 4499), 0.5}, {CountSlabSplices(spec, 4500), 1}, {CountSlabSplices(spec, 9000), 1.5},
      // clang-format on
  };
  for (std::size_t i = 0; i < std::size(cases); ++i) EXPECT_DOUBLE_EQ(cases[i].found, cases[i].expected) << "case " << i;

  spec.splice = {};
  EXPECT_EQ(CountGeneralSplices(spec, 13, 6000) + CountColumnSplices(spec, 6000) + CountSlabSplices(spec, 6000), 0);
  EXPECT_TRUE(MendSpliceRules(spec));
  EXPECT_EQ(CountGeneralSplices(spec, 13, 6000), 1);
  EXPECT_FALSE(MendSpliceRules(spec));
}

TEST(Diameters, AreFoundInTheListOfTheirGroup) {
  EstimationSpec spec = StandardSpec();
  EXPECT_EQ(FindDiameterIndex(51, 0, spec), 12);
  spec.highStrengthCount[0] = 2;
  spec.tallyColumn[0][8].set("10");
  spec.tallyColumn[0][9].set("35");
  EXPECT_EQ(FindDiameterIndex(35, 0, spec), 0);  // now only a high-strength bar
  EXPECT_EQ(FindDiameterIndex(10, 0, spec), 1);
  EXPECT_EQ(FindHighStrengthDiameterIndex(35, 0, spec), 22);
  EXPECT_EQ(FindHighStrengthDiameterIndex(35, 1, spec), 0);
  EXPECT_EQ(DiameterToSizeIndex(41), 11);
  EXPECT_EQ(NominalDiameterOfIndex(11), 41);
  EXPECT_EQ(DiameterToSizeIndex(12) + NominalDiameterOfIndex(13), 0);
}

}  // namespace
