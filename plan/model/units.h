// Coordinates of the plan: whole millimetres, y grows upward. Only the words of the records hold units of 5 mm.
#pragma once
#include "common/core/le.h"
#include "common/geometry/geometry.h"

namespace plan {

// The language in which both speak of a plan
using takeoff::AxisFrame, takeoff::Band, takeoff::Box, takeoff::Crossing, takeoff::LineClass, takeoff::MemberQuad, takeoff::Mm,
    takeoff::Point, takeoff::Segment, takeoff::Unit;
using takeoff::ClassifySegment, takeoff::IsOblique, takeoff::OrderSegmentEnds, takeoff::RoundHalfUp, takeoff::SegmentLength, takeoff::ToMm,
    takeoff::kPlanUnit;

constexpr Unit ToUnits(Mm mm) { return mm / 5; }
inline Segment LineOf(const I32 (&words)[4]) { return {{ToMm(words[0]), ToMm(words[1])}, {ToMm(words[2]), ToMm(words[3])}}; }
inline Box RectangleOf(const I32 (&words)[4]) { return {{ToMm(words[0]), ToMm(words[1])}, {ToMm(words[2]), ToMm(words[3])}}; }
inline void Store(I32 (&words)[4], Point a, Point b) {
  words[0] = ToUnits(a.x);
  words[1] = ToUnits(a.y);
  words[2] = ToUnits(b.x);
  words[3] = ToUnits(b.y);
}
inline void Store(I32 (&words)[4], Segment line) { Store(words, line.a, line.b); }
inline void Store(I32 (&words)[4], Box box) { Store(words, box.low, box.high); }
inline Box BoxBetween(Point a, Point b) { return {{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)}}; }

inline Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
inline Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
inline Segment operator+(Segment line, Point by) { return {line.a + by, line.b + by}; }
inline Segment operator-(Segment line, Point by) { return {line.a - by, line.b - by}; }

}  // namespace plan
