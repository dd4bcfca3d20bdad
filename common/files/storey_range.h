// The members of one storey (or foundation layer) in a placement file
#pragma once
#include <algorithm>
#include <span>
#include <vector>

#include "common/records/storey_blocks.h"
#include "platform/file.h"

struct StoreyRange {  // 1-based record numbers; size 0: the storey has no block
  int first = 0, last = -1, lastInUse = -1;
  int Size() const { return last - first + 1; }
  int InUse() const { return lastInUse - first + 1; }
};
StoreyRange RangeOf(const StoreyBlockHeader& header, int directoryRecords, long long fileRecords);    // size 0 for an impossible header
StoreyRange ReadStoreyRange(platform::File& file, int storey, int directoryRecords, int recordSize);  // storey 0: foundation

template <class R>
std::vector<R> ReadStorey(platform::File& file, const StoreyRange& range) {  // the records in use
  std::vector<R> records(static_cast<std::size_t>(std::max(range.InUse(), 0)));
  const std::size_t read = file.Read((range.first - 1LL) * static_cast<long long>(sizeof(R)), std::as_writable_bytes(std::span(records)));
  records.resize(read / sizeof(R));
  return records;
}
