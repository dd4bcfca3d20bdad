#include "gridedit/reblock.h"

#include <array>

#include "common/files/storey_range.h"
#include "common/records/member_files.h"
#include "platform/bench/bench.h"
#include "tests/common/project_folder.h"
#include "tests/steps_to_live.h"

namespace {

constexpr const char* kFolder = "project";
constexpr int kMembers = 2, kSections = 3;  // on each storey

int WordAt(platform::File& file, long long at) {
  I32 word{};
  file.Read(at, BytesOf(word));
  return word;
}
void SetWordAt(platform::File& file, long long at, int value) {
  I32 word{};
  word = value;
  ASSERT_TRUE(file.Write(at, BytesOf(word)));
}
platform::File Open(const char* name) { return platform::File::Existing(PathOf(kFolder, name)); }

struct Companion {
  const char* name;
  int recordSize;
};
std::vector<Companion> CompanionsOf(const PlacementFile& kind) {  // the placements first
  std::vector<Companion> files = {{kind.name, kind.recordSize}, {kind.memberIndex, 12}};
  if (kind.buildoutIndex) files.push_back({kind.buildoutIndex, 320});
  if (std::string_view(kind.name) == "u-w.dat") files.push_back({"u-m1.dat", 160});
  return files;
}
int Mark(int storey, int member) { return (storey + 1) * 1000 + member; }

class Reblocking : public testing::Test {
 protected:
  Reblocking() {
    folder_.Create(1);
    for (const PlacementFile& kind : kPlacementFiles)
      EXPECT_TRUE(platform::Replace(PathOf(kFolder, kind.memberIndex), std::vector<std::byte>(kind.capacity * 12u)));
    EXPECT_TRUE(UpdateRecord<KeyPlan>({}, PathOf(kFolder, "kpl.dat"),
                                      [](KeyPlan& plan) { plan.nextSection[3] = plan.nextSection[4] = kSections + 1; }));
    Load();
    Fill(0);
  }
  void Load() {
    EXPECT_TRUE(ReadKeyPlan({}, kFolder, plan_, limits_));
    EXPECT_TRUE(ReadKojFile({}, kFolder, project_));
  }
  bool Change(int storeys, int layers) { return ChangeStoreyCount({}, kFolder, {0, storeys, 0, layers}, plan_, project_); }
  int Blocks(const PlacementFile& kind) const { return kind.Blocks(plan_); }

  void Fill(int from) {  // members and sections from this storey up, in all files
    for (const PlacementFile& kind : kPlacementFiles)
      for (int k = from; k < Blocks(kind); ++k) Place(kind, k, kMembers);
    for (const SectionFile* kind : {&kColumnSections, &kGirderSections}) {
      platform::File file = Open(kind->name);
      for (int k = from; k <= Storeys(plan_); ++k)
        for (int s = 1; s <= kSections; ++s)
          SetWordAt(file, (SectionRecord(k, SectionBlockSize(Storeys(plan_) + 1), s) - 1LL) * kind->recordSize + 20, Mark(k, s));
    }
  }
  void Place(const PlacementFile& kind, int storey, int members) {
    platform::File file = Open(kind.name);
    const StoreyRange range = ReadStoreyRange(file, storey, Blocks(kind), kind.recordSize);
    if (range.InUse() > 0) return;
    ASSERT_LE(members, range.Size()) << kind.name << " " << storey;
    SetWordAt(file, static_cast<long long>(storey) * kind.recordSize + 8, range.first + members - 1);
    file = {};
    for (const auto& [name, size] : CompanionsOf(kind)) {
      platform::File companion = Open(name);
      for (int i = 0; i < members; ++i) SetWordAt(companion, (range.first + i - 1LL) * size, Mark(storey, i));
    }
  }
  int Misplaced() {  // members, build-outs, index entries, supplements and sections that are not where they belong
    int wrong = 0;
    for (const PlacementFile& kind : kPlacementFiles) {
      int next = Blocks(kind) + 1;
      for (int k = 0; k < Blocks(kind); ++k) {
        platform::File file = Open(kind.name);
        const StoreyRange range = ReadStoreyRange(file, k, Blocks(kind), kind.recordSize);
        file = {};
        wrong += range.first != next || range.InUse() != kMembers;
        next = range.last + 1;
        for (const auto& [name, size] : CompanionsOf(kind)) {
          platform::File companion = Open(name);
          for (int i = 0; i < kMembers; ++i) wrong += WordAt(companion, (range.first + i - 1LL) * size) != Mark(k, i);
        }
      }
    }
    for (const SectionFile* kind : {&kColumnSections, &kGirderSections}) {
      platform::File file = Open(kind->name);
      for (int k = 0; k <= Storeys(plan_); ++k)
        for (int s = 1; s <= kSections; ++s)
          wrong += WordAt(file, (SectionRecord(k, SectionBlockSize(Storeys(plan_) + 1), s) - 1LL) * kind->recordSize + 20) != Mark(k, s);
    }
    return wrong;
  }

