// The pages of a report as an estimator reads them
#pragma once
#include <cctype>
#include <cstring>
#include <map>
#include <string>
#include <vector>

#include "common/core/number.h"
#include "common/core/sjis.h"
#include "report/page.h"

class KeptPages : public report::Output {
 public:
  explicit KeptPages(report::Medium medium = report::Medium::Paper) : medium_(medium) {}
  report::Medium Shows() const override { return medium_; }
  void Begin(std::string_view name, report::Grid of) override { title = name, grid = of; }
  bool Add(const report::Page& page) override { return pages.push_back(page), true; }
  report::Outcome End() override { return report::Outcome::Done; }

  int Right() const { return grid == report::Grid::Wide ? 229 : grid == report::Grid::Third ? 203 : 205; }  // cells of a sheet

  std::string title;
  report::Grid grid = report::Grid::Main;
  std::vector<report::Page> pages;

 private:
  const report::Medium medium_;
};

// Quantities by the place where they end and what they count: "148", "148*", and with ' on the second line of diameters or kinds
using Sums = std::map<std::string, double>;

inline void AddRow(Sums& sums, const report::Page& page, int row, int firstColumn, int lastColumn = 999) {
  for (const report::Item& item : page.items) {
    if (item.kind != report::Item::Text || item.from.row != row || item.from.part != 0) continue;
    const std::string& text = item.text;
    bool triangle = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
      if (IsLeadByte(static_cast<unsigned char>(text[i]))) {
        triangle = text.compare(i++, 2, "\xF5\x49") == 0;
        continue;
      }
      if (!std::isdigit(static_cast<unsigned char>(text[i]))) continue;
      const std::size_t begin = i;
      std::string number;
      for (; i < text.size() && std::strchr("0123456789.,", text[i]); ++i)
        if (text[i] != ',') number += text[i];
      const bool minus = begin > 0 && text[begin - 1] == '-';
      const std::size_t before = begin - (triangle ? 2 : minus ? 1 : 0);
      const char mark = before > 0 && std::strchr("*/$#c", text[before - 1]) ? text[before - 1] : ' ';
      const int end = item.from.column + static_cast<int>(i);
      const double value = Real(number);
      if (end > firstColumn && end <= lastColumn)
        sums[Format("%d%c%s", end, mark, item.onBand ? "'" : "")] += triangle || minus ? -value : value;
      triangle = false;
    }
  }
}

inline void Add(Sums& sums, const Sums& more) {
  for (const auto& [place, value] : more) sums[place] += value;
}
inline double Total(const Sums& sums) {
  double total = 0;
  for (const auto& [place, value] : sums) total += value;
  return total;
}

inline std::string Difference(const Sums& expected, const Sums& found, double tolerance = 1e-6) {  // empty: none
  std::string text;
  for (const auto& [one, other, what] : {std::tuple{&expected, &found, "expected"}, {&found, &expected, "found"}}) {
    for (const auto& [place, value] : *one) {
      const auto at = other->find(place);
      const double difference = value - (at == other->end() ? 0 : at->second);
      if (difference > tolerance || difference < -tolerance) text += Format("%s at %s: %.3f, ", what, place.c_str(), value);
    }
  }
  return text;
}

struct Span {  // of a text on its row, in cells
  double from, to;
  std::string text;
};
// texts on each other, off the page or too long for a display record; empty: none
inline std::string Collisions(const report::Page& page, int right = 205) {
  std::map<std::string, std::vector<Span>> rows;
  std::string found;
  for (const report::Item& item : page.items) {
    const std::size_t first = item.text.find_first_not_of(' '), end = item.text.find_last_not_of(' ') + 1;
    if (item.kind != report::Item::Text || end == 0) continue;
    const double width = item.style == static_cast<int>(report::Font::Double)      ? 2
                         : item.style == static_cast<int>(report::Font::Condensed) ? 0.9
                                                                                   : 1;
    const Span span = {item.from.column + width * static_cast<double>(first), item.from.column + width * static_cast<double>(end),
                       item.text};
    auto& row = rows[Format("%d+%d/%d", item.from.row, item.from.part, item.from.of)];
    for (const Span& other : row)
      if (span.from < other.to - 0.01 && other.from < span.to - 0.01) found += other.text + "><" + span.text + "; ";
    if (span.to > right || item.text.size() > 249) found += item.text + "|; ";
    row.push_back(span);
  }
  return found;
}
