// What the tests see of sounds, time and other programs
#pragma once
#include <map>
#include <memory>
#include <string>

#include "platform/bench/bench.h"
#include "platform/qt/messenger.h"

namespace platform {

struct Desktop {  // fresh with each Bench
  Time now = {2024, 4, 1, 10, 0, 0};
  int beeps = 0, failStart = 0, processes = 0, ended = 0;
  std::string started;
  std::vector<std::string> installed;
  std::map<Window, std::unique_ptr<Registration>> others;
};
extern Desktop desktop;

}  // namespace platform
