// The look of the controls: plain, the same on every desktop, with all texts in the suite's cells
#pragma once
#include <QFont>
#include <QProxyStyle>

#include "platform/canvas.h"

namespace platform {

QFont FontOf(const Font& font);   // for what the toolkit draws itself: half-width characters take exactly half a full one
Font CellsOf(const QFont& font);  // and back

constexpr QColor kUnavailable(128, 128, 128);  // the text of what is disabled

class Style final : public QProxyStyle {
 public:
  Style() : QProxyStyle("fusion") {}
  void polish(QPalette& colours) override;
  int pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const override;
  void drawItemText(QPainter* painter, const QRect& at, int flags, const QPalette& colours, bool enabled, const QString& text,
                    QPalette::ColorRole role) const override;
};

}  // namespace platform
