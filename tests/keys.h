// Keys for the bench, written as the README writes them: "[F1]AW1\n1800→[Ctrl+Tab][Space][F10]". A line end is Enter.
#pragma once
#include <gtest/gtest.h>

#include <map>

#include "common/core/number.h"
#include "common/core/sjis.h"
#include "platform/bench/bench.h"

inline int KeyNamed(std::string_view name) {  // 0: none
  using namespace platform;
  // clang-format off
  static const std::map<std::string_view, int> kKeys = {
      {"\n", Enter}, {"Enter", Enter}, {"Esc", Escape}, {"Tab", Tab}, {"Space", Space}, {"←", Left}, {"↑", Up}, {"→", Right}, {"↓", Down},
      {"PageUp", PageUp}, {"PageDown", PageDown}, {"Home", Home}, {"End", End}, {"Insert", Insert}, {"Delete", Delete},
      {"Shift", Shift}, {"Ctrl", Ctrl}, {"Alt", Alt}};
  // clang-format on
  if (const auto known = kKeys.find(name); known != kKeys.end()) return known->second;
  if (const auto plus = name.find('+'); plus != name.npos && plus > 0)
    return KeyNamed(name.substr(0, plus)) + KeyNamed(name.substr(plus + 1));
  if (name.size() > 1 && name[0] == 'F') return F1 - 1 + Number(name.substr(1));
  return name.size() == 1 ? name[0] : 0;
}

inline void TypeKeys(platform::Bench& bench, std::string_view keys) {
  while (!keys.empty()) {
    const bool named = keys[0] == '[';
    const std::string_view key = keys.substr(0, named ? keys.find(']') + 1 : IsLeadByte(keys[0]) ? 2 : 1);
    const int code = named ? KeyNamed(key.substr(1, key.size() - 2)) : key.size() == 2 || key == "\n" ? KeyNamed(key) : 0;
    ASSERT_TRUE(code != 0 || !named) << "no such key: " << keys;
    code != 0 ? bench.Press(code) : bench.Type(key);
    bench.Pass(0);
    keys.remove_prefix(key.size());
  }
}
