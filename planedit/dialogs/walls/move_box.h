// Moves the picked line across itself, by a distance or to the next grid line, before a member is set along it, and copies the
// walls that stand on it. It stays for the life of the program: UM_MOVE_REFRESH before it is shown, UM_CHILD_RESULT 305 when it
// has hidden itself.
#pragma once
#include "planedit/dialogs/plan_dialog.h"
#include "planedit/dialogs/walls/wall_copy.h"

class Cad_Mv : public ui::Dialog {
 public:
  explicit Cad_Mv(PlanWindow& plan);

 protected:
  void EvCommand(int key) override;
  void Command(int id) override;
  int EvMessage(ui::Message message) override;
  void EvPaintButton(int id, ui::Canvas& canvas, bool pressed) override;
  void EvSysCommand() override { Hide(plan::BoxEnd::Cancelled); }

 private:
  void Refresh();
  bool IsArc() const { return plan::ShapeOf(state_.pickMode) == MemberShape::Arc; }
  bool CanCopy() const { return taken_.Any() && taken_.arc == IsArc(); }
  void EnterKey();
  void Step(int key);  // an arrow
  void Move(int button);
  plan::Point Shift(int button, int distance) const;
  void Accept();
  void Hide(plan::BoxEnd answer);
  void TakeIn();
  void CopyWalls();
  void Tell(plan::CopyFault fault);

  PlanWindow& plan_;
  plan::PlanState& state_;
  plan::LineClass orientation_ = plan::LineClass::Horizontal;
  plan::Segment line_;
  plan::Point marker_;
  plan::TakenWalls taken_;
};
