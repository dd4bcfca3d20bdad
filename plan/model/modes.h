// What the estimator is doing in the plan editor. The values go into the print request and into messages.
#pragma once
#include "plan/model/members.h"

namespace plan {

enum class Item {  // of the function-key menu: F1 to F9, and from 11 on the same keys with Shift
  Menu,
  ChooseStorey,
  MemberSet,
  AuxiliaryLines,
  CopyStorey,
  ClearStorey,
  Dummies,
  LevelDifference,
  FootingDepth,
  Formwork,
  Haunch = 11,
  Eccentricity,
  Dimensions,
  Display,
  Print,
  ColumnHeight,
  SectionChange,
  MiscItems,
  CutList
};

constexpr Item ItemOfKey(int key, bool shift) { return static_cast<Item>(key + (shift ? 11 : 1)); }  // 0: F1

enum class PickMode {  // member kind x 10 + the way in which its place is picked
  None,
  Column = 11,
  InclinedColumn,
  ExistingBeam = 21,
  BeamLine,
  BeamArc = 26,
  ExistingSlab = 31,
  SlabByDiagonal,
  SlabByThreePoints,
  SlabByFourPoints,
  SlabArc = 36,
  IsolatedFooting = 41,
  ExistingFooting = 51,
  FootingLine,
  ExistingWall = 61,
  WallLine,
  WallArc = 66,
  Region = 82  // of any kind
};

constexpr PickMode ByOnePoint(MemberKind kind) { return static_cast<PickMode>(static_cast<int>(kind) * 10 + 1); }
constexpr MemberKind KindOf(PickMode way) { return static_cast<MemberKind>(static_cast<int>(way) / 10); }

constexpr bool PicksExisting(PickMode way) {  // its one point tells a member, not a place for a new one
  using enum PickMode;
  return way == ExistingBeam || way == ExistingSlab || way == ExistingFooting || way == ExistingWall;
}

constexpr MemberShape ShapeOf(PickMode way) {  // of the member that its points describe
  switch (way) {
    case PickMode::BeamArc:
    case PickMode::SlabArc:
    case PickMode::WallArc: return MemberShape::Arc;
    case PickMode::SlabByDiagonal: return MemberShape::Rectangle;
    case PickMode::SlabByThreePoints: return MemberShape::Triangle;
    case PickMode::SlabByFourPoints: return MemberShape::Quadrilateral;
    default: return MemberShape::Straight;
  }
}

// In the member set: what a pick opens in place of the panel. The popup menu switches them, one at a time.
enum class InputMode { None, MechanicalJoints, WeldedSplices, TopBars, WebBars, CageBars, Buildout, WallPaste, WallRun };

enum class Prompt {  // of the guide line
  Menu,
  Calculating,
  AuxiliaryLines = 3,
  Region = 5,
  Member,
  Formwork = 9,
  Dimensions = 13,
  Printing = 15,
  Place = 20,
  LevelDifference = 70,
  FootingDepth = 80,
  FormworkLine = 90,
  Haunch = 110,
  Eccentricity = 120,
  NewSection = 700,
  ColumnHeight = 706,
  EndCorrection,
  ExistingSection = 710,
  FormworkNumber = 901
};

enum class AnswerCode {  // the word of UM_CHILD_RESULT: who answers to the plan window
  ClearStorey = 105,
  LevelDifference = 107,
  FootingDepth,
  Formwork,
  Haunch = 111,
  Eccentricity,
  ColumnHeight = 116,
  CageBars = 196,
  WebBars,
  TopBars,
  WeldedSplices,
  MechanicalJoints,
  MemberSet,
  LevelPopup,
  Wall = 205,
  ArcHeight,
  CutList = 209,
  Buildout = 300,
  JointDefaults,
  MoveLine = 304,
  BoxClosed,  // the mark move box or the range box, with a BoxEnd
  WallsCopied,
  TakeRange,
  DeleteRange,
  AskRangeExtension,
  RangeExtension,
  Printed = 515
};

enum class FormworkEnd { Cancelled = 10, Confirmed };
enum class BoxEnd { Cancelled, LineTaken, RangeDropped };

// Whose levels the level popup offers; one kind has its own number
enum class LevelList { Footings, Beams = 2, Slabs, IsolatedFootings, ContinuousFootings, BeamsAndSlabs = 23 };
constexpr int kNoValue = -0x7FFFFFFF - 1;  // the answer of a value popup that was cancelled

}  // namespace plan
