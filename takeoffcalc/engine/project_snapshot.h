// The project's sections and members in memory
#pragma once
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "common/files/storey_range.h"
#include "common/records/buildout.h"
#include "common/records/key_plan.h"
#include "common/records/members.h"
#include "common/records/storey_blocks.h"

namespace engine {

template <class R>
struct StoreyBlock {           // empty for a storey outside the file
  std::span<const R> records;  // in use, also those without a valid section
  StoreyRange range;
};

// Each file is read whole when it is first asked for. One that cannot be read is told once and counts as empty.
class ProjectSnapshot {
 public:
  ProjectSnapshot(platform::Window boxOwner, std::string_view folder, const KeyPlan& plan, const StoreyBlockLimits& limits);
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

 private:
  struct SectionFile;
  struct MemberFile;
  const SectionFile& Sections(const char* name) const;
  const void* SectionAt(const char* name, int section, int countWord, int record, std::size_t size) const;
  const MemberFile& Members(const char* name, int directoryRecords, std::size_t size) const;

  platform::Window boxOwner_;
  std::string folder_;
  const KeyPlan& plan_;
  const StoreyBlockLimits& limits_;
  mutable std::map<std::string, std::unique_ptr<SectionFile>> sections_;
  mutable std::map<std::string, std::unique_ptr<MemberFile>> members_;
  mutable std::unique_ptr<FittingTable> fittings_;
};

}  // namespace engine
