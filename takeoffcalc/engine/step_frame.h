// The frame that all steps share
#pragma once
#include <functional>
#include <span>
#include <vector>

#include "common/files/storey_range.h"
#include "common/index/member_index.h"
#include "takeoffcalc/engine/project_snapshot.h"
#include "takeoffcalc/engine/result_writer.h"
#include "takeoffcalc/engine/state.h"

namespace engine {

struct StepTraits {
  EngineStatus status;
  int pendingWord;  // of TakeoffOptions: 0 nothing to do, 1 equal members together, 2 each member its own entry
  int csvKind = 0;  // of conc_a.csv
  const char* csvName = "";
};

// Members on the storeys: columns, beams, footings, slabs, walls. They are called in this order, on a complete state.
class MemberModule {
 public:
  virtual ~MemberModule() = default;
  virtual const StepTraits& Traits() const = 0;
  virtual bool HasRegisteredSections() const = 0;  // false: nothing to do
  virtual idx_xx& Index() = 0;
  virtual void Start() {}
  virtual StoreyRange LoadStorey(int storey) = 0;                  // the members and their neighbours; none in use: next storey
  virtual void BuildMembers(std::vector<MemberRow>& members) = 0;  // in any order
  virtual void TakeoffGroup(std::span<const MemberRow> group) = 0;
  virtual void StoreyDone() {}  // build-out, slit record; also after a stop
};
void RunStep(TakeoffEngineState& e, MemberModule& module);

// Items that stand on no plan: stairs, single walls, miscellaneous items
class SingleItemModule {
 public:
  virtual ~SingleItemModule() = default;
  virtual const StepTraits& Traits() const = 0;
  virtual int Items() const = 0;           // registered; 0: nothing to do
  virtual bool Start() { return true; }    // false: its file cannot be read, which was told
  virtual void TakeoffItem(int item) = 0;  // from 1
};
void RunStep(TakeoffEngineState& e, SingleItemModule& module);

// Begins a block: no rows, row 0 with the symbol, the group in this tally group and of this concrete kind.
void BeginBlock(TakeoffEngineState& e, int tallyGroup, int concreteKind, std::string_view symbol);

// Single items take the storeys of equal concrete strength together. ownKind 0: the kind of the storey.
int SingleItemConcreteKind(const TakeoffEngineState& e, int storey, int ownKind = 0);
void ForEachStrength(const TakeoffEngineState& e, int first, int last, int ownKind, const std::function<void(int first, int last)>& take);

}  // namespace engine
