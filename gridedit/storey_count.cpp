#include "gridedit/storey_count.h"

#include "common/core/number.h"
#include "gridedit/left_behind.h"
#include "ui/messages.h"

using namespace ui;

namespace {

constexpr int kPenthouses = 201, kAboveGround = 202, kBasements = 203, kLayers = 204;
constexpr Ids kCounts = {kPenthouses, kLayers};

const Control kControls[] = {
    // clang-format off
    {Frame,   149,           {6, 5, 148, 14}},
    {Centred, 150,           {8, 7, 144, 10}, "前回階数 ＝＞ 今回階数"},
    {Label,   {151, 154},    {14, 27, 100, 10}, "", {0, 15}},
    {Edit,    kCounts,       {108, 26, 22, 11}, "", {0, 15}},
    {Button,  kF10,          {10, 90, 66, 14}, "[F10] 更　新"},
    {Button,  kCancelButton, {84, 90, 66, 14}, "[ESC] ｷｬﾝｾﾙ"},
    {Centred, kHintLine,     {4, 110, 152, 10}},
    // clang-format on
};
constexpr Colour kTitleGround = {255, 255, 0};
const Tint kTints[] = {
    {149, kBlue, kTitleGround}, {150, kBlue, kTitleGround}, {{151, 154}, kBlue}, {kCounts, kBlack, kWhite}, {kHintLine, kRed}};
const Layout IDD_DIALOG_22 = {"階数の変更", 160, 124, kControls, kTints, kLightGrey};

const Rules kRules = {
    .fields = {{kCounts, 4, "%2d"}},
    .moves = {{kEnter, kLayers, kF10}, {kEnter, kCounts, By(+1)}},
    .report = {},
    .takesTyped = true,
};

bool IsCount(std::string_view text) {  // a whole number, 0 when nothing stands there
  const std::size_t start = std::min(text.find_first_not_of(' '), text.size()), end = text.find_last_not_of(' ') + 1;
  return text.substr(start).empty() || text.substr(start, end - start).find_first_not_of("0123456789") == std::string_view::npos;
}

}  // namespace

Kpl_12::Kpl_12(Dialog& storeys, Session& session) : KeyPlanDialog(storeys, session, IDD_DIALOG_22, kRules) {}

void Kpl_12::ShowSpec() {
  const auto [penthouses, aboveGround, basements, layers] = CountsOf(session_.plan);
  SetText(151, Format("塔屋     %2d 階 ・・・", penthouses));
  SetText(152, Format("地上     %2d 階 ・・・", aboveGround));
  SetText(153, Format("地下     %2d 階 ・・・", basements));
  SetText(154, Format("基礎     %2d 層 ・・・", layers));
  int id = kPenthouses;
  for (const int count : {penthouses, aboveGround, basements, layers}) SetEntry(id++, Format("%2d", count));
}

StoreyCounts Kpl_12::Entered() const {
  return {Number(Entry(kPenthouses)), Number(Entry(kAboveGround)), Number(Entry(kBasements)), Number(Entry(kLayers))};
}

bool Kpl_12::RefuseStoreys(int id) {
  const std::string text = Format("設定階数が大きすぎます。\n\nこのプログラムは、塔屋＋地上＋地下 <= %d 階の仕様です。", kMostStoreys);
  return Refuse(id, text, "Error !", Loud);
}

bool Kpl_12::TakeEntry(int id, std::string& text) {
  const int count = Number(text);
  if (IsCount(text) && count > kMostStoreys) return RefuseStoreys(id);
  if (!IsCount(text) || (id == kLayers && (count == 0 || count > Entered().Storeys())))
    return Refuse(id, "設定出来ません。", "Error !", Loud);
  return true;
}

void Kpl_12::EvCommand(int key) {
  if (changing_) return;
  if (key == kEnter) return EnterField();
  const int button = key == kEscape ? kCancelButton : key == kF10 ? kF10 : 0;
  if (!button || !Enabled(button)) return;
  FlashButton(button);
  Command(button);
}

void Kpl_12::Command(int id) {
  if (changing_) return;
  if (id == kF10) CmOk();
  if (id == kCancelButton) CmCancel();
}

void Kpl_12::EvSysCommand() {
  if (!changing_) Close();
}

bool Kpl_12::StoreSpec() {
  const StoreyCounts counts = Entered(), before = CountsOf(session_.plan);
  for (int id = kCounts.first; id <= kCounts.last; ++id)
    if (std::string text = Entry(id); !TakeEntry(id, text)) return false;
  if (counts.Storeys() > kMostStoreys) return RefuseStoreys(kPenthouses);
  if (counts == before) return true;
  if (!MayChangeStoreys(Handle(), session_.Folder(), session_.plan, counts)) return false;

  changing_ = true;
  Enable({kCancelButton}, false);
  Enable(kF10, false);
  SetText(kHintLine, "～ 階数の変更中です ～");
  platform::HandleMessages();  // so that it is seen
  MarkWhatIsLeftBehind(session_);
  changed_ = ChangeStoreyCount(Handle(), session_.Folder(), counts, session_.plan, session_.project);
  changing_ = false;
  Enable({kCancelButton});
  Enable(kF10);
  SetText(kHintLine, "");
  if (!changed_) {  // told; other numbers may do
    Focus(kPenthouses);
    return false;
  }
  TellWhatIsLeftBehind(Handle(), session_);
  if (counts.Storeys() > before.Storeys()) {
    platform::Beep();
    platform::Box(Handle(),
                  "まず最初に追加された上階部分の 階名称、階高さ、ｺﾝｸﾘｰﾄ強度を入力して下さい。\n\n"
                  "次に、断面登録 柱、階別梁（大梁）の上階部分を入力して下さい。",
                  "注 意！", platform::Icon::Information);
  }
  return true;
}

void Kpl_12::Report() { platform::Send(Owner().Handle(), {UM_KEYPLAN_CHILD_DONE, kPenthouses, changed_}); }
