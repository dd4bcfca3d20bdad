#include "common/bars/beam_at_footings.h"

#include "common/rules/lengths.h"

namespace takeoff {
namespace {

Band Along(const Box& inFrame) { return {inFrame.high.x, inFrame.low.x}; }
Band Across(const Box& inFrame) { return {inFrame.high.y, inFrame.low.y}; }
bool Within(Band inner, Band outer) { return inner.bottom >= outer.bottom && inner.top <= outer.top; }
Box Corners(Segment line) { return BoxOf(std::array{line.a, line.b}); }

// An isolated footing stands under its column, whatever its outline says
Box UnderItsColumn(const PlacedPad& pad, const std::vector<PlacedColumn>& columns) {
  const Point reference{ToMm(pad.record->referenceX), ToMm(pad.record->referenceY)};
  const auto column = std::ranges::find_if(columns, [&](const PlacedColumn& each) { return !each.inclined && Holds(each.box, reference); });
  const Point centre = column != columns.end() ? column->box.Centre() : reference, own = pad.box.Centre();
  const Point shift{centre.x - own.x, centre.y - own.y};
  return {{pad.box.low.x + shift.x, pad.box.low.y + shift.y}, {pad.box.high.x + shift.x, pad.box.high.y + shift.y}};
}

// What a diagonal line sees of it: a square that is turned to it. In the frame of the line
Box Turned(const Box& footing, const AxisFrame& frame) {
  const Mm half = std::min(footing.Width(), footing.Depth()) / 2;
  const Point centre = frame.To(footing.Centre());
  return Widened({centre, centre}, half, half);
}

Mm Overlap(Band a, Band b) { return BandOverlap(a, b, kLeastJoint); }

class Search {
 public:
  Search(const BeamSpan& span, Mm depth, Mm thickening);
  void AddPads(const StoreyMembers& storey);
  void AddStrips(const std::vector<PlacedStrip>& strips);
  std::vector<FootingCrossing> found;

