// The editor from its start to its end, above the small building: what is typed is stored, printed and taken off
#include <sys/resource.h>

#include <csignal>

#include "common/records/standard_spec.h"
#include "common/rules/spec_defaults.h"
#include "specedit/menu.h"
#include "specprint/pages.h"
#include "tests/keys.h"
#include "tests/tallyprint/reference_building.h"

namespace specedit {
namespace {

using platform::FindTopLevel;

struct Editor {
  ReferenceBuilding building;
  platform::Bench& bench = building.bench;
  std::unique_ptr<TxWindow> frame;
  int mayRun = 1, notices = 0;

  void Start() {
    const platform::Window launcher = bench.Foreign("ランチャー", [this](ui::Message message) {
      notices += message.number == 1024 && message.word == 999;
      return message.number == 1123 ? mayRun : 0;
    });
    UpdateRecord<DriveSettings>({}, "drv.dat", [&](DriveSettings& drive) { drive.launcher = launcher; });
    frame = StartSpecedit();
    frame->Create();
    bench.Pass(0);
    bench.Pass(200);
  }
  void Keys(std::string_view keys) { TypeKeys(bench, keys); }
  void GoTo(const char* window, int field) {  // as by Tab, which selects its text
    bench.Click(FindTopLevel(window), field);
    Keys("[Tab][Shift+Tab]");
  }
  void ConfirmAll() {
    for (int i = 0; i < 4 && !Ended(); ++i) Keys("[F10]");
    EXPECT_TRUE(Ended());
  }
  static bool Ended() { return FindTopLevel("積算仕様入力") == 0; }
  EstimationSpec Stored() const { return building.Get<EstimationSpec>("ksn.dat"); }
  int Word(int byte) const {
    EstimationSpec spec = Stored();
    return RuleWord(spec, byte);
  }
  static DriveSettings Drive() {
    DriveSettings drive{};
    ReadDrvFile({}, drive);
    return drive;
  }
};

struct Program : testing::Test, Editor {};

bool Prints(const EstimationSpec& spec, int number, int row, std::string_view text) {
  return specprint::PageOf(number, 0, spec, {}).Cells(row, 0, 220).find(text) != std::string::npos;
}

TEST(AnEntry, IsStoredPrintedAndTakenOff) {
  constexpr const char *kBars = "鉄筋一般事項", *kColumns = "躯体別配筋（４．柱）";
  struct Step {
    const char* keys;
    const char* window = nullptr;  // then on to a field of it
    int field = 0;
    bool asked = false;
  };
  struct Line {
    int page, row;
    const char* text;
  };
  struct Quantities {
    double formwork = 146.38, d10 = 1318.30, d22 = 358.72, welds = 32;
  };
  // clang-format off
  const struct {
    const char* what;
    std::vector<Step> steps;
    std::map<int, int> words;
    Line printed;
    Quantities quantities;
  } cases[] = {
      {"small joints of girders are not deducted", {{"[F1]\n1\n"}}, {{3234, 1}},
       {2, 22, "柱　　　　　大　梁　　　　　1.0 ㎡"}, {.formwork = 148.94}},
      {"columns reach 40d below", {{"[F3][F4]", kColumns, 202}, {"↑40\n"}}, {{3646, 0x10028}},
       {4, 22, "下階への定着     40d "}, {.d22 = 364.48}},
      {"girders end in a hook", {{"[F3][F5][F1]0\n↑↑L2\n↑90\n"}}, {{3698, 0}, {3734, 1}, {3770, 0x3005A}},
       {4, 32, "最上階　　 上端筋　終端     0      L2   ＋  ﾌ 90ﾟ"}, {.d22 = 360.32, .welds = 48}},
      {"slabs lap 35d", {{"[F3][F7]", "躯体別配筋（７．床板）", 215}, {"↑35\n"}}, {{4142, 0x10023}, {4190, 0x10000}, {4150, 0x20000}},
       {5, 38, "（４）　主筋の継手長を  35d  とする。"}, {.d10 = 1315.40}},
      {"walls are anchored less", {{"[F3][F8]\n↓↓900\n250\n"}}, {{4222, 0x20384}, {4214, 0x200FA}},
       {6, 5, "縦筋定着長　　  400       900"}, {.d10 = 1306.30}},
      {"columns are lapped", {{"[F2]", kBars, 211}, {"25\n[F10][F3][F4]", kColumns, 306}, {"L1\n"}}, {{270, 25}, {350, 25}, {3674, 3}},
       {3, 15, "柱 D25、梁 D19、床板 D19、壁 D19、その他 D19 以上をガス圧接とする。"}, {.d22 = 386.88, .welds = 0}},
      {"fewer splices, in spite of Esc", {{"[F2][F3]6.5\n", "継手一般事項", 210}, {"0.5\n[F10][Esc]"}}, {{4642, 65}, {4682, 5}},
       {3, 26, "各階ごとに０．５か所"}, {.d10 = 1287.60, .welds = 16}},
      {"another grade has longer hooks", {{"[F2]", kBars, 206}, {"4\n"}}, {{3022, 1271}, {3034, 1307}, {3046, 1342}},
       {3, 11, "D19 以上  D25 以下....SD390"}, {.d22 = 360.00}},
      {"a rule that only reaches the paper", {{"[F3][F1]↓↓300\n"}}, {{3274, 0x2012C}},
       {4, 6, "ベース立上げ　　  300"}, {}},
      {"through the library and back",
       {{"[F3][F4]", kColumns, 202}, {"↑40\n[F10][F10][F9][F10][F3][F4]", kColumns, 202, true}, {.keys = "↓700\n[F10][F10][F8][F10]", .asked = true}},
       {{0, 2}, {3646, 0x10028}}, {4, 22, "下階への定着     40d "}, {.d22 = 364.48}},
  };
  // clang-format on
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Editor editor;
    editor.Start();
    for (const Step& step : c.steps) {
      if (step.asked) editor.bench.Say(true);
      editor.Keys(step.keys);
      if (step.window) editor.GoTo(step.window, step.field);
    }
    editor.ConfirmAll();
    for (const auto& [byte, word] : c.words) EXPECT_EQ(editor.Word(byte), word) << byte;
    EXPECT_TRUE(Prints(editor.Stored(), c.printed.page, c.printed.row, c.printed.text));

    editor.building.TakeOff();
    const std::vector<double> totals = editor.building.Totals();
    enum { kConcrete, kFormwork, kD10 = 4, kD13, kD22 = 8, kWeldsOfD22 = 16 };
    const Quantities& q = c.quantities;
    for (const auto& [at, expected] :
         {std::pair{kConcrete, 26.48}, {kFormwork, q.formwork}, {kD10, q.d10}, {kD13, 274.00}, {kD22, q.d22}, {kWeldsOfD22, q.welds}})
      EXPECT_NEAR(totals[at], expected, 0.001) << at;
    EXPECT_EQ(editor.bench.Boxes().find("rror"), std::string::npos);
  }
}

TEST_F(Program, TheTakeOffAsksAfterARuleThatPlacedWallsHaveTakenOver) {
  enum { kLowWalls = 206, kCaps = 208 };
  for (const int field : {kCaps, kLowWalls}) {
    Start();
    Keys("[F3][F8]");
    GoTo("躯体別配筋（８．壁の定着）", field);
    Keys("↓↓300\n");
    ConfirmAll();
    EXPECT_EQ(platform::Exists("project\\refit.due"), field == kLowWalls);
  }
}

TEST_F(Program, SavesBesideOtherPrograms) {
  bench.Set({2024, 4, 1, 10, 0, 0});
  Start();
  EXPECT_NE(Drive().specedit, 0);
  EXPECT_EQ(StartSpecedit(), nullptr) << "a second one";
  Keys("[Esc][F2]");
  GoTo("鉄筋一般事項", 212);
  Keys("29\n[F10]");
  building.Spec([](EstimationSpec& spec) {  // a take-off, the plan editor and the reports, meanwhile
    for (const int byte : {270, 274}) RuleWord(spec, byte) = 22;
    RuleWord(spec, 3266) = RuleWord(spec, 4306) = 1;
  });
  building.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.printFonts = 1, plan.nextSection[8] = 7; });
  bench.CloseBox(frame->Handle());
  bench.Pass(0);
  EXPECT_TRUE(Ended());
  EXPECT_EQ((std::vector{Word(270), Word(274), Word(3266), Word(4306)}), (std::vector{22, 29, 1, 1}));
  const auto plan = building.Get<KeyPlan>("kpl.dat");
  EXPECT_EQ((std::vector<int>{plan.printFonts, plan.nextSection[8], plan.specChanged.year, plan.specChanged.day}),
            (std::vector{1, 7, 2024, 1}));
  EXPECT_EQ(Drive().specedit, 0);
  EXPECT_EQ(notices, 2);
}

