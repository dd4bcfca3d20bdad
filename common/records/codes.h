// The codes that are stored in the project's records, each with one name for the whole suite
#pragma once

struct Flag {  // a stored yes or no: any number but 0 is yes
  unsigned char byte;
  operator bool() const { return byte != 0; }
  Flag& operator=(bool yes) {
    byte = yes;
    return *this;
  }
};

enum class MemberShape : unsigned char {  // of beams, continuous footings and walls (Straight, Arc) and of slabs (all others, Arc)
  None = 0,
  Straight = 2,
  Rectangle = 3,
  Triangle = 4,
  Quadrilateral = 5,
  Arc = 6,
  PlainTriangle = 8,  // slabs that join no other panel
  PlainQuadrilateral = 9
};

enum class ColumnShape {  // in the plan, of columns and isolated footings
  Rectangle,
  CutCorners,
  NotchedCorners,
  Hexagon,
  Trapezoid,
  Circle
};

enum class BeamArrangement {  // how a beam's section changes along it: what its three positions hold
  Uniform = 1,                // only the first, for the whole length
  EndsAndCentre,
  OuterCentreInner,
  TipAndRoot,  // of a cantilever
  LeftCentreRight
};
constexpr bool IsKnown(BeamArrangement code) { return code >= BeamArrangement::Uniform && code <= BeamArrangement::LeftCentreRight; }

// The sections of beams and footings are numbered by families
enum MemberFamily { kPadFamily = 1, kStripFamily = 2, kFoundationBeam = 3, kGirder = 5, kSmallBeam = 6 };

struct SectionNumber {
  int family, number;
  static constexpr SectionNumber Of(int word) { return {word / 256, word % 256}; }
  constexpr int Word() const { return family * 256 + number; }
};

enum SlabUse : int { kSuspendedSlab, kFoundationSlab, kSlabOnGround };
enum SlabKind : int { kPlainSlab, kZonedSlab, kBentSlab, kCantileverSlab };     // bent: top bars go down between the supports
enum CantileverVariant : int { kPlainTip, kHalfAtBottom = 2, kDropAtTip = 4 };  // bottom bars of half the length; a thinner tip
enum class SlabOpeningKind : int { None, Rectangle, Circle, ByArea, RectangularVoid, RoundVoid, VoidByArea };

enum class OpeningShape : int {  // of a fitting; of an opening as it is seen from the start of its wall
  Further = -1,                  // a row that tells the low part of the fitting above
  None,
  Rectangle,
  Circle,
  TallStart,
  TallEnd,
  TallMiddle
};

inline constexpr int kPlainFormwork = 1, kRoundFormwork = 2, kCurvedFormwork = 3;  // the kinds that a new project has

enum WallKind : int { kOrdinaryWall, kBlockWall, kShearWall };
enum WallLayers : int { kSingleLayer = 1, kDoubleLayer, kStaggeredLayers, kThickWall };  // of bars
enum SideBars : int { kSideBarsNotSet, kCaps, kBentTwice, kBentOnce, kNoSideBars };      // where level bars end at an opening or a free end
enum UprightLap : int { kLapByForm, kWithLap, kWithoutLap };                             // in the upright bars of a wall
