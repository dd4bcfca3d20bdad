// What is taken off, and how: storeys, members, materials, outputs, bars
#pragma once
#include <map>

#include "takeoffcalc/engine/project_snapshot.h"
#include "takeoffcalc/session.h"
#include "ui/dialog.h"

class Hir_1 : public ui::Dialog {
 public:
  explicit Hir_1(ui::Dialog& frame);

 protected:
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  void EvSelChange(int id) override;
  void EvTimer(int timer) override;
  int EvMessage(ui::Message message) override;
  void Report() override;

 private:
  enum Section { kIdle, kStoreys, kMembers, kMaterials, kOutputs, kRebar, kWelds = 7, kRunning = 9 };  // as the function keys

  bool ReadProject();                      // false: the project cannot be taken off, which was told
  bool Register(platform::Window handle);  // where other programs find this dialog
  void ShowOptions();
  void ShowMark(int box);
  void ShowHint(int code);

  void OpenSection(int key);
  void LeaveSection();
  void CmEnd();
  void CmEnter();
  void MoveInList(int step);
  void SetBoxes(int state);
  void CycleBox(int box);

  void StartTakeoffRun();
  bool ChoicesAreComplete();
  bool StoreChoices();  // and empty the old results; false: told in a box
  void TakeChoices(TakeoffOptions& options) const;
  void TakeWeldLimits(EstimationSpec& spec) const;
  void TellLeftOut();  // placed members that the run could not count
  void BecomeIdle();

  TakeoffSession session_;
  std::shared_ptr<const engine::ProjectSnapshot> project_;  // while a run lasts, as it was at its start
  Section section_ = kIdle;
  std::map<int, int> lines_;  // of each list
  bool listOpen_ = false;     // the focused one
  bool automatic_ = false;    // started by a message: ends with the run
  ui::Dialog* progress_ = nullptr;
  int tally_ = 0;  // process that sums the results
  bool tallyEnded_ = false;
};
