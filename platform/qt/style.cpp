#include "platform/qt/style.h"

#include <QPainter>

#include "platform/qt/canvas.h"

namespace platform {

QFont FontOf(const Font& font) {
  QFont made(FamilyOf(font.face));
  made.setPixelSize(2 * font.width);
  made.setHintingPreference(QFont::PreferNoHinting);
  return made;
}

Font CellsOf(const QFont& font) {
  Face face = Face::Proportional;
  for (const Face each : {Face::Gothic, Face::Mincho})
    if (font.family() == FamilyOf(each)) face = each;
  return {face, font.pixelSize(), font.pixelSize() / 2, font.bold()};
}

void Style::polish(QPalette& colours) {
  QProxyStyle::polish(colours);
  for (const auto role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
    colours.setColor(QPalette::Disabled, role, kUnavailable);
}

int Style::pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const {
  return metric == PM_TabBarTabHSpace ? 8 : QProxyStyle::pixelMetric(metric, option, widget);  // captions fill their tabs
}

void Style::drawItemText(QPainter* painter, const QRect& at, int flags, const QPalette& colours, bool enabled, const QString& text,
                         QPalette::ColorRole role) const {
  if (flags & Qt::TextWordWrap) return QProxyStyle::drawItemText(painter, at, flags, colours, enabled, text, role);
  const Font cells = CellsOf(painter->font());
  QString shown = text;
  qsizetype letter = -1;  // the one that Alt presses
  if (flags & (Qt::TextShowMnemonic | Qt::TextHideMnemonic)) {
    letter = shown.indexOf(u'&');
    if (letter >= 0) shown.remove(letter, 1);
  }
  const QStringList lines = shown.split('\n');
  double width = 0;
  for (const QString& line : lines) width = std::max(width, WidthOf(line, cells));
  const QSize size(static_cast<int>(width), static_cast<int>(lines.size()) * cells.height);
  const QRect place = alignedRect(Qt::LeftToRight, Qt::Alignment(flags & (Qt::AlignHorizontal_Mask | Qt::AlignVertical_Mask)), size, at);

  const QPen pen = painter->pen();
  if (role != QPalette::NoRole) painter->setPen(colours.color(enabled ? colours.currentColorGroup() : QPalette::Disabled, role));
  for (qsizetype i = 0; i < lines.size(); ++i)
    DrawCells(*painter, QPointF(place.left(), place.top() + static_cast<int>(i) * cells.height), lines[i], cells);
  if (letter >= 0 && flags & Qt::TextShowMnemonic) {
    const int from = place.left() + static_cast<int>(WidthOf(QStringView(shown).left(letter), cells));
    painter->drawLine(from, place.bottom(), from + static_cast<int>(WidthOf(QStringView(shown).mid(letter, 1), cells)) - 1, place.bottom());
  }
  painter->setPen(pen);
}

}  // namespace platform
