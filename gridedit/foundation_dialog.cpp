#include "gridedit/foundation_dialog.h"

#include <cmath>

#include "common/core/number.h"
#include "ui/messages.h"

using namespace ui;

namespace {

constexpr int kThickening = 201, kKind = 202, kKindName = 203, kDivisor = 204, kLower = 205, kUpper = 206, kHaunch = 150;
constexpr int kDivisors = 8;           // 10 to 3
constexpr double kLongestSpan = 32.0;  // m

const Control kControls[] = {
    // clang-format off
    {Label,    100,         {6, 9, 122, 10}, "１．基礎柱ふかし ･･････････  t"},
    {Edit,     kThickening, {130, 8, 27, 11}},
    {Label,    100,         {160, 9, 10, 10}, "mm"},
    {Label,    100,         {6, 25, 122, 10}, "２．基礎の種類 ････････････"},
    {Edit,     kKind,       {130, 24, 10, 11}},
    {Label,    kKindName,   {143, 25, 34, 10}},
    {Label,    100,         {6, 41, 122, 10}, "３．梁ハンチ長（初期値）･･･ L/"},
    {DropDown, kDivisor,    {130, 40, 28, 11}},
    {Label,    kHaunch,     {107, 90, 20, 10}},
    {Label,    100,         {6, 106, 122, 10}, "４．大梁機械式継ぎ手（初期値）"},
    {Label,    100,         {14, 121, 262, 30}, "スパン間（柱～柱間）　　　ｍ以上　　　　ｍ 未満を１か所とする。\n\nそれ以上の大梁については２か所とする。"},
    {Edit,     kLower,      {95, 120, 22, 11}},
    {Edit,     kUpper,      {146, 120, 22, 11}},
    {Frame,    300,         {142, 152, 134, 20}},
    {Button,   kF10,          {145, 155, 62, 14}, "[F10] 終  了 "},
    {Button,   kCancelButton, {209, 155, 64, 14}, "[ESC] 取り消し"},
    {Button,   kHelpButton,   {108, 155, 30, 14}, "ﾍﾙﾌﾟ"},
    {Centred,  kHintLine,     {4, 178, 272, 10}},
    // clang-format on
};
const Tint kTints[] = {{100, kNavy}, {kThickening, kBlack, kWhite}, {300, kBlack, kLightGrey}, {kHintLine, kRed}};
const Layout IDD_DIALOG_5 = {"キープラン入力（基礎データ・梁ハンチ）", 280, 192, kControls, kTints, kWhite};

const Rules kRules = {
    .fields = {{kThickening, 0, "%5d", "※　基礎柱ふかしの寸法を入力して下さい。(単位 mm)\uE3BA"},
               {kKind, 1, "%s", "※　0 --> 直接基礎、 1 --> 杭基礎　\uE3BA"},
               {{kLower, kUpper}, 4, "%4.1f", "※　機械式継ぎ手初期設定値を（ｍ）入力して下さい。"}},
    .moves = {{kEnter, kThickening, kKind}, {kEnter, {kKind, kLower}, By(+1), kDivisor}, {kEnter, kUpper, kF10}},
    .hints = {{kDivisor, "※　基本となる梁ハンチ長を設定して下さい。"},
              {kF10, "※　入力データを確定し終了します。"},
              {kCancelButton, "※　入力データを取り消します。"}},
    .report = {UM_KEYPLAN_CHILD_DONE, 4},
    .sent = true,
    .takesTyped = true,
};

const char* KindName(std::string_view kind) { return Number(kind) ? "杭基礎" : "直接基礎"; }
int Tenths(std::string_view metres) { return static_cast<int>(std::lround(Real(metres) * 10)); }

using Polyline = std::vector<Point>;
const std::vector<Polyline> kThickenedColumn = {{{420, 150}, {420, 130}, {450, 110}, {450, 80}, {560, 80}},
                                                {{450, 110}, {510, 110}, {510, 80}},
                                                {{420, 130}, {540, 130}, {510, 110}},
                                                {{540, 150}, {540, 110}, {560, 110}},
                                                {{455, 70}, {455, 80}},
                                                {{505, 70}, {505, 80}}};
const std::vector<Polyline> kHaunchedBeam = {{{30, 160}, {30, 220}},   {{60, 160}, {60, 220}},
                                             {{320, 160}, {320, 220}}, {{350, 160}, {350, 220}},
                                             {{60, 165}, {320, 165}},  {{60, 200}, {124, 190}, {256, 190}, {320, 200}}};
const std::vector<Polyline> kHiddenColumn = {{{455, 80}, {455, 110}}, {{505, 80}, {505, 110}}};
const std::vector<Polyline> kDimensions = {{{450, 57}, {450, 77}},   {{455, 57}, {455, 67}},   {{450, 60}, {455, 60}},   // t
                                           {{60, 145}, {60, 155}},   {{320, 145}, {320, 155}}, {{60, 150}, {320, 150}},  // L
                                           {{256, 200}, {256, 210}}, {{256, 205}, {320, 205}}};                          // haunch

void Draw(Canvas& canvas, const std::vector<Polyline>& lines) {
  for (const Polyline& line : lines)
    for (std::size_t i = 1; i < line.size(); ++i) canvas.Line(line[i - 1], line[i]);
}

}  // namespace

