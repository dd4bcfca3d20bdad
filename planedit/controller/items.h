// The items of the function-key menu, and the ways in which members are picked
#pragma once
#include "planedit/controller/item_row.h"

namespace plan {

const char* NameOf(Item item);
std::span<const ItemRow* const> ItemRows();
const ItemRow* RowOf(Item item, MemberKind kind);  // of that kind, else its first; none: there is no such item
const ItemRow* RowOf(InputMode mode);
int KindsOf(Item item);  // of all its rows; a KindMask

struct PickWay {
  PickMode mode;
  int points;
  const char* name;
};
const PickWay& WayOf(PickMode mode);  // one without points: nothing is picked
PickMode FirstWay(MemberKind kind);   // places new members
PickMode NextWay(PickMode mode);      // of the same kind, and round again

}  // namespace plan
