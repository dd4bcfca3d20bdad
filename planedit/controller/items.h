// The items of the function-key menu, and the ways in which members are picked
#pragma once
#include "plan/model/members.h"

namespace plan {

enum Item {
  kMenu,
  kChooseStorey,
  kMemberSet,
  kAuxiliaryLines,
  kCopyStorey,
  kClearStorey,
  kDummies,
  kLevelDifference,
  kFootingDepth,
  kDisplay = 14,
  kSectionChange = 17,
  kMiscItems
};
const char* NameOfItem(int item);

struct Way {
  int pickMode;  // kind x 10 + how it is picked
  int points;
  const char* name;
};
constexpr int kRegion = 82;            // of any kind
const Way& WayOf(int pickMode);        // one without points: nothing is picked
const Way& FirstWay(MemberKind kind);  // places new members
const Way& NextWay(int pickMode);      // of the same kind, and round again
inline bool PicksExisting(int pickMode) { return pickMode == 21 || pickMode == 31 || pickMode == 51; }

}  // namespace plan
