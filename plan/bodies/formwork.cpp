#include "plan/bodies/formwork.h"

#include "common/geometry/outline.h"
#include "common/geometry/plan_shape.h"
#include "plan/bodies/column_height.h"

namespace plan {

using namespace takeoff;

namespace {

std::uint16_t Half(int value) { return static_cast<std::uint16_t>(value); }

std::pair<Mm, Mm> FitParts(Mm first, Mm second, Mm before, Mm now) {
  if (before <= 0 || first + second != before) return {first, second};
  const Mm fitted = RoundHalfUp(1.0 * first * now / before);
  return {fitted, now - fitted};
}

}  // namespace

ColumnFaces FormworkOf(const ColumnPlacementRecord& column) { return std::to_array(column.face); }

void SetFormwork(ColumnPlacementRecord& column, const ColumnFaces& faces) { std::ranges::copy(faces, column.face); }

BeamFormwork FormworkOf(const BeamPlacementRecord& beam) {
  return {.side1Formwork = beam.side1Formwork,
          .soffit1Formwork = beam.soffit1Formwork,
          .soffit1Width = beam.soffit1Width,
          .adjustFormwork = beam.adjustFormwork,
          .side2Formwork = beam.side2Formwork,
          .soffit2Formwork = beam.soffit2Formwork,
          .soffit2Width = beam.soffit2Width,
          .adjustWidth = beam.adjustWidth,
          .endFormwork = beam.endFormwork,
          .endFormworkAtBoth = beam.endFormworkAtBoth};
}

void SetFormwork(BeamPlacementRecord& beam, const BeamFormwork& formwork) {
  beam.side1Formwork = Half(formwork.side1Formwork);
  beam.soffit1Formwork = Half(formwork.soffit1Formwork);
  beam.soffit1Width = Half(formwork.soffit1Width);
  beam.adjustFormwork = Half(formwork.adjustFormwork);
  beam.side2Formwork = Half(formwork.side2Formwork);
  beam.soffit2Formwork = Half(formwork.soffit2Formwork);
  beam.soffit2Width = Half(formwork.soffit2Width);
  beam.adjustWidth = static_cast<std::int16_t>(formwork.adjustWidth);
  beam.endFormwork = static_cast<signed char>(formwork.endFormwork);
  beam.endFormworkAtBoth = formwork.endFormwork == 0 ? 0 : static_cast<unsigned char>(formwork.endFormworkAtBoth);
}

std::array<int, 3> FormworkOf(const SlabPlacementRecord& slab) { return {slab.bottomFormwork, slab.sideFormwork, slab.topFormwork}; }

void SetFormwork(SlabPlacementRecord& slab, const std::array<int, 3>& kinds) {
  slab.bottomFormwork = kinds[0];
  slab.sideFormwork = kinds[1];
  slab.topFormwork = kinds[2];
}

BeamFormwork UsualFormwork(int family, Mm width) {
  const int soffit = family == kFoundationBeam ? 0 : kPlainFormwork;
  return {.side1Formwork = kPlainFormwork,
          .soffit1Formwork = soffit,
          .soffit1Width = soffit != 0 ? width : 0,
          .side2Formwork = kPlainFormwork,
          .soffit2Formwork = soffit};
}

SlabUse UseOf(const PlanState& state, int slabSection) {
  const SlabSectionRecord* section = Registered(state.now.sections.slabs, slabSection);
  return section ? section->kindCode.Use() : kSuspendedSlab;
}

std::array<int, 3> UsualFormwork(SlabUse use, MemberShape shape) {
  return {use == kSuspendedSlab, use == kSlabOnGround ? 0 : shape == MemberShape::Arc ? kCurvedFormwork : kPlainFormwork, 0};
}

ColumnFaces UsualFormwork(const ColumnSectionRecord& section) {
  const bool round = section.shape == ColumnShape::Circle;
  ColumnFaces faces{};
  for (auto& face : faces) face.firstFormwork = face.secondFormwork = round ? kRoundFormwork : kPlainFormwork;
  if (round) faces[0].firstLength = RoundFormworkLength(section);
  return faces;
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

void FitFaces(ColumnFaces& faces, Point sizeBefore, Point size) {
  auto side = &Point::x;
  for (auto& face : faces) {
    const auto [first, second] = FitParts(face.firstLength, face.secondLength, sizeBefore.*side, size.*side);
    face.firstLength = Half(first);
    face.secondLength = Half(second);
    side = side == &Point::x ? &Point::y : &Point::x;
  }
}

void FitFaces(ColumnPlacementRecord& column, Box before, Box now) {
  ColumnFaces faces = FormworkOf(column);
  FitFaces(faces, before.high - before.low, now.high - now.low);
  SetFormwork(column, faces);
}

void FitPerimeter(const PlanState& state, ColumnPlacementRecord& round, Mm diameterBefore, Mm diameter) {
  auto& length = round.face[0].firstLength;
  const auto goesRound = [&](Mm across) { return length == RoundHalfUp(kPi * across); };
  const bool whole = goesRound(diameter) || goesRound(diameter + 2 * state.keyPlan.columnThickening);
  if (!whole && std::abs(diameter - diameterBefore) < kPlanUnit) return;  // the estimator's own length
  length = Half(RoundHalfUp(kPi * (diameter + 2 * ColumnThickeningAt(state, BoxOf(round).Centre()))));
}

void FitSoffit(BeamFormwork& beam, Mm widthBefore, Mm width) {
  std::tie(beam.soffit1Width, beam.soffit2Width) = FitParts(beam.soffit1Width, beam.soffit2Width, widthBefore, width);
}

std::uint16_t RoundFormworkLength(const ColumnSectionRecord& section) { return Half(RoundHalfUp(kPi * section.sizeX)); }

}  // namespace plan
