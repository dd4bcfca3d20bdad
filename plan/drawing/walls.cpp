#include "common/core/number.h"
#include "plan/drawing/plan_drawing.h"

namespace plan {
namespace {

constexpr platform::Colour kRed{255, 0, 0};

}  // namespace

void PlanDrawing::DrawWall(const Wall& wall) {
  const auto* section = state_.now.sections.Of(wall);
  if (!section) return;
  const Outline body = OutlineOf(wall);
  const bool dummy = wall.shapeAndDummy % 256 != 0, upward = body.straight && body.cls == LineClass::Vertical;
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
    const WallArc arc = ArcOf(wall);
    const Curve curve{{ToMm(arc.centreX), ToMm(arc.centreY)}, ToMm(arc.radius), ToMm(arc.rise), body.axis};
    const Mm half = section->thickness / 2;
    Arc(curve, half);
    Arc(curve, half - section->thickness);
    middle = curve.Middle();
  }
  if (state_.display.slits == 1 && WallSlits::Of(wall.slit).Any()) DrawSlits(wall, CentreLine(body), middle);
  if (!Named(MemberKind::Wall) && state_.display.wallFormwork != 1) return;

  const std::string name(section->name.view());
  const Place anchor = At(middle);
  const int half = Width(name) / 2;
  SetOutlinePen(MemberKind::Wall, dummy, kRed);
  Label label;
  if (upward) {
    const Place at{anchor.x - 2 * metrics_.cell, anchor.y + half};
    label = {name, at, Moved(at, 2, 0), Moved(at, 3, 0), Direction::Upward};
  } else if (body.straight && !IsOblique(body.cls)) {
    const Place at{anchor.x - half, anchor.y - 2 * metrics_.cell};
    label = {name, at, Moved(at, 0, 2), Moved(at, 0, 3)};
  } else {
    const Place at = body.straight ? Moved(anchor, 2, -1) : Moved(anchor, 1, 1);
    label = {name, at, Moved(at, 0, 2), Moved(at, 0, 2)};
  }
  Write(MemberKind::Wall, wall.detail, wall.concreteKind.value, dummy, label);

  if (!Formwork() || state_.display.wallFormwork != 1 || dummy) return;
  const WallFormwork formwork = WallFormwork::Of(wall.formwork);
  const std::string left = Format("%d", formwork.left), right = Format("%d", formwork.right);
  if (upward) {
    canvas_.Text({anchor.x - 4 * metrics_.cell, anchor.y + Width(left) / 2}, left);
    canvas_.Text({anchor.x, anchor.y + Width(right) / 2}, right);
  } else {
    canvas_.Text({anchor.x - Width(left) / 2, anchor.y - 4 * metrics_.cell}, left);
    canvas_.Text({anchor.x - Width(right) / 2, anchor.y}, right);
  }
}

void PlanDrawing::DrawOpenings(const Wall& wall, const Outline& body) {
  const AxisFrame frame(body.axis);
  const MemberQuad& quad = body.quad;
  const Mm length = static_cast<Mm>(SegmentLength(CentreLine(body)));
  const bool upward = body.cls == LineClass::Vertical;
  constexpr int kFittingNames = 0x40;
  for (int n = 0; n < kWallOpenings; ++n) {
    const WallOpening stored = OpeningAt(wall, n);
    if (stored.width == 0) continue;
    const int fitting = stored.fitting;
    const Mm from = std::clamp(stored.NearEdge(), 0, length), to = std::clamp(stored.NearEdge() + stored.width, 0, length);
    const Point start = Along(frame, from), end = Along(frame, to);
    const MemberQuad opening{quad[0] + start, quad[1] + start, quad[1] + end, quad[0] + end};
    Trace(opening);
    const bool named = fitting != 0 && std::abs(fitting) <= 300 && (state_.display.names & kFittingNames);
    if (!named || Formwork() || (print_ && print_->mode == PrintChoice::DetailNumbers)) continue;
    const std::string name(state_.fittings.name[std::abs(fitting) - 1].view());
    const Place middle = At(BoxOf(opening).Centre());
    SetLabelFont(upward ? Direction::Upward : Direction::Level);
    canvas_.Text(
        upward ? Place{middle.x + metrics_.cell, middle.y + Width(name) / 2} : Place{middle.x - Width(name) / 2, middle.y + metrics_.cell},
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
