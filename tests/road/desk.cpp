#include "tests/road/desk.h"

#include <signal.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/un.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

#include "platform/charset.h"

namespace {

constexpr int kPatience = 60000, kGlance = 20;  // ms

void Await(const auto& condition, const auto& meanwhile, const auto& complaint) {
  for (int waited = 0; !condition(); waited += kGlance) {
    if (waited >= kPatience) throw std::runtime_error(complaint());
    meanwhile();
    usleep(1000 * kGlance);
  }
}

bool Write(int socket, const std::string& text) {
  return send(socket, text.c_str(), text.size() + 1, MSG_NOSIGNAL) == static_cast<ssize_t>(text.size() + 1);
}

std::string Read(int socket) {
  std::string text;
  for (char character; recv(socket, &character, 1, 0) == 1 && character != '\0';) text += character;
  return text;
}

bool IsClosed(int socket) {
  char character;
  return recv(socket, &character, 1, MSG_PEEK | MSG_DONTWAIT) == 0;
}

bool HasEnded(int process) {  // some time after it has closed its windows; until then the launcher starts no other
  std::string status;
  std::getline(std::ifstream("/proc/" + std::to_string(process) + "/stat"), status);
  return status.empty() || status.find(") Z ") != status.npos;
}

}  // namespace

Desk::Desk() {
  sockaddr_un place = {.sun_family = AF_UNIX, .sun_path = {}};
  const std::string name = std::string(getenv("XDG_RUNTIME_DIR")) + "/desk";
  name.copy(place.sun_path, sizeof place.sun_path - 1);
  door_ = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
  if (bind(door_, reinterpret_cast<const sockaddr*>(&place), sizeof place) != 0 || listen(door_, 16) != 0)
    throw std::runtime_error("no socket: " + name);
  setenv("DESK", name.c_str(), 1);
  setenv("QT_QPA_PLATFORM", "offscreen:configfile=" SCREEN_FILE, 1);
  setenv("QT_QPA_GENERIC_PLUGINS", "hands", 1);
  setenv("QT_PLUGIN_PATH", PLUGINS, 1);
}

Desk::~Desk() {
  while (!programs_.empty() && Find(programs_.front().name)) {
    const Program last = programs_.back();
    kill(last.process, SIGKILL);
    Await([&] { return HasEnded(last.process); }, [] {}, [] { return "it cannot be ended"; });
  }
  close(door_);
}

void Desk::Start(std::string_view program) {
  std::string file = PROGRAMS "/" + std::string(program);
  char* arguments[] = {file.data(), nullptr};
  pid_t process = 0;
  if (posix_spawn(&process, file.c_str(), nullptr, nullptr, arguments, environ) != 0)
    throw std::runtime_error("cannot be started: " + file);
}

const Desk::Program* Desk::Find(std::string_view program) {
  for (int socket; (socket = accept4(door_, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
    const timeval patience = {kPatience / 1000, 0};
    setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    const std::string name = Read(socket);
    programs_.push_back({name, std::stoi(Read(socket)), socket});
  }
  std::erase_if(programs_, [](const Program& ended) { return HasEnded(ended.process) && close(ended.socket) == 0; });
  const auto found = std::ranges::find(programs_, program, &Program::name);
  return found == programs_.end() ? nullptr : &*found;
}

std::string Desk::Ask(const std::string& program, const std::string& command) {
  const Program* const found = Find(program);
  if (!found || !Write(found->socket, command)) return "";
  const std::string answer = Read(found->socket);
  if (answer.empty() && !IsClosed(found->socket)) throw std::runtime_error(program + " does not react to " + command);
  return answer;
}

void Desk::Press(std::string_view program, std::string_view keys) { Ask(std::string(program), "keys " + platform::ToUtf8(keys)); }

std::string Desk::Seen(std::string_view program) { return platform::FromUtf8(Ask(std::string(program), "look")); }

void Desk::AwaitText(std::string_view program, std::string_view text, std::string_view keys) {
  std::string seen;
  Await([&] { return (seen = Seen(program)).find(text) != seen.npos; }, [&] { Press(program, keys); },
        [&] {
          const std::string instead = Find(program) ? "but:\n" + seen : "it does not run";
          return platform::ToUtf8(std::string(program) + " does not show " + std::string(text) + ", " + instead);
        });
}

void Desk::AwaitEnd(std::string_view program, std::string_view keys) {
  Await([&] { return !Find(program); }, [&] { Press(program, keys); },
        [&] { return std::string(program) + " does not end; it shows:\n" + platform::ToUtf8(Seen(program)); });
}

void Desk::SavePicture(std::string_view program, const std::string& file) { Ask(std::string(program), "picture " + file); }
