// The calculator that every dialog opens with [Home]
#pragma once
#include "companions/calcpad/calculator.h"
#include "ui/dialog.h"

class Calcpad : public ui::Dialog {
 public:
  Calcpad();

 protected:
  void EvInitDialog() override;
  void Command(int id) override;
  void Report() override;

 private:
  Calculator calculator_;
};
