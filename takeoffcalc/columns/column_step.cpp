#include "takeoffcalc/columns/column_step.h"

#include <map>
#include <memory>

#include "common/geometry/grid_codes.h"
#include "takeoffcalc/buildout/buildout.h"
#include "takeoffcalc/columns/column_group.h"
#include "takeoffcalc/engine/step_frame.h"

namespace columns {
namespace {

using Options = TakeoffOptions;

// The columns of three storeys at a time, each measured when the storey or the one above it is taken off
class MeasuredStoreys {
 public:
  explicit MeasuredStoreys(const TakeoffEngineState& e) : e_(e) {}
  struct Storey {
    StoreyMembers members;
    NearbyMembers nearby;
    std::vector<ColumnHeights> heights;  // of each column
  };
  const Storey* Measured(int storey);
  void Forget(int below) { storeys_.erase(storeys_.begin(), storeys_.lower_bound(below)); }

 private:
  Storey* Load(int storey);
  const TakeoffEngineState& e_;
  std::map<int, Storey> storeys_;
};

MeasuredStoreys::Storey* MeasuredStoreys::Load(int storey) {
  if (storey < 1 || storey > e_.storeyCount + 1) return nullptr;
  const auto [found, added] = storeys_.try_emplace(storey);
  if (added) {
    StoreyMembers& members = found->second.members = MembersOf(*e_.project, storey);
    FitFoundationSlabs(members);
    found->second.nearby = NearbyMembers(members);
  }
  return &found->second;
}

const MeasuredStoreys::Storey* MeasuredStoreys::Measured(int number) {
  Storey* storey = Load(number);
  if (!storey || !storey->heights.empty()) return storey;
  const auto members = [](const Storey* neighbour) { return neighbour ? &neighbour->nearby : nullptr; };
  const ColumnNeighbours around{&storey->nearby,
                                members(Load(number - 1)),
                                members(Load(number + 1)),
                                number > 1 ? ToMm(e_.keyPlan.height[number - 2]) : 0,
                                ToMm(e_.keyPlan.foundationDepth[0]),
                                number == 1};
  for (const PlacedColumn& column : storey->members.columns) storey->heights.push_back(MeasureColumn(column, around));
  return storey;
}

class ColumnModule : public MemberModule {
 public:
  explicit ColumnModule(TakeoffEngineState& e) : e_(e), storeys_(e), buildouts_(e, 'C') {}
  const StepTraits& Traits() const override {
    static constexpr StepTraits kTraits{EngineStatus::Columns, Options::KindPending + Options::kColumns, 1, "柱"};
    return kTraits;
  }
  bool HasRegisteredSections() const override { return HasSections(e_.keyPlan, KeyPlan::kColumns); }
  idx_xx& Index() override { return index_; }
  StoreyRange LoadStorey(int storey) override;
  void BuildMembers(std::vector<MemberRow>& members) override;
  void TakeoffGroup(std::span<const MemberRow> group) override;
  void StoreyDone() override;

 private:
  MeasuredColumn At(std::size_t column) const;
  bool InTheGround(const MeasuredColumn& column) const;

