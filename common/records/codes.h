// The codes that are stored in the project's records, each with one name for the whole suite
#pragma once

enum class BeamArrangement {  // how a beam's section changes along it: which of the three positions hold what
  Uniform = 1,                // the first for the whole length
  EndsAndCentre,              // ends, centre
  OuterCentreInner,           // outer end, centre, inner end
  TipAndRoot,                 // of a cantilever: tip, root
  LeftCentreRight             // left end, centre, right end
};
