// The program from its start to its end, above the files of a project
#include "gridedit/menu.h"

#include "common/files/old_sizes.h"
#include "common/files/record_files.h"
#include "common/records/member_files.h"
#include "tests/common/project_folder.h"
#include "tests/keys.h"
#include "tests/ui/test_dialog.h"

using namespace platform;

namespace {

struct Program : testing::Test {
  Bench bench;
  ProjectFolder folder;
  std::unique_ptr<TxWindow> frame;
  Window launcher = 0, menu = 0;
  int screen = 1, notices = 0;

  void Start() {
    launcher = bench.Foreign("ランチャー", [this](Message message) {
      notices += message.number == 1024 && message.word == 999;
      return message.number == 1123 ? screen : 0;
    });
    UpdateRecord<DriveSettings>({}, "drv.dat", [&](DriveSettings& drive) { drive.launcher = launcher; });
    frame = StartGridedit();
    frame->Create();
    bench.Pass(0);
    bench.Pass(200);
    menu = FindTopLevel("キープラン入力");
  }
  void Type(std::initializer_list<const char*> texts) {
    for (const char* text : texts) bench.Type(text), bench.Press(Enter);
  }
  bool Ended() const { return FindTopLevel("キープラン入力処理") == 0; }
  KeyPlan Stored() {
    KeyPlan plan{};
    StoreyBlockLimits limits;
    ReadKeyPlan({}, "project", plan, limits);
    return plan;
  }
};

TEST_F(Program, AWholeBuildingIsTypedFromTheKeyboard) {
  folder.Create(2);
  bench.Set({2024, 4, 1, 10, 0, 0});
  Start();
  bench.Press(F5);
  Type({"Fc27", "Fc30"});
  bench.Press(F10);
  bench.Press(F2);
  Type({"2", "X1", "X2", "X3", "6000", "7500"});
  bench.Press(Enter);
  bench.Press(F3);
  Type({"1", "Y1", "Y2", "8000"});
  bench.Press(F10);
  bench.Press(F1);
  Type({"1階", "2階", "4000", "3500", "1500", "", "", "", "", "", ""});
  bench.Press(F10);
  bench.Press(F4);
  bench.Press(Escape);
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_EQ(Stored().x.spans, 1) << "nothing is written yet";

  UpdateRecord<KeyPlan>({}, "project\\kpl.dat", [](KeyPlan& plan) { plan.nextSection[8] = 7; });  // another program, meanwhile
  bench.Press(F10);
  bench.Pass(0);
  EXPECT_TRUE(Ended());
  EXPECT_EQ(notices, 1);
  const KeyPlan plan = Stored();
  EXPECT_EQ((std::vector<int>{plan.x.line, plan.x.line + 4}), (std::vector{0, 1200, 2700, 2700}));
  EXPECT_EQ(plan.y.line[1], 1600);
  EXPECT_EQ(plan.storeyName[2].view(), "2階");
  EXPECT_EQ((std::vector<int>{plan.height, plan.height + 2}), (std::vector{800, 700}));
  EXPECT_EQ(plan.concreteName[1].view(), "Fc30");
  EXPECT_EQ(plan.saved.month, 4);
  EXPECT_EQ(plan.nextSection[8], 7);
  DriveSettings drive{};
  ReadDrvFile({}, drive);
  EXPECT_EQ(drive.gridedit, 0);
}

TEST_F(Program, ClosingAsksBeforeSomethingIsLost) {
  folder.Create(2);
  Start();
  TypeKeys(bench, "[F1][Esc][F2]\n[Esc][F4][Esc][F5][Esc]");  // only looked at
  bench.CloseBox(frame->Handle());
  bench.Pass(0);
  EXPECT_TRUE(Ended());

  Start();
  TypeKeys(bench, "[F3]\n\n\n");
  bench.Type("6500");
  bench.Say(false);
  TypeKeys(bench, "[Esc]");
  EXPECT_TRUE(bench.Boxes().starts_with("確　認！: キープラン入力（水平データ・Ｙスパン）\n\n入力した内容は、"));
  bench.Click(FindTopLevel("キープラン入力（水平データ・Ｙスパン）"), 110);
  for (const Window window : {menu, frame->Handle()}) {
    bench.Say(false);
    bench.CloseBox(window);
    bench.Pass(0);
    EXPECT_TRUE(bench.Boxes().starts_with("確　認！: 変更したキープランは、[F10] 終了 で登録されます。"));
    EXPECT_FALSE(Ended());
  }
  EXPECT_EQ(Stored().y.line[1], 6000 / 5);
  frame->EndSession();
  EXPECT_EQ(Stored().y.line[1], 6500 / 5);
}

TEST_F(Program, MoreStoreysKeepWhatWasConfirmed) {
  folder.Create(1);
  Start();
  bench.Press(F2);
  Type({"2", "X1", "X2", "X3", "6000", "7500", ""});
  bench.Press(F1);
  Type({"地上階", "4200"});
  const Window storeys = FindTopLevel("キープラン入力（垂直データ・階方向）");
  bench.Click(storeys, 603);
  bench.Click(storeys, 201);  // the keyboard stays with the open dialog
  bench.Press(Escape);
  bench.Press(F3);
  Type({"", "3", "", ""});
  bench.Press(Enter);
  EXPECT_TRUE(bench.Boxes().starts_with("注 意！: まず最初に追加された上階部分の"));
  bench.Pass(0);
  EXPECT_EQ(Stored().storeyName[3].view(), "3F") << "at once: the take-off lists no storey without a name";
  Type({"", "2階", "", "", "", "3800", "", "", "", "", ""});
  bench.Press(F10);
  bench.Press(F10);
  bench.Pass(0);
  const KeyPlan plan = Stored();
  EXPECT_EQ(plan.aboveGround, 3);
  EXPECT_EQ(plan.x.line[2], 2700);
  EXPECT_EQ(std::string(plan.storeyName[1].view()) + std::string(plan.storeyName[2].view()), "地上階2階");
  EXPECT_EQ((std::vector<int>{plan.height, plan.height + 3}), (std::vector{840, 840, 760}));
}

TEST_F(Program, TellsOfTheMembersThatDoNotFollow) {
  folder.Create(1);
  for (const PlacementFile* kind : {&kWallFile, &kIsolatedFootingFile}) {  // one of each, on the first floor and in the first layer
    File file = File::Existing(PathOf("project", kind->name));
    const int place = kind->perLayer ? 0 : kind->recordSize;
    StoreyBlockHeader header{};
    file.Read(place, BytesOf(header));
    header.lastInUse = +header.first;
    file.Write(place, BytesOf(header));
  }
  const std::pair<const char*, const char*> cases[] = {
      {"[F1]\n3200\n", "注　意！: 階高が変わりました。"},       {"[F1]\n\n2000\n", "注　意！: 基礎深さが変わりました。"},
      {"[F3]\n\n\n6500\n", "注　意！: スパンが変わりました。"}, {"[F2]2\n\n\nX3\n\n5000\n", ""},  // one more bay moves nothing
      {"[F2]1\n", "注　意！: スパンが変わりました。"},
  };
  for (const auto& [keys, told] : cases) {
    Start();
    TypeKeys(bench, std::string(keys) + "[F10][F10]");
    bench.Pass(0);
    const std::string boxes = bench.Boxes();
    EXPECT_EQ(boxes.substr(0, boxes.find("配置済み")), told);
    ASSERT_TRUE(Ended()) << keys;
  }
  bench.Say(false);
  EXPECT_FALSE(AcceptsOldSizes({}, "project")) << "the walls have their old height: the take-off asks, too";
  bench.Boxes();
  Start();
  TypeKeys(bench, "[F3]\n\n\n7000\n[F10][F1][F3]\n2\n\n\n\n");  // more storeys store the spans, too
  EXPECT_TRUE(bench.Boxes().starts_with("注　意！: スパンが変わりました。"));
  bench.Pass(0);
  TypeKeys(bench, "\n\n\n3300\n\n\n\n=\n[F10][F10]");
  bench.Pass(0);
  EXPECT_EQ(Stored().height[1], 3300 / 5);
  EXPECT_EQ(bench.Boxes(), "") << "no wall stands in the new storey yet";
}

TEST_F(Program, ThePrinterHoldsTheMenu) {
  folder.Create(1);
  Start();
  bench.Click(menu, 202);  // in Mincho
  Type({""});              // and back by Enter
  bench.Press(Down);
  Type({"6", "4", "1"});
  bench.FailStart(2);
  bench.Press(Enter);
  EXPECT_EQ(bench.Boxes(), "ERROR RECCHANGE: Error No. = 2\n");
  bench.Press(F6);
  EXPECT_EQ(bench.Started(), "gridprint.exe\n");
  EXPECT_EQ(Stored().proofDate, 60401);
  bench.Press(F1);
  EXPECT_EQ(FindTopLevel("キープライン入力（垂直データ・階方向）"), 0) << "keys wait for the printer";
  bench.Foreign("プリンタの設定", {});
  bench.Click(menu, 106);
  bench.Press(F6);
  EXPECT_EQ(bench.Started(), "raise プリンタの設定\nraise プリンタの設定\n");

  Post(menu, {1225, 6});
  Post(menu, {1225, 6});  // the printer tells its end twice
  bench.Pass(0);
  bench.Press(F6);
  bench.EndPrograms();  // without a word
  bench.Press(F2);
  EXPECT_NE(FindTopLevel("キープラン入力（水平データ・Ｘスパン）"), 0);
  Send(menu, {1225, 6});
  bench.Press(Escape);
  Send(menu, {11023, 1});
  bench.Pass(0);
  EXPECT_FALSE(Ended());
  Send(menu, {11023, 9999});
  bench.Pass(0);
  EXPECT_TRUE(Ended());
}

TEST_F(Program, RefusesWhatItCannotEdit) {
  struct Case {
    const char* what;
    std::function<void()> spoil;
    std::string boxes;
    bool ends;
  };
  folder.Create(2);
  const KeyPlan sound = Stored();
  const auto store = [&](int aboveGround, int earthwork) {  // as another program might
    KeyPlan plan = sound;
    plan.aboveGround = aboveGround, plan.earthwork = earthwork;
    ASSERT_TRUE(Replace("project\\kpl.dat", BytesOf(plan)));
  };
  const auto age = [&] {
    store(2, 0);
    UpdateRecord<TakeoffOptions>({}, "project\\d-hir.dat",
                                 [](TakeoffOptions& options) { options.word[TakeoffOptions::DataVersion] = 690; });
  };
  const Case cases[] = {
      {"no launcher", [&] { screen = 0; }, "", true},
      {"earthwork", [&] { store(2, 1); },
       "警告！: 現在土工事の計算のため、他の階層の基礎を基礎階で使用しています。\n\n"
       "キープラン入力は“基礎のコピー処理”で復旧処理後に使用可能となります。\n",
       true},
      {"51 storeys", [&] { store(51, 0); },
       "Error !: このプログラムは、50 階建仕様となっております。\n\n現在ご使用のデータは、許容量をオーバーするため処理できません。\n",
       true},
      {"old data", age, "Error !: このデータは、使用出来ません！\n", false},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.what);
    screen = 1;
    test.spoil();
    Start();
    EXPECT_EQ(bench.Boxes(), test.boxes);
    EXPECT_EQ(Ended(), test.ends);
  }
  const KeyPlan before = Stored();
  bench.Press(F1);
  bench.Press(F10);  // only closes
  bench.Pass(0);
  EXPECT_TRUE(Ended());
  EXPECT_EQ(std::memcmp(&before, std::make_unique<KeyPlan>(Stored()).get(), sizeof before), 0);
}

TEST_F(Program, RunsOnce) {
  bench.Foreign("キープラン入力処理 『テスト』", {});
  EXPECT_EQ(StartGridedit(), nullptr);
  EXPECT_EQ(bench.Boxes(), "Message: 現在実行中です！\n");
  EXPECT_EQ(bench.Started(), "raise キープラン入力処理 『テスト』\n");
}

}  // namespace
