#include "companions/calcpad/calcpad.h"

#include <gtest/gtest.h>

#include "platform/bench/bench.h"

using namespace platform;

namespace {

TEST(Calcpad, CalculatesWhatIsTyped) {
  Bench bench;
  Calcpad calcpad;
  calcpad.Create();
  bench.Pass(0);
  const struct {
    const char *keys, *shown;
  } cases[] = {{"2*(", "2"},
               {"0.6*0.6*3.5=", "1.26"},
               {"0.1+0.2=", "0.3"},
               {"10/4-1=", "1.5"},
               {"5+*3=", "15"},
               {"7=8=", "8"},
               {"1..25+=", "2.5"},
               {"1/3=", "0.33333333333"},
               {"1/0=", "エラー"},
               {"999999999999*9=", "エラー"},
               {"5-5=", "0"},
               {"12C3", "3"},
               {"1000000/0.5=", "2000000"}};
  for (const auto& [keys, shown] : cases) {
    bench.Press(Delete);
    bench.Type(keys);
    const std::string text = calcpad.Text(200);
    EXPECT_EQ(text.substr(text.find_first_not_of(' ')), shown) << keys;
  }
  bench.Press(Escape);
  EXPECT_EQ(FindTopLevel("『Qarvo』電卓"), 0);
}

}  // namespace
