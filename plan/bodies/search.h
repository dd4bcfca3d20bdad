// Finds members at the picked points, in an area and along a line. Slots count from 0, member numbers from 1; 0: none.
#pragma once
#include <span>
#include <utility>

#include "plan/model/plan_state.h"

namespace plan {

int HitTestMember(const PlanState& state);  // the column or isolated footing, by the current kind
int FindColumnAtPoint(const PlanState& state);
int FindIsolatedFootingAtPoint(const PlanState& state);
int FindSlab(const PlanState& state, PickMode way);
std::vector<Hit> FindHits(const PlanState& state);  // of the current kind, in the way of picking
std::vector<int> SlabsByPoints(const PlanState& state, std::span<const Point, 4> points, MemberShape shape, Mm level);  // slots, last first

// Beams and slabs only at the current level
bool InRect(const PlanState& state, Box area, const Column& column);
bool InRect(const PlanState& state, Box area, const Beam& beam);
bool InRect(const PlanState& state, Box area, const Slab& slab);
bool InRect(const PlanState& state, Box area, const IsolatedFooting& footing);
bool InRect(const PlanState& state, Box area, const ContinuousFooting& footing);
bool InRect(const PlanState& state, Box area, const Wall& wall);  // an area without width or height takes the walls that it crosses
std::vector<int> MembersInRect(const PlanState& state, MemberKind kind, Box area);  // numbers

std::vector<int> MembersOnLine(const PlanState& state, MemberKind kind, Segment line, MemberShape shape, Mm level);  // slots, last first
std::pair<int, int> MemberSpanOnLine(const PlanState& state, MemberKind kind, Segment line, MemberShape shape,
                                     Mm level);  // slots that start first, end last

}  // namespace plan
