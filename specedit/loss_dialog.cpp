// The estimator enters the loss rate and the weight of each bar of a group
#include "common/core/number.h"
#include "specedit/dialogs.h"
#include "specedit/group_dialog.h"
#include "specedit/tally_places.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using namespace ui;

constexpr int kHeading = 100, kTable = 199, kProductTitle = 300, kProduct = 401;
constexpr Ids kSizes = {151, 162}, kLosses = {201, 212}, kWeights = {221, 232};
constexpr Ids kHoopSizes = {121, 128}, kHoopLosses = {301, 308}, kHoopWeights = {311, 318};  // of high-strength bars
constexpr const char *kColumns = "　径　　ﾛｽ %  単重 kg/m", *kLossHint = "※　鉄筋のロス率を入力して下さい。",
                     *kWeightHint = "※　単位重量(kg/m)を入力して下さい。";

// clang-format off
const Control kControls[] = {
    {Frame,  kTable,        {6, 19, 122, 158}},
    {Label,  kHeading,      {9, 22, 14, 8}, "No."},
    {Label,  kHeading,      {26, 22, 98, 8}, kColumns},
    {Label,  kHeading,      {9, 33, 10, 8}, " 1\t 2\t 3\t 4\t 5\t 6\t 7\t 8\t 9\t10\t11\t12", {0, 12}},
    {Label,  kSizes,        {28, 33, 22, 8}, "", {0, 12}},
    {Edit,   kLosses,       {53, 31, 27, 11}, "", {0, 12}},
    {Edit,   kWeights,      {85, 31, 32, 11}, "", {0, 12}},
    {Frame,  kTable,        {134, 19, 148, 46}},
    {Label,  kProductTitle, {138, 23, 100, 8}, "※高強度せん断補強筋"},
    {Label,  kProduct,      {138, 35, 140, 26}},
    {Frame,  kTable,        {134, 67, 148, 110}},
    {Label,  kHeading,      {149, 70, 14, 8}, "No."},
    {Label,  kHeading,      {166, 70, 98, 8}, kColumns},
    {Label,  kHeading,      {149, 81, 10, 8}, " 1\t 2\t 3\t 4\t 5\t 6\t 7\t 8", {0, 12}},
    {Label,  kHoopSizes,    {168, 81, 24, 8}, "", {0, 12}},
    {Edit,   kHoopLosses,   {193, 79, 27, 11}, "", {0, 12}},
    {Edit,   kHoopWeights,  {225, 79, 32, 11}, "", {0, 12}},
    {Button, kF10,          {64, 181, 74, 14}, kConfirmCaption},
    {Button, kEscape,       {150, 181, 74, 14}, kCancelCaption},
    {Tabs,   kGroupTabs,    {0, 2, 287, 14}},
    {Label,  kHintLine,     {6, 199, 276, 9}},
};
const Tint kTints[] = {
    {kTable, kBlack, kLightGrey}, {kHeading, kBlue, kLightGrey}, {kSizes, kBlue, kLightGrey}, {kHoopSizes, kBlue, kLightGrey},
    {kProductTitle, kRed, kLightGrey}, {kProduct, kBlue, kLightGrey}, {kHintLine, kRed},
};
const Layout IDD_DIALOG_7 = {"鉄筋のロス率", 287, 211, kControls, kTints, kLightYellow};

Rules LossRules() {
  Rules rules = {
      .fields = {{kLosses, 5, "%5.1f", kLossHint}, {kHoopLosses, 5, "%5.1f", kLossHint},
                 {kWeights, 6, "%6.3f", kWeightHint}, {kHoopWeights, 6, "%6.3f", kWeightHint}},
      .moves = {
          {kUp, kWeights.first, kLosses.last}, {kUp, kHoopLosses.first, kWeights.last}, {kUp, kHoopWeights.first, LastOf(kHoopLosses)},
          {kUp, kF10, LastOf(kHoopWeights), kWeights.last}, {kUp, {kLosses.first, kHoopWeights.last}, By(-1)},
      },
      .report = {UM_MENU_CHILD_DONE, kF7},
      .endsCalculator = true,
      .restingHint = kRestingHint,
  };
  for (const int key : {int{kEnter}, int{kDown}}) {
    rules.moves.insert(rules.moves.end(), {
        {key, kLosses, By(+1), kWeights.first}, {key, kWeights.last, kHoopLosses.first, kF10}, {key, kWeights, By(+1)},
        {key, kHoopLosses, By(+1), kHoopWeights.first}, {key, kHoopWeights, By(+1), kF10},
    });
  }
  return rules;
}
// clang-format on

class Ksn_70 : public GroupDialog {
 public:
  Ksn_70(Dialog& menu, Session& session) : GroupDialog(menu, session, IDD_DIALOG_7, LossRules()) {}

 private:
  I32& LossOf(int id) {
    return kLosses.Has(id) ? work_.lossRate[group_][id - kLosses.first] : work_.highStrengthLossRate[group_][id - kHoopLosses.first];
  }
  F64& WeightOf(int id) {
    if (kWeights.Has(id)) return work_.unitWeight[group_][id - kWeights.first];
    return work_.tallyColumnWeight[group_][EstimationSpec::kStandardDiameters + id - kHoopWeights.first];
  }

  void ShowRow(int label, const std::string& name, int loss, int weight, bool exists) {
    SetText(label, exists ? name : "");
    SetEntry(loss, exists ? Format("%5.1f", LossOf(loss) * 0.1) : "");
    SetEntry(weight, exists ? Format("%6.3f", double{WeightOf(weight)}) : "");
    for (const int id : {loss, weight}) Enable(id, exists);
  }

  void ShowGroupTab() override {
    for (int i = 0; i < EstimationSpec::kDiameters; ++i)
      ShowRow(kSizes.first + i, MainSymbol().append(work_.diameter[group_][i].view()), kLosses.first + i, kWeights.first + i, true);
    const int bars = HighStrengthBarsOf(work_, group_);
    SetText(kProduct, bars > 0 ? work_.productName[group_].view() : "設定なし");
    for (int i = 0; i < EstimationSpec::kHighStrengthBars; ++i) {
      std::string name(work_.hoopSymbol[group_].view());
      name += work_.tallyColumn[group_][EstimationSpec::kStandardDiameters + i].view();
      ShowRow(kHoopSizes.first + i, name, kHoopLosses.first + i, kHoopWeights.first + i, i < bars);
    }
  }

  bool TakeEntry(int id, std::string& text) override {
    const bool loss = kLosses.Has(id) || kHoopLosses.Has(id);
    const double value = TypedNumber(text), weight = Real(Format("%6.3f", value));  // as it will be shown
    if (!(loss ? value >= 0 && value <= 999.9 : weight > 0 && weight < 100)) return Refuse(id, kInputError, "ERROR");
    if (loss)
      LossOf(id) = ParseDigitsWithoutPoint(Format("%5.1f", value));
    else
      WeightOf(id) = weight;
    return true;
  }

  bool StoreSpec() override {
    for (int group = 0; group < EstimationSpec::kGroups; ++group) WeighTallyColumns(work_, group);
    session_.spec = work_;
    return true;
  }
};

}  // namespace

std::unique_ptr<Dialog> LossDialog(Dialog& menu, Session& session) { return std::make_unique<Ksn_70>(menu, session); }

}  // namespace specedit
