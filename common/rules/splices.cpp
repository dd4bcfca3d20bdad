#include "common/rules/splices.h"

#include <cmath>

namespace {

double Millimetres(int tenthsOfMetre) { return tenthsOfMetre * 100.0; }
double Count(int tenths) { return tenths * 0.1; }
double Intervals(double length, double interval) { return interval > 0 ? std::floor(length / interval) : 0; }

double ByTwoBounds(const EstimationSpec& spec, const SpliceRules::Beams& rule, int d, double length) {
  if (d == 0 || length == 0) return 0;
  const double second = Millimetres(rule.secondBound);
  if (length >= second) return Count(rule.above) + CountGeneralSplices(spec, d, length - second);
  return Count(length >= Millimetres(rule.firstBound) ? rule.between : rule.below);
}

}  // namespace

double CountGeneralSplices(const EstimationSpec& spec, int d, double length) {
  if (d == 0 || length == 0) return 0;
  return Intervals(length, Millimetres((d <= 13 ? spec.splice.thin : spec.splice.thick).interval));
}

double CountFoundationBeamSplices(const EstimationSpec& spec, int d, double length) {
  return ByTwoBounds(spec, spec.splice.foundationBeam, d, length);
}
double CountBeamSplices(const EstimationSpec& spec, int d, double length) { return ByTwoBounds(spec, spec.splice.beam, d, length); }

double CountColumnSplices(const EstimationSpec& spec, double length) {
  if (length == 0) return 0;
  const double interval = Millimetres(spec.splice.column.interval);
  return length < interval ? Count(spec.splice.column.perStorey) : Intervals(length, interval) + Count(spec.splice.column.added);
}

double CountSlabSplices(const EstimationSpec& spec, double length) {
  if (length == 0) return 0;
  return Count(spec.splice.slab.perSlab) + Intervals(length, Millimetres(spec.splice.slab.interval)) * Count(spec.splice.slab.added);
}
