// The same members at another place, mirrored or turned: what is taken off must not depend on it
#pragma once
#include <algorithm>
#include <utility>
#include <vector>

#include "common/records/members.h"

struct Movement {  // of members along x and y, in units of 5 mm
  const char* name;
  bool mirrored = false;  // at the line x = 0
  bool turned = false;    // by a quarter
  int dx = 0, dy = 0;
  bool backwards = false;  // the last one is placed first

  template <class Record>
  std::vector<Record> All(std::vector<Record> members) const {
    for (Record& member : members) member = (*this)(member);
    if (backwards) std::ranges::reverse(members);
    return members;
  }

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
    footing.rotation ^= turned ? 1 : 0;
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
    Point(column.topX, column.topY);
    column.rotation ^= turned ? 1 : 0;
    auto& [left, top, right, bottom] = column.buildoutThickness;
    if (mirrored) std::swap(left, right);
    if (turned) std::rotate(&left, &top, &bottom + 1);
    return column;
  }
  BeamPlacementRecord operator()(BeamPlacementRecord beam) const {
    const auto moved = beam;
    Point(beam.axis[0], beam.axis[1]);
    Point(beam.axis[2], beam.axis[3]);
    const bool reversed = beam.axis[0] > beam.axis[2] || beam.axis[1] > beam.axis[3];
    std::copy(std::begin(moved.axis), std::end(moved.axis), beam.axis);
    Box(beam.axis);
    Box(beam.outline);
    if (reversed) {
      std::swap(beam.haunchStart, beam.haunchEnd);
      std::swap(beam.topBarLengthAtStart, beam.topBarLengthAtEnd);
      if (beam.jointCode == 3 || beam.jointCode == 5) beam.jointCode = static_cast<std::uint16_t>(8 - beam.jointCode);
      beam.turned ^= 2;  // of a section with a left and a right end
    }
    if (reversed) beam.pieceFromStart = beam.pieceFromStart == 0;
    if (reversed != turned) {  // of a beam along y the upper end is the first
      const int runFlags = beam.buildoutRunFlags;
      beam.buildoutRunFlags = (runFlags & 1) << 1 | (runFlags & 2) >> 1;
    }
    if (reversed != mirrored) {
      std::swap(beam.side1Formwork, beam.side2Formwork);
      std::swap(beam.soffit1Formwork, beam.soffit2Formwork);
      std::swap(beam.soffit1Width, beam.soffit2Width);
      std::swap(beam.buildoutThickness[0], beam.buildoutThickness[2]);
    }
    return beam;
  }
  WallPlacementRecord operator()(WallPlacementRecord wall) const {
    I32 from[] = {wall.axis[0], wall.axis[1]}, to[] = {wall.axis[2], wall.axis[3]};
    Point(from[0], from[1]);
    Point(to[0], to[1]);
    const bool reversed = from[0] > to[0] || from[1] > to[1];
    Box(wall.axis);
    Box(wall.outline);
    const auto swapBits = [](int word, int low, int high, int bits) {
      const int mask = (1 << bits) - 1, one = word >> low & mask, other = word >> high & mask;
      return (word & ~(mask << low) & ~(mask << high)) | one << high | other << low;
    };
    if (reversed) {
      wall.formwork = swapBits(wall.formwork, 4, 8, 4);
      wall.edgeJointsAndForm = swapBits(wall.edgeJointsAndForm, 3, 6, 3);
      for (int n = 0; n < 10; ++n) Turn(wall, n);
    }
    if (reversed != mirrored) {
      wall.formwork = swapBits(wall.formwork, 12, 16, 4);
      std::swap(wall.buildoutThickness[0], wall.buildoutThickness[1]);
    }
    return wall;
  }
  static void Turn(WallPlacementRecord& wall, int n) {  // an opening, as it is seen from the other end
    const auto value = [&](int which) -> U16& { return wall.opening[which][n % 5][n / 5]; };
    const int fitting = static_cast<std::int16_t>(value(0)), width = value(1);
    const int start = 5 * wall.length - value(3) - (fitting < 0 ? 0 : width);
    value(0) = static_cast<std::uint16_t>(-fitting);
    value(3) = static_cast<std::uint16_t>(start + (fitting > 0 ? width : 0));  // a mirrored one is placed by its far edge
  }
  SlabPlacementRecord operator()(SlabPlacementRecord slab) const {
    if (turned && slab.openingKind == SlabOpeningKind::Rectangle) std::swap(slab.openingSize[0], slab.openingSize[1]);
    if (slab.shape == MemberShape::Rectangle) {
      Box(slab.outline);
      Box(slab.reference);
      if (turned && slab.longSideDirection != 0) slab.longSideDirection = 3 - slab.longSideDirection;
      return slab;
    }
    for (I32* corners : {slab.outline, slab.reference}) {
      Point(corners[0], corners[1]);
      Point(corners[2], corners[3]);
    }
    if (slab.shape == MemberShape::Arc && mirrored) {  // it lies at the left of its chord
      std::swap(slab.reference[0], slab.reference[2]);
      std::swap(slab.reference[1], slab.reference[3]);
    }
    return slab;
  }
};

inline constexpr Movement kMovements[] = {{"moved", false, false, 1200, 2400},
                                          {"mirrored", true},
                                          {"turned", false, true},
                                          {"turned and mirrored", true, true},
                                          {.name = "placed in another order", .backwards = true}};
