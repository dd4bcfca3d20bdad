#include "common/core/number.h"
#include "plan/drawing/plan_drawing.h"

namespace plan {
namespace {

constexpr platform::Colour kRed{255, 0, 0}, kBlack;

}  // namespace

void PlanDrawing::DrawWall(const Wall& wall) {
  const auto* section = state_.now.sections.Of(wall);
  if (!section) return;
  const Outline body = OutlineOf(wall);
  const bool dummy = wall.dummy;
  SetOutlinePen(MemberKind::Wall, dummy, kRed);
  Point middle = body.box.Centre();
  if (body.straight) {
    if (IsOblique(body.cls)) {
      Trace(WallOutline(wall));
    } else {
      Trace(body.box);
    }
    DrawOpenings(wall, body);
  } else {
    const StoredArc arc = ArcOf(wall);
    const Curve curve{{ToMm(arc.centreX), ToMm(arc.centreY)}, ToMm(arc.radius), ToMm(arc.rise), body.axis};
    const Mm half = section->thickness / 2;
    Arc(curve, half);
    Arc(curve, half - section->thickness);
    middle = curve.Middle();
  }
  if (state_.display.slits == 1 && WallSlits::Of(wall.slit).Any()) DrawSlits(wall, CentreLine(body), middle);
  if (!Named(MemberKind::Wall) && !(Formwork() && state_.display.wallFormwork == 1)) return;

  const Direction direction = body.straight && body.cls == LineClass::Vertical ? Direction::Upward : Direction::Level;
  lineLabels_.push_back({MemberKind::Wall, At(middle), static_cast<Mm>(SegmentLength(body.axis)), direction,
                         [this, &wall, body](Labels& labels, Place anchor) { LabelWall(labels, wall, body, anchor); }, textColour_});
}

void PlanDrawing::LabelWall(Labels& labels, const Wall& wall, const Outline& body, Place middle) const {
  const std::string_view name = state_.now.sections.Of(wall)->name.view();
  const bool dummy = wall.dummy;
  const bool onGrid = body.straight && !IsOblique(body.cls), upward = onGrid && body.cls == LineClass::Vertical;
  const auto centred = [&](std::string_view text, int lines) {  // on the wall's middle, or so many lines beside it
    const Place at = labels.Moved(middle, 0, lines);
    return upward ? Place{at.x, at.y + Width(text) / 2} : Place{at.x - Width(text) / 2, at.y};
  };
  // Where the beams are numbered too, name and number share a line: a second one would reach the number of the slab.
  // So do those of a wall above another one, or the edge of the plan would push them back onto that one's.
  constexpr int kHalfANumber = 3;  // cells
  const Place own = At(body.box.Centre());
  const bool onOthers = onLabelledBeams_ || (onGrid && (upward ? own.x != middle.x : own.y != middle.y));
  const bool oneLine = Chosen(MemberKind::Wall) && onOthers;
  const Place at = onGrid          ? labels.Moved(centred(name, -1), oneLine ? -kHalfANumber : 0, 0)
                   : body.straight ? Moved(middle, 2, -1)
                                   : Moved(middle, 1, 1);
  if (!Nameless(MemberKind::Wall)) {
    if (!print_) labels.look.ground = kBlack;  // it stands on the edge of its girder
    const std::string number = oneLine ? DetailNumber(MemberKind::Wall, wall.detail, dummy) : "";
    labels.Write(at, number.empty() ? std::string(name) : std::string(name) + ' ' + number);
    labels.look.ground = {};
  }
  if (Formwork() && state_.display.wallFormwork == 1 && !dummy) {  // before the others: their places tell the sides
    const WallFormwork formwork = FormworkOf(wall, *state_.now.sections.Of(wall));
    const std::string left = Format("%d", formwork[WallFace::Left]), right = Format("%d", formwork[WallFace::Right]);
    if (body.straight) {
      labels.Write(centred(left, onGrid ? -2 : -1), left);
      labels.Write(centred(right, 0), right);
    } else {
      WriteBesideArc(labels, middle, body.axis, left, right);
    }
  }
  WriteConcrete(labels, labels.Moved(at, 0, 1), wall.concreteKind.value);
  Place number = oneLine ? labels.Moved(at, static_cast<int>(name.size()) + 1, 0) : labels.Moved(at, 0, 1);
  if (onGrid && !onOthers) number = upward ? Moved(at, 3, 0) : Moved(at, 0, 3);  // across the wall
  MemberIndexEntry detail = wall.detail;
  if (oneLine) detail.page = 0;  // written
  WriteDetail(labels, number, MemberKind::Wall, detail, dummy, static_cast<Mm>(SegmentLength(body.axis)));
}

void PlanDrawing::DrawOpenings(const Wall& wall, const Outline& body) {
  const AxisFrame frame(body.axis);
  const MemberQuad& quad = body.quad;
  const Mm length = static_cast<Mm>(SegmentLength(CentreLine(body)));
  const bool upward = body.cls == LineClass::Vertical;
  SetOpeningPen();
  for (int n = 0; n < kWallOpenings; ++n) {
    const WallOpening stored = OpeningAt(wall, n);
    if (stored.width == 0) continue;
    const int fitting = stored.fitting;
    const Mm from = std::clamp(stored.NearEdge(), 0, length), to = std::clamp(stored.NearEdge() + stored.width, 0, length);
    const Point start = Along(frame, from), end = Along(frame, to);
    const MemberQuad opening{quad[0] + start, quad[1] + start, quad[1] + end, quad[0] + end};
    Trace(opening);
    const bool named = fitting != 0 && std::abs(fitting) <= std::ssize(state_.fittings.name) && (state_.display.names & kFittings);
    if (!named || Formwork() || Numbered()) continue;
    const std::string name(state_.fittings.name[std::abs(fitting) - 1].view());
    const Place middle = At(BoxOf(opening).Centre());
    BeginLabels(middle, upward ? Direction::Upward : Direction::Level)
        .Write(upward ? Place{middle.x + metrics_.cell, middle.y + Width(name) / 2}
                      : Place{middle.x - Width(name) / 2, middle.y + metrics_.cell},
               name);
  }
}

void PlanDrawing::DrawSlits(const Wall& wall, Segment line, Point middle) {
  if (state_.currentKind != MemberKind::Wall || state_.display.buildoutMode != 0) return;
  const WallSlits slits = WallSlits::Of(wall.slit);
  const auto mark = [&](Point at) {
    const Place place = At(at);
    Disc({place.x - metrics_.cell / 2, place.y - metrics_.cell / 2});
  };
  if (slits.start) mark(line.a);
  if (slits.end) mark(line.b);
  if (slits.bottom) mark(middle);
}

}  // namespace plan
