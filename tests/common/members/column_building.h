// Storeys with members around a column, for the tests of its heights and its build-out
#pragma once

#include <deque>

#include "common/members/column_heights.h"
#include "common/records/standard_spec.h"
#include "tests/takeoffcalc/frame_members.h"

namespace takeoff {

inline void Copy(std::initializer_list<int> values, I32* words) { std::copy(values.begin(), values.end(), words); }

// Members of a storey, placed one by one. Coordinates and levels are in units of 5 mm.
class Storey {
 public:
  StoreyMembers members;

  void Pad(int level, int baseHeight, int slopeHeight, int half = 200) {
    auto& record = pads_.emplace_back();
    Copy({-half, -half, half, half}, record.outline);
    record.level = level;
    padSections_.emplace_back().baseHeight = baseHeight;
    padSections_.back().slopeHeight = slopeHeight;
    members.pads.push_back(Place(record, padSections_.back(), 0));
  }
  void Strip(int level, int base, int haunch, int stem) {
    auto& record = strips_.emplace_back();
    Copy({-1000, 0, 1000, 0}, record.axis);
    Copy({-1000, -20, 1000, 20}, record.stemOutline);
    Copy({-1000, -100, 1000, 100}, record.baseOutline);
    record.level = level;
    record.alignment = kCentred, record.shape = MemberShape::Straight;
    auto& section = stripSections_.emplace_back();
    section.name.set("J1");
    section.baseThickness = base;
    section.haunchHeight = haunch;
    section.stemHeight = stem;
    section.baseWidth = 1000;
    section.stemWidth = 200;
    members.strips.push_back(Place(record, section, 0));
  }
  void Beam(int family, std::array<int, 4> axis, std::array<int, 4> outline, int level, int depth, bool priority = false) {
    auto& record = beams_.emplace_back();
    std::copy(axis.begin(), axis.end(), record.axis);
    std::copy(outline.begin(), outline.end(), record.outline);
    record.sectionWord = family * 256 + 1;
    record.alignment = kCentred, record.shape = MemberShape::Straight;
    record.level = level;
    record.priority = priority;
    auto& section = beamSections_.emplace_back();
    section.name.set("G1");
    section.arrangement = BeamArrangement::Uniform;
    section.width[0] = 400;
    section.depth[0] = depth;
    members.beams.push_back(Place(record, section, 0));
  }
  void GirderRight(int level, int depth) { Beam(kGirder, {0, 0, 1200, 0}, {60, -40, 1140, 40}, level, depth); }
  void Slab(int level, int thickness) {
    auto& record = slabs_.emplace_back();
    Copy({-600, -600, 600, 600}, record.outline);
    record.shape = MemberShape::Rectangle;
    record.level = level;
    slabSections_.emplace_back().thickness = thickness;
    slabSections_.back().kindCode = 100;
    members.slabs.push_back(Place(record, slabSections_.back(), 0));
  }
  ColumnPlacementRecord& Column() {
    auto& record = columns_.emplace_back();
    record.section = 1;
    Copy({-60, -60, 60, 60}, record.outline);
    return record;
  }
  void PlaceColumns() {
    members.columns.clear();
    for (const auto& record : columns_) members.columns.push_back(Place(record, columnSection, 0));
  }
  ColumnSectionRecord columnSection{};

 private:
  std::deque<IsolatedFootingPlacementRecord> pads_;
  std::deque<IsolatedFootingSectionRecord> padSections_;
  std::deque<ContinuousFootingPlacementRecord> strips_;
  std::deque<ContinuousFootingSectionRecord> stripSections_;
  std::deque<BeamPlacementRecord> beams_;
  std::deque<BeamSectionRecord> beamSections_;
  std::deque<SlabPlacementRecord> slabs_;
  std::deque<SlabSectionRecord> slabSections_;
  std::deque<ColumnPlacementRecord> columns_;
};

struct Building {
  Storey now, below, above;
  ColumnPlacementRecord& column = now.Column();

  ColumnHeights Measure(bool foundationStorey = false) {
    constexpr Mm kStoreyHeight = 3500, kFoundationDepth = 1500;
    for (Storey* storey : {&now, &below, &above}) storey->PlaceColumns();
    FitFoundationSlabs(now.members);
    const NearbyMembers here(now.members), under(below.members), over(above.members);
    return MeasureColumn(now.members.columns[0], {&here, &under, &over, kStoreyHeight, kFoundationDepth, foundationStorey});
  }
};

}  // namespace takeoff
