// How the bars of girders end, lap and pass through columns
#include <algorithm>

#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using enum GirderRules::Row;

constexpr int kLeastFrom = 1254;
constexpr Takes kLargeColumn =
    Choice(rule::kBeyondThreeQuarters, "※　定着をどこの位置から取るか番号で指定して下さい。0-->柱幅1/2  1-->柱幅3/4");

RuleForm FormOf(GirderRules& girder) {
  const auto bars = [&](GirderRules::Row row) -> std::vector<RuleCell> {
    const RuleCell type =
        row == kHaunchInGirder ? RuleCell(Indent(kDigitWidth)) : NumberField{201 + row, &girder.type[row], kStartInColumn};
    return {type, LengthField{221 + row, &girder.anchorage[row]}, Sign("＋"), LengthField{241 + row, &girder.added[row]}};
  };
  const auto extra = [&](int id, rule::Layer layer, rule::End end) -> std::vector<RuleCell> {
    return {LengthField{id, &girder.extra[layer][end], LengthField::kExtra}};
  };
  const auto passing = [&](int id, GirderRules::Storey storey) -> std::vector<RuleCell> {
    return {NumberField{id, &girder.passThrough[storey], kPassThrough, NumberField::kCode}, Indent(4),
            NumberField{id + 1, &girder.passThrough[storey], AnchoredBars("※　引き通し制限本数を入力して下さい。"), NumberField::kCount}};
  };
  const Figure passThrough = PassThroughLegend({463, 147});
  // clang-format off
  return {.caption = "躯体別配筋（５．大梁）", .width = 340, .height = 246, .report = {UM_MEMBER_RULES_DONE, kF5},
          .tables = {{{4, 12}, 56, 80, "鉄筋の名称", "ﾀｲﾌﾟ  --- 定着 ---", {
                         {1, "上端筋 終　端", bars(kTopAtRoof)},
                         {2, "　〃　 連続端", bars(kTopAtRoofContinuous)},
                         {3, "トップ筋",      bars(kShortTopAtRoof)},
                         {4, "下端筋",        bars(kBottomAtRoof), RuleRow::kLine},
                         {5, "上端筋",        bars(kTop)},
                         {6, "下端筋",        bars(kBottom), RuleRow::kLine},
                         {7, "腹　筋",        bars(kWeb), RuleRow::kLine},
                         {8, "ﾊﾝﾁ筋 柱定着",  bars(kHaunchInColumn)},
                         {9, " 〃　 梁定着",  bars(kHaunchInGirder)}}},
                     {{4, 152}, 0, 32, "", "  余長", {
                         {10, "", extra(250, rule::kTop, rule::kEnding)},
                         {11, "", extra(251, rule::kTop, rule::kContinuous)},
                         {12, "", extra(252, rule::kBottom, rule::kEnding)},
                         {13, "", extra(253, rule::kBottom, rule::kContinuous)}}},
                     {{144, 152}, 65, 40, nullptr, nullptr, {
                         {14, "柱が大きい時",     {NumberField{kLeastFrom, &girder.leastFrom, kLargeColumn}, LengthField{254, &girder.least}},
                          RuleRow::kLine},
                         {15, "継手長　主筋",     {Indent(kDigitWidth), LengthField{255, &girder.lap[rule::kMainBars]}}},
                         {16, "継手長　腹筋",     {Indent(kDigitWidth), LengthField{256, &girder.lap[rule::kWebBars]}}, RuleRow::kLine},
                         {17, "引通し制限最上階", passing(257, GirderRules::kTopStorey)},
                         {18, "　〃　〃　一般階", passing(259, GirderRules::kGeneralStorey)}}}},
          .units = {{{221, 229}, -100, -90}, {{241, 256}, -100, -80}},
          .controls = {{ui::Label, kHeading, {220, 143, 40, 8}, "ﾀｲﾌﾟ 定着"}},
          .figure = GirderFigure(), .sketch = FieldSketch{kLeastFrom, GirderInLargeColumn},
          .legends = {{{201, 208}, StartInColumnLegend({435, 30, 686, 317}, 69)}, {kLeastFrom, LargeColumnLegend({463, 227})},
                      {257, passThrough}, {259, passThrough}},
          .gates = {{257, 258, NamesANumber}, {259, 260, NamesANumber}},
          .refusals = {{ui::kAnything, false}},
          .wrongMode = {ui::kAnything, false, "入力モードが異常です。！"},
          .f1 = RuleForm::kStartsOnce, .f1Caption = "[F1] 入  力 "};
  // clang-format on
}

class Ksn_35 : public RuleDialog {
 public:
  Ksn_35(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.girder)) {}

 private:
  bool StoreSpec() override {
    RuleDialog::StoreSpec();
    std::ranges::copy(session_.spec.girder.lap, session_.spec.cantilever.lap);
    return true;
  }
};

}  // namespace

std::unique_ptr<ui::Dialog> GirderDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_35>(owner, session); }

}  // namespace specedit
