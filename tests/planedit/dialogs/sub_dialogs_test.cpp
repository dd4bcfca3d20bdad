#include "planedit/dialogs/members/bend_point_dialog.h"
#include "planedit/dialogs/members/end_correction_dialog.h"
#include "planedit/dialogs/members/extension_dialog.h"
#include "planedit/dialogs/members/slope_dialog.h"
#include "tests/planedit/dialogs/desk.h"

using namespace platform;
using plan::MemberKind;

namespace {

class SubDialogs : public Desk {
 protected:
  SubDialogs() {
    state.currentKind = MemberKind::Beam;
    state.picked = {2, {{{0, 0}, {6000, 0}}}};
    state.placement.targetMember = 1;
    Place({{0, 0}, {6000, 0}});
  }
  template <class D>
  D& OpenOver() {  // the member set: here the plan window stands for it
    return Open<D>(Window(), *this);
  }
  const std::string fault = "ERROR !: 入力エラー！\n";
  plan::PlacementState& placement = state.placement;
};

TEST_F(SubDialogs, HeightsOfAnInclinedColumn) {
  const struct {
    const char* keys;
    std::string told, boxes;
    int low, high;
  } cases[] = {{"\n\n", "done=1 ", "", 0, 3000},
               {"3000\n\n", "", fault, 0, 0},
               {"-1\n", "", fault, 0, 0},
               {"500\n2500\n", "done=1 ", "", 500, 2500}};
  for (const auto& [keys, told, boxes, low, high] : cases) {
    SCOPED_TRACE(keys);
    placement.inclinedH1 = placement.inclinedH2 = 0;
    OpenOver<Cad_71>();
    EXPECT_EQ(prompt, 706);
    Keys(keys);
    EXPECT_EQ(Told(), told);
    EXPECT_EQ(bench.Boxes(), boxes);
    EXPECT_EQ(placement.inclinedH1, low);
    EXPECT_EQ(placement.inclinedH2, high);
    if (!told.empty()) continue;
    Keys("\a");
    EXPECT_EQ(Told(), "done=0 ");
  }
}

TEST_F(SubDialogs, RiseOfAnArc) {
  for (const auto& [keys, told, boxes] : std::initializer_list<std::tuple<const char*, std::string, std::string>>{
           {"49\n", "", fault},
           {"x\n", "", fault},
           {"3001\n", "", "ERROR !: 弧の高さは、半径以内の値を入力して下さい！\n"},
           {"3000\n", "done=2 ", ""}}) {
    OpenOver<Cad_73>();
    Keys(keys);
    EXPECT_EQ(Told(), told);
    EXPECT_EQ(bench.Boxes(), boxes);
    if (told.empty()) Keys("\a"), Told();
  }
  EXPECT_EQ(placement.arc[1], 3000);
}

TEST_F(SubDialogs, EndsOfABeam) {
  Cad_72& dialog = OpenOver<Cad_72>();
  EXPECT_EQ(dialog.Text(152) + dialog.Text(153) + dialog.Text(161), "左側右側梁長さ=6000 mm  ");
  EXPECT_FALSE(dialog.Shown(203));
  Keys("5001\n");
  EXPECT_EQ(bench.Boxes(), "Error !: MAX=5000mm\n");
  EXPECT_EQ(dialog.Text(201), "     0");
  Keys("5000\n-200\n");
  EXPECT_EQ(Told(), "done=2 ");
  EXPECT_EQ(placement.corrections.startA, 5000);
  EXPECT_EQ(placement.corrections.endA, -200);
  EXPECT_TRUE(placement.correctionsSet);

  placement.correctionsSet = false;
  Cad_72r& arc = OpenOver<Cad_72r>();
  Keys("6000");
  arc.Focus(202);  // left without Enter: taken as it is
  bench.Press(F10);
  EXPECT_EQ(placement.arcExtension[0], 6000);
  EXPECT_FALSE(placement.correctionsSet);
}

TEST_F(SubDialogs, EndsOfAContinuousFooting) {
  state.currentKind = MemberKind::ContinuousFooting;
  now().sections.continuousFootings.resize(1);
  now().continuousFootings[0].section = 1;
  ContinuousFootingSectionRecord& section = now().sections.continuousFootings[0];
  section.baseThickness = 300;
  Cad_72& base = OpenOver<Cad_72>();
  EXPECT_FALSE(base.Shown(201));
  EXPECT_EQ(base.Focused(), 203);
  Keys("100\n200\n");
  EXPECT_EQ(placement.corrections.startB, 100);
  section.stemHeight = 500;
  Cad_72& both = OpenOver<Cad_72>();
  EXPECT_EQ(both.Text(181) + both.Text(182), "梁部基礎");
  Keys("1\n2\n3\n4\n");
  EXPECT_EQ(placement.corrections.endA, 2);
  EXPECT_EQ(placement.corrections.endB, 4);
}

TEST_F(SubDialogs, LengthOfASlopingBeam) {
  const std::string range = "ERROR !: 伸び率は、0.1 ～ 2.0 の範囲内です。\n";
  const struct {
    int rate;
    const char* keys;   // up to the rate
    std::string texts;  // plan length, height, true length, rate
    const char* confirm;
    int stored, height;
    std::string boxes;
  } cases[] = {
      // clang-format off
      {12000, "4000\n\n\n",       " 4000.0 3979.9 5642.7 1.4107", "\n",       14107, 39799, ""},
      {10000, "\n3000\n\n",       " 6000.0 3000.0 6708.3 1.1180", "\n",       11180, 30000, ""},
      {10000, "\n0\n\n",          " 6000.0    0.0 6000.0 1.0000", "\n",       10000, 0,     ""},
      {10000, "\n\n5400\n",       " 6000.0 5400.0 0.9000",        "\n",        9000, 0,     ""},
      {10000, "\n\n7200\n",       " 6000.0 3980.0 7200.0 1.2000", "0.1\n",     1000, 39800, ""},
      {10000, "\n12.36\n\n",      " 6000.0   12.4 6000.1 1.0000", "2.0001\n", 10000, 0,     range},
      {10000, "\n40000\n",        " 6000.040000 6000.0 1.0000",   "\a",       10000, 0,     fault},
      // clang-format on
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.keys);
    placement.beam.extensionRate = test.rate;
    placement.extensionHeight = 0;
    Cad_74& dialog = OpenOver<Cad_74>();
    Keys(test.keys);
    EXPECT_EQ(dialog.Text(201) + dialog.Text(202) + dialog.Text(203) + " " + dialog.Text(204), test.texts);
    Keys(test.confirm);
    EXPECT_EQ(placement.beam.extensionRate, test.stored);
    EXPECT_EQ(placement.extensionHeight, test.height);
    EXPECT_EQ(bench.Boxes(), test.boxes);
    Keys("\a");
  }
}

