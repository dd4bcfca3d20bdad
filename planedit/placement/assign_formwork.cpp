#include "planedit/placement/assign_formwork.h"

#include <cmath>

#include "common/geometry/plan_shape.h"
#include "common/records/wall_words.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/formwork.h"

namespace plan {
namespace {

// ---- the same again

template <class Row>
const Row* Standing(const MemberTable<Row>& members, int number) {
  return number >= 1 && number <= members.used && SectionWord(members[number - 1]) != 0 ? &members[number - 1] : nullptr;
}

bool RepeatColumnFormwork(const PlanState& state, const Column* from, Column& to) {
  const Sections& sections = state.now.sections;
  const ColumnSectionRecord *source = from ? sections.Of(*from) : nullptr, *target = sections.Of(to);
  if (!source || !target || (source->shape == ColumnShape::Circle) != (target->shape == ColumnShape::Circle)) return false;
  SetFormwork(to, FormworkOf(*from));
  target->shape == ColumnShape::Circle ? FitPerimeter(state, to, source->sizeX, target->sizeX) : FitFaces(to, BoxOf(*from), BoxOf(to));
  return true;
}

bool RepeatBeamFormwork(const Sections& sections, const Beam* from, Beam& to) {
  if (!from) return false;
  BeamFormwork formwork = FormworkOf(*from);
  formwork.endFormwork = to.endFormwork;  // its end faces are its own
  formwork.endFormworkAtBoth = to.endFormworkAtBoth;
  FitSoffit(formwork, SizesOf(sections, *from).width, SizesOf(sections, to).width);
  SetFormwork(to, formwork);
  return true;
}

bool RepeatSlabFormwork(const Slab* from, Slab& to) {
  if (from) SetFormwork(to, FormworkOf(*from));
  return from != nullptr;
}

// ---- along a line

enum ColumnFace { kBottom, kLeft, kTop, kRight };  // in the plan, as the record counts them

class Leg {  // of the batch line
 public:
  explicit Leg(Segment line) : start_(line.a), way_(line.b - line.a), length_(SegmentLength(line)) {}

  Point Seen(Point plan) const {  // x: along it, y: to its left
    const double x = plan.x - start_.x, y = plan.y - start_.y;
    return {RoundHalfUp((x * way_.x + y * way_.y) / length_), RoundHalfUp((y * way_.x - x * way_.y) / length_)};
  }
  Box Seen(MemberQuad corners) const {
    for (Point& corner : corners) corner = Seen(corner);
    return BoxOf(corners);
  }
  bool Touches(Box seen) const { return seen.low.y <= kNear && seen.high.y >= -kNear && seen.high.x >= 0 && seen.low.x <= length_; }
  bool RunsAlong(const Outline& member) const {
    const Box seen = Seen(member.quad);
    const bool parallel = std::abs(Seen(member.axis.a).y - Seen(member.axis.b).y) <= 2 * kNear;
    return member.Exists() && parallel && Touches(seen) && seen.high.x > kNear && seen.low.x < length_ - kNear;
  }
  bool FacesLeftSide(const Outline& member) const {  // above a member along x, left of one along y
    const Segment axis = OrderSegmentEnds(member.axis);
    return FacesOwnLeft(Seen(member.quad)) == (Seen(axis.b).x > Seen(axis.a).x);
  }
  ColumnFace FrontOf(Box column) const {
    const Point out = FacesOwnLeft(Seen(CornersOf(column))) ? Point{-way_.y, way_.x} : Point{way_.y, -way_.x};
    return std::abs(out.y) >= std::abs(out.x) ? (out.y < 0 ? kBottom : kTop) : (out.x < 0 ? kLeft : kRight);
  }

