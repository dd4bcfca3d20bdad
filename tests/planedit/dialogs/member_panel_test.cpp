#include "planedit/dialogs/members/member_panel.h"

#include "tests/common/project_folder.h"
#include "tests/planedit/dialogs/desk.h"

using namespace platform;
using plan::MemberKind, plan::PlacementState, plan::Alignment;

namespace {

class MemberPanel : public Desk {
 protected:
  Cad_7& OpenAt(MemberKind kind, int pickMode, std::vector<plan::Point> points) {
    state.currentKind = kind;
    state.pickMode = plan::PickMode{pickMode};
    state.picked.count = static_cast<int>(points.size());
    std::ranges::copy(points, state.picked.at.begin());
    return Open<Cad_7>(*this);
  }
  PlacementState& placement = state.placement;
};

TEST_F(MemberPanel, KeysFromTheSectionToTheAnswer) {
  now().sections.columns = {ColumnSection(600, 600), ColumnSection(0, 0)};
  now().sections.girders = {BeamSection(400, 700), BeamSection(400, 800)};
  AddColumn(0, 0);
  Place({{0, 5000}, {6000, 5000}});
  const std::string fault = "ERROR !: 入力エラー！\n", noSizes = "ERROR !: 断面データが異常です！\n",
                    tooFar = "ERROR !: 設定位置を越える偏心は設定出来ません！\n";
  const std::vector<plan::Point> free = {{6000, 0}}, column = {{0, 0}}, across = {{0, 0}, {6000, 0}}, upright = {{6000, 0}, {6000, 5000}},
                                 girder = {{6000, 5000}, {0, 5000}}, area = {{0, 0}, {6000, 5000}};
  const struct {
    MemberKind kind;
    int pickMode;
    std::vector<plan::Point> points;
    const char* keys;
    std::string told, boxes;
    int focus, section, digit;
  } cases[] = {
      // clang-format off
      {MemberKind::Column, 11, free,   "\n",              "",       fault,   201, 0, 0},
      {MemberKind::Column, 11, free,   "3\n",             "",       fault,   201, 0, 0},
      {MemberKind::Column, 11, free,   "2\n",             "",       noSizes, 201, 0, 0},
      {MemberKind::Column, 11, free,   "1.3\n",           "",       "",      202, 1, 3},
      {MemberKind::Column, 11, free,   "1.4\n",           "",       fault,   201, 0, 0},
      {MemberKind::Column, 11, free,   "1\n\n\n",         "201=1 ", "",      203, 1, 0},
      {MemberKind::Column, 11, column, "1\n\n\n",         "201=2 ", "",      203, 1, 0},
      {MemberKind::Column, 11, column, "0\n",             "201=0 ", "",      201, 1, 0},
      {MemberKind::Column, 12, free,   "1\n\n\n",         "",       "",      203, 1, 0},  // the heights are asked
      {MemberKind::Beam,   22, across, "1.1\n",           "",       fault,   201, 0, 0},
      {MemberKind::Beam,   22, across, "2.2\n\n",         "201=1 ", "",      202, 2, 2},
      {MemberKind::Beam,   22, upright, "1\n400\n",       "",       tooFar,  203, 1, 0},
      {MemberKind::Beam,   22, upright, "1\n200\n",       "201=1 ", "",      203, 1, 0},
      {MemberKind::Beam,   22, girder, "2\n\n",           "201=2 ", "",      202, 2, 0},
      {MemberKind::Beam,   26, across, "1\n\n",           "",       "",      202, 1, 0},  // the rise is asked
      {MemberKind::Slab,   32, area,   "1.1\n",           "",       fault,   201, 0, 0},
      {MemberKind::Slab,   32, area,   "1\n",             "201=1 ", "",      201, 1, 0},
      // clang-format on
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.keys);
    Cad_7& panel = OpenAt(test.kind, test.pickMode, test.points);
    Keys(test.keys);
    EXPECT_EQ(Told(), test.told);
    EXPECT_EQ(bench.Boxes(), test.boxes);
    if (test.told.empty()) { EXPECT_EQ(panel.Focused(), test.focus); }
    EXPECT_EQ(placement.section, test.section);
    EXPECT_EQ(placement.digit, test.digit);
    Keys("\a\a");
    Told();
  }
}

