#include "gridedit/names_dialog.h"

#include "common/core/number.h"
#include "ui/messages.h"

using namespace ui;

namespace {

constexpr Ids kConcrete = {101, 108}, kFormwork = {201, 212}, kSystemFormwork = {201, 203}, kTally = {301, 330};
constexpr Colour kDarkBlue = {0, 0, 191}, kGrey = {191, 191, 191};

const Control kControls[] = {
    // clang-format off
    {Frame,  700,        {6, 6, 78, 112}},
    {Frame,  701,        {90, 6, 78, 161}},
    {Frame,  702,        {174, 6, 152, 197}},
    {Frame,  601,        {6, 6, 78, 11}},
    {Frame,  602,        {90, 6, 78, 11}},
    {Frame,  603,        {174, 6, 152, 11}},
    {Label,  600,        {6, 7, 78, 10}, "  No．コンクリート"},
    {Label,  600,        {90, 7, 78, 10}, "No． 型枠名称"},
    {Label,  600,        {174, 7, 152, 10}, "  No． 集計区分"},
    {Label,  500,        {12, 21, 17, 10}, "１：\t２：\t３：\t４：\t５：\t６：\t７：\t８：", {0, 12}},
    {Label,  500,        {93, 21, 25, 10}, "　１：\t　２：\t　３：\t　４：\t　５：\t　６：\t　７：\t　８：\t　９：\t１０：\t１１：\t１２：", {0, 12}},
    {Label,  500,        {177, 21, 25, 10}, "　１：\t　２：\t　３：\t　４：\t　５：\t　６：\t　７：\t　８：\t　９：\t１０：\t１１：\t１２：\t１３：\t１４：\t１５："
                                            "\t１６：\t１７：\t１８：\t１９：\t２０：\t２１：\t２２：\t２３：\t２４：\t２５：\t２６：\t２７：\t２８：\t２９：\t３０：",
                                            {0, 12}, 15, {75, 0}},
    {Edit,   kConcrete,  {31, 20, 29, 11}, "", {0, 12}},
    {Edit,   kFormwork,  {119, 20, 46, 11}, "", {0, 12}},
    {Edit,   kTally,     {203, 20, 46, 11}, "", {0, 12}, 15, {75, 0}},
    {Button, kF10,          {160, 209, 62, 14}, "[F10] 終  了 "},
    {Button, kCancelButton, {226, 209, 66, 14}, "[ESC] 取り消し"},
    {Button, kHelpButton,   {296, 209, 30, 14}, "ﾍﾙﾌﾟ"},
    // clang-format on
};
const Tint kTints[] = {{{101, 330}, kBlack, kWhite},
                       {kSystemFormwork, kDarkBlue, kGrey},
                       {500, kBlue},
                       {{600, 603}, kWhite, kDarkBlue},
                       {{700, 702}, kBlack, kLightGrey}};
const Layout IDD_DIALOG_6 = {"キープラン入力（コンクリート・型枠種類名称登録）", 332, 229, kControls, kTints, kYellow};

const Rules kRules = {
    .fields = {{kConcrete, 6, "%s"}, {kFormwork, 10, "%s"}, {kTally, 10, "%s"}},
    .moves =
        {
            // clang-format off
            {kEnter, kConcrete.last,     204},  // past the names that the system itself relies on
            {kEnter, kFormwork.last,     kTally.first},
            {kEnter, kTally.last,        kF10},
            {kEnter, {101, 330},         By(+1)},
            {kUp,    kConcrete.first,    kBeep},
            {kUp,    kFormwork.first,    kConcrete.last},
            {kUp,    kTally.first,       kFormwork.last},
            {kUp,    kF10,               kTally.last},
            {kUp,    kCancelButton,      kF10},
            {kUp,    kAnything,          By(-1)},
            {kDown,  kConcrete.last,     kFormwork.first},
            {kDown,  kFormwork.last,     kTally.first},
            {kDown,  kTally.last,        kF10},
            {kDown,  kF10,               kCancelButton},
            {kDown,  kCancelButton,      kBeep},
            {kDown,  kAnything,          By(+1)},
            // clang-format on
        },
    .report = {UM_KEYPLAN_CHILD_DONE, 5},
    .sent = true,
    .takesTyped = true,
};

template <class Act>
void ForEachName(KeyPlan& plan, Act act) {  // with its field
  for (int i = 0; i <= kConcrete.last - kConcrete.first; ++i) act(kConcrete.first + i, plan.concreteName[i]);
  for (int i = 0; i <= kFormwork.last - kFormwork.first; ++i) act(kFormwork.first + i, plan.formworkName[i]);
  for (int i = 0; i <= kTally.last - kTally.first; ++i) act(kTally.first + i, plan.tallyName[i]);
}

}  // namespace

Kpl_5::Kpl_5(Dialog& menu, Session& session) : KeyPlanDialog(menu, session, IDD_DIALOG_6, kRules) {}

void Kpl_5::ShowSpec() {
  ForEachName(session_.plan, [&](int id, const auto& name) { SetEntry(id, std::string(name.view())); });
}

bool Kpl_5::TakeEntry(int id, std::string& text) {
  if (kConcrete.Has(id) && !text.empty() && (NumberInName(text) < 15 || NumberInName(text) > 150)) {
    return Refuse(id, "コンクリート強度は、（N/m㎡）の単位で入力して下さい！\n\n    例：Fc24", "Error !", Loud);
  }
  if (kSystemFormwork.Has(id)) {
    SetEntry(id, text);
    platform::Beep();
    platform::Box(Handle(), "システム上で使用する型枠名称です。\n\nなるべく変更しないで下さい。！", "注　意！",
                  platform::Icon::Information);
  }
  for (int other = kTally.first; kTally.Has(id) && !text.empty() && other <= kTally.last; ++other) {
    if (other == id || Entry(other) != text) continue;
    return Refuse(id, "同一の集計区分名称を登録することは出来ません！", "Error !", Loud);
  }
  return true;
}

bool Kpl_5::StoreSpec() {
  ForEachName(session_.plan, [&](int id, auto& name) { name.set(Entry(id)); });
  return true;
}
