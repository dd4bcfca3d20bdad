// The picked line on which walls are entered, division by division. Divisions count from 0.
#pragma once
#include "plan/engine/cad_sub.h"
#include "plan/walls/trim_openings.h"

namespace plan {

// A wall may reach past the picked line, at a corner even past its own axis. The line must hold all of it, or its place would look free.
Segment WithWholeWalls(const PlanState& state, Segment picked);
// Measured anew, a diagonal wall that stands in its division already would creep by its rounding
void KeepStoredDiagonal(const LineSection& line, std::size_t endingBreak, const WallEditRecord& stored, WallEditRecord& wall);
void StoreWithOpenings(PlanState& state, const WallEditRecord& wall, int number, LostOpenings& lost);

class WallLine {
 public:
  WallLine(PlanState& state, Cad_Sub& engine) : state_(state), section_(state.section), engine_(engine) {}

  bool Build();  // anew after every change; false: no wall can stand on it
  int Divisions() const { return static_cast<int>(section_.panels.size()); }
  const LineSection::Panel& Division(int division) const { return section_.panels[static_cast<std::size_t>(division)]; }
  int WallIn(int division) const;  // its number; 0: the division is free

  bool Load(int division, WallEditRecord& wall);  // the stored one, or a new one that has no section yet; false: told

  // False: the storey's block is full. Nothing has changed then, but that a copy fills the divisions for which there is room.
  bool Register(int division, const WallEditRecord& wall);
  bool SplitBeside(int division, const WallEditRecord& wall, const WallOpening& gap);  // one as high as the wall
  bool SplitAlong(int division, const WallEditRecord& wall, const WallOpening& gap);   // as long, at its top or its bottom
  bool CopyToFreeDivisions(int from);

  void Delete(int division);
  void DeleteAll();
  std::string TakeLostOpenings();  // as they are told: those for which the changes since have left no room

 private:
  template <class Change>
  void Refitted(Change change) {  // with what meets the line
    engine_.Refitted(BoxBetween(section_.line.a, section_.line.b), kWalls, change);
  }
  bool HasRoom(int division, int walls) const;
  int NewSlot();
  void PlaceEnds(WallEditRecord& wall, std::size_t endingBreak) const;
  void Store(WallEditRecord wall, int number, std::size_t endingBreak);
  void StorePart(const WallEditRecord& part, const Wall& whole, int number, std::size_t endingBreak);  // 0: in a new slot

  PlanState& state_;
  LineSection& section_;
  Cad_Sub& engine_;
  LostOpenings lost_;
};

}  // namespace plan
