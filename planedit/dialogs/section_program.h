// A program of the suite that is started from a dialog and answers to it: it registers sections, or carries their changes into
// the project
#pragma once
#include "common/records/key_plan.h"
#include "common/records/member_files.h"
#include "platform/desktop.h"

class SectionProgram {
 public:
  enum Mode { Provisional, Actual };
  static constexpr int kSectfixDone = 915;     // the word of its UM_REFRESH
  static constexpr int kWatchInterval = 1000;  // ms between two looks whether it still runs

  // The answers come as UM_SECTION_REGISTERED and UM_REFRESH. False: told, it does not run.
  bool Start(platform::Window listener, const SectionFile& file, Mode mode);
  bool StartSectfix(platform::Window listener);  // the storey's files must be closed
  bool StartFitsect(platform::Window listener);  // it answers with UM_FITTINGS_CLOSED
  bool Runs() const { return platform::Runs(process_); }
  void Raise(const KeyPlan& building) const;
  void End(const KeyPlan& building) const;  // asks it to close
  const SectionFile* File() const { return file_; }

 private:
  bool StartFor(platform::Window listener, const char* program, const char* errorCaption, Mode mode);
  platform::Window Find(const KeyPlan& building) const;
  const SectionFile* file_ = nullptr;
  const char* title_ = nullptr;  // of its window, before the building's name
  int process_ = 0;
};
