// The page of the detail lists, and the cells of their lines
#pragma once
#include "common/records/results.h"
#include "tallyprint/reports/rebar_group.h"
#include "tallyprint/reports/run.h"

inline constexpr int kFirstDetailRow = 9;

void PrintDetailHead(const ReportRun& run, report::Page& page, int column, std::string_view title);
void PrintDetailFoot(const ReportRun& run, report::Page& page, int lastRow);

struct MaterialPart {  // concrete or formwork of a row
  int kind, places;    // the sign is that of a deduction and is not shown
  double metres[3];    // width, height, length; of formwork width and length
  double quantity;
};

struct RowOfBars {
  std::string_view name;
  std::string shape, diameter;  // the lengths stand behind the diameter's cell
  int size;                     // 1 to 12, 21 to 28
  double metres[4], length;     // length, two anchorages or extra lengths, lap; all that is shown as their sum
  int perPlace, places;         // 0 per place: no quantities
  std::string quantity, welds, label = {};
};

class DetailLine {
 public:
  DetailLine(report::Page& page, int row) : page_(page), row_(row) {}

  void Cell(int column, std::string text);
  void Quantity(int end, std::string text);  // in the heading font
  void Rule(int column1, int column2);       // under the text
  void Band();                               // of diameters that the head shows on one

  void Title(std::string_view name, bool underlined = true);
  void Concrete(const MaterialPart& part) { Material(19, 3, kConcreteLetters, part); }
  void Formwork(const MaterialPart& part) { Material(54, 2, kFormworkLetters, part); }
  void Bars(const RebarGroup& group, const RowOfBars& part);
  void Heading(const KeyPlan& plan, int category, int firstStorey, int lastStorey);          // storeys from 1
  void Subtotals(const TakeoffSubtotalRecord& record, const TakeoffSubtotalRecord* before);  // the subtotal of the line before
  void SubtotalRules();

 private:
  void Material(int column, int sizes, std::string_view letters, const MaterialPart& part);

  report::Page& page_;
  const int row_;
};
