// What other footings take off a continuous footing: faces that they cover, and concrete where both would lie in one place
#include <cmath>

#include "takeoffcalc/engine/work_runs.h"
#include "takeoffcalc/foundation/strip_group.h"

namespace strip {
namespace {

struct Range {
  Mm low, high;
  Mm Length() const { return high - low < kLeastJoint || high - low > 32767 ? 0 : high - low; }
};
Range Shared(Range a, Range b) { return {std::max(a.low, b.low), std::min(a.high, b.high)}; }
Range AlongX(const Box& box) { return {box.low.x, box.high.x}; }
Range AcrossY(const Box& box) { return {box.low.y, box.high.y}; }

// ---- footings that end at a side, or run on through it

struct Face {
  Mm length, height;
  auto operator<=>(const Face&) const = default;
};
struct Joint {
  int section;
  std::string_view name;
  std::vector<Face> faces;
  auto operator<=>(const Joint&) const = default;
};

// At which the other footing ends, or which it runs through. `lower`: DeductFootingsInside takes off what lies within this one
std::size_t SidesCovered(Range own, Range other, bool lower) {
  if (lower) return other.high == own.low || other.low == own.high;
  return std::size_t{other.low < own.low && own.low <= other.high} + (other.low <= own.high && own.high < other.high);
}

std::vector<Face> FacesBetween(const StripGroup& group, const Piece& piece, const Piece& other) {
  std::vector<Face> faces;
  for (const Tier& theirs : other.tiers) {
    const Box end = Along(piece, theirs.outline);
    const bool isStem = &theirs == &other.tiers[kStemTier];
    for (const Tiers tier : {kBaseTier, kHaunchTier, kStemTier}) {
      const Tier& own = piece.tiers[tier];
      Mm height = group.TakesFormwork(tier) ? BandOverlap(theirs.band, own.band, kLeastJoint) : 0;
      if (height == 0) continue;
      const Box side = Along(piece, own.outline);
      const Mm length = Shared(AlongX(end), AlongX(side)).Length();
      const bool lower = other.tiers[kBaseTier].band.top < own.band.top && (!isStem || theirs.band.top < own.band.top);
      const std::size_t sides = SidesCovered(AcrossY(side), AcrossY(end), lower);
      if (length == 0 || sides == 0) continue;
      if (tier == kHaunchTier)
        height = static_cast<Mm>(height * std::hypot(own.Height(), (group.baseWidth - group.stemWidth) * 0.5) / own.Height());
      faces.insert(faces.end(), sides, {length, height});
    }
  }
  return faces;
}

double AreaOf(const std::vector<Face>& faces) {
  double area = 0;
  for (const Face& face : faces) area += SquareMetres(face.length, face.height);
  return area;
}

void AddJoint(TakeoffEngineState& e, const Joint& joint, int count) {
  const Face first = joint.faces[0];
  const bool single = joint.faces.size() == 1;
  if (!e.rows.AddFormwork({kFormworkKind, -count, single ? first.length : 0, single ? first.height : 0, -count * AreaOf(joint.faces)}))
    return;
  e.rows.NameDeduction(Column::Formwork, joint.name, 0);
  if (single) return;
  FormulaText text(e.rows.formwork.back().m2);
  for (std::size_t i = 0; i < joint.faces.size(); ++i)
    text.Text(i == 0 ? "(" : "+").Metres(joint.faces[i].length).Times().Metres(joint.faces[i].height);
  text.Text(")").Count(count).Flush(e, Column::Formwork);
}

// ---- footings within the base or the stem

struct Solid {  // as wide everywhere, with a sloping top
  int member;   // SectionNumber
  std::string_view name;
  Mm width = 0, length = 0;
  Mm low = 0, high = 0;  // heights at its two ends
  int faces = 0;         // of the sides of this footing that it covers
  Mm slope = 0;          // how far up a haunch it covers them; 0: they are upright
  auto operator<=>(const Solid&) const = default;
};

class Overlaps {
 public:
  Overlaps(WorkRuns<Solid>& work, Solid solid) : work_(work), solid_(solid) {}
  // Between the sides of `part`; false: nothing is left
  bool Across(Range part, Range other, bool formed = true) {
    solid_.width = Shared(part, other).Length();
    solid_.faces = formed ? (part.low >= other.low) + (other.high >= part.high) : 0;
    solid_.slope = 0;
    return solid_.width != 0;
  }
  void Add(Mm length, Mm low, Mm high) {
    if (length < kLeastJoint || length > 32767 || std::max(low, high) < kLeastJoint) return;
    solid_.length = RoundToTens(length);
    solid_.low = RoundToTens(low);
    solid_.high = RoundToTens(high);
    work_.Add(solid_);
  }
  void AddFlat(Range along, Range part, Mm top, Band band, double slant = 0) {  // of the sides: their length to their height
    const Mm height = std::min(top, band.top) - band.bottom;
    solid_.slope = RoundToTens(RoundHalfUp(height * slant));
    Add(Shared(along, part).Length(), height, height);
  }
  // A top that rises from its edge to the face of what stands on it
  void AddSlope(Mm edge, Mm face, Band slope, Range part, Band band) {
    const double run = face - edge, rise = slope.top - slope.bottom;
    if (run == 0 || rise <= 0) return;
    const double low = (part.low - edge) / run, high = (part.high - edge) / run;
    const double from = std::max({0.0, std::min(low, high), (band.bottom - slope.bottom) / rise}), to = std::min(1.0, std::max(low, high));
    const double full = std::clamp((band.top - slope.bottom) / rise, from, std::max(from, to));  // from there on it lies above the band
    const auto height = [&](double at) { return RoundHalfUp(slope.bottom + at * rise) - band.bottom; };
    const auto length = [&](double begin, double end) { return RoundHalfUp(std::abs(run) * (end - begin)); };
    if (to <= from) return;
    Add(length(from, full), height(from), height(full));
    Add(length(full, to), band.top - band.bottom, band.top - band.bottom);
  }

