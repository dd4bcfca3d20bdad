#include "common/files/record_files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>

#include <memory>
#include <vector>

#include "common/files/buildout_files.h"
#include "common/files/damage.h"
#include "common/files/storey_range.h"
#include "common/records/member_files.h"
#include "platform/bench/bench.h"
#include "tests/common/project_folder.h"

namespace {

using Word = TakeoffOptions::Word;

std::vector<std::byte> Content(std::string_view name) {
  platform::File file = platform::File::Existing(name);
  std::vector<std::byte> content(static_cast<std::size_t>(file.Size()));
  file.Read(0, content);
  return content;
}
void Put(std::string_view name, std::size_t size, std::byte fill) {
  ASSERT_TRUE(platform::Replace(name, std::vector<std::byte>(size, fill)));
}
void CutTo(std::string_view name, long long size) { ASSERT_TRUE(platform::File::Existing(name).Cut(size)); }

class RecordFiles : public testing::Test {
 protected:
  RecordFiles() { folder_.Create(3); }
  ProjectFolder folder_;
  platform::Bench bench_;
  KeyPlan plan_{};
  StoreyBlockLimits limits_{};
};

template <class R>
void CountInTwoPrograms(const char* name, I32 R::*one, I32 R::*other) {
  constexpr int kTimes = 10000;
  const auto count = [name](I32 R::*word) {
    for (int i = 0; i < kTimes; ++i) {
      bool mine = false;  // what stands there is what this program wrote last
      const bool stored = UpdateRecord<R>({}, name, [&](R& record) {
        mine = record.*word == i;
        record.*word = i + 1;
      });
      if (!stored || !mine) return false;
    }
    return true;
  };
  const pid_t second = fork();
  if (second == 0) _exit(count(other) ? 0 : 1);
  EXPECT_TRUE(InOtherProcess([&] { return count(one); }));
  int status = -1;
  waitpid(second, &status, 0);
  EXPECT_EQ(status, 0);
  UpdateRecord<R>({}, name, [&](R& record) { EXPECT_EQ(record.*one + record.*other, 2 * kTimes); });
}

TEST_F(RecordFiles, TwoProgramsChangeTheirOwnWordsAndNoChangeIsLost) {
  CountInTwoPrograms<KeyPlan>("project\\kpl.dat", &KeyPlan::haunchDivisor, &KeyPlan::displayFont);   // replaced by a new file
  CountInTwoPrograms<DriveSettings>("drv.dat", &DriveSettings::gridedit, &DriveSettings::specedit);  // written in place
}

TEST_F(RecordFiles, AChangeKeepsAllOtherBytesAndWhatNewerVersionsAdded) {
  Put("project\\ksn.dat", 9600, std::byte{0});
  const auto before = Content("project\\ksn.dat");
  ASSERT_TRUE(UpdateRecord<EstimationSpec>({}, "project\\ksn.dat", [](EstimationSpec& spec) { spec.excludeBlocks = 1; }));
  auto after = Content("project\\ksn.dat");
  EXPECT_EQ(after[3266], std::byte{1});
  after[3266] = std::byte{0};
  EXPECT_EQ(after, before);
}

TEST_F(RecordFiles, AChangeDoesNotFillUpAFileThatWasCutShort) {
  CutTo("project\\ksn.dat", 7500);
  CutTo("project\\kpl.dat", 2950);
  EXPECT_FALSE(UpdateRecord<EstimationSpec>({}, "project\\ksn.dat", [](EstimationSpec& spec) { spec.excludeBlocks = 1; }));
  EXPECT_FALSE(UpdateRecord<KeyPlan>({}, "project\\kpl.dat", [](KeyPlan& plan) { plan.printed.day = 1; }));
  EXPECT_EQ(bench_.Boxes(), "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : project\\ksn.dat\nError !: *** ﾘｰﾄﾞ ｴﾗｰ  : project\\kpl.dat\n");
  EXPECT_EQ(Content("project\\ksn.dat").size() + Content("project\\kpl.dat").size(), 7500u + 2950u);
  EXPECT_FALSE(ReadKeyPlan({}, "project", plan_, limits_));
  EXPECT_EQ(bench_.Boxes(), "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : project\\kpl.dat\n");
}

TEST_F(RecordFiles, AFileInUseIsWaitedFor) {
  const pid_t other = fork();
  if (other == 0) {
    platform::File held = platform::File::Existing("drv.dat");
    platform::Replace("held", {});
    usleep(300'000);
    _exit(held ? 0 : 1);
  }
  while (!platform::Exists("held")) usleep(1000);
  DriveSettings settings{};
  EXPECT_TRUE(ReadDrvFile({}, settings));
  EXPECT_EQ(settings.projectFolder.view(), "project");
  waitpid(other, nullptr, 0);
  EXPECT_EQ(bench_.Boxes(), "");
}

TEST_F(RecordFiles, AnImageThatWasNeverReadIsNotWritten) {
  const auto before = Content("project\\kpl.dat");
  {
    platform::File held = platform::File::Existing("project\\kpl.dat");
    EXPECT_FALSE(ReadKeyPlan({}, "project", plan_, limits_));
  }
  EXPECT_EQ(bench_.Boxes(), "Error !: *** ｵｰﾌﾟﾝ ｴﾗｰ : project\\kpl.dat\n");
  EXPECT_EQ(bench_.Beeps(), 5);
  EXPECT_FALSE(WriteSpecFile({}, "project", EstimationSpec{}));
  EXPECT_EQ(Content("project\\kpl.dat"), before);
}

TEST_F(RecordFiles, ImpossibleNumbersAreCutBack) {
  UpdateRecord<ProjectRecord>({}, "project\\koj.dat", [](ProjectRecord& project) { project.eraBase = -0x7FFFFFFF - 1; });
  ProjectRecord project{};
  EXPECT_TRUE(ReadKojFile({}, "project", project));
  EXPECT_EQ(project.eraBase, 0);
  UpdateRecord<KeyPlan>({}, "project\\kpl.dat", [](KeyPlan& plan) { plan.height[0] = 0x7FFFFFFF, plan.y.line[9] = -0x7FFFFFFF - 1; });
  ASSERT_TRUE(ReadKeyPlan({}, "project", plan_, limits_));
  EXPECT_EQ((std::vector<int>{plan_.height[0], plan_.y.line[9], plan_.y.line[1]}), (std::vector{1'000'000, -1'000'000, 1200}));
}

TEST_F(RecordFiles, MissingFilesAreToldAndNeverCreated) {
  for (const char* name : {"project\\kpl.dat", "project\\ksn.dat", "project\\d-hir.dat", "usr.dat"}) ASSERT_TRUE(platform::Remove(name));
  EXPECT_FALSE(ReadKeyPlan({}, "project", plan_, limits_));
  EXPECT_EQ(bench_.Boxes(), "");  // the program has its own words for it
  EXPECT_FALSE(ReadKeyPlan({0, true}, "project", plan_, limits_));
  EXPECT_EQ(bench_.Boxes(), "Error !: キープランデータファイルのオープンエラー\n");
  EXPECT_EQ(ReadTakeoffVersion({}, "project"), -1);
  UserSettings settings{};
  settings.haunchDivisor = 5;
  EXPECT_FALSE(ReadUsrFile({}, settings));
  EXPECT_EQ(settings.haunchDivisor, 5);
  EXPECT_FALSE(WriteSpecFile({}, "project", EstimationSpec{}));
  EXPECT_FALSE(platform::Exists("project\\ksn.dat"));
  const auto map = std::make_unique<DetailPageMap>();
  EXPECT_FALSE(ReadDetailPageMap({}, 11, "project", *map));
  EXPECT_EQ(bench_.Boxes(),
            "Error !: *** ｵｰﾌﾟﾝ ｴﾗｰ : project\\d-hir.dat\nError !: *** ｵｰﾌﾟﾝ ｴﾗｰ : usr.dat\n"
            "Error !: *** ｵｰﾌﾟﾝ ｴﾗｰ : project\\ksn.dat\nError !: *** ｵｰﾌﾟﾝ ｴﾗｰ : project\\d-h11.dat\n");
}

TEST_F(RecordFiles, OptionsOfAnOldProjectKeepTheirVersion) {
  TakeoffOptions options{};
  options.word[Word::OldVersion] = 705;
  options.word[25] = 0;
  ASSERT_TRUE(platform::Replace("project\\d-hir.dat", std::as_bytes(std::span(options.word).first(90))));
  EXPECT_EQ(ReadTakeoffVersion({}, "project"), 705);
  TakeoffOptions read{};
  read.word[Word::LastStorey] = 9;
  ASSERT_TRUE(ReadTakeoffOptions({}, "project", read));
  EXPECT_EQ(read.word[5], 1);  // counters begin at 1
  EXPECT_EQ(read.word[25], 0);
  EXPECT_EQ(read.word[Word::LastStorey], 1);  // and storeys, too
  ASSERT_TRUE(UpdateRecord<TakeoffOptions>({}, "project\\d-hir.dat", [](TakeoffOptions& file) { file.word[Word::LastStorey] = 4; }));
  EXPECT_EQ(ReadTakeoffVersion({}, "project"), 705);
  Put("project\\d-hir.dat", 604, std::byte{0});
  EXPECT_EQ(ReadTakeoffVersion({}, "project"), 900);
  CutTo("project\\d-hir.dat", 400);  // no version ended there
  EXPECT_EQ(ReadTakeoffVersion({}, "project"), -1);
  EXPECT_EQ(bench_.Boxes(), "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : project\\d-hir.dat\n");
}

TEST_F(RecordFiles, AWriteProtectedFileIsNamed) {  // as in a copy from a disc
  EXPECT_EQ(std::system("chmod -R a+rwX . && chmod a-w project/u-c.dat"), 0);
  EXPECT_TRUE(InOtherProcess([&] {
    constexpr uid_t kNobody = 65534;
    if (getuid() == 0 && setuid(kNobody) != 0) return false;  // nothing is protected from root
    return !CheckFoldersAreWritable({}, "project") &&
           bench_.Boxes() == "Error !: このファイルには書き込み出来ません。\n\nproject\\u-c.dat\n";
  }));
}

TEST_F(RecordFiles, LibrarySlotsAreReadWholeAndThoseOfOlderVersionsCompleted) {
  EstimationSpec spec{}, other{};
  ASSERT_TRUE(ReadSpecFile({}, "project", spec));
  EXPECT_FALSE(ReadLibrarySlot("library", other, 3));
  other.beamPlates = 5;
  const EstimationSpec before = other;
  for (const std::size_t size : {0u, 900u, 1728u, 9500u}) {
    Put("library\\lib-k3.dat", size, std::byte{0});
    EXPECT_FALSE(ReadLibrarySlot("library", other, 3)) << size << " zeros";
  }
  ASSERT_TRUE(WriteLibrarySlot("library", spec, 3));
  for (const int size : {9499, 3000, 1729}) {
    CutTo("library\\lib-k3.dat", size);
    EXPECT_FALSE(ReadLibrarySlot("library", other, 3)) << size;
  }
  EXPECT_TRUE(std::ranges::equal(BytesOf(before), BytesOf(other)));
  CutTo("library\\lib-k3.dat", 1728);
  ASSERT_TRUE(ReadLibrarySlot("library", other, 3));
  EXPECT_EQ(other.name.view(), "標準");
  EXPECT_EQ(other.beamPlates, 5);  // beyond the old layout
  EXPECT_EQ(other.gradeName[3].view(), "SD390");
  EXPECT_EQ(other.lossRate[0][15], 40);
  EXPECT_EQ(bench_.Boxes(), "");
}

// Every record, cut short, empty, too long and full of nonsense: it is read, or refused in a box.
TEST_F(RecordFiles, DamagedFilesDoNoHarm) {
  const auto map = std::make_unique<DetailPageMap>();
  Put("project\\d-h01.dat", 180000, std::byte{0});
  const char* names[] = {"drv.dat",          "usr.dat",          "project\\koj.dat",  "project\\kpl.dat", "project\\d-hir.dat",
                         "project\\ksn.dat", "project\\r-t.dat", "project\\d-h01.dat"};
  const auto readAll = [&] {
    DriveSettings drive{};
    UserSettings user{};
    ProjectRecord project{};
    TakeoffOptions options{};
    EstimationSpec spec{};
    FittingTable fittings{};
    KeyPlan plan{};
    ReadDrvFile({}, drive);
    ReadUsrFile({}, user);
    ReadKojFile({}, "project", project);
    ReadFittingTable({}, "project", fittings);
    ReadDetailPageMap({}, 1, "project", *map);
    ReadTakeoffVersion({}, "project");
    if (ReadKeyPlan({}, "project", plan, limits_)) { EXPECT_TRUE(HasSoundCounts(plan)); }
    if (ReadTakeoffOptions({}, "project", options)) {
      EXPECT_LE(options.word[options.word[Word::PageMapFile]], 0x7FFFFFFF);
      EXPECT_LE(options.word[Word::LastStorey], kMostStoreys + 1);
    }
    if (ReadSpecFile({}, "project", spec)) { EXPECT_LE(spec.highStrengthCount[4], 8); }
    return bench_.Boxes();
  };
  EXPECT_EQ(readAll(), "");
  for (const std::size_t size : {0u, 1u, 359u, 2996u, 200000u}) {
    for (const char* name : names) Put(name, size, std::byte{0});
    const std::string told = "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : ", options = told + "project\\d-hir.dat\n";
    EXPECT_EQ(readAll(), told + "usr.dat\n" + told + "project\\koj.dat\n" + (size < sizeof(TakeoffOptions) ? options : "") + told +
                             "project\\kpl.dat\n" + options + told + "project\\ksn.dat\n")
        << size;
  }
  for (const char* name : names) Put(name, 200000, std::byte{0xFF});
  EXPECT_EQ(readAll(),
            "Error !: このプログラムは、50 階建仕様となっております。\n\n現在ご使用のデータは、許容量をオーバーするため処理できません。\n"
            "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : project\\ksn.dat\n");
}

TEST_F(RecordFiles, ASpecificationWithAZeroedPageIsNotWhole) {  // a disk loses blocks of 4096 bytes
  const auto whole = Content("project\\ksn.dat");
  EstimationSpec spec{};
  for (const std::size_t page : {0u, 4096u}) {
    auto damaged = whole;
    std::fill_n(damaged.begin() + static_cast<std::ptrdiff_t>(page), 4096, std::byte{0});
    ASSERT_TRUE(platform::Replace("project\\ksn.dat", damaged));
    EXPECT_FALSE(ReadSpecFile({}, "project", spec)) << page;
  }
}

TEST_F(RecordFiles, AStoreyWithAnImpossibleHeaderIsEmpty) {
  platform::File file = OpenDataFile({}, PathOf("project", kColumnFile.name));
  const auto range = [&](int first, int last, int lastInUse) {
    StoreyBlockHeader header{};
    header.first = first;
    header.last = last;
    header.lastInUse = lastInUse;
    EXPECT_TRUE(file.Write(200, BytesOf(header)));
    const StoreyRange found = ReadStoreyRange(file, 1, 4, 200);
    return std::pair(found.Size(), ReadStorey<ColumnPlacementRecord>(file, found).size());
  };
  EXPECT_EQ(range(505, 1004, 506), std::pair(500, std::size_t{2}));
  EXPECT_EQ(range(505, 1004, 9999), std::pair(500, std::size_t{500}));
  EXPECT_EQ(range(505, 1004, -3), std::pair(500, std::size_t{0}));
  for (const auto& [first, last] : {std::pair(0, 0), {4, 503}, {505, 504}, {15000, 15352}, {-9, 20}, {505, 2000000000}})
    EXPECT_EQ(range(first, last, 600), std::pair(0, std::size_t{0})) << first;
  EXPECT_EQ(ReadStoreyRange(file, 4, 4, 200).Size() + ReadStoreyRange(file, -1, 4, 200).Size(), 0);
}

TEST_F(RecordFiles, TheWallSupplementIsMadeOnlyWhenItIsMissing) {
  platform::File walls = platform::File::New("project\\short.dat");
  ASSERT_TRUE(walls.Cut(1140));
  ASSERT_TRUE(platform::Remove("project\\u-m1.dat"));
  EXPECT_EQ(CreateMarkFiles({}, walls, 1, "project").Size(), 480);
  Put("project\\u-m1.dat", 320, std::byte{7});
  {
    platform::File held = platform::File::Existing("project\\u-m1.dat");
    EXPECT_FALSE(CreateMarkFiles({}, walls, 1, "project"));
  }
  EXPECT_EQ(Content("project\\u-m1.dat"), std::vector(320, std::byte{7}));
}

TEST_F(RecordFiles, BuildoutLinesAreAppendedAndBlanked) {
  BuildoutFiles files({}, "project\\f-c.dat", "project\\F-TRN.DAT");
  BuildoutLineRecord line{};
  line.kind = 2;
  EXPECT_TRUE(files.WriteLine(1, line));
  EXPECT_FALSE(files.WriteLine(3, line));  // leaves no gap
  EXPECT_EQ(files.ReadLine(1)->kind, 2);
  EXPECT_TRUE(files.BlankLine(1));
  EXPECT_EQ(files.ReadLine(1)->kind, 0);
  EXPECT_FALSE(files.ReadLine(2));
  BuildoutIndexRecord index{};
  index.enteredLine[3] = 8;
  EXPECT_TRUE(files.WriteIndex(20, index));
  EXPECT_EQ(files.ReadIndex(20)->enteredLine[3], 8);

  BuildoutFiles full({}, "project\\f-c.dat", "project\\full.dat");
  platform::File::New("project\\full.dat").Cut(158LL * 89999);
  EXPECT_TRUE(full.WriteLine(90000, line));
  EXPECT_FALSE(full.WriteLine(90001, line));
}

}  // namespace
