// The estimator chooses how the plan is printed: the arrows move, Space marks, Enter or F10 is OK, Esc cancels
#pragma once
#include <functional>

#include "plan/model/print_choice.h"
#include "ui/dialog.h"

class PrintBox : public ui::Dialog {
 public:
  using Answer = std::function<void(const std::optional<plan::PrintChoice>& choice)>;  // comes once, when it closes; none: cancelled
  PrintBox(ui::Dialog& plan, Date today, Answer answer);                               // in the era, as the date of the lists is proposed

 protected:
  void EvCommand(int key) override;
  void Command(int id) override;
  void Report() override { answer_(choice_); }

 private:
  int Marks(int first) const;  // of a column of the table, a bit for each kind
  bool TakeDate(Date& date);
  void Confirm();
  void Refuse(int id, std::string_view text);

  const Answer answer_;
  std::optional<plan::PrintChoice> choice_;
};
