// A program is killed at any write, rename or removal of a save: the menu then opens the building of before, or the new one, whole
#include <filesystem>
#include <fstream>
#include <map>

#include "common/files/new_project.h"
#include "companions/launcher/launcher.h"
#include "companions/section/section_register.h"
#include "fitsect/fittings_dialog.h"
#include "plan/storey/storey_files.h"
#include "platform/bench/bench.h"
#include "tests/common/project_folder.h"
#include "tests/keys.h"
#include "tests/own_desktop.h"
#include "tests/steps_to_live.h"
#include "tests/takeoffcalc/frame_members.h"

namespace {

const OwnDesktop ownDesktop;
constexpr const char *kMark = "refit.due", *kOpen = "テスト";

constexpr const char* kFolder = "project/";

using Files = std::map<std::string, std::size_t>;  // a number that tells their content

// What programs leave beside the files while they work does not count.
Files Project() {
  static std::string content(100'000, '\0');
  Files files;
  for (const auto& entry : std::filesystem::directory_iterator(kFolder)) {
    const std::string name = entry.path().filename();
    if (name.ends_with(".tmp") || name.find(".new") != name.npos) continue;
    std::size_t& number = files[name];
    std::ifstream in(entry.path(), std::ios::binary);
    while (in.read(content.data(), std::ssize(content)), in.gcount() > 0)
      number = number * 31 + std::hash<std::string_view>()({content.data(), static_cast<std::size_t>(in.gcount())});
  }
  return files;
}

void Restore(const Files& wanted, const Files& now) {  // from the folder "copy"
  for (const auto& [name, number] : now)
    if (!wanted.contains(name)) std::filesystem::remove(kFolder + name);
  for (const auto& [name, number] : wanted)
    if (const auto found = now.find(name); found == now.end() || found->second != number)
      std::filesystem::copy_file("copy/" + name, kFolder + name, std::filesystem::copy_options::overwrite_existing);
}

bool ReadPlan(KeyPlan& plan, StoreyBlockLimits& limits) { return ReadKeyPlan({}, "project", plan, limits); }

bool SaveSection(int size) {
  constexpr int kColumns = 3;
  SectionRegister sections(kColumns);
  SectionImage section{};
  section.Name().set("C1");
  section.As<ColumnSectionRecord>().sizeX = size;
  return sections.Open({}) && sections.Store({}, 1, 0, true, section, FormOf(kColumns)) != Stored::Not;
}
bool ChangeSection() { return SaveSection(900); }

bool SaveStorey() {
  plan::PlanState state;
  state.folder = "project";
  plan::StoreyFiles files(0, "project");
  BuildoutFiles lines(0, "", "project\\f-trn.tmp");
  if (!ReadPlan(state.keyPlan, state.blocks) || !files.Open() || !files.ReadStorey(state, 1)) return false;
  for (int i = 0; i < 20; ++i) {
    auto& column = state.now.columns[state.now.columns.used++];
    static_cast<ColumnPlacementRecord&>(column) = ColumnAt(1200 * i, 0);
    column.buildout.enteredLine[0] = 1, column.buildout.inUse[30] = '1';
  }
  return lines.WriteLine(1, {}) && files.WriteStorey(state, lines);
}

struct Killed : testing::Test {
  platform::Bench bench;
  ProjectFolder folder;

  std::string Menu() {  // as it starts: the building that it shows, or what it tells
    bench.Boxes();
    const std::unique_ptr<Launcher> menu = StartLauncher();
    menu->Create();
    bench.Pass(0);
    const std::string building(menu->Text(301)), told = bench.Boxes();
    return told.empty() ? building : told;
  }
};

bool RegisterFitting(platform::Bench& bench) {
  const std::unique_ptr<Launcher> menu = StartLauncher();
  menu->Create();
  const std::unique_ptr<fitsect::R_T_1> fittings = fitsect::StartFitsect();
  fittings->Create();
  bench.Pass(0);
  TypeKeys(bench, "[F1]AW1\n1\n1800\n1200\n900\n[F10]");
  return true;
}

TEST_F(Killed, TheMenuOpensTheOldOrTheNewBuilding) {
  folder.Create(2);
  ASSERT_TRUE(SaveSection(600) && plan::CreateBuildoutFiles({}, "project") && SaveStorey());
  const Files before = Project();
  std::filesystem::copy("project", "copy");
  const struct {
    const char* what;
    std::function<bool()> save;
  } cases[] = {{"section", ChangeSection}, {"storey", SaveStorey}, {"fitting", [&] { return RegisterFitting(bench); }}};
  for (const auto& [what, save] : cases) {
    SCOPED_TRACE(what);
    ASSERT_TRUE(InOtherProcess(save));
    const Files wanted = Project();
    ASSERT_FALSE(wanted == before);
    EXPECT_EQ(wanted.contains(kMark), std::string_view(what) == "section") << "the take-off asks";
    Restore(before, wanted);
    int old = 0, changed = 0;
    for (int steps = 0;; ++steps) {
      const bool survived = InOtherProcess([&] { return stepsToLive = steps, save(); });
      ASSERT_EQ(Menu(), kOpen) << steps;
      Files now = Project();
      const bool whole = now == wanted;
      if (!whole && now.erase(kMark)) std::filesystem::remove(std::string(kFolder) + kMark);  // it comes before the sizes
      ASSERT_TRUE(whole || now == before) << steps;
      ++(whole ? changed : old);
      if (whole) Restore(before, now);
      if (survived) break;
    }
    EXPECT_GT(std::min(old, changed), 1);
  }
}

TEST_F(Killed, ANewProjectCanBeCreatedAgain) {
  const auto create = [] { return CreateProject({}, {"project", "library", kOpen, 0, 2, 0, 1}); };
  bool survived = false;
  for (int steps = 0; !survived; steps += 11) {
    survived = InOtherProcess([&] { return stepsToLive = steps, create(); });
    ASSERT_EQ(HoldsProject("project"), survived) << steps;
    ASSERT_EQ(create(), !survived) << steps;
    ASSERT_TRUE(OpenProject({}, "project", "library", 0));
    ASSERT_EQ(Menu(), kOpen) << steps;
    if (!survived) std::filesystem::remove_all("project");
  }
}

}  // namespace
