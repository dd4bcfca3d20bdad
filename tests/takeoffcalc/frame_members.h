// Members as tests and measurements place them, in units of 5 mm: columns of 600 x 600 and girders of 400 x 800 mm
#pragma once
#include <algorithm>

#include "common/records/members.h"

inline BarWord Bars(int count, int diameter, int group = 0) {
  BarWord word = {};
  word.bars = static_cast<std::uint16_t>(count * 100 + diameter);
  word.group = static_cast<std::uint16_t>(group);
  return word;
}

inline ColumnSectionRecord ColumnSection() {  // C1: 600 x 600, 8-D22, hoops D10 at 100
  ColumnSectionRecord section = {};
  section.name.set("C1");
  section.sizeX = section.cutX[0] = section.sizeY = section.cutY[0] = 600;
  section.mainBars[0][0] = section.mainBars[0][1] = Bars(8, 22);
  section.hoops[0] = Bars(1, 10);
  section.hoopPiece[0].length = 2200;
  section.hoopPitch[0] = 100;
  section.tallyGroup = 3;
  return section;
}

inline BeamSectionRecord GirderSection() {  // G1: 400 x 800, 4-D22 top and bottom, stirrups D10 at 200
  BeamSectionRecord section = {};
  section.name.set("G1");
  section.arrangement = BeamArrangement::Uniform;
  section.width[0] = 400;
  section.depth[0] = 800;
  section.mainBars[0][0][0] = section.mainBars[0][2][0] = Bars(4, 22);
  section.stirrups[0][0] = Bars(1, 10);
  section.stirrupPiece[0][0].length = 2200;
  section.stirrupPitch[0][0] = 200;
  section.tallyGroup = section.postcastTallyGroup = 4;
  return section;
}

inline IsolatedFootingSectionRecord PadSection() {  // F1: 2000 x 1500 x 600, 11-D13 and 14-D13
  IsolatedFootingSectionRecord section = {};
  section.name.set("F1");
  section.sizeX = 2000;
  section.sizeY = 1500;
  section.baseHeight = 600;
  section.bars[0] = 1113;
  section.barLength[0] = 1900;
  section.bars[2] = 1413;
  section.barLength[2] = 1400;
  section.tallyGroup = 1;
  return section;
}

inline ContinuousFootingSectionRecord StripSection() {  // J1: base 1200 x 300, haunch 200, stem 400 x 700
  ContinuousFootingSectionRecord section = {};
  section.name.set("J1");
  section.baseThickness = 300;
  section.haunchHeight = 200;
  section.stemHeight = 700;
  section.baseWidth = 1200;
  section.stemWidth = 400;
  section.transverseBars = 1300;  // D13 at 200 across, 5-D10 along
  section.transversePitch = 200;
  section.barsAlong[0] = 510;
  section.stemMainBars[0][1] = section.stemMainBars[2][1] = 322;  // 3-D22 top and bottom, stirrups D10 at 250
  section.stemStirrups[0][1] = Bars(1, 10);
  section.stemStirrupPiece[0][1].length = 2600;
  section.stemStirrupPitch[0][1] = 250;
  section.tallyGroup = 1;
  return section;
}

inline WallSectionRecord WallSection() {  // W1: 180 thick, D13 upright and D10 level at 200
  WallSectionRecord section = {};
  section.name.set("W1");
  section.thickness = 180;
  section.typeCode = 1;
  section.verticalBars[0] = 1300;
  section.horizontalBars[0] = 1000;
  section.spacing[0] = section.spacing[2] = 200;
  section.tallyGroup = 7;
  return section;
}

// Placed members; all coordinates in units of 5 mm
inline IsolatedFootingPlacementRecord PadAt(int x, int y, int section = 1) {  // its top lies at the level of the storey
  IsolatedFootingPlacementRecord footing = {};
  footing.section = section;
  const int outline[] = {x - 200, y - 150, x + 200, y + 150};
  std::copy_n(outline, 4, footing.outline);
  footing.referenceX = x;
  footing.referenceY = y;
  footing.level = -120;
  return footing;
}

