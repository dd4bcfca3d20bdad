#include "common/bars/beam_bar_ends.h"

#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"

namespace takeoff {
namespace {

struct AnchorageRule {
  int type;  // rule::Type
  LengthSpec length, added;
};

class Rules {
 public:
  Rules(const BeamBars& beam, const BarSupports& supports, BeamBar bar) : beam_(beam), supports_(supports), bar_(bar) {}
  double Length(LengthSpec rule, bool hook = false) const;
  void SetFoundationBeam(BeamBarEnds& ends) const;
  void SetGirder(BeamBarEnds& ends) const;
  void SetOnBeams(BeamBarEnds& ends) const;
  void SetCantilever(BeamBarEnds& ends) const;

 private:
  rule::Layer Layer() const { return bar_.place == BeamBar::kTop ? rule::kTop : rule::kBottom; }  // of a main bar
  bool GoesOn(std::size_t end) const;
  std::optional<Mm> Entered() const;  // anchorage of web bars
  Mm Extension(LengthSpec rule) const { return RoundHalfUp(Length(rule)); }
  double Lengths(LengthSpec rule, LengthSpec added) const;
  Mm InColumn(std::size_t end, const AnchorageRule& rule, LengthSpec least, int leastFrom) const;
  Mm FoundationTip() const;
  void SetExtra(BeamBarEnds& ends, std::size_t end, const LengthSpec (&extra)[2][2]) const;
  void SetSteps(BeamBarEnds& ends) const;

