#include "gridedit/names_dialog.h"

#include "tests/gridedit/data_dialog.h"

using namespace platform;

namespace {

struct Names : DataDialog<Kpl_5> {};

TEST_F(Names, ConcreteIsNamedByItsStrength) {
  const std::string refused = "Error !: コンクリート強度は、（N/m㎡）の単位で入力して下さい！\n\n    例：Fc24\n";
  Open();
  for (const char* name : {"Fc24", "FC24", "24", "Fc24S"}) {
    dialog->Focus(101);
    Confirm({name});
    EXPECT_EQ(bench.Boxes() + dialog->Text(101), name);
  }
  for (const char* name : {"Fc210", "Fc12", "Fc", "Fc2 4", "Fc２４"}) {
    dialog->Focus(101);
    Confirm({name});
    EXPECT_EQ(bench.Boxes(), refused) << name;
    EXPECT_EQ(dialog->Text(101), "Fc24S");
  }
  dialog->Focus(108);
  Confirm({"Fc30"});
  EXPECT_EQ(dialog->Focused(), 204);
  bench.Press(F10);
  EXPECT_EQ(session.plan.concreteName[0].view(), "Fc24S");
  EXPECT_EQ(session.plan.concreteName[7].view(), "Fc30");
}

TEST_F(Names, NamesOfTheSystemAndCategories) {
  session.plan.tallyName[0].set("基礎");
  session.plan.tallyName[1].set("柱");
  Open();
  dialog->Focus(203);
  Confirm({"普通型枠"});
  EXPECT_EQ(bench.Boxes(), "注　意！: システム上で使用する型枠名称です。\n\nなるべく変更しないで下さい。！\n");
  EXPECT_EQ(dialog->Focused(), 204);
  dialog->Focus(302);
  Confirm({"基礎"});
  EXPECT_EQ(bench.Boxes(), "Error !: 同一の集計区分名称を登録することは出来ません！\n");
  Confirm({"柱", "大梁"});
  EXPECT_EQ(dialog->Focused(), 304);
  bench.Type("階段踊り場");  // ten bytes
  bench.Press(F10);
  EXPECT_EQ(session.plan.formworkName[2].view(), "普通型枠");
  EXPECT_EQ(session.plan.tallyName[2].view(), "大梁");
  EXPECT_EQ(session.plan.tallyName[3].view(), "階段踊り場");
}

}  // namespace
