#include "gridedit/span_dialogs.h"

#include "tests/gridedit/data_dialog.h"

using namespace platform;

namespace {

struct Spans : DataDialog<SpanDialog> {
  std::vector<int> Lines(const GridAxis& grid, int count) { return {grid.line, grid.line + count}; }
};

TEST_F(Spans, AGridIsTypedFromTheKeyboard) {
  Open<Kpl_2>();
  EXPECT_TRUE(dialog->Enabled(301));
  EXPECT_FALSE(dialog->Enabled(302));
  Confirm({"3", "A", "B", "C", "D", "6003", ""});
  EXPECT_EQ(dialog->Focused(), 203);
  EXPECT_EQ(dialog->Text(203), " 6003") << "proposed";
  bench.Type("7500");
  bench.Press(F10);  // takes what is still being typed
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_EQ(Lines(session.plan.x, 5), (std::vector{0, 1200, 2400, 3900, 3900}));
  EXPECT_EQ(session.plan.x.line[30], 3900);
  EXPECT_EQ(session.plan.x.name[3].view(), "D");
  EXPECT_EQ(log, "message 1225 +0");
}

TEST_F(Spans, RefusesWhatIsNoGrid) {
  constexpr const char* kCountX = "Ｘ方向スパン数は、1～30以内で入力して下さい。\n";
  struct Case {
    bool x;
    std::vector<const char*> entered;
    const char* typed;
    std::string boxes;
    int focus;
  };
  const std::string error = "ERROR: ";
  const Case cases[] = {
      {true, {"31"}, "", "ERROR !: " + std::string(kCountX) + error + kCountX, 101},
      {false,
       {"-1"},
       "",
       error + "Ｙ方向スパン数は、1～30以内で入力して下さい。\n" + error + "Ｙ方向スパン数は、1～30以内で入力して下さい。\n",
       101},
      {true, {"2", "A", "B"}, "", error + "Ｘ方向通り名称は、3個入力して下さい。\n", 303},
      {false, {"2", "A", "B"}, "", error + "Ｙ方向スパン長さは、2個入力して下さい。\n", 201},
      {false, {"1", "A", "", "5000"}, "", error + "Ｙ方向通り名称は、2個入力して下さい。\n", 302},
      {false, {"1", "A", "B"}, "4.5", error + "Ｙ方向スパン長さは、1個入力して下さい。\n", 201},  // metres
      {true, {"1", "A", "B"}, "-5", error + "スパン長さは、1～32,767 の範囲内で入力して下さい。\n", 201},
      {true, {"1", "A", "B", "-5"}, "40000", "ERROR !: スパン長さは、1～32,767 の範囲内で入力して下さい。\n", 0},
  };
  for (const Case& test : cases) {
    session.plan = {};
    if (test.x)
      Open<Kpl_2>();
    else
      Open<Kpl_3>();
    for (const char* text : test.entered) Confirm({text});
    bench.Type(test.typed);
    bench.Press(F10);
    EXPECT_EQ(bench.Boxes(), test.boxes);
    EXPECT_EQ(session.plan.x.line[1], test.focus ? 0 : 8000);
    if (test.focus == 0) continue;  // accepted, and gone
    EXPECT_EQ(dialog->Focused(), test.focus);
    dialog->Close();
  }
}

TEST_F(Spans, FewerSpansEmptyTheOthers) {
  session.plan.x.spans = 5;
  for (int j = 0; j <= 5; ++j) session.plan.x.line[j] = 1200 * j, session.plan.x.name[j].set("X");
  Open<Kpl_2>();
  Confirm({"3"});
  EXPECT_EQ(dialog->Text(204) + dialog->Text(305), "");
  EXPECT_FALSE(dialog->Enabled(204));
  bench.Press(F10);
  EXPECT_EQ(session.plan.x.spans, 3);
  EXPECT_EQ(session.plan.x.line[5], 3600);
}

TEST_F(Spans, TheYGridRunsUpward) {
  session.plan.y.spans = 3;
  const struct {
    int key, from, x, y;
  } cases[] = {{Shift + Up, 302, 201, 303}, {Shift + Left, 302, 301, 201}, {Shift + Right, 201, 202, 302}, {Shift + Down, 201, 302, 304}};
  session.plan.x = session.plan.y;
  for (const bool x : {true, false}) {
    if (x)
      Open<Kpl_2>();
    else
      Open<Kpl_3>();
    for (const auto& test : cases) {
      dialog->Focus(test.from);
      bench.Press(test.key);
      EXPECT_EQ(dialog->Focused(), x ? test.x : test.y) << test.key;
    }
    dialog->Close();
  }
}

TEST_F(Spans, EqualsCopiesTheFieldBefore) {
  session.plan.x.spans = 2;
  session.plan.x.line[1] = session.plan.x.line[2] = 1000;
  Open<Kpl_2>();
  dialog->Focus(201);
  bench.Type("=");
  EXPECT_EQ(dialog->Text(201), " 5000");
  dialog->Focus(202);
  bench.Type("=");
  EXPECT_EQ(dialog->Text(202), " 5000");
}

}  // namespace
