// A wall as it is edited: one value a word, in millimetres
#pragma once
#include <array>
#include <cstddef>
#include <cstdint>

namespace plan {

struct WallEditRecord {
  enum Edge { Top, Bottom, Start, End };
  enum Form { FillsPanel = 1, Hanging, Standing, OneFreeEnd, BothEndsFree };
  using Word = std::int32_t;

  Word section;
  Word block, lintelOverhang, lintelDepth, jambWidth;  // of block walls; depth 1: up to the wall's top
  Word outline[4];                                     // diagonal: half thickness, 0, start trim, end trim
  Word frameStart, frameBottom, frameEnd, frameTop;    // in the elevation
  Word length, height, topLevel;                       // level relative to the floor above
  Word shape, dummy;
  Word formwork[5];  // lower face, upper face, start end, far end, bottom edge
  Word concreteKind;
  Word opening[9][10];       // fitting, width, height, x, y, vertical, horizontal, diagonal bars, through flag
  Word openingExtra[2][10];  // of an arc wall opening 9 holds centre x, y, start, end angle, radius, rise
  Word axis[4];
  Word joint[4];  // by edge: bars anchored there
  Word extraLength[2];
  Word wallForm;
  Word endVerticalCount[2], endVerticalDiameter[2], endBarPlaces;
  Word endHorizontalCount, endHorizontalDiameter;
  Word sideBarOption;
  Word throughHorizontalCount, throughHorizontalDiameter, throughVerticalCount, throughVerticalDiameter;
  Word junctionCount[3][3], junctionDiameter[3][3];  // L, T and cross shape: double row 1, row 2, single
  Word dowelDiameter[3], dowelSpacing[3], dowelLength[3], dowelMode[3];
  Word endShortening;
  Word lengthFixed, heightFixed, levelFixed;
  Word revealFormwork, verticalLap;
  Word slitClass, slitLeft, slitRight, slitBottom, sealing;
  Word slitAdjust[2];

  Word& operator[](int word) { return reinterpret_cast<Word*>(this)[word]; }
  Word operator[](int word) const { return reinterpret_cast<const Word*>(this)[word]; }
};
static_assert(sizeof(WallEditRecord) == 200 * 4 && offsetof(WallEditRecord, opening) == 24 * 4 &&
              offsetof(WallEditRecord, axis) == 134 * 4 && offsetof(WallEditRecord, junctionCount) == 157 * 4 &&
              offsetof(WallEditRecord, endShortening) == 187 * 4 && offsetof(WallEditRecord, slitAdjust) == 198 * 4);

}  // namespace plan
