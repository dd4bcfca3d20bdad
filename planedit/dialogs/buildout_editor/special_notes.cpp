#include "planedit/dialogs/buildout_editor/special_notes.h"

#include "common/buildout/beam_buildout_bars.h"
#include "common/core/number.h"
#include "common/rules/lengths.h"

using namespace ui;
using takeoff::BeamBuildout;
using Notes = BeamBuildout::Entered;

namespace {

enum : int { kMainBars = 201, kMainBar, kStirrup, kStirrupPitch, kWebBars, kWebBar, kTies, kTie, kTiePitch, kJoint = 301, kJointBars };

const Control kControls[] = {
    // clang-format off
    {Centred,  100,           {0, 0, 208, 10}, "≪鉄筋部・特記事項≫"},
    {Label,    151,           {6, 18, 100, 8}, "補主筋（本数・径）"},
    {Edit,     kMainBars,     {112, 16, 14, 11}},
    {Label,    150,           {128, 18, 9, 8}, "-D"},
    {Edit,     kMainBar,      {138, 16, 14, 11}},
    {Label,    152,           {6, 32, 100, 8}, "補肋筋（径・ﾋﾟｯﾁ）"},
    {Label,    150,           {132, 32, 5, 8}, "D"},
    {Edit,     kStirrup,      {138, 30, 14, 11}},
    {Label,    150,           {156, 32, 5, 8}, "@"},
    {Edit,     kStirrupPitch, {162, 30, 22, 11}},
    {CheckBox, kJoint,        {6, 47, 100, 10}, "土間スラブ打継ぎ補強"},
    {DropDown, kJointBars,    {112, 46, 54, 12}},
    {Label,    153,           {6, 65, 100, 8}, "補腹筋（本数・径）"},
    {Edit,     kWebBars,      {112, 63, 14, 11}},
    {Label,    150,           {128, 65, 9, 8}, "-D"},
    {Edit,     kWebBar,       {138, 63, 14, 11}},
    {Label,    154,           {6, 79, 102, 8}, "補巾止（本数・径・ﾋﾟｯﾁ）"},
    {Edit,     kTies,         {112, 77, 14, 11}},
    {Label,    150,           {128, 79, 9, 8}, "-D"},
    {Edit,     kTie,          {138, 77, 14, 11}},
    {Label,    150,           {156, 79, 5, 8}, "@"},
    {Edit,     kTiePitch,     {162, 77, 22, 11}},
    {Button,   kF10,          {162, 95, 40, 13}, "確認"},
    {Label,    900,           {6, 98, 150, 8}},
    // clang-format on
};
const Tint kTints[] = {{100, kWhite, fks::kHeaderBlue}, {{150, 154}, kBlue}, {kJoint, kBlue}, {900, kRed}};
const Layout IDD_DIALOG_FG2 = {"特記事項", 208, 112, kControls, kTints, kLightGrey, 12};

const Rules kRules = {
    // clang-format off
    .fields = {{kMainBars,     2, "%s", "※ 補主筋の本数を指定します。"},
               {kMainBar,      2, "%s", "※ 補主筋の径を指定します。"},
               {kStirrup,      2, "%s", "※ 補肋筋の径を指定します。"},
               {kStirrupPitch, 4, "%s", "※ 補肋筋のピッチを指定します。"},
               {kWebBars,      2, "%s", "※ 補腹筋の本数を指定します。"},
               {kWebBar,       2, "%s", "※ 補腹筋の径を指定します。"},
               {kTies,         2, "%s", "※ 補巾止の本数を指定します。"},
               {kTie,          2, "%s", "※ 補巾止の径を指定します。"},
               {kTiePitch,     4, "%s", "※ 補巾止のピッチを指定します。"}},
    .moves = {{kEnter, kStirrupPitch, kJoint, kWebBars}, {kEnter, kJoint, kJointBars, kWebBars}, {kEnter, kJointBars, kF10},
              {kEnter, kTiePitch, kF10}, {kEnter, {kMainBars, kTie}, By(1)},
              {kDown, kStirrupPitch, kJoint, kWebBars}, {kDown, kJoint, kWebBars, kF10}, {kDown, kJointBars, kF10},
              {kDown, kTiePitch, kF10}, {kDown, {kMainBars, kTie}, By(1)},
              {kUp, kWebBars, kJoint, kStirrupPitch}, {kUp, kJoint, kStirrupPitch}, {kUp, kJointBars, kJoint},
              {kUp, kF10, kTiePitch, kJoint}, {kUp, {kMainBar, kTiePitch}, By(-1)}},
    .hints = {{kF10, "※ 確定します。"}, {kJoint, "※ 梁ふかし、土間補強の指定。"}, {kJointBars, "※ ← → で本数を選びます。"}},
    // clang-format on
    .report = {}};

constexpr std::pair<int, int Notes::*> kNotes[] = {
    {kMainBars, &Notes::mainBars}, {kMainBar, &Notes::mainBar}, {kStirrup, &Notes::stirrup}, {kStirrupPitch, &Notes::stirrupPitch},
    {kWebBars, &Notes::webBars},   {kWebBar, &Notes::webBar},   {kTies, &Notes::ties},       {kTie, &Notes::tie},
    {kTiePitch, &Notes::tiePitch}};

std::string TextOf(int id, int value) { return value != 0 ? Format("%*d", id == kStirrupPitch || id == kTiePitch ? 4 : 2, value) : ""; }

}  // namespace

