// On which page of the detail list the lines of a placed member stand: one index file for each placement file
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "common/files/record_files.h"

namespace Error {
struct FileAccess {
  std::string file, operation;
};  // "SEEK", "READ", "WRITE", "CREATE - OPEN", "CREATE - WRITE", "OPEN"
struct Unbelievable {
  int value;
  std::string text;
};
}  // namespace Error

struct DetailPosition {
  int nextLine, mapFile;
};  // where the take-off's next detail line stands

class idx_xx {  // entry i belongs to record first + i
 public:
  void SetRange(int first, int last, int limit);
  bool CheckRange(const KeyPlan& plan) const;  // the range touches no directory record and lies in the file
  void Clear();
  void Read(Owner owner, Folder folder, const KeyPlan& plan);  // errors are shown, nothing is thrown
  void Write(Owner owner, Folder folder, const KeyPlan& plan);
  void AppendEntries(int first, int end, DetailPosition at, std::span<const int> places);  // 0-based places in the block
  void Reorder(std::span<const int> newPositions);                                         // 1-based; 0: dropped

  std::vector<MemberIndexEntry> entries;  // as many as the file holds
  int nextSequence = 0;

 protected:
  idx_xx(const char* fileName, int capacity, bool perLayer);

 private:
  platform::File OpenIndexFile(const std::string& fullName);
  platform::File CreateIndexFile(const std::string& fullName);
  std::string fileName_;
  int capacity_;
  bool perLayer_;
  int first_ = 0, lastRequested_ = 0, lastEffective_ = 0, count_ = 0;
};

struct idx_uc : idx_xx {
  idx_uc();
};  // columns
struct idx_uf : idx_xx {
  idx_uf();
};  // isolated footings
struct idx_ug : idx_xx {
  idx_ug();
};  // beams
struct idx_uj : idx_xx {
  idx_uj();
};  // continuous footings
struct idx_us : idx_xx {
  idx_us();
};  // slabs
struct idx_uw : idx_xx {
  idx_uw();
};  // walls
