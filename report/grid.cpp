#include "report/grid.h"

#include <algorithm>

namespace report {
namespace {

using PaperFont = platform::Font;

struct Division {  // of the printable area; margins in cells and lines
  int cells, lines, left = 0, top = 0;
};

CharGrid Divide(Sheet sheet, Division by) {
  const int cell = std::max(1, sheet.horzRes / by.cells), line = std::max(1, sheet.vertRes / by.lines);
  return {cell, line, by.left * cell, by.top * line};
}

struct TallyGrid {
  CharGrid grid;
  bool tall;  // the page is tall for its width
};

template <class TooLow>
TallyGrid DivideForTally(Sheet sheet, Division normal, Division low, Division tall, TooLow tooLow) {
  CharGrid grid = Divide(sheet, normal);
  if (tooLow(grid)) grid = Divide(sheet, low);
  const bool isTall = 4 * grid.cell < grid.line;
  return {isTall ? Divide(sheet, tall) : grid, isTall};
}

void SetTallyFonts(CharGrid& grid, platform::Face face, bool tall, int condensedBy) {
  const int w = grid.cell;
  grid.fonts[0] = {face, 2 * w, w};
  grid.fonts[1] = {face, 4 * w, 2 * w};
  grid.fonts[2] = tall ? PaperFont{face, 2 * w, w} : PaperFont{face, 12 * w / 5, w, true};
  grid.fonts[3] = {face, 2 * w, std::max(1, w - std::max(1, condensedBy))};
}

}  // namespace

platform::Point CharGrid::At(Place place) const {
  return {place.column * cell + (place.half ? cell / 2 : 0) + left, place.row * line + place.part * line / place.of + place.dots + top};
}

std::vector<CharGrid> TallyGrids(Sheet sheet) {
  const auto lowLines = [](const CharGrid& grid) { return grid.line < 4 * grid.cell / 12 + 2 * grid.cell; };
  const auto wideCells = [](const CharGrid& grid) { return 26 * grid.cell > 10 * grid.line; };
  TallyGrid main = DivideForTally(sheet, {205, 66}, {213, 62, 8, 1}, {215, 62, 10, 1}, lowLines);
  TallyGrid wide = DivideForTally(sheet, {229, 66}, {237, 60, 8, 2}, {234, 60, 5, 1}, wideCells);
  TallyGrid third = DivideForTally(sheet, {203, 66}, {211, 60, 8, 1}, {213, 60, 10, 1}, lowLines);
  SetTallyFonts(main.grid, sheet.face, wide.tall, main.grid.cell / 12);  // the wide grid decides for both
  SetTallyFonts(wide.grid, sheet.face, wide.tall, main.grid.cell / 7);
  SetTallyFonts(third.grid, sheet.face, third.tall, third.grid.cell / 12);
  return {main.grid, wide.grid, third.grid};
}

CharGrid SpecificationGrid(Sheet sheet) {
  CharGrid grid = Divide(sheet, {188, 44});
  if (grid.line < 3 * grid.cell + 6 * grid.cell / 13) grid = Divide(sheet, {196, 46, 10, 2});
  const int w = grid.cell;
  const PaperFont fonts[] = {{sheet.face, 2 * w, w}, {sheet.face, 4 * w, 2 * w}, {sheet.face, 2 * w, 3 * w / 2}, {sheet.face, 2 * w, w}};
  std::copy_n(fonts, 4, grid.fonts);
  return grid;
}

CharGrid KeyPlanGrid(Sheet sheet) {
  CharGrid grid = Divide(sheet, {188, 66});
  if (grid.line < 4 * grid.cell / 13 + 2 * grid.cell) grid = Divide(sheet, {188, 60, 10, 2});
  const int w = grid.cell;
  std::fill_n(grid.fonts, 4, PaperFont{sheet.face, 2 * w, w});
  grid.fonts[1] = {sheet.face, 4 * w, 2 * w, true};
  return grid;
}

CharGrid FormulaGrid(Sheet sheet) {
  CharGrid grid = Divide(sheet, {208, 40, 10, 1});
  const int w = grid.cell;
  std::fill_n(grid.fonts, 4, PaperFont{sheet.face, 2 * w, w});
  grid.fonts[2] = {sheet.face, 3 * w, 3 * w / 2};
  grid.fonts[3] = {sheet.face, 2 * w, std::max(1, 50 * w / 59)};  // the longest formula in the room beside the longest name
  return grid;
}

CharGrid ScreenGrid(int size) {
  static constexpr struct { int cell, line; } kSizes[] = {{5, 11}, {6, 12}, {7, 14}};
  const auto [cell, line] = kSizes[std::clamp(size, 0, 2)];
  CharGrid grid{cell, line};
  SetTallyFonts(grid, platform::Face::Gothic, true, 1);
  return grid;
}

}  // namespace report
