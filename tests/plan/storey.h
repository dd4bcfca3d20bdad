// A storey for tests: two storeys high, columns 600 x 600, girders 400 x 700, small beams 250 x 500, slabs of 150
#pragma once
#include <gtest/gtest.h>

#include <ostream>

#include "plan/engine/cad_sub.h"

namespace takeoff {
inline std::ostream& operator<<(std::ostream& out, const Point& p) { return out << '(' << p.x << ", " << p.y << ')'; }
}  // namespace takeoff

namespace plan {

struct Host : PlanHost {
  void Message(std::string_view text, std::string_view) override { messages += text; }
  void Beep() override { ++beeps; }
  void MembersRenumbered() override {}
  std::string messages;
  int beeps = 0;
};

using Words4 = std::array<int, 4>;
inline Words4 Of(const I32 (&words)[4]) { return {words[0], words[1], words[2], words[3]}; }

class Storey : public testing::Test {
 protected:
  static constexpr int kRoom = 20;

  Storey() {
    const auto room = [](auto& table) { table.slots.resize(kRoom); };
    room(now().columns);
    room(now().beams);
    room(now().slabs);
    room(now().isolatedFootings);
    room(now().continuousFootings);
    room(now().walls);
    Sections& sections = now().sections;
    sections.columns = {ColumnSection(600, 600)};
    sections.girders = sections.foundationBeams = {BeamSection(400, 700)};
    sections.smallBeams = {BeamSection(250, 500)};
    sections.slabs.resize(1);
    sections.slabs[0].name.set("S1");
    sections.slabs[0].thickness = 150;
    state.keyPlan.height[0] = 3000 / 5;
  }

  StoreyTables& now() { return state.now; }
  static ColumnSectionRecord ColumnSection(Mm x, Mm y) {
    ColumnSectionRecord section{};
    section.name.set("C1");
    section.sizeX = x;
    section.sizeY = y;
    return section;
  }
  static BeamSectionRecord BeamSection(Mm width, Mm depth) {
    BeamSectionRecord section{};
    section.name.set("G1");
    section.arrangement = BeamArrangement::Uniform;
    section.width[0] = width;
    section.depth[0] = depth;
    return section;
  }

  Column& AddColumn(Mm x, Mm y) {
    Column& column = now().columns[now().columns.used++];
    column.section = 1;
    Store(column.outline, Point{x - 300, y - 300}, Point{x + 300, y + 300});
    column.referenceX = column.topX = x / 5;
    column.referenceY = column.topY = y / 5;
    column.alignmentX = column.alignmentY = kCentred;
    return column;
  }

  LinePlacementRequest Line(Segment line, int family = kGirder) {
    LinePlacementRequest request;
    request.line = line;
    request.family = family;
    request.section = 1;
    request.alignment = {0, 0};
    return request;
  }
  Placed Place(Segment line, int family = kGirder) { return cad.PlaceLineMember(Line(line, family)); }
  void PlaceSlabs(Point corner, Point opposite) { cad.PlaceSlabs({.corners = {corner, opposite}, .section = 1}); }
  std::vector<Words4> Outlines() {
    std::vector<Words4> outlines;
    for (const Beam& beam : now().beams.Used()) outlines.push_back(Of(beam.outline));
    return outlines;
  }

  PlanState state;
  Host host;
  BuildoutFiles lines{0, "", "none"};
  Cad_Sub cad{state, host, lines};
};

}  // namespace plan