 private:
  void Add(FootingCrossing::Footing footing, int section, Mm top, Mm bottom, Mm baseHeight, Mm length, bool within);
  const Outline& outline_;
  AxisFrame frame_;
  Segment run_;  // from face to face
  Box body_;     // in the frame
  Mm bottom_, depth_;
};

Search::Search(const BeamSpan& span, Mm depth, Mm thickening)
    : outline_(span.beam->outline),
      frame_(outline_.axis),
      run_(CentreLine(outline_)),
      body_(outline_.body),
      bottom_(span.beam->level - depth),
      depth_(depth) {
  if (IsOblique(outline_.cls)) return;
  const Mm middle = body_.Centre().x;
  for (const BeamEnd& end : span.ends) {
    if (end.column && frame_.To(end.column->box.Centre()).x < middle) body_.low.x += thickening;
    if (end.column && frame_.To(end.column->box.Centre()).x > middle) body_.high.x -= thickening;
  }
}

void Search::Add(FootingCrossing::Footing footing, int section, Mm top, Mm bottom, Mm baseHeight, Mm length, bool within) {
  // Where the beam reaches out below the footing, both share no more than the footing's height
  Mm aboveTop = std::max({bottom_ - top, -depth_, bottom - top});
  Mm aboveBase = std::max({bottom_ - bottom - baseHeight, -depth_, -baseHeight});
  if (within && footing == FootingCrossing::kPad) aboveTop = aboveBase = (aboveTop + aboveBase) / 2;
  found.push_back({footing, section, aboveTop, aboveBase, length, within, baseHeight});
}

void Search::AddPads(const StoreyMembers& storey) {
  for (const PlacedPad& pad : storey.pads) {
    Box footing = BoxIn(frame_, {pad.box.low, pad.box.low, pad.box.high, pad.box.high});
    Mm length;
    if (IsOblique(outline_.cls)) {
      const Box moved = UnderItsColumn(pad, storey.columns);
      if (!Holds(moved, run_.a) && !Holds(moved, run_.b)) continue;
      footing = Turned(moved, frame_);
      length = RoundToTens(Overlap(Along(footing), Along(body_)));
    } else {
      length = Overlap(Along(footing), Along(body_));
    }
    if (length == 0 || BandOverlap(Across(footing), Across(body_)) == 0) continue;
    Add(FootingCrossing::kPad, pad.record->section, pad.top, pad.bottom, WithinReach(pad.section->baseHeight), length,
        Within(Along(footing), Along(body_)));
  }
}

void Search::AddStrips(const std::vector<PlacedStrip>& strips) {
  for (const PlacedStrip& strip : strips) {
    Segment chord;
    if (!strip.base.Exists() || strip.base.cls != outline_.cls ||
        ClipSegmentToQuad(strip.base.quad, run_, kJointMargin, chord) != Crossing::AlongMember)
      continue;
    const Band footing = Along(BoxIn(frame_, strip.base.quad));
    const Mm length = RoundToTens(Overlap(footing, Along(body_)));
    if (length == 0) continue;
    Add(FootingCrossing::kStrip, strip.record->section, strip.baseTop, strip.bottom, WithinReach(strip.section->baseThickness),
        std::min(length, body_.Width()), Within(footing, Along(body_)));
  }
}

void AddRow(const JointBars& joint, BarPart row, std::vector<BarPart>& rows) {
  row.members = joint.members;
  row.metres = BarMetres(row, StockRule::PerBar, joint.stockFromSize);
  if (row.metres > 0) rows.push_back(row);
}

}  // namespace

Mm LengthOverPad(Segment line, const PlacedPad& pad, const std::vector<PlacedColumn>& columns) {
  const bool oblique = line.a.x != line.b.x && line.a.y != line.b.y;
  if (!oblique && Apart(Corners(line), pad.box)) return 0;
  const AxisFrame frame(line);
  const Box edge = Corners({frame.To(line.a), frame.To(line.b)});
  const Box footing =
      oblique ? Turned(UnderItsColumn(pad, columns), frame) : BoxIn(frame, {pad.box.low, pad.box.low, pad.box.high, pad.box.high});
  if (edge.low.y < footing.low.y || edge.low.y > footing.high.y) return 0;
  const Mm length = Overlap(Along(footing), Along(edge));
  return oblique ? RoundToTens(length) : length;
}

std::vector<EqualCrossings> CrossingsOf(std::span<const BeamSpan* const> spans, const StoreyMembers& storey, const EstimationSpec& spec,
                                        Mm thickening) {
  const BeamSpan& first = *spans[0];
  if (first.beam->family != kFoundationBeam || !first.beam->outline.straight) return {};
  std::vector<FootingCrossing> all;
  for (const BeamSpan* span : spans) {
    if (!span->beam->outline.Exists()) continue;
    Search search(*span, SizesOf(first).MeanDepth(), thickening);
    search.AddPads(storey);
    search.AddStrips(storey.strips);
    std::ranges::copy_if(search.found, std::back_inserter(all), [&](const auto& at) { return at.aboveBase <= spec.joint.upperBound; });
  }
  std::ranges::sort(all, {}, [](const FootingCrossing& at) { return std::pair((at.aboveTop > 0) - (at.aboveTop < 0), at); });
  std::vector<EqualCrossings> runs;
  for (const FootingCrossing& at : all) {
    if (runs.empty() || runs.back().at != at) runs.push_back({at, 0});
    ++runs.back().count;
  }
  return runs;
}

bool NeedsBars(const FootingCrossing& crossing, const EstimationSpec& spec) { return crossing.aboveBase > spec.joint.lowerBound; }

void AddBarsAt(const FootingCrossing& crossing, const JointBars& joint, std::vector<BarPart>& rows) {
  const Mm step = crossing.aboveBase;
  const JointRules& rules = joint.spec.joint;
  const auto band = step > rules.middleBound ? JointRules::kHighStep : JointRules::kLowStep;
  const auto length = [&](LengthSpec rule, int diameter) {
    return RoundHalfUp(EvaluateLengthSpec(joint.spec, rule, {diameter, joint.strength}));
  };
  const auto add = [&](int diameter, int count, int name, int position, Mm main, Mm end1, Mm end2) {
    BarPart row;
    row.code = FindDiameterIndex(diameter, 0, joint.spec);
    row.length = main;
    row.end1 = end1;
    row.end2 = end2;
    row.perMember = count;
    row.nameCode = name;
    row.positionCode = position;
    if (row.code != 0 && count > 0) AddRow(joint, row, rows);
  };

  if (!crossing.within) {  // upright bars at the end of the footing, some round the beam
    const int diameter = rules.endDiameter[band];
    const bool round = rules.endType[band] == JointRules::kRoundBeam;
    const Mm inFooting =
        std::max(length(rules.inFooting[band], diameter), crossing.baseHeight + length(rules.addedInFooting[band], diameter));
    const Mm inBeam = round ? 2 * joint.depth + joint.width : length(rules.inBeam[band], diameter);
    add(diameter, rules.endBars[band], kUprightEndBar, kFootedShape, round ? 2 * step : step, inBeam, round ? 2 * inFooting : inFooting);
  }
  if (band == JointRules::kLowStep) return;

  const JointRules::Bars &upright = rules.upright, &level = rules.level;
  constexpr PitchRule kSpaces{kHoops.leastRest, 0};
  constexpr Mm kCover = 40;
  const Mm anchorage = length(upright.anchorage[band], upright.diameter[band]);
  add(upright.diameter[band], upright.count[band] * CountAtPitch(crossing.length - kCover, upright.pitch[band], kSpaces),
      kUprightReinforcement, kUprightShape, step, anchorage, anchorage);

  constexpr int kClosed = 2;  // bars that run round the joint
  const int across = level.count[band], levels = level.pitch[band] > 0 ? CountAtPitch(step, level.pitch[band], kSpaces) + 1 : 0;
  const Mm ends = crossing.within ? 0 : length(level.anchorage[band], level.diameter[band]);
  if (across == kClosed) {
    add(level.diameter[band], levels, kLevelReinforcement, crossing.within ? kFlatRingShape : kCapShape,
        2 * crossing.length + (crossing.within ? 2 : 1) * joint.width, ends, ends);
  } else {
    add(level.diameter[band], across * levels, kLevelReinforcement, kLowLevelShape, crossing.length, ends, 0);
  }
}

}  // namespace takeoff
