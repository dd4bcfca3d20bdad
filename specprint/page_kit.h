// What the pages are made of: two halves of rows and framed tables, and the texts of rules
#pragma once
#include "common/core/number.h"
#include "common/records/spec.h"
#include "report/page.h"

namespace specprint {

report::Page TitledPage(int number);
std::string LengthText(const EstimationSpec& spec, LengthSpec length);  // 5 cells; blanks for no length
std::string BendText(int codedCount);                                   // how many bars are bent, 12 cells
std::string PassThroughText(int codedCount);                            // how many are anchored and do not run on, 26 cells
std::string FullWidth(std::string_view number);

struct Frame {  // columns and rows of the page; a rule runs just above its row
  int left, right, top, bottom;
};

class Half {
 public:
  enum Side { kLeft = 2, kRight = 100 };  // their columns
  Half(report::Page& page, const EstimationSpec& spec, Side side) : page_(page), spec_(spec), column_(side) {}
  Half Lowered() const;  // by half a row, rules too

  void Heading(int row, const char* text) const;
  void Row(int row, std::string text) const { Text(column_, row, std::move(text)); }
  template <class... Values>
  void Row(int row, const char* format, const Values&... values) const requires(sizeof...(values) > 0) {  // a LengthSpec fills a "%s"
    Row(row, Format(format, Argument(Shown(values))...));
  }
  void Text(int column, int row, std::string text) const;
  void Legend(int column, int row, std::initializer_list<const char*> lines) const;

  void Table(Frame frame, std::initializer_list<int> columns) const;  // with a rule above every row
  void Table(Frame frame, std::initializer_list<int> columns, std::initializer_list<int> rows) const;
  void Rule(Frame line) const;
  void RulesAbove(Frame rows) const;  // from its top row to its bottom row

 private:
  report::Place RulePlace(int column, int row) const;
  std::string Shown(LengthSpec length) const { return LengthText(spec_, length); }
  static std::string Shown(std::string_view text) { return std::string(text); }
  static int Shown(int number) { return number; }
  static const char* Argument(const std::string& text) { return text.c_str(); }
  static int Argument(int number) { return number; }

  report::Page& page_;
  const EstimationSpec& spec_;
  int column_;
  bool lowered_ = false;
};

}  // namespace specprint
