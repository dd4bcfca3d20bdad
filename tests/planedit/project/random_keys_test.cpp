// Somebody who does not look at the screen, in every item and dialog. --gtest_random_seed=N gives him other keys.
#include <random>
#include <set>

#include "common/buildout/line_store.h"
#include "platform/bench/view.h"
#include "tests/planedit/walls/wall_project.h"

namespace {

using plan::Waiting;

// clang-format off
constexpr const char* kAnyKeys[] = {
    "\n", "\n", "\n", "\n", "\n", "\n", "1\n", "1\n", "1\n", "2\n", "3\n", "0\n", "13\n", "70\n", "500\n", "1500\n", "-300\n", "99999\n", "1.5\n", "30d\n",
    "1", "9", "-", "+", "c", "s", "d", "w\n", "h\n", "→", "←", "↑", "↓", "↓", "700→", "700↑", "[Tab]", "[Tab]", "[Tab][Tab]", "[Shift+Tab]", "[Space]",
    "[Space]", "[Ctrl+Tab]", "[Shift+↓]", "[Shift+↑]", "[Ctrl+↑]", "[PageUp]", "[PageDown]", "[Home]", "[End]", "[Insert]", "[Delete]",
    "[Shift+Enter]", "[Ctrl+Enter]", "[F1]", "[F2]", "[F3]", "[F4]", "[F5]", "[F6]", "[F7]", "[F8]", "[F9]", "[F10]", "[F10]", "[F11]", "[F12]",
    "[Shift+F1]", "[Shift+F10]", "[Esc]"};

constexpr plan::Point kPlaces[] = {{0, 0}, {6000, 0}, {0, 6000}, {6000, 6000}, {3000, 0}, {0, 3000}, {3000, 3000}, {12000, 0}, {12000, 5000},
                                   {-500, -500}, {6500, 6500}, {6000, 3000}};

enum PopupLine { kNoLine = -1, kJoints, kJointDefaults, kSplices, kTopBars, kWebBars, kCages, kBuildout, kWallRun = 9 };

const struct Errand {  // from the menu
  const char* keys;
  std::vector<PopupLine> lines = {};
  const char* flag = "\n";  // at each of some places
} kErrands[] = {
    {"[F1]"}, {"[F3]"}, {"[F4]"}, {"[F5]"}, {"[F6]"}, {"[F7]"}, {"[F8]"}, {"[F7][F2]"},
    {"[F2][F4]"}, {"[F2][F4][F1]"}, {"[F2][F5]"}, {"[F2][F5][F1]"}, {"[F2][F5][F1][F1]"}, {"[F2][F5]", {}, "[Shift+Enter]"},
    {"[F2][F6]"}, {"[F2][F6][F1]"}, {"[F2][F6][F1][F1]"}, {"[F2][F6][F1][F1][F1]"}, {"[F2][F7]"}, {"[F2][F8]"},
    {"[F2][F9]"}, {"[F2][F9][F1]"}, {"[F2][F9][F1][F1]"}, {"[F2][F9][F1][F1]", {}, "[Shift+Enter]"}, {"[F2][F9]", {kWallRun}},
    {"[F2][F5][F1][F1]", {}, "[Shift+Enter]"}, {"[F2][F5]", {kJoints}}, {"[F2][F5]", {kJoints, kJointDefaults}}, {"[F2][F5]", {kSplices}},
    {"[F2][F5]", {kTopBars}}, {"[F2][F5]", {kWebBars}, "[Shift+Enter]"}, {"[F2][F4]", {kCages}},
    {"[F2][F4]", {kBuildout}}, {"[F2][F5]", {kBuildout}}, {"[F2][F6]", {kBuildout}}, {"[F2][F9]", {kBuildout}},
    {"[F2][F5]", {kBuildout}, "[Shift+Enter]"}, {"[F9][F4]"}, {"[F9][F5]"}, {"[F9][F6]"}, {"[F9][Ctrl+Enter]700→\n[F12]"},
    {"[Shift+F1]"}, {"[Shift+F2]"}, {"[Shift+F3]"}, {"[Shift+F3][F1]"}, {"[Shift+F4]"}, {"[Shift+F5]"}, {"[Shift+F6]"}, {"[Shift+F7]"},
    {"[Shift+F8]"}, {"[Shift+F9]"}};
// clang-format on

class RandomKeys : public WallProject {
 protected:
  RandomKeys() {
    project.Place(kWallFile, 2, WallUnder(0, 0, 1200));
    BeamSectionRecord girder = GirderSection();  // with top bars at its ends
    girder.arrangement = BeamArrangement::EndsAndCentre;
    girder.width[1] = girder.width[0];
    girder.depth[1] = girder.depth[0];
    girder.mainBars[0][0][1] = Bars(2, 22);
    girder.mainBars[0][2][1] = Bars(3, 22);
    project.Register(kGirderSections, girder);
    AnswerModals();
  }

