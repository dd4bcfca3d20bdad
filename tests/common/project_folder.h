// A folder of the test's own, which is the current one: drv.dat and usr.dat lie in it, the project in "project"
#pragma once
#include <gtest/gtest.h>

#include <cstdlib>
#include <string>

#include "common/files/new_project.h"
#include "tests/other_process.h"

class ProjectFolder {
 public:
  ProjectFolder() {
    const std::string parent = access("/dev/shm", W_OK) == 0 ? "/dev/shm" : "/tmp";  // in memory: a project has forty megabytes
    const std::string ours = parent + "/suite_project.";                             // then the process, so that a crashed one's can go
    const std::string sweep = "for f in " + ours + "*; do p=${f#*ject.}; [ -d \"/proc/${p%.*}\" ] || rm -rf \"$f\"; done";
    EXPECT_EQ(std::system(sweep.c_str()), 0);
    std::string name = ours + std::to_string(getpid()) + ".XXXXXX";
    folder_ = mkdtemp(name.data());
    EXPECT_EQ(chdir(folder_.c_str()), 0);
  }
  ~ProjectFolder() {
    EXPECT_EQ(chdir("/"), 0);
    EXPECT_EQ(std::system(("rm -r " + folder_).c_str()), 0);
  }
  ProjectFolder(const ProjectFolder&) = delete;

  void Create(int aboveGround, int foundationLayers = 1, int basements = 0, int penthouses = 0) {
    ASSERT_TRUE(CreateProject({}, {"project", "library", "テスト", basements, aboveGround, penthouses, foundationLayers}));
    ASSERT_TRUE(OpenProject({}, "project", "library", 0));
  }

 private:
  std::string folder_;
};
