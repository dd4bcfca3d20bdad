// The estimator reviews, works out and enters the build-out lines of the picked member. With several it only frames their panel.
#pragma once
#include "planedit/buildout/buildout_job.h"
#include "planedit/buildout/line_entry.h"
#include "planedit/dialogs/buildout_editor/bar_summary_panel.h"
#include "planedit/dialogs/buildout_editor/buildout_layout.h"
#include "planedit/dialogs/buildout_editor/choice_panels.h"

class TakeoffPanel;
class Cad_Fg;

class Cad_Fks : public ui::Dialog {  // answers AnswerCode::Buildout, however it ends
 public:
  enum PanelReport { kFinish = 1, kLinesMade, kLinesCleared };  // the word of UM_BUILDOUT_PANEL

  explicit Cad_Fks(PlanWindow& plan);  // for its hits; the storeys below and above are loaded

  // For its panels
  PlanWindow& Plan() const { return plan_; }
  plan::BuildoutJob& Job() { return job_; }
  plan::BuildoutChoices Choices() const;
  void PutOverLines(ui::Dialog& box) const;
  bool IsEditing() const { return editing_; }
  void PickName(plan::cell::Id cell, int kind);  // of concrete or formwork, for the line being edited

 protected:
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  void EvSelChange(int id) override;
  int EvMessage(ui::Message message) override;
  void EvSysCommand() override { GiveUp(); }
  void Report() override;

 private:
  // The dialog: buildout_dialog.cpp
  void StandAside();
  void ShowChoices();
  void OpenPanel();
  void OpenSpecialNotes();
  void ShowPage(plan::LinePage page);
  void MoveCursor(int key);
  void MoveInCategories(int key);
  void RefreshLineView();
  void CmOk();
  void GiveUp();

  // The line editor: line_editor.cpp
  int Current() const { return top_ + row_; }
  void ToggleEditMode();
  void InsertLine();
  void DeleteLine();
  void ConfirmField();
  plan::Entered TakeCell(int id);
  bool TakeFocusedCell();                                 // when something was typed there; false: it was refused
  void ConfirmLine();                                     // as it stands, with the cell that has the focus
  std::optional<BuildoutLineRecord> EnteredLine() const;  // what has been entered into it and would be lost
  bool KeepLine();                                        // before it is left; false: a cell was refused
  void ConfirmKind();
  void LoadLineIntoEditor(int kind);
  void ShowCells();
  void QuickLine(int face);
  void CommitLine(const BuildoutLineRecord& line);
  void CommitAndAdvance();
  void Advance();
  void CloseLine();
  void LayOverRow(int id);
  void ShowHelpers(int cell);
  std::string ConfirmedText(int cell) const;

  PlanWindow& plan_;
  const plan::PlanState& state_;
  plan::BuildoutJob job_;
  plan::BuildoutLineTable& lines_;
  TakeoffPanel* panel_ = nullptr;
  Cad_Fg* beamPanel_ = nullptr;  // the same one
  Cad_kb kinds_;
  Cad_nm names_;
  Cad_st summary_;

  plan::LinePage page_ = plan::LinePage::Concrete;
  int top_ = 0, row_ = 0;  // the first line that is shown; the current one among those
  bool editing_ = false;
  bool linesChanged_ = false, computedChanged_ = false;  // by hand, and not yet protected from the next take-off
  bool unstored_ = false;                                // lines that were entered by hand
  int focusedCell_ = 0;                                  // that had the focus last
  plan::UsualKinds usual_;
  std::optional<plan::LineEditBuffer> entry_;  // from the accepted kind until the line is committed or left
};
