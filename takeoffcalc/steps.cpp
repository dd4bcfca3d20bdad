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
  { 1, Options::KindChoice,          Options::KindPending,     foundation::TakeoffPadFootings},   // isolated footings
  { 2, Options::KindChoice + 1,      Options::KindPending + 1, foundation::TakeoffStripFootings}, // continuous footings
  { 4, Options::KindChoice + 3,      Options::KindPending + 3, columns::TakeoffColumns},          // columns
  { 5, Options::KindChoice + 4,      Options::KindPending + 4, beams::TakeoffBeams},              // beams
  { 6, Options::KindChoice + 6,      Options::KindPending + 6, slabs::TakeoffSlabs},              // slabs
  { 7, Options::KindChoice + 7,      Options::KindPending + 7, walls::TakeoffWalls},              // walls
  { 8, Options::TakeStairs,          Options::KindPending + 8, stairs::TakeoffStairs},            // stairs
  { 9, Options::TakeSingleWalls,     Options::KindPending + 9, walls::TakeoffSingleWalls},        // single walls
  {10, Options::KindChoice + 5,      Options::KindPending + 5, engine::SingleMiscTakeoff},        // miscellaneous items
};
// clang-format on

}  // namespace

std::span<const TakeoffStep> TakeoffSteps() { return kSteps; }
