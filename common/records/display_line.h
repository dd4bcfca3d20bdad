// A text or a rule of a table that is shown on the screen (DISP01.DAT to DISP15.DAT: one record after the other, page by page)
#pragma once
#include "common/core/le.h"
#include "common/core/sjis.h"

struct DisplayLineRecord {
  enum : int { Text, Line };
  I32 page, kind;
  I32 style;           // text: font 1 to 4, + 10: blue; line: 1 grey, 2 black, 3 thick
  I32 x1, y1, x2, y2;  // pixels; a text has only its top-left corner
  Sjis<250> text;
};
static_assert(Image<DisplayLineRecord, 278> && offsetof(DisplayLineRecord, text) == 28);
