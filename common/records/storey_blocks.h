// How member and section files are divided among the storeys
#pragma once
#include "common/core/le.h"

struct StoreyBlockLimits {
  std::int32_t columnSections, unused, girderSections, isolatedFootings, continuousFootings, beams, columns, slabs, walls;
};
struct StoreyBlockHeader {
  I32 first, last, lastInUse;
};
struct MemberIndexEntry {
  I32 page, sequence, zero;
};
