#include "plan/beams/built_out_part.h"

#include "common/buildout/beam_buildout.h"
#include "common/buildout/line_store.h"
#include "common/buildout/storey_buildouts.h"
#include "plan/beams/division.h"
#include "plan/model/buildout_words.h"

namespace plan {

using namespace takeoff;

namespace {

Faces BodyOf(const AxisFrame& frame, const Beam& beam) {  // along the frame
  const Segment side = WholeOf(beam).side[0];
  return {frame.To(side.a).x, frame.To(side.b).x};
}

bool BeginsAtStart(const Beam& beam) { return beam.pieceFromStart != 0 || (beam.buildoutRunFlags & kPieceAtStart) != 0; }

Faces BuiltOutPart(const AxisFrame& frame, const Beam& beam) {
  const Faces body = BodyOf(frame, beam);
  const Mm length = std::abs(beam.pieceLength), low = (body.low + body.high - length) / 2;
  if (length == 0) return body;
  if (beam.pieceLength < 0) return {low, low + length};  // where it lies between the ends is not known
  return BeginsAtStart(beam) ? Faces{body.low, body.low + length} : Faces{body.high - length, body.high};
}

void BuildOut(const AxisFrame& frame, Faces part, Beam& beam) {
  const Faces body = BodyOf(frame, beam);
  part = {std::max(part.low, body.low), std::min(part.high, body.high)};
  if (part.high <= part.low) {
    const int group = beam.buildoutTallyGroup;  // of the hand lines
    ClearBuildoutWords(beam);
    beam.buildoutTallyGroup = group;
    return;
  }
  const bool fromStart = part.low - body.low <= kPlanUnit, toEnd = body.high - part.high <= kPlanUnit;
  beam.pieceLength = fromStart && toEnd ? 0 : fromStart || toEnd ? part.high - part.low : part.low - part.high;
  beam.pieceFromStart = fromStart && !toEnd;
  beam.buildoutRunFlags = beam.buildoutRunFlags & ~kPieceAtStart;
}

int RunsOnAt(const Beam& beam, std::size_t end) { return end == FirstEndOf(OutlineOf(beam)) ? kFirstRunsOn : kSecondRunsOn; }

void LetRunOn(Beam& beam, std::size_t end, bool runsOn) {
  const int flag = RunsOnAt(beam, end);
  beam.buildoutRunFlags = (beam.buildoutRunFlags & ~flag) | (runsOn ? flag : 0);
}

bool AlikeButForPart(const Beam& first, Beam second) {
  second.pieceLength = first.pieceLength;
  second.pieceFromStart = first.pieceFromStart;
  second.buildoutRunFlags = first.buildoutRunFlags;
  second.buildoutKindCode = first.buildoutKindCode;
  second.buildoutFlags.section = first.buildoutFlags.section;
  const auto [from, to] = BuildoutWords(first);
  return std::equal(Words(first) + from, Words(first) + to + 1, Words(second) + from);
}

}  // namespace

void KeepBuildoutInPlace(const Beam& old, std::array<bool, 2> hasEnd, Beam& beam) {
  const auto [atStart, atEnd] = hasEnd;
  if (!IsBuiltOut(old) || (atStart && atEnd && old.pieceLength <= 0)) return;
  const AxisFrame frame(LineOf(old.axis));
  const Faces then = BodyOf(frame, old), now = BodyOf(frame, beam);
  Faces part = BuiltOutPart(frame, old);
  if (atStart && part.low == then.low) part.low = now.low;  // wherever the support has its face now
  if (atEnd && part.high == then.high) part.high = now.high;
  if (!atStart) LetRunOn(beam, 0, part.low < frame.To(LineOf(beam.axis).a).x);  // its bars go on in the next piece
  if (!atEnd) LetRunOn(beam, 1, part.high > frame.To(LineOf(beam.axis).b).x);
  BuildOut(frame, part, beam);
}

bool JoinBuildouts(const Beam& first, const Beam& second, Beam& joined) {
  const bool one = IsBuiltOut(first), two = IsBuiltOut(second);
  const bool linesOfOne = HasHandLines(first.buildout), linesOfTwo = HasHandLines(second.buildout);
  const int flags = first.buildoutFlags.flags | second.buildoutFlags.flags;
  const bool tallied = (one || linesOfOne) && (two || linesOfTwo);
  if (tallied && first.buildoutTallyGroup != second.buildoutTallyGroup) return false;
  if ((one || two) && (flags & kLinesFixed)) return false;  // they are those of one part

  const Beam& built = two > one || (two == one && linesOfTwo && !linesOfOne) ? second : first;
  CopyBuildoutWords(built, joined);
  if (!one && !two) return true;
  const AxisFrame frame(LineOf(joined.axis));
  Faces part = BuiltOutPart(frame, built);
  if (one && two) {
    const Faces next = BuiltOutPart(frame, second);
    if (!AlikeButForPart(first, second) || part.high != BodyOf(frame, first).high || next.low != BodyOf(frame, second).low) return false;
    part.high = next.high;
  }
  LetRunOn(joined, 0, one && (first.buildoutRunFlags & RunsOnAt(first, 0)) != 0);
  LetRunOn(joined, 1, two && (second.buildoutRunFlags & RunsOnAt(second, 1)) != 0);
  BuildOut(frame, part, joined);
  return true;
}

}  // namespace plan
