#include "planedit/dialogs/details/web_bar_dialog.h"

#include "common/core/number.h"
#include "plan/bodies/bodies.h"
#include "platform/charset.h"

using namespace ui;

namespace {

constexpr int kBySpec = 101, kEntered = 102, kLength = 201, kRule = 301;
constexpr int kLongest = 6000;

const Control kControls[] = {
    {Label, DetailDialog::kTitle, {6, 4, 120, 8}, "腹筋定着長さ指定"},
    {Label, DetailDialog::kHeader, {6, 15, 190, 8}},
    {Radio, {kBySpec, kEntered}, {8, 30, 70, 10}, "積算仕様で拾う\t腹筋定着長", {0, 15}},
    {Label, kRule, {82, 31, 60, 8}},
    {Edit, kLength, {82, 44, 24, 11}},
    {Label, DetailDialog::kText, {109, 46, 88, 8}, "mm （倍数入力可 **d）"},
    {Button, DetailDialog::kOk, {55, 63, 40, 13}, "OK"},
    {Button, DetailDialog::kCancel, {105, 63, 40, 13}, "CANCEL"},
};
const Tint kTints[] = {{{kBySpec, kEntered}, kWhite, DetailDialog::kBehindRadios},
                       {{DetailDialog::kText, DetailDialog::kTitle}, kWhite},
                       {{DetailDialog::kHeader, kRule}, kWhite}};
const Layout IDD_DIALOG_MID = {"腹筋定着長", 200, 81, kControls, kTints, DetailDialog::kBlueGround, 12};

const std::vector<Move> kMoves = {{kEnter, kBySpec, DetailDialog::kOk},
                                  {kEnter, kEntered, kLength},
                                  {kEnter, kLength, DetailDialog::kOk},
                                  {kUp, kEntered, kBySpec},
                                  {kDown, kBySpec, kEntered}};

LengthSpec RuleOf(const EstimationSpec& spec, int family) {
  if (family == kFoundationBeam) return spec.foundationBeam.anchorage[FoundationBeamRules::kOnGround][FoundationBeamRules::kWeb];
  return family == kGirder ? spec.girder.anchorage[GirderRules::kWeb] : spec.beam.anchorage[BeamRules::kWeb];
}

std::string SpecRuleText(const EstimationSpec& spec, LengthSpec rule) {
  const int symbol = rule.value() == LengthSpec::kBottomBar || rule.value() == LengthSpec::kLap ? rule.value() : +LengthSpec::kGeneral;
  switch (rule.mode()) {
    case LengthSpec::kSymbol: return std::string(spec.anchorageSymbol[symbol - 1].view());
    case LengthSpec::kDiameters: return Format("%dd", rule.value());
    case LengthSpec::kMillimetres: return Format("%4d mm", rule.value());
    default: return Format("ﾌｯｸ %3d°", rule.value());
  }
}

}  // namespace

Cad_Mids::Cad_Mids(PlanWindow& plan) : BeamDetailDialog(plan, IDD_DIALOG_MID, plan::AnswerCode::WebBars, kMoves) {
  SetLimit(kLength, kLengthDigits + 2);  // "３０ｄ" has six bytes
}

void Cad_Mids::ShowSpec() {
  const bool entered = beam_.webBarAnchorageEntered != 0;
  SetText(kHeader, Header());
  SetText(kRule, SpecRuleText(state_.spec, RuleOf(state_.spec, plan::FamilyOf(beam_))));
  if (entered) SetText(kLength, Format("%4d", int{beam_.webBarAnchorage}));
  Tick(entered ? kEntered : kBySpec);
  Focus(entered ? kEntered : kBySpec);
}

void Cad_Mids::EvSetFocus(int id) {
  if (id == kLength) Tick(kEntered);
}

void Cad_Mids::EvCommand(int key) {
  if (FollowAndChoose(key)) return;
  if (key == kEnter && Focused() == kLength) {
    const int length = TypedLength();
    if (!Allows(length)) return;
    SetText(kLength, Format("%4d", length));
  }
  DetailDialog::EvCommand(key);
}

int Cad_Mids::TypedLength() const {
  const std::string text = platform::HalfWidth(Text(kLength));
  const int diameter = CodedCount::Of(section_.webBars[0].bars).number;
  return Number(text) * (text.ends_with('d') || text.ends_with('D') ? diameter : 1);
}

bool Cad_Mids::Allows(int length) {
  if (length < 0) return BeepAt(kLength);
  return length <= kLongest || Refuse(kLength, "定着長が長すぎます！", "Error !");
}

bool Cad_Mids::StoreSpec() {
  const bool entered = Ticked(kEntered);
  const int length = entered ? TypedLength() : 0;
  if (!Allows(length)) return false;
  answer_.value = Halves(entered, length);
  return true;
}
