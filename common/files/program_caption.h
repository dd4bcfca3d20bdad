// The caption of a program's window: "キープラン入力処理 『building』"
#pragma once
#include <string>
#include <string_view>

std::string ProgramCaption(std::string_view title);  // of the open project; silent, without a name when there is none
