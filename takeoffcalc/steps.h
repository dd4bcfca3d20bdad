// The kinds of members in the order in which a run takes them off
#pragma once
#include <span>

#include "takeoffcalc/engine/state.h"

struct TakeoffStep {
  int number;       // box 210 + number of the main dialog chooses it, label 120 + number of the progress dialog shows it
  int choiceWord;   // of TakeoffOptions: kept for the tally; 0 not taken off, 1 equal members together, 2 each one alone
  int pendingWord;  // the same until the step is done
  void (*takeOff)(engine::TakeoffEngineState&);
};
std::span<const TakeoffStep> TakeoffSteps();
