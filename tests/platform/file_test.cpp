#include "platform/file.h"

#include <dirent.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/file.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/syscall.h>

#include <cerrno>
#include <vector>

#include "platform/charset.h"
#include "tests/other_process.h"

using namespace platform;

static bool onNetwork = false;

extern "C" int flock(int file, int operation) noexcept {  // in place of that of the system
  const bool readOnly = (fcntl(file, F_GETFL) & O_ACCMODE) == O_RDONLY;
  if (onNetwork && readOnly && (operation & LOCK_EX)) return errno = EBADF, -1;
  return static_cast<int>(syscall(SYS_flock, file, operation));
}

namespace {

constexpr const char* kMark = "\xE3\x82\x99";  // of ビ, as some systems write it behind ヒ

std::span<const std::byte> Bytes(std::string_view text) { return std::as_bytes(std::span(text)); }

std::string Content(File& file) {
  std::string text(file.Size(), '\0');
  text.resize(file.Read(0, std::as_writable_bytes(std::span(text))));
  return text;
}
std::string Content(std::string_view name) {
  File file = File::Existing(name);
  return file ? Content(file) : "(not open)";
}

class FileTest : public testing::Test {  // in a folder of its own, which is the current one
 protected:
  FileTest() {
    char name[] = "/tmp/suite_files_XXXXXX";
    folder_ = mkdtemp(name);
    EXPECT_EQ(chdir(folder_.c_str()), 0);
  }
  ~FileTest() override {
    EXPECT_EQ(chdir("/"), 0);
    EXPECT_EQ(std::system(("rm -r " + folder_).c_str()), 0);
  }
  std::vector<std::string> Entries() const {
    std::vector<std::string> names;
    DIR* entries = opendir(folder_.c_str());
    while (const dirent* entry = readdir(entries))
      if (entry->d_name[0] != '.') names.emplace_back(entry->d_name);
    closedir(entries);
    return names;
  }
  std::string folder_;
};

TEST_F(FileTest, IsExclusive) {
  EXPECT_FALSE(File::Existing("kpl.dat"));
  EXPECT_FALSE(Exists("kpl.dat"));
  {
    File held = File::New("kpl.dat");
    ASSERT_TRUE(held.Write(0, Bytes("old")));
    const auto refused = [] {
      return !File::Existing("kpl.dat") && !File::ReadOnly("KPL.DAT") && !File::New("kpl.dat") && Exists("kpl.dat");
    };
    EXPECT_TRUE(refused());
    EXPECT_TRUE(InOtherProcess(refused));
    EXPECT_FALSE(Replace("kpl.dat", Bytes("new")));
    EXPECT_EQ(Content(held), "old");  // New has not emptied it

    ASSERT_TRUE(held.Replace(Bytes("newer")));
    EXPECT_TRUE(InOtherProcess(refused));  // the new one is held as well
    EXPECT_TRUE(held.Write(0, Bytes("N")));
  }
  EXPECT_TRUE(InOtherProcess([] { return Content("kpl.dat") == "Newer"; }));
  EXPECT_EQ(Entries().size(), 1u);
}

TEST_F(FileTest, ANetworkFolderLocksOnlyWhatCanBeWritten) {
  ASSERT_TRUE(Replace("drv.dat", Bytes("1")) && Replace("disc.dat", Bytes("2")));
  ASSERT_EQ(chmod(".", 0777) + chmod("drv.dat", 0666) + chmod("disc.dat", 0444), 0);
  EXPECT_TRUE(InOtherProcess([] {
    constexpr uid_t kNobody = 65534;
    if (getuid() == 0 && setuid(kNobody) != 0) return false;  // root may write all
    onNetwork = true;
    File settings = File::ReadOnly("drv.dat"), disc = File::ReadOnly("disc.dat");
    return Content(settings) + Content(disc) == "12" && !File::ReadOnly("drv.dat") && !File::Existing("disc.dat");
  }));
}

TEST_F(FileTest, FindsNamesAsTheProgramsWriteThem) {
  ASSERT_EQ(mkdir(ToUtf8("表計算").c_str(), 0777), 0);  // the second byte of its first character is a backslash
  ASSERT_TRUE(Replace("表計算\\U-G.DAT", Bytes("girders")));
  EXPECT_EQ(Content("表計算\\u-g.dat"), "girders");
  EXPECT_EQ(Content(FromUtf8(folder_) + "\\表計算/U-g.Dat"), "girders");
  EXPECT_TRUE(File::New("表計算\\u-g.DAT"));  // the same file, now empty
  EXPECT_EQ(Content("表計算\\U-G.DAT"), "");

  ASSERT_TRUE(Replace("u-c.tmp", Bytes("new")));
  ASSERT_TRUE(Replace("U-C.dat", Bytes("old")));
  EXPECT_TRUE(Rename("U-C.TMP", "u-c.dat"));
  EXPECT_EQ(Content("u-c.dat"), "new");
  EXPECT_TRUE(Remove("u-c.DAT"));
  EXPECT_FALSE(Remove("u-c.dat"));
  EXPECT_EQ(Entries().size(), 1u);
  EXPECT_FALSE(File::New("missing\\u-c.dat"));
  EXPECT_FALSE(File::ReadOnly("表計算"));

  ASSERT_EQ(mkdir((ToUtf8("見本ヒ") + kMark + ToUtf8("ル")).c_str(), 0777), 0);
  ASSERT_TRUE(Replace("見本ビル\\koj.dat", Bytes("ours")));
  EXPECT_EQ(Entries().size(), 2u);
}

TEST_F(FileTest, FoldersAreListed) {
  for (const char* name : {"工事\\Ｂ棟", "工事\\表示", "工事\\A-1", "工事\\.隠"}) EXPECT_TRUE(MakeFolder(name));
  EXPECT_TRUE(Replace("工事\\koj.dat", Bytes("")));
  EXPECT_EQ(mkdir((ToUtf8("工事/ヒ") + kMark + ToUtf8("ル")).c_str(), 0777), 0);
  EXPECT_EQ(mkdir((ToUtf8("工事") + "/\xF0\x9F\x8F\xA0").c_str(), 0777), 0);  // no name in this character set
  EXPECT_EQ(FoldersIn("工事"), (std::vector<std::string>{"A-1", "Ｂ棟", "ビル", "表示"}));
  EXPECT_TRUE(FoldersIn("なし").empty());
}

TEST_F(FileTest, ReplacingKeepsTheRights) {
  ASSERT_TRUE(Replace("drv.dat", Bytes("1")));
  ASSERT_EQ(chmod("drv.dat", 0664), 0);
  ASSERT_TRUE(Replace("drv.dat", Bytes("2")));
  struct stat status;
  ASSERT_EQ(stat("drv.dat", &status), 0);
  EXPECT_EQ(status.st_mode & 0777, 0664u);
}

TEST_F(FileTest, AFullDiskLeavesTheOldFile) {
  ASSERT_TRUE(Replace("ksn.dat", Bytes("old")));
  EXPECT_TRUE(InOtherProcess([] {
    signal(SIGXFSZ, SIG_IGN);
    const rlimit room = {1000, 1000};
    return setrlimit(RLIMIT_FSIZE, &room) == 0 && !Replace("ksn.dat", Bytes(std::string(5000, 'n')));
  }));
  EXPECT_EQ(Content("ksn.dat"), "old");
  EXPECT_EQ(Entries().size(), 1u);
}

TEST_F(FileTest, AKilledProgramLeavesTheOldOrTheNewFileWhole) {
  const std::vector<std::string> versions = {std::string(300'000, 'a'), std::string(200'000, 'b')};
  ASSERT_TRUE(Replace("ksn.dat", Bytes(versions[0])));
  int seen[2] = {};
  for (int round = 0; round < 200; ++round) {
    int replaced[2];
    ASSERT_EQ(pipe(replaced), 0);
    const pid_t child = fork();
    if (child == 0)
      for (int turn = round;; ++turn) {
        if (!Replace("ksn.dat", Bytes(versions[turn % 2])) || write(replaced[1], "", 1) != 1) _exit(1);
      }
    close(replaced[1]);
    char once;
    const bool waits = round % 2 != 0;  // until it has replaced the file, however busy the machine is
    EXPECT_TRUE(!waits || read(replaced[0], &once, 1) == 1);
    usleep(300 + round * 37 % 5000);
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    close(replaced[0]);
    const std::string found = Content("ksn.dat");
    ASSERT_TRUE(found == versions[0] || found == versions[1]) << round << ": " << found.size();
    ++seen[found == versions[1]];
  }
  EXPECT_GT(seen[0], 0);
  EXPECT_GT(seen[1], 0);
  EXPECT_LE(Entries().size(), 2u);  // at most one unfinished file beside it, which the next writer takes
  EXPECT_TRUE(Replace("ksn.dat", Bytes("end")));
  EXPECT_EQ(Entries().size(), 1u);
}

// Two programs that open, count on and replace at once lose no step: a lock on a file that was replaced meanwhile does not count.
TEST_F(FileTest, NoUpdateIsLostBetweenPrograms) {
  constexpr int kPrograms = 4, kSteps = 60;
  ASSERT_TRUE(Replace("count", Bytes("0")));
  std::vector<pid_t> children;
  for (int program = 0; program < kPrograms; ++program) {
    children.push_back(fork());
    if (children.back() != 0) continue;
    for (int done = 0; done < kSteps;) {
      File file = File::Existing("count");
      if (!file) continue;
      const std::string next = std::to_string(std::stoi(Content(file)) + 1);
      if (!file.Replace(Bytes(next))) _exit(1);
      ++done;
    }
    _exit(0);
  }
  for (const pid_t child : children) {
    int status = 1;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0);
  }
  EXPECT_EQ(Content("count"), std::to_string(kPrograms * kSteps));
}

}  // namespace
