// The estimation specification of buildings that are calculated by hand: all its lengths are millimetres, and every joint counts
#pragma once
#include "common/core/number.h"
#include "common/records/spec.h"
#include "tests/common/rule_word.h"

inline void SetSmallSpecification(EstimationSpec& spec) {
  const int diameters[] = {10, 13, 16, 19, 22, 25, 29, 32};
  for (int i = 0; i < 16; ++i) {
    spec.diameter[0][i].set(i < 8 ? Format("%d", diameters[i]) : "");
    spec.tallyColumn[0][i].set(i < 8 ? Format("%d", diameters[i]) : "");
  }
  spec.highStrengthCount[0] = 0;
  for (I32& limit : spec.weldFrom[0]) limit = 19;
  for (I32& factor : spec.hookFactor[0][2]) factor = 1000;
  ClearMemberRules(spec);
  spec.columnPlates = spec.beamPlates = spec.footingTopFormwork = spec.slabOnGroundJoint = 0;
  for (I32& limit : spec.jointDeductionLimit) limit = 0;
  for (const auto into : {ColumnRules::kStoreyAbove, ColumnRules::kStoreyBelow}) spec.column.anchorage[into] = Millimetres(700);
  for (const auto row : {GirderRules::kTopAtRoof, GirderRules::kBottomAtRoof}) {
    spec.girder.type[row] = rule::kFromThreeQuarters;
    spec.girder.anchorage[row] = Millimetres(300);
  }
  spec.slab.anchorage[SlabRules::kOnBeam][rule::kTop] = Millimetres(300);
  spec.slab.anchorage[SlabRules::kOnBeam][rule::kBottom] = Millimetres(150);
  spec.slab.lap = Millimetres(400);
  spec.wall.ordinary.upright = spec.wall.ordinary.level = Millimetres(400);
  spec.wall.ordinary.lap = Millimetres(500);
}
