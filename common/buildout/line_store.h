// The lines of one member in the file of all lines, found through its index record
#pragma once
#include <optional>
#include <span>

#include "common/buildout/buildout_line.h"
#include "common/files/buildout_files.h"

namespace takeoff {

using MemberLines = std::array<BuildoutLineRecord, 2 * kBlockLines>;  // those worked out, then those by hand

constexpr char kInUse = '1', kFree = '0';  // the marks of an index

auto& NumberAt(auto& index, std::size_t slot) {
  return slot < kBlockLines ? index.computedLine[slot] : index.enteredLine[slot - kBlockLines];
}

struct LineFault {
  enum Kind { kNone, kBadIndex, kNoRoom, kFile } kind = kNone;  // the files have told their own
  bool byHand = false;                                          // the block in which it was met
  explicit operator bool() const { return kind != kNone; }
};

// One block of lines, or both. The k-th line of a block goes to the k-th number that the member already owns there; further
// ones are added at the end of the file, and numbers that are not needed stay with the member, blank. After a fault the member
// has the lines that it had.
LineFault StoreLines(std::span<const BuildoutLineRecord> lines, BuildoutIndexRecord& index, BuildoutFiles& files);
LineFault CheckIndex(const BuildoutIndexRecord& index, std::size_t slots, BuildoutFiles& files);  // all its numbers are in the file
void DropBadNumbers(BuildoutIndexRecord& index, int lines);                                       // those outside a file of so many

// Those in use; one whose number lies outside the file is blank. None: the files have told.
std::optional<MemberLines> ReadLines(const BuildoutIndexRecord& index, BuildoutFiles& files);
LineFault CheckLines(const BuildoutIndexRecord& index, const MemberLines& read);  // none in use is blank, that is: lost

bool HasComputedLines(const BuildoutIndexRecord& index);
bool HasHandLines(const BuildoutIndexRecord& index);

}  // namespace takeoff
