// What a section program tells the window that started it: the word of UM_SECTION_REGISTERED
#pragma once

namespace ui {

struct SectionAnswer {
  bool registered;  // else sections were changed
  int count;        // 0: it has ended without any

  static constexpr SectionAnswer Of(int word) { return {word >> 16 == 1, word & 0xFFFF}; }
  constexpr int Word() const { return int{registered} << 16 | count; }
  constexpr bool ChangesPlacedMembers() const { return !registered && count != 0; }
};

}  // namespace ui
