// Main bars run from storey to storey. At its head and at its foot each one is joined to an equal bar, ends, or is joined to a
// bar of another size; together that makes its length.
#include "common/bars/bars.h"
#include "common/rules/lengths.h"
#include "common/rules/splices.h"
#include "takeoffcalc/columns/column_group.h"
#include "takeoffcalc/engine/project_snapshot.h"

namespace columns {
namespace {

constexpr Mm kJointHeight = 1000;  // above the floor, where a bar meets one of another size
enum Lists { kHead = 0, kFoot = 1 };

struct BarLine {  // equal bars of a column
  int bars = 0, diameter = 0, group = 0;
  bool SameSize(const BarLine& other) const { return diameter == other.diameter && group == other.group; }
};
using Lines = std::array<BarLine, 2>;

enum Joint { kJoined, kEnds, kOtherSize, kJoints };
constexpr std::array kEveryJoint{kJoined, kEnds, kOtherSize};
using Joints = std::array<int, kJoints>;  // how many bars of a line

// The lines of one column against those of the next: the first with the first, then with the second
std::array<Joints, 2> Match(Lines lower, Lines upper, bool ofUpper, int mostDifference) {
  std::array<Joints, 2> joints{};
  for (std::size_t low = 0; low < 2; ++low) {
    for (std::size_t up = 0; up < 2; ++up) {
      BarLine &below = lower[low], &above = upper[up];
      const bool same = below.SameSize(above);
      if (!same && below.diameter - above.diameter > mostDifference) continue;
      const int matched = std::min(below.bars, above.bars);
      joints[ofUpper ? up : low][same ? kJoined : kOtherSize] += matched;
      below.bars -= matched;
      above.bars -= matched;
    }
  }
  for (std::size_t i = 0; i < 2; ++i) joints[i][kEnds] = (ofUpper ? upper : lower)[i].bars;
  return joints;
}

struct Piece {
  Mm length, end1, end2;
  Mm lap = 0;     // where it meets a bar of another size
  int welds = 0;  // the same
};

class MainBars {
 public:
  MainBars(TakeoffEngineState& e, const ColumnGroup& group)
      : e_(e), rules_(e.spec.column), heights_(group.Heights()), below_(group.columns[0].below), section_(group.section) {}
  void Add(std::size_t pass);

 private:
  using enum ColumnRules::Into;
  enum class Run { Whole, WholeFromOtherSize, Part };
  BarLine LineOf(const BarWord& word) const;
  Lines LinesOf(const ColumnSectionRecord& section, std::size_t pass, Lists list) const;
  Lines LinesOf(const PlacedColumn* column, int storey, std::size_t pass, Lists list) const;
  Mm Rule(LengthSpec rule, const BarLine& bar) const;
  bool Welded(const BarLine& bar) const { return IsWelded(e_.spec, WeldLimit::Columns, bar.group, bar.diameter); }
  Mm Lap(const BarLine& bar) const { return Welded(bar) ? 0 : Rule(rules_.lap, bar); }
  Mm LapBetween(const BarLine& a, const BarLine& b) const;
  Mm HeadAnchorage(const BarLine& head) const;
  Mm FootAnchorage(const BarLine& foot) const;
  void Splice(Piece& piece, const BarLine& bar, Run run) const;
  void AddLine(const BarLine& head, const BarLine& foot, Mm footLap, Joints atHead, Joints atFoot);
  void AddRows(const Piece& piece, int bars, const BarLine& bar, int name, const BarLine* hook, bool otherSize);

