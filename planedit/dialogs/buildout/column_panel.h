// In the member set: the build-out of the column that is set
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
  const ColumnSectionRecord* Section() const;
  std::optional<plan::Mm> MeasureHeight();
  int section_ = 0;  // its number: the sections are read anew when one is registered
};
