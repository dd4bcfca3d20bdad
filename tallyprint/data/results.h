// What the take-off has written, for the lists that print it line by line
#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "common/records/tally.h"
#include "tallyprint/data/session.h"

template <class R>
class Records {  // a file of numbered records
 public:
  explicit Records(std::vector<R> records = {}) : records_(std::move(records)) {}
  const R* Find(int number) const {  // from 1; nullptr: there is none
    return number >= 1 && static_cast<std::size_t>(number) <= records_.size() ? &records_[static_cast<std::size_t>(number) - 1] : nullptr;
  }

 private:
  std::vector<R> records_;
};
using SubtotalRecords = Records<TakeoffSubtotalRecord>;

struct DetailVolume {
  DetailPageMap map;
  Records<TakeoffDetailRecord> details;  // a position list has the line type 2: Position()
  SubtotalRecords subtotals;
  Records<TakeoffFormulaRecord> formulas;
};
std::unique_ptr<DetailVolume> LoadDetailVolume(Owner owner, Folder folder, int volume);  // 1 to 10, 99. None: told, no report
TakeoffPositionRecord Position(const TakeoffDetailRecord& record);

class TallySubtotals {  // the records behind the member lines of the intermediate tables
 public:
  TallySubtotals(Owner owner, Folder folder) : owner_(owner), folder_(folder) {}
  const TakeoffSubtotalRecord* Find(const IntermediateTallyTable::Row& line);  // nullptr: none; a missing file is told once
  const TakeoffSubtotalRecord* FindBuildout(int record);                       // in the build-out tables all lie in one file

 private:
  struct File {
    const char* name;
    std::optional<SubtotalRecords> records = {};  // once it was asked for
  };
  const TakeoffSubtotalRecord* Find(File& file, int record);
  Owner owner_;
  std::string folder_;
  File takeoff_{"d-mid.dat"}, volume99_{"d-m99.dat"}, buildouts_{"f-mid.dat"};
};

struct BuildoutMember {
  int kind = 0;                // 1 column, 2 beam, 3 slab, 6 wall
  std::string name;            // of its section
  int kindCode = 0;            // as on position lists: 401 "傾斜柱" and so on; 0 also while planedit keeps the members
  int page = 0, sequence = 0;  // in the detail list; 0: it is not there
};
struct BuildoutList {
  BuildoutPageMap map;
  Records<BuildoutLineRecord> lines;
  SubtotalRecords subtotals;
  std::map<int, BuildoutMember> members;  // by the number beside a title (kind 5) in the map
};
std::string Comment(const BuildoutLineRecord& line);                         // of a line that has nothing else
std::unique_ptr<BuildoutList> LoadBuildoutList(Owner owner, Folder folder);  // none: told, no report
