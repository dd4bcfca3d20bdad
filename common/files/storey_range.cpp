#include "common/files/storey_range.h"

StoreyRange RangeOf(const StoreyBlockHeader& header, int directoryRecords, long long fileRecords) {
  const int first = header.first, last = header.last;
  if (first <= directoryRecords || first > last || last > fileRecords) return {};
  return {first, last, std::clamp<int>(header.lastInUse, first - 1, last)};
}

StoreyRange ReadStoreyRange(platform::File& file, int storey, int directoryRecords, int recordSize) {
  StoreyBlockHeader header{};
  if (storey < 0 || storey >= directoryRecords) return {};
  file.Read(static_cast<long long>(storey) * recordSize, BytesOf(header));
  return RangeOf(header, directoryRecords, file.Size() / recordSize);
}
