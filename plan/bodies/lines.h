// Lines that cut and cross members, beyond what the take-off asks of them
#pragma once
#include "plan/model/units.h"

namespace plan {

Point FromFrame(const AxisFrame& frame, Point point);   // back into the plan
Point Along(const AxisFrame& frame, double distance);   // truncated, as the next one
Point Across(const AxisFrame& frame, double distance);  // to the left
inline Segment ToFrame(const AxisFrame& frame, Segment line) { return {frame.To(line.a), frame.To(line.b)}; }

inline Segment AsStored(Segment line) {  // cut to 5 mm
  return {{ToMm(ToUnits(line.a.x)), ToMm(ToUnits(line.a.y))}, {ToMm(ToUnits(line.b.x)), ToMm(ToUnits(line.b.y))}};
}
inline void StoreSized(I32 (&outline)[4], Point low, Point size) {  // its far edges are not cut by themselves, or 5 mm are lost
  Store(outline, low, low);
  outline[2] = outline[0] + ToUnits(size.x);
  outline[3] = outline[1] + ToUnits(size.y);
}

MemberQuad CornersOf(Box box);                            // of a column or footing, as a member along x
bool NearLine(Segment line, Point point, Mm margin = 0);  // in its box

struct LineCrossing {
  Crossing kind = Crossing::None;
  bool partial = false;  // line and chord only overlap, neither contains the other
  Segment chord;         // the part of the endless line inside the outline, ordered
  explicit operator bool() const { return kind != Crossing::None; }
  int Code() const;  // 1 or 3 along the member, 5 or 7 across it, 0 none
};
LineCrossing LineCrossesOutline(const MemberQuad& outline, Segment line, Mm margin = 0);

}  // namespace plan