  ProjectFolder folder_;
  platform::Bench bench_;
  KeyPlan plan_{};
  ProjectRecord project_{};
  StoreyBlockLimits limits_{};
};

TEST_F(Reblocking, EveryMemberKeepsItsStoreyAndAllThatBelongsToIt) {
  const struct {
    int storeys, layers;
  } steps[] = {{0, 1},   {2, 1},  {3, 3},  {10, 4},  {11, 5}, {22, 22}, {31, 2}, {49, 2},
               {50, 50}, {50, 7}, {33, 7}, {12, 12}, {10, 1}, {1, 1},   {0, 1}};
  for (const auto& [storeys, layers] : steps) {
    const int before = Storeys(plan_);
    ASSERT_TRUE(Change(storeys, layers)) << storeys;
    Fill(0);  // the storeys that are new
    EXPECT_EQ(Misplaced(), 0) << before << " to " << storeys;
    Load();
    EXPECT_EQ(Storeys(plan_), storeys);
  }
  EXPECT_EQ(bench_.Boxes(), "");
}

TEST_F(Reblocking, BlocksKeepTheirSizeWhileTheyFit) {
  ASSERT_TRUE(Change(10, 1));
  ASSERT_TRUE(Change(11, 1));
  platform::File file = Open("u-c.dat");
  const struct { int storey, first, last; } headers[] = {{0, 13, 512}, {1, 513, 1012}, {11, 5513, 6012}};
  for (const auto& [storey, first, last] : headers) {
    const StoreyRange range = ReadStoreyRange(file, storey, 12, 200);
    EXPECT_EQ(std::pair(range.first, range.last), std::pair(first, last));
  }
  const std::vector<Block> empty(30, {500, 0}), full(30, {500, 500});
  EXPECT_EQ(BlockSizes(15351, 31, empty), std::vector(31, 494));                            // free records are given up
  EXPECT_EQ(BlockSizes(10551, 5, std::vector<Block>(5, {256, 200})), std::vector(5, 500));  // and come back after a slip of the pen
  EXPECT_TRUE(BlockSizes(15351, 31, full).empty());
}

TEST_F(Reblocking, StoreysThatDisappearLeaveNothingBehind) {
  ASSERT_TRUE(Change(12, 3));
  const I32 kind = plan_.concrete[0];
  plan_.storeyName[11].set("屋階");
  plan_.height[10] = plan_.concrete[12] = plan_.columnConcrete[12] = plan_.foundationDepth[2] = 1;
  plan_.x.spans = 4;  // confirmed, not yet saved
  ASSERT_TRUE(UpdateRecord<KeyPlan>({}, PathOf(kFolder, "kpl.dat"), [](KeyPlan& plan) { plan.displayFont = 2; }));  // by tallyprint
  ASSERT_TRUE(Change(10, 2));
  Load();
  EXPECT_EQ(plan_.storeyName[11].view(), "");
  EXPECT_EQ(plan_.height[10] + plan_.concrete[12] + plan_.columnConcrete[12] + plan_.foundationDepth[2], 0);
  EXPECT_EQ(plan_.concrete[0], kind);
  EXPECT_EQ(plan_.x.spans, 4);
  EXPECT_EQ(plan_.displayFont, 2);
  EXPECT_EQ(project_.aboveGround, 10);
  TakeoffOptions options{};
  ASSERT_TRUE(ReadTakeoffOptions({}, kFolder, options));
  EXPECT_EQ(options.word[TakeoffOptions::FirstStorey], 1);
  EXPECT_EQ(options.word[TakeoffOptions::LastStorey], 11);
}

TEST_F(Reblocking, WhatCannotBeDoneChangesNothing) {
  ASSERT_TRUE(Change(29, 2));
  Fill(0);
  const auto refused = [&](const char* told) {
    const KeyPlan before = plan_;
    EXPECT_FALSE(Change(30, 3));
    EXPECT_EQ(bench_.Boxes(), told);
    EXPECT_EQ(std::memcmp(&before, &plan_, sizeof plan_), 0);
    Load();
    EXPECT_EQ(Storeys(plan_), 29);
    EXPECT_EQ(Misplaced(), 0);
    EXPECT_FALSE(platform::Exists(PathOf(kFolder, "kpl.tmp")) || platform::Exists(PathOf(kFolder, "u-f.tmp")));
  };
  {
    platform::File held = Open("U-G.DAT");  // planedit is at work
    EXPECT_FALSE(Change(30, 3));
    EXPECT_EQ(bench_.Boxes(), "Error !: *** ｵｰﾌﾟﾝ ｴﾗｰ : project\\U-G.DAT\n");
  }
  ASSERT_TRUE(platform::Rename("project\\u-s.dat", "project\\away"));
  EXPECT_FALSE(Change(30, 3));
  EXPECT_EQ(bench_.Boxes(), "Error !: *** ｵｰﾌﾟﾝ ｴﾗｰ : project\\u-s.dat\n");
  ASSERT_TRUE(platform::Rename("project\\away", "project\\u-s.dat"));

  ASSERT_TRUE(UpdateRecord<KeyPlan>({}, "project\\kpl.dat", [](KeyPlan& plan) { plan.nextSection[4] = 252; }));
  refused("Error !: 梁 断面の登録数を全てコンバート出来ません。！\n");
  ASSERT_TRUE(UpdateRecord<KeyPlan>({}, "project\\kpl.dat", [](KeyPlan& plan) { plan.nextSection[4] = 4; }));

  for (int k = 0; k < 30; ++k) {  // all column blocks full
    platform::File file = Open("u-c.dat");
    SetWordAt(file, k * 200LL + 8, ReadStoreyRange(file, k, 30, 200).last);
  }
  EXPECT_FALSE(Change(30, 3));
  EXPECT_EQ(bench_.Boxes(), "Error！: 現在登録されている柱を全てコンバート出来ません。\n");
  platform::File file = Open("u-c.dat");
  SetWordAt(file, 4, 99999);  // a damaged header may hide members
  file = {};
  EXPECT_FALSE(Change(30, 3));
  EXPECT_EQ(bench_.Boxes(), "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : project\\u-c.dat\n");
}

TEST_F(Reblocking, KilledAtAnyStepItIsFinishedOrUndoneAtTheNextStart) {
  ASSERT_TRUE(Change(6, 2));
  Fill(0);
  for (const StoreyCounts& to : {StoreyCounts{0, 6, 0, 3}, {0, 4, 0, 3}}) {
    int done = 0, undone = 0;
    const StoreyCounts from = CountsOf(plan_);
    bool survived = false;
    for (int steps = 0; !survived; ++steps) {
      const StoreyCounts before = CountsOf(plan_), wanted = before == from ? to : from;
      survived = InOtherProcess([&] {
        stepsToLive = steps;
        return Change(wanted.aboveGround, wanted.foundationLayers);
      });
      if (steps % 2) FinishStoreyChange(kFolder);  // by gridedit; otherwise by the first program that reads the key plan
      Load();
      ASSERT_TRUE(CountsOf(plan_) == before || CountsOf(plan_) == wanted) << steps;
      ++(CountsOf(plan_) == wanted ? done : undone);
      Fill(0);
      ASSERT_EQ(Misplaced(), 0) << steps;
      FinishStoreyChange(kFolder);
      ASSERT_EQ(std::system("ls project | grep -E '(tmp|bak|jnl)$'") >> 8, 1) << steps;
    }
    EXPECT_GT(std::min(done, undone), 5);
  }
}

}  // namespace
