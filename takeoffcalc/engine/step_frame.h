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
  int pendingWord;                  // of TakeoffOptions: 0 nothing to do, 1 equal members together, 2 each member its own entry
  int sortKeys = 0, groupKeys = 0;  // key[1] to key[sortKeys] sort, the first groupKeys of them are equal in a group
  int csvKind = 0;                  // of conc_a.csv
  const char* csvName = "";
  int warmUpStoreys = 0;  // storeys below the first one that the module wants to see
};

// Members on the storeys: columns, beams, footings, slabs, walls. The state is complete before the first call.
class MemberModule {
 public:
  virtual ~MemberModule() = default;
  virtual const StepTraits& Traits() const = 0;
  virtual idx_xx& Index() = 0;
  virtual bool HasRegisteredSections() const = 0;
  virtual void Start() {}                                          // once, before the first storey
  virtual void WarmUp(int storey) { (void)storey; }                //
  virtual StoreyRange LoadStorey(int storey) = 0;                  // its members and their neighbours; empty: none
  virtual void BuildMembers(std::vector<MemberRow>& members) = 0;  // in any order
  virtual void TakeoffGroup(std::span<const MemberRow> group) = 0;
  virtual void StoreyDone(int storey) { (void)storey; }  // build-out, slit record
};
void RunStep(TakeoffEngineState& e, MemberModule& module);

// Items that stand on no plan: stairs, single walls, miscellaneous items
class SingleItemModule {
 public:
  virtual ~SingleItemModule() = default;
  virtual const StepTraits& Traits() const = 0;
  virtual int Items() const = 0;           // registered
  virtual bool Start() { return true; }    // false: told in a box, the step ends
  virtual void TakeoffItem(int item) = 0;  // from 1
};
void RunStep(TakeoffEngineState& e, SingleItemModule& module);

// Begins a block of rows: they are cleared, row 0 gets the symbol, group takes tally group, concrete kind and strength.
void BeginBlock(TakeoffEngineState& e, int tallyGroup, int concreteKind, std::string_view symbol);

// The storeys from first to last in runs of equal concrete strength. ownKind 0: the kind of the storey.
int SingleItemConcreteKind(const TakeoffEngineState& e, int storey, int ownKind);
void ForEachStrength(const TakeoffEngineState& e, int first, int last, int ownKind, const std::function<void(int first, int last)>& take);

}  // namespace engine
