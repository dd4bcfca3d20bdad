#include "plan/engine/formwork.h"

#include "common/geometry/plan_shape.h"

namespace plan {
namespace {

std::uint16_t Half(int value) { return static_cast<std::uint16_t>(value); }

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

void SetUsualFormwork(ColumnPlacementRecord& column, const ColumnSectionRecord& section) {
  const bool round = section.shape == kCircle;
  for (auto& face : column.face) {
    face.firstFormwork = face.secondFormwork = round ? kRoundFormwork : kPlainFormwork;
    face.firstLength = face.secondLength = 0;
  }
  if (round) column.face[0].firstLength = RoundFormworkLength(section);
}

bool HasRoundFormwork(const ColumnPlacementRecord& column) {
  const auto round = [](const auto& face) { return face.firstFormwork == kRoundFormwork && face.secondFormwork == kRoundFormwork; };
  return std::ranges::all_of(column.face, round) && column.face[0].firstLength != 0;
}

std::uint16_t RoundFormworkLength(const ColumnSectionRecord& section) { return Half(RoundHalfUp(kPi * section.sizeX)); }

}  // namespace plan
