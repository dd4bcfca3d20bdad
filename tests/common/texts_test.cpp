#include <gtest/gtest.h>

#include "common/core/number.h"
#include "common/core/sjis.h"
#include "common/core/text.h"
#include "common/files/today.h"
#include "platform/bench/bench.h"

namespace {

std::string Changed(void (*change)(std::string&), std::string text) {
  change(text);
  return text;
}
std::string Padded(void (*pad)(int, std::string&), int width, std::string text) {
  pad(width, text);
  return text;
}

TEST(Texts, AreRewritten) {
  const struct {
    std::string found;
    const char* expected;
  } cases[] = {
      // clang-format off
      {Changed(FormatThousands, "1234567.6"), "1,234,568"}, {Changed(FormatThousands, "999"), "999"},
      {Changed(FormatThousands, "-1234"), "-1,234"},        {Changed(FormatThousands, "-0.4"), "-0"},
      {Changed(IncrementName, "AW09"), "AW10"},             {Changed(IncrementName, "SD99"), "SD100"},
      {Changed(IncrementName, "W1A"), "W2"},                {Changed(IncrementName, "12"), "13"},
      {Changed(IncrementName, "ABCD999"), "ABCD999"},       {Changed(IncrementName, "AB"), ""},
      {Changed(IncrementName, "1A2"), "1A3"},
      {Padded(PadLeft, 5, "12"), "   12"},                  {Padded(PadLeft, 2, "123"), "123"},
      {Padded(PadRight, 3, "ABCDE"), "ABC"},                {Padded(PadRight, 5, "AB"), "AB   "},
      {Padded(PadRight, 5, "基礎階"), "基礎 "},             // no half character
      // clang-format on
  };
  for (std::size_t i = 0; i < std::size(cases); ++i) EXPECT_EQ(cases[i].found, cases[i].expected) << "case " << i;
}

TEST(Texts, GiveTheirNumbers) {
  EXPECT_EQ(Number("  12a"), 12);
  EXPECT_EQ(Number("-7"), -7);
  EXPECT_EQ(Number("a"), 0);
  EXPECT_EQ(Number("99999999999"), 2147483647);
  EXPECT_DOUBLE_EQ(Real(" 3.25m"), 3.25);
  EXPECT_EQ(Real("nan"), 0);
  for (const char* name : {"Fc24", "24", "Fc-24", "Fc24S", "土間24", "躯体 24"}) EXPECT_EQ(NumberInName(name), 24) << name;
  EXPECT_EQ(NumberInName("捨てコン"), 0);
  EXPECT_EQ(ParseDigitsWithoutPoint(" 4.00"), 400);
}

TEST(Texts, AreFormattedAtAnyLength) {
  for (const int width : {1, 255, 256, 257, 1000}) EXPECT_EQ(Format("%*d", width, 7), std::string(width - 1, ' ') + "7");
}

TEST(Texts, FillTheirFieldWithoutHalfCharacters) {
  Sjis<6> name;
  name.set("12345");
  name.set("基ソ階");  // the second byte of the second one is a backslash
  EXPECT_EQ(name.view(), "基ソ");
  EXPECT_EQ(name.bytes[4], 0);
  EXPECT_EQ(name.bytes[5], 0);
}

TEST(Today, HasItsWeekday) {
  platform::Bench bench;
  const struct {
    platform::Time time;
    int weekday;
    const char* name;
  } cases[] = {{{2024, 4, 6, 9, 0, 0}, 6, "土"},
               {{2024, 2, 29, 0, 0, 0}, 4, "木"},
               {{2023, 1, 1, 0, 0, 0}, 0, "日"},
               {{2000, 3, 1, 0, 0, 0}, 3, "水"}};
  for (const auto& [time, weekday, name] : cases) {
    bench.Set(time);
    TodayRecord today;
    GetToday(today);
    EXPECT_EQ(today.weekday, weekday);
    EXPECT_EQ(today.weekdayName, name);
  }
}

}  // namespace
