#include "common/index/member_index.h"

#include <algorithm>

#include "common/core/number.h"
#include "common/records/results.h"

int DetailPage(DetailPosition at) {
  constexpr int kLines = DetailPageMap::kPageLines;
  return (at.nextLine - 1 + kLines - 1) / kLines + (at.mapFile - 1) * DetailPageMap::kPages;
}

idx_xx::idx_xx(const PlacementFile& members) : entries(static_cast<std::size_t>(members.capacity)), members_(members) {}

void idx_xx::SetRange(int first, int last, int limit) {
  first_ = first;
  lastRequested_ = last;
  lastEffective_ = std::min(last, limit);
  count_ = lastEffective_ - first_ + 1;
}

bool idx_xx::CheckRange(const KeyPlan& plan) const {
  return members_.Blocks(plan) < first_ && first_ <= lastRequested_ && lastRequested_ <= members_.capacity && count_ >= 1;
}

void idx_xx::Clear() { std::fill(entries.begin(), entries.end(), MemberIndexEntry{}); }

void idx_xx::Read(Owner owner, Folder folder, const KeyPlan& plan) {
  Clear();
  Transfer(owner, folder, plan, false);
  nextSequence = 0;
}

void idx_xx::Write(Owner owner, Folder folder, const KeyPlan& plan) { Transfer(owner, folder, plan, true); }

void idx_xx::Transfer(Owner owner, Folder folder, const KeyPlan& plan, bool write) {
  if (!CheckRange(plan)) return;
  const char* const failed = TryTransfer(PathOf(folder, members_.memberIndex), write);
  if (failed && owner)
    platform::Box(owner, Format("\n ファイル ＝ %s\n %s エラー\n", members_.memberIndex, failed), "ERROR ABORT", platform::Icon::None);
}

const char* idx_xx::TryTransfer(const std::string& fullName, bool write) {
  constexpr long long kEntrySize = sizeof(MemberIndexEntry);
  if (!platform::Exists(fullName)) {
    const std::vector<std::byte> zeros(entries.size() * kEntrySize);
    if (!platform::Replace(fullName, zeros) && !platform::Exists(fullName)) return "CREATE - WRITE";  // nor did another program
  }
  platform::File file = OpenPatiently(fullName);
  if (!file) return "OPEN";
  const long long at = (first_ - 1) * kEntrySize;
  const auto block = std::as_writable_bytes(std::span(entries).first(static_cast<std::size_t>(count_)));
  if (write) return file.Write(at, block) ? nullptr : "WRITE";
  const std::size_t there = static_cast<std::size_t>(std::clamp<long long>(file.Size() - at, 0, static_cast<long long>(block.size())));
  return file.Read(at, block.first(there)) == there ? nullptr : "READ";
}

void idx_xx::AppendEntries(int first, int end, DetailPosition at, std::span<const int> places) {
  const int page = DetailPage(at);
  for (int i = std::max(first, 1); i < end && i <= static_cast<int>(places.size()); ++i) {
    const int place = places[static_cast<std::size_t>(i) - 1];
    if (place < 0 || place >= members_.capacity) continue;
    MemberIndexEntry& entry = entries[static_cast<std::size_t>(place)];
    entry = {};
    entry.page = page;
    entry.sequence = ++nextSequence;
  }
}