TEST_F(SubDialogs, F10TakesWhatIsBeingTyped) {
  OpenOver<Cad_71>();
  Keys("500");
  bench.Press(F10);
  EXPECT_EQ(placement.inclinedH1, 500);
  OpenOver<Cad_72>();
  Keys("100\n-300");
  bench.Press(F10);
  EXPECT_EQ(placement.corrections.endA, -300);
  placement.beam.extensionRate = 10000;
  OpenOver<Cad_74>();
  Keys("\n3000");
  bench.Press(F10);
  EXPECT_EQ(placement.beam.extensionRate, 11180);
}

TEST_F(SubDialogs, OneRateOrOneRiseForARange) {
  const auto run = [&](const char* height, const char* rate) {
    bench.WhenModal([=, this](platform::Window) {
      Keys(height);
      bench.Press(Tab);
      Keys(rate);
      Keys("\n");
      bench.Press(Escape);
    });
    Cad_18(*this).Execute();
    return Told();
  };
  EXPECT_EQ(run("12.36", "0"), "310=0 ");
  EXPECT_EQ(placement.extensionHeight, 124);
  EXPECT_EQ(placement.beam.extensionRate, 0);
  EXPECT_EQ(run("-1", "1.2"), "");
  EXPECT_EQ(placement.beam.extensionRate, 12000);
  EXPECT_EQ(bench.Boxes(), fault);
}

}  // namespace
