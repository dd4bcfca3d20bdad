// Formwork from the keys of the plan editor to the files and the take-off
#include <map>
#include <random>

#include "plan/bodies/bodies.h"
#include "planedit/dialogs/formwork/formwork_dialog.h"
#include "planedit/placement/assign_formwork.h"
#include "takeoffcalc/steps.h"
#include "tests/planedit/formwork/formwork_project.h"

namespace {

using Words = std::vector<int>;
using Areas = std::map<int, int>;  // hundredths of m2 by kind

constexpr int kPlain = 0x10001;
constexpr int Pair(int first, int second) { return second * 65536 + first; }

template <class Row>
Words WordsOf(const Row& member, int first, int last) {
  return Words(plan::Words(member) + first, plan::Words(member) + last + 1);
}

class Formwork : public FormworkProject {
 protected:
  // Columns: X1-Y1, X1-Y2, X2-Y1, X2-Y2. Girders: on Y1, X1, Y2, X2.
  Words Column(int slot) { return WordsOf(Now().columns[slot], 15, 22); }
  Words Beam(int slot) { return WordsOf(Now().beams[slot], 15, 18); }
  Words Slab(int slot = 0) { return {Now().slabs[slot].bottomFormwork, Now().slabs[slot].sideFormwork, Now().slabs[slot].topFormwork}; }
  std::string Files() const {
    return project.Text("u-c.dat") + project.Text("u-g.dat") + project.Text("u-s.dat") + project.Text("u-w.dat");
  }

