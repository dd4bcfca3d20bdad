// What the estimator sees of a running step
#pragma once
#include <string_view>

#include "platform/desktop.h"
#include "takeoffcalc/engine/state.h"

namespace engine {

struct OutputCounts {  // of 5000 pages, 120000 detail, 14000 subtotal and 12000 formula records
  int pages = 0, details = 0, subtotals = 0, formulas = 0;
};

class Progress {
 public:
  virtual ~Progress() = default;
  virtual platform::Window BoxOwner() const { return 0; }
  virtual void ShowStorey(std::string_view name) { (void)name; }
  virtual void ShowMembers(int done, int total) { (void)done, (void)total; }
  virtual void ShowOutputCounts(const OutputCounts& used) { (void)used; }
};
inline platform::Window BoxOwner(const TakeoffEngineState& e) { return e.progress ? e.progress->BoxOwner() : 0; }

}  // namespace engine
