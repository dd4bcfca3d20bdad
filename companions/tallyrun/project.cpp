#include "companions/tallyrun/project.h"

#include <algorithm>

#include "common/buildout/line_store.h"
#include "common/buildout/losses.h"
#include "common/core/number.h"
#include "common/files/change_together.h"
#include "common/files/damage.h"
#include "common/files/replace_together.h"
#include "common/files/storey_range.h"
#include "common/files/takeoff_mark.h"
#include "common/members/members.h"
#include "common/records/member_files.h"
#include "common/tally/page_lines.h"
#include "common/tally/stock_lengths.h"

namespace tally {
namespace {

using Options = TakeoffOptions;

class Loader {
 public:
  explicit Loader(Project& project) : project_(project) {}

  Loaded Load() {
    if (FinishReplacing(project_.folder) == Replacing::Open || !FinishChanges(project_.folder)) return {Loaded::InUse, "kpl.dat"};
    if (ReadSettings() && ReadDetailList()) ReadBuildouts();
    return result_;
  }

 private:
  static std::string BareName(const std::string& fullName) { return fullName.substr(fullName.rfind('\\') + 1); }
  // The files that the programs keep open are taken in use at once: the tally tries again later.
  platform::File Open(const std::string& fullName, platform::File (*open)(std::string_view) = platform::File::ReadOnly) {
    platform::File file = open(fullName);
    if (!file) NotOpened(fullName);
    return file;
  }
  void NotOpened(const std::string& fullName) {
    result_ = {platform::Exists(fullName) ? Loaded::InUse : Loaded::Failed, BareName(fullName)};
  }
  platform::File OpenInProject(const std::string& name) { return Open(PathOf(project_.folder, name)); }
  bool Read(platform::File& file, long long at, std::span<std::byte> to, const std::string& name) {
    if (file && file.Read(at, to) == to.size()) return true;
    if (file) result_ = {Loaded::Failed, name};
    return false;
  }
  template <class R>
  bool ReadSetting(platform::File& file, R& record, const std::string& name) {  // that of an older version may be shorter
    const std::span<std::byte> bytes = BytesOf(record);
    return Read(file, 0, bytes.first(std::min(bytes.size(), static_cast<std::size_t>(file.Size()))), name);
  }
  template <class R>
  bool ReadSetting(const std::string& fullName, R& record) {
    platform::File file = Open(fullName);
    return ReadSetting(file, record, BareName(fullName));
  }
  bool ReadSpec(EstimationSpec& spec) {  // one that was cut short has no columns of high-strength bars
    const std::string name = "ksn.dat";
    platform::File file = OpenInProject(name);
    if (file && !IsWholeSpec(file)) result_ = {Loaded::Failed, name};
    return result_.state == Loaded::Done && ReadSetting(file, spec, name);
  }
  template <class R>
  bool ReadAll(platform::File& file, std::size_t count, std::vector<R>& records, const std::string& name) {
    const std::size_t there = static_cast<std::size_t>(file.Size()) / sizeof(R);
    records.resize(std::min(count, there));
    if (!Read(file, 0, std::as_writable_bytes(std::span(records)), name)) return false;
    if (count > there) result_ = {Loaded::Failed, name};
    return count <= there;
  }

  bool ReadSettings() {
    EstimationSpec spec{};
    Options& options = project_.options;
    if (!ReadSetting(PathOf(project_.folder, "d-hir.dat"), options) || !ReadSetting(PathOf(project_.folder, "kpl.dat"), plan_) ||
        !ReadSpec(spec) || !ReadSetting("usr.dat", user_))
      return false;
    if (!HasSoundCounts(plan_)) {
      result_ = {Loaded::Failed, "kpl.dat"};
      return false;
    }
    if (std::string fault = FaultOfResults(project_.folder, options, plan_, &spec); !fault.empty()) {
      result_ = {Loaded::Refused, std::move(fault)};
      return false;
    }
    std::ranges::transform(spec.highStrengthCount, project_.source.highStrengthBars.begin(),
                           [](int bars) { return std::clamp(bars, 0, 8); });
    project_.source.buildoutRules = {options.word[Options::TakeConcrete] != 0, options.word[Options::TakeFormwork] != 0,
                                     options.word[Options::TakeBars] != 0, LongBarColumn(options)};
    project_.source.buildoutPageRows = BuildoutPageRows(options);
    project_.source.nextRecord = std::max<int>(options.word[Options::NextSubtotal], 1);
    return true;
  }

  bool ReadDetailList() {
    const Options& options = project_.options;
    const int volumes = std::clamp<int>(options.word[Options::PageMapFile], 1, 10);
    if (volumes == 1 && options.word[Options::PageMapSlots] <= 1 && !platform::Exists(PathOf(project_.folder, "D-MID.DAT"))) return true;
    project_.subtotals = Open(PathOf(project_.folder, "D-MID.DAT"), platform::File::Existing);
    std::vector<TakeoffSubtotalRecord> records;
    if (!ReadAll(project_.subtotals, static_cast<std::size_t>(project_.source.nextRecord) - 1, records, "D-MID.DAT")) return false;

    DetailListReader reader(project_.source, records);
    const auto map = std::make_unique<DetailPageMap>();
    for (int volume = 1; volume <= volumes; ++volume) {
      const int slots = options.word[Options::PageMapSlots + volume - 1] - 1;
      if (slots <= 0) continue;
      const std::string name = Format("d-h%02d.dat", volume);
      platform::File file = OpenInProject(name);
      if (!Read(file, 0, BytesOf(*map), name)) return false;
      reader.Read(volume, *map, slots);
    }
    return true;
  }

