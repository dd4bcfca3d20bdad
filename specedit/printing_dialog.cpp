// The estimator chooses the pages of the printed estimation specification; specprint prints them and tells how far it is
#include "common/records/spec_printing.h"
#include "specedit/dialogs.h"
#include "specedit/saving.h"
#include "ui/figure.h"
#include "ui/messages.h"
#include "ui/programs.h"

namespace specedit {

namespace {

using namespace ui;

constexpr int kChoose = kF1, kSetup = kF2, kPrint = kF3, kGroupTitle = 200, kGothic = 401, kMincho = 402;
constexpr Ids kForms = {201, 207}, kGroups = {301, 305};
constexpr int kBarsInGeneral = 203;  // that form has a sheet for each group

// clang-format off
const Control kControls[] = {
    {Button,   {kChoose, kPrint},  {6, 8, 70, 15}, "[F1] 帳票指定\t\t[F3] 印刷実行", {0, 20}},
    {Radio,    {kGothic, kMincho}, {18, 68, 50, 11}, "ｺﾞｼｯｸ\t明 朝", {0, 13}},
    {Button,   kF10,               {6, 100, 70, 15}, "[F10] 終了"},
    {CheckBox, {201, 203},         {96, 8, 170, 11}, "1. 一般、コンクリート\t2. 型枠\t3. 鉄筋一般", {0, 14}},
    {Label,    kGroupTitle,        {104, 51, 34, 8}, "(ｸﾞﾙｰﾌﾟ)"},
    {CheckBox, kGroups,            {140, 50, 24, 11}, "D \tSD\tHD\tUD\tTD", {25, 0}},
    {CheckBox, {204, 207},         {96, 64, 170, 11},
     "4. 基礎、底盤、柱、大梁１\t5. 大梁２、小梁、片持梁、床板\t6. 壁、階段\t7. 細部の配筋", {0, 14}},
    {Label,    kHintLine,          {4, 123, 264, 9}},
};
const Tint kTints[] = {{kForms, kBlue}, {kHintLine, kRed}};
const Layout IDD_DIALOG_5 = {"印　刷　帳　票", 270, 135, kControls, kTints, kWhite};

const Rules kRules = {
    .fields = {},
    .moves = {
        {kEnter, kForms, By(+1), kPrint}, {kEnter, kGroups, kStay}, {kEnter, {kGothic, kMincho}, kStay},
        {kUp,   kChoose, kBeep},  {kUp,   kPrint, kChoose}, {kUp,   kF10, kPrint}, {kUp,   kForms, By(-1), kBeep},
        {kDown, kChoose, kPrint}, {kDown, kPrint, kF10},    {kDown, kF10, kBeep},  {kDown, kForms, By(+1), kBeep},
    },
    .hints = {
        {kChoose, "※　印刷するリストを選択します。"},
        {kPrint,  "※　現在の設定で印刷を開始します。"},
        {kF10,    "※　積算仕様印刷処理を終了します。"},
        {kForms,  "※　スペースキー：切り替え　\xF5\x97" "：以下全て印刷　\xF5\x98" "：以下全で取消"},
    },
    .report = {UM_MENU_CHILD_DONE, kF5},
    .endsCalculator = true,
    .restingHint = "※ 【F･3】印刷開始　【F･10】終 了",
};
// clang-format on

class Ksn_50 : public SettingsDialog {
 public:
  Ksn_50(Dialog& menu, Session& session) : SettingsDialog(menu, session, IDD_DIALOG_5, kRules, IDA_ACCEL_5) {}

 private:
  void ShowSpec() override {
    UpdateRecord<DriveSettings>(Handle(), "drv.dat", [&](DriveSettings& drive) { drive.specPrinting = Handle(); });
    ChooseForms(kForms, true);
    Tick(kGroups.first);
    Tick(session_.plan.printFonts & kPrintsInMincho ? kMincho : kGothic);
    Enable(kSetup, false);
  }

  bool StoreSpec() override {
    session_.plan.printFonts = (session_.plan.printFonts & ~kPrintsInMincho) | (Ticked(kMincho) ? kPrintsInMincho : 0);
    return true;
  }

  void EvCommand(int key) override {
    if (key == kChoose || key == kPrint) {
      PressButton(key);
    } else if (key == kPlus || key == kPadPlus || key == kMinus) {
      if (kForms.Has(Focused())) ChooseForms({Focused(), kForms.last}, key != kMinus);
    } else {
      SettingsDialog::EvCommand(key);
    }
  }

  void Command(int id) override {
    if (kForms.Has(id)) return Repaint();
    switch (id) {
      case kChoose: return void(Focus(kForms.first));
      case kPrint: return StartPrint();
      case kF10: return printing_ ? SetPrinting(false) : CmOk();
      case kEscape: return printing_ ? void(printing_ = false) : CmCancel();
    }
  }

  int EvMessage(Message message) override {
    if (message.number != UM_SPEC_PRINT_PROGRESS) return 0;
    const int form = kForms.first + message.word - 1;
    if (kForms.Has(form))
      ChooseForms(form, false);
    else if (message.word == kNotPrinted)
      SetPrinting(false);
    else if (message.word != 0)
      CmOk();
    return 1;
  }

  void EvSetFocus(int id) override {
    if (!printing_) SettingsDialog::EvSetFocus(id);  // else the hint line says that it prints
  }
  void EvKillFocus(int id) override {
    if (!printing_) SettingsDialog::EvKillFocus(id);
  }

  void EvPaint(Canvas& canvas) override {
    constexpr int kRadius = 7, kToTheLeft = 16;
    figure::Figure markers;
    for (int id = kForms.first; id <= kForms.last; ++id) {
      const Rect box = Place(id);
      if (Ticked(id)) markers.push_back(figure::Disc({box.left - kToTheLeft, (box.top + box.bottom) / 2}, kRadius, kYellow, figure::kInk));
    }
    figure::Draw(canvas, markers);
  }

  void ChooseForms(Ids forms, bool on) {
    TickBits(*this, forms, on ? -1 : 0);
    Repaint();
  }

  void StartPrint() {
    if (printing_ || !Enabled(kPrint)) return;
    const int forms = TickedBits(*this, kForms);
    if (forms == 0) return void(Refuse(Focused(), "印刷する帳表を指定して下さい！", "Error !", Loud));
    StoreSpec();
    session_.plan.specPages = forms | (Ticked(kBarsInGeneral) ? TickedBits(*this, kGroups) << kFirstGroupBit : 0);
    if (SaveSpec(Handle(), session_) && SaveKeyPlanWords(Handle(), session_) && StartProgram(Handle(), "specprint.exe", "ERROR SPECPRINT"))
      SetPrinting(true);
  }

  void SetPrinting(bool on) {
    printing_ = on;
    for (const int button : {kChoose, kPrint, int{kF10}}) Enable(button, !on);
    if (!on) Focus(kPrint);
    SetText(kHintLine, on ? "※　印刷処理中　・・・" : kRules.restingHint);
  }

  bool printing_ = false;
};

}  // namespace

std::unique_ptr<Dialog> PrintingDialog(Dialog& menu, Session& session) { return std::make_unique<Ksn_50>(menu, session); }

}  // namespace specedit
