// The choices of the main dialog: shown as the project has them; checked and stored before a run
#include <algorithm>

#include "common/core/number.h"
#include "common/files/old_sizes.h"
#include "common/files/printing.h"
#include "common/files/takeoff_mark.h"
#include "common/records/member_files.h"
#include "common/records/programs.h"
#include "takeoffcalc/engine/input_check.h"
#include "takeoffcalc/engine/left_out.h"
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
// As those of the sections, they keep to themselves until their end what is entered, or hold the members: a take-off would miss it
constexpr MenuProgram kEditors[] = {kPlanedit, kGridedit, kSpecedit, kFitsect};
constexpr int kFirstMember = 210, kStockCode = 100, kDiameters = EstimationSpec::kDiameters, kPrinted = 119;
constexpr int kWeldPlace[] = {EstimationSpec::kWeldedColumns, EstimationSpec::kWeldedBeams, EstimationSpec::kWeldedSlabs,
                              EstimationSpec::kWeldedWalls, EstimationSpec::kWeldedOthers};  // of the lists

const char* RunningProgram() {  // that a take-off has to wait for
  if (ReportsArePrinted()) return kTallyprint.title;
  const auto runs = [](const char* title) { return platform::FindTopLevel(title) != 0; };
  const auto editor = std::ranges::find_if(kEditors, runs, &MenuProgram::title);
  if (editor != std::end(kEditors)) return editor->title;
  const auto sections = std::ranges::find_if(kSectionFiles, runs, &SectionFile::title);
  return sections != std::end(kSectionFiles) ? sections->title : nullptr;
}

}  // namespace

void Hir_1::ShowOptions() {
  const auto& [drive, plan, project, spec, options] = session_;
  std::vector<std::string> storeys, diameters, groups = {" 0: 変更しない"};
  for (int storey = 1; storey <= Storeys(plan) + 1; ++storey)  // also one that has no name yet
    storeys.push_back(Format("%10s", std::string(StoreyName(plan, storey)).c_str()));
  for (int i = 0; i < kDiameters; ++i) diameters.push_back(Format("D%2s", std::string(spec.diameter[0][i].view()).c_str()));
  for (int group = 1; group <= 30; ++group)
    groups.push_back(Format("%2d: %s", group, std::string(plan.tallyName[group - 1].view()).c_str()));
  const auto fill = [this](int list, const std::vector<std::string>& lines, int selected) {
    Fill(list, lines);
    lines_[list] = static_cast<int>(lines.size());
    Select(list, selected >= 0 && selected < lines_[list] ? selected : 0);
  };
  fill(kStartStorey, storeys, options.word[FirstStorey] - 1);
  fill(kEndStorey, storeys, std::min<int>(options.word[LastStorey], static_cast<int>(storeys.size())) - 1);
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
  if (const char* const program = RunningProgram())
    return refuse(Format("%s が起動中です。\n\n終了してから実行して下さい。", program).c_str(), Focused());
  if (Selected(kEndStorey) < Selected(kStartStorey)) return refuse("開始階　≦　終了階　で入力して下さい。！", kStartStorey);
  if (!any(kMemberBoxes)) return refuse("部材が選択されていません。！", kIsolatedFootings);
  return any(kMaterialBoxes) || refuse("材料が選択されていません。！", kConcrete);
}

void Hir_1::TakeChoices(TakeoffOptions& options) const {
  for (const auto& [first, last] :
       {std::pair<int, int>{PageMapFile, Volume99Lines - 1}, {TallyVersion, LastCounter}, {BuildoutPageSlots, StoreyBuildoutGrand}})
    std::fill(options.word + first, options.word + last + 1, I32{1, 0, 0, 0});  // nothing is written yet
  options.word[FirstStorey] = Selected(kStartStorey) + 1;
  options.word[LastStorey] = Selected(kEndStorey) + 1;
  options.word[FoundationColumnGroup] = Selected(kFoundationColumns);
  std::fill_n(options.word + KindChoice, 20, I32{});
  for (const TakeoffStep& step : TakeoffSteps())
    options.word[step.choiceWord] = options.word[step.pendingWord] = Ticked(kFirstMember + step.number);
  for (const auto& [box, word] : kBoxes) options.word[word] = Ticked(box);
  options.word[kTallyPending] = Ticked(kTallyTables);
  options.word[TallyOptions] = Ticked(kByStorey) + 2 * Ticked(kBarsApart);
  options.word[StockLengths] = Ticked(kInStock) ? kStockCode + Selected(kStockFrom) + 1 : 0;
  options.word[kPrinted] = 0;
  options.word[DataVersion] = TakeoffOptions::kVersion;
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
  if (!engine::CheckInput(Handle(), folder, chosen) || !AcceptsOldSizes(Handle(), folder)) return false;  // the results of before stay
  const auto store = [&]<class R>(const char* name, R& image, void (Hir_1::*take)(R&) const) {
    return UpdateRecord<R>(Handle(), PathOf(folder, name), [&](R& stored) {
      (this->*take)(stored);
      image = stored;
    });
  };
  if (!store("ksn.dat", session_.spec, &Hir_1::TakeWeldLimits)) return false;
  project_ = std::make_shared<engine::ProjectSnapshot>(Handle(), folder);
  if (project_->Failed()) return false;
  const std::string bars = engine::UnknownBars(*project_, chosen);
  if (!bars.empty() && !platform::Ask(Handle(), bars + "\nこれらの鉄筋は、拾い出されません。続けますか？", "警告！",
                                      platform::Icon::Question, platform::OnEnter::No))
    return false;
  if (!store("d-hir.dat", session_.options, &Hir_1::TakeChoices)) return false;
  ShowHint(kClearingHint);
  return engine::ClearResults(Handle(), folder, Ticked(kConcrete) != 0);
}
