// A rebar group as the reports tell it. Its diameters stand in two lines of eight columns; the second line begins with the
// high-strength bars.
#pragma once
#include <optional>
#include <string>

#include "common/records/tally.h"
#include "report/page.h"
#include "tallyprint/data/session.h"
#include "tallyprint/reports/figures.h"

inline constexpr int kColumns = 8, kWideColumns = 16, kWideCell = 11;

class RebarGroup {
 public:
  RebarGroup(const Session& session, int group);  // 0 to 4

  std::string mark, hoopMark;  // "D" of its bars, "U" of the high-strength ones
  int highStrengthBars;

  std::string DiameterHeading(int cellWidth) const;
  std::string BuildDiameterHeading(int cellWidth) const;  // of the second line
  std::string SubtotalHeading() const;                    // both lines, "[ D]   10/35   13/38"
  int DiameterColumnOf(int size) const;                   // 1 to 8 on the second line; 0: it is not there
  std::string DiameterOf(int size) const;                 // " D22", " U12"; blank for a size that the group does not have

  double UnitWeight(bool secondLine, int column) const;            // kg/m
  std::optional<int> LossRate(bool secondLine, int column) const;  // in 0.1 %; none: its bars are cut from stock lengths

  // The tables that show all diameters at once have sixteen columns: D10 to D51, then the high-strength bars.
  int FirstHighStrength() const { return FirstHighStrengthColumn(highStrengthBars); }
  std::string WideHeading() const;          // cells of kWideCell
  double WideUnitWeight(int column) const;  // 0: nothing stands there
  std::optional<int> WideLossRate(int column) const;
  std::string HighStrengthNote() const;  // "※ U：高強度せん断補強筋（...）"

  std::string GradeRanges(int markWidth = 0) const;  // "D16 以下・・・SD295A  / ..."; width of the mark in the middle
  void PrintGradeRanges(report::Page& page, int row, int column, int right, int markWidth = 0) const;
  std::string StockLengthNote(std::string_view before) const;  // "※ 鉄筋 D22 以上..." with "鉄筋 D"; empty: no stock lengths
  std::string ProductName(std::size_t bytes) const;            // of the high-strength bars, cut

 private:
  const EstimationSpec& spec_;
  const std::size_t group_;
  const int longBarColumn_;
};

double TonsOfLength(double metres, double kilogramsPerMetre, MinusSign minus);  // rounded to kilograms
double RequiredTons(double designTons, std::optional<int> lossRate);            // with the loss, rounded to ten kilograms
