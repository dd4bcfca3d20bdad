// What both benches record of sounds, time and other programs
#pragma once
#include "platform/bench/bench.h"

namespace platform {

struct Around {  // fresh with each Bench
  Time now = {2024, 4, 1, 10, 0, 0};
  int beeps = 0, failStart = 0, processes = 0, ended = 0;
  std::string started;
  std::vector<std::string> installed;
};
extern Around around;

}  // namespace platform
