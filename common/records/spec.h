// The estimation specification (ksn.dat and the library slots) and the products of the library
#pragma once
#include <iterator>

#include "common/core/le.h"
#include "common/core/sjis.h"
#include "common/records/spec_rules.h"

inline constexpr int kFirstHighStrengthSize = 21;  // the high-strength bars of a group, after the sizes that all have

struct EstimationSpec {
  static constexpr int kGroups = 5;        // of bars, each with its symbol, grades and tables
  static constexpr int kRanges = 3;        // of diameters in a group: thin, middle, thick; each has a grade
  static constexpr int kConcreteRows = 4;  // of the anchorage tables; thick bars have no row 0
  static constexpr int kGrades = 20;       // of steel
  static constexpr int kNominalDiameters[] = {10, 13, 16, 19, 22, 25, 29, 32, 35, 38, 41, 51};  // by the size of a bar, from 1
  static constexpr int kDiameters = std::size(kNominalDiameters);                               // that a group lists
  static constexpr int kStandardDiameters = 8;  // the first of them, which are the first tally columns
  static constexpr int kTallyColumns = 16;      // after those: the high-strength bars, then the further diameters that fit
  static constexpr int kHighStrengthBars = kTallyColumns - kStandardDiameters;  // at most
  enum Welded { kWeldedOthers, kWeldedColumns, kWeldedBeams, kWeldedSlabs, kWeldedWalls };
  enum Hook { kWithHook, kWithoutHook };
  enum Bend { kBend90, kBend135, kBend180 };
  enum GradeBend { kGrade180, kGrade135, kGrade90 };
  enum Joints { kFoundationJoints, kBeamJoints, kWallJoints };  // footings, foundation beams; columns, girders, beams; walls
  enum ColumnPlates { kPlatesAtTop = 1, kPlatesAtFoundation = 2 };
  enum BeamPlates { kPlatesTopStorey = 0, kPlatesGeneralStorey = 2, kPlatesFoundation = 4, kPlatesSmallBeams = 6 };  // places of bits
  enum Buildout { kBuildoutColumns, kBuildoutBeams, kBuildoutWalls };
  enum BuildoutSize { kOneSizeDown, kSameSize, kFirstFixedSize };  // from there on D10 to D51
  using Table = I32[kGroups][kConcreteRows][2][kRanges];           // [group][concrete row][Hook][range]

  I32 slot;  // of the library, where it was last written
  Sjis<72> name;

  // ---- bars in general
  I32 diameterBound[kGroups][2];  // the thickest bar of the first two ranges
  Sjis<10> gradeOfRange[kRanges][kGroups];
  I32 weldFrom[kGroups][5];    // [Welded] a diameter; the same in all groups
  Sjis<4> anchorageSymbol[3];  // [LengthSpec::Symbol - 1]
  struct ConcreteRows {        // N/mm2
    I32 label;                 // of row 0, only shown
    I32 threshold[3];          // from which the next row holds
  } concreteRows[kGroups][kRanges];
  Table anchorage, beamBottomAnchorage, slabBottomAnchorage;  // multiples of the diameter
  Table slabBottomLeast;                                      // mm
  Table lap;                                                  // multiples of the diameter
  I32 hookFactor[kGroups][3][kRanges];                        // [Bend] hundredths of the diameter
  Gap<24> gap3198;
  I32 columnPlates;  // anchor plates: ColumnPlates
  I32 beamPlates;    // the bit at BeamPlates; of a storey for its top bars, the next for its bottom bars

  // ---- formwork; 1 or 0
  I32 jointDeductionLimit[3];  // [Joints] m2: only larger joints are deducted
  I32 openingLimit;            // openings up to 0.5 m2 are not deducted
  I32 footingTopFormwork;      // always; otherwise only on slopes over 3/10
  I32 haunchElongation, slabOnGroundJoint, wallToWallJoint;
  I32 openingFormwork;  // RevealFormwork
  I32 excludeBlocks;    // from the totals; the word of the reports
  Gap<4> gap3270;

