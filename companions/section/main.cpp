// One source for the eight programs that register sections
#include <string_view>

#include "common/records/member_files.h"
#include "companions/section/section_window.h"

int main() {
  int kind = 0;
  while (kSectionFiles[kind].program != std::string_view(PROGRAM_NAME ".exe")) ++kind;
  const auto frame = StartSection(kind);
  if (!frame) return 0;
  frame->Create();
  return platform::Run();
}
