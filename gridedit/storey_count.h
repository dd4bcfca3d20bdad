// "階数の変更": the numbers of storeys and foundation layers, and with them the layout of all member files
#pragma once
#include <span>
#include <string>

#include "gridedit/reblock.h"
#include "ui/field_dialog.h"

// Ends with UM_KEYPLAN_CHILD_DONE 201 to the storey dialog; its value is 1 when the counts have changed. `plan` and `project`
// are then saved with all that was confirmed before; otherwise they are as they were, and need not be read again.
class Kpl_12 : public ui::FieldDialog {
 public:
  Kpl_12(ui::Dialog& storeys, std::span<const ui::KeyCommand> keys, std::string folder, KeyPlan& plan, ProjectRecord& project);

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
  const std::string folder_;
  KeyPlan& plan_;
  ProjectRecord& project_;
  bool changing_ = false, changed_ = false;
};
