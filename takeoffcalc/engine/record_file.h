// A file of items that stand on no plan. A record that cannot be read does not exist; that is told once
#pragma once
#include <optional>
#include <utility>

#include "common/files/record_files.h"
#include "takeoffcalc/engine/progress.h"

namespace engine {

template <class R>
class RecordFile {
 public:
  explicit RecordFile(const char* name) : name_(name) {}
  bool Open(const TakeoffEngineState& e) {
    owner_ = BoxOwner(e);
    file_ = OpenDataFile(owner_, PathOf(e.folder, name_));
    return static_cast<bool>(file_);
  }
  std::optional<R> Read(int number) {
    R record;
    if (number >= 1 &&
        file_.Read((number - 1LL) * static_cast<long long>(sizeof(R)), std::as_writable_bytes(std::span(&record, 1))) == sizeof(R))
      return record;
    if (!std::exchange(told_, true)) ShowFileError(owner_, name_, FileFault::Read);
    return {};
  }

 private:
  const char* name_;
  Owner owner_ = 0;
  platform::File file_;
  bool told_ = false;
};

}  // namespace engine
