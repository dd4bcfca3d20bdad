// The members of a storey in memory: each is its placement record, with what belongs to it in other files
#pragma once
#include <algorithm>
#include <span>
#include <vector>

#include "common/files/storey_range.h"
#include "common/members/members.h"
#include "common/records/buildout.h"
#include "common/records/members.h"
#include "common/records/storey_blocks.h"

namespace plan {

using takeoff::BaseOutline, takeoff::BoxOf, takeoff::Outline, takeoff::OuterFaceOf, takeoff::OutlineOf, takeoff::PickedCorners,
    takeoff::StemOutline;

enum class MemberKind { None, Column, Beam, Slab, IsolatedFooting, ContinuousFooting, Wall };
enum KindMask { kColumns = 1, kBeams = 2, kSlabs = 4, kIsolatedFootings = 8, kContinuousFootings = 0x10, kFittings = 0x40, kWalls = 0x80 };
constexpr int kFootings = kIsolatedFootings | kContinuousFootings;
constexpr MemberKind kMemberKinds[] = {
    MemberKind::Column, MemberKind::Beam, MemberKind::Slab, MemberKind::IsolatedFooting, MemberKind::ContinuousFooting, MemberKind::Wall};
constexpr int MaskOf(MemberKind kind) {
  constexpr int kMasks[] = {0, kColumns, kBeams, kSlabs, kIsolatedFootings, kContinuousFootings, kWalls};
  return kMasks[static_cast<int>(kind)];
}

struct Column : ColumnPlacementRecord {
  static constexpr MemberKind kKind = MemberKind::Column;
  BuildoutIndexRecord buildout;
  MemberIndexEntry detail;      // its page in the detail list
  std::int32_t computedHeight;  // mm; in memory only
};
struct Beam : BeamPlacementRecord {
  static constexpr MemberKind kKind = MemberKind::Beam;
  BuildoutIndexRecord buildout;
  MemberIndexEntry detail;
};
struct Slab : SlabPlacementRecord {
  static constexpr MemberKind kKind = MemberKind::Slab;
  BuildoutIndexRecord buildout;
  MemberIndexEntry detail;
};
struct IsolatedFooting : IsolatedFootingPlacementRecord {
  static constexpr MemberKind kKind = MemberKind::IsolatedFooting;
  MemberIndexEntry detail;
};
struct ContinuousFooting : ContinuousFootingPlacementRecord {
  static constexpr MemberKind kKind = MemberKind::ContinuousFooting;
  MemberIndexEntry detail;
};
struct Wall : WallPlacementRecord {
  static constexpr MemberKind kKind = MemberKind::Wall;
  BuildoutIndexRecord buildout;
  MemberIndexEntry detail;
  WallSupplementRecord supplement;
};

template <class Row>
concept BuiltOut = requires(Row row) {
  row.buildout;
};

template <class Row>
auto* Words(Row& row) {  // word k of the placement record
  return reinterpret_cast<std::conditional_t<std::is_const_v<Row>, const I32, I32>*>(&row);
}
template <class Row>
int SectionWord(const Row& row) {  // 0: the slot is free
  return reinterpret_cast<const I32&>(row);
}
template <class Row>
void Empty(Row& row) {  // the slot keeps its build-out index: the next member there uses its lines again
  Row empty{};
  if constexpr (BuiltOut<Row>) empty.buildout = row.buildout;
  row = empty;
}

template <class Row>
struct MemberTable {
  StoreyRange block;       // its records in the placement file
  std::vector<Row> slots;  // one for each of them
  int used = 0;            // slots up to the last member; beams and continuous footings may have gaps between them

  std::span<Row> Used() { return {slots.data(), static_cast<std::size_t>(used)}; }
  std::span<const Row> Used() const { return {slots.data(), static_cast<std::size_t>(used)}; }
  int Capacity() const { return static_cast<int>(slots.size()); }
  Row& operator[](int slot) { return slots[static_cast<std::size_t>(slot)]; }
  const Row& operator[](int slot) const { return slots[static_cast<std::size_t>(slot)]; }
  int SlotOf(const Row& row) const { return static_cast<int>(&row - slots.data()); }

  int FreeSlot() const {  // -1: the block is full
    const auto free = std::find_if(slots.begin(), slots.end(), [](const Row& row) { return SectionWord(row) == 0; });
    return free == slots.end() ? -1 : static_cast<int>(free - slots.begin());
  }
  void Count(int slot) { used = std::max(used, slot + 1); }
  Row TakeOut(int slot) {  // the members behind it move up
    const Row taken = (*this)[slot];
    slots.erase(slots.begin() + slot);
    slots.push_back(Row{});
    --used;
    return taken;
  }
};

using ColumnTable = MemberTable<Column>;
using BeamTable = MemberTable<Beam>;
using SlabTable = MemberTable<Slab>;
using IsolatedFootingTable = MemberTable<IsolatedFooting>;
using ContinuousFootingTable = MemberTable<ContinuousFooting>;
using WallTable = MemberTable<Wall>;

}  // namespace plan
