// What a storey and tally group add up to, and the lines that tell it
#pragma once
#include <array>
#include <vector>

#include "common/records/results.h"
#include "common/records/spec.h"
#include "common/records/tally.h"
#include "takeoffcalc/engine/rows.h"

namespace engine {

class Subtotals {
 public:
  struct Line {
    int barGroup = 0;
    bool heading = false;          // then there is no record
    TakeoffSubtotalRecord record;  // concrete, formwork and bars side by side
  };

  void Add(const ConcretePart& part);
  void Add(const FormworkPart& part);
  bool Add(const BarPart& part, const EstimationSpec& spec);  // false: its diameter has no place in the tally
  std::vector<Line> Lines() const;

 private:
  static constexpr int kGroups = 5, kRowCodes = 2 * kSecondLine, kColumns = 8;
  struct Sum {
    bool used = false;
    double value = 0;
    void Add(double x) { used = true, value += x; }
  };
  struct BarSum {
    bool used = false;
    std::array<double, kColumns> values = {};
  };
  struct Pieces {  // of one line of diameters
    std::array<int, kColumns> joints = {}, plates = {};
  };
  std::array<Sum, 8> concrete_;
  std::array<Sum, 12> formwork_;
  std::array<std::array<BarSum, kRowCodes>, kGroups> bars_;  // [group][row code - 1]
  std::array<std::array<Pieces, 2>, kGroups> pieces_;
};

}  // namespace engine
