// Beside the cell of a line: the kinds and the names that it takes
#pragma once
#include "planedit/buildout/line_cells.h"
#include "planedit/dialogs/plan_dialog.h"

class Cad_Fks;

class ChoicePanel : public ui::Dialog {  // lives as long as its host, which keeps the keyboard
 protected:
  ChoicePanel(ui::Dialog& host, const ui::Layout& layout);
  void PutAt(ui::Point corner, platform::Corner which);  // a point of the host
  bool EvKey(int key) override;
  void EvMouse(platform::Mouse act, ui::Point at) override;
};

class Cad_kb : public ChoicePanel {  // of lines, or of the member's bars
 public:
  Cad_kb(ui::Dialog& host, plan::MemberKind member);
  void ShowChoices(int cell, ui::Rect row);

 private:
  const plan::MemberKind member_;
};

class Cad_nm : public ChoicePanel {  // of concrete or formwork; one that is picked is entered
 public:
  explicit Cad_nm(Cad_Fks& host);
  void ShowChoices(plan::cell::Id cell, int kind, ui::Rect edit);

 protected:
  bool EvKey(int key) override;
  void EvSelChange(int id) override;

 private:
  std::string_view NameOf(int kind) const;
  Cad_Fks& host_;
  plan::cell::Id cell_ = plan::cell::kConcrete;
};
