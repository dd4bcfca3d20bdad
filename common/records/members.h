// Sections (r-*.dat) and placed members (u-*.dat)
#pragma once
#include <bit>

#include "common/core/sjis.h"
#include "common/records/bar_words.h"
#include "common/records/codes.h"

// Lengths in sections are millimetres. Those of placed members are units of 5 mm where they tell a place in the building: outlines,
// axes, reference points, levels, heights, haunches; thicknesses, formwork and bars are in millimetres.

struct LowWord {
  U16 value;
  Gap<2> high;
};

struct ColumnSectionRecord {
  Sjis<16> name;
  Le<ColumnShape> shape;
  I32 sizeX;    // of a circle its diameter
  I32 cutX[4];  // at the corners: bottom left, top left, top right, bottom right. Of a rectangle: OtherEndOf
  I32 sizeY;    // 0: as sizeX
  I32 cutY[4];
  BarWord mainBars[2][4];  // two layers at head, foot, head, foot; the first and the third are the two sets of the cage, too
  BarWord hoops[6];        // four sets between the joints, two in the joint
  Gap<8> gap116;
  PieceWord hoopPiece[6];
  Gap<8> gap148;
  HoopPitch hoopPitch[6];
  Gap<36> gap180;
  I32 tallyGroup;
};
static_assert(Image<ColumnSectionRecord, 220> && offsetof(ColumnSectionRecord, mainBars) == 60 &&
              offsetof(ColumnSectionRecord, hoops) == 92 && offsetof(ColumnSectionRecord, hoopPiece) == 124 &&
              offsetof(ColumnSectionRecord, hoopPitch) == 156);

struct ColumnEnd {  // of a column that tapers; 0: as the first one
  int sizeX, sizeY;
};
inline ColumnEnd OtherEndOf(const ColumnSectionRecord& rectangle) { return {rectangle.cutX[0], rectangle.cutY[0]}; }

struct BeamSectionRecord {  // [position]: what each holds is told by the arrangement
  Sjis<16> name;
  Le<BeamArrangement> arrangement;
  I32 width[3], depth[3];                                // 0: as in the first position
  BarWord mainBars[3][4][3], postcastMainBars[3][4][3];  // [layer][two kinds of top bars, two of bottom bars][position]
  BarWord stirrups[2][3];
  PieceWord stirrupPiece[2][3];
  HoopPitch stirrupPitch[2][3];
  BarWord webBars[3];
  CountedBars<I32> ties[3];  // in each row
  I32 tiePitch[3];
  I32 precast;  // a girder or beam that ends at both supports, whatever lies beyond them
  Gap<20> gap444;
  I32 tallyGroup, postcastTallyGroup;  // the same: all bars are taken off together
};
static_assert(Image<BeamSectionRecord, 472> && offsetof(BeamSectionRecord, mainBars) == 44 &&
              offsetof(BeamSectionRecord, postcastMainBars) == 188 && offsetof(BeamSectionRecord, stirrups) == 332 &&
              offsetof(BeamSectionRecord, webBars) == 404 && offsetof(BeamSectionRecord, tallyGroup) == 464);

struct SlabType : I32 {  // 230: a cantilever on the ground
  using I32::operator=;
  SlabUse Use() const { return static_cast<SlabUse>(*this / 100); }
  SlabKind Kind() const { return static_cast<SlabKind>(*this / 10 % 10); }
  CantileverVariant Variant() const { return static_cast<CantileverVariant>(*this % 10); }
};

struct SlabSectionRecord {  // of a cantilever many words hold something else: CantileverSectionRecord
  Sjis<16> name;
  I32 thickness, haunchDepth;
  I32 dropThickness;  // of a cantilever only
  I32 haunchWidth;
  Gap<4> gap32;
  SlabType kindCode;
  DiameterPair barCode[2][4][3];  // [main bars, others][along the short side top, bottom, along the long side top, bottom][SlabPart]
  I32 barPitch[2][4][3];
  DiameterPair gridBarDiameter;  // of the ties between its layers
  I32 gridBarPitch;
  CountedBars<I32> supportEdgeBars;  // along the members that carry it
  Gap<112> gap244;
  I32 tallyGroup;
};
static_assert(Image<SlabSectionRecord, 360> && offsetof(SlabSectionRecord, barCode) == 40 && offsetof(SlabSectionRecord, barPitch) == 136 &&
              offsetof(SlabSectionRecord, gridBarDiameter) == 232 && offsetof(SlabSectionRecord, tallyGroup) == 356);

