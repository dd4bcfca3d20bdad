// What all steps of the take-off share
#pragma once
#include <array>
#include <string>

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

struct MemberRow {                        // a placed member of the storey in work
  int place = 0;                          // of its record in the storey's block, from 0
  std::array<std::int32_t, 30> key = {};  // key[0] is the module's own, key[1] and the next sort and group
};

}  // namespace engine
