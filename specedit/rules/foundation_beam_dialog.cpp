// How the bars of foundation beams and continuous footings end and lap
#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using enum FoundationBeamRules::Block;
using enum FoundationBeamRules::Row;

constexpr int kLeastFrom = 1319;
constexpr Takes kLargeColumn =
    Choice(rule::kBeyondThreeQuarters, "※　定着をどこの位置から取るか番号で指定して下さい。 0: 柱幅の1/2　1:柱幅の3/4");
constexpr Takes kTipType = Choice(3, "※　端部の長さを番号で指定して下さい。");  // 3 counts as 0
constexpr Takes kBentBars = Choice(rule::kNumberAnchored, "※　折り曲げる鉄筋の本数を番号で指定入力して下さい。");

int FirstRowOf(FoundationBeamRules::Block block) { return block == kOnGround ? 10 : 1; }

// The edits of row n are 200 + n, 300 + n and 400 + n.
std::vector<RuleRow> AnchorageRows(FoundationBeamRules& rules, FoundationBeamRules::Block block) {
  constexpr const char* kNames[] = {"上端筋 終端", "　〃 連続端", "下端筋 終端", "　〃 連続端", "腹　筋　　 "};
  LengthSpec* const added = block == kOnGround ? rules.addedOnGround : rules.addedOffGround;
  std::vector<RuleRow> rows;
  for (int bars = kTopEnding; bars <= kWeb; ++bars) {
    const int n = FirstRowOf(block) + bars;
    RuleRow row = {n,
                   kNames[bars],
                   {NumberField{200 + n, &rules.type[block][bars], kStartInColumn}, LengthField{300 + n, &rules.anchorage[block][bars]}}};
    if (bars != kWeb) row.cells.insert(row.cells.end(), {Sign("+"), LengthField{400 + n, &added[bars], LengthField::kAdded}});
    rows.push_back(row);
  }
  return rows;
}

std::vector<RuleRow> ExtraRows(FoundationBeamRules& rules, FoundationBeamRules::Block block) {
  std::vector<RuleRow> rows;
  for (int bars = kTopEnding; bars < kWeb; ++bars) {
    const int n = FirstRowOf(block) + 5 + bars;
    rows.push_back({n, "", {LengthField{300 + n, &rules.extra[block][bars], LengthField::kExtra}}});
  }
  rows.push_back({0, "", {}});
  return rows;
}

RuleRow TipRow(FoundationBeamRules& rules, rule::Layer layer, const char* name) {
  const int n = 22 + layer;
  return {n,
          name,
          {NumberField{200 + n, &rules.tipType[layer], kTipType}, LengthField{300 + n, &rules.tipExtra[layer]},
           NumberField{400 + n, &rules.tipBend[layer], kBentBars, NumberField::kCode},
           NumberField{500 + n, &rules.tipBend[layer], AnchoredBars("※　本数を入力して下さい。"), NumberField::kCount}}};
}

RuleForm FormOf(FoundationBeamRules& rules) {
  const Figure bentBars = ui::figure::Legend(
      {558, 175, 781, 335}, {572, 189},
      {"０＝ 全部折曲げない ", "１＝ 全部折曲げる   ", "２＝ １/２本折曲げる", "３＝ １/３本折曲げる", "４＝ 折曲げ本数指定 "});
  // clang-format off
  return {.caption = "躯体別配筋（２．基礎梁・連続基礎）", .width = 378, .height = 240, .report = {UM_MEMBER_RULES_DONE, kF2},
          .tables = {{{4, 6}, 48, 78, "鉄筋の名称", "ﾀｲﾌﾟ  --- 定着 ---", AnchorageRows(rules, kOffGround)},
                     {{147, 6}, 0, 32, "", "  余長", ExtraRows(rules, kOffGround)},
                     {{4, 83}, 48, 78, nullptr, nullptr, AnchorageRows(rules, kOnGround)},
                     {{147, 83}, 0, 32, nullptr, nullptr, ExtraRows(rules, kOnGround)},
                     {{4, 168}, 48, 42, nullptr, nullptr, {
                         {19, "柱が大の時",  {NumberField{kLeastFrom, &rules.leastFrom, kLargeColumn}, LengthField{319, &rules.least}}},
                         {20, "継手長 主筋", {Indent(kDigitWidth), LengthField{320, &rules.lap[rule::kMainBars]}}},
                         {21, "継手長 腹筋", {Indent(kDigitWidth), LengthField{321, &rules.lap[rule::kWebBars]}}}}},
                     {{180, 168}, 28, 66, "鉄　筋", "ﾀｲﾌﾟ 余長　本数", {
                         TipRow(rules, rule::kTop, "上端筋"), TipRow(rules, rule::kBottom, "下端筋")}}},
          .units = {{{301, 323}, -180, -150}, {{401, 413}, -220, -120}},
          .controls = {{ui::Label, kHeading, {180, 158, 100, 8}, "片持基礎梁の先端折曲げ"}},
          .figure = FoundationBeamFigure(), .sketch = FieldSketch{kLeastFrom, FoundationBeamInLargeColumn},
          .legends = {{{201, 214}, StartInColumnLegend({530, 54, 781, 335}, 64)}, {{222, 223}, BeamTipLegend({614, 224})},
                      {{422, 423}, bentBars}, {kLeastFrom, LargeColumnLegend({533, 227})}},
          .gates = {{222, 422, NotZero, "0"}, {422, 522, NamesANumber}, {223, 423, NotZero, "0"}, {423, 523, NamesANumber}},
          .refusals = {{{401, 413}, true}, {ui::kAnything, false}},
          .f1 = RuleForm::kStartsOnce, .f1Caption = "[F1]  入  力 "};
  // clang-format on
}

class Ksn_32 : public RuleDialog {
 public:
  Ksn_32(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.foundationBeam)) {}
};

}  // namespace

std::unique_ptr<ui::Dialog> FoundationBeamDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_32>(owner, session); }

}  // namespace specedit
