// How the added bars of a beam are arranged, in words: the estimator copies from it into a line
#pragma once
#include <string>

#include "common/buildout/beam_buildout.h"

namespace plan {

struct BarSummary {
  std::string length;
  std::array<std::string, 3> zones;  // their names, from the start
  std::array<std::string, 2> marks;  // how long the zones at the ends are; empty: there is none
  std::string mainBars, webBars, ties;
  std::array<std::array<std::string, 4>, 3> stirrups;  // of each zone: bars, length, count, anchorage
};
BarSummary SummaryOf(const takeoff::BeamBuildout& beam, const EstimationSpec& spec);

}  // namespace plan
