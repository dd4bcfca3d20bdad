#include "common/core/number.h"
#include "common/records/beam_words.h"
#include "plan/drawing/plan_drawing.h"

namespace plan {
namespace {

constexpr platform::Colour kAtLevel{255, 255, 255}, kAbove{0, 255, 192}, kBelow{0, 128, 223}, kCentreLine{0, 255, 255},
    kMagenta{255, 0, 255}, kBlack;

// While they are entered they are seen, whatever the display options say
bool ShowsJoints(const PlanState& state) { return state.display.jointMarks != 0 || state.inputMode == InputMode::MechanicalJoints; }
bool ShowsSplices(const PlanState& state) { return state.display.joints != 0 || state.inputMode == InputMode::WeldedSplices; }

std::string FormworkText(int side, int soffit, int width) {
  if (width != 0) return Format("%d+%d-%d", side, soffit, width);
  return soffit != 0 ? Format("%d+%d", side, soffit) : Format("%d", side);
}

}  // namespace

void PlanDrawing::DrawBeam(const Beam& beam, bool labelled) {
  const Outline body = OutlineOf(beam);
  const bool dummy = beam.dummy;
  const Mm level = ToMm(beam.level);
  const auto outlinePen = [&] {
    SetOutlinePen(MemberKind::Beam, dummy, level == state_.currentLevel ? kAtLevel : level > state_.currentLevel ? kAbove : kBelow);
  };
  Place middle;
  if (body.straight) {
    outlinePen();
    if (IsOblique(body.cls)) {
      Trace(BeamOutline(beam));
    } else {
      Trace(body.box);
    }
    middle = At(body.box.Centre());
    if (ShowsJoints(state_) && level == state_.currentLevel) DrawJoints(beam, CentreLine(body));
  } else {
    const BeamArc arc = ArcOf(beam);
    const Curve curve{{ToMm(arc.centreX), ToMm(arc.centreY)}, ToMm(arc.radius), ToMm(arc.rise), body.axis};
    const Mm width = SizesOf(state_.now.sections, beam).width, outer = OuterFaceOf(beam, width);
    canvas_.SetPen({platform::Pen::Solid, 1, kCentreLine});
    Arc(curve);
    outlinePen();
    Arc(curve, outer);
    Arc(curve, outer - width);
    middle = At(curve.Middle());
  }
  if (!labelled || !Named(MemberKind::Beam)) return;
  const Direction direction = body.straight && body.cls == LineClass::Vertical ? Direction::Upward : Direction::Level;
  lineLabels_.push_back({MemberKind::Beam, middle, static_cast<Mm>(SegmentLength(body.axis)), direction,
                         [this, &beam, body](Labels& labels, Place anchor) { LabelBeam(labels, beam, body, anchor); }, textColour_});
}

void PlanDrawing::LabelBeam(Labels& labels, const Beam& beam, const Outline& body, Place middle) const {
  const bool dummy = beam.dummy, upward = labels.Runs() == Direction::Upward;
  const Mm level = ToMm(beam.level);
  const auto* section = state_.now.sections.Of(beam);
  std::string name(section ? section->name.view() : std::string_view()), offLevel = LevelText(MemberKind::Beam, level, state_.currentLevel);
  if (!print_ && body.straight && !IsOblique(body.cls)) {  // on the screen only what fits
    const int room = Dots(upward ? body.box.Depth() : body.box.Width());
    if (Width(name + offLevel) >= room) offLevel.clear();
    if (Width(name) > room) name.clear();
  }
  const std::string text = name + offLevel;
  const int cell = metrics_.cell, above = ShowsJoints(state_) && body.straight ? 2 * cell + 3 : cell;
  Place at{middle.x - Width(IsOblique(body.cls) ? name : text) / 2, middle.y - above};
  if (upward) at = {middle.x - above, middle.y + Width(text) / 2};
  if (!body.straight) at = {middle.x + cell, middle.y - cell};
  const Place below = upward ? Place{middle.x + above, at.y} : Place{at.x, middle.y + above};
  if (!Nameless(MemberKind::Beam)) {
    if (!print_) labels.look.ground = kBlack;  // edges and walls run through it
    if ((state_.display.offLevelGround & kBeams) && level != state_.currentLevel) labels.look.ground = kMagenta;
    labels.Write(at, text);
    labels.look.ground = {};
  }
  if (Formwork() && !dummy && !Chosen(MemberKind::Beam)) {  // before the others: their places tell the sides
    const std::string side1 = FormworkText(beam.side1Formwork, beam.soffit1Formwork, beam.soffit1Width),
                      side2 = FormworkText(beam.side2Formwork, beam.soffit2Formwork, beam.soffit2Width);
    if (!body.straight) {
      WriteBesideArc(labels, middle, body.axis, side1, side2);
    } else if (upward) {
      labels.Write({at.x - 2 * cell, middle.y + Width(side1) / 2}, side1);
      labels.Write({at.x + 2 * cell, middle.y + Width(side2) / 2}, side2);
    } else {
      labels.Write({middle.x - Width(side1) / 2, middle.y - 3 * above}, side1);
      labels.Write({middle.x - Width(side2) / 2, middle.y + above}, side2);
    }
  }
  if (!Nameless(MemberKind::Beam)) WriteConcrete(labels, labels.Moved(at, 0, -1), beam.concreteKind);
  if (ShowsSplices(state_)) {
    const auto count = [](int splices) { return splices > 0 ? Format("%d", splices - 1) : std::string("*"); };
    const WeldedSplices splices = WeldedSplices::Of(beam.spliceCounts);
    labels.Write(below, count(splices.top) + "-" + count(splices.bottom));
  }
  WriteDetail(labels, below, MemberKind::Beam, beam.detail, dummy, static_cast<Mm>(SegmentLength(body.axis)));
}

void PlanDrawing::DrawJoints(const Beam& beam, Segment line) {
  const BarJoints joints = JointsOf(beam);
  const Mm length = BeamLength(beam);
  if (length == 0 || joints.places == BarJoints::kNone) return;
  Mm position = joints.from;
  platform::Colour colour{255, 0, 0};
  if (position == 0 && joints.places == BarJoints::kMiddle) position = length / 2;
  if (position == 0 && joints.places == BarJoints::kBothEnds)
    position = JointDistance::Of(state_.keyPlan.jointPosition).InBeam(SizesOf(state_.now.sections, beam).depth);
  if (joints.from == 0) colour = {255, 255, 0};
  if (position == BarJoints::kInColumn) {
    position = 0;
    colour = kMagenta;
  }
  const auto mark = [&](Point from, Point to) {
    const double part = static_cast<double>(position) / length;
    const Place at = At(from + Point{static_cast<Mm>((to.x - from.x) * part), static_cast<Mm>((to.y - from.y) * part)});
    if (print_) return Disc({at.x - metrics_.cell / 2, at.y - metrics_.cell / 2});
    canvas_.SetBrush({platform::Brush::Solid, colour});
    canvas_.Fill(platform::Rect{at.x - 2, at.y - 2, at.x + 3, at.y + 3});
    if (joints.from <= 0) {  // only an entered distance has its corners
      canvas_.SetBrush({platform::Brush::Solid, {}});
      for (const int x : {at.x - 2, at.x + 2}) {
        for (const int y : {at.y - 2, at.y + 2}) canvas_.Fill(platform::Rect{x, y, x + 1, y + 1});
      }
    }
    canvas_.SetBrush({platform::Brush::None, {}});
  };
  if (joints.places != BarJoints::kEnd) mark(line.a, line.b);
  if (joints.places == BarJoints::kBothEnds || joints.places == BarJoints::kEnd) mark(line.b, line.a);
}

}  // namespace plan
