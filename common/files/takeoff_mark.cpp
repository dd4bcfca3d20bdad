#include "common/files/takeoff_mark.h"

#include <algorithm>
#include <vector>

#include "common/core/number.h"
#include "common/files/damage.h"
#include "common/files/storey_range.h"
#include "common/records/member_files.h"
#include "common/records/takeoff_mark.h"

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
  constexpr int kKinds = 10;
  bool pending = options.word[TakeoffOptions::Overflow] != 0;
  for (int word = TakeoffOptions::KindPending; word < TakeoffOptions::KindPending + kKinds; ++word)
    pending |= word != kTallyPending && options.word[word] != 0;
  return pending;
}

constexpr unsigned long long kPrime = 0x100000001B3;

unsigned long long With(std::span<const std::byte> bytes, unsigned long long sum) {
  for (const std::byte byte : bytes) sum = (sum ^ static_cast<unsigned char>(byte)) * kPrime;
  return sum;
}

template <class R>
unsigned long long Sum(Folder folder, const char* name, bool (*counts)(const R&), unsigned long long sum) {
  platform::File file = OpenPatiently(PathOf(folder, name));
  std::vector<R> records(static_cast<std::size_t>(file.Size()) / sizeof(R));
  file.Read(0, std::as_writable_bytes(std::span(records)));
  for (std::size_t i = 0; i < records.size(); ++i) {
    if (!counts(records[i])) continue;
    sum = With(BytesOf(records[i]), (sum ^ i) * kPrime);
  }
  return sum;
}

std::uint32_t SumOfPlan(Folder folder, const KeyPlan& plan) {  // 0: a program has it open
  unsigned long long sum = 0;
  using Words = std::span<const I32>;
  for (const Words words : {Words(plan.height), Words(plan.foundationDepth), Words(plan.concrete), Words(plan.columnConcrete),
                            Words(plan.x.line), Words(plan.y.line)})
    sum = With(std::as_bytes(words), sum);
  bool read = true;
  const auto add = [&](platform::File& file, int first, int count, int recordSize) {
    std::vector<std::byte> records(static_cast<std::size_t>(std::max(count, 0)) * static_cast<std::size_t>(recordSize));
    read = read && file && file.Read((first - 1LL) * recordSize, records) == records.size();
    sum = With(records, sum);
  };
  for (const PlacementFile& kind : kPlacementFiles) {
    platform::File file = platform::File::ReadOnly(PathOf(folder, kind.name));
    const int blocks = kind.Blocks(plan);
    for (int block = 0; block < blocks; ++block) {
      const StoreyRange range = ReadStoreyRange(file, block, blocks, kind.recordSize);
      add(file, range.first, range.InUse(), kind.recordSize);
    }
  }
  for (const SectionFile& kind : kSectionFiles) {
    platform::File file = platform::File::ReadOnly(PathOf(folder, kind.name));
    const int storeys = kind.perStorey ? Storeys(plan) + 1 : 1;
    const int registered = std::min(plan.nextSection[&kind - kSectionFiles] - 1, kind.capacity);
    for (int storey = 0; storey < storeys; ++storey)
      add(file, SectionRecord(storey, SectionBlockSize(storeys), 1), registered, kind.recordSize);
  }
  return read ? static_cast<std::uint32_t>(sum >> 32) | 1 : 0;
}

TakeoffMarkRecord ReadMark(const std::string& name) {
  TakeoffMarkRecord mark{};
  OpenPatiently(name).Read(0, BytesOf(mark));
  return mark;
}

bool IsUsed(const BuildoutLineRecord& line) { return !IsZero(line); }
bool HasLines(const BuildoutIndexRecord& member) { return std::ranges::find(member.inUse, '1') != std::end(member.inUse); }

}  // namespace

bool MarkTakeoff(Owner owner, Folder folder) {
  EstimationSpec spec{};
  KeyPlan plan{};
  StoreyBlockLimits limits;
  if (!ReadSpecFile(owner, folder, spec) || !ReadKeyPlan(owner, folder, plan, limits)) return false;
  TakeoffMarkRecord mark = {DiametersOf(spec), {}, {}};
  mark.storeys = Storeys(plan) + 1;
  mark.plan = SumOfPlan(folder, plan);
  const std::string name = PathOf(folder, kFile);
  platform::File before = OpenPatiently(name);  // a report may be looking at it
  if (before ? before.Replace(BytesOf(mark)) : platform::Replace(name, BytesOf(mark))) return true;
  ShowFileError(owner, name, FileFault::Write);
  return false;
}

long long TakeoffMark(Folder folder) { return platform::Written(PathOf(folder, kFile)); }

std::string FaultOfResults(Folder folder, const TakeoffOptions& options, const KeyPlan& plan, const EstimationSpec* spec) {
  const std::string name = PathOf(folder, kFile);
  if (!platform::Exists(name)) return {};
  if (IsUnfinished(options)) return "拾い出しが終わっていません。\n\n拾い出しを最後まで実行して下さい。";
  const TakeoffMarkRecord mark = ReadMark(name);
  if (mark.storeys != 0 && mark.storeys != Storeys(plan) + 1) return "キープランの階数が変更されています。\n\n拾い出しをやり直して下さい。";
  if (!spec || std::ranges::equal(BytesOf(mark.counted), BytesOf(DiametersOf(*spec)))) return {};
  return "積算仕様の鉄筋径が変更されています。\n\n拾い出しをやり直して下さい。";
}

std::string FaultOfTally(Folder folder, const TakeoffOptions& options) {
  if (options.word[kTallyPending] == 0 || !platform::Exists(PathOf(folder, kFile))) return {};
  return "集計が終わっていません。\n\n[F4]集計処理 を実行して下さい。";
}

bool PlanHasChanged(Folder folder, const KeyPlan& plan) {
  const std::uint32_t then = ReadMark(PathOf(folder, kFile)).plan;
  if (then == 0) return false;
  if (const std::uint32_t now = SumOfPlan(folder, plan)) return now != then;
  const long long takenOff = TakeoffMark(folder);  // the plan editor keeps the members open
  return std::ranges::any_of(kPlacementFiles, [&](const auto& kind) { return platform::Written(PathOf(folder, kind.name)) > takenOff; });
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
