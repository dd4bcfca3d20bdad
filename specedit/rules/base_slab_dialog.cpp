// How the bars of the base slab end and lap
#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using rule::kTop, rule::kBottom, rule::kEnding, rule::kContinuous;

enum : int { kCountSign = 163, kExtraSign, kSupportBar = 313, kNote = 901 };
constexpr Takes kStart = Choice(rule::kFromHalf, kStartInColumn.hint);
constexpr Takes kSupportDiameter = {kDiameterHint, 2, "%d", 1, 99, Takes::kZeroEmpty, true};

RuleForm FormOf(BaseSlabRules& slab) {
  const auto bars = [&](rule::Layer layer) -> std::vector<RuleCell> {
    return {NumberField{201 + layer, &slab.type[layer], kStart}, LengthField{301 + layer, &slab.anchorage[layer]}, Sign("+"),
            LengthField{401 + layer, &slab.added[layer], LengthField::kAdded}};
  };
  const auto length = [](int id, LengthSpec& rule) -> std::vector<RuleCell> { return {Indent(kDigitWidth), LengthField{id, &rule}}; };
  // clang-format off
  return {.caption = "躯体別配筋（３．底盤）", .width = 366, .height = 256, .report = {UM_MEMBER_RULES_DONE, kF3},
          .tables = {{{4, 12}, 56, 92, "鉄筋の名称", "ﾀｲﾌﾟ  ---  定 着 ----", {
              {1,  "上端筋",       bars(kTop)},
              {2,  "下端筋",       bars(kBottom), RuleRow::kLine},
              {3,  "余長　終端",   length(303, slab.extra[kTop][kEnding])},
              {4,  " 〃 　連続端", length(304, slab.extra[kTop][kContinuous])},
              {5,  " 〃 　終端",   length(305, slab.extra[kBottom][kEnding])},
              {6,  " 〃 　連続端", length(306, slab.extra[kBottom][kContinuous]), RuleRow::kLine},
              {7,  "ﾊﾝﾁ筋 折曲げ", length(307, slab.haunchBend)},
              {8,  " 〃 　梁部",   length(308, slab.haunchInBeam)},
              {9,  " 〃 　底盤部", length(309, slab.haunchInSlab)},
              {10, "上端筋 ﾊﾝﾁ部", length(310, slab.topAtHaunch), RuleRow::kLine},
              {11, "梁が大の時",   {Indent(18), Sign("余長＝", kExtraSign), LengthField{311, &slab.least}}, RuleRow::kLine},
              {12, "継手長",       length(312, slab.lap), RuleRow::kLine},
              {13, "主筋受け筋",   {Sign("1-D", kCountSign), NumberField{kSupportBar, &slab.supportBar, kSupportDiameter}}}}}},
          .units = {{{301, 312}, -180, -150}, {{401, 402}, -260, -230}},
          .controls = {{ui::Label, kNote, {203, 197, 150, 25},
                        "※梁幅が大きい場合の定着長\n  梁幅１/２＋余長と各定着長を比較し\n  大きい方の値を用いる。"}},
          .tints = {{{kCountSign, kExtraSign}, kGreen}, {kNote, kBlue}},
          .figure = BaseSlabFigure(),
          .legends = {{{201, 202}, StartInBeamLegend({488, 84, 739, 335})}},
          .f1 = RuleForm::kStartsOnce, .f1Caption = "[F1] 入  力 "};
  // clang-format on
}

class Ksn_33 : public RuleDialog {
 public:
  Ksn_33(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.baseSlab)) {}
};

}  // namespace

std::unique_ptr<ui::Dialog> BaseSlabDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_33>(owner, session); }

}  // namespace specedit
