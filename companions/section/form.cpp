#include "companions/section/form.h"

#include <algorithm>

namespace {

std::string Trimmed(std::string text) {  // the rows below a heading begin with blanks
  while (text.starts_with("　")) text.erase(0, 2);
  return text;
}

bool LacksLength(const Row& row, const Cell& cell, const SectionImage& section) {  // without which its bars would count as nothing
  if (cell.kind == Cell::Hoops) return section.Word(cell.at) % 0x10000 % 100 != 0 && section.Word(cell.with) % 0x10000 == 0;
  const Cell& bars = row.cells[0];
  const bool ofBars = bars.kind == Cell::Bars || bars.kind == Cell::Ties;
  return ofBars && (cell.kind == Cell::Millimetres || cell.wholeBar) && section.Word(bars.at) != 0 && section.Word(cell.at) == 0;
}

// Bars that stand in the same place of each field of a row are taken off as one kind, which has one diameter.
bool ChangesDiameter(const Row& row, const Cell& cell, const SectionImage& section) {
  const auto differ = [&](int one, int other) {
    const auto size = [](int word) { return std::pair{word >> 16, (word & 0xFFFF) % 100}; };
    return one != 0 && section.Word(one) != 0 && section.Word(other) != 0 && size(section.Word(one)) != size(section.Word(other));
  };
  return cell.kind == Cell::Bars && std::any_of(row.cells, &cell, [&](const Cell& before) {
           return before.kind == Cell::Bars && (differ(before.at, cell.at) || differ(before.with, cell.with));
         });
}

}  // namespace

const Row& Form::RowAt(int row) const {
  const auto at = static_cast<std::size_t>(row);
  return PageOf(row) == Page::Common ? common[at] : details[at - common.size()];
}

const Form& FormOf(int sectionFile) {
  const Form* const forms[] = {
      &kIsolatedFootingForm, &kContinuousFootingForm, &kFoundationBeamForm, &kColumnForm, &kBeamForm, &kBeamForm, &kSlabForm, &kWallForm};
  return *forms[sectionFile];
}

std::string FaultOf(const CellTexts& texts, const Row& row, const Cell& cell, const SectionImage& section) {
  if (cell.IsList()) return row.needed(section) && section.Word(cell.at) == 0 ? Trimmed(row.label) + "を選択して下さい。" : "";
  if (LacksLength(row, cell, section)) return "１本の長さを入力して下さい。";
  if (ChangesDiameter(row, cell, section)) {
    const std::string fault = "端部と中央で、径をそろえて下さい。";
    return cell.with ? fault + "\n\n別の径は、＋ の後に入力します。　例：4-D25 と +3-D22" : fault;
  }
  const std::string text = texts.Read(cell, section);
  if (text.empty()) return row.needed(section) ? Trimmed(row.label) + "を入力して下さい。" : "";
  SectionImage tried = section;
  return texts.Write(cell, text, tried);
}
