#include "planedit/placement/storey_copy.h"

#include <set>

#include "common/core/number.h"
#include "plan/walls/proposals.h"

namespace plan {
namespace {

// Columns and girders have their sections storey by storey. A storey that was added has none at first, and takes no such member.
std::string SectionsLacking(const StoreyTables& source, int kinds, const Sections& target) {
  std::set<std::string_view> names;
  const auto check = [&](const auto& member) {
    const auto *here = source.sections.Of(member), *there = target.Of(member);
    if (here && there && there->name.view().empty()) names.insert(here->name.view());
  };
  if (kinds & kColumns) std::ranges::for_each(source.columns.Used(), check);
  if (kinds & kBeams) std::ranges::for_each(source.beams.Used(), check);
  std::string text;
  for (const std::string_view name : names) text += std::string(name) + " ";
  return text;
}

}  // namespace

template <class Row>
bool StoreyCopy::CopyMembers(Project& project, PlanHost& host, const MemberTable<Row>& from, MemberTable<Row>& to) {
  if (to.Capacity() == 0) return true;  // footings have their place in the foundation layers only
  if (from.used > to.Capacity()) {
    host.Message(Format("%s には、全ての部材をコピー出来ません！\n\n登録可能件数は %d 件です。",
                        NameOf(project, project.state.currentStorey).c_str(), to.Capacity()),
                 "ERROR !");
    return true;
  }
  project.engine.Clear(MaskOf(Row::kKind));
  for (int slot = 0; slot < from.used; ++slot) {
    Row member = from[slot];
    member.detail = {};
    if constexpr (BuiltOut<Row>) {
      const BuildoutIndexRecord lines = std::exchange(member.buildout, to[slot].buildout);  // the old line numbers are used again
      if (!project.engine.CopyBuildoutLines(lines, member.buildout)) return false;
    }
    if constexpr (std::is_same_v<Row, Wall>) AnchorInStorey(project.state, from_, member);
    to[slot] = member;
  }
  to.used = from.used;
  return true;
}

bool StoreyCopy::Into(Project& project, PlanHost& host, int storey) {
  PlanState& state = project.state;
  state.now = source_;
  project.engine.LoosenStorey(kinds_);  // other supports may stand there
  const StoreyTables loosened = state.now;
  if (!project.files.ReadStorey(state, storey) || !project.files.LoadLowerStorey(state)) return false;
  state.below.sections.columns = source_.sections.columns;  // a column that was round and is not any more gets other formwork
  const auto copy = [&](auto members) {
    const bool chosen = kinds_ & MaskOf(std::remove_cvref_t<decltype((loosened.*members)[0])>::kKind);
    return !chosen || CopyMembers(project, host, loosened.*members, state.now.*members);
  };
  bool copied = false;
  project.Recalculate(Item::CopyStorey, kinds_, [&] {
    copied = copy(&StoreyTables::columns) && copy(&StoreyTables::beams) && copy(&StoreyTables::slabs) &&
             copy(&StoreyTables::isolatedFootings) && copy(&StoreyTables::continuousFootings) && copy(&StoreyTables::walls);
  });
  if (!copied) return false;
  state.storeyBelow = -1;
  if (!project.Save()) return false;
  if (const std::string lacking = SectionsLacking(source_, kinds_, state.now.sections); !lacking.empty())
    host.Message(Format("%s には、断面 %sが未登録です。\nその部材はコピーしていません。\n\n断面を登録してから、もう一度コピーして下さい。",
                        NameOf(project, storey).c_str(), lacking.c_str()),
                 "警告！");
  return true;
}

}  // namespace plan
