#include "planprint/formulas.h"

#include "common/core/number.h"

namespace planprint {
namespace {

constexpr std::size_t kLongestLine = 1024, kLongestCode = 9, kLongestText = 59;
constexpr int kMostMembers = 1999, kTexts = 5;
constexpr std::string_view kLineEnd = "\r\n";

std::string_view TakeField(std::string_view& line) {  // without a comma there is none, and the line stays
  const std::size_t comma = line.find(',');
  if (comma == std::string_view::npos) return {};
  const std::string_view field = line.substr(0, comma);
  line.remove_prefix(comma + 1);
  return field;
}

}  // namespace

bool FormulaStore::Read(Owner owner, Folder folder, int storey) {
  const std::string name = PathOf(folder, "conc_a.csv");
  if (!platform::Exists(name)) return true;
  platform::File file = OpenDataFile(owner, name);
  if (!file) return false;
  std::string lines(static_cast<std::size_t>(file.Size()), '\0');
  const bool whole = file.Read(0, std::as_writable_bytes(std::span(lines))) == lines.size();
  file = {};
  if (whole) {
    Select(lines, storey);
  } else {
    ShowFileError(owner, name, FileFault::Read);
  }
  return whole;
}

void FormulaStore::Select(std::string_view lines, int storey) {
  for (std::size_t end; (end = lines.find(kLineEnd)) != std::string_view::npos; lines.remove_prefix(end + kLineEnd.size())) {
    if (end <= kLongestLine) Parse(lines.substr(0, end), storey);
  }
}

// Storey and its name, kind and its name, number, code, five texts. The file counts the foundation storey as 1.
void FormulaStore::Parse(std::string_view line, int storey) {
  if (Number(TakeField(line)) != storey + 1) return;
  TakeField(line);
  const int kind = Number(TakeField(line));
  TakeField(line);
  const int number = Number(TakeField(line));
  MemberFormulas member{std::string(CutText(TakeField(line), kLongestCode)), {}};
  if (kind < 1 || kind > static_cast<int>(kinds_.size()) || number < 1 || number > kMostMembers || line.empty()) return;
  for (int field = 1; field <= kTexts; ++field) {
    const std::string_view text = field < kTexts ? TakeField(line) : line;
    if (field == 1 || !text.empty()) member.texts.emplace_back(CutText(text, kLongestText));
  }
  kinds_[static_cast<std::size_t>(kind) - 1][number] = std::move(member);
}

}  // namespace planprint
