// The dialog of the cut list: when it is shown, where it stands, and how it is left
#include "planedit/dialogs/cut_list_dialog.h"

#include <sys/resource.h>

#include <csignal>

#include "tests/planedit/cutlist/cut_list.h"

namespace {

constexpr const char* kPath = "project\\DUMMYLIST.TXT";
constexpr int kList = 201;

TEST_F(CutListTest, AListThatCannotBeWrittenIsNotShown) {
  Row(GirderSection());
  const std::string before = Pick();
  Keys("[Esc]");
  {
    const platform::File held = platform::File::Existing(kPath);
    Keys("\n");
  }
  EXPECT_EQ(bench.Boxes(), "Error !: *** ｵｰﾌﾟﾝ ｴﾗｰ : DUMMYLIST.TXT\n");
  EXPECT_FALSE(Shown());

  rlimit usual;
  getrlimit(RLIMIT_FSIZE, &usual);
  const rlimit fullDisk{100, usual.rlim_max};
  std::signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &fullDisk);
  Keys("\n");
  setrlimit(RLIMIT_FSIZE, &usual);
  EXPECT_EQ(bench.Boxes(), "Error !: *** ﾗｲﾄ ｴﾗｰ   : DUMMYLIST.TXT\n");
  EXPECT_FALSE(Shown());
  EXPECT_EQ(Readable(project.Text(kFile)), before);

  Keys("\n");
  EXPECT_TRUE(Shown());
}

TEST_F(CutListTest, EachWayOfClosingLeadsBackToPicking) {
  Row(GirderSection());
  Begin();
  bench.Beeps();
  Keys("1000↑\n");
  EXPECT_EQ(bench.Beeps(), 1);  // no beam there
  Pick();
  for (const std::string_view key : {"\n", "[Esc]", "[F10]", ""}) {
    Keys("[F1][F12][End][Shift+Enter][Alt+F4]");
    ASSERT_TRUE(Shown());
    key.empty() ? bench.CloseBox(Shown()) : Keys(key);
    bench.Pass(0);
    EXPECT_FALSE(Shown());
    EXPECT_EQ(editor->State().mode, plan::Item::CutList);
    Keys("\n");
  }
}

TEST_F(CutListTest, TheDialogStandsBesideTheMarkerAndOnTheScreen) {
  PlaceSmallBuilding(project);
  Pick();
  const ui::Rect screen = platform::Screen(), area = editor->PlanArea();
  for (const plan::Point marker : {plan::Point{0, 0}, {12000, 5000}}) {
    editor->State().marker = marker;
    const ui::Point at = editor->State().scope.ToScreen(marker);
    const ui::Rect place = Cad_TMeisai(*editor, "").Place();
    EXPECT_EQ(marker.x == 0 ? place.left : place.right, area.left + at.x);
    EXPECT_EQ(marker.y == 0 ? place.bottom + 50 : place.top, area.top + at.y);
    EXPECT_TRUE(place.left >= screen.left && place.right <= screen.right && place.top >= screen.top && place.bottom <= screen.bottom);
  }
}

TEST_F(CutListTest, ALongListIsShownWhole) {
  storey = 1;
  project.Spec([](EstimationSpec& spec) {
    for (JointRules::Bars* bars : {&spec.joint.upright, &spec.joint.level})
      bars->count[1] = 2, bars->diameter[1] = 13, bars->pitch[1] = 200;
  });
  for (int i = 0; i < 499; ++i) {  // it is the last of a full storey
    BeamPlacementRecord beam = GirderBetween(0, 200 * (i + 1), 1200, 200 * (i + 1));
    beam.sectionWord = kFoundationBeam * 256 + 1;
    project.Place(kBeamFile, storey, beam);
  }
  Row(GirderSection());
  for (int i = 0; i < 80; ++i) {  // each at a depth of its own, with upright and level bars
    IsolatedFootingPlacementRecord footing = PadAt(600, 0);
    footing.level = -440 - i;
    project.Place(kIsolatedFootingFile, 1, footing);
  }
  EXPECT_TRUE(Has(Pick(), "本\r\n", 3 + 2 * 80));
  Keys("[PageDown]↓");  // they scroll
  EXPECT_TRUE(Shown());
  const auto shown = [&] { return editor->Open(std::make_unique<Cad_TMeisai>(*editor, "")).Text(kList, 100000); };
  EXPECT_EQ(shown(), project.Text(kFile));

  platform::Remove(kPath);
  EXPECT_EQ(shown(), "");
  EXPECT_EQ(bench.Boxes(), "Error !: *** ｵｰﾌﾟﾝ ｴﾗｰ : DUMMYLIST.TXT\n");
}

}  // namespace
