// Where a key leads: one table for all that the arrow keys, the function keys and Enter do to the focus
#pragma once
#include "ui/dialog.h"

namespace ui {

struct Step {  // a control, or one of the four below
  enum Way { To, Along, Last, Sound } way = To;
  Ids ids = 0;
  constexpr Step(int id) : ids(id) {}
  constexpr Step(Way way, Ids ids) : way(way), ids(ids) {}
};
constexpr Step kStay = 0, kBeep = {Step::Sound, 0};
constexpr Step By(int distance) { return {Step::Along, distance}; }
constexpr Step LastOf(Ids ids) { return {Step::Last, ids}; }  // the last one that can take the focus
constexpr Ids kAnything = {0, 9999};

struct Move {
  int key;
  Ids from;
  Step to;
  Step otherwise = kStay;  // when `to` cannot take the focus
};

bool Follow(Dialog& dialog, std::span<const Move> moves, int key);  // the first that fits the focused control; false: none

}  // namespace ui
