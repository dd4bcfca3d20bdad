// The estimator chooses with the keyboard, starts the take-off and sees how far it is
#include "common/files/old_sizes.h"
#include "common/files/printing.h"
#include "common/records/single_items.h"
#include "takeoffcalc/main_dialog.h"
#include "takeoffcalc/main_layout.h"
#include "takeoffcalc/progress_dialog.h"
#include "tests/takeoffcalc/frame.h"
#include "tests/ui/test_dialog.h"
#include "ui/messages.h"

using namespace platform;
using Options = TakeoffOptions;

namespace {

const ui::Layout kFrame = {"", 10, 10, {}, {}, {}};

class RunTest : public testing::Test {
 protected:
  RunTest() {
    launcher = bench.Foreign("『Qarvo』", [](Message) { return 1; });
    EXPECT_TRUE(OpenProject({}, project.folder, project.folder, launcher));
    PlaceSmallBuilding(project);
    project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.nextMiscItem = 2; });
    BuildoutLineRecord line = {};
    line.concreteKind = line.concretePlaces = 1;
    line.concreteVolume = 1.5;
    SingleMiscIndexRecord item = {};
    item.name.set("M1");
    item.places = item.tallyGroup = 1;
    item.lastStorey = 50;
    item.line[0][0] = 1, item.inUse[0][0] = '1';
    Replace(PathOf(project.folder, "zindx.dat"), std::as_bytes(std::span(&item, 1)));
    Replace(PathOf(project.folder, "z-trn.dat"), std::as_bytes(std::span(&line, 1)));
    frame.message = [this](Message message) { return closed = message.number == UM_CLOSE_FRAME, 0; };
    frame.Create();
  }
  ui::Dialog& Open() { return frame.Open(std::make_unique<Hir_1>(frame)); }
  void Press(std::initializer_list<int> keys) {
    for (int key : keys) bench.Press(key);
  }
  int Option(int word) const { return project.Get<Options>("d-hir.dat").word[word]; }

  Bench bench;
  FrameProject project{3};
  Window launcher = 0;
  TestDialog frame{nullptr, kFrame, {}};
  bool closed = false;
};

}  // namespace

