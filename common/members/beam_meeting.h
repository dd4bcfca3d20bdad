// What a beam that is built out meets beyond an end: its added bars stop there, or run on into the next beam
#pragma once
#include "common/members/beam_ends.h"

namespace takeoff {

struct BeamMeeting {
  const PlacedColumn* column = nullptr;  // it ends in a column, or
  const PlacedBeam* crossing = nullptr;  // in a beam
  Mm half = 0;                           // of their width, along the beam
  const PlacedBeam* next = nullptr;      // goes on beyond
};
BeamMeeting MeetingAt(const PlacedBeam& beam, std::size_t end, const StoreyMembers& storey, const EstimationSpec& spec);

}  // namespace takeoff
