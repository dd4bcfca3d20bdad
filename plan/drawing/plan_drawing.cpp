#include "plan/drawing/plan_drawing.h"

#include "common/core/number.h"
#include "plan/drawing/section_shape.h"
#include "plan/engine/member_area.h"

namespace plan {
namespace {

constexpr platform::Colour kBlack, kWhite{255, 255, 255}, kOutline{64, 64, 64}, kChosenOutline{96, 32, 32};
constexpr int kConcreteNames = 0x100;
constexpr int kNameBits[] = {1, 2, 4, 8, 0x10, 0x80};
constexpr platform::Colour kColours[] = {{255, 255, 0}, {255, 255, 255}, {192, 192, 192}, {255, 0, 255}, {255, 0, 255}, {255, 0, 0}};

}  // namespace

PlanDrawing::PlanDrawing(platform::Canvas& canvas, const PlanState& state, SheetMetrics metrics)
    : canvas_(canvas), state_(state), metrics_(metrics) {}

PlanDrawing::PlanDrawing(platform::Canvas& canvas, const PlanState& state, SheetMetrics metrics, const PrintChoice& print,
                         Formulas formulas)
    : canvas_(canvas), state_(state), metrics_(metrics), print_(&print), formulas_(std::move(formulas)) {}

void PlanDrawing::Draw() {
  DrawGrid();
  DrawMembers();
}

void PlanDrawing::DrawMembers() {
  columns_.clear();
  for (const Column& column : state_.now.columns.Used()) {
    if (column.section != 0) columns_.push_back(BoxOf(column));
  }
  canvas_.SetTextGround({});
  canvas_.SetBrush({platform::Brush::None, {}});
  static constexpr MemberKind kOrder[] = {MemberKind::Column, MemberKind::ContinuousFooting, MemberKind::Beam,
                                          MemberKind::Slab,   MemberKind::IsolatedFooting,   MemberKind::Wall};
  const auto last = [&](MemberKind kind) { return Chosen(kind) && print_->dimensions == 1 << Index(kind); };
  for (const bool onTop : {false, true}) {
    for (const MemberKind kind : kOrder) {
      if (last(kind) == onTop) Draw(kind);
    }
  }
}

void PlanDrawing::Draw(MemberKind kind) {
  const StoreyTables& storey = state_.now;
  const auto each = [](const auto& members, auto draw) {
    for (const auto& member : members.Used()) {
      if (SectionWord(member) != 0) draw(member);
    }
  };
  switch (kind) {
    case MemberKind::Column: return each(storey.columns, [&](const Column& column) { DrawColumn(column); });
    case MemberKind::IsolatedFooting:
      return each(storey.isolatedFootings, [&](const IsolatedFooting& footing) { DrawIsolatedFooting(footing); });
    case MemberKind::ContinuousFooting:
      return each(storey.continuousFootings, [&](const ContinuousFooting& footing) { DrawContinuousFooting(footing); });
    case MemberKind::Wall: return each(storey.walls, [&](const Wall& wall) { DrawWall(wall); });
    case MemberKind::Beam: return DrawByLevel(storey.beams, kBeams, [&](const Beam& beam, bool labelled) { DrawBeam(beam, labelled); });
    case MemberKind::Slab: return DrawByLevel(storey.slabs, kSlabs, [&](const Slab& slab, bool labelled) { DrawSlab(slab, labelled); });
    case MemberKind::None: return;
  }
}

PlanDrawing::Place PlanDrawing::At(Point plan) const {
  const platform::Point sheet = state_.scope.ToScreen(plan);
  return {static_cast<int>(sheet.x * metrics_.scale + metrics_.left), static_cast<int>(sheet.y * metrics_.scale + metrics_.top)};
}

int PlanDrawing::Dots(Mm length) const { return static_cast<int>(static_cast<int>(length * state_.scope.scale) * metrics_.scale); }

bool PlanDrawing::Named(MemberKind kind) const {
  if (Formwork()) return state_.currentKind == kind;
  return Chosen(kind) || (state_.display.names & kNameBits[Index(kind)]) != 0;
}

void PlanDrawing::SetOutlinePen(MemberKind kind, bool dummy, platform::Colour onScreen) {
  using platform::Pen;
  canvas_.SetTextColour(print_ ? kBlack : onScreen);
  if (!print_) return canvas_.SetPen({dummy ? Pen::Dot : Pen::Solid, 1, onScreen});
  if (dummy) return canvas_.SetPen({Pen::Dot, 1, kBlack});
  const bool alone = Chosen(kind) && std::ranges::count(print_->kinds, true) == 1;
  canvas_.SetPen({Pen::Solid, print_->thickLines ? 2 : 1, alone ? kChosenOutline : kOutline});
}

void PlanDrawing::SetLabelFont(Direction direction) {
  const int cell = print_ ? metrics_.cell + 2 : metrics_.cell;
  canvas_.SetFont({platform::Face::Gothic, 2 * cell, cell, print_ != nullptr, direction == Direction::Upward});
}

void PlanDrawing::SetPlainFont(Direction direction) {
  const int cell = metrics_.cell;
  canvas_.SetFont({platform::Face::Gothic, print_ ? 2 * cell : 13, cell, false, direction == Direction::Upward});
}

void PlanDrawing::Trace(std::span<const Point> corners) {
  std::vector<Place> dots;
  for (const Point corner : corners) dots.push_back(At(corner));
  canvas_.Polygon(dots);
}

void PlanDrawing::Arc(const Curve& curve, Mm beside) {
  const Mm radius = curve.radius + beside;
  const Place low = At(curve.centre - Point{radius, radius}), high = At(curve.centre + Point{radius, radius});
  canvas_.Arc({low.x, high.y, high.x + 1, low.y + 1}, At(curve.chord.b), At(curve.chord.a));
}

Point PlanDrawing::Curve::Middle() const {
  const Point chordMiddle{(chord.a.x + chord.b.x) / 2, (chord.a.y + chord.b.y) / 2};
  return chordMiddle + Across(AxisFrame(chord), rise);
}

void PlanDrawing::Disc(Place at) {
  constexpr platform::Colour kNavy{0, 0, 128};
  canvas_.SetPen({platform::Pen::Solid, 1, kNavy});
  canvas_.SetBrush({platform::Brush::Solid, kNavy});
  canvas_.Ellipse({at.x, at.y, at.x + metrics_.cell, at.y + metrics_.cell});
  canvas_.SetBrush({platform::Brush::None, {}});
}

std::string PlanDrawing::LevelText(MemberKind kind, Mm level, Mm current) const {
  return level == current || Chosen(kind) ? std::string() : Format("%+d", level - current);
}

void PlanDrawing::Write(MemberKind kind, const MemberIndexEntry& detail, int concreteKind, bool dummy, const Label& label) {
  const bool upward = label.direction == Direction::Upward;
  if (print_ && print_->mode == PrintChoice::DetailNumbers && !Chosen(kind)) return;
  SetLabelFont(label.direction);
  canvas_.Text(label.at, label.name);
  const bool otherConcrete = concreteKind != state_.keyPlan.concrete[state_.currentStorey] && concreteKind >= 1 && concreteKind <= 8;
  if ((state_.display.names & kConcreteNames) && otherConcrete) {
    canvas_.Text(label.concrete, state_.keyPlan.concreteName[concreteKind - 1].view());
  }
  const bool onScreen = !print_ && state_.display.detailNumbers != 0;
  if ((!Chosen(kind) && !onScreen) || dummy) return;

  if (detail.page != 0) canvas_.Text(label.number, Format("P%d-%d", int{detail.page}, int{detail.sequence}));
  if (!print_ || !(print_->dimensions & 1 << Index(kind)) || !formulas_) return;
  int line = 2;
  for (const std::string& formula : formulas_(kind, detail.sequence)) {
    canvas_.Text(upward ? Moved(label.number, line, 6) : Moved(label.number, -6, line), formula);
    line += 2;
  }
}

// ---- columns and isolated footings

void PlanDrawing::DrawColumn(const Column& column) {
  const ColumnSectionRecord* section = state_.now.sections.Of(column);
  if (!section) return;
  const bool dummy = column.dummyAndRotation / 256 != 0;
  const int turns = column.dummyAndRotation % 256;
  const Box foot = BoxOf(column);
  const Point reference{ToMm(column.referenceX), ToMm(column.referenceY)}, top{ToMm(column.topX), ToMm(column.topY)};
  const Point lean = top - reference;
  SetOutlinePen(MemberKind::Column, dummy, kColours[0]);
  for (const Point by : lean == Point{} ? std::vector<Point>{{}} : std::vector<Point>{{}, lean}) {
    const Box box{foot.low + by, foot.high + by};
    const std::vector<Point> outline = ShapeOutline(*section, box, turns);
    const Place low = At(box.low), high = At(box.high);
    if (outline.empty()) {
      canvas_.Ellipse({low.x, high.y, high.x + 1, low.y + 1});
    } else {
      Trace(outline);
    }
  }
  if (lean != Point{}) {  // joined by the two lines that touch both outlines
    const Point corners[]{foot.low, {foot.low.x, foot.high.y}, foot.high, {foot.high.x, foot.low.y}};
    const bool rising = lean.x == 0 || lean.y == 0 ? lean.x != 0 : (lean.x > 0) == (lean.y > 0);
    const int first = rising ? 1 : 0;
    for (const int corner : {first, first + 2}) canvas_.Line(At(corners[corner]), At(corners[corner] + lean));
  }
  if (!Named(MemberKind::Column)) return;

  const Place anchor = lean == Point{} ? Place{At(foot.low).x + 2, At(foot.low).y} : At(foot.Centre() + Point{lean.x / 2, lean.y / 2});
  Write(MemberKind::Column, column.detail, column.concreteKind.value, dummy,
        {std::string(section->name.view()), Moved(anchor, 0, -2), anchor, Moved(anchor, -1, 0)});
  if (state_.Shows(Item::ColumnHeight)) {
    canvas_.SetTextColour(print_ ? platform::Colour{0, 0, 128} : kWhite);
    canvas_.Text(anchor, Format("%d", column.height != 0 ? ToMm(column.height) : column.computedHeight));
  }
  if (!Formwork() || dummy) return;
  const auto text = [](int first, int second) { return first == second ? Format("%d", first) : Format("%d+%d", first, second); };
  const auto& [bottom, left, above, right] = column.face;
  const Place low = At(foot.low), middle = At(foot.Centre()), high = At(foot.high);
  canvas_.Text({middle.x, low.y + 1}, text(bottom.secondFormwork, bottom.firstFormwork));
  canvas_.Text({middle.x, high.y - 1}, text(above.firstFormwork, above.secondFormwork), platform::Corner::BottomLeft);
  canvas_.Text({low.x - 1, middle.y}, text(left.firstFormwork, left.secondFormwork), platform::Corner::TopRight);
  canvas_.Text({high.x + 2, middle.y}, text(right.firstFormwork, right.secondFormwork));
}

void PlanDrawing::DrawIsolatedFooting(const IsolatedFooting& footing) {
  const IsolatedFootingSectionRecord* section = state_.now.sections.Of(footing);
  if (!section) return;
  const bool dummy = footing.dummyAndRotation / 256 != 0;
  const Box box = BoxOf(footing);
  const Place low = At(box.low), high = At(box.high);
  SetOutlinePen(MemberKind::IsolatedFooting, dummy, kColours[3]);
  const std::vector<Point> outline = ShapeOutline(*section, box, footing.dummyAndRotation % 256);
  if (outline.empty()) {
    canvas_.Ellipse({low.x, high.y, high.x + 1, low.y + 1});
  } else {
    Trace(outline);
  }
  if (!Named(MemberKind::IsolatedFooting)) return;
  const std::string name(section->name.view());
  const Place at{high.x - Width(name), high.y};
  Write(MemberKind::IsolatedFooting, footing.detail, footing.concreteKind, dummy,
        {name + LevelText(MemberKind::IsolatedFooting, ToMm(footing.level), state_.currentFootingDepth), at, Moved(at, 0, -2),
         Moved(at, 0, 2)});
}

// ---- continuous footings

void PlanDrawing::DrawContinuousFooting(const ContinuousFooting& footing) {
  const ContinuousFootingSectionRecord* section = state_.now.sections.Of(footing);
  if (!section) return;
  const bool dummy = footing.dummyAndDigit / 256 != 0;
  const FootingSides sides = section->baseThickness == 0 ? kStemOnly : FootingSideCase(*section);
  const Outline stem = StemOutline(footing), base = BaseOutline(footing), &last = sides == kStemOnly ? stem : base;
  SetOutlinePen(MemberKind::ContinuousFooting, dummy, kColours[4]);
  if (IsOblique(stem.cls)) {
    if (sides & kStemOnly) Trace(FootingOutline(footing, kStem));
    if (sides & kBaseOnly) Trace(FootingOutline(footing, kBase));
  } else {
    if (sides & kStemOnly) Trace(stem.box);
    if (sides & kBaseOnly) Trace(base.box);
  }
  if (!Named(MemberKind::ContinuousFooting)) return;
  std::string name(section->name.view());
  std::string level = LevelText(MemberKind::ContinuousFooting, ToMm(footing.level), state_.currentFootingDepth);
  const bool upward = last.cls == LineClass::Vertical;
  Label label;
  if (IsOblique(last.cls)) {
    const Place middle = At({(last.axis.a.x + last.axis.b.x) / 2, (last.axis.a.y + last.axis.b.y) / 2});
    label = {name + level, Moved(middle, -2, -2), Moved(middle, -2, -4), Moved(middle, -2, 0)};
  } else {
    const int room = Dots(upward ? last.box.Depth() : last.box.Width());
    if (!print_ && Width(name + level) >= room) level.clear();
    if (!print_ && Width(name) > room) name.clear();
    const std::string text = name + level;
    const Place middle = At(last.box.Centre());
    const Place at =
        upward ? Place{middle.x - metrics_.cell, middle.y + Width(text) / 2} : Place{middle.x - Width(text) / 2, middle.y - metrics_.cell};
    label = {text, at, upward ? Moved(at, -2, 0) : Moved(at, 0, -2), upward ? Moved(at, 2, 0) : Moved(at, 0, 2),
             upward ? Direction::Upward : Direction::Level};
  }
  Write(MemberKind::ContinuousFooting, footing.detail, footing.concreteKind, dummy, label);
}

// ---- what the estimator points at

void PlanDrawing::Highlight(MemberKind kind, int slot) {
  platform::Outline area;
  for (const Point corner : MemberArea(state_.now, kind, slot)) area.push_back(At(corner));
  canvas_.SetBrush({platform::Brush::Hatch, kColours[Index(kind)]});
  canvas_.Fill(platform::Area{{area}, {}});
}

void PlanDrawing::DrawPickedPoints() {
  canvas_.SetPen({platform::Pen::Solid, 1, kWhite});
  canvas_.SetBrush({platform::Brush::Solid, kWhite});
  for (int i = 0; i < state_.picked.count; ++i) {
    const Place foot = At(state_.picked.at[static_cast<std::size_t>(i)]);
    if (i > 0) canvas_.Line(At(state_.picked.at[static_cast<std::size_t>(i) - 1]), foot);
    const Place flag[]{{foot.x, foot.y - 16}, {foot.x + 12, foot.y - 11}, {foot.x, foot.y - 6}};
    canvas_.Line(foot, flag[0]);
    canvas_.Polygon(flag);
  }
}

}  // namespace plan
