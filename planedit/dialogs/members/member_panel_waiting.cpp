// Dialogs and programs that work on the same member while the member set waits
#include "common/core/number.h"
#include "planedit/dialogs/buildout/beam_panel.h"
#include "planedit/dialogs/buildout/column_panel.h"
#include "planedit/dialogs/formwork/formwork_dialog.h"
#include "planedit/dialogs/members/end_correction_dialog.h"
#include "planedit/dialogs/members/extension_dialog.h"
#include "planedit/dialogs/members/member_panel.h"
#include "planedit/dialogs/members/member_panel_layout.h"

using namespace ui;
using plan::MemberKind;

namespace {

constexpr int kWatchTimer = 1, kFormworkDone = static_cast<int>(plan::AnswerCode::Formwork);

}  // namespace

void Cad_7::Lock(Busy busy, std::initializer_list<int> buttons) {
  busy_ = busy;
  Enable(kF10, false);
  Enable(kCancelButton, false);
  for (const int button : buttons) Enable(button, false);
  if (busy != SubDialog) StartTimer(kWatchTimer, SectionProgram::kWatchInterval);
}

void Cad_7::Unlock() {
  const bool exists = picked_.exists, beam = Is(MemberKind::Beam);
  busy_ = Free;
  for (const int id : {kSection, +kF10, +kCancelButton, kProvisional, kActual}) Enable(id);
  Enable(kCorrection, exists && IsLine());
  Enable(kFormwork, Is(MemberKind::Slab) || ((beam || Is(MemberKind::Column)) && state_.placement.section != 0));
  Enable(kExtension, exists && beam && pickMode_ == plan::PickMode::BeamLine);
  plan_.Prompt(exists ? plan::Prompt::ExistingSection : plan::Prompt::NewSection);
}

void Cad_7::OpenSub(std::unique_ptr<Dialog> dialog, std::initializer_list<int> buttons) {
  Lock(SubDialog, buttons);
  const Rect place = Place();
  dialog->CentreAt({(place.left + place.right) / 2, (place.top + place.bottom) / 2});
  Open(std::move(dialog));
}

void Cad_7::CorrectEnds() {
  if (!IsOneMember()) return platform::Box(Handle(), "補正処理は、各区間内で行って下さい。！", "ERROR !");
  std::unique_ptr<Dialog> dialog;
  if (pickMode_ == plan::PickMode::BeamArc)
    dialog = std::make_unique<Cad_72r>(*this, plan_);
  else
    dialog = std::make_unique<Cad_72>(*this, plan_);
  OpenSub(std::move(dialog), {kCorrection, kFormwork, kExtension, kProvisional, kActual});
}

void Cad_7::ChooseFormwork() {
  const std::string section = Text(kSection, 5);  // as it stands there: Enter would set a slab at once
  if (Number(section) != 0 && !TakeSection(section, false)) return;
  if (Is(MemberKind::Column)) ShowRotation(state_.placement.digit);
  OpenSub(MakeFormworkDialog(plan_, this), {kCorrection, kFormwork, kExtension, kProvisional, kActual});
}

void Cad_7::SetExtension() {
  if (!IsOneMember()) {
    platform::Beep();
    return platform::Box(Handle(), "伸び率設定処理は、各区間内で行って下さい。！", "ERROR !");
  }
  OpenSub(std::make_unique<Cad_74>(*this, plan_), {kCorrection, kFormwork, kExtension, kProvisional, kActual});
}

void Cad_7::StartSectionProgram(int button) {
  if (busy_ == Program) return program_.Raise(state_.keyPlan);
  if (busy_ != Free) return;
  constexpr int kFiles[] = {KeyPlan::kColumns, KeyPlan::kFoundationBeams, KeyPlan::kSlabs, KeyPlan::kPads, KeyPlan::kStrips};  // by kind
  int file = kFiles[static_cast<int>(state_.currentKind) - 1];
  if (Is(MemberKind::Beam) && Ticked(kGirders)) file = KeyPlan::kGirders;
  if (Is(MemberKind::Beam) && Ticked(kSmallBeams)) file = KeyPlan::kBeams;
  Lock(Program, {kCorrection, kFormwork, kExtension, button == kProvisional ? kActual : kProvisional});
  if (!program_.Start(Handle(), kSectionFiles[file], button == kActual ? SectionProgram::Actual : SectionProgram::Provisional)) Unlock();
}

void Cad_7::WatchProgram() {  // it may end without a word
  if (busy_ != Program && busy_ != Sectfix) return;
  if (program_.Runs()) return StartTimer(kWatchTimer, SectionProgram::kWatchInterval);
  if (busy_ == Sectfix) return EvProgramEnded();
  Unlock();
  Focus(kSection);
}

void Cad_7::EvSysCommand() {  // nobody else would open the storey's files again
  if (busy_ != Sectfix) PlanDialog::EvSysCommand();
}

int Cad_7::EvMessage(Message message) {
  if (message.number == UM_SUBDIALOG_DONE) EvSubdialogDone(message.word);
  if (message.number == UM_SECTION_REGISTERED) EvSectionRegistered(ui::SectionAnswer::Of(message.word), message.value);
  if (message.number == UM_REFRESH && message.word == SectionProgram::kSectfixDone && busy_ == Sectfix) EvProgramEnded();
  return 0;
}

void Cad_7::EvSubdialogDone(int answer) {
  Unlock();
  if (answer == kFormworkDone) ShowBuildout();
  if (answer != 0 && answer != kFormworkDone) Accept();
}

void Cad_7::EvSectionRegistered(ui::SectionAnswer answer, int section) {
  if (busy_ == Sectfix) return;  // the sections are read when it has ended
  if (answer.ChangesPlacedMembers()) return CarryOutChange();
  if (answer.count != 0) plan_.ReadSections();
  ShowBuildout();
  FillList();
  RenewNumbers();
  if (busy_ == SubDialog) return;
  const int family = program_.File() == &kSectionFiles[KeyPlan::kFoundationBeams] ? kFoundationBeam
                     : program_.File() == &kSectionFiles[KeyPlan::kGirders]       ? kGirder
                                                                                  : kSmallBeam;
  const int number = plan::NumberOf(state_, {Is(MemberKind::Beam)                ? family
                                             : Is(MemberKind::ContinuousFooting) ? kStripFamily
                                                                                 : 0,
                                             section});
  if (answer.count == 1 && number != 0 && !picked_.exists) ShowSection(number, 0);
  Unlock();
  Focus(kSection);
}

void Cad_7::CarryOutChange() {  // of sections that are placed already
  if (busy_ == SubDialog) return;
  if (!plan_.ReleaseStorey()) return Unlock();
  Lock(Sectfix, {kCorrection, kFormwork, kExtension});
  if (!program_.StartSectfix(Handle())) EvProgramEnded();
}

void Cad_7::EvProgramEnded() {
  plan_.ReloadStorey();
  const plan::PlacementState kept = state_.placement;  // only the slots may have changed
  picked_ = plan::ReadPickedMember(state_, pickMode_);
  const int target = state_.placement.targetMember;
  state_.placement = kept;
  state_.placement.targetMember = target;
  ShowBuildout();
  FillList();
  RenewNumbers();
  Unlock();
  Focus(kSection);
}
