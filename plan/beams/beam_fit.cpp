#include "plan/beams/beam_fit.h"

#include "common/members/limits.h"
#include "plan/beams/built_out_part.h"
#include "plan/beams/division.h"
#include "plan/beams/place_beams.h"
#include "plan/bodies/outlines.h"
#include "plan/model/buildout_words.h"

namespace plan {

using namespace takeoff;

namespace {

template <class Row>
bool Touches(const Box& area, const Row& member) {  // with the columns and beams at its ends
  constexpr Mm kAround = 2000;
  const Segment axis = LineOf(member.axis);
  return IsEverywhere(area) || !Apart(BoxBetween(axis.a, axis.b), Widened(area, kAround, kAround));
}

template <class Row>
std::vector<int> LinesIn(const Box& area, const StoreyTables& storey, const MemberTable<Row>& members) {
  std::vector<int> slots;
  for (const Row& member : members.Used()) {
    const bool line = storey.sections.Of(member) && ShapeOf(member) == MemberShape::Straight && Touches(area, member);
    if (line && !(LineOf(member.axis).a == LineOf(member.axis).b)) slots.push_back(members.SlotOf(member));
  }
  return slots;
}

std::vector<LineMember> BodiesAround(const Box& area, const StoreyTables& storey) {  // of its lines, and of all that these may meet
  std::vector<Point> ends;
  const auto add = [&](const auto& members) {
    for (const int slot : LinesIn(area, storey, members))
      ends.insert(ends.end(), {LineOf(members[slot].axis).a, LineOf(members[slot].axis).b});
  };
  add(storey.continuousFootings);
  add(storey.beams);
  return LineMembersOf(storey, BoxOf(ends));
}

Unit HaunchOf(const KeyPlan& building, const Beam& beam) {
  const int divisor = building.haunchDivisor == 0 ? 10 : building.haunchDivisor;
  return ToUnits(static_cast<Mm>(SegmentLength(WholeOf(beam).side[0]) / divisor));
}

int JointsOf(const StoreyTables& storey, const KeyPlan& building, const Beam& beam) {
  if (FamilyOf(beam) == kSmallBeam) return 0;
  const EndColumns ends = BeamEndColumns(storey, beam);
  return ends.Count() == 2 ? JointsOfSpan(building, BeamLength(beam) + ends.startOverlap + ends.endOverlap) : 0;
}

// What follows from the span waits for the new one.
void Loosen(const StoreyTables& storey, const KeyPlan& building, Beam& beam) {
  if (HasUsualHaunches(building, beam)) beam.haunchStart = beam.haunchEnd = kToWorkOut;
  if (beam.jointCode != 0 && beam.jointPosition == 0 && beam.jointCode == JointsOf(storey, building, beam)) beam.jointCode = 0;
}
void Loosen(const StoreyTables&, const KeyPlan&, ContinuousFooting&) {}

void Settle(const StoreyTables& storey, const KeyPlan& building, Beam& beam) {
  if (beam.haunchStart == kToWorkOut) beam.haunchStart = beam.haunchEnd = HaunchOf(building, beam);
  if (beam.jointCode == 0) beam.jointCode = static_cast<std::uint16_t>(JointsOf(storey, building, beam));
}
void Settle(const StoreyTables&, const KeyPlan&, ContinuousFooting&) {}

template <class Row>
Row WithShapeOf(const Row& first, Row second) {
  TakeShape(second, WholeOf(first));
  return second;
}

template <class Row>
void ReachOver(const Row& first, const Row& second, Row& joined) {
  const LinePiece a = WholeOf(first), b = WholeOf(second);
  TakeShape(joined, {{a.axis.a, b.axis.b}, {{a.side[0].a, b.side[0].b}, {a.side[1].a, b.side[1].b}}});
}

template <class Record>
bool Alike(const Record& a, const Record& b) {
  return std::ranges::equal(BytesOf(a), BytesOf(b));
}

// Two that a support has divided, as the one that they were. None: they differ.
std::optional<Beam> Joined(const Beam& first, const Beam& second) {
  if (first.topBarLengthAtEnd != 0 || second.topBarLengthAtStart != 0) return {};
  Beam joined = first, other = WithShapeOf(first, second);
  joined.topBarLengthAtEnd = second.topBarLengthAtEnd;
  other.topBarLengthAtStart = first.topBarLengthAtStart;
  if (first.endFormwork == 0 && second.endFormworkAtBoth == 0) joined.endFormwork = second.endFormwork;  // of the end that stays
  if (second.endFormwork == 0 && first.endFormworkAtBoth == 0) other.endFormwork = first.endFormwork;
  CopyBuildoutWords(first, other);
  for (Beam* const each : {&joined, &other}) {
    if (each->extensionRate == kNoExtension) each->extensionRate = 0;
  }
  if (!Alike<BeamPlacementRecord>(other, joined)) return {};
  ReachOver(first, second, joined);
  BuildoutIndexRecord lines = second.buildout;
  if (!AddHandLines(lines, joined.buildout) || !JoinBuildouts(first, second, joined)) return {};
  return joined;
}

std::optional<ContinuousFooting> Joined(const ContinuousFooting& first, const ContinuousFooting& second) {
  ContinuousFooting joined = first;
  if (!Alike<ContinuousFootingPlacementRecord>(WithShapeOf(first, second), joined)) return {};
  ReachOver(first, second, joined);
  return joined;
}

template <class Row, class Visit>  // gets the slots of both, and what they would be together
void ForNeighbours(const std::vector<int>& slots, const MemberTable<Row>& members, Visit visit) {
  for (const int first : slots) {
    const Segment axis = LineOf(members[first].axis);
    for (const int second : slots) {
      const Segment next = LineOf(members[second].axis);
      if (SectionWord(members[first]) == 0 || axis.b != next.a || SectionWord(members[first]) != SectionWord(members[second]) ||
          ClassifySegment(axis) != ClassifySegment(next) || !LiesOn({axis.a, next.b}, axis.b))
        continue;
      const std::optional<Row> joined = Joined(members[first], members[second]);
      if (joined && SegmentLength(LineOf(joined->axis)) <= kLongestAxis) visit(first, second, *joined);
    }
  }
}

template <class Row>
DividedLine EndOf(const Row& member) {
  const Segment axis = LineOf(member.axis);
  return {Row::kKind, ClassifySegment(axis), axis.b};
}

template <class Row>
bool IsDivided(const StoreyTables& storey, const std::vector<LineMember>& bodies, const Row& member) {
  return PiecesOf(storey, bodies, LineMember(storey.sections, member), WholeOf(member)).size() > 1;
}

}  // namespace

bool HasUsualHaunches(const KeyPlan& building, const Beam& beam) {
  return beam.haunchStart == beam.haunchEnd && beam.haunchStart == HaunchOf(building, beam);
}

void LoosenLines(Site& site, const Box& area, DividedLines& divided) {
  StoreyTables& storey = site.storey;
  const std::vector<LineMember> bodies = BodiesAround(area, storey);
  const auto loosen = [&](auto& members) {
    const std::vector<int> slots = LinesIn(area, storey, members);
    for (const int slot : slots) Loosen(storey, site.state.keyPlan, members[slot]);
    ForNeighbours(slots, members, [&](int first, int, const auto& joined) {
      if (IsDivided(storey, bodies, joined)) divided.push_back(EndOf(members[first]));
    });
    for (const int slot : slots) {
      auto& member = members[slot];
      const LineMember body(storey.sections, member);
      const AxisFrame& frame = body.frame;
      LinePiece whole = WholeOf(member);
      for (const Part part : {Part::A, Part::B}) {
        if (!body.faces[static_cast<int>(part)]) continue;
        const Mm beyond = BeyondAxis(body, part);
        Segment& side = whole.side[static_cast<int>(part)];
        if (IsHeld(storey, bodies, body, part, 0)) side.a = body.axis.a - Along(frame, beyond);
        if (IsHeld(storey, bodies, body, part, 1)) side.b = body.axis.b + Along(frame, beyond);
      }
      TakeShape(member, whole);
    }
  };
  loosen(storey.continuousFootings);
  loosen(storey.beams);
}

void FitLines(Site& site, const Box& area, const DividedLines& before) {
  const PlanState& state = site.state;
  StoreyTables& storey = site.storey;
  const bool beamsCopied = IsEverywhere(area) && state.mode == Item::CopyStorey && (state.operationKinds & kBeams);
  FitEach(storey.continuousFootings,
          [&](ContinuousFooting& footing) { return !Touches(area, footing) || FitWidth(storey, footing) || !IsEverywhere(area); });
  FitEach(storey.beams, [&](Beam& beam) {
    return !Touches(area, beam) || (!(beamsCopied && FamilyOf(beam) == kFoundationBeam) && FitWidth(storey, beam)) || !IsEverywhere(area);
  });

  const auto join = [&](auto& members) {  // what nothing divides any more
    const std::vector<LineMember> bodies = BodiesAround(area, storey);
    for (bool found = !before.empty(); found;) {
      found = false;
      ForNeighbours(LinesIn(area, storey, members), members, [&](int first, int second, const auto& joined) {
        const bool divided = std::ranges::find(before, EndOf(members[first])) != before.end();
        if (found || !divided || IsDivided(storey, bodies, joined)) return;
        found = true;
        if constexpr (BuiltOut<std::remove_cvref_t<decltype(joined)>>) {
          AddHandLines(members[second].buildout, members[first].buildout);
          const BuildoutIndexRecord lines = members[first].buildout;
          members[first] = joined;
          members[first].buildout = lines;
        } else {
          members[first] = joined;
        }
        site.Delete(std::remove_cvref_t<decltype(joined)>::kKind, second);
      });
    }
  };
  join(storey.continuousFootings);
  join(storey.beams);

  const std::vector<LineMember> bodies = BodiesAround(area, storey);
  const auto cut = [&](auto& members) {
    for (const int slot : LinesIn(area, storey, members)) {
      auto& member = members[slot];
      const std::vector<LinePiece> pieces = PiecesOf(storey, bodies, LineMember(storey.sections, member), WholeOf(member));
      if (pieces.empty()) {
        site.Delete(std::remove_cvref_t<decltype(member)>::kKind, slot);
        continue;
      }
      const auto whole = member;
      TakeShape(member, pieces[0]);
      std::vector<int> slots{slot};
      for (std::size_t i = 1; i < pieces.size(); ++i) {
        const int free = members.FreeSlot();
        if (free < 0) {
          site.TellFull(members.Capacity());
          break;
        }
        AddPiece(members, free, whole, pieces[i]);
        slots.push_back(free);
      }
      for (const int each : slots) Settle(storey, site.state.keyPlan, members[each]);
    }
  };
  cut(storey.continuousFootings);
  cut(storey.beams);
}

}  // namespace plan
