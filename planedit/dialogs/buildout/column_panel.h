// The build-out of a column, around a picture of its section
#pragma once
#include "planedit/dialogs/buildout/buildout_panel.h"

class Cad_7c : public BuildoutPanel {
 public:
  Cad_7c(ui::Dialog& host, PlanWindow& plan);
  void ShowSection(int section, int rotation);  // as chosen in the host

 protected:
  void ShowSpec() override;
  void EvEntered(int id) override;
  void Command(int id) override;
  void EvPaint(ui::Canvas& canvas) override;

 private:
  void ShowBars();
  void ShowHeight();
  void ShowFormwork();
  const ColumnSectionRecord* section_ = nullptr;
};
