#include "plan/walls/line_section.h"

#include "plan/bodies/bodies.h"
#include "plan/bodies/slab_shape.h"
#include "plan/walls/wall_meeting.h"

namespace plan {
namespace {

using Item = LineSection::Item;

struct Meeting {
  int code = LineSection::Free;
  Mm entry = 0, exit = 0;
  explicit operator bool() const { return code != LineSection::Free; }
};

class Builder {
 public:
  Builder(PlanState& state, Segment line)
      : state_(state), section_(state.section), frame_(line), reach_(Widened(BoxBetween(line.a, line.b), kRounding, kRounding)) {}

  void AddColumns();
  void AddWalls(SectionScope scope);
  void AddItems(bool slabs);
  void DivideAtSteps();
  void LimitPanels();
  void JoinLevelPanels(SectionScope scope);

 private:
  static constexpr Mm kRounding = 10;  // of what lies obliquely
  bool Arc() const { return section_.shape == MemberShape::Arc; }
  bool IsFar(const Box& body) const { return !Arc() && Apart(body, reach_); }
  bool IsFar(const I32 (&axis)[4], const I32 (&outline)[4]) const;  // most are: it spares their corners
  Meeting CrossingOnLine(const MemberQuad& outline) const;
  Meeting Along(Segment axis, const MemberQuad& outline) const;  // of a beam or wall that may run with the line
  void Add(Item::Kind kind, int slot, Meeting meeting);
  void AddBeams(const StoreyTables& storey, Item::Kind kind);
  void AddSlabs(const StoreyTables& storey, Item::Kind kind);
  void AddFootings(const StoreyTables& storey);
  void LimitBottom(const Item& item, Mm height, Mm extra);
  void LimitTop(const Item& item, Mm height, Mm extra);
  template <class Act>
  void OnPanelsAt(const Item& item, Act act);

