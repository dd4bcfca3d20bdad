// The bars in the step between a footing and the foundation beam above it
#include "common/core/number.h"
#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using enum JointRules::Band;

enum : int { kLowerBound = 201, kMiddleBound, kUpperBound, kUprightBars = 210, kLevelBars = 214, kCaption = 500, kMiddleAgain = 512 };
constexpr int kEndBars[] = {204, 224};  // [Band] their number; diameter, type and the length in the beam follow it
ui::Ids InFooting(int band) { return {kEndBars[band] + 4, kEndBars[band] + 5}; }

constexpr Takes kBound = Millimetres("※　梁と基礎の段差による補強のタイプ分けを行います。境界値を入力して下さい。");
constexpr Takes kEndType = Choice(JointRules::kRoundBeam, "※　定着タイプを選んで下さい。（ 0：梁内定着　1：梁へ巻く ）");

RuleForm FormOf(JointRules& joint) {
  const auto bound = [](int id, I32& word) -> std::vector<RuleCell> { return {NumberField{id, &word, kBound}, Sign("mm")}; };
  const auto endBars = [&](JointRules::Band band) -> std::vector<RuleCell> {
    const int id = kEndBars[band];
    return {NumberField{id, &joint.endBars[band], kBarCount},         Sign("-D"),
            NumberField{id + 1, &joint.endDiameter[band], kDiameter}, Indent(18),
            NumberField{id + 2, &joint.endType[band], kEndType},      LengthField{id + 3, &joint.inBeam[band]}};
  };
  const auto inFooting = [&](JointRules::Band band) -> std::vector<RuleCell> {
    return {Indent(4), LengthField{InFooting(band).first, &joint.inFooting[band]}, Sign("かつHf＋"),
            LengthField{InFooting(band).last, &joint.addedInFooting[band]}};
  };
  const auto grid = [](int id, JointRules::Bars& bars) -> std::vector<RuleCell> {
    return {NumberField{id, &bars.count[kHighStep], kBarCount},        Sign("-D"),
            NumberField{id + 1, &bars.diameter[kHighStep], kDiameter}, Sign("@"),
            NumberField{id + 2, &bars.pitch[kHighStep], kPitch},       LengthField{id + 3, &bars.anchorage[kHighStep]}};
  };
  // clang-format off
  return {.caption = "細部配筋（２．基礎・地中梁の接合部補強）", .width = 327, .height = 220, .report = {UM_DETAILING_DONE, kF2},
          .tables = {{{4, 12}, 52, 96, "鉄筋の名称", "   径　　　　　　定着", {
              {1, "境界値　下限", bound(kLowerBound, joint.lowerBound)},
              {2, "　〃　　中間", bound(kMiddleBound, joint.middleBound)},
              {3, "　〃　　上限", bound(kUpperBound, joint.upperBound), RuleRow::kLine},
              {4, "端部補強筋",   endBars(kLowStep)},
              {5, " 〃 基礎部",   inFooting(kLowStep), RuleRow::kLine},
              {6, "端部補強筋",   endBars(kHighStep)},
              {7, " 〃 基礎部",   inFooting(kHighStep)},
              {8, "縦　補強筋",   grid(kUprightBars, joint.upright)},
              {9, "横　補強筋",   grid(kLevelBars, joint.level)}}}},
          .units = {{{207, 209}, -86, -76}, {{227, 229}, -86, -76}, {213, -52, -42}, {217, -55, -45}},
          .controls = {{ui::Label, {501, 502}, {206, 12, 16, 8}, "", {40, 0}},
                       {ui::Label, kMiddleAgain, {206, 117, 16, 8}}, {ui::Label, 503, {246, 117, 16, 8}},
                       {ui::Label, kCaption, {222, 12, 24, 8}, "＜Ｈ≦\tの場合\t＜Ｈ≦\tの場合", {40, 0}, 2, {0, 105}}},
          .tints = {{kCaption, kBlue}, {{501, kMiddleAgain}, kRed}},
          .figure = JointFigure(),
          .gates = {{kEndBars[kLowStep], {205, 207}, NotZero}, {kEndBars[kHighStep], {225, 227}, NotZero},
                    {kUprightBars, {211, 213}, NotZero}, {kLevelBars, {215, 217}, NotZero}},
          .wrongMode = {ui::kAnything, true},
          .restingHint = kDetailingHint};
  // clang-format on
}

class Ksn_42 : public RuleDialog {
 public:
  Ksn_42(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.joint)) {}

 private:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;
  void ShowBounds();
  bool HasBars(int band) const { return Value(kEndBars[band]) != 0; }
};

void Ksn_42::ShowSpec() {
  RuleDialog::ShowSpec();
  ShowBounds();
  for (const int band : {kLowStep, kHighStep}) {
    if (HasBars(band)) continue;
    for (const int id : {InFooting(band).first, InFooting(band).last}) {  // not shown, but kept
      SetText(id, "");
      ShowUnits(id, LengthSpec::kSymbol);
    }
  }
}

void Ksn_42::ShowBounds() {
  SetText(501, Entry(kLowerBound));
  SetText(502, Entry(kMiddleBound));
  SetText(kMiddleAgain, Entry(kMiddleBound));
  SetText(503, Entry(kUpperBound));
}

bool Ksn_42::StoreSpec() {
  for (JointRules::Bars* bars : {&session_.spec.joint.upright, &session_.spec.joint.level})
    bars->count[kLowStep] = bars->diameter[kLowStep] = bars->pitch[kLowStep] = bars->anchorage[kLowStep].word = 0;
  return RuleDialog::StoreSpec();
}

bool Ksn_42::TakeEntry(int id, std::string& text) {
  if ((id == kMiddleBound || id == kUpperBound) && Number(text) <= Value(id - 1)) return Reject(id);
  for (const int band : {kLowStep, kHighStep}) {
    if (!InFooting(band).Has(id) || HasBars(band) || !text.empty()) continue;
    Clear(id);  // no bars need no length
    return true;
  }
  return RuleDialog::TakeEntry(id, text);
}

void Ksn_42::EvEntered(int id) {
  ShowBounds();
  for (const int band : {kLowStep, kHighStep})
    if (id == kEndBars[band] && !HasBars(band)) Clear(InFooting(band));
  RuleDialog::EvEntered(id);
}

}  // namespace

std::unique_ptr<ui::Dialog> JointDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_42>(owner, session); }

}  // namespace specedit
