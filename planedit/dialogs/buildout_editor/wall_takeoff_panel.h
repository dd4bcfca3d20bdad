// How much thicker a wall is cast on each face: all over, or on a part of it
#pragma once
#include "planedit/dialogs/buildout_editor/takeoff_panel.h"

class Cad_Fw : public TakeoffPanel {
 public:
  explicit Cad_Fw(Cad_Fks& host);
  plan::MemberFigures Figures() const override;

 protected:
  void ShowSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;
  void Command(int id) override;
  void EvPaint(ui::Canvas& canvas) override;
  void CmTakeoff() override;

 private:
  void ShowWall();
  WallPlacementRecord Entered() const;
  const plan::Wall& wall_;  // the first one
};
