#include "common/buildout/column_buildout.h"

#include "common/buildout/buildout_bars.h"
#include "common/geometry/plan_shape.h"
#include "common/members/bar_sizes.h"
#include "common/members/wall_openings.h"

namespace takeoff {
namespace {

constexpr Mm kMainBarPitch = 300;

int FaceOf(int side) { return (side + 1) % 4; }  // as they are counted for the column's own formwork
int SideOf(int face) { return (face + 3) % 4; }

// ---- bars

BuiltOutSides SidesOf(const ColumnBuildout& column) {
  const auto& side = column.side;
  return {{side[0].thickness, side[1].thickness, side[2].thickness, side[3].thickness}, column.sizeX, column.sizeY};
}

int MainBarCount(const ColumnBuildout& column) {
  if (column.round) {
    return column.side[0].thickness < kLeastForBars
               ? 0
               : CountAtPitch(RoundHalfUp((column.sizeX + 2 * column.side[0].thickness) * kPi), kMainBarPitch, {0, 0});
  }
  const BuiltOutSides sides = SidesOf(column);
  if (sides.count == 0) return 0;
  if (sides.opposite) return 2 * CountAtPitch(sides.lengths / 2, kMainBarPitch, kBuildoutBars);
  return CountAtPitch(sides.lengths + sides.corners, kMainBarPitch, kBuildoutBars);
}

HoopLengths HoopsOf(const ColumnBuildout& column, Mm anchorage) {
  if (!column.hooped) return {};
  if (column.round) {
    const Mm thickness = column.side[0].thickness;
    return {thickness < kLeastForBars ? 0 : RoundToTens((column.sizeX + 2 * thickness) * kPi)};
  }
  const BuiltOutSides sides = SidesOf(column);
  const Mm both = 2 * anchorage, around = 2 * (column.sizeX + column.sizeY) + sides.twice;
  if (sides.count == 0) return {};
  if (sides.count == 4) return {around};
  if (sides.count == 3) return {sides.lengths + sides.twice + std::min(both, around - sides.twice - sides.lengths)};
  if (!sides.opposite) return {sides.lengths + sides.twice + both};
  const int first = sides.thickness[0] != 0 ? 0 : 1;
  if (both >= sides.length[first + 1]) return {around};
  return {2 * sides.thickness[first] + sides.length[first] + both, 2 * sides.thickness[first + 2] + sides.length[first] + both};
}

void AddHoops(const ColumnBuildout& column, const EstimationSpec& spec, BuildoutSheet& sheet) {
  if (column.hoop == 0) return;
  HoopLengths hoops = ColumnHoopLength(column, spec);
  int count = HoopCount(column);
  if (hoops.first == hoops.second) {
    count *= 2;
    hoops.second = 0;
  }
  for (const Mm length : {hoops.first, hoops.second}) {
    if (length != 0) AddBuildoutBar(sheet, {kAddedHoop, column.hoop, length, 0, 0, 0, count}, spec, WeldLimit::Columns);
  }
}

// ---- concrete and formwork

void AddRing(const ColumnBuildout& column, BuildoutSheet& sheet) {
  const Mm thickness = column.side[0].thickness;
  if (thickness == 0) return;
  const auto round = [&](Mm beyond) { return RoundToTens((column.sizeX + beyond) * kPi); };
  BuildoutLineRecord& line = sheet.AddConcreteLine();
  SetConcrete(line, thickness, round(thickness), column.height, 1, column.concreteKind);
  if (column.formwork) SetFormwork(line, round(2 * thickness) - round(0), column.height, 1, column.side[0].formwork[0]);
}

void AddSides(const ColumnBuildout& column, BuildoutSheet& sheet) {
  for (int i = 0; i < 4; ++i) {
    const auto& side = column.side[i];
    if (side.thickness == 0) continue;
    const Mm length = (i % 2 == 0 ? column.sizeY : column.sizeX) + column.side[(i + 1) % 4].thickness;  // over the next one's end
    BuildoutLineRecord& line = sheet.AddConcreteLine();
    SetConcrete(line, side.thickness, length, column.height, 1, column.concreteKind);
    const auto [first, second] = side.formwork;
    if (!column.formwork || (first == 0 && second == 0)) continue;
    const bool alike = first == second;
    SetFormwork(line, side.thickness, column.height, alike ? 2 : 1, first != 0 ? first : second);
    if (!alike && first != 0 && second != 0) SetFormwork(sheet.AddConcreteLine(), side.thickness, column.height, 1, second);
  }
}

// The last lines of a sheet gather what finds no line of its own
void Deduct(const ColumnBuildout& column, std::span<const PassingMember> members, BuildoutSheet& sheet) {
  constexpr struct {
    PassingMember::Kind kind;
    int lastLine;
    const char* others;
  } kKinds[] = {{PassingMember::kBeam, 16, "-ｿﾉﾀﾊﾘ"}, {PassingMember::kStrip, 17, "-ｿﾉﾀﾚﾝ"}, {PassingMember::kWall, 18, "-ｿﾉﾀｶﾍﾞ"}};
  for (const auto& [kind, lastLine, others] : kKinds) {
    double gathered = 0;
    for (const PassingMember& member : members) {
      const Mm thickness = column.side[member.side].thickness;
      if (member.kind != kind || thickness == 0) continue;
      if (sheet.concreteLines > lastLine) {
        gathered += thickness * 0.001 * member.width * 0.001 * member.depth * 0.001;
      } else if (LineVolume(thickness, member.width, member.depth, -1) > 0) {
        BuildoutLineRecord& line = sheet.AddConcreteLine();
        SetConcrete(line, thickness, member.width, member.depth, -1, column.concreteKind);
        SetName(line, "-" + member.name);
      }
    }
    if (gathered <= 0.01) continue;
    BuildoutLineRecord& line = sheet.AddConcreteLine();
    line.concretePlaces = -1;
    line.concreteKind = column.concreteKind;
    line.concreteVolume = -RoundToHundredths(gathered);
    SetName(line, others);
  }
}

// ---- members that pass through

int SideWhere(const Outline& member, Box column) {  // it leaves the column; -1: it does not end there
  const bool startInside = Holds(column, member.axis.a);
  if (!startInside && !Holds(column, member.axis.b)) return -1;
  return SideOf(LeavesAt(CentreLine(member), !startInside, column).face);
}

Mm OpeningsAtColumn(const PlacedWall& wall, bool atEnd) {
  std::int64_t height = 0;
  for (int i = 0; i < OpeningsOf(*wall.record); ++i) {
    const Opening opening = OpeningOf(*wall.record, i);
    if (opening.width != 0 && (atEnd ? opening.position + opening.width >= wall.length - 5 : opening.position == 0))
      height += opening.height;
  }
  return WithinReach(height);
}

}  // namespace

ColumnBuildout BuildoutOf(const PlacedColumn& column, const ColumnHeights& heights, const ColumnPlace& place) {
  const ColumnPlacementRecord& record = *column.record;
  const ColumnSectionRecord& section = *column.section;
  const ColumnSupport support = BuiltOutSupportOf(heights.foot);
  ColumnBuildout buildout;
  buildout.round = section.shape == ColumnShape::Circle;
  buildout.hooped = section.shape != ColumnShape::Hexagon && section.shape != ColumnShape::Trapezoid;
  for (int i = 0; i < 4; ++i) {
    const int face = FaceOf(i);
    buildout.side[i] = {std::max(WithinReach(record.buildoutThickness[buildout.round ? 0 : i]), 0),
                        {record.face[(face + 3) % 4].secondFormwork, record.face[(face + 1) % 4].firstFormwork}};
  }
  if (buildout.round) buildout.side[0].formwork[0] = record.face[1].firstFormwork;

  buildout.sizeX = WithinReach(section.sizeX);
  buildout.sizeY = section.sizeY != 0 ? WithinReach(section.sizeY) : buildout.sizeX;
  if (record.rotation % 2 != 0) std::swap(buildout.sizeX, buildout.sizeY);
  if (buildout.round) buildout.sizeX = WithinReach(section.sizeX);
  buildout.height = column.stud && !column.inclined ? heights.clear : heights.height;
  buildout.concreteKind = record.concreteKind.value != 0 ? record.concreteKind.value : place.concreteKind;
  buildout.strength = place.strength;
  buildout.formwork = (record.buildoutFlags.flags & kWithoutFormwork) == 0;
  buildout.bars = (record.buildoutFlags.flags & kWithoutBars) == 0;

  buildout.onSupport = support.part != 0;
  buildout.footings = place.footings;
  const bool foundation = buildout.onSupport || place.foundationStorey;
  constexpr int kGeneral = 0, kJointSet = 4;
  const int set = foundation ? kJointSet : kGeneral;
  buildout.mainBar = section.mainBars[0][0].bars.Diameter();
  buildout.hoop = BuildoutHoopSize(section.hoops[set]);
  buildout.hoopPitch = section.hoopPitch[set].Millimetres();
  buildout.jointPitch = section.hoopPitch[kJointSet].Millimetres();
  buildout.anchoredBelow = (record.buildoutAnchorFlags & kAnchoredBelow) != 0;
  buildout.anchoredAbove = (record.buildoutAnchorFlags & kAnchoredAbove) != 0;
  buildout.closingHoop = foundation;
  if (column.inclined) {
    buildout.generalZone = buildout.height;
    buildout.onSupport = false;
  } else if (foundation) {
    buildout.jointZone = record.height != 0 ? ToMm(record.height) : heights.barZone;
  } else {
    buildout.generalZone = heights.clear;
    buildout.jointZone = heights.headBand;
  }
  return buildout;
}

HoopLengths ColumnHoopLength(const ColumnBuildout& column, const EstimationSpec& spec) {
  return HoopsOf(column, BuildoutAnchorageLength(spec, column.hoop, column.strength));
}

int HoopCount(const ColumnBuildout& column) {
  const int general = column.generalZone > 0 ? CountAtPitch(column.generalZone, column.hoopPitch, kBuildoutBars) : 0;
  return general + (column.jointZone > 0 ? CountAtPitch(column.jointZone, column.jointPitch, {0, column.closingHoop ? 1 : 0}) : 0);
}

BuildoutBar MainBarsOf(const ColumnBuildout& column, const EstimationSpec& spec, bool spliced) {
  constexpr Mm kShortBar = 6000;
  BuildoutBar bar{kAddedMain,          BuildoutMainBarSize(spec, BuildoutBars::Columns, column.mainBar), column.height, 0, 0, 0,
                  MainBarCount(column)};
  if (column.anchoredBelow || column.anchoredAbove) bar.anchorage1 = BuildoutAnchorageLength(spec, bar.diameter, column.strength);
  if (column.anchoredBelow && column.anchoredAbove) bar.anchorage2 = bar.anchorage1;
  const bool oneStretch = column.footings && column.onSupport && bar.length + bar.anchorage1 + bar.anchorage2 < kShortBar;
  if (!spliced || oneStretch) return bar;
  if (IsWelded(spec, WeldLimit::Columns, 0, bar.diameter)) {
    bar.weldsPerBar = 1;
  } else {
    bar.lap = BuildoutLapLength(spec, bar.diameter, column.strength);
  }
  return bar;
}

std::vector<PassingMember> MembersThroughBuildout(const PlacedColumn& column, const ColumnHeights& heights, const ColumnPlace& place,
                                                  const StoreyMembers& storey) {
  std::vector<PassingMember> members;
  const ColumnSupport support = BuiltOutSupportOf(heights.foot);
  const Mm toSupport = support.underside - support.part;  // depth at which it begins
  const auto add = [&](PassingMember::Kind kind, const Outline& outline, Mm width, Mm depth, std::string_view name) {
    const int side = SideWhere(outline, column.box);
    if (side >= 0) members.push_back({kind, side, width, std::max(depth, 0), std::string(name)});
  };
  for (const PlacedBeam& beam : storey.beams) {
    if (!MeetsColumn(beam.outline, column.box)) continue;
    Mm depth = beam.sizes.DepthInForce();
    if (place.footings && (support.part != 0 || support.underside != 0)) depth = std::min(depth, toSupport + beam.level);
    add(PassingMember::kBeam, beam.outline, beam.sizes.WidthInForce(), depth, beam.section->name.view());
  }
  for (const PlacedStrip& strip : storey.strips) {
    if (!place.footings || (strip.hasBase && !strip.hasStem)) continue;
    Mm depth = WithinReach(strip.section->stemHeight);
    if (strip.hasStem && !strip.hasBase) {
      const Mm below = std::min(strip.top, 0);
      depth = support.part != 0 ? toSupport + below : (heights.height != 0 ? heights.height : place.foundationDepth) - below;
    }
    add(PassingMember::kStrip, strip.stem, WithinReach(strip.section->stemWidth), depth, strip.section->name.view());
  }
  for (const PlacedWall& wall : storey.walls) {
    if (!wall.outline.straight || wall.record->dummy) continue;
    const Mm height = wall.height - OpeningsAtColumn(wall, !Holds(column.box, wall.outline.axis.a));
    if (height >= 0) add(PassingMember::kWall, wall.outline, wall.thickness, height, wall.section->name.view());
  }
  return members;
}

void BuildColumnLines(const ColumnBuildout& column, std::span<const PassingMember> members, const EstimationSpec& spec,
                      BuildoutSheet& sheet) {
  if (column.height == 0) return;
  if (column.round) {
    AddRing(column, sheet);
  } else {
    AddSides(column, sheet);
  }
  Deduct(column, members, sheet);
  if (!column.bars) return;
  const bool spliced = !column.anchoredBelow || !column.anchoredAbove;
  if (column.mainBar != 0) AddBuildoutBar(sheet, MainBarsOf(column, spec, spliced), spec, WeldLimit::Columns);
  AddHoops(column, spec, sheet);
}

}  // namespace takeoff
