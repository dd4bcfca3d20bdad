#include "common/records/standard_spec.h"

#include <algorithm>
#include <iterator>

namespace {

struct Grade {
  const char* name;
  int hookFactor[3];  // 180, 135, 90 degrees: a hundredth of the bar diameter
};
constexpr Grade kGrades[] = {
    // clang-format off
    {"SD295A", {1028, 1071, 1114}},
    {"SD295B", {1185, 1071, 1114}},
    {"SD345",  {1028, 1071, 1114}},
    {"SD390",  {1342, 1307, 1271}},
    {"SR235",  {1028, 1071, 1114}},
    {"SR295",  {1028, 1071, 1114}},
    {"SD30A",  {1342, 1307, 1271}},
    {"SD30B",  {1342, 1307, 1271}},
    {"SD35",   {1342, 1307, 1271}},
    {"SD40",   {1342, 1307, 1271}},
    {"",       {0, 0, 0}},
    {"",       {0, 0, 0}},
    // clang-format on
};
constexpr int kSplices[25] = {60, 10, 70, 10, 50, 5, 100, 10, 0, 20, 10, 70, 10, 30, 10, 50, 5, 100, 10, 0, 20, 5, 45, 5, 5};

}  // namespace

void SetStandardGrades(EstimationSpec& spec) {
  for (std::size_t k = 0; k < std::size(kGrades); ++k) {
    spec.gradeName[k].set(kGrades[k].name);
    for (int bend = 0; bend < 3; ++bend) spec.gradeHookFactor[bend][k] = kGrades[k].hookFactor[bend];
  }
}

void SetStandardSplices(EstimationSpec& spec) {
  std::copy(std::begin(kSplices), std::end(kSplices), spec.splice);
  spec.columnPlates = 3;
  spec.beamPlates = 63;
}
