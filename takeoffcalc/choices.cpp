// The choices of the main dialog: shown as the project has them; checked and stored before a run
#include <algorithm>

#include "common/core/number.h"
#include "common/files/record_files.h"
#include "takeoffcalc/engine/input_check.h"
#include "takeoffcalc/engine/result_files.h"
#include "takeoffcalc/main_dialog.h"
#include "takeoffcalc/main_layout.h"
#include "takeoffcalc/steps.h"

using enum TakeoffOptions::Word;

namespace {

constexpr struct {
  int box, word;
} kBoxes[] = {{kConcrete, TakeConcrete},    {kFormwork, TakeFormwork}, {kBars, TakeBars},
              {kTallyTables, TallyTables},  {kDetailList, DetailList}, {kFormulas, FormulaList},
              {kUnequalWelds, UnequalWelds}};
constexpr const char* kPlanEditor = "伏図入力処理";  // holds the members as long as it runs; old results would be lost for nothing
constexpr int kFirstMember = 210, kVersion = 880, kStockCode = 100, kDiameters = 12, kLastCounter = 63, kPrinted = 119;
constexpr int kWeldPlace[] = {EstimationSpec::kWeldedColumns, EstimationSpec::kWeldedBeams, EstimationSpec::kWeldedSlabs,
                              EstimationSpec::kWeldedWalls, EstimationSpec::kWeldedOthers};  // of the lists

}  // namespace

void Hir_1::ShowOptions() {
  const auto& [drive, plan, project, spec, options] = session_;
  std::vector<std::string> storeys, diameters, groups = {" 0: 変更しない"};
  for (int storey = 0; storey <= Storeys(plan) && !plan.storeyName[storey].view().empty(); ++storey)
    storeys.push_back(Format("%10s", std::string(plan.storeyName[storey].view()).c_str()));
  for (int i = 0; i < kDiameters; ++i) diameters.push_back(Format("D%2s", std::string(spec.diameter[0][i].view()).c_str()));
  for (int group = 1; group <= 30; ++group)
    groups.push_back(Format("%2d: %s", group, std::string(plan.tallyName[group - 1].view()).c_str()));
  const auto fill = [this](int list, const std::vector<std::string>& lines, int selected) {
    Fill(list, lines);
    lines_[list] = static_cast<int>(lines.size());
    Select(list, selected >= 0 && selected < lines_[list] ? selected : 0);
  };
  fill(kStartStorey, storeys, options.word[FirstStorey] - 1);
  fill(kEndStorey, storeys, options.word[LastStorey] - 1);
  fill(kFoundationColumns, groups, options.word[FoundationColumnGroup]);

  for (const TakeoffStep& step : TakeoffSteps()) Tick(kFirstMember + step.number, options.word[step.choiceWord]);
  for (const auto& [box, word] : kBoxes) Tick(box, options.word[word] != 0);
  for (int box = kIsolatedFootings; box <= kFormulas; ++box) ShowMark(box);
  Tick(kByStorey, options.word[TallyOptions] & 1);
  Tick(kBarsApart, options.word[TallyOptions] >> 1 & 1);

  const int stockFrom = options.word[StockLengths] - kStockCode;
  const bool inStock = stockFrom >= 1 && stockFrom <= kDiameters;
  Tick(inStock ? kInStock : kAsCalculated);
  fill(kStockFrom, diameters, inStock ? stockFrom - 1 : 0);
  for (int list = kWeldsOfColumns; list <= kWeldsOfOthers; ++list) {
    const int limit = spec.weldFrom[0][kWeldPlace[list - kWeldsOfColumns]];
    const auto found = std::ranges::find(diameters, Format("D%2d", limit));
    fill(list, diameters, static_cast<int>(found - diameters.begin()));
  }
}

bool Hir_1::ChoicesAreComplete() {
  const auto refuse = [this](const char* text, int focus) {
    platform::Beep();
    platform::Box(Handle(), text, "ERROR !");
    Focus(focus);
    return false;
  };
  const auto any = [this](ui::Ids boxes) {
    for (int box = boxes.first; box <= boxes.last; ++box)
      if (Ticked(box) != 0) return true;
    return false;
  };
  if (platform::FindTopLevel(kPlanEditor)) return refuse("伏図入力処理 が起動中です。\n\n終了してから実行して下さい。", Focused());
  if (Selected(kEndStorey) < Selected(kStartStorey)) return refuse("開始階　≦　終了階　で入力して下さい。！", kStartStorey);
  if (!any(kMemberBoxes)) return refuse("部材が選択されていません。！", kIsolatedFootings);
  return any(kMaterialBoxes) || refuse("材料が選択されていません。！", kConcrete);
}

void Hir_1::TakeChoices(TakeoffOptions& options) const {
  for (const auto& [first, last] :
       {std::pair<int, int>{PageMapFile, Volume99Lines - 1}, {TallyVersion, kLastCounter}, {BuildoutPageSlots, StoreyBuildoutGrand}})
    std::fill(options.word + first, options.word + last + 1, I32{1, 0, 0, 0});  // nothing is written yet
  options.word[FirstStorey] = Selected(kStartStorey) + 1;
  options.word[LastStorey] = Selected(kEndStorey) + 1;
  options.word[FoundationColumnGroup] = Selected(kFoundationColumns);
  std::fill_n(options.word + KindChoice, 20, I32{});
  for (const TakeoffStep& step : TakeoffSteps())
    options.word[step.choiceWord] = options.word[step.pendingWord] = Ticked(kFirstMember + step.number);
  for (const auto& [box, word] : kBoxes) options.word[word] = Ticked(box);
  options.word[TallyOptions] = Ticked(kByStorey) + 2 * Ticked(kBarsApart);
  options.word[StockLengths] = Ticked(kInStock) ? kStockCode + Selected(kStockFrom) + 1 : 0;
  options.word[kPrinted] = 0;
  options.word[DataVersion] = kVersion;
}

void Hir_1::TakeWeldLimits(EstimationSpec& spec) const {
  for (int list = kWeldsOfColumns; list <= kWeldsOfOthers; ++list)
    for (auto& limits : spec.weldFrom)
      limits[kWeldPlace[list - kWeldsOfColumns]] = Number(session_.spec.diameter[0][Selected(list)].view());
}

bool Hir_1::StoreChoices() {
  const std::string folder = session_.Folder();
  TakeoffOptions chosen = session_.options;
  TakeChoices(chosen);
  if (!engine::CheckInput(Handle(), folder, chosen)) return false;  // the results of before stay
  const auto store = [&]<class R>(const char* name, R& image, void (Hir_1::*take)(R&) const) {
    return UpdateRecord<R>(Handle(), PathOf(folder, name), [&](R& stored) {
      (this->*take)(stored);
      image = stored;
    });
  };
  if (!store("ksn.dat", session_.spec, &Hir_1::TakeWeldLimits) || !store("d-hir.dat", session_.options, &Hir_1::TakeChoices)) return false;
  ShowHint(kClearingHint);
  return engine::ClearResults(Handle(), folder, Ticked(kConcrete) != 0);
}
