#include "common/index/member_index.h"

#include "platform/bench/bench.h"
#include "tests/common/project_folder.h"

namespace {

std::vector<int> Pages(const idx_xx& index, std::size_t count) {
  std::vector<int> pages;
  for (std::size_t i = 0; i < count; ++i) pages.push_back(index.entries[i].page);
  return pages;
}

class MemberIndex : public testing::Test {
 protected:
  MemberIndex() {
    folder_.Create(10);
    StoreyBlockLimits limits{};
    EXPECT_TRUE(ReadKeyPlan({}, "project", plan_, limits));
  }
  ProjectFolder folder_;
  platform::Bench bench_;
  KeyPlan plan_{};
};

TEST(DetailPages, CountThroughAllMaps) {
  const struct {
    DetailPosition at;
    int page;
  } cases[] = {{{2, 1}, 1}, {{46, 1}, 1}, {{47, 1}, 2}, {{46, 2}, 501}};
  for (const auto& [at, page] : cases) EXPECT_EQ(DetailPage(at), page) << at.nextLine;
}

TEST_F(MemberIndex, EntriesAreNumberedAndKept) {
  idx_uc index;
  index.SetRange(12, 511, 14);
  const int places[] = {2, 0, 1, -1, 15351};
  index.AppendEntries(1, 3, {2, 1}, places);
  index.AppendEntries(3, 9, {47, 1}, places);
  EXPECT_EQ(Pages(index, 3), (std::vector{1, 2, 1}));
  EXPECT_EQ(index.entries[0].sequence, 2);
  index.Write(0, "project", plan_);

  idx_uc again;
  again.SetRange(11, 511, 14);
  again.Read(1, "project", plan_);  // reaches into the directory
  EXPECT_EQ(Pages(again, 2), (std::vector{0, 0}));
  again.SetRange(12, 511, 14);
  again.Read(1, "project", plan_);
  EXPECT_EQ(Pages(again, 3), (std::vector{1, 2, 1}));
  again.SetRange(15000, 15351, 15351);
  again.Read(1, "project", plan_);
  EXPECT_EQ(again.entries[0].page, 0);
  EXPECT_EQ(bench_.Boxes(), "");
}

TEST_F(MemberIndex, AFileInUseIsToldAndKeepsItsEntries) {
  idx_uw index;
  index.SetRange(12, 511, 12);
  index.entries[0].page = 3;
  index.Write(1, "project", plan_);
  {
    platform::File held = platform::File::Existing("project\\idx_uw.dat");
    index.entries[0].page = 4;
    index.Write(0, "project", plan_);
    EXPECT_EQ(bench_.Boxes(), "");
    index.Write(1, "project", plan_);
    EXPECT_EQ(bench_.Boxes(), "ERROR ABORT: \n ファイル ＝ idx_uw.dat\n OPEN エラー\n\n");
  }
  index.Read(1, "project", plan_);
  EXPECT_EQ(index.entries[0].page, 3);
}

}  // namespace
