// Fittings (r-t.dat), and the build-out lines of members with their index
#pragma once
#include "common/core/le.h"
#include "common/core/sjis.h"
#include "common/records/codes.h"

struct SealedPlaces : U32 {  // of a fitting, along its width and along its height
  using U32::operator=;
  static constexpr unsigned Word(unsigned alongWidth, unsigned alongHeight) { return alongHeight << 16 | alongWidth; }
  int AlongWidth() const { return static_cast<int>(*this & 0xFFFF); }
  int AlongHeight() const { return static_cast<int>(*this >> 16); }
};

struct FittingTable {  // lengths in mm
  Sjis<16> name[300];
  I32 width[300], height[300], sill[300];  // of a circle the width only
  Le<OpeningShape> shape[300];
  SealedPlaces sealing[300];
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