  TakeoffEngineState& e_;
  MeasuredStoreys storeys_;
  const MeasuredStoreys::Storey *storey_ = nullptr, *below_ = nullptr;
  idx_uc index_;
  buildout::Pass buildouts_;
};

StoreyRange ColumnModule::LoadStorey(int storey) {
  const StoreyRange range = e_.project->Block<ColumnPlacementRecord>(storey).range;
  storeys_.Forget(storey - 2);
  if (range.InUse() <= 0) return range;
  below_ = storeys_.Measured(storey - 1);
  storey_ = storeys_.Measured(storey);
  return range;
}

MeasuredColumn ColumnModule::At(std::size_t column) const {
  const ColumnHeights& heights = storey_->heights[column];
  const ColumnHeights* below =
      heights.below ? &below_->heights[static_cast<std::size_t>(heights.below - below_->members.columns.data())] : nullptr;
  return {&storey_->members.columns[column], &heights, below};
}

bool ColumnModule::InTheGround(const MeasuredColumn& column) const {
  return e_.storey == 1 || (column.heights->foot.OnFooting() && !column.placed->inclined);
}

void ColumnModule::BuildMembers(std::vector<MemberRow>& members) {
  for (std::size_t i = 0; i < storey_->members.columns.size(); ++i) {
    const MeasuredColumn column = At(i);
    const ColumnPlacementRecord& record = *column.placed->record;
    const ColumnHeights& heights = *column.heights;
    const ColumnShape shape = e_.project->Section<ColumnSectionRecord>(record.section)->shape;
    if (column.placed->dummy || (shape != ColumnShape::Circle && (shape < ColumnShape::Rectangle || shape > ColumnShape::NotchedCorners)))
      continue;

    const auto sectionOf = [](const PlacedColumn* other) { return other ? static_cast<int>(other->record->section) : 0; };
    // -1: a foundation column, which has the bars of its foot everywhere
    const int jointBelow = !column.below ? 0 : column.below->supported ? -1 : RoundToTens(column.below->deepestJoint);
    const Box cage = record.cageType != 0 ? column.placed->box : Box{};
    // clang-format off
    members.push_back({column.placed->place, static_cast<int>(i), {
        record.concreteKind.value, record.section,
        heights.supported + 2 * heights.foot.OnFooting(),
        heights.height, heights.supported ? heights.support.part : heights.deepestJoint,
        sectionOf(heights.below), sectionOf(heights.above),
        column.placed->inclined, heights.clear, heights.headBand,
        record.cageBarsAcross[1].value, record.cageBarsAcross[0].value,
        record.cageBarsAlong[1].value, record.cageBarsAlong[0].value, record.cageType,
        column.placed->stud, jointBelow, cage.Width(), cage.Depth()},
        {GridCode(e_.keyPlan.y, record.referenceY, record.referenceY), GridCode(e_.keyPlan.x, record.referenceX, record.referenceX)}});
    // clang-format on
  }
}

void ColumnModule::TakeoffGroup(std::span<const MemberRow> members) {
  std::vector<MeasuredColumn> columns;
  for (const MemberRow& member : members) columns.push_back(At(static_cast<std::size_t>(member.number)));
  const MeasuredColumn& first = columns[0];
  const ColumnPlacementRecord& record = *first.placed->record;
  const ColumnSectionRecord& section = *first.placed->section;
  const ColumnSectionRecord& named = *e_.project->Section<ColumnSectionRecord>(record.section);
  const bool foundation = first.heights->supported;

  const int ownGroup = e_.options.word[Options::FoundationColumnGroup];
  const int storeyKind = foundation ? e_.keyPlan.columnConcreteCopy : e_.keyPlan.columnConcrete[e_.storey - 1];
  BeginBlock(e_, foundation && ownGroup != 0 ? ownGroup : static_cast<int>(named.tallyGroup),
             record.concreteKind.value != 0 ? record.concreteKind.value : storeyKind, section.name.view());
  e_.csv.SetSection(named.name.view());
  e_.group.positionKind = KindCodeOf(*first.placed);

  const Mm thickening = InTheGround(first) ? WithinReach(e_.keyPlan.columnThickening) : 0;
  const auto size = [&](int own, int second) {  // a rectangle may have two
    const Mm mean =
        section.shape == ColumnShape::Rectangle && second != 0 ? WithinReach((std::int64_t{own} + second) / 2) : WithinReach(own);
    return mean + 2 * thickening;
  };
  const int along = section.sizeY != 0 ? section.sizeY : section.sizeX;
  const ColumnEnd other = OtherEndOf(section);
  const ColumnGroup group{columns,
                          section,
                          storey_->nearby,
                          size(section.sizeX, other.sizeX),
                          size(along, other.sizeY),
                          thickening,
                          CornerCuts(section.cutX, section.cutY)};
  AddConcrete(e_, group);
  AddFormwork(e_, group);
  if (e_.run.materials.bars) {
    AddMainBars(e_, group);
    AddHoops(e_, group);
    AddCageBars(e_, group);
  }
  DeductJointFormwork(e_, group);
  e_.out->EmitMemberResult(true);
}

void ColumnModule::StoreyDone() {
  const StoreyBuildouts storey = buildout::InWork(e_, storey_->members);
  buildouts_.Run(storey.members.columns, [&](std::size_t i) { return storey.LinesOf(storey.members.columns[i], storey_->heights[i]); });
}

}  // namespace

void TakeoffColumns(TakeoffEngineState& e) {
  ColumnModule module(e);
  RunStep(e, module);
}

}  // namespace columns
