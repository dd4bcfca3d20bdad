#include "common/files/buildout_files.h"

#include <algorithm>
#include <utility>

BuildoutFiles::BuildoutFiles(Owner owner, std::string indexFile, std::string lineFile)
    : owner_(owner), index_{std::move(indexFile), {}}, lines_{std::move(lineFile), {}} {}

platform::File& BuildoutFiles::Opened(Shared& shared) {
  if (!std::exchange(shared.tried, true)) shared.file = OpenDataFile(owner_, shared.name);
  return shared.file;
}

bool BuildoutFiles::Transfer(Shared& shared, bool write, int number, std::span<std::byte> record) {
  platform::File& file = Opened(shared);
  if (!file || number < 1) return false;
  const long long at = (number - 1LL) * static_cast<long long>(record.size());
  const std::size_t there = static_cast<std::size_t>(std::clamp<long long>(file.Size() - at, 0, static_cast<long long>(record.size())));
  if (write ? file.Write(at, record) : file.Read(at, record.first(there)) == there) return true;
  ShowFileError(owner_, shared.name, write ? FileFault::Write : FileFault::Read);
  return false;
}

std::optional<BuildoutIndexRecord> BuildoutFiles::ReadIndex(int record) {
  BuildoutIndexRecord index{};
  return Transfer(index_, false, record, BytesOf(index)) ? std::optional(index) : std::nullopt;
}

std::vector<BuildoutIndexRecord> BuildoutFiles::ReadIndexes(int first, int count) {
  std::vector<BuildoutIndexRecord> indexes(static_cast<std::size_t>(std::max(count, 0)));
  platform::File& file = Opened(index_);
  if (!file || first < 1) return {};
  const std::span<std::byte> bytes = std::as_writable_bytes(std::span(indexes));
  if (file.Read((first - 1LL) * static_cast<long long>(sizeof(BuildoutIndexRecord)), bytes) == bytes.size()) return indexes;
  ShowFileError(owner_, index_.name, FileFault::Read);
  return {};
}

bool BuildoutFiles::WriteIndex(int record, const BuildoutIndexRecord& index) {
  BuildoutIndexRecord copy = index;
  return Transfer(index_, true, record, BytesOf(copy));
}

std::optional<BuildoutLineRecord> BuildoutFiles::ReadLine(int line) {
  BuildoutLineRecord text{};
  return line <= LineCount() && Transfer(lines_, false, line, BytesOf(text)) ? std::optional(text) : std::nullopt;
}

bool BuildoutFiles::WriteLine(int line, const BuildoutLineRecord& text) { return WriteLines(line, std::span(&text, 1)); }

bool BuildoutFiles::WriteLines(int first, std::span<const BuildoutLineRecord> texts) {
  if (first < 1 || first > LineCount() + 1 || first - 1 + static_cast<int>(texts.size()) > kMostLines) return false;
  platform::File& file = Opened(lines_);
  if (file && file.Write((first - 1LL) * static_cast<long long>(sizeof(BuildoutLineRecord)), std::as_bytes(texts))) return true;
  if (file) ShowFileError(owner_, lines_.name, FileFault::Write);
  return false;
}

bool BuildoutFiles::OpenLines() {
  if (!lines_.file) lines_.file = OpenPatiently(lines_.name);
  lines_.tried = true;
  return static_cast<bool>(lines_.file);
}

int BuildoutFiles::LineCount() {
  return static_cast<int>(std::min<long long>(Opened(lines_).Size() / static_cast<long long>(sizeof(BuildoutLineRecord)), kMostLines));
}

bool BuildoutFiles::BlankLine(int line) { return line <= LineCount() && WriteLine(line, {}); }

bool BuildoutFiles::FillUpTo(int line) {
  const int count = LineCount();
  return line <= count || WriteLines(count + 1, std::vector<BuildoutLineRecord>(static_cast<std::size_t>(line - count)));
}
