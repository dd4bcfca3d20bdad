// Today as the reports write it
#pragma once
#include <string_view>

struct TodayRecord {
  int year, month, day, weekday;
  std::string_view weekdayName;
};  // weekday 0: Sunday, "日"
void GetToday(TodayRecord& today);
