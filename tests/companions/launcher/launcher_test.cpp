#include "companions/launcher/launcher.h"

#include "common/files/printing.h"
#include "tests/common/project_folder.h"
#include "tests/own_desktop.h"
#include "tests/ui/test_dialog.h"

using namespace platform;

namespace {

const OwnDesktop ownDesktop;  // programs of others are no hindrance

struct Menu : testing::Test {
  Bench bench;
  ProjectFolder folder;  // where the suite works
  std::unique_ptr<Launcher> launcher;

  void Start() {
    launcher = StartLauncher();
    launcher->Create();
    bench.Pass(0);
  }
  void Confirm(std::initializer_list<const char*> texts) {  // "": what is proposed
    for (const char* text : texts) bench.Type(text), bench.Press(Enter);
  }
  DriveSettings Drive() {
    DriveSettings drive{};
    ReadDrvFile({}, drive);
    return drive;
  }
  KeyPlan Plan(const char* project) {
    KeyPlan plan{};
    StoreyBlockLimits limits;
    ReadKeyPlan({}, project, plan, limits);
    return plan;
  }
};

TEST_F(Menu, ANewProjectIsTypedAndOpen) {
  Start();
  EXPECT_EQ(launcher->Text(301), "（工事を選んで下さい）");
  bench.Press(F1);
  Confirm({"本社／表口ビル", "", "2"});
  bench.Type("12");
  bench.Click(FindTopLevel("新規工事"), 110);
  bench.Pass(0);
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_EQ(launcher->Text(301), "本社／表口ビル");
  EXPECT_NE(FindTopLevel("積算メニュー 『本社／表口ビル』"), 0);
  const KeyPlan plan = Plan("工事\\本社／表口ビル");
  EXPECT_EQ((std::vector<int>{plan.basements, plan.aboveGround, plan.penthouses, plan.foundationLayers}), (std::vector{2, 12, 0, 1}));
  EXPECT_EQ(plan.storeyName[14].view(), "12F");
  EXPECT_EQ(Drive().projectFolder.view(), "工事\\本社／表口ビル");
  EXPECT_EQ(Drive().launcher, launcher->Handle());
}

TEST_F(Menu, WrongEntriesAreToldAndNothingIsOverwritten) {
  folder.Create(3);
  Start();
  bench.Press(F1);
  Confirm({"", "A", "project", "-1", "51", "0", "0"});
  EXPECT_EQ(
      bench.Boxes(),
      "ERROR !: 工事名称を入力して下さい。\nERROR !: 階数は、0～50 以内で入力して下さい。\nERROR !: 階数は、0～50 以内で入力して下さい。\n"
      "ERROR !: 階数は、1～50 以内で入力して下さい。\n");
  Confirm({"40", "20", "6"});
  bench.Press(F10);
  EXPECT_EQ(bench.Boxes(), "ERROR !: 階数の合計は、50 以内で入力して下さい。\n");
  Confirm({"7", "0"});
  bench.Press(F10);
  EXPECT_EQ(bench.Boxes(), "Error !: このフォルダーには、既に工事データがあります。\n");
  EXPECT_EQ(Plan("project").aboveGround, 3);
  bench.Press(Escape);
  bench.Pass(0);
  EXPECT_EQ(launcher->Text(301), "テスト") << "the old one is still open";
}

TEST_F(Menu, ProjectsAreChosenWithTheArrows) {
  for (const char* name : {"工事\\A", "工事\\B", "工事\\旧"}) ASSERT_TRUE(CreateProject({}, {name, "ライブラリ", name, 0, 1, 0, 1}));
  UpdateRecord<TakeoffOptions>({}, "工事\\旧\\d-hir.dat", [](TakeoffOptions& options) { options.word[149] = 700; });
  Start();
  bench.Press(F2);
  for (const int key : {Down, Down, Down, Down}) bench.Press(key);
  EXPECT_EQ(bench.Beeps(), 1);
  bench.Press(Enter);
  EXPECT_EQ(bench.Boxes(), "ERROR !: このデータは Ver7.10 以前のデータです。\n\nデータを変更する必要があります！\n");
  Confirm({"なし"});
  EXPECT_EQ(bench.Boxes(), "ERROR !: このフォルダーには、工事データがありません。\n");
  Confirm({"工事"});  // shows what lies in it
  for (const int key : {Down, Down, Up, Enter}) bench.Press(key);
  bench.Pass(0);
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_EQ(launcher->Text(302), "工事\\A");
}

TEST_F(Menu, NoProgramRunsBesideOneThatChangesWhatItKeeps) {
  folder.Create(3);
  for (const char* program : {"gridedit.exe", "specedit.exe", "planedit.exe", "takeoffcalc.exe", "colsect.exe", "tallyprint.exe"})
    bench.Install(program);
  Start();
  const struct {
    int first, second;
    const char* running;  // nullptr: both start
  } cases[] = {{F6, F3, "伏図入力処理"},          {F6, '4', "伏図入力処理"}, {F3, F6, "キープラン入力処理"},
               {'4', F6, "断面登録（柱の登録）"}, {F6, F4, nullptr},         {F3, '4', nullptr},
               {F3, F7, "キープラン入力処理"},    {F4, F7, "積算仕様入力"},  {'4', F7, "断面登録（柱の登録）"},
               {F7, F3, "拾い出し処理"},          {F7, F4, "拾い出し処理"},  {F7, F6, "拾い出し処理"},
               {F7, '4', "拾い出し処理"},         {F7, F8, nullptr}};
  for (const auto& [first, second, running] : cases) {
    bench.Press(first);
    EXPECT_NE(bench.Started(), "");
    bench.Press(second);
    EXPECT_EQ(bench.Started().empty(), running != nullptr);
    EXPECT_EQ(bench.Boxes(), running ? "注　意！: " + std::string(running) + " が起動中です。\n\n終了してから実行して下さい。\n" : "");
    bench.EndPrograms();
  }
  const File printing = BeginPrinting();
  for (const int key : std::initializer_list<int>{F3, F4, F6, F7, '4'}) {
    bench.Press(key);
    EXPECT_EQ(bench.Boxes(), "注　意！: 明細表（印刷） が起動中です。\n\n終了してから実行して下さい。\n");
  }
}

TEST_F(Menu, AFileThatIsLostOrDamagedIsNamed) {
  folder.Create(3);
  bench.Install("planedit.exe");
  const struct {
    const char* name;
    std::size_t size;  // that is left; 0: none
    const char* fault;
  } cases[] = {{"koj.dat", 0, "ｵｰﾌﾟﾝ ｴﾗｰ : "},     {"kpl.dat", 0, "ｵｰﾌﾟﾝ ｴﾗｰ : "},   {"d-hir.dat", 0, "ｵｰﾌﾟﾝ ｴﾗｰ : "},
               {"d-hir.dat", 400, "ﾘｰﾄﾞ ｴﾗｰ  : "}, {"koj.dat", 300, "ﾘｰﾄﾞ ｴﾗｰ  : "}, {"kpl.dat", 900, "ﾘｰﾄﾞ ｴﾗｰ  : "}};
  for (const auto& [name, size, fault] : cases) {
    const std::string path = PathOf("project", name), told = "Error !: *** " + std::string(fault) + path + "\n";
    ASSERT_TRUE(Rename(path, "away"));
    if (size) Replace(path, std::vector<std::byte>(size, std::byte{1}));
    Start();
    EXPECT_EQ(bench.Boxes(), told);
    EXPECT_EQ(launcher->Text(301), "（工事を選んで下さい）");
    bench.Press(F2);
    bench.Press(Enter);  // that folder is proposed
    EXPECT_EQ(bench.Boxes(), told);
    ASSERT_TRUE(Rename("away", path));
    bench.Press(Enter);
    bench.Pass(0);
    EXPECT_EQ(bench.Boxes(), "");
    EXPECT_EQ(launcher->Text(301), "テスト");

    ASSERT_TRUE(Rename(path, "away"));
    bench.Press(F6);
    EXPECT_EQ(bench.Boxes(), size ? "Error !: *** ｵｰﾌﾟﾝ ｴﾗｰ : " + path + "\n" : told);
    EXPECT_EQ(bench.Started(), "");
    ASSERT_TRUE(Rename("away", path));
    launcher = nullptr;
  }
}

TEST_F(Menu, TheProjectStaysWhileAProgramRuns) {
  folder.Create(3);
  Start();
  EXPECT_GT(Send(launcher->Handle(), {1123}) >> 16, 0);
  EXPECT_EQ(Send(launcher->Handle(), {1122}), 0);
  const Window plan = bench.Foreign("伏図入力処理 『テスト』", nullptr);
  bench.Press(F1);
  bench.Press(F2);
  const std::string running = "注　意！: 伏図入力処理 が起動中です。\n\n終了してから実行して下さい。\n";
  EXPECT_EQ(bench.Boxes(), running + running);
  bench.Say(false);
  bench.Press(F10);
  EXPECT_TRUE(launcher->Shown());
  Close(plan);
  bench.Pass(0);
  bench.Press(F10);
  EXPECT_FALSE(launcher->Shown());
}

}  // namespace
