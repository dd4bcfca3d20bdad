#include "gridedit/span_dialogs.h"

#include "common/core/number.h"
#include "ui/messages.h"

using namespace ui;

namespace {

constexpr int kCount = 101, kLength = 200, kName = 301, kNumber = 400;
constexpr Ids kLengths = {kLength + 1, kLength + kMostSpans}, kNames = {kName, kName + kMostSpans};
constexpr const char* kLengthRange = "スパン長さは、1～32,767 の範囲内で入力して下さい。";

// Four rows of eight spans from left to right; each length stands between the names of its two lines.
const Control kXControls[] = {
    // clang-format off
    {Frame,  800,        {74, 24, 314, 130}},
    {Label,  100,        {6, 8, 74, 10}, "Ｘ方向スパン数 ＝"},
    {Edit,   kCount,     {80, 7, 16, 11}},
    {Label,  100,        {140, 8, 120, 10}, "［F9］入力切り替え\t［＝］コピー", {78, 0}},
    {Label,  100,        {276, 3, 112, 20}, "[SHIFT]＋\uE3B6\uE3B7\uE3B8\uE3B9\n・・・カーソル移動"},
    {Label,  200,        {4, 30, 68, 10}, "スパン長さ(mm)⇒\tスパン長さ(mm)⇒\tスパン長さ(mm)⇒\tスパン長さ(mm)⇒", {0, 32}},
    {Label,  200,        {4, 43, 68, 10}, "Ｘ方向通り名称⇒\tＸ方向通り名称⇒\tＸ方向通り名称⇒\tＸ方向通り名称⇒", {0, 32}},
    {Label,  400,        {77, 43, 9, 10}},
    {Label,  {401, 430}, {111, 43, 9, 10}, "", {34, 0}, 8, {0, 32}},
    {Edit,   kName,      {86, 42, 21, 11}},
    {Edit,   {302, 331}, {120, 42, 21, 11}, "", {34, 0}, 8, {0, 32}},
    {Edit,   kLengths,   {101, 29, 27, 11}, "", {34, 0}, 8, {0, 32}},
    {Button, kF10,          {196, 160, 62, 14}, "[F10] 終  了 "},
    {Button, kCancelButton, {262, 160, 66, 14}, "[ESC] 取り消し"},
    {Button, kHelpButton,   {332, 160, 30, 14}, "ﾍﾙﾌﾟ"},
    {Centred, kHintLine,     {4, 180, 384, 10}},
    // clang-format on
};
// Four columns of eight spans from the bottom to the top, as the building stands.
const Control kYControls[] = {
    // clang-format off
    {Frame,  800,        {74, 24, 314, 172}},
    {Label,  100,        {6, 8, 74, 10}, "Ｙ方向スパン数 ＝"},
    {Edit,   kCount,     {80, 7, 16, 11}},
    {Label,  100,        {140, 8, 120, 10}, "［F9］入力切り替え\t［＝］コピー", {78, 0}},
    {Label,  100,        {276, 3, 112, 20}, "[SHIFT]＋\uE3B6\uE3B7\uE3B8\uE3B9\n・・・カーソル移動"},
    {Label,  200,        {4, 181, 68, 10}, "Ｙ方向通り名称⇒\tスパン長さ(mm)⇒", {0, -9}},
    {Label,  400,        {109, 181, 9, 10}},
    {Label,  {401, 430}, {109, 163, 9, 10}, "", {0, -18}, 8, {77, 0}},
    {Edit,   kName,      {118, 180, 21, 11}},
    {Edit,   {302, 331}, {118, 162, 21, 11}, "", {0, -18}, 8, {77, 0}},
    {Edit,   kLengths,   {79, 171, 27, 11}, "", {0, -18}, 8, {77, 0}},
    {Button, kF10,          {196, 202, 62, 14}, "[F10] 終  了 "},
    {Button, kCancelButton, {262, 202, 66, 14}, "[ESC] 取り消し"},
    {Button, kHelpButton,   {332, 202, 30, 14}, "ﾍﾙﾌﾟ"},
    {Centred, kHintLine,     {4, 222, 384, 10}},
    // clang-format on
};
const Tint kTints[] = {{100, kBlue}, {200, kBlack}, {{400, 430}, kBlue, kLightGrey}, {800, kBlue, kLightGrey}, {kHintLine, kRed}};
const Layout IDD_DIALOG_3 = {"キープラン入力（水平データ・Ｘスパン）", 392, 194, kXControls, kTints, kYellow};
const Layout IDD_DIALOG_4 = {"キープラン入力（水平データ・Ｙスパン）", 392, 236, kYControls, kTints, kYellow};

const std::vector<Move> kMoves = {
    // clang-format off
    // key        from                       to                                    when that is disabled
    {kEnter,      kCount,                    kName},
    {kEnter,      kLengths,                  By(+1),                               kF10},
    {kEnter,      kNames,                    By(+1),                               kLength + 1},
    {kF9,         kLengths,                  kCount},
    {kF9,         kNames,                    kLength + 1},
    {kF9,         kAnything,                 kName},
    {kUp,         kCount,                    kName},
    {kUp,         kLengths,                  By(+1),                               kCount},
    {kUp,         kNames,                    By(+1),                               kLength + 1},
    {kUp,         kF10,                      kCount},
    {kUp,         kCancelButton,             kF10},
    {kDown,       kCount,                    kF10},
    {kDown,       kF10,                      kCancelButton},
    {kDown,       kName,                     kCount},
    {kDown,       kLength + 1,               LastOf(kNames)},
    {kDown,       kLengths,                  By(-1)},
    {kDown,       {kName + 1, kName + 29},   By(-1)},
    {kShiftUp,    kName,                     kCount},
    {kShiftUp,    kNames,                    By(kLength - kName)},
    {kShiftDown,  kCount,                    kName},
    {kShiftDown,  kLengths,                  By(kName - kLength)},
    {kShiftRight, kCount,                    kName},
    {kShiftRight, kLengths,                  By(+1),                               kCount},
    {kShiftRight, kNames,                    By(+1),                               kLength + 1},
    {kShiftLeft,  kCount,                    LastOf({kLength + 2, kLength + 30})},
    {kShiftLeft,  kLength + 1,               LastOf({kName + 1, kName + 30})},
    {kShiftLeft,  kName,                     kCount},
    {kShiftLeft,  kLengths,                  By(-1)},
    {kShiftLeft,  kNames,                    By(-1)},
    // clang-format on
};

Rules SpanRules(const char* countHint, int report) {
  return {.fields = {{kCount, 2, "%2d", countHint},
                     {kLengths, 5, "%5d", "※　各スパンごとの距離を入力して下さい。(単位 mm)\uE3BA"},
                     {kNames, 4, "%s", "※　各スパンの名称を入力して下さい。\uE3BA"}},
          .moves = kMoves,
          .hints = ButtonHints(),
          .report = {UM_KEYPLAN_CHILD_DONE, report},
          .sent = true,
          .takesTyped = true};
}
const Rules kXRules = SpanRules("※　Ｘスパン数を入力して下さい。", 2);
const Rules kYRules = SpanRules("※　Ｙスパン数を入力して下さい。", 3);

const SpanDialog::Axis kX = {&KeyPlan::x,
                             "Ｘ",
                             "ERROR !",
                             "%d",
                             IDD_DIALOG_3,
                             kXRules,
                             {SpanDialog::NameMissing, SpanDialog::NameExtra, SpanDialog::LengthMissing, SpanDialog::LengthExtra}};
const SpanDialog::Axis kY = {&KeyPlan::y,
                             "Ｙ",
                             "ERROR",
                             "%2d",
                             IDD_DIALOG_4,
                             kYRules,
                             {SpanDialog::LengthMissing, SpanDialog::NameExtra, SpanDialog::LengthExtra, SpanDialog::NameMissing}};

}  // namespace

