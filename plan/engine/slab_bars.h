// What divides and bounds a slab: the members that meet it in height
#pragma once
#include <optional>

#include "plan/engine/bodies.h"

namespace plan {

constexpr Mm kLeastPanel = 200;  // narrower panels are no slabs, shorter members do not divide one

Band SlabBand(const Sections& sections, int section, Mm level);
bool BeamInLevelBand(const Sections& sections, const Beam& beam, Band band);
FootingPart FootingInLevelBand(const Sections& sections, const ContinuousFooting& footing, Band band);  // 0: it does not meet it
bool WallInLevelBand(const Wall& wall, Band band);

struct SlabBar {  // a straight member along x or y
  Box box;
  Segment axis;
  Mm Point::*across;  // the coordinate in which it divides a slab
  Mm Point::*along;
  bool Divides(const Box& panel) const;
  bool RunsThrough(const Slab& slab) const;  // it was set after the slab, which lies at both its sides: it is no edge of it
};
std::vector<SlabBar> BeamBars(const StoreyTables& storey, Band band);  // in slot order, as the next two
std::vector<SlabBar> FootingBars(const StoreyTables& storey, Band band);
std::vector<SlabBar> WallBars(const StoreyTables& storey, Band band);

class SlabFaces {  // to which the edges of a slab may go: of all members and of the other slabs that meet it in height
 public:
  SlabFaces(const StoreyTables& storey, Band band, const Slab& slab);
  // The innermost face between the slab's far edge and the limit on its low (high) side
  std::optional<Mm> Low(const Box& slab, const Box& limit, Mm Point::*across) const;
  std::optional<Mm> High(const Box& slab, const Box& limit, Mm Point::*across) const;

 private:
  std::vector<SlabBar> bars_;
};

}  // namespace plan
