// A wall as it is edited: every value by itself, in millimetres
#pragma once
#include <array>
#include <span>

#include "common/records/wall_words.h"
#include "plan/model/members.h"
#include "plan/model/units.h"

namespace plan {

struct WallEditRecord {
  using Bars = BarCount;
  struct Opening : WallOpening {
    std::array<int, 2> supplement{};  // goes with it, unread
  };
  struct Dowels {
    int diameter = 0, spacing = 0;  // a pitch or a count
    Mm length = 0;
    int mode = 0;  // 1: a count in the first two rows, a pitch in the third
  };
  using JunctionBars = std::array<std::array<Bars, 3>, 3>;  // L, T and cross shape: two rows for double walls, one for single
  struct Choices {                                          // which the next new wall takes over
    int concreteKind = 0;                                   // 0: the key plan's
    int endBarPlaces = 0;                                   // 0: at one end, 1: at both
    int sideBarOption = 0;                                  // SideBars
    JunctionBars junctions{};
    std::array<Dowels, 3> dowels{};
    int revealFormwork = 0;
    int verticalLap = 0;  // UprightLap
    WallSlits slits;
    int sealing = 0;  // faces
    Mm slitAdjustHorizontal = 0, slitAdjustVertical = 0;
  };

  int section = 0;
  bool block = false;
  Mm lintelOverhang = 0, lintelDepth = 0, jambWidth = 0;           // of block walls; depth 1: up to the wall's top
  std::array<Mm, 4> outline{};                                     // diagonal: half thickness, 0, start trim, end trim
  Mm frameStart = 0, frameBottom = 0, frameEnd = 0, frameTop = 0;  // in the elevation
  Mm length = 0, height = 0, topLevel = 0;                         // level relative to the floor above
  Mm endShortening = 0;                                            // since it was loaded
  MemberShape shape{};
  bool dummy = false;
  Segment axis{};
  StoredArc arc;
  WallFormwork formwork;
  WallEdges edges;
  WallFixed fixed;
  std::array<Opening, kWallOpenings> opening{};
  WallExtraLengths extraLength;
  std::array<Bars, 2> endVertical{};
  Bars endHorizontal, throughHorizontal, throughVertical;
  Choices choices;

  int OpeningRows() const { return shape == MemberShape::Arc ? kWallOpenings - 1 : kWallOpenings; }
  std::span<Opening> Openings() { return std::span(opening).first(static_cast<std::size_t>(OpeningRows())); }
};

}  // namespace plan
