#include "common/files/record_files.h"

#include <time.h>

#include <algorithm>
#include <cstring>
#include <optional>
#include <span>
#include <vector>

#include "common/core/number.h"
#include "common/files/change_together.h"
#include "common/files/damage.h"
#include "common/files/replace_together.h"
#include "common/records/member_files.h"
#include "common/records/standard_spec.h"

namespace {

using platform::File;

constexpr const char* kErrorCaption = "Error !";

// ---- what is known of the shared records --------------------------------------------------------------------------

bool IsFilled(const DriveSettings& settings) { return !settings.projectFolder.view().empty(); }
bool IsFilled(const UserSettings& settings) { return settings.takeoffEraBase != 0; }
bool IsFilled(const ProjectRecord& project) { return project.eraBase != 0; }
bool IsFilled(const KeyPlan& plan) { return HasSoundCounts(plan) && Storeys(plan) > 0; }
bool IsFilled(const TakeoffOptions& options) { return options.word[TakeoffOptions::DataVersion] != 0; }
bool IsFilled(const EstimationSpec& spec) { return !spec.diameter[0][0].view().empty(); }

template <class R>
bool WasRead(const std::byte* file, const std::byte* image) {  // an image of zeros must not replace a filled record
  return !IsFilled(*reinterpret_cast<const R*>(file)) || IsFilled(*reinterpret_cast<const R*>(image));
}

constexpr std::size_t kOldOptions = (TakeoffOptions::OldVersion + 1) * sizeof(I32);

struct KnownFile {
  const char* name;
  const char* title;  // in the boxes of the print programs
  bool (*wasRead)(const std::byte* file, const std::byte* image);
  std::size_t least = 0, old = 0;                                                          // bytes: whole, and in the first versions
  bool inPlace = false;                                                                    // written into the same file, not beside it
  void (*complete)(std::byte* record, std::size_t read) = [](std::byte*, std::size_t) {};  // a short file
  bool IsCutShort(std::size_t size) const { return size < least && size != old; }
};
const KnownFile kKnownFiles[] = {
    // clang-format off
    {"drv.dat",   "ドライブデータ",           WasRead<DriveSettings>, 0, 0, true},
    {"usr.dat",   "ユーザーデータファイル",   WasRead<UserSettings>, kLeastUserBytes},
    {"koj.dat",   "工事名ファイル",           WasRead<ProjectRecord>, offsetof(ProjectRecord, gap478)},
    {"kpl.dat",   "キープランデータファイル", WasRead<KeyPlan>, kLeastPlanBytes},
    {"d-hir.dat", "拾い出し管理ファイル",     WasRead<TakeoffOptions>, sizeof(TakeoffOptions), kOldOptions, false,
     [](std::byte* record, std::size_t read) { CompleteOptions(*reinterpret_cast<TakeoffOptions*>(record), read); }},
    {"ksn.dat",   "計算仕様ファイル",         WasRead<EstimationSpec>, kLeastSpecBytes},
    // clang-format on
};

const KnownFile* Known(std::string_view fullName) {
  for (const KnownFile& file : kKnownFiles)
    if (fullName == file.name || fullName.ends_with(std::string("\\") + file.name)) return &file;
  return nullptr;
}

// ---- reading and writing ------------------------------------------------------------------------------------------

std::optional<std::size_t> ReadFromStart(File& file, std::span<std::byte> to) {  // as far as the file goes
  const std::size_t there = static_cast<std::size_t>(std::clamp<long long>(file.Size(), 0, static_cast<long long>(to.size())));
  return file.Read(0, to.first(there)) == there ? std::optional(there) : std::nullopt;
}

File Wait(File (*open)(std::string_view), std::string_view fullName) {  // while another program holds the file
  constexpr int kTries = 4000;               // a second in all; often, for the gap between two changes of another one is short
  constexpr timespec kPause = {0, 200'000};  // ns
  File file = open(fullName);
  for (int i = 0; !file && i < kTries && platform::Exists(fullName); ++i) {
    nanosleep(&kPause, nullptr);
    file = open(fullName);
  }
  return file;
}

// The bytes read; the image keeps what the file lacks. None: told, unless there is no such file and that need not be told.
template <class R>
std::optional<std::size_t> ReadRecord(Owner owner, const std::string& fullName, R& image, bool tellMissing = true) {
  File file = Wait(File::ReadOnly, fullName);
  if (!file) {
    if (tellMissing || platform::Exists(fullName)) ShowFileError(owner, fullName, FileFault::Open);
    return std::nullopt;
  }
  R record = image;
  const auto read = ReadFromStart(file, BytesOf(record));
  file = File();
  const KnownFile* const known = Known(fullName);
  const bool damaged = read && known && known->least > 0 && (known->IsCutShort(*read) || IsZero(record));
  if (!read || damaged) return ShowFileError(owner, fullName, FileFault::Read), std::nullopt;
  image = record;
  return read;
}

enum class Extent { SomeWords, WholeRecord };

std::optional<FileFault> Update(std::string_view fullName, std::size_t size, Extent extent, const std::function<void(std::byte*)>& change) {
  File file = OpenPatiently(fullName);
  if (!file) return FileFault::Open;
  std::vector<std::byte> before(std::max(size, static_cast<std::size_t>(file.Size())));  // what a newer version added stays
  const auto read = ReadFromStart(file, before);
  if (!read) return FileFault::Read;
  const KnownFile* known = Known(fullName);
  if (known && extent == Extent::SomeWords && known->IsCutShort(*read)) return FileFault::Read;
  if (known) known->complete(before.data(), *read);

  std::vector<std::byte> after = before;
  change(after.data());
  if (after == before && *read >= size) return std::nullopt;
  if (known && !known->wasRead(before.data(), after.data())) return FileFault::Write;
  const bool stored = known && known->inPlace ? file.Write(0, after) : file.Replace(after);
  return stored ? std::nullopt : std::optional(FileFault::Write);
}

template <class R>
bool WriteRecord(Owner owner, const std::string& fullName, const R& image) {
  const auto fault = Update(fullName, sizeof image, Extent::WholeRecord, [&](std::byte* bytes) { *reinterpret_cast<R*>(bytes) = image; });
  if (fault) ShowFileError(owner, fullName, *fault);
  return !fault;
}

std::string PageMapName(int number, Folder folder) { return PathOf(folder, Format("d-h%02d.dat", number)); }
bool IsPageMap(int number) { return (number >= 1 && number <= 10) || number == 99; }

}  // namespace

std::string PathOf(Folder folder, std::string_view name) {
  std::string path(folder);
  path += '\\';
  return path += name;
}

void ShowFileError(Owner owner, std::string_view name, FileFault fault) {
  if (const KnownFile* known = owner.printProgram ? Known(name) : nullptr) {
    constexpr const char* kFaults[] = {"のオープンエラー", "の読み込みエラー", "の書き込みエラー", "のエラー"};
    platform::Box(owner, std::string(known->title) + kFaults[static_cast<int>(fault) - 1], kErrorCaption);
    return;
  }
  constexpr const char* kFaults[] = {"*** ｵｰﾌﾟﾝ ｴﾗｰ : ", "*** ﾘｰﾄﾞ ｴﾗｰ  : ", "*** ﾗｲﾄ ｴﾗｰ   : ", "*** ??? ｴﾗｰ   : "};
  for (int i = 0; i < 5; ++i) platform::Beep();
  platform::Box(owner, kFaults[static_cast<int>(fault) - 1] + std::string(name), kErrorCaption, platform::Icon::None);
}

File OpenPatiently(std::string_view fullName) { return Wait(File::Existing, fullName); }

File OpenDataFile(Owner owner, std::string_view fullName) {
  File file = OpenPatiently(fullName);
  if (!file) ShowFileError(owner, fullName, FileFault::Open);
  return file;
}

bool UpdateBytes(Owner owner, std::string_view fullName, std::size_t size, const std::function<void(std::byte*)>& change) {
  const auto fault = Update(fullName, size, Extent::SomeWords, change);
  if (fault) ShowFileError(owner, fullName, *fault);
  return !fault;
}

// ---- the records --------------------------------------------------------------------------------------------------

bool ReadDrvFile(Owner owner, DriveSettings& settings) { return ReadRecord(owner, "drv.dat", settings).has_value(); }

bool ReadUsrFile(Owner owner, UserSettings& settings) {
  UserSettings fresh{};
  if (!ReadRecord(owner, "usr.dat", fresh)) return false;
  settings = fresh;
  return true;
}

bool ReadKojFile(Owner owner, Folder folder, ProjectRecord& project) {
  constexpr int kLatestEra = 3000;
  if (!ReadRecord(owner, PathOf(folder, "koj.dat"), project)) return false;
  project.eraBase = std::clamp<int>(project.eraBase, 0, kLatestEra);
  return true;
}

bool ReadKeyPlan(Owner owner, Folder folder, KeyPlan& plan, StoreyBlockLimits& limits) {
  const std::string name = PathOf(folder, "kpl.dat");
  if (FinishReplacing(folder, owner) == Replacing::Open) {  // storeys are being added: no file of members can be trusted
    ShowFileError(owner, name, FileFault::Open);
    return false;
  }
  FinishChanges(folder, {}, owner);  // a storey that was half saved
  KeyPlan fresh{};
  if (!ReadRecord(owner, name, fresh, owner.printProgram)) return false;
  if (!HasSoundCounts(fresh)) {
    platform::Beep();
    platform::Box(owner,
                  Format("このプログラムは、%2d 階建仕様となっております。\n\n"
                         "現在ご使用のデータは、許容量をオーバーするため処理できません。",
                         kMostStoreys),
                  kErrorCaption);
    return false;
  }
  BoundLengths(fresh);
  plan = fresh;
  DeriveLimits(Storeys(plan) + 1, plan.foundationLayers, limits);
  return true;
}

int ReadTakeoffVersion(Owner owner, Folder folder) {
  constexpr int kNoVersion = -1, kNewer = 900;
  const std::string name = PathOf(folder, "d-hir.dat");
  File file = Wait(File::ReadOnly, name);
  if (!file) {
    ShowFileError(owner, name, FileFault::Open);
    return kNoVersion;
  }
  if (file.Size() > static_cast<long long>(sizeof(TakeoffOptions))) return kNewer;
  file = File();
  TakeoffOptions options{};
  return ReadTakeoffOptions(owner, folder, options) ? +options.word[TakeoffOptions::DataVersion] : kNoVersion;
}

bool ReadTakeoffOptions(Owner owner, Folder folder, TakeoffOptions& options) {
  using enum TakeoffOptions::Word;
  constexpr int kNoLimit = 0x7FFFFFFF;
  constexpr struct {
    int first, last, least, most;
  } kCounters[] = {{PageMapFile, PageMapFile, 1, 10},
                   {PageMapSlots, MemberGroupGrand - 1, 1, kNoLimit},
                   {MemberGrand, StoreyGroupGrand - 1, 1, kNoLimit},
                   {StoreyGrand, MemberConcreteGrand - 1, 1, kNoLimit},
                   {FirstStorey, LastStorey, 1, kMostStoreys + 1}};
  const std::string name = PathOf(folder, "d-hir.dat");
  TakeoffOptions fresh{};
  const auto read = ReadRecord(owner, name, fresh);
  if (!read) return false;
  CompleteOptions(fresh, *read);
  if (!IsFilled(fresh)) return ShowFileError(owner, name, FileFault::Read), false;  // cut short where an older version ends
  for (const auto& [first, last, least, most] : kCounters)
    for (int w = first; w <= last; ++w) fresh.word[w] = std::clamp<int>(fresh.word[w], least, most);
  options = fresh;
  return true;
}

bool ReadSpecFile(Owner owner, Folder folder, EstimationSpec& spec) {
  const std::string name = PathOf(folder, "ksn.dat");
  File file = Wait(File::ReadOnly, name);
  const bool damaged = file && !IsWholeSpec(file);
  file = File();
  if (damaged) ShowFileError(owner, name, FileFault::Read);
  return !damaged && ReadRecord(owner, name, spec);
}
bool WriteSpecFile(Owner owner, Folder folder, const EstimationSpec& spec) { return WriteRecord(owner, PathOf(folder, "ksn.dat"), spec); }

bool ReadFittingTable(Owner owner, Folder folder, FittingTable& fittings) {
  return ReadRecord(owner, PathOf(folder, "r-t.dat"), fittings).has_value();
}
bool WriteFittingTable(Owner owner, Folder folder, const FittingTable& fittings) {
  return WriteRecord(owner, PathOf(folder, "r-t.dat"), fittings);
}

bool ReadDetailPageMap(Owner owner, int number, Folder folder, DetailPageMap& map) {
  if (IsPageMap(number)) return ReadRecord(owner, PageMapName(number, folder), map).has_value();
  ShowFileError(owner, PageMapName(number, folder), FileFault::Open);
  return false;
}

std::string LibrarySlotName(Folder library, int slot) { return PathOf(library, Format("lib-k%d.dat", slot)); }

bool ReadLibrarySlot(Folder library, EstimationSpec& spec, int slot) {
  File file = Wait(File::ReadOnly, LibrarySlotName(library, slot));
  EstimationSpec fresh = spec;
  const auto read = file ? ReadFromStart(file, BytesOf(fresh)) : std::nullopt;
  const bool isOld = read == kOldSpecBytes;
  const bool isWhole = isOld ? !IsZero(fresh.diameterBound) && !IsZero(fresh.anchorage) : read == sizeof fresh && IsWholeSpec(file);
  if (!isWhole) return false;
  if (isOld) {
    constexpr int kOrdinaryLoss = 40;
    for (I32& rate : fresh.lossRate[0]) rate = kOrdinaryLoss;
    for (I32& rate : fresh.highStrengthLossRate[0]) rate = kOrdinaryLoss;
    SetStandardGrades(fresh);
  }
  spec = fresh;
  return true;
}
bool WriteLibrarySlot(Folder library, const EstimationSpec& spec, int slot) {
  return platform::Replace(LibrarySlotName(library, slot), BytesOf(spec));
}

File CreateMarkFiles(Owner owner, File& walls, int selector, Folder folder) {
  const char* name = selector == 1 ? kWallSupplementFile : "u-m2.dat";
  const std::string fullName = PathOf(folder, name);
  if (platform::Exists(fullName)) return OpenDataFile(owner, fullName);
  const std::vector<std::byte> zeros(static_cast<std::size_t>(walls.Size() / kWallFile.recordSize) * sizeof(WallSupplementRecord));
  File file;
  if (platform::Replace(fullName, zeros)) file = OpenPatiently(fullName);
  if (!file) platform::Box(owner, std::string(name) + " Create Error !", "ERROR !");
  return file;
}

void ShowMakerInfo(Owner owner) {
  platform::Box(owner, "鉄筋コンクリート造 数量積算システム\n\nお問い合わせは、導入時の窓口へお願い致します。", "製造元",
                platform::Icon::Information);
}
