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
  kHaunch = 11,
  kEccentricity,
  kDisplay = 14,
  kColumnHeight = 16,
  kSectionChange,
  kMiscItems
};
const char* NameOfItem(int item);
int KindsOf(int item);       // with which it works; a KindMask
bool PicksMember(int item);  // the one under the marker, whatever its kind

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
