// The panels of a storey: what carries their edges, and their sizes between these members
#pragma once
#include "common/bars/slab_section.h"
#include "common/members/slab_sizes.h"
#include "takeoffcalc/engine/types.h"

namespace slabs {

using namespace engine;

struct Edge {
  enum Condition {
    kFree = 0,
    kOnMember = 1,
    kBesideMember = 2,  // which goes up and down beyond the slab
    kBelowMember = 3,   // an upstand
    kOnBuildout = 4,
    kCantilevers = 5,  // the opposite edge is not carried
    kFoundation = 6,
    kGoesOn = 9  // into the next panel
  };
  Mm length = 0;
  Mm carrier = 0;  // width of the member that carries it
  Condition condition = kFree;
  Mm beside = 0;  // of a free one: where other slabs lie, which needs no formwork
  bool IsHeld() const { return condition != kFree && (condition != kGoesOn || carrier != 0); }
};

struct Panel {
  const PlacedSlab* slab = nullptr;
  std::array<Edge, 4> edges;  // the longest first, then round the slab; of an arc: the arc, again, the chord, the arc
  Trapezoid trapezoid;        // of triangles and quadrilaterals
  ArcSlab arc;
  bool turned = false;  // bars of the short side lie along the long one
  Box place;            // between the axes around it
  bool IsArc() const { return slab->shape == MemberShape::Arc; }
};

std::vector<Panel> PanelsOf(const StoreyMembers& storey, const EstimationSpec& spec);  // without those that are not taken off

}  // namespace slabs
