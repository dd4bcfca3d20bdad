#include "takeoffcalc/progress_dialog.h"

#include <algorithm>

#include "common/core/number.h"
#include "takeoffcalc/keys.h"
#include "ui/messages.h"

using namespace ui;

namespace {

enum : int { kKind = 120, kFirst = 151, kLast, kStorey, kDone, kTotal, kPages, kDetails, kSubtotals, kFormulas, kStop = 112 };

const Control kControls[] = {
    // clang-format off
    {Frame,  299,     {4, 4, 56, 146}},
    {Label,  {121, 130}, {12, 11, 40, 10}, "独立基礎\t連続基礎\t********\t柱\t梁\t床　　板\t壁\t階　　段\t単 品 壁\t単 品 雑", {0, 14}},
    {Label,  100,     {70, 8, 34, 10}, "開始階 =\t終了階 =\t現在階 =", {0, 14}},
    {Label,  {kFirst, kStorey}, {106, 8, 60, 10}, "", {0, 14}},
    {Label,  100,     {70, 56, 18, 10}, "No.="},
    {Label,  kDone,   {88, 56, 18, 10}},
    {Label,  100,     {106, 56, 18, 10}, "  (/"},
    {Label,  kTotal,  {122, 56, 18, 10}},
    {Label,  100,     {140, 56, 6, 10}, ")"},
    {Label,  140,     {120, 74, 28, 10}, "明細表"},
    {Label,  140,     {158, 74, 36, 10}, "【 残 】"},
    {Label,  100,     {70, 88, 42, 10}, "用紙枚数 =\t明細件数 =\t小計件数 =\tｺﾒﾝﾄ件数 =", {0, 14}},
    {Label,  {kPages, kFormulas}, {114, 88, 80, 10}, "", {0, 14}},
    {Button, kStop,   {70, 154, 60, 14}, "中 止 [ESC]"},
    // clang-format on
};
constexpr Colour kDarkGrey = {32, 32, 32}, kGrey = {128, 128, 128}, kGreen = {0, 255, 0};
const Tint kTints[] = {{299, kBlack, kLightGrey}, {{121, 130}, kGrey, kLightGrey}, {140, kDarkGrey, kLightGrey}};
const Layout IDD_DIALOG_2 = {"拾い出し処理中", 200, 174, kControls, kTints, {193, 193, 193}};

std::string Counts(int used, int limit, const char* unit) { return Format("%6d%s : %6d%s", used, unit, limit - used, unit); }

}  // namespace

Hir_2::Hir_2(Dialog& main, const TakeoffSession& session, std::shared_ptr<const engine::ProjectSnapshot> project)
    : Dialog(&main, IDD_DIALOG_2, IDA_ACCEL_1), folder_(session.Folder()), options_(session.options), project_(std::move(project)) {
  SetText(kFirst, session.plan.storeyName[options_.word[TakeoffOptions::FirstStorey] - 1].view());
  SetText(kLast, session.plan.storeyName[options_.word[TakeoffOptions::LastStorey] - 1].view());
}

void Hir_2::EvInitDialog() {
  ShowAll();
  for (const TakeoffStep& step : steps_)
    if (Chosen(step)) SetTint({kKind + step.number, kBlue, kLightGrey});
  const auto first = std::ranges::find_if(steps_, [&](const TakeoffStep& step) { return Chosen(step); });
  Prepare(static_cast<int>(first - steps_.begin()), 1000);
}

void Hir_2::ShowAll() {
  SetText(kStorey, storey_);
  SetText(kDone, Format("%4d", done_));
  SetText(kTotal, Format("%4d", total_));
  SetText(kPages, Counts(counts_.pages, 5000, "枚"));
  SetText(kDetails, Counts(counts_.details, 120000, "件"));
  SetText(kSubtotals, Counts(counts_.subtotals, 14000, "件"));
  SetText(kFormulas, Counts(counts_.formulas, 12000, "件"));
}

void Hir_2::EvCommand(int key) {
  if (key != kStop) return;
  FlashButton(kStop);
  Command(kStop);
}

void Hir_2::Command(int id) {
  if (id == kStop) stopAsked_ = true;  // a kind that has begun is finished first
}

void Hir_2::Prepare(int row, int ms) {
  if (row < static_cast<int>(steps_.size()) && Chosen(steps_[static_cast<std::size_t>(row)]))
    SetTint({kKind + steps_[static_cast<std::size_t>(row)].number, kBlack, kGreen});
  StartTimer(row, ms);
}

void Hir_2::EvTimer(int row) {
  if (row == static_cast<int>(steps_.size())) return End(1);
  if (stopAsked_) return AskToStop(row);
  const TakeoffStep& step = steps_[static_cast<std::size_t>(row)];
  if (Chosen(step)) {
    engine::TakeoffEngineState e;
    e.folder = folder_;
    e.project = project_;
    e.progress = this;
    step.takeOff(e);
    ShowAll();
    SetTint({kKind + step.number, e.options.word[step.pendingWord] == 0 ? kGrey : kBlue, kLightGrey});
    if (e.Stopped()) return End(999);
  }
  Prepare(row + 1, row + 1 == static_cast<int>(steps_.size()) ? 1000 : 100);
}

void Hir_2::AskToStop(int row) {
  if (platform::Ask(Handle(), "処理を中断しますか？", "確　認！", platform::Icon::Information, platform::OnEnter::No)) return End(999);
  stopAsked_ = false;
  Prepare(row, 100);
}

void Hir_2::End(int result) {
  result_ = result;
  Close();
}

void Hir_2::Report() { platform::Post(Owner().Handle(), {UM_TAKEOFF_DONE, result_}); }
