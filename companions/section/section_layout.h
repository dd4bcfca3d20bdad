// What stands where in the form of a section: made of its table
#pragma once
#include "companions/section/form.h"
#include "ui/field_dialog.h"

enum : int {
  kNew = 101,
  kTurnPage,
  kName = 201,
  kStorey,
  kList,
  kCells = 301,
  kFigure = 700,
  kCancelButton = 2,
  kHintLine = 900,
  kLabels = 1001,
  kHeads = 1101
};
constexpr int kColumns = 3;  // of fields: the one in row r and column c is kCells + r * kColumns + c, its heading kHeads + ...

struct SectionLayout {
  SectionLayout(const Form& form, bool perStorey);
  std::vector<ui::Control> controls;
  ui::Layout layout;
  ui::Rules rules;
};
