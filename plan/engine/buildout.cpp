// The build-out lines of deleted members: blanked, and their numbers kept for the next member
#include "common/buildout/line_store.h"
#include "plan/engine/cad_sub.h"
#include "plan/engine/openings.h"
#include "plan/engine/search.h"
#include "plan/engine/sorts.h"
#include "plan/model/buildout_words.h"

namespace plan {

using namespace takeoff;

namespace {

template <class Row>
std::optional<int> FreeIndex(const MemberTable<Row>& members) {
  BuildoutIndexRecord empty{};
  std::ranges::fill(empty.inUse, kFree);
  const auto free =
      std::ranges::find_if(members.slots, [&](const Row& row) { return std::memcmp(&row.buildout, &empty, sizeof empty) == 0; });
  return free == members.slots.end() ? std::nullopt : std::optional(members.SlotOf(*free));
}

// Where a deleted member's line numbers wait for the next one. A full block without a free record loses them.
template <class Row>
void Park(MemberTable<Row>& members, const BuildoutIndexRecord& index) {
  std::optional<int> slot = FreeIndex(members);
  for (int last = members.Capacity() - 1; !slot && last >= 0; --last) {
    const BuildoutIndexRecord none{};
    if (SectionWord(members[last]) == 0 && std::memcmp(&members[last].buildout, &none, sizeof none) == 0) slot = last;
  }
  if (slot) members[*slot].buildout = index;
}

}  // namespace

void Cad_Sub::BlankLines(BuildoutIndexRecord& index) {
  const int lines = lines_.LineCount();  // 0: there is no work file
  const BuildoutIndexRecord before = index;
  DropBadNumbers(index, lines > 0 ? lines : BuildoutFiles::kMostLines);  // they would wait for the next member
  for (std::size_t slot = 0; slot < std::size(index.inUse); ++slot) {
    index.inUse[slot] = kFree;
    if (lines > 0 && NumberAt(index, slot) != 0) lines_.BlankLine(NumberAt(index, slot));
  }
  if (!std::ranges::equal(before.computedLine, index.computedLine))
    host_.Message("ふかしインデックスの値が異常です！(15)", "Error !");
  else if (!std::ranges::equal(before.enteredLine, index.enteredLine))
    host_.Message("ふかしインデックスの値が異常です！(16)", "Error !");
}

struct Cad_Sub::CopyTexts {  // by block of lines: worked out, entered by hand
  std::string_view wrongTarget[2], wrongSource[2], full[2];
};

bool Cad_Sub::CopyLines(BuildoutFiles& source, const BuildoutIndexRecord& from, BuildoutIndexRecord& to, const CopyTexts& texts) {
  const auto refuse = [&](std::string_view text) {
    host_.Message(text, "Error !");
    return false;
  };
  if (const LineFault fault = CheckIndex(from, 2 * kBlockLines, lines_)) return refuse(texts.wrongSource[fault.byHand]);
  const std::optional<MemberLines> lines = ReadLines(from, source);
  if (!lines) return false;
  if (const LineFault lost = CheckLines(from, *lines)) return refuse(texts.wrongSource[lost.byHand]);  // the copy would look whole
  const LineFault fault = StoreLines(*lines, to, lines_);
  if (fault.kind == LineFault::kBadIndex) return refuse(texts.wrongTarget[fault.byHand]);
  return fault.kind == LineFault::kNoRoom ? refuse(texts.full[fault.byHand]) : !fault;
}

template <class Row>
bool Cad_Sub::CopyBuildout(BuildoutFiles& source, const Row& from, Row& to, const CopyTexts& texts) {  // all or nothing
  Row copy = to;
  CopyBuildoutWords(from, copy);
  if constexpr (std::is_same_v<Row, Slab>) {
    FitVoids(state_.now, from, copy);
    if (const char* const fault = FaultOfOpenings(state_.now, copy)) return host_.Beep(), host_.Message(fault, "Error !"), false;
  }
  if (!CopyLines(source, from.buildout, copy.buildout, texts)) return false;
  copy.buildoutFlags.section = static_cast<std::uint16_t>(SectionWord(copy));
  to = copy;
  state_.modified = true;
  return true;
}

bool Cad_Sub::CopyMemberBuildout(MemberKind kind, int from, int to) {
  static constexpr CopyTexts kTexts{{"ふかしインデックスの値が異常です！(1)", "ふかしインデックスの値が異常です！(1)"},
                                    {"ふかしインデックスの値が異常です！(2)", "ふかしインデックスの値が異常です！(2)"},
                                    {"F-TRN.DAT ファイルのオーバーフロー(2)", "F-TRN.DAT ファイルのオーバーフロー(3)"}};
  const auto copy = [&](auto& members) { return from != to && CopyBuildout(lines_, members[from], members[to], kTexts); };
  switch (kind) {
    case MemberKind::Column: return copy(state_.now.columns);
    case MemberKind::Beam: return copy(state_.now.beams);
    case MemberKind::Slab: return copy(state_.now.slabs);
    case MemberKind::Wall: return copy(state_.now.walls);
    default: return false;
  }
}

void Cad_Sub::PasteWallBuildout(const Wall& copied, BuildoutFiles& linesThen, int slot) {
  static constexpr CopyTexts kTexts{{"ふかしインデックスの値が異常です！(3)", "ふかしインデックスの値が異常です！(3)"},
                                    {"ふかしインデックスの値が異常です！(4)", "ふかしインデックスの値が異常です！(4)"},
                                    {"F-TRN.DAT ファイルのオーバーフロー(5)", "F-TRN.DAT ファイルのオーバーフロー(6)"}};
  CopyBuildout(linesThen, copied, state_.now.walls[slot], kTexts);
}

bool Cad_Sub::CopyBuildoutLines(const BuildoutIndexRecord& from, BuildoutIndexRecord& to) {
  static constexpr std::string_view kFull = "雑明細の登録可能なデータ件数をオーバーしました！\n\nこれ以上の登録は出来ません。";
  static constexpr CopyTexts kTexts{{"ふかしインデックスの値が異常です！(7)", "ふかしインデックスの値が異常です！(8)"},
                                    {"ふかしインデックスの値が異常です！(7)", "ふかしインデックスの値が異常です！(8)"},
                                    {kFull, kFull}};
  return CopyLines(lines_, from, to, kTexts);
}

template <class Row>
void Cad_Sub::BlankBuildout(Row& member) {
  state_.modified = true;
  if constexpr (BuiltOut<Row>) {
    BlankLines(member.buildout);
    ClearBuildoutWords(member);
  }
}

template <class Row>
void Cad_Sub::Delete(MemberTable<Row>& members, int slot) {
  BlankBuildout(members[slot]);
  const Row deleted = members.TakeOut(slot);
  if constexpr (BuiltOut<Row>) Park(members, deleted.buildout);
  ForgetMemberNumbers();
}

template <class Row>
void Cad_Sub::Clear(MemberTable<Row>& members) {
  for (Row& member : members.Used()) {
    BlankBuildout(member);
    Empty(member);
  }
  members.used = 0;
  ForgetMemberNumbers();
}

void Cad_Sub::BlankBuildoutIndex(MemberKind kind, int slot) {
  StoreyTables& storey = state_.now;
  switch (kind) {
    case MemberKind::Column: return BlankBuildout(storey.columns[slot]);
    case MemberKind::Beam: return BlankBuildout(storey.beams[slot]);
    case MemberKind::Slab: return BlankBuildout(storey.slabs[slot]);
    case MemberKind::Wall: return BlankBuildout(storey.walls[slot]);
    default: return;
  }
}

void Cad_Sub::BlankLinesOfFreeSlots() {
  const auto blank = [&](auto& members) {
    for (auto& slot : members.slots) {
      if (SectionWord(slot) == 0 && (HasComputedLines(slot.buildout) || HasHandLines(slot.buildout))) BlankLines(slot.buildout);
    }
  };
  blank(state_.now.columns);
  blank(state_.now.beams);
  blank(state_.now.slabs);
  blank(state_.now.walls);
}

void Cad_Sub::ReleaseTakenMembers() {
  for (Beam& beam : state_.taken.beams) {
    BlankLines(beam.buildout);
    Park(state_.now.beams, beam.buildout);
  }
  for (Slab& slab : state_.taken.slabs) {
    BlankLines(slab.buildout);
    Park(state_.now.slabs, slab.buildout);
  }
  state_.taken = {};
}

void Cad_Sub::ForgetMemberNumbers() {
  state_.hits.clear();
  state_.range.members.clear();
  state_.miscCopySource = 0;
  state_.lastFormworkMembers = {};
  host_.MembersRenumbered();
}

void Cad_Sub::DeleteMember(MemberKind kind, int slot) {
  const auto leaveGap = [&](auto& member) {
    BlankBuildout(member);
    Empty(member);
    ForgetMemberNumbers();
  };
  StoreyTables& storey = state_.now;
  switch (kind) {
    case MemberKind::Column: return Delete(storey.columns, slot);
    case MemberKind::Slab: return Delete(storey.slabs, slot);
    case MemberKind::IsolatedFooting: return Delete(storey.isolatedFootings, slot);
    case MemberKind::Wall: return Delete(storey.walls, slot);
    case MemberKind::Beam: return leaveGap(storey.beams[slot]);
    case MemberKind::ContinuousFooting: return leaveGap(storey.continuousFootings[slot]);
    case MemberKind::None: return;
  }
}

void Cad_Sub::ClearColumns(std::optional<Box> area) {
  if (!area) return Clear(state_.now.columns);
  for (int slot = state_.now.columns.used - 1; slot >= 0; --slot) {
    if (InRect(state_, *area, state_.now.columns[slot])) Delete(state_.now.columns, slot);
  }
}

void Cad_Sub::ClearSlabs(std::optional<Box> area) {
  if (!area) return Clear(state_.now.slabs);
  for (int slot = state_.now.slabs.used - 1; slot >= 0; --slot) {
    if (InRect(state_, *area, state_.now.slabs[slot])) Delete(state_.now.slabs, slot);
  }
}

void Cad_Sub::ClearIsolatedFootings(std::optional<Box> area) {
  if (!area) return Clear(state_.now.isolatedFootings);
  for (int slot = state_.now.isolatedFootings.used - 1; slot >= 0; --slot) {
    if (InRect(state_, *area, state_.now.isolatedFootings[slot])) Delete(state_.now.isolatedFootings, slot);
  }
}

void Cad_Sub::ClearWalls(std::optional<Box> area) {
  if (!area) Clear(state_.now.walls);
  for (int slot = state_.now.walls.used - 1; slot >= 0; --slot) {
    if (InRect(state_, *area, state_.now.walls[slot])) Delete(state_.now.walls, slot);
  }
}

void Cad_Sub::ClearBeams(std::optional<Box> area) {
  if (!area) return Clear(state_.now.beams);
  for (int slot = 0; slot < state_.now.beams.used; ++slot) {
    if (InRect(state_, *area, state_.now.beams[slot])) DeleteMember(MemberKind::Beam, slot);
  }
  SortBeams(state_.now);
  ForgetMemberNumbers();
}

void Cad_Sub::ClearContinuousFootings(std::optional<Box> area) {
  if (!area) return Clear(state_.now.continuousFootings);
  for (int slot = 0; slot < state_.now.continuousFootings.used; ++slot) {
    if (InRect(state_, *area, state_.now.continuousFootings[slot])) DeleteMember(MemberKind::ContinuousFooting, slot);
  }
  SortContinuousFootings(state_.now);
  ForgetMemberNumbers();
}

}  // namespace plan
