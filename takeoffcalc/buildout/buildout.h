// The computed build-out lines of placed members, worked out again in each run so that they match the plan
#pragma once
#include <vector>

#include "common/files/buildout_files.h"
#include "common/takeoff/buildout_sheet.h"
#include "takeoffcalc/engine/state.h"

namespace buildout {

struct Member {
  int record = 0;           // its number in the placement file
  bool leaveAlone = false;  // "データ固定"
  bool hasBuildout = false;
};

class BuildoutKind {
 public:
  virtual ~BuildoutKind() = default;
  virtual char MessageLetter() const = 0;     // C, G, S, W
  virtual std::vector<Member> Members() = 0;  // of the storey in work
  virtual void FillSheet(std::size_t member, takeoff::BuildoutSheet& sheet) = 0;
};

BuildoutFiles FilesOf(const engine::TakeoffEngineState& e, const char* indexFile);  // of a member kind
int StrengthOf(const engine::TakeoffEngineState& e);                                // of the storey's concrete: it anchors their bars

// `files`: of the member kind, open until the step ends. A member whose line numbers are damaged, or that finds no room, keeps
// what it had; that is told once for the storey.
void RunBuildoutPass(const engine::TakeoffEngineState& e, BuildoutKind& kind, BuildoutFiles& files);

}  // namespace buildout
