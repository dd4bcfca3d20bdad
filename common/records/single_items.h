// Items that stand on no plan: miscellaneous, stairs, single walls
#pragma once
#include "common/core/le.h"
#include "common/core/sjis.h"

struct SingleItemBar {  // what the lines of single items keep as barKind
  enum Kind { kPlain, kSpiral, kHighStrength };
  enum Joint { kEqualWelds, kUnequalWelds, kWeldPlaces };
  int kind, joint;
  static constexpr SingleItemBar Of(int word) { return {word & 0xFFFF, word >> 16}; }
};

struct SingleMiscIndexRecord {
  Sjis<16> name;
  Sjis<100> comment;
  U16 lastStorey, firstStorey;
  I32 places;
  Gap<2> gap124;
  U16 itemKind;
  I32 tallyGroup;
  Gap<16> gap132;
  I32 holeKind, holeShape;
  Gap<324> gap156;
  I32 line[2][50];
  char inUse[2][50];
  Gap<20> gap980;
};
static_assert(Image<SingleMiscIndexRecord, 1000> && offsetof(SingleMiscIndexRecord, firstStorey) == 118 &&
              offsetof(SingleMiscIndexRecord, itemKind) == 126 && offsetof(SingleMiscIndexRecord, holeKind) == 148 &&
              offsetof(SingleMiscIndexRecord, line) == 480 && offsetof(SingleMiscIndexRecord, inUse) == 880);

struct StairRecord {
  struct Flight {
    I32 steps, thickness, width, rise, tread;
  };
  struct Landing {
    I32 thickness, width, length;
  };
  struct FlightBars {
    I32 nosingBars, underStepBars, diagonalDiameters, diagonalPitch, distributionBars[2];
  };
  struct HandrailWall {
    I32 kindAndCount, thickness, height, length, rise, stepLength;
    I32 verticalBars, horizontalBars, verticalEndBars, horizontalEndBars, formworkAndEndFaces;
  };
  Sjis<6> symbol;
  Gap<10> gap6;
  I32 construction;
  I32 flightCode[2], landingCode[2];
  I32 tallyGroups;
  Flight flight[2];
  Landing landing[2];
  FlightBars flightBars[2];
  I32 receivingBars, zigzagBars, wallDiagonalBars, wallVerticalBars, wallVerticalLength;
  I32 landingMainBars[2], landingDistributionBars[2], landingMainPitch[2], landingDistributionPitch[2];
  I32 endFlags[4];
  Gap<4> gap220;
  I32 formwork[4];
  Gap<4> gap240;
  I32 extraBars[3], extraBarLength[3];
  I32 handrailTallyGroup;
  I32 firstStorey, lastStorey;
  HandrailWall handrailWall[6];
  Gap<36> gap544;
};
static_assert(Image<StairRecord, 580> && offsetof(StairRecord, flight) == 40 && offsetof(StairRecord, landing) == 80 &&
              offsetof(StairRecord, flightBars) == 104 && offsetof(StairRecord, receivingBars) == 152 &&
              offsetof(StairRecord, endFlags) == 204 && offsetof(StairRecord, formwork) == 224 &&
              offsetof(StairRecord, firstStorey) == 272 && offsetof(StairRecord, handrailWall) == 280);

struct SingleWallRecord {
  I32 section, tallyGroup, places, firstStorey, lastStorey, length, height;
  Gap<8> gap28;
  I32 formwork;
  I32 endVerticalBars, endHorizontalBars;
  I32 openingFitting[5], openingWidth[5], openingHeight[5];
  Gap<40> gap108;
  I32 openingVerticalBars[5], openingHorizontalBars[5], openingDiagonalBars[5], openingCount[5];
  I32 extraHorizontalBars;
  Gap<12> gap232;
  I32 lapOption, edgeJointsAndForm, extraVerticalBars, concreteKind;
  Sjis<6> symbol;
  Gap<14> gap266;
};
static_assert(Image<SingleWallRecord, 280> && offsetof(SingleWallRecord, formwork) == 36 &&
              offsetof(SingleWallRecord, openingVerticalBars) == 148 && offsetof(SingleWallRecord, lapOption) == 244 &&
              offsetof(SingleWallRecord, symbol) == 260);