struct CantileverSectionRecord {  // the words of a SlabSectionRecord whose kind is a cantilever
  struct Layer {
    DiameterPair acrossRoot, alongRoot;
    I32 tipLength;  // how far the bars across the root go on at the tip
  };
  struct Bars {
    Layer top, bottom;
    I32 stripWidth[2];  // of the two parts of the strip that is cast along its free edges
    BarWord stripStirrups;
    CountedBars<I32> stripBars[2], stripTies;
  };
  struct Sizes {
    I32 topPitch[2];
    CountedBars<I32> tipBars;  // along the free edges
    I32 bottomPitch[2];
    Gap<4> gap20;
    I32 stripDepth[2];
    PieceWord stripStirrupPiece;
    Gap<4> gap36;
    HoopPitch stripStirrupPitch;
    I32 stripTiePitch;
  };
  Sjis<16> name;
  I32 rootThickness, tipThickness;
  I32 dropThickness, dropWidth;  // of kDropAtTip: how thick it is before its tip, and how wide the tip
  Gap<4> gap32;
  SlabType kindCode;
  Bars bars[2];  // main bars, others; only the first has a strip
  Sizes sizes[2];
  Gap<4> gap232;
  I32 stripTallyGroup;  // 0: the strip is not taken off
  CountedBars<I32> supportEdgeBars;
  Gap<112> gap244;
  I32 tallyGroup;
};
static_assert(Image<CantileverSectionRecord, 360> && offsetof(CantileverSectionRecord, bars) == offsetof(SlabSectionRecord, barCode) &&
              offsetof(CantileverSectionRecord, sizes) == offsetof(SlabSectionRecord, barPitch) &&
              offsetof(CantileverSectionRecord, stripTallyGroup) == offsetof(SlabSectionRecord, gridBarPitch) &&
              offsetof(CantileverSectionRecord, tallyGroup) == offsetof(SlabSectionRecord, tallyGroup));
inline CantileverSectionRecord AsCantilever(const SlabSectionRecord& section) { return std::bit_cast<CantileverSectionRecord>(section); }

struct WallType : I32 {  // 22: a shear wall with two layers of bars
  using I32::operator=;
  WallKind Kind() const { return static_cast<WallKind>(*this / 10); }
  WallLayers Layers() const { return static_cast<WallLayers>(*this % 10); }
};
struct WallSpacing : I32 {  // a pitch in mm; 10005: 5 bars
  using I32::operator=;
  static WallSpacing Number(int bars) {
    WallSpacing spacing;
    spacing = 10000 + bars;
    return spacing;
  }
  bool IsNumber() const { return *this / 10000 == 1; }
  int Value() const { return *this % 10000; }
};

struct WallSectionRecord {  // bars have an outer and an inner face
  Sjis<16> name;
  I32 thickness;
  I32 lintelHeight, lintelBearing, jambWidth;  // of the openings of block walls; a height of 1: up to the top of the wall
  WallType typeCode;
  DiameterPair verticalBars[2], horizontalBars[2], otherVerticalBars[2], otherHorizontalBars[2];
  WallSpacing spacing[4], otherSpacing[4];  // vertical outer, inner, horizontal outer, inner
  I32 cutBarLength[2];                      // vertical, horizontal: of the pieces between the main bars
  LowWord cutBars[2];                       // BarCount: between each two of them
  I32 tieDiameter, tiePitch;
  DiameterPair lintelHorizontalBars;
  WallSpacing lintelHorizontalPitch;  // always a number, unless the lintel goes up to the top
  DiameterPair lintelVerticalBars;
  WallSpacing lintelVerticalPitch;
  I32 lintelVerticalLength;
  CountedBars<I32> openingVerticalBars;  // beside one side
  I32 openingVerticalExtension;          // in mm; negative: an anchorage, by its symbol. So the other two
  CountedBars<I32> openingDiagonalBars;  // at one corner
  I32 openingDiagonalLength;
  CountedBars<I32> openingHorizontalBars;
  I32 openingHorizontalExtension;
  I32 bearing;  // not 0: of a building without frames, which its walls carry
  Gap<24> gap172;
  WallSpacing cutBarPitch[2];
  Gap<152> gap204;
  I32 tallyGroup;
};
static_assert(Image<WallSectionRecord, 360> && offsetof(WallSectionRecord, verticalBars) == 36 &&
              offsetof(WallSectionRecord, spacing) == 68 && offsetof(WallSectionRecord, tieDiameter) == 116 &&
              offsetof(WallSectionRecord, openingVerticalBars) == 144 && offsetof(WallSectionRecord, bearing) == 168 &&
              offsetof(WallSectionRecord, cutBarPitch) == 196);

