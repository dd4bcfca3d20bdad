// The estimator names the grades of steel and their hooks; and the list from which a grade is picked
#include "common/core/number.h"
#include "specedit/dialogs.h"
#include "ui/messages.h"
#include "ui/pick_list.h"

namespace specedit {

namespace {

using namespace ui;

constexpr int kHeading = 100, kNumber = 150, kList = 201, kToNextColumn = 100;
constexpr int kBends = std::extent_v<decltype(EstimationSpec::gradeHookFactor)>;
constexpr Ids kNames = {201, 220}, kHooks180 = {301, 320}, kHooks135 = {401, 420}, kHooks90 = {501, 520}, kAll = {201, 520};
constexpr Point kRow = {0, 13}, kBlock = {144, 0};

// clang-format off
const Control kControls[] = {
    {Label,  kHeading,  {6, 6, 138, 9}, "No. 規格名称  180ﾟ   135ﾟ    90ﾟ\tNo. 規格名称  180ﾟ   135ﾟ    90ﾟ", kBlock},
    {Label,  kNumber,   {8, 20, 10, 8}, " 1\t 2\t 3\t 4\t 5\t 6\t 7\t 8\t 9\t10\t11\t12\t13\t14\t15\t16\t17\t18\t19\t20", kRow, 10, kBlock},
    {Edit,   kNames,    {22, 18, 33, 12}, "", kRow, 10, kBlock},
    {Edit,   kHooks180, {58, 18, 27, 12}, "", kRow, 10, kBlock},
    {Edit,   kHooks135, {86, 18, 27, 12}, "", kRow, 10, kBlock},
    {Edit,   kHooks90,  {114, 18, 27, 12}, "", kRow, 10, kBlock},
    {Button, kF10,      {67, 153, 74, 14}, kConfirmCaption},
    {Button, kEscape,   {153, 153, 74, 14}, kCancelCaption},
    {Label,  kHintLine, {6, 172, 284, 9}},
};
const Tint kTints[] = {{kHeading, kYellow, kBlue}, {kAll, kBlack, kLightYellow}, {kHintLine, kRed}};
const Layout IDD_DIALOG_21 = {"鉄筋の規格名称・フック長の設定", 294, 184, kControls, kTints, kLightGrey};

const Rules kRules = {
    .fields = {
        {kNames,    6, "%s", "※ 鉄筋の規格名を入力して下さい。"},
        {kHooks180, 5, "%s", "※ 鉄筋のフック長を、鉄筋の径に対する倍率で入力して下さい。(180ﾟ)"},
        {kHooks135, 5, "%s", "※ 鉄筋のフック長を、鉄筋の径に対する倍率で入力して下さい。(135ﾟ)"},
        {kHooks90,  5, "%s", "※ 鉄筋のフック長を、鉄筋の径に対する倍率で入力して下さい。( 90ﾟ)"},
    },
    .moves = {
        {kEnter, kHooks90, By(kNames.first + 1 - kHooks90.first), kF10}, {kEnter, kAll, By(kToNextColumn)},
        {kUp, kAll, By(-1)}, {kDown, kAll, By(+1)},
    },
    .report = {UM_BAR_GENERAL_CHILD_DONE},
    .endsCalculator = true,
    .restingHint = "※【F10】確  定    【ESC】取り消し",
};

const Control kListControls[] = {{Label, kHeading, {2, 2, 56, 8}, "No. 規格名称"}, {List, kList, {2, 12, 56, 96}}};
const Tint kListTints[] = {{kHeading, kYellow}};
const Layout IDD_DIALOG_23 = {"", 60, 110, kListControls, kListTints, kDarkBlue};
// clang-format on

std::string FactorText(double factor) { return factor == 0 ? "" : Format("%5.2f", factor); }

class Ksn_21 : public SettingsDialog {
 public:
  Ksn_21(Dialog& owner, Session& session) : SettingsDialog(owner, session, IDD_DIALOG_21, kRules) {}

 private:
  static int HookField(int bend, int grade) { return kHooks180.first + kToNextColumn * bend + grade; }  // EstimationSpec::GradeBend

  void ShowSpec() override {
    for (int grade = 0; grade < EstimationSpec::kGrades; ++grade) {
      SetEntry(kNames.first + grade, std::string(session_.spec.gradeName[grade].view()));
      for (int bend = 0; bend < kBends; ++bend)
        SetEntry(HookField(bend, grade), FactorText(session_.spec.gradeHookFactor[bend][grade] * 0.01));
    }
  }

  bool TakeEntry(int id, std::string& text) override {
    if (kNames.Has(id)) return true;
    const double factor = text.empty() ? 0 : TypedNumber(text);
    if (!(factor >= 0 && factor <= 99.99)) return Refuse(id, "0 ～ 99.99 の範囲内で入力して下さい。", "入力エラー!", Loud);
    text = FactorText(factor);
    return true;
  }

  bool StoreSpec() override {
    for (int grade = 0; grade < EstimationSpec::kGrades; ++grade) {
      session_.spec.gradeName[grade].set(Entry(kNames.first + grade));
      for (int bend = 0; bend < kBends; ++bend)
        session_.spec.gradeHookFactor[bend][grade] = ParseDigitsWithoutPoint(Entry(HookField(bend, grade)));
    }
    return true;
  }
};

class Ksn_23 : public PickList {
 public:
  Ksn_23(Dialog& owner, const Session& session) : PickList(owner, IDD_DIALOG_23, IDA_ACCEL_3) {
    Fill(kList, NumberedLines(session.spec.gradeName));
  }

 private:
  void EvSelChange(int) override {
    const int line = Selected(kList);
    if (line < 0) return platform::Beep(), void(Owner().Focus(Owner().Focused()));
    Select(kList, -1);  // the next range may get the same grade
    Pick(Format("%2d", line + 1));
  }
};

}  // namespace

std::unique_ptr<Dialog> GradeDialog(Dialog& owner, Session& session) { return std::make_unique<Ksn_21>(owner, session); }
std::unique_ptr<Dialog> GradeList(Dialog& owner, const Session& session) { return std::make_unique<Ksn_23>(owner, session); }

}  // namespace specedit
