// The project files in memory
#pragma once
#include <span>
#include "common/records/buildout.h"
#include "common/records/members.h"

// Reads each file once a step into memory; typed records with named fields, units as stored.

namespace engine {

template <class R>
struct StoreyBlock {           // by ReadStoreyRange; empty for a storey outside the file
  std::span<const R> records;  // records in use; row r (1-based) = records[r - 1]
  int firstRecord = 0, lastRecord = 0, lastInUse = -1;
};
class ProjectSnapshot {
 public:
  template <class R>
  StoreyBlock<R> Block(int storey) const;
  template <class R>
  const R* Section(int section, int storey = 1) const;                      // nullptr: not registered
  const BeamSectionRecord* BeamSection(int sectionWord, int storey) const;  // family*256 + section
  const FittingTable& Fittings() const;
};

}  // namespace engine
