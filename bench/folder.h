// A folder of the benchmark's own, which is the current one: the programs keep their settings there
#pragma once
#include <stdlib.h>
#include <unistd.h>

#include <string>

class BenchFolder {
 public:
  BenchFolder() {
    char name[] = "/tmp/suite_bench_XXXXXX";
    folder = mkdtemp(name);
    if (chdir(name) != 0) abort();
  }
  ~BenchFolder() { (void)!system(("cd / && rm -r " + folder).c_str()); }
  BenchFolder(const BenchFolder&) = delete;
  std::string folder;
};
