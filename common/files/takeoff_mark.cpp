#include "common/files/takeoff_mark.h"

#include <algorithm>
#include <vector>

#include "common/core/number.h"
#include "common/files/damage.h"
#include "common/records/member_files.h"

namespace {

constexpr const char* kFile = "d-dia.dat";

CountedDiametersRecord DiametersOf(const EstimationSpec& spec) {
  CountedDiametersRecord counted{};
  for (int group = 0; group < EstimationSpec::kGroups; ++group) {
    for (int column = 0; column < EstimationSpec::kTallyColumns; ++column)
      counted.diameter[group][column] = Number(spec.tallyColumn[group][column].view());
    counted.highStrengthBars[group] = spec.highStrengthCount[group];
  }
  return counted;
}

bool IsUnfinished(const TakeoffOptions& options) {  // each kind of member clears its word when it is done
  constexpr std::size_t kKinds = 10;
  return options.word[TakeoffOptions::Overflow] != 0 ||
         std::ranges::any_of(std::span(options.word).subspan(TakeoffOptions::KindPending, kKinds), [](int word) { return word != 0; });
}

template <class R>
unsigned long long Sum(Folder folder, const char* name, bool (*counts)(const R&), unsigned long long sum) {
  constexpr unsigned long long kPrime = 0x100000001B3;
  platform::File file = OpenPatiently(PathOf(folder, name));
  std::vector<R> records(static_cast<std::size_t>(file.Size()) / sizeof(R));
  file.Read(0, std::as_writable_bytes(std::span(records)));
  for (std::size_t i = 0; i < records.size(); ++i) {
    if (!counts(records[i])) continue;
    sum = (sum ^ i) * kPrime;
    for (const std::byte byte : BytesOf(records[i])) sum = (sum ^ static_cast<unsigned char>(byte)) * kPrime;
  }
  return sum;
}

bool IsUsed(const BuildoutLineRecord& line) { return !IsZero(line); }
bool HasLines(const BuildoutIndexRecord& member) { return std::ranges::find(member.inUse, '1') != std::end(member.inUse); }

}  // namespace

bool MarkTakeoff(Owner owner, Folder folder) {
  EstimationSpec spec{};
  if (!ReadSpecFile(owner, folder, spec)) return false;
  const CountedDiametersRecord counted = DiametersOf(spec);
  const std::string name = PathOf(folder, kFile);
  platform::File before = OpenPatiently(name);  // a report may be looking at it
  if (before ? before.Replace(BytesOf(counted)) : platform::Replace(name, BytesOf(counted))) return true;
  ShowFileError(owner, name, FileFault::Write);
  return false;
}

long long TakeoffMark(Folder folder) { return OpenPatiently(PathOf(folder, kFile)).Written(); }

std::string FaultOfResults(Folder folder, const TakeoffOptions& options, const EstimationSpec* spec) {
  const std::string name = PathOf(folder, kFile);
  if (!platform::Exists(name)) return {};
  if (IsUnfinished(options)) return "拾い出しが終わっていません。\n\n拾い出しを最後まで実行して下さい。";
  CountedDiametersRecord counted{};
  OpenPatiently(name).Read(0, BytesOf(counted));
  if (!spec || std::ranges::equal(BytesOf(counted), BytesOf(DiametersOf(*spec)))) return {};
  return "積算仕様の鉄筋径が変更されています。\n\n拾い出しをやり直して下さい。";
}

Le<long long> BuildoutSources(Folder folder) {
  unsigned long long sum = Sum<BuildoutLineRecord>(folder, "F-TRN.DAT", IsUsed, 0);
  for (const PlacementFile& kind : kPlacementFiles)
    if (kind.buildoutIndex) sum = Sum<BuildoutIndexRecord>(folder, kind.buildoutIndex, HasLines, sum);
  Le<long long> sources;
  sources = static_cast<long long>(sum);
  return sources;
}

std::string FaultOfBuildoutLines(Folder folder) {
  const std::string name = PathOf(folder, kBuildoutSources);
  if (!platform::Exists(name)) return {};
  Le<long long> tallied{};
  platform::File::ReadOnly(name).Read(0, BytesOf(tallied));
  if (+tallied == +BuildoutSources(folder)) return {};
  return "ふかしが、拾い出しの後で変更されています。\n\n拾い出しをやり直して下さい。";
}
