// A copy that broke off must not pass for a smaller building: how a file that was cut short or zeroed is recognised
#pragma once
#include <algorithm>
#include <cstring>

#include "common/files/record_files.h"
#include "common/records/member_files.h"

template <class R>
bool IsZero(const R& record) {
  static constexpr std::byte kZeros[sizeof(R)] = {};
  return std::memcmp(&record, kZeros, sizeof(R)) == 0;
}

// The settings of an older version end sooner, but not before what a take-off needs
inline constexpr std::size_t kLeastPlanBytes = offsetof(KeyPlan, nextMiscItem) + sizeof KeyPlan::nextMiscItem,
                             kLeastUserBytes = offsetof(UserSettings, gap1886),
                             kLeastSpecBytes = offsetof(EstimationSpec, mainBarSymbol) + sizeof EstimationSpec::mainBarSymbol;

// Of a file that is open. They tell nothing.
bool IsWholePlan(platform::File& file);
bool IsWholeSpec(platform::File& file);
bool HoldsAllBlocks(platform::File& file, const PlacementFile& kind, const KeyPlan& plan);  // each with a possible header
bool HoldsAllSections(platform::File& file, const SectionFile& kind, const KeyPlan& plan);  // the registered ones, on all storeys
bool HoldsRecords(platform::File& file, int count, int recordSize);                         // its first ones, and more than zeros

// These open the files themselves. False: the first one that is missing, in use or damaged was told, by its name.
bool CheckFile(Owner owner, Folder folder, std::string_view name, const std::function<bool(platform::File&)>& isSound);
bool CheckMemberFiles(Owner owner, Folder folder, const KeyPlan& plan);  // all placements and sections
bool CheckFittings(Owner owner, Folder folder, const KeyPlan& plan);     // their table, if any are registered

// Heights and grid lines that no building has are cut back, so that sums of them cannot overflow. False: there was none.
bool BoundLengths(KeyPlan& plan);

// The folder of the project with its files, and the current one, in which the programs keep their own. False: told.
bool CheckFoldersAreWritable(Owner owner, Folder project);