struct FootingBarEnd {  // how far a bar of a footing goes on at each end
  enum Mode { kMillimetres, kDiameters, kAnchorage };
  U16 hookAndValue, mode;
  int Hook() const { return hookAndValue / 10000; }   // its class; 0: none
  int Value() const { return hookAndValue % 10000; }  // of an anchorage its symbol
};

struct IsolatedFootingSectionRecord {
  Sjis<16> name;
  Le<ColumnShape> shape;
  I32 sizeX;    // of a hexagon each second side, of a trapezoid its height
  I32 cutX[4];  // as in columns. Of a trapezoid: TopSideOf
  I32 sizeY;    // of a hexagon the other sides, of a trapezoid its bottom side
  I32 cutY[4];
  I32 baseHeight, slopeHeight;
  CountedBars<I32> bars[8];                             // two of the base, two of the skirt, a diagonal one, three others
  CountedBars<I32> perimeterBars, verticalBarDiameter;  // the upright ones have no number
  I32 barLength[8];
  Gap<4> gap140;
  I32 verticalBarPitch;
  FootingBarEnd barEnd[8];
  Gap<56> gap180;
  I32 tallyGroup;
};
static_assert(Image<IsolatedFootingSectionRecord, 240> && offsetof(IsolatedFootingSectionRecord, baseHeight) == 60 &&
              offsetof(IsolatedFootingSectionRecord, barLength) == 108 && offsetof(IsolatedFootingSectionRecord, barEnd) == 148);

struct TopSide {
  int beside, length;  // from the start of the bottom side, along it
};
template <class Section>
TopSide TopSideOf(const Section& trapezoid) {
  return {trapezoid.cutX[0], trapezoid.cutX[1]};
}

struct ContinuousFootingSectionRecord {  // a base, a haunch on it, and a stem; what has no height is not there
  Sjis<16> name;
  Gap<4> gap16;
  I32 baseThickness, haunchHeight, stemHeight, baseWidth, stemWidth;
  Gap<12> gap40;
  DiameterPair transverseBars;
  FootingBarEnd transverseExtension;
  I32 transversePitch;
  CountedBars<I32> barsAlong[2];
  FootingBarEnd barsAlongExtension;
  I32 diagonalCount, diagonalDiameter;
  FootingBarEnd diagonalExtension;
  DiameterPair haunchBars;  // across, over the haunch
  FootingBarEnd haunchExtension;
  I32 haunchPitch;
  CountedBars<I32> secondBarsAlong[2];
  FootingBarEnd secondBarsAlongExtension;
  I32 perimeterCount, perimeterDiameter;
  Gap<4> gap120;
  I32 verticalDiameter, verticalPitch;
  CountedBars<I32> stemMainBars[4][3];  // [two at the top, two at the foot][start, middle, end]
  BarWord stemStirrups[2][3];
  PieceWord stemStirrupPiece[2][3];
  HoopPitch stemStirrupPitch[2][3];
  CountedBars<I32> stemFifthBars[3];  // at its sides
  CountedBars<I32> stemTies[3];
  I32 stemTiePitch[3];
  Gap<48> gap288;
  I32 tallyGroup;
};
static_assert(Image<ContinuousFootingSectionRecord, 340> && offsetof(ContinuousFootingSectionRecord, transverseBars) == 52 &&
              offsetof(ContinuousFootingSectionRecord, perimeterCount) == 112 &&
              offsetof(ContinuousFootingSectionRecord, stemMainBars) == 132 &&
              offsetof(ContinuousFootingSectionRecord, stemFifthBars) == 252 &&
              offsetof(ContinuousFootingSectionRecord, tallyGroup) == 336);

