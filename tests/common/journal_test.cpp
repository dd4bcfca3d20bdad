// Journals that came with a project: from another office, or cut by a copy that broke off
#include <filesystem>
#include <fstream>

#include "common/files/change_together.h"
#include "common/files/replace_together.h"
#include "platform/bench/bench.h"
#include "tests/common/project_folder.h"

namespace {

std::string Change(std::string name, long long at, const std::string& now, const std::string& before) {  // as change.jnl holds it
  name.resize(32);
  for (const long long number : {at, static_cast<long long>(now.size())})
    name.append(reinterpret_cast<const char*>(&number), sizeof number);
  return name + now + before;
}
void Put(const std::string& name, const std::string& content) { std::ofstream(name, std::ios::binary) << content; }
std::string Content(const char* name) {
  std::ifstream file(name, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

TEST(Journals, ChangeNothingElsewhereAndDoNotStayInTheWay) {
  const ProjectFolder folder;
  platform::Bench bench;
  std::filesystem::create_directory("project");
  std::filesystem::create_symlink("../mine.dat", "project/link.dat");
  const std::string change = Change("u-c.dat", 0, "new", "old");
  const struct {
    const char* name;
    std::string journal;
    const char* members;
    bool told;
  } cases[] = {
      {"change", change, "new", false},
      {"change", change + change.substr(0, change.size() - 1), "new", true},
      {"change", change + Change("..\\mine.dat", 4, "harm", "    "), "old", true},
      {"change", change + Change("link.dat", 4, "harm", "    "), "old", true},
      {"change", Change("u-c.dat", -1, "new", "old"), "old", true},
      {"replace", "u-c.dat\n", "whole", false},
      {"replace", "u-c.dat\nu-", "old", true},
      {"replace", "u-c.dat\n..\\mine.dat\n", "old", true},
  };
  for (const auto& [name, journal, members, told] : cases) {
    SCOPED_TRACE(testing::Message() << name << " " << journal);
    Put("project/u-c.dat", "old"), Put("project/u-c.tmp", "whole"), Put("mine.dat", "mine"), Put("mine.bak", "mine");
    Put(std::string("project/") + name + ".jnl", journal);
    EXPECT_EQ(FinishReplacing("project"), Replacing::Done);
    EXPECT_TRUE(FinishChanges("project"));
    EXPECT_EQ(Content("project/u-c.dat"), members);
    EXPECT_EQ(Content("mine.dat") + Content("mine.bak"), "minemine");
    EXPECT_EQ(bench.Boxes().find(name) != std::string::npos, told);
    EXPECT_FALSE(std::filesystem::exists(std::string("project/") + name + ".jnl"));
  }
}

}  // namespace
