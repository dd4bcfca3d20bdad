// How the bars of stairs end and lap
#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using enum StairRules::StepBar;
using rule::kTop, rule::kBottom;

constexpr Takes kAdded = Millimetres("※　長さをｍｍ単位で入力して下さい。", Takes::kZeroEmpty);

RuleForm FormOf(StairRules& stair) {
  const auto plus = [](int id, LengthSpec& rule, I32& added) -> std::vector<RuleCell> {
    return {LengthField{id, &rule}, Sign("＋"), Indent(4), NumberField{id + 100, &added, kAdded}, Sign("mm")};
  };
  const auto group = [](int firstRow, int rows, const char* name) -> ui::Control {  // written downwards, beside its rows
    return {ui::Label, kRowLabel, {7, 14 + firstRow * kRowHeight, 8, rows * kRowHeight}, name};
  };
  // clang-format off
  return {.caption = "躯体別配筋（９．階段）", .width = 346, .height = 238, .report = {UM_MEMBER_RULES_DONE, kF9},
          .tables = {{{4, 10}, 68, 76, "鉄筋の名称", " 定 着　 余 長", {
              {0, " 1: 段鼻筋　壁端", plus(201, stair.inWall[kNosing], stair.inWallAdded[kNosing])},
              {0, " 2: 段下筋　 〃",  plus(202, stair.inWall[kUnderStep], stair.inWallAdded[kUnderStep])},
              {0, " 3: 段鼻筋　先端", {LengthField{203, &stair.atTip[kNosing]}}},
              {0, " 4: 段下筋　 〃",  {LengthField{204, &stair.atTip[kUnderStep]}}},
              {0, " 5: 斜め筋",       {LengthField{205, &stair.diagonal}}, RuleRow::kLine},
              {0, " 6: 主　筋　上端", plus(206, stair.main[kTop], stair.mainAdded[kTop])},
              {0, " 7: 　〃　　下端", plus(207, stair.main[kBottom], stair.mainAdded[kBottom])},
              {0, " 8: 配力筋　上端", {LengthField{208, &stair.across[kTop]}}},
              {0, " 9: 　〃　　下端", {LengthField{209, &stair.across[kBottom]}}},
              {0, "10: ﾄｯﾌﾟ筋　余長", {Indent(kLengthWidth + 10), LengthField{210, &stair.extra}}, RuleRow::kLine},
              {0, "11: 稲妻筋",       {LengthField{211, &stair.zigzag}}},
              {0, "12: 壁斜め",       {LengthField{212, &stair.wallDiagonal}}, RuleRow::kLine},
              {0, "13: 上端筋",       {LengthField{213, &stair.landing[kTop]}}},
              {0, "14: 下端筋",       {LengthField{214, &stair.landing[kBottom]}}, RuleRow::kLine},
              {0, "15: 継手長",       {LengthField{215, &stair.lap}}}}}},
          .units = {{{201, 215}, -80, -60}},
          .controls = {group(1, 4, "片\n持\n階\n段"), group(6, 5, "ス\nラ\nブ\n階\n段"), group(11, 2, "共\n通"), group(13, 2, "踊\n場")},
          .figure = StairFigure(),
          .wrongMode = {ui::kAnything, true}};
  // clang-format on
}

class Ksn_39 : public RuleDialog {
 public:
  Ksn_39(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.stair)) {}
};

}  // namespace

std::unique_ptr<ui::Dialog> StairDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_39>(owner, session); }

}  // namespace specedit
