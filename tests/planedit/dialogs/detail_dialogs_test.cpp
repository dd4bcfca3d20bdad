#include "planedit/dialogs/members/eccentricity_dialog.h"
#include "planedit/dialogs/members/haunch_dialog.h"
#include "planedit/dialogs/members/height_dialog.h"
#include "tests/planedit/dialogs/desk.h"

using namespace platform;
using plan::Alignment;

namespace {

class DetailDialogs : public Desk {
 protected:
  DetailDialogs() { state.placement.targetMember = 1; }
  plan::PlacementState& placement = state.placement;
};

TEST_F(DetailDialogs, HaunchesOfABeam) {
  Place({{0, 0}, {6000, 0}});
  BeamSectionRecord& section = now().sections.girders[0];
  for (int at = 0; at < 3; ++at) section.depth[at] = 700 + 100 * at;
  const struct {
    int kind;
    const char *steps, *width, *keys;
    std::string boxes;
    int left, right;
  } cases[] = {{1, "    0    0", "先端幅  400mm", "1003\n500\n", "", 200, 100},
               {2, "  100  100", "中央幅    0mm", "\a", "", 200, 100},
               {5, "  100  100", "中央幅    0mm", "900\n\n", "", 180, 100},
               {4, "  100    0", "先端幅  400mm", "\n0\n", "注　意!: 片持ち梁の場合は、ハンチは設定されません。\n", 180, 0}};
  for (const auto& [kind, steps, width, keys, boxes, left, right] : cases) {
    SCOPED_TRACE(kind);
    section.arrangement = static_cast<BeamArrangement>(kind);
    Cad_11& dialog = Open<Cad_11>(*this);
    EXPECT_EQ(prompt, 110);
    EXPECT_EQ(dialog.Text(152) + dialog.Text(153), steps);
    EXPECT_EQ(dialog.Text(161), width);
    Keys(keys);
    EXPECT_EQ(Told(), keys[0] == '\a' ? "111=-1 " : "111=0 ");
    EXPECT_EQ(bench.Boxes(), boxes);
    EXPECT_EQ(now().beams[0].haunchStart, left);
    EXPECT_EQ(now().beams[0].haunchEnd, right);
  }
  section.arrangement = BeamArrangement::EndsAndCentre;
  Cad_11& dialog = Open<Cad_11>(*this);
  Keys("-5\n100\n");
  Keys("5950\n100\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 入力エラー！\nERROR !: ハンチの長さが、梁の長さを越えています！\n");
  Keys("500");
  bench.Click(dialog.Handle(), 110);  // what is shown counts
  EXPECT_EQ(now().beams[0].haunchStart, 100);
  EXPECT_TRUE(state.modified);
}

TEST_F(DetailDialogs, EccentricityOfAFooting) {
  now().isolatedFootings.used = 1;
  placement.across = {1, 300};
  placement.horizontal = {1, 200};
  Cad_12& dialog = Open<Cad_12>(*this);
  EXPECT_EQ(dialog.Text(201) + dialog.Text(202), "   200   300");
  for (const int key : {Up, Up, Up}) bench.Press(key);
  EXPECT_EQ(dialog.Text(201), "     0");
  Keys("150\n");
  bench.Press(Up);  // of the other field
  Keys("40000\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 入力値オーバーフロー！\n");
  EXPECT_EQ(dialog.Focused(), 201);
  bench.Press(F1);
  Keys("70\n80\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 合わせる柱が有りません！\n");
  bench.Press(F1);
  Keys("250");
  bench.Press(Down);  // a distance before its arrow
  EXPECT_EQ(dialog.Text(201), "   250");
  Keys("\n\n");
  EXPECT_EQ(Told(), "112=0 ");
  EXPECT_EQ(placement.horizontal, (Alignment{1, 250}));
  EXPECT_EQ(placement.across, (Alignment{1, 300}));
  EXPECT_EQ(placement.footingOffsetX, 80);
  EXPECT_FALSE(placement.footingOnColumn);

  placement.columnUnderFooting = 1;
  Open<Cad_12>(*this);
  Keys("\n90\n");
  EXPECT_TRUE(placement.footingOnColumn);
  EXPECT_EQ(placement.footingOffsetX, 90);
}

TEST_F(DetailDialogs, OwnHeightOfAColumn) {
  plan::Column& column = AddColumn(0, 0);
  column.computedHeight = 2850;
  now().sections.isolatedFootings.resize(1);
  now().sections.isolatedFootings[0].baseHeight = 600;
  now().isolatedFootings[0].section = 1;
  plan::Store(now().isolatedFootings[0].outline, plan::Point{-900, -900}, plan::Point{900, 900});
  const std::string fault = "ERROR !: 入力エラー！\n";
  const struct {
    bool footing;
    const char* keys;
    std::string told, boxes;
  } cases[] = {{false, "3003\n", "116=600 ", ""}, {false, "2850\n", "116=0 ", ""}, {false, "0\n", "", fault},
               {true, "0\n", "116=0 ", ""},       {true, "-5\n", "", fault},       {false, "\a", "116=-1 ", ""}};
  for (const auto& [footing, keys, told, boxes] : cases) {
    SCOPED_TRACE(keys);
    now().isolatedFootings.used = footing;
    Cad_16& dialog = Open<Cad_16>(*this);
    EXPECT_EQ(dialog.Shown(331), !footing);
    Keys(keys);
    EXPECT_EQ(Told(), told);
    EXPECT_EQ(bench.Boxes(), boxes);
    Keys("\a");
    Told();
  }
  column.height = 500;
  column.studColumn = 1;
  Cad_16& dialog = Open<Cad_16>(*this);
  EXPECT_EQ(dialog.Text(201), " 2500");
  EXPECT_TRUE(dialog.Shown(160) && !dialog.Shown(331));
  bench.Click(dialog.Handle(), 101);
  EXPECT_EQ(dialog.Text(201), " 2850");
  Keys("\a");
  EXPECT_EQ(column.height, 500) << "as it was";
  bench.Say(false), bench.Say(true);
  Open<Cad_16>(*this);
  Keys("28500\n");
  EXPECT_EQ(bench.Boxes(), "確　認！: 柱の高さ 28500 mm は、階高さ 3000 mm の２倍を越えています。\n\nこのまま続けますか？\n");
  EXPECT_EQ(Told(), "116=-1 ");
  Keys("\n");
  EXPECT_EQ(Told(), "116=5700 ");
  bench.Boxes();

  column.inclined = 1;
  column.straightHeight = 100;
  column.height = 600;
  bench.Click(Open<Cad_16>(*this).Handle(), 101);
  EXPECT_EQ(column.height, 600) << "an inclined column would lead nowhere";
  Keys("500\n");
  EXPECT_EQ(bench.Boxes(), fault);
}

}  // namespace
