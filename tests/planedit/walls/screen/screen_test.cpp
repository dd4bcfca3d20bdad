// The wall dialog with real widgets. PICTURES=folder saves it as each walk leaves it.
#include "tests/planedit/walls/wall_project.h"

namespace {

using WallsOnTheScreen = WallProject;

TEST_F(WallsOnTheScreen, AWallIsEnteredWithKeysAlone) {
  WallSectionRecord section = SectionWithOpeningBars();
  section.name.set("W18A");
  section.typeCode = 2;
  section.bearing = 1;
  project.Register(kSectionFiles[7], section, 2);
  StartWithWalls();
  Keys("\n→→\n\n2\n2\n2\n13\n\n1\n10\n\n");
  for (int row = 0; row < 9; ++row) Keys(Format("0\n400\n500\n%d→%d↑\n[Shift+↓]", 100 + 600 * row, row % 2 == 0 ? 2300 : 2900));
  Keys("3\n[F1]900→\n\n\n\n\n\n\n2\n13\n\n10\n\n600\n13\n[Ctrl+↑]3\n700\n\n[Space][Ctrl+Tab][F10]");
  Keys("2\n\n[Ctrl+Tab][Esc]");
  bench.Say(true);
  Keys("\n←←\n\n1\n1\n[Tab][Tab][Tab][Tab][Space][Space][Space]100\n\n↓↓\n1\n\n[Ctrl+Tab]2\n1000→\n[Shift+↓]5\n3000→25[Esc]");
  ASSERT_EQ(Walls().used, 2);
  EXPECT_EQ(OpeningAt(Walls()[0], 9).x, 2700);
  EXPECT_EQ(Walls()[1].sealing, 2);
  EXPECT_TRUE(bench.Boxes().starts_with("確　認！: 区分No.1 の入力は、登録されていません。"));
  EXPECT_EQ(bench.Beeps(), 1) << "that of the dowels' other mode";
  Keys("[F1]\n→\n\n1500\n1\n1\n[F10][F10]");
  EXPECT_EQ(Walls().used, 3);
}

}  // namespace
