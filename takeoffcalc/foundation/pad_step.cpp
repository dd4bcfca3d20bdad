#include "common/geometry/grid_codes.h"
#include "takeoffcalc/engine/step_frame.h"
#include "takeoffcalc/foundation/foundation_step.h"
#include "takeoffcalc/foundation/pad_group.h"

namespace pad {
namespace {

class PadModule : public MemberModule {
 public:
  explicit PadModule(TakeoffEngineState& e) : e_(e) {}
  const StepTraits& Traits() const override {
    static constexpr StepTraits kTraits{EngineStatus::PadFootings, TakeoffOptions::KindPending, kKeys, 2, 4, "独立基礎"};
    return kTraits;
  }
  bool HasRegisteredSections() const override { return HasSections(e_.keyPlan, KeyPlan::kPads); }
  idx_xx& Index() override { return index_; }
  StoreyRange LoadStorey(int layer) override;
  void BuildMembers(std::vector<MemberRow>& members) override;
  void TakeoffGroup(std::span<const MemberRow> group) override;

 private:
  static constexpr int kKeys = 6;  // the last two tell the place on the grid
  Footing FootingAt(const MemberRow& member) const;

  TakeoffEngineState& e_;
  StoreyMembers storey_;
  std::vector<Neighbour> neighbours_;
  Nearby<Neighbour> nearby_;
  idx_uf index_;
};

bool IsTurned(const PlacedPad& pad) { return pad.record->dummyAndRotation % 2 != 0; }

StoreyRange PadModule::LoadStorey(int layer) {
  const StoreyRange range = e_.project->Block<IsolatedFootingPlacementRecord>(layer).range;
  if (range.InUse() <= 0) return range;
  storey_ = MembersOf(*e_.project, layer);
  neighbours_ = NeighboursIn(storey_);
  nearby_ = {neighbours_, &Neighbour::Reach};
  return range;
}

void PadModule::BuildMembers(std::vector<MemberRow>& members) {
  FootingColumns columns(e_, e_.storey, WithinReach(e_.keyPlan.columnThickening));
  for (std::size_t i = 0; i < storey_.pads.size(); ++i) {
    const PlacedPad& pad = storey_.pads[i];
    const IsolatedFootingPlacementRecord& record = *pad.record;
    const int shape = pad.section->shape;
    if (record.dummyAndRotation / 256 == 1 || shape < kRectangle || shape > kTrapezoid) continue;
    const Box head = pad.section->slopeHeight != 0 || e_.spec.footingTopFormwork != 0 ? columns.TakeFor(pad.box) : Box{};
    const int kind = record.concreteKind != 0 ? record.concreteKind : e_.keyPlan.concrete[0];
    members.push_back(
        {pad.place,
         {static_cast<int>(i), kind, record.section, head.Width(), head.Depth(),
          GridCode(e_.keyPlan.y, record.referenceY, record.referenceY), GridCode(e_.keyPlan.x, record.referenceX, record.referenceX)}});
  }
}

Footing PadModule::FootingAt(const MemberRow& member) const {
  const PlacedPad& pad = storey_.pads[static_cast<std::size_t>(member.key[0])];
  const bool turned = IsTurned(pad);
  return {&pad, {member.key[turned ? 4 : 3], member.key[turned ? 3 : 4]}, turned};
}

void PadModule::TakeoffGroup(std::span<const MemberRow> members) {
  std::vector<Footing> footings;
  for (const MemberRow& member : members) footings.push_back(FootingAt(member));
  const IsolatedFootingSectionRecord& section = *footings[0].placed->section;
  BeginBlock(e_, section.tallyGroup, members[0].key[1], section.name.view());
  e_.csv.SetSection(section.name.view());

  const PadGroup group(footings);
  AddBaseConcrete(e_, group);
  AddSideFormwork(e_, group);
  DeductSlabs(e_, group, storey_.slabs);
  AddBaseBars(e_, group);
  AddUpperParts(e_, group);
  DeductNeighbours(e_, group, nearby_);
  e_.out->EmitMemberResult(kKeys);
}

}  // namespace
}  // namespace pad

void foundation::TakeoffPadFootings(engine::TakeoffEngineState& e) {
  pad::PadModule module(e);
  RunStep(e, module);
}