Kpl_2::Kpl_2(Dialog& menu, Session& session) : SpanDialog(menu, session, kX) {}
Kpl_3::Kpl_3(Dialog& menu, Session& session) : SpanDialog(menu, session, kY) {}

void Kpl_3::EvCommand(int key) {  // the Y grid runs upward: the shift arrows are turned a quarter
  switch (key) {
    case kShiftUp: return SpanDialog::EvCommand(kShiftRight);
    case kShiftDown: return SpanDialog::EvCommand(kShiftLeft);
    case kShiftRight: return SpanDialog::EvCommand(kShiftDown);
    case kShiftLeft: return SpanDialog::EvCommand(kShiftUp);
    default: return SpanDialog::EvCommand(key);
  }
}

SpanDialog::SpanDialog(Dialog& menu, Session& session, const Axis& axis)
    : KeyPlanDialog(menu, session, axis.layout, axis.rules, {{kLength + 2, kLength + kMostSpans}, {kName + 1, kName + kMostSpans}}),
      axis_(axis) {}

void SpanDialog::ShowSpec() {
  const GridAxis& grid = session_.plan.*axis_.grid;
  for (int j = 0; j <= kMostSpans; ++j) SetText(kNumber + j, Format(axis_.lineNumber, j));
  SetEntry(kCount, Format("%2d", int(grid.spans)));
  for (int j = 0; j <= kMostSpans; ++j) SetEntry(kName + j, std::string(grid.name[j].view()));
  for (int j = 1; j <= kMostSpans; ++j) SetEntry(kLength + j, Format("%5d", (grid.line[j] - grid.line[j - 1]) * 5));
  OpenSpans(grid.spans);
}

