#include "planedit/dialogs/section_program.h"

#include "common/files/record_files.h"
#include "common/records/programs.h"
#include "ui/programs.h"

bool SectionProgram::Start(platform::Window listener, const SectionFile& file, Mode mode) {
  file_ = &file;
  title_ = file.title;
  return StartFor(listener, file.program, file.program, mode);
}

bool SectionProgram::StartSectfix(platform::Window listener) { return StartFor(listener, "sectfix.exe", "ERROR SECTFIX", Provisional); }

bool SectionProgram::StartFitsect(platform::Window listener) {
  title_ = kFitsect.title;
  return UpdateRecord<DriveSettings>(listener, "drv.dat", [&](DriveSettings& drive) { drive.fittingsListener = listener; }) &&
         ui::StartProgram(listener, kFitsect.file, kFitsect.file, &process_);
}

bool SectionProgram::StartFor(platform::Window listener, const char* program, const char* errorCaption, Mode mode) {
  return UpdateRecord<DriveSettings>(listener, "drv.dat",
                                     [&](DriveSettings& drive) {
                                       drive.fittingsListener = 0;
                                       drive.sectionMode = mode;
                                       drive.planListener = listener;
                                     }) &&
         ui::StartProgram(listener, program, errorCaption, &process_);
}

platform::Window SectionProgram::Find(const KeyPlan& building) const {
  return title_ ? platform::FindTopLevel(std::string(title_) + " 『" + std::string(building.buildingName.view()) + "』") : 0;
}

void SectionProgram::Raise(const KeyPlan& building) const {
  if (const platform::Window window = Find(building)) platform::Raise(window);
}

void SectionProgram::End(const KeyPlan& building) const {
  if (const platform::Window window = Find(building)) platform::Close(window);
}
