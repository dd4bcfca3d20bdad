// The kinds of formwork of a beam: its two sides, its soffit in one or two parts, a strip to add or deduct, and its end faces
#pragma once
#include "planedit/dialogs/formwork/formwork_dialog.h"

class Cad_92 : public FormworkDialog {
 public:
  Cad_92(PlanWindow& plan, ui::Dialog* panel);

 protected:
  void ShowSpec() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;
  void PickKind(int field, int kind) override;
  void StoreFormwork() override;
  void EvPaint(ui::Canvas& canvas) override;

 private:
  bool IsSplit() const;
  void NameSides();
  void Split(bool split);  // from the other state
  void ToggleSplit();
  void FillWithRest(int width);  // of the soffit, beside the other part

  const plan::Mm width_, depth_;
};
