// The window that stands while the tally is made. It works, closes and tells the programs that wait for it.
#pragma once
#include "companions/tallyrun/project.h"
#include "ui/dialog.h"

namespace tally {

inline constexpr const char* kCaption = "明細集計処理";  // tallyprint looks for it

class TallyWindow : public ui::Dialog {
 public:
  TallyWindow();

 protected:
  void EvInitDialog() override;
  void EvTimer(int timer) override;
  void EvSysCommand() override {}  // it ends by itself
  void Report() override;

 private:
  void MakeTables(Project& project);

  DriveSettings drive_{};
  bool opened_ = false;
  bool unchanged_ = false;  // the tables are those of before
  int tries_ = 0;
};

}  // namespace tally