TEST_F(Program, KeepsItsEntriesWhenItCannotSave) {
  Start();
  Keys("[F1]1\n[F10]");
  const auto toldOnce = [&] { return std::ranges::count(bench.Boxes(), '\n') == 1 && !Ended(); };
  {
    const platform::File held = platform::File::Existing("project\\ksn.dat");
    Keys("[F10]");
    EXPECT_TRUE(toldOnce());
    Keys("[F5][F3]");
    EXPECT_TRUE(toldOnce());
    EXPECT_EQ(bench.Started(), "") << "the old one is not printed";
    Keys("[Esc]");
    bench.Say(false);
    bench.CloseBox(FindTopLevel("積算仕様"));
    bench.Pass(0);
    bench.Boxes();
  }
  signal(SIGXFSZ, SIG_IGN);
  rlimit old;
  getrlimit(RLIMIT_FSIZE, &old);
  const rlimit disk = {5000, old.rlim_max};
  setrlimit(RLIMIT_FSIZE, &disk);
  Keys("[F10]");
  setrlimit(RLIMIT_FSIZE, &old);
  EXPECT_TRUE(toldOnce());
  EXPECT_EQ(Word(3230), 0);
  ConfirmAll();
  EXPECT_EQ(Word(3230), 1);
}

TEST_F(Program, DropsNoDialogUnasked) {
  Start();
  Keys("[F1]1\n[F10][F2]");
  bench.Say(false);
  bench.CloseBox(frame->Handle());
  bench.Pass(0);
  EXPECT_TRUE(bench.Boxes().starts_with("確　認: 入力中の画面の内容は、まだ確定されていません。"));
  EXPECT_FALSE(Ended());
  EXPECT_EQ(Word(3230), 0);
  frame->EndSession();
  EXPECT_EQ(Word(3230), 1);
}