  int Below(std::size_t limit) { return static_cast<int>(random_() % limit); }

  std::vector<Errand> Shuffled() {
    std::vector<Errand> errands(std::begin(kErrands), std::end(kErrands));
    std::ranges::shuffle(errands, random_);
    return errands;
  }

  void Type(std::string_view keys) {
    constexpr int kPopupLines = 10, kQuestions = 50;
    while (platform::state.answers.size() < kQuestions) bench.Say(Below(2) == 0);
    if (!platform::state.choice) bench.ChooseLine(Below(kPopupLines));
    Keys(keys);
    bench.Pass(100);
  }
  void TypeAnything() { Type(kAnyKeys[Below(std::size(kAnyKeys))]); }

  void AnswerModals() {
    bench.WhenModal([this](platform::Window box) {
      AnswerModals();
      const auto open = [=] { return platform::ViewOf(box) && platform::ViewOf(box)->Shown(); };
      for (int key = 0; key < 20 && open(); ++key) TypeAnything();
      for (int key = 0; key < 5 && open(); ++key) Type("[Esc]");
    });
  }

  Waiting Awaited() {
    Waiting awaited{};
    editor->Tell([&](plan::Controller& controller) { awaited = controller.WaitsFor(); });
    return awaited;
  }

  bool BackToTheMenu() {  // Esc must lead there from everywhere, once the other programs have ended
    const auto there = [&] { return Awaited() == Waiting::Nothing && editor->State().mode == plan::Item::Menu; };
    for (int key = 0; key < 40 && !there(); ++key) bench.EndPrograms(), Type("[Esc]");
    return there();
  }

  void Run(const Errand& errand) {
    Type(errand.keys);
    for (const PopupLine line : errand.lines) bench.ChooseLine(line), Type("[Shift+F10]");
    for (int visit = 0; visit < 2; ++visit) {
      for (int flag = 0; flag < 12 && Awaited() == Waiting::Nothing; ++flag) {
        editor->State().marker = kPlaces[Below(std::size(kPlaces))];
        Type(errand.flag);
      }
      for (int key = 0; key < 40 && Awaited() != Waiting::Nothing; ++key) TypeAnything();
      bench.EndPrograms();
    }
    for (int key = 0; key < 5; ++key) TypeAnything();
  }

  void GiveAllALine() {
    takeoff::MemberLines lines{};
    lines.back().kind = takeoff::kHandCommentLine;
    const auto give = [&](auto& members) {
      for (auto& member : members.Used()) takeoff::StoreLines(lines, member.buildout, editor->Lines());
    };
    plan::StoreyTables& now = editor->State().now;
    give(now.columns), give(now.beams), give(now.slabs), give(now.walls);
  }

  std::array<int, 6> Counts() {
    const plan::StoreyTables& now = editor->State().now;
    const auto count = [](const auto& members) {  // without the gaps, which a save closes
      return static_cast<int>(std::ranges::count_if(members.Used(), [](const auto& member) { return plan::SectionWord(member) != 0; }));
    };
    return {count(now.columns), count(now.beams), count(now.slabs), count(now.isolatedFootings), count(now.continuousFootings),
            count(now.walls)};
  }

 private:
  std::mt19937 random_{static_cast<unsigned>(GTEST_FLAG_GET(random_seed))};
};

TEST_F(RandomKeys, NeitherCrashNorHangAndWhatStandsIsStored) {
  Start();
  const plan::StoreyTables whole = editor->State().now;
  for (const Errand& errand : Shuffled()) {
    SCOPED_TRACE(errand.keys);
    const bool foundation = std::set<std::string_view>{"[F8]", "[F2][F7]", "[F2][F8]", "[Shift+F2]"}.contains(errand.keys);
    ASSERT_TRUE(editor->SaveStorey() && editor->Opened().files.ReadStorey(editor->State(), foundation ? 0 : 1));
    if (!foundation && Below(3) == 0) {  // else little of it would be left for the last errands
      editor->State().now = whole;
      GiveAllALine();
      editor->State().modified = true;
    }
    Run(errand);
    ASSERT_TRUE(BackToTheMenu()) << "it waits for " << static_cast<int>(Awaited()) << " after " << bench.Started();
    const auto counts = Counts();
    ASSERT_TRUE(editor->SaveStorey() && editor->ReloadStorey()) << bench.Boxes();
    ASSERT_EQ(Counts(), counts);
    ASSERT_EQ(editor->Opened().losses.Text(editor->State().keyPlan), "");
    bench.Boxes();
    bench.Started();
  }
}

}  // namespace
