// Columns of text on Shift-JIS bytes
#pragma once
#include <string>

void PadRight(int width, std::string& text);  // cut or filled to the width; half a character becomes a blank
void PadLeft(int width, std::string& text);
void IncrementName(std::string& name);  // "AW09" becomes "AW10"
