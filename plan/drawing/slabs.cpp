#include "common/core/number.h"
#include "common/records/beam_words.h"
#include "common/records/slab_words.h"
#include "plan/drawing/plan_drawing.h"
#include "plan/bodies/slab_polygon.h"

namespace plan {
namespace {

constexpr platform::Colour kGrey{192, 192, 192};

std::string FormworkText(const Slab& slab) {
  std::string text = Format("%d", int{slab.bottomFormwork});
  if (slab.sideFormwork != 0 || slab.topFormwork != 0) text += Format("+%d", int{slab.sideFormwork});
  if (slab.topFormwork != 0) text += Format("+%d", int{slab.topFormwork});
  return text;
}

}  // namespace

// Its corners in columns go round them; the outline lies a little inside.
std::vector<Point> PlanDrawing::NotchedRectangle(Box slab) const {
  const Mm inside = static_cast<Mm>(2 / state_.scope.scale);
  const Box clear = Widened(slab, -inside, -inside);
  std::vector<Point> outline;
  const struct {
    Point corner, inward;
    bool alongX;  // the outline comes along x
  } corners[] = {{{slab.low.x, slab.high.y}, {1, -1}, true},
                 {slab.low, {1, 1}, false},
                 {{slab.high.x, slab.low.y}, {-1, 1}, true},
                 {slab.high, {-1, -1}, false}};
  for (const auto& [corner, inward, alongX] : corners) {
    const Point plain{inward.x > 0 ? clear.low.x : clear.high.x, inward.y > 0 ? clear.low.y : clear.high.y};
    const auto near = nearColumns_.At(corner);
    const auto column = std::ranges::find_if(near, [&](const Box& column) { return Holds(column, corner); });
    if (column == near.end()) {
      outline.push_back(plain);
      continue;
    }
    const Box body = Widened(*column, inside, inside);
    const Point notch{inward.x > 0 ? body.high.x : body.low.x, inward.y > 0 ? body.high.y : body.low.y};
    if ((notch.x - plain.x) * inward.x <= 0 || (notch.y - plain.y) * inward.y <= 0) {
      outline.push_back(plain);
      continue;
    }
    const Point x{notch.x, plain.y}, y{plain.x, notch.y};
    for (const Point p : {alongX ? x : y, notch, alongX ? y : x}) outline.push_back(p);
  }
  return outline;
}

void PlanDrawing::DrawSlab(const Slab& slab, bool labelled) {
  const bool dummy = slab.dummy, arc = ShapeOf(slab) == MemberShape::Arc;
  SetOutlinePen(MemberKind::Slab, dummy, kGrey);
  Box box = RectangleOf(slab.reference);
  Point middle = box.Centre();
  if (arc) {
    const Segment chord = LineOf(slab.reference), edge = FaceOnChord(state_.now, chord).value_or(chord);
    const StoredArc stored = ArcOf(slab);
    const Curve curve{{ToMm(stored.centreX), ToMm(stored.centreY)}, ToMm(stored.radius), ToMm(stored.rise), chord};
    Mm inward = 0;  // to the inner face of the arc beam that carries it
    for (const Beam& beam : state_.now.beams.Used()) {
      if (ShapeOf(beam) != MemberShape::Arc || beam.level != slab.level || LineOf(beam.axis) != chord || ArcOf(beam).rise != slab.arcRise)
        continue;
      const Mm width = SizesOf(state_.now.sections, beam).width;
      inward = OuterFaceOf(beam, width) - width;
      break;
    }
    canvas_.Line(At(edge.a), At(edge.b));
    Arc(curve, inward);
    middle = {(chord.a.x + curve.Middle().x + chord.b.x) / 3, (chord.a.y + curve.Middle().y + chord.b.y) / 3};
  } else {
    const std::vector<Point> outline =
        ShapeOf(slab) == MemberShape::Rectangle ? NotchedRectangle(RectangleOf(slab.outline)) : SlabPolygon(state_.now, slab);
    Trace(outline);
    if (ShapeOf(slab) != MemberShape::Rectangle) {
      box = BoxOf(outline);
      Point sum;
      for (const Point corner : outline) sum = sum + corner;
      const Mm count = static_cast<Mm>(outline.size());
      middle = {sum.x / count, sum.y / count};
    }
  }
  if (!labelled || !Named(MemberKind::Slab)) return;

  const auto* section = state_.now.sections.Of(slab);
  const std::string name(section ? section->name.view() : std::string_view()),
      offLevel = LevelText(MemberKind::Slab, ToMm(slab.level), state_.currentLevel);
  const bool fits = Dots(box.Width()) > Width(name) + 4 && Dots(box.Depth()) > 2 * metrics_.cell;
  if (!print_ && !arc && offLevel.empty() && !fits) return;
  const Place anchor = At(middle), at{anchor.x - Width(name) / 2 - 2, anchor.y - metrics_.cell};
  Labels labels = BeginLabels(anchor, Direction::Level, Dots(box.Width()) / 2);
  if (!Nameless(MemberKind::Slab)) {
    labels.Write(at, name);
    WriteConcrete(labels, Moved(at, 0, -2), slab.concreteKind);
    labels.Write(Moved(at, 0, 2), offLevel);
  }
  if (Formwork() && !dummy && !Chosen(MemberKind::Slab)) labels.Write(Moved(at, 0, -2), FormworkText(slab));
  WriteDetail(labels, Moved(at, 0, 2), MemberKind::Slab, slab.detail, dummy, box.Width());
}

}  // namespace plan
