// Input modes, refused entries, and what single dialogs do beyond their tables
#include "specedit/rules/rule_menus.h"
#include "tests/specedit/rules/rule_bench.h"

namespace specedit {
namespace {

struct RuleEntry : RuleBench {
  std::string Shown(int left, int edit, int right) { return dialog->Text(left) + "|" + dialog->Text(edit) + "|" + dialog->Text(right); }
  int Category() {
    TakeoffOptions options{};
    ReadTakeoffOptions({}, session.Folder(), options);
    return options.word[472 / 4];
  }
};

TEST_F(RuleEntry, AModeThatWasNotConfirmedIsForgotten) {
  Word(3274) = 0x10028;
  Open(PadDialog);
  EXPECT_EQ(Shown(121, 201, 131), "|  40|d");
  Keys("↑");
  EXPECT_EQ(Shown(121, 201, 131), "||");
  Keys("↑");
  EXPECT_EQ(Shown(121, 201, 131), "ﾌ||ﾟ");
  EXPECT_EQ(dialog->Text(900), "※　長さを ﾌｯｸ の曲げ角度で入力して下さい。（↑・↓：入力モード切り替え）");
  Keys("90[Tab]");
  EXPECT_EQ(Shown(121, 201, 131), "|  40|d");
  Keys("[F10]");
  EXPECT_EQ(Word(3274), 0x10028);
}

TEST_F(RuleEntry, OnlyAnExtraLengthCanBeTheDepthOfTheBeam) {
  Word(3818) = Word(3802) = 1;
  Open(GirderDialog);
  TabTo(249);
  Keys("↑");
  EXPECT_EQ(Shown(149, 249, 169), "ﾌ||ﾟ");
  TabTo(253);
  Keys("↑\n");
  EXPECT_EQ(dialog->Focused(), 1254);
  Keys("[F1]");  // it serves only once
  EXPECT_EQ(dialog->Focused(), 1254);
  Keys("[F10]");
  EXPECT_EQ(Word(3818), 0x40000);
  Open(GirderDialog);
  EXPECT_EQ(Shown(153, 253, 173), "|D'|");
}

TEST_F(RuleEntry, AnUnknownModeIsToldAndKept) {
  Word(3274) = 0x50007;
  Open(PadDialog);
  Keys("↓\n");
  EXPECT_EQ(Shown(121, 201, 131), "?|   7|?");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 入力モードが異常です！\n");
  Keys("[F10]");
  EXPECT_EQ(Word(3274), 0x50007);
}

TEST_F(RuleEntry, ABadEntryIsToldKeepsTheFocusAndChangesNothing) {
  struct Case {
    DialogMaker* dialog;
    int field;
    const char* keys;
    int beeps;
    const char* box = "入力エラー！";
  };
  // clang-format off
  const Case cases[] = {
      {PadDialog, 201, "↓45", 1}, {PadDialog, 201, "↑-1", 1}, {PadDialog, 201, "↑↑", 1}, {PadDialog, 201, "↑↑L9", 1},
      {PadDialog, 201, "L2", 1}, {PadDialog, 201, "40d", 1}, {PadDialog, 201, "↑L2", 1},
      {FoundationBeamDialog, 201, "4", 0}, {FoundationBeamDialog, 1319, "2", 0}, {FoundationBeamDialog, 401, "↓45", 1},
      {BaseSlabDialog, 201, "3", 1}, {BaseSlabDialog, 313, "14", 1}, {BaseSlabDialog, 313, "0", 1},
      {GirderDialog, 257, "5", 0},
      {BeamDialog, 301, "4", 1, ""}, {BeamDialog, 314, "3", 1}, {BeamDialog, 210, "5", 1, "４又は６を入力して下さい。！"},
      {BeamDialog, 220, "1", 1, "２又は３を入力して下さい。！"},
      {SlabDialog, 312, "3", 1}, {SlabDialog, 214, "11", 1},
      {WallDialog, 204, "3", 0}, {WallDialog, 210, "32", 0}, {WallDialog, 211, "5000", 0}, {WallDialog, 202, "↑45", 0},
      {WallDialog, 202, "↓-1", 1},
      {CrossingDialog, 201, "-1", 1}, {CrossingDialog, 202, "14", 1, "鉄筋の径を入力して下さい！"},
      {CrossingDialog, 302, "14", 1, "鉄筋の径を入力して下さい！"},
      {StairDialog, 301, "-5", 1},
      {BendLimitDialog, 211, "-5", 1}, {BendLimitDialog, 214, "4", 1},
      {JointDialog, 202, "0", 1}, {JointDialog, 204, "-1", 1},
      {SlabReinforcementDialog, 201, "9999", 1}, {SlabReinforcementDialog, 219, "0", 1},
  };
  // clang-format on
  for (const Case& entry : cases) {
    SCOPED_TRACE(Format("%d: %s", entry.field, entry.keys));
    Open(entry.dialog);
    Keys("[F10]");
    const EstimationSpec before = session.spec;
    Open(entry.dialog);
    TabTo(entry.field);
    Keys(entry.keys);
    Keys("\n");
    EXPECT_EQ(bench.Boxes(), *entry.box ? Format("ERROR !: %s\n", entry.box) : "");
    EXPECT_EQ(bench.Beeps(), entry.beeps);
    EXPECT_EQ(dialog->Focused(), entry.field);
    Keys("[F10]");
    EXPECT_EQ(ChangedSince(before), Words());
  }
}

TEST_F(RuleEntry, TheColumnDialogChangesOnlyItsOwnOptionOfTheTakeoff) {
  Open(ColumnDialog);
  TabTo(309);
  Keys("↑↓↓[Esc]");
  EXPECT_EQ(bench.Beeps(), 1);
  EXPECT_EQ(Category(), 0);

  Open(ColumnDialog);
  TabTo(309);
  ASSERT_TRUE(UpdateRecord<TakeoffOptions>({}, "project\\d-hir.dat", [](TakeoffOptions& options) { options.word[11] = 77; }));
  Keys("↓↓[F4][F4]\n\n");
  EXPECT_EQ(Category(), 2);
  TakeoffOptions options{};
  ASSERT_TRUE(ReadTakeoffOptions({}, session.Folder(), options));
  EXPECT_EQ(options.word[11], 77);
}

TEST_F(RuleEntry, TheColumnDialogStaysOpenWhileItsOptionCannotBeWritten) {
  Open(ColumnDialog);
  TabTo(202);
  Keys("↓40\n");
  TabTo(309);
  ASSERT_EQ(std::rename("project/d-hir.dat", "away"), 0);
  Keys("↓[F10]");
  EXPECT_NE(bench.Boxes(), "");
  EXPECT_EQ(reports, "");
  ASSERT_EQ(std::rename("away", "project/d-hir.dat"), 0);
  Keys("[F10]");
  EXPECT_EQ(Category(), 1);
  EXPECT_EQ(Word(3646), 0x10028);

  ASSERT_EQ(std::remove("project/d-hir.dat"), 0);  // told once, when it opens
  Open(ColumnDialog);
  EXPECT_NE(bench.Boxes(), "");
  TabTo(309);
  Keys("↓[F10]");
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_EQ(reports, "2527 104");
}

TEST_F(RuleEntry, ThereIsOneCrossingDialogAndItClosesWithTheWallDialog) {
  Open(WallDialog);
  Keys("[F1]2\n13\n");
  bench.Click(dialog->Handle(), 101);
  bench.Pass(0);
  Keys("3\n10\n[F10]");
  EXPECT_EQ(Word(4250), 20316373);
  Keys("[F1]4\n");
  bench.Click(dialog->Handle(), 110);
  bench.Pass(0);
  EXPECT_EQ(reports, "2527 108");
  EXPECT_EQ(Word(4250), 20316373);
}

TEST_F(RuleEntry, ASubmenuWaitsForItsDialog) {
  Open(std::make_unique<Ksn_30>(menu, session));
  Keys("↑↓↓\n");
  EXPECT_FALSE(dialog->Enabled(105));
  dialog->Key(105);
  dialog->Key(110);
  Keys("[F1]2\n[F10]");
  EXPECT_EQ(Word(3542), 2);
  EXPECT_TRUE(dialog->Enabled(105));
  EXPECT_EQ(dialog->Focused(), 103);
  Keys("[F1]300\n");
  bench.CloseBox(dialog->Handle());
  bench.Pass(0);
  EXPECT_EQ(Word(3274), 0x20000);
  EXPECT_EQ(reports, "2525 103");

  Open(std::make_unique<Ksn_40>(menu, session));
  Keys("↓↓↓↓");
  EXPECT_EQ(dialog->Focused(), 110);
  Keys("↑\n0\n[F10][Esc]");
  EXPECT_EQ(Word(4742), 0);
  EXPECT_EQ(reports, "2525 104");
}

}  // namespace
}  // namespace specedit