  // ---- the bars of each kind of member
  PadRules pad;
  FoundationBeamRules foundationBeam;
  BaseSlabRules baseSlab;
  ColumnRules column;
  GirderRules girder;
  BeamRules beam;
  CantileverRules cantilever;
  SlabRules slab;
  WallRules wall;
  I32 refitSlits;  // the word of the plan editor: a recalculation sets the thickness of slits anew
  StairRules stair;
  BendRules bend;
  JointRules joint;
  SpliceRules splice;
  SlabOpeningRules slabOpening;
  SlabStepRules slabStep;

  // ---- grades, sizes and weights
  I32 lossRate[kGroups][16], highStrengthLossRate[kGroups][kHighStrengthBars];  // tenths of a percent
  Sjis<8> gradeName[kGrades];
  I32 gradeHookFactor[3][kGrades];  // [GradeBend] hundredths of the diameter; 0: none
  Sjis<4> diameter[kGroups][16];
  F64 unitWeight[kGroups][16];  // kg/m, as all weights
  Sjis<4> tallyColumn[kGroups][kTallyColumns];
  F64 tallyColumnWeight[kGroups][kTallyColumns];
  I32 highStrengthCount[kGroups];
  Sjis<65> productName[kGroups], productName2[kGroups];
  I32 productChoice[kGroups];  // its record in the library, from 1; 0: none
  F64 productSize[kGroups][10];
  I32 buildoutBar[3];  // [Buildout] BuildoutSize
  Gap<88> gap8744;
  Sjis<4> mainBarSymbol[kGroups], hoopSymbol[kGroups];
  Sjis<4> productDiameter[kGroups][10];
  F64 productWeight[kGroups][10];
  Gap<28> gap9472;
};
static_assert(Image<EstimationSpec, 9500> && offsetof(EstimationSpec, diameterBound) == 76 &&
              offsetof(EstimationSpec, gradeOfRange) == 116 && offsetof(EstimationSpec, weldFrom) == 266 &&
              offsetof(EstimationSpec, anchorageSymbol) == 366 && offsetof(EstimationSpec, concreteRows) == 378 &&
              offsetof(EstimationSpec, anchorage) == 618 && offsetof(EstimationSpec, lap) == 2538 &&
              offsetof(EstimationSpec, hookFactor) == 3018 && offsetof(EstimationSpec, columnPlates) == 3222 &&
              offsetof(EstimationSpec, openingLimit) == 3242 && offsetof(EstimationSpec, excludeBlocks) == 3266 &&
              offsetof(EstimationSpec, openingFormwork) == 3262 && offsetof(EstimationSpec, lossRate) == 4842 &&
              offsetof(EstimationSpec, gradeName) == 5322 && offsetof(EstimationSpec, gradeHookFactor) == 5482 &&
              offsetof(EstimationSpec, diameter) == 5722 && offsetof(EstimationSpec, unitWeight) == 6042 &&
              offsetof(EstimationSpec, tallyColumn) == 6682 && offsetof(EstimationSpec, tallyColumnWeight) == 7002 &&
              offsetof(EstimationSpec, highStrengthCount) == 7642 && offsetof(EstimationSpec, productName) == 7662 &&
              offsetof(EstimationSpec, productChoice) == 8312 && offsetof(EstimationSpec, productSize) == 8332 &&
              offsetof(EstimationSpec, buildoutBar) == 8732 && offsetof(EstimationSpec, mainBarSymbol) == 8832 &&
              offsetof(EstimationSpec, productDiameter) == 8872 && offsetof(EstimationSpec, productWeight) == 9072);
static_assert(offsetof(EstimationSpec, pad) == 3274 && offsetof(EstimationSpec, foundationBeam) == 3326 &&
              offsetof(EstimationSpec, baseSlab) == 3542 && offsetof(EstimationSpec, column) == 3642 &&
              offsetof(EstimationSpec, girder) == 3698 && offsetof(EstimationSpec, beam) == 3862 &&
              offsetof(EstimationSpec, cantilever) == 3950 && offsetof(EstimationSpec, slab) == 4042 &&
              offsetof(EstimationSpec, wall) == 4210 && offsetof(EstimationSpec, refitSlits) == 4306 &&
              offsetof(EstimationSpec, stair) == 4310 && offsetof(EstimationSpec, bend) == 4406 &&
              offsetof(EstimationSpec, joint) == 4518 && offsetof(EstimationSpec, splice) == 4642 &&
              offsetof(EstimationSpec, slabOpening) == 4742 && offsetof(EstimationSpec, slabStep) == 4774);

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
