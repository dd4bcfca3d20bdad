// On which page of the detail list the lines of a placed member stand: one index file for each placement file
#pragma once
#include <span>
#include <string>
#include <vector>

#include "common/files/record_files.h"
#include "common/records/member_files.h"

struct DetailPosition {
  int nextLine, mapFile;
};                                  // where the take-off's next detail line stands
int DetailPage(DetailPosition at);  // counted through all page maps

class idx_xx {  // entry i belongs to record first + i
 public:
  void SetRange(int first, int last, int limit);  // the smaller one of the two ends counts
  void Clear();
  void Read(Owner owner, Folder folder, const KeyPlan& plan);  // an error is told when there is an owner
  void Write(Owner owner, Folder folder, const KeyPlan& plan);
  void AppendEntries(int first, int end, DetailPosition at,
                     std::span<const int> places);  // of `places`, 1-based: places in the block from 0

  std::vector<MemberIndexEntry> entries;  // as many as the file holds
  int nextSequence = 0;

 protected:
  explicit idx_xx(const PlacementFile& members);

 private:
  bool CheckRange(const KeyPlan& plan) const;  // the range touches no directory record and lies in the file
  void Transfer(Owner owner, Folder folder, const KeyPlan& plan, bool write);
  const char* TryTransfer(const std::string& fullName, bool write);  // answers what has failed; nullptr: nothing
  const PlacementFile& members_;
  int first_ = 0, lastRequested_ = 0, lastEffective_ = 0, count_ = 0;
};

// clang-format off
struct idx_uc : idx_xx { idx_uc() : idx_xx(kColumnFile) {} };
struct idx_uf : idx_xx { idx_uf() : idx_xx(kIsolatedFootingFile) {} };
struct idx_ug : idx_xx { idx_ug() : idx_xx(kBeamFile) {} };
struct idx_uj : idx_xx { idx_uj() : idx_xx(kContinuousFootingFile) {} };
struct idx_us : idx_xx { idx_us() : idx_xx(kSlabFile) {} };
struct idx_uw : idx_xx { idx_uw() : idx_xx(kWallFile) {} };
// clang-format on
