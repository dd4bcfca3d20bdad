// What the panels around the plan say
#pragma once
#include <array>
#include <string>

#include "planedit/placement/project.h"

namespace plan {

const char* NameOfKind(int kind);
std::string StatusText(const Project& project);
const char* GuideText(int prompt);
using KeyTexts = std::array<std::string, 9>;
KeyTexts KeyTextsOf(int item);  // what F1 to F9 do
KeyTexts ShiftKeyTexts();

}  // namespace plan
