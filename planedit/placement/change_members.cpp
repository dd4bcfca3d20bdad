#include "planedit/placement/change_members.h"

namespace plan {

void ClearMembers(PlanState& state, Cad_Sub& engine, int kinds, std::optional<Box> area) {
  static constexpr struct {
    KindMask mask;
    MemberKind kind;
    void (Cad_Sub::*clear)(std::optional<Box>);
  } kClears[] = {
      {kColumns, MemberKind::Column, &Cad_Sub::ClearColumns},
      {kBeams, MemberKind::Beam, &Cad_Sub::ClearBeams},
      {kSlabs, MemberKind::Slab, &Cad_Sub::ClearSlabs},
      {kIsolatedFootings, MemberKind::IsolatedFooting, &Cad_Sub::ClearIsolatedFootings},
      {kContinuousFootings, MemberKind::ContinuousFooting, &Cad_Sub::ClearContinuousFootings},
      {kWalls, MemberKind::Wall, &Cad_Sub::ClearWalls},
  };
  for (const auto& [mask, kind, clear] : kClears) {
    if (!(kinds & mask)) continue;
    (engine.*clear)(area);
    state.MarkModified(kind);
  }
}

void SetLevels(PlanState& state, Cad_Sub& engine, int kinds, Box area, Mm level) {
  const auto set = [&](auto& members, KindMask mask, MemberKind kind, auto within) {
    if (!(kinds & mask)) return;
    for (auto& member : members.Used()) {
      if (SectionWord(member) != 0 && within(member, members.SlotOf(member))) member.level = ToUnits(level);
    }
    state.MarkModified(kind);
  };
  StoreyTables& storey = state.now;
  set(storey.beams, kBeams, MemberKind::Beam, [&](const Beam&, int slot) { return engine.BeamInRect(area, slot); });
  set(storey.slabs, kSlabs, MemberKind::Slab,
      [&](const Slab& slab, int slot) { return ToMm(slab.level) == state.currentLevel && engine.SlabInRect(area, slot); });
  set(storey.isolatedFootings, kIsolatedFootings, MemberKind::IsolatedFooting,
      [&](const IsolatedFooting&, int slot) { return engine.IsolatedFootingInRect(area, slot); });
  set(storey.continuousFootings, kContinuousFootings, MemberKind::ContinuousFooting,
      [&](const ContinuousFooting&, int slot) { return engine.ContinuousFootingInRect(area, slot); });
}

void FlipDummy(PlanState& state, MemberKind kind, int member) {
  constexpr int kHighByte = 256, kLowByte = 1;  // where the mark stands
  const auto flip = [](I32& word, int place) { word = word ^ place; };
  StoreyTables& storey = state.now;
  const int slot = member - 1;
  state.MarkModified(kind);
  switch (kind) {
    case MemberKind::Column: return flip(storey.columns[slot].dummyAndRotation, kHighByte);
    case MemberKind::Beam: return flip(storey.beams[slot].dummyAndDigit, kHighByte);
    case MemberKind::Slab: return flip(storey.slabs[slot].shapeAndDummy, kLowByte);
    case MemberKind::IsolatedFooting: return flip(storey.isolatedFootings[slot].dummyAndRotation, kHighByte);
    case MemberKind::ContinuousFooting: return flip(storey.continuousFootings[slot].dummyAndDigit, kHighByte);
    case MemberKind::Wall: return flip(storey.walls[slot].shapeAndDummy, kLowByte);
    case MemberKind::None: return;
  }
}

}  // namespace plan
