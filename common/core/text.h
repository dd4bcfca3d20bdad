// Columns of text on Shift-JIS bytes
#pragma once
#include <string>
#include <string_view>

void PadRight(int width, std::string& text);  // cut or filled to the width; half a character becomes a blank
void PadLeft(int width, std::string& text);
std::string Padded(std::string_view text, int width);  // to the right
void IncrementName(std::string& name);                 // "AW09" becomes "AW10"
