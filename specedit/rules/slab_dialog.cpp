// How the bars of slabs end and lap
#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using enum SlabRules::Edge;
using rule::kTop, rule::kBottom;

constexpr Takes kStart = Choice(rule::kFromHalf, "※　定着をどの位置からとるのか、番号で指定して下さい。");
constexpr Takes kTipType = Choice(rule::kPlusHalfDepth, "※　端部の折り曲げ長さを番号で指定入力して下さい。");

// The edits of row n are 300 + n, 200 + n and 400 + n.
RuleRow BarRow(SlabRules& slab, SlabRules::Edge edge, rule::Layer layer, const char* name) {
  const int n = 1 + 2 * edge + layer;
  RuleRow row = {
      n,
      name,
      {NumberField{300 + n, &slab.type[edge][layer], edge == kTip ? kTipType : kStart}, LengthField{200 + n, &slab.anchorage[edge][layer]}},
      layer == kBottom ? RuleRow::kLine : RuleRow::kNothing};
  if (edge != kTip) row.cells.insert(row.cells.end(), {Sign("+"), LengthField{400 + n, &slab.added[edge][layer], LengthField::kAdded}});
  return row;
}

RuleForm FormOf(SlabRules& slab) {
  const Figure tipLegend =
      ui::figure::Legend({435, 325, 602, 429}, {449, 339}, {"０＝ 端部止め     ", "１＝ 床厚分ﾌﾟﾗｽ   ", "２＝ 床厚１/２ﾌﾟﾗｽ"});
  // clang-format off
  return {.caption = "躯体別配筋（７．床板）", .width = 352, .height = 242, .report = {UM_MEMBER_RULES_DONE, kF7},
          .tables = {{{4, 20}, 74, 76, "鉄筋の名称", "ﾀｲﾌﾟ --- 定 着 ---", {
              BarRow(slab, kOnBeam, kTop, "一般 上端筋"),                BarRow(slab, kOnBeam, kBottom, "     下端筋"),
              BarRow(slab, kBesideBeam, kTop, "中腹 上端筋"),            BarRow(slab, kBesideBeam, kBottom, "     下端筋"),
              BarRow(slab, kBelowBeam, kTop, "逆梁 上端筋"),             BarRow(slab, kBelowBeam, kBottom, "     下端筋"),
              BarRow(slab, kOnBuildout, kTop, "増打 上端筋"),            BarRow(slab, kOnBuildout, kBottom, "     下端筋"),
              BarRow(slab, kCantileverRoot, kTop, "片持 上端筋 (元端)"), BarRow(slab, kCantileverRoot, kBottom, "(元端)下端筋"),
              BarRow(slab, kTip, kTop, "片持 上端筋 (先端)"),            BarRow(slab, kTip, kBottom, "(先端)下端筋"),
              {13, "余　長",     {Indent(kDigitWidth), LengthField{213, &slab.extra}}},
              {14, "主筋受け筋", {Sign("1-D"), NumberField{214, &slab.supportBar, kDiameter}, Indent(16),
                                  LengthField{1214, &slab.supportAnchorage}}},
              {15, "継手長",     {Indent(kDigitWidth), LengthField{215, &slab.lap}}}}}},
          .units = {{{201, 215}, -80, -60}, {1214, -1080, -1060}, {{401, 410}, -240, -230}},
          .figure = SlabFigure(),
          .legends = {{{301, 310}, StartInBeamLegend({435, 56, 686, 307})}, {{311, 312}, tipLegend}},
          .wrongMode = {ui::kAnything, true, "入力モードが異常です。！"},
          .restingHint = kHintWithStart, .f1 = RuleForm::kStarts, .f1Caption = "[F1] 入　力"};
  // clang-format on
}

class Ksn_37 : public RuleDialog {
 public:
  Ksn_37(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.slab)) {}
};

}  // namespace

std::unique_ptr<ui::Dialog> SlabDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_37>(owner, session); }

}  // namespace specedit
