// What the lists call a row of bars, and the picture beside its name. Both numbers are stored with each row of a take-off; their texts and
// pictures stand in `bar_texts.cpp`
#pragma once

namespace takeoff {

// clang-format off
enum BarName : int {
  kTopBar = 1, kBottomBar = 2, kStirrup = 3, kWebBar = 4, kTie = 5,
  kEndZoneBar = 16, kTopZoneBar = 51, kBottomZoneBar = 52,                  // of one zone only
  kColumnBar = 6, kColumnHeadBar = 18, kColumnFootBar = 19, kCageBar = 58,  // the last one has no text
  kHoop = 7, kStrongerHoop = 13, kWeldedHoop = 53,                          // and stirrups
  kBaseBar = 9, kDiagonalBar = 10, kSkirtBar = 11, kPerimeterBar = 30,      // of footings
  kShoulderBar = 14, kBentBar = 15, kCarrierBar = 26, kTipBar = 43,         // of slabs
  kReceivingBar = 17, kZigzagBar = 23, kWallDiagonalBar = 24, kWallVerticalBar = 25, kNosingBar = 27, kUnderStepBar = 28,  // of stairs
  kDistributionTopBar = 49,
  kUprightBar = 31, kUprightReinforcement = 33, kUprightEndBar = 36, kUprightThroughBar = 47,                              // of walls
  kLevelBar = 32, kLevelReinforcement = 34, kLevelEndBar = 37, kLevelThroughBar = 48,
  kDiagonalReinforcement = 35, kMesh = 45, kInterruptedBar = 46, kCapBar = 54, kFoldedBar = 55, kDowel = 56, kSlitBar = 57,
  kOtherBar = 40
};

// Besides the numbers of a `BarRun`. Those of hoops and stirrups follow from their kinds (`HoopShape`)
enum BarPicture : int {
  kOpenEnds = 101, kAnchoredEnds = 102, kStepsAtEnds = 103,           // alike in the zones at both ends
  kMatOpenEnds = 104, kMatAnchoredEnds = 105, kMatStepsAtEnds = 106,  // the same, of foundation slabs
  kUprightShape = 21, kHookedShape = 22, kFootedShape = 24, kCageShape = 111,
  kSpacerShape = 25, kTieShape = 37,
  kSkirtShape = 38, kBaseShape = 39, kCrossedShape = 40, kRingShape = 32, kFlatRingShape = 53, kLongRingShape = 94,
  kAlongSlope = 19, kAlongSteps = 20, kCurvedShape = 98,
  kFoldedShape = 10, kLevelShape = 12, kLevelEndShape = 14, kLowLevelShape = 64, kDowelShape = 27, kDiagonalShape = 50, kCapShape = 85,
  kMeshShape = 87, kUprightMain = 92, kLevelMain = 93, kUprightPiece = 125, kLevelPiece = 126,
  kBuildoutHoop = 127, kBuildoutTie = 128, kOpenBuildoutHoop = 129
};
// clang-format on
constexpr int kMatShapes = 56;  // a `BarRun` of a foundation slab, which is bent the other way round, comes after it

}  // namespace takeoff
