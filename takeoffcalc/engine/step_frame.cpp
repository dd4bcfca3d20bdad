#include "takeoffcalc/engine/step_frame.h"

#include <algorithm>
#include <tuple>

#include "common/core/number.h"
#include "takeoffcalc/engine/progress.h"

namespace engine {

namespace {

using Options = TakeoffOptions;

RunOptions OptionsOf(const Options& options, int pending) {
  const auto chosen = [&](Options::Word word) { return options.word[word] != 0; };
  return {
      options.word[Options::FirstStorey],
      options.word[Options::LastStorey],
      {chosen(Options::TakeConcrete), chosen(Options::TakeFormwork), chosen(Options::TakeBars)},
      chosen(Options::DetailList),
      chosen(Options::FormulaList),
      pending == 2 ? 1 : 50,
  };
}

void ShowMembers(const TakeoffEngineState& e, int done, int total) {
  if (e.progress) e.progress->ShowMembers(done, total);
}

std::string_view StoreyName(const TakeoffEngineState& e, int storey) { return e.keyPlan.storeyName[storey - 1].view(); }

// Sets up the state, lets the module work and ends the step. Without work the step only counts as done.
template <class HasWork, class Work>
bool RunFrame(TakeoffEngineState& e, const StepTraits& traits, HasWork hasWork, Work work) {
  const Owner owner = BoxOwner(e);
  const auto fail = [&] {
    e.status = EngineStatus::Stop;
    return false;
  };
  if (!ReadTakeoffOptions(owner, e.folder, e.options)) return fail();
  const int pending = e.options.word[traits.pendingWord];
  if (pending == 0) return true;
  if (!e.project) e.project = std::make_shared<ProjectSnapshot>(owner, e.folder);
  if (e.project->Failed()) return fail();
  e.keyPlan = e.project->Plan();
  e.spec = e.project->Spec();
  if (!hasWork()) {
    e.options.word[traits.pendingWord] = 0;
    return UpdateRecord<Options>(owner, PathOf(e.folder, "d-hir.dat"), [&](Options& stored) { stored.word[traits.pendingWord] = 0; });
  }
  e.run = OptionsOf(e.options, pending);
  e.storeyCount = Storeys(e.keyPlan);
  e.run.startStorey = std::max(e.run.startStorey, 1);
  e.run.endStorey = std::min(e.run.endStorey, e.storeyCount + 1);
  for (std::size_t kind = 1; kind <= 8; ++kind) e.strengths[kind] = NumberInName(e.keyPlan.concreteName[kind - 1].view());

  ResultWriter writer(e);
  e.status = traits.status;
  e.out = &writer;
  const bool stored = writer.Open() && (work(), writer.Finish(traits.pendingWord));
  e.out = nullptr;
  return stored || fail();
}

// The storeys whose members have got pages
class IndexedStoreys {
 public:
  IndexedStoreys(const TakeoffEngineState& e, idx_xx& index) : e_(e), index_(index) {}
  void Begin(const StoreyRange& range) {
    index_.SetRange(range.first, range.last, range.lastInUse);
    index_.Clear();
    index_.nextSequence = 0;
  }
  void Store(const StoreyRange& range) {
    index_.Write(BoxOwner(e_), e_.folder, e_.keyPlan);
    stored_.push_back(range);
  }
  void Forget() {  // their pages do not exist
    for (const StoreyRange& range : stored_) {
      Begin(range);
      index_.Write({}, e_.folder, e_.keyPlan);
    }
  }

