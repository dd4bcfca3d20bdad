#include "takeoffcalc/engine/project_snapshot.h"

#include <array>
#include <optional>
#include <tuple>

#include "common/records/member_files.h"

namespace engine {

namespace {

template <class R>
constexpr const PlacementFile& kFileOf = kColumnFile;
template <>
constexpr const PlacementFile& kFileOf<BeamPlacementRecord> = kBeamFile;
template <>
constexpr const PlacementFile& kFileOf<SlabPlacementRecord> = kSlabFile;
template <>
constexpr const PlacementFile& kFileOf<WallPlacementRecord> = kWallFile;
template <>
constexpr const PlacementFile& kFileOf<IsolatedFootingPlacementRecord> = kIsolatedFootingFile;
template <>
constexpr const PlacementFile& kFileOf<ContinuousFootingPlacementRecord> = kContinuousFootingFile;

enum Sections { Isolated, Continuous, FoundationBeams, Columns, Girders, SmallBeams, Slabs, Walls, Families };  // as kSectionFiles
template <class R>
constexpr Sections kSectionsOf = Columns;
template <>
constexpr Sections kSectionsOf<SlabSectionRecord> = Slabs;
template <>
constexpr Sections kSectionsOf<WallSectionRecord> = Walls;
template <>
constexpr Sections kSectionsOf<IsolatedFootingSectionRecord> = Isolated;
template <>
constexpr Sections kSectionsOf<ContinuousFootingSectionRecord> = Continuous;

template <class R>
struct Members {
  struct Storey {
    StoreyRange range;
    std::vector<R> records;
  };
  std::optional<std::vector<Storey>> storeys;
};

}  // namespace

struct ProjectSnapshot::Core {
  Owner owner;
  std::string folder;
  const KeyPlan& plan;
  const StoreyBlockLimits& limits;
  std::tuple<Members<ColumnPlacementRecord>, Members<BeamPlacementRecord>, Members<SlabPlacementRecord>, Members<WallPlacementRecord>,
             Members<IsolatedFootingPlacementRecord>, Members<ContinuousFootingPlacementRecord>>
      members;
  std::array<std::optional<std::vector<std::byte>>, Families> sections;
  std::optional<FittingTable> fittings;
  bool failed = false;

  platform::File Open(const char* name) {
    platform::File file = failed ? platform::File() : OpenDataFile(owner, PathOf(folder, name));  // one box is enough
    failed = !file;
    return file;
  }

  template <class R>
  const std::vector<typename Members<R>::Storey>& Storeys() {
    auto& storeys = std::get<Members<R>>(members).storeys;
    if (storeys) return *storeys;
    storeys.emplace();
    const PlacementFile& placements = kFileOf<R>;
    if (platform::File file = Open(placements.name)) {
      const int blocks = placements.Blocks(plan);
      for (int block = 0; block < blocks; ++block) {
        const StoreyRange range = ReadStoreyRange(file, block, blocks, sizeof(R));
        storeys->push_back({range, ReadStorey<R>(file, range)});
      }
    }
    return *storeys;
  }

  const std::vector<std::byte>& Records(Sections family) {
    auto& bytes = sections[family];
    if (bytes) return *bytes;
    bytes.emplace();
    if (platform::File file = Open(kSectionFiles[family].name)) {
      bytes->resize(static_cast<std::size_t>(file.Size()));
      const std::size_t read = file.Read(0, *bytes);
      failed = read < bytes->size();
      if (failed) ShowFileError(owner, kSectionFiles[family].name, FileFault::Read);
      bytes->resize(read);
    }
    return *bytes;
  }

  template <class R>
  const R* Record(Sections family, int record) {
    const std::vector<std::byte>& bytes = Records(family);
    const std::size_t end = static_cast<std::size_t>(record) * sizeof(R);
    return end <= bytes.size() ? reinterpret_cast<const R*>(bytes.data() + end - sizeof(R)) : nullptr;
  }

  template <class R>
  const R* Section(Sections family, int section, int storey) {
    if (section < 1 || section >= plan.nextSection[family] || storey < 1 || storey > ::Storeys(plan) + 1) return nullptr;
    const R* const first = Record<R>(family, section);
    const int blockSize = family == Columns ? limits.columnSections : limits.girderSections;
    const R* const own = kSectionFiles[family].perStorey ? Record<R>(family, SectionRecord(storey - 1, blockSize, section)) : first;
    return own && !first->name.view().empty() ? own : nullptr;
  }
};

ProjectSnapshot::ProjectSnapshot(Owner owner, Folder folder, const KeyPlan& plan, const StoreyBlockLimits& limits)
    : core_(new Core{owner, std::string(folder), plan, limits, {}, {}, {}}) {}
ProjectSnapshot::~ProjectSnapshot() = default;

template <class R>
StoreyBlock<R> ProjectSnapshot::Block(int storey) const {
  const auto& storeys = core_->Storeys<R>();
  if (storey < 1 || storey > static_cast<int>(storeys.size())) return {};
  const auto& found = storeys[static_cast<std::size_t>(storey) - 1];
  return {found.records, found.range};
}
template StoreyBlock<ColumnPlacementRecord> ProjectSnapshot::Block(int) const;
template StoreyBlock<BeamPlacementRecord> ProjectSnapshot::Block(int) const;
template StoreyBlock<SlabPlacementRecord> ProjectSnapshot::Block(int) const;
template StoreyBlock<WallPlacementRecord> ProjectSnapshot::Block(int) const;
template StoreyBlock<IsolatedFootingPlacementRecord> ProjectSnapshot::Block(int) const;
template StoreyBlock<ContinuousFootingPlacementRecord> ProjectSnapshot::Block(int) const;

template <class R>
const R* ProjectSnapshot::Section(int section, int storey) const {
  return core_->Section<R>(kSectionsOf<R>, section, storey);
}
template const ColumnSectionRecord* ProjectSnapshot::Section(int, int) const;
template const SlabSectionRecord* ProjectSnapshot::Section(int, int) const;
template const WallSectionRecord* ProjectSnapshot::Section(int, int) const;
template const IsolatedFootingSectionRecord* ProjectSnapshot::Section(int, int) const;
template const ContinuousFootingSectionRecord* ProjectSnapshot::Section(int, int) const;

const BeamSectionRecord* ProjectSnapshot::BeamSection(int sectionWord, int storey) const {
  const int family = sectionWord >> 8, section = sectionWord & 0xFF;
  if (family == 3) return core_->Section<BeamSectionRecord>(FoundationBeams, section, storey);
  if (family == 5) return core_->Section<BeamSectionRecord>(Girders, section, storey);
  if (family == 6) return core_->Section<BeamSectionRecord>(SmallBeams, section, storey);
  return nullptr;
}

const FittingTable& ProjectSnapshot::Fittings() const {
  if (!core_->fittings && !ReadFittingTable(core_->owner, core_->folder, core_->fittings.emplace())) core_->failed = true;
  return *core_->fittings;
}

bool ProjectSnapshot::Failed() const { return core_->failed; }

}  // namespace engine
