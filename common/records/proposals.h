// What new members take over from their section, their doors and windows and the estimation specification. It stands in their own records
// from then on, where other values can be entered; everything else is read from these by each take-off.
#pragma once
#include "common/records/key_plan.h"
#include "common/records/member_files.h"
#include "common/records/spec.h"
#include "common/records/wall_words.h"

struct WallRuleProposals {
  CrossingBars crossing;
  I32 lowWall;  // as in WallRules
  I32 revealFormwork;
  bool operator==(const WallRuleProposals&) const = default;
  static WallRuleProposals Of(const EstimationSpec& spec) {
    WallRuleProposals rules{spec.wall.crossing, spec.wall.lowWall, {}};
    rules.revealFormwork = RevealFormwork::Of(spec.openingFormwork).kind + 1;
    return rules;
  }
};

// A bearing wall, of a building without frames: it runs from floor to floor. Blocks carry nothing.
inline bool IsFrameless(const WallSectionRecord& section) { return section.bearing != 0 && !IsBlockWall(section); }

struct WallSectionProposals {
  I32 verticalBars, horizontalBars, diagonalBars;  // CountedBars: at one side, and at one corner of an opening
  U16 shear;                                       // not 0: its upright bars go on into the build-outs of the girders
  U16 frameless;                                   // not 0: its bars run on from storey to storey, and end at no column
  bool operator==(const WallSectionProposals&) const = default;
  static WallSectionProposals Of(const WallSectionRecord& section) {
    WallSectionProposals wall{section.openingVerticalBars, section.openingHorizontalBars, section.openingDiagonalBars, {}, {}};
    wall.shear = IsShearWall(section);
    wall.frameless = IsFrameless(section);
    return wall;
  }
};

struct BuildingHeight {  // walls without frames are anchored in its lowest storey and under its roofs
  I32 storeys, belowPenthouse;
  bool operator==(const BuildingHeight&) const = default;
  static BuildingHeight Of(const KeyPlan& building) {
    BuildingHeight height{};
    height.storeys = Storeys(building);
    height.belowPenthouse = building.basements + building.aboveGround;
    return height;
  }
};

struct ProposalsRecord {  // of one time
  BuildingHeight building;
  WallRuleProposals rules;
  I32 sill[std::size(FittingTable{}.sill)];
  Le<SlabUse> slabUse[kSectionFiles[KeyPlan::kSlabs].capacity];
  WallSectionProposals wall[kSectionFiles[KeyPlan::kWalls].capacity];
  bool operator==(const ProposalsRecord&) const = default;
};
static_assert(Image<ProposalsRecord, 5240>);
