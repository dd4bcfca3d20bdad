// The sections of the sample building, as they stand in its drawings
#pragma once
#include <string_view>

bool RegisterSections(std::string_view folder);  // of the project; false: told