 private:
  static constexpr Mm kNear = 5;                                           // a unit of the plan
  static bool FacesOwnLeft(Box seen) { return seen.Centre().y <= kNear; }  // the near face looks to the left of the leg
  Point start_, way_;
  double length_;
};

std::uint16_t Kind(int kind) { return static_cast<std::uint16_t>(kind); }

void FormColumns(PlanState& state, const std::vector<Leg>& legs) {
  const FormworkBatch& batch = state.formworkBatch;
  for (Column& column : state.now.columns.Used()) {
    const ColumnSectionRecord* section = state.now.sections.Of(column);
    if (!section || section->shape == ColumnShape::Circle) continue;
    std::vector<int> fronts;
    for (const Leg& leg : legs) {
      if (leg.Touches(leg.Seen(CornersOf(BoxOf(column))))) fronts.push_back(leg.FrontOf(BoxOf(column)));
    }
    const auto form = [&](int face, int kind) {
      auto& parts = column.face[face % 4];
      parts.firstFormwork = parts.secondFormwork = Kind(kind);
      parts.firstLength = parts.secondLength = 0;
      state.modified = true;
    };
    for (const int front : fronts) form(front + 1, batch.columnLeft), form(front + 3, batch.columnRight);
    for (const int front : fronts) form(front, batch.columnFront);  // at a corner both fronts win
  }
}

// Where both halves have a kind, the take-off judges their widths. Beside a half without one it counts only a width that is told.
void FormSoffit(Beam& beam, bool first, int kind, Mm width) {
  (first ? beam.soffit1Formwork : beam.soffit2Formwork) = Kind(kind);
  const int formed = (beam.soffit1Formwork != 0) + (beam.soffit2Formwork != 0);
  if (formed != 1) {
    if (formed == 0 || beam.soffit1Formwork != beam.soffit2Formwork) beam.soffit1Width = beam.soffit2Width = 0;
    return;
  }
  const bool divided = beam.soffit1Width != 0 && beam.soffit2Width != 0;
  const bool onTheGround = FamilyOf(beam) == kFoundationBeam && kind != 0 && beam.soffit1Width + beam.soffit2Width == 0;
  if (divided || onTheGround) return;  // a line along one side of a beam on the ground is not meant to give it a soffit
  beam.soffit1Width = static_cast<std::uint16_t>(width / 2);
  beam.soffit2Width = static_cast<std::uint16_t>(width - width / 2);
}

void FormBeams(PlanState& state, const Leg& leg) {
  const FormworkBatch& batch = state.formworkBatch;
  for (Beam& beam : state.now.beams.Used()) {
    const Outline body = OutlineOf(beam);
    if (beam.sectionWord == 0 || !leg.RunsAlong(body)) continue;
    const bool first = leg.FacesLeftSide(body);
    (first ? beam.side1Formwork : beam.side2Formwork) = Kind(batch.beamFront);
    FormSoffit(beam, first, batch.beamSoffit, SizesOf(state.now.sections, beam).width);
    beam.adjustFormwork = Kind(batch.adjustmentWidth != 0 ? batch.beamAdjustment : 0);
    beam.adjustWidth = static_cast<std::int16_t>(batch.adjustmentWidth);
    state.modified = true;
  }
}

void FormWalls(PlanState& state, const Leg& leg) {
  for (Wall& wall : state.now.walls.Used()) {
    const WallSectionRecord* section = state.now.sections.Of(wall);
    const Outline body = OutlineOf(wall);
    if (!section || IsBlockWall(*section) || !leg.RunsAlong(body)) continue;
    WallFormwork formwork = WallFormwork::Of(wall.formwork);
    formwork[leg.FacesLeftSide(body) ? WallFace::Left : WallFace::Right] = state.formworkBatch.wallFront;
    wall.formwork = formwork.Word();
    state.modified = true;
  }
}

}  // namespace

void ReadFormwork(PlanState& state, int member) {
  PlacementState& placement = state.placement;
  placement = {};
  placement.targetMember = member;
  if (state.currentKind == MemberKind::Column) {
    const Column& column = state.now.columns[member - 1];
    placement.section = column.section;
    placement.digit = column.rotation;
    placement.formwork.column = FormworkOf(column);
  } else if (state.currentKind == MemberKind::Beam) {
    const Beam& beam = state.now.beams[member - 1];
    placement.family = FamilyOf(beam);
    placement.section = SectionNumber::Of(beam.sectionWord).number;
    placement.formwork.beam = FormworkOf(beam);
  } else {
    placement.section = state.now.slabs[member - 1].section;
    placement.formwork.slab = FormworkOf(state.now.slabs[member - 1]);
  }
}

void StoreFormwork(PlanState& state) {
  const FormworkExchange& formwork = state.placement.formwork;
  const int slot = state.placement.targetMember - 1;
  const bool one = PicksExisting(state.pickMode);
  state.modified = true;
  if (state.currentKind == MemberKind::Column) return SetFormwork(state.now.columns[slot], formwork.column.value());
  if (state.currentKind == MemberKind::Beam)
    return one ? SetFormwork(state.now.beams[slot], formwork.beam.value()) : SetBeamFormwork(state, ShapeOf(state.pickMode));
  one ? SetFormwork(state.now.slabs[slot], formwork.slab.value()) : SetSlabFormwork(state, ShapeOf(state.pickMode));
}

bool RepeatFormwork(PlanState& state, int member) {
  StoreyTables& now = state.now;
  const auto [column, beam, slab] = state.lastFormworkMembers;
  bool done = false;
  switch (state.currentKind) {
    case MemberKind::Column: done = RepeatColumnFormwork(state, Standing(now.columns, column), now.columns[member - 1]); break;
    case MemberKind::Beam: done = RepeatBeamFormwork(now.sections, Standing(now.beams, beam), now.beams[member - 1]); break;
    case MemberKind::Slab: done = RepeatSlabFormwork(Standing(now.slabs, slab), now.slabs[member - 1]); break;
    default: break;
  }
  if (done) state.modified = true;
  return done;
}

bool ApplyFormworkBatch(PlanState& state) {
  const FormworkBatch& batch = state.formworkBatch;
  const bool before = std::exchange(state.modified, false);
  std::vector<Leg> legs;
  for (std::size_t end = 1; end < state.batchLine.size(); ++end) legs.emplace_back(Segment{state.batchLine[end - 1], state.batchLine[end]});
  if (batch.columnLeft != FormworkBatch::kUnchanged) FormColumns(state, legs);
  for (const Leg& leg : legs) {
    if (batch.beamFront != FormworkBatch::kUnchanged) FormBeams(state, leg);
    if (batch.wallFront != FormworkBatch::kUnchanged) FormWalls(state, leg);
  }
  const bool formed = state.modified;
  state.modified = formed || before;
  return formed;
}

}  // namespace plan
