// How the detail lists name and draw the bars of a build-out, and call the members that are not ordinary ones
#pragma once
#include <string>
#include <string_view>

std::string_view BuildoutBarName(int memberKind, int barKind);  // of a column 1, beam 2, slab 3 or wall 6
std::string BuildoutBarShape(int memberKind, int barKind, int flags);
std::string_view MemberKindName(int code);  // 401 "傾斜柱"