struct BuildoutFlags {
  U16 section, flags;  // the section when its lines were stored; BuildoutOption
};

// The outline of a beam, footing or wall: x1, y1, x2, y2 where it lies along x or y; of an oblique one these
enum ObliqueOutline { kHalfWidth, kShiftToLeft, kStartTrim, kEndTrim };

// How a member lies to its axis or reference point: which edge or middle is kept when its section changes
enum StoredAlignment { kHighEdge, kCentred, kLowEdge };

struct ColumnPlacementRecord {
  struct Face {  // counted in the plan: bottom, left, top, right; its parts run round the column
    U16 firstFormwork, secondFormwork, firstLength, secondLength;
  };
  I32 section;  // 0: no column
  I32 outline[4];
  unsigned char rotation;  // quarter turns
  Flag dummy;              // drawn, carries others, but is not taken off
  Gap<2> gap22;
  I32 referenceX, referenceY;
  unsigned char alignmentY, alignmentX;  // to the reference point: 0 keeps the high edge there, 1 the middle, 2 the low edge
  Gap<2> gap34;
  I32 straightHeight, height;  // of an inclined column, or where it was entered
  I32 topX, topY, inclined;
  I32 studColumn;  // between the others: it carries no beams
  Face face[4];
  I32 buildoutThickness[4];  // left, top, right, bottom
  I32 buildoutAnchorFlags;   // AnchorFlag
  Gap<8> gap112;
  I32 buildoutTallyGroup;
  BuildoutFlags buildoutFlags;
  I32 buildoutKindCode;
  LowWord concreteKind;  // 0: the storey's
  LowWord cageBarsAcross[2], cageBarsAlong[2];
  Gap<4> gap152;
  I32 cageType;  // 0: no cage
  Gap<40> gap160;
};
static_assert(Image<ColumnPlacementRecord, 200> && offsetof(ColumnPlacementRecord, dummy) == 21 &&
              offsetof(ColumnPlacementRecord, alignmentY) == 32 && offsetof(ColumnPlacementRecord, face) == 60 &&
              offsetof(ColumnPlacementRecord, buildoutThickness) == 92 && offsetof(ColumnPlacementRecord, buildoutFlags) == 124 &&
              offsetof(ColumnPlacementRecord, concreteKind) == 132 && offsetof(ColumnPlacementRecord, cageType) == 156);

