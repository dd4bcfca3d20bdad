// How the bars of walls end and lap, and the spacer bars across their slits
#include "common/core/number.h"
#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

constexpr int kEndBarsInPlace = 209;
constexpr int kSlitBars[] = {210, 213};  // [WallRules::Slit] the diameter; pitch and length follow it
constexpr Takes kExtension = {"※　鉄筋を梁成分だけ延長するかどうか、番号で指定入力して下さい。", 4, "%d", WallRules::kNoFace,
                              WallRules::kBothFaces};
constexpr Takes kLowWall = Millimetres("※　腰壁何ｍｍ以上から継手を計算するのか限度となるＨ寸法を入力して下さい。", Takes::kZeroEmpty);
constexpr Takes kSlitDiameter = {kDiameterHint, 4, "%d", 0, 29, Takes::kZeroEmpty, true};
constexpr Takes kSlitPitch = {kPitchHint, 4, "%d", 0, 4999, Takes::kZeroEmpty};  // a wider one does not fit its TieBarSpec
constexpr Takes kSlitLength = Millimetres("※　鉄筋の実長を入力して下さい。", Takes::kZeroEmpty);

std::vector<RuleCell> SlitCells(int id) {
  return {Sign("D"),  NumberField{id, nullptr, kSlitDiameter},   Sign("@"), NumberField{id + 1, nullptr, kSlitPitch},
          Sign("L="), NumberField{id + 2, nullptr, kSlitLength}, Sign("mm")};
}

RuleForm FormOf(WallRules& wall) {
  const auto both = [&](int id, LengthSpec WallRules::Lengths::*rule) -> std::vector<RuleCell> {
    return {Indent(12), LengthField{id, &(wall.ordinary.*rule)}, Indent(10), LengthField{id + 100, &(wall.shear.*rule)}};
  };
  // clang-format off
  return {.caption = "躯体別配筋（８．壁の定着）", .width = 338, .height = 226, .report = {UM_MEMBER_RULES_DONE, kF8},
          .tables = {{{4, 12}, 51, 100, "鉄筋の名称", "    一般壁   耐震壁", {
              {1,  "縦筋 定着長",  both(201, &WallRules::Lengths::upright)},
              {2,  "横筋 　〃",    both(202, &WallRules::Lengths::level)},
              {3,  "主筋 継手長",  both(203, &WallRules::Lengths::lap), RuleRow::kLine},
              {4,  "土圧壁 (上)",  {Sign("延長タイプ"), Indent(12), NumberField{204, &wall.extension[rule::kTop], kExtension}}},
              {5,  "　〃　 (下)",  {Sign("　　〃"), Indent(28), NumberField{205, &wall.extension[rule::kBottom], kExtension}}, RuleRow::kLine},
              {6,  "腰壁の縦筋",   {Sign("継手有の限度"), Indent(4), NumberField{206, &wall.lowWall, kLowWall}, Sign("mm")}, RuleRow::kLine},
              {7,  "開口補強筋",   {Sign("定着長　ａ＝"), LengthField{207, &wall.opening}}, RuleRow::kLine},
              {8,  "かぶせ筋",     {Sign("定着長　　＝"), LengthField{208, &wall.cap}}, RuleRow::kLine},
              {9,  "縦端部補強筋", {ui::Control{ui::CheckBox, kEndBarsInPlace, {1, 0, 90, 10}, "主筋より差し引く"}}, RuleRow::kLine},
              {10, "振止筋 (縦)",  SlitCells(kSlitBars[WallRules::kBelowWall])},
              {11, "振止筋 (横)",  SlitCells(kSlitBars[WallRules::kBesideWall])}}}},
          .units = {{{201, 208}, -80, -70}, {{301, 303}, -160, -150}},
          .tints = {{kEndBarsInPlace, kBlue, kWhite}},
          .figure = WallFigure(),
          .legends = {{{204, 205}, ui::figure::Legend({435, 155, 658, 259}, {449, 169},
                                                      {"０＝ 内外とも延長せず", "１＝ 外側のみ延長する", "２＝ 内外とも延長する"})}},
          .moves = {{kEnter, kEndBarsInPlace, ui::By(+1)}},
          .hints = {{kEndBarsInPlace, "※　チェックＯＮ：差し引く　　チェックＯＦＦ：差し引かない"}},
          .refusals = {{{204, 206}, false}, {{210, 215}, false}},
          .wrongMode = {ui::kAnything, true, "入力モードが異常てす。！"},
          .f1 = RuleForm::kOwnF1, .f1Caption = "[F1] 交差部補強筋 "};
  // clang-format on
}

class Ksn_38 : public RuleDialog {
 public:
  Ksn_38(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.wall)) {}

 private:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool Reject(int id) override { return CurrentMode() == LengthSpec::kHook ? Refuse(id, kInputError) : RuleDialog::Reject(id); }
  void EvEntered(int id) override;
  void Command(int id) override { id == kF1 ? OpenCrossingDialog() : RuleDialog::Command(id); }
  int EvMessage(ui::Message message) override;
  void OpenCrossingDialog();

  WallRules& wall_ = session_.spec.wall;
  platform::Window crossings_ = 0;  // while that dialog is open
};

void Ksn_38::ShowSpec() {
  if (wall_.cap.word == 0) wall_.cap = LengthSpec::Of(LengthSpec::kSymbol, LengthSpec::kGeneral);
  RuleDialog::ShowSpec();
  Tick(kEndBarsInPlace, wall_.endBarsInPlace != 0);
  for (const int slit : {WallRules::kBelowWall, WallRules::kBesideWall}) {
    const TieBarSpec bars = TieBarSpec::Of(wall_.slitBars[slit]);
    if (bars.diameter == 0) continue;
    SetEntry(kSlitBars[slit], Format("%d", bars.diameter));
    SetEntry(kSlitBars[slit] + 1, Format("%d", bars.pitch));
    SetEntry(kSlitBars[slit] + 2, Format("%4d", bars.length));
  }
}

bool Ksn_38::StoreSpec() {
  wall_.endBarsInPlace = Ticked(kEndBarsInPlace);
  for (const int slit : {WallRules::kBelowWall, WallRules::kBesideWall}) {
    const int id = kSlitBars[slit];
    const bool whole = !Entry(id).empty() && !Entry(id + 1).empty() && !Entry(id + 2).empty();
    wall_.slitBars[slit] = whole ? TieBarSpec{Value(id), Value(id + 1), Value(id + 2)}.Word() : 0;
  }
  return RuleDialog::StoreSpec();
}

void Ksn_38::EvEntered(int id) {
  const auto [below, beside] = kSlitBars;
  if ((id != below && id != beside) || Value(id) != 0) return RuleDialog::EvEntered(id);
  Clear({id, id + 2});
  Focus(id == below ? beside : kF10);
}

void Ksn_38::OpenCrossingDialog() {
  if (crossings_)
    platform::Raise(crossings_);
  else
    crossings_ = Open(CrossingDialog(*this, session_)).Handle();
  SetText(kHintLine, "");
}

int Ksn_38::EvMessage(ui::Message message) {
  if (message.number != UM_CROSSING_DONE) return 0;
  crossings_ = 0;
  return 1;
}

}  // namespace

std::unique_ptr<ui::Dialog> WallDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_38>(owner, session); }

}  // namespace specedit