 private:
  WorkRuns<Solid>& work_;
  Solid solid_;
};

// A base that reaches higher than an isolated footing runs through it: up to the top of that they share their concrete
void AddPad(const Piece& piece, const PlacedPad& pad, const StripGroup& group, WorkRuns<Solid>& work) {
  const auto& [base, haunch, stem] = piece.tiers;
  const Mm padTop = pad.bottom + WithinReach(pad.section->baseHeight);
  const Box box = Along(piece, pad.box);
  const Range along = AlongX(box);
  Overlaps overlaps(work, {SectionNumber{kPadFamily, pad.record->section}.Word(), pad.section->name.view()});
  if (piece.placed->hasBase && padTop < haunch.band.top) {
    const Box part = Along(piece, base.outline);
    if (overlaps.Across(AcrossY(part), AcrossY(box)))
      overlaps.AddFlat(along, AlongX(part), padTop, {base.band.top, std::max(base.band.bottom, pad.bottom)});
    if (padTop < base.band.top) return;
    const Mm beside = RoundHalfUp(1.0 * group.SlopeRun() * (padTop - base.band.top) / haunch.Height() / 2);  // halfway up
    if (overlaps.Across({part.low.y + beside, part.high.y - beside}, AcrossY(box), group.slopesFormed))
      overlaps.AddFlat(along, AlongX(part), padTop, {haunch.band.top, std::max(base.band.top, pad.bottom)},
                       std::hypot(haunch.Height(), group.SlopeRun()) / haunch.Height());
  }
  if (piece.BaseOnly() || padTop >= stem.band.top || pad.top <= stem.band.bottom) return;
  const Box part = Along(piece, stem.outline);
  const Range shared = Shared(along, AlongX(part));
  const bool atStart = shared.low == along.low, atEnd = shared.high == along.high;
  if ((!atStart && !atEnd) || !overlaps.Across(AcrossY(part), AcrossY(box))) return;

  // Beside the columns the sloped part of an isolated footing reaches higher
  const Box head = Along(piece, group.layer.columns.On(pad.box));
  const bool beside = head.low.x <= shared.low || head.high.x >= shared.high;
  const bool inLine = head.high.y > part.low.y && head.low.y < part.high.y;
  if (pad.top == padTop || (atStart && atEnd) || head.Width() == 0 || !beside || !inLine) {
    overlaps.AddFlat(along, AlongX(part), padTop, stem.band);
  } else {
    overlaps.AddSlope(atStart ? along.low : along.high, atStart ? head.low.x : head.high.x, {pad.top, padTop}, shared, stem.band);
  }
}

void AddStrip(const Piece& piece, Tiers tier, const Piece& other, WorkRuns<Solid>& work) {
  const Band own = piece.tiers[tier].band;
  const Band lower = other.tiers[kBaseTier].band, haunch = other.tiers[kHaunchTier].band, upper = other.tiers[kStemTier].band;
  if (own.top <= own.bottom || lower.top >= own.top) return;  // the lower footing keeps its concrete
  const Box part = Along(piece, piece.tiers[tier].outline);
  const Box base = Along(piece, other.tiers[kBaseTier].outline), stem = Along(piece, other.tiers[kStemTier].outline);
  const Range along = AlongX(part);
  Overlaps overlaps(work, {SectionNumber{kStripFamily, other.placed->record->section}.Word(), other.Section().name.view()});
  if (overlaps.Across(AcrossY(part), AcrossY(base))) {
    const Band band{own.top, std::max(own.bottom, lower.bottom)};
    if (haunch.top > haunch.bottom) {
      overlaps.AddSlope(base.low.x, stem.low.x, haunch, along, band);
      overlaps.AddFlat(AlongX(stem), along, haunch.top, band);
      overlaps.AddSlope(base.high.x, stem.high.x, haunch, along, band);
    } else {
      overlaps.AddFlat(AlongX(base), along, lower.top, band);
    }
  }
  if (haunch.top < upper.top && upper.top < own.top && overlaps.Across(AcrossY(part), AcrossY(stem)))
    overlaps.AddFlat(AlongX(stem), along, upper.top, {own.top, std::max(own.bottom, upper.bottom)});
}

FormulaText& AddTrapezium(FormulaText& text, const Solid& solid) {
  if (solid.low != 0 && solid.high != 0) {
    text.Text("(").Metres(solid.low).Text("+").Metres(solid.high).Text(")");
  } else {
    text.Metres(std::max(solid.low, solid.high));
  }
  return text.Times().Metres(solid.length).Text("/2");
}

void DeductConcrete(TakeoffEngineState& e, const Solid& solid, int count) {
  const double area = SquareMetres(solid.low + solid.high, solid.length) / 2;
  const bool flat = solid.low == solid.high;
  ConcretePart part{e.group.concreteKind, -count, 0, 0, 0, 0, -count * area * solid.width * 0.001};
  if (flat) part.a = solid.width, part.b = solid.low, part.c = solid.length;
  if (!e.rows.AddConcrete(part)) return;
  e.rows.NameDeduction(Column::Concrete, solid.name, count);
  if (flat) return;
  FormulaText text(e.rows.concrete.back().m3);
  AddTrapezium(text.Metres(solid.width).Times(), solid).Count(count).Flush(e, Column::Concrete);
}

void DeductFormwork(TakeoffEngineState& e, Solid solid, int count) {
  if (solid.slope != 0) solid.low = solid.high = solid.slope;
  const double area = SquareMetres(solid.low + solid.high, solid.length) / 2;
  const bool flat = solid.low == solid.high;
  const int faces = count * solid.faces;
  if (!e.rows.AddFormwork({kFormworkKind, flat ? -faces : -count, flat ? solid.low : 0, flat ? solid.length : 0, -faces * area})) return;
  e.rows.NameDeduction(Column::Formwork, solid.name, count);
  if (flat) return;
  FormulaText text(e.rows.formwork.back().m2);
  AddTrapezium(text, solid);
  if (solid.faces == 2) text.Times().Text("2");
  text.Count(count).Flush(e, Column::Formwork);
}

}  // namespace

void DeductJoiningStrips(TakeoffEngineState& e, const StripGroup& group) {
  if (!e.run.materials.formwork) return;
  WorkRuns<Joint> work;
  for (const Piece* piece : group.pieces) {
    for (const Piece& other : group.layer.nearby.At(piece->reach)) {
      if (!AreSquare(*piece, other) || !OverlapOrTouch(piece->reach, other.reach)) continue;
      std::vector<Face> faces = FacesBetween(group, *piece, other);
      if (AreaOf(faces) <= e.spec.jointDeductionLimit[EstimationSpec::kFoundationJoints]) continue;
      for (Face& face : faces) face = {RoundToTens(face.length), RoundToTens(face.height)};
      work.Add({other.placed->record->section, other.Section().name.view(), std::move(faces)});
    }
  }
  if (work.Empty()) return;
  e.rows.PadToCommonRow();  // below all rows of the footings
  work.ForEachRun([&](const Joint& joint, int count) { AddJoint(e, joint, count); });
}

void DeductFootingsInside(TakeoffEngineState& e, const StripGroup& group) {
  const MaterialSelection& chosen = e.run.materials;
  if (!chosen.concrete && !chosen.formwork) return;
  WorkRuns<Solid> work;
  for (const Piece* piece : group.pieces) {
    for (const PlacedPad& pad : group.layer.members.pads) {
      if (Overlap(piece->reach, pad.box)) AddPad(*piece, pad, group, work);
    }
    for (const Piece& other : group.layer.nearby.At(piece->reach)) {
      if (!AreSquare(*piece, other) || !Overlap(piece->reach, other.reach)) continue;
      if (piece->placed->hasBase) AddStrip(*piece, kBaseTier, other, work);
      if (piece->placed->hasStem) AddStrip(*piece, kStemTier, other, work);
    }
  }
  work.ForEachRun([&](const Solid& solid, int count) {
    e.rows.PadToCommonRow();  // concrete and formwork side by side
    if (chosen.concrete) DeductConcrete(e, solid, count);
    if (chosen.formwork) DeductFormwork(e, solid, count);
  });
}

}  // namespace strip
