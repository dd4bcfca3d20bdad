// A file of results: the records of this step follow those of the steps before
#pragma once
#include <algorithm>
#include <span>
#include <vector>

#include "common/files/record_files.h"

namespace engine {

template <class R>
class ResultFile {
 public:
  ResultFile(const char* name, int limit) : name_(name), limit_(limit) {}
  bool Open(Owner owner, Folder folder, int next, bool chosen = true) {
    next_ = first_ = std::max(next, 1);
    if (!chosen) return true;
    file_ = OpenDataFile(owner, PathOf(folder, name_));
    return static_cast<bool>(file_);
  }
  bool Full() const { return next_ > limit_; }
  int Add(const R& record) {
    records_.push_back(record);
    return next_++;
  }
  int Next() const { return next_; }
  bool Store(Owner owner) {
    if (!records_.empty() && !file_.Write((first_ - 1LL) * static_cast<long long>(sizeof(R)), std::as_bytes(std::span(records_)))) {
      ShowFileError(owner, name_, FileFault::Write);
      return false;
    }
    return true;
  }
  void Close() { file_ = {}; }

 private:
  const char* name_;
  int limit_, first_ = 1, next_ = 1;
  platform::File file_;
  std::vector<R> records_;
};

}  // namespace engine
