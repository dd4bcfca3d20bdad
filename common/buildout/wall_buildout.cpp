#include "common/buildout/wall_buildout.h"

#include <cmath>
#include <utility>

#include "common/buildout/buildout_bars.h"
#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"

namespace takeoff {
namespace {

int KindOf(Way way) { return way == Way::Upright ? kAddedUpright : kAddedLevel; }
int DiameterOf(const WallBuildout& wall, Way way, const EstimationSpec& spec) {  // 0: the wall has no such bars
  const int own = way == Way::Upright ? wall.uprightBar : wall.levelBar;
  return own != 0 ? BuildoutMainBarSize(spec, BuildoutBars::Walls, own) : 0;
}
Mm PitchOf(const WallBuildout& wall, Way way) {
  constexpr Mm kUprightPitch = 200;
  return way == Way::Upright ? kUprightPitch : wall.levelPitch;
}

void StartLine(BuildoutSheet& sheet) { sheet.concreteLines = sheet.barLines = std::max(sheet.concreteLines, sheet.barLines); }

class Lines {
 public:
  Lines(const WallBuildout& wall, const EstimationSpec& spec, BuildoutSheet& sheet) : wall_(wall), spec_(spec), sheet_(sheet) {}
  void AddSide(const WallBuildout::Side& side);
  void AddOpening(const WallBuildout::Gap& gap);

 private:
  void Deduct(const WallBuildout::Gap& gap, BuildoutLineRecord& line, Mm thickness) const;
  void DeductBars(const WallBuildout::Gap& gap, Way way, int faces);

