// How the detail lists name a bar, draw its shape, and call the members that are not ordinary ones
#pragma once
#include <string>
#include <string_view>

std::string_view ArrangementName(int arrangement);              // 1 to 57: "上端筋"
std::string BarShape(int shape);                                // 1 to 126: a picture of three characters
std::string_view BuildoutBarName(int memberKind, int barKind);  // of a column 1, beam 2, slab 3 or wall 6
std::string BuildoutBarShape(int memberKind, int barKind, int flags);
std::string_view MemberKindName(int code);  // 401 "傾斜柱"