 private:
  const TakeoffEngineState& e_;
  idx_xx& index_;
  std::vector<StoreyRange> stored_;
};

void TakeoffGroup(TakeoffEngineState& e, MemberModule& module, std::span<const MemberRow> members) {
  const StepTraits& traits = module.Traits();
  e.group = {};
  e.group.first = static_cast<int>(members.data() - e.members.data()) + 1;
  e.group.count = static_cast<int>(members.size());
  e.group.end = e.group.first + e.group.count;
  e.group.sequence = module.Index().nextSequence;
  e.csv.Clear();
  module.TakeoffGroup(members);

  for (int member = e.group.first; member < e.group.end && !e.csv.Empty(); ++member)
    e.out->AddConcreteFormulaLine(Format("%d,%s,%d,%s,%3d,%s", e.storey, std::string(StoreyName(e, e.storey)).c_str(), traits.csvKind,
                                         traits.csvName, member, e.csv.Fields().c_str()));
  std::vector<int> places;
  for (const MemberRow& member : members) places.push_back(member.place);
  module.Index().AppendEntries(1, e.group.count + 1, e.out->Position(), places);
}

void TakeoffStorey(TakeoffEngineState& e, MemberModule& module) {
  std::stable_sort(e.members.begin(), e.members.end(), [](const MemberRow& a, const MemberRow& b) {
    return std::tie(a.alike, a.order, a.grid) < std::tie(b.alike, b.order, b.grid);
  });
  const std::span<const MemberRow> members = e.members;
  for (std::size_t first = 0; first < members.size() && !e.Stopped();) {
    std::size_t end = first + 1;
    while (end < members.size() && end - first < static_cast<std::size_t>(e.run.groupLimit) && members[end].alike == members[first].alike)
      ++end;
    TakeoffGroup(e, module, members.subspan(first, end - first));
    first = end;
    ShowMembers(e, static_cast<int>(end), static_cast<int>(members.size()));
  }
}

}  // namespace

void RunStep(TakeoffEngineState& e, MemberModule& module) {
  IndexedStoreys indexed(e, module.Index());
  const auto work = [&] {
    module.Start();
    for (int storey = e.run.startStorey; storey <= e.run.endStorey && !e.Stopped(); ++storey) {
      e.storey = storey;
      if (e.progress) e.progress->ShowStorey(StoreyName(e, storey));
      const StoreyRange range = module.LoadStorey(storey);
      e.members.clear();
      if (range.InUse() > 0) module.BuildMembers(e.members);
      ShowMembers(e, 0, static_cast<int>(e.members.size()));
      if (range.InUse() <= 0) continue;
      if (!e.members.empty()) {
        e.out->FlushSubtotals();
        e.out->AskForHeading();
        indexed.Begin(range);
        TakeoffStorey(e, module);
        indexed.Store(range);
      }
      module.StoreyDone();  // dummy members are built out, too
    }
  };
  if (!RunFrame(
          e, module.Traits(), [&] { return module.HasRegisteredSections(); }, work))
    indexed.Forget();
}

void RunStep(TakeoffEngineState& e, SingleItemModule& module) {
  const auto work = [&] {
    if (!module.Start()) return;
    const int items = module.Items();
    ShowMembers(e, 0, items);
    for (int item = 1; item <= items && !e.Stopped(); ++item) {
      module.TakeoffItem(item);
      ShowMembers(e, item, items);
    }
  };
  RunFrame(
      e, module.Traits(), [&] { return module.Items() > 0; }, work);
}

void BeginBlock(TakeoffEngineState& e, int tallyGroup, int concreteKind, std::string_view symbol) {
  e.group.tallyGroup = tallyGroup >= 1 && tallyGroup <= 30 ? tallyGroup : 0;  // 0: "その他"
  e.group.concreteKind = concreteKind >= 1 && concreteKind <= 8 ? concreteKind : 1;
  e.group.strength = e.strengths[static_cast<std::size_t>(e.group.concreteKind)];
  e.group.symbol = CutText(symbol, 6);
  e.rows.ClearMemberRows();
  e.rows.Head(0).symbol = e.group.symbol;
  e.out->ChangeTallyGroup();
}

int SingleItemConcreteKind(const TakeoffEngineState& e, int storey, int ownKind) {
  if (!e.run.materials.concrete && !e.run.materials.bars) return 1;  // formwork does not depend on it
  const int kind = ownKind != 0 ? ownKind : static_cast<int>(e.keyPlan.concrete[storey - 1]);
  return kind >= 1 && kind <= 8 ? kind : 1;
}

void ForEachStrength(const TakeoffEngineState& e, int first, int last, int ownKind, const std::function<void(int first, int last)>& take) {
  const auto strength = [&](int storey) { return e.strengths[static_cast<std::size_t>(SingleItemConcreteKind(e, storey, ownKind))]; };
  for (int from = std::max(first, e.run.startStorey), end = std::min(last, e.run.endStorey); from <= end && !e.Stopped();) {
    int to = from;
    while (to < end && strength(to + 1) == strength(from)) ++to;
    take(from, to);
    from = to + 1;
  }
}

}  // namespace engine
