// The grid of the building: how many spans, how long, and what the lines are called
#pragma once
#include "gridedit/dialog.h"

class SpanDialog : public KeyPlanDialog {  // span j is 200 + j, grid line j is 301 + j
 public:
  enum Fault { NameMissing, NameExtra, LengthMissing, LengthExtra };
  struct Axis {  // what X and Y do not share
    GridAxis KeyPlan::*grid;
    const char* letter;
    const char* countCaption;
    const char* lineNumber;
    const ui::Layout& layout;
    const ui::Rules& rules;
    Fault checks[4];  // in the order in which F10 looks for them
  };
  SpanDialog(ui::Dialog& menu, Session& session, const Axis& axis);

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;

 private:
  void OpenSpans(int count);                    // enables spans 1 to count and their lines, empties the others
  int FirstWith(Fault fault, int spans) const;  // its control, 0: none
  std::string FaultText(Fault fault, int id, int spans) const;
  std::string CountText() const;
  const Axis& axis_;
};

class Kpl_2 : public SpanDialog {  // X
 public:
  Kpl_2(ui::Dialog& menu, Session& session);
};
class Kpl_3 : public SpanDialog {  // Y
 public:
  Kpl_3(ui::Dialog& menu, Session& session);

 protected:
  void EvCommand(int key) override;
};
