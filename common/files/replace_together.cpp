#include "common/files/replace_together.h"

#include <ranges>
#include <vector>

#include "common/files/journal.h"

namespace {

constexpr std::string_view kJournal = "replace.jnl";  // the names, one a line. It exists while some may be old and some new.

struct Names {  // of one file while it is replaced
  std::string now, work, old;
};

Names NamesOf(Folder folder, std::string_view name) {
  const std::string work = WorkName(name);
  return {PathOf(folder, name), PathOf(folder, work), PathOf(folder, work.substr(0, work.rfind('.')) + ".bak")};
}

std::vector<Names> Read(platform::File& journal, Folder folder) {  // none: it is cut, or names a file that lies elsewhere
  std::string text(static_cast<std::size_t>(journal.Size()), '\0');
  journal.Read(0, std::as_writable_bytes(std::span(text)));
  if (!text.ends_with('\n')) return {};
  std::vector<Names> files;
  for (std::size_t at = 0, end; (end = text.find('\n', at)) != std::string::npos; at = end + 1) {
    const std::string name = text.substr(at, end - at);
    if (!IsBareName(name)) return {};
    files.push_back(NamesOf(folder, name));
  }
  return files;
}

// Between any two of these steps it can be seen from the names alone how far the file is.
bool Forward(const Names& file) {
  if (!platform::Exists(file.work)) return true;
  if (platform::Exists(file.now) && !platform::Exists(file.old) && !platform::Rename(file.now, file.old)) return false;
  return platform::Rename(file.work, file.now);
}
bool Back(const Names& file) {
  if (!platform::Exists(file.old)) return true;
  if (!platform::Exists(file.work) && !platform::Rename(file.now, file.work)) return false;
  return platform::Rename(file.old, file.now);
}

Replacing Finish(platform::File& journal, Folder folder, Owner owner) {
  const std::vector<Names> files = Read(journal, folder);
  if (files.empty()) return PutAside(owner, folder, kJournal), Replacing::Done;
  const bool done = std::ranges::all_of(files, Forward);
  if (!done && !std::ranges::all_of(files | std::views::reverse, Back)) return Replacing::Open;
  if (done)
    for (const Names& file : files) platform::Remove(file.old);
  platform::Remove(PathOf(folder, kJournal));
  if (!done)
    for (const Names& file : files) platform::Remove(file.work);
  return done ? Replacing::Done : Replacing::Undone;
}

}  // namespace

std::string WorkName(std::string_view name) { return std::string(name.substr(0, name.rfind('.'))) + ".tmp"; }

Replacing ReplaceTogether(Folder folder, std::span<const std::string> names) {
  std::string lines;
  for (const std::string& name : names) {
    platform::Remove(NamesOf(folder, name).old);
    lines += name + '\n';
  }
  platform::File journal = platform::File::Created(PathOf(folder, kJournal), std::as_bytes(std::span(lines)));
  return journal ? Finish(journal, folder, {}) : Replacing::Undone;
}

Replacing FinishReplacing(Folder folder, Owner owner) {
  const std::string journalName = PathOf(folder, kJournal);
  if (!platform::Exists(journalName)) return Replacing::Done;
  platform::File journal = OpenPatiently(journalName);
  if (journal) return Finish(journal, folder, owner);
  return platform::Exists(journalName) ? Replacing::Open : Replacing::Done;  // another program is at it, or has done it
}

void RemoveWorkFiles(Folder folder, std::span<const std::string> names) {
  for (const std::string& name : names) platform::Remove(NamesOf(folder, name).work);
}
