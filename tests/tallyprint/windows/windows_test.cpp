// The windows themselves, with the small building: `PICTURES=/folder` keeps what an estimator sees
#include "platform/qt/printer.h"
#include "tallyprint/form.h"
#include "tallyprint/form_layout.h"
#include "tests/tallyprint/reference_building.h"

using namespace platform;

TEST(Windows, PrintAndShowTheSmallBuilding) {
  ReferenceBuilding building;
  Bench& bench = building.bench;
  building.BuildOut();
  building.TakeOff(true);
  building.Tally();
  bench.Install("QarvoToExcel.exe");
  ChoosePdf();
  TForm1 form;
  form.Create();
  for (const int key : {F1, Space, Enter, Space, Enter, Space, Enter, Space, Enter, Space, Enter, Space, F10, F5}) bench.Press(key);
  EXPECT_FALSE(form.Enabled(kF10));
  for (int wait = 0; wait < 300 && !form.Enabled(kF10); ++wait) bench.Pass(100);
  for (const char* job : {"MEISAI1_LST", "F_MEISAI_LST", "SYUKEI_BUZ1_LST", "SYUKEI_DBUZ1_LST", "SYUKEI_KAI1_LST", "SYUKEI_DKAI1_LST"})
    EXPECT_EQ(building.Text(Format("print\\%s.pdf", job).c_str()).substr(0, 4), "%PDF") << job;
  EXPECT_EQ(form.Focused(), kF10);

  for (const char letter : {'A', 'B', 'C', 'E', 'H', 'I', 'J', 'K', 'M'}) {
    bench.Press(Alt + letter);
    bench.Pass(50);
    EXPECT_EQ(bench.Beeps(), 0);
    for (const int key : {PageDown, F1, Escape}) bench.Press(key);
    bench.Pass(50);
    EXPECT_EQ(bench.Beeps(), 1) << "there is one page only, and the window was open";
  }
  for (const int key : {F4, F12}) {
    bool opened = false;
    bench.WhenModal([&](Window) { opened = true, bench.Press(Escape); });
    bench.Press(key);
    bench.Pass(50);
    EXPECT_TRUE(opened);
  }
  bench.Press(F10);
  bench.Pass(50);
  EXPECT_FALSE(form.Shown());
  EXPECT_EQ(bench.Boxes(), "");
}