  Areas TakeOff(int kind) const {
    project.StartRun({TakeoffOptions::KindPending + kind});
    for (const TakeoffStep& step : TakeoffSteps()) {
      engine::TakeoffEngineState e;
      e.folder = project.folder;
      step.takeOff(e);
    }
    Areas areas;
    for (int record = 1; record < project.Get<TakeoffOptions>("d-hir.dat").word[TakeoffOptions::NextDetail]; ++record) {
      const auto row = project.Get<TakeoffDetailRecord>("D-TRN.DAT", record);
      if (row.lineType == 1 && row.formworkKind != 0) areas[row.formworkKind] += static_cast<int>(std::lround(row.formworkArea * 100));
    }
    return areas;
  }
  void ChangeSections() { Keys("[Shift+F7][F10]"), bench.Pass(1000); }
};

TEST_F(Formwork, ChosenKindsReachTheFilesAndTheTakeOff) {
  project.Clear(kWallFile, 2);
  Start();
  Keys("[F9]→↑\n\n\n2\n[F4]2\n\n↑↑200\n\n\n");
  Keys("[F5]\n←\n2\n↑↑3\n100\n\n\n\n\n\n");
  Keys("[F6]\n→↓\n3\n\n\n");
  End();
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_EQ(WordsOf(project.Get<ColumnPlacementRecord>("u-c.dat", kFirstRecord + 3), 15, 22),
            (Words{kPlain, 0, kPlain, 0, 0x20002, 0, 0x10002, Pair(200, 400)}));
  EXPECT_EQ(TakeOff(3), (Areas{{1, 2824}, {2, 280}}));
  EXPECT_EQ(TakeOff(4), (Areas{{1, 3564}, {2, 432}, {3, 54}}));
  EXPECT_EQ(TakeOff(6), (Areas{{3, 3136}}));
  Start();
  EXPECT_EQ(Slab(), (Words{3, 1, 0}));
  const auto onY2 = std::ranges::find_if(Now().beams.Used(), [](const plan::Beam& beam) { return beam.axis[1] == 1200; });
  EXPECT_EQ(WordsOf(*onY2, 15, 18), (Words{0x10002, Pair(400, 3), kPlain, Pair(0, 100)}));
}

TEST_F(Formwork, EscapeChangesNothingAndAnotherStoreySaves) {
  const std::string before = Files();
  Start();
  Keys("[F9]\n3\n[Esc]");
  Keys("[F5]\n→\n3\n[Esc]");
  Keys("[F6]\n←↑\n3\n[Esc]");
  Keys("[Ctrl+Enter]→\n[F12][Tab]↓[Esc]");
  EXPECT_EQ(editor->State().formworkBatch.columnLeft, 1);
  EXPECT_TRUE(editor->State().batchLine.empty());
  Keys("[Esc][F1]↑\n");
  ASSERT_EQ(editor->State().currentStorey, 2);
  editor->ReleaseStorey();
  EXPECT_TRUE(Files() == before);
  editor->ReloadStorey();
  Keys("[F1]↓\n[F9][F4]\n3\n\n\n\n\n");
  Keys("[Esc][F1]↑\n");
  editor->ReleaseStorey();
  EXPECT_EQ(project.Get<ColumnPlacementRecord>("u-c.dat", kFirstRecord + 3).face[0].secondFormwork, 3);
}

struct Case {
  const char *what, *keys;
  Words stored;
  const char* boxes = "";
};

TEST_F(Formwork, ColumnEntries) {
  const Case cases[] = {
      {"two parts", "[F1]3\n5\n↑↑↑↑\n", {Pair(3, 5), 0, kPlain, 0, kPlain, 0, kPlain, 0}},
      {"joined again", "[F2]4\n3\n[F2]↑↑↑\n", {kPlain, 0, Pair(4, 4), 0, kPlain, 0, kPlain, 0}},
      {"no rest", "[F4]2\n\n↑600\n\n", {kPlain, 0, kPlain, 0, kPlain, 0, Pair(2, 1), Pair(0, 600)}},
      {"longer than the face",
       "[F4]2\n\n↑6000\n600\n\n",
       {kPlain, 0, kPlain, 0, kPlain, 0, Pair(2, 1), Pair(0, 600)},
       "Error !: 柱の面の長さ(600)を越えています！\n"},
      {"unconfirmed", "0\n3↑↑↑\n", {0, 0, kPlain, 0, kPlain, 0, kPlain, 0}},
      {"refused kinds",
       "13\n-1\n12\n↑↑\n",
       {kPlain, 0, kPlain, 0, kPlain, 0, kPlain, 0},
       "ERROR !: 入力エラー！\nERROR !: 入力エラー！\n注　意 !: 先に型枠の名称を登録して下さい。\n"},
      {"refused length", "↑↑↑40000\n↓\n", {kPlain, 0, kPlain, 0, kPlain, 0, kPlain, 0}, "Error !: 入力範囲(0 ～ 32767)を越えています！\n"},
  };
  Start();
  Keys("[F9]");
  const plan::Column usual = Now().columns[0];
  for (const auto& [what, keys, stored, boxes] : cases) {
    Now().columns[0] = usual;
    Keys("\n"), Keys(keys);
    EXPECT_EQ(Column(0), stored) << what;
    EXPECT_EQ(bench.Boxes(), boxes) << what;
    ASSERT_EQ(editor->State().picked.count, 0) << what;
  }
  Keys("\n↑↑↑");
  bench.Say(false), Keys("30\n");
  bench.Say(true), Keys("40\n\n");
  EXPECT_EQ(Column(0).back(), 40);
}

TEST_F(Formwork, BeamEntries) {
  const Case cases[] = {
      {"the rest of the soffit", "[F1]2\n150\n3\n\n\n", {Pair(1, 2), 150, Pair(1, 3), 250}},
      {"parts of one kind", "[F1]2\n300\n2\n200\n\n", {Pair(1, 2), 500, Pair(1, 2), 0}},
      {"no rest", "[F1]2\n400\n3\n+\n\n", {Pair(1, 2), 400, Pair(1, 3), 0}},
      {"plus", "[F1]2\n\n3\n100\n↑↑↑+↓↓↓\n", {Pair(1, 2), 300, Pair(1, 3), 100}},
      {"joined again", "[F1]2\n150\n3\n[F1]\n\n\n", {Pair(1, 2), 400, Pair(1, 2), 0}},
      {"no soffit", "\n\n0\n\n", {1, 0, 1, 0}},
      {"the second part alone", "[F1]0\n3\n250\n\n", {Pair(1, 3), 250, Pair(1, 3), 0}},
      {"a deduction",
       "↑2\n10000\n-50\n↑↑↑↑\n",
       {kPlain, Pair(400, 2), kPlain, Pair(0, -50)},
       "ERROR !: 梁の寸法を越えています！（最大 2400 mm）\n"},
      {"unnamed", "12\n↑↑↑↑\n", {kPlain, 400, kPlain, 0}, "注　意 !: 型枠の名称が未登録です！\n\n先に型枠の名称を登録して下さい。\n"},
  };
  Start();
  Keys("[F9][F5][F1][F1]3000→");
  Now().beams[0].extensionRate = 10500;
  const plan::Beam usual = Now().beams[0];
  for (const auto& [what, keys, stored, boxes] : cases) {
    Now().beams[0] = usual;
    Keys("\n"), Keys(keys);
    EXPECT_EQ(Beam(0), stored) << what;
    EXPECT_EQ(bench.Boxes(), boxes) << what;
    ASSERT_EQ(editor->State().currentMember, 0) << what;
  }
  Keys("[F1]←\n→\n[Shift+Tab][Shift+Tab][Shift+Tab][Shift+Tab]2\n\n");
  EXPECT_EQ(plan::Words(Now().beams[0])[44], 2) << "its end face, by a line";
  EXPECT_EQ(Now().beams[0].extensionRate, 10500);
}

TEST_F(Formwork, NothingThereAndAnUnnamedKindOfASlab) {
  Start();
  Keys("[F9][F6]\n→↑\n\n12\n13\n2\n");
  EXPECT_EQ(Slab(), (Words{1, 12, 2}));
  EXPECT_EQ(bench.Boxes(), "注　意 !: 型枠の名称が未登録です。\n\n先に型枠の名称を登録して下さい。\nERROR !: 入力エラー！\n");
  Keys("\n→↓\n[F4]\n[F5]\n↑\n");
  EXPECT_EQ(bench.Boxes(),
            "ERROR !: 旗の位置にスラブは有りません！\nERROR !: 旗の位置に柱は有りません！\nERROR !: 旗の位置に梁は有りません！\n");
}

TEST_F(Formwork, TheLastIsRepeatedWhereItSuits) {
  Start();
  Keys("[F2]↑\n2\n\n\n↓[Esc][F9]");
  bench.Beeps();
  Keys("c");
  EXPECT_EQ(bench.Beeps(), 1) << "none was set yet";
  Keys("\n[F1]3\n\n↓↓↓200\n↑↑↑↑↑↑↑↑\n");
  Keys("→C←↑");
  EXPECT_EQ(Column(2), (Words{Pair(3, 1), Pair(200, 400), kPlain, 0, kPlain, 0, kPlain, 0}));
  const Words round = Column(1);
  Keys("c");
  EXPECT_EQ(Column(1), round);

  Keys("[Esc][F2][F5]\n→\n3\n\n");  // the girder on Y2 gets 500
  Keys("[Esc][F9]↓\n←\n2\n↑↑↑↑↑\n");
  Keys("↑3000→c");
  const auto wide = std::ranges::find_if(Now().beams.Used(), [](const plan::Beam& beam) { return beam.sectionWord % 256 == 3; });
  EXPECT_EQ(WordsOf(*wide, 15, 18), (Words{0x10002, 500, kPlain, 0}));
}

TEST_F(Formwork, ALineGivesItsKindsToTheFacesAlongIt) {
  Start();
  // Clockwise round the corner X1-Y1, on the grid lines. Columns 2, 3, 4; beams 3 and 2, with 50 mm of 4; walls 5.
  Keys("[F9]→[Ctrl+Enter]");
  bench.Beeps();
  Keys("[F12]\n");
  EXPECT_EQ(bench.Beeps(), 2) << "one point is no line";
  Keys("←\n↑\n[F12]\n↓\n↓↓\n↓↓↓\n↓↓\n↓\n40000[F10]50\n↓↓↓\n↓↓↓↓[F10]");
  EXPECT_EQ(bench.Boxes(), "Error !: 入力範囲を越えています！\n");
  EXPECT_EQ(Column(0), (Words{Pair(3, 3), 0, Pair(3, 3), 0, Pair(2, 2), 0, Pair(4, 4), 0}));
  EXPECT_EQ(Column(2), (Words{Pair(3, 3), 0, Pair(2, 2), 0, kPlain, 0, Pair(4, 4), 0}));
  EXPECT_EQ(Column(3), (Words{kPlain, 0, kPlain, 0, kPlain, 0, kPlain, 0}));
  EXPECT_EQ(Beam(0), (Words{kPlain, Pair(0, 4), Pair(3, 2), Pair(0, 50)}));
  EXPECT_EQ(Beam(1), (Words{Pair(3, 2), Pair(0, 4), kPlain, Pair(0, 50)}));
  EXPECT_EQ(Beam(2), (Words{kPlain, 400, kPlain, 0}));
  EXPECT_EQ(Now().walls[0].formwork, 0x51000);

  // Beside the middle, the near face whichever way the line runs; the wall alone
  const Words beam = Beam(0);
  Keys("[F9]↓→50↑\n←\n[F12][Space]\n[Shift+Tab][Space]\n↓[F10]");
  EXPECT_EQ(editor->State().display.wallFormwork, 1);
  EXPECT_EQ(editor->State().formworkBatch.adjustmentWidth, -1);
  EXPECT_EQ(Beam(0), beam);
  bench.Beeps();
  Keys("2000↑\n→\n[F12][F10]");
  EXPECT_EQ(bench.Beeps(), 1) << "no face lies along it";
  End();
  EXPECT_EQ(project.Get<WallPlacementRecord>("u-w.dat", kFirstRecord).formwork, 0x56000);
}

TEST_F(Formwork, ALineTakesNoFormworkFromTheOtherHalfOfASoffit) {
  const struct {
    plan::Mm beside;  // the girder on Y1; its sides, the other three girders and its soffit have 8.64, 32.40 and 2.16 m2
    int soffit;
    Areas areas;
  } steps[] = {{100, 0, {{1, 3888}}}, {100, 3, {{1, 3888}, {3, 108}}}, {-100, 0, {{1, 3780}, {3, 108}}}, {100, 0, {{1, 3780}}}};
  project.Clear(kWallFile, 2);
  for (const auto& [beside, soffit, areas] : steps) {
    Start();
    plan::PlanState& state = editor->State();
    state.batchLine = {{1000, beside}, {5000, beside}};
    state.formworkBatch.beamSoffit = soffit;
    plan::ApplyFormworkBatch(state);
    ChangeSections();
    End();
    EXPECT_EQ(TakeOff(4), areas) << beside << ' ' << soffit;
  }
}

TEST_F(Formwork, TheMemberSetPassesOnWhatWasChosen) {
  Start();
  Keys("[F2]→→\n1\n[F2]3\n\n\n\n\n[Esc]");
  EXPECT_EQ(Now().columns.used, 4);
  EXPECT_EQ(Column(4), Words(8)) << "not before it is confirmed";
  Keys("\n1\n[F2]3\n\n\n\n\n\n\n");
  const Words chosen{Pair(3, 3), 0, kPlain, 0, kPlain, 0, kPlain, 0};
  EXPECT_EQ(Column(4), chosen);
  Keys("\n[F2]4\n[Esc]\n\n\n");
  EXPECT_EQ(Column(4), chosen) << "set again";
  Keys("\n2\n[F2]3\n↑1000\n\n\n\n");
  EXPECT_EQ(Column(4), (Words{Pair(3, 3), 1000, Pair(3, 3), 0, Pair(3, 3), 0, Pair(3, 3), 0})) << "replaced by a round one";
  Keys("\n1\n\n\n");
  EXPECT_EQ(Column(4), (Words{kPlain, 0, kPlain, 0, kPlain, 0, kPlain, 0})) << "another section begins anew";

  Keys("[F5]\n←\n1\n[F2][F1]2\n100\n3\n\n\n\n");
  EXPECT_EQ(Beam(4), (Words{Pair(1, 2), 100, Pair(1, 3), 300}));
  Keys("\n→\n3\n\n");
  EXPECT_EQ(Beam(4), (Words{Pair(1, 2), 125, Pair(1, 3), 375})) << "replaced by a wider one";

  Keys("[F6]\n←↑\n1[F2]4\n\n\n\n");
  EXPECT_EQ(Slab(1), (Words{4, 1, 0}));
  Keys("\n→↓\n[F2]\n\n2\n\n");
  EXPECT_EQ(Slab(1), (Words{4, 1, 2}));
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(Formwork, WhatWasChosenFollowsAChangedSection) {
  Start();
  Keys("[F2]↑\n2\n\n\n[Esc][F9]\n3\n\n");
  Keys("↓\n[F1]3\n\n↓↓↓150\n↑↑↑↑↑↑↑↑\n");
  Keys("[F5]\n→\n[F1]2\n100\n3\n\n\n");
  const auto column = [](int size, ColumnShape shape) {
    return Named<ColumnSectionRecord>("C", [=](auto& section) { section.sizeX = section.sizeY = size, section.shape = shape; });
  };
  project.Register(kColumnSections, column(800, ColumnShape::Rectangle), 1);
  project.Register(kColumnSections, column(700, ColumnShape::Circle), 2);
  project.Register(kGirderSections, WideGirder(), 1);
  ChangeSections();
  EXPECT_EQ(Column(0), (Words{Pair(3, 1), Pair(200, 600), kPlain, 0, kPlain, 0, kPlain, 0}));
  EXPECT_EQ(Column(1), (Words{Pair(3, 3), 2199, Pair(3, 3), 0, Pair(3, 3), 0, Pair(3, 3), 0}));
  EXPECT_EQ(Beam(0), (Words{Pair(1, 2), 125, Pair(1, 3), 375}));
  project.Register(kColumnSections, column(1200, ColumnShape::Rectangle), 2);
  ChangeSections();
  EXPECT_EQ(Column(1), (Words{kPlain, 0, kPlain, 0, kPlain, 0, kPlain, 0})) << "no longer round";
}

TEST_F(Formwork, LengthsFitAMemberThatIsSet) {
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) { building.columnThickening = 50; });
  project.Register(kGirderSections, WideGirder(), 1);
  Start();
  Keys("[F2][F5]\n→\n\n\n");
  EXPECT_EQ(Beam(0), (Words{kPlain, 500, kPlain, 0})) << "its section was widened";
  Keys("[F4]→\n3\n[F2][F1]2\n\n↓↓↓300\n↑↑↑↑↑↑↑↑\n\n\n");
  Keys("\n3.1[F2]\n\n\n\n4\n\n\n\n\n");
  EXPECT_EQ(Column(4), (Words{Pair(2, 1), Pair(233, 467), kPlain, 0, kPlain, 0, Pair(4, 4), 0})) << "turned, and another face chosen";
  Keys("[Esc][F1]↓\n[F2]\n2\n\n\n");
  EXPECT_EQ(Now().columns[0].face[0].firstLength, 2827) << "in the ground it is 900 across";
}