TEST_F(RunTest, ChosenWithTheKeyboardItemsAreTakenOff) {
  ui::Dialog& main = Open();
  EXPECT_EQ(main.Focused(), 101);
  EXPECT_EQ(main.Text(900), "※　F1 ～ F10 の処理を選択して下さい。");
  Press({F1, Down, Enter, Up, Enter});  // from 1F to 2F
  EXPECT_EQ(main.Focused(), 101);
  Press({F2, '-', Enter, Enter, Space, Space, Down, Down, Down, Down, Down, Down});  // columns one by one, then ..
  EXPECT_EQ(main.Focused(), 220);
  EXPECT_EQ(main.Text(154), "◎");
  Press({Space, Enter});
  EXPECT_EQ(main.Focused(), 102);
  Press({F7, Down, F10, F9});
  EXPECT_EQ(main.Text(900), "※　拾い出し処理実行中！　・・・しばらくお待ち下さい");
  EXPECT_EQ(Option(Options::FirstStorey), 2);
  EXPECT_EQ(Option(Options::LastStorey), 3);
  EXPECT_EQ(Option(Options::KindChoice + 3), 2);
  EXPECT_EQ(Option(Options::KindChoice + 5), 1);
  EXPECT_EQ(Option(Options::KindChoice), 0);
  EXPECT_EQ(project.Get<EstimationSpec>("ksn.dat").weldFrom[4][1], 22);

  bench.Pass(3500);
  EXPECT_EQ(bench.Started(), "tallyrun.exe\n");
  bench.Pick(main.Handle(), 202, 3);  // for the next run: this one goes on
  EXPECT_FALSE(main.Enabled(109));
  int positions = 0;
  double columns = 0, items = 0;
  const auto map = project.Get<DetailPageMap>("d-h01.dat");
  for (int slot = 0, group = 0; slot < Option(1) - 1; ++slot) {
    const int code = map.lineCode[slot];
    if (code / 100 == 1) group = code % 100;
    if (code == 500) ++positions;
    if (code == 300) (group == 3 ? columns : items) += project.Get<TakeoffSubtotalRecord>("D-MID.DAT", map.record[slot]).concreteVolume;
  }
  EXPECT_EQ(positions, 4);  // each column its own entry
  EXPECT_DOUBLE_EQ(columns, 4 * 1.26);
  EXPECT_EQ(items, 1.5);
  Post(main.Handle(), {UM_TAKEOFF_DONE, 0});  // the tally has ended
  bench.Pass(0);
  EXPECT_TRUE(main.Enabled(109));
  EXPECT_EQ(main.Focused(), 110);

  bench.Press(F9);
  bench.Pass(3500);
  EXPECT_FALSE(main.Enabled(109));
  bench.EndPrograms();  // without a word
  bench.Pass(1500);
  EXPECT_EQ(bench.Boxes(), "ERROR TALLYRUN: 集計処理が途中で終了しました！\n");
  EXPECT_TRUE(main.Enabled(109));
  bench.Press(F10);
  bench.Pass(0);
  EXPECT_TRUE(closed);
  DriveSettings drive;
  EXPECT_TRUE(ReadDrvFile({}, drive));
  EXPECT_EQ(drive.takeoffcalc, 0);
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(RunTest, EachChoiceIsStoredInItsOwnWord) {
  ui::Dialog& main = Open();
  for (int list = kWeldsOfColumns; list <= kWeldsOfOthers; ++list) main.Select(list, 3 + list - kWeldsOfColumns);  // from D19 on
  main.Tick(kAsCalculated, 0);
  for (const int box : {kInStock, kBarsApart}) main.Tick(box);
  main.Select(kStockFrom, 2);
  main.Select(kFoundationColumns, 9);
  bench.Press(F9);
  EXPECT_EQ(bench.Boxes(), "");
  const std::pair<int, int> words[] = {{360, 1}, {364, 1}, {372, 1}, {376, 1}, {380, 0},  {384, 1},
                                       {388, 1}, {408, 1}, {472, 9}, {492, 2}, {504, 103}};
  for (const auto& [byte, word] : words) EXPECT_EQ(Option(byte / 4), word) << byte;
  const auto spec = project.Get<EstimationSpec>("ksn.dat");
  EXPECT_EQ(std::vector<int>(std::begin(spec.weldFrom[0]), std::end(spec.weldFrom[0])),
            (std::vector{32, 19, 22, 25, 29}));  // the others come first
}

TEST_F(RunTest, AStoreyThatHasNoNameYetIsTakenOff) {
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.storeyName[2].set(""); });
  project.Edit<Options>("d-hir.dat", [](Options& options) { options.word[Options::LastStorey] = 9; });  // of 4
  Open();
  bench.Press(F9);
  EXPECT_EQ(Option(Options::FirstStorey), 1);
  EXPECT_EQ(Option(Options::LastStorey), 4);
}

TEST_F(RunTest, AProjectThatCannotBeTakenOffEndsTheProgram) {
  const KeyPlan sound = project.Get<KeyPlan>("kpl.dat");
  KeyPlan earthwork = sound, tall = sound;
  earthwork.earthwork = 1;
  tall.aboveGround = 51;
  const std::pair<KeyPlan, const char*> cases[] = {{earthwork, "警告！: 現在土工事の計算のため、"},
                                                   {tall, "Error !: このプログラムは、50 階建仕様となっております。"}};
  for (const auto& [plan, told] : cases) {
    closed = false;
    project.Put("kpl.dat", 1, plan);
    Open();
    bench.Pass(0);
    EXPECT_TRUE(bench.Boxes().starts_with(told));
    EXPECT_TRUE(closed);
  }
  project.Put("kpl.dat", 1, sound);
  ASSERT_TRUE(File::Existing(PathOf(project.folder, "ksn.dat")).Cut(8000));
  Open();
  EXPECT_EQ(bench.Boxes(), "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : " + PathOf(project.folder, "ksn.dat") + "\n");
}

