// Build-out lines of members: one index record for each placed member, the lines in F-TRN.DAT
#pragma once
#include <optional>
#include <span>
#include <string>

#include "common/files/record_files.h"

class BuildoutFiles {
 public:
  static constexpr int kMostLines = 90000;

  BuildoutFiles(Owner owner, std::string indexFile, std::string lineFile);  // full names; opened at the first use
  std::optional<BuildoutIndexRecord> ReadIndex(int record);                 // 1-based, as its placement record
  std::vector<BuildoutIndexRecord> ReadIndexes(int first, int count);       // of a storey; empty: told
  bool WriteIndex(int record, const BuildoutIndexRecord& index);
  std::optional<BuildoutLineRecord> ReadLine(int line);      // 1 to 90000; none beyond the last one
  bool WriteLine(int line, const BuildoutLineRecord& text);  // an existing one or the next free one
  bool WriteLines(int first, std::span<const BuildoutLineRecord> texts);
  bool OpenLines();  // at once, and again after a failure; false is not told
  int LineCount();
  bool BlankLine(int line);
  bool FillUpTo(int line);  // a file that has lost its end, with blank lines: their numbers still belong to members

 private:
  struct Shared {  // told once when it cannot be opened
    std::string name;
    platform::File file;
    bool tried = false;
  };
  platform::File& Opened(Shared& shared);
  bool Transfer(Shared& shared, bool write, int number, std::span<std::byte> record);
  Owner owner_;
  Shared index_, lines_;
};
