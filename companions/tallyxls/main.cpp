// 階別符号別チェックリスト
#include <memory>
#include <optional>
#include <vector>

#include "common/core/number.h"
#include "common/files/takeoff_mark.h"
#include "companions/tallyxls/check_list.h"

namespace {

constexpr const char* kTitle = "階別符号別チェックリスト";

std::optional<CheckList> ReadResults(const std::string& folder, const TakeoffOptions& options) {  // none: told
  CheckList list;
  const std::string name = PathOf(folder, "D-TRN.DAT");
  if (!platform::Exists(name)) return list;
  platform::File file = OpenDataFile({}, name);
  if (!file) return std::nullopt;
  std::vector<TakeoffDetailRecord> details(static_cast<std::size_t>(file.Size()) / sizeof(TakeoffDetailRecord));
  details.resize(file.Read(0, std::as_writable_bytes(std::span(details))) / sizeof(TakeoffDetailRecord));
  const auto map = std::make_unique<DetailPageMap>();
  for (int volume = 1; volume <= options.word[TakeoffOptions::PageMapFile] && !details.empty(); ++volume) {
    if (!ReadDetailPageMap({}, volume, folder, *map)) return std::nullopt;
    list.Read(*map, options.word[volume] - 1, details);
  }
  return list;
}

}  // namespace

int main() {
  DriveSettings drive{};
  TakeoffOptions options{};
  KeyPlan plan{};
  StoreyBlockLimits limits;
  if (!ReadDrvFile({}, drive)) return 1;
  const std::string folder(drive.projectFolder.view()), name = PathOf(folder, std::string(kTitle) + ".csv");
  if (!ReadTakeoffOptions({}, folder, options) || !ReadKeyPlan({}, folder, plan, limits)) return 1;
  const auto list = ReadResults(folder, options);
  if (!list || !ReadTakeoffOptions({}, folder, options)) return 1;  // again: a take-off may have begun meanwhile
  if (const std::string fault = FaultOfResults(folder, options, plan, nullptr); !fault.empty()) {
    platform::Box({}, fault, kTitle, platform::Icon::Information);
    return 1;
  }
  if (list->Empty()) {
    platform::Box({}, "拾い出しの明細データがありません。", kTitle, platform::Icon::Information);
    return 0;
  }
  const std::string table = list->Table(plan);
  if (!platform::Replace(name, std::as_bytes(std::span(table)))) {
    ShowFileError({}, name, FileFault::Write);
    return 1;
  }
  platform::OpenDocument(name);
  return 0;
}
