// The upright bars that are added where walls meet
#include <utility>

#include "common/core/number.h"
#include "common/rules/lengths.h"
#include "specedit/rules/figures.h"
#include "specedit/rules/rule_dialogs.h"
#include "specedit/session/dialog.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using enum WallRules::Crossing;

// A line is two edits: the number of bars, with an odd id, and their diameter.
constexpr ui::Ids kDoubleLines = {201, 212}, kSingleLines = {301, 306};
int DoubleLine(int crossing, int line) { return kDoubleLines.first + 4 * crossing + 2 * line; }
int SingleLine(int crossing) { return kSingleLines.first + 2 * crossing; }
bool IsCount(int id) { return id % 2 == 1; }

constexpr int kWallKind = 100, kEditsBox = 146, kBetween = 200, kFirstPicture = 401;
constexpr int kColumn = 82;
// clang-format off
const ui::Control kControls[] = {
    {ui::Frame,   {141, 143}, {76, 6, 80, 12}, "", {kColumn, 0}},
    {ui::Centred, {151, 153}, {76, 8, 80, 8}, "《 Ｌ字型交差 》\t《 Ｔ字型交差 》\t《 十字型交差 》", {kColumn, 0}},
    {ui::Label,   {401, 403}, {84, 22, 64, 68}, "", {kColumn, 0}},
    {ui::Frame,   {144, 145}, {4, 95, 70, 30}, "", {0, 32}},
    {ui::Label,   kWallKind,  {7, 102, 66, 17}, " ダブル配筋壁の\n　　縦補強筋\tシングル配筋壁の\n　　縦補強筋", {0, 32}},
    {ui::Frame,   kEditsBox,  {76, 95, 244, 62}},
    {ui::Edit,    {201, 204}, {96, 98, 14, 11}, "", {26, 0}, 2, {0, 13}},
    {ui::Edit,    {205, 208}, {96 + kColumn, 98, 14, 11}, "", {26, 0}, 2, {0, 13}},
    {ui::Edit,    {209, 212}, {96 + 2 * kColumn, 98, 14, 11}, "", {26, 0}, 2, {0, 13}},
    {ui::Edit,    kSingleLines, {96, 136, 14, 11}, "", {26, 0}, 2, {kColumn, 0}},
    {ui::Label,   kBetween,   {112, 100, 8, 8}, "-D\t-D\t-D\t-D\t-D\t-D", {kColumn, 0}, 3, {0, 13}},
    {ui::Label,   kBetween,   {112, 138, 8, 8}, "-D\t-D\t-D", {kColumn, 0}},
    {ui::Button,  kF10,       {76, 165, 80, 18}, "[F10] 確　定"},
    {ui::Button,  kEscape,    {76 + kColumn, 165, 80, 18}, "[ESC] ｷｬﾝｾﾙ"},
    {ui::Centred, kHintLine,  {0, 188, 325, 9}},
};
const ui::Tint kTints[] = {{{141, 145}, kWhite, ui::Colour{0, 0, 223}}, {{151, 153}, kWhite}, {kWallKind, kWhite},
                           {kEditsBox, kBlack, kWhite}, {kBetween, kBlue}, {kHintLine, kRed}};
// clang-format on
const ui::Layout IDD_DIALOG_38K = {"躯体別配筋（８．壁 交差部補強筋）", 325, 199, kControls, kTints, kLightYellow};

ui::Rules MakeRules() {
  constexpr int kLines[] = {201, 203, 205, 207, 209, 211, 301, 303, 305}, kCount = std::size(kLines);
  ui::Rules rules = {.fields = {},
                     .moves = {{kDown, 302, 304}, {kDown, 304, 306}},
                     .hints = {{{kF10, kEscape}, kRestingHint}},
                     .report = {UM_CROSSING_DONE},
                     .endsCalculator = true};
  for (int i = 0; i < kCount; ++i) {
    const int line = kLines[i], next = kLines[(i + 1) % kCount], before = kLines[(i + kCount - 1) % kCount];
    const int onward = i + 1 == kCount ? kF10 : next;
    rules.fields.push_back({line, 2, "%s", "補強筋の本数を入力して下さい。"});
    rules.fields.push_back({line + 1, 2, "%d", "補強筋の鉄筋径を入力して下さい。"});
    rules.moves.insert(
        rules.moves.end(),
        {{kEnter, line, line + 1, onward}, {kEnter, line + 1, onward}, {kUp, {line, line + 1}, before}, {kDown, {line, line + 1}, next}});
  }
  return rules;
}

class Ksn_38k : public SettingsDialog {
 public:
  Ksn_38k(ui::Dialog& wallDialog, Session& session) : SettingsDialog(wallDialog, session, IDD_DIALOG_38K, MakeRules()) {}

 private:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvPaint(ui::Canvas& canvas) override;

  void ShowLine(int id, int word);
  CodedCount Line(int id) const { return {Number(Entry(id)), Number(Entry(id + 1))}; }

  WallRules& wall_ = session_.spec.wall;
};

void Ksn_38k::ShowSpec() {
  for (const int crossing : {kCorner, kTee, kCross}) {
    for (const int line : {0, 1}) ShowLine(DoubleLine(crossing, line), wall_.crossing.doubled[crossing][line]);
    ShowLine(SingleLine(crossing), wall_.crossing.single[crossing]);
  }
}

void Ksn_38k::ShowLine(int id, int word) {
  const auto [count, diameter] = CodedCount::Of(word);
  AlignRight(id);
  SetEntry(id, count ? Format("%2d", count) : "");
  SetEntry(id + 1, count ? Format("%d", diameter) : "");
}

bool Ksn_38k::StoreSpec() {
  const auto whole = [](CodedCount bars) { return static_cast<std::uint16_t>(bars.code && bars.number ? bars.Word() : 0); };
  for (const int crossing : {kCorner, kTee, kCross}) {
    std::uint16_t first = whole(Line(DoubleLine(crossing, 0))), second = whole(Line(DoubleLine(crossing, 1)));
    if (first == 0) std::swap(first, second);
    wall_.crossing.doubled[crossing][0] = first;
    wall_.crossing.doubled[crossing][1] = second;
    wall_.crossing.single[crossing] = Line(SingleLine(crossing)).Word();
  }
  return true;
}

bool Ksn_38k::TakeEntry(int id, std::string& text) {
  const int value = Number(text);
  if (!IsCount(id)) {
    const bool known = value > 0 && FindDiameterIndex(value, 0, session_.spec) != 0;
    return known || Refuse(id, "鉄筋の径を入力して下さい！", "ERROR !", Loud);
  }
  if (value < 0) return Refuse(id, kInputError, "ERROR !", Loud);
  text = value ? Format("%2d", value) : "";
  if (value == 0) SetEntry(id + 1, "");
  Enable(id + 1, value != 0);
  return true;
}

void Ksn_38k::EvPaint(ui::Canvas& canvas) {
  for (const WallRules::Crossing crossing : {kCorner, kTee, kCross}) {
    const ui::Rect place = Place(kFirstPicture + crossing);
    Draw(canvas, Moved(CrossingFigure(crossing), {place.left, place.top}));
  }
}

}  // namespace

std::unique_ptr<ui::Dialog> CrossingDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_38k>(owner, session); }

}  // namespace specedit