  bool ReadBuildouts() {
    platform::File file = OpenInProject("F-TRN.DAT");
    if (!file || !ReadAll(file, static_cast<std::size_t>(file.Size()) / sizeof(BuildoutLineRecord), lines_, "F-TRN.DAT")) return false;
    file = {};
    // Without lines the tally needs no members and does not wait for them
    if (std::ranges::all_of(lines_, IsZero<BuildoutLineRecord>) && !takeoff::AnyLineIsInUse(project_.folder)) return true;
    return ReadMembers<ColumnPlacementRecord>(kColumnFile) && ReadMembers<BeamPlacementRecord>(kBeamFile) &&
           ReadMembers<SlabPlacementRecord>(kSlabFile) && ReadMembers<WallPlacementRecord>(kWallFile) && CheckLosses();
  }

  static int ChoiceOf(const PlacementFile& kind) {
    return &kind == &kColumnFile ? Options::kColumns
           : &kind == &kBeamFile ? Options::kBeams
           : &kind == &kSlabFile ? Options::kSlabs
                                 : Options::kWalls;
  }
  bool IsChosen(const PlacementFile& kind) const {
    return kind.buildoutIndex && project_.options.word[Options::KindChoice + ChoiceOf(kind)] != 0;
  }

  bool CheckLosses() {  // of the members that are tallied
    const takeoff::Losses losses = takeoff::FindLosses(project_.folder, plan_);
    const auto lost = std::ranges::find_if(losses.all, [&](const takeoff::Loss& loss) {
      const Options& options = project_.options;
      return IsChosen(*loss.kind) && loss.storey + 1 >= options.word[Options::FirstStorey] &&
             loss.storey + 1 <= options.word[Options::LastStorey];
    });
    if (lost != losses.all.end()) result_ = {Loaded::Failed, lost->File()};
    if (losses.unopened) NotOpened(PathOf(project_.folder, losses.unopened));
    return result_.state == Loaded::Done;
  }

  static int SectionOf(const auto& member) { return member.section; }
  static int SectionOf(const BeamPlacementRecord& beam) { return beam.sectionWord; }

  template <class R>
  bool ReadMembers(const PlacementFile& files) {
    if (!IsChosen(files)) return true;
    const Options& options = project_.options;
    const int kind = static_cast<int>(&files - kPlacementFiles) + 1;
    platform::File members = OpenInProject(files.name), indexes = members ? OpenInProject(files.buildoutIndex) : platform::File();
    if (!members || !indexes) return false;
    if (!HoldsAllBlocks(members, files, plan_)) {
      result_ = {Loaded::Failed, files.name};
      return false;
    }
    for (int storey = std::max<int>(options.word[Options::FirstStorey], 1);
         storey <= std::min<int>(options.word[Options::LastStorey], kStoreys); ++storey) {
      const StoreyRange range = ReadStoreyRange(members, storey - 1, files.Blocks(plan_), files.recordSize);
      const std::vector<R> placed = ReadStorey<R>(members, range);
      std::vector<BuildoutIndexRecord> index(placed.size());
      if (!Read(indexes, (range.first - 1LL) * static_cast<long long>(sizeof(BuildoutIndexRecord)),
                std::as_writable_bytes(std::span(index)), files.buildoutIndex))
        return false;
      for (std::size_t i = 0; i < placed.size(); ++i)
        if (SectionOf(placed[i]) != 0) AddMember(kind, range.first + static_cast<int>(i), storey, placed[i], index[i]);
    }
    return true;
  }

  void AddMember(int kind, int record, int storey, const auto& member, const BuildoutIndexRecord& index) {
    BuildoutMember buildout = {{storey, member.buildoutTallyGroup}, kind, record};
    for (std::size_t slot = 0; slot < std::size(index.inUse); ++slot) {
      const int line = takeoff::NumberAt(index, slot);
      if (index.inUse[slot] != takeoff::kInUse || line < 1 || line > std::ssize(lines_)) continue;  // a lost one stops the tally
      const BuildoutMember::Line found = {line, lines_[static_cast<std::size_t>(line) - 1]};
      if (found.HasQuantities() || found.IsComment()) buildout.lines.push_back(found);
    }
    if (buildout.lines.empty()) return;
    int& category = buildout.cell.category;
    if (category == 0) category = user_.tallyGroup[SectionsOf(member)];
    if (category == 0) category = kOther;
    if (category >= 1 && category <= kOther)
      project_.source.buildouts.push_back(std::move(buildout));
    else
      ++project_.source.damaged;
  }

  Project& project_;
  KeyPlan plan_{};
  UserSettings user_{};
  std::vector<BuildoutLineRecord> lines_;
  Loaded result_;
};

}  // namespace

Loaded LoadProject(Project& project) { return Loader(project).Load(); }

}  // namespace tally
