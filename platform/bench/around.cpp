#include "platform/bench/around.h"

#include <algorithm>
#include <utility>

namespace platform {

Around around;

void Beep(Sound) { ++around.beeps; }
Time Now() { return around.now; }

Started Start(std::string_view program, std::string_view argument) {
  if (const int error = std::exchange(around.failStart, 0)) return {error, 0};
  around.started += std::string(program) + (argument.empty() ? "" : " ") + std::string(argument) + "\n";
  return {0, ++around.processes};
}
bool Runs(int process) { return process > around.ended && process <= around.processes; }
std::string InstalledProgram(std::string_view name) { return std::ranges::count(around.installed, name) ? std::string(name) : ""; }
void OpenDocument(std::string_view name) { around.started += "open " + std::string(name) + "\n"; }

void Bench::Set(Time now) { around.now = now; }
int Bench::Beeps() { return std::exchange(around.beeps, 0); }
std::string Bench::Started() { return std::exchange(around.started, {}); }
void Bench::FailStart(int error) { around.failStart = error; }
void Bench::Install(std::string_view program) { around.installed.emplace_back(program); }
void Bench::EndPrograms() { around.ended = around.processes; }

}  // namespace platform
