// The estimator gives each group of bars its letters: the D of D13, and those of its high-strength hoops
#include <algorithm>

#include "specedit/dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using namespace ui;

constexpr int kRow = 200, kHeading = 300, kToHoop = 10;
constexpr Ids kMain = {201, 205}, kHoop = {211, 215};
constexpr Colour kPale = {223, 223, 223};

// clang-format off
const Control kControls[] = {
    {Frame,   kHeading,  {20, 5, 146, 14}},
    {Centred, kHeading,  {22, 8, 142, 8}, "主筋記号 ＋ フープ用鉄筋の記号"},
    {Frame,   kRow,      {20, 22, 146, 16}, "\t\t\t\t", {0, 17}},
    {Label,   kRow,      {32, 26, 100, 8},
     "グループ１ ⇒        ＋\tグループ２ ⇒        ＋\tグループ３ ⇒        ＋\tグループ４ ⇒        ＋\tグループ５ ⇒        ＋", {0, 17}},
    {Edit,    kMain,     {92, 24, 17, 12}, "", {0, 17}},
    {Edit,    kHoop,     {132, 24, 17, 12}, "", {0, 17}},
    {Button,  kF10,      {20, 112, 70, 14}, kConfirmCaption},
    {Button,  kEscape,   {96, 112, 70, 14}, "[ESC] ｷｬﾝｾﾙ"},
    {Label,   kHintLine, {1, 131, 185, 9}},
};
const Tint kTints[] = {{kHeading, kBlue, kLightGrey}, {kRow, kBlack, kLightYellow}, {kHintLine, kRed}};
const Layout IDD_DIALOG_6 = {"鉄筋記号の設定", 186, 143, kControls, kTints, kPale};

const Rules kRules = {
    .fields = {
        {kMain, 2, "%s", "※　鉄筋の記号を入力して下さい。"},
        {kHoop, 2, "%s", "※　高強度せん断補強筋の記号を入力して下さい。"},
    },
    .moves = {
        {kEnter, kMain, By(kToHoop)}, {kEnter, kHoop, By(1 - kToHoop), kF10},
        {kUp,   {kMain.first, kHoop.last}, By(-1), kBeep}, {kUp,   kAnything, kBeep},
        {kDown, {kMain.first, kHoop.last}, By(+1), kBeep}, {kDown, kAnything, kBeep},
    },
    .report = {UM_MENU_CHILD_DONE, kF6},
    .restingHint = kRestingHint,
};
// clang-format on

bool IsSymbol(std::string_view text) {  // with a letter, without a digit
  const auto isLetter = [](char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); };
  return std::ranges::any_of(text, isLetter) && !IsLeadByte(text[0]) && text.find_first_of("0123456789") == text.npos;
}

class Ksn_60 : public SettingsDialog {
 public:
  Ksn_60(Dialog& menu, Session& session) : SettingsDialog(menu, session, IDD_DIALOG_6, kRules) {}

 private:
  Sjis<4>& SymbolOf(int id) {
    return kMain.Has(id) ? session_.spec.mainBarSymbol[id - kMain.first] : session_.spec.hoopSymbol[id - kHoop.first];
  }

  void ShowSpec() override {
    for (int main = kMain.first; main <= kMain.last; ++main) {
      for (const int id : {main, main + kToHoop}) SetEntry(id, std::string(SymbolOf(id).view()));
    }
  }

  bool TakeEntry(int id, std::string& text) override {
    if (IsSymbol(text) || (kHoop.Has(id) && text.empty())) return true;
    const std::string rule = "アルファベット（数字以外）２文字以内で入力して下さい！\n\n";
    return Refuse(id, rule + (kMain.Has(id) ? "（入力必須項目）" : "（未入力可能）"), "ERROR", Loud);
  }

  int FirstClash() const {  // 0: none
    const auto same = [&](int a, int b) { return !Entry(a).empty() && Entry(a) == Entry(b); };
    for (int main = kMain.first; main <= kMain.last; ++main) {
      const int hoop = main + kToHoop;
      for (int earlier = kMain.first; earlier < main; ++earlier) {
        if (same(earlier, main)) return main;
        if (same(earlier + kToHoop, hoop)) return hoop;
      }
      for (int any = kMain.first; any <= kMain.last; ++any) {
        if (same(any, hoop)) return hoop;
      }
    }
    return 0;
  }

  bool StoreSpec() override {
    if (const int clash = FirstClash()) return Refuse(clash, "同一名称は使用出来ません！", "Error !");
    for (int main = kMain.first; main <= kMain.last; ++main) {
      for (const int id : {main, main + kToHoop}) SymbolOf(id).set(Entry(id));
    }
    return true;
  }

  void EvCommand(int key) override {
    if (key != kHome) SettingsDialog::EvCommand(key);  // there is nothing to calculate
  }
};

}  // namespace

std::unique_ptr<Dialog> SymbolDialog(Dialog& menu, Session& session) { return std::make_unique<Ksn_60>(menu, session); }

}  // namespace specedit
