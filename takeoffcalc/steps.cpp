#include "takeoffcalc/steps.h"

#include "takeoffcalc/beam/beam_step.h"
#include "takeoffcalc/columns/column_step.h"
#include "takeoffcalc/engine/single_misc.h"
#include "takeoffcalc/foundation/foundation_step.h"
#include "takeoffcalc/slab/slab_step.h"
#include "takeoffcalc/slab/stair_step.h"
#include "takeoffcalc/wall/wall_step.h"

namespace {

using Options = TakeoffOptions;

// clang-format off
constexpr TakeoffStep kSteps[] = {
  { 1, Options::KindChoice + Options::kPads, Options::KindPending + Options::kPads,     foundation::TakeoffPadFootings},   // isolated footings
  { 2, Options::KindChoice + Options::kStrips,      Options::KindPending + Options::kStrips, foundation::TakeoffStripFootings}, // continuous footings
  { 4, Options::KindChoice + Options::kColumns,      Options::KindPending + Options::kColumns, columns::TakeoffColumns},          // columns
  { 5, Options::KindChoice + Options::kBeams,      Options::KindPending + Options::kBeams, beams::TakeoffBeams},              // beams
  { 6, Options::KindChoice + Options::kSlabs,      Options::KindPending + Options::kSlabs, slabs::TakeoffSlabs},              // slabs
  { 7, Options::KindChoice + Options::kWalls,      Options::KindPending + Options::kWalls, walls::TakeoffWalls},              // walls
  { 8, Options::TakeStairs,          Options::KindPending + Options::kStairs, stairs::TakeoffStairs},            // stairs
  { 9, Options::TakeSingleWalls,     Options::KindPending + Options::kSingleWalls, walls::TakeoffSingleWalls},        // single walls
  {10, Options::KindChoice + Options::kMiscItems,      Options::KindPending + Options::kMiscItems, engine::SingleMiscTakeoff},        // miscellaneous items
};
// clang-format on

}  // namespace

std::span<const TakeoffStep> TakeoffSteps() { return kSteps; }
