// Up to which offset bars are bent instead of cut, and the hoops and stirrups at the bend
#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

constexpr Takes kCoefficient = Millimetres("※　勾配計算の各係数を入力して下さい。（ K1 と K2 、又は K3 ）");
constexpr Takes kShear = Choice(BendRules::kStronger, "※　せん断補強タイプを番号で選択して下さい。");
constexpr struct {
  const char *name, *shearBars;
} kCases[] = {{"柱のしぼり", "ﾌｰﾌﾟ"}, {"梁垂直ﾊﾝﾁ", "ｽﾀｰﾗｯﾌﾟ"}, {"梁水平ﾊﾝﾁ", "ｽﾀｰﾗｯﾌﾟ"},
              {"梁段差", "ｽﾀｰﾗｯﾌﾟ"},  {"梁水平差", "ｽﾀｰﾗｯﾌﾟ"},  {"底盤ﾊﾝﾁ", nullptr}};

// A case is decided by its slope (K1 and K2), or without K1 by its step (K3).
void AddCase(RuleForm& form, BendRules& bend, int which) {
  const int slope = 211 + 10 * which, deduction = slope + 1, step = slope + 2, shear = slope + 3;
  const auto [name, shearBars] = kCases[which];
  std::vector<RuleRow>& rows = form.tables.front().rows;
  rows.push_back(
      {which + 1,
       name,
       {Indent(20), NumberField{slope, &bend.slope[which], kCoefficient}, Indent(2),
        NumberField{deduction, &bend.deduction[which], kCoefficient}, Indent(2), NumberField{step, &bend.step[which], kCoefficient}}});
  form.gates.push_back({slope, deduction, NotZero, "   0"});
  form.gates.push_back({slope, step, [](int value) { return value == 0; }, "   0"});
  form.moves.push_back({kEnter, deduction, shear, kF10});
  if (!shearBars) return;
  rows.push_back({0, shearBars, {Indent(4), NumberField{shear, &bend.shear[which], kShear}}, RuleRow::kLine});
  form.legends.push_back(
      {shear, ui::figure::Legend({463, 155, 686, 287}, {477, 169},
                                 {"０＝ 特に追加しない", "１＝ D10のみ1ｻｲｽﾞｱｯﾌﾟ", "２＝ 同径のもの２本", "３＝ 1ｻｲｽﾞｱｯﾌﾟと置換"})});
}

RuleForm FormOf(BendRules& bend) {
  // clang-format off
  RuleForm form = {.caption = "細部配筋（１．降り曲げ限度とせん断補強タイプ）", .width = 340, .height = 244, .report = {UM_DETAILING_DONE, kF1},
                   .tables = {{{4, 10}, 48, 94, "折曲げ部", "係数   K1    K2    K3", {}}},
                   .controls = {{ui::Label, kHeading, {4, 152, 176, 8}, "※ a/L'≦1/K1 又は a≦K3 の時、折り曲げる。"},
                                {ui::Label, kHeading, {4, 174, 80, 8}, "（※ L'= L- K2）"}},
                   .figure = BendLimitFigure(),
                   .restingHint = kDetailingHint};
  // clang-format on
  for (int which = BendRules::kColumnNarrows; which <= BendRules::kBaseSlabHaunch; ++which) AddCase(form, bend, which);
  return form;
}

class Ksn_41 : public RuleDialog {
 public:
  Ksn_41(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.bend)) {}

 private:
  void ShowGates() override {}  // a record may hold both rules of a case
};

}  // namespace

std::unique_ptr<ui::Dialog> BendLimitDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_41>(owner, session); }

}  // namespace specedit
