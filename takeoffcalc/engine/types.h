// What all steps of the take-off share
#pragma once
#include "common/takeoff/bars.h"
#include "common/takeoff/geometry.h"
#include "common/takeoff/rounding.h"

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
  bool concrete, formwork, bars;
};
struct RunOptions {  // filled by CopyRunOptions
  int startStorey, endStorey;
  MaterialSelection materials;
  bool tallyTables, detailList, formulas;
  int groupLimit = 50;
};

}  // namespace engine
