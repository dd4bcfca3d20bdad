// Walls between their record and the words in which they are edited, and into the panels of a line
#include "plan/engine/cad_sub.h"
#include "plan/engine/line_section.h"
#include "plan/model/openings.h"

namespace plan {
namespace {

using Record = WallEditRecord;

void Split(int bars, Record::Word& count, Record::Word& diameter) {
  count = bars / 100;
  diameter = bars % 100;
}

struct BarPair {  // two sets in the halves of a word; the first place is never left empty
  int first, second;
};
BarPair Pack(int count1, int diameter1, int count2, int diameter2) {
  const int first = count1 * 100 + diameter1, second = count2 * 100 + diameter2;
  return count1 != 0 ? BarPair{first, second} : BarPair{second, 0};
}

std::uint16_t Half(int value) { return static_cast<std::uint16_t>(value); }

template <std::size_t N>
void ToMillimetres(const I32 (&from)[N], Record::Word (&to)[N]) {
  std::transform(from, from + N, to, [](int units) { return ToMm(units); });
}
template <std::size_t N>
void ToRecord(const Record::Word (&from)[N], I32 (&to)[N]) {
  std::transform(from, from + N, to, ToUnits);
}

void LoadBars(const Wall& wall, Record& record) {
  for (int set = 0; set < 2; ++set) Split(wall.endVerticalBars[set], record.endVerticalCount[set], record.endVerticalDiameter[set]);
  Split(wall.endHorizontalBars, record.endHorizontalCount, record.endHorizontalDiameter);
  Split(wall.throughHorizontalBars, record.throughHorizontalCount, record.throughHorizontalDiameter);
  Split(wall.throughVerticalBars.value, record.throughVerticalCount, record.throughVerticalDiameter);
  for (int shape = 0; shape < 3; ++shape) {
    const int bars[]{wall.junctionBarsDouble[shape][0], wall.junctionBarsDouble[shape][1], wall.junctionBarsSingle[shape]};
    for (int row = 0; row < 3; ++row) Split(bars[row], record.junctionCount[shape][row], record.junctionDiameter[shape][row]);
  }
  for (int row = 0; row < 3; ++row) {
    const auto& dowel = row < 2 ? wall.dowel[row] : wall.thirdDowel;
    record.dowelDiameter[row] = dowel.diameter;
    record.dowelMode[row] = static_cast<std::int16_t>(dowel.mode);
    record.dowelSpacing[row] = dowel.spacing;
    record.dowelLength[row] = static_cast<std::int16_t>(dowel.length);
  }
}

void StoreBars(const Record& record, Wall& wall) {
  const BarPair ends =
      Pack(record.endVerticalCount[0], record.endVerticalDiameter[0], record.endVerticalCount[1], record.endVerticalDiameter[1]);
  wall.endVerticalBars[0] = Half(ends.first);
  wall.endVerticalBars[1] = Half(ends.second);
  wall.endBarPlaces = ends.first != 0 ? record.endBarPlaces : 0;
  wall.endHorizontalBars = record.endHorizontalCount * 100 + record.endHorizontalDiameter;
  wall.throughHorizontalBars = record.throughHorizontalCount * 100 + record.throughHorizontalDiameter;
  wall.throughVerticalBars.value = Half(record.throughVerticalCount * 100 + record.throughVerticalDiameter);
  for (int shape = 0; shape < 3; ++shape) {
    const auto& count = record.junctionCount[shape];
    const auto& diameter = record.junctionDiameter[shape];
    const BarPair rows = Pack(count[0], diameter[0], count[1], diameter[1]);
    wall.junctionBarsDouble[shape][0] = Half(rows.first);
    wall.junctionBarsDouble[shape][1] = Half(rows.second);
    wall.junctionBarsSingle[shape] = count[2] == 0 ? 0 : count[2] * 100 + diameter[2];
  }
  for (int row = 0; row < 3; ++row) {
    auto& dowel = row < 2 ? wall.dowel[row] : wall.thirdDowel;
    dowel.diameter = Half(record.dowelDiameter[row]);
    dowel.mode = Half(record.dowelMode[row]);
    dowel.spacing = Half(record.dowelSpacing[row]);
    dowel.length = Half(record.dowelLength[row]);
  }
}

bool IsBlock(const WallSectionRecord& section) { return section.typeCode / 10 == 1; }

}  // namespace

bool Cad_Sub::BuildLineSection(Segment line, int direction, Mm arcLength) {
  state_.section.direction = direction;
  return plan::BuildLineSection(state_, line, arcLength);
}

bool Cad_Sub::EvaluateLineSection(Segment line, int direction, Mm arcLength) {
  state_.section.direction = direction;
  return plan::BuildLineSection(state_, line, arcLength, {0, true, true});
}

void Cad_Sub::ClearWallEdit(Record& record) {
  const Record kept = record;
  record = {};
  record.concreteKind = kept.concreteKind;
  record.endBarPlaces = kept.endBarPlaces;
  record.sideBarOption = kept.sideBarOption;
  for (int word = 157; word < 187; ++word) record[word] = kept[word];  // junction bars and dowels
  for (int word = 191; word < 200; ++word) record[word] = kept[word];  // reveals, laps, slits
}

bool Cad_Sub::LoadWallEdit(int number, Record& record) const {
  if (number < 1 || number > state_.now.walls.used) return false;
  const Wall& wall = state_.now.walls[number - 1];
  const WallSectionRecord* section = state_.now.sections.Of(wall);
  ClearWallEdit(record);
  record.section = wall.section;
  if (!section || section->name.view().empty()) return false;
  if (IsBlock(*section)) {
    record.block = 1;
    record.lintelOverhang = section->lintelBearing - section->jambWidth;
    record.lintelDepth = section->lintelHeight;
    record.jambWidth = section->jambWidth;
  }
  ToMillimetres(wall.outline, record.outline);
  ToMillimetres(wall.axis, record.axis);
  record.length = ToMm(wall.length);
  record.height = ToMm(wall.height);
  record.topLevel = ToMm(wall.topLevel);
  record.shape = wall.shapeAndDummy / 256;
  record.dummy = wall.shapeAndDummy % 256;
  for (int face = 0; face < 5; ++face) record.formwork[face] = wall.formwork >> (16 - 4 * face) & 15;

  const int flags = GetOpening(wall, kOpeningValues, 2);
  for (int n = 0; n < 10; ++n) {
    for (int value = 0; value < kOpeningValues; ++value) record.opening[value][n] = GetOpening(wall, value, n);
    record.opening[kOpeningValues][n] = flags >> n & 1;
    for (int more = 0; more < 2; ++more) record.openingExtra[more][n] = wall.supplement.openingExtra[more][n];
  }
  for (int i = 0; i < 2; ++i) record.extraLength[i] = GetOpening(wall, kOpeningValues, i);
  for (int edge = 0; edge < 4; ++edge) record.joint[edge] = wall.edgeJointsAndForm >> (12 - 3 * edge) & 7;
  record.wallForm = wall.edgeJointsAndForm & 7;

  LoadBars(wall, record);
  record.endBarPlaces = wall.endBarPlaces;
  record.sideBarOption = wall.sideBarOption == 0 ? 3 : wall.sideBarOption;
  record.lengthFixed = wall.fixedFlags & 1;
  record.heightFixed = wall.fixedFlags >> 1 & 1;
  record.levelFixed = wall.fixedFlags >> 2 & 1;
  record.concreteKind = wall.concreteKind.value;
  record.revealFormwork = wall.revealFormwork;
  record.verticalLap = wall.verticalLapOption;
  record.slitClass = wall.slit / 10;
  record.slitLeft = wall.slit % 10 >> 2 & 1;
  record.slitRight = wall.slit % 10 >> 1 & 1;
  record.slitBottom = wall.slit % 10 & 1;
  record.sealing = wall.sealing;
  record.slitAdjust[0] = wall.slitAdjustHorizontal;
  record.slitAdjust[1] = wall.slitAdjustVertical;
  return true;
}

void Cad_Sub::StoreWallEdit(const Record& record, int number) {
  if (number < 1 || number > state_.now.walls.Capacity()) return;
  Wall& wall = state_.now.walls[number - 1];
  const WallSectionRecord* section = Registered(state_.now.sections.walls, record.section);
  const bool arc = record.shape == kArc, oblique = IsOblique(state_.section.orientation);
  const bool upright = state_.section.orientation == LineClass::Vertical;

  wall.section = record.section;
  ToRecord(record.axis, wall.axis);
  Record::Word outline[4];
  std::copy(record.outline, record.outline + 4, outline);
  Mm length = record.length;
  if (!arc && oblique) length += std::min(outline[2], 0) + std::min(outline[3], 0);
  if (!arc) outline[!oblique && !upright ? 2 : 3] += oblique ? record.endShortening : -record.endShortening;
  ToRecord(outline, wall.outline);
  wall.length = ToUnits(length);
  wall.height = ToUnits(record.height);
  const bool levelFromTop = record.levelFixed == 0 || record.wallForm == Record::Standing;
  wall.topLevel = ToUnits(levelFromTop ? record.frameTop - state_.section.upperFloorLevel : record.topLevel);
  wall.shapeAndDummy = record.shape * 256 + record.dummy;
  int formwork = 0;
  for (const int face : record.formwork) formwork = formwork << 4 | face;
  wall.formwork = section && IsBlock(*section) ? 0 : formwork;

  int flags = 0;
  for (int n = 0; n < 10; ++n) {
    for (int value = 0; value < kOpeningValues; ++value) SetOpening(wall, value, n, record.opening[value][n]);
    flags |= (record.opening[kOpeningValues][n] != 0) << n;
    for (int more = 0; more < 2; ++more) wall.supplement.openingExtra[more][n] = record.openingExtra[more][n];
  }
  for (int i = 0; i < 2; ++i) SetOpening(wall, kOpeningValues, i, record.extraLength[i]);
  SetOpening(wall, kOpeningValues, 2, flags);
  int joints = 0;
  for (const int joint : record.joint) joints = joints << 3 | joint;
  wall.edgeJointsAndForm = joints << 3 | record.wallForm;

  StoreBars(record, wall);
  for (int shape = 0; shape < 3; ++shape) {  // new walls take them
    state_.placement.junctionBars[shape] = wall.junctionBarsDouble[shape][1] << 16 | wall.junctionBarsDouble[shape][0];
    state_.placement.junctionBars[3 + shape] = wall.junctionBarsSingle[shape];
  }
  wall.sideBarOption = record.sideBarOption;
  const Segment axis{{record.axis[0], record.axis[1]}, {record.axis[2], record.axis[3]}};
  wall.axisLength = ToUnits(RoundHalfUp(SegmentLength(axis)));
  wall.fixedFlags = (record.lengthFixed != 0) + 2 * (record.heightFixed != 0) + 4 * (record.levelFixed != 0);
  wall.concreteKind.value = Half(record.concreteKind);
  wall.revealFormwork = record.revealFormwork;
  wall.verticalLapOption = record.verticalLap;
  wall.slit = Half(record.slitClass * 10 + 4 * (record.slitLeft != 0) + 2 * (record.slitRight != 0) + (record.slitBottom != 0));
  wall.sealing = Half(record.sealing);
  wall.slitAdjustHorizontal = static_cast<std::int16_t>(record.slitAdjust[0]);
  wall.slitAdjustVertical = static_cast<std::int16_t>(record.slitAdjust[1]);
}

bool Cad_Sub::PreparePanelWall(std::size_t panel, Record& record) {
  LineSection& section = state_.section;
  WallTable& walls = state_.now.walls;
  if (panel >= section.panels.size()) return false;
  const LineSection::Panel& row = section.panels[panel];
  LineSection::Break& end = section.breaks[row.end];
  section.currentWall = end.code == LineSection::Free ? 0 : end.member;
  if (end.code != LineSection::Free && end.code != LineSection::WallAlong) return false;

  const int current = section.currentWall;
  const bool there = current >= 1 && current <= walls.used && state_.now.sections.Of(walls[current - 1]);
  if (!there && walls.used >= walls.Capacity()) {
    host_.Message("「データオーバーです。\n\n  これ以上、壁をセットできません。」", "警 告！");
    return false;
  }
  section.newWall = !there;
  if (there) {
    LoadWallEdit(current, record);
    record.frameStart = section.StartOf(row.end);
    record.frameEnd = record.frameStart + record.length;
    record.frameTop = record.topLevel + section.upperFloorLevel;
    record.frameBottom = record.frameTop - record.height;
  } else {
    section.currentWall = walls.used + 1;
    end = {end.at, LineSection::Free, 0};
    InitNewPanelWall(panel, record);
  }
  return true;
}

void Cad_Sub::InitNewPanelWall(std::size_t panel, Record& record) const {
  const LineSection& section = state_.section;
  const LineSection::Panel& row = section.panels[panel];
  const Mm start = section.StartOf(row.end), end = section.breaks[row.end].at;
  const bool arc = section.shape == kArc;
  ClearWallEdit(record);
  Segment axis = section.line;
  if (!arc && section.orientation == LineClass::Horizontal) axis = {{start, axis.a.y}, {end, axis.a.y}};
  if (!arc && section.orientation == LineClass::Vertical) axis = {{axis.a.x, start}, {axis.a.x, end}};
  if (!arc && IsOblique(section.orientation)) axis = {};  // placed when the wall is stored
  const Mm words[]{axis.a.x, axis.a.y, axis.b.x, axis.b.y};
  std::copy(words, words + 4, record.axis);

  record.frameStart = start;
  record.frameBottom = row.bottom;
  record.frameEnd = end;
  record.frameTop = row.top;
  record.length = end - start;
  record.height = row.top - row.bottom;
  record.topLevel = row.top - section.upperFloorLevel;
  record.shape = section.shape;
  record.dummy = section.dummy;
  record.formwork[0] = record.formwork[1] = arc ? 3 : 1;
  std::fill(record.joint, record.joint + 4, 1);
  record.wallForm = Record::FillsPanel;
  const auto freeEnd = [&](Record::Edge edge, bool member) {
    if (member) return;
    record.joint[edge] = 0;
    record.formwork[edge] = 1;  // the end faces follow the two long faces
    record.wallForm = record.wallForm == Record::FillsPanel ? Record::OneFreeEnd : Record::BothEndsFree;
  };
  freeEnd(Record::Start, row.end > 0 && section.breaks[row.end - 1].code != LineSection::Free);
  freeEnd(Record::End, row.end + 1 < section.breaks.size() && section.breaks[row.end + 1].code != LineSection::Free);
}

void Cad_Sub::StorePanelWalls(int number, Record record) {
  const LineSection& section = state_.section;
  WallTable& walls = state_.now.walls;
  const Record kept = record;
  for (const LineSection::Panel& panel : section.panels) {
    const int end = static_cast<int>(panel.end);
    if (section.breaks[panel.end].code != LineSection::Free) continue;
    record = kept;
    record.frameStart = section.shape == kArc ? 0 : section.StartOf(panel.end);
    record.frameEnd = section.shape == kArc ? record.length : section.breaks[panel.end].at;

    const WallSectionRecord* wallSection = Registered(state_.now.sections.walls, record.section);
    record.frameBottom = panel.bottom;
    record.frameTop = panel.top;
    if (record.levelFixed != 0 && wallSection && wallSection->wallTypeStructure != 0) {
      record.frameBottom = section.floorLevel;
      record.frameTop = section.upperFloorLevel;
      if (record.wallForm != Record::Standing) record.topLevel = 0;
      if (record.frameTop > record.frameBottom && record.heightFixed == 0) record.height = record.frameTop - record.frameBottom;
    }
    if (record.verticalLap == 0) record.verticalLap = 1;
    if (record.wallForm == Record::Hanging) {
      record.frameBottom = record.frameTop - record.height;
      record.verticalLap = 0;
    }
    if (record.wallForm == Record::Standing) {
      record.frameTop = record.frameBottom + record.height;
      constexpr int kLowWallWithoutLap = 4242;
      if (state_.spec.RuleWord(kLowWallWithoutLap) >= record.height) record.verticalLap = 0;
    }
    if (number == 0) record.lengthFixed = record.heightFixed = 0;
    if (record.lengthFixed == 0) record.length = record.frameEnd - record.frameStart;
    if (record.heightFixed == 0) record.height = std::max(record.frameTop - record.frameBottom, 0);
    constexpr int kRecalculateSlits = 4306;
    if (state_.spec.RuleWord(kRecalculateSlits) != 0) {
      record.slitClass = state_.placement.slitClass >= 0 ? state_.placement.slitClass : HeightClass(record.height);
    }

    PanelWallEnds(record, end);
    const Segment axis{{record.axis[0], record.axis[1]}, {record.axis[2], record.axis[3]}};
    const Point extent = axis.b - axis.a;
    if (std::abs(extent.x) <= 10 && std::abs(extent.y) <= 10) continue;
    const int wall = number != 0 ? number : walls.used + 1;
    if (wall > walls.Capacity()) return;
    if (number == 0) Empty(walls[wall - 1]);
    walls.Count(wall - 1);
    StoreWallEdit(record, wall);
    TrimOpenings(wall, record.length, record.height);
    if (!IsOblique(ClassifySegment(axis))) {
      JoinWallAtBreak(end - 1, record);
      JoinWallAtBreak(end + 1, record);
    }
  }
}

void Cad_Sub::PanelWallEnds(Record& record, int endingBreak) const {
  const LineSection& section = state_.section;
  const AxisFrame frame(section.line);
  Segment axis{{record.axis[0], record.axis[1]}, {record.axis[2], record.axis[3]}};
  if (section.shape != kArc && state_.picked.count != 0) {
    const Segment before = axis;
    axis = OrderSegmentEnds({BreakEndPosition(endingBreak - 1, FromFrame(frame, {record.frameStart, section.offset}), before),
                             BreakEndPosition(endingBreak + 1, FromFrame(frame, {record.frameEnd, section.offset}), before)});
    if (state_.picked.count == 2) {  // onto the picked line where it is near
      const Segment picked = OrderSegmentEnds(state_.picked.FirstTwo());
      const auto take = [](Mm& at, Mm line) {
        if (std::abs(at - line) <= 35) at = line;
      };
      take(axis.a.x, picked.a.x);
      take(axis.a.y, picked.a.y);
      take(axis.b.x, picked.b.x);
      take(axis.b.y, picked.b.y);
    }
    const Mm words[]{axis.a.x, axis.a.y, axis.b.x, axis.b.y};
    std::copy(words, words + 4, record.axis);
  }

  const WallSectionRecord* wallSection = Registered(state_.now.sections.walls, record.section);
  const Mm thickness = wallSection ? Mm{wallSection->thickness} : 0, low = section.offset - thickness / 2, high = low + thickness;
  const Segment inFrame = ToFrame(frame, axis);
  const Mm horizontal[]{record.frameStart, low, record.frameEnd, high}, vertical[]{low, record.frameStart, high, record.frameEnd},
      diagonal[]{thickness / 2, 0, record.frameStart - inFrame.a.x, inFrame.b.x - record.frameEnd};
  const Mm* words = section.orientation == LineClass::Horizontal ? horizontal
                    : section.orientation == LineClass::Vertical ? vertical
                                                                 : diagonal;
  std::copy(words, words + 4, record.outline);
}

Point Cad_Sub::BreakEndPosition(int atBreak, Point end, Segment axis) const {
  const LineSection& section = state_.section;
  if (atBreak < 0 || atBreak >= static_cast<int>(section.breaks.size())) return end;
  const auto& [at, code, member] = section.breaks[static_cast<std::size_t>(atBreak)];
  const bool oblique = IsOblique(section.orientation);
  if (code == LineSection::WallAcross && oblique) {
    const Segment crossing = LineOf(state_.now.walls[member - 1].axis);
    Point meeting;
    return LineIntersection(crossing, axis, meeting) && NearLine(axis, meeting) ? meeting : end;
  }
  if (code != LineSection::Column) return end;

  const Column& column = state_.now.columns[member - 1];
  const Box box = BoxOf(column);
  if (oblique) {
    for (const Point picked : {state_.picked.at[0], state_.picked.at[1]}) {
      if (Holds(box, picked)) return picked;
    }
    Segment inside;
    if (LineThroughQuad(CornersOf(box), state_.picked.FirstTwo(), 0, inside) == Crossing::None) return box.Centre();
    return {(inside.a.x + inside.b.x) / 2, (inside.a.y + inside.b.y) / 2};
  }
  const Point reference{ToMm(column.referenceX), ToMm(column.referenceY)};
  if (section.orientation == LineClass::Horizontal && box.low.x <= reference.x && reference.x <= box.high.x) end.x = reference.x;
  if (section.orientation == LineClass::Vertical && box.low.y <= reference.y && reference.y <= box.high.y) end.y = reference.y;
  return end;
}

void Cad_Sub::JoinWallAtBreak(int atBreak, const Record& record) {
  const std::vector<LineSection::Break>& breaks = state_.section.breaks;
  if (atBreak < 0 || atBreak >= static_cast<int>(breaks.size())) return;
  const auto& [at, code, member] = breaks[static_cast<std::size_t>(atBreak)];
  if (code != LineSection::WallAcross) return;
  Wall& wall = state_.now.walls[member - 1];
  const LineClass cls = ClassifySegment(LineOf(wall.axis));
  if (IsOblique(cls)) return;
  const int along = cls == LineClass::Vertical ? 1 : 0;
  const Unit low = ToUnits(record.outline[along]), high = ToUnits(record.outline[along + 2]);
  constexpr int kAllFlags = 0x7FFF, kStartShift = 6, kEndShift = 3;
  const auto anchor = [&](int shift) { wall.edgeJointsAndForm = (wall.edgeJointsAndForm & kAllFlags & ~(7 << shift)) | 1 << shift; };
  if (low < wall.outline[along]) {
    wall.outline[along] = low;
    anchor(kStartShift);
  } else if (high > wall.outline[along + 2]) {
    wall.outline[along + 2] = high;
    anchor(kEndShift);
  } else {
    return;
  }
  wall.length = wall.outline[along + 2] - wall.outline[along];
}

void Cad_Sub::TrimOpenings(int number, Mm length, Mm height) {
  if (number < 1 || number > state_.now.walls.used) return;
  Wall& wall = state_.now.walls[number - 1];
  for (int n = 0; n < OpeningsOf(wall); ++n) {
    const int width = GetOpening(wall, kWidth, n), tall = GetOpening(wall, kHeight, n), x = GetOpening(wall, kOffsetX, n);
    const bool mirrored = GetOpening(wall, kFitting, n) < 0;  // its offset is that of the far edge
    if (width > length || tall > height) {
      for (int value = 0; value < kOpeningValues; ++value) SetOpening(wall, value, n, 0);
      wall.supplement.openingExtra[0][n] = wall.supplement.openingExtra[1][n] = 0;
      continue;
    }
    if ((mirrored ? x : x + width) > length) SetOpening(wall, kOffsetX, n, mirrored ? length : length - width);
    if (GetOpening(wall, kOffsetY, n) + tall > height) SetOpening(wall, kOffsetY, n, height - tall);
  }
}

int Cad_Sub::HeightClass(Mm height) {
  const int half = static_cast<int>(height * 0.01 + 4.9);
  return std::clamp((half - 15) / 5, 0, 7);
}

}  // namespace plan
