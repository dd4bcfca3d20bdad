// The sixty lines of one member as the estimator sees them: those worked out and those by hand in any order
#pragma once
#include "common/buildout/buildout_sheet.h"
#include "common/buildout/line_store.h"

namespace plan {

class BuildoutLineTable {
 public:
  static constexpr int kLines = 2 * takeoff::kBlockLines;
  static constexpr int kLastMoved = takeoff::kBlockLines - 1;  // lines are inserted and deleted among the first thirty only

  BuildoutLineTable() = default;
  explicit BuildoutLineTable(const takeoff::MemberLines& stored);  // one after the other from the first row

  BuildoutLineRecord& operator[](int row) { return lines_[static_cast<std::size_t>(row)]; }
  const BuildoutLineRecord& operator[](int row) const { return lines_[static_cast<std::size_t>(row)]; }
  bool IsEmpty() const;
  bool HasHandLines() const;
  bool HasRoom(int kind, int row) const;  // in the block of that kind, when this row becomes one of it

  void InsertLine(int row);  // the thirtieth is lost
  void DeleteLine(int row);
  void ReplaceComputed(const takeoff::BuildoutSheet& sheet);  // the hand lines follow them

  takeoff::MemberLines SplitLinesByKind() const;  // as they are stored

 private:
  takeoff::MemberLines lines_{};
};

}  // namespace plan
