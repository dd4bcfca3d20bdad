// A placed beam from its words
#pragma once

#include <array>

#include "common/records/members.h"

// Words of a beam: rectangle, or half width, shift to the left and what its ends are trimmed
inline BeamPlacementRecord BeamAt(std::array<int, 4> axis, std::array<int, 4> outline, MemberShape shape = MemberShape::Straight) {
  BeamPlacementRecord beam{};
  std::copy(axis.begin(), axis.end(), beam.axis);
  std::copy(outline.begin(), outline.end(), beam.outline);
  beam.alignment = kCentred, beam.shape = shape;
  return beam;
}
