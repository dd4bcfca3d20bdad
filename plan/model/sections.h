// The registered sections of a storey; section s, counted from 1, stands at s - 1
#pragma once
#include <vector>

#include "plan/model/members.h"

namespace plan {

template <class Record>
const Record* Registered(const std::vector<Record>& sections, int section) {  // none: not registered
  return section >= 1 && section <= static_cast<int>(sections.size()) ? &sections[static_cast<std::size_t>(section - 1)] : nullptr;
}

struct Sections {
  std::vector<ColumnSectionRecord> columns;
  std::vector<BeamSectionRecord> foundationBeams, girders, smallBeams;
  std::vector<SlabSectionRecord> slabs;
  std::vector<IsolatedFootingSectionRecord> isolatedFootings;
  std::vector<ContinuousFootingSectionRecord> continuousFootings;
  std::vector<WallSectionRecord> walls;

  const std::vector<BeamSectionRecord>& BeamsOf(int family) const {
    static const std::vector<BeamSectionRecord> none;
    return family == kFoundationBeam ? foundationBeams : family == kGirder ? girders : family == kSmallBeam ? smallBeams : none;
  }
  const ColumnSectionRecord* Of(const Column& column) const { return Registered(columns, column.section); }
  const BeamSectionRecord* Of(const Beam& beam) const {
    const auto [family, number] = SectionNumber::Of(beam.sectionWord);
    return Registered(BeamsOf(family), number);
  }
  const SlabSectionRecord* Of(const Slab& slab) const { return Registered(slabs, slab.section); }
  const IsolatedFootingSectionRecord* Of(const IsolatedFooting& footing) const { return Registered(isolatedFootings, footing.section); }
  const ContinuousFootingSectionRecord* Of(const ContinuousFooting& footing) const {
    return Registered(continuousFootings, footing.section);
  }
  const WallSectionRecord* Of(const Wall& wall) const { return Registered(walls, wall.section); }
};

struct StoreyTables {
  ColumnTable columns;
  BeamTable beams;
  SlabTable slabs;
  IsolatedFootingTable isolatedFootings;
  ContinuousFootingTable continuousFootings;
  WallTable walls;
  Sections sections;
};

}  // namespace plan
