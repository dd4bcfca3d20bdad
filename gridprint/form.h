// The window that stands while the list is printed. It asks for the printer, prints, closes and tells gridedit.
#pragma once
#include "common/records/key_plan.h"
#include "ui/dialog.h"

class TForm1 : public ui::Dialog {
 public:
  TForm1();

 protected:
  void EvInitDialog() override;
  void EvTimer(int timer) override;
  void Report() override;

 private:
  void PrintProofList();
  void TellMenu();

  DriveSettings drive_{};
  KeyPlan plan_{};
  ProjectRecord project_{};
  bool hasPlan_ = false;
};
