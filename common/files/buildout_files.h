// Build-out lines of members: one index record for each placed member, the lines in F-TRN.DAT
#pragma once
#include <optional>
#include <string>

#include "common/files/record_files.h"

class BuildoutFiles {
 public:
  BuildoutFiles(Owner owner, std::string indexFile, std::string lineFile);  // full names; opened at the first use
  std::optional<BuildoutIndexRecord> ReadIndex(int record);                 // 1-based, as its placement record
  bool WriteIndex(int record, const BuildoutIndexRecord& index);
  std::optional<BuildoutLineRecord> ReadLine(int line);  // 1 to 90000
  bool WriteLine(int line, const BuildoutLineRecord& text);
  int LineCount();
  int NextFreeLine();  // 0: the file is full
  bool BlankLine(int line);

 private:
  platform::File& Index();
  platform::File& Lines();
  Owner owner_;
  std::string indexName_, lineName_;
  platform::File index_, lines_;
};
