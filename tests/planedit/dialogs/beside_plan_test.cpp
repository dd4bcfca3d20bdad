#include "planedit/dialogs/value_popups.h"
#include "planedit/dialogs/walls/move_box.h"
#include "tests/planedit/dialogs/desk.h"

using namespace platform;
using plan::MemberKind;

namespace {

class BesidePlan : public Desk {
 protected:
  void Ask(ui::Dialog& popup, int mode) {
    popup.Show(0);
    Send(popup.Handle(), {UM_SET_POPUP_MODE, mode});
  }
  void Pick(plan::Segment line) {
    state.picked = {2, {line.a, line.b}};
    Send(box.Handle(), {UM_MOVE_REFRESH});
    box.Show(0);
  }
  Cad_Mv box{*this};
};

TEST_F(BesidePlan, ALevelDifferenceOrADepth) {
  Cad_8 popup(*this);
  for (const auto& [mode, keys, told] : std::initializer_list<std::tuple<int, const char*, std::string>>{
           {7, "-300\n", "107=-300 "}, {7, "\a", "107=-2147483648 "}, {8, "-1500\n", "108=-1500 "}}) {
    Ask(popup, mode);
    Keys(keys);
    EXPECT_EQ(Told(), told);
    EXPECT_FALSE(popup.Enabled(201));
  }
  Ask(popup, 8);
  Keys("0\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 基礎深さは、マイナスの値で入力して下さい\n");
  EXPECT_EQ(popup.Text(201), "0");
  Keys("\a");
  Told();
  Keys("\n");  // idle
  EXPECT_EQ(Told(), "");

  Ask(popup, 7);  // a digit too many
  bench.Say(false);
  Keys("30000\n");
  EXPECT_EQ(bench.Boxes(), "確　認！: レベル差 30000 mm は、階高さ 3000 mm の２倍を越えています。\n\nこのまま続けますか？\n");
  EXPECT_EQ(popup.Focused(), 201);
  Keys("-3000\n");
  EXPECT_EQ(Told(), "107=-3000 ");
}

TEST_F(BesidePlan, TheLevelsOfTheStoreyAreOffered) {
  Place({{0, 0}, {6000, 0}});
  Place({{0, 5000}, {6000, 5000}});
  now().beams[1].level = -20;
  now().slabs.used = 1;
  now().slabs[0].section = 1;
  now().slabs[0].level = 10;
  now().isolatedFootings.used = 1;
  now().isolatedFootings[0].section = 1;
  now().isolatedFootings[0].level = -400;
  Cad_81 popup(*this);
  state.currentLevel = 50;
  state.currentFootingDepth = -1800;
  const struct {
    int mode;
    const char* shown;
    int line;  // picked; -1: typed
    int level, depth;
  } cases[] = {{2, "   50", 0, -100, -1800},
               {23, " -100", 2, 50, -1800},
               {3, "   50", -1, -75, -1800},
               {4, "-1800", 0, -75, -2000},
               {0, "-2000", -1, -75, -75}};
  for (const auto& [mode, shown, line, level, depth] : cases) {
    SCOPED_TRACE(mode);
    Ask(popup, mode);
    EXPECT_EQ(popup.Text(201), shown);
    if (line >= 0) bench.Pick(popup.Handle(), 201, line);
    if (line < 0) Keys("-75\n");
    bench.Pass(0);
    EXPECT_EQ(Told(), "202=0 ");
    EXPECT_EQ(state.currentLevel, level);
    EXPECT_EQ(state.currentFootingDepth, depth);
  }
  Ask(popup, 2);
  bench.Press(Space);
  bench.Press(Down);  // none is chosen yet: the first one
  Keys("\n");
  EXPECT_EQ(state.currentLevel, -100);
}

TEST_F(BesidePlan, ThePickedLineMovesAcrossItself) {
  state.grid.x = {0, 6000, 12000};
  state.grid.y = {0, 5000};
  state.currentKind = MemberKind::Beam;
  state.pickMode = plan::PickMode::BeamLine;
  const auto by = [](int x, int y) { return "304=" + std::to_string((y & 0xFFFF) << 16 | (x & 0xFFFF)) + " "; };
  const plan::Segment flat = {{6000, 0}, {0, 0}}, upright = {{0, 0}, {0, 5000}}, rising = {{0, 0}, {3000, 4000}};
  const struct {
    plan::Segment line;
    const char* keys;
    int arrow;
    std::string told, boxes;
    int focus;
  } cases[] = {{flat, "1000", Up, by(0, 1000), "", 110},
               {flat, "", Up, by(0, 5000), "", 110},
               {flat, "", Down, "", "", 201},  // no line beyond
               {flat, "", Left, "", "", 201},
               {upright, "", Right, by(6000, 0), "", 110},
               {upright, "500", F1, by(0, 500), "", 110},
               {rising, "500", Up, by(-400, 300), "", 110},
               {rising, "500", F5, "", "", 201},
               {flat, "40000", Up, "", "Error !: 移動可能範囲は\n\n0～32000mm です\n", 201}};
  for (const auto& test : cases) {
    Pick(test.line);
    Keys(test.keys);
    bench.Press(test.arrow);
    EXPECT_EQ(Told(), test.told);
    EXPECT_EQ(bench.Boxes(), test.boxes);
    EXPECT_EQ(box.Focused(), test.focus);
  }
  Pick(flat);
  Keys("1000");
  bench.Press(Up);
  Told();
  Keys("\n");
  EXPECT_EQ(Told(), "305=1 ");
  EXPECT_EQ(state.marker, (plan::Point{0, 1000}));
  EXPECT_FALSE(box.Shown());
  Pick(flat);
  answer = 0;  // it would leave the plan
  bench.Press(Up);
  EXPECT_EQ(box.Focused(), 201);
  Keys("\a");
  EXPECT_EQ(Told(), by(0, 5000) + "305=0 ");
}

TEST_F(BesidePlan, WallsAreCopiedSpanBySpan) {
  now().sections.walls.resize(2);
  for (WallSectionRecord& section : now().sections.walls) section.name.set("W");
  now().sections.walls[0].thickness = 180;
  now().sections.walls[1].thickness = 200;
  for (const int y : {0, 5000})
    for (const int x : {0, 6000, 12000, 18000}) AddColumn(x, y);
  const auto set = [&](plan::Segment line, int section) {
    state.picked = {2, {line.a, line.b}};
    ASSERT_TRUE(cad.BuildLineSection(line, 1, 0));
    plan::WallEditRecord wall{};
    ASSERT_TRUE(cad.PreparePanelWall(0, wall));
    wall.section = section;
    cad.StorePanelWalls(0, wall);
  };
  set({{0, 0}, {6000, 0}}, 1);
  set({{12000, 0}, {18000, 0}}, 1);
  set({{0, 5000}, {6000, 5000}}, 2);
  ASSERT_EQ(now().walls.used, 3);

  state.currentKind = MemberKind::Wall;
  state.pickMode = plan::PickMode::WallLine;
  Pick({{0, 0}, {18000, 0}});
  bench.Press('c');  // nothing has been taken
  EXPECT_EQ(Told(), "");
  bench.Press('s');
  EXPECT_TRUE(box.Enabled(114));
  Pick({{0, 5000}, {18000, 5000}});
  Keys("c");
  EXPECT_EQ(Told(), "306=0 ");
  EXPECT_EQ(counts, 1);
  ASSERT_EQ(now().walls.used, 4);
  const auto& walls = now().walls;
  EXPECT_EQ(walls[2].section, 1);  // changed where it stands
  EXPECT_EQ(plan::Of(walls[2].outline), (plan::Words4{60, 982, 1140, 1018}));
  EXPECT_EQ(plan::Of(walls[3].outline), (plan::Words4{2460, 982, 3540, 1018}));
  EXPECT_EQ(plan::Of(walls[3].axis), (plan::Words4{2400, 1000, 3600, 1000}));
  Send(box.Handle(), {UM_MOVE_CLEAR});
  Pick({{0, 5000}, {18000, 5000}});
  EXPECT_FALSE(box.Enabled(114));
}

}  // namespace