  PlanState& state_;
  LineSection& section_;
  const AxisFrame frame_;
  const Box reach_;  // of the line
};

bool Builder::IsFar(const I32 (&axis)[4], const I32 (&outline)[4]) const {
  constexpr Mm kWidest = 5000;  // beside the axis
  const bool oblique = axis[0] != axis[2] && axis[1] != axis[3];
  const auto [a, b] = LineOf(oblique ? axis : outline);
  return IsFar(Widened(BoxBetween(a, b), oblique ? kWidest : 0, oblique ? kWidest : 0));
}

Meeting Builder::CrossingOnLine(const MemberQuad& outline) const {
  const LineCrossing crossing = LineCrossesOutline(outline, section_.line);
  if (!crossing) return {};
  const int code = crossing.kind == Crossing::AcrossFace ? LineSection::WallAcross
                   : crossing.partial                    ? LineSection::WallBeyond
                                                         : LineSection::WallAlong;
  return {code, frame_.To(crossing.chord.a).x, frame_.To(crossing.chord.b).x};
}

Meeting Builder::Along(Segment axis, const MemberQuad& outline) const {
  if (!Arc()) return CrossingOnLine(outline);
  return axis == section_.line ? Meeting{LineSection::WallAlong, section_.start, section_.end} : Meeting{};
}

void Builder::AddColumns() {
  const ColumnTable& columns = state_.now.columns;
  for (int slot = columns.used - 1; slot >= 0; --slot) {
    if (IsFar(BoxOf(columns[slot])) || !state_.now.sections.Of(columns[slot])) continue;
    if (const Meeting meeting = CrossingOnLine(CornersOf(BoxOf(columns[slot])))) {
      section_.InsertBreak(LineSection::Column, slot + 1, meeting.entry, meeting.exit);
    }
  }
}

void Builder::AddWalls(SectionScope scope) {
  const WallTable& walls = state_.now.walls;
  const Wall* const fitted = scope.fitted != 0 ? &walls[scope.fitted - 1] : nullptr;
  const Mm past = fitted ? OutlineOf(*fitted).body.Depth() / 2 + 2 * kTouch : 0;
  for (const Wall& wall : walls.Used()) {
    const Segment axis = LineOf(wall.axis);
    if (&wall == fitted || Arc() || IsFar(Widened(BoxBetween(axis.a, axis.b), kMostBeside, kMostBeside)) || !IsStraight(state_.now, wall))
      continue;
    const Meeting meeting = CrossingOnLine((fitted ? WholeOutline(wall, past) : OutlineOf(wall)).quad);
    if (meeting.code != LineSection::WallAcross || meeting.exit - meeting.entry < 10) continue;
    if (!fitted || RunsThrough(state_.now, wall, *fitted))
      section_.InsertBreak(meeting.code, walls.SlotOf(wall) + 1, meeting.entry, meeting.exit);
  }
  const auto givesWay = [&](const Wall& wall) {  // the fitted one in line with it
    return IsLow(*fitted) == IsLow(wall) ? &wall < fitted : IsLow(*fitted);
  };
  for (const Wall& wall : walls.Used()) {
    if ((fitted && !givesWay(wall)) || ShapeOf(wall) != section_.shape || IsFar(wall.axis, wall.outline) || !state_.now.sections.Of(wall))
      continue;
    const Outline body = OutlineOf(wall);
    const Meeting meeting = Along(body.axis, body.quad);
    if (!meeting || meeting.code == LineSection::WallAcross) continue;
    const Mm shared = std::min(meeting.exit, section_.end) - std::max(meeting.entry, section_.start);
    const Mm length = std::min(meeting.exit - meeting.entry, section_.end - section_.start);
    if (fitted && (meeting.code == LineSection::WallAlong || !IsOnlyOverhang(shared, length))) continue;
    section_.InsertBreak(meeting.code, walls.SlotOf(wall) + 1, meeting.entry, meeting.exit);
  }
}

void Builder::Add(Item::Kind kind, int slot, Meeting meeting) {
  section_.items.push_back({kind, slot, meeting.entry, meeting.exit, meeting.code == LineSection::WallAcross});
}

void Builder::AddBeams(const StoreyTables& storey, Item::Kind kind) {
  for (int slot = storey.beams.used - 1; slot >= 0; --slot) {
    const Beam& beam = storey.beams[slot];
    if (ShapeOf(beam) != section_.shape || IsFar(beam.axis, beam.outline) || !storey.sections.Of(beam)) continue;
    const Outline body = OutlineOf(beam);
    const Meeting meeting = Along(body.axis, body.quad);
    if (!meeting) continue;
    Add(kind, slot, meeting);
    if (kind == Item::Beam) {
      section_.topLevel = std::max(section_.topLevel, ToMm(beam.level));
    } else {
      section_.floorLevel = std::min(section_.floorLevel, ToMm(beam.level) + beam.buildoutThickness[1]);
    }
  }
}

void Builder::AddSlabs(const StoreyTables& storey, Item::Kind kind) {
  for (int slot = storey.slabs.used - 1; slot >= 0; --slot) {
    const Slab& slab = storey.slabs[slot];
    const Segment first = LineOf(slab.reference), rest = LineOf(slab.outline);
    if (Arc() != (ShapeOf(slab) == MemberShape::Arc) || IsFar(BoxOf(std::array{first.a, first.b, rest.a, rest.b})) ||
        !storey.sections.Of(slab))
      continue;
    std::vector<Point> corners = PickedCorners(slab);
    Meeting meeting;
    if (Arc()) {
      if (Segment{corners[0], corners[1]} == section_.line) meeting = {LineSection::WallAlong, section_.start, section_.end};
    } else {
      if (corners.size() == 3) corners.push_back(corners[2]);
      const MemberQuad outline =
          corners.size() == 2 ? CornersOf(RectangleOf(slab.outline)) : MemberQuad{corners[0], corners[1], corners[2], corners[3]};
      meeting = CrossingOnLine(outline);
    }
    if (!meeting) continue;
    Add(kind, slot, meeting);
    const Mm level = ToMm(slab.level);
    if (kind == Item::Slab) {
      section_.topLevel = std::max(section_.topLevel, level);
    } else {
      section_.floorLevel = std::min(section_.floorLevel, level);
    }
  }
}

void Builder::AddFootings(const StoreyTables& storey) {
  if (Arc()) return;
  for (int slot = storey.continuousFootings.used - 1; slot >= 0; --slot) {
    const ContinuousFooting& footing = storey.continuousFootings[slot];
    const auto* section = storey.sections.Of(footing);
    if (!section) continue;
    const bool onlyBase = FootingSideCase(*section) == kBaseOnly;
    if (IsFar(footing.axis, onlyBase ? footing.baseOutline : footing.stemOutline)) continue;
    const Meeting meeting = CrossingOnLine((onlyBase ? BaseOutline(footing) : StemOutline(footing)).quad);
    if (!meeting || meeting.code == LineSection::WallAcross) continue;
    Add(Item::LowerFooting, slot, meeting);
    section_.floorLevel = std::min(section_.floorLevel, ToMm(footing.level));
  }
}

void Builder::AddItems(bool slabs) {
  section_.items.clear();
  section_.topLevel = section_.floorLevel = 0;
  AddBeams(state_.now, Item::Beam);
  AddBeams(state_.below, Item::LowerBeam);
  if (slabs) AddSlabs(state_.now, Item::Slab);
  if (slabs) AddSlabs(state_.below, Item::LowerSlab);
  AddFootings(state_.below);

  const int storey = state_.currentStorey;
  section_.floorLevel = -section_.floorLevel;
  section_.upperFloorLevel =
      section_.floorLevel + ToMm(storey == 0 ? state_.keyPlan.foundationDepth[0] : state_.keyPlan.height[storey - 1]);
  section_.topLevel += section_.upperFloorLevel + 100;
}

void Builder::DivideAtSteps() {
  std::vector<LineSection::Break>& breaks = section_.breaks;
  for (const Item& item : section_.items) {
    const I32* axis = nullptr;
    if (item.kind == Item::Beam) axis = state_.now.beams[item.slot].axis;
    if (item.kind == Item::LowerBeam) axis = state_.below.beams[item.slot].axis;
    if (item.kind == Item::LowerFooting) axis = state_.below.continuousFootings[item.slot].axis;
    if (axis && item.across) continue;
    for (const Mm at : {axis ? frame_.To({ToMm(axis[0]), ToMm(axis[1])}).x : item.entry,
                        axis ? frame_.To({ToMm(axis[2]), ToMm(axis[3])}).x : item.exit}) {
      const auto behind = std::ranges::find_if(breaks, [&](const LineSection::Break& each) { return each.at > at; });
      if (behind == breaks.begin() || behind == breaks.end() || behind->code != LineSection::Free) continue;
      if (at - (behind - 1)->at > kMostOverhang && behind->at - at > kMostOverhang) breaks.insert(behind, {at, LineSection::Free, 0});
    }
  }
}

void Builder::JoinLevelPanels(SectionScope scope) {
  std::vector<LineSection::Panel>& panels = section_.panels;
  for (std::size_t i = 1; i < panels.size();) {
    LineSection::Panel &first = panels[i - 1], &second = panels[i];
    const bool stepped = (scope.stepsAbove && std::abs(first.top - second.top) > kMostStep) ||
                         (scope.stepsBelow && std::abs(first.bottom - second.bottom) > kMostStep);
    if (second.end != first.end + 1 || stepped) {
      ++i;
      continue;
    }
    if (second.top < first.top) first.top = second.top, first.topExtra = second.topExtra;
    if (second.bottom > first.bottom) first.bottom = second.bottom, first.bottomExtra = second.bottomExtra;
    section_.breaks.erase(section_.breaks.begin() + static_cast<std::ptrdiff_t>(first.end));
    panels.erase(panels.begin() + static_cast<std::ptrdiff_t>(i));
    for (std::size_t behind = i; behind < panels.size(); ++behind) --panels[behind].end;
  }
}

template <class Act>
void Builder::OnPanelsAt(const Item& item, Act act) {
  for (LineSection::Panel& panel : section_.panels) {
    const Mm start = section_.StartOf(panel.end), end = section_.breaks[panel.end].at;
    const Mm shared = std::min(end, item.exit) - std::max(start, item.entry);
    if (shared > 0 && !IsOnlyOverhang(shared, end - start)) act(panel);  // else it belongs to the next bay, up to its corner
  }
}

void Builder::LimitBottom(const Item& item, Mm height, Mm extra) {
  OnPanelsAt(item, [&](LineSection::Panel& panel) {
    if (height <= panel.bottom) return;
    panel.bottom = height;
    panel.bottomExtra = extra;
  });
}

void Builder::LimitTop(const Item& item, Mm height, Mm extra) {
  OnPanelsAt(item, [&](LineSection::Panel& panel) {
    if (height >= panel.top) return;
    panel.top = height;
    panel.topExtra = extra;
  });
}

void Builder::LimitPanels() {
  const Mm floor = section_.floorLevel, ceiling = section_.upperFloorLevel;
  for (const Item& item : section_.items) {
    if (item.across && (item.kind == Item::Beam || item.kind == Item::LowerBeam)) continue;
    switch (item.kind) {
      case Item::Beam: {
        const Beam& beam = state_.now.beams[item.slot];
        LimitTop(item, ceiling + BeamLevels(beam, SizesOf(state_.now.sections, beam).depth).bottom, beam.buildoutThickness[3]);
        break;
      }
      case Item::LowerBeam: {
        const Beam& beam = state_.below.beams[item.slot];
        LimitBottom(item, floor + ToMm(beam.level) + beam.buildoutThickness[1], beam.buildoutThickness[1]);
        break;
      }
      case Item::Slab: {
        const Slab& slab = state_.now.slabs[item.slot];
        LimitTop(item, ceiling + ToMm(slab.level) - state_.now.sections.Of(slab)->thickness, 0);
        break;
      }
      case Item::LowerSlab: LimitBottom(item, floor + ToMm(state_.below.slabs[item.slot].level), 0); break;
      case Item::LowerFooting: {
        const ContinuousFooting& footing = state_.below.continuousFootings[item.slot];
        LimitBottom(item, floor + FootingLevels(ToMm(footing.level), *state_.below.sections.Of(footing)).top, 0);
        break;
      }
    }
  }
  for (LineSection::Panel& panel : section_.panels) {  // what nothing limits runs from floor to floor
    if (panel.bottom < 0) panel.bottom = floor;
    if (panel.top > section_.topLevel) panel.top = ceiling;
  }
}

}  // namespace

bool BuildLineSection(PlanState& state, Segment line, Mm arcLength, SectionScope scope) {
  constexpr Mm kShortest = 10, kLongest = 250000;
  LineSection& section = state.section;
  const bool arc = section.shape == MemberShape::Arc;
  const double length = SegmentLength(line);
  if (length < kShortest || (IsOblique(ClassifySegment(line)) && length > kLongest)) return false;
  section.line = arc ? line : OrderSegmentEnds(line);
  section.orientation = ClassifySegment(section.line);

  const AxisFrame frame(section.line);
  section.start = frame.To(section.line.a).x;
  section.end = arc ? section.start + arcLength : frame.To(section.line.b).x;
  section.offset = frame.To(section.line.a).y;
  section.breaks = {{section.start}, {section.end}};

  Builder builder(state, section.line);
  if (!arc) builder.AddColumns();
  builder.AddWalls(scope);
  builder.AddItems(scope.slabs);
  const bool steps = scope.stepsAbove || scope.stepsBelow;
  if (steps) builder.DivideAtSteps();
  section.CollectPanels();
  builder.LimitPanels();
  if (steps) builder.JoinLevelPanels(scope);
  return section.end > section.start && (scope.mayBeFull || !section.panels.empty());
}

}  // namespace plan
