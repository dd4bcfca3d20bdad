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

struct Stretch {  // of an edge, in mm from its first end
  Mm from = 0, to = 0;
  Mm Length() const { return to - from; }
};
// What of an edge lies beside a body that runs along it. `edge`, here and below: with its ends in order
Stretch StretchBeside(Segment edge, std::span<const Point> body);

// Of the members along an edge the first that takes more than half of it, else the one that takes most; the end when there is none
template <class Members, class OutlineAlong>  // gives the outline of a member, or null when that doesn't lie along the edge
auto MemberAlong(const Members& members, Segment edge, OutlineAlong outlineAlong) {
  const Mm length = RoundHalfUp(SegmentLength(edge));
  Mm most = 0;
  auto found = members.end();
  for (auto member = members.begin(); member != members.end() && 2 * most <= length; ++member) {
    const Outline* outline = outlineAlong(*member);
    if (!outline) continue;
    const Mm share = StretchBeside(edge, outline->quad).Length();
    if (share > 0 && IsOnlyOverhang(share, length)) continue;  // a member of the next bay
    if (std::max(share, 1) > most) most = std::max(share, 1), found = member;
  }
  return found;
}

// The corners after each edge has moved to the inner face of the member along it. `members`: those whose level band meets the
// slab's, in the order of the search. A corner never leaves the slab's box by more than `reach`.
std::vector<Point> CornersAtFaces(std::span<const Point> corners, std::span<const Outline* const> members, Mm reach);

bool LiesAlong(const Outline& member, Segment edge);
bool InLine(Segment one, Segment other);  // to one plan unit

// The slab, or an arc slab given by its chord, lies at the left of its edge, seen from the first end of that
bool LiesAtLeft(std::span<const Point> corners, std::size_t edge);

}  // namespace takeoff
