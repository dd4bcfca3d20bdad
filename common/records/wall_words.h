// The words of a placed wall that hold more than one value
#pragma once
#include <utility>

#include "common/records/members.h"
#include "common/records/stored_arc.h"

template <std::size_t Count>
constexpr std::array<int, Count> FormworkKinds(int word) {  // of a wall's faces or a stair's parts, the lowest bits first; 0: none
  std::array<int, Count> kinds{};
  for (int& kind : kinds) kind = std::exchange(word, word >> 4) & 15;
  return kinds;
}

enum class WallFace { Bottom, End, Start, Left, Right, Last = Right };  // left and right of a wall along x: above and below

struct WallFormwork {
  static constexpr std::size_t kFaces = static_cast<std::size_t>(WallFace::Last) + 1;
  std::array<int, kFaces> kind{};
  constexpr int& operator[](WallFace face) { return kind[static_cast<std::size_t>(face)]; }
  constexpr int operator[](WallFace face) const { return kind[static_cast<std::size_t>(face)]; }
  static constexpr WallFormwork Of(int word) { return {FormworkKinds<kFaces>(word)}; }
  constexpr int Word() const {
    int word = 0;
    for (std::size_t face = kFaces; face-- > 0;) word = word << 4 | (kind[face] & 15);
    return word;
  }
};

enum class WallForm { FillsPanel = 1, Hanging, Standing, OneFreeEnd, BothEndsFree };

struct WallEdges {
  bool top = false, bottom = false, start = false, end = false;  // the bars are anchored there
  WallForm form{};
  static constexpr WallEdges Of(int word) {
    return {word >> 12 != 0, (word >> 9 & 7) != 0, (word >> 6 & 7) != 0, (word >> 3 & 7) != 0, static_cast<WallForm>(word & 7)};
  }
  constexpr int Word() const { return top << 12 | bottom << 9 | start << 6 | end << 3 | static_cast<int>(form); }
  constexpr bool IsKnown() const { return form >= WallForm::FillsPanel && form <= WallForm::BothEndsFree; }
  constexpr bool IsPartHigh() const { return form == WallForm::Hanging || form == WallForm::Standing; }
  constexpr bool ReachesNextStorey() const { return IsKnown() && !IsPartHigh(); }
};

struct WallFixed {  // what a change of sections leaves alone
  bool length = false, height = false, level = false;
  bool goesOnAtStart = false, goesOnAtEnd = false;  // as it was set: it is one with the next when nothing divides them any more
  static constexpr WallFixed Of(int word) { return {(word & 1) != 0, (word & 2) != 0, (word & 4) != 0, (word & 8) != 0, (word & 16) != 0}; }
  constexpr int Word() const { return length + 2 * height + 4 * level + 8 * goesOnAtStart + 16 * goesOnAtEnd; }
};

struct WallSlits {
  int widthClass = 0;  // 0: 15 mm, then in steps of 5
  bool start = false, end = false, bottom = false;
  static constexpr WallSlits Of(int word) { return {word / 10, (word % 10 & 4) != 0, (word % 10 & 2) != 0, (word % 10 & 1) != 0}; }
  constexpr int Word() const { return widthClass * 10 + 4 * start + 2 * end + bottom; }
  constexpr bool Any() const { return start || end || bottom; }
};

struct WallOpening {  // in mm; without a width or a height there is none
  int fitting = 0;    // negative: mirrored; 0: a free opening
  int width = 0, height = 0;
  int x = 0, y = 0;  // from the wall's start, of a mirrored fitting to its far edge; from the wall's bottom
  int verticalBars = 0, horizontalBars = 0, diagonalBars = 0;  // BarCounts
  bool runsThrough = false;                                    // the vertical ones, over the height of the wall
  constexpr int NearEdge() const { return fitting < 0 ? x - width : x; }
  constexpr void MoveNearEdgeTo(int at) { x += at - NearEdge(); }
};
inline constexpr int kWallOpenings = 10;
int OpeningsOf(const WallPlacementRecord& wall);  // that it may have: a curved one keeps its arc in the place of the last
WallOpening OpeningAt(const WallPlacementRecord& wall, int n);
void SetOpening(WallPlacementRecord& wall, int n, const WallOpening& opening);

StoredArc ArcOf(const WallPlacementRecord& wall);
void SetArc(WallPlacementRecord& wall, const StoredArc& arc);  // after its axis

struct WallExtraLengths {  // added to each bar, in mm
  int vertical = 0, horizontal = 0;
};
WallExtraLengths ExtraLengthsOf(const WallPlacementRecord& wall);
void SetExtraLengths(WallPlacementRecord& wall, WallExtraLengths lengths);

inline bool IsBlockWall(const WallSectionRecord& section) { return section.typeCode.Kind() == kBlockWall; }
inline WallFormwork FormworkOf(const WallPlacementRecord& wall, const WallSectionRecord& section) {  // kept, but not needed, by block walls
  return IsBlockWall(section) ? WallFormwork{} : WallFormwork::Of(wall.formwork);
}
inline bool IsShearWall(const WallSectionRecord& section) { return section.typeCode.Kind() == kShearWall; }
