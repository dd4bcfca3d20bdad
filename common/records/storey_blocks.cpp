#include "common/records/storey_blocks.h"

#include <algorithm>

#include "common/records/member_files.h"

int SectionBlockSize(int storeys) { return storeys > 0 ? std::min(kColumnSections.capacity / 10 / storeys * 10, 250) : 0; }
int MemberBlockSize(int capacity, int blocks) { return blocks > 0 ? std::min((capacity - blocks) / blocks, 500) : 0; }

void DeriveLimits(int storeys, int foundationLayers, StoreyBlockLimits& limits) {
  limits.columnSections = limits.girderSections = SectionBlockSize(storeys);
  if (foundationLayers > 0) {
    limits.isolatedFootings = MemberBlockSize(kIsolatedFootingFile.capacity, foundationLayers);
    limits.continuousFootings = MemberBlockSize(kContinuousFootingFile.capacity, foundationLayers);
  }
  if (storeys > 0) {
    limits.beams = MemberBlockSize(kBeamFile.capacity, storeys);
    limits.columns = MemberBlockSize(kColumnFile.capacity, storeys);
    limits.slabs = MemberBlockSize(kSlabFile.capacity, storeys);
    limits.walls = MemberBlockSize(kWallFile.capacity, storeys);
  }
}
