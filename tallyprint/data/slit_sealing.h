// Slits and sealing storey by storey, without the kinds that occur nowhere
#pragma once
#include <vector>

#include "common/records/results.h"
#include "tallyprint/data/session.h"

struct SlitSealingTable {
  std::vector<SlitSealingRecord> storeys;  // 0: the foundation storey; the kinds of the table are those of this one
  int kinds = 0;
  int storeyPages = 0;  // of 26 storeys
  int sections = 0;     // the first one holds 8 kinds, further ones 10 each
  int Pages() const { return storeyPages * sections; }
};
SlitSealingTable ReadSlitSealingRows(const Session& session);  // no pages: nothing to print, or no d-etc.dat
