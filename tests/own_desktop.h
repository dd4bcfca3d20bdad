// A desktop for one test: the programs and windows of others are not found there, nor its own by them
#pragma once
#include <cstdlib>
#include <string>

class OwnDesktop {  // before the first window; programs started from here belong to it
 public:
  OwnDesktop() {
    setenv("XDG_RUNTIME_DIR", mkdtemp(place_.data()), 1);
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
  }
  ~OwnDesktop() { [[maybe_unused]] const int result = std::system(("rm -rf " + place_).c_str()); }
  OwnDesktop(const OwnDesktop&) = delete;

 private:
  std::string place_ = "/tmp/suite_desktop_XXXXXX";
};
