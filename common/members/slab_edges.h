// A slab is placed on the centre lines around it; its edges really lie at the faces of the members that carry it
#pragma once
#include <span>
#include <vector>

#include "common/geometry/outline.h"

namespace takeoff {

// Its edges lie at members that meet it in height. These three tell which, where slabs are set, fitted and drawn, and for foundation
// slabs. The others look at the edges for something else: the take-off asks what carries them, which also a wall does that ends within
// the slab (takeoffcalc/slab/slab_panel.cpp), and a wall what lies beside its own height (takeoffcalc/wall/contacts.cpp).
bool MeetsSlab(const BeamPlacementRecord& beam, Mm depth, Band slab);  // with its build-out; above it only what is no joint
enum class StripPart { None, Base, Stem };
StripPart PartAtSlab(const ContinuousFootingPlacementRecord& footing, const ContinuousFootingSectionRecord& section, Band slab);
bool ReachesSlab(const WallPlacementRecord& wall, Band slab);  // the top of the slab lies within the wall

// The corners after each edge has moved to the inner face of the first member that lies along it. `members`: those whose
// level band meets the slab's, in the order of the search. A corner never leaves the slab's box by more than `reach`.
std::vector<Point> CornersAtFaces(std::span<const Point> corners, std::span<const Outline* const> members, Mm reach);

bool LiesAlong(const Outline& member, Segment edge);  // `edge` with its ends in order

// The corner points into the slab: the edge after it turns away to the outer side of the edge before it
bool PointsInward(std::span<const Point> corners, std::size_t corner);

}  // namespace takeoff
