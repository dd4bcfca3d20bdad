#include "gridedit/storey_dialog.h"

#include "common/core/number.h"
#include "tests/gridedit/data_dialog.h"

using namespace platform;

namespace {

struct StoreyDialog : DataDialog<Kpl_1> {
  void Build(int basements, int aboveGround, int penthouses, int layers) {
    KeyPlan& plan = session.plan;
    plan.basements = basements, plan.aboveGround = aboveGround, plan.penthouses = penthouses, plan.foundationLayers = layers;
    plan.concreteName[0].set("Fc24"), plan.concreteName[1].set("Fc27");
    Open();
  }
  void Fill() {  // every value that F10 asks for
    KeyPlan& plan = session.plan;
    for (int s = 0; s <= kMostStoreys; ++s) {
      plan.concrete[s] = plan.columnConcrete[s] = 1;
      plan.foundationDepth[s] = s < 2 ? 300 : 0;
      if (s) plan.height[s - 1] = 700, plan.storeyName[s].set(Format("%dF", s));
    }
  }
};

TEST_F(StoreyDialog, ABuildingIsTypedFromTheKeyboard) {
  Build(1, 2, 0, 2);
  EXPECT_EQ(dialog->Text(201) + dialog->Text(202) + dialog->Text(203), "B1F1F2F");
  EXPECT_FALSE(dialog->Enabled(204));
  Confirm({"", "", "3階"});
  EXPECT_EQ(dialog->Focused(), 301);
  Confirm({"3003", "", "-1"});  // the second takes the proposal
  EXPECT_EQ(bench.Boxes(), "ERROR !: ※　各階高さは、1～32,767 の範囲内で入力して下さい。\n");
  Confirm({"4000", "1500", "1800"});
  EXPECT_EQ(dialog->Focused(), 400);
  Confirm({""});
  EXPECT_EQ(dialog->Text(1400), "Fc24") << "the columns of the same storey";
  bench.Press(Up);
  EXPECT_EQ(bench.Beeps(), 1);
  bench.Press(Down);
  Confirm({"", "", ""});
  EXPECT_EQ(dialog->Focused(), 110);
  bench.Press(Enter);
  EXPECT_EQ(bench.Boxes(), "");

  const KeyPlan& plan = session.plan;
  EXPECT_EQ(plan.storeyName[0].view(), "基礎階");
  EXPECT_EQ(plan.storeyName[3].view(), "3階");
  EXPECT_EQ((std::vector<int>{plan.height, plan.height + 4}), (std::vector{600, 600, 800, 0}));
  EXPECT_EQ((std::vector<int>{plan.foundationDepth, plan.foundationDepth + 3}), (std::vector{300, 360, 0}));
  EXPECT_EQ((std::vector<int>{plan.concrete, plan.concrete + 5}), (std::vector{1, 2, 2, 2, 0}));
  EXPECT_EQ((std::vector<int>{plan.columnConcrete, plan.columnConcrete + 5}), (std::vector{1, 2, 2, 2, 0}));
  EXPECT_EQ(plan.concreteCopy, 1);
  EXPECT_EQ(log, "message 1225 +0");
}

TEST_F(StoreyDialog, WhatIsMissingIsShownOnItsPage) {
  Fill();
  const struct {
    std::function<void(KeyPlan&)> lack;
    const char* text;
    int focus;
  } cases[] = {
      {[](KeyPlan& plan) { plan.height[19] = 0; }, "各階高さは、全ての階層分入力して下さい。", 320},
      {[](KeyPlan& plan) { plan.height[21] = 0; }, "各階高さは、全ての階層分入力して下さい。", 302},
      {[](KeyPlan& plan) { plan.foundationDepth[0] = 0; }, "基礎深さは入力必須項目です。\n\n全ての階層分入力して下さい。", 350},
      {[](KeyPlan& plan) { plan.concrete[3] = 7; }, "コンクリート種類は、全ての階層分入力して下さい。", 403},
      {[](KeyPlan& plan) { plan.columnConcrete[22] = 0; }, "柱コンクリート種類は、全ての階層分入力して下さい。", 1402},
  };
  const KeyPlan full = session.plan;
  for (const auto& test : cases) {
    session.plan = full;
    test.lack(session.plan);
    Build(0, 22, 0, 1);
    bench.Press(F10);
    EXPECT_EQ(bench.Boxes(), Format("ERROR: %s\n", test.text));
    EXPECT_EQ(dialog->Focused(), test.focus);
    dialog->Close();
  }
}

TEST_F(StoreyDialog, PagesOfTwentyStoreys) {
  Fill();
  Build(0, 21, 0, 1);
  bench.Type("地階");  // a page takes what was typed on it
  bench.Press(F1);
  EXPECT_EQ(dialog->Text(201), "21F");
  EXPECT_FALSE(dialog->Enabled(202));
  bench.Press(PageUp);
  EXPECT_EQ(bench.Beeps(), 1);
  dialog->Focus(301);
  bench.Press(Shift + Down);
  EXPECT_EQ(dialog->Focused(), 320);
  EXPECT_EQ(dialog->Text(220) + dialog->Text(201), "20F地階");
  bench.Press(Shift + Up);
  EXPECT_EQ(dialog->Text(201), "21F");
  dialog->Focus(350);
  bench.Press(Shift + Down);
  EXPECT_EQ(dialog->Focused(), 350) << "nothing lies below the foundation";
  dialog->Focus(301);
  bench.Type("3.1");  // metres
  bench.Press(F10);
  EXPECT_EQ(bench.Boxes(), "ERROR: 各階高さは、全ての階層分入力して下さい。\n");
  Confirm({"3100"});
  EXPECT_EQ(dialog->Focused(), 350) << "the next column begins on the first page";
  Confirm({""});
  EXPECT_EQ(dialog->Focused(), 400) << "one layer has one depth";
  bench.Press(F10);
  EXPECT_EQ(session.plan.height[20], 620);
}

TEST_F(StoreyDialog, EqualsTakesTheStoreyBelowFromThePageBefore) {
  Fill();
  KeyPlan& plan = session.plan;
  plan.storeyName[20].set("機械"), plan.height[19] = 800, plan.concrete[20] = plan.columnConcrete[20] = 2;
  std::fill_n(plan.foundationDepth, 21, 360);
  Build(0, 22, 0, 22);
  dialog->Focus(401);
  bench.Press(Down);
  dialog->Focus(402);
  bench.Press('=');  // without Enter
  dialog->Focus(420);
  bench.Press(Enter);
  EXPECT_EQ(dialog->Text(501), "21");
  bench.Press(F2);
  EXPECT_EQ(dialog->Text(402), "Fc27") << "another page does not drop it";
  for (const int id : {201, 301, 351, 401, 1401}) {
    bench.Press(F1);
    dialog->Focus(id);
    bench.Press('=');
    bench.Press(Enter);
  }
  bench.Press(F10);
  EXPECT_EQ(plan.storeyName[21].view(), "機械");
  EXPECT_EQ((std::vector<int>{plan.height[20], plan.foundationDepth[21], plan.concrete[21], plan.columnConcrete[21]}),
            (std::vector{800, 360, 2, 2}));
}

TEST_F(StoreyDialog, ConcreteIsPickedFromAList) {
  Build(0, 2, 0, 1);
  dialog->Focus(401);
  const Window list = dialog->Handle() + 1;  // the last window that was opened
  bench.Pick(list, 200, 1);
  EXPECT_EQ(dialog->Text(401) + dialog->Text(1401), "Fc27Fc27");
  EXPECT_EQ(dialog->Focused(), 402);
  EXPECT_EQ(dialog->Text(402), "Fc27") << "proposed";
  bench.Pick(list, 200, 4);
  EXPECT_EQ(bench.Boxes(), "ERROR !: コンクリート種類を選択して下さい。\n");
  dialog->Focus(201);
  bench.Pick(list, 200, 0);  // it is closed
  EXPECT_EQ(dialog->Focused(), 201);
}

TEST_F(StoreyDialog, ColumnsGoAlongWithTheConcreteOfTheirStorey) {
  Fill();
  Build(0, 3, 0, 1);
  dialog->Focus(1403);
  bench.Press(Down);  // columns of their own
  dialog->Focus(402);
  bench.Press(Down);
  EXPECT_EQ(dialog->Text(1402), "Fc27");
  Confirm({""});
  EXPECT_EQ(dialog->Focused(), 403);
  bench.Press(F10);
  EXPECT_EQ((std::vector<int>{session.plan.concrete, session.plan.concrete + 4}), (std::vector{1, 1, 2, 1}));
  EXPECT_EQ((std::vector<int>{session.plan.columnConcrete, session.plan.columnConcrete + 4}), (std::vector{1, 1, 2, 2}));
}

}  // namespace
