// What the dialogs of the plan editor need of the window that opens them. Each is made with it and owned by `Window()`, which
// gets the answer as UM_CHILD_RESULT: `word` is the code of the dialog, `value` its answer.
//
//   Open(std::make_unique<Cad_7>(*this));       // the member set: reads and fills the placement state
//
// Cad_Mv, Cad_8 and Cad_81 live as long as the window: made once, placed, shown with Show(0), and armed by their message.
#pragma once
#include "plan/engine/cad_sub.h"
#include "ui/dialog.h"

class PlanWindow {
 public:
  virtual ~PlanWindow() = default;
  virtual ui::Dialog& Window() = 0;
  virtual plan::PlanState& State() = 0;
  virtual plan::Cad_Sub& Engine() = 0;
  virtual ui::Rect PlanArea() const = 0;  // on the screen: the dialogs stand at its left or right edge, on its bottom
  virtual void Prompt(int number) = 0;    // of the guide line
  virtual void ShowMemberCount() = 0;     // anew, in the status panel

  // Storey and sections. False: told, nothing has changed.
  virtual bool LoadNeighbours() = 0;  // the storeys below and above: column heights depend on them
  virtual bool ReadSections() = 0;    // and the key plan, after another program has registered some
  virtual bool ReleaseStorey() = 0;   // writes it and closes its files: another program is going to change them
  virtual bool ReloadStorey() = 0;    // opens them again
};
