// The elevation of a wall line: what stands on it, and between that the panels in which walls may be set
#pragma once
#include <vector>

#include "common/geometry/outline.h"
#include "common/records/codes.h"
#include "common/records/plan_print.h"
#include "plan/model/units.h"

namespace plan {

using takeoff::IsOnlyOverhang, takeoff::kMostOverhang;

struct LineSection {
  enum Code { Free = 0, Column = 4, WallAlong = 8, WallBeyond = 18, WallAcross = 28 };
  struct Break {  // ends a span that begins at the break before it
    Mm at = 0;
    int code = Free;
    int member = 0;  // number of the column or wall
  };
  struct Panel {
    std::size_t end = 0;  // the break that ends it
    Mm bottom = 0, top = 0;
    Mm bottomExtra = 0, topExtra = 0;  // build-out of the beam that sets the limit
  };
  struct Item {  // a member that is no wall or column; slot of its table
    enum Kind { Beam, LowerBeam, Slab, LowerSlab, LowerFooting } kind;
    int slot;
    Mm entry, exit;
    bool across;
  };

  // Set before it is built
  MemberShape shape = MemberShape::Straight;
  bool dummy = false;
  int direction = 1;  // -1: drawn mirrored
  Mm arcRise = 0, arcLength = 0;

  Segment line;
  LineClass orientation = LineClass::Horizontal;
  Mm start = 0, end = 0, offset = 0;                     // along the line, and the line's own place across it
  Mm floorLevel = 0, upperFloorLevel = 0, topLevel = 0;  // above the lowest member of the storey below
  std::vector<Break> breaks;
  std::vector<Panel> panels;
  std::vector<Item> items;

  int currentWall = 0;  // number of the wall that is being edited
  bool newWall = false;

  bool InsertBreak(int code, int member, Mm entry, Mm exit);  // false: swallowed by what stands there already
  Mm StartOf(std::size_t endingBreak) const { return endingBreak == 0 ? start : breaks[endingBreak - 1].at; }
  bool IsFreeBefore(const Panel& panel) const { return panel.end == 0 || breaks[panel.end - 1].code == Free; }
  bool IsFreeAfter(const Panel& panel) const { return panel.end + 1 == breaks.size() || breaks[panel.end + 1].code == Free; }
  void CollectPanels();
  void CopyTo(PlanPrintRequest::Elevation& request) const;
};

}  // namespace plan
