// How member and section files are divided among the storeys
#pragma once
#include "common/core/le.h"

struct StoreyBlockLimits {  // records of a new block; storeys count from 0, the foundation storey
  std::int32_t columnSections, unused, girderSections, isolatedFootings, continuousFootings, beams, columns, slabs, walls;
};
void DeriveLimits(int storeys, int foundationLayers, StoreyBlockLimits& limits);  // storeys: with the foundation storey
int SectionBlockSize(int storeys);                                                // of columns and girders
int MemberBlockSize(int capacity, int blocks);
constexpr int SectionRecord(int storey, int blockSize, int section) {
  return storey * blockSize + section;
}  // 1-based, in r-c.dat, r-g.dat

struct StoreyBlockHeader {  // the first records of a placement file, one for each block
  I32 first, last, lastInUse;
};
struct MemberIndexEntry {
  I32 page, sequence, zero;
};
static_assert(Image<StoreyBlockHeader, 12> && Image<MemberIndexEntry, 12>);
