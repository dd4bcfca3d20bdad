#include "common/files/change_together.h"

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <optional>
#include <set>

#include "common/files/journal.h"

namespace {

// The changes in full, one after the other. It exists while some of them may be written and some not.
constexpr std::string_view kJournal = "change.jnl", kTurn = "koj.dat";

struct Change {   // followed by the new bytes and those before
  char name[32];  // of the file, zero-terminated
  Le<long long> at, size;
  std::string Name() const { return {name, strnlen(name, sizeof name)}; }
};

using Bytes = std::span<const std::byte>;
using Open = std::function<platform::File*(const std::string& name)>;
using Act = std::function<bool(platform::File& file, long long at, Bytes now, Bytes before)>;

bool IsOwnFile(std::string_view folder, const std::string& name) {  // not even by a link does it lie elsewhere
  return IsBareName(name) && !std::filesystem::is_symlink(platform::SystemPath(PathOf(folder, name)));
}

std::size_t WholeChanges(Bytes journal, std::string_view folder) {  // their bytes; 0 also when one is for a file elsewhere
  std::size_t end = 0;
  for (Change change; journal.size() - end >= sizeof change; end += sizeof change + 2 * static_cast<std::size_t>(change.size)) {
    std::memcpy(&change, journal.data() + end, sizeof change);
    if (change.at < 0 || !IsOwnFile(folder, change.Name())) return 0;
    if (static_cast<std::size_t>(change.size) > (journal.size() - end - sizeof change) / 2) break;
  }
  return end;
}

bool ForEach(Bytes journal, const Open& open, const Act& act) {
  while (!journal.empty()) {
    Change change;
    std::memcpy(&change, journal.data(), sizeof change);
    journal = journal.subspan(sizeof change);
    const std::size_t size = static_cast<std::size_t>(change.size);
    platform::File* file = open(change.Name());
    if (!file || !act(*file, change.at, journal.first(size), journal.subspan(size, size))) return false;
    journal = journal.subspan(2 * size);
  }
  return true;
}

bool Apply(Bytes journal, const Open& open) {  // and wait for the disk, for the journal goes next
  std::set<platform::File*> changed;
  const auto write = [&](platform::File& file, long long at, Bytes now, Bytes) { return changed.insert(&file), file.Write(at, now); };
  return ForEach(journal, open, write) && std::ranges::all_of(changed, &platform::File::Flush);
}

bool IsOurs(platform::File& file, long long at, Bytes now, Bytes before) {  // each byte is still as before, or written already
  std::vector<std::byte> there(now.size());
  const std::size_t read = file.Read(at, there);
  for (std::size_t i = 0; i < read; ++i)
    if (there[i] != now[i] && there[i] != before[i]) return false;
  return true;
}

platform::File* OpenOnce(const ChangeTogether::Held& held, std::map<std::string, platform::File>& opened, std::string_view folder,
                         const std::string& name) {
  if (platform::File* const file = held ? held(name) : nullptr) return file;
  platform::File& file = opened[name];
  if (!file) file = OpenPatiently(PathOf(folder, name));
  return file ? &file : nullptr;
}

}  // namespace

ChangeTogether::ChangeTogether(std::string_view folder, Held held) : folder_(folder), held_(std::move(held)) {
  FinishChanges(folder_, held_);  // a save of ours may have failed half way
}

platform::File* ChangeTogether::Opened(const std::string& name) { return OpenOnce(held_, opened_, folder_, name); }

void ChangeTogether::Set(const std::string& name, long long at, std::span<const std::byte> bytes) {
  constexpr std::size_t kBlock = 512;
  if (bytes.empty() || !missing_.empty()) return;
  platform::File* file = Opened(name);
  if (!file || !file->BearsItsName()) {
    missing_ = name;
    return;
  }
  std::vector<std::byte> before(bytes.size());
  const std::size_t there = file->Read(at, before);
  std::optional<std::size_t> from;  // of the blocks that differ
  for (std::size_t block = 0; block < bytes.size(); block += kBlock) {
    const std::size_t end = std::min(block + kBlock, bytes.size());
    const bool same = end <= there && std::equal(bytes.begin() + block, bytes.begin() + end, before.begin() + block);
    if (!same && !from) from = block;
    if (from && (same || end == bytes.size())) {
      const std::size_t size = (same ? block : end) - *from;
      Change change{};
      name.copy(change.name, sizeof change.name - 1);
      change.at = at + static_cast<long long>(*from);
      change.size = static_cast<long long>(size);
      for (const Bytes part : {Bytes(BytesOf(change)), bytes.subspan(*from, size), Bytes(before).subspan(*from, size)}) {
        journal_.insert(journal_.end(), part.begin(), part.end());
      }
      from.reset();
    }
  }
}

bool ChangeTogether::Store() {
  if (!missing_.empty()) return false;
  if (journal_.empty()) return true;
  const std::string name = PathOf(folder_, kJournal);
  const platform::File turn = OpenPatiently(PathOf(folder_, kTurn));  // one program after the other
  if (!turn) missing_ = kTurn;
  const platform::File journal = turn ? platform::File::Created(name, journal_) : platform::File();
  const bool applied = journal && Apply(journal_, [&](const std::string& file) { return Opened(file); });
  if (applied) platform::Remove(name);
  return applied;
}

bool FinishChanges(std::string_view folder, const ChangeTogether::Held& held, Owner owner) {
  const std::string name = PathOf(folder, kJournal);
  if (!platform::Exists(name)) return true;
  platform::File journal = OpenPatiently(name);
  if (!journal) return !platform::Exists(name);  // another program is at it, or has done it
  std::vector<std::byte> changes(static_cast<std::size_t>(journal.Size()));
  if (journal.Read(0, changes) != changes.size()) return false;
  const std::size_t whole = WholeChanges(changes, folder);
  const bool all = whole == changes.size();
  changes.resize(whole);
  std::map<std::string, platform::File> opened;
  const Open open = [&](const std::string& file) { return OpenOnce(held, opened, folder, file); };
  if (!ForEach(changes, open, [](auto&&...) { return true; })) return false;
  if (ForEach(changes, open, IsOurs) && !Apply(changes, open)) return false;  // what others changed since is theirs
  if (all) return platform::Remove(name), true;
  opened.clear();  // not held while the box is open
  PutAside(owner, folder, kJournal);
  return true;
}
