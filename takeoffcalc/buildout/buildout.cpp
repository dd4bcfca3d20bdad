#include "takeoffcalc/buildout/buildout.h"

#include <cstring>
#include <string>

#include "common/buildout/line_store.h"
#include "takeoffcalc/engine/progress.h"

namespace buildout {
namespace {

using takeoff::BuildoutSheet, takeoff::LineFault;

std::string TextOf(LineFault fault, char letter, bool hasBuildout) {
  if (fault.kind == LineFault::kNoRoom) return "雑明細登録件数をオーバーしました。";
  return std::string("ふかしインデックスの値が異常です！(") + letter + (hasBuildout ? "2)" : "1)");
}

}  // namespace

takeoff::StoreyBuildouts InWork(const engine::TakeoffEngineState& e, const takeoff::StoreyMembers& members) {
  return {e.keyPlan, e.spec, e.storey - 1, members};
}

Pass::Pass(const engine::TakeoffEngineState& e, char letter)
    : e_(e), letter_(letter), files_(BoxOwner(e), PathOf(e.folder, std::string("F-") + letter + ".DAT"), PathOf(e.folder, "F-TRN.DAT")) {}

void Pass::Store(const std::vector<Member>& members, const LinesOf& linesOf) {
  std::string fault;  // the first of the storey
  if (members.empty()) return;
  const int first = members.front().record;
  const std::vector<BuildoutIndexRecord> indexes = files_.ReadIndexes(first, members.back().record - first + 1);
  if (indexes.empty()) return;  // told by the files, as all their errors
  for (std::size_t i = 0; i < members.size(); ++i) {
    if (members[i].leaveAlone) continue;
    const BuildoutIndexRecord& stored = indexes[static_cast<std::size_t>(members[i].record - first)];
    if (!members[i].hasBuildout && !takeoff::HasComputedLines(stored)) continue;

    BuildoutSheet sheet;
    if (members[i].hasBuildout) {
      sheet = linesOf(i);
      takeoff::KeepMaterials(sheet, e_.run.materials.concrete, e_.run.materials.formwork, e_.run.materials.bars);
    }
    BuildoutIndexRecord index = stored;
    const LineFault found = takeoff::StoreLines(sheet.lines, index, files_);
    if (found.kind == LineFault::kFile) return;
    if (found) {
      if (fault.empty()) fault = TextOf(found, letter_, members[i].hasBuildout);
    } else if (std::memcmp(&index, &stored, sizeof index) != 0 && !files_.WriteIndex(members[i].record, index)) {
      return;
    }
  }
  if (!fault.empty()) platform::Box(BoxOwner(e_), fault, "Error !");
}

}  // namespace buildout
