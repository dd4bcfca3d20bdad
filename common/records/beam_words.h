// The words of a placed beam that hold more than one value, or another one for an arc
#pragma once
#include "common/records/key_plan.h"
#include "common/records/members.h"
#include "common/records/stored_arc.h"

struct BeamArc : StoredArc {
  int outerFace = 0;  // beyond the arc; 0 for a centred beam: half its width
};
inline BeamArc ArcOf(const BeamPlacementRecord& beam) {
  const auto& [x, y, start, end] = beam.outline;
  return {x, y, start, end, beam.haunchStart, beam.haunchEnd, beam.axisLength};
}
inline void SetArc(BeamPlacementRecord& beam, const BeamArc& arc) {
  const int outline[] = {arc.centreX, arc.centreY, arc.startAngle, arc.endAngle};
  for (int i = 0; i < 4; ++i) beam.outline[i] = outline[i];
  beam.haunchStart = arc.radius;
  beam.haunchEnd = arc.rise;
  beam.axisLength = arc.outerFace;
}

struct BarJoints {  // of mechanically joined bars
  enum Places { kNone = 0, kMiddle = 1, kBothEnds = 2, kStart = 3, kEnd = 5 } places = kNone;
  static constexpr int kNoneChosen = 99;  // stored where a recalculation must not give it joints
  int from = 0;                           // the end, in mm; 0: as the building has it
  static constexpr int kInColumn = -1;    // `from` of bars that run on into the next beam
};
inline BarJoints JointsOf(const BeamPlacementRecord& beam) {
  for (const auto places : {BarJoints::kMiddle, BarJoints::kBothEnds, BarJoints::kStart, BarJoints::kEnd}) {
    if (beam.jointCode == places) return {places, beam.jointPosition};
  }
  return {};
}

struct JointDistance {       // of a building: where the joints of beams with two lie, from their ends in mm
  int fromEnd, beyondDepth;  // the first, where it is not 0; else the depth of the beam and the second
  static constexpr JointDistance Of(int word) { return {word >> 16 & 0xFFFF, word & 0xFFFF}; }
  constexpr int Word() const { return fromEnd << 16 | (beyondDepth & 0xFFFF); }
  constexpr int InBeam(int depth) const { return fromEnd != 0 ? fromEnd : beyondDepth + depth; }
};

struct WeldedSplices {  // of the top and the bottom bars; 0: as many as their length wants, 1: none, 2: one, 3: two
  int top, bottom;
  static constexpr WeldedSplices Of(int word) { return {word / 16, word % 16}; }
  constexpr int Word() const { return top * 16 + bottom; }
};
