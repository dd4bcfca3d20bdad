// "階数の変更": the numbers of storeys and foundation layers, and with them the layout of all member files
#pragma once
#include "gridedit/reblock.h"
#include "gridedit/session.h"
#include "ui/field_dialog.h"

// Ends with UM_KEYPLAN_CHILD_DONE 201 to the storey dialog; its value is 1 when the counts have changed. The plan and the project
// are then saved with all that was confirmed before; otherwise they are as they were, and need not be read again.
class Kpl_12 : public ui::FieldDialog {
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
  Session& session_;
  bool changing_ = false, changed_ = false;
};
