#include "platform/qt/canvas.h"

#include <QApplication>
#include <QPainterPath>
#include <cmath>

#include "common/core/sjis.h"
#include "platform/charset.h"
#include "platform/qt/application.h"

namespace platform {
namespace {

QColor Of(Colour colour) { return {colour.r, colour.g, colour.b}; }

QImage BlankImage(int width, int height) {  // with as many dots as the screen has there
  const double ratio = Application().devicePixelRatio();
  QImage image(QSize(std::max(1, width), std::max(1, height)) * ratio, QImage::Format_RGB32);
  image.setDevicePixelRatio(ratio);
  image.fill(Qt::white);
  return image;
}

class ImagePicture : public Picture {
 public:
  ImagePicture(int width, int height) : image(BlankImage(width, height)) {}
  Canvas& Surface() override { return *canvas_; }
  QImage image;

 private:
  QPainter painter_{&image};
  const std::unique_ptr<Canvas> canvas_ = MakeCanvas(painter_);
};

class PainterCanvas : public Canvas {
 public:
  PainterCanvas(QPainter& painter, double dots) : painter_(painter), dots_(dots) {}

  void SetFont(const Font& font) override { font_ = font; }
  void SetPen(const Pen& pen) override {
    static const QList<qreal> dashes[] = {{}, {}, {3, 3}, {9, 6, 3, 6}, {9, 3, 3, 3, 3, 3}};
    pen_ = pen.style == Pen::None ? QPen(Qt::NoPen)
                                  : QPen(Of(pen.colour), std::max(1, pen.width), Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin);
    if (QList<qreal> pattern = dashes[pen.style]; !pattern.isEmpty()) {
      for (qreal& length : pattern) length *= dots_ / pen_.widthF();
      pen_.setCapStyle(Qt::FlatCap);
      pen_.setDashPattern(pattern);
    }
    ready_ = Ready::Nothing;
  }
  void SetBrush(const Brush& brush) override {
    brush_ = brush;
    ready_ = Ready::Nothing;
  }
  void SetTextColour(Colour colour) override {
    textColour_ = Of(colour);
    ready_ = Ready::Nothing;
  }
  void SetTextGround(std::optional<Colour> colour) override { textGround_ = colour; }
  void SetClip(std::optional<Rect> clip) override {
    if (clip) {
      painter_.setClipRect(Scaled(*clip));
    } else {
      painter_.setClipping(false);
    }
  }
  void SetScale(double x, double y) override { scaleX_ = x, scaleY_ = y; }

  void Text(Point at, std::string_view text, Corner corner) override {
    const std::u16string characters = ToUnicode(CutText(text, text.size()));
    const QPoint place = Scaled(at);
    QPointF offset;
    if (corner == Corner::TopRight) offset.setX(-WidthOf(characters, font_));
    if (corner == Corner::BottomLeft) offset.setY(-font_.height);
    Prepare(Ready::Text);
    if (font_.upward) {
      painter_.save();
      painter_.translate(place);
      painter_.rotate(-90);
      DrawOnGround(offset, characters);
      painter_.restore();
    } else {
      DrawOnGround(place + offset, characters);
    }
  }
  void Line(Point from, Point to) override {
    Prepare(Ready::Shapes);
    painter_.drawLine(Scaled(from), Scaled(to));
  }
  void Rectangle(Rect box, int rounding) override {
    QPainterPath path;
    const QRectF outline = Outline(box);
    path.addRoundedRect(outline, std::min(rounding * scaleX_, outline.width()) / 2, std::min(rounding * scaleY_, outline.height()) / 2);
    Shape(path);
  }
  void Polygon(std::span<const Point> corners) override {
    if (brush_.style != Brush::Hatch) {  // quicker than a path: a plan has thousands
      Prepare(Ready::Shapes);
      return painter_.drawPolygon(Scaled(corners));
    }
    QPainterPath path;
    path.addPolygon(Scaled(corners));
    path.closeSubpath();
    Shape(path);
  }
  void Ellipse(Rect box) override {
    QPainterPath path;
    path.addEllipse(Outline(box));
    Shape(path);
  }
  void Arc(Rect box, Point fromRay, Point toRay) override {
    const QRectF outline = Outline(box);
    if (outline.isEmpty()) return;
    const auto angle = [&](Point ray) {
      const QPointF way = Scaled(ray) - outline.center();
      return std::atan2(-way.y() / outline.height(), way.x() / outline.width()) * 180 / M_PI;
    };
    const double start = angle(fromRay);
    double sweep = angle(toRay) - start;
    if (sweep <= 0) sweep += 360;
    QPainterPath path;
    path.arcMoveTo(outline, start);
    path.arcTo(outline, start, sweep);
    Prepare(Ready::Shapes);
    painter_.strokePath(path, pen_);
  }
  void Fill(Rect box) override { Paint(QRegion(Scaled(box))); }
  void Fill(const Area& area) override {
    if (area.within.empty()) return;
    const auto region = [&](const platform::Outline& outline) { return QRegion(Scaled(outline)); };
    QRegion inside = region(area.within.front());
    for (const auto& outline : area.within) inside &= region(outline);
    for (const auto& outline : area.without) inside -= region(outline);
    Paint(inside);
  }
  void Draw(const Picture& picture, Rect to) override {
    painter_.setRenderHint(QPainter::SmoothPixmapTransform);
    painter_.drawImage(Scaled(to), static_cast<const ImagePicture&>(picture).image);
  }

