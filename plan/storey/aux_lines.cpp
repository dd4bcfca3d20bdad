#include "plan/storey/aux_lines.h"

namespace plan {
namespace {

struct LineFile {
  const char *name, *title;
  AuxLineTable PlanState::*table;
};
constexpr LineFile kFiles[] = {{"hjlin.dat", "（一般）", &PlanState::generalLines}, {"hklin.dat", "（壁用）", &PlanState::wallLines}};

}  // namespace

bool ReadAuxLines(Owner owner, PlanState& state) {
  for (const auto& [name, title, table] : kFiles) {
    state.*table = {};
    const std::string path = PathOf(state.folder, name);
    if (!platform::Exists(path)) continue;
    platform::File file = OpenPatiently(path);
    AuxLineTable lines{};
    if (!file || file.Read(0, std::as_writable_bytes(std::span(&lines, 1))) != sizeof lines) {
      platform::Box(owner, std::string("補助線ファイル") + title + " ＲＥＡＤ ＥＲＲＯＲ！", "Error !");
      return false;
    }
    state.*table = lines;
  }
  return true;
}

bool WriteAuxLines(Owner owner, const PlanState& state) {
  for (const auto& [name, title, table] : kFiles) {
    const std::string path = PathOf(state.folder, name);
    if (platform::Replace(path, std::as_bytes(std::span(&(state.*table), 1)))) continue;
    ShowFileError(owner, path, FileFault::Write);
    return false;
  }
  return true;
}

}  // namespace plan
