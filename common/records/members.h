// Sections (r-*.dat) and placed members (u-*.dat)
#pragma once
#include "common/core/le.h"
#include "common/core/sjis.h"

struct BarWord {
  U16 bars, group;
};
struct PieceWord {
  U16 length, count;
};
struct ExtensionWord {
  U16 value, mode;
};
struct LowWord {
  U16 value;
  Gap<2> high;
};

struct ColumnSectionRecord {
  Sjis<16> name;
  I32 shape;
  I32 sizeX, cutX[4];
  I32 sizeY, cutY[4];
  BarWord mainBars[2][4];
  BarWord hoops[6];
  Gap<8> gap116;
  PieceWord hoopPiece[6];
  Gap<8> gap148;
  I32 hoopPitch[6];
  Gap<36> gap180;
  I32 tallyGroup;
};
static_assert(Image<ColumnSectionRecord, 220> && offsetof(ColumnSectionRecord, mainBars) == 60 &&
              offsetof(ColumnSectionRecord, hoops) == 92 && offsetof(ColumnSectionRecord, hoopPiece) == 124 &&
              offsetof(ColumnSectionRecord, hoopPitch) == 156);

struct BeamSectionRecord {
  Sjis<16> name;
  I32 arrangement;
  I32 width[3], depth[3];
  BarWord mainBars[3][4][3];
  BarWord postcastMainBars[3][4][3];
  BarWord stirrups[2][3];
  PieceWord stirrupPiece[2][3];
  I32 stirrupPitch[2][3];
  BarWord webBars[3];
  I32 ties[3], tiePitch[3];
  I32 precast;
  Gap<20> gap444;
  I32 tallyGroup, postcastTallyGroup;
};
static_assert(Image<BeamSectionRecord, 472> && offsetof(BeamSectionRecord, mainBars) == 44 &&
              offsetof(BeamSectionRecord, postcastMainBars) == 188 && offsetof(BeamSectionRecord, stirrups) == 332 &&
              offsetof(BeamSectionRecord, webBars) == 404 && offsetof(BeamSectionRecord, tallyGroup) == 464);

struct SlabSectionRecord {
  Sjis<16> name;
  I32 thickness, haunchDepth, dropThickness, haunchWidth;
  Gap<4> gap32;
  I32 kindCode;
  I32 barCode[2][4][3], barPitch[2][4][3];
  I32 gridBarDiameter, gridBarPitch, supportEdgeBars;
  Gap<112> gap244;
  I32 tallyGroup;
};
static_assert(Image<SlabSectionRecord, 360> && offsetof(SlabSectionRecord, barCode) == 40 && offsetof(SlabSectionRecord, barPitch) == 136 &&
              offsetof(SlabSectionRecord, gridBarDiameter) == 232 && offsetof(SlabSectionRecord, tallyGroup) == 356);

struct WallSectionRecord {
  Sjis<16> name;
  I32 thickness, lintelHeight, lintelBearing, jambWidth, typeCode;
  I32 verticalBars[2], horizontalBars[2], otherVerticalBars[2], otherHorizontalBars[2];
  I32 spacing[4], otherSpacing[4];
  I32 cutBarLength[2];
  LowWord cutBars[2];
  I32 tieDiameter, tiePitch;
  I32 lintelHorizontalBars, lintelHorizontalPitch, lintelVerticalBars, lintelVerticalPitch, lintelVerticalLength;
  I32 openingVerticalBars, openingVerticalExtension, openingDiagonalBars, openingDiagonalLength, openingHorizontalBars,
      openingHorizontalExtension;
  I32 wallTypeStructure;
  Gap<24> gap172;
  I32 cutBarPitch[2];
  Gap<152> gap204;
  I32 tallyGroup;
};
static_assert(Image<WallSectionRecord, 360> && offsetof(WallSectionRecord, verticalBars) == 36 &&
              offsetof(WallSectionRecord, spacing) == 68 && offsetof(WallSectionRecord, tieDiameter) == 116 &&
              offsetof(WallSectionRecord, openingVerticalBars) == 144 && offsetof(WallSectionRecord, wallTypeStructure) == 168 &&
              offsetof(WallSectionRecord, cutBarPitch) == 196);

struct IsolatedFootingSectionRecord {
  Sjis<16> name;
  I32 shape;
  I32 sizeX, cutX[4];
  I32 sizeY, cutY[4];
  I32 baseHeight, slopeHeight;
  I32 bars[8], perimeterBars, verticalBarDiameter;
  I32 barLength[8];
  Gap<4> gap140;
  I32 verticalBarPitch;
  ExtensionWord barEnd[8];
  Gap<56> gap180;
  I32 tallyGroup;
};
static_assert(Image<IsolatedFootingSectionRecord, 240> && offsetof(IsolatedFootingSectionRecord, baseHeight) == 60 &&
              offsetof(IsolatedFootingSectionRecord, barLength) == 108 && offsetof(IsolatedFootingSectionRecord, barEnd) == 148);