TEST_F(Formwork, AnArcFollowsAChangedSection) {
  Start();
  Keys("[F2][F5][F1]↑\n→\n1\n\n1500\n[Esc][F9]←");
  editor->State().pickMode = plan::PickMode::BeamArc;
  Keys("\n→\n2\n↑↑↑↑↑\n");
  project.Register(kGirderSections, WideGirder(), 1);
  ChangeSections();
  const auto arc = std::ranges::find_if(Now().beams.Used(), [](const plan::Beam& beam) { return ShapeOf(beam) == MemberShape::Arc; });
  EXPECT_EQ(WordsOf(*arc, 15, 18), (Words{0x10002, 500, kPlain, 0}));

  Keys("←\n→\n[F1]2\n100\n3\n\n\n");
  BeamSectionRecord wider = WideGirder();
  wider.width[0] = 600;
  project.Register(kGirderSections, wider, 1);
  ChangeSections();
  EXPECT_EQ(WordsOf(*arc, 15, 18), (Words{Pair(2, 2), 120, Pair(1, 3), 480}));
  ASSERT_FALSE(plan::IsCentredArc(*arc)) << "it is flush with the columns";

  arc->alignment = kCentred, arc->shape = MemberShape::Arc;
  arc->soffit2Width = 300;
  project.Register(kGirderSections, WideGirder(), 1);
  ChangeSections();
  EXPECT_EQ(WordsOf(*arc, 15, 18), (Words{Pair(2, 2), 120, Pair(1, 3), 300})) << "they did not fill it";
  EXPECT_EQ(plan::ToMm(arc->axisLength), 250) << "a centred one stays in the middle";
}