void SpanDialog::OpenSpans(int count) {
  for (int j = 1; j <= kMostSpans; ++j) {
    for (const int id : {kLength + j, kName + j}) {
      Enable(id, j <= count);
      if (j > count) SetEntry(id, "");
    }
  }
}

std::string SpanDialog::CountText() const { return Format("%s方向スパン数は、1～%d以内で入力して下さい。", axis_.letter, kMostSpans); }

bool SpanDialog::TakeEntry(int id, std::string& text) {
  const int value = Number(text);
  if (id == kCount) {
    if (value < 1 || value > kMostSpans) return Refuse(id, CountText(), axis_.countCaption);
    OpenSpans(value);
  }
  return !kLengths.Has(id) || value >= 0 || Refuse(id, kLengthRange);
}

void SpanDialog::EvEntered(int id) {
  KeyPlanDialog::EvEntered(id);
  const int next = id + 1;
  if (kLengths.Has(id) && Focused() == next && Number(Entry(next)) == 0)
    SetText(next, Entry(id));  // a span without a length proposes the one before it
}

int SpanDialog::FirstWith(Fault fault, int spans) const {
  const bool names = fault == NameMissing || fault == NameExtra, missing = fault == NameMissing || fault == LengthMissing;
  const int first = missing ? (names ? 0 : 1) : spans + 1, last = missing ? spans : kMostSpans;
  for (int j = first; j <= last; ++j) {
    const std::string& entry = Entry((names ? kName : kLength) + j);
    const bool there = names ? !entry.empty() : missing ? Number(entry) / 5 > 0 : Number(entry) != 0;  // stored in units of 5 mm
    if (there != missing) return (names ? kName : kLength) + j;
  }
  return 0;
}

std::string SpanDialog::FaultText(Fault fault, int id, int spans) const {
  if (fault == NameMissing || fault == NameExtra) return Format("%s方向通り名称は、%d個入力して下さい。", axis_.letter, spans + 1);
  return Number(Entry(id)) < 0 ? kLengthRange : Format("%s方向スパン長さは、%d個入力して下さい。", axis_.letter, spans);
}

bool SpanDialog::StoreSpec() {
  const int spans = Number(Entry(kCount));
  if (spans < 1 || spans > kMostSpans) return Refuse(kCount, CountText(), "ERROR");
  for (const Fault fault : axis_.checks) {
    const int id = FirstWith(fault, spans);
    if (id == 0) continue;
    Enable(id);  // the count may have been typed without Enter
    return Refuse(id, FaultText(fault, id, spans), "ERROR");
  }

  GridAxis& grid = session_.plan.*axis_.grid;
  grid.spans = spans;
  grid.line[0] = 0;
  for (int j = 1; j <= kMostSpans; ++j) grid.line[j] = grid.line[j - 1] + Number(Entry(kLength + j)) / 5;
  for (int j = 0; j <= kMostSpans; ++j) grid.name[j].set(Entry(kName + j));
  return true;
}
