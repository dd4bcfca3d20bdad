// The members of a storey as the take-off sees them: outlines, sizes and levels in millimetres, worked out once.
// Levels count upwards from the level of the storey that the member belongs to.
#pragma once
#include <vector>

#include "common/geometry/outline.h"

namespace takeoff {

struct BeamSizes {  // at the start, in the middle and at the end; what a section leaves out is as at its start
  BeamArrangement arrangement{};
  std::array<Mm, 3> width{}, depth{};
  Mm WidthInForce() const { return width[1]; }
  Mm DepthInForce() const { return depth[1]; }
};
BeamSizes SizesOf(const BeamSectionRecord& section);

template <class Record, class Section>
struct Placed {
  const Record* record;
  const Section* section;
  int place;  // 0-based, in the block of the storey
};
struct PlacedColumn : Placed<ColumnPlacementRecord, ColumnSectionRecord> {
  Box box;
  bool dummy, inclined, stud;
};
struct PlacedPad : Placed<IsolatedFootingPlacementRecord, IsolatedFootingSectionRecord> {
  Box box;
  Mm bottom, top;
};
struct PlacedStrip : Placed<ContinuousFootingPlacementRecord, ContinuousFootingSectionRecord> {
  Outline base, stem;  // empty when the section has none
  bool hasBase, hasStem;
  Mm bottom, baseTop, top;  // the haunch belongs to the base
};
struct PlacedBeam : Placed<BeamPlacementRecord, BeamSectionRecord> {
  int family, number;
  Outline outline;
  BeamSizes sizes;  // from the start of the beam, also when its section is turned round
  bool priority;    // runs through columns
  Mm level;         // top of the section
  Mm above, below;  // built out on its top and its underside
  Mm Top() const { return level + above; }
  Mm Bottom(Mm depth) const { return level - depth - below; }
};
struct PlacedSlab : Placed<SlabPlacementRecord, SlabSectionRecord> {
  MemberShape shape;
  std::vector<Point> corners;  // of an arc: the ends of its chord
  std::vector<Point> inner;    // of a foundation slab, at the faces around it: FitFoundationSlabs
  Mm top, thickness;
  bool carriesColumns;  // a foundation slab
  Box box = BoxOf(corners);
};
struct PlacedWall : Placed<WallPlacementRecord, WallSectionRecord> {
  Outline outline;
  Mm thickness, length, height, top;
};

PlacedColumn Place(const ColumnPlacementRecord& record, const ColumnSectionRecord& section, int place);
PlacedPad Place(const IsolatedFootingPlacementRecord& record, const IsolatedFootingSectionRecord& section, int place);
PlacedStrip Place(const ContinuousFootingPlacementRecord& record, const ContinuousFootingSectionRecord& section, int place);
PlacedBeam Place(const BeamPlacementRecord& record, const BeamSectionRecord& section, int place);
PlacedSlab Place(const SlabPlacementRecord& record, const SlabSectionRecord& section, int place);
PlacedWall Place(const WallPlacementRecord& record, const WallSectionRecord& section, int place);

template <class Record>
int SectionOf(const Record& record) {
  return record.section;
}
inline int SectionOf(const BeamPlacementRecord& beam) { return beam.sectionWord; }

// `find` gives the section record of a number (of a beam: of its section word), or nullptr: such a member is left out
template <class Record, class Find>
auto PlaceAll(std::span<const Record> records, Find find) {
  std::vector<decltype(Place(records[0], *find(0), 0))> members;
  members.reserve(records.size());
  for (std::size_t i = 0; i < records.size(); ++i) {
    if (const auto* section = find(SectionOf(records[i]))) members.push_back(Place(records[i], *section, static_cast<int>(i)));
  }
  return members;
}

struct StoreyMembers {
  std::vector<PlacedColumn> columns;
  std::vector<PlacedPad> pads;
  std::vector<PlacedStrip> strips;
  std::vector<PlacedBeam> beams;
  std::vector<PlacedSlab> slabs;
  std::vector<PlacedWall> walls;
};

// `Project` answers Block<Record>(storey).records, Section<SectionRecord>(number, storey) and BeamSection(word, storey)
template <class Record, class Section, class Project>
auto PlacedIn(const Project& project, int storey) {
  return PlaceAll(std::span<const Record>(project.template Block<Record>(storey).records),
                  [&](int number) { return project.template Section<Section>(number, storey); });
}

template <class Project>
StoreyMembers MembersOf(const Project& project, int storey) {
  return {PlacedIn<ColumnPlacementRecord, ColumnSectionRecord>(project, storey),
          PlacedIn<IsolatedFootingPlacementRecord, IsolatedFootingSectionRecord>(project, storey),
          PlacedIn<ContinuousFootingPlacementRecord, ContinuousFootingSectionRecord>(project, storey),
          PlaceAll(std::span<const BeamPlacementRecord>(project.template Block<BeamPlacementRecord>(storey).records),
                   [&](int word) { return project.BeamSection(word, storey); }),
          PlacedIn<SlabPlacementRecord, SlabSectionRecord>(project, storey),
          PlacedIn<WallPlacementRecord, WallSectionRecord>(project, storey)};
}

}  // namespace takeoff
