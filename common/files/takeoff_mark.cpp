#include "common/files/takeoff_mark.h"

#include <algorithm>

#include "common/core/number.h"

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
