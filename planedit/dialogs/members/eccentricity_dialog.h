// Where an isolated footing lies to the axes through its point, or to the column on it
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class Cad_12 : public PlanDialog {  // the plan window moves the footing as the placement state says; UM_CHILD_RESULT 112
 public:
  explicit Cad_12(PlanWindow& plan);

 protected:
  void EvInitDialog() override;
  void ShowSpec() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  bool TakeEntry(int id, std::string& text) override;
  void EvKillFocus(int id) override;
  void EvEntered(int id) override;
  bool StoreSpec() override;
  void EvPaint(ui::Canvas& canvas) override;
  void EvPaintButton(int id, ui::Canvas& canvas, bool pressed) override;

 private:
  struct Direction {  // which edge is measured (0: the middle), and how far it lies from the axis and from the column
    int code = 0, offset[2] = {};
  };
  Direction& Of(int field) { return field == 201 ? y_ : x_; }
  void SwitchMode();
  void Step(int button);

  Direction x_, y_;
  bool onColumn_ = false;
};
