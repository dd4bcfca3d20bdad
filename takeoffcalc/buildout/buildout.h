// The build-out lines that a take-off recalculates
#pragma once
#include <vector>
#include "takeoffcalc/engine/state.h"

namespace takeoff {
struct BuildoutSheet;
}  // namespace takeoff

namespace buildout {

struct BuildoutMember {
  int record;
  bool leaveAlone, hasBuildout;
};
class BuildoutKind {
 public:
  virtual ~BuildoutKind() = default;
  virtual char MessageLetter() const = 0;     // C, G, S, W
  virtual const char* IndexFile() const = 0;  // F-C.DAT ...
  virtual std::vector<BuildoutMember> Members() = 0;
  virtual void FillSheet(int member, takeoff::BuildoutSheet& sheet) = 0;
};
void RunBuildoutPass(engine::TakeoffEngineState& e, BuildoutKind& kind);

}  // namespace buildout
