#include "common/bars/stirrups.h"

#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"

namespace takeoff {

StirrupBars StirrupsOf(const BarWord& word, const PieceWord& piece, HoopPitch pitch, int kinds) {
  constexpr Mm kLeast = 10;  // length and pitch
  const StirrupBars bars{word.bars.Kind(), word.bars.Diameter(), word.group, piece.count, piece.length, pitch.Millimetres()};
  return bars.kind <= kinds && bars.diameter != 0 && bars.length >= kLeast && bars.pitch >= kLeast ? bars : StirrupBars{};
}

std::optional<BarPart> StirrupRow(const EstimationSpec& spec, const StirrupBars& bars, int count, int members, int stockFromSize,
                                  BarName name) {
  const HoopShape shape = Stirrup(bars.kind);
  const int size = bars.HighStrength() ? FindHighStrengthDiameterIndex(bars.diameter, bars.group - 5, spec)
                                       : FindDiameterIndex(bars.diameter, bars.group, spec);
  if (size == 0 || bars.length == 0) return {};
  BarPart row;
  row.code = BarCode{bars.group, shape.barKind, size}.Word();
  row.members = members;
  row.length = bars.length;
  row.perMember = shape.countsPieces || bars.pieces == 0 ? count : WithinReach(std::int64_t{count} * bars.pieces);
  row.nameCode = name == kStirrup && shape.countsPieces && bars.pieces != 0 ? kWeldedHoop : name;
  row.positionCode = shape.position;
  if (shape.countsPieces) row.pieces = WithinReach(std::int64_t{bars.pieces} * count * members);
  row.metres = BarMetres(row, StockRule::OnTotal, stockFromSize);
  return row;
}

}  // namespace takeoff