TEST_F(MemberPanel, TheListNumbersTheFamiliesOfTheStorey) {
  now().sections.foundationBeams = {BeamSection(500, 900), BeamSection(500, 900)};
  const struct {
    int storey, layers, number;
    plan::ListedSection section;
  } cases[] = {{0, 1, 3, {kSmallBeam, 1}},
               {1, 2, 3, {kGirder, 1}},
               {1, 1, 1, {kGirder, 1}},
               {1, 1, 2, {kSmallBeam, 1}},
               {0, 0, 2, {kFoundationBeam, 2}}};
  state.currentKind = MemberKind::Beam;
  for (const auto& [storey, layers, number, section] : cases) {
    state.currentStorey = storey;
    state.keyPlan.foundationLayers = layers;
    EXPECT_EQ(plan::SectionAt(state, number), section);
    EXPECT_EQ(plan::NumberOf(state, section), number);
    EXPECT_EQ(plan::SectionAt(state, static_cast<int>(plan::SectionLines(state).size()) + 1).section, 0);
  }
}

TEST_F(MemberPanel, ArrowsMoveTheMemberBesideItsLine) {
  Cad_7& panel = OpenAt(MemberKind::Column, 11, {{0, 0}});
  Keys("1\n");
  const struct {
    int key;
    Alignment y;
    const char* text;
  } steps[] = {{Up, {-1, -75}, "   75"}, {Up, {-1, -75}, "   75"}, {Down, {0, 75}, ""}, {Down, {1, 75}, "   75"}, {Down, {1, 75}, "   75"}};
  for (const auto& [key, y, text] : steps) {
    bench.Press(key);
    EXPECT_EQ(placement.horizontal, y);
    EXPECT_EQ(panel.Text(202), text);
  }
  bench.Press(Left);  // of the other field
  EXPECT_EQ(placement.across.code, 0);
  Keys("120\n");
  bench.Press(Right);
  Keys("-30\n");
  EXPECT_EQ(Told(), "201=1 ");
  EXPECT_EQ(placement.horizontal, (Alignment{1, 120}));
  EXPECT_EQ(placement.across, (Alignment{-1, -30}));

  OpenAt(MemberKind::Column, 11, {{0, 0}});  // the distance first, as the marker is moved
  Keys("1\n300");
  bench.Press(Up);
  EXPECT_TRUE(guide.starts_with("※ 通り芯からの距離"));
  Keys("\n");
  bench.Press(Left);
  Keys("150");
  bench.Press(Right);
  Keys("\n");
  EXPECT_EQ(Told(), "201=1 ");
  EXPECT_EQ(placement.horizontal, (Alignment{-1, 300}));
  EXPECT_EQ(placement.across, (Alignment{-1, 150}));
}

TEST_F(MemberPanel, OptionsOfEachKind) {
  now().sections.foundationBeams[0].tallyGroup = 7;
  state.currentStorey = 0;
  Cad_7& beam = OpenAt(MemberKind::Beam, 22, {{0, 0}, {6000, 0}});
  EXPECT_FALSE(beam.Shown(210));
  Keys("1\n");
  EXPECT_TRUE(beam.Shown(210));
  bench.Click(beam.Handle(), 210);
  bench.Pick(beam.Handle(), 400, 3);
  beam.Focus(202);
  Keys("\n");
  EXPECT_EQ(Told(), "201=1 ");
  EXPECT_EQ(placement.beam.priority, 1);
  EXPECT_EQ(placement.concreteKind, 3);
  EXPECT_EQ(placement.beam.buildoutTallyGroup, 7);
  EXPECT_EQ(placement.beam.slabThickness[0] + placement.beam.slabThickness[1], 300);

  Cad_7& column = OpenAt(MemberKind::Column, 11, {{0, 0}});
  bench.Click(column.Handle(), 402);
  bench.Click(column.Handle(), 500);  // without a section it cannot be turned
  EXPECT_EQ(bench.Beeps(), 1);
  Keys("1\n");
  bench.Click(column.Handle(), 500);
  EXPECT_EQ(column.Text(201), "  1.1");
  bench.Click(column.Handle(), 110);
  bench.Pass(0);
  EXPECT_EQ(Told(), "201=1 ");
  EXPECT_EQ(placement.column.studColumn, 1);
  EXPECT_EQ(placement.digit, 1);

  Cad_7& slab = OpenAt(MemberKind::Slab, 32, {{0, 0}, {6000, 5000}});
  bench.Pick(slab.Handle(), 401, 2);
  bench.Pick(slab.Handle(), 300, 0);
  EXPECT_EQ(slab.Text(201), "  1.0");
  Keys("\n");
  EXPECT_EQ(placement.slabDirection, 2);
}

