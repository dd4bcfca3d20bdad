// Where two straight members meet, one runs through and the other one ends at its face:
//
//        |   |            What goes on behind the other one runs through what ends there, also where it goes on as another member
//   =====|   |=====       in line (here both lie at the height of the upright one, and are cut by it, since that is deeper).
//        |   |
//   =========|            At a corner both end. The stronger one has the corner, the other one ends at its face. Of two that are equally
//        |   |            strong that along x has it.
//
// All follows from axes, sections and levels, none from what was cut off before, so it does not matter in which order they came.
#pragma once
#include <optional>
#include <span>

#include "common/members/limits.h"
#include "plan/bodies/lines.h"
#include "plan/model/members.h"

namespace plan {

constexpr Mm kTouch = takeoff::kWallGap;  // a line that stops so far before a face still meets it
constexpr Mm kShortestSide = 50;          // what reaches less beyond another member ends in it, and no piece is shorter
constexpr Mm kRounded = 2 * kPlanUnit;    // by which a point of an oblique line may lie beside it
bool LiesOn(Segment line, Point point);   // on the endless line, but for that

struct Faces {  // of a body, across its axis or along the one that it meets
  Mm low = 0, high = 0;
};

struct LineBody {  // a beam, continuous footing or wall along its axis
  LineBody(const void* member, Segment axis);

  const void* member;
  Segment axis;
  LineClass cls;
  AxisFrame frame;
  Mm across;                      // where the axis lies in its frame
  std::optional<Faces> faces[2];  // a continuous footing has those of its stem, and of its base
  Band height;

  bool carried = false;      // a small beam: it ends at all others
  bool fixedLength = false;  // as it was entered: it can't fill a corner
  bool lesser = false;       // a beam beside a footing, a low wall beside one that is as high as the storey: neither goes on as the other
  Mm strength = 0;           // depth of a beam, thickness of a wall
};

bool Parallel(const AxisFrame& a, const AxisFrame& b);
bool InLine(const LineBody& a, const LineBody& b);

// How a line meets the strip between the faces of another one
struct Meeting {
  bool ends[2] = {}, through = false;
  bool Ends() const { return ends[0] || ends[1]; }
  explicit operator bool() const { return through || Ends(); }
};
Meeting MeetingOf(const LineBody& line, const LineBody& strip, Faces faces);

using Bodies = std::vector<const LineBody*>;
// The member of its kind in line that ends there, too, from the other side: together they run through. nullptr: none
const LineBody* GoesOn(const Bodies& around, const LineBody& line, const LineBody& at, Faces faces);
// Does the first one run through, or the other one? With the faces that each has there
bool RunsThrough(const Bodies& around, const LineBody& one, Faces ofOne, const LineBody& other, Faces ofOther);

}  // namespace plan
