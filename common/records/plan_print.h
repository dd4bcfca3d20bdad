// Auxiliary lines, and the request of a plan print
#pragma once
#include "common/records/settings.h"

struct AuxLineTable {
  enum Kind { kNone, kAtX, kAtY };
  I32 kind[300], coordinate[300];  // mm
};
static_assert(Image<AuxLineTable, 2400>);

struct PlanPrintRequest {
  struct PlanPoint {
    I32 x, y;
  };
  struct Elevation {
    I32 orientation, shape, dummy, direction, arcRise, arcLength, start, end, offset, floorLevel, upperFloorLevel, topLevel;
    I32 viewPixels, viewLength, originX, baselineY, pixels400, pixels200, panelMode, currentWall, nextBreak;
    I32 breakPos[200], breakCode[200], breakMember[200];
    I32 panelCount, panelBreak[200], panelBottom[200], panelTop[200], panelFullBottom[200], panelFullTop[200];
    I32 openingOriginX, openingOriginY, editedOpening, openingMoveX, openingMoveY;
  };
  PlanPoint viewOrigin;
  Gap<32> gap8;
  F64 viewScale;
  Gap<24> gap48;
  I32 zoomRect[4];
  F64 elevationScaleX, elevationScaleY;
  I32 currentStorey;
  Gap<4> gap108;
  I32 memberKind, memberKindMask, pickMode, pickedMember, currentMenuItem, previousMenuItem;
  Gap<8> gap136;
  I32 gridX[2000], gridY[2000];
  Gap<8> gap16144;
  I32 gridXScreen[2000], gridYScreen[2000];
  PlanPoint pickedPoint[4];
  I32 floorLevel, footingLevel, nameDisplayMask;
  Gap<4> gap32196;
  I32 offLevelPlainMask;
  Gap<12> gap32204;
  I32 planWidth, planHeight;
  Gap<4> gap32224;
  I32 scratch, auxDimensionDisplay, detailNumberBits, jointMarkDisplay;
  Gap<4> gap32244;
  I32 jointDisplay;
  Gap<4> gap32252;
  I32 buildoutMode;
  Gap<4> gap32260;
  I32 levelHighlightMask;
  Gap<24> gap32268;
  I32 edgeTolerance, slitDisplay, wallFormworkDisplay;
  Gap<8> gap32304;
  Elevation elevation;
  I32 printMode;
  I32 kindFlags[6];
  I32 thickLines, dimensionMask, formulaListMask;
  Date listDate;
  I32 columnHeight[2000];
  Gap<16012> gap46872;
};
static_assert(Image<PlanPrintRequest, 62884> && offsetof(PlanPrintRequest, viewScale) == 40 &&
              offsetof(PlanPrintRequest, currentStorey) == 104 && offsetof(PlanPrintRequest, gridX) == 144 &&
              offsetof(PlanPrintRequest, gridXScreen) == 16152 && offsetof(PlanPrintRequest, pickedPoint) == 32152 &&
              offsetof(PlanPrintRequest, planWidth) == 32216 && offsetof(PlanPrintRequest, levelHighlightMask) == 32264 &&
              offsetof(PlanPrintRequest, elevation) == 32312 && offsetof(PlanPrintRequest, elevation.arcLength) == 32332 &&
              offsetof(PlanPrintRequest, elevation.currentWall) == 32388 && offsetof(PlanPrintRequest, elevation.breakPos) == 32396 &&
              offsetof(PlanPrintRequest, printMode) == 38820 && offsetof(PlanPrintRequest, columnHeight) == 38872);
