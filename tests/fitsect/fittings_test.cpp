// Fittings are registered by keys, and what the files hold afterwards
#include "fitsect/fittings_dialog.h"

#include <unistd.h>

#include "common/files/record_files.h"
#include "common/records/member_files.h"
#include "common/records/wall_words.h"
#include "tests/common/project_folder.h"
#include "tests/keys.h"
#include "tests/own_desktop.h"
#include "ui/messages.h"

namespace fitsect {
namespace {

const OwnDesktop ownDesktop;

struct Fittings : testing::Test {
  platform::Bench bench;
  ProjectFolder folder;
  std::unique_ptr<R_T_1> dialog;
  int screen = 768 * 65536 + 1024, closed = 0;

  void SetUp() override {
    folder.Create(1);
    const platform::Window launcher = bench.Foreign("menu", [&](platform::Message message) {
      closed += message.number == UM_FITTINGS_CLOSED && message.word == 909;
      return message.number == UM_LAUNCHER_QUERY ? screen : 0;
    });
    UpdateRecord<DriveSettings>({}, "drv.dat", [&](DriveSettings& drive) { drive.launcher = drive.fittingsListener = launcher; });
  }
  void Start(std::string_view keys = "") {
    dialog = nullptr;
    dialog = StartFitsect();
    dialog->Create();
    bench.Pass(0);
    TypeKeys(bench, keys);
  }
  KeyPlan Plan() {
    KeyPlan plan{};
    StoreyBlockLimits limits;
    ReadKeyPlan({}, "project", plan, limits);
    return plan;
  }
  std::string Stored() {  // "row name W H sill shape sealing"
    FittingTable table{};
    ReadFittingTable({}, "project", table);
    std::string text;
    for (int at = 0; at < kRows; ++at) {
      if (FirstFreeRow(table, at + 1) == at + 1) continue;
      text += Format("%d %s %d %d %d %d %x; ", at + 1, table.name[at].bytes, +table.width[at], +table.height[at], +table.sill[at],
                     static_cast<int>(OpeningShape{table.shape[at]}), +table.sealing[at]);
    }
    return text;
  }
};

constexpr const char* kFour = "[F1]AW1\n1\n1800\n1200\n900\nSD1\n1\n900\n2000\n0\nSD2\n3\n1800\n2000\n0\n800\n1000\nAW3\n2\n800\n1000\n";
constexpr const char* kFourStored =
    "1 AW1 1800 1200 900 1 20002; 2 SD1 900 2000 0 1 20002; 3 SD2 1800 2000 0 3 20002; 4 ･･････ 800 1000 0 -1 0; 5 AW3 800 0 1000 2 1; ";

TEST_F(Fittings, AreStoredBesideWhatOthersRegisteredMeanwhile) {
  Start(kFour);
  EXPECT_EQ(dialog->Text(226), "AW4");  // proposed, and dropped
  EXPECT_EQ(dialog->Text(kCount), "  5/300");
  EXPECT_EQ(StartFitsect(), nullptr);
  UpdateRecord<KeyPlan>({}, "project\\kpl.dat", [](KeyPlan& plan) { plan.nextSection[3] = 9; });
  TypeKeys(bench, "[F10]");
  EXPECT_EQ(Stored(), kFourStored);
  EXPECT_EQ(std::tuple(+Plan().nextSection[8], +Plan().nextSection[3], closed, bench.Boxes()), std::tuple(6, 9, 1, ""));

  Start("[F1][F8]\n5\n2400\n2100\n0\n600\n900\n700\n1100\n[Shift+Tab][Shift+Tab]↑↑↑↑");  // a second time; up to the further row
  bench.Say(true);
  TypeKeys(bench, "[F7]");
  EXPECT_EQ(dialog->Focused(), 211);
  TypeKeys(bench, "[F10]");
  EXPECT_EQ(Stored(),
            "1 AW1 1800 1200 900 1 20002; 2 SD1 900 2000 0 1 20002; 5 AW3 800 0 1000 2 1; "
            "6 AW4 2400 2100 0 5 20002; 7 ･･････ 600 900 0 -1 0; 8 ･･････ 700 1100 0 -1 0; ");
  screen = 0;
  EXPECT_EQ(StartFitsect(), nullptr);
}

TEST_F(Fittings, APlacedOpeningAsksForWhatItNeedsAfterAChange) {
  Start("[F1]AW1\n1\n1800\n1200\n900\nAW2\n1\n900\n900\n900\n[F10]");
  {
    platform::File walls = platform::File::Existing("project\\u-w.dat");  // one in the storey, with AW1 mirrored
    StoreyBlockHeader header{};
    walls.Read(kWallFile.recordSize, BytesOf(header));
    header.lastInUse = +header.first;
    WallPlacementRecord wall{};
    SetOpening(wall, 1, {.fitting = -1, .width = 1800, .height = 1200});
    ASSERT_TRUE(walls.Write(kWallFile.recordSize, BytesOf(header)) &&
                walls.Write((header.first - 1LL) * kWallFile.recordSize, BytesOf(wall)));
  }
  const std::string otherSizes = "注　意！: 建具の寸法が変わりました。",
                    gone = "注　意！: 配置済みの壁の開口に、削除された建具が使われています。";
  const std::pair<const char*, std::string> cases[] = {{"↑AW9\n[F10]", ""},
                                                       {"↑\n\n2000\n[F10]", ""},  // AW2 stands in no wall
                                                       {"↑[F7][F10]", ""},
                                                       {"↑\n\n2000\n[F10]", otherSizes},
                                                       {"↑\n\n\n1300\n[F10]", otherSizes},
                                                       {"↑\n\n\n\n300\n[F10]", otherSizes},
                                                       {"↑[F7][F10]", gone},
                                                       {"AW5\n1\n500\n500\n0\n[F10]", gone}};  // in the row of AW1
  for (const auto& [keys, told] : cases) {
    Start("[F1]");
    if (std::string_view(keys).find("[F7]") != std::string_view::npos) bench.Say(true);
    TypeKeys(bench, keys);
    const std::string boxes = bench.Boxes();
    EXPECT_TRUE(told.empty() ? boxes.find("注　意！") == boxes.npos : boxes.find(told) != boxes.npos) << keys << boxes;
    EXPECT_EQ(platform::Remove("project\\refit.due"), told == otherSizes) << "the take-off asks, too";
  }
  const platform::File plan = platform::File::Existing("project\\u-w.dat");  // open in the plan editor
  Start("[F1]NEW\n1\n900\n900\n0\n[F10]");
  EXPECT_EQ(bench.Boxes(), "") << "no wall can have it yet";
  bench.Say(true);
  Start("[F1]↑[F7][F10]");
  EXPECT_NE(bench.Boxes().find(gone), std::string::npos);
}

TEST_F(Fittings, WrongEntriesAreToldAndLeaveTheField) {
  Start(std::string(kFour) + "[F10]");
  const struct {
    const char *keys, *told;
    int focus;
  } cases[] = {
      {"\n6\n", "ERROR !: 建具の形状タイプは", 227},
      {"↑↑\n4\n", "ERROR !: 建具タイプを変更する場合は", 212},
      {"↓X\n[Shift+Tab]↑\n3\n", "ERROR !: この建具タイプは", 227},
      {"\n1\n0\n", "", 228},
      {"\n1\n32768\n", "入力エラー！: 入力可能範囲を越えています。\n\n   ( 0 ～ 32,767 )", 228},
      {"\n1\n900\n\n", "", 229},
      {"\n1\n900\n900\n-1\n", "入力エラー！: 入力可能範囲", 230},
  };
  for (const auto& [keys, told, focus] : cases) {
    Start(std::string("[F1]") + keys);
    const std::string boxes = bench.Boxes();
    EXPECT_TRUE(*told ? boxes.starts_with(told) : boxes.empty()) << keys << boxes;
    EXPECT_EQ(dialog->Focused(), focus) << keys;
  }
  Start("[F1]\n1\n");
  bench.Say(true);  // too small indeed
  TypeKeys(bench, "30\n");
  EXPECT_EQ(std::pair(dialog->Focused(), dialog->Text(228)), std::pair(228, std::string()));
  bench.Say(false);
  TypeKeys(bench, "30\n500\n0\n");
  bench.Say(true);
  TypeKeys(bench, "[Esc]");
  EXPECT_EQ(Stored(), kFourStored);
}

TEST_F(Fittings, SealingIsEnteredOrReset) {
  Start("[F1]");
  bench.Click(dialog->Handle(), kSealingOn);
  TypeKeys(bench, "A1\n1\n900\n900\n0\n11\n3[Tab]4\n\n2\n[F8]\n[F8]\n[F8]\n[F10]");
  EXPECT_EQ(bench.Boxes(), "入力エラー！: 入力可能範囲を越えています。\n\n   ( 0 ～ 10 )\n");
  EXPECT_EQ(Stored(), "1 A1 900 900 0 1 40003; 2 A2 900 0 0 2 3; ");
  Start();
  bench.Say(true);
  bench.Click(dialog->Handle(), kResetSealing);
  TypeKeys(bench, "[F10]");
  EXPECT_EQ(Stored(), "1 A1 900 900 0 1 20002; 2 A2 900 0 0 2 1; ");
}

TEST_F(Fittings, ThePageFollowsTheFocus) {
  Start("[PageDown][PageDown][PageUp]");
  EXPECT_EQ(dialog->Text(kRowNumbers), " 11:");
  TypeKeys(bench, "[F1]↓↓↓↓↓↓↓↓↓W1\n4\n900\n900\n0\n500\n400\n[PageDown]");
  EXPECT_EQ(std::tuple(dialog->Text(kRowNumbers), dialog->Focused(), dialog->Text(246)), std::tuple("  3:", 246, "W2"));
  bench.Click(dialog->Handle(), 241);  // the name of the further row
  EXPECT_EQ(dialog->Focused(), 240);
  Rows rows;
  EXPECT_EQ(std::tuple(rows.HasRoom(298, Shape::TallMiddle), rows.HasRoom(299, Shape::TallMiddle), rows.HasRoom(300, Shape::TallStart)),
            std::tuple(true, false, false));
}

TEST_F(Fittings, NothingThatWasTypedGoesWithoutAWord) {
  Start("[F1]D7\n1\n950\n[F10]");
  EXPECT_EQ(std::tuple(Stored(), dialog->Focused(), bench.Beeps()), std::tuple("", 204, 1)) << "it has no height";
  Start("[F1]AW1\n[Tab]1800\n1200\n900[F10]");  // without a shape; the sill without Enter
  EXPECT_EQ(std::tuple(Stored(), dialog->Focused(), bench.Beeps()), std::tuple("", 202, 1));
  TypeKeys(bench, "1\n\n");
  bench.Type("1300");
  bench.Click(dialog->Handle(), kEnd);
  EXPECT_EQ(Stored(), "1 AW1 1800 1300 900 1 20002; ");

  Start();
  bench.CloseBox(dialog->Handle());
  EXPECT_FALSE(dialog->Shown()) << "nothing is lost";
  Start("[F1]SD1\n1\n900\n2000\n0\n");
  for (const bool drop : {false, true}) {
    bench.Say(drop);
    bench.CloseBox(dialog->Handle());
    EXPECT_EQ(bench.Boxes(), "注 意！: 新規に入力したデータは、登録されません。\n処理を終了しますか？\n");
    EXPECT_EQ(dialog->Shown(), !drop);
  }
  Start("[F1]SD1\n1\n900\n2000\n0\n");
  dialog->EndSession();
  EXPECT_EQ(Stored(), "1 AW1 1800 1300 900 1 20002; 2 SD1 900 2000 0 1 20002; ");
}

TEST_F(Fittings, AnUnfinishedOneIsStillThereNextTime) {
  Start("[F1]\n3\n1800\n2000\n0\n[F10]");  // without a name and without its further part
  EXPECT_EQ(std::tuple(Stored(), dialog->Focused(), bench.Beeps()), std::tuple("", 201, 1)) << "no wall would take it";
  TypeKeys(bench, "SD1[F10]");
  Start("[F1]800\n1000\n[F10]");
  EXPECT_EQ(Stored(), "1 SD1 1800 2000 0 3 20002; 2 ･･････ 800 1000 0 -1 0; ");
}

TEST_F(Fittings, ARoundOneKeepsNoHeightFromBefore) {
  Start("[F1]A\n[Tab]800\n500\n0\n↑[Tab]2\n[F10]");  // the sizes first, the shape afterwards
  EXPECT_EQ(Stored(), "1 A 800 0 0 2 2; ");
}

TEST_F(Fittings, AFileCutShortIsToldAndNotTakenForFewerFittings) {
  Start(std::string(kFour) + "[F10]");
  ASSERT_EQ(truncate("project/r-t.dat", 6000), 0);
  Start("[F10]");
  EXPECT_NE(bench.Boxes().find("r-t.dat"), std::string::npos);
  EXPECT_EQ(std::pair(platform::File::ReadOnly("project\\r-t.dat").Size(), +Plan().nextSection[8]), std::pair(6000LL, 6));

  Start();  // the way out: all is cleared and entered again
  bench.Say(true);
  TypeKeys(bench, std::string("[F6]") + kFour + "[F10]");
  EXPECT_EQ(Stored(), kFourStored);
}

TEST_F(Fittings, AFileThatCannotBeWrittenLosesNothing) {
  Start(kFour);
  ASSERT_EQ(std::rename("project/r-t.dat", "project/away"), 0);
  TypeKeys(bench, "[F10]");
  EXPECT_TRUE(bench.Boxes().starts_with("Error !: *** ｵｰﾌﾟﾝ ｴﾗｰ"));
  ASSERT_EQ(std::rename("project/away", "project/r-t.dat"), 0);
  TypeKeys(bench, "[F10]");
  EXPECT_EQ(Stored(), kFourStored);

  ASSERT_EQ(std::rename("project/r-t.dat", "project/away"), 0);
  Start("[F1]X\n1\n900\n900\n0\n");  // on an empty table, since the file was not to be had
  ASSERT_EQ(std::rename("project/away", "project/r-t.dat"), 0);
  TypeKeys(bench, "[F10]");
  EXPECT_EQ(std::pair(Stored(), closed), std::pair(std::string(kFourStored), 1));

  bench.Say(true);
  TypeKeys(bench, "[F6]");
  EXPECT_EQ(std::pair(Stored(), +Plan().nextSection[8]), std::pair(std::string(), 1));
}

}  // namespace
}  // namespace fitsect
