// How much thicker a beam is cast on each face, and whether the added bars run on beyond its ends
#pragma once
#include "planedit/dialogs/buildout/stirrup_choice.h"
#include "planedit/dialogs/buildout_editor/takeoff_panel.h"

class Cad_Fg : public TakeoffPanel {
 public:
  explicit Cad_Fg(Cad_Fks& host);
  plan::MemberFigures Figures() const override;
  BeamPlacementRecord& Entered() { return entered_; }  // the special notes go there, too
  std::string SectionName() const;

 protected:
  void ShowSpec() override;
  void EvEntered(int id) override;
  void Command(int id) override;
  int EvMessage(ui::Message message) override;
  void EvPaint(ui::Canvas& canvas) override;
  void CmTakeoff() override;
  void ShowStored() override;

 private:
  void ShowEnds();
  void ChooseStirrups();
  void RunTakeoff();

  plan::Beam& beam_;  // the first one
  BeamPlacementRecord entered_;
  BeamPlacementRecord chosen_{};  // the same while its stirrups are chosen: it counts only when they are confirmed
  std::unique_ptr<Cad_Fgs> stirrups_;
};
