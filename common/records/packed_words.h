// Words of the specification that hold more than one number
#pragma once

struct CodedCount {  // 213: 2 bars D13. In bend and anchorage rules: the rule and a number of bars
  int code, number;
  static constexpr CodedCount Of(int word) { return {word / 100, word % 100}; }
  constexpr int Word() const { return code * 100 + number; }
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
