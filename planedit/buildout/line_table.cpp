#include "planedit/buildout/line_table.h"

#include <algorithm>

namespace plan {

using namespace takeoff;

BuildoutLineTable::BuildoutLineTable(const MemberLines& stored) {
  std::ranges::copy_if(
      stored, lines_.begin(), [](int kind) { return IsComputed(kind) || IsByHand(kind); }, &BuildoutLineRecord::kind);
}

bool BuildoutLineTable::IsEmpty() const {
  return std::ranges::all_of(lines_, [](const BuildoutLineRecord& line) { return line.kind == kBlankLine; });
}

bool BuildoutLineTable::HasHandLines() const { return std::ranges::any_of(lines_, IsByHand, &BuildoutLineRecord::kind); }

bool BuildoutLineTable::HasRoom(int kind, int row) const {
  const auto inBlock = IsByHand(kind) ? IsByHand : IsComputed;
  const auto others = std::ranges::count_if(lines_, inBlock, &BuildoutLineRecord::kind) - inBlock((*this)[row].kind);
  return static_cast<std::size_t>(others) < kBlockLines;
}

void BuildoutLineTable::InsertLine(int row) {
  if (row >= kLastMoved) return;
  std::shift_right(lines_.begin() + row, lines_.begin() + kBlockLines, 1);
  (*this)[row] = {};
}

void BuildoutLineTable::DeleteLine(int row) {
  if (row >= kLastMoved) return;
  std::shift_left(lines_.begin() + row, lines_.begin() + kBlockLines, 1);
  (*this)[kLastMoved] = {};
}

void BuildoutLineTable::ReplaceComputed(const BuildoutSheet& sheet) {
  MemberLines lines = SplitLinesByKind();
  std::ranges::copy(sheet.lines, lines.begin());
  *this = BuildoutLineTable(lines);
}

MemberLines BuildoutLineTable::SplitLinesByKind() const {
  MemberLines split{};
  std::size_t computed = 0, byHand = kBlockLines;
  for (const BuildoutLineRecord& line : lines_) {
    if (IsComputed(line.kind) && computed < kBlockLines) split[computed++] = line;
    if (IsByHand(line.kind) && byHand < split.size()) split[byHand++] = line;
  }
  return split;
}

}  // namespace plan
