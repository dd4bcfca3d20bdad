#include "plan/engine/wall_record.h"

#include "plan/engine/cad_sub.h"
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

void ClearWallEdit(Record& record) {
  const Record kept = record;
  record = {};
  record.concreteKind = kept.concreteKind;
  record.endBarPlaces = kept.endBarPlaces;
  record.sideBarOption = kept.sideBarOption;
  for (int word = 157; word < 187; ++word) record[word] = kept[word];  // junction bars and dowels
  for (int word = 191; word < 200; ++word) record[word] = kept[word];  // reveals, laps, slits
}

bool LoadWallEdit(const StoreyTables& storey, int number, Record& record) {
  if (number < 1 || number > storey.walls.used) return false;
  const Wall& wall = storey.walls[number - 1];
  const WallSectionRecord* section = storey.sections.Of(wall);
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

}  // namespace plan
