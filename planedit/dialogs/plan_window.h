// What the dialogs of the plan editor need of the window that opens them. Each is made with it and owned by `Window()`, which
// gets the answer as UM_CHILD_RESULT: `word` is the code of the dialog, `value` its answer.
//
//   Open(std::make_unique<Cad_7>(*this));       // the member set: reads and fills the placement state
//
// Cad_Mv, Cad_8 and Cad_81 live as long as the window: made once, placed, shown with Show(0), and armed by their message.
#pragma once
#include <functional>

#include "common/files/buildout_files.h"
#include "plan/model/plan_host.h"
#include "plan/model/plan_state.h"
#include "ui/dialog.h"
#include "ui/messages.h"

namespace plan {
class Cad_Sub;
}

template <class Value>
constexpr ui::Message ChildResult(plan::AnswerCode code, Value value) {
  return {UM_CHILD_RESULT, static_cast<int>(code), static_cast<int>(value)};
}

class PlanWindow {
 public:
  virtual ~PlanWindow() = default;
  virtual ui::Dialog& Window() = 0;
  virtual plan::PlanState& State() = 0;
  virtual plan::Cad_Sub& Engine() = 0;
  virtual BuildoutFiles& Lines() = 0;  // the work copy of the build-out lines; who writes one marks the storey as modified
  virtual const UserSettings& User() const = 0;
  virtual const TakeoffOptions& Options() const = 0;
  virtual void Redraw() = 0;                      // the plan, when the dialog has changed members
  virtual ui::Rect PlanArea() const = 0;          // on the screen: the dialogs stand at its left or right edge, on its bottom
  virtual void Prompt(plan::Prompt prompt) = 0;   // of the guide line
  virtual void Guide(std::string_view text) = 0;  // there, until the next prompt
  virtual void ShowMemberCount() = 0;             // anew, in the status panel

  // Storey and sections. False: told, nothing has changed.
  virtual bool LoadNeighbours() = 0;  // the storeys below and above: column heights depend on them
  virtual bool ReadSections() = 0;    // and the key plan, after another program has registered some
  virtual bool ReadRules() = 0;       // key plan, fittings, estimation specification and take-off options as they are stored now
  virtual bool SaveStorey() = 0;      // member numbers are not the same afterwards
  virtual bool ReleaseStorey() = 0;   // writes it and closes its files: another program is going to change them
  virtual bool ReloadStorey() = 0;    // opens them again

  // Set by a dialog while the storey holds words that it has not confirmed: takes them out when the session ends. It shows nothing.
  std::function<void()> dropEntry;
};
