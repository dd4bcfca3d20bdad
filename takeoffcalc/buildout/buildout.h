// The computed build-out lines of placed members, worked out again in each run so that they match the plan
#pragma once
#include <algorithm>
#include <functional>
#include <span>
#include <vector>

#include "common/buildout/buildout_sheet.h"
#include "common/files/buildout_files.h"
#include "takeoffcalc/engine/project_snapshot.h"
#include "takeoffcalc/engine/state.h"

namespace buildout {

inline bool HasThickness(std::span<const I32> sides) {
  return std::ranges::any_of(sides, [](int side) { return side != 0; });
}
int StrengthOf(const engine::TakeoffEngineState& e);  // of the storey's concrete: it anchors their bars

class Pass {  // of one kind of members; its files stay open until the step ends
 public:
  using FillSheet = std::function<void(std::size_t member, takeoff::BuildoutSheet& sheet)>;
  Pass(const engine::TakeoffEngineState& e, char letter);  // of its index file: C columns, G beams, S slabs, W walls

  // All members of the storey in work. One whose line numbers are damaged, or that finds no room, keeps what it had; that is
  // told once for the storey.
  template <class Placed, class IsBuiltOut>
  void Run(const std::vector<Placed>& placed, IsBuiltOut isBuiltOut, const FillSheet& fill) {
    using Record = std::remove_cvref_t<decltype(*placed[0].record)>;
    const int first = e_.project->Block<Record>(e_.storey).range.first;
    std::vector<Member> members;
    for (const Placed& member : placed)
      members.push_back({first + member.place, (member.record->buildoutFlags.flags & 1) != 0, isBuiltOut(*member.record)});
    Store(members, fill);
  }

 private:
  struct Member {
    int record;       // its number in the placement file
    bool leaveAlone;  // "データ固定"
    bool hasBuildout;
  };
  void Store(const std::vector<Member>& members, const FillSheet& fill);

  const engine::TakeoffEngineState& e_;
  const char letter_;
  BuildoutFiles files_;
};

}  // namespace buildout
