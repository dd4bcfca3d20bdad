#include "takeoffcalc/engine/project_snapshot.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "common/records/member_files.h"
#include "common/rules/spec_defaults.h"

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
struct Storey {
  StoreyRange range;
  std::vector<R> records;
};
template <class R>
using Members = std::vector<Storey<R>>;

}  // namespace

struct ProjectSnapshot::Core {
  const Owner owner;
  const std::string folder;
  KeyPlan plan{};
  StoreyBlockLimits limits{};
  EstimationSpec spec{};
  FittingTable fittings{};
  std::tuple<Members<ColumnPlacementRecord>, Members<BeamPlacementRecord>, Members<SlabPlacementRecord>, Members<WallPlacementRecord>,
             Members<IsolatedFootingPlacementRecord>, Members<ContinuousFootingPlacementRecord>>
      members;
  std::array<std::vector<std::byte>, Families> sections;
  bool failed;

  Core(Owner owner, Folder folder) : owner(owner), folder(folder) {
    failed = !ReadKeyPlan(owner, folder, plan, limits) || !ReadSpecFile(owner, folder, spec) || !ReadFittingTable(owner, folder, fittings);
    ApplySpecDefaults(spec);
    std::apply([&](auto&... kinds) { (Read(kinds), ...); }, members);
    for (std::size_t family = 0; family < Families; ++family) Read(static_cast<Sections>(family));
  }

  platform::File Open(const char* name) {
    platform::File file = failed ? platform::File() : OpenDataFile(owner, PathOf(folder, name));  // one box is enough
    failed = !file;
    return file;
  }

  template <class R>
  void Read(Members<R>& storeys) {
    const PlacementFile& placements = kFileOf<R>;
    platform::File file = Open(placements.name);
    const int blocks = file ? placements.Blocks(plan) : 0;
    for (int block = 0; block < blocks; ++block) {
      const StoreyRange range = ReadStoreyRange(file, block, blocks, sizeof(R));
      storeys.push_back({range, ReadStorey<R>(file, range)});
    }
  }

  void Read(Sections family) {  // up to the last that is in use, which in a low building is a small part
    const SectionFile& kind = kSectionFiles[family];
    platform::File file = Open(kind.name);
    if (!file) return;
    const long long below = kind.perStorey ? 1LL * ::Storeys(plan) * BlockSize(family) : 0;
    std::vector<std::byte>& used = sections[family];
    used.resize(static_cast<std::size_t>(std::clamp((below + plan.nextSection[family] - 1) * kind.recordSize, 0LL, file.Size())));
    failed = file.Read(0, used) < used.size();
    if (failed) ShowFileError(owner, kind.name, FileFault::Read);
  }
  int BlockSize(Sections family) const { return family == Columns ? limits.columnSections : limits.girderSections; }

  template <class R>
  const R* Record(Sections family, int record) const {
    const std::vector<std::byte>& bytes = sections[family];
    const std::size_t end = static_cast<std::size_t>(record) * sizeof(R);
    return end <= bytes.size() ? reinterpret_cast<const R*>(bytes.data() + end - sizeof(R)) : nullptr;
  }

  template <class R>
  const R* Section(Sections family, int section, int storey) const {
    if (section < 1 || section >= plan.nextSection[family] || storey < 1 || storey > ::Storeys(plan) + 1) return nullptr;
    const R* const first = Record<R>(family, section);
    const R* const own = kSectionFiles[family].perStorey ? Record<R>(family, SectionRecord(storey - 1, BlockSize(family), section)) : first;
    return own && !first->name.view().empty() ? own : nullptr;
  }
};

ProjectSnapshot::ProjectSnapshot(Owner owner, Folder folder) : core_(std::make_unique<Core>(owner, folder)) {}
ProjectSnapshot::~ProjectSnapshot() = default;

bool ProjectSnapshot::Failed() const { return core_->failed; }
const KeyPlan& ProjectSnapshot::Plan() const { return core_->plan; }
const EstimationSpec& ProjectSnapshot::Spec() const { return core_->spec; }
const FittingTable& ProjectSnapshot::Fittings() const { return core_->fittings; }

template <class R>
StoreyBlock<R> ProjectSnapshot::Block(int storey) const {
  const auto& storeys = std::get<Members<R>>(core_->members);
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
  const auto [family, section] = SectionNumber::Of(sectionWord);
  if (family == kFoundationBeam) return core_->Section<BeamSectionRecord>(FoundationBeams, section, storey);
  if (family == kGirder) return core_->Section<BeamSectionRecord>(Girders, section, storey);
  if (family == kSmallBeam) return core_->Section<BeamSectionRecord>(SmallBeams, section, storey);
  return nullptr;
}

}  // namespace engine
