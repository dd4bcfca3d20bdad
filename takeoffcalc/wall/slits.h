// Structural slits beside and below the walls, sealing and welded mesh: their totals by storey, for a report of their own
#pragma once
#include <functional>

#include "common/records/results.h"
#include "takeoffcalc/wall/wall.h"

namespace walls {

// On the record of a storey; false: it cannot be read or written, which was told
bool ChangeSlitRecord(const TakeoffEngineState& e, int storey, const std::function<void(SlitSealingRecord&)>& change);
int MeshPieces(const TakeoffEngineState& e);  // in the rows of the group, when they are listed

class SlitTotals {
 public:
  explicit SlitTotals(const TakeoffEngineState& e) : e_(e) {}
  void Prepare();  // finds the kinds of walls with slits, which all storeys share
  void BeginStorey() { storey_ = prepared_; }
  void AddSealing(const Wall& wall);  // of its fittings
  void AddMesh(int pieces) { storey_.weldedMesh = storey_.weldedMesh + pieces; }
  void Store();

  struct Lengths {
    Mm upright = 0, level = 0;
  };
  Lengths AddSlits(const Wall& wall);  // how long they are, corrected as entered

 private:
  const TakeoffEngineState& e_;
  SlitSealingRecord prepared_ = {}, storey_ = {};
  bool stored_ = true;  // so far; otherwise it was told
};
void AddSlitBars(TakeoffEngineState& e, const Wall& wall, SlitTotals::Lengths slits);

}  // namespace walls
