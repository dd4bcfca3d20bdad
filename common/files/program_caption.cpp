#include "common/files/program_caption.h"

#include "common/files/record_files.h"

namespace {

template <class R>
R Peek(std::string_view fullName) {  // zeros where nothing can be read
  R record{};
  if (platform::File file = platform::File::ReadOnly(fullName)) file.Read(0, BytesOf(record));
  return record;
}

}  // namespace

std::string ProgramCaption(std::string_view title) {
  const DriveSettings drive = Peek<DriveSettings>("drv.dat");
  std::string caption(title);
  caption += " 『";
  caption += Peek<KeyPlan>(PathOf(drive.projectFolder.view(), "kpl.dat")).buildingName.view();
  return caption += "』";
}
