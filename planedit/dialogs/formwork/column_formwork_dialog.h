// The kinds of formwork on the four faces of a column; a face may be formed in two parts, each with its length
#pragma once
#include "planedit/dialogs/formwork/formwork_dialog.h"

class Cad_91 : public FormworkDialog {
 public:
  Cad_91(PlanWindow& plan, ui::Dialog* panel);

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
  bool IsRound() const;
  bool IsSplit(int face) const;         // faces count from 0: bottom, left, top, right
  plan::Point CutAt(int corner) const;  // of the turned section; corners count clockwise from the lower left
  plan::Mm Perimeter() const;
  plan::Mm LongestFace(int face) const;
  void ShowSection();
  void Split(int face, bool split);  // from the other state
  void ToggleSplit(int face);

  ColumnSectionRecord section_{};
};
