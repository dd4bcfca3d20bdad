// The bars of a beam: main bars in three layers, web bars, stirrups and ties
#pragma once
#include "common/bars/bars.h"
#include "common/members/beam_ends.h"

namespace takeoff {

// The detail list of the take-off counts for a bid, the cut list of the plan editor for the site. Their rules differ in a few places.
enum class BarList { Detail, Cut };

struct BeamBars {  // of equal beams
  const EstimationSpec& spec;
  const BeamSpan& span;  // of the first
  int members, strength;
  bool withPostcast;  // its bars belong to those of the beam
  Mm length;          // between its columns, which may be thicker in the ground
  Mm jointFrom;       // where mechanical joints stand; negative: within the columns
  int stockFromSize;
  BarList list = BarList::Detail;
};

void AddMainBars(const BeamBars& beam, std::vector<BarPart>& rows);      // with web bars
void AddPostcastBars(const BeamBars& beam, std::vector<BarPart>& rows);  // where they are taken off by themselves
bool HasPostcastBars(const BeamSectionRecord& section);
void AddStirrups(const BeamBars& beam, std::vector<BarPart>& rows);  // with those that haunches ask for
void AddTies(const BeamBars& beam, std::vector<BarPart>& rows);

// Where two beams meet, is the next one reinforced as this one is at its start?
bool SameBarsBeyond(const BeamSpan& span, std::size_t end);

}  // namespace takeoff
