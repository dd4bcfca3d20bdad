// What a column stands on. One search for the take-off, the plan editor and the printed elevation.
#pragma once
#include "common/members/nearby_members.h"

namespace takeoff {

struct ColumnFoot {
  const PlacedPad* pad = nullptr;
  const PlacedStrip* strip = nullptr;
  bool onStem = false;               // of the strip
  const PlacedBeam* beam = nullptr;  // a foundation beam
  const PlacedSlab* slab = nullptr;  // a foundation slab
  Mm slabDepth = 0;                  // from the highest slab there to its underside
  bool OnFooting() const { return pad || strip; }
  explicit operator bool() const { return OnFooting() || beam || slab; }
};
Point ColumnCentre(Box column);                  // in whole plan units: it decides what carries the column
void FitFoundationSlabs(StoreyMembers& storey);  // once, before the first column of the storey
ColumnFoot FindColumnFoot(const NearbyMembers& storey, Box column);
ColumnFoot FindFooting(const NearbyMembers& storey, Box column);  // without beams and slabs

struct ColumnSupport {  // depths below the level of the storey
  Mm underside = 0;     // of what carries the column
  Mm top = 0;           // of the same: there the column begins
  Mm part = 0;          // of the column's bars within it
  Mm footingTop = 0;    // a level, of a footing only
};
ColumnSupport SupportOf(const ColumnFoot& foot);          // a beam begins at its section's top
ColumnSupport BuiltOutSupportOf(const ColumnFoot& foot);  // a beam begins at what is built out on it, a slab at its own top

}  // namespace takeoff
