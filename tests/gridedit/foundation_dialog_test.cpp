#include "gridedit/foundation_dialog.h"

#include "tests/gridedit/data_dialog.h"

using namespace platform;

namespace {

struct Foundation : DataDialog<Kpl_4> {};

TEST_F(Foundation, DefaultsOfTheBuilding) {
  session.plan.columnThickening = 80;
  Open();
  EXPECT_EQ(dialog->Text(150), "L/10");
  EXPECT_EQ(dialog->Text(205) + dialog->Text(206), " 3.012.0");
  EXPECT_EQ(dialog->Focused(), 202) << "the first that takes an entry";
  bench.Click(dialog->Handle(), 201);
  bench.Type("5");  // read-only
  bench.Press(Enter);
  EXPECT_EQ(dialog->Text(201), "   80");
  EXPECT_TRUE(bench.Boxes().starts_with("注　意！: ここで入力する基礎柱のふかしの値は、70mm 未満"));
  Confirm({"2"});
  EXPECT_EQ(bench.Boxes(), "ERROR !: 基礎の種類は、\n 0 --> 直接基礎、 1 --> 杭基礎\nで入力して下さい。\n");
  EXPECT_EQ(dialog->Text(202), "0");
  Confirm({"1"});
  EXPECT_EQ(dialog->Text(203) + dialog->Text(202), "杭基礎");
  EXPECT_EQ(dialog->Focused(), 204);
  bench.Press(Up);
  EXPECT_EQ(bench.Beeps(), 3);
  for (int i = 0; i < 6; ++i) bench.Press(Down);
  bench.Press(Enter);
  EXPECT_EQ(dialog->Text(150), "L/4");
  bench.Type("5");
  bench.Press(F10);
  EXPECT_EQ(session.plan.haunchDivisor, 4);
  EXPECT_EQ(session.user.haunchDivisor, 4);
  EXPECT_EQ(session.plan.foundationKind, 1);
  EXPECT_EQ(session.plan.jointSpans, 50 * 65536 + 120);
}

TEST_F(Foundation, TheSpansOfOneJoint) {
  Open();
  bench.Press(F10);
  EXPECT_EQ(session.plan.jointSpans, 30 * 65536 + 120);
  EXPECT_EQ(session.plan.haunchDivisor, 0);
  const struct {
    int field;
    const char *typed, *boxes;
    int focus;
  } cases[] = {{205, "32.0", "Error !: 0.0ｍ以上、32.0ｍ以内で入力して下さい。\n", 205},
               {205, "6", "", 206},
               {206, "5.9", "Error !:  6.0ｍ以上、32.0ｍ以内で入力して下さい。\n", 206},
               {206, "6", "", 110}};
  Open();
  for (const auto& test : cases) {
    dialog->Focus(test.field);
    Confirm({test.typed});
    EXPECT_EQ(bench.Boxes(), test.boxes);
    EXPECT_EQ(dialog->Focused(), test.focus);
  }
}

}  // namespace
