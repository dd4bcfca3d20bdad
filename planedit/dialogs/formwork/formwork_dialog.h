// What the formwork dialogs of a column, a beam and a slab share. They read section and formwork from the placement state and
// write the formwork back there; whoever opened them brings it into the member.
#pragma once
#include "plan/bodies/formwork.h"
#include "planedit/dialogs/plan_dialog.h"

constexpr int kLastFormworkKind = std::extent_v<decltype(KeyPlan::formworkName)>;

std::vector<std::string> FormworkLines(const KeyPlan& building);                                // " 0: 型枠なし" and the twelve kinds
std::unique_ptr<ui::Dialog> MakeFormworkDialog(PlanWindow& plan, ui::Dialog* panel = nullptr);  // for the current kind of member

class FormworkDialog : public PlanDialog {
 public:
  static constexpr int kName = 151, kKinds = 300, kGuide = 900;
  enum Keys { kF1 = 101, kF4 = 104, kShiftF1, kPlus = 125, kPadPlus };  // of IDA_ACCEL_9

 protected:
  // With a panel, the member set, it answers to that: UM_SUBDIALOG_DONE 109. Else UM_CHILD_RESULT 109; both with a FormworkEnd.
  FormworkDialog(PlanWindow& plan, ui::Dialog* panel, const ui::Layout& layout, ui::Rules rules);

  virtual void StoreFormwork() = 0;
  virtual void PickKind(int field, int kind) = 0;  // from the list, for the control that had the focus before it

  void EvInitDialog() override;
  void EvCommand(int key) override;
  void EvSetFocus(int id) override;
  void EvSelChange(int id) override;
  bool StoreSpec() final;

  int Value(int field) const;                        // as confirmed
  bool IsKind(int field, int kind);                  // false: told
  bool IsNamed(int kind, const char* warning);       // in the key plan; false: told
  void ChangeSide();                                 // not over the member set
  void Shift(int id, ui::Point by);                  // pixels
  void FocusFirst(ui::Ids ids, int otherwise);       // that can take it
  void StepRound(std::span<const int> ids, int by);  // the focus, to the next of them that can take it

  plan::PlacementState& placement_;
  const bool fromPanel_;

 private:
  int last_ = 0;
};

std::string KindText(int kind);  // both empty for 0
std::string LengthText(plan::Mm length);

inline constexpr const char* kUnnamedKind = "型枠の名称が未登録です。\n\n先に型枠の名称を登録して下さい。";
inline constexpr ui::Colour kConcreteGreen = {0, 160, 0};
