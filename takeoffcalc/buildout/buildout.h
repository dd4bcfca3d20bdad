// The computed build-out lines of placed members, worked out again in each run so that they match the plan
#pragma once
#include <functional>
#include <vector>

#include "common/buildout/storey_buildouts.h"
#include "common/files/buildout_files.h"
#include "takeoffcalc/engine/project_snapshot.h"
#include "takeoffcalc/engine/state.h"

namespace buildout {

takeoff::StoreyBuildouts InWork(const engine::TakeoffEngineState& e, const takeoff::StoreyMembers& members);  // of the storey

class Pass {  // of one kind of members; its files stay open until the step ends
 public:
  using LinesOf = std::function<takeoff::BuildoutSheet(std::size_t member)>;
  Pass(const engine::TakeoffEngineState& e, char letter);  // of its index file: C columns, G beams, S slabs, W walls

  // All members of the storey in work. One whose line numbers are damaged, or that finds no room, keeps what it had; that is
  // told once for the storey.
  template <class Placed>
  void Run(const std::vector<Placed>& placed, const LinesOf& linesOf) {
    using Record = std::remove_cvref_t<decltype(*placed[0].record)>;
    const int first = e_.project->Block<Record>(e_.storey).range.first;
    std::vector<Member> members;
    for (const Placed& member : placed)
      members.push_back(
          {first + member.place, (member.record->buildoutFlags.flags & takeoff::kLinesFixed) != 0, takeoff::IsBuiltOut(*member.record)});
    Store(members, linesOf);
  }

 private:
  struct Member {
    int record;       // its number in the placement file
    bool leaveAlone;  // "データ固定"
    bool hasBuildout;
  };
  void Store(const std::vector<Member>& members, const LinesOf& linesOf);

  const engine::TakeoffEngineState& e_;
  const char letter_;
  BuildoutFiles files_;
};

}  // namespace buildout
