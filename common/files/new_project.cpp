#include "common/files/new_project.h"

#include <algorithm>
#include <span>
#include <vector>

#include "common/core/number.h"
#include "common/files/damage.h"
#include "common/records/member_files.h"
#include "common/records/standard_spec.h"

namespace {

using Bytes = std::vector<std::byte>;
constexpr int kEraBase = 2018, kStoreyHeight = 700, kFoundationDepth = 300, kSpan = 1200;  // the last three in 5 mm
constexpr const char* kProducts = "LIB-IDX.DAT";
constexpr int kBuildoutRecord = sizeof(BuildoutIndexRecord);

// clang-format off
constexpr const char* kTallyNames[] = {"基礎", "基礎梁", "柱", "大梁", "小梁", "床板", "壁", "階段", "雑"};
constexpr int kTallyGroups[] = {1, 1, 2, 3, 4, 5, 6, 7};  // [KeyPlan::Sections]
constexpr struct { const char* name; int size; } kOtherFiles[] = {
  {"r-t.dat",    sizeof(FittingTable)},
  {"hjlin.dat",  2400},
  {"hklin.dat",  2400},
  {"F-TRN.DAT",  0},  // lines are added as they come
  {"q-k.dat",    0},
  {"q-w.dat",    0},
  {"zindx.dat",  0},
  {"z-trn.dat",  0},
  {"d-m99.dat",  0},
  {"d-t99.dat",  0},
  {"d-c99.dat",  0},
};
// clang-format on

bool IsPossible(const NewProject& project) {
  for (const int count : {project.basements, project.aboveGround, project.penthouses})
    if (count < 0 || count > kMostStoreys) return false;
  const int storeys = project.basements + project.aboveGround + project.penthouses;
  return project.aboveGround >= 1 && storeys <= kMostStoreys && project.foundationLayers >= 1 && project.foundationLayers <= storeys;
}

ProjectRecord MakeProjectRecord(const NewProject& project) {
  ProjectRecord record{};
  record.eraName.set("令和");
  record.eraBase = kEraBase;
  record.basements = project.basements;
  record.aboveGround = project.aboveGround;
  record.penthouses = project.penthouses;
  return record;
}

void SetSpan(GridAxis& axis, char letter) {  // one span
  axis.spans = 1;
  for (int j = 1; j <= kMostSpans; ++j) axis.line[j] = kSpan;
  for (int j = 0; j <= 1; ++j) axis.name[j].set(Format("%c%d", letter, j + 1));
}

KeyPlan MakeKeyPlan(const NewProject& project) {
  KeyPlan plan{};
  plan.buildingName.set(project.buildingName);
  plan.basements = project.basements;
  plan.aboveGround = project.aboveGround;
  plan.penthouses = project.penthouses;
  plan.foundationLayers = project.foundationLayers;
  for (int k = 0; k <= Storeys(plan); ++k) {
    plan.storeyName[k].set(DefaultStoreyName(k, project.basements));
    plan.concrete[k] = plan.columnConcrete[k] = 1;
    if (k > 0) plan.height[k - 1] = kStoreyHeight;
  }
  plan.concreteCopy = plan.columnConcreteCopy = 1;
  for (int k = 0; k < project.foundationLayers; ++k) plan.foundationDepth[k] = kFoundationDepth;
  SetSpan(plan.x, 'X');
  SetSpan(plan.y, 'Y');
  for (std::size_t c = 0; c < std::size(kTallyNames); ++c) plan.tallyName[c].set(kTallyNames[c]);
  plan.concreteName[0].set("Fc24");
  plan.formworkName[0].set("普通型枠");
  plan.formworkName[1].set("円形型枠");
  plan.formworkName[2].set("曲面型枠");
  plan.formworkName[5].set("Ｃブロック");
  for (I32& next : plan.nextSection) next = 1;
  plan.nextSingleWall = plan.nextStair = plan.nextMiscItem = 1;
  return plan;
}

TakeoffOptions MakeTakeoffOptions(int storeys) {
  using enum TakeoffOptions::Word;
  TakeoffOptions options{};
  for (int w = 0; w <= LastCounter; ++w) options.word[w] = 1;
  for (int w = BuildoutPageSlots; w <= StoreyBuildoutGrand; ++w) options.word[w] = 1;
  for (const int w : {FirstStorey, TakeConcrete, TakeFormwork, TakeBars, TallyTables, DetailList, FormulaList}) options.word[w] = 1;
  using Options = TakeoffOptions;
  constexpr int kPlacedKinds[] = {Options::kPads, Options::kStrips, Options::kColumns, Options::kBeams, Options::kSlabs, Options::kWalls};
  for (const int kind : kPlacedKinds) options.word[KindChoice + kind] = 1;
  options.word[LastStorey] = storeys + 1;
  options.word[DataVersion] = TakeoffOptions::kVersion;
  return options;
}

UserSettings MakeUserSettings() {
  UserSettings settings{};
  for (std::size_t i = 0; i < std::size(kTallyGroups); ++i) settings.tallyGroup[i] = kTallyGroups[i];
  settings.takeoffEraBase = kEraBase;
  settings.storeysByName = 1;
  return settings;
}

Bytes MakePlacements(const PlacementFile& kind, const KeyPlan& plan) {  // empty blocks, one after the other
  Bytes file(static_cast<std::size_t>(kind.capacity) * kind.recordSize);
  const int blocks = kind.Blocks(plan), size = MemberBlockSize(kind.capacity, blocks);
  for (int k = 0; k < blocks; ++k) {
    StoreyBlockHeader& header = *reinterpret_cast<StoreyBlockHeader*>(&file[static_cast<std::size_t>(k) * kind.recordSize]);
    header.first = blocks + 1 + k * size;
    header.last = header.first + size - 1;
    header.lastInUse = header.first - 1;
  }
  return file;
}

bool HasUserSettings() {  // else the standard ones are as good: no estimate depends on what is entered there
  UserSettings settings{};
  platform::File file = platform::File::ReadOnly("usr.dat");
  return (!file && platform::Exists("usr.dat")) || (file.Read(0, BytesOf(settings)) >= kLeastUserBytes && !IsZero(settings));
}

class Creation {  // stops at the first file that cannot be written
 public:
  Creation(Owner owner, std::string_view folder) : owner_(owner), folder_(folder) {}
  void Put(const char* name, std::span<const std::byte> whole) {
    if (good_) Check(platform::Replace(FullName(name), whole), name);
  }
  void Rename(const char* name, const char* to) {
    if (good_) Check(platform::Rename(FullName(name), FullName(to)), to);
  }
  void PutZeros(const char* name, int records, int recordSize) { Put(name, Bytes(static_cast<std::size_t>(records) * recordSize)); }
  bool Good() const { return good_; }

