// The dialogs for what holds for all members, in a new project
#include "specedit/dialogs.h"

#include "tests/specedit/rules/rule_bench.h"

namespace specedit {
namespace {

std::unique_ptr<ui::Dialog> DiametersOfD(ui::Dialog& owner, Session& session) { return DiameterDialog(owner, session, 0); }

struct Settings : RuleBench {
  void StockLibrary(std::initializer_list<const char*> names = {"高強度フープ"}) {  // products of six bars
    std::vector<LibraryProductRecord> products;
    for (const char* name : names) {
      LibraryProductRecord& product = products.emplace_back();
      product.name.set(name);
      product.mark.set("U");
      int i = 0;
      for (const int size : {6, 7, 9, 11, 13, 16}) {
        product.diameter[i].set(Format("%d", size));
        product.weight[i] = size / 8.0;
        product.size[i++] = size + 0.5;
      }
    }
    ASSERT_TRUE(platform::Replace("library\\LIB-IDX.DAT", std::as_bytes(std::span(products))));
  }
  std::string Columns() const {  // after the standard ones: "name weight loss"
    std::string text;
    for (int i = 0; i < 8; ++i) {
      text += session.spec.tallyColumn[0][8 + i].view();
      text += Format(" %.3f %d, ", double{session.spec.tallyColumnWeight[0][8 + i]}, int{session.spec.highStrengthLossRate[0][i]});
    }
    return text;
  }
  bool Unchanged(const EstimationSpec& before) const { return std::ranges::equal(BytesOf(before), BytesOf(session.spec)); }
};

TEST_F(Settings, EnterAloneLeadsThroughAndChangesNothing) {
  Word(3042) = 1250;  // the hook of a range, not as its grade has it
  const EstimationSpec before = session.spec;
  for (DialogMaker* maker : {FormworkDialog, BarGeneralDialog, SymbolDialog, LossDialog, GradeDialog, DiametersOfD, SpliceDialog}) {
    Open(maker);
    for (int i = 0; i < 200 && reports.empty(); ++i) Keys("\n");
    EXPECT_NE(reports, "");
    EXPECT_EQ(bench.Boxes(), "");
    EXPECT_EQ(bench.Beeps(), 0);
    EXPECT_TRUE(Unchanged(before)) << reports;
  }
}

TEST_F(Settings, ConfirmingKeepsWhatNoListOffers) {
  for (int byte = 378; byte < 3198; byte += 4) Word(byte) = byte % 97;
  session.spec.gradeOfRange[1][2].set("SD490");
  Word(3262) = 65536 + 40;
  Word(8732) = 77;
  Word(8312) = 3;  // a product that this library lacks
  Word(7642) = 1;
  session.spec.tallyColumn[0][8].set("7");
  const EstimationSpec before = session.spec;
  for (DialogMaker* maker : {FormworkDialog, BarGeneralDialog, SymbolDialog, GradeDialog, DiametersOfD, SpliceDialog, PlatesDialog}) {
    Open(maker);
    Keys("[F10]");
    EXPECT_NE(reports, "");
    EXPECT_TRUE(Unchanged(before)) << reports;
  }
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(Settings, EntriesReachTheirWords) {
  // clang-format off
  const struct {
    DialogMaker* maker;
    int field;
    const char* keys;
    Words changed;
  } cases[] = {
      {FormworkDialog,   201, "0\n\n0.0\n0\n1\n1\n1\n1\n1\n↓↓↓↑\n",
       {{3230, 0}, {3238, 0}, {3242, 0}, {3246, 1}, {3250, 1}, {3254, 1}, {3258, 1}, {3262, 65538}}},
      {FormworkDialog,   201, "0", {}},
      {PlatesDialog,     201, "[Space]↓↓[Space]↓↓↓↓↓↓[Space]", {{3222, 2}, {3226, 126}}},
      {SpliceDialog,     215, "4.5\n0\n15\n1.5\n3\n1\n0.5\n2\n15\n",
       {{4702, 45}, {4706, 0}, {4710, 150}, {4714, 15}, {4722, 30}, {4726, 10}, {4730, 5}, {4734, 20}, {4738, 15}}},
      {GradeDialog,      302, "0\n1.5\n↓↑9\n", {{5486, 0}, {5566, 150}, {5646, 900}}},
      {BarGeneralDialog, 215, "16\n", {{266, 16}, {286, 16}, {306, 16}, {326, 16}, {346, 16}}},
      {BarGeneralDialog, 226, "4\n", {{3022, 400}}},
      {BarGeneralDialog, 248, "33\n27\n", {{406, 33}, {414, 27}}},
      {BarGeneralDialog, 586, "41\n21\n11\n1234\n51\n", {{662, 41}, {1142, 21}, {1622, 11}, {2102, 1234}, {2582, 51}}},
      {BarGeneralDialog, 501, "31[Alt+S]32\n", {{618, 31}, {714, 32}}},
      {LossDialog,       201, "5[Alt+G]↓999.9\n", {{4842, 50}, {5102, 9999}}},
  };
  // clang-format on
  for (const auto& c : cases) {
    SCOPED_TRACE(c.keys);
    for (const char* end : {"[Esc]", "[F10]"}) {
      ReadSpec();
      const EstimationSpec before = session.spec;
      Open(c.maker);
      dialog->Focus(c.field);
      Keys(c.keys);
      Keys(end);
      EXPECT_EQ(ChangedSince(before), end[1] == 'F' ? c.changed : Words{});
    }
  }
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(Settings, BadEntriesAreRefusedOnTheirField) {
  constexpr const char *kBit = "ERROR !: 0 又は 1", *kBad = "ERROR !: 入力エラー！", *kNoSymbol = "ERROR: アルファベット";
  // clang-format off
  const struct {
    DialogMaker* maker;
    int field;
    std::vector<const char*> texts;
    std::string box;
  } cases[] = {
      {FormworkDialog,   201, {"1.5", "2", "abc"}, kBit},
      {BarGeneralDialog, 201, {"51", "17", "0"}, kBad},
      {BarGeneralDialog, 206, {"0", "21"}, kBad},
      {BarGeneralDialog, 221, {"100", "-1", "x"}, kBad},
      {BarGeneralDialog, 242, {"-1", "[Delete]"}, kBad},
      {BarGeneralDialog, 501, {"100", "-5", "L2", "[Delete]"}, kBad},
      {GradeDialog,      401, {"100", "x"}, "入力エラー!: 0 ～ 99.99"},
      {SymbolDialog,     201, {"D1", "1D", "-", "ア"}, kNoSymbol},
      {LossDialog,       201, {"1000", "-1", "x"}, "ERROR: 入力エラー！"},
      {LossDialog,       221, {"0", "0.0004", "100"}, "ERROR: 入力エラー！"},
      {SpliceDialog,     201, {"0.4", "15.5", "1.25"}, ""},
      {SpliceDialog,     202, {"3.5", "x", "[Delete]"}, ""},
      {SpliceDialog,     207, {"5"}, ""},
      {SpliceDialog,     230, {"4", "16"}, ""},
  };
  // clang-format on
  const EstimationSpec before = session.spec;
  for (const auto& c : cases) {
    Open(c.maker);
    dialog->Focus(c.field);
    for (const char* text : c.texts) {
      Keys(std::string(text) + "\n");
      const std::string boxes = bench.Boxes();
      EXPECT_TRUE(c.box.empty() ? boxes.empty() : boxes.starts_with(c.box)) << text << boxes;
      EXPECT_EQ(dialog->Focused(), c.field) << text;
    }
    Keys("[F10]");
    EXPECT_TRUE(Unchanged(before)) << c.field;
  }
}

TEST_F(Settings, EntriesThatDoNotFitTogetherKeepTheDialogOpen) {
  const struct {
    DialogMaker* maker;
    int field;
    const char *keys, *box;
    int focus;
  } cases[] = {
      {SymbolDialog, 212, "TD\n[F10]", "Error !: 同一名称は使用出来ません！\n", 212},
      {SymbolDialog, 201, "HD\n[F10]", "Error !: 同一名称は使用出来ません！\n", 203},
      {SpliceDialog, 215, "10\n[F10]", "Error !: 鉄筋長さの範囲指定に間違いが有ります。\n", 215},
      {SpliceDialog, 206, "1.5\n[F10]", "Error !: 継手か所数の指定に間違いが有ります。\n", 206},
      {LossDialog, 221, "0[Alt+S]", "ERROR: 入力エラー！\n", 221},
  };
  for (const auto& c : cases) {
    Open(c.maker);
    dialog->Focus(c.field);
    Keys(c.keys);
    EXPECT_EQ(bench.Boxes(), c.box);
    ASSERT_EQ(reports, "");
    EXPECT_EQ(dialog->Focused(), c.focus);
    EXPECT_LE(dialog->Selected(1000), 0) << "the tab stays";
    Keys("[Esc]");
  }
}

TEST_F(Settings, ARangeFollowsItsGradeWhenThatIsRenamed) {
  Open(BarGeneralDialog);
  EXPECT_EQ(dialog->Text(241) + dialog->Text(204), " 1819");
  Keys("41\n[F1]");
  EXPECT_FALSE(dialog->Enabled(1000));
  Keys("SD295\n[F10]");
  EXPECT_EQ(dialog->Text(204) + dialog->Text(203), "51SD295");
  Keys("[F10]");
  EXPECT_EQ(session.spec.gradeOfRange[0][4].view(), "SD295");
  EXPECT_EQ(Word(76), 41);
}

TEST_F(Settings, AProductBarKeepsItsWeightAndLossWhenAnotherIsDropped) {
  StockLibrary();
  const EstimationSpec before = session.spec;
  Open(DiametersOfD);
  Keys("↓[Esc]");
  EXPECT_TRUE(Unchanged(before));
  Open(DiametersOfD);
  Keys("↓[F10]");
  EXPECT_TRUE(bench.Boxes().starts_with("注 意！: 既に断面データ"));
  EXPECT_EQ(Columns(), "6 0.750 40, 7 0.875 40, 9 1.125 40, 11 1.375 40, 13 1.625 40, 16 2.000 40, 35 7.510 0, 38 8.950 0, ");

  Open(LossDialog);
  dialog->Focus(232);
  Keys("\n1\n2\n3\n4\n5\n6\n\n\n1.2\n[F10]");
  Open(DiametersOfD);
  Keys("[F3]");
  bench.Click(dialog->Handle(), 207);
  Keys("[F3]");
  EXPECT_EQ(bench.Boxes(), "Error !: 削除する径を選択（チェック）して下さい！\nError !: 極太径は、削除出来ません。\n");
  bench.Click(dialog->Handle(), 202);
  bench.Say(true);
  Keys("[F3][F10]");
  EXPECT_EQ(bench.Boxes().find("注 意"), std::string::npos);
  EXPECT_EQ(Columns(), "6 0.750 10, 9 1.200 30, 11 1.375 40, 13 1.625 50, 16 2.000 60, 35 7.510 60, 38 8.950 0, 41 10.500 0, ");

  Open(DiametersOfD);
  Keys("[F1]");
  EXPECT_EQ(dialog->Text(202) + dialog->Text(208), "U7D38");
  Keys("↑[F10]");
  EXPECT_EQ(session.spec.hoopSymbol[0].view(), "");
  EXPECT_TRUE(Columns().starts_with("35 7.510"));
}

TEST_F(Settings, AProductIsFoundInALibraryOfAnotherOrder) {
  StockLibrary();
  Open(DiametersOfD);
  Keys("↓[F10]");
  bench.Boxes();
  const EstimationSpec before = session.spec;
  StockLibrary({"新しい商品", "高強度フープ"});
  Open(DiametersOfD);
  EXPECT_EQ(dialog->Selected(200), 2);
  Keys("[F10]");
  EXPECT_TRUE(Unchanged(before));
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(Settings, WithoutTheListOfProductsNothingIsOffered) {
  platform::Remove("library\\LIB-IDX.DAT");
  const EstimationSpec before = session.spec;
  Open(DiametersOfD);
  EXPECT_NE(bench.Boxes().find("LIB-IDX.DAT"), std::string::npos);
  Keys("\n");
  EXPECT_EQ(reports, "2526 0");
  EXPECT_TRUE(Unchanged(before));
}

TEST_F(Settings, ASlotHasItsOwnName) {
  Open(LibraryReadDialog);
  Keys("[F10]");
  EXPECT_EQ(bench.Beeps(), 1) << "there is none";
  Keys("[Esc]");
  Open(LibraryWriteDialog);
  Keys("[Shift+Tab]公共工事\n↓↓↓");
  bench.Say(true);
  Keys("\n");
  EXPECT_EQ(session.spec.name.view(), "標準");
  Word(3646) = 2;
  Open(LibraryReadDialog);
  bench.Say(false);
  Keys("\n\n");
  EXPECT_EQ(Word(3646), 2);
  bench.Say(true);
  bench.Pick(dialog->Handle(), 202, 0, true);
  EXPECT_EQ((std::vector<int>{Word(0), Word(3646)}), (std::vector{5, 1}));
  EXPECT_EQ(session.spec.name.view(), "公共工事");

  ASSERT_TRUE(platform::File::Existing("library\\lib-k5.dat").Cut(3000));
  const EstimationSpec before = session.spec;
  Open(LibraryReadDialog);
  bench.Say(true);
  Keys("[F10]");
  EXPECT_TRUE(bench.Boxes().ends_with("Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : library\\lib-k5.dat\n")) << "it is still offered";
  EXPECT_TRUE(Unchanged(before));
}

TEST_F(Settings, ThePrinterIsStartedAndTicksOffItsPages) {
  UpdateRecord<KeyPlan>({}, "project\\kpl.dat", [](KeyPlan& plan) { plan.printFonts = 31; });
  Open(PrintingDialog);
  Keys("[F1]-[F3]");
  EXPECT_EQ(bench.Boxes(), "Error !: 印刷する帳表を指定して下さい！\n");
  Keys("↓↓+↓↓-[Shift+Tab][Shift+Tab][Space]");
  bench.FailStart(2);
  Keys("[F3]");
  EXPECT_EQ(bench.Boxes(), "ERROR SPECPRINT: Error No. = 2\n");
  bench.Started();
  Keys("[F3][F3]");
  EXPECT_EQ(bench.Started(), "specprint.exe\n");
  Keys("[Tab][Shift+Tab]");
  EXPECT_EQ(dialog->Text(900), "※　印刷処理中　・・・") << "wherever the focus goes";
  KeyPlan plan{};
  ASSERT_TRUE(ReadKeyPlan({}, "project", plan, session.limits) && ReadDrvFile({}, session.drive));
  EXPECT_EQ((std::vector<int>{plan.specPages, plan.printFonts}), (std::vector{4 + 8 + 256 + 4096, 23}));

  const auto tell = [&](int word) { platform::Send(session.drive.specPrinting, {2529, word}), bench.Pass(0); };
  tell(3), tell(999);
  EXPECT_EQ((std::vector<int>{dialog->Ticked(203), dialog->Ticked(204), dialog->Enabled(103)}), (std::vector{0, 1, 1}));
  Keys("[F3]");
  tell(8);
  EXPECT_EQ(reports, "2525 105");
}

}  // namespace
}  // namespace specedit
