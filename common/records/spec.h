// The estimation specification (ksn.dat and the library slots) and the products of the library
#pragma once
#include "common/core/le.h"
#include "common/core/sjis.h"

struct EstimationSpec {
  I32 slot;
  Sjis<72> name;
  I32 diameterBound[5][2];
  Sjis<10> gradeOfRange[3][5];  // [range][group]
  I32 weldFrom[5][5];           // [group][other, columns, beams, slabs, walls]
  Sjis<4> anchorageSymbol[3];
  I32 concreteRow[5][3][4];   // [group][range][label, three thresholds]
  I32 anchorage[5][4][2][3];  // [group][concrete row][with, without hook][range], as the next four
  I32 beamBottomAnchorage[5][4][2][3], slabBottomAnchorage[5][4][2][3], slabBottomLeast[5][4][2][3], lap[5][4][2][3];
  I32 hookFactor[5][3][3];  // [group][90, 135, 180 degrees][range]
  Gap<24> gap3198;
  I32 columnPlates, beamPlates;
  I32 jointDeductionLimit[3], openingLimit, footingTopFormwork, haunchElongation, slabOnGroundJoint, wallToWallJoint, openingFormwork,
      excludeBlocks;
  Gap<4> gap3270;
  I32 memberRule[342];  // by byte offset: RuleWord(3642), as slabReinforcement
  I32 splice[25];
  I32 slabReinforcement[20];
  Gap<20> gap4822;
  I32 lossRate[5][16], highStrengthLossRate[5][8];
  Sjis<8> gradeName[20];
  I32 gradeHookFactor[3][20];  // [180, 135, 90 degrees][grade]
  Sjis<4> diameter[5][16];
  F64 unitWeight[5][16];
  Sjis<4> tallyColumn[5][16];
  F64 tallyColumnWeight[5][16];
  I32 highStrengthCount[5];
  Sjis<65> productName[5], productName2[5];
  I32 productChoice[5];
  F64 productSize[5][10];
  I32 buildoutBar[3];  // columns, beams, walls
  Gap<88> gap8744;
  Sjis<4> mainBarSymbol[5], hoopSymbol[5];
  Sjis<4> productDiameter[5][10];
  F64 productWeight[5][10];
  Gap<28> gap9472;

  I32& RuleWord(int at) { return at < 4742 ? memberRule[(at - 3274) / 4] : slabReinforcement[(at - 4742) / 4]; }
  int RuleWord(int at) const { return at < 4742 ? memberRule[(at - 3274) / 4] : slabReinforcement[(at - 4742) / 4]; }
};
static_assert(Image<EstimationSpec, 9500> && offsetof(EstimationSpec, diameterBound) == 76 &&
              offsetof(EstimationSpec, gradeOfRange) == 116 && offsetof(EstimationSpec, weldFrom) == 266 &&
              offsetof(EstimationSpec, anchorageSymbol) == 366 && offsetof(EstimationSpec, concreteRow) == 378 &&
              offsetof(EstimationSpec, anchorage) == 618 && offsetof(EstimationSpec, lap) == 2538 &&
              offsetof(EstimationSpec, hookFactor) == 3018 && offsetof(EstimationSpec, columnPlates) == 3222 &&
              offsetof(EstimationSpec, openingLimit) == 3242 && offsetof(EstimationSpec, excludeBlocks) == 3266 &&
              offsetof(EstimationSpec, memberRule) == 3274 && offsetof(EstimationSpec, splice) == 4642 &&
              offsetof(EstimationSpec, slabReinforcement) == 4742 && offsetof(EstimationSpec, lossRate) == 4842 &&
              offsetof(EstimationSpec, gradeName) == 5322 && offsetof(EstimationSpec, gradeHookFactor) == 5482 &&
              offsetof(EstimationSpec, diameter) == 5722 && offsetof(EstimationSpec, unitWeight) == 6042 &&
              offsetof(EstimationSpec, tallyColumn) == 6682 && offsetof(EstimationSpec, tallyColumnWeight) == 7002 &&
              offsetof(EstimationSpec, highStrengthCount) == 7642 && offsetof(EstimationSpec, productName) == 7662 &&
              offsetof(EstimationSpec, productChoice) == 8312 && offsetof(EstimationSpec, productSize) == 8332 &&
              offsetof(EstimationSpec, buildoutBar) == 8732 && offsetof(EstimationSpec, mainBarSymbol) == 8832 &&
              offsetof(EstimationSpec, productDiameter) == 8872 && offsetof(EstimationSpec, productWeight) == 9072);

struct LibraryProductRecord {
  Sjis<65> name, name2;
  Sjis<4> diameter[10];
  F64 size[10];
  Gap<80> gap250;
  F64 weight[10];
  Sjis<4> mark;
  Gap<96> gap414;
};
static_assert(Image<LibraryProductRecord, 510> && offsetof(LibraryProductRecord, size) == 170 &&
              offsetof(LibraryProductRecord, weight) == 330);