Kpl_4::Kpl_4(Dialog& menu, Session& session) : KeyPlanDialog(menu, session, IDD_DIALOG_5, kRules, {}, IDA_ACCEL_2) {}

void Kpl_4::ShowSpec() {
  const KeyPlan& plan = session_.plan;
  const int divisor = plan.haunchDivisor;
  const JointSpans joints = JointSpans::Of(plan.jointSpans);
  SetEntry(kThickening, plan.columnThickening ? Format("%5d", int(plan.columnThickening)) : "");
  kind_ = Format("%d", int(plan.foundationKind));
  SetText(kKindName, KindName(kind_));
  std::vector<std::string> divisors;
  for (int i = 0; i < kDivisors; ++i) divisors.push_back(Format("%2d", 10 - i));
  Fill(kDivisor, divisors);
  Select(kDivisor, divisor < 3 || divisor > 9 ? 0 : 10 - divisor);
  ShowHaunch();
  SetEntry(kLower, plan.jointSpans ? Format("%4.1f", joints.one * 0.1) : " 3.0");
  SetEntry(kUpper, plan.jointSpans ? Format("%4.1f", joints.two * 0.1) : "12.0");
  Focus(kKind);  // the thickening can only be read
}

void Kpl_4::ShowHaunch() { SetText(kHaunch, Format("L/%d", 10 - Selected(kDivisor))); }

void Kpl_4::EvSetFocus(int id) {
  KeyPlanDialog::EvSetFocus(id);
  if (id == kKind) SetText(kKind, kind_);
}

void Kpl_4::EvKillFocus(int id) {
  KeyPlanDialog::EvKillFocus(id);
  if (id == kKind && Focused() != kF10) SetText(kKind, "");
  if (id == kDivisor) ShowHaunch();
}

std::string Kpl_4::Entered() { return Format("%s\t%d\t", kind_.c_str(), Selected(kDivisor)) + Text(kLower) + '\t' + Text(kUpper); }

void Kpl_4::EvSelChange(int) { ShowHaunch(); }

void Kpl_4::EvCommand(int key) {
  if (Focused() != kDivisor || (key != kUp && key != kDown)) return KeyPlanDialog::EvCommand(key);
  StepInList(kDivisor, key == kDown ? 1 : -1);
}

bool Kpl_4::TakeEntry(int id, std::string& text) {
  if (id == kThickening && Number(text) >= 70) {
    platform::Beep();
    platform::Box(Handle(),
                  "ここで入力する基礎柱のふかしの値は、70mm 未満（補強筋が不必要）の範囲で入力して下さい。\n\n"
                  "70mm 以上の基礎柱のふかしは、伏図入力の雑セットで入力します。",
                  "注　意！", platform::Icon::Information);
  }
  if (id == kKind) {
    if (text != "0" && text != "1") {
      return Refuse(id, "基礎の種類は、\n 0 --> 直接基礎、 1 --> 杭基礎\nで入力して下さい。", "ERROR !", Loud);
    }
    kind_ = text;
    SetText(kKindName, KindName(kind_));
  }
  const double metres = Real(text);
  if (id == kLower && (metres < 0 || metres >= kLongestSpan)) {
    return Refuse(id, "0.0ｍ以上、32.0ｍ以内で入力して下さい。", "Error !", Loud);
  }
  if (id == kUpper && (metres < Real(Entry(kLower)) || metres <= 0 || metres >= kLongestSpan))
    return Refuse(id, Entry(kLower) + "ｍ以上、32.0ｍ以内で入力して下さい。", "Error !");
  return true;
}

bool Kpl_4::StoreSpec() {
  if (std::string typed = Text(kKind); !typed.empty() && !TakeEntry(kKind, typed)) return false;
  const int thickening = Number(Entry(kThickening)), kind = Number(kind_), line = Selected(kDivisor);
  const int wrong = thickening < 0 ? kThickening : kind < 0 ? kKind : line < 0 || line >= kDivisors ? kDivisor : 0;
  if (wrong) {
    platform::Beep();
    Focus(wrong);
    return false;
  }
  const double lower = Real(Entry(kLower)), upper = Real(Entry(kUpper));
  const std::string range = Entry(kLower) + "以上、32.0ｍ以内で入力して下さい。";
  if (lower < 0 || lower > kLongestSpan) return Refuse(kLower, range, "Error !");
  if (upper <= 0 || upper > kLongestSpan) return Refuse(kUpper, range, "Error !");

  KeyPlan& plan = session_.plan;
  plan.haunchDivisor = session_.user.haunchDivisor = line ? 10 - line : 0;
  plan.columnThickening = thickening;
  plan.foundationKind = kind;
  plan.jointSpans = JointSpans{Tenths(Entry(kLower)), Tenths(Entry(kUpper))}.Word();
  return true;
}

void Kpl_4::EvPaint(Canvas& canvas) {
  const Rect place = Place();
  const double scale = place.right - place.left >= 820 ? 1.25 : 1;  // large system fonts
  canvas.SetScale(scale, scale);
  canvas.SetPen({platform::Pen::Solid, 2, kBlue});
  Draw(canvas, kThickenedColumn);
  Draw(canvas, kHaunchedBeam);
  canvas.SetPen({platform::Pen::Dot, 1, kBlue});
  Draw(canvas, kHiddenColumn);
  canvas.SetPen({platform::Pen::Solid, 1, kRed});
  Draw(canvas, kDimensions);
}
