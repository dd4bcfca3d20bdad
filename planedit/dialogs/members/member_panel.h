// The member set: section, alignment and options of the member at the picked place. The values stand in the placement state when
// the answer comes: UM_CHILD_RESULT 201 with 0 delete, 1 place, 2 replace, 3 nothing.
#pragma once
#include "planedit/dialogs/members/picked_member.h"
#include "planedit/dialogs/plan_dialog.h"
#include "planedit/dialogs/section_list.h"
#include "planedit/dialogs/section_program.h"
#include "ui/section_answer.h"

class Cad_7c;
class Cad_7g;

class Cad_7 : public PlanDialog {
 public:
  explicit Cad_7(PlanWindow& plan);

 protected:
  void EvInitDialog() override;
  void ShowSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  void EvSelChange(int id) override;
  void EvDoubleClick(int id) override { EvSelChange(id); }
  int EvMessage(ui::Message message) override;
  void EvTimer(int) override { WatchProgram(); }
  void EvSysCommand() override;
  void EvPaint(ui::Canvas& canvas) override;
  void EvPaintButton(int id, ui::Canvas& canvas, bool pressed) override;
  bool StoreSpec() override;
  void Report() override;

 private:
  enum Result { kDelete, kPlace, kReplace, kNothing };
  enum Busy { Free, SubDialog, Program, Sectfix };  // what works on the same member meanwhile
  bool Is(plan::MemberKind kind) const { return state_.currentKind == kind; }
  bool IsLine() const { return Is(plan::MemberKind::Beam) || Is(plan::MemberKind::ContinuousFooting); }
  bool IsOneMember() const;  // or none: the picked line is not several, nor a part of one
  void OpenBuildout();
  void ShowBuildout();

  void FillList();
  void RenewNumbers();
  void ScrollList(int lines);
  void ChooseFromList();
  bool TakeSection(const std::string& text, bool typed);    // into the placement state; false: told, or the member is deleted
  void RefitFormwork(plan::ListedSection next, int digit);  // which was chosen for the section of before
  void ShowSection(int number, int digit);
  void ShowRotation(int digit);
  plan::Alignment& AlignmentOf(int field);
  void TakeDistance(int field, int distance);
  void StepAlignment(int button);
  void EnterKey();

  void Finish();  // asks first for what the shape of the member needs
  void Accept();
  void AcceptColumn(ColumnPlacementRecord& column);
  void AcceptBeam(BeamPlacementRecord& beam);
  void Answer(Result result);

  void Lock(Busy busy, std::initializer_list<int> buttons);
  void Unlock();
  void OpenSub(std::unique_ptr<Dialog> dialog, std::initializer_list<int> buttons = {});
  void CorrectEnds();
  void ChooseFormwork();
  void SetExtension();
  void StartSectionProgram(int button);
  void WatchProgram();
  void EvSubdialogDone(int answer);
  void EvSectionRegistered(ui::SectionAnswer answer, int section);
  void CarryOutChange();
  void EvProgramEnded();

  plan::PickMode pickMode_{};
  plan::PickedMember picked_;
  std::string existing_;  // section and digit of a member that is already there
  int rotation_ = 0, listed_ = 0;
  int last_;  // the control that the keys act on
  Busy busy_ = Free;
  SectionProgram program_;
  Cad_7c* columnPanel_ = nullptr;
  Cad_7g* beamPanel_ = nullptr;
};