struct ContinuousFootingSectionRecord {
  Sjis<16> name;
  Gap<4> gap16;
  I32 baseThickness, haunchHeight, stemHeight, baseWidth, stemWidth;
  Gap<12> gap40;
  I32 transverseBars;
  ExtensionWord transverseExtension;
  I32 transversePitch;
  I32 barsAlong[2];
  ExtensionWord barsAlongExtension;
  I32 diagonalCount, diagonalDiameter;
  ExtensionWord diagonalExtension;
  I32 haunchBars;
  ExtensionWord haunchExtension;
  I32 haunchPitch;
  I32 secondBarsAlong[2];
  ExtensionWord secondBarsAlongExtension;
  I32 perimeterCount, perimeterDiameter;
  Gap<4> gap120;
  I32 verticalDiameter, verticalPitch;
  I32 stemMainBars[4][3];
  BarWord stemStirrups[2][3];
  PieceWord stemStirrupPiece[2][3];
  I32 stemStirrupPitch[2][3];
  I32 stemFifthBars[3];
  I32 stemTies[3], stemTiePitch[3];
  Gap<48> gap288;
  I32 tallyGroup;
};
static_assert(Image<ContinuousFootingSectionRecord, 340> && offsetof(ContinuousFootingSectionRecord, transverseBars) == 52 &&
              offsetof(ContinuousFootingSectionRecord, perimeterCount) == 112 &&
              offsetof(ContinuousFootingSectionRecord, stemMainBars) == 132 &&
              offsetof(ContinuousFootingSectionRecord, stemFifthBars) == 252 &&
              offsetof(ContinuousFootingSectionRecord, tallyGroup) == 336);

struct BuildoutFlags {
  U16 section, flags;
};

struct ColumnPlacementRecord {
  struct Face {
    U16 firstFormwork, secondFormwork, firstLength, secondLength;
  };
  I32 section;
  I32 outline[4];
  I32 dummyAndRotation;
  I32 referenceX, referenceY;
  I32 alignment;
  I32 straightHeight, height;
  I32 topX, topY, inclined;
  I32 studColumn;
  Face face[4];
  I32 buildoutThickness[4], buildoutAnchorFlags;
  Gap<8> gap112;
  I32 buildoutTallyGroup;
  BuildoutFlags buildoutFlags;
  I32 buildoutKindCode;
  LowWord concreteKind;
  LowWord cageBarsAcross[2], cageBarsAlong[2];
  Gap<4> gap152;
  I32 cageType;
  Gap<40> gap160;
};
static_assert(Image<ColumnPlacementRecord, 200> && offsetof(ColumnPlacementRecord, alignment) == 32 &&
              offsetof(ColumnPlacementRecord, face) == 60 && offsetof(ColumnPlacementRecord, buildoutThickness) == 92 &&
              offsetof(ColumnPlacementRecord, buildoutFlags) == 124 && offsetof(ColumnPlacementRecord, concreteKind) == 132 &&
              offsetof(ColumnPlacementRecord, cageType) == 156);

struct BeamPlacementRecord {
  I32 sectionWord;
  I32 outline[4];
  I32 haunchStart, haunchEnd;
  I32 axisLength;
  I32 dummyAndDigit;
  I32 shapeAndAlignment;
  I32 level;
  I32 axis[4];
  U16 side1Formwork, soffit1Formwork, soffit1Width, adjustFormwork;
  U16 side2Formwork, soffit2Formwork, soffit2Width;
  I16 adjustWidth;
  I32 extensionRate, extensionDirection;
  I32 buildoutThickness[4], buildoutRunFlags, buildoutMode;
  Gap<4> gap108;
  I32 buildoutTallyGroup;
  BuildoutFlags buildoutFlags;
  I32 buildoutKindCode, pieceLength;
  U16 slabThickness[2];
  I32 extraMainBars, extraStirrups, extraWebBars, extraTies, extraTieCount;
  I32 pieceFromStart;
  U16 jointCode;
  I16 jointPosition;
  I32 concreteKind, priority;
  I32 arcExtension[2];
  signed char endFormwork;
  unsigned char endFormworkAtBoth;
  Gap<2> gap178;
  I32 spliceCounts;
  U16 topBarLengthAtEnd, topBarLengthAtStart;
  U16 webBarAnchorage, webBarAnchorageEntered;
  Gap<8> gap192;
};
static_assert(Image<BeamPlacementRecord, 200> && offsetof(BeamPlacementRecord, level) == 40 &&
              offsetof(BeamPlacementRecord, side1Formwork) == 60 && offsetof(BeamPlacementRecord, extensionRate) == 76 &&
              offsetof(BeamPlacementRecord, buildoutFlags) == 116 && offsetof(BeamPlacementRecord, slabThickness) == 128 &&
              offsetof(BeamPlacementRecord, jointCode) == 156 && offsetof(BeamPlacementRecord, endFormwork) == 176 &&
              offsetof(BeamPlacementRecord, webBarAnchorage) == 188);

