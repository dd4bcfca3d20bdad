// A stored wall in the words in which it is edited
#pragma once
#include "plan/bodies/arcs.h"
#include "plan/model/plan_state.h"

namespace plan {

constexpr Mm kLongestWall = 50000;  // that can be edited

constexpr WallForm FormByEnds(WallEdges edges) {  // of one that fills the height of its panel
  return edges.start && edges.end ? WallForm::FillsPanel : edges.start || edges.end ? WallForm::OneFreeEnd : WallForm::BothEndsFree;
}

inline int FaceFormwork(const WallEditRecord& wall) { return wall.shape == MemberShape::Arc ? kCurvedFormwork : kPlainFormwork; }
WallFormwork UsualFormwork(const LineSection& line, const LineSection::Panel& panel, const WallEditRecord& wall);  // after its edges
// Of a wall that was entered elsewhere: its ends are free or closed as its panel is. A slit stays where something stands behind it.
void TakeEnds(bool startFree, bool endFree, WallEditRecord& wall);
inline void TakeEnds(const PlanState& state, const LineSection::Panel& panel, WallEditRecord& wall) {
  TakeEnds(state.section.IsFreeBefore(panel), state.section.IsFreeAfter(panel), wall);
}
UprightLap UsualLap(Mm lowWall, const WallEditRecord& wall);  // of its upright bars, after its edges and its height

bool LoadWallEdit(const StoreyTables& storey, int wall, WallEditRecord& record);  // false: its section is not registered
void StoreWallEdit(PlanState& state, const WallEditRecord& record, int wall);  // on the line of the section
void ClearWallEdit(WallEditRecord& record);                                       // but for the choices that the next wall takes over
void TakeSection(WallEditRecord& record, int number, const WallSectionRecord& section);
void TakeArc(WallEditRecord& record, const ArcData& arc, Mm rise);  // and its length
bool IsStorable(const ArcData& arc);                                // a wall keeps radius and centre in 16 bits
WallEditRecord::JunctionBars JunctionsOf(const CrossingBars& stored);

bool StandsOn(const WallTable& walls, const Wall& wall, Segment line);  // a straight one of them, with more than a joint takes

}  // namespace plan
