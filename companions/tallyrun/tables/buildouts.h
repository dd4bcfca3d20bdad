// Build-outs of members: their list page by page, and their quantities
#pragma once
#include "common/records/buildout.h"
#include "companions/tallyrun/tables/intermediate.h"

namespace tally {

struct BuildoutMember {
  struct Line {
    int number;  // in F-TRN.DAT, from 1
    BuildoutLineRecord content;
    bool IsComment() const { return content.kind == 4 || content.kind == 6; }
    bool HasQuantities() const { return content.kind == 2 || content.kind == 5; }
  };
  Place cell;
  int kind = 0;    // 1 column, 2 beam, 3 slab, 6 wall
  int record = 0;  // from 1
  std::vector<Line> lines = {};
};

struct LineRules {
  bool concrete = true, formwork = true, bars = true;  // taken off
  int longBarColumn = 0;
};
// false: a kind or a size without a place in the tally was left out
bool AddLine(Sums& sums, const BuildoutLineRecord& line, const LineRules& rules, int highStrengthBars);

struct BuildoutList {
  struct Slot {
    int code = 0, number = 0;
  };
  std::vector<Slot> slots;                       // F-HED.DAT
  std::vector<TakeoffSubtotalRecord> subtotals;  // f-mid.dat
  std::vector<ListedRecord> listed;              // where these stand
  bool Fits() const { return slots.size() <= BuildoutPageMap::kSlots; }
};
BuildoutList ListBuildouts(std::vector<BuildoutMember> members, const SumsByPlace& sums);

}  // namespace tally
