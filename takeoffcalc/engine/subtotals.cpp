#include "takeoffcalc/engine/subtotals.h"

#include <algorithm>

#include "common/core/number.h"

namespace engine {

namespace {

// The place of a size among the group's sixteen tally columns, from 0. The first eight stand on the first line; the second
// one begins with the high-strength bars. -1: not tallied.
int TallyColumn(const EstimationSpec& spec, int group, int size) {
  constexpr int kFirstLine = EstimationSpec::kStandardDiameters;
  const int highStrength = spec.highStrengthCount[group];
  if (const int product = size - kFirstHighStrengthSize; product >= 0)
    return product < std::min(highStrength, EstimationSpec::kHighStrengthBars) ? kFirstLine + product : -1;
  if (size < 1 || size > EstimationSpec::kDiameters) return -1;
  const int diameter = Number(spec.diameter[group][size - 1].view());
  for (int column = 0; diameter > 0 && column < EstimationSpec::kTallyColumns; ++column)
    if ((column < kFirstLine || column >= kFirstLine + highStrength) && Number(spec.tallyColumn[group][column].view()) == diameter)
      return column;
  return -1;
}

template <class Sums>
std::size_t NextUsed(const Sums& sums, std::size_t from) {
  while (from < sums.size() && !sums[from].used) ++from;
  return from;
}

template <class Sums>
bool AnyUsed(const Sums& sums) {
  return NextUsed(sums, 0) < sums.size();
}

}  // namespace

void Subtotals::Add(const ConcretePart& part) {
  if (part.kind >= 1 && part.kind <= 8) concrete_[static_cast<std::size_t>(part.kind) - 1].Add(part.m3);
}

void Subtotals::Add(const FormworkPart& part) {
  if (part.kind >= 1 && part.kind <= 12) formwork_[static_cast<std::size_t>(part.kind) - 1].Add(part.m2);
}

bool Subtotals::Add(const BarPart& part, const EstimationSpec& spec) {
  constexpr int kColumnOfMarked = 7;
  auto [group, kind, size] = BarCode::Of(part.code);
  if (kind != BarCode::kMarked && size == 0) return true;  // no bar
  if (group >= kGroups) group -= kGroups;
  if (group < 0 || group >= kGroups || (kind > BarCode::kWelded && kind != BarCode::kMarked)) return false;
  const int column = kind == BarCode::kMarked ? kColumnOfMarked : TallyColumn(spec, group, size);
  if (column < 0) return false;

  const int line = column / kColumns;
  const auto place = static_cast<std::size_t>(column % kColumns);
  auto& sums = bars_[static_cast<std::size_t>(group)];
  const auto add = [&](int code, double value) -> BarSum& {
    BarSum& sum = sums[static_cast<std::size_t>(code + line * kSecondLine) - 1];
    sum.used = true;
    sum.values[place] += value;
    return sum;
  };
  add(kind == BarCode::kMarked ? kMarkedLengths : kind == BarCode::kSpiral ? kSpirals : kLengths, part.metres);
  if (kind == BarCode::kWelded && part.pieces != 0) add(kWelds, part.pieces);
  if (part.welds != 0) {
    BarSum& welds = add(part.unequalWelds ? kUnequalWelds : kEqualWelds, part.welds * 0.5);  // two bars share a weld
    welds.used = welds.values != decltype(welds.values){};                                   // deductions may leave none
  }

  Pieces& pieces = pieces_[static_cast<std::size_t>(group)][static_cast<std::size_t>(line)];
  pieces.joints[place] += part.joints;
  pieces.plates[place] += part.plates;
  return true;
}

std::vector<Subtotals::Line> Subtotals::Lines() const {
  std::vector<Line> lines;
  const bool bars = std::any_of(bars_.begin(), bars_.end(), [](const auto& group) { return AnyUsed(group); });
  std::size_t concrete = NextUsed(concrete_, 0), formwork = NextUsed(formwork_, 0);
  for (std::size_t group = 0; group < bars_.size(); ++group) {
    std::size_t code = NextUsed(bars_[group], 0);
    const bool alone = !bars && group == 0 && (concrete < concrete_.size() || formwork < formwork_.size());
    if (code == bars_[group].size() && !alone) continue;
    lines.push_back({static_cast<int>(group), true, {}});
    while (concrete < concrete_.size() || formwork < formwork_.size() || code < bars_[group].size()) {
      TakeoffSubtotalRecord record = {};
      if (concrete < concrete_.size()) {
        record.concreteKind = static_cast<int>(concrete) + 1;
        record.concreteVolume = concrete_[concrete].value;
        concrete = NextUsed(concrete_, concrete + 1);
      }
      if (formwork < formwork_.size()) {
        record.formworkKind = static_cast<int>(formwork) + 1;
        record.formworkArea = formwork_[formwork].value;
        formwork = NextUsed(formwork_, formwork + 1);
      }
      if (code < bars_[group].size()) {
        record.rowCode = static_cast<std::uint16_t>(code + 1);
        record.barGroup = static_cast<std::uint16_t>(group);
        std::copy_n(bars_[group][code].values.begin(), kColumns, record.bars);
        if (KindOf(record.rowCode) == kLengths) {
          const Pieces& pieces = pieces_[group][OnSecondLine(record.rowCode)];
          std::copy_n(pieces.joints.begin(), kColumns, record.mechanicalJoints);
          std::copy_n(pieces.plates.begin(), kColumns, record.anchorPlates);
        }
        code = NextUsed(bars_[group], code + 1);
      }
      lines.push_back({static_cast<int>(group), false, record});
    }
  }
  return lines;
}

}  // namespace engine
