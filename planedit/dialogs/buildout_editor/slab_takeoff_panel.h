// The openings in a slab, or the voids of a hollow one
#pragma once
#include "planedit/dialogs/buildout_editor/takeoff_panel.h"

class Cad_Fs : public TakeoffPanel {
 public:
  explicit Cad_Fs(Cad_Fks& host);
  plan::MemberFigures Figures() const override { return job_.Figures().Of(slab_); }

 protected:
  void ShowSpec() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;
  void EvSetFocus(int id) override;
  void EvPaint(ui::Canvas& canvas) override;
  void CmTakeoff() override;
  void OpenEdits(bool) override {}  // they follow the kind and the form
  std::string Sizes() const override;

 private:
  takeoff::SlabOpenings Entered() const;
  void ShowKindAndForm();
  void PresetFormwork(int chosen);
  const char* FaultOfSize(int id, double size) const;  // nullptr: none
  bool TakeSize(int id, std::string& text);
  bool TakePitch(std::string& text);
  bool TakeEdgeDistance(std::string& text);
  void ClearEntries();
  void LayVoids();
  void EvDirectionChosen();
  bool Refuse(int id, const char* text) { return FieldDialog::Refuse(id, text, "Error !", Loud); }

  const plan::Slab& slab_;  // the first one
  const takeoff::SlabExtent extent_;
  const plan::Mm thickness_;
  int passedSide_ = 0;       // the formwork of the sides before 円形 was chosen, until the focus leaves the forms
  bool laidAlongY_ = false;  // the direction for which length and count stand there
};
