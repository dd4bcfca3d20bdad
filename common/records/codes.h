// The codes that are stored in the project's records, each with one name for the whole suite
#pragma once

enum class MemberShape : unsigned char {  // of beams, continuous footings and walls (2, 6) and of slabs
  None = 0,
  Straight = 2,
  Rectangle = 3,
  Triangle = 4,
  Quadrilateral = 5,
  Arc = 6
};

enum class ColumnShape {  // of columns and isolated footings, in the plan
  Rectangle,
  CutCorners,
  NotchedCorners,
  Hexagon,
  Trapezoid,
  Circle
};

enum class BeamFamily : unsigned char { None = 0, Foundation = 3, Girder = 5, SmallBeam = 6 };

enum class BeamArrangement {  // how a beam's section changes along it: what its three positions hold
  Uniform = 1,                // only the first, for the whole length
  EndsAndCentre,
  OuterCentreInner,
  TipAndRoot,  // of a cantilever
  LeftCentreRight
};
