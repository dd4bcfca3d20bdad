#include "common/files/today.h"

#include "platform/desktop.h"

namespace {

int Weekday(int year, int month, int day) {                            // the year begins in March, so that the leap day is its last
  constexpr int kDaysBefore[] = {0, 3, 2, 5, 0, 3, 5, 1, 4, 6, 2, 4};  // of the month, in whole weeks less
  if (month < 3) --year;
  return (year + year / 4 - year / 100 + year / 400 + kDaysBefore[month - 1] + day) % 7;
}

}  // namespace

void GetToday(TodayRecord& today) {
  constexpr std::string_view kNames[] = {"日", "月", "火", "水", "木", "金", "土"};
  const platform::Time now = platform::Now();
  const int weekday = Weekday(now.year, now.month, now.day);
  today = {now.year, now.month, now.day, weekday, kNames[weekday]};
}