  const WallBuildout& wall_;
  const EstimationSpec& spec_;
  BuildoutSheet& sheet_;
};

void Lines::AddSide(const WallBuildout::Side& side) {
  const auto& [thickness, length, height, formwork] = side;
  const bool part = length != 0 && height != 0;
  BuildoutLineRecord* line = &sheet_.AddConcreteLine();
  SetConcrete(*line, part ? length : wall_.length, part ? height : wall_.height, thickness, 1, wall_.concreteKind);
  const auto add = [&](Mm along, int places, int kind) {  // the first one stands beside the concrete
    if (kind == 0) return;
    SetFormwork(line ? *line : sheet_.AddConcreteLine(), side.thickness, along, places, kind);
    line = nullptr;
  };
  if (length != 0) return add(WithinReach(length + 2LL * height), 1, formwork);
  if (wall_.startFormwork == wall_.endFormwork) {
    add(wall_.height, 2, wall_.startFormwork);
  } else {
    add(wall_.height, 1, wall_.startFormwork);
    add(wall_.height, 1, wall_.endFormwork);
  }
  add(wall_.length, 1, wall_.bottomFormwork);
}

// ---- openings, where the whole wall is built out

void Lines::Deduct(const WallBuildout::Gap& gap, BuildoutLineRecord& line, Mm thickness) const {
  const bool sized = gap.parts.shape == OpeningShape::Rectangle;
  SetConcrete(line, sized ? gap.opening.width : 0, sized ? gap.opening.height : 0, sized ? thickness : 0, -1, wall_.concreteKind);
  if (!sized) line.concreteVolume = -std::floor(gap.parts.Area() * thickness * 0.1 + 1e-9) / 100;
}

void Lines::DeductBars(const WallBuildout::Gap& gap, Way way, int faces) {
  const int kind = KindOf(way), diameter = DiameterOf(wall_, way, spec_);
  if (diameter == 0) return;
  const WallBarLengths lengths = BarLengthsOf(wall_, spec_);
  const bool round = gap.parts.shape == OpeningShape::Circle;
  std::int64_t whole = 0;  // millimetres of all bars
  for (const CutBars& cut : CutsOf(gap.parts, SquareSide(gap.parts))) {
    if (cut.way != way) continue;
    const int count = faces * CountAtPitch(round ? gap.opening.width : cut.across, PitchOf(wall_, way), {0, 0});
    if (round || gap.parts.shape == OpeningShape::Rectangle)
      return AddBuildoutBar(sheet_, {kind, diameter, cut.length, 0, 0, lengths.LapsOf(cut.length), count, 0, -1}, spec_, WeldLimit::Walls);
    whole += std::int64_t{count} * (cut.length + lengths.LapsOf(cut.length));
  }
  if (whole <= 0) return;
  BuildoutLineRecord& line = sheet_.AddBarLine();
  line.barKind = kind;
  line.barSize = DiameterToSizeIndex(diameter);
  line.lengthPerBar = static_cast<double>(whole) / 1000;
  line.totalLength = -RoundHalfUp(static_cast<double>(whole) / 10) / 100.0;
  line.bars = 1;
  line.places = -1;
}

void Lines::AddOpening(const WallBuildout::Gap& gap) {
  const auto& [left, right] = wall_.side;
  const int reveal = wall_.revealFormwork;
  Mm concrete = right.IsWhole() ? right.thickness : 0, formwork = concrete;  // of the right side, as far as the left line leaves it
  if (left.IsWhole()) {
    BuildoutLineRecord& line = sheet_.AddConcreteLine();
    SetName(line, gap.name);
    Deduct(gap, line, left.thickness + std::exchange(concrete, 0));
    const Mm both = left.thickness + (left.formwork == right.formwork ? std::exchange(formwork, 0) : 0);
    if (reveal != 0) SetFormwork(line, both, gap.reveal, 1, reveal);
  }
  if (concrete != 0 || (formwork != 0 && reveal != 0)) {
    BuildoutLineRecord& line = sheet_.AddConcreteLine();
    if (!left.IsWhole()) SetName(line, gap.name);
    if (concrete != 0) Deduct(gap, line, concrete);
    if (reveal != 0) SetFormwork(line, formwork, gap.reveal, 1, reveal);
  }
  const int faces = (left.IsWhole() && left.HasBars()) + (right.IsWhole() && right.HasBars());
  if (wall_.bars && faces != 0) {
    DeductBars(gap, Way::Upright, faces);
    DeductBars(gap, Way::Level, faces);
  }
  StartLine(sheet_);
}

}  // namespace

WallBuildout BuildoutOf(const PlacedWall& wall, const WallPlace& place, const FittingTable& fittings, int registered) {
  const WallPlacementRecord& record = *wall.record;
  const auto [bottom, end, start, left, right] = FormworkOf(record, *wall.section).kind;
  const WallEdges edges = WallEdges::Of(record.edgeJointsAndForm);
  WallBuildout buildout;
  TakeSides(record, buildout);
  buildout.side[0].formwork = left;
  buildout.side[1].formwork = right;
  if (!wall.outline.straight) std::swap(buildout.side[0].formwork, buildout.side[1].formwork);  // a curved wall names its outer face first
  buildout.length = wall.length;
  buildout.height = wall.height;
  buildout.startFormwork = start;
  buildout.endFormwork = end;
  buildout.bottomFormwork = bottom;
  buildout.revealFormwork = IsBlockWall(*wall.section) ? 0 : +record.revealFormwork;
  buildout.concreteKind = record.concreteKind.value != 0 ? int{record.concreteKind.value} : place.concreteKind;
  buildout.strength = place.strength;
  buildout.bars = (record.buildoutFlags.flags & kWithoutBars) == 0;
  const WallSectionRecord& section = *wall.section;
  buildout.uprightBar = section.verticalBars[0].First();
  buildout.levelBar = section.horizontalBars[0].First();
  const WallSpacing &upright = section.spacing[0], &level = section.spacing[2];
  if (upright.IsNumber()) buildout.uprightCount = upright.Value();
  (level.IsNumber() ? buildout.levelCount : buildout.levelPitch) = level.Value();
  buildout.top = edges.top;
  buildout.bottom = edges.bottom;
  buildout.start = edges.start;
  buildout.end = edges.end;
  for (const Opening& opening : OpeningsOf(record, fittings, registered)) {
    const int fitting = RegisteredFitting(opening, registered);
    const OpeningParts parts = PartsOf(opening, fittings, registered);
    std::string name("-");
    name += fitting != 0 ? fittings.name[fitting - 1].view() : "ｶｲｺｳ";
    buildout.openings.push_back({name, opening, parts, RevealLength(opening, parts, wall.length, wall.height)});
  }
  return buildout;
}

void TakeSides(const WallPlacementRecord& wall, WallBuildout& buildout) {
  for (std::size_t i = 0; i < 2; ++i) {
    buildout.side[i].thickness = WithinReach(wall.buildoutThickness[i]);
    buildout.side[i].length = WithinReach(wall.buildoutArea[i].width);
    buildout.side[i].height = WithinReach(wall.buildoutArea[i].height);
  }
}

WallBarLengths BarLengthsOf(const WallBuildout& wall, const EstimationSpec& spec) {
  const int diameter = BuildoutMainBarSize(spec, BuildoutBars::Walls, wall.uprightBar);
  return {BuildoutAnchorageLength(spec, diameter, wall.strength),
          static_cast<Mm>(EvaluateLengthSpec(spec, spec.wall.ordinary.lap, {diameter, wall.strength}))};
}

BuildoutBar WallBarsOf(const WallBuildout& wall, const WallBuildout::Side& side, Way way, const EstimationSpec& spec) {
  const WallBarLengths lengths = BarLengthsOf(wall, spec);
  const bool upright = way == Way::Upright;
  const Mm wallAlong = upright ? wall.height : wall.length, wallAcross = upright ? wall.length : wall.height;
  const Mm along = upright ? side.height : side.length, across = upright ? side.length : side.height;
  const bool bent = along != 0 && along != wallAlong;  // round the edges of the part
  BuildoutBar bar{KindOf(way), DiameterOf(wall, way, spec)};
  bar.length = bent ? WithinReach(along + 2LL * side.thickness) : wallAlong;
  bar.bars = CountAtPitch(across != 0 ? across : wallAcross, PitchOf(wall, way), kBuildoutBars);
  if (across != 0 || (upright ? wall.top : wall.start)) bar.anchorage1 = lengths.anchorage;
  if (across != 0 || (upright ? wall.bottom : wall.end)) bar.anchorage2 = lengths.anchorage;
  if (!upright || across == 0) bar.lap = lengths.LapsOf(bar.length + bar.anchorage1 + bar.anchorage2);
  return bar;
}

void BuildWallLines(const WallBuildout& wall, const EstimationSpec& spec, BuildoutSheet& sheet) {
  Lines lines(wall, spec, sheet);
  for (const auto& side : wall.side) {
    if (side.thickness != 0) lines.AddSide(side);
  }
  for (const Way way : {Way::Upright, Way::Level}) {
    for (const auto& side : wall.side) {
      if (wall.bars && side.HasBars()) AddBuildoutBar(sheet, WallBarsOf(wall, side, way, spec), spec, WeldLimit::Walls);
    }
  }
  StartLine(sheet);
  if (!wall.side[0].IsWhole() && !wall.side[1].IsWhole()) return;
  for (const auto& gap : wall.openings) lines.AddOpening(gap);
}

}  // namespace takeoff
