// The grand tally of all rebar groups in pages. A tally writes it, and the reports merge it from the tables of some groups.
#pragma once
#include <array>
#include <span>
#include <vector>

#include "common/records/tally.h"

constexpr double WithoutResidue(double sum) { return sum < 1e-9 && sum > -1e-9 ? 0 : sum; }  // of deductions that cancel
template <class Quantities>
void AddQuantities(Quantities& sums, const Quantities& more) {  // structs of doubles alone
  static_assert(alignof(Quantities) == alignof(double));
  double* const to = reinterpret_cast<double*>(&sums);
  const double* const from = reinterpret_cast<const double*>(&more);
  for (std::size_t i = 0; i < sizeof(Quantities) / sizeof(double); ++i) to[i] = WithoutResidue(to[i] + from[i]);
}

struct GrandQuantities {
  static constexpr std::array kBarKinds = {kLengths, kSpirals, kEqualWelds, kUnequalWelds, kWelds};  // in the order of the rows
  std::array<double, 8> concrete = {};
  std::array<double, 12> formwork = {};
  double bars[kBarKinds.size()][5][16] = {};  // [kind][group][column]
  double couplers[5][16] = {}, anchorPlates[5][16] = {};
};
struct StoreyRebarTotals : GrandQuantities {  // of a storey, in the table by member of a category: a block of rows
  int key = 0;                                // of its rows; 0: there is nothing
};
constexpr int StoreyKey(int storey) { return static_cast<int>(0xFFFF0000U | static_cast<unsigned>(storey)); }

// Whole pages of 37 rows with the totals that belong to them; a block stays on one page. None without a block.
std::vector<GrandTallyRow> GrandTallyPages(std::span<const StoreyRebarTotals> blocks);

constexpr int Places(double count) { return static_cast<int>(count > 2e9 ? 2e9 : count < -2e9 ? -2e9 : count); }
