#include "common/bars/bar_zones.h"
#include "takeoffcalc/engine/work_runs.h"
#include "takeoffcalc/foundation/strip_group.h"

namespace strip {
namespace {

using Section = ContinuousFootingSectionRecord;

// ---- bars across the footing

bool HasBarsAlong(const Section& section) {
  return section.barsAlong[0] != 0 || section.barsAlong[1] != 0 || section.secondBarsAlong[0] != 0 || section.secondBarsAlong[1] != 0;
}

// Where the base of another footing lies against a side, its bars along lie across this one
Mm LayingLength(const StripGroup& group, const Piece& piece) {
  const Box base = Along(piece, piece.tiers[kBaseTier].outline);
  std::vector<std::pair<Mm, Mm>> taken;
  for (const Piece& other : group.layer.pieces) {
    if (!AreSquare(piece, other) || !HasBarsAlong(other.Section())) continue;
    const Box box = Along(piece, other.tiers[kBaseTier].outline);
    const bool touches = box.low.y == base.low.y || box.low.y == base.high.y || box.high.y == base.low.y || box.high.y == base.high.y;
    const Mm from = std::max(base.low.x, box.low.x), to = std::min(base.high.x, box.high.x);
    if (touches && to - from >= kLeastJoint) taken.emplace_back(from, to);
  }
  std::sort(taken.begin(), taken.end());
  Mm length = group.baseLength, upTo = base.low.x;
  for (const auto& [from, to] : taken) {
    length -= std::max(to - std::max(from, upTo), 0);
    upTo = std::max(upTo, to);
  }
  return length;
}

BarPart Row(int members, Mm length, int bars, int name, int position) {
  BarPart row;
  row.members = members;
  row.length = length;
  row.perMember = bars;
  row.nameCode = name;
  row.positionCode = position;
  return row;
}

void AddBent(TakeoffEngineState& e, const FootingBarEnd& word, int diameter, int ends, Mm rise, BarPart row) {
  const BarEnd end = EndOf(e, word, diameter);
  row.end1 = ends * end.hook;
  row.end2 = ends * (RoundToTens(end.length) + rise);
  AddBaseBar(e, diameter, row);
}

struct Transverse {
  DiameterPair diameters;
  const FootingBarEnd& end;
  Mm pitch, length;
  int name, position;
};

void AddTransverse(TakeoffEngineState& e, WorkRuns<Mm>& lengths, const Transverse& bars) {
  const auto [thinner, thicker] = std::minmax({bars.diameters.First(), bars.diameters.Second()});
  lengths.ForEachRun([&](Mm along, int members) {
    const int count = CountAtPitch(along, bars.pitch, kHoops);
    const BarTurn turn = thinner == 0 ? BarTurn{count, 0} : LaidInTurn(count, OddBar::First);
    AddBent(e, bars.end, thicker, 2, 0, Row(members, bars.length, turn.first, bars.name, bars.position));
    AddBent(e, bars.end, thinner, 2, 0, Row(members, bars.length, turn.second, bars.name, bars.position));
  });
}

void AddBarsAcross(TakeoffEngineState& e, const StripGroup& group) {
  const Section& section = group.Section();
  if (section.transverseBars == 0 && section.haunchBars == 0) return;
  WorkRuns<Mm> lengths;
  for (const Piece* piece : group.pieces) lengths.Add(LayingLength(group, *piece));
  AddTransverse(e, lengths,
                {section.transverseBars, section.transverseExtension, section.transversePitch, group.baseWidth, kBaseBar, kUprightMain});

  const Mm slope = group.Slope(), base = group.baseHeight;
  const Mm length = WithinReach(group.haunchHeight > 0 ? group.stemWidth + 2LL * base + 2LL * slope : 2LL * base + group.baseWidth);
  const std::size_t rows = e.rows.bars.size();
  AddTransverse(e, lengths, {section.haunchBars, section.haunchExtension, section.haunchPitch, length, kSkirtBar, kSkirtShape});
  if (group.haunchHeight <= 0 || e.rows.bars.size() == rows) return;
  FormulaText text(length * 0.001);
  text.Text("(").Metres(slope).Text("+").Metres(base).Text(")").Times().Text("2+").Metres(group.stemWidth);
  AddSlant(text.Text("  ! "), slope, group.haunchHeight, group.SlopeRun()).Flush(e, Column::Bars);
}

// ---- bars along it, which reach into the footings at its ends

void AddBarsAlong(TakeoffEngineState& e, const StripGroup& group) {
  const Section& section = group.Section();
  const Piece& piece = group.First();
  Mm length = group.baseLength;
  int hooked = 0;
  for (const std::size_t i : {0u, 1u}) {
    length += piece.Continues(i) ? piece.ends[i].baseWidth / 2 : piece.ends[i].baseWidth;
    hooked += !piece.Continues(i);
  }
  const auto add = [&](const CountedBars<I32>(&bars)[2], const FootingBarEnd& end, Mm rise, int name, int position) {
    for (const CountedBars<I32>& each : bars)
      AddBent(e, end, each.Diameter(), hooked, rise, Row(e.group.count, length, each.Count(), name, position));
  };
  add(section.barsAlong, section.barsAlongExtension, 0, kBaseBar, kLevelMain);
  add(section.secondBarsAlong, section.secondBarsAlongExtension, group.baseHeight, kSkirtBar,
      kThroughAnchored - piece.Continues(0) - 2 * piece.Continues(1));
}

}  // namespace

void AddBaseBars(TakeoffEngineState& e, const StripGroup& group) {
  if (!e.run.materials.bars) return;
  const Section& section = group.Section();
  const int members = e.group.count;
  AddBarsAcross(e, group);
  AddBarsAlong(e, group);

  const Mm diagonal = RoundToTens(SegmentLength({{}, {group.baseLength, group.baseWidth}}));
  AddBent(e, section.diagonalExtension, section.diagonalDiameter, 2, 0,
          Row(members, diagonal, section.diagonalCount, kDiagonalBar, kCrossedShape));

  constexpr Mm kLongest = 32767;  // a longer one is laid in two halves
  const Mm round = WithinReach(2LL * group.baseLength + 2LL * group.baseWidth);
  const int halves = round > kLongest ? 2 : 1;
  AddBaseBar(e, section.perimeterDiameter,
             Row(members, (round + halves - 1) / halves, WithinReach(std::int64_t{section.perimeterCount} * halves), kPerimeterBar,
                 kLongRingShape));

  const int uprights = CountAtPitch(group.baseLength, section.verticalPitch, kFootingUprights);
  AddBaseBar(e, section.verticalDiameter, Row(members, group.baseHeight + group.haunchHeight / 2, uprights, kTie, kSpacerShape));
}

}  // namespace strip
