// Programs that are started from the wall dialog. It waits for them, and keeps what has been entered.
#include "planedit/dialogs/print_program.h"
#include "planedit/dialogs/walls/wall_dialog.h"

using namespace wall_dialog;

void Cad_17::Wait(Busy busy) {
  busy_ = busy;
  StartTimer(kProgramTimer, SectionProgram::kWatchInterval);
  ShowListFor(0);
  ShowWall();
}

void Cad_17::Resume() {
  busy_ = Busy::Free;
  ShowWall();
  Focus(field_);
  EvSetFocus(field_);  // it may never have lost the focus
}

bool Cad_17::TakeFilesBack() {
  if (busy_ != Busy::Sectfix && busy_ != Busy::Print) return true;
  if (!plan_.ReloadStorey()) return false;
  plan_.LoadNeighbours();
  field_ = kDivision;
  ResetLine();
  Resume();
  return true;
}

void Cad_17::StartProgram(int button) {
  if (busy_ != Busy::Free) return program_.Raise(state_.keyPlan);
  Wait(button == kFittings ? Busy::Fittings : Busy::Sections);
  const auto mode = button == kActual ? SectionProgram::Actual : SectionProgram::Provisional;
  if (!(button == kFittings ? program_.StartFitsect(Handle()) : program_.Start(Handle(), kSectionFiles[KeyPlan::kWalls], mode))) Resume();
}

void Cad_17::WatchProgram() {  // it may end without a word
  if (busy_ == Busy::Free) return;
  if (busy_ == Busy::Print ? platform::Runs(printProcess_) : program_.Runs())
    return StartTimer(kProgramTimer, SectionProgram::kWatchInterval);
  if (busy_ == Busy::Sections || busy_ == Busy::Fittings) return Resume();
  TakeFilesBack();
}

void Cad_17::PrintElevation() {
  if (!plan_.ReleaseStorey()) return;
  ResetLine();
  Wait(Busy::Print);
  if (!StartPlanPrint(Handle(), state_, {.mode = plan::PrintChoice::Elevation}, &printProcess_)) TakeFilesBack();
}

int Cad_17::EvMessage(ui::Message message) {
  if (message.number == UM_SECTION_REGISTERED) EvSectionRegistered(ui::SectionAnswer::Of(message.word));
  if (message.number == UM_REFRESH && message.word == SectionProgram::kSectfixDone && busy_ == Busy::Sectfix) TakeFilesBack();
  if (message.number == UM_ELEVATION_PRINTED && busy_ == Busy::Print) TakeFilesBack();
  if (message.number == UM_FITTINGS_CLOSED) {
    plan_.ReadRules();
    if (busy_ == Busy::Fittings) Resume();
  }
  return 0;
}

void Cad_17::EvSectionRegistered(ui::SectionAnswer answer) {
  if (busy_ == Busy::Sectfix || busy_ == Busy::Print) return;
  if (answer.ChangesPlacedMembers() && plan_.ReleaseStorey()) {
    Wait(Busy::Sectfix);
    if (!program_.StartSectfix(Handle())) TakeFilesBack();
    return;
  }
  if (answer.count != 0 && plan_.ReadSections()) plan_.LoadNeighbours();
  if (busy_ == Busy::Sections) Resume();
}

void Cad_17::EvSysCommand() {
  if (!MayDrop()) return;
  TakeFilesBack();
  Close();
}

void Cad_17::Report() {
  if (busy_ == Busy::Sections) program_.End(state_.keyPlan);
  PlanDialog::Report();
}