struct BeamPlacementRecord {  // of an arc some words hold something else: ArcOf. Sides: 1 is above a beam along x, left of one along y
  I32 sectionWord;            // SectionNumber; 0: no beam
  I32 outline[4];
  I32 haunchStart, haunchEnd;
  I32 axisLength;
  unsigned char turned;  // not 0: a section of LeftCentreRight begins at the other end
  Flag dummy;
  Gap<2> gap34;
  unsigned char alignment;  // to the axis: 0 keeps the high edge there, 1 the middle, 2 the low edge
  MemberShape shape;
  Gap<2> gap38;
  I32 level;  // of its top
  I32 axis[4];
  U16 side1Formwork, soffit1Formwork, soffit1Width, adjustFormwork;
  U16 side2Formwork, soffit2Formwork, soffit2Width;
  I16 adjustWidth;
  I32 extensionRate;         // its length to that in the plan, in 1/10000; 0: the same
  I32 extensionDirection;    // of what was entered for it: 0 along the slope, 1 level
  I32 buildoutThickness[4];  // side 1, top, side 2, bottom
  I32 buildoutRunFlags;      // RunFlag
  I32 buildoutMode;          // BeamBuildout::Joint
  Gap<4> gap108;
  I32 buildoutTallyGroup;
  BuildoutFlags buildoutFlags;
  I32 buildoutKindCode;
  I32 pieceLength;       // built out only here; negative: between the ends. 0: all of it
  U16 slabThickness[2];  // beside its build-out
  // BeamBuildout::Entered
  CountedBars<I32> extraMainBars;
  I32 extraStirrups;  // PitchedBar
  CountedBars<I32> extraWebBars;
  I32 extraTies, extraTieCount;  // PitchedBar
  I32 pieceFromStart;
  U16 jointCode;  // BarJoints
  I16 jointPosition;
  I32 concreteKind;     // 0: the storey's
  I32 priority;         // it runs through columns
  I32 arcExtension[2];  // straight parts before and behind an arc, in mm
  signed char endFormwork;
  unsigned char endFormworkAtBoth;
  Gap<2> gap178;
  I32 spliceCounts;                            // WeldedSplices
  U16 topBarLengthAtEnd, topBarLengthAtStart;  // 0: by the estimation specification
  U16 webBarAnchorage, webBarAnchorageEntered;
  Gap<8> gap192;
};
static_assert(Image<BeamPlacementRecord, 200> && offsetof(BeamPlacementRecord, dummy) == 33 && offsetof(BeamPlacementRecord, shape) == 37 &&
              offsetof(BeamPlacementRecord, level) == 40 && offsetof(BeamPlacementRecord, side1Formwork) == 60 &&
              offsetof(BeamPlacementRecord, extensionRate) == 76 && offsetof(BeamPlacementRecord, buildoutFlags) == 116 &&
              offsetof(BeamPlacementRecord, slabThickness) == 128 && offsetof(BeamPlacementRecord, jointCode) == 156 &&
              offsetof(BeamPlacementRecord, endFormwork) == 176 && offsetof(BeamPlacementRecord, webBarAnchorage) == 188);

struct VoidRows : I32 {  // the openings of a slab, or its voids, which run along x or y
  using I32::operator=;
  static constexpr int kAlongY = 10000;
  int Count() const { return *this % kAlongY; }
  bool AlongY() const { return *this >= kAlongY; }
  void Set(int count, bool alongY) { *this = count + (alongY ? kAlongY : 0); }
};

struct SlabPlacementRecord {  // of an arc `outline` holds something else: ArcOf; of other shapes but a rectangle: PickedCorners
  I32 section;                // 0: no slab
  I32 outline[4];             // of a rectangle: x1, y1, x2, y2 between the members that carry it
  I32 arcRadius, arcRise;     // the first of a rectangle: on which sides it goes on as the slab that was set (plan/slabs/slab_panels.h)
  I32 reference[4];           // the same on their axes; of an arc its chord
  Flag dummy;
  MemberShape shape;
  Gap<2> gap46;
  I32 level;           // of its top
  I32 bottomFormwork;  // a kind, as the other two; 0: none
  Le<SlabOpeningKind> openingKind;
  I32 openingSize[2];  // in mm; by area: 1/100 m2 of openings or 1/1000 m2 of voids, and the perimeter in mm
  I32 voidPitch, voidEdgeDistance;
  VoidRows voidDirectionAndCount;
  I32 openingFormwork;  // OpeningFormwork
  I32 buildoutTallyGroup, voidLength, buildoutKindCode;
  BuildoutFlags buildoutFlags;
  I32 concreteKind;  // 0: the storey's
  I32 sideFormwork, topFormwork;
  I32 longSideDirection;  // 0: by its sizes, 1: along x, 2: along y
  Gap<24> gap116;
};
static_assert(Image<SlabPlacementRecord, 140> && offsetof(SlabPlacementRecord, dummy) == 44 &&
              offsetof(SlabPlacementRecord, openingKind) == 56 && offsetof(SlabPlacementRecord, buildoutFlags) == 96 &&
              offsetof(SlabPlacementRecord, longSideDirection) == 112);

