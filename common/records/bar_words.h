// The words of sections that tell their bars
#pragma once
#include "common/core/le.h"

template <class Word>
struct CountedBars : Word {  // their number and their diameter: 413 is 4 bars D13
  using Word::operator=;
  int Count() const { return *this / 100; }
  int Kind() const { return Count(); }  // of hoops and stirrups, which have the way they are bent there
  int Diameter() const { return *this % 100; }
};
struct DiameterPair : I32 {  // 1013: D10 and D13 in turn; 1300 or 13: D13 alone
  using I32::operator=;
  int First() const { return *this / 100; }
  int Second() const { return *this % 100; }
};
struct HoopPitch : I32 {
  using I32::operator=;
  int Millimetres() const { return *this % 10000; }
};

struct BarCount {  // the same where a wall keeps it, and in memory
  int count = 0, diameter = 0;
  static constexpr BarCount Of(int word) { return {word / 100, word % 100}; }
  constexpr int Word() const { return count * 100 + diameter; }
};

struct BarCode {  // of a row of bars; group and size are those of the estimation specification
  enum Kind { kOrdinary, kSpiral, kWelded, kMarked = 9 };
  int group = 0, kind = 0, size = 0;
  static constexpr BarCode Of(int word) { return {word >> 16, (word & 0xFFFF) / 100, (word & 0xFFFF) % 100}; }
  constexpr int Word() const { return group * 0x10000 + kind * 100 + size; }
  constexpr bool Exists() const { return kind != 0 || size != 0; }
};

struct PitchedBar {  // 100200: D10@200
  int diameter = 0, pitch = 0;
  static constexpr PitchedBar Of(int word) { return {word / 10000, word % 10000}; }
  constexpr int Word() const { return diameter * 10000 + pitch; }
};

struct CrossingBars {  // BarCount: upright bars where walls meet, at a corner, a tee, a cross
  U16 doubled[3][2];   // of walls with two layers; where one line is enough it is the first
  I32 single[3];
  bool operator==(const CrossingBars&) const = default;
};
static_assert(Image<CrossingBars, 24>);

struct BarWord {
  CountedBars<U16> bars;
  U16 group;  // of the estimation specification
};
struct PieceWord {  // how long each piece of a hoop is, in mm, and how many it has
  U16 length, count;
};
