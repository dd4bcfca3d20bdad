// The building with which somebody can look round in the suite before he has entered one of his own
#pragma once
#include <string_view>

inline constexpr const char *kLibrary = "ライブラリ", *kSample = "工事\\見本ビル";  // as the launcher places them

bool BuildSample(std::string_view folder);  // false: told
