#include "plan/engine/cad_sub.h"
#include "plan/engine/slab_shape.h"

namespace plan {
namespace {

template <class Row, class Test>
int FirstNumber(const MemberTable<Row>& table, Test test) {  // slot + 1, 0: none
  const auto found = std::ranges::find_if(table.Used(), [&](const Row& row) { return SectionWord(row) != 0 && test(row); });
  return found == table.Used().end() ? 0 : table.SlotOf(*found) + 1;
}

bool AxisEndIn(Box area, Segment axis) { return Holds(area, axis.a) || Holds(area, axis.b); }

}  // namespace

Alignment AlignmentOf(int code, Mm reference, Mm low, Mm high) { return {code, reference - low - (1 - code) * (high - low) / 2}; }

int Cad_Sub::HitTestMember() {
  if (state_.currentKind == MemberKind::Column) return FindColumnAtPoint();
  return state_.currentKind == MemberKind::IsolatedFooting ? FindIsolatedFootingAtPoint() : 0;
}

int Cad_Sub::FindColumnAtPoint() const {
  return FirstNumber(state_.now.columns, [&](const Column& column) {
    const bool onePoint = column.referenceX == column.topX && column.referenceY == column.topY;
    return (state_.pickMode == PickMode::Column ? onePoint : column.inclined == 1) && Holds(BoxOf(column), state_.picked.at[0]);
  });
}

int Cad_Sub::FindSlab(PickMode way) const {
  const int shape = ShapeOf(way);
  return FirstNumber(state_.now.slabs, [&](const Slab& slab) {
    return slab.level == ToUnits(state_.currentLevel) && SlabPicked(slab, state_.picked.at, shape);
  });
}

int Cad_Sub::FindIsolatedFootingAtPoint() const {
  return FirstNumber(state_.now.isolatedFootings,
                     [&](const IsolatedFooting& footing) { return Holds(BoxOf(footing), state_.picked.at[0]); });
}

void Cad_Sub::TakeNeighbourAlignment() {
  const Unit x = ToUnits(state_.picked.at[0].x), y = ToUnits(state_.picked.at[0].y);
  const auto nearest = [&](auto onLine, auto distance) {  // of two equally near columns the lower or left one
    const Column* best = nullptr;
    for (const Column& column : state_.now.columns.Used()) {
      const int d = distance(column), least = best ? distance(*best) : 0;
      if (!onLine(column) || d == 0) continue;
      if (!best || std::abs(d) < std::abs(least) || (d == -least && d < 0)) best = &column;
    }
    return best;
  };
  const Column* along = nearest([&](const Column& c) { return c.referenceX == x; }, [&](const Column& c) { return c.referenceY - y; });
  const Column* beside = nearest([&](const Column& c) { return c.referenceY == y; }, [&](const Column& c) { return c.referenceX - x; });
  PlacementState& placement = state_.placement;
  placement.across = placement.horizontal = {};
  if (along) {
    const Box box = BoxOf(*along);
    placement.across = AlignmentOf(along->alignmentX - 1, ToMm(along->referenceX), box.low.x, box.high.x);
  }
  if (beside) {
    const Box box = BoxOf(*beside);
    placement.horizontal = AlignmentOf(beside->alignmentY - 1, ToMm(beside->referenceY), box.low.y, box.high.y);
  }
}

bool Cad_Sub::ColumnInRect(Box area, int slot) const { return Overlap(BoxOf(state_.now.columns[slot]), area); }
bool Cad_Sub::IsolatedFootingInRect(Box area, int slot) const { return Overlap(BoxOf(state_.now.isolatedFootings[slot]), area); }

bool Cad_Sub::BeamInRect(Box area, int slot) const {
  const Beam& beam = state_.now.beams[slot];
  if (ToMm(beam.level) != state_.currentLevel) return false;
  const Outline body = OutlineOf(beam);
  return body.straight ? Overlap(body.box, area) : AxisEndIn(area, body.axis);
}

bool Cad_Sub::SlabInRect(Box area, int slot) const {
  const Slab& slab = state_.now.slabs[slot];
  const std::vector<Point> corners = SlabCorners(slab);
  const Box box = BoxOf(corners);
  return ShapeOf(slab) == kArc ? Holds(area, box.low) || Holds(area, box.high) : Overlap(box, area);
}

bool Cad_Sub::ContinuousFootingInRect(Box area, int slot) const {
  const ContinuousFooting& footing = state_.now.continuousFootings[slot];
  const Outline base = BaseOutline(footing);
  return Overlap((base.Exists() ? base : StemOutline(footing)).box, area);
}

bool Cad_Sub::WallInRect(Box area, int slot) const {
  const Outline body = OutlineOf(state_.now.walls[slot]);
  const bool line = area.Width() == 0 || area.Depth() == 0;
  return line && body.straight ? Overlap(body.box, area) : AxisEndIn(area, body.axis);
}

}  // namespace plan
