#include "planedit/buildout/bar_proposals.h"

#include "common/buildout/beam_buildout_bars.h"
#include "common/buildout/buildout_bars.h"
#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"
#include "common/rules/splices.h"

namespace plan {

using namespace takeoff;

namespace {

constexpr BarProposal kLacksData = {{}, BarProposal::kLacksData};

int BarsAlong(Mm length, Mm pitch) { return CountAtPitch(length, pitch, kBuildoutBars); }

// ---- columns

BarProposal Propose(const ColumnBuildout& column, int kind, const EstimationSpec& spec) {
  if (column.height == 0) return {};
  if (kind == kAddedHoop) {
    if (column.hoop == 0) return kLacksData;
    const HoopLengths hoops = ColumnHoopLength(column, spec);
    return {{kind, column.hoop, hoops.first + hoops.second, 0, 0, 0, HoopCount(column)}};
  }
  if (column.mainBar == 0) return kLacksData;
  return {MainBarsOf(column, spec, /*spliced=*/true)};
}

// ---- beams

Mm PitchAtEnd(const StirrupZones& zones, bool start) { return zones[start ? 0 : 2].bars.pitch; }

// In quarters of the beam, whatever its haunches are
int StirrupsOnPiece(const BeamBuildout& beam, const StirrupZones& zones) {
  const Mm piece = beam.Length(), quarter = beam.length / 4, half = beam.length / 2, centre = zones[1].bars.pitch;
  const Mm own = PitchAtEnd(zones, beam.pieceAtStart), other = PitchAtEnd(zones, !beam.pieceAtStart);
  const bool onCentre = piece <= 3 * beam.length / 4;
  if (beam.piece < 0) return BarsAlong(piece, centre);
  if (piece <= quarter) return BarsAlong(piece, own);
  if (beam.sizes.arrangement == BeamArrangement::EndsAndCentre)
    return onCentre ? quarter / own + BarsAlong(piece - quarter, centre) + 1 : half / centre + BarsAlong(piece - half, own) + 1;
  if (onCentre) return zones[beam.pieceAtStart ? 0 : 2].count + BarsAlong(piece - quarter, centre);
  return zones[1].count + BarsAlong((piece - half) / 2, own) + BarsAlong((piece - half) / 2, other);
}

BarProposal ProposeStirrups(const BeamBuildout& beam, const EstimationSpec& spec) {
  if (!StirrupsFitSection(beam)) return {{}, BarProposal::kUnsoundSection};
  const StirrupZones zones = BeamStirrupZones(beam, spec);
  const auto& [start, centre, end] = zones;
  if (start.length == 0 && centre.length == 0 && end.length == 0) return kLacksData;
  BuildoutBar bar{kAddedStirrup, StirrupsInForce(beam)[0].diameter};
  if (beam.sizes.arrangement == BeamArrangement::Uniform) {
    bar.length = centre.length;
    bar.bars = BarsAlong(beam.Length(), centre.bars.pitch) * (beam.joint == BeamBuildout::kType2 ? 2 : 1);
  } else if (beam.sizes.arrangement == BeamArrangement::TipAndRoot && centre.length != 0) {
    bar.length = centre.length;
    bar.bars = ShareOfPiece(beam, centre.count);
  } else if (beam.sizes.arrangement == BeamArrangement::TipAndRoot && start.length == end.length) {
    bar.length = start.length;
    bar.bars = beam.piece < 0 ? 0 : ShareOfPiece(beam, start.count + end.count);
  } else if (start.length == centre.length && centre.length == end.length) {
    bar.length = centre.length;
    bar.bars = beam.piece == 0 ? start.count + centre.count + end.count : StirrupsOnPiece(beam, zones);
  }
  return {bar};  // stirrups of several lengths are left to the estimator
}

BarProposal Propose(const BeamBuildout& beam, int kind, const EstimationSpec& spec) {
  const Mm left = beam.thickness[0], right = beam.thickness[2];
  const double splices = beam.mainBar != 0 && beam.joint == BeamBuildout::kNoJoint
                             ? CountGeneralSplices(spec, BuildoutMainBarSize(spec, BuildoutBars::Beams, beam.mainBar), beam.Length())
                             : 0;
  switch (kind) {
    case kAddedMain: return beam.mainBar == 0 ? kLacksData : BarProposal{Spliced(MainBarsOf(beam, spec), splices, beam, spec)};
    case kAddedStirrup: return ProposeStirrups(beam, spec);
    case kAddedWebBar: {
      if (beam.webBar == 0) return kLacksData;
      const int sides = left >= kLeastForBars && right >= kLeastForBars ? 2 : 1;
      return {{kind, beam.webBar, beam.Length(), kWebBarAnchorage, kWebBarAnchorage, TotalLap(splices, kWebBarLap, LapRounding::Cut),
               WebBarRows(beam) * sides}};
    }
    default:
      if (!beam.ties.Exist()) return kLacksData;
      if (left + right == 0) return {};
      return {{kind, beam.ties.diameter, TieLength(beam), 0, 0, 0, BarsAlong(beam.Length(), beam.ties.pitch)}};
  }
}

// ---- slabs: only the diameter

BarProposal Propose(const SlabBuildout& slab, int kind, const EstimationSpec& spec) {
  const int top = slab.bars[0][0].first, chosen = OpeningBarSize(spec);
  switch (kind) {
    case kSlabTop: return {{kind, top}};
    case kSlabBottom: return {{kind, slab.bars[0][1].first}};
    case kSlabGrid: return {{kind, slab.gridBars.first}};
    default: return {{kind, chosen != 0 ? chosen : top}};
  }
}

// ---- walls

BarProposal Propose(const WallBuildout& wall, int kind, const EstimationSpec& spec) {
  const bool upright = kind == kAddedUpright;
  const Way way = upright ? Way::Upright : Way::Level;
  if ((upright ? wall.uprightBar : wall.levelBar) == 0) return kLacksData;
  const WallBuildout::Side& side = wall.side[wall.side[0].HasBars() ? 0 : 1];
  BuildoutBar bar = WallBarsOf(wall, side, way, spec);
  if (const int count = upright ? wall.uprightCount : wall.levelCount; count != 0) bar.bars = count;
  if (!side.HasBars()) bar.length = bar.bars = 0;
  const WallBarLengths lengths = BarLengthsOf(wall, spec);  // anchored as the wall's own bars are, also around a part
  bar.anchorage1 = (upright ? wall.top : wall.start) ? lengths.anchorage : 0;
  bar.anchorage2 = (upright ? wall.bottom : wall.end) ? lengths.anchorage : 0;
  bar.lap = lengths.LapsOf(bar.length + bar.anchorage1 + bar.anchorage2);
  return {bar};
}

}  // namespace

BarProposal SupplementaryBarDefaults(const MemberFigures& member, int barKind, const EstimationSpec& spec) {
  return std::visit([&](const auto& figures) { return Propose(figures, barKind, spec); }, member);
}

}  // namespace plan
