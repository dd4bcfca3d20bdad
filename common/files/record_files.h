// Reading and writing the project's records whole, and the one box that tells a file error
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "common/records/buildout.h"
#include "common/records/key_plan.h"
#include "common/records/results.h"
#include "common/records/settings.h"
#include "common/records/spec.h"
#include "common/records/storey_blocks.h"
#include "platform/desktop.h"
#include "platform/file.h"

struct Owner {  // whose window the boxes belong to, 0: none; print programs word them in their own way
  platform::Window window = 0;
  bool printProgram = false;
  Owner(platform::Window window = 0, bool printProgram = false) : window(window), printProgram(printProgram) {}
  operator platform::Window() const { return window; }
};
using Folder = std::string_view;  // Shift-JIS path as drv.dat holds it

inline constexpr std::size_t kOldSpecBytes = 1728;  // of the estimation specification and its library slots in the first versions

enum class FileFault { Open = 1, Read = 2, Write = 3, Other = 4 };
void ShowFileError(Owner owner, std::string_view name, FileFault fault);
std::string PathOf(Folder folder, std::string_view name);

// A reader that answers false has told why and leaves the caller's image as it was. A file of an older version may be shorter; what
// was cut short or zeroed is a read error.
// A writer never creates its file, and refuses an image that was never read. Programs that share a record with others
// change their own words by UpdateRecord.
bool ReadDrvFile(Owner owner, DriveSettings& settings);
bool ReadUsrFile(Owner owner, UserSettings& settings);
bool ReadKojFile(Owner owner, Folder folder, ProjectRecord& project);
bool ReadKeyPlan(Owner owner, Folder folder, KeyPlan& plan, StoreyBlockLimits& limits);  // silent when there is none
int ReadTakeoffVersion(Owner owner, Folder folder);                                      // of the project's data; -1: told
bool ReadTakeoffOptions(Owner owner, Folder folder, TakeoffOptions& options);
bool ReadSpecFile(Owner owner, Folder folder, EstimationSpec& spec);
bool WriteSpecFile(Owner owner, Folder folder, const EstimationSpec& spec);
bool ReadFittingTable(Owner owner, Folder folder, FittingTable& fittings);
bool WriteFittingTable(Owner owner, Folder folder, const FittingTable& fittings);
bool ReadDetailPageMap(Owner owner, int number, Folder folder, DetailPageMap& map);
std::string LibrarySlotName(Folder library, int slot);
bool ReadLibrarySlot(Folder library, EstimationSpec& spec, int slot);  // both silent; no part of a slot is read
bool WriteLibrarySlot(Folder library, const EstimationSpec& spec, int slot);

// Changes words of a shared record on a fresh copy while nobody else can: what others saved meanwhile stays.
// A file that was cut short is a read error: filled up with zeros, it would pass for whole.
bool UpdateBytes(Owner owner, std::string_view fullName, std::size_t size, const std::function<void(std::byte*)>& change);
template <class R, class Change>
bool UpdateRecord(Owner owner, std::string_view fullName, Change change) {
  return UpdateBytes(owner, fullName, sizeof(R), [&](std::byte* bytes) { change(*reinterpret_cast<R*>(bytes)); });
}

// An existing file for reading and writing; waits about a second while another program holds it, then tells.
platform::File OpenDataFile(Owner owner, std::string_view fullName);
platform::File OpenPatiently(std::string_view fullName);  // the same without a box
// The second values of the wall openings, made when missing: u-m1.dat, with another selector than 1 u-m2.dat
platform::File CreateMarkFiles(Owner owner, platform::File& walls, int selector, Folder folder);

void ShowMakerInfo(Owner owner);
