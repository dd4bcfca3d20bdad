// The formwork dialogs with real widgets. PICTURES=folder saves them as the walk leaves them.
#include "tests/planedit/formwork/formwork_project.h"

namespace {

using FormworkOnTheScreen = FormworkProject;

TEST_F(FormworkOnTheScreen, EveryDialogIsFilledWithKeysAlone) {
  Start();
  Keys("[F2]→→\n3.1\n[F2][F1]2\n[F2][F3][F4]3\n\n↑↑200\n\n\n\n\n");
  Keys("↑\n2\n[F2]3\n\n\n\n");
  Keys("[Esc][F9][F5]←\n←\n[F1]2\n150\n3\n\n\n");
  Keys("[F6]\n→↓\n3\n\n2\n");
  Keys("[F5][Ctrl+Enter]←\n↑\n[F12]\n↓\n↓↓\n\n↓↓\n↓\n50\n[F10]");
  EXPECT_EQ(Now().columns[4].face[3].firstLength, 200);
  EXPECT_EQ(Now().columns[5].face[0].firstFormwork, 3);
  EXPECT_EQ(Now().beams[2].soffit2Width, 250);
  EXPECT_EQ(Now().slabs[0].topFormwork, 2);
  EXPECT_EQ(Now().beams[1].side1Formwork, 3);
  EXPECT_EQ(bench.Boxes(), "");
}

}  // namespace
