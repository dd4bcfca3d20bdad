#include "planedit/placement/place_member.h"

#include "common/core/number.h"
#include "common/geometry/plan_shape.h"
#include "common/members/limits.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/formwork.h"
#include "plan/bodies/search.h"
#include "plan/model/buildout_words.h"

namespace plan {
namespace {

constexpr std::string_view kUnsound = "入力データが異常です！";

void Refuse(PlanHost& host, std::string_view text) {
  host.Beep();
  host.Message(text, "ERROR !");
}

void TellFull(PlanHost& host, int capacity) {
  Refuse(host, Format("登録可能件数を、オーバーしました！\n\n登録可能件数は %d 件です。", capacity));
}

// ---- columns and isolated footings: one point, a section, and how it lies to the point

template <class Row>
void StoreBody(const PlanState& state, Row& member, Point size) {
  const PlacementState& placement = state.placement;
  const Point picked = state.picked.at[0], at{ToMm(ToUnits(picked.x)), ToMm(ToUnits(picked.y))};  // as it is stored
  StoreSized(member.outline, at + Point{LowEdge(placement.across, size.x), LowEdge(placement.horizontal, size.y)}, size);
  member.section = placement.section;
  member.rotation = static_cast<unsigned char>(placement.digit);
  member.referenceX = ToUnits(at.x);
  member.referenceY = ToUnits(at.y);
  member.alignmentX = static_cast<unsigned char>(placement.across.code + 1);
  member.alignmentY = static_cast<unsigned char>(placement.horizontal.code + 1);
}

template <class Row>
Row* SlotToSet(PlanState& state, PlanHost& host, MemberTable<Row>& members, Setting setting) {
  const int target = state.placement.targetMember - 1;
  if (setting == Setting::Replace && target >= 0 && target < members.used) {
    members[target].detail = {};
    return &members[target];
  }
  const int slot = members.FreeSlot();
  if (slot < 0) return TellFull(host, members.Capacity()), nullptr;
  Empty(members[slot]);
  members.Count(slot);
  return &members[slot];
}

// A column that is set again may have been turned, or its section may have been changed since
void RefitKeptFormwork(const ColumnPlacementRecord& before, Column& column, const ColumnSectionRecord& section) {
  if (!std::ranges::equal(BytesOf(before.face), BytesOf(column.face))) return;  // it was chosen anew
  const bool round = section.shape == ColumnShape::Circle;
  if (round ? !HasOneFace(before) : HasRoundFormwork(before)) return SetFormwork(column, UsualFormwork(section));
  if (!round) return FitFaces(column, BoxOf(before), BoxOf(column));
  if (BoxOf(column).Width() != BoxOf(before).Width()) column.face[0].firstLength = RoundFormworkLength(section);
}

void PlaceColumn(PlanState& state, PlanHost& host, Setting setting) {
  const PlacementState& placement = state.placement;
  const ColumnSectionRecord* section = Registered(state.now.sections.columns, placement.section);
  Column* const column = section ? SlotToSet(state, host, state.now.columns, setting) : nullptr;
  if (!column) return;
  const ColumnPlacementRecord before = *column;
  StoreBody(state, *column, BodySize(*section, placement.digit));

  if (state.pickMode == PickMode::InclinedColumn || before.inclined != 1) {  // an inclined one that was picked by its foot stays so
    const Point top = state.picked.at[state.pickMode == PickMode::InclinedColumn ? 1 : 0];
    column->topX = ToUnits(top.x);
    column->topY = ToUnits(top.y);
    column->inclined = state.pickMode == PickMode::InclinedColumn;
  }
  if (column->inclined) {
    column->straightHeight = ToUnits(placement.inclinedH1);
    column->height = ToUnits(placement.inclinedH2);
  }
  column->studColumn = placement.column.studColumn;
  CopyBuildoutWords(placement.column, *column);
  column->concreteKind.value = static_cast<std::uint16_t>(placement.concreteKind);

  const std::optional<ColumnFaces>& chosen = placement.formwork.column;
  SetFormwork(*column, chosen ? *chosen : UsualFormwork(*section));
  if (chosen && before.section == placement.section) RefitKeptFormwork(before, *column, *section);
  if (section->shape == ColumnShape::Circle) FitPerimeter(state, *column, section->sizeX, section->sizeX);
  state.grid.Add(state.picked.at[0]);
}

void PlaceIsolatedFooting(PlanState& state, PlanHost& host, Setting setting) {
  const auto* section = Registered(state.now.sections.isolatedFootings, state.placement.section);
  IsolatedFooting* const footing = section ? SlotToSet(state, host, state.now.isolatedFootings, setting) : nullptr;
  if (!footing) return;
  StoreBody(state, *footing, BodySize(*section, state.placement.digit));
  if (setting == Setting::Place) footing->level = ToUnits(state.currentFootingDepth);  // later its own depth
  footing->concreteKind = state.placement.concreteKind;
}

// ---- beams and continuous footings

// The shape in which the points were picked; an existing member that was picked itself keeps its own
MemberShape PickedShape(const PlanState& state) {
  const StoreyTables& storey = state.now;
  const int slot = state.currentMember - 1;
  switch (state.pickMode) {
    case PickMode::ExistingBeam: return ShapeOf(storey.beams[slot]);
    case PickMode::ExistingSlab: return ShapeOf(storey.slabs[slot]);
    case PickMode::ExistingFooting: return ShapeOf(storey.continuousFootings[slot]);
    default: return ShapeOf(state.pickMode);
  }
}

void PlaceLineMembers(PlanState& state, PlanHost& host, Cad_Sub& engine, Setting setting) {
  PlacementState& placement = state.placement;
  const bool beams = state.currentKind == MemberKind::Beam;
  LinePlacementRequest request;
  request.shape = PickedShape(state);
  request.line = request.shape == MemberShape::Arc ? state.picked.FirstTwo() : OrderSegmentEnds(state.picked.FirstTwo());
  request.level = beams ? state.currentLevel : state.currentFootingDepth;
  if (setting == Setting::Delete) {
    return engine.DeleteOnLine(state.currentKind, request.line, request.shape, request.level);
  }
  request.keepsLevels = !beams || request.level == 0;
  request.family = beams ? placement.family : kStripFamily;
  request.section = placement.section;
  request.digit = placement.digit;
  request.alignment = request.line.a.y == request.line.b.y ? placement.horizontal : placement.across;
  request.concreteKind = placement.concreteKind;
  if (beams) {
    const Mm width = LoadSectionSizes(state.now.sections, placement.family, placement.section).width;
    BeamFormwork formwork = placement.formwork.beam.value_or(UsualFormwork(placement.family, width));
    if (setting == Setting::Replace) FitSoffit(formwork, WidthAsSet(placement.beam), width);  // its section may have changed
    request.beam = placement.beam;
    SetFormwork(request.beam, formwork);
  }
  if (setting == Setting::Replace) {
    auto& [startA, endA, startB, endB] = placement.corrections;
    for (Mm* correction : {&startA, &endA, &startB, &endB}) {
      if (std::abs(*correction) > takeoff::kLargestCorrection) *correction = 0;
    }
  }
  const bool several = placement.footingPickStatus == PickStatus::Several;
  request.projectBase = !beams && (setting == Setting::Place || several);

  const Placed placed = engine.PlaceLineMember(request);
  if (request.shape == MemberShape::Arc && placed == Placed::Nothing) return Refuse(host, kUnsound);
  if (request.shape == MemberShape::Arc && placed == Placed::Full) return TellFull(host, state.now.beams.Capacity());
  if (placed == Placed::Nothing) host.Beep();  // the line lies within its supports
}

// ---- slabs

std::array<int, 3> FormworkOf(const PlanState& state, MemberShape shape) {  // bottom, side, top
  if (state.placement.formwork.slab) return *state.placement.formwork.slab;
  return UsualFormwork(UseOf(state, state.placement.section), shape);
}

void PlaceSlab(PlanState& state, PlanHost& host, Cad_Sub& engine, Setting setting) {
  SlabPlacementRequest request;
  request.corners = state.picked.at;
  request.shape = PickedShape(state);
  request.level = state.currentLevel;
  if (setting == Setting::Delete) return engine.DeleteSlabs(request.corners, request.shape, request.level);
  request.section = state.placement.section;
  request.formwork = FormworkOf(state, request.shape);
  request.concreteKind = state.placement.concreteKind;

  if (engine.PlaceSlabs(request) != Placed::Nothing) return;
  request.shape == MemberShape::Rectangle ? host.Beep() : Refuse(host, kUnsound);  // no bay is wide enough; no such shape
}

}  // namespace

Mm LowEdge(Alignment alignment, Mm size) {
  return alignment.code > 0 ? -alignment.offset : alignment.code == 0 ? -alignment.offset - size / 2 : alignment.offset - size;
}

void SetMember(PlanState& state, PlanHost& host, Cad_Sub& engine, Setting setting) {
  if (setting == Setting::Nothing) return;
  const MemberKind kind = state.currentKind;
  state.modified = true;
  switch (kind) {
    case MemberKind::Column:
    case MemberKind::IsolatedFooting:
      return engine.Refitted({state.picked.at[0], state.picked.at[0]}, [&] {
        if (setting == Setting::Delete) return engine.DeleteMember(kind, state.placement.targetMember - 1);
        kind == MemberKind::Column ? PlaceColumn(state, host, setting) : PlaceIsolatedFooting(state, host, setting);
      });
    case MemberKind::Beam:
    case MemberKind::ContinuousFooting: return PlaceLineMembers(state, host, engine, setting);
    case MemberKind::Slab: return PlaceSlab(state, host, engine, setting);
    default: return;
  }
}

}  // namespace plan
