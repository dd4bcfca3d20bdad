#include "takeoffcalc/slab/stair_step.h"

#include "takeoffcalc/engine/record_file.h"
#include "takeoffcalc/engine/step_frame.h"
#include "takeoffcalc/slab/stair_parts.h"

namespace stairs {
namespace {

class Stairs : public SingleItemModule {
 public:
  explicit Stairs(TakeoffEngineState& e) : e_(e) {}
  const StepTraits& Traits() const override {
    static constexpr StepTraits kTraits{EngineStatus::Stairs, TakeoffOptions::KindPending + TakeoffOptions::kStairs};
    return kTraits;
  }
  int Items() const override { return e_.keyPlan.nextStair - 1; }
  bool Start() override { return file_.Open(e_); }
  void TakeoffItem(int item) override;

 private:
  void TakeStoreys(const StairRecord& stair, int first, int last);
  template <class Take>
  void TakeBlock(std::string_view symbol, int tallyGroup, int lastStorey, Take take);

  TakeoffEngineState& e_;
  RecordFile<StairRecord> file_{"Q-K.DAT"};
};

bool IsTallyGroup(int group) { return group >= 1 && group <= 30; }

void Stairs::TakeoffItem(int item) {
  const std::optional<StairRecord> stair = file_.Read(item);
  if (!stair || !IsTallyGroup(stair->tallyGroups / 100)) return;
  const auto exists = [&](int storey) { return storey >= 1 && storey <= e_.storeyCount + 1; };
  if (!exists(stair->firstStorey) || !exists(stair->lastStorey)) return;
  ForEachStrength(e_, stair->firstStorey, stair->lastStorey, 0, [&](int first, int last) { TakeStoreys(*stair, first, last); });
}

// The rows of a block that has any are tallied in its own group, where it has one
template <class Take>
void Stairs::TakeBlock(std::string_view symbol, int tallyGroup, int lastStorey, Take take) {
  if (e_.Stopped()) return;
  constexpr int kPlaces = 5;  // lines that its heading and subtotals need on the page
  BeginBlock(e_, e_.group.tallyGroup, e_.group.concreteKind, symbol);
  take();
  if (e_.rows.CommonRows() > 0 && IsTallyGroup(tallyGroup)) {
    e_.group.tallyGroup = tallyGroup;
    e_.out->ChangeTallyGroup();
  }
  e_.out->WriteSingleItemHeading(lastStorey, kPlaces);
  e_.out->EmitMemberResult();
}

void Stairs::TakeStoreys(const StairRecord& stair, int first, int last) {
  const int flights = stair.tallyGroups / 100, landings = stair.tallyGroups % 100;
  e_.storey = first;
  e_.group = {};
  e_.group.tallyGroup = flights;
  e_.group.concreteKind = SingleItemConcreteKind(e_, first);
  TakeBlock(stair.symbol.view(), flights, last, [&] {
    for (const std::size_t flight : {0u, 1u}) TakeFlight(e_, stair, flight);
  });
  TakeBlock("", flights, last, [&] { TakeExtraBars(e_, stair); });
  TakeBlock("ｵﾄﾞﾘﾊﾞ", landings, last, [&] {
    for (const std::size_t landing : {0u, 1u}) TakeLanding(e_, stair, landing);
  });
  TakeBlock("ﾃｽﾘ", stair.handrailTallyGroup, last, [&] {
    for (std::size_t wall = 0; wall < std::size(stair.handrailWall); ++wall) TakeHandrailWall(e_, stair, wall);
  });
  e_.out->FlushSubtotals();
  e_.out->AskForHeading();
}

}  // namespace

void BeginPart(TakeoffEngineState& e, int count) {
  e.group.count = count;
  if (e.rows.CommonRows() > 0) e.rows.AddBlankRow();
}

Anchored::Anchored(int flags) : along{(flags >> 3 & 7) != 0, (flags & 7) != 0}, across{(flags >> 9) != 0, (flags >> 6 & 7) != 0} {}

void TakeExtraBars(TakeoffEngineState& e, const StairRecord& stair) {
  for (std::size_t i = 0; e.run.materials.bars && i < std::size(stair.extraBars); ++i) {
    const int bars = stair.extraBars[i];
    const Mm length = WithinReach(stair.extraBarLength[i]);
    if (bars / 100 <= 0 || length <= 0) return;
    AddStairBars(e, {bars % 100, 1, length, {}, bars / 100, kOtherBar, 0});
  }
}

void AddFormula(TakeoffEngineState& e, Column column, FormulaText text) {
  auto& lines = e.rows.formulas[static_cast<std::size_t>(column)];
  const std::vector<std::string> added = CutFormula(text.Whole());
  const bool repeats = lines.size() >= added.size() && std::equal(added.rbegin(), added.rend(), lines.rbegin());
  if (!repeats) text.Flush(e, column);
}

void TakeoffStairs(TakeoffEngineState& e) {
  Stairs stairs(e);
  RunStep(e, stairs);
}

}  // namespace stairs
