#include "plan/site/site.h"

#include "common/buildout/line_store.h"
#include "common/core/number.h"
#include "plan/bodies/slab_openings.h"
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

void Site::BlankLines(BuildoutIndexRecord& index) {
  const int lines = lines_.LineCount();  // 0: there is no work file
  const BuildoutIndexRecord before = index;
  DropBadNumbers(index, lines > 0 ? lines : BuildoutFiles::kMostLines);  // they would wait for the next member
  for (std::size_t slot = 0; slot < std::size(index.inUse); ++slot) {
    index.inUse[slot] = kFree;
    if (lines > 0 && NumberAt(index, slot) != 0) lines_.BlankLine(NumberAt(index, slot));
  }
  if (!std::ranges::equal(before.computedLine, index.computedLine))
    host.Message("ふかしインデックスの値が異常です！(15)", "Error !");
  else if (!std::ranges::equal(before.enteredLine, index.enteredLine))
    host.Message("ふかしインデックスの値が異常です！(16)", "Error !");
}

struct Site::CopyTexts {  // by block of lines: worked out, entered by hand
  std::string_view wrongTarget[2], wrongSource[2], full[2];
};

bool Site::CopyLines(BuildoutFiles& source, const BuildoutIndexRecord& from, BuildoutIndexRecord& to, const CopyTexts& texts) {
  const auto refuse = [&](std::string_view text) {
    host.Message(text, "Error !");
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
bool Site::CopyBuildout(BuildoutFiles& source, const Row& from, Row& to, const CopyTexts& texts) {  // all or nothing
  Row copy = to;
  CopyBuildoutWords(from, copy);
  if constexpr (std::is_same_v<Row, Slab>) {
    FitVoids(state.now, from, copy);
    if (const char* const fault = FaultOfOpenings(state.now, copy)) return host.Beep(), host.Message(fault, "Error !"), false;
  }
  if (!CopyLines(source, from.buildout, copy.buildout, texts)) return false;
  copy.buildoutFlags.section = static_cast<std::uint16_t>(SectionWord(copy));
  to = copy;
  state.modified = true;
  return true;
}

bool Site::CopyMemberBuildout(MemberKind kind, int from, int to) {
  static constexpr CopyTexts kTexts{{"ふかしインデックスの値が異常です！(1)", "ふかしインデックスの値が異常です！(1)"},
                                    {"ふかしインデックスの値が異常です！(2)", "ふかしインデックスの値が異常です！(2)"},
                                    {"F-TRN.DAT ファイルのオーバーフロー(2)", "F-TRN.DAT ファイルのオーバーフロー(3)"}};
  const auto copy = [&](auto& members) { return from != to && CopyBuildout(lines_, members[from], members[to], kTexts); };
  switch (kind) {
    case MemberKind::Column: return copy(storey.columns);
    case MemberKind::Beam: return copy(storey.beams);
    case MemberKind::Slab: return copy(storey.slabs);
    case MemberKind::Wall: return copy(storey.walls);
    default: return false;
  }
}

void Site::PasteWallBuildout(const Wall& copied, BuildoutFiles& linesThen, int slot) {
  static constexpr CopyTexts kTexts{{"ふかしインデックスの値が異常です！(3)", "ふかしインデックスの値が異常です！(3)"},
                                    {"ふかしインデックスの値が異常です！(4)", "ふかしインデックスの値が異常です！(4)"},
                                    {"F-TRN.DAT ファイルのオーバーフロー(5)", "F-TRN.DAT ファイルのオーバーフロー(6)"}};
  CopyBuildout(linesThen, copied, storey.walls[slot], kTexts);
}

bool Site::CopyBuildoutLines(const BuildoutIndexRecord& from, BuildoutIndexRecord& to) {
  static constexpr std::string_view kFull = "雑明細の登録可能なデータ件数をオーバーしました！\n\nこれ以上の登録は出来ません。";
  static constexpr CopyTexts kTexts{{"ふかしインデックスの値が異常です！(7)", "ふかしインデックスの値が異常です！(8)"},
                                    {"ふかしインデックスの値が異常です！(7)", "ふかしインデックスの値が異常です！(8)"},
                                    {kFull, kFull}};
  return CopyLines(lines_, from, to, kTexts);
}

template <class Row>
void Site::BlankBuildout(Row& member) {
  state.modified = true;
  if constexpr (BuiltOut<Row>) {
    BlankLines(member.buildout);
    ClearBuildoutWords(member);
  }
}

// The numbers of its lines are kept for the next member.
template <class Row>
void Site::TakeOut(MemberTable<Row>& members, int slot) {
  BlankBuildout(members[slot]);
  const Row deleted = members.TakeOut(slot);
  if constexpr (BuiltOut<Row>) Park(members, deleted.buildout);
}

template <class Row>
void Site::LeaveGap(MemberTable<Row>& members, int slot) {
  BlankBuildout(members[slot]);
  Empty(members[slot]);
}

void Site::BlankLinesOfFreeSlots() {
  const auto blank = [&](auto& members) {
    for (auto& slot : members.slots) {
      if (SectionWord(slot) == 0 && (HasComputedLines(slot.buildout) || HasHandLines(slot.buildout))) BlankLines(slot.buildout);
    }
  };
  blank(storey.columns);
  blank(storey.beams);
  blank(storey.slabs);
  blank(storey.walls);
}

void Site::ReleaseTakenMembers() {
  for (Beam& beam : state.taken.beams) {
    BlankLines(beam.buildout);
    Park(storey.beams, beam.buildout);
  }
  for (Slab& slab : state.taken.slabs) {
    BlankLines(slab.buildout);
    Park(storey.slabs, slab.buildout);
  }
  state.taken = {};
}

void Site::ForgetMemberNumbers() {
  state.hits.clear();
  state.range.members.clear();
  state.miscCopySource = 0;
  state.lastFormworkMembers = {};
  host.MembersRenumbered();
}

void Site::TellFull(int capacity, std::string_view what, std::string_view caption) {
  host.Message(std::string(what) + Format("\n\n登録可能件数は %d 件です。", capacity), caption);
}

void Site::Delete(MemberKind kind, int slot) {
  switch (kind) {
    case MemberKind::Column: TakeOut(storey.columns, slot); break;
    case MemberKind::Slab: TakeOut(storey.slabs, slot); break;
    case MemberKind::IsolatedFooting: TakeOut(storey.isolatedFootings, slot); break;
    case MemberKind::Wall: TakeOut(storey.walls, slot); break;
    case MemberKind::Beam: LeaveGap(storey.beams, slot); break;
    case MemberKind::ContinuousFooting: LeaveGap(storey.continuousFootings, slot); break;
    case MemberKind::None: return;
  }
  ForgetMemberNumbers();
}

void Site::Clear(MemberKind kind) {
  const auto clear = [&](auto& members) {
    for (int slot = 0; slot < members.used; ++slot) LeaveGap(members, slot);
    members.used = 0;
  };
  switch (kind) {
    case MemberKind::Column: clear(storey.columns); break;
    case MemberKind::Beam: clear(storey.beams); break;
    case MemberKind::Slab: clear(storey.slabs); break;
    case MemberKind::IsolatedFooting: clear(storey.isolatedFootings); break;
    case MemberKind::ContinuousFooting: clear(storey.continuousFootings); break;
    case MemberKind::Wall: clear(storey.walls); break;
    case MemberKind::None: return;
  }
  ForgetMemberNumbers();
}

}  // namespace plan
