#include "plan/walls/wall_record.h"

#include "plan/bodies/bodies.h"

namespace plan {

using namespace takeoff;

namespace {

using Record = WallEditRecord;
using Bars = Record::Bars;

std::uint16_t Half(int value) { return static_cast<std::uint16_t>(value); }

void StorePair(Bars first, Bars second, U16 (&halves)[2]) {  // the first place is never left empty
  halves[0] = Half(first.count != 0 ? first.Word() : second.Word());
  halves[1] = Half(first.count != 0 ? second.Word() : 0);
}

// What a diagonal wall reaches past its axis lies in a crossing wall: it is stored without that, and edited with it.
Mm Overhangs(const Record& record) { return -std::min(record.outline[2], 0) - std::min(record.outline[3], 0); }

void LoadBars(const Wall& wall, Record& record) {
  record.endVertical = {Bars::Of(wall.endVerticalBars[0]), Bars::Of(wall.endVerticalBars[1])};
  record.endHorizontal = Bars::Of(wall.endHorizontalBars);
  record.throughHorizontal = Bars::Of(wall.throughHorizontalBars);
  record.throughVertical = Bars::Of(wall.throughVerticalBars.value);
  record.choices.junctions = JunctionsOf(wall.crossing);
  for (std::size_t row = 0; row < 3; ++row) {
    const auto& dowel = row < 2 ? wall.dowel[row] : wall.thirdDowel;
    record.choices.dowels[row] = {dowel.diameter, dowel.spacing, static_cast<std::int16_t>(dowel.length),
                                  static_cast<std::int16_t>(dowel.mode)};
  }
  record.choices.endBarPlaces = wall.endBarPlaces;
  record.choices.sideBarOption = wall.sideBarOption == kSideBarsNotSet ? kBentOnce : int{wall.sideBarOption};
  record.choices.verticalLap = wall.verticalLapOption;
  record.extraLength = ExtraLengthsOf(wall);
}

WallFormwork FormworkByEnds(const Record& wall) {
  const auto free = [](bool anchored, bool slit) { return anchored || slit ? 0 : kPlainFormwork; };
  const int side = FaceFormwork(wall), bottom = wall.edges.form == WallForm::Hanging ? kPlainFormwork : 0;
  const WallSlits& slits = wall.choices.slits;
  return {std::array{bottom, free(wall.edges.end, slits.end), free(wall.edges.start, slits.start), side, side}};
}

void StoreBars(const Record& record, Wall& wall) {
  StorePair(record.endVertical[0], record.endVertical[1], wall.endVerticalBars);
  wall.endBarPlaces = wall.endVerticalBars[0] != 0 ? record.choices.endBarPlaces : 0;
  wall.endHorizontalBars = record.endHorizontal.Word();
  wall.throughHorizontalBars = record.throughHorizontal.Word();
  wall.throughVerticalBars.value = Half(record.throughVertical.Word());
  for (std::size_t shape = 0; shape < 3; ++shape) {
    const auto& [first, second, single] = record.choices.junctions[shape];
    StorePair(first, second, wall.crossing.doubled[shape]);
    wall.crossing.single[shape] = single.count == 0 ? 0 : single.Word();
  }
  for (std::size_t row = 0; row < 3; ++row) {
    const Record::Dowels& dowels = record.choices.dowels[row];
    auto& dowel = row < 2 ? wall.dowel[row] : wall.thirdDowel;
    dowel.diameter = Half(dowels.diameter);
    dowel.mode = Half(dowels.mode);
    dowel.spacing = Half(dowels.spacing);
    dowel.length = Half(dowels.length);
  }
  wall.sideBarOption = record.choices.sideBarOption;
  wall.verticalLapOption = record.choices.verticalLap;
  SetExtraLengths(wall, record.extraLength);
}

}  // namespace

WallFormwork UsualFormwork(const LineSection& line, const LineSection::Panel& panel, const Record& wall) {
  const int side = FaceFormwork(wall), bottom = wall.edges.form == WallForm::Hanging ? kPlainFormwork : 0;
  const int start = line.IsFreeBefore(panel) ? kPlainFormwork : 0, end = line.IsFreeAfter(panel) ? kPlainFormwork : 0;
  return {std::array{bottom, end, start, side, side}};
}

void TakeEnds(bool startFree, bool endFree, Record& wall) {
  const auto take = [&](bool free, bool& anchored, int& formwork, bool& slit) {
    const bool wasFree = formwork != 0;
    if (free == wasFree) return;
    if (free) slit = false;
    anchored = !free;
    formwork = free ? kPlainFormwork : 0;
  };
  take(startFree, wall.edges.start, wall.formwork[WallFace::Start], wall.choices.slits.start);
  take(endFree, wall.edges.end, wall.formwork[WallFace::End], wall.choices.slits.end);
  if (!wall.edges.IsPartHigh()) wall.edges.form = FormByEnds({.start = !startFree, .end = !endFree});
}

UprightLap UsualLap(Mm lowWall, const Record& wall) {
  const bool high = wall.edges.form == WallForm::Standing ? lowWall != 0 && wall.height >= lowWall : wall.edges.form != WallForm::Hanging;
  return high && !wall.choices.slits.bottom ? kWithLap : kWithoutLap;
}

void ClearWallEdit(Record& record) {
  const Record::Choices kept = record.choices;
  record = {};
  record.choices = kept;
}

void TakeSection(Record& record, int number, const WallSectionRecord& section) {
  record.section = number;
  record.block = IsBlockWall(section);
  record.lintelOverhang = record.block ? section.lintelBearing - section.jambWidth : 0;
  record.lintelDepth = record.block ? Mm{section.lintelHeight} : 0;
  record.jambWidth = record.block ? Mm{section.jambWidth} : 0;
}

void TakeArc(Record& record, const ArcData& arc, Mm rise) {
  record.arc = {ToUnits(arc.centre.x), ToUnits(arc.centre.y), arc.startAngle, arc.endAngle, ToUnits(arc.radius), ToUnits(rise)};
  record.length = arc.length;
}

bool IsStorable(const ArcData& arc) {
  return std::ranges::all_of(std::array{arc.radius, arc.centre.x, arc.centre.y},
                             [](Mm length) { return std::abs(ToUnits(length)) <= 0x7FFF; });
}

Record::JunctionBars JunctionsOf(const CrossingBars& stored) {
  Record::JunctionBars bars;
  for (std::size_t shape = 0; shape < bars.size(); ++shape) {
    bars[shape] = {Bars::Of(stored.doubled[shape][0]), Bars::Of(stored.doubled[shape][1]), Bars::Of(stored.single[shape])};
    if (bars[shape][0].count == 0) std::swap(bars[shape][0], bars[shape][1]);
  }
  return bars;
}

bool StandsOn(const WallTable& walls, const Wall& wall, Segment line) {
  const Outline body = OutlineOf(wall);
  line = OrderSegmentEnds(line);
  if (!body.Exists() || ClassifySegment(OrderSegmentEnds(body.axis)) != ClassifySegment(line)) return false;
  const AxisFrame frame(line);
  const Segment reach = ToFrame(frame, line), centre = OrderSegmentEnds(ToFrame(frame, CentreLine(body)));
  const Mm thickness = body.body.Depth();
  if (2 * std::max(std::abs(centre.a.y - reach.a.y), std::abs(centre.b.y - reach.a.y)) >= thickness) return false;

  const Mm from = std::max(centre.a.x, reach.a.x), to = std::min(centre.b.x, reach.b.x);
  if (!IsOnlyOverhang(to - from, std::min(centre.b.x - centre.a.x, reach.b.x - reach.a.x))) return true;
  const auto crossesThere = [&](const Wall& other) {
    const LineCrossing crossing = LineCrossesOutline(OutlineOf(other).quad, line, kJointMargin);
    const Segment within = OrderSegmentEnds(ToFrame(frame, crossing.chord));
    return crossing.kind == Crossing::AcrossFace && within.a.x - kLeastJoint <= from && to <= within.b.x + kLeastJoint;
  };
  return to - from > thickness && std::ranges::none_of(walls.Used(), crossesThere);  // less may be left of a corner that is gone
}

bool LoadWallEdit(const StoreyTables& storey, int number, Record& record) {
  if (number < 1 || number > storey.walls.used) return false;
  const Wall& wall = storey.walls[number - 1];
  const WallSectionRecord* section = storey.sections.Of(wall);
  ClearWallEdit(record);
  record.section = wall.section;
  if (!section || section->name.view().empty()) return false;
  TakeSection(record, wall.section, *section);
  std::ranges::transform(wall.outline, record.outline.begin(), [](int units) { return ToMm(units); });
  record.axis = LineOf(wall.axis);
  record.length = ToMm(wall.length);
  record.height = ToMm(wall.height);
  record.topLevel = ToMm(wall.topLevel);
  record.shape = wall.shape;
  record.dummy = wall.dummy;
  if (record.shape == MemberShape::Arc) record.arc = ArcOf(wall);
  if (record.shape != MemberShape::Arc && IsOblique(ClassifySegment(record.axis))) record.length += Overhangs(record);
  record.formwork = WallFormwork::Of(wall.formwork);
  record.edges = WallEdges::Of(wall.edgeJointsAndForm);
  record.fixed = WallFixed::Of(wall.fixedFlags);
  for (int n = 0; n < OpeningsOf(wall); ++n) {
    record.opening[static_cast<std::size_t>(n)] = {OpeningAt(wall, n),
                                                   {wall.supplement.openingExtra[0][n], wall.supplement.openingExtra[1][n]}};
  }
  LoadBars(wall, record);
  Record::Choices& choices = record.choices;
  choices.concreteKind = wall.concreteKind.value;
  choices.revealFormwork = wall.revealFormwork;
  choices.slits = WallSlits::Of(wall.slit);
  choices.sealing = wall.sealing;
  choices.slitAdjustHorizontal = wall.slitAdjustHorizontal;
  choices.slitAdjustVertical = wall.slitAdjustVertical;
  if (record.block && wall.formwork == 0) record.formwork = FormworkByEnds(record);  // once block walls kept none
  return true;
}

void StoreWallEdit(PlanState& state, const Record& record, int number) {
  if (number < 1 || number > state.now.walls.Capacity()) return;
  Wall& wall = state.now.walls[number - 1];
  const bool arc = record.shape == MemberShape::Arc, oblique = IsOblique(state.section.orientation);
  const bool upright = state.section.orientation == LineClass::Vertical;

  state.modified = true;
  wall.section = record.section;
  Store(wall.axis, record.axis);
  wall.axisLength = ToUnits(RoundHalfUp(SegmentLength(record.axis)));
  std::array<Mm, 4> outline = record.outline;
  Mm length = record.length;
  if (!arc && oblique) length = std::max(length - Overhangs(record), 0);
  if (!arc) outline[!oblique && !upright ? 2 : 3] += oblique ? record.endShortening : -record.endShortening;
  std::transform(outline.begin(), outline.end(), wall.outline, ToUnits);
  wall.length = ToUnits(length);
  wall.height = ToUnits(record.height);
  const bool levelFromTop = !record.fixed.level || record.edges.form == WallForm::Standing;
  wall.topLevel = ToUnits(levelFromTop ? record.frameTop - state.section.upperFloorLevel : record.topLevel);
  wall.shape = record.shape;
  wall.dummy = record.dummy;
  wall.formwork = record.formwork.Word();
  wall.edgeJointsAndForm = record.edges.Word();
  wall.fixedFlags = record.fixed.Word();

  for (int n = 0; n < kWallOpenings; ++n) {
    const Record::Opening& opening = record.opening[static_cast<std::size_t>(n)];
    SetOpening(wall, n, opening);
    wall.supplement.openingExtra[0][n] = opening.supplement[0];
    wall.supplement.openingExtra[1][n] = opening.supplement[1];
  }
  if (arc) SetArc(wall, record.arc);

  StoreBars(record, wall);
  state.crossingBars = wall.crossing;  // new walls take them
  const Record::Choices& choices = record.choices;
  wall.concreteKind.value = Half(choices.concreteKind);
  wall.revealFormwork = choices.revealFormwork;
  wall.slit = Half(choices.slits.Word());
  wall.sealing = Half(choices.sealing);
  wall.slitAdjustHorizontal = static_cast<std::int16_t>(choices.slitAdjustHorizontal);
  wall.slitAdjustVertical = static_cast<std::int16_t>(choices.slitAdjustVertical);
}

}  // namespace plan
