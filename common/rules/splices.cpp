#include "common/rules/splices.h"

#include <cmath>

namespace {

// Words of EstimationSpec::splice: lengths in tenths of a metre, counts in tenths
enum {
  ThinInterval = 0,
  ThickInterval = 2,
  FoundationBeams = 4,
  PerStorey = 10,
  ColumnInterval,
  ColumnAdded,
  Beams = 15,
  PerSlab = 21,
  SlabInterval,
  SlabAdded
};
enum { FirstBound, Below, SecondBound, Between, Above = 5 };  // words of a rule with two bounds

double Millimetres(int tenthsOfMetre) { return tenthsOfMetre * 100.0; }
double Count(int tenths) { return tenths * 0.1; }
double Intervals(double length, double interval) { return interval > 0 ? std::floor(length / interval) : 0; }

double ByTwoBounds(const EstimationSpec& spec, int rule, int d, double length) {
  if (d == 0 || length == 0) return 0;
  const I32* word = spec.splice + rule;
  const double second = Millimetres(word[SecondBound]);
  if (length >= second) return Count(word[Above]) + CountGeneralSplices(spec, d, length - second);
  return Count(word[length >= Millimetres(word[FirstBound]) ? Between : Below]);
}

}  // namespace

double CountGeneralSplices(const EstimationSpec& spec, int d, double length) {
  if (d == 0 || length == 0) return 0;
  return Intervals(length, Millimetres(spec.splice[d <= 13 ? ThinInterval : ThickInterval]));
}

double CountFoundationBeamSplices(const EstimationSpec& spec, int d, double length) {
  return ByTwoBounds(spec, FoundationBeams, d, length);
}
double CountSplicesByFoundationBeamRule(const EstimationSpec& spec, int d, double length) {
  return CountFoundationBeamSplices(spec, d, length);
}
double CountBeamSplices(const EstimationSpec& spec, int d, double length) { return ByTwoBounds(spec, Beams, d, length); }

double CountColumnSplices(const EstimationSpec& spec, double length) {
  if (length == 0) return 0;
  const double interval = Millimetres(spec.splice[ColumnInterval]);
  return length < interval ? Count(spec.splice[PerStorey]) : Intervals(length, interval) + Count(spec.splice[ColumnAdded]);
}

double CountSlabSplices(const EstimationSpec& spec, double length) {
  if (length == 0) return 0;
  return Count(spec.splice[PerSlab]) + Intervals(length, Millimetres(spec.splice[SlabInterval])) * Count(spec.splice[SlabAdded]);
}
