// Defaults of the whole building: foundation columns and kind, haunches of beams, mechanical joints of girders
#pragma once
#include "gridedit/dialog.h"

class Kpl_4 : public KeyPlanDialog {
 public:
  Kpl_4(ui::Dialog& menu, Session& session);

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvCommand(int key) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  void EvSelChange(int id) override;
  void EvPaint(ui::Canvas& canvas) override;
  std::string Entered() override;

 private:
  void ShowHaunch();
  std::string kind_;  // its field shows the digit only while it has the focus
};
