// The estimator registers the doors and windows of the building: name, shape, sizes, sill and sealed places
#pragma once
#include "common/records/key_plan.h"
#include "fitsect/layout.h"
#include "fitsect/placed_openings.h"

namespace fitsect {

class R_T_1 : public ui::Dialog {
 public:
  R_T_1();
  void EndSession();  // keeps the fittings and asks nothing: there is nobody to answer

 private:
  // The program and its files: fittings_dialog.cpp
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  int EvMessage(ui::Message message) override;
  void EvSysCommand() override;
  void Report() override;
  void CmOk();
  void CmCancel();
  void ClearAll();
  void DeleteFitting();
  void ResetSealing();
  LeftBehind MarkOpenings(const FittingTable& table) const;
  bool Save(const FittingTable& table, int registered);

  // The table: table_fields.cpp
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  void EvPaint(ui::Canvas& canvas) override;
  void TableKey(int key);
  void StartInput();
  void ShowPage();
  void ShowCount(int registered);
  void GoTo(Cell cell, bool forward = true);
  void GoBack();  // to the field that had the focus before a button
  void LeaveField();
  bool IsTyping() const;  // the field holds what has not been entered
  bool TakeField();       // false: refused
  bool TakeShape(int number);
  bool TakesSize(int size);
  bool Refuse(const char* text, const char* caption);
  void CopyFromAbove();
  int CurrentField() const { return FieldOf(current_.column).At(current_.row - top_); }

  DriveSettings drive_{};
  FittingTable stored_{};
  bool read_ = false;  // else `stored_` is not what the file holds
  Rows rows_;
  int top_ = 1;           // the first row in view
  Cell current_;          // that had the focus last; it is in view
  bool inField_ = false;  // it has it now
  bool moving_ = false;   // the dialog moves the focus itself
};

std::unique_ptr<R_T_1> StartFitsect();  // none: it runs already, or is not to be opened

}  // namespace fitsect
