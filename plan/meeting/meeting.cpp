#include "plan/meeting/meeting.h"

#include <tuple>

namespace plan {
namespace {

Mm Across(const LineBody& line, Point point) { return line.frame.To(point).y; }

const Faces& UpperFaces(const LineBody& line) { return line.faces[0] ? *line.faces[0] : *line.faces[1]; }

}  // namespace

bool LiesOn(Segment line, Point point) {
  const AxisFrame frame(line);
  return std::abs(frame.To(point).y - frame.To(line.a).y) <= kRounded;
}

LineBody::LineBody(const void* member, Segment axis)
    : member(member), axis(axis), cls(ClassifySegment(axis)), frame(axis), across(frame.To(axis.a).y) {}

bool Parallel(const AxisFrame& a, const AxisFrame& b) {
  constexpr double kLeastAngle = 0.05;
  return std::abs(a.cosine * b.sine - a.sine * b.cosine) < kLeastAngle;
}

bool InLine(const LineBody& a, const LineBody& b) {
  if (!Parallel(a.frame, b.frame) || BandOverlap(a.height, b.height) <= 0) return false;
  const Faces &one = UpperFaces(a), &other = UpperFaces(b);
  const Mm beside = Across(a, b.axis.a) - b.across;  // of an oblique one the frames may differ
  return other.low + beside < one.high && one.low < other.high + beside;
}

Meeting MeetingOf(const LineBody& line, const LineBody& strip, Faces faces) {
  const Mm a = Across(strip, line.axis.a), b = Across(strip, line.axis.b);
  const Mm low = std::min(faces.low, strip.across), high = std::max(faces.high, strip.across);
  if (std::max(a, b) < low - kTouch || std::min(a, b) > high + kTouch) return {};
  const auto within = [&](Mm at) { return at >= low - kShortestSide && at <= high + kShortestSide; };
  return {{within(a), within(b)}, !within(a) && !within(b)};
}

const LineBody* GoesOn(const Bodies& around, const LineBody& line, const LineBody& at, Faces faces) {
  const auto side = [&](const LineBody& body) { return Across(at, body.axis.a) + Across(at, body.axis.b) < 2 * at.across; };
  const auto found = std::ranges::find_if(around, [&](const LineBody* other) {
    return other->member != line.member && other->member != at.member && other->lesser == line.lesser && side(*other) != side(line) &&
           InLine(line, *other) && MeetingOf(*other, at, faces).Ends();
  });
  return found == around.end() ? nullptr : *found;
}

bool RunsThrough(const Bodies& around, const LineBody& one, Faces ofOne, const LineBody& other, Faces ofOther) {
  const auto standing = [&](const LineBody& line, const LineBody& at, Faces met) {  // the least has the meeting
    const bool ends = MeetingOf(line, at, met).Ends();
    const LineBody* const next = ends ? GoesOn(around, line, at, met) : nullptr;
    const bool stops = ends && !next;
    return std::tuple(line.carried && (!next || next->carried), stops, stops && line.fixedLength, line.lesser,
                      -(next ? std::max(line.strength, next->strength) : line.strength), line.cls, line.axis.a.x, line.axis.a.y);
  };
  return standing(one, other, ofOther) < standing(other, one, ofOne);
}

}  // namespace plan
