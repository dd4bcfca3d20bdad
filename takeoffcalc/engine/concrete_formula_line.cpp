#include "takeoffcalc/engine/concrete_formula_line.h"

#include "common/core/number.h"
#include "common/core/sjis.h"
#include "common/geometry/number_texts.h"

namespace engine {

using namespace takeoff;

void ConcreteFormulaLine::SetSection(std::string_view name) { section_ = CutText(name, 9); }

void ConcreteFormulaLine::AddSizes(Mm a, Mm b, Mm c) {
  AddText(FormatThousandths(a) + '*' + FormatThousandths(b) + '*' + FormatThousandths(c));
}

// "!" marks an auxiliary formula: it stands in a field of its own, unless there is nothing to speak of before or after it.
void ConcreteFormulaLine::AddFormulaLines(const std::vector<std::string>& lines) {
  constexpr std::size_t kIndent = 5, kLeastAfter = 15, kLine = 54;
  for (const std::string& line : lines) {
    const std::size_t mark = std::min(line.find('!'), line.size());
    if (mark <= kIndent) {
      AddText(line);
      continue;
    }
    const std::string_view before = std::string_view(line).substr(0, mark);
    AddText(before.front() == ' ' ? before.substr(1) : before);
    if (mark < line.size() && kLine - mark - 1 > kLeastAfter) AddText("     !" + line.substr(mark + 1));
  }
}

void ConcreteFormulaLine::AddText(std::string_view text) {
  if (texts_.size() == 5) return;  // there are no more fields
  std::string& added = texts_.emplace_back(CutText(text, 59));
  TrimTrailingBlanks(added);
}

std::string ConcreteFormulaLine::Fields() const {
  std::string fields = section_;
  for (std::size_t i = 0; i < 5; ++i) fields.append(1, ',').append(i < texts_.size() ? texts_[i] : "");
  return fields;
}

}  // namespace engine
