#include "planedit/dialogs/walls/wall_sketch.h"

#include "planedit/dialogs/walls/wall_dialog_layout.h"
#include "planedit/dialogs/walls/wall_rules.h"

using namespace platform;

namespace wall_dialog {

void DrawFormGround(Canvas& canvas) {
  canvas.SetBrush({Brush::Solid, kLightGrey});
  for (const Rect field : {Rect{4, 336, 250, 562}, Rect{252, 336, 404, 562}, Rect{406, 336, 820, 638}}) canvas.Fill(field);

  canvas.SetPen({Pen::Solid, 1, kGrey});  // a ticked box, before the words that tell what it means
  canvas.SetBrush({Brush::Solid, kWhite});
  canvas.Rectangle({158, 343, 172, 357});
  canvas.SetPen({Pen::Solid, 2, kBlack});
  DrawLines(canvas, {{{161, 350}, {164, 353}}, {{164, 353}, {169, 346}}});
}

void DrawSketch(Canvas& canvas, const plan::WallEditRecord& wall) {
  const WallEdges& edges = wall.edges;
  canvas.SetPen({Pen::Solid, 1, kWhite});
  canvas.SetBrush({Brush::Solid, kGrey});
  canvas.Rectangle({870, 379, 950, 419});
  canvas.SetPen({Pen::Solid, 2, kYellow});
  canvas.Line({905, edges.top ? 369 : 379}, {905, 419});
  const int lapTop = wall.choices.verticalLap == kWithLap ? 409 : 419, foot = edges.bottom ? 429 : 419;
  if (lapTop != foot) canvas.Line({910, lapTop}, {910, foot});
  canvas.Line({edges.start ? 860 : 870, 399}, {edges.end ? 960 : 950, 399});

  canvas.SetPen({Pen::Solid, 1, kWhite});
  const auto paint = [&](int kind) { canvas.SetBrush({kind != 0 ? Brush::Solid : Brush::None, {0, 160, 0}}); };
  const auto& [bottom, end, start, left, right] = wall.formwork.kind;
  paint(left);
  canvas.Polygon(std::initializer_list<Point>{{887, 484}, {887, 477}, {957, 477}, {957, 514}, {950, 514}, {950, 484}});
  const std::pair<int, Rect> faces[] = {
      {right, {880, 484, 950, 521}}, {start, {865, 484, 870, 521}}, {end, {962, 484, 967, 521}}, {bottom, {880, 526, 950, 531}}};
  for (const auto& [kind, face] : faces) {
    paint(kind);
    canvas.Rectangle(face);
  }
}

}  // namespace wall_dialog
