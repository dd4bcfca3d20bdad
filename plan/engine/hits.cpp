// All members of a kind that a pick has hit
#include "plan/engine/cad_sub.h"

namespace plan {
namespace {

Hit PieceOf(const Beam& beam, int number, Segment line) {
  const Outline outline = OutlineOf(beam);
  if (!outline.straight) return {number};
  const AxisFrame frame(outline.axis);
  const Mm a = frame.To(line.a).x, b = frame.To(line.b).x;
  const Mm from = std::max(std::min(a, b), outline.body.low.x), to = std::min(std::max(a, b), outline.body.high.x);
  const bool atStart = from - outline.body.low.x <= kPlanUnit, atEnd = outline.body.high.x - to <= kPlanUnit;
  if (atStart && atEnd) return {number};
  return {number, atStart || atEnd ? to - from : from - to, atStart};
}

}  // namespace

std::vector<Hit> Cad_Sub::FindHits() {
  if (state_.pickMode == PickMode::Region) return {};
  const MemberKind kind = state_.currentKind;
  const Segment line = state_.picked.FirstTwo();
  const int shape = ShapeOf(state_.pickMode);
  const Mm level = kind == MemberKind::ContinuousFooting ? state_.currentFootingDepth : state_.currentLevel;
  std::vector<Hit> hits;
  if (kind == MemberKind::Column || kind == MemberKind::IsolatedFooting) {
    if (const int member = HitTestMember()) hits.push_back({member});
    return hits;
  }
  for (const int slot : kind == MemberKind::Slab ? SlabsByPoints(state_.picked.at, shape, level) : MembersOnLine(kind, line, shape, level))
    hits.insert(hits.begin(), kind == MemberKind::Beam ? PieceOf(state_.now.beams[slot], slot + 1, line) : Hit{slot + 1});
  return hits;
}

std::vector<int> Cad_Sub::MembersInRect(MemberKind kind, Box area) const {
  std::vector<int> numbers;
  const auto collect = [&](const auto& members, bool (Cad_Sub::*within)(Box, int) const) {
    for (int slot = 0; slot < members.used; ++slot) {
      if (SectionWord(members[slot]) != 0 && (this->*within)(area, slot)) numbers.push_back(slot + 1);
    }
  };
  const StoreyTables& storey = state_.now;
  if (kind == MemberKind::Column) collect(storey.columns, &Cad_Sub::ColumnInRect);
  if (kind == MemberKind::Beam) collect(storey.beams, &Cad_Sub::BeamInRect);
  if (kind == MemberKind::Wall) collect(storey.walls, &Cad_Sub::WallInRect);
  if (kind == MemberKind::Slab) {
    collect(storey.slabs, &Cad_Sub::SlabInRect);
    std::erase_if(numbers, [&](int number) { return ToMm(storey.slabs[number - 1].level) != state_.currentLevel; });
  }
  return numbers;
}

}  // namespace plan
