// The rules of the estimation specification that tell how the bars of each kind of member end, lap and bend.
// One struct is one dialog of the editor. A bar's anchorage is: a share of its support (type) + anchorage + added.
#pragma once
#include "common/records/bar_words.h"
#include "common/records/packed_words.h"

namespace rule {

// Indexes
enum Layer { kTop, kBottom };
enum End { kEnding, kContinuous };  // whether another member goes on beyond the support
enum Lap { kMainBars, kWebBars };

// Stored codes
enum Type { kFromInnerFace, kFromOuterFace, kFromHalf, kFromThreeQuarters };  // where in its support an anchorage starts
enum TipType { kStopsAtTip, kPlusDepth, kPlusHalfDepth };                     // how a bar is bent at a free end
enum LeastFrom { kBeyondHalf, kBeyondThreeQuarters };                         // of a wide column
// The code of a CodedCount: how many bars are anchored, the others running on
enum Anchored { kNoneAnchored, kAllAnchored, kHalfAnchored, kThirdAnchored, kNumberAnchored };

}  // namespace rule

struct PadRules {  // isolated footings
  LengthSpec baseRise, baseHook, perimeterLap, perimeterHook, skirtBend, skirtDirect;
  I32 zero[2];
  Gap<20> gap;
};

struct FoundationBeamRules {             // and continuous footings
  enum Block { kOffGround, kOnGround };  // without and with ground reaction
  enum Row { kTopEnding, kTopContinuous, kBottomEnding, kBottomContinuous, kWeb };
  static constexpr Row RowOf(rule::Layer layer, bool continuous) { return static_cast<Row>(2 * layer + continuous); }

  LengthSpec addedOffGround[5];  // [Row], as the next three; web bars have no added and no extra length
  I32 type[2][5];                // [Block] rule::Type
  LengthSpec anchorage[2][5], extra[2][5];
  LengthSpec least;   // in a wide column, beyond leastFrom
  LengthSpec lap[2];  // [rule::Lap]
  I32 tipType[2];     // [rule::Layer] rule::TipType, of a cantilever
  LengthSpec tipExtra[2];
  I32 tipBend[2];  // CodedCount: rule::Anchored and a number of bars
  LengthSpec addedOnGround[5];
  I32 leastFrom;  // rule::LeastFrom
  Gap<16> gap;

  LengthSpec Added(Block block, Row row) const { return block == kOnGround ? addedOnGround[row] : addedOffGround[row]; }
};

struct BaseSlabRules {
  I32 type[2];  // [rule::Layer] rule::Type, up to half
  LengthSpec anchorage[2];
  LengthSpec haunchBend, haunchInBeam, haunchInSlab, topAtHaunch;
  LengthSpec extra[2][2];  // [rule::Layer][rule::End]
  LengthSpec least;        // beyond the middle of a wide beam
  LengthSpec lap;
  I32 supportBar;  // its diameter
  LengthSpec added[2];
  Gap<32> gap;
};

struct ColumnRules {
  enum Into { kStoreyAbove, kStoreyBelow, kFooting };
  LengthSpec anchorage[3];  // [Into]
  LengthSpec added[3];      // it reaches at least this far beyond the joint, or the depth of the footing
  LengthSpec footExtra, headExtra, lap;
  I32 allHooked;  // at the top of the building; 0: the four corners
  Gap<16> gap;
};

struct GirderRules {
  // At the roof: wherever no column stands on the end
  enum Row { kTopAtRoof, kTopAtRoofContinuous, kShortTopAtRoof, kBottomAtRoof, kTop, kBottom, kWeb, kHaunchInColumn, kHaunchInGirder };
  enum Storey { kTopStorey, kGeneralStorey };
  I32 type[9];  // [Row] rule::Type; the last row has none
  LengthSpec anchorage[9], added[9];
  LengthSpec extra[2][2];  // [rule::Layer][rule::End]
  LengthSpec least;        // in a wide column, beyond leastFrom
  LengthSpec lap[2];       // [rule::Lap]
  I32 passThrough[2];      // [Storey] CodedCount: rule::Anchored and a number of bars
  I32 leastFrom;           // rule::LeastFrom
  Gap<16> gap;
};

struct BeamRules {  // small beams
  enum Row { kTop, kBottom, kWeb };
  enum EndLength { kQuarter = 4, kSixth = 6 };  // of the span
  I32 type[3];                                  // [Row] rule::Type; nobody edits type and added length of web bars
  LengthSpec anchorage[3], added[3];
  LengthSpec extra[2][2];  // [rule::Layer][rule::End]
  LengthSpec lap[2];       // [rule::Lap]
  I32 endLength;           // EndLength
  LengthSpec topAtCantilever;
  Gap<20> gap;
};