  TakeoffEngineState& e_;
  const ColumnRules& rules_;
  const ColumnHeights& heights_;
  const ColumnHeights* below_;
  const ColumnSectionRecord& section_;
  int hooks_ = 0;  // bars that may still end in one at the top of the building
};

BarLine MainBars::LineOf(const BarWord& word) const {
  const BarLine line{word.bars.Count(), word.bars.Diameter(), word.group};
  return line.bars != 0 && line.diameter != 0 && FindDiameterIndex(line.diameter, line.group, e_.spec) != 0 ? line : BarLine{};
}

Lines MainBars::LinesOf(const ColumnSectionRecord& section, std::size_t pass, Lists list) const {
  return {LineOf(section.mainBars[pass][list]), LineOf(section.mainBars[pass][list + 2])};
}

Lines MainBars::LinesOf(const PlacedColumn* column, int storey, std::size_t pass, Lists list) const {
  const auto* section = column ? e_.project->Section<ColumnSectionRecord>(column->record->section, storey) : nullptr;
  return section ? LinesOf(*section, pass, list) : Lines{};
}

Mm MainBars::Rule(LengthSpec rule, const BarLine& bar) const {
  return RoundHalfUp(EvaluateLengthSpec(e_.spec, rule, {.diameter = bar.diameter, .strength = e_.group.strength, .group = bar.group}));
}

Mm MainBars::LapBetween(const BarLine& a, const BarLine& b) const {
  const BarLine& thinner = a.diameter <= b.diameter ? a : b;
  const bool apart = thinner.diameter != 0 && a.group != b.group && std::abs(a.diameter - b.diameter) > e_.spec.splice.weldDifference;
  return apart ? Rule(rules_.lap, thinner) : Lap(thinner);
}

Mm MainBars::HeadAnchorage(const BarLine& head) const {
  if (!heights_.above) return 0;
  return std::max(Rule(rules_.anchorage[kStoreyAbove], head) - (heights_.supported ? 0 : heights_.deepestJoint),
                  Rule(rules_.added[kStoreyAbove], head));
}

Mm MainBars::FootAnchorage(const BarLine& foot) const {
  if (heights_.supported)
    return std::max(Rule(rules_.anchorage[kFooting], foot), Rule(rules_.added[kFooting], foot) + heights_.height + heights_.support.part);
  return std::max(Rule(rules_.anchorage[kStoreyBelow], foot),
                  Rule(rules_.added[kStoreyBelow], foot) + (below_ && !below_->supported ? RoundToTens(below_->deepestJoint) : 0));
}

void MainBars::Splice(Piece& piece, const BarLine& bar, Run run) const {
  double splices = CountGeneralSplices(e_.spec, bar.diameter, piece.length + piece.end1 + piece.end2);
  if (run == Run::Whole && !heights_.supported) splices = CountColumnSplices(e_.spec, heights_.height);
  if (run == Run::Whole && heights_.supported && piece.length + piece.end1 >= e_.spec.splice.foundationColumn.from * 100)
    splices += e_.spec.splice.foundationColumn.count * 0.1;

  if (!Welded(bar)) {
    if (run != Run::Whole || piece.lap == 0) piece.lap += TotalLap(splices, Lap(bar), LapRounding::Cut);
    piece.welds = 0;
  } else if (run == Run::WholeFromOtherSize && piece.lap != 0) {
    piece.welds = 0;
  } else {
    piece.lap = 0;
    piece.welds += RoundHalfUp(2 * splices);
  }
}

void MainBars::AddRows(const Piece& piece, int bars, const BarLine& bar, int name, const BarLine* hook, bool otherSize) {
  const int members = e_.group.count;
  const auto add = [&](int count, int position, Mm more) {
    if (count == 0) return;
    BarPart& row = e_.rows.AddBar();
    row.code = BarCode{bar.group, BarCode::kOrdinary, FindDiameterIndex(bar.diameter, bar.group, e_.spec)}.Word();
    row.members = members;
    row.length = piece.length;
    row.end1 = piece.end1;
    row.end2 = piece.end2 + more;
    row.lap = piece.lap;
    row.perMember = count;
    row.nameCode = name;
    row.positionCode = position;
    row.welds = WithinReach(std::int64_t{piece.welds} * count * members);
    row.unequalWelds = otherSize && e_.options.word[TakeoffOptions::UnequalWelds] != 0;
    if (!heights_.above && (e_.spec.columnPlates & EstimationSpec::kPlatesAtTop) != 0) row.plates += members * count;
    if (!heights_.below && (e_.spec.columnPlates & EstimationSpec::kPlatesAtFoundation) != 0) row.plates += members * count;
    row.metres = BarMetres(row, StockRule::PerBar, StockFromSize(e_.options));
  };
  const int hooked = hook && !heights_.above ? std::min(bars, hooks_) : 0;
  hooks_ -= hooked;
  if (hooked != 0) add(hooked, kHookedShape, static_cast<Mm>(HookLengthForAngle(e_.spec, 180, hook->diameter, hook->group)));
  add(bars - hooked, heights_.supported ? kFootedShape : kUprightShape, 0);
}

void MainBars::AddLine(const BarLine& head, const BarLine& foot, Mm footLap, Joints atHead, Joints atFoot) {
  int whole[kJoints][kJoints] = {};  // by foot and head
  for (const Joint h : kEveryJoint) {
    for (const Joint f : kEveryJoint) {
      if (!head.SameSize(foot)) continue;
      whole[f][h] = std::min(atHead[h], atFoot[f]);
      atHead[h] -= whole[f][h];
      atFoot[f] -= whole[f][h];
    }
  }
  const Mm toHead[kJoints] = {0, HeadAnchorage(head), kJointHeight}, toFoot[kJoints] = {0, FootAnchorage(foot), 0};
  const Mm joint = heights_.supported ? 0 : heights_.deepestJoint, half = std::max(heights_.height - joint, 0) / 2;
  const Mm through = heights_.supported ? 0 : heights_.height;  // a foundation column's bars are all anchorage
  const auto add = [&](Piece piece, int bars, const BarLine& bar, Run run, int name, bool mayHook) {
    if (bars == 0) return;
    piece.length = std::max(piece.length, 0);
    Splice(piece, bar, run);
    AddRows(piece, bars, bar, name, mayHook ? &head : nullptr, run == Run::WholeFromOtherSize);
  };

  for (const Joint f : kEveryJoint) {
    for (const Joint h : kEveryJoint) {
      const bool other = f == kOtherSize;
      add({through - (other ? kJointHeight : 0), toFoot[f], toHead[h], other || h == kOtherSize ? footLap : 0, other ? 2 : 0}, whole[f][h],
          head, other ? Run::WholeFromOtherSize : Run::Whole, kColumnBar, h == kEnds);
    }
  }
  for (const Joint h : kEveryJoint) {
    add({half + joint, toHead[h], Rule(rules_.headExtra, head), h == kOtherSize ? footLap : 0}, atHead[h], head, Run::Part, kColumnHeadBar,
        h == kEnds);
  }
  for (const Joint f : kEveryJoint) {
    const bool other = f == kOtherSize;
    add({half - (other ? kJointHeight : 0), toFoot[f], Rule(rules_.footExtra, foot), other ? footLap : 0, other ? 2 : 0}, atFoot[f], foot,
        Run::Part, kColumnFootBar, f == kEnds);
  }
}

void MainBars::Add(std::size_t pass) {
  const Lines feet = LinesOf(section_, pass, kFoot), heads = heights_.supported ? feet : LinesOf(section_, pass, kHead);
  const Lines below = LinesOf(heights_.below, e_.storey - 1, pass, below_ && below_->supported ? kFoot : kHead);
  const Lines above = LinesOf(heights_.above, e_.storey + 1, pass, kFoot);
  const auto atFoot = Match(below, feet, true, e_.spec.splice.weldDifference),
             atHead = Match(heads, above, false, e_.spec.splice.weldDifference);
  const Mm firstLap = LapBetween(below[0], feet[0]);
  const Mm footLap = firstLap == 0 ? 0 : std::max(firstLap, LapBetween(below[1], feet[0]));

  constexpr int kCorners = 4;
  const bool allHooked = rules_.allHooked != 0;
  hooks_ = kCorners;
  for (std::size_t line = 0; line < 2; ++line) {
    if (allHooked) hooks_ = atHead[line][kEnds];
    if (heads[line].diameter != 0 || feet[line].diameter != 0) AddLine(heads[line], feet[line], footLap, atHead[line], atFoot[line]);
  }
}

}  // namespace

void AddMainBars(TakeoffEngineState& e, const ColumnGroup& group) {
  MainBars bars(e, group);
  for (const std::size_t pass : {0u, 1u}) bars.Add(pass);
}

}  // namespace columns