TEST_F(MemberPanel, AMemberOfASectionThatHasGoneIsNotSetAgain) {
  AddColumn(0, 0).section = 5;
  Cad_7& panel = OpenAt(MemberKind::Column, 11, {{0, 0}});
  panel.Focus(203);
  Keys("\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 入力エラー！\n");
  EXPECT_EQ(panel.Focused(), 201);
  Keys("0\n");
  EXPECT_EQ(Told(), "201=0 ");

  Place({{0, 0}, {6000, 0}}, kFoundationBeam);  // above the foundation, where none is offered
  OpenAt(MemberKind::Beam, 22, {{0, 0}, {6000, 0}});
  Keys("\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 入力エラー！\n");
  bench.Press(F1);
  Keys("\n\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 入力エラー！\n");
  Keys("1\n\n");
  EXPECT_EQ(Told(), "201=2 ");
}

TEST_F(MemberPanel, TheKeyboardWandersToTheBuildoutAndBack) {
  Cad_7& beam = OpenAt(MemberKind::Beam, 22, {{0, 0}, {6000, 0}});
  Keys("1\n");
  bench.Press(Alt + 'A');
  Keys("70\n\n\n\n");  // with a thick side nobody asks for stirrups
  Keys("75");
  EXPECT_EQ(beam.Text(202), "75");
  bench.Press(Alt + 'A');
  Keys("\n\n\n\n");
  Keys("100\n");
  EXPECT_EQ(Told(), "201=1 ");
  EXPECT_EQ(placement.beam.buildoutThickness[0], 70);
  EXPECT_EQ(placement.horizontal.offset, 100);

  OpenAt(MemberKind::Column, 11, {{0, 0}});
  bench.Press(Alt + 'A');
  Keys("\a");
  EXPECT_EQ(Told(), "201=3 ");
}

TEST_F(MemberPanel, SubDialogsHoldThePanel) {
  Place({{0, 0}, {6000, 0}});
  Place({{6000, 0}, {12000, 0}});
  state.currentMember = 1;
  OpenAt(MemberKind::Beam, 21, {});
  bench.Press(F1);
  EXPECT_EQ(prompt, 707);
  Keys("300\n\n");
  EXPECT_EQ(Told(), "201=2 ");
  EXPECT_EQ(placement.corrections.startA, 300);
  EXPECT_EQ(placement.haunchStart, -1) << "those of its span, which may be another one now";

  OpenAt(MemberKind::Beam, 22, {{0, 0}, {12000, 0}});
  bench.Press(F1);
  bench.Press(F3);
  EXPECT_EQ(bench.Boxes(), "ERROR !: 補正処理は、各区間内で行って下さい。！\nERROR !: 伸び率設定処理は、各区間内で行って下さい。！\n");
  Keys("\n\n");
  EXPECT_EQ(Told(), "201=2 ");
  EXPECT_EQ(placement.haunchStart, -1);

  Cad_7& arc = OpenAt(MemberKind::Beam, 26, {{0, 5000}, {6000, 5000}});
  Keys("1\n\n");
  EXPECT_FALSE(arc.Enabled(110));
  Keys("\a");
  EXPECT_TRUE(arc.Enabled(110));
  EXPECT_EQ(arc.Focused(), 202);
  Keys("\n1000\n");
  EXPECT_EQ(Told(), "201=1 ");
  EXPECT_EQ(placement.arc[1], 1000);
}

