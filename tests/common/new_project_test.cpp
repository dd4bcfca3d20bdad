#include "common/files/new_project.h"

#include "common/files/storey_range.h"
#include "common/records/member_files.h"
#include "platform/bench/bench.h"
#include "tests/common/project_folder.h"

namespace {

int WordAt(std::string_view name, long long at) {
  platform::File file = platform::File::Existing(name);
  I32 word{};
  EXPECT_EQ(file.Read(at, BytesOf(word)), 4u) << name;
  return word;
}

TEST(StoreyBlocks, ShareTheFiles) {
  const struct {
    int storeys, layers, expected[5];  // column sections, isolated footings, beams, columns, walls
  } cases[] = {{1, 0, {250, 0, 500, 500, 500}}, {31, 5, {240, 409, 500, 494, 339}}, {51, 2, {150, 500, 400, 300, 205}}};
  for (const auto& [storeys, layers, expected] : cases) {
    StoreyBlockLimits limits{};
    DeriveLimits(storeys, layers, limits);
    const int found[] = {limits.columnSections, limits.isolatedFootings, limits.beams, limits.columns, limits.walls};
    EXPECT_TRUE(std::equal(std::begin(found), std::end(found), expected)) << storeys;
  }
  EXPECT_EQ(SectionRecord(2, 250, 3), 503);
}

TEST(NewProject, HasAllFilesAndReadsWithoutAnError) {
  ProjectFolder folder;
  platform::Bench bench;
  folder.Create(5, 3, 2, 1);
  KeyPlan plan{};
  StoreyBlockLimits limits{};
  TakeoffOptions options{};
  EstimationSpec spec{};
  ASSERT_TRUE(ReadKeyPlan({}, "project", plan, limits) && ReadTakeoffOptions({}, "project", options) && ReadSpecFile({}, "project", spec));
  std::string names;
  for (int k = 0; k <= Storeys(plan); ++k) names += std::string(plan.storeyName[k].view()) + " ";
  EXPECT_EQ(names, "基礎階 B2F B1F 1F 2F 3F 4F 5F 6F ");
  EXPECT_EQ(ConcreteName(plan, plan.concrete[8]), "Fc24");
  EXPECT_EQ(ConcreteName(plan, 9).size() + FormworkName(plan, -1).size() + TallyName(plan, 31).size(), 0u);

  const struct {
    const char* name;
    long long at;
    int word;
  } words[] = {
      // clang-format off
      {"project\\koj.dat", 474, 2018},   {"project\\kpl.dat", 864, 700},   {"project\\kpl.dat", 2940, 1}, {"project\\d-hir.dat", 444, 9},
      {"project\\d-hir.dat", 596, 880},  {"project\\ksn.dat", 3806, 0x1000F}, {"project\\ksn.dat", 2554, 50}, {"usr.dat", 1792, 7},
      {"project\\u-w.dat", 380 * 8, 4010}, {"project\\u-f.dat", 80 * 2 + 8, 1003}, {"project\\F-C.DAT", 0, 0},
      // clang-format on
  };
  for (const auto& [name, at, word] : words) EXPECT_EQ(WordAt(name, at), word) << name << " " << at;

  for (const PlacementFile& kind : kPlacementFiles) {
    platform::File file = OpenDataFile({}, PathOf("project", kind.name));
    const int blocks = kind.Blocks(plan);
    EXPECT_EQ(file.Size(), static_cast<long long>(kind.capacity) * kind.recordSize);
    EXPECT_EQ(ReadStoreyRange(file, blocks - 1, blocks, kind.recordSize).Size(), 500) << kind.name;
  }
  EXPECT_EQ(bench.Boxes(), "");
}

TEST(NewProject, OpensAtAnotherWorkplace) {
  ProjectFolder folder;
  platform::Bench bench;
  folder.Create(2);
  ASSERT_TRUE(platform::Remove("usr.dat") && platform::Remove("drv.dat") && platform::Remove("library\\LIB-IDX.DAT"));
  EXPECT_TRUE(OpenProject({}, "project", "library", 5));
  EXPECT_TRUE(platform::Exists("usr.dat") && platform::Exists("library\\LIB-IDX.DAT"));
  EXPECT_EQ(WordAt("drv.dat", 2560), 5);
}

// Whatever has become of a building, a new one does not take its place; a creation that broke off can be repeated.
TEST(NewProject, NeverTakesThePlaceOfAnotherThatHasLostFiles) {
  ProjectFolder folder;
  platform::Bench bench;
  folder.Create(2);
  for (const char* name : {"koj.dat", "kpl.dat", "u-c.dat"}) {
    ASSERT_TRUE(platform::Remove(PathOf("project", name)));
    EXPECT_TRUE(HoldsProject("project"));
    EXPECT_FALSE(CreateProject({}, {"project", "library", "", 0, 5, 0, 1}));
    EXPECT_EQ(bench.Boxes(), "Error !: このフォルダーには、既に工事データがあります。\n");
  }
}

TEST(NewProject, NeverTakesThePlaceOfAnother) {
  ProjectFolder folder;
  platform::Bench bench;
  folder.Create(2);
  EXPECT_FALSE(CreateProject({}, {"project", "library", "", 0, 5, 0, 1}));
  EXPECT_EQ(WordAt("project\\kpl.dat", 106), 2);
  for (const NewProject& impossible :
       {NewProject{"new", "library", "", 1, 50, 0, 1}, {"new", "library", "", 0, 3, 0, 4}, {"new", "library", "", -1, 3, 0, 1}})
    EXPECT_FALSE(CreateProject({}, impossible));
  EXPECT_FALSE(platform::Exists("new"));
  EXPECT_EQ(bench.Boxes(),
            "Error !: このフォルダーには、既に工事データがあります。\n"
            "Error !: 設定出来ません。\nError !: 設定出来ません。\nError !: 設定出来ません。\n");
}

}  // namespace
