#include "planedit/window/opening.h"

#include "planedit/dialogs/buildout_editor/buildout_dialog.h"
#include "planedit/dialogs/cut_list_dialog.h"
#include "planedit/dialogs/details/cage_dialog.h"
#include "planedit/dialogs/details/joint_defaults_dialog.h"
#include "planedit/dialogs/details/joint_dialog.h"
#include "planedit/dialogs/details/splice_dialog.h"
#include "planedit/dialogs/details/top_bar_dialog.h"
#include "planedit/dialogs/details/web_bar_dialog.h"
#include "planedit/dialogs/formwork/batch_dialog.h"
#include "planedit/dialogs/formwork/formwork_dialog.h"
#include "planedit/dialogs/members/eccentricity_dialog.h"
#include "planedit/dialogs/members/extension_dialog.h"
#include "planedit/dialogs/members/haunch_dialog.h"
#include "planedit/dialogs/members/height_dialog.h"
#include "planedit/dialogs/members/member_panel.h"
#include "planedit/dialogs/members/range_box.h"
#include "planedit/dialogs/walls/arc_height_dialog.h"
#include "planedit/dialogs/walls/wall_dialog.h"
#include "planedit/window/item_boxes.h"

using plan::Controller, plan::Effect, plan::Waiting;

namespace {

template <class Dialog>
void Modeless(Cad_1& window, const Effect&) {
  window.Open(std::make_unique<Dialog>(window));
}

void AskRangeExtension(Cad_1& window, const Effect&) {
  Cad_18(window).Execute();
  window.Tell(&Controller::Finish);
}

void ShowMeasurement(Cad_1& window, const Effect& effect) {
  window.Redraw();  // with both flags
  platform::Box(window.Handle(), effect.text, "寸法出し", platform::Icon::Information);
  window.Tell(&Controller::Finish);
}

void AskToClear(Cad_1& window, const Effect& effect) {
  window.Redraw();  // with both flags
  const bool wanted = platform::Ask(window.Handle(), effect.text, "確　認！", platform::Icon::Question, platform::OnEnter::No);
  window.Tell([&](Controller& editor) { editor.Answer(plan::AnswerCode::ClearStorey, wanted); });
}

void AskTopBars(Cad_1& window, const Effect& effect) {  // at the ends that have some
  if (effect.value != 0) return void(window.Open(std::make_unique<Cad_Tops>(window, effect.value)));
  const platform::MenuLine none[] = {{"トップ筋無し(×)"}};
  window.Choose(none);
  window.Tell(&Controller::Finish);
}

void StartSectfix(Cad_1& window, const Effect&) {
  if (!window.StartListener("sectfix.exe", "ERROR SECTFIX")) window.Tell(&Controller::EndProgram);
}

void ShowPopup(Cad_1& window, const Effect& effect) { window.ShowPopup(effect); }

constexpr struct Opener {
  Waiting what;
  void (*open)(Cad_1&, const Effect&);
} kOpeners[] = {
    {Waiting::StoreyList, OpenStoreyList},
    {Waiting::CopyBox, OpenCopyBox},
    {Waiting::ClearBox, OpenClearBox},
    {Waiting::DisplayBox, OpenDisplayBox},
    {Waiting::PrintBox, OpenPrintBox},
    {Waiting::SectionBox, OpenSectionBox},
    {Waiting::MemberSet, Modeless<Cad_7>},
    {Waiting::MoveBox, [](Cad_1& window, const Effect&) { window.ShowMoveBox(); }},
    {Waiting::Wall, Modeless<Cad_17>},
    {Waiting::ArcHeight, Modeless<Cad_173>},
    {Waiting::RangeBox, Modeless<Cad_Arsel>},
    {Waiting::RangeExtension, AskRangeExtension},
    {Waiting::Formwork, [](Cad_1& window, const Effect&) { window.Open(MakeFormworkDialog(window)); }},
    {Waiting::FormworkBatch, Modeless<Cad_90>},
    {Waiting::Measurement, ShowMeasurement},
    {Waiting::ClearQuestion, AskToClear},
    {Waiting::Haunch, Modeless<Cad_11>},
    {Waiting::Eccentricity, Modeless<Cad_12>},
    {Waiting::ColumnHeight, Modeless<Cad_16>},
    {Waiting::CutList, [](Cad_1& window, const Effect& effect) { window.Open(std::make_unique<Cad_TMeisai>(window, effect.text)); }},
    {Waiting::ValuePopup, ShowPopup},
    {Waiting::LevelPopup, ShowPopup},
    {Waiting::PopupMenu, [](Cad_1& window, const Effect& effect) { window.ShowPopupMenu(effect); }},
    {Waiting::MechanicalJoints, Modeless<Cad_Tugi>},
    {Waiting::JointDefaults, Modeless<Cad_Tini>},
    {Waiting::WeldedSplices, Modeless<Cad_ATugi>},
    {Waiting::TopBars, AskTopBars},
    {Waiting::WebBars, Modeless<Cad_Mids>},
    {Waiting::CageBars, Modeless<Cad_Kago>},
    {Waiting::Buildout, Modeless<Cad_Fks>},
    {Waiting::Sectfix, StartSectfix},
    {Waiting::Planprint, [](Cad_1&, const Effect&) {}},  // its box starts it, with what was chosen there
};

}  // namespace

void OpenAwaited(Cad_1& window, const Effect& effect) {
  const Opener* row = std::ranges::find(kOpeners, effect.what, &Opener::what);
  row != std::end(kOpeners) ? row->open(window, effect) : window.Tell(&Controller::Finish);
}
