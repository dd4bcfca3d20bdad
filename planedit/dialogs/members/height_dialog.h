// How a column stands between the beams above and below it, and its own height
#pragma once
#include "plan/bodies/column_height.h"
#include "planedit/dialogs/plan_dialog.h"

class Cad_16 : public PlanDialog {  // UM_CHILD_RESULT 116: the height in plan units, 0 computed, -1 cancelled
 public:
  explicit Cad_16(PlanWindow& plan);

 protected:
  void EvInitDialog() override;
  void ShowSpec() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  bool TakeEntry(int id, std::string& text) override;
  void EvKillFocus(int id) override;
  bool StoreSpec() override;
  void EvPaint(ui::Canvas& canvas) override;

 private:
  void ShowBeams(int label, plan::Mm level, plan::Mm step, const char* place);
  void Reset();
  bool OnFoundation() const { return heights_.baseHeight != 0; }
  bool Inclined() const { return column_.inclined == 1; }  // its height says where it leads to: there is no computed one
  bool OfFoundationStorey() const { return state_.currentStorey == 0; }

  plan::Column& column_;
  const plan::ColumnHeightRecord heights_;
};
