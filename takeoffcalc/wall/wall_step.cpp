#include "takeoffcalc/wall/wall_step.h"

#include "common/geometry/grid_codes.h"
#include "takeoffcalc/buildout/buildout.h"
#include "takeoffcalc/engine/step_frame.h"
#include "takeoffcalc/wall/opening_group.h"
#include "takeoffcalc/wall/slits.h"
#include "takeoffcalc/wall/surroundings.h"

namespace walls {
namespace {

using Options = TakeoffOptions;

class WallModule : public MemberModule {
 public:
  explicit WallModule(TakeoffEngineState& e) : e_(e), slits_(e), buildouts_(e, 'W') {}
  const StepTraits& Traits() const override {
    static constexpr StepTraits kTraits{EngineStatus::Walls, Options::KindPending + Options::kWalls, 6, "壁"};
    return kTraits;
  }
  bool HasRegisteredSections() const override { return HasSections(e_.keyPlan, KeyPlan::kWalls); }
  idx_xx& Index() override { return index_; }
  void Start() override { slits_.Prepare(); }
  StoreyRange LoadStorey(int storey) override;
  void BuildMembers(std::vector<MemberRow>& members) override;
  void TakeoffGroup(std::span<const MemberRow> members) override;
  void StoreyDone() override;

 private:
  TakeoffEngineState& e_;
  Surroundings around_;
  int loaded_ = 0;  // the storey whose members these are
  SlitTotals slits_;
  idx_uw index_;
  buildout::Pass buildouts_;
};

StoreyRange WallModule::LoadStorey(int storey) {
  const StoreyRange range = e_.project->Block<WallPlacementRecord>(storey).range;
  if (range.InUse() <= 0) return range;
  around_.below = loaded_ == storey - 1 ? std::move(around_.storey) : MembersOf(*e_.project, storey - 1);
  around_.storey = MembersOf(*e_.project, storey);
  around_.nearby = NearbyMembers(around_.storey);
  around_.nearbyBelow = NearbyMembers(around_.below);
  loaded_ = storey;
  around_.above = {};
  around_.above.walls = PlacedIn<WallPlacementRecord, WallSectionRecord>(*e_.project, storey + 1);
  around_.height = storey > 1 ? ToMm(e_.keyPlan.height[storey - 2]) : 0;
  around_.onFoundation = storey == 2 || (storey > 2 && storey - 1 <= e_.keyPlan.foundationLayers);
  slits_.BeginStorey();
  return range;
}

void WallModule::BuildMembers(std::vector<MemberRow>& members) {
  const std::vector<PlacedWall>& walls = around_.storey.walls;
  for (std::size_t i = 0; i < walls.size(); ++i) {
    const WallPlacementRecord& record = *walls[i].record;
    if (record.dummy || !WallEdges::Of(record.edgeJointsAndForm).IsKnown()) continue;
    const auto& axis = record.axis;
    const WallExtraLengths extra = ExtraLengthsOf(record);
    // clang-format off
    members.push_back({walls[i].place, static_cast<int>(i), {
        record.concreteKind.value << 16 | record.section, static_cast<int>(record.shape),
        walls[i].length, walls[i].height, record.edgeJointsAndForm,
        static_cast<std::uint16_t>(extra.vertical), static_cast<std::uint16_t>(extra.horizontal),
        walls[i].place},  // each wall is its own entry
        {GridCode(e_.keyPlan.y, std::min(axis[1], axis[3]), std::max(axis[1], axis[3])),
         GridCode(e_.keyPlan.x, std::min(axis[0], axis[2]), std::max(axis[0], axis[2]))}});
    // clang-format on
  }
}

void WallModule::TakeoffGroup(std::span<const MemberRow> members) {
  const PlacedWall& placed = around_.storey.walls[static_cast<std::size_t>(members[0].number)];
  const WallPlacementRecord& record = *placed.record;
  const std::vector<Junction> junctions = JunctionsOf(placed, around_);
  const Situation place = SituationOf(placed, junctions, around_);
  Wall wall(placed, place);
  if (wall.SharesFaces(e_.spec)) wall.TakeShownEnds();

  const std::string_view name = placed.section->name.view();
  BeginBlock(e_, placed.section->tallyGroup,
             record.concreteKind.value != 0 ? int{record.concreteKind.value} : int{e_.keyPlan.concrete[e_.storey - 1]}, name);
  e_.csv.SetSection(name);
  e_.group.positionKind = KindCodeOf(placed);
  AddConcrete(e_, wall);
  AddFormwork(e_, wall);
  AddBars(e_, wall);
  AddSlitBars(e_, wall, slits_.AddSlits(wall));
  slits_.AddSealing(wall);
  AddPlacedOpenings(e_, wall);
  AddThroughBars(e_, wall);
  DeductContacts(e_, wall, placed, junctions, around_);
  e_.out->EmitMemberResult(true);
  slits_.AddMesh(MeshPieces(e_));
}

void WallModule::StoreyDone() {
  const StoreyBuildouts storey = buildout::InWork(e_, around_.storey);
  buildouts_.Run(storey.members.walls, [&](std::size_t i) { return storey.LinesOf(storey.members.walls[i], e_.project->Fittings()); });
  if (!e_.Stopped()) slits_.Store();
}

}  // namespace

void TakeoffWalls(TakeoffEngineState& e) {
  WallModule module(e);
  RunStep(e, module);
}

}  // namespace walls
