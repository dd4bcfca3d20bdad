// The sample building's papers for somebody without a screen
#pragma once
#include <string_view>

bool TakeOff(std::string_view folder);  // with takeoffcalc and tallyrun; false: told
bool PrintReports();                    // plan, estimation specification and quantities of the open project, named on the terminal