TEST_F(RunTest, IncompleteChoicesAreRefused) {
  ui::Dialog& main = Open();
  const std::string before = project.Text("d-hir.dat");
  Press({F2, '-', F10, F9});
  EXPECT_EQ(bench.Boxes(), "ERROR !: 部材が選択されていません。！\n");
  EXPECT_EQ(main.Focused(), 211);
  Press({'+', F3, '-', F10, F9});
  EXPECT_EQ(bench.Boxes(), "ERROR !: 材料が選択されていません。！\n");
  EXPECT_EQ(project.Text("d-hir.dat"), before);

  bench.Press('+');
  for (const char* title : {"伏図入力処理", "キープラン入力処理", "積算仕様入力", "断面登録（建具の登録）", "断面登録（柱の登録）"}) {
    const Window editor = bench.Foreign(title + std::string(" 『テスト』"), {});
    bench.Press(F9);
    EXPECT_EQ(bench.Boxes(), Format("ERROR !: %s が起動中です。\n\n終了してから実行して下さい。\n", title));
    platform::Close(editor);
  }
  {
    const File printing = BeginPrinting();
    bench.Press(F9);
    EXPECT_TRUE(bench.Boxes().starts_with("ERROR !: 明細表（印刷） が起動中です。"));
  }
  MarkOldSizes(project.folder);
  bench.Say(false);
  bench.Press(F9);
  EXPECT_TRUE(bench.Boxes().starts_with("警告！: 変更前の寸法や仕様のままの部材が残っています。"));
  EndOldSizes(project.folder);
  EXPECT_EQ(project.Text("d-hir.dat"), before);
  {
    File::New(PathOf(project.folder, "d-trn.dat"));
    const File held = File::Existing(PathOf(project.folder, "d-trn.dat"));
    bench.Press(F9);
  }
  EXPECT_EQ(bench.Boxes(), "ERROR !: D-TRN.DAT CLEAR ERROR !\n");
  EXPECT_TRUE(main.Enabled(109));
}

TEST_F(RunTest, TheRunCanBeStoppedBetweenTwoKinds) {
  project.StartRun({Options::KindPending + 5});
  project.Edit<Options>("d-hir.dat", [](Options& options) {
    for (int kind = 0; kind < 8; ++kind) options.word[Options::KindChoice + kind] = kind == 5;
  });
  TakeoffSession session;
  EXPECT_TRUE(ReadDrvFile({}, session.drive));
  session.plan = project.Get<KeyPlan>("kpl.dat");
  session.options = project.Get<Options>("d-hir.dat");
  int result = -1;
  frame.message = [&](Message message) { return result = message.word, 0; };

  ui::Dialog* progress = &frame.Open(std::make_unique<Hir_2>(frame, session, nullptr));
  EXPECT_EQ(progress->Text(157), "     0件 : 120000件");
  bench.Press(Escape);
  bench.Say(false);
  bench.Pass(1100);
  EXPECT_EQ(bench.Boxes(), "確　認！: 処理を中断しますか？\n");
  bench.Pass(100);  // it goes on with the kind it was about to begin
  EXPECT_EQ(progress->Text(157), "     1件 : 119999件");
  EXPECT_EQ(progress->Text(155), "   1");
  EXPECT_EQ(result, -1);
  bench.Pass(1000);
  EXPECT_EQ(result, 1);

  frame.Open(std::make_unique<Hir_2>(frame, session, nullptr));
  bench.Press(Escape);
  bench.Say(true);
  bench.Pass(1100);
  EXPECT_EQ(result, 999);
}
