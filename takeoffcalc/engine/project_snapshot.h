// The project's sections and members in memory
#pragma once
#include <memory>
#include <span>
#include <string_view>

#include "common/files/record_files.h"
#include "common/files/storey_range.h"
#include "common/records/members.h"

namespace engine {

template <class R>
struct StoreyBlock {           // empty for a storey outside the file
  std::span<const R> records;  // in use, also those without a valid section
  StoreyRange range;
};

// Each file is read whole when it is first asked for. One that cannot be read is told once and counts as empty.
class ProjectSnapshot {
 public:
  ProjectSnapshot(Owner owner, Folder folder, const KeyPlan& plan, const StoreyBlockLimits& limits);
  ~ProjectSnapshot();

  // Members of a storey, of footings those of a foundation layer; 1: the foundation storey, the first layer.
  template <class R>
  StoreyBlock<R> Block(int storey) const;

  // A registered section; else nullptr. Columns have other sizes on each storey, under one name and tally group:
  // those stand in the section of storey 1.
  template <class R>
  const R* Section(int section, int storey = 1) const;
  const BeamSectionRecord* BeamSection(int sectionWord, int storey) const;  // family * 256 + section; girders as columns
  const FittingTable& Fittings() const;
  bool Failed() const;  // a file could not be read: what was worked out is too little

 private:
  struct Core;
  std::unique_ptr<Core> core_;
};

}  // namespace engine
