#include "common/files/change_together.h"

#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <set>

#include "platform/bench/bench.h"
#include "tests/common/project_folder.h"

namespace {

std::set<ino_t> cached;  // files of which a power cut would lose something
int cachedAtRemoval = -1;

ino_t FileOf(int number) {
  struct stat status = {};
  fstat(number, &status);
  return status.st_ino;
}

}  // namespace

// In place of those of the system
extern "C" ssize_t pwrite(int file, const void* from, size_t size, off_t at) {
  cached.insert(FileOf(file));
  return syscall(SYS_pwrite64, file, from, size, at);
}
extern "C" int fsync(int file) {
  cached.erase(FileOf(file));
  return static_cast<int>(syscall(SYS_fsync, file));
}
extern "C" int fdatasync(int file) { return fsync(file); }
extern "C" int unlink(const char* name) noexcept {
  if (std::string_view(name).ends_with("change.jnl")) cachedAtRemoval = static_cast<int>(cached.size());
  return static_cast<int>(syscall(SYS_unlink, name));
}

namespace {

class ChangesTogether : public testing::Test {
 protected:
  static constexpr const char* kNames[] = {"a.dat", "b.dat", "c.dat"};

  ChangesTogether() {
    EXPECT_TRUE(platform::MakeFolder("project") && platform::Replace("project\\koj.dat", {}));
    Fill(std::byte{1});
  }
  void Fill(std::byte with) {
    for (const char* name : kNames) EXPECT_TRUE(platform::Replace(PathOf("project", name), std::vector<std::byte>(2000, with)));
  }
  // Two places in each file; ends the program at the given write
  static bool Store(int end) {
    std::map<std::string, platform::File> files;
    for (const char* name : kNames) files[name] = platform::File::Existing(PathOf("project", name));
    bool storing = false;
    ChangeTogether change("project", [&](std::string_view name) {
      if (storing && --end == 0) _exit(0);
      return &files[std::string(name)];
    });
    const std::vector<std::byte> now(600, std::byte{2});
    for (const char* name : kNames) {
      change.Set(name, 0, now);
      change.Set(name, 1700, now);
    }
    storing = true;
    return change.Store();
  }
  std::string Content() {  // of the changed places: each value once
    std::string values;
    for (const char* name : kNames) {
      std::vector<std::byte> bytes(2300);
      platform::File file = platform::File::Existing(PathOf("project", name));
      bytes.resize(file.Read(0, bytes));
      for (const std::size_t at : {0, 599, 600, 1699, 1700, 1999}) values += static_cast<char>('0' + static_cast<int>(bytes[at]));
    }
    return values;
  }

  ProjectFolder folder_;
  platform::Bench bench_;
};

TEST_F(ChangesTogether, EndedAtAnyWriteTheyAreCompletedByTheNextProgram) {
  for (int end = 1; end <= 6; ++end) {
    Fill(std::byte{1});
    InOtherProcess([&] { return Store(end); });
    EXPECT_TRUE(platform::Exists("project\\change.jnl"));
    EXPECT_TRUE(FinishChanges("project"));
    EXPECT_EQ(Content(), "221122221122221122") << end;
    EXPECT_FALSE(platform::Exists("project\\change.jnl"));
  }
  Fill(std::byte{1});
  EXPECT_TRUE(Store(0));
  EXPECT_EQ(Content(), "221122221122221122");
  EXPECT_EQ(cachedAtRemoval, 0) << "all is on the disk before the journal goes";
}

TEST_F(ChangesTogether, WhatCouldNotBeWrittenComesFirstTheNextTime) {
  InOtherProcess([&] { return Store(3); });
  EXPECT_TRUE(Store(0));  // with all files held
  EXPECT_EQ(Content(), "221122221122221122");
  EXPECT_FALSE(platform::Exists("project\\change.jnl"));
}

TEST_F(ChangesTogether, WhatOthersChangedMeanwhileIsTheirs) {
  InOtherProcess([&] { return Store(3); });
  Fill(std::byte{5});
  EXPECT_TRUE(FinishChanges("project"));
  EXPECT_EQ(Content(), "555555555555555555");
}

TEST_F(ChangesTogether, TwoProgramsWaitForEachOther) {
  const auto store = [](const char* name) {
    for (int i = 0; i < 200; ++i) {
      ChangeTogether change("project", [](std::string_view) { return nullptr; });
      change.Set(name, 0, std::vector<std::byte>(2000, std::byte(i)));
      if (!change.Store()) return false;
    }
    return true;
  };
  const pid_t other = fork();
  if (other == 0) _exit(store("a.dat") ? 0 : 1);
  EXPECT_TRUE(InOtherProcess([&] { return store("b.dat"); }));
  int status = -1;
  waitpid(other, &status, 0);
  EXPECT_EQ(status, 0);
  EXPECT_FALSE(platform::Exists("project\\change.jnl"));
}

}  // namespace
