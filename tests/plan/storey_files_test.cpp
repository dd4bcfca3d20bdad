#include "plan/storey/storey_files.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>

#include "common/records/member_files.h"
#include "platform/bench/bench.h"
#include "tests/common/project_folder.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

class StoreyFilesTest : public testing::Test {
 protected:
  StoreyFilesTest() {
    folder_.Create(3);
    RegisterSections();
    EXPECT_TRUE(ReadKeyPlan({}, "project", state_.keyPlan, state_.blocks));
    state_.folder = "project";
    EXPECT_TRUE(CreateBuildoutFiles({}, "project"));
  }

  void RegisterSections() {
    ASSERT_TRUE(UpdateRecord<KeyPlan>({}, "project\\kpl.dat", [](KeyPlan& plan) {
      for (auto& next : plan.nextSection) next = 2;
    }));
    for (const SectionFile& file : kSectionFiles) {
      platform::File sections = platform::File::Existing(PathOf("project", file.name));
      for (int record = 0; record < file.capacity; ++record) {
        ASSERT_TRUE(sections.Write(static_cast<long long>(record) * file.recordSize, std::as_bytes(std::span("SECTION-1", 9))));
      }
    }
  }

  // A storey in which every member, mark and line tells the same number
  void Fill(int number) {
    StoreyTables& now = state_.now;
    const auto add = [&](auto& members) {
      for (int slot = 0; slot < 100; ++slot) {
        auto& member = members[slot];
        *Words(member) = 1;
        Words(member)[11] = number;
        member.detail.page = number;
        if constexpr (requires { member.buildout; }) {
          member.buildout.enteredLine[0] = 1;
          member.buildout.inUse[0] = '1';
        }
        if constexpr (requires { member.supplement; }) member.supplement.openingExtra[0][0] = number;
      }
      members.used = 100;
    };
    add(now.columns);
    add(now.beams);
    add(now.slabs);
    add(now.walls);
    for (int slot = 0; slot < 100; ++slot) now.beams[slot].sectionWord = kGirder * 256 + 1;
    BuildoutLineRecord line{};
    line.formworkPlaces = number;
    ASSERT_TRUE(lines_.WriteLine(1, line));
  }

  std::map<std::string, std::string> Project() {
    std::map<std::string, std::string> files;
    for (const auto& entry : std::filesystem::directory_iterator("project")) {
      std::ifstream in(entry.path(), std::ios::binary);
      files[entry.path().filename()].assign(std::istreambuf_iterator<char>(in), {});
    }
    return files;
  }

  ProjectFolder folder_;
  platform::Bench bench_;
  PlanState state_;
  StoreyFiles files_{0, "project"};
  BuildoutFiles lines_{0, "", "project\\f-trn.tmp"};
};

TEST_F(StoreyFilesTest, AStoreyComesBackAsItWasWritten) {
  ASSERT_TRUE(files_.Open());
  ASSERT_TRUE(files_.ReadStorey(state_, 2));
  EXPECT_EQ(state_.now.columns.Capacity(), 500);
  Fill(7);
  const Column column = state_.now.columns[99];
  state_.now.columns[0].buildout.enteredLine[3] = 5;
  ASSERT_TRUE(files_.WriteStorey(state_, lines_));
  const auto written = Project();

  ASSERT_TRUE(files_.ReadStorey(state_, 2));
  EXPECT_EQ(state_.now.columns.used, 100);
  EXPECT_EQ(std::memcmp(&state_.now.columns[99], &column, sizeof(ColumnPlacementRecord)), 0);
  EXPECT_EQ(state_.now.walls[99].supplement.openingExtra[0][0], 7);
  EXPECT_EQ(state_.now.slabs[99].detail.page, 7);
  EXPECT_EQ(state_.now.columns[0].buildout.sectionName.view(), "SECTION");
  EXPECT_EQ(state_.now.walls[0].buildout.sectionName.view(), "SECTION-");
  ASSERT_TRUE(files_.WriteStorey(state_, lines_));
  EXPECT_TRUE(written == Project());  // to the byte

  ASSERT_TRUE(files_.ReadStorey(state_, 1));
  EXPECT_EQ(state_.now.columns.used, 0);  // the others are untouched
  ASSERT_TRUE(files_.LoadUpperStorey(state_));
  EXPECT_EQ(state_.above.columns.used, 100);
  ASSERT_TRUE(files_.LoadLowerStorey(state_));
  EXPECT_EQ(state_.below.isolatedFootings.Capacity(), 500);  // foundation layer
}

TEST_F(StoreyFilesTest, AFileInUseStopsTheSaveBeforeAnythingIsWritten) {
  ASSERT_TRUE(files_.Open());
  ASSERT_TRUE(files_.ReadStorey(state_, 1));
  Fill(3);
  const auto before = Project();
  {
    const platform::File other = platform::File::Existing("project\\f-s.dat");
    EXPECT_FALSE(files_.WriteStorey(state_, lines_));
  }
  EXPECT_NE(bench_.Boxes(), "");
  EXPECT_TRUE(before == Project());
  EXPECT_TRUE(files_.WriteStorey(state_, lines_));
}

TEST_F(StoreyFilesTest, ADamagedFileIsNoEmptyStoreyAndIsNotWrittenOver) {
  ASSERT_TRUE(files_.Open() && files_.ReadStorey(state_, 1));
  Fill(7);
  ASSERT_TRUE(platform::File::Existing("project\\r-s.dat").Cut(10));
  EXPECT_FALSE(files_.ReadStorey(state_, 2));
  EXPECT_EQ(bench_.Boxes(), "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : project\\r-s.dat\n");

  files_.Close();
  ASSERT_TRUE(platform::File::Existing("project\\u-c.dat").Cut(60000));
  ASSERT_TRUE(files_.Open());
  const auto before = Project();
  const std::string told = "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : project\\u-c.dat\n";
  EXPECT_FALSE(files_.ReadStorey(state_, 2));
  EXPECT_FALSE(files_.WriteStorey(state_, lines_));
  EXPECT_EQ(bench_.Boxes(), told + told);
  EXPECT_TRUE(before == Project());
}

// A synchronised folder or a copy that is put back exchanges files under the editor's hands.
TEST_F(StoreyFilesTest, AFileThatWasReplacedIsFollowedButNotWrittenInto) {
  constexpr std::size_t kFirstColumn = 504 * 200, kBehindThem = 200000;
  const auto replace = [](std::string_view with) {
    std::filesystem::copy_file("project/u-c.dat", "project/other");
    ASSERT_TRUE(platform::File::Existing("project\\other").Write(kBehindThem, std::as_bytes(std::span(with))));
    std::filesystem::rename("project/other", "project/u-c.dat");
  };
  ASSERT_TRUE(files_.Open() && files_.ReadStorey(state_, 1));
  Fill(7);
  replace("");
  EXPECT_TRUE(files_.WriteStorey(state_, lines_));
  EXPECT_EQ(Project()["u-c.dat"][kFirstColumn], 1);
  replace("other");
  EXPECT_FALSE(files_.WriteStorey(state_, lines_));
  EXPECT_NE(bench_.Boxes().find("別のデータに置き換えられています。\n\nproject\\u-c.dat"), std::string::npos);
  ASSERT_TRUE(files_.ReadStorey(state_, 1));  // what is there now
  EXPECT_TRUE(files_.WriteStorey(state_, lines_));
  EXPECT_EQ(Project()["u-c.dat"][kBehindThem], 'o');
  EXPECT_EQ(bench_.Boxes(), "");
}

}  // namespace
}  // namespace plan
