// What the fits of all kinds share. Whatever sets, moves, changes or takes off members does it within Cad_Sub::Refitted:
//
//   return cad.Refitted(BoxBetween(line.a, line.b), kWalls, [&] { return StoreWhatWasEntered(); });
//
// Before the change Loosen... takes back what the supports in the area have made of the members there, after it Fit... works out
// from the entered axes and regions what stands there now. The area is that of the old place and of the new one; inside another
// change it only widens that one's. A storey whose sections have changed is fitted in the same way, everywhere. The kinds are those
// that change: where these are slabs or walls, beams and continuous footings stay as they are.
// A fit changes nothing that is fitted already, and lets each member in its slot; a divided one gets further slots.
#pragma once
#include "common/geometry/nearby.h"
#include "plan/engine/cad_sub.h"

namespace plan {

inline bool IsEverywhere(const Box& area) { return area == takeoff::kEverywhere; }

template <class Row, class Fit>
void FitEach(MemberTable<Row>& members, Fit fit) {  // one that does not exist any more says so
  for (Row& member : members.Used()) {
    if (SectionWord(member) != 0 && !fit(member)) Empty(member);
  }
}

template <class Row>
void Compact(MemberTable<Row>& members) {  // the last member takes the first gap, with all that belongs to it
  for (int slot = 0; slot < members.used; ++slot) {
    if (SectionWord(members[slot]) != 0) continue;
    while (members.used > slot && SectionWord(members[members.used - 1]) == 0) --members.used;
    if (members.used > slot) std::swap(members[slot], members[members.used - 1]);
  }
}

}  // namespace plan