Cad_Toki::Cad_Toki(Cad_Fks& host, BeamPlacementRecord& entered)
    : PlanDialog(host, host.Plan(), IDD_DIALOG_FG2, IDA_ACCEL_5, kRules), host_(host), entered_(entered) {}

void Cad_Toki::ShowSpec() {
  host_.PutOverLines(*this);
  const Notes notes = Notes::Of(entered_);
  for (const auto& [id, note] : kNotes) SetEntry(id, TextOf(id, notes.*note));
  Fill(kJointBars, {"２本出し", "１本出し"});
  Select(kJointBars, entered_.buildoutMode == BeamBuildout::kType3);
  Enable(kJoint, !takeoff::RulesOutJoint(entered_));
  Tick(kJoint, Enabled(kJoint) && entered_.buildoutMode != BeamBuildout::kNoJoint);
  EvJointToggle();
}

void Cad_Toki::EvJointToggle() {
  Enable(kJointBars, Ticked(kJoint));
  Enable({kWebBars, kTiePitch}, !Ticked(kJoint));
}

bool Cad_Toki::EvKey(int key) {  // the arrows up and down lead from field to field
  if (Focused() != kJointBars || (key != platform::Left && key != platform::Right)) return false;
  StepInList(kJointBars, key == platform::Left ? -1 : 1);
  return true;
}

void Cad_Toki::Command(int id) { id == kJoint ? EvJointToggle() : PlanDialog::Command(id); }

bool Cad_Toki::TakeEntry(int id, std::string& text) {
  const int value = Number(text);
  const bool diameter = id == kMainBar || id == kStirrup || id == kWebBar || id == kTie;
  const bool known = FindDiameterIndex(value, 0, state_.spec) != 0 && DiameterToSizeIndex(value) != 0;
  if (value < 0 || (diameter && value != 0 && !known)) return Refuse(id, "入力エラー！", "Error !", Loud);
  text = TextOf(id, value);
  return true;
}

bool Cad_Toki::StoreSpec() {
  Notes notes;
  for (const auto& [id, note] : kNotes) notes.*note = Number(Entry(id));
  plan::BuildoutJob& job = host_.Job();
  if (!Ticked(kJoint) && notes.tiePitch == 0 && job.Figures().Of(job.First<plan::Beam>()).ties.pitch == 0)
    return Refuse(kTiePitch, "幅止め筋のピッチは断面登録時にも入力がないため、ここでは入力が必要です！", "Error !");
  notes.StoreIn(entered_);
  entered_.buildoutMode = Ticked(kJoint) ? BeamBuildout::kType2 + Selected(kJointBars) : BeamBuildout::kNoJoint;
  job.TakeOffNotes(entered_, host_.Choices());
  confirmed_ = true;
  return true;
}

void Cad_Toki::Report() {
  host_.Enable(fks::kNotes);
  if (confirmed_) platform::Post(host_.Handle(), {UM_BUILDOUT_PANEL, host_.Job().IsBatch() ? Cad_Fks::kFinish : Cad_Fks::kLinesMade});
}