 private:
  std::string FullName(const char* name) const { return folder_.empty() ? std::string(name) : PathOf(folder_, name); }
  void Check(bool good, const char* name) {
    good_ = good;
    if (!good) ShowFileError(owner_, FullName(name), FileFault::Write);
  }

  Owner owner_;
  std::string folder_;
  bool good_ = true;
};

bool Refuse(Owner owner, std::string_view text) {
  platform::Beep();
  platform::Box(owner, text, "Error !");
  return false;
}

constexpr const char* kNoFolder = "フォルダーを作成出来ません。";

}  // namespace

std::string DefaultStoreyName(int storey, int basements) {
  if (storey == 0) return "基礎階";
  return storey <= basements ? Format("B%dF", basements - storey + 1) : Format("%dF", storey - basements);
}

bool HoldsProject(std::string_view folder) {
  const auto has = [&](const char* name) { return !folder.empty() && platform::Exists(PathOf(folder, name)); };
  const auto hasFile = [&](const auto& kind) { return has(kind.name); };
  if (has("koj.dat")) return true;
  if (has(kUnfinished)) return false;
  return has("kpl.dat") || std::ranges::any_of(kPlacementFiles, hasFile) || std::ranges::any_of(kSectionFiles, hasFile);
}

bool CreateProject(Owner owner, const NewProject& project) {
  if (!IsPossible(project)) return Refuse(owner, "設定出来ません。");
  if (HoldsProject(project.folder)) return Refuse(owner, "このフォルダーには、既に工事データがあります。");
  if (!platform::MakeFolder(project.folder)) return Refuse(owner, kNoFolder);
  if (!PrepareWorkplace(owner, project.libraryFolder)) return false;

  Creation files(owner, project.folder);
  const KeyPlan plan = MakeKeyPlan(project);
  files.Put(kUnfinished, BytesOf(MakeProjectRecord(project)));
  files.Put("kpl.dat", BytesOf(plan));
  files.Put("d-hir.dat", BytesOf(MakeTakeoffOptions(Storeys(plan))));
  files.Put("ksn.dat", BytesOf(StandardSpec()));
  for (const SectionFile& kind : kSectionFiles) files.PutZeros(kind.name, kind.capacity, kind.recordSize);
  for (const PlacementFile& kind : kPlacementFiles) {
    files.Put(kind.name, MakePlacements(kind, plan));
    if (kind.buildoutIndex) files.PutZeros(kind.buildoutIndex, kind.capacity, kBuildoutRecord);
  }
  files.PutZeros(kWallSupplementFile, kWallFile.capacity, sizeof(WallSupplementRecord));
  for (const auto& [name, size] : kOtherFiles) files.PutZeros(name, 1, size);
  files.Rename(kUnfinished, "koj.dat");  // now it is a project
  return files.Good();
}

bool PrepareWorkplace(Owner owner, std::string_view libraryFolder) {
  if (!platform::MakeFolder(libraryFolder)) return Refuse(owner, kNoFolder);
  Creation here(owner, {}), library(owner, libraryFolder);
  if (!HasUserSettings()) here.Put("usr.dat", BytesOf(MakeUserSettings()));
  if (!platform::Exists(PathOf(libraryFolder, kProducts))) library.Put(kProducts, {});
  return here.Good() && library.Good();
}

bool OpenProject(Owner owner, std::string_view folder, std::string_view libraryFolder, platform::Window launcher) {
  if (!PrepareWorkplace(owner, libraryFolder)) return false;  // the project may come from another machine
  if (!platform::Exists("drv.dat") && !platform::Replace("drv.dat", BytesOf(DriveSettings{}))) {
    ShowFileError(owner, "drv.dat", FileFault::Write);
    return false;
  }
  return UpdateRecord<DriveSettings>(owner, "drv.dat", [&](DriveSettings& settings) {
    settings.libraryFolder.set(libraryFolder);
    settings.projectFolder.set(folder);
    settings.launcher = launcher;
    for (I32* window : {&settings.gridedit, &settings.cleared, &settings.fittingsListener, &settings.sectionMode, &settings.planWindow,
                        &settings.planListener, &settings.takeoffcalc, &settings.tallyprint, &settings.specedit, &settings.specPrinting})
      *window = 0;  // of programs that no longer run
  });
}
