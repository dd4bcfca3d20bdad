// What plan geometry needs of the program around it
#pragma once
#include <string_view>

namespace plan {

class PlanHost {
 public:
  virtual ~PlanHost() = default;
  virtual void Message(std::string_view text, std::string_view caption) = 0;  // error box of the plan window; returns at once
  virtual void Beep() = 0;
  virtual void MembersRenumbered() = 0;  // whoever keeps member numbers outside the plan state forgets them
};

}  // namespace plan
