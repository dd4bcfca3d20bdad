#include <cmath>

#include "common/bars/slab_section.h"
#include "common/members/slab_joints.h"
#include "takeoffcalc/engine/work_runs.h"
#include "takeoffcalc/foundation/strip_group.h"

namespace strip {
namespace {

constexpr std::string_view kAside = "  ! ";

void AddSlopeAside(FormulaText& text, const StripGroup& group) {
  AddSlant(text.Text(kAside), group.Slope(), group.haunchHeight, group.SlopeRun());
}

void AddHaunchConcrete(TakeoffEngineState& e, const StripGroup& group) {
  const Mm base = group.baseWidth, stem = group.stemWidth, baseLength = group.baseLength, stemLength = group.stemLength;
  const double above = (2.0 * stem + base) * stemLength, below = (stem + 2.0 * base) * baseLength;
  AddOwnVolume(e, group.haunchHeight * (above + below) / 6 * 1e-9, [&](FormulaText& text) {
    text.Metres(group.haunchHeight).Times();
    if (baseLength == stemLength) {
      text.Text("(").Metres(base).Text("+").Metres(stem).Text(")/2").Times().Metres(baseLength);
    } else {
      text.Text("{(2").Times().Metres(base).Text("+").Metres(stem).Text(")").Times().Metres(baseLength);
      text.Text("+(").Metres(base).Text("+2").Times().Metres(stem).Text(")").Times().Metres(stemLength).Text("}/6");
    }
  });
}

// ---- slabs at the sides

struct SlabWork {
  int tier, section;
  std::string_view name;
  Mm length, height;
  auto operator<=>(const SlabWork&) const = default;
};

void AddSlab(const StripGroup& group, const Piece& piece, const PlacedSlab& slab, bool onGroundCounts, WorkRuns<SlabWork>& work) {
  constexpr Mm kLeastLength = 20;
  const auto beside = [&](const auto& tier) {
    return tier.outline.straight && Apart(tier.outline.box, Widened(slab.box, kPlanMargin, kPlanMargin));
  };
  if (std::ranges::all_of(piece.tiers, beside)) return;
  const Band band = JointBand(slab);
  const auto overlap = [&](Tiers tier) { return BandOverlap(piece.tiers[tier].band, band, kLeastJoint); };
  if (slab.section->kindCode.Use() == kSlabOnGround && !onGroundCounts && overlap(kStemTier) != 0) return;
  for (const Tiers tier : {kBaseTier, kHaunchTier, kStemTier}) {
    const Mm height = group.TakesFormwork(tier) ? overlap(tier) : 0;
    if (height == 0) continue;
    for (const SlabJoint& joint : SlabJointsAt(piece.tiers[tier].outline, slab.corners, kLeastLength))
      work.Add({tier, slab.record->section, slab.section->name.view(), joint.length, height});
  }
}

void DeductSlabs(TakeoffEngineState& e, const StripGroup& group) {
  WorkRuns<SlabWork> work;
  for (const Piece* piece : group.pieces) {
    for (const PlacedSlab& slab : group.layer.members.slabs) {
      if (slab.shape >= MemberShape::Rectangle && slab.shape <= MemberShape::Arc)
        AddSlab(group, *piece, slab, e.spec.slabOnGroundJoint != 0, work);
    }
  }
  work.ForEachRun([&](const SlabWork& slab, int count) { DeductFace(e, slab.name, kFormworkKind, count, slab.length, slab.height); });
}

}  // namespace

Mm StripGroup::Slope() const { return RoundToTens(std::hypot(haunchHeight, SlopeRun())); }

void AddConcrete(TakeoffEngineState& e, const StripGroup& group) {
  if (!e.run.materials.concrete) return;
  const int count = e.group.count;
  const auto box = [&](Mm width, Mm height, Mm length) {
    if (AddBox(e, count, width, height, length)) e.csv.AddSizes(width, height, length);
  };
  box(group.baseWidth, group.baseHeight, group.baseLength);
  AddHaunchConcrete(e, group);
  box(group.stemWidth, group.stemHeight, group.stemLength);
}

void AddSideFormwork(TakeoffEngineState& e, const StripGroup& group) {
  if (!e.run.materials.formwork) return;
  const int count = e.group.count;
  AddFace(e, kFormworkKind, 2 * count, group.baseHeight, group.baseLength);
  const Mm slope = group.Slope(), length = (group.baseLength + group.stemLength) / 2;
  if (group.slopesFormed && e.rows.AddFormwork({kFormworkKind, count, 0, 0, 2 * count * SquareMetres(slope, length)})) {
    FormulaText text(e.rows.formwork.back().m2);
    text.Text("2").Times().Metres(slope).Times().Metres(length).Count(count);
    AddSlopeAside(text, group);
    if (group.baseLength != group.stemLength)
      text.Text(kAside).Metres(length).Text("=(").Metres(group.baseLength).Text("+").Metres(group.stemLength).Text(")/2");
    text.Flush(e, Column::Formwork);
  }
  AddFace(e, kFormworkKind, 2 * count, group.stemHeight, group.stemLength);
  DeductSlabs(e, group);
}

void AddEndFormwork(TakeoffEngineState& e, const StripGroup& group) {
  if (!e.run.materials.formwork) return;
  int stems = 0, bases = 0;  // free ends
  for (const End& end : group.First().ends) {
    stems += !end.next && end.width == 0;
    bases += !end.next && end.baseWidth == 0;
  }
  const int count = e.group.count;
  AddFace(e, kFormworkKind, count * stems, group.stemHeight, group.stemWidth);
  AddFace(e, kFormworkKind, count * bases, group.baseHeight, group.baseWidth);
  const Mm slope = group.Slope(), widths = group.stemWidth + group.baseWidth;
  if (!group.slopesFormed) return;
  if (!e.rows.AddFormwork({kFormworkKind, count * bases, 0, 0, count * bases * SquareMetres(slope, widths) / 2})) return;
  FormulaText text(e.rows.formwork.back().m2);
  text.Text("(").Metres(group.stemWidth).Text("+").Metres(group.baseWidth).Text(")").Times().Metres(slope).Text("/2").Count(count * bases);
  AddSlopeAside(text, group);
  text.Flush(e, Column::Formwork);
}

}  // namespace strip
