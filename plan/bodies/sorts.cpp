// The order in which beams and continuous footings are stored: a member is cut only by those before it
#include "plan/bodies/sorts.h"

#include "plan/bodies/supports.h"

namespace plan {
namespace {

bool EndOnGirder(const StoreyTables& storey, const Beam& foundationBeam, Point end) {
  const Mm top = ToMm(foundationBeam.level), bottom = top - SizesOf(storey.sections, foundationBeam).depth;
  return std::ranges::any_of(storey.beams.Used(), [&](const Beam& girder) {
    return FamilyOf(girder) == kGirder && storey.sections.Of(girder) && ShapeOf(girder) == MemberShape::Straight &&
           SpanOverlapCode(top, bottom, BeamLevels(girder, SizesOf(storey.sections, girder).depth)) != 0 && Holds(OutlineOf(girder), end);
  });
}

// Foundation beams, girders, foundation beams that rest on a girder, small beams; in each those on more columns first
std::pair<int, int> RankOf(const StoreyTables& storey, const Beam& beam) {
  const int free = 2 - BeamEndColumns(storey, beam).Count();
  if (FamilyOf(beam) != kFoundationBeam) return {FamilyOf(beam) * 10, free};
  if (free == 0 || beam.priority != 0) return {30, 0};
  const Segment axis = LineOf(beam.axis);
  return {EndOnGirder(storey, beam, axis.a) || EndOnGirder(storey, beam, axis.b) ? 51 : 30, 2};
}

template <class Row, class Rank>
void Sort(MemberTable<Row>& members, Rank rank) {  // free slots go to the end
  using Key = std::pair<std::pair<int, int>, int>;
  std::vector<Key> keys;
  for (int slot = 0; slot < members.used; ++slot) {
    keys.push_back({SectionWord(members[slot]) == 0 ? std::pair(1 << 16, 0) : rank(members[slot]), slot});
  }
  std::ranges::sort(keys);
  std::vector<Row> sorted;
  for (const Key& key : keys) sorted.push_back(members[key.second]);
  std::ranges::copy(sorted, members.slots.begin());
  members.used = static_cast<int>(std::ranges::count_if(sorted, [](const Row& row) { return SectionWord(row) != 0; }));
}

template <class Row>
void CloseGaps(MemberTable<Row>& members) {  // the order stays
  Sort(members, [](const Row&) { return std::pair(0, 0); });
}

}  // namespace

void SortBeams(StoreyTables& storey) {
  Sort(storey.beams, [&](const Beam& beam) { return RankOf(storey, beam); });
}

void SortContinuousFootings(StoreyTables& storey) { CloseGaps(storey.continuousFootings); }

void SortForStoring(StoreyTables& storey) {
  CloseGaps(storey.columns);
  SortBeams(storey);
  CloseGaps(storey.slabs);
  CloseGaps(storey.isolatedFootings);
  SortContinuousFootings(storey);
  CloseGaps(storey.walls);
}

}  // namespace plan
