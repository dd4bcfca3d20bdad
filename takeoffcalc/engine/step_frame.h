// The frame that all steps share
#pragma once
#include <array>
#include <span>
#include <vector>
#include "takeoffcalc/engine/state.h"

namespace engine {

struct StepTraits {
  EngineStatus status;
  int finishCode, pendingByte;
  int sortKeys, groupKeys, positionColumn;
  int rowBlock;  // 150, or 50 for footings, stairs, single walls
  int csvKind;
  const char* csvName;
  bool reorderIndex;
  int warmUpStoreys;
};
struct MemberRow {  // member block row
  int place;        // 0-based place of the record in the storey's block
  std::array<std::int32_t, 30> key;
};
class MemberModule {
 public:
  virtual ~MemberModule() = default;
  virtual const StepTraits& Traits() const = 0;
  virtual bool HasRegisteredSections() const = 0;
  virtual void WarmUp(int storey) { (void)storey; }  // columns, beams
  virtual bool LoadStorey(int storey) = 0;           // false: nothing here
  virtual void BuildMembers(std::vector<MemberRow>& members) = 0;
  virtual void TakeoffGroup(std::span<const MemberRow> group) = 0;
  virtual void StoreyDone(int storey) { (void)storey; }
};                                                     // build-out, slit record
void RunStep(TakeoffEngineState& e, MemberModule& m);  // ColumnTakeoff() etc. call this

}  // namespace engine