  const BeamBars& beam_;
  const BarSupports& supports_;
  BeamBar bar_;
};

void Anchor(ZoneEnd& end, Mm length) { end.throughAnchored = end.zoneAnchored = length; }

bool Rules::GoesOn(std::size_t end) const {  // in the detail list a beam that nothing carries has two ends
  return beam_.span.ends[end].next && (beam_.list == BarList::Cut || beam_.span.Carriers() != 0);
}

std::optional<Mm> Rules::Entered() const {
  const BeamPlacementRecord& record = *beam_.span.beam->record;
  if (bar_.place != BeamBar::kWeb || (record.webBarAnchorage == 0 && record.webBarAnchorageEntered == 0)) return {};
  return record.webBarAnchorage;
}

double Rules::Length(LengthSpec rule, bool hook) const {
  if (rule.mode() == LengthSpec::kBeamDepth) return beam_.span.beam->sizes.DepthInForce();
  return EvaluateLengthSpec(beam_.spec, rule, {.diameter = bar_.diameter, .strength = beam_.strength, .group = bar_.group, .hooked = hook});
}

double Rules::Lengths(LengthSpec rule, LengthSpec added) const {  // a hook at one of them counts for both
  const bool hook = rule.IsHook() || added.IsHook();
  return Length(rule, hook) + Length(added, hook);
}

// In a wide column main bars need more than their anchorage
Mm Rules::InColumn(std::size_t end, const AnchorageRule& rule, LengthSpec least, int leastFrom) const {
  const Mm width = supports_.width[end];
  const double length = Lengths(rule.length, rule.added) + ShareOfSupport(rule.type, width);
  const double atLeast = Length(least) + width * (leastFrom == rule::kBeyondHalf ? 0.5 : 0.75);
  return RoundToTens(bar_.place == BeamBar::kWeb ? length : std::max(length, atLeast));
}

// Extra lengths go by zone: that of top bars serves all that stop after an end zone, that of bottom bars all of the middle
void Rules::SetExtra(BeamBarEnds& ends, std::size_t end, const LengthSpec (&extra)[2][2]) const {
  const rule::End at = GoesOn(end) ? rule::kContinuous : rule::kEnding;
  ends.end[end].inner = Extension(extra[rule::kTop][at]);
  ends.end[end].centre = Extension(extra[rule::kBottom][at]);
}

// ---- foundation beams: the rules have one block for beams on footings and one for all others

Mm Rules::FoundationTip() const {
  const FoundationBeamRules& rules = beam_.spec.foundationBeam;
  return Extension(rules.tipExtra[Layer()]) + static_cast<Mm>(ShareOfSupport(rules.tipType[Layer()], beam_.span.beam->sizes.depth[0], 0));
}

void Rules::SetFoundationBeam(BeamBarEnds& ends) const {
  using enum FoundationBeamRules::Block;
  const FoundationBeamRules& rules = beam_.spec.foundationBeam;
  const bool tip = beam_.span.beam->sizes.arrangement == BeamArrangement::TipAndRoot && (supports_.Free(0) || supports_.Free(1));
  const bool web = bar_.place == BeamBar::kWeb;
  const auto block = beam_.span.onFooting ? kOnGround : kOffGround;
  const AnchorageRule ofWeb{rules.type[kOnGround][FoundationBeamRules::kWeb], rules.anchorage[kOnGround][FoundationBeamRules::kWeb], {}};
  for (std::size_t end = 0; end < 2; ++end) {
    const auto row = rules.RowOf(Layer(), GoesOn(end));
    const AnchorageRule ofMain{rules.type[block][row], rules.anchorage[block][row], rules.Added(block, row)};
    Mm length = InColumn(end, web ? ofWeb : ofMain, rules.least, rules.leastFrom);
    if (tip && !web && supports_.width[end] == 0) length = FoundationTip();
    if (!tip) length = Entered().value_or(length);
    Anchor(ends.end[end], length);
    ends.end[end].inner = Extension(rules.extra[block][rules.RowOf(rule::kTop, GoesOn(end))]);
    ends.end[end].centre = Extension(rules.extra[block][rules.RowOf(rule::kBottom, GoesOn(end))]);
  }
  ends.mayBeEntered = !tip;
}

// ---- girders, and beams that stand as they do

void Rules::SetGirder(BeamBarEnds& ends) const {
  using enum GirderRules::Row;
  const GirderRules& rules = beam_.spec.girder;
  const bool ownRules = beam_.span.precast && beam_.span.beam->family == kSmallBeam;
  for (std::size_t end = 0; end < 2; ++end) {
    const auto by = [&](GirderRules::Row row) {
      return InColumn(end, {rules.type[row], rules.anchorage[row], rules.added[row]}, rules.least, rules.leastFrom);
    };
    ZoneEnd& bar = ends.end[end];
    const int above = supports_.above[end];
    if (bar_.place == BeamBar::kWeb) {
      Anchor(bar, Entered().value_or(by(kWeb)));
    } else if (ownRules) {
      Anchor(bar, Extension(beam_.spec.beam.anchorage[Layer()]));
    } else if (bar_.place == BeamBar::kBottom) {
      Anchor(bar, by(above == 2 ? kBottom : kBottomAtRoof));
    } else if (above == 2) {
      Anchor(bar, by(kTop));
    } else {
      bar.throughAnchored = by(above == 1 ? kTopAtRoofContinuous : kTopAtRoof);
      bar.zoneAnchored = by(kShortTopAtRoof);
    }
    if (!ownRules) SetExtra(ends, end, rules.extra);
  }
  SetSteps(ends);
}

void Rules::SetSteps(BeamBarEnds& ends) const {
  if (bar_.place != BeamBar::kBottom) return;
  const GirderRules& rules = beam_.spec.girder;
  const auto lengths = [&](GirderRules::Row row) { return Lengths(rules.anchorage[row], rules.added[row]); };
  auto& steps = ends.steps.emplace();
  for (std::size_t end = 0; end < 2; ++end) {
    const Mm width = supports_.width[end];
    const double anchorage = lengths(GirderRules::kHaunchInColumn) + ShareOfSupport(rules.type[GirderRules::kHaunchInColumn], width);
    steps[end] = {RoundToTens(std::max(Length(rules.least) + width * 0.5, anchorage)), RoundHalfUp(lengths(GirderRules::kHaunchInGirder))};
  }
}

// ---- small beams on other beams, and cantilevers

void Rules::SetOnBeams(BeamBarEnds& ends) const {
  const BeamRules& rules = beam_.spec.beam;
  const auto row = bar_.place == BeamBar::kWeb ? BeamRules::kWeb : bar_.place == BeamBar::kTop ? BeamRules::kTop : BeamRules::kBottom;
  for (std::size_t end = 0; end < 2; ++end) {
    const Mm inSupport = RoundToTens(ShareOfSupport(rules.type[row], supports_.width[end]));
    const double length = Entered() ? *Entered() + Length(rules.added[row]) : Lengths(rules.anchorage[row], rules.added[row]);
    Anchor(ends.end[end], inSupport + RoundHalfUp(length));
    SetExtra(ends, end, rules.extra);
  }
  SetSteps(ends);
}

void Rules::SetCantilever(BeamBarEnds& ends) const {
  const CantileverRules& rules = beam_.spec.cantilever;
  const std::size_t free = supports_.Free(0) ? 0 : 1, root = 1 - free;
  if (bar_.place == BeamBar::kWeb) {
    Anchor(ends.end[root], Extension(rules.web));
  } else {
    const Mm inSupport = RoundToTens(ShareOfSupport(rules.rootType[Layer()], supports_.width[root]));
    const Mm bent = RoundToTens(ShareOfSupport(rules.tipType[Layer()], SizesOf(beam_.span).depth[2 * free], 0.5));
    Anchor(ends.end[root], inSupport + RoundHalfUp(Lengths(rules.root[Layer()], rules.added[Layer()])));
    Anchor(ends.end[free], bent + Extension(rules.tip[Layer()]));
  }
  for (ZoneEnd& end : ends.end) end.inner = Extension(rules.extra);
  ends.mayBeEntered = ends.centre = false;
}

enum class Kind { FoundationBeam, Girder, OnBeams, Cantilever };
Kind KindOf(const BeamBars& beam, const BarSupports& supports) {
  const int family = beam.span.beam->family;
  if (family == kFoundationBeam) return Kind::FoundationBeam;
  if (supports.Alike()) return Kind::Girder;
  if (family == kGirder && beam.list == BarList::Detail) return Kind::Girder;  // whatever carries it
  return supports.OneFree() ? Kind::Cantilever : Kind::OnBeams;
}

}  // namespace

BarSupports::BarSupports(const BeamSpan& span)
    : carrier{span.ends[0].Carrier(), span.ends[1].Carrier()},
      above{span.ends[0].above, span.ends[1].above},
      width{span.ends[0].supportWidth, span.ends[1].supportWidth} {
  if (span.precast) {
    carrier = {};
    above = {2, 2};
    width = {};
  } else if (span.beam->family == kFoundationBeam && OneFree() && span.beam->sizes.arrangement != BeamArrangement::TipAndRoot) {
    carrier[Free(0) ? 0 : 1] = Support::Column;
  }
}

BeamBarEnds BarEndsOf(const BeamBars& beam, const BarSupports& supports, BeamBar bar) {
  BeamBarEnds ends;
  for (std::size_t i = 0; i < 2; ++i) ends.end[i].throughOpen = ends.end[i].zoneOpen = HalfOf(beam.span.ends[i].supportWidth);
  const Rules rules(beam, supports, bar);
  switch (KindOf(beam, supports)) {
    case Kind::FoundationBeam: rules.SetFoundationBeam(ends); break;
    case Kind::Girder: rules.SetGirder(ends); break;
    case Kind::OnBeams: rules.SetOnBeams(ends); break;
    case Kind::Cantilever: rules.SetCantilever(ends); break;
  }
  return ends;
}

// A girder between a column and a girder is anchored as one, but lapped as a beam: laps go by what carries it, not by its family
Mm LapOf(const BeamBars& beam, const BarSupports& supports, BeamBar bar) {
  const EstimationSpec& spec = beam.spec;
  const auto& laps = beam.span.beam->family == kFoundationBeam ? spec.foundationBeam.lap
                     : supports.Alike()                        ? spec.girder.lap
                     : supports.OneFree()                      ? spec.cantilever.lap
                                                               : spec.beam.lap;
  return RoundHalfUp(Rules(beam, supports, bar).Length(laps[bar.place == BeamBar::kWeb ? rule::kWebBars : rule::kMainBars]));
}

}  // namespace takeoff
