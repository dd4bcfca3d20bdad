// Bars as an estimator writes them: "8-D22", "D10@100", "2-D10@100", "D10D13@200"
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "common/records/spec.h"

struct BarSize {
  int diameter = 0, group = 0;  // groups 5 to 9: high-strength bars
};
struct BarText {
  int count = 0;  // 0, as below: not written
  BarSize size, second;
  int pitch = 0;
};

std::string Capitals(std::string_view text);

// None: it is no such text, or a bar that the estimation specification does not know; `fault` tells which.
std::optional<BarText> ReadBars(const EstimationSpec& spec, std::string_view text, std::string& fault);
std::string WriteBars(const EstimationSpec& spec, const BarText& bars);  // empty without a diameter