TEST_F(Program, EndsWithoutWritingWhenItIsToldTo) {
  Start();
  Keys("[F1]1\n[F10][F2]\n");
  platform::Send(Drive().specedit, {11023, 1});
  bench.Pass(0);
  EXPECT_FALSE(Ended());
  platform::Send(Drive().specedit, {11023, 9999});
  bench.Pass(0);
  EXPECT_TRUE(Ended());
  EXPECT_EQ(Word(3230), 0);
}

TEST(AFileCutShort, IsToldAndGetsTheStandardValuesWhereItLacksItsOwn) {
  const struct {
    std::size_t bytes, padding;
    bool told;
    int anchorage;  // of columns, at 3646
  } cases[] = {{0, 0, true, 0},          {300, 0, true, 0},        {3648, 0, true, 0},       {3000, 6500, true, 0},
               {7010, 0, true, 0x10028}, {8851, 0, true, 0x10028}, {8852, 0, false, 0x10028}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.bytes);
    Editor editor;
    EstimationSpec expected = StandardSpec(), own = expected;
    RuleWord(own, 3646) = 0x10028;
    if (c.anchorage) RuleWord(expected, 3646) = c.anchorage;
    std::vector<std::byte> remnant(BytesOf(own).begin(), BytesOf(own).begin() + static_cast<long>(c.bytes));
    remnant.resize(c.bytes + c.padding);
    platform::Replace("project\\ksn.dat", remnant);
    editor.Start();
    EXPECT_EQ(editor.bench.Boxes().starts_with("警告！: 積算仕様ファイルの一部が失われています。"), c.told);
    editor.ConfirmAll();
    EXPECT_EQ(editor.bench.Boxes(), "");
    ApplySpecDefaults(expected);
    EstimationSpec stored = editor.Stored();
    EXPECT_TRUE(std::ranges::equal(BytesOf(stored).first(8852), BytesOf(expected).first(8852)));
  }
}

TEST_F(Program, DoesNotRunWithoutItsLauncher) {
  mayRun = 0;
  Start();
  EXPECT_TRUE(Ended());
  EXPECT_EQ(Drive().specedit, 0);
}

TEST_F(Program, DoesNotRunWithoutItsFile) {
  platform::Remove("project\\ksn.dat");
  Start();
  EXPECT_TRUE(Ended());
  EXPECT_EQ(bench.Boxes(), "Error !: File Open Error !\n");
}

}  // namespace
}  // namespace specedit
