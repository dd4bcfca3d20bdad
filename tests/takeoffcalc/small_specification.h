// The estimation specification of buildings that are calculated by hand: all its lengths are millimetres, and every joint counts
#pragma once
#include "common/core/number.h"
#include "common/records/spec.h"
#include "tests/common/rule_word.h"

constexpr int Millimetres(int mm) { return 2 * 65536 + mm; }  // a length rule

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
  for (const int word : {3642, 3646}) RuleWord(spec, word) = Millimetres(700);  // columns
  for (const int word : {3698, 3710}) RuleWord(spec, word) = 3;                 // girders
  for (const int word : {3734, 3746}) RuleWord(spec, word) = Millimetres(300);
  RuleWord(spec, 4090) = Millimetres(300);  // slabs
  RuleWord(spec, 4094) = Millimetres(150);
  RuleWord(spec, 4142) = Millimetres(400);
  for (const int word : {4210, 4214}) RuleWord(spec, word) = Millimetres(400);  // walls
  RuleWord(spec, 4218) = Millimetres(500);
}
