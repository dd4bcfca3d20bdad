#include "report/page.h"

namespace report {

void Page::Text(Place at, Font font, std::string text, bool onBand) {
  items.push_back({Item::Text, at, {}, static_cast<int>(font), onBand, std::move(text)});
}

void Page::Line(Place from, Place to, Rule rule) { items.push_back({Item::Line, from, to, static_cast<int>(rule), false, {}}); }

void Page::Box(Place topLeft, Place bottomRight, Rule rule) {
  Place topRight = topLeft, bottomLeft = bottomRight;
  topRight.column = bottomRight.column, topRight.half = bottomRight.half;
  bottomLeft.column = topLeft.column, bottomLeft.half = topLeft.half;
  Line(topLeft, topRight, rule);
  Line(topRight, bottomRight, rule);
  Line(bottomRight, bottomLeft, rule);
  Line(bottomLeft, topLeft, rule);
}

void Page::Band(Place topLeft, Place bottomRight) { items.push_back({Item::Band, topLeft, bottomRight, 0, false, {}}); }

std::string Page::Cells(int row, int column, int bytes) const {
  std::string cells(bytes, ' ');
  for (const Item& item : items) {
    if (item.kind != Item::Text || item.from.row != row) continue;
    for (int i = 0; i < static_cast<int>(item.text.size()); ++i) {
      const int cell = item.from.column + i - column;
      if (cell >= 0 && cell < bytes && item.text[i] != ' ') cells[cell] = item.text[i];
    }
  }
  return cells;
}

}  // namespace report
