// Walls stand on the beams, slabs and continuous footings of the storey below. Where a storey is about to be stored with others than
// before, the walls above them follow, and are stored together with it.
#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "plan/model/plan_host.h"
#include "plan/storey/storey_files.h"

namespace plan {

class WallsAbove : private PlanHost {
 public:
  bool Fit(const PlanState& state, StoreyFiles& files, BuildoutFiles& lines);  // false: told, a storey can't be read

  std::unique_ptr<PlanState> storey;                       // that they stand in; none: nothing below them has changed
  std::vector<std::pair<std::string, std::string>> boxes;  // texts and captions: what the estimator has to know of it

 private:
  void Message(std::string_view text, std::string_view caption) override { boxes.emplace_back(text, caption); }
  void Beep() override {}
  void MembersRenumbered() override {}
};

}  // namespace plan
