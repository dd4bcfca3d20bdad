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

struct BarWord {
  CountedBars<U16> bars;
  U16 group;  // of the estimation specification
};
struct PieceWord {  // how long each piece of a hoop is, in mm, and how many it has
  U16 length, count;
};
