// What shall happen to the members of a range: beams get an extension rate, walls are taken in for a copy, all can be deleted
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class Cad_Arsel : public ui::Dialog {
 public:
  explicit Cad_Arsel(PlanWindow& plan);

 protected:
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void Report() override { platform::Post(Owner().Handle(), answer_); }

 private:
  void TakeIn();
  void Delete();

  const plan::MemberKind kind_;
  ui::Message answer_;
};
