// The character grids of the reports: how many cells and lines the printable area of a sheet is divided into
#pragma once
#include <vector>

#include "platform/canvas.h"
#include "report/page.h"

namespace report {

struct CharGrid {
  int cell, line, left = 0, top = 0;  // dots; a text covers one cell for each byte
  platform::Font fonts[4] = {};       // of `Font`
  platform::Point At(Place place) const;
};

struct Sheet {  // what the estimator has set up
  int horzRes, vertRes;
  platform::Face face = platform::Face::Gothic;
};

std::vector<CharGrid> TallyGrids(Sheet sheet);  // Main, Wide, Third
CharGrid SpecificationGrid(Sheet sheet);        // Double: titles; Heading: section heads
CharGrid KeyPlanGrid(Sheet sheet);              // Double: the title
CharGrid FormulaGrid(Sheet sheet);              // Heading: the title; texts stand 1/5 line below the rules
CharGrid ScreenGrid(int size);                  // of the preview; 0 small, 1 medium, 2 large

}  // namespace report
