// Everything that the plan editor has in memory: the building, the storeys, what is picked and what will be placed
#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "common/records/key_plan.h"
#include "common/records/proposals.h"
#include "common/records/spec.h"
#include "plan/model/line_section.h"
#include "plan/model/modes.h"
#include "plan/model/sections.h"
#include "plan/model/view.h"
#include "plan/model/wall_edit.h"

namespace plan {

struct Alignment {
  int code = 0;  // -1 the member lies beyond its line, 0 on it, 1 before it
  Mm offset = 75;
  bool operator==(const Alignment&) const = default;
};

struct EndCorrections {                           // positive lengthens
  Mm startA = 0, endA = 0, startB = 0, endB = 0;  // part A: beam or stem, part B: base of a continuous footing
};

using ColumnFaces = std::array<ColumnPlacementRecord::Face, 4>;  // bottom, left, top, right

struct BeamFormwork {  // the words of a BeamPlacementRecord
  int side1Formwork = 0, soffit1Formwork = 0, soffit1Width = 0, adjustFormwork = 0;
  int side2Formwork = 0, soffit2Formwork = 0, soffit2Width = 0, adjustWidth = 0;
  int endFormwork = 0, endFormworkAtBoth = 0;
};

struct FormworkExchange {  // between the formwork dialogs and the placement; without a value the section's usual formwork
  std::optional<ColumnFaces> column;
  std::optional<BeamFormwork> beam;
  std::optional<std::array<int, 3>> slab;  // bottom, side, top
};

struct FormworkBatch {                   // kinds for the faces along a line, as they are seen from it
  static constexpr int kUnchanged = -1;  // in all words of a kind of member
  int columnLeft = 1, columnFront = 1, columnRight = 1;
  int beamFront = 1, beamSoffit = 1, beamAdjustment = 1;
  Mm adjustmentWidth = 0;  // signed; 0: no adjustment
  int wallFront = 1;
};

enum class PickStatus { Nothing, OneStraight, OneArc, Several };  // what lies on the picked line; a part of one counts as several

constexpr int kToWorkOut = -1;  // a haunch that follows from the length, until this is known

struct PlacementState {
  int targetMember = 0;  // slot + 1; used slots + 1 for a new member
  int columnUnderFooting = 0;
  int section = 0, digit = 0, family = kGirder;
  double sectionValue = 0, acceptedValue = 0;

  Alignment across;      // of members along y, and of every line that is not horizontal
  Alignment horizontal;  // of members along x
  bool footingOnColumn = false;
  Mm footingOffsetX = 0, footingOffsetY = 0;

  PickStatus beamPickStatus{}, footingPickStatus{};
  Mm haunchStart = kToWorkOut, haunchEnd = kToWorkOut;
  EndCorrections corrections;
  bool correctionsSet = false;
  Mm arcExtension[2] = {}, arc[3] = {};  // arc[1]: its rise

  Mm inclinedH1 = 0, inclinedH2 = 0;
  ColumnPlacementRecord column{};  // stud mark and build-out of the next column
  std::array<int, 4> cageCounts{};

  FormworkExchange formwork;
  int concreteKind = 0;        // 0: the key plan's
  BeamPlacementRecord beam{};  // extension, build-out, joints and priority of the next beam
  int extensionHeight = 0;     // 0.1 mm

  int slabDirection = 0;  // of the long side: 0 automatic, 1 x, 2 y
};

struct SplitList {  // members taken off, until the new ones have got their build-out back
  std::vector<Beam> beams;
  std::vector<Slab> slabs;
};

struct PickedPoints {
  int count = 0;
  std::array<Point, 4> at{};
  Segment FirstTwo() const { return {at[0], at[1]}; }
  Box Region() const { return BoxBetween(at[0], at[1]); }
};

struct Hit {
  int member = 0;        // its number
  Mm piece = 0;          // of a beam's body under the picked line: 0 all of it; above 0 it reaches one end, below 0 it lies between them
  bool atStart = false;  // the end that it reaches is the start of the axis
  bool operator==(const Hit&) const = default;
};

struct PickList {            // the range between two flags
  PickMode before{};         // in force again when the range is dropped; None: no flag of a range stands
  std::vector<int> members;  // numbers, ascending; empty until the second flag stands
};

constexpr int kConcreteNames = 0x100;  // beside the kinds whose names are displayed

struct CopiedWalls {        // of a range, until they are pasted
  std::vector<Wall> walls;  // their build-out lines wait in a file of their own
  Point origin;             // the first flag of the range
  int storey = 0;           // where they stood
};

struct DisplayOptions {
  int names = 0xDF;  // a KindMask, and kConcreteNames
  int plainOffLevel = 0, offLevelGround = 0;
  int auxiliaryLines = 0, detailNumbers = 0, jointMarks = 0, joints = 0, slits = 0, wallFormwork = 0, buildoutMode = 0;
};

struct PlanState {
  std::string folder;  // of the project
  KeyPlan keyPlan{};
  StoreyBlockLimits blocks{};
  EstimationSpec spec{};
  FittingTable fittings{};

  int currentStorey = 1;                   // 0: foundation
  StoreyTables now, below, above;          // of the storey above only the columns
  int storeyBelow = -1, storeyAbove = -1;  // which storeys these hold; -1: none
  bool modified = false;                   // since the storey was read or stored
  SplitList taken;
  std::vector<ProposalsRecord> proposed;  // while members follow it: since all last did; behind the others as it is now

  Scope scope;
  GridLists grid;
  AuxLineTable generalLines{}, wallLines{};  // auxiliary lines of the project; the second for walls
  DisplayOptions display;

  Item mode = Item::Menu, previousMode = Item::Menu;  // the second: that from which the print was chosen
  int operationKinds = 0;                             // kinds of the running operation
  MemberKind currentKind = MemberKind::None;
  PickMode pickMode = PickMode::None;
  int currentMember = 0;
  PickedPoints picked;
  Point marker{};
  Mm currentLevel = 0, currentFootingDepth = 0;
  std::vector<Hit> hits;  // the members of the current kind that the last flag has picked, in a range too
  PickList range;
  InputMode inputMode = InputMode::None;
  PlacementState placement;  // begins anew with every member set
  LineSection section;

  int miscCopySource = 0;                    // member of the current kind whose build-out was stored last; 0: none
  std::array<int, 3> lastFormworkMembers{};  // column, beam and slab whose formwork was set last
  int slitClass = -1;                        // last chosen in the wall dialog; -1: none
  CrossingBars crossingBars{};               // of the next new wall
  std::optional<WallEditRecord> lastWall;    // that the wall dialog has stored
  Mm keptArcHeight = 0;                      // of the last arc that was measured
  bool measuresArc = false;                  // else a straight line
  Mm lastJointDistance = 0;                  // of a mechanical joint from its end, offered for the next beam
  CopiedWalls copiedWalls;
  FormworkBatch formworkBatch;
  std::vector<Point> batchLine;  // along which it is applied; empty: none is being picked

  // On the screen, and in a print that was chosen from it
  bool Shows(Item item) const { return (mode == Item::Print ? previousMode : mode) == item; }
  bool UsesWallLines() const {
    return currentKind == MemberKind::Wall && (mode == Item::MemberSet || mode == Item::AuxiliaryLines || mode == Item::Print);
  }
  AuxLineTable& AuxLines() { return UsesWallLines() ? wallLines : generalLines; }
  const AuxLineTable& AuxLines() const { return UsesWallLines() ? wallLines : generalLines; }
};

}  // namespace plan
