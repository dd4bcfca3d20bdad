// Rows of stirrups, as beams and continuous footings have them
#pragma once
#include <optional>

#include "common/bars/bars.h"
#include "common/records/members.h"

namespace takeoff {

struct StirrupBars {
  int kind = 0, diameter = 0, group = 0, pieces = 0;
  Mm length = 0, pitch = 0;
  bool operator==(const StirrupBars&) const = default;
  bool HighStrength() const { return group >= 5; }
};
StirrupBars StirrupsOf(const BarWord& word, const PieceWord& piece, HoopPitch pitch, int kinds = 10);  // none, when a size is missing

std::optional<BarPart> StirrupRow(const EstimationSpec& spec, const StirrupBars& bars, int count, int members, int stockFromSize,
                                  BarName name = kStirrup);  // none without a diameter that is in use

}  // namespace takeoff
