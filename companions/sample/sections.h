// The sections and fittings of the sample building, as they stand in its drawings
#pragma once
#include <string_view>

enum Fitting { kWindow = 1, kDoor };

// Of the project; false: told
bool RegisterSections(std::string_view folder);
bool RegisterFittings(std::string_view folder);
