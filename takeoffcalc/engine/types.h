// What all steps of the take-off share
#pragma once
#include <array>
#include <string>
#include <vector>

#include "common/bars/bars.h"
#include "common/geometry/geometry.h"
#include "common/geometry/rounding.h"

namespace engine {

using namespace takeoff;

enum class EngineStatus : std::int32_t {
  Idle = 0,
  PadFootings = 1,
  StripFootings = 2,
  Columns = 4,
  Beams = 5,
  Slabs = 7,
  Walls = 8,
  Stairs = 11,
  SingleWalls = 12,
  SingleMisc = 16,
  Stop = 99
};

struct MaterialSelection {
  bool concrete = false, formwork = false, bars = false;
};
struct RunOptions {
  int startStorey = 1, endStorey = 1;  // 1: the foundation storey
  MaterialSelection materials;
  bool detailList = false, formulas = false;
  int groupLimit = 50;  // most members in one entry; 1: each member its own
};

// A placed member of the storey in work. Equal ones are taken off once and multiplied: every quantity of a group is worked out from
// its first member. Whatever a computation reads of that one must stand in `alike`.
struct MemberRow {
  int place = 0;                 // of its record in the storey's block, from 0
  int number = 0;                // in the module's own list
  std::vector<int> alike = {};   // members are a group when these are equal
  std::array<int, 2> grid = {};  // where it stands: codes along y and x, as the list shows them
  std::vector<int> order = {};   // within a group, before the place
};

}  // namespace engine
