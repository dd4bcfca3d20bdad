// The extra lengths of the bars of isolated footings
#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

RuleForm FormOf(PadRules& pad) {
  // clang-format off
  return {.caption = "躯体別配筋（１．独立基礎）", .width = 310, .height = 180, .report = {UM_MEMBER_RULES_DONE, kF1},
          .tables = {{{4, 12}, 76, 34, "鉄筋の名称", " 余　長", {
              {1, "ベース筋　立ち上げ", {LengthField{201, &pad.baseRise}}},
              {2, "　〃　　　フック　", {LengthField{202, &pad.baseHook}}, RuleRow::kLine},
              {3, "外 周 筋　重ね継手", {LengthField{203, &pad.perimeterLap}}},
              {4, "　〃　　　フック　", {LengthField{204, &pad.perimeterHook}}, RuleRow::kLine},
              {5, "はかま筋　折り曲げ", {LengthField{205, &pad.skirtBend}}},
              {6, "はかま筋　直接基礎", {LengthField{206, &pad.skirtDirect}}}}}},
          .units = {{{201, 206}, -80, -70}},
          .figure = PadFigure()};
  // clang-format on
}

class Ksn_31 : public RuleDialog {
 public:
  Ksn_31(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.pad)) { flashes_ = false; }

 private:
  bool StoreSpec() override {
    for (I32& word : session_.spec.pad.zero) word = 0;
    return RuleDialog::StoreSpec();
  }
};

}  // namespace

std::unique_ptr<ui::Dialog> PadDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_31>(owner, session); }

}  // namespace specedit
