// The rows of a group as records of the result files
#pragma once
#include "common/records/results.h"
#include "takeoffcalc/engine/state.h"

namespace engine {

bool IsBlank(const MemberRowTables& rows, std::size_t row);  // an empty line stands for it
TakeoffDetailRecord DetailOf(const MemberRowTables& rows, std::size_t row);
TakeoffFormulaRecord FormulaOf(const MemberRowTables& rows, std::size_t line);
std::vector<TakeoffPositionRecord> PositionsOf(const TakeoffEngineState& e);  // five members in each

}  // namespace engine
