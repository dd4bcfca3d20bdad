#include "takeoffcalc/foundation/strip_piece.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <tuple>

#include "common/members/bar_sizes.h"

namespace strip {
namespace {

Outline Between(const Outline& a, const Outline& b) {
  Outline middle = a;
  for (std::size_t i = 0; i < middle.quad.size(); ++i) middle.quad[i] = Box{a.quad[i], b.quad[i]}.Centre();
  middle.box = BoxOf(middle.quad);
  middle.body = {Box{a.body.low, b.body.low}.Centre(), Box{a.body.high, b.body.high}.Centre()};
  return middle;
}

// A footing without a stem is as wide at its top as the foundation beam that runs on it
Mm WidthOfBeamOn(const PlacedStrip& strip, const std::vector<PlacedBeam>& beams) {
  Segment axis, part;
  if (LineThroughQuad(strip.base.quad, strip.base.axis, kJointMargin, axis) == Crossing::None) return 0;
  for (const PlacedBeam& beam : beams) {
    const bool along = beam.family == kFoundationBeam && beam.outline.Exists() && beam.outline.cls == strip.base.cls;
    if (along && ClipSegmentToQuad(beam.outline.quad, axis, kJointMargin, part) != Crossing::None) return beam.sizes.WidthInForce();
  }
  return 0;
}

Piece Measure(const PlacedStrip& strip, const std::vector<PlacedBeam>& beams) {
  const Outline &base = strip.hasBase ? strip.base : strip.stem, &stem = strip.hasStem ? strip.stem : strip.base;
  const Segment axis = OrderSegmentEnds(strip.base.axis);
  const Mm baseTop = strip.bottom + WithinReach(strip.section->baseThickness);
  const std::array corners{base.box.low, base.box.high, stem.box.low, stem.box.high};
  return {&strip,
          axis,
          AxisFrame(axis),
          {{{base, {baseTop, strip.bottom}}, {Between(base, stem), {strip.baseTop, baseTop}}, {stem, {strip.top, strip.baseTop}}}},
          BoxOf(corners),
          strip.hasStem ? WithinReach(strip.section->stemWidth) : WidthOfBeamOn(strip, beams),
          {}};
}

// ---- what stands at the ends

// Oblique lines have their points on whole plan units, so that their pieces turn a little
bool RunsAlong(const AxisFrame& frame, Segment axis) {
  constexpr int kLeastTurn = 50;  // 1 : 50
  const Point from = frame.To(axis.a), to = frame.To(axis.b);
  return std::abs(to.y - from.y) <= std::max(kPlanUnit, std::abs(to.x - from.x) / kLeastTurn);
}

// The end that lies in a member; a member that holds the first one is not asked for the other
template <class Holds>
End* EndWithin(Piece& piece, End::Member End::*free, Holds holds) {
  for (const std::size_t i : {0u, 1u}) {
    if (piece.ends[i].*free == End::kNone && holds(i == 0 ? piece.axis.a : piece.axis.b)) return &piece.ends[i];
  }
  return nullptr;
}

void MeetStrip(Piece& piece, const Piece& other) {
  const AxisFrame& frame = other.frame;
  if (RunsAlong(frame, piece.axis)) {
    const auto same = [&](Point a, Point b) { return std::abs(frame.To(a).x - frame.To(b).x) <= kPlanUnit; };
    const bool before = same(piece.axis.a, other.axis.b), behind = same(piece.axis.b, other.axis.a);
    if (!before && !behind) return;
    const Box stem = BoxIn(frame, other.tiers[kStemTier].outline.quad);
    const Mm across = frame.To(piece.axis.a).y;
    End& end = piece.ends[before ? 0 : 1];
    if (!end.next && across >= stem.low.y && across <= stem.high.y) end.next = &other;
    return;
  }
  const bool inBase = other.placed->hasBase && other.tiers[kHaunchTier].band.top >= piece.Top();
  const Outline& outline = other.tiers[inBase ? kBaseTier : kStemTier].outline;
  if (End* end = EndWithin(piece, &End::meets, [&](Point p) { return Holds(outline, p); })) {
    end->meets = End::kStrip;
    end->baseWidth = WithinReach(other.Section().baseWidth);
    end->width = inBase ? end->baseWidth : WithinReach(other.Section().stemWidth);
  }
}

void MeetOthers(Piece& piece, const StoreyMembers& layer) {
  const auto along = [&](const Box& box) { return piece.placed->base.cls == LineClass::Vertical ? box.Depth() : box.Width(); };
  for (const PlacedPad& pad : layer.pads) {
    if (pad.bottom + WithinReach(pad.section->baseHeight) < piece.Top()) continue;
    if (End* end = EndWithin(piece, &End::meets, [&](Point p) { return Holds(pad.box, p); })) {
      end->meets = End::kPad;
      end->width = along(pad.box);
    }
  }
  for (const PlacedColumn& column : layer.columns) {
    if (End* end = EndWithin(piece, &End::carrier, [&](Point p) { return Holds(column.box, p); })) {
      end->carrier = End::kColumn;
      end->carrierWidth = along(column.box);
    }
  }
  for (const PlacedBeam& beam : layer.beams) {
    const Outline& outline = beam.outline;
    if (beam.family != kFoundationBeam || !outline.Exists() || beam.level < piece.Top()) continue;
    if (RunsAlong(AxisFrame(outline.axis), piece.axis)) continue;
    if (End* end = EndWithin(piece, &End::carrier, [&](Point p) { return Holds(outline, p); })) {
      end->carrier = End::kBeam;
      end->carrierWidth = beam.sizes.width[0];
    }
  }
  for (End& end : piece.ends) {
    if (end.meets != End::kNone) continue;
    end.meets = end.carrier;
    end.width = end.carrierWidth;
  }
}

// ---- bars that run on into the next piece

void Join(Piece& piece, const EstimationSpec& spec) {
  const BendLimit levels = BendLimitOf(spec, BendRules::kLevelStep), offsets = BendLimitOf(spec, BendRules::kSideStep);
  const auto across = [&](const Piece& other) { return BoxIn(piece.frame, other.tiers[kStemTier].outline.quad).Centre().y; };
  for (End& end : piece.ends) {
    if (!end.next) continue;
    Mm offset = std::abs(across(*end.next) - across(piece));
    if (IsOblique(piece.placed->base.cls) && offset <= 2 * kPlanUnit) offset = 0;
    const bool inLine = BarRunsOn(offsets, end.width, offset);
    const auto step = [&](Tiers tier) { return end.next->tiers[tier].band.top - piece.tiers[tier].band.top; };
    end.topRunsOn = inLine && BarRunsOn(levels, end.width, step(kStemTier));
    end.haunchRunsOn = inLine && BarRunsOn(levels, end.width, step(kHaunchTier));
  }
}

auto OrderOf(const Piece& piece, const End& end) {
  return std::tuple(end.topRunsOn, end.haunchRunsOn, end.baseWidth, end.NextSection() == piece.placed->record->section, end.meets,
                    end.width, end.carrierWidth, end.NextSection());
}

}  // namespace

int End::NextSection() const { return next ? static_cast<int>(next->placed->record->section) : 0; }

std::vector<Piece> PiecesOf(const StoreyMembers& layer, const EstimationSpec& spec) {
  std::vector<Piece> pieces;
  for (const PlacedStrip& strip : layer.strips) {
    if (strip.base.straight && (strip.hasBase || strip.hasStem)) pieces.push_back(Measure(strip, layer.beams));
  }
  std::vector<const Piece*> widest;  // first: a piece that ends at two of them ends at its face
  for (const Piece& piece : pieces) widest.push_back(&piece);
  std::ranges::stable_sort(widest, std::greater(),
                           [](const Piece* piece) { return std::pair(piece->stemWidth, +piece->Section().baseWidth); });
  for (Piece& piece : pieces) {
    for (const Piece* const other : widest) {
      if (other != &piece) MeetStrip(piece, *other);
    }
    if (piece.BaseOnly()) continue;
    MeetOthers(piece, layer);
    Join(piece, spec);
  }
  for (Piece& piece : pieces) {
    if (OrderOf(piece, piece.ends[1]) < OrderOf(piece, piece.ends[0])) std::swap(piece.ends[0], piece.ends[1]);
  }
  return pieces;
}

bool AreSquare(const Piece& a, const Piece& b) {
  constexpr double kLeastAngle = 0.05;
  return std::abs(a.frame.cosine * b.frame.cosine + a.frame.sine * b.frame.sine) < kLeastAngle;
}

Box Along(const Piece& piece, const Outline& part) {
  Box box = BoxIn(piece.frame, part.quad);
  if (!IsOblique(piece.placed->base.cls)) return box;
  const auto snap = [](Mm& edge, Mm own) {  // what ends at a face of this one lies there but for its whole plan units
    if (std::abs(edge - own) <= 2 * kPlanUnit) edge = own;
  };
  for (const Tier& tier : piece.tiers) {
    const Box own = BoxIn(piece.frame, tier.outline.quad);
    for (Point* corner : {&box.low, &box.high}) {
      for (const Point face : {own.low, own.high}) snap(corner->x, face.x), snap(corner->y, face.y);
    }
  }
  return box;
}

Box Along(const Piece& piece, const Box& footing) {
  if (piece.placed->base.cls == LineClass::Horizontal) return footing;
  if (piece.placed->base.cls == LineClass::Vertical) return {{footing.low.y, footing.low.x}, {footing.high.y, footing.high.x}};
  constexpr Mm kFar = 1'000'000;
  const Point from = piece.axis.a;
  const auto& [cosine, sine] = piece.frame;
  const std::array x{(footing.low.x - from.x) / cosine, (footing.high.x - from.x) / cosine};
  const std::array y{(footing.low.y - from.y) / sine, (footing.high.y - from.y) / sine};
  const double low = std::max(std::ranges::min(x), std::ranges::min(y)), high = std::min(std::ranges::max(x), std::ranges::max(y));
  if (low >= high) return {};
  const Mm start = piece.frame.To(from).x;
  return {{start + RoundHalfUp(low), -kFar}, {start + RoundHalfUp(high), kFar}};
}

}  // namespace strip
