// The estimator says which joints and openings are deducted from the formwork, and what is added to it
#include "common/core/number.h"
#include "specedit/dialogs.h"
#include "ui/figure.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using namespace ui;

constexpr int kHeading = 100, kCell = 199, kTitle = 200, kPanel = 299, kUnit = 500, kReveals = 209, kRevealKind = 210;
constexpr Ids kLimits = {201, 203}, kSwitches = {204, 208};

// clang-format off
const Control kControls[] = {
    {Label,    kHeading,    {4, 4, 130, 9}, "(1) 接続部型枠の差引き下限値\t(2) その他", {160, 0}},
    {Frame,    kCell,       {4, 16, 156, 12}},
    {Frame,    kCell,       {4, 28, 100, 55}, "\t\t", {0, 55}},
    {Frame,    kPanel,      {104, 28, 56, 55}, "\t\t", {0, 55}},
    {Label,    kTitle,      {6, 18, 152, 8}, "No.  接続部材   下限値     参考図"},
    {Label,    kTitle,      {9, 51, 8, 8}, "1\t2\t3", {0, 55}},
    {Label,    kTitle,      {22, 39, 42, 8}, "基礎と地梁\t基礎と底盤\t地梁と地梁", {0, 12}},
    {Label,    kTitle,      {22, 100, 42, 8}, "柱と大梁\t大梁と小梁", {0, 12}},
    {Label,    kTitle,      {22, 149, 42, 8}, "柱と壁\t梁と壁\t床板と壁", {0, 12}},
    {Edit,     kLimits,     {70, 50, 19, 11}, "", {0, 55}},
    {Label,    kUnit,       {90, 51, 9, 9}, "㎡\t㎡\t㎡", {0, 55}},
    {Frame,    kCell,       {164, 16, 93, 177}},
    {Label,    kTitle,      {170, 28, 64, 8}, "開口差引下限\t基礎上面型枠\t梁ﾊﾝﾁ部 のび\t梁と土間の取合\t壁と壁の取合\t壁の開口 仕口部", {0, 24}},
    {Edit,     {204, 209},  {238, 27, 12, 11}, "", {0, 24}},
    {DropDown, kRevealKind, {170, 163, 80, 12}},
    {Button,   kF10,        {50, 197, 74, 14}, kConfirmCaption},
    {Button,   kEscape,     {136, 197, 74, 14}, kCancelCaption},
    {Label,    kHintLine,   {4, 216, 253, 9}},
};
const Tint kTints[] = {
    {kHeading, kBlue}, {kCell, kBlack, kLightGrey}, {kTitle, kBlue, kLightGrey}, {kPanel, kBlack, kWhite}, {kUnit, kBlue, kWhite}, {kHintLine, kRed},
};
const Layout IDD_DIALOG_1 = {"型　　枠", 261, 228, kControls, kTints, kLightYellow};

const Rules kRules = {
    .fields = {
        {kLimits,    3, "%3.1f", "※　差引き下限値を 1 、又は 0 で入力して下さい。"},
        {204,        1, "%d",    "※　1：見付面積が 0.5㎡以下は､無視   0：無条件で差し引く"},
        {205,        1, "%d",    "※　1：無条件で計算　　0：勾配 3/10 を越えた時だけ計算"},
        {206,        1, "%d",    "※　1：伸びを計算する　　0：計算しない"},
        {{207, 208}, 1, "%d",    "※　1：型枠の取り合いを行う   0：取り合いをしない"},
        {kReveals,   1, "%d",    "※　1：仕口部の型枠を拾う   0：拾わない"},
    },
    .moves = {{kEnter, {201, kReveals}, By(+1), kF10}, {kEnter, kRevealKind, kF10}},
    .hints = {{kRevealKind, "※　壁開口、仕口部の型枠を指定します。"}},
    .report = {UM_MENU_CHILD_DONE, kF1},
    .endsCalculator = true,
    .restingHint = kRestingHint,
};
// clang-format on

