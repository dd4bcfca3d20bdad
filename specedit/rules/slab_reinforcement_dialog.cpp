// The bars around an opening in a slab and along a step in it
#include "common/core/number.h"
#include "common/rules/lengths.h"
#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using enum SlabStepRules::Step;

enum : int { kLowerBound = 201, kUpperBound, kPerimeterSize, kPerimeterAnchorage = 205, kLowerShown = 301, kUpperShown, kNote = 901 };
constexpr Takes kBound = Millimetres("※　開口の長径による補強のタイプ分けを行います。境界値を入力して下さい。");

RuleForm FormOf(SlabOpeningRules& opening, SlabStepRules& step) {
  constexpr int kToLength = 66;
  const auto along = [&](int id, SlabStepRules::Step which) -> std::vector<RuleCell> {
    return {NumberField{id, &step.bars[which], kBarCount}, Sign("-D"), NumberField{id + 1, &step.diameter[which], kDiameter}};
  };
  // clang-format off
  return {.caption = "細部配筋（３．床板補強）", .width = 349, .height = 251, .report = {UM_DETAILING_DONE, kF3},
          .tables = {{{4, 16}, 50, 96, "鉄筋の名称", "   径　　　　　　 定着", {
                         {1, "境界値　下限", {NumberField{kLowerBound, &opening.lowerBound, kBound}, Sign("＜Ｂ")}},
                         {2, "　〃　　上限", {NumberField{kUpperBound, &opening.upperBound, kBound}, Sign("≧Ｂ")}, RuleRow::kLine},
                         {3, "周囲筋",       {ui::Control{ui::DropDown, kPerimeterSize, {0, 0, 36, 10}}, Indent(kToLength - 36),
                                              LengthField{kPerimeterAnchorage, &opening.perimeterAnchorage}}},
                         {4, "斜め筋",       {NumberField{206, &opening.diagonalBars, kBarCount}, Sign("-D"),
                                              NumberField{207, &opening.diagonalDiameter, kDiameter}, Indent(28),
                                              LengthField{208, &opening.diagonalAnchorage}}}}},
                     {{4, 106}, 50, 96, "鉄筋の名称", "   径　　 ﾋﾟｯﾁ　　定着", {
                         {5, "主筋の定着", {Indent(kToLength), LengthField{209, &step.anchorage[kShallow]}}},
                         {6, "段差方向筋", along(210, kShallow)},
                         {7, "幅　止　筋", {NumberField{212, &step.ties[kShallow], kBarCount}, Sign("-D"),
                                            NumberField{213, &step.tieDiameter[kShallow], kDiameter}, Sign("@"),
                                            NumberField{214, &step.tiePitch[kShallow], kPitch}}}}},
                     {{4, 171}, 50, 96, nullptr, nullptr, {
                         {8,  "主筋の定着", {Indent(kToLength), LengthField{215, &step.anchorage[kDeep]}}},
                         {9,  "段差方向筋", along(216, kDeep)},
                         {10, "ｽﾀｰﾗｯﾌﾟ",    {Indent(14), Sign(" D"), NumberField{218, &step.tieDiameter[kDeep], kDiameter}, Sign("@"),
                                             NumberField{219, &step.tiePitch[kDeep], kPitch}}}}}},
          .units = {{205, -84, -74}, {{208, 209}, -86, -76}, {215, -91, -81}},
          .controls = {{ui::Label, kHeading, {4, 6, 92, 8}, "３－１．床板の開口補強\t３－２．床板の段差補強", {0, 90}},
                       {ui::Label, kNote, {100, 96, 156, 8}, "※　床板の段差補強は、現在未対応です。"},
                       {ui::Label, {kLowerShown, kUpperShown}, {167, 34, 16, 8}, "", {40, 0}},
                       {ui::Label, kHeading, {183, 34, 24, 8}, "＜Ｂ≦"},
                       {ui::Label, kHeading, {167, 44, 66, 8}, "の場合に補強筋を\t入れる。", {0, 10}},
                       {ui::Label, kHeading, {170, 122, 52, 8}, "Ｈ＜Ｄの場合"},
                       {ui::Label, kHeading, {170, 176, 52, 8}, "Ｄ≦Ｈ＜２Ｄ\tの場合", {0, 10}}},
          .tints = {{{kLowerShown, kUpperShown}, kRed}, {kNote, kMagenta}},
          .figure = SlabReinforcementFigure(),
          .gates = {{206, {207, 208}, NotZero}, {210, 211, NotZero}, {212, {213, 214}, NotZero}, {216, 217, NotZero}},
          .moves = {{kEnter, {kUpperBound, kPerimeterSize}, kPerimeterAnchorage}},
          .wrongMode = {ui::kAnything, true, "入力モードが異常です。！"},
          .restingHint = kDetailingHint};
  // clang-format on
}

class Ksn_43 : public RuleDialog {
 public:
  Ksn_43(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.slabOpening, session.spec.slabStep)) {}

 private:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;
  void EvCommand(int key) override;
  void EvSelChange(int) override { Focus(kPerimeterAnchorage); }
  void ShowBounds();

  SlabOpeningRules& opening_ = session_.spec.slabOpening;
};

void Ksn_43::ShowSpec() {
  RuleDialog::ShowSpec();
  ShowBounds();
  std::vector<std::string> sizes = {"同径"};
  for (int size = 1; size <= EstimationSpec::kDiameters; ++size) sizes.push_back(Format("D%d", NominalDiameterOfIndex(size)));
  Fill(kPerimeterSize, sizes);
  if (0 <= opening_.perimeterSize && opening_.perimeterSize <= EstimationSpec::kDiameters) Select(kPerimeterSize, opening_.perimeterSize);
}

void Ksn_43::ShowBounds() {
  SetText(kLowerShown, Entry(kLowerBound));
  SetText(kUpperShown, Entry(kUpperBound));
}

bool Ksn_43::StoreSpec() {
  if (Selected(kPerimeterSize) >= 0) opening_.perimeterSize = Selected(kPerimeterSize);
  opening_.zero = session_.spec.slabStep.ties[kDeep] = 0;
  return RuleDialog::StoreSpec();
}

bool Ksn_43::TakeEntry(int id, std::string& text) {
  if (id == kLowerBound && Number(text) > Value(kUpperBound)) return Reject(id);
  if (id == kUpperBound && Number(text) < Value(kLowerBound)) return Reject(id);
  return RuleDialog::TakeEntry(id, text);
}

void Ksn_43::EvEntered(int id) {
  ShowBounds();
  RuleDialog::EvEntered(id);
}

void Ksn_43::EvCommand(int key) {
  if (Focused() == kPerimeterSize && (key == kUp || key == kDown)) return StepInList(kPerimeterSize, key == kUp ? -1 : 1);
  RuleDialog::EvCommand(key);
}

}  // namespace

std::unique_ptr<ui::Dialog> SlabReinforcementDialog(ui::Dialog& owner, Session& session) {
  return std::make_unique<Ksn_43>(owner, session);
}

}  // namespace specedit
