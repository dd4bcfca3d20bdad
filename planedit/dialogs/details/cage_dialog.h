// The cage of bars over the head of a column on which no other stands
#pragma once
#include "planedit/dialogs/details/detail_dialog.h"

class Cad_Kago : public DetailDialog {  // answers with the type, 0: no cage; the counts are in the placement state
 public:
  explicit Cad_Kago(PlanWindow& plan);

 protected:
  void ShowSpec() override;
  void EvSetFocus(int id) override;
  void EvCommand(int key) override;
  void Command(int id) override;
  bool TakeEntry(int id, std::string& text) override;
  bool StoreSpec() override;
  void EvPaint(ui::Canvas& canvas) override;

 private:
  void ShowSets();
  std::array<BarWord, 2> sets_{};  // of main bars
};
