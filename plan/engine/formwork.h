// The formwork of a column or beam: as its dialogs exchange it, and as it is stored
#pragma once
#include "plan/engine/wall_record.h"
#include "plan/model/plan_state.h"

namespace plan {

constexpr std::uint16_t kRoundFormwork = 2;

FormworkExchange FormworkOf(const ColumnPlacementRecord& column);  // both with the member's kind of concrete
FormworkExchange FormworkOf(const BeamPlacementRecord& beam);
void SetFormwork(ColumnPlacementRecord& column, const FormworkExchange& formwork);
void SetFormwork(BeamPlacementRecord& beam, const FormworkExchange& formwork);

void SetUsualFormwork(ColumnPlacementRecord& column, const ColumnSectionRecord& section);  // where nobody has chosen any
bool HasRoundFormwork(const ColumnPlacementRecord& column);             // as a round column gets it: a square one may have the same kind
std::uint16_t RoundFormworkLength(const ColumnSectionRecord& section);  // the whole way round; it stands in the first face

}  // namespace plan
