// Takes off one kind of members after the other and shows how far it is
#pragma once
#include "takeoffcalc/engine/progress.h"
#include "takeoffcalc/session.h"
#include "takeoffcalc/steps.h"
#include "ui/dialog.h"

// Ends with UM_TAKEOFF_DONE to the main dialog: 1 all is done, 999 stopped, 0 closed.
class Hir_2 : public ui::Dialog, private engine::Progress {
 public:
  Hir_2(ui::Dialog& main, const TakeoffSession& session, std::shared_ptr<const engine::ProjectSnapshot> project);

 protected:
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvTimer(int row) override;
  void Report() override;

 private:
  platform::Window BoxOwner() const override { return Handle(); }
  void ShowStorey(std::string_view name) override { storey_ = name; }
  void ShowMembers(int done, int total) override { done_ = done, total_ = total; }
  void ShowOutputCounts(const engine::OutputCounts& used) override { counts_ = used; }
  void ShowAll();

  bool Chosen(const TakeoffStep& step) const { return options_.word[step.choiceWord] != 0; }
  void Prepare(int row, int ms);  // its label is seen to be in work before it begins
  void AskToStop(int row);
  void End(int result);

  const std::string folder_;
  const TakeoffOptions options_;
  const std::shared_ptr<const engine::ProjectSnapshot> project_;
  const std::span<const TakeoffStep> steps_ = TakeoffSteps();
  std::string storey_;
  int done_ = 0, total_ = 0;
  engine::OutputCounts counts_;
  bool stopAsked_ = false;
  int result_ = 0;
};
