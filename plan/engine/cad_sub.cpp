#include "plan/engine/cad_sub.h"

#include <ranges>

#include "plan/bodies/member_area.h"
#include "plan/bodies/search.h"
#include "plan/bodies/sorts.h"
#include "plan/walls/line_section.h"
#include "plan/walls/proposals.h"
#include "plan/walls/wall_edit.h"
#include "plan/walls/wall_pieces.h"

namespace plan {
namespace {

constexpr int kLineSupports = kColumns | kFootings | kBeams;  // where beams and continuous footings end and are divided

using SlabOutlines = std::vector<std::array<Mm, 4>>;  // sorted

SlabOutlines OutlinesOf(const SlabTable& slabs) {
  SlabOutlines outlines;
  for (const Slab& slab : slabs.Used()) {
    const Box body = RectangleOf(slab.outline);
    outlines.push_back({body.low.x, body.low.y, body.high.x, body.high.y});
  }
  std::ranges::sort(outlines);
  return outlines;
}

Box BoxAround(const Box& a, const Box& b) { return BoxOf(std::array{a.low, a.high, b.low, b.high}); }

Box AreaOf(const StoreyTables& storey, MemberKind kind, const std::vector<int>& numbers) {
  std::vector<Point> covered;
  for (const int number : numbers) {
    const std::vector<Point> area = MemberArea(storey, kind, number - 1);
    covered.insert(covered.end(), area.begin(), area.end());
  }
  return BoxOf(covered);
}

}  // namespace

// ---- what is asked

Placed Cad_Sub::PlaceLineMember(LinePlacementRequest request) {
  if (request.shape != MemberShape::Arc) request.line = OrderSegmentEnds(request.line);
  site_.state.modified = true;
  return Refitted(BoxBetween(request.line.a, request.line.b), [&] { return plan::PlaceLineMember(site_, request); });
}

Placed Cad_Sub::PlaceSlabs(const SlabPlacementRequest& request) {
  const std::optional<Slab> whole = SlabOf(request, site_.state.placement);
  if (!whole) return Placed::Nothing;
  return Refitted(GroundOf(*whole), kSlabs, [&] { return plan::PlaceSlabs(site_, *whole); });
}

void Cad_Sub::DeleteMember(MemberKind kind, int slot) {
  Refitted(AreaOf(site_.storey, kind, {slot + 1}), MaskOf(kind), [&] { site_.Delete(kind, slot); });
}

void Cad_Sub::DeleteMembers(MemberKind kind, const std::vector<int>& numbers) {
  if (numbers.empty()) return;
  Refitted(AreaOf(site_.storey, kind, numbers), MaskOf(kind), [&] { Delete(kind, numbers); });
}

void Cad_Sub::Delete(MemberKind kind, const std::vector<int>& numbers) {
  for (const int number : std::views::reverse(numbers)) site_.Delete(kind, number - 1);
  if (kind == MemberKind::Beam) SortBeams(site_.storey);
  if (kind == MemberKind::ContinuousFooting) SortContinuousFootings(site_.storey);
}

void Cad_Sub::DeleteOnLine(MemberKind kind, Segment line, MemberShape shape, Mm level) {
  Refitted(BoxBetween(line.a, line.b), [&] { plan::DeleteOnLine(site_, kind, line, shape, level); });
}

void Cad_Sub::DeleteSlabs(std::span<const Point, 4> points, MemberShape shape, Mm level) {
  std::vector<int> numbers = SlabsByPoints(site_.state, points, shape, level);
  for (int& number : numbers) ++number;
  std::ranges::reverse(numbers);
  DeleteMembers(MemberKind::Slab, numbers);
}

void Cad_Sub::Clear(int kinds, std::optional<Box> area) {
  std::vector<std::pair<MemberKind, std::vector<int>>> chosen;  // before they are loosened: then they reach further
  for (const MemberKind kind : kMemberKinds) {
    if (kinds & MaskOf(kind)) chosen.emplace_back(kind, area ? MembersInRect(site_.state, kind, *area) : std::vector<int>());
  }
  Refitted(area ? GroundIn(site_.state, kinds, *area) : takeoff::kEverywhere, kinds, [&] {
    for (const auto& [kind, numbers] : chosen) area ? Delete(kind, numbers) : site_.Clear(kind);
  });
}

// ---- walls

bool Cad_Sub::BuildLineSection(Segment line, int direction, Mm arcLength) {
  site_.state.section.direction = direction;
  return plan::BuildLineSection(site_.state, line, arcLength);
}

bool Cad_Sub::EvaluateLineSection(Segment line, int direction, Mm arcLength) {
  site_.state.section.direction = direction;
  return plan::BuildLineSection(site_.state, line, arcLength, {0, true, true});
}

bool Cad_Sub::PreparePanelWall(std::size_t panel, WallEditRecord& record) { return plan::PreparePanelWall(site_, panel, record); }

void Cad_Sub::StorePanelWalls(int wall, const WallEditRecord& record) {
  const Segment line = site_.state.section.line;
  Refitted(BoxBetween(line.a, line.b), kWalls, [&] { plan::StorePanelWalls(site_, wall, record, before_.walls); });
}

void Cad_Sub::EndsFollow(const Wall& wall) { before_.walls.FreeEnds(wall); }
void Cad_Sub::EndsFollow(const Wall& wall, bool startClosed, bool endClosed) { before_.walls.TakeEnds(wall, startClosed, endClosed); }

void Cad_Sub::DivideWalls(Segment line) {
  plan::DivideWalls(site_.storey, line, before_.walls);
  const Box area = BoxBetween(line.a, line.b);
  inParts_ = inParts_ ? BoxAround(*inParts_, area) : area;
}

void Cad_Sub::JoinWalls() {
  const std::optional<Box> area = std::exchange(inParts_, {});
  if (!area) return;
  const bool modified = site_.state.modified, changed = std::exchange(changedInParts_, false);
  Refitted(*area, kWalls, [&] {
    if (changed) SetAsOne(site_.storey, site_.state.section.line);
  });
  site_.state.modified = modified;  // or all is as it was
}

// ---- the fit

void Cad_Sub::BeginChange(const Box& area, int kinds) {
  const Box before = area_;
  const int kindsBefore = std::exchange(kinds_, kinds_ | kinds);
  area_ = changes_ == 0 ? area : BoxAround(before, area);
  const bool loosened = changes_++ > 0 && area_ == before && kinds_ == kindsBefore;
  if (!loosened) Loosen(area, kinds);
}

void Cad_Sub::EndChange() {
  if (--changes_ == 0) Fit(area_, std::exchange(kinds_, 0), std::exchange(before_, {}));
}

void Cad_Sub::Loosen(const Box& area, int kinds) {
  if (kinds != kWalls && before_.columns.empty()) before_.columns = BuiltOutColumns(site_.storey);
  if (kinds & ~kSlabs) NoteBays(site_.state, area, before_.bays);
  if (kinds & kLineSupports) LoosenLines(site_, area, before_.lines);
  LoosenWalls(site_, area, before_.walls);
}

// Each kind after those that carry or bound it. A fit changes nothing that is fitted already, and lets each member in its slot; a divided
// one gets further slots.
void Cad_Sub::Fit(const Box& area, int kinds, const Before& before) {
  if (inParts_ && kinds == kWalls) {  // slabs wait for all of them
    changedInParts_ = true;
    before_.bays = before.bays;
    return FitWalls(area, before.walls);
  }
  SlabOutlines outlines = OutlinesOf(site_.storey.slabs);
  const auto underChangedSlabs = [&] {  // a bay reaches further than what has changed in it
    SlabOutlines now = OutlinesOf(site_.storey.slabs), changed;
    std::ranges::set_symmetric_difference(outlines, now, std::back_inserter(changed));
    outlines.swap(now);
    Box reach = area;
    for (const auto& [x, y, right, top] : changed) reach = BoxAround(reach, {{x, y}, {right, top}});
    return std::pair(reach, !changed.empty());
  };
  if (kinds & kLineSupports) {
    FitLines(site_, area, before.lines);
    FitWalls(area, before.walls);  // a wall that was under a beam carries slabs now
  }
  DivideBays(site_, before.bays);
  FitSlabs(site_, area);
  FitWalls(underChangedSlabs().first, before.walls);
  for (int round = 0; round < 3; ++round) {  // walls end under slabs, but slabs end at walls, too, and only now these have their sizes
    FitSlabs(site_, area);
    const auto [reach, changed] = underChangedSlabs();
    if (!changed) break;
    FitWalls(reach);  // no longer under a slab that ends at them now
  }
  if (kinds != kWalls) AnchorBuildouts(site_.storey, before.columns);
}

void Cad_Sub::FitWalls(const Box& changed, const WallsBefore& before) {
  if (inParts_) inParts_ = BoxAround(*inParts_, changed);
  plan::FitWalls(site_, changed, before, inParts_.has_value());
}

void Cad_Sub::LoosenStorey(int kinds) {
  Loosen(takeoff::kEverywhere, kEveryKind);
  std::erase_if(before_.lines, [&](const DividedLine& line) { return (MaskOf(line.kind) & kinds) == 0; });
  if ((kinds & kSlabs) == 0) before_.bays = {};
  if ((kinds & kWalls) == 0) before_.walls = {};
  if ((kinds & kColumns) == 0) before_.columns = {};
}

void Cad_Sub::RecalculateStorey(const std::function<void()>& change) {
  PlanState& state = site_.state;
  const int kinds = state.operationKinds == kWalls ? kWalls : kEveryKind;
  Refitted(takeoff::kEverywhere, kinds, [&] {
    if (change) change();
    if (kinds == kWalls) return;
    FollowFrames(state);
    FitColumns(state);
    FitIsolatedFootings(state.now);
    SortContinuousFootings(state.now);
    SortBeams(state.now);
  });
  site_.BlankLinesOfFreeSlots();
  state.modified = true;
  ForgetMemberNumbers();
}

}  // namespace plan
