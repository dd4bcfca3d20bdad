#include "takeoffcalc/buildout/buildout.h"

#include <algorithm>
#include <cstring>
#include <span>
#include <string>

#include "takeoffcalc/engine/progress.h"

namespace buildout {
namespace {

using takeoff::BuildoutSheet;

constexpr std::size_t kComputed = 30;  // slots of the index; the others belong to lines that were typed

enum class Fault { None, BadIndex, NoRoom, File };

// The k-th line goes to the k-th number that the member already owns; further ones are added at the end of the file, and
// numbers that are not needed stay with the member, blank.
Fault StoreLines(const BuildoutSheet& sheet, BuildoutIndexRecord& index, BuildoutFiles& files) {
  constexpr int kMostLines = 90000;
  std::array<int, kComputed> owned{};
  std::size_t count = 0;
  const int lines = files.LineCount();
  for (const I32& number : index.computedLine) {
    if (number < 0 || number > lines) return Fault::BadIndex;
    if (number != 0) owned[count++] = number;
  }
  int last = lines;
  for (std::size_t i = count; i < kComputed; ++i) {
    if (sheet.lines[i].kind != 0) owned[i] = ++last;
  }
  if (last > kMostLines) return Fault::NoRoom;

  for (std::size_t i = 0, end = 0; i < kComputed; i = end) {  // lines with numbers in turn are written at once
    for (end = i + 1; end < kComputed && owned[i] != 0 && owned[end] == owned[end - 1] + 1; ++end) {}
    if (owned[i] != 0 && !files.WriteLines(owned[i], std::span(sheet.lines).subspan(i, end - i))) return Fault::File;
  }
  for (std::size_t i = 0; i < kComputed; ++i) {
    index.computedLine[i] = owned[i];
    index.inUse[i] = sheet.lines[i].kind != 0 ? '1' : '0';
  }
  return Fault::None;
}

bool HasLines(const BuildoutIndexRecord& index) { return std::count(index.inUse, index.inUse + kComputed, '1') > 0; }

std::string TextOf(Fault fault, char letter, bool hasBuildout) {
  if (fault == Fault::NoRoom) return "雑明細登録件数をオーバーしました。";
  return std::string("ふかしインデックスの値が異常です！(") + letter + (hasBuildout ? "2)" : "1)");
}

}  // namespace

int StrengthOf(const engine::TakeoffEngineState& e) {
  const int kind = e.keyPlan.concrete[e.storey - 1];
  return kind >= 1 && kind <= 8 ? e.strengths[static_cast<std::size_t>(kind)] : 0;
}

Pass::Pass(const engine::TakeoffEngineState& e, char letter)
    : e_(e), letter_(letter), files_(BoxOwner(e), PathOf(e.folder, std::string("F-") + letter + ".DAT"), PathOf(e.folder, "F-TRN.DAT")) {}

void Pass::Store(const std::vector<Member>& members, const FillSheet& fill) {
  std::string fault;  // the first of the storey
  if (members.empty()) return;
  const int first = members.front().record;
  const std::vector<BuildoutIndexRecord> indexes = files_.ReadIndexes(first, members.back().record - first + 1);
  if (indexes.empty()) return;  // told by the files, as all their errors
  for (std::size_t i = 0; i < members.size(); ++i) {
    if (members[i].leaveAlone) continue;
    const BuildoutIndexRecord& stored = indexes[static_cast<std::size_t>(members[i].record - first)];
    if (!members[i].hasBuildout && !HasLines(stored)) continue;

    BuildoutSheet sheet;
    if (members[i].hasBuildout) {
      fill(i, sheet);
      takeoff::KeepMaterials(sheet, e_.run.materials.concrete, e_.run.materials.formwork, e_.run.materials.bars);
    }
    BuildoutIndexRecord index = stored;
    const Fault found = StoreLines(sheet, index, files_);
    if (found == Fault::File) return;
    if (found != Fault::None) {
      if (fault.empty()) fault = TextOf(found, letter_, members[i].hasBuildout);
    } else if (std::memcmp(&index, &stored, sizeof index) != 0 && !files_.WriteIndex(members[i].record, index)) {
      return;
    }
  }
  if (!fault.empty()) platform::Box(BoxOwner(e_), fault, "Error !");
}

}  // namespace buildout
