// The sample building's quantities for somebody without a screen
#pragma once
#include <string_view>

bool TakeOff(std::string_view folder);  // with takeoffcalc and tallyrun; false: told
bool PrintReports();                    // of the open project, each in a PDF that is named on the terminal
