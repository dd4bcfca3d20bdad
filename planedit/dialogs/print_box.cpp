#include "planedit/dialogs/print_box.h"

#include "common/core/number.h"
#include "ui/moves.h"

using namespace ui;

namespace {

constexpr int kKinds = 6;
enum : int { kCancel = 2, kText = 100, kOk = 110, kEnterKey, kEscapeKey, kUp, kDown, kLeft, kRight };
enum : int {  // in the order in which Down goes through them
  kPlan = 201,
  kNumbers,
  kFirstKind,
  kFirstDimension = kFirstKind + kKinds,
  kFirstList = kFirstDimension + kKinds,
  kThick = kFirstList + kKinds,
  kYear,
  kMonth,
  kDay
};

const KeyCommand kKeys[] = {{platform::Up, kUp},          {platform::Down, kDown}, {platform::Left, kLeft},       {platform::Right, kRight},
                            {platform::Enter, kEnterKey}, {platform::F10, kOk},    {platform::Escape, kEscapeKey}};

constexpr const char* kKindNames = "柱\t梁\tスラブ\t独立基礎\t連続基礎\t壁";
const Control kControls[] = {
    {Label, kText, {6, 7, 40, 9}, "印刷方法"},
    {Radio, {kPlan, kNumbers}, {50, 6, 140, 10}, "1 伏図\t2 明細表躯体No.", {0, 12}},
    {Label, kText, {6, 36, 62, 9}, "Ｎｏ．を付ける\t寸法（計算式）\t計算式一覧表", {66, 0}},
    {CheckBox, {kFirstKind, kFirstDimension - 1}, {8, 48, 58, 10}, kKindNames, {0, 12}},
    {CheckBox, {kFirstDimension, kFirstList - 1}, {74, 48, 58, 10}, kKindNames, {0, 12}},
    {CheckBox, {kFirstList, kThick - 1}, {140, 48, 58, 10}, kKindNames, {0, 12}},
    {CheckBox, kThick, {8, 127, 50, 10}, "太線"},
    {Label, kText, {62, 128, 52, 9}, "一覧表の日付"},
    {Edit, {kYear, kDay}, {116, 126, 15, 11}, "", {28, 0}},
    {Label, kText, {133, 128, 10, 9}, "年\t月\t日", {28, 0}},
    {Label, kText, {6, 143, 196, 9}, "※ Ｎｏ．・寸法・一覧表は印刷方法 2 で出ます。"},
    {Button, kOk, {49, 157, 50, 13}, "[F10] OK"},
    {Button, kCancel, {107, 157, 50, 13}, "[ESC] ｷｬﾝｾﾙ"},
};
const Tint kTints[] = {{{kYear, kDay}, {}, Colour{255, 255, 255}}};
const Layout kLayout = {"伏図印刷", 206, 175, kControls, kTints, {192, 192, 192}, 12, platform::Face::Gothic};

const Move kMoves[] = {
    {kUp, {kNumbers, kDay}, By(-1)},
    {kDown, {kPlan, kMonth}, By(1)},
    {kLeft, {kFirstDimension, kThick - 1}, By(-kKinds)},
    {kLeft, {kYear, kDay}, By(-1)},
    {kRight, {kFirstKind, kFirstList - 1}, By(kKinds)},
    {kRight, {kThick, kMonth}, By(1)},
    {kEnterKey, {kYear, kMonth}, By(1)},
};

}  // namespace

PrintBox::PrintBox(Dialog& plan, Date today, Answer answer) : Dialog(&plan, kLayout, kKeys), answer_(std::move(answer)) {
  SetLimit({kYear, kDay}, 2);
  int id = kYear;
  for (const int part : {today.year, today.month, today.day}) SetText(id++, part > 0 ? Format("%2d", part) : "");
  Tick(kPlan);
}

void PrintBox::EvCommand(int key) {
  const bool choosing = Focused() == kPlan || Focused() == kNumbers;
  if (Follow(*this, kMoves, key)) {
    if (Focused() == kNumbers && !choosing && Ticked(kPlan)) Focus(kPlan);  // coming back from the kinds changes nothing
    if (Focused() <= kNumbers) Tick(Focused());
    return;
  }
  if (key == kEscapeKey || (key == kEnterKey && Focused() == kCancel)) return Close();
  key == kOk || key == kEnterKey ? Confirm() : platform::Beep();
}

void PrintBox::Command(int id) {
  if (id == kOk) Confirm();
  if (id == kCancel) Close();
}

int PrintBox::Marks(int first) const {
  int marks = 0;
  for (int kind = 0; kind < kKinds; ++kind) marks |= Ticked(first + kind) != 0 ? 1 << kind : 0;
  return marks;
}

void PrintBox::Refuse(int id, std::string_view text) {
  platform::Beep();
  platform::Box(Handle(), text, "ERROR !");
  Focus(id);
}

bool PrintBox::TakeDate(Date& date) {  // in the era; with a part that is empty or 0 it stays blank
  const struct {
    int id, most;
    I32& value;
  } parts[] = {{kYear, 99, date.year}, {kMonth, 12, date.month}, {kDay, 31, date.day}};
  for (const auto& [id, most, value] : parts) {
    const std::string text = Text(id);
    value = Number(text);
    if (text.find_first_not_of(" 0123456789") != text.npos || value > most) return Refuse(id, "入力エラー！"), false;
  }
  return true;
}

void PrintBox::Confirm() {
  plan::PrintChoice choice;
  choice.mode = Ticked(kNumbers) ? plan::PrintChoice::DetailNumbers : plan::PrintChoice::Plan;
  for (int kind = 0; kind < kKinds; ++kind) choice.kinds[static_cast<std::size_t>(kind)] = Ticked(kFirstKind + kind) != 0;
  choice.thickLines = Ticked(kThick) != 0;
  choice.dimensions = Marks(kFirstDimension);
  choice.formulaLists = Marks(kFirstList);
  const bool nothing = choice.mode == plan::PrintChoice::DetailNumbers && Marks(kFirstKind) == 0 && choice.formulaLists == 0;
  if (nothing) return Refuse(kFirstKind, "印刷する部材を選んで下さい。");
  if (!TakeDate(choice.listDate)) return;
  choice_ = choice;
  Close();
}
