// Jobs that take whole storeys, and the other programs that work on the project
#include "planedit/controller/controller.h"

namespace plan {

void Controller::Begin(Work work) {
  work_ = std::move(work);
  waiting_ = Waiting::Work;
  prompt = Prompt::Calculating;
  progress = work_.tells ? NameOf(project, work_.storeys.front()) + " を処理中です。" : "";
  Do({Effect::GoOn});
}

void Controller::GoOn() {
  if (waiting_ != Waiting::Work) return;
  const int storey = work_.storeys.front();
  work_.storeys.erase(work_.storeys.begin());
  const bool done = work_.each(storey);
  if (done && !work_.storeys.empty()) return Begin(std::move(work_));
  const Work finished = std::exchange(work_, {});
  progress.clear();
  project.engine.ForgetMemberNumbers();
  Rest();
  if (finished.end) finished.end(done);
}

// ---- other programs -----------------------------------------------------------------------------------------------

bool Controller::RunProgram(Waiting program, std::function<void()> ended) {
  if (!project.Release()) return false;
  programEnded_ = std::move(ended);
  Open(program);
  return true;
}

void Controller::EndProgram() {
  if (!programEnded_) return;
  const std::function<void()> ended = *std::exchange(programEnded_, std::nullopt);
  if (ended) ended();
  Rest();
  ReloadStorey();
}

void Controller::ReloadStorey() {
  if (waiting_ == Waiting::Work) return;
  if (!project.Reload() && !state.modified) return Do({Effect::Leave});  // told; there is nothing to edit
  Redraw();
}

void Controller::SaveStorey() {
  if (waiting_ != Waiting::Work) project.Save();
}

void Controller::SetNextMiscItem(int number) {
  state.keyPlan.nextMiscItem = number;
  UpdateRecord<KeyPlan>(project.owner, PathOf(state.folder, "kpl.dat"), [=](KeyPlan& building) { building.nextMiscItem = number; });
}

void Controller::SectionRegistered(bool change) {
  if (waiting_ == Waiting::Work) return;
  if (!change) project.ReadSections();
  if (change && waiting_ == Waiting::Nothing) RunProgram(Waiting::Sectfix);
  Redraw();
}

}  // namespace plan