struct SlabPlacementRecord {
  I32 section;
  I32 outline[4];
  I32 arcRadius, arcRise;
  I32 reference[4];
  I32 shapeAndDummy;
  I32 level;
  I32 bottomFormwork;
  I32 buildoutKind, buildoutSize[2], voidPitch, voidEdgeDistance, voidDirectionAndCount, buildoutFormwork, buildoutTallyGroup, voidLength,
      buildoutKindCode;
  BuildoutFlags buildoutFlags;
  I32 concreteKind;
  I32 sideFormwork, topFormwork;
  I32 longSideDirection;
  Gap<24> gap116;
};
static_assert(Image<SlabPlacementRecord, 140> && offsetof(SlabPlacementRecord, shapeAndDummy) == 44 &&
              offsetof(SlabPlacementRecord, buildoutKind) == 56 && offsetof(SlabPlacementRecord, buildoutFlags) == 96 &&
              offsetof(SlabPlacementRecord, longSideDirection) == 112);

struct IsolatedFootingPlacementRecord {
  I32 section;
  I32 outline[4];
  I32 dummyAndRotation;
  I32 referenceX, referenceY;
  I32 alignment;
  I32 level;
  I32 concreteKind;
  Gap<36> gap44;
};
static_assert(Image<IsolatedFootingPlacementRecord, 80> && offsetof(IsolatedFootingPlacementRecord, level) == 36);

struct ContinuousFootingPlacementRecord {
  I32 section;
  I32 stemOutline[4];
  Gap<8> gap20;
  I32 axisLength;
  I32 dummyAndDigit;
  I32 shapeAndAlignment;
  I32 level;
  I32 axis[4];
  I32 baseOutline[4];
  Gap<4> gap76;
  I32 concreteKind;
  Gap<76> gap84;
};
static_assert(Image<ContinuousFootingPlacementRecord, 160> && offsetof(ContinuousFootingPlacementRecord, level) == 40 &&
              offsetof(ContinuousFootingPlacementRecord, baseOutline) == 60 &&
              offsetof(ContinuousFootingPlacementRecord, concreteKind) == 80);

struct WallPlacementRecord {
  struct Dowel {
    U16 diameter, mode, spacing, length;
  };
  struct Area {
    I32 width, height;
  };
  I32 section;
  I32 outline[4];
  I32 length, height, topLevel;
  I32 shapeAndDummy;
  I32 formwork;
  U16 endVerticalBars[2];
  I32 endHorizontalBars;
  U16 opening[9][5][2];  // [attribute][n % 5][n / 5]
  I32 throughHorizontalBars;
  I32 axis[4];
  I32 edgeJointsAndForm;
  LowWord throughVerticalBars;
  I32 axisLength;
  I32 fixedFlags;
  I32 sideBarOption;
  U16 junctionBarsDouble[3][2];
  I32 junctionBarsSingle[3];
  Dowel dowel[2];
  I32 buildoutThickness[2];
  Area buildoutArea[2];
  Gap<4> gap332;
  I32 buildoutTallyGroup;
  BuildoutFlags buildoutFlags;
  I32 buildoutKindCode;
  LowWord concreteKind;
  I32 revealFormwork;
  Dowel thirdDowel;
  I32 verticalLapOption;
  I32 endBarPlaces;
  U16 slit, sealing;
  I16 slitAdjustHorizontal, slitAdjustVertical;
};
static_assert(Image<WallPlacementRecord, 380> && offsetof(WallPlacementRecord, opening) == 48 &&
              offsetof(WallPlacementRecord, axis) == 232 && offsetof(WallPlacementRecord, junctionBarsDouble) == 268 &&
              offsetof(WallPlacementRecord, dowel) == 292 && offsetof(WallPlacementRecord, buildoutFlags) == 340 &&
              offsetof(WallPlacementRecord, thirdDowel) == 356 && offsetof(WallPlacementRecord, slit) == 372);

struct WallSupplementRecord {
  I32 openingExtra[2][10];
  Gap<80> gap80;
};
static_assert(Image<WallSupplementRecord, 160>);
