// Fittings (r-t.dat), and the build-out lines of members with their index
#pragma once
#include "common/core/le.h"
#include "common/core/sjis.h"

struct FittingTable {
  Sjis<16> name[300];
  I32 width[300], height[300], sill[300], shape[300];
  U32 sealing[300];
};
static_assert(Image<FittingTable, 10800> && offsetof(FittingTable, shape) == 8400);

struct BuildoutIndexRecord {
  I32 computedLine[30], enteredLine[30];
  char inUse[60];
  char zero;
  Sjis<19> sectionName;
};
static_assert(Image<BuildoutIndexRecord, 320> && offsetof(BuildoutIndexRecord, inUse) == 240 &&
              offsetof(BuildoutIndexRecord, sectionName) == 301);

struct BuildoutLineRecord {  // a comment's text starts at concreteWidth
  I32 kind, flags;
  F64 concreteWidth, concreteHeight, concreteLength, concreteVolume;
  I32 concretePlaces, concreteKind;
  F64 formworkWidth, formworkLength, formworkArea;
  I32 formworkPlaces, formworkKind, barKind, barSize;
  F64 barLength, anchorage, extraLength, lap, lengthPerBar, totalLength, welds;
  U16 bars;
  I16 places;  // z-trn.dat: multiplier per bar, bars per place
  Sjis<10> name;
};
static_assert(Image<BuildoutLineRecord, 158> && offsetof(BuildoutLineRecord, barLength) == 88 && offsetof(BuildoutLineRecord, bars) == 144);