struct IsolatedFootingPlacementRecord {
  I32 section;  // 0: no footing
  I32 outline[4];
  unsigned char rotation;  // as columns
  Flag dummy;
  Gap<2> gap22;
  I32 referenceX, referenceY;
  unsigned char alignmentY, alignmentX;  // as columns
  Gap<2> gap34;
  I32 level;  // of its underside
  I32 concreteKind;
  Gap<36> gap44;
};
static_assert(Image<IsolatedFootingPlacementRecord, 80> && offsetof(IsolatedFootingPlacementRecord, dummy) == 21 &&
              offsetof(IsolatedFootingPlacementRecord, alignmentY) == 32 && offsetof(IsolatedFootingPlacementRecord, level) == 36);

struct ContinuousFootingPlacementRecord {
  I32 section;  // 0: no footing
  I32 stemOutline[4];
  Gap<8> gap20;
  I32 axisLength;
  unsigned char turned;  // as beams
  Flag dummy;
  Gap<2> gap34;
  unsigned char alignment;  // as beams
  MemberShape shape;
  Gap<2> gap38;
  I32 level;  // of its underside
  I32 axis[4];
  I32 baseOutline[4];
  Gap<4> gap76;
  I32 concreteKind;
  Gap<76> gap84;
};
static_assert(Image<ContinuousFootingPlacementRecord, 160> && offsetof(ContinuousFootingPlacementRecord, dummy) == 33 &&
              offsetof(ContinuousFootingPlacementRecord, shape) == 37 && offsetof(ContinuousFootingPlacementRecord, level) == 40 &&
              offsetof(ContinuousFootingPlacementRecord, baseOutline) == 60 &&
              offsetof(ContinuousFootingPlacementRecord, concreteKind) == 80);

struct WallPlacementRecord {  // what its packed words hold: wall_words.h. Bars without a comment are BarCounts
  struct Dowel {              // in mm
    U16 diameter, mode;       // 1: a number in the first two rows, a pitch in the third; 0: the other way round
    U16 spacing, length;
  };
  struct Area {
    I32 width, height;
  };
  I32 section;  // 0: no wall
  I32 outline[4];
  I32 length, height;
  I32 topLevel;  // from the floor above
  Flag dummy;
  MemberShape shape;
  Gap<2> gap34;
  I32 formwork;  // WallFormwork
  U16 endVerticalBars[2];
  I32 endHorizontalBars;
  U16 opening[9][5][2];  // OpeningAt, ArcOf, ExtraLengthsOf
  I32 throughHorizontalBars;
  I32 axis[4];
  I32 edgeJointsAndForm;  // WallEdges
  LowWord throughVerticalBars;
  I32 axisLength;
  I32 fixedFlags;     // WallFixed
  I32 sideBarOption;  // SideBars
  CrossingBars crossing;
  Dowel dowel[2];
  I32 buildoutThickness[2];  // left, right; of a wall along x above, below. In mm
  Area buildoutArea[2];      // of the part that is built out, in mm; 0: all of the wall
  Gap<4> gap332;
  I32 buildoutTallyGroup;
  BuildoutFlags buildoutFlags;
  I32 buildoutKindCode;
  LowWord concreteKind;  // 0: the storey's
  I32 revealFormwork;
  Dowel thirdDowel;
  I32 verticalLapOption;  // UprightLap
  I32 endBarPlaces;       // 0: at one end, 1: at both
  U16 slit;               // WallSlits
  U16 sealing;            // faces along its slits
  I16 slitAdjustHorizontal, slitAdjustVertical;
};
static_assert(Image<WallPlacementRecord, 380> && offsetof(WallPlacementRecord, dummy) == 32 &&
              offsetof(WallPlacementRecord, opening) == 48 && offsetof(WallPlacementRecord, axis) == 232 &&
              offsetof(WallPlacementRecord, crossing) == 268 && offsetof(WallPlacementRecord, dowel) == 292 &&
              offsetof(WallPlacementRecord, buildoutFlags) == 340 && offsetof(WallPlacementRecord, thirdDowel) == 356 &&
              offsetof(WallPlacementRecord, slit) == 372);

struct WallSupplementRecord {
  I32 openingExtra[2][10];
  Gap<80> gap80;
};
static_assert(Image<WallSupplementRecord, 160>);
