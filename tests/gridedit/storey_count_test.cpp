#include "gridedit/storey_count.h"

#include "gridedit/dialog.h"
#include "tests/common/project_folder.h"
#include "tests/ui/test_dialog.h"
#include "ui/messages.h"

namespace {

class StoreyCount : public testing::Test {  // the dialog above one that notes its report
 protected:
  StoreyCount() {
    folder_.Create(8, 1, 2);
    StoreyBlockLimits limits{};
    EXPECT_TRUE(ReadKeyPlan({}, "project", plan_, limits) && ReadKojFile({}, "project", project_));
    owner_.message = [this](ui::Message sent) {
      if (sent.number == UM_KEYPLAN_CHILD_DONE) report_ += std::to_string(sent.word) + "/" + std::to_string(sent.value);
      return 0;
    };
    owner_.Create();
    dialog_ = static_cast<Kpl_12*>(&owner_.Open(std::make_unique<Kpl_12>(owner_, IDA_ACCEL_1, "project", plan_, project_)));
    bench_.Pass(0);
  }
  void Confirm(std::initializer_list<const char*> texts) {
    for (const char* text : texts) bench_.Type(text), bench_.Press(platform::Enter);
  }

  platform::Bench bench_;
  ProjectFolder folder_;
  KeyPlan plan_{};
  ProjectRecord project_{};
  TestDialog owner_{nullptr, ui::Layout{"", 0, 0, {}, {}, {}}, std::span<const ui::KeyCommand>(), platform::Shape::Program};
  Kpl_12* dialog_ = nullptr;
  std::string report_;
};

constexpr const char* kTooHigh = "Error !: 設定階数が大きすぎます。\n\nこのプログラムは、塔屋＋地上＋地下 <= 50 階の仕様です。\n";
constexpr const char* kImpossible = "Error !: 設定出来ません。\n";

TEST_F(StoreyCount, ShowsTheCountsAndRefusesImpossibleOnes) {
  EXPECT_EQ(dialog_->Text(152), "地上      8 階 ・・・");
  EXPECT_EQ(dialog_->Text(203), " 2");
  dialog_->Focus(201);
  const struct {
    const char *text, *told;
    int focus;
  } entries[] = {{"51", kTooHigh, 201}, {"-1", kImpossible, 201}, {"1a", kImpossible, 201}, {"30", "", 202},
                 {"30", "", 203},       {"0", "", 204},           {"0", kImpossible, 204},  {"61", kTooHigh, 204}};
  for (const auto& [text, told, focus] : entries) {
    Confirm({text});
    EXPECT_EQ(bench_.Boxes(), told) << text;
    EXPECT_EQ(dialog_->Focused(), focus) << text;
  }
  EXPECT_FALSE(dialog_->Enabled(110));
  Confirm({"2"});
  EXPECT_EQ(dialog_->Focused(), 110);
  bench_.Press(platform::F10);  // sixty storeys
  EXPECT_EQ(bench_.Boxes(), kTooHigh);
  EXPECT_EQ(dialog_->Focused(), 201);
  bench_.Press(platform::Escape);
  EXPECT_EQ(report_, "201/0");
  EXPECT_EQ(Storeys(plan_), 10);
}

TEST_F(StoreyCount, ChangesTheProject) {
  dialog_->Focus(201);
  Confirm({"1", "9", "2", "3"});
  bench_.Press(platform::Enter);
  EXPECT_EQ(report_, "201/1");
  EXPECT_TRUE(bench_.Boxes().starts_with("注 意！: まず最初に追加された上階部分の"));
  EXPECT_EQ(Storeys(plan_), 12);
  StoreyBlockLimits limits{};
  KeyPlan saved{};
  ASSERT_TRUE(ReadKeyPlan({}, "project", saved, limits));
  EXPECT_EQ(saved.foundationLayers, 3);
}

TEST_F(StoreyCount, AnotherSplitOfTheStoreysMovesNoFile) {
  const auto written = [] { return platform::File::Existing("project\\u-c.dat").Written(); };
  const long long before = written();
  dialog_->Focus(202);
  Confirm({"9", "1", "1"});
  bench_.Press(platform::F10);
  EXPECT_EQ(report_, "201/1");
  EXPECT_EQ(project_.basements, 1);
  EXPECT_EQ(written(), before);
  EXPECT_EQ(bench_.Boxes(), "");
}

}  // namespace
