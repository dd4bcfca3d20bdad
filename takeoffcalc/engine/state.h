// The state of a running step
#pragma once
#include <memory>
#include <vector>

#include "common/records/key_plan.h"
#include "common/records/spec.h"
#include "takeoffcalc/engine/concrete_formula_line.h"
#include "takeoffcalc/engine/rows.h"

namespace engine {

class ProjectSnapshot;
class ResultWriter;
class Progress;

struct GroupValues {       // what every computation of a group may read
  int first = 1, end = 1;  // rows of the storey's sorted members, from 1, end exclusive
  int count = 0;           // end - first: multiplies every quantity
  int sequence = 0;        // number of the last member before them in the member index
  int tallyGroup = 0, concreteKind = 1, strength = 0;
  int positionKind = 0;  // the word before their position list: 401 inclined column, ...
  std::string symbol;    // of the members in the position list
};

// One object for each step: what a step leaves behind stands in its files.
struct TakeoffEngineState {
  std::string folder;  // of the project
  Progress* progress = nullptr;

  EngineStatus status = EngineStatus::Idle;
  RunOptions run;
  int storeyCount = 0;                // without the foundation storey
  int storey = 0;                     // in work; 1: the foundation storey
  std::array<int, 9> strengths = {};  // of the concrete kinds 1 to 8
  std::vector<MemberRow> members;     // of the storey, sorted
  GroupValues group;
  MemberRowTables rows;
  ConcreteFormulaLine csv;

  std::shared_ptr<const ProjectSnapshot> project;  // of the run; a step without one makes its own
  KeyPlan keyPlan = {};
  EstimationSpec spec = {};
  TakeoffOptions options = {};
  ResultWriter* out = nullptr;

  bool Stopped() const { return status == EngineStatus::Stop; }
};

}  // namespace engine
