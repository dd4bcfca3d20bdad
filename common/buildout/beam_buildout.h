// The lines of a beam's build-out, as the take-off writes them and the editor shows them
#pragma once
#include <span>
#include <string>

#include "common/buildout/buildout_sheet.h"
#include "common/members/beam_meeting.h"

namespace takeoff {

enum RunFlag { kSecondRunsOn = 1, kFirstRunsOn = 2, kBothRunOn = 3, kPieceAtStart = 16 };  // of a beam: its added bars at the ends
inline std::size_t FirstEndOf(const Outline& beam) { return beam.cls == LineClass::Vertical ? 1 : 0; }  // of a beam along y the upper one

// Sides 0 to 3, seen along the beam: left, above, right, below
struct BeamBuildout {
  std::array<Mm, 4> thickness{};
  BeamSizes sizes;  // from its start
  Mm length = 0;    // of the beam
  Mm piece = 0;     // built out only here: at an end, or negative: between the ends. 0: all of it
  bool pieceAtStart = true;
  struct Side {
    int formwork = 0, below = 0;  // kinds of the face and of the strip under its build-out
    Mm slab = 0;                  // thickness of the slab beside it
  };
  std::array<Side, 2> side;  // left and right
  bool straight = true;
  int concreteKind = 0, strength = 0;
  bool formwork = true, bars = true;

  enum Joint { kNoJoint = 0, kType2 = 1, kType3 = 2 } joint = kNoJoint;  // with a slab on the ground
  struct End {
    Mm haunch = 0;
    bool goesOn = false;  // into another beam
    bool barsRunOn = false;
    Mm support = 0;  // half of what carries it
  };
  std::array<End, 2> end;
  std::size_t firstEnd = 0;  // is named first

  int mainBar = 0;  // diameter
  struct Stirrups {
    int diameter = 0;
    Mm pitch = 0;
  };
  std::array<Stirrups, 3> stirrups;  // at the start, in the middle, at the end
  int webBar = 0, webBars = 0;       // diameter, and how many the beam itself has
  struct Ties {
    int diameter = 0;
    Mm pitch = 0;
    int count = 0;
    bool Exist() const { return diameter != 0 || pitch != 0; }
  } ties;
  struct Entered {  // instead of what follows from the beam; 0: nothing was entered
    int mainBars = 0, mainBar = 0, stirrup = 0, stirrupPitch = 0, webBars = 0, webBar = 0, tie = 0, tiePitch = 0, ties = 0;
    static Entered Of(const BeamPlacementRecord& beam);
    void StoreIn(BeamPlacementRecord& beam) const;
  } entered;

  void TakePiece(Mm entered, bool atStart);  // the beam may have become shorter
  Mm Length() const { return piece != 0 ? std::abs(piece) : length; }
};
struct BeamPlace {             // what the building says about a beam
  int concreteKind, strength;  // where it has no kind of its own
};
BeamBuildout BuildoutOf(const PlacedBeam& beam, const StoreyMembers& storey, const BeamPlace& place, const EstimationSpec& spec);

struct EndingBeam {  // takes its place in the build-out of one side
  int side;          // 0 or 2
  Mm width, depth;
  std::string name;
};
std::vector<EndingBeam> BeamsEndingAt(const PlacedBeam& beam, const StoreyMembers& storey);

int BarPicturesOf(const BeamBuildout& beam);  // for its lines
void BuildBeamLines(const BeamBuildout& beam, std::span<const EndingBeam> ending, const EstimationSpec& spec, BuildoutSheet& sheet);

}  // namespace takeoff