struct CantileverRules {
  enum RootLength { kHalf = 2, kTwoThirds = 3 };  // of its length
  I32 rootType[2];                                // [rule::Layer] rule::Type
  I32 tipType[2];                                 // rule::TipType
  LengthSpec root[2], tip[2], tipAtBeam[2], web;
  LengthSpec added[2];  // at the root
  LengthSpec extra;
  LengthSpec lap[2];  // [rule::Lap] copies of the girders'
  I32 rootLength;     // RootLength
  I32 passThrough;    // CodedCount: rule::Anchored and a number of bars
  Gap<20> gap;
};

struct SlabRules {
  enum Edge { kOnBeam, kBesideBeam, kBelowBeam, kOnBuildout, kCantileverRoot, kTip };  // how it is held
  I32 type[6][2];  // [Edge][rule::Layer] rule::Type up to half; at the tip rule::TipType
  LengthSpec anchorage[6][2];
  LengthSpec extra, lap;
  I32 supportBar;          // its diameter
  LengthSpec added[5][2];  // none at the tip
  LengthSpec supportAnchorage;
  Gap<16> gap;
};

struct WallRules {
  enum Extension { kNoFace, kOuterFace, kBothFaces };
  enum Crossing { kCorner, kTee, kCross };
  struct Lengths {
    LengthSpec upright, level;  // anchorages
    LengthSpec lap;
  } ordinary, shear;
  I32 extension[2];  // [rule::Layer] Extension: upright bars of a retaining wall through the member above, below
  I32 lowWall;       // mm: the upright bars of a lower waist wall have no lap
  LengthSpec opening;
  CrossingBars crossing;  // [Crossing]
  Gap<16> gap;
  LengthSpec cap;
  I32 endBarsInPlace;  // upright end bars take the place of main bars
  enum Slit { kBelowWall, kBesideWall };
  I32 slitBars[2];  // [Slit] TieBarSpec, or 0
};

struct StairRules {
  enum StepBar { kNosing, kUnderStep };
  LengthSpec inWall[2], atTip[2];  // [StepBar] of cantilevered steps
  LengthSpec diagonal;
  LengthSpec main[2], across[2];  // [rule::Layer] of slab stairs
  LengthSpec extra, zigzag, wallDiagonal;
  LengthSpec landing[2];  // [rule::Layer]
  LengthSpec lap;
  I32 inWallAdded[2], mainAdded[2];  // mm
  Gap<20> gap;
};

struct BendRules {  // bars are bent past an offset a if a * slope <= L - deduction, or a <= step
  enum Case { kColumnNarrows, kDeeperHaunch, kWiderHaunch, kLevelStep, kSideStep, kBaseSlabHaunch };
  enum Shear { kNothingAdded, kStrongerForD10, kOneMore, kStronger };  // the hoop or stirrup at the bend
  I32 slope[6], deduction[6], step[6];                                 // [Case] K1, K2 (mm), K3 (mm)
  I32 shear[5];                                                        // [Case] Shear
  Gap<20> gap;
};

struct JointRules {                   // bars in the step between a footing and the foundation beam above it
  enum Band { kLowStep, kHighStep };  // from the lower bound to the middle one; from there to the upper one
  enum EndType { kInBeam, kRoundBeam };
  I32 lowerBound, middleBound, upperBound;  // mm
  I32 endBars[2], endDiameter[2];           // [Band], as all that follow
  I32 endType[2];                           // EndType
  LengthSpec inBeam[2], inFooting[2];
  LengthSpec addedInFooting[2];  // they reach at least this far beyond the depth of the footing
  struct Bars {                  // only in a high step; the other words are 0
    I32 count[2], diameter[2], pitch[2];
    LengthSpec anchorage[2];
  } upright, level;
};

struct SpliceRules {  // lengths in tenths of a metre, numbers of splices in tenths
  struct General {
    I32 interval, count;
  } thin, thick;  // up to D13; from D16
  struct Beams {
    I32 firstBound, below, secondBound, between;
    Gap<4> gap;
    I32 above;
  } foundationBeam;
  struct {
    I32 perStorey, interval, added;
  } column;
  struct {
    I32 from, count;
  } foundationColumn;
  Beams beam;
  struct {
    I32 perSlab, interval, added;
  } slab;
  I32 weldDifference;  // mm: bars whose diameters differ by more are not welded to each other
};

struct SlabOpeningRules {
  I32 lowerBound, upperBound;  // mm, of the longer side of an opening that is reinforced
  I32 zero;
  I32 perimeterSize;  // 0: as the bars of the slab; 1 to 12: D10 to D51
  LengthSpec perimeterAnchorage;
  I32 diagonalBars, diagonalDiameter;
  LengthSpec diagonalAnchorage;
};

struct SlabStepRules {
  enum Step { kShallow, kDeep };  // less than the thickness of the slab; less than twice that
  LengthSpec anchorage[2];        // [Step], as all that follow
  I32 bars[2], diameter[2];       // along the step
  I32 ties[2];                    // a deep step has stirrups in their place, and 0 here
  I32 tieDiameter[2], tiePitch[2];
  Gap<20> gap;
};
