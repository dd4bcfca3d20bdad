// The formwork of a column, beam or slab: as its dialogs exchange it, and as it is stored
#pragma once
#include "plan/model/plan_state.h"

namespace plan {

ColumnFaces FormworkOf(const ColumnPlacementRecord& column);
BeamFormwork FormworkOf(const BeamPlacementRecord& beam);
std::array<int, 3> FormworkOf(const SlabPlacementRecord& slab);  // bottom, side, top
void SetFormwork(SlabPlacementRecord& slab, const std::array<int, 3>& kinds);
void SetFormwork(ColumnPlacementRecord& column, const ColumnFaces& faces);
void SetFormwork(BeamPlacementRecord& beam, const BeamFormwork& formwork);

ColumnFaces UsualFormwork(const ColumnSectionRecord& section);  // where nobody has chosen any
BeamFormwork UsualFormwork(int family, Mm width);
SlabUse UseOf(const PlanState& state, int slabSection);  // one that is not registered: suspended
std::array<int, 3> UsualFormwork(SlabUse use, MemberShape shape);
bool HasOneFace(const ColumnPlacementRecord& column);                   // one kind all round, and no length but the first
bool HasRoundFormwork(const ColumnPlacementRecord& column);             // as a round column gets it: a square one may have the same kind
std::uint16_t RoundFormworkLength(const ColumnSectionRecord& section);  // the whole way round; it stands in the first face
Mm ColumnThickeningAt(const PlanState& state, Point column);            // on each side, of one that stands in the ground

// For a member of another size: parts that filled a face or the soffit fill it again, in the same proportion
void FitFaces(ColumnPlacementRecord& column, Box before, Box now);
void FitFaces(ColumnFaces& faces, Point sizeBefore, Point size);
void FitPerimeter(const PlanState& state, ColumnPlacementRecord& round, Mm diameterBefore, Mm diameter);  // also to where it stands
void FitSoffit(BeamFormwork& beam, Mm widthBefore, Mm width);

}  // namespace plan
