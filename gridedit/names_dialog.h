// The names of the concrete kinds, the formwork kinds and the categories of the tally
#pragma once
#include "gridedit/dialog.h"

class Kpl_5 : public KeyPlanDialog {
 public:
  Kpl_5(ui::Dialog& menu, Session& session);

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
};
