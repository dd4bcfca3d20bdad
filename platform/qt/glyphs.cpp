#include "platform/qt/glyphs.h"

#include <QPainterPath>
#include <map>

#include "platform/charset.h"
#include "platform/qt/canvas.h"

namespace platform {
namespace {

struct Glyph {
  int code;             // Shift-JIS
  const char* strokes;  // "x y x y ..., x y ...": lines in a cell of 16 x 16; "o x y x y": an ellipse in this box, "*" a filled one
  const char16_t* letters = u"";  // after the first one small and raised
};

// Bars of beams and slabs are seen from the side: top bars lie high and bend down, bottom bars lie low and bend up, and a
// picture of three cells shows which of left end, middle and right end they run through. Hoops are seen along the member.
// clang-format off
constexpr Glyph kGlyphs[] = {
    // units and signs
    {0xF540, "", u"m3"}, {0xF547, "", u"m"}, {0xF548, "", u"m3"}, {0xF545, "", u" 2"},
    {0xF544, "4 4 12 12, 12 4 4 12"},
    {0xF549, "8 3 14 13 2 13 8 3"},
    // formula marks: concrete, formwork, bars
    {0xF541, "o 1 1 15 15, 5 5 11 5 11 11, 5 11 11 11"},
    {0xF542, "o 1 1 15 15, 4 6 12 6 11 11 10 12, 8 4 7 9 5 12"},
    {0xF543, "o 1 1 15 15, 5 4 11 4, 4 7 12 7, 8 7 8 9 6 12"},
    // keys: up, down, left, right, Enter, plus, minus
    {0xF54A, "1 1 15 1 15 15 1 15 1 1, 8 12 8 4, 5 7 8 4 11 7"},
    {0xF54B, "1 1 15 1 15 15 1 15 1 1, 8 4 8 12, 5 9 8 12 11 9"},
    {0xF54C, "1 1 15 1 15 15 1 15 1 1, 12 8 4 8, 7 5 4 8 7 11"},
    {0xF54D, "1 1 15 1 15 15 1 15 1 1, 4 8 12 8, 9 5 12 8 9 11"},
    {0xF54E, "1 1 15 1 15 15 1 15 1 1, 12 4 12 9 4 9, 7 6 4 9 7 12"},
    {0xF597, "1 1 15 1 15 15 1 15 1 1, 8 4 8 12, 4 8 12 8"},
    {0xF598, "1 1 15 1 15 15 1 15 1 1, 4 8 12 8"},
    // top bars: straight, anchored at the left, at the right; ties and stepped ends
    {0xF550, "0 6 16 6"}, {0xF551, "3 13 3 6 16 6"}, {0xF552, "0 6 13 6 13 13"},
    {0xF553, "4 9 1 6 15 6 12 9"},
    {0xF555, "2 13 9 13 16 9"}, {0xF556, "0 9 5 6 16 6"},
    {0xF559, "0 6 11 6 16 9"}, {0xF55A, "0 9 7 13 14 13"},
    {0xF558, "1 13 5 13 12 6 16 6"}, {0xF557, "0 6 4 6 11 13 15 13"},
    // bent bars: high over the supports, low between them
    {0xF577, "0 6 2 6 6 12 10 12 14 6 16 6"}, {0xF578, "0 6 2 6 6 12 16 12"}, {0xF579, "0 12 10 12 14 6 16 6"},
    // bottom bars, likewise, and those of a foundation slab that follow the haunch
    {0xF582, "0 10 16 10"}, {0xF583, "3 3 3 10 16 10"}, {0xF584, "0 10 13 10 13 3"},
    {0xF585, "0 10 2 10 6 4 10 4 14 10 16 10"}, {0xF586, "0 10 2 10 6 4 16 4"}, {0xF587, "0 4 10 4 14 10 16 10"},
    {0xF588, "2 15 7 10 16 10"}, {0xF589, "0 10 9 10 14 15"},
    // upright bars: straight, hooked above, with a foot; single legs; over a footing
    {0xF56D, "8 1 8 15"}, {0xF560, "8 15 8 3 9 1 11 1 12 3 12 5"}, {0xF563, "6 1 6 14 13 14"},
    {0xF56E, "8 1 8 13 9 15 11 15 12 13 12 11"}, {0xF570, "3 2 8 2 8 14 13 14"},
    {0xF56F, "9 4 6 1 6 15 9 12"}, {0xF55F, "4 9 1 6 15 6 12 9"},
    {0xF55E, "1 14 1 10 5 4 11 4 15 10 15 14"}, {0xF574, "2 5 2 12 14 12 14 5"}, {0xF575, "1 11 3 14 14 3 12 1"},
    {0xF581, "2 14 14 2"}, {0xF5A4, "2 14 2 4 14 4 14 14"},
    // stairs: along the slope, up the steps
    {0xF565, "1 14 15 4"}, {0xF572, "1 15 5 15 5 11 9 11 9 7 13 7 13 3 16 3"},
    // closed hoops and open stirrups, with hooks in the corner
    {0xF566, "2 2 14 2 14 14 2 14 2 2, 2 4 6 8, 4 2 8 6"},
    {0xF55B, "6 6 2 2 2 14 14 14 14 2 10 6"},
    {0xF55C, "1 6 1 2 15 2 15 6, 4 5 4 14 12 14 12 5"},
    {0xF55D, "0 3 4 3 4 14 12 14 12 3 16 3"},
    {0xF59C, "2 2 14 2 14 14 2 14 2 2, * 6 0 10 4"},
    {0xF59D, "1 2 10 2 10 14 1 14 1 2, 6 2 15 2 15 14 6 14 6 2"},
    {0xF5A1, "2 2 14 2 14 14 2 14 2 2, 8 2 8 14"},
    {0xF5A2, "2 2 14 2 14 14 2 14 2 2, 6 2 6 14, 10 2 10 14"},
    {0xF5A3, "2 2 14 2 14 14 2 14 2 2, 5 2 5 14, 8 2 8 14, 11 2 11 14"},
    // those of columns
    {0xF56B, "2 2 14 2 14 14 2 14 2 2"},
    {0xF57C, "1 5 15 5 15 11 1 11 1 5"},
    {0xF57D, "5 1 11 1 11 15 5 15 5 1"},
    {0xF57E, "8 1 15 8 8 15 1 8 8 1"},
    {0xF580, "5 1 11 1 15 5 15 11 11 15 5 15 1 11 1 5 5 1"},
    {0xF56A, "o 1 1 15 15"},
    {0xF56C, "o 1 1 15 15, 1 8 15 8"},
    {0xF569, "2 2 14 2 14 14 2 14 2 2, 2 8 14 8"},
    {0xF568, "2 2 14 2 14 14 2 14 2 2, 2 8 14 8, 8 2 8 14"},
    {0xF567, "2 2 14 2 14 14 2 14 2 2, 8 2 14 8 8 14 2 8 8 2"},
    {0xF573, "2 2 14 2 14 14 2 14 2 2, 2 6 14 6, 2 10 14 10, 6 2 6 14, 10 2 10 14"},
    {0xF59B, "2 2 14 2 14 14 2 14 2 2, * 0 6 4 10"},
    // spirals: seen from the side, round, square
    {0xF576, "3 2 13 4 3 6 13 8 3 10 13 12 3 14"},
    {0xF57A, "o 1 1 15 15, o 4 4 12 12"},
    {0xF57B, "1 1 15 1 15 15 1 15 1 4 12 4 12 12 4 12 4 7"},
    // walls: upright and level bars of the mesh, interrupted ones, caps over a free edge, long rings, bars along an arc
    {0xF58F, "3 1 3 15, 8 1 8 15, 13 1 13 15"}, {0xF590, "0 3 16 3, 0 8 16 8, 0 13 16 13"},
    {0xF66F, "4 1 4 6, 4 10 4 15, 12 1 12 6, 12 10 12 15"},
    {0xF670, "1 5 12 5, 1 11 12 11"}, {0xF671, "4 5 15 5, 4 11 15 11"},
    {0xF592, "16 4 3 4 3 12 16 12"}, {0xF593, "0 4 16 4, 0 12 16 12"}, {0xF58A, "0 4 13 4 13 12 0 12"},
    {0xF594, "1 13 6 9 11 6 16 5"}, {0xF595, "0 5 8 4 16 5"}, {0xF596, "0 5 5 6 10 9 15 13"},
    {0xF58C, "0 4 16 4, 0 12 16 12, 4 0 4 16, 12 0 12 16"},
};
// clang-format on

char16_t UnicodeOf(int code) {
  const char bytes[] = {static_cast<char>(code >> 8), static_cast<char>(code)};
  return ToUnicode({bytes, 2}).front();
}

struct Drawing {
  QPainterPath lines, dots;
  QStringView letters;
};

Drawing Read(const Glyph& glyph) {
  Drawing drawing;
  drawing.letters = glyph.letters;
  for (const QString& stroke : QString::fromLatin1(glyph.strokes).split(u',', Qt::SkipEmptyParts)) {
    QStringList words = stroke.split(u' ', Qt::SkipEmptyParts);
    const QString kind = words.first() == u"o" || words.first() == u"*" ? words.takeFirst() : QString();
    QPolygonF points;
    for (qsizetype i = 0; i + 1 < words.size(); i += 2) points << QPointF(words[i].toDouble(), words[i + 1].toDouble());
    if (kind.isEmpty()) {
      drawing.lines.addPolygon(points);
    } else {
      (kind == u"o" ? drawing.lines : drawing.dots).addEllipse(QRectF(points[0], points[1]));
    }
  }
  return drawing;
}

}  // namespace

void DrawGlyph(QPainter& painter, const QRectF& cell, char16_t character, Face face) {
  static const std::map<char16_t, Drawing> drawings = [] {
    std::map<char16_t, Drawing> read;
    for (const Glyph& glyph : kGlyphs) read.emplace(UnicodeOf(glyph.code), Read(glyph));
    return read;
  }();
  const auto found = drawings.find(character);
  if (found == drawings.end()) return;
  const auto& [lines, dots, letters] = found->second;

  const int height = qRound(cell.height()), width = qRound(cell.width() / 2);
  if (!letters.isEmpty()) {
    const QPointF raised = cell.topLeft() + QPointF(letters.front() == u' ' ? 0 : width, 0);
    DrawCells(painter, cell.topLeft(), letters.first(1), {face, height, width});
    DrawCells(painter, raised, letters.sliced(1), {face, height * 5 / 8, width * 3 / 4});
  }
  if (lines.isEmpty()) return;
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  painter.translate(cell.topLeft());
  painter.scale(cell.width() / 16, cell.height() / 16);
  const QColor colour = painter.pen().color();
  painter.fillPath(dots, colour);
  painter.strokePath(lines, QPen(colour, std::max(0.9, 16 / cell.height()), Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
  painter.restore();
}

}  // namespace platform
