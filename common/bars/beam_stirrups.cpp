// Stirrups and ties stand in the zones of a beam: at its start, in the middle and at its end
#include <optional>

#include "common/bars/beam_bars.h"
#include "common/bars/stirrups.h"
#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"

namespace takeoff {
namespace {

constexpr Mm kLeast = 10;  // length and pitch

template <class Bars>
struct Zone {
  Bars bars;
  Mm length;
  int closing = 0;  // one more, at the end of the row
  int Count() const { return length == 0 || bars.pitch == 0 ? 0 : CountAtPitch(length, bars.pitch, {kStirrups.leastRest, closing}); }
};

// Zones with the same bars count as one, also those at both ends
template <class Bars>
std::array<Zone<Bars>, 3> Joined(BarList list, const std::array<Bars, 3>& bars, const std::array<Mm, 3>& lengths) {
  std::array<Zone<Bars>, 3> zones{{{bars[0], lengths[0]}, {bars[1], lengths[1]}, {bars[2], lengths[2]}}};
  const auto join = [&](std::size_t into, std::size_t from) {
    zones[into].length += zones[from].length;
    zones[from].length = 0;
  };
  const bool ends = bars[0] == bars[2], start = bars[0] == bars[1], end = bars[1] == bars[2];
  if (ends) join(0, 2);
  if (start) join(0, 1);
  if (end && !start) join(1, 2);
  if (list == BarList::Cut) return zones;  // it has no closing bar
  if (start) {
    zones[zones[0].length != 0 ? 0 : 2].closing = 1;
  } else {
    zones[zones[1].length != 0 ? 1 : 0].closing = 1;
  }
  return zones;
}

// Without a middle the thinner end of the beam is the shorter one
std::array<Mm, 3> Taper(const BeamBars& beam) {
  const int start = beam.span.ends[0].position, end = beam.span.ends[1].position;
  const bool half = start == end || beam.spec.cantilever.rootLength == CantileverRules::kHalf;
  const Mm root = RoundHalfUp(half ? beam.length * 0.5 : beam.length * 2 / 3.0);
  return end < start ? std::array{root, 0, beam.length - root} : std::array{beam.length - root, 0, root};
}

std::array<Mm, 3> Haunches(const BeamBars& beam) {
  const Mm start = beam.span.ends[0].haunch, end = beam.span.ends[1].haunch;
  return {start, beam.length - start - end, end};
}

template <class WordAt>
auto InZones(const BeamSpan& span, WordAt wordAt) {
  const auto at = [&](int position) {
    using Bars = decltype(wordAt(std::size_t{}));
    return position == 0 ? Bars{} : wordAt(static_cast<std::size_t>(position) - 1);
  };
  return std::array{at(span.ends[0].position), at(span.centre), at(span.ends[1].position)};
}

// ---- stirrups

StirrupBars StirrupsAt(const BeamSectionRecord& section, std::size_t set, std::size_t position) {
  return StirrupsOf(section.stirrups[set][position], section.stirrupPiece[set][position], section.stirrupPitch[set][position]);
}

std::array<Mm, 3> StirrupZones(const BeamBars& beam) {
  if (beam.span.centre == 0) return Taper(beam);
  const BeamSizes& sizes = beam.span.beam->sizes;
  const bool sameStart = sizes.width[0] == sizes.width[1] && sizes.depth[0] == sizes.depth[1];
  const bool sameEnd = sizes.width[2] == sizes.width[1] && sizes.depth[2] == sizes.depth[1];
  const bool haunched = sizes.arrangement == BeamArrangement::EndsAndCentre ? !sameStart
                                                                            : (sizes.arrangement == BeamArrangement::OuterCentreInner ||
                                                                               sizes.arrangement == BeamArrangement::LeftCentreRight) &&
                                                                                  !(sameStart && sameEnd);
  if (haunched) return Haunches(beam);
  const Mm quarter = RoundHalfUp(beam.length * 0.25);
  return {quarter, beam.length - 2 * quarter, quarter};
}

std::optional<BarPart> RowOf(const BeamBars& beam, const StirrupBars& bars, int count, int members, BarName name = kStirrup) {
  return StirrupRow(beam.spec, bars, count, members, beam.stockFromSize, name);
}

// ---- stirrups that haunches ask for

struct HaunchEnds {
  int deeper = 0, wider = 0;  // 1: one end, 2: both
};

HaunchEnds HaunchesOf(const BeamSpan& span) {
  const SpanSizes sizes = SizesOf(span);
  HaunchEnds ends;
  const bool cantilever =
      (span.ends[0].column || span.ends[1].column) && (span.Carrier(0) == Support::None) != (span.Carrier(1) == Support::None);
  if (span.centre == 0 || cantilever) return ends;
  for (const std::size_t end : {0u, 2u}) {
    const bool deeper = sizes.depth[end] > sizes.depth[1];
    ends.deeper += deeper;
    ends.wider += !deeper && sizes.width[end] > sizes.width[1];
  }
  return ends;
}

void AddAtHaunches(const BeamBars& beam, const StirrupBars& bars, std::vector<BarPart>& rows) {
  const HaunchEnds ends = HaunchesOf(beam.span);
  const auto add = [&](int count, int rule) {
    using enum BendRules::Shear;
    if (count == 0 || rule < kStrongerForD10 || rule > kStronger || (rule == kStrongerForD10 && bars.diameter != 10)) return;
    StirrupBars added = bars;
    if (rule != kOneMore) {
      if (const auto removed = RowOf(beam, bars, count, -beam.members, kStrongerHoop)) rows.push_back(*removed);
      added.diameter = NextLargerSize(bars.diameter);
    }
    if (const auto row = RowOf(beam, added, count, beam.members, kStrongerHoop)) rows.push_back(*row);
  };
  add(ends.deeper, beam.spec.bend.shear[BendRules::kDeeperHaunch]);
  add(ends.wider, beam.spec.bend.shear[BendRules::kWiderHaunch]);
}

// ---- ties

struct TieBars {
  int size = 0, across = 0;
  Mm width = 0, pitch = 0;
  bool operator==(const TieBars&) const = default;
};

}  // namespace

void AddStirrups(const BeamBars& beam, std::vector<BarPart>& rows) {
  constexpr int kInnerHoop = 5, kLastOpenKind = 9;
  std::optional<StirrupBars> shortest;  // that haunches make stronger
  for (const std::size_t set : {0u, 1u}) {
    const auto bars = InZones(beam.span, [&](std::size_t at) { return StirrupsAt(*beam.span.beam->section, set, at); });
    for (const Zone<StirrupBars>& zone : Joined(beam.list, bars, StirrupZones(beam))) {
      const int count = zone.Count();
      const auto row = count == 0 ? std::nullopt : RowOf(beam, zone.bars, count, beam.members);
      if (!row) continue;
      if (row->metres != 0) rows.push_back(*row);
      const int kind = zone.bars.kind;
      const bool mayBeStronger = kind >= 1 && kind <= kLastOpenKind && kind != kInnerHoop && !zone.bars.HighStrength();
      if (mayBeStronger && (!shortest || zone.bars.length < shortest->length)) shortest = zone.bars;
    }
  }
  if (shortest) AddAtHaunches(beam, *shortest, rows);
}

void AddTies(const BeamBars& beam, std::vector<BarPart>& rows) {
  const BeamSectionRecord& section = *beam.span.beam->section;
  auto bars = InZones(beam.span, [&](std::size_t at) {
    const CountedBars ties = section.ties[at];
    const int size = FindDiameterIndex(ties.Diameter(), 0, beam.spec);
    return size != 0 && section.tiePitch[at] >= kLeast ? TieBars{size, ties.Count(), 0, section.tiePitch[at]} : TieBars{};
  });
  const SpanSizes sizes = SizesOf(beam.span);
  const Mm middle = sizes.MeanWidth();
  for (std::size_t i = 0; i < bars.size(); ++i) {
    if (bars[i].size != 0) bars[i].width = sizes.width[1] == 0 ? middle : (sizes.width[i] + middle) / 2;
  }
  std::vector<BarPart> ties;
  for (const Zone<TieBars>& zone : Joined(beam.list, bars, beam.span.centre != 0 ? Haunches(beam) : Taper(beam))) {
    const int count = WithinReach(std::int64_t{zone.Count()} * zone.bars.across);
    if (count <= 0) continue;
    BarPart row;
    row.code = zone.bars.size;
    row.members = beam.members;
    row.length = zone.bars.width;
    row.perMember = count;
    row.nameCode = kTie;
    row.positionCode = kTieShape;
    ties.push_back(row);
  }
  MergeBarRows(ties, 0, 0);
  for (BarPart& row : ties) {
    row.metres = BarMetres(row, StockRule::OnTotal, beam.stockFromSize);
    if (row.metres != 0) rows.push_back(row);
  }
}

}  // namespace takeoff
