// Sections typed as they stand in the drawings, and the words that the take-off reads
#include "common/core/number.h"
#include "common/records/member_files.h"
#include "common/records/standard_spec.h"
#include "companions/section/bar_text.h"
#include "companions/section/form.h"
#include "companions/section/section_window.h"
#include "tests/common/project_folder.h"
#include "tests/keys.h"
#include "tests/own_desktop.h"
#include "tests/ui/test_dialog.h"

using namespace platform;

namespace {

const OwnDesktop ownDesktop;
enum : int { kPads, kStrips, kFoundationBeams, kColumns, kGirders, kBeams, kSlabs, kWalls };

const std::string kOtherSizes =
    "注　意！: C1 の寸法が変わりました。配置済みの部材は、元の寸法のままです。\n\n"
    "拾い出しの前に、伏図入力で [Shift+F7] 断面変更（全階）を実行して下さい。\n";

struct Sections : testing::Test {
  std::string heard;  // by the panel that started the program
  Bench bench;
  ProjectFolder folder;
  std::unique_ptr<SectionWindow> frame;

  void SetUp() override {
    folder.Create(12, 1, 2, 1);
    UpdateRecord<DriveSettings>({}, "drv.dat", [](DriveSettings& drive) { drive.sectionMode = 1; });
  }
  void OpenPanel() {
    const Window panel = bench.Foreign("断面セット", [this](Message message) {
      heard += Format("%d %x %d\n", message.number, unsigned(message.word), message.value);
      return 0;
    });
    UpdateRecord<DriveSettings>({}, "drv.dat", [&](DriveSettings& drive) { drive.planListener = panel; });
  }
  void Start(int kind) {
    frame = StartSection(kind);
    frame->Create();
    bench.Pass(0);
    bench.Pass(200);
  }
  void Type(std::initializer_list<const char*> texts) {  // "": as it stands
    for (const char* text : texts) bench.Type(text), bench.Press(Enter);
  }
  void Press(int key, int times) {
    while (times-- > 0) bench.Press(key);
  }
  static void PlaceMember() { platform::Replace("project\\refit.due", {}); }  // as if one had kept an old size
  KeyPlan Plan() {
    KeyPlan plan{};
    StoreyBlockLimits limits;
    ReadKeyPlan({}, "project", plan, limits);
    return plan;
  }
  std::string Words(int kind, int record) {  // "at:word", those that are not 0
    File file = File::Existing(PathOf("project", kSectionFiles[kind].name));
    std::vector<I32> words(static_cast<std::size_t>(kSectionFiles[kind].recordSize / 4));
    file.Read((record - 1LL) * kSectionFiles[kind].recordSize, std::as_writable_bytes(std::span(words)));
    std::string text;
    for (std::size_t i = 4; i < words.size(); ++i)
      if (words[i]) text += Format("%d:%d ", int(i), int(words[i]));
    return text;
  }
};

TEST_F(Sections, SizesAndBarsBecomeWords) {
  const struct {
    int kind;
    std::vector<const char*> typed;  // "": as it stands
    const char* words;
  } cases[] = {
      // clang-format off
      {kColumns, {"C1", "", "", "600", "600", "8-D22", "", "D10@100", "2200"}, "5:600 6:600 10:600 11:600 15:822 16:822 23:110 31:2200 39:100 54:3 "},
      {kPads, {"F1", "2000", "1500", "600", "", "11-D13", "1900", "", "", "", "", "14-D13", "1400"},
       "5:2000 10:1500 15:600 17:1113 19:1413 27:1900 29:1400 59:1 "},
      {kSlabs, {"S1", "", "", "150", "", "", "D10@200", "D10@200", "D10@200", "D10@200"},
       "4:150 10:1000 13:1000 16:1000 19:1000 34:200 37:200 40:200 43:200 89:6 "},
      {kWalls, {"W1", "", "", "", "180", "D13@200", "D10@200"}, "4:180 8:1 9:1300 11:1000 17:200 19:200 89:7 "},
      {kGirders, {"G1", "", "", "400", "800", "4-D22", "", "", "4-D22", "", "", "D10@200", "2200"},
       "4:1 5:400 6:400 7:400 8:800 9:800 10:800 11:422 12:422 13:422 17:422 18:422 19:422 83:110 84:110 85:110 89:2200 90:2200 91:2200 "
       "95:200 96:200 97:200 116:4 117:4 "},
      {kFoundationBeams, {"FG1", "", "400", "1200", "2-D25+2-D22"},
       "4:1 5:400 6:400 7:400 8:1200 9:1200 10:1200 11:225 12:225 13:225 14:222 15:222 16:222 116:2 117:2 "},
      {kBeams, {"B1", "", "300", "600", "3-D19", "", "", "", "", "", "２－Ｄ１０＠２００"},
       "4:1 5:300 6:300 7:300 8:600 9:600 10:600 11:319 12:319 13:319 83:110 84:110 85:110 89:132872 90:132872 91:132872 95:200 96:200 97:200 "
       "116:5 117:5 "},
      {kStrips, {"FT1", "1200", "300", "", "250", "900", "D13D10@200", "L2+90", "6-D13", "40d", "", "", "", "", "2-D16", "", "", "D10@200"},
       "5:300 7:900 8:1200 9:250 13:1310 14:141073 15:200 16:613 18:65576 33:216 34:216 35:216 45:110 46:110 47:110 51:2900 52:2900 53:2900 "
       "57:200 58:200 59:200 84:1 "},
      // clang-format on
  };
  for (const auto& [kind, typed, words] : cases) {
    Start(kind);
    for (const char* text : typed) bench.Type(text), bench.Press(Enter);
    bench.Press(F10);
    bench.Pass(0);
    EXPECT_EQ(bench.Boxes(), "");
    EXPECT_EQ(Words(kind, 1), words) << typed[0];
    EXPECT_EQ(Plan().nextSection[kind], 2);
    EXPECT_TRUE(frame->Shown());
    bench.Press(Escape);  // nothing is left to be registered
    bench.Pass(0);
    EXPECT_FALSE(frame->Shown());
  }
}

TEST_F(Sections, WhatOnlySomeSectionsHave) {
  const struct {
    int kind;
    const char *keys, *words;
  } cases[] = {
      // clang-format off
      {kColumns, "C1\n\n\n600\n600[F2]4-D19+2-D16\n\n500", "5:600 6:500 10:600 11:600 19:419 20:419 21:216 22:216 54:3 "},
      {kBeams, "B1\n↓\n300\n\n600\n\n2-D22\n+2-D19[F2]\n\n2-D16\n3-D16" "\n\n\n\n\n\n\n\n\n\n\n↓",
       "4:2 5:300 6:300 7:300 8:600 9:600 10:600 11:222 13:222 15:219 47:216 48:316 49:216 116:5 117:6 "},
      // in zones, which begin with the bars of the whole panel; further bars
      {kSlabs, "S1\n\n\n150\n\n\nD13@200[F2]D10@300[F2]\n↓↓",
       "4:150 9:20 10:1300 11:1300 12:1300 22:1000 23:1000 24:1000 34:200 35:200 36:200 46:300 47:300 48:300 89:6 "},
      {kSlabs, "S2\n\n↓\n150\n\n\nD13@200\n\nD10D13@250[F2]\n\n\n\nD10@300",
       "4:150 9:10 10:1300 12:1013 26:1000 34:200 36:250 50:300 89:6 "},
      // a drop at the tip; the edge strip takes the slab's tally category, for without one it is not taken off
      {kSlabs, "CS1\n\n↓↓↓\n200\n120\n\n\n\n\n\n\n\n\n120x300\n\n\nD10@200\n700[F2]↓↓\n160\n250\n6\n2\nD10@100",
       "4:200 5:120 6:160 7:250 9:34 16:120 18:610 22:1000 40:300 42:131772 44:200 46:100 59:6 89:6 "},
      {kWalls, "W1\n\n↓\n\n180[F2]D13@400\n\n6-D10\n\n2-D10@200\n1500\nD13@300\n900",
       "4:180 8:2 13:1300 14:1300 15:1000 16:1000 21:400 22:400 23:10006 24:10006 25:1500 26:900 27:210 28:113 49:200 50:300 89:7 "},
      // level and upright bars at openings get the general anchorage
      {kWalls, "W2\n\n\n\n180\n\n\n\n2-D13\n\n2-D16\n\n1-D13\n900", "4:180 8:1 36:213 37:-1 38:113 39:900 40:216 41:-1 89:7 "},
      {kWalls, "CB1\n↓\n\n\n150[F2]\n\n\n\n\n\n150\n↓↓\n300\n200\n4-D13\nD10@150\n800",
       "4:150 5:300 6:200 7:150 8:11 31:1300 32:4 33:1000 34:150 35:800 89:7 "},
      {kWalls, "CB2\n↓\n\n\n150[F2]\n\n\n\n\n\n\n↓\n\nD10@200", "4:150 5:1 8:11 31:1000 32:200 89:7 "},
      {kPads, "F1\n2000\n1500\n600[F2]↓\n300x200", "4:1 5:2000 6:300 10:1500 11:200 15:600 59:1 "},
      {kPads, "F2\n2000\n1500\n600[F2]↓↓↓↓\n\n\n900\n300", "4:4 5:2000 6:300 7:900 10:1500 15:600 59:1 "},
      {kStrips, "FT1\n1200\n300[F2]2-D13\n40d\n1-D16\nD10@500", "5:300 8:1200 19:2 20:13 21:65576 28:1 29:16 31:10 32:500 84:1 "},
      // clang-format on
  };
  for (const auto& [kind, keys, words] : cases) {
    const int number = Plan().nextSection[kind];
    Start(kind);
    TypeKeys(bench, std::string(keys) + "[F10][PageUp]");
    EXPECT_EQ(Words(kind, number), words) << keys;
    TypeKeys(bench, "[F2]\n\n\n[F2][Esc]");  // what is only looked at stays as it is
    EXPECT_EQ(bench.Boxes(), "") << keys;
    frame.reset();
  }
}

TEST_F(Sections, NothingIsRegisteredThatWouldBeTakenOffOtherwiseThanTyped) {
  const struct {
    int kind;
    const char *keys, *box;
  } cases[] = {
      // clang-format off
      {kSlabs, "CS1\n\n↓↓↓\n200\n\n\n\n\n\n\n\n\n\n\n\n\n2-D10@200\n", "ERROR !: ここでは、本数は入力出来ません。\n"},
      {kSlabs, "CS1\n\n↓↓↓\n200\n150\n\n\n\n\n\n\n\n\n120x300\n\n\n\n\n\n↑↑↑↑↑↑[F10]", "Error !: 端部雑の集計区分を選択して下さい。\n"},
      {kBeams, "B1\n↓\n300\n\n600\n\n4-D25\n3-D22[F10]",
       "Error !: 端部と中央で、径をそろえて下さい。\n\n別の径は、＋ の後に入力します。　例：4-D25 と +3-D22\n"},
      {kWalls, "W1\n\n\n\n180\n\n\n\n\n\n\n\n1-D13[F10]", "Error !: １本の長さを入力して下さい。\n"},
      {kWalls, "W1\n\n\n\n180[F2]\n\nD10@200[F2][F10]900[F10]", "Error !: １本の長さを入力して下さい。\n"},
      // clang-format on
  };
  for (const auto& [kind, keys, box] : cases) {
    Start(kind);
    TypeKeys(bench, keys);
    EXPECT_EQ(bench.Boxes(), box) << keys;
    frame.reset();
  }
  EXPECT_EQ(Words(kWalls, 1), "4:180 8:1 25:900 27:110 49:200 89:7 ") << "the page with the fault was shown";

  Start(kWalls);  // the inner face has no field in a wall with one layer
  TypeKeys(bench, "W2\n\n↓\n\n180\nD13@200\nD10@200[F2][F2]\n↑[F10]");
  EXPECT_EQ(Words(kWalls, 2), "4:180 8:1 9:1300 17:200 89:7 ");
}

TEST_F(Sections, AChangeAsksWhetherItHoldsForAllStoreys) {
  const std::string all = "確　認！: 全ての階の断面を変更しますか？\n", here = "確　認！: B2F の断面だけを変更しますか？\n",
                    same = "確　認！: C1 は、階によって断面が異なります。\n\n全ての階を B2F と同じ断面にしますか？\n";
  const struct {
    const char* keys;
    std::vector<bool> answers;
    std::string told;
  } steps[] = {{"\n\n\n650\n\n8-D22", {true}, all},        // no member has a size yet
               {"\n\n\n900", {false, false}, all + here},  // [Esc] twice: nothing is registered
               {"", {false, true}, all + here + kOtherSizes},
               {"\n\n\n\n700", {false, true}, same + here + kOtherSizes},
               {"", {true}, same + kOtherSizes},
               {"", {true}, all}};
  Start(kColumns);
  TypeKeys(bench, "C1\n\n\n600\n600[F10][PageUp]");
  for (const auto& [keys, answers, told] : steps) {
    for (const bool answer : answers) bench.Say(answer);
    TypeKeys(bench, std::string(keys) + "[F10]");
    EXPECT_EQ(bench.Boxes(), told) << keys;
    PlaceMember();
  }
}

TEST_F(Sections, OnlyWhatPlacedMembersHaveTakenMustFollow) {
  PlaceMember();
  const struct {
    int kind;
    std::string first;
    std::vector<std::pair<const char*, bool>> changes;
  } cases[] = {
      {kColumns, "C1\n\n\n600\n600", {{"\n\n↓", false}, {"\n\n\n650", true}}},      // 隅切り
      {kGirders, "G1\n\n\n400\n800", {{"\n\n↓", false}, {"\n\n\n\n\n900", true}}},  // 端部／中央
      {kSlabs, "S1\n\n\n150", {{"\n\n↓", false}, {"\n↓", true}}},                   // 端部・中央別, 基礎床
      {kWalls, "W1\n\n\n\n180", {{"\n\n↓", false}, {"\n\n\n↓", true}, {"\n↓", true}}}};  // ダブル, 壁式構造, ブロック壁: it carries nothing
  for (const auto& [kind, first, changes] : cases) {
    Start(kind);
    TypeKeys(bench, first + "[F10]");
    for (const auto& [keys, follows] : changes) {
      TypeKeys(bench, "[PageDown][PageUp]");
      for (int answers = 0; answers < 2; ++answers) bench.Say(true);
      TypeKeys(bench, std::string(keys) + "[F10]");
      EXPECT_EQ(bench.Boxes().find("寸法が変わりました") != std::string::npos, follows) << first << keys;
    }
    frame.reset();
  }
}

TEST_F(Sections, AnotherNameOverOneThatIsShownIsANewSection) {
  const std::string first = "4:180 8:1 9:1300 17:200 89:7 ", other = "4:180 8:1 9:1300 17:100 89:7 ";
  const struct {
    const char* keys;
    std::vector<bool> answers;
    std::string words[2];
  } steps[] = {{"W2\n\n\n\n\nD13@100", {false, false}, {first, ""}},  // [Esc] twice: back to the form
               {"", {true}, {first, other}},
               {"[PageDown]W3\n\n\n\n200", {false, true}, {"4:200 8:1 9:1300 17:200 89:7 ", other}}};
  Start(kWalls);
  TypeKeys(bench, "W1\n\n\n\n180\nD13@200[F10][PageDown]");
  for (const auto& [keys, answers, words] : steps) {
    for (const bool answer : answers) bench.Say(answer);
    TypeKeys(bench, std::string(keys) + "[F10]");
    for (const int record : {1, 2}) EXPECT_EQ(Words(kWalls, record), words[record - 1]) << keys;
  }
  const std::string renames = "確　認！: 「W1」の名称を「W3」に変更しますか？\n\n配置済みの部材も「W3」になります。\n";
  EXPECT_NE(bench.Boxes().find(renames), std::string::npos);
  EXPECT_EQ(Plan().nextSection[kWalls], 3);
}

TEST_F(Sections, WhatFollowsFromTheSizeIsProposed) {
  Start(kColumns);
  Type({"C1", "", "", "600", "700", "8-D22", "8-D19", "D10@100"});
  Press(Up, 5);
  Type({"650"});
  bench.Press(F10);
  EXPECT_EQ(Words(kColumns, 1), "5:650 6:650 10:700 11:700 15:822 16:819 23:110 31:2700 39:100 54:3 ");

  Start(kGirders);
  Type({"G1", ""});
  bench.Press(Down);  // ends and centre
  Type({"", "400", "", "800", "700", "4-D25", "2-D25"});
  Press(Enter, 10);
  Type({"D10@100", "D10@200"});
  bench.Press(F10);
  EXPECT_EQ(
      Words(kGirders, 1),
      "4:2 5:400 6:400 7:400 8:800 9:700 10:800 11:425 12:225 13:425 83:110 84:110 85:110 89:2400 90:2200 91:2400 95:100 96:200 97:100 "
      "116:4 117:4 ");

  Start(kSlabs);
  Type({"CS1", ""});
  Press(Down, 3);  // a cantilever
  Type({"", "200", "150", "D13@150"});
  bench.Press(F10);
  EXPECT_EQ(Words(kSlabs, 1), "4:200 5:150 9:30 10:1300 34:150 89:6 ");
  EXPECT_EQ(bench.Boxes(), "");
}

TEST(BarTexts, ASymbolIsTheOneThatWasTyped) {
  const struct {
    std::array<const char*, 3> symbols;  // of the first groups
    const char* typed;
    int group;  // -1: refused
  } cases[] = {{{"D", "SD", "sd"}, "sd22", 2}, {{"D", "SD", "sd"}, "SD22", 1}, {{"D", "SD", "X"}, "ｓｄ22", 1}, {{"A", "B", "D"}, "D22", 2},
               {{"A", "B", "D"}, "22", 0},     {{"A", "B", "C"}, "d22", 0},    {{"A", "B", "C"}, "E22", -1}};
  for (const auto& [symbols, typed, group] : cases) {
    EstimationSpec spec = StandardSpec();
    for (std::size_t i = 0; i < symbols.size(); ++i) spec.mainBarSymbol[i].set(symbols[i]);
    std::string fault;
    const auto bars = ReadBars(spec, typed, fault);
    EXPECT_EQ(bars ? bars->size.group : -1, group) << typed;
  }
}

TEST_F(Sections, TheSpecificationOfNowDecidesAboutABar) {
  const auto stock = [](int bars) {
    UpdateRecord<EstimationSpec>({}, "project\\ksn.dat", [=](EstimationSpec& spec) {
      spec.hoopSymbol[0].set("U"), spec.tallyColumn[0][8].set("13"), spec.highStrengthCount[0] = bars;
    });
  };
  Start(kColumns);
  stock(1);
  TypeKeys(bench, "C1\n↓\n\n600\n600\n\n\nU13@100[F10]");  // another storey is chosen after the name
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_EQ(Words(kColumns, 1), "5:600 6:600 10:600 11:600 23:327793 31:2400 39:100 54:3 ");
  stock(0);
  TypeKeys(bench, "[PageUp][F10]");
  EXPECT_EQ(bench.Boxes(), "Error !: U13 は、積算仕様にない鉄筋です。\n");

  frame.reset();
  ASSERT_TRUE(File::Existing("project\\ksn.dat").Cut(8000));
  Start(kColumns);
  EXPECT_EQ(bench.Boxes(), "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : project\\ksn.dat\n");
  EXPECT_FALSE(frame->Shown());
}

TEST_F(Sections, AStoreyCanHaveItsOwn) {
  const int block = SectionBlockSize(16);
  const auto widths = [&] {
    std::string text;
    for (const int storey : {0, 1, 2, 15}) text += Words(kColumns, storey * block + 1) + "/";
    return text;
  };
  Start(kColumns);
  Type({"C1", "", "", "600", "600"});
  bench.Press(F10);
  const std::string first = "5:600 6:600 10:600 11:600 54:3 /", other = "5:500 6:500 10:600 11:600 54:3 /";
  EXPECT_EQ(widths(), first + first + first + first);

  ColumnSectionRecord unknown{};  // in the second storey
  File file = File::Existing("project\\r-c.dat");
  file.Read(2LL * block * 220, BytesOf(unknown));
  unknown.gap180[0] = 7;
  file.Write(2LL * block * 220, BytesOf(unknown));
  file = File();

  bench.Press(PageUp);
  Press(Enter, 3);
  Type({"500"});
  bench.Say(false), bench.Say(true);  // this storey only
  bench.Press(F10);
  const std::string kept = "5:600 6:600 10:600 11:600 45:7 54:3 /";
  EXPECT_EQ(widths(), first + other + kept + first);
  Press(Enter, 4);
  Type({"800"});
  bench.Say(true);
  bench.Press(F10);
  EXPECT_EQ(widths(),
            "5:500 6:500 10:800 11:800 54:3 /5:500 6:500 10:800 11:800 54:3 /5:500 6:500 10:800 11:800 45:7 54:3 /"
            "5:500 6:500 10:800 11:800 54:3 /");
}

TEST_F(Sections, AStoreyThatWasAddedBeginsWithThoseOfTheStoreyBelow) {
  const int block = SectionBlockSize(16);
  Start(kColumns);
  TypeKeys(bench, "C1\n\n\n600\n600[F10]");
  for (const int storey : {3, 4})  // as the key plan adds them
    File::Existing("project\\r-c.dat").Write(static_cast<long long>(storey) * block * 220, std::vector<std::byte>(220));
  bench.Say(false), bench.Say(true);  // the first storey only: the new ones still lack it
  TypeKeys(bench, "[PageUp]\n\n\n900[F10]");
  bench.Boxes();

  TypeKeys(bench, "\n↓↓\n\n500[F10]");
  EXPECT_EQ(bench.Boxes(), "") << "no other storey can be meant, and no member has the old size";
  std::string widths;
  for (int storey = 0; storey < 6; ++storey) widths += Words(kColumns, storey * block + 1).substr(0, 6);
  EXPECT_EQ(widths, "5:600 5:900 5:600 5:500 5:500 5:600 ");
  for (const int storey : {0, 4}) EXPECT_TRUE(Words(kColumns, storey * block + 1).ends_with("11:600 54:3 ")) << "still tallied as a column";
}

TEST_F(Sections, AWallGirderIsOneOnAllStoreys) {  // the take-off asks the first one
  Start(kGirders);
  TypeKeys(bench, "G1\n\n\n300\n600[F10][PageUp]" + std::string(19, '\n') + "↓");
  bench.Say(false), bench.Say(true);  // this storey only
  bench.Press(F10);
  EXPECT_EQ(Words(kGirders, 1), "4:1 5:300 6:300 7:300 8:600 9:600 10:600 110:1 116:4 117:4 ");
  const auto isWallGirder = [](const Row& row) { return std::string_view(row.label) == "壁梁"; };
  EXPECT_TRUE(std::ranges::none_of(FormOf(kFoundationBeams).common, isWallGirder)) << "the take-off would pass over it";
}

TEST_F(Sections, FaultsAreTold) {
  Start(kColumns);
  bench.Press(F10);
  Type({"C1"});
  bench.Press(F10);
  Type({"600", "600", "8-D23", "D22", "8-D22", "", "D10", "D10@100"});
  bench.Press(F10);
  Type({"C1"});
  bench.Press(F10);
  EXPECT_EQ(bench.Boxes(),
            "Error !: 断面名称を入力して下さい。\n"
            "Error !: 幅　　（Ｘ方向）を入力して下さい。\n"
            "ERROR !: D23 は、積算仕様にない鉄筋です。\n"
            "ERROR !: 本数は、1～654 の範囲内で入力して下さい。\n"
            "ERROR !: ピッチは、10～9999 の範囲内で入力して下さい。\n\n    例：D10@200\n"
            "Error !: 同一の断面名称を登録することは出来ません！\n");
  const Window form = FindTopLevel("断面登録");
  bench.Click(form, 319);  // the main bars
  bench.Type("8-D23");
  for (const int button : {110, 102}) {  // [F10] and [F2] by the mouse
    bench.Click(form, button);
    EXPECT_EQ(bench.Boxes(), "ERROR !: D23 は、積算仕様にない鉄筋です。\n");
  }
  bench.Say(false);
  bench.Press(Escape);
  EXPECT_EQ(bench.Boxes(), "確　認！: 入力中の断面「C1」は登録されていません。\n\n取り消してもよろしいですか？\n");
  EXPECT_EQ(Plan().nextSection[kColumns], 2);

  frame.reset();
  Start(kBeams);
  Type({"B1", "", "300", "600", "", "", "", "", "", "", "D10@200", "0"});
  bench.Press(F10);
  EXPECT_EQ(bench.Boxes(), "Error !: １本の長さを入力して下さい。\n");
}

TEST_F(Sections, WhoStartedTheProgramHearsOfItOnce) {
  const char* const title = "断面登録（壁の登録）";
  OpenPanel();
  Start(kWalls);
  bench.CloseBox(FindTopLevel(title));
  bench.Pass(0);
  EXPECT_EQ(std::exchange(heard, ""), "1461 10000 0\n");

  UpdateRecord<DriveSettings>({}, "drv.dat", [](DriveSettings& drive) { drive.sectionMode = 0; });  // by its name only
  Start(kWalls);
  Type({"W1"});
  bench.Press(F10);
  bench.Pass(0);
  EXPECT_EQ(std::exchange(heard, ""), "1461 10001 1\n");
  EXPECT_FALSE(frame->Shown()) << "it would hide the plan, which has the keyboard again";

  Start(kWalls);
  EXPECT_EQ(StartSection(kWalls), nullptr) << "it runs already";
  bench.Pass(0);
  bench.Type("W2");
  for (const bool drop : {false, true}) {
    bench.Say(drop);
    bench.CloseBox(FindTopLevel(title));
    bench.Pass(0);
    EXPECT_EQ(bench.Boxes(), "確　認！: 入力中の断面「W2」は登録されていません。\n\n取り消してもよろしいですか？\n");
    EXPECT_EQ(heard, drop ? "1461 10000 0\n" : "");
  }
}

}  // namespace