 private:
  enum class Ready { Nothing, Text, Shapes };

  void Prepare(Ready what) {  // the painter has one pen for texts and for lines
    if (ready_ == what) return;
    painter_.setPen(what == Ready::Text ? QPen(textColour_) : pen_);
    painter_.setBrush(brush_.style == Brush::Solid ? QBrush(Of(brush_.colour)) : QBrush(Qt::NoBrush));
    ready_ = what;
  }
  QPoint Scaled(Point point) const { return {static_cast<int>(point.x * scaleX_), static_cast<int>(point.y * scaleY_)}; }
  QRect Scaled(Rect rect) const {
    const QPoint first = Scaled(Point{rect.left, rect.top}), last = Scaled(Point{rect.right, rect.bottom});
    return QRect(first, QSize(last.x() - first.x(), last.y() - first.y())).normalized();
  }
  QPolygon Scaled(std::span<const Point> corners) const {
    QPolygon polygon;
    polygon.reserve(static_cast<int>(corners.size()));
    for (const Point corner : corners) polygon << Scaled(corner);
    return polygon;
  }
  QRectF Outline(Rect box) const { return QRectF(Scaled(box)).adjusted(0, 0, -1, -1); }  // the pen stays inside the box

  void DrawOnGround(QPointF at, QStringView characters) {
    if (textGround_) painter_.fillRect(QRectF(at, QSizeF(WidthOf(characters, font_), font_.height)), Of(*textGround_));
    DrawCells(painter_, at, characters, font_);
  }
  void Shape(const QPainterPath& path) {
    if (brush_.style == Brush::Hatch) {
      painter_.save();
      painter_.setClipPath(path, Qt::IntersectClip);
      Hatch(path.boundingRect().toAlignedRect());
      painter_.restore();
    }
    Prepare(Ready::Shapes);
    painter_.drawPath(path);
  }
  void Paint(const QRegion& region) {
    if (brush_.style == Brush::Solid)
      for (const QRect& part : region) painter_.fillRect(part, Of(brush_.colour));
    if (brush_.style != Brush::Hatch) return;
    painter_.save();
    painter_.setClipRegion(region, Qt::IntersectClip);
    Hatch(region.boundingRect());
    painter_.restore();
  }
  void Hatch(const QRect& box) {  // lines of all areas lie on the same grid
    painter_.setPen(QPen(Of(brush_.colour), dots_ > 1 ? 2 : 1));
    const int step = std::max(1, qRound(8 * dots_));
    const int last = box.right() + box.bottom();
    for (int sum = (box.left() + box.top()) / step * step; sum <= last; sum += step)
      painter_.drawLine(sum - box.bottom(), box.bottom(), sum - box.top(), box.top());
  }

  QPainter& painter_;
  const double dots_;
  Font font_{Face::Gothic, 12, 6};
  QPen pen_{Qt::black};
  Brush brush_{Brush::None, {}};
  QColor textColour_ = Qt::black;
  std::optional<Colour> textGround_;
  double scaleX_ = 1, scaleY_ = 1;
  Ready ready_ = Ready::Nothing;
};

}  // namespace

std::unique_ptr<Canvas> MakeCanvas(QPainter& painter, double dots) { return std::make_unique<PainterCanvas>(painter, dots); }

std::unique_ptr<Picture> MakePicture(int width, int height) {
  Application();
  return std::make_unique<ImagePicture>(width, height);
}

}  // namespace platform
