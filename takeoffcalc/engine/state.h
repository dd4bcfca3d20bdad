// The state of a running step
#pragma once
#include "common/records/key_plan.h"
#include "common/records/spec.h"
#include "takeoffcalc/engine/rows.h"

namespace engine {

class ProjectSnapshot;
class ResultWriter;
class Progress;
struct GroupValues {  // what every computation of a group may read
  int first, end;     // rows of the member block, end exclusive
  int count;          // end - first: multiplies every quantity
  int tallyGroup, concreteKind, strength;
  int positionKind;
};
struct TakeoffEngineState {
  EngineStatus status = EngineStatus::Idle;
  RunOptions run;
  int storeyCount, storey;
  std::array<int, 9> strengths;  // [1..8]
  GroupValues group;
  MemberRowTables rows;
  const KeyPlan* keyPlan;
  const EstimationSpec* spec;
  TakeoffOptions* options;
  const ProjectSnapshot* project;
  ResultWriter* out;
  Progress* progress;
  bool Stopped() const { return status == EngineStatus::Stop; }
};

}  // namespace engine
