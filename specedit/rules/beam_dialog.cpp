// How the bars of small beams and of cantilevers end and lap
#include "common/core/number.h"
#include "specedit/rules/rule_dialog.h"
#include "specedit/rules/rule_dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using rule::kTop, rule::kBottom, rule::kEnding, rule::kContinuous;

enum : int { kEndLength = 210, kRootLength = 220, kPassing, kAnchoredBars };
constexpr ui::Ids kBeamTypes = {301, 302}, kRootTypes = {312, 313}, kTipTypes = {314, 315};
constexpr Takes kStart = Choice(rule::kFromThreeQuarters, "※　定着をどこの位置からとるのか、番号で指定して下さい。");
constexpr Takes kTipType = Choice(rule::kPlusHalfDepth, "※　片持ち梁先端部の主筋のタイプを番号で指定して下さい。");
constexpr Takes kEndShare = {"※　終端長　４＝ｌ／４、　６＝ｌ／６", 1, "%d", BeamRules::kQuarter, BeamRules::kSixth};
constexpr Takes kRootShare = {"※　２＝ｌ／２、　３＝２／３", 1, "%d", CantileverRules::kHalf, CantileverRules::kTwoThirds};

RuleForm FormOf(BeamRules& beam, CantileverRules& cantilever) {
  const auto bars = [&](rule::Layer layer) -> std::vector<RuleCell> {
    return {NumberField{301 + layer, &beam.type[layer], kStart}, LengthField{201 + layer, &beam.anchorage[layer]}, Sign("＋"),
            LengthField{321 + layer, &beam.added[layer]}};
  };
  const auto root = [&](rule::Layer layer) -> std::vector<RuleCell> {
    return {NumberField{312 + layer, &cantilever.rootType[layer], kStart}, LengthField{212 + layer, &cantilever.root[layer]}, Sign("＋"),
            LengthField{323 + layer, &cantilever.added[layer]}};
  };
  const auto tip = [&](rule::Layer layer) -> std::vector<RuleCell> {
    return {NumberField{314 + layer, &cantilever.tipType[layer], kTipType}, LengthField{214 + layer, &cantilever.tip[layer]}};
  };
  const auto length = [](int id, LengthSpec& rule) -> std::vector<RuleCell> { return {Indent(kDigitWidth), LengthField{id, &rule}}; };
  // clang-format off
  return {.caption = "躯体別配筋（６．小梁・片持梁）", .width = 383, .height = 258, .report = {UM_MEMBER_RULES_DONE, kF6},
          .tables = {{{4, 6}, 44, 80, "鉄筋の名称", "ﾀｲﾌﾟ --- 定着 ---", {
                         {1, "上端筋",     bars(kTop)},
                         {2, "下端筋",     bars(kBottom)},
                         {3, "腹筋",       length(203, beam.anchorage[BeamRules::kWeb]), RuleRow::kLine},
                         {4, "主筋継手長", length(204, beam.lap[rule::kMainBars])},
                         {5, "腹筋継手長", length(205, beam.lap[rule::kWebBars])}}},
                     {{145, 6}, 0, 32, "", "  余長", {
                         {6, "", {LengthField{206, &beam.extra[kTop][kEnding], LengthField::kExtra}}},
                         {7, "", {LengthField{207, &beam.extra[kTop][kContinuous], LengthField::kExtra}}},
                         {8, "", {LengthField{208, &beam.extra[kBottom][kEnding], LengthField::kExtra}}},
                         {9, "", {LengthField{209, &beam.extra[kBottom][kContinuous], LengthField::kExtra}}},
                         {0, "", {}}}},
                     {{4, 76}, 25, 11, nullptr, nullptr, {{10, "終端長", {NumberField{kEndLength, &beam.endLength, kEndShare}}}}},
                     {{56, 76}, 89, 32, nullptr, nullptr, {{11, "片持梁への終端の上端筋", {LengthField{211, &beam.topAtCantilever}}}}},
                     {{4, 95}, 93, 80, "鉄筋の名称", "ﾀｲﾌﾟ --- 定着 ---", {
                         {12, "上端筋元端",          root(kTop)},
                         {13, "下端筋 〃",           root(kBottom), RuleRow::kLine},
                         {14, "上端筋先端 (小梁無)", tip(kTop)},
                         {15, "下端筋 〃 (〃)",      tip(kBottom), RuleRow::kLine},
                         {16, "上端筋先端 (小梁有)", length(216, cantilever.tipAtBeam[kTop])},
                         {17, "下端筋 〃 (〃)",      length(217, cantilever.tipAtBeam[kBottom]), RuleRow::kLine},
                         {18, "腹筋",                length(218, cantilever.web)},
                         {19, "余長",                {Indent(kDigitWidth), LengthField{219, &cantilever.extra, LengthField::kExtra}}}}},
                     {{53, 198}, 44, 80, nullptr, nullptr, {
                         {20, "元端長",     {NumberField{kRootLength, &cantilever.rootLength, kRootShare}}},
                         {21, "引通し制限", {NumberField{kPassing, &cantilever.passThrough, kPassThrough, NumberField::kCode}, Indent(4),
                                             NumberField{kAnchoredBars, &cantilever.passThrough,
                                                         AnchoredBars("※　定着する主筋の本数を入力して下さい。"), NumberField::kCount}}}}}},
          .units = {{{201, 219}, -80, -60}, {{321, 324}, -160, -150}},
          .figure = BeamFigure(),
          .legends = {{kPassing, PassThroughLegend({485, 295})}, {kTipTypes, BeamTipLegend({485, 351})}},
          .gates = {{kPassing, kAnchoredBars, NamesANumber}},
          .refusals = {{kBeamTypes, true, nullptr}, {kRootTypes, true, nullptr},
                       {kEndLength, true, "４又は６を入力して下さい。！"}, {kRootLength, true, "２又は３を入力して下さい。！"}},
          .wrongMode = {ui::kAnything, true, "入力モードが異常てす。！"},
          .restingHint = kHintWithStart, .f1 = RuleForm::kStarts, .f1Caption = "[F1] 入　力"};
  // clang-format on
}

