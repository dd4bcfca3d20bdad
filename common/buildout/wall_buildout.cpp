#include "common/buildout/wall_buildout.h"

#include <cmath>
#include <utility>

#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"

namespace takeoff {
namespace {

constexpr Mm kLeastForBars = 50, kUprightPitch = 200;
enum BarKinds { kUprightBar = 6, kLevelBar = 7 };

bool HasBars(const WallBuildout::Side& side) { return side.thickness >= kLeastForBars; }
void StartLine(BuildoutSheet& sheet) { sheet.concreteLines = sheet.barLines = std::max(sheet.concreteLines, sheet.barLines); }

class Lines {
 public:
  Lines(const WallBuildout& wall, const EstimationSpec& spec, BuildoutSheet& sheet);
  void AddSide(const WallBuildout::Side& side);
  void AddBars(const WallBuildout::Side& side, Way way);
  void AddOpening(const WallBuildout::Gap& gap);

 private:
  int BarOf(Way way) const { return way == Way::Upright ? wall_.uprightBar : wall_.levelBar; }
  Mm PitchOf(Way way) const { return way == Way::Upright ? kUprightPitch : wall_.levelPitch; }
  Mm LapOf(Mm bar) const {
    constexpr Mm kLongestBar = 6000;
    return bar / kLongestBar * lap_;
  }
  void Deduct(const WallBuildout::Gap& gap, BuildoutLineRecord& line, Mm thickness) const;
  void DeductBars(const WallBuildout::Gap& gap, Way way, int faces);

