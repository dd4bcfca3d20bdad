// The same members at another place, mirrored or turned: what is taken off must not depend on it
#pragma once
#include <algorithm>
#include <utility>

#include "common/records/members.h"

struct Movement {  // of members along x and y, in units of 5 mm
  const char* name;
  bool mirrored = false;  // at the line x = 0
  bool turned = false;    // by a quarter
  int dx = 0, dy = 0;

  void Point(I32& x, I32& y) const {
    int to[] = {mirrored ? -x : +x, y};
    if (turned) std::swap(to[0], to[1]), to[0] = -to[0];
    x = to[0] + dx;
    y = to[1] + dy;
  }
  void Box(I32 (&corners)[4]) const {  // also an axis: its ends stay in order
    Point(corners[0], corners[1]);
    Point(corners[2], corners[3]);
    for (const int i : {0, 1})
      if (corners[i] > corners[i + 2]) std::swap(corners[i], corners[i + 2]);
  }

  IsolatedFootingPlacementRecord operator()(IsolatedFootingPlacementRecord footing) const {
    Box(footing.outline);
    Point(footing.referenceX, footing.referenceY);
    footing.dummyAndRotation = footing.dummyAndRotation ^ (turned ? 1 : 0);
    return footing;
  }
  ContinuousFootingPlacementRecord operator()(ContinuousFootingPlacementRecord footing) const {
    Box(footing.axis);
    Box(footing.stemOutline);
    Box(footing.baseOutline);
    return footing;
  }
  ColumnPlacementRecord operator()(ColumnPlacementRecord column) const {  // with equal faces
    Box(column.outline);
    Point(column.referenceX, column.referenceY);
    column.dummyAndRotation = column.dummyAndRotation ^ (turned ? 1 : 0);
    return column;
  }
  BeamPlacementRecord operator()(BeamPlacementRecord beam) const {  // with equal sides
    Box(beam.axis);
    Box(beam.outline);
    return beam;
  }
  SlabPlacementRecord operator()(SlabPlacementRecord slab) const {  // a rectangle
    Box(slab.outline);
    Box(slab.reference);
    return slab;
  }
};

inline constexpr Movement kMovements[] = {
    {"moved", false, false, 1200, 2400}, {"mirrored", true}, {"turned", false, true}, {"turned and mirrored", true, true}};
