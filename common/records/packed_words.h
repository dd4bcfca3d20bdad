// Words of the estimation specification that hold more than one number
#pragma once
#include "common/core/le.h"

// How a length follows from a bar: a mode in the upper half of the word, a value in the lower. A word of 0 is no length.
struct LengthSpec {
  enum Mode {
    kSymbol,       // the value is a Symbol
    kDiameters,    // a multiple of the bar's diameter
    kMillimetres,  // signed
    kHook,         // of 90, 135 or 180 degrees
    kBeamDepth     // the effective depth, which only the beam knows
  };
  enum Symbol { kNoSymbol, kGeneral, kBottomBar, kLap };  // the tables of anchorages

  static LengthSpec Of(int word) {
    LengthSpec length;
    length.word = word;
    return length;
  }
  static LengthSpec Of(Mode mode, int value) { return Of(mode * 0x10000 + (value & 0xFFFF)); }
  int mode() const { return word >> 16; }  // a damaged word may have any other
  int value() const { return mode() == kMillimetres ? static_cast<std::int16_t>(word & 0xFFFF) : word & 0xFFFF; }
  bool IsHook() const { return mode() == kHook; }

  I32 word;
};
static_assert(Image<LengthSpec, 4>);

struct CodedCount {  // 213: 2 bars D13. In bend and anchorage rules: the rule and a number of bars
  int code, number;
  static constexpr CodedCount Of(int word) { return {word / 100, word % 100}; }
  constexpr int Word() const { return code * 100 + number; }
};

struct RevealFormwork {  // in the openings of walls
  bool taken;
  int kind;  // one of the key plan's, from 0
  static constexpr RevealFormwork Of(int word) { return {word >> 16 != 0, word & 0xFFFF}; }
  constexpr int Word() const { return taken << 16 | kind; }
};

struct TieBarSpec {  // spacer bars of a wall, in mm; the pitch in steps of 5
  int diameter, pitch, length;
  static constexpr TieBarSpec Of(int word) {
    const unsigned bits = static_cast<unsigned>(word);
    return {static_cast<int>(bits >> 16) / 1000, static_cast<int>(bits >> 16) % 1000 * 5, static_cast<int>(bits & 0xFFFF)};
  }
  constexpr int Word() const {
    return static_cast<int>(static_cast<unsigned>(diameter * 1000 + pitch / 5) << 16 | static_cast<unsigned>(length));
  }
};
static_assert(TieBarSpec{13, 302, 1200}.Word() == 855901360 && TieBarSpec::Of(855901360).pitch == 300);
