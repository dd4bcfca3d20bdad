#include "common/bars/beam_bar_ends.h"

#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"

namespace takeoff {
namespace {

constexpr int kTapering = 4;  // arrangement of a section

bool IsHook(int rule) { return rule >> 16 == 3; }

struct AnchorageRule {  // words of the specification
  int share;            // of the support's width
  int length, added;    // 0: nothing is added
};

class Rules {
 public:
  Rules(const BeamBars& beam, const BarSupports& supports, BeamBar bar) : beam_(beam), supports_(supports), bar_(bar) {}
  double Length(int word, bool hook = false) const;
  void SetFoundationBeam(BeamBarEnds& ends) const;
  void SetGirder(BeamBarEnds& ends) const;
  void SetOnBeams(BeamBarEnds& ends) const;
  void SetCantilever(BeamBarEnds& ends) const;

 private:
  int Word(int at) const { return beam_.spec.RuleWord(at); }
  bool GoesOn(std::size_t end) const { return beam_.span.ends[end].next != nullptr; }
  Mm Entered() const { return bar_.place == BeamBar::kWeb ? Mm{beam_.span.beam->record->webBarAnchorage} : 0; }
  Mm Extension(int word) const { return RoundHalfUp(Length(word)); }
  double Lengths(int word, int added) const;
  Mm InColumn(std::size_t end, const AnchorageRule& rule, int least, int leastShare) const;
  Mm FoundationTip() const;
  void SetSteps(BeamBarEnds& ends) const;

