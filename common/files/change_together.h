// Records in several files of a folder change together: all of them or none, however the program ends
#pragma once
#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "common/files/record_files.h"

class ChangeTogether {
 public:
  using Held = std::function<platform::File*(std::string_view name)>;  // files that the caller has open; nullptr: it has not
  ChangeTogether(std::string_view folder, Held held);

  void Set(const std::string& name, long long at, std::span<const std::byte> bytes);  // only what differs is written
  bool Store();  // false: nothing changed, or what is missing is written by the next program that asks
  const std::string& Missing() const { return missing_; }  // the file that could not be opened, or that another one has replaced

 private:
  platform::File* Opened(const std::string& name);
  std::string folder_, missing_;
  Held held_;
  std::map<std::string, platform::File> opened_;
  std::vector<std::byte> journal_;
};

// What a killed program left; true: nothing is open. A journal that is cut, or is none of this project, is told and put aside.
bool FinishChanges(std::string_view folder, const ChangeTogether::Held& held = {}, Owner owner = {});
