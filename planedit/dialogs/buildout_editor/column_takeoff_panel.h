// How much thicker a column is cast on each side, and whether the added bars are anchored at its head and foot
#pragma once
#include "planedit/dialogs/buildout_editor/takeoff_panel.h"

class Cad_Fc : public TakeoffPanel {
 public:
  explicit Cad_Fc(Cad_Fks& host);
  plan::MemberFigures Figures() const override;

 protected:
  void ShowSpec() override;
  void EvEntered(int id) override;
  void Command(int id) override;
  void EvPaint(ui::Canvas& canvas) override;
  void CmTakeoff() override;
  void ShowStored() override;

 private:
  void ShowHoopLength();
  plan::Column& column_;  // the first one
  ColumnPlacementRecord entered_;
};
