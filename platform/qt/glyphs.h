// The user-defined characters of the suite's texts, which no installed font has: unit signs, formula marks, keys, and the
// pieces from which the lists build the pictures of bent bars
#pragma once
#include <QPainter>

#include "platform/canvas.h"

namespace platform {

constexpr bool IsUserDefined(char16_t character) { return character >= 0xE000 && character <= 0xE757; }

// In the pen's colour; `cell` is that of a full-width character, `face` that of the letters in it. Nothing for a character without a picture.
void DrawGlyph(QPainter& painter, const QRectF& cell, char16_t character, Face face);

}  // namespace platform
