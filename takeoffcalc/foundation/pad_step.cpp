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
    static constexpr StepTraits kTraits{EngineStatus::PadFootings, TakeoffOptions::KindPending + TakeoffOptions::kPads, 4, "独立基礎"};
    return kTraits;
  }
  bool HasRegisteredSections() const override { return HasSections(e_.keyPlan, KeyPlan::kPads); }
  idx_xx& Index() override { return index_; }
  StoreyRange LoadStorey(int layer) override;
  void BuildMembers(std::vector<MemberRow>& members) override;
  void TakeoffGroup(std::span<const MemberRow> group) override;

 private:
  int ConcreteKindOf(const PlacedPad& pad) const;

  TakeoffEngineState& e_;
  StoreyMembers storey_;
  std::vector<Neighbour> neighbours_;
  Nearby<Neighbour> nearby_;
  std::vector<Footing> footings_;
  idx_uf index_;
};

bool IsTurned(const PlacedPad& pad) { return pad.record->rotation % 2 != 0; }

StoreyRange PadModule::LoadStorey(int layer) {
  const StoreyRange range = e_.project->Block<IsolatedFootingPlacementRecord>(layer).range;
  if (range.InUse() <= 0) return range;
  storey_ = MembersOf(*e_.project, layer);
  neighbours_ = NeighboursIn(storey_);
  nearby_ = {neighbours_, &Neighbour::Reach};
  return range;
}

int PadModule::ConcreteKindOf(const PlacedPad& pad) const {
  return pad.record->concreteKind != 0 ? pad.record->concreteKind : e_.keyPlan.concrete[0];
}

void PadModule::BuildMembers(std::vector<MemberRow>& members) {
  FootingColumns columns(e_, e_.storey, WithinReach(e_.keyPlan.columnThickening));
  footings_.clear();
  for (const PlacedPad& pad : storey_.pads) {
    const IsolatedFootingPlacementRecord& record = *pad.record;
    const ColumnShape shape = pad.section->shape;
    if (record.dummy || shape < ColumnShape::Rectangle || shape > ColumnShape::Trapezoid) continue;
    const Box head = pad.section->slopeHeight != 0 || e_.spec.footingTopFormwork != 0 ? columns.TakeFor(pad.box) : Box{};
    // clang-format off
    members.push_back({pad.place, static_cast<int>(footings_.size()), {
        ConcreteKindOf(pad), record.section},
        {GridCode(e_.keyPlan.y, record.referenceY, record.referenceY), GridCode(e_.keyPlan.x, record.referenceX, record.referenceX)},
        {head.Width(), head.Depth()}});  // what stands above the base is taken off for each size of head
    // clang-format on
    const bool turned = IsTurned(pad);
    footings_.push_back({&pad, turned ? Head{head.Depth(), head.Width()} : Head{head.Width(), head.Depth()}, turned});
  }
}

void PadModule::TakeoffGroup(std::span<const MemberRow> members) {
  std::vector<Footing> footings;
  for (const MemberRow& member : members) footings.push_back(footings_[static_cast<std::size_t>(member.number)]);
  const IsolatedFootingSectionRecord& section = *footings[0].placed->section;
  BeginBlock(e_, section.tallyGroup, ConcreteKindOf(*footings[0].placed), section.name.view());
  e_.csv.SetSection(section.name.view());

  const PadGroup group(footings);
  AddBaseConcrete(e_, group);
  AddSideFormwork(e_, group);
  DeductSlabs(e_, group, storey_.slabs);
  AddBaseBars(e_, group);
  AddUpperParts(e_, group);
  DeductNeighbours(e_, group, nearby_);
  e_.out->EmitMemberResult(true);
}

}  // namespace
}  // namespace pad

void foundation::TakeoffPadFootings(engine::TakeoffEngineState& e) {
  pad::PadModule module(e);
  RunStep(e, module);
}