  const BeamBars& beam_;
  const BarSupports& supports_;
  BeamBar bar_;
};

void Anchor(ZoneEnd& end, Mm length) { end.throughAnchored = end.zoneAnchored = length; }

double Rules::Length(int word, bool hook) const {
  constexpr int kDepthOfBeam = 4;
  if (Word(word) >> 16 == kDepthOfBeam) return beam_.span.beam->sizes.DepthInForce();
  return EvaluateLengthSpec(beam_.spec, Word(word), bar_.diameter, beam_.strength, hook, 0, bar_.group);
}

double Rules::Lengths(int word, int added) const {  // a hook at one of them counts for both
  const bool hook = IsHook(Word(word)) || (added != 0 && IsHook(Word(added)));
  return Length(word, hook) + (added != 0 ? Length(added, hook) : 0);
}

// In a wide column main bars need more than their anchorage
Mm Rules::InColumn(std::size_t end, const AnchorageRule& rule, int least, int leastShare) const {
  const Mm width = supports_.width[end];
  const double length = Lengths(rule.length, rule.added) + ShareOfSupport(Word(rule.share), width);
  const double atLeast = Length(least) + width * (Word(leastShare) != 0 ? 0.75 : 0.5);
  return RoundToTens(bar_.place == BeamBar::kWeb ? length : std::max(length, atLeast));
}

// ---- foundation beams: the rules have one block for beams on footings and one for all others

Mm Rules::FoundationTip() const {
  const int word = bar_.place == BeamBar::kTop ? 0 : 4;
  return Extension(3486 + word) + static_cast<Mm>(ShareOfSupport(Word(3478 + word), beam_.span.beam->sizes.depth[0], 0));
}

void Rules::SetFoundationBeam(BeamBarEnds& ends) const {
  constexpr int kWebRule = 10;
  const bool tip = beam_.span.beam->sizes.arrangement == kTapering && (supports_.Free(0) || supports_.Free(1));
  const bool web = bar_.place == BeamBar::kWeb, top = bar_.place == BeamBar::kTop;
  const int block = beam_.span.onFooting ? 5 : 0;
  for (std::size_t end = 0; end < 2; ++end) {
    const int next = GoesOn(end), row = web ? kWebRule : block + (top ? 1 : 3) + next;
    const int added = web ? 0 : (beam_.span.onFooting ? 3502 : 3326) + (top ? 0 : 8) + 4 * next;
    Mm length = InColumn(end, {3342 + 4 * row, 3382 + 4 * row, added}, 3466, 3522);
    if (tip && !web && supports_.width[end] == 0) length = FoundationTip();
    if (!tip && Entered() != 0) length = Entered();
    Anchor(ends.end[end], length);
    ends.end[end].inner = Extension(3422 + 4 * (block + 1 + next));
    ends.end[end].centre = Extension(3422 + 4 * (block + 3 + next));
  }
  ends.mayBeEntered = !tip;
}

// ---- girders, and beams that stand as they do

void Rules::SetGirder(BeamBarEnds& ends) const {
  const bool ownRules = beam_.span.precast && beam_.span.beam->family == kSmallBeam;
  const auto row = [&](std::size_t end, int n) { return InColumn(end, {3694 + 4 * n, 3730 + 4 * n, 3766 + 4 * n}, 3822, 3842); };
  for (std::size_t end = 0; end < 2; ++end) {
    ZoneEnd& bar = ends.end[end];
    const int above = supports_.above[end];
    if (bar_.place == BeamBar::kWeb) {
      Anchor(bar, Entered() != 0 ? Entered() : row(end, 7));
    } else if (ownRules) {
      Anchor(bar, Extension(bar_.place == BeamBar::kTop ? 3874 : 3878));
    } else if (bar_.place == BeamBar::kBottom) {
      Anchor(bar, row(end, above == 2 ? 6 : 4));
    } else if (above == 2) {
      Anchor(bar, row(end, 5));
    } else {
      bar.throughAnchored = row(end, 1 + above);
      bar.zoneAnchored = row(end, 3);
    }
    if (ownRules) continue;
    bar.inner = Extension(GoesOn(end) ? 3810 : 3806);
    bar.centre = Extension(GoesOn(end) ? 3818 : 3814);
  }
  SetSteps(ends);
}

void Rules::SetSteps(BeamBarEnds& ends) const {
  if (bar_.place != BeamBar::kBottom) return;
  auto& steps = ends.steps.emplace();
  for (std::size_t end = 0; end < 2; ++end) {
    const Mm width = supports_.width[end];
    const double anchorage = Lengths(3762, 3798) + ShareOfSupport(Word(3726), width, 0.5);
    steps[end] = {RoundToTens(std::max(Length(3822) + width * 0.5, anchorage)), RoundHalfUp(Lengths(3766, 3802))};
  }
}

// ---- small beams on other beams, and cantilevers

void Rules::SetOnBeams(BeamBarEnds& ends) const {
  const int word = 4 * bar_.place;
  for (std::size_t end = 0; end < 2; ++end) {
    const Mm inSupport = RoundToTens(ShareOfSupport(Word(3858 + word), supports_.width[end]));
    const double length = Entered() != 0 ? Entered() + Length(3882 + word) : Lengths(3870 + word, 3882 + word);
    Anchor(ends.end[end], inSupport + RoundHalfUp(length));
    ends.end[end].inner = Extension(GoesOn(end) ? 3902 : 3898);
    ends.end[end].centre = Extension(GoesOn(end) ? 3910 : 3906);
  }
  SetSteps(ends);
}

void Rules::SetCantilever(BeamBarEnds& ends) const {
  const std::size_t free = supports_.Free(0) ? 0 : 1, root = 1 - free;
  const bool web = bar_.place == BeamBar::kWeb;
  const int row = web ? 7 : bar_.place, tipRow = row + 2;
  const auto share = [&](int n, Mm of) { return RoundToTens(ShareOfSupport(Word(3946 + 4 * n), of, 0.5)); };
  const Mm depth = SizesOf(beam_.span).depth[2 * free];
  Anchor(ends.end[root],
         web ? Extension(3962 + 4 * row) : share(row, supports_.width[root]) + RoundHalfUp(Lengths(3962 + 4 * row, 3990 + 4 * row)));
  if (!web) Anchor(ends.end[free], share(tipRow, depth) + Extension(3962 + 4 * tipRow));
  for (ZoneEnd& end : ends.end) end.inner = Extension(4002);
  ends.mayBeEntered = ends.centre = false;
}

enum class Kind { FoundationBeam, Girder, OnBeams, Cantilever };
Kind KindOf(const BeamBars& beam, const BarSupports& supports) {
  const int family = beam.span.beam->family;
  if (family == kFoundationBeam) return Kind::FoundationBeam;
  if (family == kGirder || supports.Alike()) return Kind::Girder;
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
  } else if (span.beam->family == kFoundationBeam && OneFree() && span.beam->sizes.arrangement != kTapering) {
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

Mm LapOf(const BeamBars& beam, const BarSupports& supports, BeamBar bar) {
  const int word = bar.place == BeamBar::kWeb ? 8 : 4;
  const int rule = beam.span.beam->family == kFoundationBeam ? 3466 : supports.Alike() ? 3822 : supports.OneFree() ? 4002 : 3910;
  return RoundHalfUp(Rules(beam, supports, bar).Length(rule + word));
}

}  // namespace takeoff
