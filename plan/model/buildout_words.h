// The words of a placed member that describe its build-out, as a whole
#pragma once
#include "common/buildout/buildout_line.h"
#include "plan/model/sections.h"

namespace plan {

struct WordRange {
  int first, last;
};
constexpr WordRange BuildoutWords(const ColumnPlacementRecord&) { return {23, 32}; }
constexpr WordRange BuildoutWords(const BeamPlacementRecord&) { return {21, 38}; }
constexpr WordRange BuildoutWords(const SlabPlacementRecord&) { return {14, 24}; }
constexpr WordRange BuildoutWords(const WallPlacementRecord&) { return {77, 86}; }

template <class From, class To>
void CopyBuildoutWords(const From& from, To& to) {
  const WordRange words = BuildoutWords(to);
  std::copy(Words(from) + words.first, Words(from) + words.last + 1, Words(to) + words.first);
}

// The lines of a member can go to one other only. One more that has its words gets lines of its own from the next take-off.
template <class Row>
void LeaveFixedLines(Row& member) {
  member.buildoutFlags.flags = static_cast<std::uint16_t>(member.buildoutFlags.flags & ~takeoff::kLinesFixed);
}

template <class Row>
void ClearBuildoutWords(Row& member) {
  CopyBuildoutWords(Row{}, member);
}

// Of one that becomes a part of the other; their numbers change places with free ones. False: there are too few
bool AddHandLines(BuildoutIndexRecord& old, BuildoutIndexRecord& heir);
void CompleteBuildout(BeamPlacementRecord& beam, bool oneStraightBeam);  // before a panel shows it
void NoteKindCodes(StoreyTables& storey);                                // by which the list of build-outs calls their members

}  // namespace plan
