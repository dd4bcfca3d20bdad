#include "plan/engine/formwork.h"

#include "common/geometry/outline.h"
#include "common/geometry/plan_shape.h"
#include "plan/engine/column_height.h"

namespace plan {
namespace {

std::uint16_t Half(int value) { return static_cast<std::uint16_t>(value); }

void FitParts(int& first, int& second, Mm before, Mm now) {
  if (before <= 0 || first + second != before) return;
  first = RoundHalfUp(1.0 * first * now / before);
  second = now - first;
}

}  // namespace

FormworkExchange FormworkOf(const ColumnPlacementRecord& column) {
  FormworkExchange formwork{.concreteKind = column.concreteKind.value};
  for (std::size_t face = 0; face < std::size(column.face); ++face) {
    formwork.a[2 * face] = column.face[face].firstFormwork;
    formwork.b[2 * face] = column.face[face].secondFormwork;
    formwork.a[2 * face + 1] = column.face[face].firstLength;
    formwork.b[2 * face + 1] = column.face[face].secondLength;
  }
  return formwork;
}

void SetFormwork(ColumnPlacementRecord& column, const FormworkExchange& formwork) {
  for (std::size_t face = 0; face < std::size(column.face); ++face) {
    column.face[face].firstFormwork = Half(formwork.a[2 * face]);
    column.face[face].secondFormwork = Half(formwork.b[2 * face]);
    column.face[face].firstLength = Half(formwork.a[2 * face + 1]);
    column.face[face].secondLength = Half(formwork.b[2 * face + 1]);
  }
}

FormworkExchange FormworkOf(const BeamPlacementRecord& beam) {
  return {.a = {beam.side1Formwork, beam.soffit1Width, beam.side2Formwork, beam.soffit2Width},
          .b = {beam.soffit1Formwork, beam.adjustFormwork, beam.soffit2Formwork, beam.adjustWidth},
          .concreteKind = beam.concreteKind,
          .beamPriority = beam.priority,
          .joint = beam.endFormwork,
          .jointAtBoth = beam.endFormworkAtBoth};
}

void SetFormwork(BeamPlacementRecord& beam, const FormworkExchange& formwork) {
  const auto& [a, b, concreteKind, priority, joint, atBoth] = formwork;
  beam.side1Formwork = Half(a[0]);
  beam.soffit1Formwork = Half(b[0]);
  beam.soffit1Width = Half(a[1]);
  beam.adjustFormwork = Half(b[1]);
  beam.side2Formwork = Half(a[2]);
  beam.soffit2Formwork = Half(b[2]);
  beam.soffit2Width = Half(a[3]);
  beam.adjustWidth = static_cast<std::int16_t>(b[3]);
  beam.endFormwork = static_cast<signed char>(joint);
  beam.endFormworkAtBoth = joint == 0 ? 0 : static_cast<unsigned char>(atBoth);
}

std::array<int, 3> FormworkOf(const SlabPlacementRecord& slab) { return {slab.bottomFormwork, slab.sideFormwork, slab.topFormwork}; }

void SetFormwork(SlabPlacementRecord& slab, const std::array<int, 3>& kinds) {
  slab.bottomFormwork = kinds[0];
  slab.sideFormwork = kinds[1];
  slab.topFormwork = kinds[2];
}

void SetUsualFormwork(FormworkExchange& beam, int family, Mm width) {
  const int soffit = family == kFoundationBeam ? 0 : kPlainFormwork;
  beam.a = {kPlainFormwork, soffit != 0 ? width : 0, kPlainFormwork, 0};
  beam.b = {soffit, 0, soffit, 0};
}

void SetUsualFormwork(ColumnPlacementRecord& column, const ColumnSectionRecord& section) {
  const bool round = section.shape == kCircle;
  for (auto& face : column.face) {
    face.firstFormwork = face.secondFormwork = round ? kRoundFormwork : kPlainFormwork;
    face.firstLength = face.secondLength = 0;
  }
  if (round) column.face[0].firstLength = RoundFormworkLength(section);
}

bool HasOneFace(const ColumnPlacementRecord& column) {
  const auto& first = column.face[0];
  const auto alike = [&](const auto& face) {
    return face.firstFormwork == first.firstFormwork && face.secondFormwork == first.firstFormwork &&
           (face.firstLength != 0) == (&face == &first) && face.secondLength == 0;
  };
  return std::ranges::all_of(column.face, alike);
}

bool HasRoundFormwork(const ColumnPlacementRecord& column) {
  return HasOneFace(column) && (column.face[0].firstFormwork == kRoundFormwork || column.face[0].firstLength > 2 * BoxOf(column).Width());
}

Mm ColumnThickeningAt(const PlanState& state, Point column) {
  constexpr Mm kReach = 100;
  const Mm thickening = state.keyPlan.columnThickening;
  if (state.currentStorey == 0 || thickening == 0) return thickening;
  Column around{};
  Store(around.outline, Widened({column, column}, kReach, kReach));
  return state.currentStorey < state.keyPlan.foundationLayers && FootingUnderColumn(state.now, around) != 0 ? thickening : 0;
}

void FitFaces(FormworkExchange& column, Point sizeBefore, Point size) {
  for (std::size_t face = 0; face < column.a.size() / 2; ++face) {
    const auto side = face % 2 == 0 ? &Point::x : &Point::y;
    FitParts(column.a[2 * face + 1], column.b[2 * face + 1], sizeBefore.*side, size.*side);
  }
}

void FitFaces(ColumnPlacementRecord& column, Box before, Box now) {
  FormworkExchange formwork = FormworkOf(column);
  FitFaces(formwork, before.high - before.low, now.high - now.low);
  SetFormwork(column, formwork);
}

void FitPerimeter(const PlanState& state, ColumnPlacementRecord& round, Mm diameterBefore, Mm diameter) {
  auto& length = round.face[0].firstLength;
  const auto goesRound = [&](Mm across) { return length == RoundHalfUp(kPi * across); };
  const bool whole = goesRound(diameter) || goesRound(diameter + 2 * state.keyPlan.columnThickening);
  if (!whole && std::abs(diameter - diameterBefore) < kPlanUnit) return;  // the estimator's own length
  length = Half(RoundHalfUp(kPi * (diameter + 2 * ColumnThickeningAt(state, BoxOf(round).Centre()))));
}

void FitSoffit(FormworkExchange& beam, Mm widthBefore, Mm width) { FitParts(beam.a[1], beam.a[3], widthBefore, width); }

std::uint16_t RoundFormworkLength(const ColumnSectionRecord& section) { return Half(RoundHalfUp(kPi * section.sizeX)); }

}  // namespace plan
