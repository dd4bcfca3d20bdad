// Columns with beams between them, for the tests of spans, bars and build-outs
#pragma once

#include <deque>

#include "common/members/beam_ends.h"
#include "common/records/standard_spec.h"
#include "tests/common/rule_word.h"
#include "tests/takeoffcalc/frame_members.h"

namespace takeoff {

// Columns of 600 x 600 and beams between them, in units of 5 mm
struct Frame {
  Frame() : spec(StandardSpec()) {
    ClearMemberRules(spec);
    for (I32& limit : spec.weldFrom[0]) limit = 19;
    spec.beamPlates = 0;
  }
  Frame& Column(int x, int y) {
    columns.push_back(ColumnAt(x, y));
    return *this;
  }
  Frame& Above(int x, int y) {
    above.push_back(ColumnAt(x, y));
    return *this;
  }
  BeamPlacementRecord& Beam(int family, int x1, int y1, int x2, int y2, const BeamSectionRecord& section = GirderSection()) {
    sections.push_back(section);
    beams.push_back(GirderBetween(x1, y1, x2, y2));
    beams.back().sectionWord = family * 256 + static_cast<int>(beams.size());
    return beams.back();
  }
  const std::vector<BeamSpan>& Spans() {
    storey = {};
    for (const auto& column : columns) storey.columns.push_back(Place(column, columnSection, 0));
    for (std::size_t i = 0; i < beams.size(); ++i) storey.beams.push_back(Place(beams[i], sections[i], static_cast<int>(i)));
    columnsAbove.clear();
    for (const auto& column : above) columnsAbove.push_back(Place(column, columnSection, 0));
    return spans = FindBeamSpans(storey, columnsAbove, spec);
  }

  EstimationSpec spec;
  std::deque<ColumnPlacementRecord> columns, above;
  std::deque<BeamPlacementRecord> beams;
  std::deque<BeamSectionRecord> sections;
  ColumnSectionRecord columnSection = ColumnSection();
  StoreyMembers storey;
  std::vector<PlacedColumn> columnsAbove;
  std::vector<BeamSpan> spans;
};

inline BeamSectionRecord Arranged(int arrangement) {
  BeamSectionRecord section = GirderSection();
  section.arrangement = static_cast<BeamArrangement>(arrangement);
  return section;
}

}  // namespace takeoff