// Beside each row: two members, and in magenta the face where they meet
figure::Figure Sketches() {
  const auto edge = [](figure::Path path) { return figure::Stroke(std::move(path), {figure::Pen::Solid, 1, kBlue}); };
  const auto face = [](figure::Path path) { return figure::Stroke(std::move(path), {figure::Pen::Solid, 1, kMagenta}); };
  // clang-format off
  return {
      edge({{308, 91}, {308, 133}, {280, 147}, {280, 175}, {364, 175}, {364, 147}, {336, 133}, {336, 91}}),
      edge({{336, 98}, {378, 98}}), edge({{364, 161}, {378, 161}}),
      face({{336, 98}, {336, 133}, {364, 147}, {364, 161}}),

      edge({{280, 227}, {280, 311}}), edge({{322, 227}, {322, 311}}), edge({{322, 241}, {378, 241}}), edge({{322, 297}, {350, 283}, {378, 273}}),
      face({{322, 241}, {322, 297}}), figure::Title({292, 258}, "柱", figure::kLargeMincho, kBlue),

      edge({{273, 356}, {273, 447}}), edge({{287, 356}, {287, 447}}), edge({{371, 356}, {371, 447}}), edge({{385, 356}, {385, 447}}),
      edge({{287, 363}, {371, 363}}), edge({{287, 433}, {371, 433}}),
      face({{287, 433}, {287, 374}, {371, 374}, {371, 433}}), figure::Title({320, 394}, "壁", figure::kLargeMincho, kBlue),
  };
  // clang-format on
}

class Ksn_10 : public SettingsDialog {
 public:
  Ksn_10(Dialog& menu, Session& session) : SettingsDialog(menu, session, IDD_DIALOG_1, kRules, IDA_ACCEL_2) { flashes_ = false; }

 private:
  I32& WordOf(int id) {
    EstimationSpec& spec = session_.spec;
    I32* const switches[] = {&spec.openingLimit, &spec.footingTopFormwork, &spec.haunchElongation, &spec.slabOnGroundJoint,
                             &spec.wallToWallJoint};
    return kLimits.Has(id) ? spec.jointDeductionLimit[id - kLimits.first] : *switches[id - kSwitches.first];
  }

  void ShowSpec() override {
    for (int id = kLimits.first; id <= kSwitches.last; ++id) SetEntry(id, Format(kLimits.Has(id) ? "%d.0" : "%d", WordOf(id) != 0));
    const auto reveals = RevealFormwork::Of(session_.spec.openingFormwork);
    SetEntry(kReveals, Format("%d", reveals.taken));
    const auto kinds = NumberedLines(session_.plan.formworkName);
    Fill(kRevealKind, kinds);
    Select(kRevealKind, reveals.kind < std::ssize(kinds) ? reveals.kind : -1);
    Enable(kRevealKind, reveals.taken);
  }

  bool TakeEntry(int id, std::string& text) override {
    const double value = TypedNumber(text);
    if (value != 0 && value != 1) return Refuse(id, "0 又は 1 を入力して下さい。！", "ERROR !", Loud);
    if (id == kReveals) Enable(kRevealKind, value == 1);
    return true;
  }

  bool StoreSpec() override {
    for (int id = kLimits.first; id <= kSwitches.last; ++id) WordOf(id) = Number(Entry(id));
    auto reveals = RevealFormwork::Of(session_.spec.openingFormwork);
    reveals.taken = Number(Entry(kReveals)) != 0;
    if (Selected(kRevealKind) >= 0) reveals.kind = Selected(kRevealKind);
    session_.spec.openingFormwork = reveals.Word();
    return true;
  }

  void EvCommand(int key) override {
    if (Focused() != kRevealKind) return SettingsDialog::EvCommand(key);
    const int line = Selected(kRevealKind) + (key == kDown) - (key == kUp);
    if (line >= 0 && line < std::ssize(session_.plan.formworkName)) Select(kRevealKind, line);
    if (key == kEnter) OpenList(kRevealKind, false);
    SettingsDialog::EvCommand(key);
  }

  void EvPaint(Canvas& canvas) override { figure::Draw(canvas, Sketches()); }
};

}  // namespace

std::unique_ptr<Dialog> FormworkDialog(Dialog& menu, Session& session) { return std::make_unique<Ksn_10>(menu, session); }

}  // namespace specedit
