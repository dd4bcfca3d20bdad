// The window that stands while a plan is printed. It asks for the printer, prints, closes and tells the plan editor.
#pragma once
#include "planprint/order.h"
#include "ui/dialog.h"

namespace planprint {

class TForm1 : public ui::Dialog {
 public:
  TForm1();

 protected:
  void EvInitDialog() override;
  void EvTimer(int timer) override;
  void Report() override;

 private:
  void Print();

  DriveSettings drive_{};
  std::unique_ptr<Order> order_;  // none: told, nothing can be printed
};

}  // namespace planprint