  const WallBuildout& wall_;
  const EstimationSpec& spec_;
  BuildoutSheet& sheet_;
  Mm anchorage_, lap_;
};

Lines::Lines(const WallBuildout& wall, const EstimationSpec& spec, BuildoutSheet& sheet) : wall_(wall), spec_(spec), sheet_(sheet) {
  const int diameter = BuildoutMainBarSize(spec, BuildoutBars::Walls, wall.uprightBar);
  anchorage_ = static_cast<Mm>(AnchorageLengthForSymbol(spec, LengthSpec::kGeneral, diameter, wall.strength, 0, 0, 0));
  lap_ = static_cast<Mm>(EvaluateLengthSpec(spec, spec.wall.ordinary.lap, diameter, wall.strength, 0, 0, 0));
}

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

void Lines::AddBars(const WallBuildout::Side& side, Way way) {
  if (BarOf(way) == 0 || !HasBars(side)) return;
  const bool upright = way == Way::Upright;
  const Mm wallAlong = upright ? wall_.height : wall_.length, wallAcross = upright ? wall_.length : wall_.height;
  const Mm along = upright ? side.height : side.length, across = upright ? side.length : side.height;
  const bool bent = along != 0 && along != wallAlong;  // round the edges of the part
  BuildoutBar bar{upright ? kUprightBar : kLevelBar, BuildoutMainBarSize(spec_, BuildoutBars::Walls, BarOf(way))};
  bar.length = bent ? WithinReach(along + 2LL * side.thickness) : wallAlong;
  bar.bars = CountAtPitch(across != 0 ? across : wallAcross, PitchOf(way), kBuildoutBars);
  if (across != 0 || (upright ? wall_.top : wall_.start)) bar.anchorage1 = anchorage_;
  if (across != 0 || (upright ? wall_.bottom : wall_.end)) bar.anchorage2 = anchorage_;
  if (!upright || across == 0) bar.lap = LapOf(bar.length + bar.anchorage1 + bar.anchorage2);
  AddBuildoutBar(sheet_, bar, spec_, WeldLimit::Walls);
}

// ---- openings, where the whole wall is built out

void Lines::Deduct(const WallBuildout::Gap& gap, BuildoutLineRecord& line, Mm thickness) const {
  const bool sized = gap.parts.shape == OpeningShape::Rectangle;
  SetConcrete(line, sized ? gap.opening.width : 0, sized ? gap.opening.height : 0, sized ? thickness : 0, -1, wall_.concreteKind);
  if (!sized) line.concreteVolume = -std::floor(gap.parts.Area() * thickness * 0.1 + 1e-9) / 100;
}

void Lines::DeductBars(const WallBuildout::Gap& gap, Way way, int faces) {
  const int kind = way == Way::Upright ? kUprightBar : kLevelBar;
  if (BarOf(way) == 0) return;
  const bool round = gap.parts.shape == OpeningShape::Circle;
  std::int64_t whole = 0;  // millimetres of all bars
  for (const CutBars& cut : CutsOf(gap.parts, SquareSide(gap.parts))) {
    if (cut.way != way) continue;
    const int count = faces * CountAtPitch(round ? gap.opening.width : cut.across, PitchOf(way), {0, 0});
    if (round || gap.parts.shape == OpeningShape::Rectangle)
      return AddBuildoutBar(sheet_, {kind, BarOf(way), cut.length, 0, 0, LapOf(cut.length), count, 0, -1}, spec_, WeldLimit::Walls);
    whole += std::int64_t{count} * (cut.length + LapOf(cut.length));
  }
  if (whole <= 0) return;
  BuildoutLineRecord& line = sheet_.AddBarLine();
  line.barKind = kind;
  line.barSize = DiameterToSizeIndex(BuildoutMainBarSize(spec_, BuildoutBars::Walls, BarOf(way)));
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
  const int faces = (left.IsWhole() && HasBars(left)) + (right.IsWhole() && HasBars(right));
  if (wall_.bars && faces != 0) {
    DeductBars(gap, Way::Upright, faces);
    DeductBars(gap, Way::Level, faces);
  }
  StartLine(sheet_);
}

}  // namespace

WallBuildout BuildoutOf(const PlacedWall& wall, const WallPlace& place, const FittingTable& fittings, int registered) {
  const WallPlacementRecord& record = *wall.record;
  const WallFormwork formwork = WallFormwork::Of(record.formwork);
  const WallEdges edges = WallEdges::Of(record.edgeJointsAndForm);
  WallBuildout buildout;
  const std::array kinds{formwork.left, formwork.right};
  for (std::size_t i = 0; i < 2; ++i) {
    const auto& [width, height] = record.buildoutArea[i];
    buildout.side[i] = {WithinReach(record.buildoutThickness[i]), WithinReach(width), WithinReach(height), kinds[i]};
  }
  buildout.length = wall.length;
  buildout.height = wall.height;
  buildout.startFormwork = formwork.start;
  buildout.endFormwork = formwork.end;
  buildout.bottomFormwork = formwork.bottom;
  buildout.revealFormwork = record.revealFormwork;
  buildout.concreteKind = record.concreteKind.value != 0 ? int{record.concreteKind.value} : place.concreteKind;
  buildout.strength = place.strength;
  buildout.bars = (record.buildoutFlags.flags & 2) == 0;
  const WallSectionRecord& section = *wall.section;
  buildout.uprightBar = section.verticalBars[0] / 100;
  buildout.levelBar = section.horizontalBars[0] / 100;
  constexpr Mm kWidest = 1000;  // above it the number of the bars
  if (section.spacing[2] < kWidest) buildout.levelPitch = WithinReach(section.spacing[2]);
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

void BuildWallLines(const WallBuildout& wall, const EstimationSpec& spec, BuildoutSheet& sheet) {
  Lines lines(wall, spec, sheet);
  for (const auto& side : wall.side) {
    if (side.thickness != 0) lines.AddSide(side);
  }
  for (const Way way : {Way::Upright, Way::Level}) {
    for (const auto& side : wall.side) {
      if (wall.bars) lines.AddBars(side, way);
    }
  }
  StartLine(sheet);
  if (!wall.side[0].IsWhole() && !wall.side[1].IsWhole()) return;
  for (const auto& gap : wall.openings) lines.AddOpening(gap);
}

}  // namespace takeoff
