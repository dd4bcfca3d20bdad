// Starting the other programs of the suite
#pragma once
#include <string_view>

#include "platform/desktop.h"

namespace ui {

// A failed start is told under `errorCaption`. `process`: that of a program started now.
bool StartProgram(platform::Window owner, std::string_view program, std::string_view errorCaption, int* process = nullptr);
// Brings the window with this caption to the front, or starts the program.
bool RaiseOrStart(platform::Window owner, std::string_view caption, std::string_view program, std::string_view errorCaption,
                  int* process = nullptr);

inline constexpr const char* kCalculatorTitle = "『Qarvo』電卓";
void OpenCalculator(platform::Window owner);
void CloseCalculator();

}  // namespace ui