// A piece as the plan editor lays it. At a free end the base goes 400 mm beyond the stem; at another footing like this one,
// whose axis it reaches, each part ends at the same part of that one.
inline ContinuousFootingPlacementRecord StripBetween(int x1, int y1, int x2, int y2, bool joinsAtStart = false, bool joinsAtEnd = false) {
  ContinuousFootingPlacementRecord footing = {};
  footing.section = 1;
  const bool alongX = y1 == y2;
  const auto lay = [&](int half, int atStart, int atEnd, I32* outline) {
    const int box[] = {x1 - (alongX ? atStart : half), y1 - (alongX ? half : atStart), x2 + (alongX ? atEnd : half),
                       y2 + (alongX ? half : atEnd)};
    std::copy_n(box, 4, outline);
  };
  lay(40, joinsAtStart ? -40 : 0, joinsAtEnd ? -40 : 0, footing.stemOutline);
  lay(120, joinsAtStart ? -120 : 80, joinsAtEnd ? -120 : 80, footing.baseOutline);
  const int axis[] = {x1, y1, x2, y2};
  std::copy_n(axis, 4, footing.axis);
  footing.axisLength = x2 - x1 + y2 - y1;
  footing.alignment = kCentred, footing.shape = MemberShape::Straight;
  footing.level = -240;  // its top lies at the level of the storey
  return footing;
}

inline ColumnPlacementRecord ColumnAt(int x, int y, int section = 1) {
  ColumnPlacementRecord column = {};
  column.section = section;
  const int outline[] = {x - 60, y - 60, x + 60, y + 60};
  std::copy_n(outline, 4, column.outline);
  column.referenceX = column.topX = x;
  column.referenceY = column.topY = y;
  for (auto& face : column.face) face.firstFormwork = face.secondFormwork = 1;
  return column;
}

inline BeamPlacementRecord GirderBetween(int x1, int y1, int x2, int y2) {  // of two columns, along x or y
  BeamPlacementRecord girder = {};
  girder.sectionWord = 5 * 256 + 1;
  const bool alongX = y1 == y2;
  const int axis[] = {x1, y1, x2, y2};
  const int outline[] = {x1 + (alongX ? 60 : -40), y1 + (alongX ? -40 : 60), x2 + (alongX ? -60 : 40), y2 + (alongX ? 40 : -60)};
  std::copy_n(axis, 4, girder.axis);
  std::copy_n(outline, 4, girder.outline);
  girder.axisLength = x2 - x1 + y2 - y1;
  girder.alignment = kCentred, girder.shape = MemberShape::Straight;
  girder.side1Formwork = girder.soffit1Formwork = girder.side2Formwork = girder.soffit2Formwork = 1;
  girder.jointCode = 99;
  return girder;
}

inline SlabPlacementRecord SlabBetween(int x1, int y1, int x2, int y2) {  // of four girders
  SlabPlacementRecord slab = {};
  slab.section = 1;
  const int outline[] = {x1 + 40, y1 + 40, x2 - 40, y2 - 40}, reference[] = {x1, y1, x2, y2};
  std::copy_n(outline, 4, slab.outline);
  std::copy_n(reference, 4, slab.reference);
  slab.shape = MemberShape::Rectangle;
  slab.bottomFormwork = slab.sideFormwork = 1;
  return slab;
}

inline WallPlacementRecord WallUnder(int x1, int y, int x2) {  // a girder along x; anchored at all its edges
  WallPlacementRecord wall = {};
  wall.section = 1;
  const int outline[] = {x1 + 60, y - 18, x2 - 60, y + 18}, axis[] = {x1, y, x2, y};
  std::copy_n(outline, 4, wall.outline);
  std::copy_n(axis, 4, wall.axis);
  wall.length = x2 - x1 - 120;
  wall.height = 540;
  wall.topLevel = -160;
  wall.shape = MemberShape::Straight;
  wall.formwork = 0x11000;
  wall.edgeJointsAndForm = 0x1249;
  return wall;
}
