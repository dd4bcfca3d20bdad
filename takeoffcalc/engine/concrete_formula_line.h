// A member's line in conc_a.csv: its section and how its concrete came about
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "common/geometry/rounding.h"

namespace engine {

class ConcreteFormulaLine {
 public:
  void Clear() { *this = {}; }
  void SetSection(std::string_view name);
  void AddSizes(takeoff::Mm a, takeoff::Mm b, takeoff::Mm c);
  void AddText(std::string_view formula);
  void AddFormulaLines(const std::vector<std::string>& lines);  // of the concrete column, as they were cut
  bool Empty() const { return section_.empty(); }               // without a section there is no line
  std::string Fields() const;                                   // section and five texts

 private:
  std::string section_;
  std::vector<std::string> texts_;
};

}  // namespace engine
