// The tables that a tally leaves for the reports. They lie in the files column by column; a row outside a table reads as empty.
#pragma once
#include <algorithm>
#include <array>

#include "common/core/le.h"
#include "common/records/spec.h"

enum BarKind : int {  // what a line of bars counts; on the line of a group's further diameters it is kSecondLine more
  kNoBars,
  kLengths,
  kEqualWelds,  // pressure welds of equal diameters
  kSpirals,
  kWeights,
  kSpiralWeights,
  kWelds,
  kUnequalWelds,
  kMarkedLengths = 9,
  kSecondLine
};
constexpr bool OnSecondLine(int barKind) { return barKind > kSecondLine; }
constexpr BarKind KindOf(int barKind) {  // without the line
  const int kind = OnSecondLine(barKind) ? barKind - kSecondLine : barKind;
  const bool known = kind >= kLengths && (kind <= kUnequalWelds || barKind == kMarkedLengths);
  return known ? static_cast<BarKind>(kind) : kNoBars;
}

struct IntermediateTallyTable {  // d-mk*.dat, f-mk*.dat: an index of subtotal records with the totals of each block
  static constexpr int kRows = 20000, kTotals = 1800, kPageRows = 45;
  enum Code : int { kBlank = 0, kTitle = 11, kMember = 12, kTotal = 13, kSeparator = 16, kShortRule = 17 };
  struct Row {
    int code = kBlank;
    int firstKey = 0, secondKey = 0;  // category (0 その他) and storey, in the table by storey the other way round
    int recordId = 0;                 // of a member line: volume * 10000 + page. Volume 11: detail list 99, 12: build-outs
    int record = 0;                   // subtotal record from 1; of a total line the number of its totals, 0: only its label
  };
  struct Totals {
    int concreteKind = 0;
    double concrete = 0;
    int formworkKind = 0;
    double formwork = 0;
    int barKind = 0;
    std::array<double, 8> bars = {};
  };
  Row At(int row) const;  // from 0
  void Set(int row, const Row& content);
  Totals TotalsAt(int number) const;  // from 1
  void SetTotals(int number, const Totals& content);

  I32 code[kRows], firstKey[kRows], secondKey[kRows], recordId[kRows], record[kRows];
  I32 concreteKind[kTotals];
  F64 concrete[kTotals];
  I32 formworkKind[kTotals];
  F64 formwork[kTotals];
  I32 barKind[kTotals];
  F64 bars[16][kTotals];  // 8 are used
};
static_assert(Image<IntermediateTallyTable, 680800> && offsetof(IntermediateTallyTable, concreteKind) == 400000 &&
              offsetof(IntermediateTallyTable, formwork) == 428800 && offsetof(IntermediateTallyTable, bars) == 450400);

enum GrandTallyCode : int {  // what a row of a grand tally is; smaller numbers: a category or a storey
  kOtherCategory = 101,
  kTotalRule = 150,
  kPageTotal,
  kCarriedTotal,
  kGrandTotal
};
struct GrandTallyKey {
  int key = 0;
  int Code() const { return key & 0xFFFF; }
  int Storey() const { return key >> 16 & 0xFFFF; }  // of a category in a tally kept per storey; 0xFFFF on rows of storeys
};

struct GroupGrandTallyRow : GrandTallyKey {
  int concreteHalf = 0;  // 0: kinds 1 to 4, else 5 to 8
  std::array<double, 4> concrete = {};
  int formworkHalf = 0;  // 0: kinds 1 to 6, else 7 to 12
  std::array<double, 6> formwork = {};
  int barKind = 0;
  std::array<double, 8> bars = {};
  std::array<int, 8> couplers = {}, anchorPlates = {};
};
struct GroupGrandTallyTable {  // d-gk11.dat to d-gk25.dat, f-gk11.dat, f-gk21.dat: one rebar group
  static constexpr int kRows = 2100, kPageRows = 39;
  GroupGrandTallyRow At(int row) const;
  void Set(int row, const GroupGrandTallyRow& content);

  I32 key[kRows], concreteHalf[kRows];
  F64 concrete[4][kRows];
  I32 formworkHalf[kRows];
  F64 formwork[6][kRows];
  I32 barKind[kRows];
  F64 bars[8][kRows];
  I32 couplers[8][kRows], anchorPlates[8][kRows];
};
static_assert(Image<GroupGrandTallyTable, 470400> && offsetof(GroupGrandTallyTable, formworkHalf) == 84000 &&
              offsetof(GroupGrandTallyTable, barKind) == 193200 && offsetof(GroupGrandTallyTable, couplers) == 336000);

struct GrandTallyRow : GrandTallyKey {
  std::array<double, 8> concrete = {};
  std::array<double, 12> formwork = {};
  int barKind = 0;
  std::array<std::array<double, 16>, 5> bars = {};  // [group][column]: D10 to D51, then the high-strength bars
  std::array<std::array<int, 16>, 5> couplers = {}, anchorPlates = {};
};
struct GrandTallyColumns {  // of the tables of the whole building
  static constexpr int kRows = 2100;
  I32 key[kRows];
  Gap<4 * kRows> gap8400;
  F64 concrete[8][kRows];
  Gap<4 * kRows> gap151200;
  F64 formwork[12][kRows];
  I32 barKind[kRows];
};
static_assert(Image<GrandTallyColumns, 369600> && offsetof(GrandTallyColumns, concrete) == 16800 &&
              offsetof(GrandTallyColumns, formwork) == 159600);

struct GrandTallyTable {  // d-gk1.dat, d-gk2.dat: all rebar groups
  static constexpr int kRows = GrandTallyColumns::kRows, kPageRows = 37;
  GrandTallyRow At(int row) const;
  void Set(int row, const GrandTallyRow& content);

  GrandTallyColumns columns;
  F64 bars[5][16][kRows];
  I32 couplers[5][16][kRows], anchorPlates[5][16][kRows];
};
static_assert(Image<GrandTallyTable, 3057600> && offsetof(GrandTallyTable, couplers) == 1713600 &&
              offsetof(GrandTallyTable, anchorPlates) == 2385600);

struct BuildoutGrandTallyTable {  // f-gk1.dat, f-gk2.dat: the same rows, whose bars are all of the first group
  static constexpr int kRows = GrandTallyColumns::kRows, kPageRows = 37;
  GrandTallyRow At(int row) const;
  void Set(int row, const GrandTallyRow& content);

  GrandTallyColumns columns;
  F64 bars[32][kRows];  // 16 are used
};
static_assert(Image<BuildoutGrandTallyTable, 907200>);

struct BuildoutPageMap {  // F-HED.DAT: the printed lines of the build-out list, 45 a page
  static constexpr int kSlots = 90000, kPageLines = 45;
  I32 lineCode[kSlots], record[kSlots];
};
static_assert(Image<BuildoutPageMap, 720000>);

constexpr int FirstHighStrengthColumn(int highStrengthBars) {
  return std::min(EstimationSpec::kDiameters, EstimationSpec::kTallyColumns - highStrengthBars);
}
// Value 0 to 7 of a line of bars among the 16 columns of the grand tally. The second line begins with the high-strength bars.
constexpr int GrandTallyColumn(int barKind, int value, int highStrengthBars) {
  if (!OnSecondLine(barKind)) return value;
  return value < highStrengthBars ? FirstHighStrengthColumn(highStrengthBars) + value : 8 + value - highStrengthBars;
}