class Ksn_361 : public ui::Dialog {  // the legend of where an anchorage starts, as a window over the figure
 public:
  explicit Ksn_361(ui::Dialog& owner) : Dialog(&owner, {"", 0, 0, {}, {}, ui::figure::kInk}, {}, platform::Shape::Panel) {
    SetPlace(0, {kLeft, kTop, kLeft + kWidth + 1, kTop + kHeight + 1});
  }

 private:
  static constexpr int kLeft = 525, kTop = 75, kWidth = 285, kHeight = 281;
  void EvPaint(ui::Canvas& canvas) override {
    Draw(canvas, StartLegend({0, 0, kWidth, kHeight}, 64,
                             {"０＝柱、梁の内つらから ", "１＝柱、梁の外つらから ", "２＝柱、梁幅の１/２から", "３＝柱、梁幅の３/４から"}));
  }
};

class Ksn_36 : public RuleDialog {
 public:
  Ksn_36(ui::Dialog& menu, Session& session) : RuleDialog(menu, session, FormOf(session.spec.beam, session.spec.cantilever)) {}

 private:
  void EvInitDialog() override {
    startLegend_ = &Open(std::make_unique<Ksn_361>(*this));
    startLegend_->Show(0, false);
    RuleDialog::EvInitDialog();
  }
  void ShowGates() override { Enable(kAnchoredBars, NamesANumber(Value(kPassing))); }  // a stored count stays
  bool TakeEntry(int id, std::string& text) override {
    const bool between = id == kEndLength && BeamRules::kQuarter < Number(text) && Number(text) < BeamRules::kSixth;
    return between ? Reject(id) : RuleDialog::TakeEntry(id, text);
  }
  void EvSetFocus(int id) override {
    startLegend_->Show(0, kBeamTypes.Has(id) || kRootTypes.Has(id));
    RuleDialog::EvSetFocus(id);
  }

  ui::Dialog* startLegend_ = nullptr;
};

}  // namespace

std::unique_ptr<ui::Dialog> BeamDialog(ui::Dialog& owner, Session& session) { return std::make_unique<Ksn_36>(owner, session); }

}  // namespace specedit
