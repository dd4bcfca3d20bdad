// Rows of bars: counting at a pitch, splitting, merging
#pragma once
#include <array>
#include <functional>
#include <vector>
#include "common/takeoff/rounding.h"

namespace takeoff {

struct BarPart {                  // the 13 bar columns by name
  int code;                       // 0  group*65536 + kind*100 + size
  int members;                    // 1  negative = deduction
  Mm length, end1, end2, lap;     // 2-5
  int perMember;                  // 6
  int nameCode, positionCode;     // 7, 8  arrangement and shape of the detail list
  int pieces, welds;              // 9, 10
  int moduleValue, unequalWelds;  // 11, 12
  double metres;
  int joints, plates;
};  // per-row counts of columns and beams
struct PitchRule {
  double allowance;
  int extra;
  bool emptyWhenPitchAboveLength;
};
int CountAtPitch(Mm length, Mm pitch, PitchRule rule);
enum class StockRule { PerBar, OnTotal, Never };
double BarMetres(const BarPart& b, StockRule rule, int stockFromSize);                         // 0: no stock lengths
std::array<int, 16> SplitBarCategories(int endA, int centre, int endB, int openA, int openB);  // [1..15]
void MergeTrailingBarRows(std::vector<BarPart>& rows, std::size_t from, const std::function<bool(const BarPart&, const BarPart&)>& equal);

}  // namespace takeoff
