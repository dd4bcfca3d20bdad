#include "tests/qt_bench/desktop.h"

#include <algorithm>
#include <utility>

namespace platform {

Desktop desktop;

void Beep(Sound) { ++desktop.beeps; }
Time Now() { return desktop.now; }

Started Start(std::string_view program, std::string_view argument) {
  if (const int error = std::exchange(desktop.failStart, 0)) return {error, 0};
  desktop.started += std::string(program) + (argument.empty() ? "" : " ") + std::string(argument) + "\n";
  return {0, ++desktop.processes};
}
bool Runs(int process) { return process > desktop.ended && process <= desktop.processes; }
std::string InstalledProgram(std::string_view name) { return std::ranges::count(desktop.installed, name) ? std::string(name) : ""; }
void OpenDocument(std::string_view name) { desktop.started += "open " + std::string(name) + "\n"; }

void Bench::Set(Time now) { desktop.now = now; }
int Bench::Beeps() { return std::exchange(desktop.beeps, 0); }
std::string Bench::Started() { return std::exchange(desktop.started, {}); }
void Bench::FailStart(int error) { desktop.failStart = error; }
void Bench::Install(std::string_view program) { desktop.installed.emplace_back(program); }
void Bench::EndPrograms() { desktop.ended = desktop.processes; }

Window Bench::Foreign(std::string_view caption, std::function<int(Message)> receive) {
  const std::string name(caption);
  const auto handle = std::make_shared<Window>(0);
  auto window = std::make_unique<Registration>(
      Answers{.message = [receive](Message message) { return receive ? receive(message) : 0; },
              .raise = [name] { desktop.started += "raise " + name + "\n"; },
              .closeBox = [name, handle] { desktop.started += "close " + name + "\n", desktop.others.erase(*handle); }});
  window->SetCaption(caption);
  *handle = window->Handle();
  desktop.others[*handle] = std::move(window);
  return *handle;
}

}  // namespace platform