class SectionPrograms : public MemberPanel {
 protected:
  SectionPrograms() { Replace("drv.dat", std::vector<std::byte>(sizeof(DriveSettings))); }
  DriveSettings Drive() {
    DriveSettings drive{};
    EXPECT_TRUE(ReadDrvFile({}, drive));
    return drive;
  }
  void Register(Cad_7& panel, int word, int section) {
    Post(panel.Handle(), {UM_SECTION_REGISTERED, word, section});
    bench.Pass(0);
  }
  ProjectFolder folder;
};

TEST_F(SectionPrograms, ANewSectionIsOfferedAtOnce) {
  state.keyPlan.foundationLayers = 2;
  Cad_7& panel = OpenAt(MemberKind::Beam, 22, {{0, 0}, {6000, 0}});
  bench.Click(panel.Handle(), 522);
  bench.Press(F5);
  EXPECT_EQ(bench.Started(), "girdsect.exe\n");
  EXPECT_EQ(Drive().sectionMode, 1);
  EXPECT_EQ(Drive().planListener, panel.Handle());
  bench.Foreign("断面登録（大梁・片持梁の登録） 『テスト』", nullptr);
  Keys("\a");
  bench.Press(F4);
  EXPECT_EQ(Told(), "");
  bench.Click(panel.Handle(), 514);  // it is there already
  EXPECT_EQ(bench.Started(), "raise 断面登録（大梁・片持梁の登録） 『テスト』\n");

  now().sections.girders.push_back(BeamSection(400, 800));
  Register(panel, 0x10001, 2);
  EXPECT_EQ(Told(), "sections ");
  EXPECT_EQ(panel.Text(201), "  3.0");  // behind the foundation beam
  Keys("\n\n");
  EXPECT_EQ(Told(), "201=1 ");
  EXPECT_EQ(placement.section, 2);
  EXPECT_EQ(bench.Started(), "close 断面登録（大梁・片持梁の登録） 『テスト』\n");

  Place({{0, 3000}, {6000, 3000}}, kSmallBeam);
  Cad_7& open = OpenAt(MemberKind::Beam, 22, {{0, 3000}, {6000, 3000}});
  EXPECT_EQ(open.Text(201), "  4.0");
  now().sections.girders.push_back(BeamSection(500, 900));
  Register(open, 0x10001, 3);
  EXPECT_EQ(open.Text(201), "  5.0") << "the same small beam, behind one more girder";
  Keys("\n\n");
  EXPECT_EQ(std::pair(placement.family, placement.section), std::pair(+kSmallBeam, 1));
}

TEST_F(SectionPrograms, ChangedSectionsAreCarriedIntoTheStorey) {
  AddColumn(0, 0);
  Cad_7& panel = OpenAt(MemberKind::Column, 11, {{0, 0}});
  bench.Press(F4);
  Register(panel, 0x20001, 1);
  EXPECT_EQ(Told(), "release ");
  EXPECT_EQ(bench.Started(), "colsect.exe\nsectfix.exe\n");
  EXPECT_FALSE(panel.Enabled(110));
  now().columns.slots.insert(now().columns.slots.begin(), plan::Column{});  // its place in the storey has changed
  ++now().columns.used;
  Post(panel.Handle(), {UM_REFRESH, 914});
  Post(panel.Handle(), {UM_REFRESH, 915});
  bench.Pass(0);
  EXPECT_EQ(Told(), "reload ");
  Keys("\n\n\n");
  EXPECT_EQ(Told(), "201=2 ");
  EXPECT_EQ(placement.targetMember, 2);
}

TEST_F(SectionPrograms, AProgramThatDoesNotRunLocksNothing) {
  Cad_7& panel = OpenAt(MemberKind::Slab, 32, {{0, 0}, {6000, 5000}});
  bench.FailStart(2);
  bench.Press(F4);
  EXPECT_EQ(bench.Boxes(), "slabsect.exe: Error No. = 2\n");
  EXPECT_TRUE(panel.Enabled(110));
  bench.Press(F4);
  bench.EndPrograms();  // without a word
  EXPECT_FALSE(panel.Enabled(110));
  bench.Pass(1500);  // it looks once a second
  EXPECT_TRUE(panel.Enabled(110));
}

}  // namespace