TEST_F(Formwork, KindsArePickedFromTheList) {
  Start();
  Keys("[F9]");
  plan::ReadFormwork(editor->State(), 1);
  ui::Dialog& dialog = editor->Open(MakeFormworkDialog(*editor));
  EXPECT_EQ(dialog.Text(159), "周長= 2400");
  const auto pick = [&](int kind) { dialog.Focus(FormworkDialog::kKinds), bench.Pick(dialog.Handle(), FormworkDialog::kKinds, kind); };
  for (const int kind : {3, 12, 3, 0, 2, 4}) pick(kind);
  EXPECT_EQ(dialog.Text(201) + dialog.Text(203) + dialog.Text(205) + dialog.Text(207), " 3 3 0 2");
  EXPECT_EQ(dialog.Focused(), 301);
  EXPECT_EQ(dialog.Text(301), "");
}

TEST_F(Formwork, LinesAndArcsAreMeasured) {
  Start();
  Keys("[Shift+F3]\n3000→4000↑\n");
  EXPECT_EQ(bench.Boxes(), "寸法出し: 二点間の距離 =    5000 mm\n");
  Keys("[F1]\n6000→\n[Esc]\n6000←\n1000\n");
  const char* arc = "寸法出し: 二点間の距離 =    6000 mm \n\n       弧の高さ =    1000 mm\n\n       弧の長さ =    6435 mm\n";
  EXPECT_EQ(bench.Boxes(), arc);
  Keys("\n6000↑\n\n");
  EXPECT_EQ(bench.Boxes(), arc) << "the height is kept";
  EXPECT_TRUE(editor->Status().ends_with("寸法出し  円弧"));
  EXPECT_FALSE(editor->State().modified);
}

TEST_F(Formwork, RandomKeysStoreOnlyKindsThatExist) {
  constexpr const char* kKeys[] = {"\n",   "\n",    "\n",   "\n",           "←",      "→",    "↑",     "↓",     "[F1]",
                                   "[F2]", "[F3]",  "[F4]", "[F5]",         "[F6]",   "[F9]", "[F10]", "[F12]", "[Esc]",
                                   "c",    "[Tab]", "+",    "[Ctrl+Enter]", "[Space]"};
  Start();
  std::mt19937 random(9);
  for (int key = 0; key < 600; ++key) {
    if (editor->State().mode == plan::Item::Menu) Keys("[F9]");
    Keys(kKeys[random() % std::size(kKeys)]);
  }
  for (const plan::Beam& beam : Now().beams.Used()) EXPECT_LE(std::max<int>(beam.side1Formwork, beam.soffit2Formwork), 12);
  for (const plan::Column& column : Now().columns.Used()) EXPECT_LE(column.face[0].firstFormwork, 12);
}

}  // namespace
