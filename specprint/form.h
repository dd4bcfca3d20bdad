// The window that stands while the estimation specification is printed. It asks for the printer, prints each chosen page as
// a job of its own, and tells the editor's printing dialog how far it is.
#pragma once
#include "common/records/key_plan.h"
#include "common/records/spec.h"
#include "report/output.h"
#include "ui/dialog.h"

namespace specprint {

class TForm1 : public ui::Dialog {
 public:
  TForm1();

 private:
  void EvInitDialog() override;
  void EvTimer(int timer) override;
  bool EvKey(int key) override;
  void Command(int id) override;
  int EvMessage(ui::Message message) override;
  void EvSysCommand() override;
  void Report() override;

  bool PrintChosenPages();                             // false: cancelled, or a failure was told
  bool PrintPage(report::Output& output, int number);  // false: the printer failed
  void End(bool done);

  DriveSettings drive_{};
  KeyPlan plan_{};
  EstimationSpec spec_{};
  bool read_ = false, begun_ = false, stopped_ = false;
};

}  // namespace specprint
