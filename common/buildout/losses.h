// What placed members have lost in files that were cut short or zeroed in part. It is known by what no save leaves behind: a
// blank record between members, a build-out without its index, a line in use that is blank.
#pragma once
#include <string>
#include <vector>

#include "common/files/change_together.h"
#include "common/records/member_files.h"

namespace takeoff {

struct Loss {
  enum What {
    kMember,         // its whole record
    kIndex,          // the way to its lines
    kOwnLines,       // entered by hand, or fixed
    kComputedLines,  // a take-off works them out again
  } what;
  const PlacementFile* kind;
  int storey;               // 0: the foundation storey
  std::string member = {};  // "C1 (X1, Y2+3000)"

  const char* File() const;  // that is to blame
};

struct Losses {
  std::vector<Loss> all;
  int highestLine = 0;             // that an index holds, also for the next member: new lines must come after it
  const char* unopened = nullptr;  // a file that is missing or in use; nothing is known then
  const char* cutIndex = nullptr;  // an index file that ends before its members' blocks

  bool AreForGood() const;                      // some of them: only the estimator can make up for it
  std::string Text(const KeyPlan& plan) const;  // for a box: what is lost, and the way out
};

Losses FindLosses(std::string_view folder, const KeyPlan& plan, const ChangeTogether::Held& held = {});  // tells nothing
bool AnyLineIsInUse(std::string_view folder);  // by the indexes alone, which the plan editor does not keep open

}  // namespace takeoff
