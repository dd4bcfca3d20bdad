#include "planedit/dialogs/members/picked_member.h"

#include <tuple>

#include "common/records/beam_words.h"
#include "plan/beams/beam_fit.h"
#include "plan/beams/place_beams.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/formwork.h"
#include "plan/bodies/search.h"
#include "plan/model/buildout_words.h"
#include "planedit/dialogs/section_list.h"

namespace plan {
namespace {

template <class Row>
Row* AtNumber(MemberTable<Row>& members, int number) {
  return number >= 1 && number <= members.Capacity() ? &members[number - 1] : nullptr;
}

void Pick(PlanState& state, const std::vector<Point>& corners) {
  state.picked.count = static_cast<int>(corners.size());
  std::ranges::copy(corners, state.picked.at.begin());
}
void Pick(PlanState& state, Segment line) { Pick(state, std::vector{line.a, line.b}); }

int AlignmentCode(int stored) { return stored > kLowEdge ? 0 : stored - 1; }

// Columns and isolated footings

// Across one direction
Alignment AlignmentOf(int code, Mm reference, Mm low, Mm high) { return {code, reference - low - (1 - code) * (high - low) / 2}; }

void TakeNeighbourAlignment(PlanState& state) {
  const Unit x = ToUnits(state.picked.at[0].x), y = ToUnits(state.picked.at[0].y);
  const auto nearest = [&](auto onLine, auto distance) {  // of two equally near columns the lower or left one
    const Column* best = nullptr;
    for (const Column& column : state.now.columns.Used()) {
      const int d = distance(column), least = best ? distance(*best) : 0;
      if (!onLine(column) || d == 0) continue;
      if (!best || std::abs(d) < std::abs(least) || (d == -least && d < 0)) best = &column;
    }
    return best;
  };
  const Column* along = nearest([&](const Column& c) { return c.referenceX == x; }, [&](const Column& c) { return c.referenceY - y; });
  const Column* beside = nearest([&](const Column& c) { return c.referenceY == y; }, [&](const Column& c) { return c.referenceX - x; });
  PlacementState& placement = state.placement;
  placement.across = placement.horizontal = {};
  if (along) {
    const Box box = BoxOf(*along);
    placement.across = AlignmentOf(along->alignmentX - 1, ToMm(along->referenceX), box.low.x, box.high.x);
  }
  if (beside) {
    const Box box = BoxOf(*beside);
    placement.horizontal = AlignmentOf(beside->alignmentY - 1, ToMm(beside->referenceY), box.low.y, box.high.y);
  }
}

template <class Row>
void ReadPlace(PlanState& state, const Row& member) {
  const Point at = state.picked.at[0];
  const Box box = BoxOf(member);
  state.placement.across = AlignmentOf(AlignmentCode(member.alignmentX), at.x, box.low.x, box.high.x);
  state.placement.horizontal = AlignmentOf(AlignmentCode(member.alignmentY), at.y, box.low.y, box.high.y);
}

void ReadColumn(PlanState& state, PickedMember& picked) {
  PlacementState& placement = state.placement;
  const Column* column = AtNumber(state.now.columns, FindColumnAtPoint(state));
  if (!column) return TakeNeighbourAlignment(state);
  placement.targetMember = state.now.columns.SlotOf(*column) + 1;
  picked.number = column->section;
  picked.digit = column->rotation;
  ReadPlace(state, *column);
  placement.inclinedH1 = ToMm(column->straightHeight);
  placement.inclinedH2 = ToMm(column->height);
  placement.formwork.column = FormworkOf(*column);
  placement.concreteKind = column->concreteKind.value;
  placement.column = *column;
}

void ReadIsolatedFooting(PlanState& state, PickedMember& picked) {
  PlacementState& placement = state.placement;
  const PickMode pickMode = std::exchange(state.pickMode, PickMode::Column);
  placement.columnUnderFooting = FindColumnAtPoint(state);
  state.pickMode = pickMode;
  const IsolatedFooting* footing = AtNumber(state.now.isolatedFootings, FindIsolatedFootingAtPoint(state));
  if (!footing) return;
  placement.targetMember = state.now.isolatedFootings.SlotOf(*footing) + 1;
  picked.number = footing->section;
  picked.digit = footing->rotation;
  ReadPlace(state, *footing);
  placement.concreteKind = footing->concreteKind;
}

// Beams and continuous footings

// Which members lie on the picked line, and the pick status: whether it is just one of them
template <class Row>
PickStatus FindOnLine(const PlanState& state, const MemberTable<Row>& members, MemberKind kind, Mm level, bool arc, PickedMember& picked) {
  const Segment line = picked.line;
  const auto whole = [&](const Row& member) {
    picked.firstSlot = picked.lastSlot = members.SlotOf(member);
    return arc ? PickStatus::OneArc : PickStatus::OneStraight;
  };
  for (const Row& member : members.Used()) {
    if (SectionWord(member) != 0 && ShapeOf(member) == (arc ? MemberShape::Arc : MemberShape::Straight) && ToMm(member.level) == level &&
        LineOf(member.axis) == line)
      return whole(member);
  }
  if (arc) return PickStatus::Nothing;
  const LineClass direction = ClassifySegment(line);
  for (const int slot : MembersOnLine(state, kind, line, MemberShape::Straight, level)) {  // beside the line, but from end to end
    const Segment axis = LineOf(members[slot].axis);
    if ((direction == LineClass::Horizontal && axis.a.x == line.a.x && axis.b.x == line.b.x) ||
        (direction == LineClass::Vertical && axis.a.y == line.a.y && axis.b.y == line.b.y))
      return whole(members[slot]);
  }
  std::tie(picked.firstSlot, picked.lastSlot) = MemberSpanOnLine(state, kind, line, MemberShape::Straight, level);
  return picked.firstSlot < 0 ? PickStatus::Nothing : PickStatus::Several;
}

void AlignNew(PlanState& state, Segment line) {
  PlacementState& placement = state.placement;
  const LineClass cls = ClassifySegment(line);
  if (!IsOblique(cls)) TakeNeighbourAlignment(state);
  (cls == LineClass::Horizontal ? placement.across : placement.horizontal) = {0, 0};
  if (IsOblique(cls)) placement.across = {};
}

// Of a straight member; diagonal ones keep the shift of their middle
Alignment LineAlignment(Segment line, int code, Mm width, const I32 (&outline)[4]) {
  const LineClass cls = ClassifySegment(line);
  if (IsOblique(cls)) return {code, ToMm(outline[kShiftToLeft]) + code * (width / 2)};
  const bool flat = cls == LineClass::Horizontal;
  const Mm at = flat ? line.a.y : line.a.x, low = ToMm(outline[flat ? 1 : 0]), high = ToMm(outline[flat ? 3 : 2]);
  return {code, code > 0 ? at - low : code < 0 ? at - high : at - (high - width / 2)};
}

Alignment ArcAlignment(const Beam& beam, Mm width) {  // the offset is stored from the outer face
  const Segment chord = LineOf(beam.axis);
  const int turn = (chord.a.y == chord.b.y ? chord.a.x < chord.b.x : chord.a.y > chord.b.y) ? -1 : 1;
  const int code = turn * AlignmentCode(beam.alignment);
  const Mm offset = OuterFaceOf(beam, width);
  if (code == 0) return {0, turn * (offset - width / 2)};
  return {code, code * (code == -turn ? width - offset : offset)};
}

// How far the outline reaches beyond the ends of the line: what corrections would make it so
void ReadCorrections(Segment line, const I32 (&first)[4], const I32 (&last)[4], Mm& start, Mm& end) {
  const auto none = [](const I32(&words)[4]) { return std::ranges::all_of(words, [](int word) { return word == 0; }); };
  if (none(first) || none(last)) return;  // a footing without this part
  const LineClass cls = ClassifySegment(line);
  const bool flat = cls == LineClass::Horizontal;
  start = IsOblique(cls) ? -ToMm(first[kStartTrim]) : flat ? line.a.x - ToMm(first[0]) : line.a.y - ToMm(first[1]);
  end = IsOblique(cls) ? -ToMm(last[kEndTrim]) : flat ? ToMm(last[2]) - line.b.x : ToMm(last[3]) - line.b.y;
}

void ReadBeam(PlanState& state, PickMode pickMode, PickedMember& picked) {
  PlacementState& placement = state.placement;
  BeamTable& beams = state.now.beams;
  placement.beamPickStatus = FindOnLine(state, beams, MemberKind::Beam, state.currentLevel, pickMode == PickMode::BeamArc, picked);
  if (placement.beamPickStatus == PickStatus::Nothing) return AlignNew(state, picked.line);
  const Beam& beam = beams[picked.firstSlot];
  placement.targetMember = picked.firstSlot + 1;
  placement.family = FamilyOf(beam);
  placement.section = SectionNumber::Of(beam.sectionWord).number;
  picked.number = NumberOf(state, {placement.family, placement.section});
  picked.digit = beam.turned;

  placement.formwork.beam = FormworkOf(beam);
  placement.concreteKind = beam.concreteKind;
  placement.beam = BeamToSetAgain(beam, placement.beamPickStatus);

  const Mm width = SizesOf(state.now.sections, beam).width;
  const bool flat = beam.axis[1] == beam.axis[3];
  Alignment& alignment = flat ? placement.horizontal : placement.across;
  placement.across = placement.horizontal = {0, 0};
  if (ShapeOf(beam) == MemberShape::Arc) {
    alignment = ArcAlignment(beam, width);
    const BeamArc arc = ArcOf(beam);
    placement.arc[0] = ToMm(arc.radius);
    placement.arc[1] = ToMm(arc.rise);
    placement.arc[2] = ToMm(arc.outerFace);
    placement.arcExtension[0] = beam.arcExtension[0];
    placement.arcExtension[1] = beam.arcExtension[1];
    return;
  }
  alignment = LineAlignment(picked.line, AlignmentCode(beam.alignment), width, beam.outline);
  const bool usual = HasUsualHaunches(state.keyPlan, beam);  // a new span may have others
  placement.haunchStart = usual ? kToWorkOut : ToMm(beam.haunchStart);
  placement.haunchEnd = usual ? kToWorkOut : ToMm(beam.haunchEnd);
  ReadCorrections(picked.line, beam.outline, beams[picked.lastSlot].outline, placement.corrections.startA, placement.corrections.endA);
}

void ReadContinuousFooting(PlanState& state, PickedMember& picked) {
  PlacementState& placement = state.placement;
  ContinuousFootingTable& footings = state.now.continuousFootings;
  placement.footingPickStatus = FindOnLine(state, footings, MemberKind::ContinuousFooting, state.currentFootingDepth, false, picked);
  if (placement.footingPickStatus == PickStatus::Nothing) return AlignNew(state, picked.line);
  const ContinuousFooting& footing = footings[picked.firstSlot];
  placement.targetMember = picked.firstSlot + 1;
  picked.number = placement.section = footing.section;
  picked.digit = footing.turned;
  placement.concreteKind = footing.concreteKind;

  const auto* section = state.now.sections.Of(footing);
  const bool baseOnly = section && FootingSideCase(*section) == kBaseOnly;
  const Mm width = LoadSectionSizes(state.now.sections, kStripFamily, footing.section).width;
  const bool flat = footing.axis[1] == footing.axis[3];
  placement.across = placement.horizontal = {0, 0};
  (flat ? placement.horizontal : placement.across) =
      LineAlignment(picked.line, AlignmentCode(footing.alignment), width, baseOnly ? footing.baseOutline : footing.stemOutline);
  EndCorrections& corrections = placement.corrections;
  const ContinuousFooting& last = footings[picked.lastSlot];
  ReadCorrections(picked.line, footing.stemOutline, last.stemOutline, corrections.startA, corrections.endA);
  ReadCorrections(picked.line, footing.baseOutline, last.baseOutline, corrections.startB, corrections.endB);
}

void ReadSlab(PlanState& state, PickMode pickMode, PickedMember& picked) {
  PlacementState& placement = state.placement;
  const Slab* slab = AtNumber(state.now.slabs, FindSlab(state, pickMode));
  if (!slab) return;
  placement.targetMember = state.now.slabs.SlotOf(*slab) + 1;
  picked.number = slab->section;
  placement.slabDirection = pickMode == PickMode::SlabByDiagonal ? int{slab->longSideDirection} : 0;
  placement.formwork.slab = FormworkOf(*slab);
  placement.concreteKind = slab->concreteKind;
  placement.arc[1] = ToMm(slab->arcRise);
}

int NextNumber(const StoreyTables& storey, MemberKind kind) {
  switch (kind) {
    case MemberKind::Column: return storey.columns.used + 1;
    case MemberKind::Beam: return storey.beams.used + 1;
    case MemberKind::Slab: return storey.slabs.used + 1;
    case MemberKind::IsolatedFooting: return storey.isolatedFootings.used + 1;
    default: return storey.continuousFootings.used + 1;
  }
}

}  // namespace

PickMode WayOfPicking(PlanState& state) {
  if (state.pickMode == PickMode::ExistingBeam) {
    const Beam* beam = AtNumber(state.now.beams, state.currentMember);
    if (!beam) return PickMode::BeamLine;
    Pick(state, LineOf(beam->axis));
    return ShapeOf(*beam) == MemberShape::Arc ? PickMode::BeamArc : PickMode::BeamLine;
  }
  if (state.pickMode == PickMode::ExistingFooting) {
    if (const ContinuousFooting* footing = AtNumber(state.now.continuousFootings, state.currentMember)) Pick(state, LineOf(footing->axis));
    return PickMode::FootingLine;
  }
  if (state.pickMode != PickMode::ExistingSlab) return state.pickMode;
  const Slab* slab = AtNumber(state.now.slabs, state.currentMember);
  if (!slab) return PickMode::SlabByDiagonal;
  Pick(state, PickedCorners(*slab));
  switch (ShapeOf(*slab)) {
    case MemberShape::Triangle: return PickMode::SlabByThreePoints;
    case MemberShape::Quadrilateral: return PickMode::SlabByFourPoints;
    case MemberShape::Arc: return PickMode::SlabArc;
    default: return PickMode::SlabByDiagonal;
  }
}

PickedMember ReadPickedMember(PlanState& state, PickMode pickMode) {
  PlacementState& placement = state.placement;
  placement = {};
  placement.across = placement.horizontal = {0, 0};
  const int next = placement.targetMember = NextNumber(state.now, state.currentKind);

  PickedMember picked;
  picked.line = state.picked.FirstTwo();
  picked.line = AsStored(ShapeOf(pickMode) == MemberShape::Arc ? picked.line : OrderSegmentEnds(picked.line));
  switch (state.currentKind) {
    case MemberKind::Column: ReadColumn(state, picked); break;
    case MemberKind::Beam: ReadBeam(state, pickMode, picked); break;
    case MemberKind::Slab: ReadSlab(state, pickMode, picked); break;
    case MemberKind::IsolatedFooting: ReadIsolatedFooting(state, picked); break;
    default: ReadContinuousFooting(state, picked); break;
  }
  if (state.currentKind == MemberKind::Beam && placement.beamPickStatus == PickStatus::Nothing) CompleteBuildout(placement.beam, false);
  picked.exists = placement.targetMember != next;
  placement.digit = picked.digit;
  if (state.currentKind != MemberKind::Beam) placement.section = picked.number;
  return picked;
}

}  // namespace plan
