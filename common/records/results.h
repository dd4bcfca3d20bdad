// What a take-off writes
#pragma once
#include "common/core/le.h"
#include "common/core/sjis.h"

struct TakeoffDetailRecord {  // line type 1
  Sjis<7> symbol;
  Gap<9> gap7;
  I32 lineType;
  I32 concreteKind, concreteCount, concreteWidth, concreteHeight, concreteLength, concreteExtra;
  I32 formworkKind, formworkCount, formworkWidth, formworkLength;
  I32 mark;
  I32 barCode, barMembers, barLength, anchorage, extraLength, lap, barsPerMember, barName, barShape, hoopPieces;
  U16 equalWelds, unequalWelds;
  I32 places, mechanicalJoints, anchorPlates, weldedMesh;
  Gap<12> gap124;
  F64 concreteVolume, formworkArea, barMetres;
  Gap<40> gap160;
};
static_assert(Image<TakeoffDetailRecord, 200> && offsetof(TakeoffDetailRecord, formworkKind) == 44 &&
              offsetof(TakeoffDetailRecord, barCode) == 64 && offsetof(TakeoffDetailRecord, places) == 108 &&
              offsetof(TakeoffDetailRecord, concreteVolume) == 136);

struct TakeoffPositionRecord {  // line type 2 in the same file
  struct GridCode {
    I32 x, y;
  };
  Sjis<7> symbol;
  Gap<9> gap7;
  I32 lineType;
  GridCode gridCode[5];
  Gap<12> gap60;
  I32 sequence[5];
  Gap<8> gap92;
  I32 memberKindCode, entries, places;
  Gap<88> gap112;
};
static_assert(Image<TakeoffPositionRecord, 200> && offsetof(TakeoffPositionRecord, sequence) == 72 &&
              offsetof(TakeoffPositionRecord, memberKindCode) == 100);

struct TakeoffSubtotalRecord {
  I32 concreteKind;
  F64 concreteVolume;
  I32 formworkKind;
  F64 formworkArea;
  U16 rowCode, barGroup;
  F64 bars[8];
  I32 mechanicalJoints[8], anchorPlates[8];
};
static_assert(Image<TakeoffSubtotalRecord, 156> && offsetof(TakeoffSubtotalRecord, rowCode) == 24 &&
              offsetof(TakeoffSubtotalRecord, mechanicalJoints) == 92);

struct TakeoffFormulaRecord {
  I32 kind[3];
  Sjis<56> text[3];
  Gap<20> gap180;
};
static_assert(Image<TakeoffFormulaRecord, 200> && offsetof(TakeoffFormulaRecord, text) == 12);

struct DetailPageMap {  // d-h01.dat to d-h10.dat: the printed lines of the detail list
  static constexpr int kPageLines = 45, kPages = 500, kSlots = kPageLines * kPages;
  I32 lineCode[kSlots], record[kSlots];
};
static_assert(Image<DetailPageMap, 180000>);

struct CountedDiametersRecord {  // d-dia.dat: the tally columns of each rebar group as a take-off counted in them
  I32 diameter[5][16];           // 0: none
  I32 highStrengthBars[5];       // of the second eight, the first ones
};
static_assert(Image<CountedDiametersRecord, 340>);

struct SlitSealingRecord {
  I32 wallKindCode[40];
  F64 verticalSlit[40], horizontalSlit[40];
  F64 verticalSlitSealing, horizontalSlitSealing, fittingHeightSealing, fittingWidthSealing;
  Gap<24> gap832;
  F64 weldedMesh;
  Gap<636> gap864;
};
static_assert(Image<SlitSealingRecord, 1500> && offsetof(SlitSealingRecord, verticalSlitSealing) == 800 &&
              offsetof(SlitSealingRecord, weldedMesh) == 856);
