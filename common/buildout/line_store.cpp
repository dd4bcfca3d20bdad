#include "common/buildout/line_store.h"

#include <algorithm>

namespace takeoff {
namespace {

using Numbers = std::array<int, 2 * kBlockLines>;

// The lines whose numbers lie in a range; those with numbers in turn are written at once
bool Write(std::span<const BuildoutLineRecord> lines, const Numbers& numbers, int first, int last, BuildoutFiles& files) {
  const auto within = [&](std::size_t slot) { return numbers[slot] >= first && numbers[slot] <= last; };
  for (std::size_t slot = 0, end = 0; slot < lines.size(); slot = end) {
    end = slot + 1;
    if (!within(slot)) continue;
    while (end < lines.size() && within(end) && numbers[end] == numbers[end - 1] + 1) ++end;
    if (!files.WriteLines(numbers[slot], lines.subspan(slot, end - slot))) return false;
  }
  return true;
}

}  // namespace

LineFault CheckIndex(const BuildoutIndexRecord& index, std::size_t slots, BuildoutFiles& files) {
  const int stored = files.LineCount();
  for (std::size_t slot = 0; slot < slots; ++slot) {
    if (NumberAt(index, slot) < 0 || NumberAt(index, slot) > stored) return {LineFault::kBadIndex, slot >= kBlockLines};
  }
  return {};
}

void DropBadNumbers(BuildoutIndexRecord& index, int lines) {
  for (std::size_t slot = 0; slot < std::size(index.inUse); ++slot) {
    if (NumberAt(index, slot) < 0 || NumberAt(index, slot) > lines) NumberAt(index, slot) = 0;
  }
}

LineFault CheckLines(const BuildoutIndexRecord& index, const MemberLines& read) {
  for (std::size_t slot = 0; slot < read.size(); ++slot) {
    if (index.inUse[slot] == kInUse && read[slot].kind == kBlankLine) return {LineFault::kBadIndex, slot >= kBlockLines};
  }
  return {};
}

LineFault StoreLines(std::span<const BuildoutLineRecord> lines, BuildoutIndexRecord& index, BuildoutFiles& files) {
  if (const LineFault fault = CheckIndex(index, lines.size(), files)) return fault;
  const int stored = files.LineCount();
  int last = stored;
  Numbers numbers{};
  for (std::size_t block = 0; block < lines.size(); block += kBlockLines) {
    std::size_t next = block;
    for (std::size_t slot = block; slot < block + kBlockLines; ++slot) {
      if (NumberAt(index, slot) != 0) numbers[next++] = NumberAt(index, slot);
    }
    for (; next < block + kBlockLines; ++next) {
      if (lines[next].kind != kBlankLine) numbers[next] = ++last;
    }
    if (last > BuildoutFiles::kMostLines) return {LineFault::kNoRoom, block != 0};
  }

  // The file grows first: a full disk stops that, before any old line is overwritten
  if (!Write(lines, numbers, stored + 1, last, files) || !Write(lines, numbers, 1, stored, files)) return {LineFault::kFile};
  for (std::size_t slot = 0; slot < lines.size(); ++slot) {
    NumberAt(index, slot) = numbers[slot];
    index.inUse[slot] = lines[slot].kind != kBlankLine ? kInUse : kFree;
  }
  return {};
}

std::optional<MemberLines> ReadLines(const BuildoutIndexRecord& index, BuildoutFiles& files) {
  MemberLines lines{};
  const int stored = files.LineCount();
  for (std::size_t slot = 0; slot < lines.size(); ++slot) {
    const int number = NumberAt(index, slot);
    if (index.inUse[slot] != kInUse || number < 1 || number > stored) continue;
    const std::optional<BuildoutLineRecord> line = files.ReadLine(number);
    if (!line) return {};
    lines[slot] = *line;
  }
  return lines;
}

bool HasComputedLines(const BuildoutIndexRecord& index) {
  return std::ranges::count(std::span(index.inUse).first(kBlockLines), kInUse) > 0;
}
bool HasHandLines(const BuildoutIndexRecord& index) { return std::ranges::count(std::span(index.inUse).last(kBlockLines), kInUse) > 0; }

}  // namespace takeoff
