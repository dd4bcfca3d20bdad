// What the lists call a row of bars, and the picture beside its name. Both numbers are stored with each row of a take-off; their texts and
// pictures stand in `bar_texts.cpp`
#pragma once

namespace takeoff {

enum BarName : int {
  kTopBar = 1,
  kBottomBar = 2,
  kStirrup = 3,
  kWebBar = 4,
  kTie = 5,
  kColumnBar = 6,
  kHoop = 7,
  kBaseBar = 9,  // of footings, as the next two
  kDiagonalBar = 10,
  kSkirtBar = 11,
  kStrongerHoop = 13,  // where a member narrows or widens
  kShoulderBar = 14,
  kBentBar = 15,
  kEndZoneBar = 16,
  kReceivingBar = 17,
  kColumnHeadBar = 18,
  kColumnFootBar = 19,
  kZigzagBar = 23,  // of stairs, as the next two
  kWallDiagonalBar = 24,
  kWallVerticalBar = 25,
  kCarrierBar = 26,
  kNosingBar = 27,
  kUnderStepBar = 28,
  kPerimeterBar = 30,
  kUprightBar = 31,
  kLevelBar = 32,
  kUprightReinforcement = 33,
  kLevelReinforcement = 34,
  kDiagonalReinforcement = 35,
  kUprightEndBar = 36,
  kLevelEndBar = 37,
  kOtherBar = 40,
  kTipBar = 43,
  kMesh = 45,  // it has no size
  kInterruptedBar = 46,
  kUprightThroughBar = 47,
  kLevelThroughBar = 48,
  kDistributionTopBar = 49,  // of slab stairs
  kTopZoneBar = 51,
  kBottomZoneBar = 52,
  kWeldedHoop = 53,
  kCapBar = 54,
  kFoldedBar = 55,
  kDowel = 56,
  kSlitBar = 57,
  kCageBar = 58  // the lists have no text for it
};

constexpr int kMatShapes = 56;  // a `BarRun` of a foundation slab, which is bent the other way round, comes after it

enum BarPicture : int {  // besides the numbers of a `BarRun`; those of hoops and stirrups follow from their kinds (`HoopShape`)
  kFoldedShape = 10,
  kLevelShape = 12,
  kLevelEndShape = 14,
  kAlongSlope = 19,
  kAlongSteps = 20,
  kUprightShape = 21,
  kHookedShape = 22,
  kFootedShape = 24,
  kSpacerShape = 25,
  kDowelShape = 27,
  kRingShape = 32,
  kTieShape = 37,
  kSkirtShape = 38,
  kBaseShape = 39,
  kCrossedShape = 40,
  kDiagonalShape = 50,
  kFlatRingShape = 53,
  kLowLevelShape = 64,
  kCapShape = 85,
  kMeshShape = 87,
  kUprightMain = 92,
  kLevelMain = 93,
  kLongRingShape = 94,
  kCurvedShape = 98,
  kOpenEnds = 101,  // alike in the zones at both ends
  kAnchoredEnds = 102,
  kStepsAtEnds = 103,
  kMatOpenEnds = 104,
  kMatAnchoredEnds = 105,
  kMatStepsAtEnds = 106,
  kCageShape = 111,
  kUprightPiece = 125,
  kLevelPiece = 126,
  kBuildoutHoop = 127,  // these of build-outs alone
  kBuildoutTie = 128,
  kOpenBuildoutHoop = 129
};

}  // namespace takeoff
