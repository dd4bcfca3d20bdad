// How the concrete of a storey's members came about, as the take-off has left it in conc_a.csv
#pragma once
#include <array>
#include <map>
#include <string>
#include <vector>

#include "common/files/record_files.h"
#include "plan/model/members.h"

namespace planprint {

struct MemberFormulas {
  std::string code;                // the name of its section
  std::vector<std::string> texts;  // the first, and those of the other four that are not empty
};

class FormulaStore {
 public:
  using Members = std::map<int, MemberFormulas>;  // by their number in the detail list

  bool Read(Owner owner, Folder folder, int storey);  // without the file there are none; false: told
  void Select(std::string_view lines, int storey);    // those of this storey that are well formed
  const Members& Of(plan::MemberKind kind) const { return kinds_[static_cast<std::size_t>(kind) - 1]; }

 private:
  void Parse(std::string_view line, int storey);
  std::array<Members, 6> kinds_;
};

}  // namespace planprint
