#include "gridedit/storey_count.h"

#include "common/records/member_files.h"
#include "gridedit/left_behind.h"
#include "tests/common/project_folder.h"
#include "tests/ui/test_dialog.h"
#include "ui/messages.h"

namespace {

class StoreyCount : public testing::Test {  // the dialog above one that notes its report
 protected:
  StoreyCount() {
    folder_.Create(8, 1, 2);
    StoreyBlockLimits limits{};
    EXPECT_TRUE(ReadDrvFile({}, session_.drive) && ReadKeyPlan({}, "project", plan_, limits) &&
                ReadKojFile({}, "project", session_.project));
    session_.saved = plan_;
    owner_.message = [this](ui::Message sent) {
      if (sent.number == UM_KEYPLAN_CHILD_DONE) report_ += std::to_string(sent.word) + "/" + std::to_string(sent.value);
      return 0;
    };
    owner_.Create();
    dialog_ = static_cast<Kpl_12*>(&owner_.Open(std::make_unique<Kpl_12>(owner_, session_)));
    bench_.Pass(0);
  }
  void Confirm(std::initializer_list<const char*> texts) {
    for (const char* text : texts) bench_.Type(text), bench_.Press(platform::Enter);
  }

  platform::Bench bench_;
  ProjectFolder folder_;
  Session session_;
  KeyPlan& plan_ = session_.plan;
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
  Confirm({"1", "9", "2"});
  bench_.Type("3");
  bench_.Click(dialog_->Handle(), 110);  // Enter is not needed
  EXPECT_EQ(report_, "201/1");
  EXPECT_TRUE(bench_.Boxes().starts_with("注 意！: まず最初に追加された上階部分の"));
  EXPECT_EQ(Storeys(plan_), 12);
  StoreyBlockLimits limits{};
  KeyPlan saved{};
  ASSERT_TRUE(ReadKeyPlan({}, "project", saved, limits));
  EXPECT_EQ(saved.foundationLayers, 3);
}

TEST_F(StoreyCount, AnotherSplitOfTheStoreysMovesNoFile) {
  const auto written = [] { return platform::Written("project\\u-c.dat"); };
  const long long before = written();
  dialog_->Focus(202);
  Confirm({"9", "1", "1"});
  bench_.Press(platform::F10);
  EXPECT_EQ(report_, "201/1");
  EXPECT_EQ(session_.project.basements, 1);
  EXPECT_EQ(written(), before);
  EXPECT_EQ(bench_.Boxes(), "");
}

TEST_F(StoreyCount, AsksBeforeMembersAreInAnotherStoreyOrInNone) {
  const auto asked = [&](const StoreyCounts& counts) {
    bench_.Say(false);
    const bool may = MayChangeStoreys({}, "project", plan_, counts);
    EXPECT_EQ(bench_.Boxes().empty(), may);
    return !may;
  };
  EXPECT_FALSE(asked({0, 1, 0, 1})) << "there is none";
  {
    platform::File beams = platform::File::Existing(PathOf("project", kBeamFile.name));  // one on the second floor: storey 4 of 10
    StoreyBlockHeader header{};
    beams.Read(4 * kBeamFile.recordSize, BytesOf(header));
    header.lastInUse = +header.first;
    beams.Write(4 * kBeamFile.recordSize, BytesOf(header));
  }
  const struct {
    StoreyCounts counts;
    bool asked;
  } cases[] = {{{0, 2, 2, 1}, false}, {{0, 1, 2, 1}, true}, {{2, 12, 2, 3}, false}, {{0, 8, 3, 1}, true}, {{0, 9, 1, 1}, true}};
  for (const auto& [counts, expected] : cases) EXPECT_EQ(asked(counts), expected) << counts.aboveGround << " " << counts.basements;

  ASSERT_TRUE(UpdateRecord<KeyPlan>({}, "project\\kpl.dat", [](KeyPlan& plan) { plan.nextSection[3] = 2; }));
  plan_.nextSection[3] = 2;
  ColumnSectionRecord section{};
  section.name.set("C1");  // registered for the highest storey
  ASSERT_TRUE(platform::File::Existing("project\\r-c.dat").Write((SectionRecord(10, 250, 1) - 1) * 220LL, BytesOf(section)));
  EXPECT_TRUE(asked({0, 7, 2, 1}));

  dialog_->Focus(201);
  Confirm({"", "7", "", ""});
  bench_.Say(false);
  bench_.Press(platform::F10);
  EXPECT_TRUE(bench_.Boxes().starts_with("注　意！: 部材と断面は、下から数えて同じ位置の階（層）に残ります。"));
  EXPECT_EQ(std::pair(Storeys(plan_), report_), std::pair(10, std::string())) << "as before, and still open";
}

}  // namespace
