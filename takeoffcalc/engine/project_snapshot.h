// All that a take-off reads of the project, as it was at one moment
#pragma once
#include <memory>
#include <span>
#include <string_view>

#include "common/files/record_files.h"
#include "common/files/storey_range.h"
#include "common/records/members.h"
#include "common/records/spec.h"

namespace engine {

template <class R>
struct StoreyBlock {           // empty for a storey outside the file
  std::span<const R> records;  // in use, also those without a valid section
  StoreyRange range;
};

// All kinds of members are taken off by the same one: whatever is saved meanwhile belongs to the next take-off.
class ProjectSnapshot {
 public:
  ProjectSnapshot(Owner owner, Folder folder);
  ~ProjectSnapshot();
  bool Failed() const;  // a file could not be read, which was told; that one and those behind it are empty

  const KeyPlan& Plan() const;
  const EstimationSpec& Spec() const;
  const FittingTable& Fittings() const;

  // Members of a storey, of footings those of a foundation layer; 1: the foundation storey, the first layer.
  template <class R>
  StoreyBlock<R> Block(int storey) const;

  // A registered section; else nullptr. Columns have other sizes on each storey, under one name and tally group:
  // those stand in the section of storey 1.
  template <class R>
  const R* Section(int section, int storey = 1) const;
  const BeamSectionRecord* BeamSection(int sectionWord, int storey) const;  // SectionNumber; girders as columns

 private:
  struct Core;
  std::unique_ptr<Core> core_;
};

}  // namespace engine
