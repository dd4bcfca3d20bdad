#include "common/geometry/grid_codes.h"
#include "takeoffcalc/engine/step_frame.h"
#include "takeoffcalc/foundation/foundation_step.h"
#include "takeoffcalc/foundation/strip_group.h"

namespace strip {
namespace {

class StripModule : public MemberModule {
 public:
  explicit StripModule(TakeoffEngineState& e) : e_(e) {}
  const StepTraits& Traits() const override {
    static constexpr StepTraits kTraits{EngineStatus::StripFootings, TakeoffOptions::KindPending + TakeoffOptions::kStrips, 5, "連続基礎"};
    return kTraits;
  }
  bool HasRegisteredSections() const override { return HasSections(e_.keyPlan, KeyPlan::kStrips); }
  idx_xx& Index() override { return index_; }
  StoreyRange LoadStorey(int layer) override;
  void BuildMembers(std::vector<MemberRow>& members) override;
  void TakeoffGroup(std::span<const MemberRow> group) override;

 private:
  int ConcreteKindOf(const Piece& piece) const;
  Mm StemLength(const Piece& piece) const;

  TakeoffEngineState& e_;
  Layer layer_;
  idx_uj index_;
};

StoreyRange StripModule::LoadStorey(int layer) {
  const StoreyRange range = e_.project->Block<ContinuousFootingPlacementRecord>(layer).range;
  if (range.InUse() <= 0) return range;
  layer_.members = MembersOf(*e_.project, layer);
  layer_.pieces = PiecesOf(layer_.members, e_.spec);
  layer_.nearby = {layer_.pieces, &Piece::reach};
  layer_.columns = FootingColumns(e_, layer, 0);
  return range;
}

int StripModule::ConcreteKindOf(const Piece& piece) const {
  const int own = piece.placed->record->concreteKind;
  return own != 0 ? own : int{e_.keyPlan.concrete[0]};
}

Mm StripModule::StemLength(const Piece& piece) const {  // between its columns, which are thicker in the ground
  Mm length = piece.Length(kStemTier);
  for (const End& end : piece.ends) length -= end.meets == End::kColumn ? WithinReach(e_.keyPlan.columnThickening) : 0;
  return std::max(length, 0);
}

void StripModule::BuildMembers(std::vector<MemberRow>& members) {
  for (std::size_t i = 0; i < layer_.pieces.size(); ++i) {
    const Piece& piece = layer_.pieces[i];
    const ContinuousFootingPlacementRecord& record = *piece.placed->record;
    if (record.dummy) continue;
    const auto& [start, end] = piece.ends;
    const auto stops = [](const End& at) { return 10 * !at.topRunsOn + !at.haunchRunsOn; };
    // clang-format off
    members.push_back({piece.placed->place, static_cast<int>(i), {
        ConcreteKindOf(piece), record.section, static_cast<int>(piece.placed->base.cls),
        piece.Length(kBaseTier), StemLength(piece),
        start.width, end.width, start.NextSection(), end.NextSection(), stops(start), stops(end),
        start.baseWidth, end.baseWidth, start.carrierWidth, end.carrierWidth, start.meets, end.meets, piece.stemWidth},
        {GridCode(e_.keyPlan.y, record.axis[1], record.axis[3]), GridCode(e_.keyPlan.x, record.axis[0], record.axis[2])}});
    // clang-format on
  }
}

void StripModule::TakeoffGroup(std::span<const MemberRow> members) {
  std::vector<const Piece*> pieces;
  for (const MemberRow& member : members) pieces.push_back(&layer_.pieces[static_cast<std::size_t>(member.number)]);
  const Piece& first = *pieces[0];
  const ContinuousFootingSectionRecord& section = first.Section();
  const Mm baseLength = first.Length(kBaseTier), stemLength = StemLength(first);
  if (baseLength < kLeastJoint && stemLength < kLeastJoint) return;
  BeginBlock(e_, section.tallyGroup, ConcreteKindOf(first), section.name.view());
  e_.csv.SetSection(section.name.view());

  StripGroup group{pieces, layer_, baseLength, stemLength, false};
  group.slopesFormed = SlopeTakesFormwork(e_.spec, group.haunchHeight, group.SlopeRun());

  AddConcrete(e_, group);
  AddSideFormwork(e_, group);
  AddEndFormwork(e_, group);
  AddStemBars(e_, group);
  AddBaseBars(e_, group);
  DeductJoiningStrips(e_, group);
  DeductFootingsInside(e_, group);
  e_.out->EmitMemberResult(true);
}

}  // namespace
}  // namespace strip

void foundation::TakeoffStripFootings(engine::TakeoffEngineState& e) {
  strip::StripModule module(e);
  RunStep(e, module);
}
