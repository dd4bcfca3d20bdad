#include "takeoffcalc/slab/slab_step.h"

#include "common/geometry/grid_codes.h"
#include "takeoffcalc/buildout/buildout.h"
#include "takeoffcalc/engine/step_frame.h"
#include "takeoffcalc/slab/slab_group.h"

namespace slabs {
namespace {

using Options = TakeoffOptions;

class SlabModule : public MemberModule {
 public:
  explicit SlabModule(TakeoffEngineState& e) : e_(e), buildouts_(e, 'S') {}
  const StepTraits& Traits() const override {
    static constexpr StepTraits kTraits{EngineStatus::Slabs, Options::KindPending + Options::kSlabs, 3, "床版"};
    return kTraits;
  }
  bool HasRegisteredSections() const override { return HasSections(e_.keyPlan, KeyPlan::kSlabs); }
  idx_xx& Index() override { return index_; }
  StoreyRange LoadStorey(int storey) override;
  void BuildMembers(std::vector<MemberRow>& members) override;
  void TakeoffGroup(std::span<const MemberRow> members) override;
  void StoreyDone() override;

 private:
  TakeoffEngineState& e_;
  StoreyMembers storey_;
  std::vector<Panel> panels_;
  idx_us index_;
  buildout::Pass buildouts_;
};

StoreyRange SlabModule::LoadStorey(int storey) {
  const StoreyRange range = e_.project->Block<SlabPlacementRecord>(storey).range;
  if (range.InUse() <= 0) return range;
  storey_ = MembersOf(*e_.project, storey);
  panels_ = PanelsOf(storey_, e_.spec);
  return range;
}

void SlabModule::BuildMembers(std::vector<MemberRow>& members) {
  for (std::size_t i = 0; i < panels_.size(); ++i) {
    const Panel& panel = panels_[i];
    const auto& [first, second, third, fourth] = panel.edges;
    const ArcSlab& arc = panel.arc;
    std::array sizes{
        first.length, second.length, third.length, fourth.length, panel.trapezoid.base, panel.trapezoid.sides[0], panel.trapezoid.sides[1]};
    if (panel.IsArc()) sizes = {arc.length, arc.chord, arc.rise, arc.radius, arc.axisChord, arc.axisRise, arc.inset};
    const Box place = panel.place;
    // clang-format off
    members.push_back({panel.slab->place, static_cast<int>(i), {
        ConcreteKindOf(e_.keyPlan, e_.storey - 1, *panel.slab), panel.slab->record->section, static_cast<int>(panel.slab->shape),
        sizes[0], sizes[1], sizes[2], sizes[3], sizes[4], sizes[5], sizes[6],
        first.carrier, second.carrier, third.carrier, fourth.carrier,
        first.condition, second.condition, third.condition, fourth.condition,
        first.beside, second.beside, third.beside, fourth.beside,
        panel.turned},
        {GridCode(e_.keyPlan.y, place.low.y / 5, place.high.y / 5), GridCode(e_.keyPlan.x, place.low.x / 5, place.high.x / 5)}});
    // clang-format on
  }
}

void SlabModule::TakeoffGroup(std::span<const MemberRow> members) {
  std::vector<const Panel*> panels;
  for (const MemberRow& member : members) panels.push_back(&panels_[static_cast<std::size_t>(member.number)]);
  const SlabGroup group(panels);
  const SlabSectionRecord& section = group.Section();
  BeginBlock(e_, section.tallyGroup, ConcreteKindOf(e_.keyPlan, e_.storey - 1, *group.First().slab), section.name.view());
  e_.csv.SetSection(section.name.view());
  e_.group.positionKind = KindCodeOf(*group.First().slab);
  AddConcrete(e_, group);
  DeductFootings(e_, group, storey_.pads);
  AddFormwork(e_, group);
  AddBars(e_, group);
  e_.out->EmitMemberResult(true);

  if (!HasEdgeStrip(group) || e_.Stopped()) return;
  BeginBlock(e_, group.AsCantilever().stripTallyGroup, e_.group.concreteKind, section.name.view());
  AddEdgeStrip(e_, group);
  constexpr int kMark = 192;
  e_.rows.Head(0) = {"端部雑", kMark, 0};
  e_.out->EmitMemberResult();
}

void SlabModule::StoreyDone() {  // openings and voids
  const StoreyBuildouts storey = buildout::InWork(e_, storey_);
  buildouts_.Run(storey_.slabs, [&](std::size_t i) { return storey.LinesOf(storey_.slabs[i]); });
}

}  // namespace

void TakeoffSlabs(TakeoffEngineState& e) {
  SlabModule module(e);
  RunStep(e, module);
}

}  // namespace slabs
