#include "plan/drawing/plan_drawing.h"

#include "common/core/number.h"
#include "plan/drawing/section_shape.h"
#include "plan/bodies/member_area.h"

namespace plan {
namespace {

constexpr platform::Colour kBlack, kWhite{255, 255, 255}, kOutline{64, 64, 64}, kChosenOutline{96, 32, 32}, kNavy{0, 0, 128};
constexpr platform::Colour kColours[] = {{255, 255, 0}, {255, 255, 255}, {192, 192, 192}, {255, 0, 255}, {255, 0, 255}, {255, 0, 0}};

}  // namespace

PlanDrawing::PlanDrawing(platform::Canvas& canvas, const PlanState& state, SheetMetrics metrics)
    : canvas_(canvas), state_(state), metrics_(metrics), texts_(metrics.cell) {}

PlanDrawing::PlanDrawing(platform::Canvas& canvas, const PlanState& state, SheetMetrics metrics, const PrintChoice& print,
                         Formulas formulas)
    : canvas_(canvas), state_(state), metrics_(metrics), print_(&print), formulas_(std::move(formulas)), texts_(metrics.cell) {}

void PlanDrawing::Draw() {
  if (!print_) return DrawGrid(), LabelGrid(), DrawMembers();
  canvas_.SetClip(Window());
  DrawGrid();
  DrawMembers();
  canvas_.SetClip({});
  LabelGrid();  // beside the plan
}

void PlanDrawing::DrawMembers() {
  columns_.clear();
  lineLabels_.clear();
  texts_ = Texts(metrics_.cell);
  onLabelledBeams_ = false;
  for (const Column& column : state_.now.columns.Used()) {
    if (column.section != 0) columns_.push_back(BoxOf(column));
  }
  nearColumns_ = {columns_, std::identity()};
  canvas_.SetTextGround({});
  canvas_.SetBrush({platform::Brush::None, {}});
  static constexpr MemberKind kOrder[] = {MemberKind::Column, MemberKind::ContinuousFooting, MemberKind::Beam,
                                          MemberKind::Slab,   MemberKind::IsolatedFooting,   MemberKind::Wall};
  const auto last = [&](MemberKind kind) { return Chosen(kind) && (print_->dimensions == 1 << Index(kind) || kind == MemberKind::Wall); };
  for (const bool onTop : {false, true}) {
    for (const MemberKind kind : kOrder) {
      if (last(kind) == onTop) Draw(kind);
    }
  }
  WriteLineLabels();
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

platform::Rect PlanDrawing::Window() const {
  const auto [width, height, scale, left, top, cell] = metrics_;
  const int right = static_cast<int>(width * scale) + left + 1;
  if (print_) return {left, top, right + SheetMetrics::kMoreAtRight * cell, metrics_.FootOnPaper()};
  return {left, top, right, static_cast<int>(height * scale) + top};
}

bool PlanDrawing::Named(MemberKind kind) const {
  const bool hasCodes = kind == MemberKind::Column || kind == MemberKind::Beam || kind == MemberKind::Slab;
  if (Formwork()) return state_.currentKind == kind || (Marked(kind) && !hasCodes);
  return Marked(kind) || (state_.display.names & MaskOf(kind)) != 0;
}

void PlanDrawing::SetOutlinePen(MemberKind kind, bool dummy, platform::Colour onScreen) {
  using platform::Pen;
  textColour_ = print_ ? kBlack : onScreen;
  canvas_.SetTextColour(textColour_);
  if (!print_) return canvas_.SetPen({dummy ? Pen::Dot : Pen::Solid, 1, onScreen});
  if (dummy) return canvas_.SetPen({Pen::Dot, 1, kBlack});
  const bool alone = Chosen(kind) && std::ranges::count(print_->kinds, true) == 1;
  canvas_.SetPen({Pen::Solid, print_->thickLines ? 2 : 1, alone ? kChosenOutline : kOutline});
}

void PlanDrawing::SetOpeningPen() {  // on the screen they have that of their wall
  if (print_) canvas_.SetPen({platform::Pen::Solid, 1, kOutline});
}

Look PlanDrawing::LabelLook(Direction direction) const {
  const int cell = LabelCell();
  return {{platform::Face::Gothic, 2 * cell, cell, print_ != nullptr, direction == Direction::Upward}, textColour_, {}};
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
  canvas_.SetPen({platform::Pen::Solid, 1, kNavy});
  canvas_.SetBrush({platform::Brush::Solid, kNavy});
  canvas_.Ellipse({at.x, at.y, at.x + metrics_.cell, at.y + metrics_.cell});
  canvas_.SetBrush({platform::Brush::None, {}});
}

std::string PlanDrawing::LevelText(MemberKind kind, Mm level, Mm current) const {
  return level == current || Marked(kind) ? std::string() : Format("%+d", level - current);
}

// ---- labels

// On paper the edge of the plan cuts none of a member that is seen; but formwork codes tell the sides by their places
Labels PlanDrawing::LabelsOf(Member member, Direction direction, Texts* plan) const {
  const auto [left, top, right, bottom] = Window();
  const auto [x, y] = member.middle;
  const int larger = 2 * (LabelCell() - metrics_.cell);
  std::optional<platform::Rect> room;
  if (GivesWay() && x >= left && x < right && y >= top && y < bottom) room = {left, top, right - larger, bottom - larger};
  return {plan, metrics_.cell, LabelLook(direction), member, room};
}

// Above what others on the line have there. The name of a wall, which stands beside its line, keeps clear of the slab's.
PlanDrawing::Place PlanDrawing::FreePlace(const LineLabel& line) const {
  const bool upward = line.direction == Direction::Upward, wall = line.kind == MemberKind::Wall;
  const int near = (GivesWay() ? 2 : 4) * metrics_.cell, sameBay = 8 * metrics_.cell, around = 12 * metrics_.cell;
  const auto [x, y] = line.middle;
  std::vector<platform::Rect> others;
  texts_.ForThoseIn({x - around, y - around, x + around, y + around}, [&](const Text& text) {
    if (!text.member.isLine || text.look.font.upward != upward) return;
    const int beside = std::abs(text.member.middle.x - x), above = std::abs(text.member.middle.y - y);
    if ((upward ? beside : above) <= near && (upward ? above : beside) <= sameBay) others.push_back(text.place);
  });
  Place anchor = line.middle;
  if (others.empty() && !wall) return anchor;
  const auto taken = [&] {
    Labels labels = LabelsOf({line.middle}, line.direction, nullptr);
    line.write(labels, anchor);
    return std::vector(labels.Taken().begin(), labels.Taken().end());
  };
  std::vector<platform::Rect> own = taken();
  for (int tries = 0; tries < 2; ++tries) {  // above the number of its girder, then above the name
    const Place aside = Above(own, line.direction, others);
    if (aside.x == 0 && aside.y == 0) break;
    anchor = {anchor.x + aside.x, anchor.y + aside.y};
    own = taken();
  }
  if (!wall || own.empty()) return anchor;

  const int farthest = 4 * metrics_.cell;
  platform::Rect way = own[0];  // on which it can move
  for (const platform::Rect& text : own)
    way = {std::min(way.left, text.left), std::min(way.top, text.top), std::max(way.right, text.right), std::max(way.bottom, text.bottom)};
  way = upward ? platform::Rect{way.left, way.top - farthest, way.right, way.bottom + farthest}
               : platform::Rect{way.left - farthest, way.top, way.right + farthest, way.bottom};
  others.clear();
  texts_.ForThoseIn(way, [&](const Text& text) { others.push_back(text.place); });
  for (int by = 0; by <= farthest; by += metrics_.cell) {
    for (const int along : {by, -by}) {
      const Place aside = upward ? Place{0, along} : Place{along, 0};
      if (!Overprint(own, aside, others)) return {anchor.x + aside.x, anchor.y + aside.y};
    }
  }
  return anchor;
}

void PlanDrawing::WriteLineLabels() {
  for (const LineLabel& line : lineLabels_) {
    const Place at = FreePlace(line);
    textColour_ = line.colour;
    Labels labels = LabelsOf({line.middle, Dots(line.length) / 2, true}, line.direction, &texts_);
    line.write(labels, at);
    onLabelledBeams_ |= line.kind == MemberKind::Beam && !labels.Taken().empty();
  }
  if (GivesWay()) texts_.GiveWay();
  texts_.Draw(canvas_);
}

void PlanDrawing::WriteConcrete(Labels& labels, Place at, int concreteKind) const {  // when it is not the storey's
  const KeyPlan& building = state_.keyPlan;
  if ((state_.display.names & kConcreteNames) && concreteKind != building.concrete[state_.currentStorey])
    labels.Write(at, ConcreteName(building, concreteKind));
}

std::string PlanDrawing::DetailNumber(MemberKind kind, const MemberIndexEntry& detail, bool dummy) const {
  const bool numbered = print_ ? Chosen(kind) : state_.display.detailNumbers != 0;
  return numbered && detail.page != 0 && !dummy ? Format("P%d-%d", int{detail.page}, int{detail.sequence}) : "";
}

// Its page and number in the detail list, and under them the formulas that stand there. Those of walls need no numbers.
void PlanDrawing::WriteDetail(Labels& labels, Place at, MemberKind kind, const MemberIndexEntry& detail, bool dummy, Mm length,
                              std::optional<Place> formulasAt) const {
  if (dummy) return;
  at = labels.Write(at, DetailNumber(kind, detail, dummy));
  const bool withFormulas = kind == MemberKind::Wall ? print_ && !Nameless(kind) : Chosen(kind);
  if (!withFormulas || !(print_->dimensions & 1 << Index(kind))) return;
  constexpr int kBefore = -3;  // cells: a formula is longer than a name
  const std::vector<std::string> formulas = formulas_(kind, detail.sequence);
  // Narrow signs: in those of the names, the formulas of the level and the upright beams of an ordinary bay would cross.
  // In a short bay they keep clear of the next one's.
  int narrow = 2 * metrics_.cell / 3;
  for (const std::string& formula : formulas) {
    const int fits = (Dots(length) - metrics_.cell) / std::max(static_cast<int>(formula.size()), 1);
    if (length != 0) narrow = std::clamp(fits, metrics_.cell / 2, narrow);
  }
  Place line = labels.Moved(formulasAt.value_or(at), kBefore, 1);
  const Look before = labels.look;
  labels.look.font = {platform::Face::Gothic, 2 * metrics_.cell, narrow, false, before.font.upward};
  for (const std::string& formula : formulas) line = labels.Moved(labels.Write(line, formula), 0, 1);
  labels.look = before;
}

// The formwork codes of a curved member, each on its own side. It bulges to the left of its chord.
void PlanDrawing::WriteBesideArc(Labels& labels, Place middle, Segment chord, const std::string& outer, const std::string& inner) const {
  const Segment ordered = OrderSegmentEnds(chord);
  const std::string &upper = ordered == chord ? outer : inner, &lower = ordered == chord ? inner : outer;
  const int cell = metrics_.cell, upperHalf = Width(upper) / 2, lowerHalf = Width(lower) / 2;
  const auto write = [&](int upperRight, int lowerRight) {
    labels.Write({middle.x + upperRight, middle.y - 3 * cell}, upper);
    labels.Write({middle.x + lowerRight, middle.y + cell}, lower);
  };
  if (ordered.a.y == ordered.b.y) return write(-upperHalf / 2, -lowerHalf / 2);
  if (ordered.a.x == ordered.b.x) return write(-upperHalf - 3 * cell / 2, cell);
  return ordered.a.y < ordered.b.y ? write(-upperHalf, 0) : write(0, -lowerHalf);
}

// ---- columns and isolated footings

void PlanDrawing::DrawColumn(const Column& column) {
  const ColumnSectionRecord* section = state_.now.sections.Of(column);
  if (!section) return;
  const bool dummy = column.dummy;
  const int turns = column.rotation;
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
  if (lean != Point{}) return LabelInclinedColumn(column, section->name.view(), dummy, lean);
  LabelColumn(column, section->name.view(), dummy);
}

void PlanDrawing::LabelInclinedColumn(const Column& column, std::string_view name, bool dummy, Point lean) {
  const Box foot = BoxOf(column);
  const Place middle = At(foot.Centre() + Point{lean.x / 2, lean.y / 2});
  const Place anchor{middle.x, middle.y + static_cast<int>(metrics_.cell * metrics_.scale)};
  Labels labels = BeginLabels(middle, Direction::Level);
  if (!Nameless(MemberKind::Column)) {
    labels.Write(Moved(anchor, 0, -2), name);
    WriteConcrete(labels, Moved(anchor, 0, -4), column.concreteKind.value);
  }
  if (Formwork() && !dummy && !Chosen(MemberKind::Column)) {
    for (const auto& [face, down] : {std::pair{column.face[0], -4}, {column.face[1], 0}}) {
      if (face.firstLength != 0) labels.Write(Moved(anchor, -1, down), Format("%d+%d", int{face.firstFormwork}, int{face.firstLength}));
    }
  }
  WriteDetail(labels, Moved(anchor, -1, 0), MemberKind::Column, column.detail, dummy, 0, At(foot.low + lean));  // formulas under its head
}

void PlanDrawing::LabelColumn(const Column& column, std::string_view name, bool dummy) {
  const Box foot = BoxOf(column);
  const Place low = At(foot.low), middle = At(foot.Centre()), high = At(foot.high), anchor{low.x + 2, low.y};
  Labels labels = BeginLabels(middle, Direction::Level);
  if (!Nameless(MemberKind::Column)) {
    labels.Write(Moved(anchor, 0, -2), name);
    WriteConcrete(labels, anchor, column.concreteKind.value);
  }
  if (state_.Shows(Item::ColumnHeight)) {
    labels.look.colour = print_ ? kNavy : kWhite;
    labels.Write(anchor, Format("%d", column.height != 0 ? ToMm(column.height) : column.computedHeight));
    labels.look.colour = textColour_;
  }
  WriteDetail(labels, Moved(anchor, -1, 0), MemberKind::Column, column.detail, dummy);
  if (!Formwork() || dummy || Chosen(MemberKind::Column)) return;
  canvas_.SetFont(labels.look.font);
  const auto text = [](int first, int second) { return first == second ? Format("%d", first) : Format("%d+%d", first, second); };
  const auto& [bottom, left, above, right] = column.face;
  canvas_.Text({middle.x, low.y + 1}, text(bottom.secondFormwork, bottom.firstFormwork));
  canvas_.Text({middle.x, high.y - 1}, text(above.firstFormwork, above.secondFormwork), platform::Corner::BottomLeft);
  canvas_.Text({low.x - 1, middle.y}, text(left.firstFormwork, left.secondFormwork), platform::Corner::TopRight);
  canvas_.Text({high.x + 2, middle.y}, text(right.firstFormwork, right.secondFormwork));
}

void PlanDrawing::DrawIsolatedFooting(const IsolatedFooting& footing) {
  const IsolatedFootingSectionRecord* section = state_.now.sections.Of(footing);
  if (!section) return;
  const bool dummy = footing.dummy;
  const Box box = BoxOf(footing);
  const Place low = At(box.low), high = At(box.high);
  SetOutlinePen(MemberKind::IsolatedFooting, dummy, kColours[3]);
  const std::vector<Point> outline = ShapeOutline(*section, box, footing.rotation);
  if (outline.empty()) {
    canvas_.Ellipse({low.x, high.y, high.x + 1, low.y + 1});
  } else {
    Trace(outline);
  }
  if (!Named(MemberKind::IsolatedFooting) || Nameless(MemberKind::IsolatedFooting)) return;
  const std::string name(section->name.view());
  const Place at{high.x - Width(name), high.y};
  Labels labels = BeginLabels(At(box.Centre()), Direction::Level);
  labels.Write(at, name + LevelText(MemberKind::IsolatedFooting, ToMm(footing.level), state_.currentFootingDepth));
  WriteConcrete(labels, Moved(at, 0, -2), footing.concreteKind);
  WriteDetail(labels, Moved(at, 0, 2), MemberKind::IsolatedFooting, footing.detail, dummy);
}

// ---- continuous footings

void PlanDrawing::DrawContinuousFooting(const ContinuousFooting& footing) {
  const ContinuousFootingSectionRecord* section = state_.now.sections.Of(footing);
  if (!section) return;
  const bool dummy = footing.dummy;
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
  if (!Named(MemberKind::ContinuousFooting) || Nameless(MemberKind::ContinuousFooting)) return;
  std::string name(section->name.view());
  std::string level = LevelText(MemberKind::ContinuousFooting, ToMm(footing.level), state_.currentFootingDepth);
  const bool upward = last.cls == LineClass::Vertical;
  Place at;
  if (IsOblique(last.cls)) {
    at = Moved(At({(last.axis.a.x + last.axis.b.x) / 2, (last.axis.a.y + last.axis.b.y) / 2}), -2, -2);
  } else {
    const int room = Dots(upward ? last.box.Depth() : last.box.Width());
    if (!print_ && Width(name + level) >= room) level.clear();
    if (!print_ && Width(name) > room) name.clear();
    const Place middle = At(last.box.Centre());
    const int half = Width(name + level) / 2;
    at = upward ? Place{middle.x - metrics_.cell, middle.y + half} : Place{middle.x - half, middle.y - metrics_.cell};
  }
  Labels labels = BeginLabels(At(last.box.Centre()), upward ? Direction::Upward : Direction::Level);
  labels.Write(at, name + level);
  WriteConcrete(labels, labels.Moved(at, 0, -1), footing.concreteKind);
  WriteDetail(labels, labels.Moved(at, 0, 1), MemberKind::ContinuousFooting, footing.detail, dummy);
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
  std::span<const Point> points = state_.batchLine;
  if (points.empty()) points = std::span(state_.picked.at).first(static_cast<std::size_t>(state_.picked.count));
  for (std::size_t i = 0; i < points.size(); ++i) {
    const Place foot = At(points[i]);
    if (i > 0) canvas_.Line(At(points[i - 1]), foot);
    const Place flag[]{{foot.x, foot.y - 16}, {foot.x + 12, foot.y - 11}, {foot.x, foot.y - 6}};
    canvas_.Line(foot, flag[0]);
    canvas_.Polygon(flag);
  }
}

}  // namespace plan
