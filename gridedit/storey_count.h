// "階数の変更": the numbers of storeys and foundation layers, and with them the layout of all member files
#pragma once
#include "gridedit/dialog.h"
#include "gridedit/reblock.h"

// Ends with UM_KEYPLAN_CHILD_DONE 201 to the storey dialog; its value is 1 when the counts have changed. The plan and the project
// are then saved with all that was confirmed before; otherwise they are as they were, and need not be read again.
class Kpl_12 : public KeyPlanDialog {
 public:
  Kpl_12(ui::Dialog& storeys, Session& session);

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSysCommand() override;
  void Report() override;

 private:
  StoreyCounts Entered() const;
  bool RefuseStoreys(int id);
  bool changing_ = false, changed_ = false;
};
