#include <optional>

#include "common/bars/bars.h"
#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"
#include "takeoffcalc/columns/column_group.h"

namespace columns {
namespace {

constexpr int kSpirals[] = {18, 19}, kPieceHoop = 20;

struct HoopSet {
  int kind = 0, diameter = 0, group = 0, size = 0;
  Mm piece = 0, pitch = 0;
  int pieces = 0;
};

std::optional<HoopSet> SetOf(const EstimationSpec& spec, const ColumnSectionRecord& section, std::size_t i) {
  const BarWord& word = section.hoops[i];
  HoopSet set{
      word.bars.Kind(),          word.bars.Diameter(), word.group, 0, section.hoopPiece[i].length, section.hoopPitch[i].Millimetres(),
      section.hoopPiece[i].count};
  set.size =
      set.group >= 5 ? FindHighStrengthDiameterIndex(set.diameter, set.group - 5, spec) : FindDiameterIndex(set.diameter, set.group, spec);
  if (set.diameter == 0 || set.size == 0 || set.piece == 0) return {};
  return set;
}

int Product(std::int64_t a, std::int64_t b) { return WithinReach(a * b); }

void AddRow(TakeoffEngineState& e, const HoopSet& set, int count, int members, int pieces, int name) {
  const HoopShape shape = ColumnHoop(set.kind);
  BarPart row;
  row.code = BarCode{set.group, shape.barKind, set.size}.Word();
  row.members = members;
  row.length = set.piece;
  row.perMember = count;
  row.nameCode = name;
  row.positionCode = shape.position;
  row.pieces = Product(pieces, members);
  row.metres = BarMetres(row, members > 0 ? StockRule::OnTotal : StockRule::Never, StockFromSize(e.options));
  if (row.metres != 0) e.rows.AddBar() = row;
}

void AddHoops(TakeoffEngineState& e, const HoopSet& set, int count) {
  const bool byPieces = set.pieces != 0 && ColumnHoop(set.kind).countsPieces;
  if (byPieces) {
    AddRow(e, set, count, e.group.count, Product(set.pieces, count), kWeldedHoop);
  } else {
    AddRow(e, set, Product(count, std::max(set.pieces, 1)), e.group.count, 0, kHoop);
  }
}

// Where the column below is wider, its last hoop is stronger
void AddNarrowingHoop(TakeoffEngineState& e, const HoopSet& set) {
  using enum BendRules::Shear;
  const int rule = e.spec.bend.shear[BendRules::kColumnNarrows];
  const int diameter = rule == kOneMore ? set.diameter : NextLargerSize(set.diameter);
  if (set.group >= 5 || rule < kStrongerForD10 || rule > kStronger || (rule == kStrongerForD10 && set.diameter != 10)) return;
  HoopSet stronger = set;
  stronger.size = FindDiameterIndex(diameter, set.group, e.spec);
  if (stronger.size == 0) return;
  if (rule != kOneMore) AddRow(e, set, 1, -e.group.count, set.pieces, kStrongerHoop);
  AddRow(e, stronger, 1, e.group.count, set.pieces, kStrongerHoop);
}

}  // namespace

void AddHoops(TakeoffEngineState& e, const ColumnGroup& group) {
  const ColumnHeights& heights = group.Heights();
  std::optional<HoopSet> outer;  // of the general zone, round the main bars
  for (std::size_t i = 0; i < 4 && !heights.supported && heights.clear > 0; ++i) {
    const std::optional<HoopSet> set = SetOf(e.spec, group.section, i);
    if (!set || set->pitch == 0) continue;
    const bool spiral = std::ranges::find(kSpirals, set->kind) != std::end(kSpirals);
    AddHoops(e, *set, CountAtPitch(heights.clear, set->pitch, kHoops) + (spiral ? 3 : 0));
    if (!outer && ((set->kind >= 1 && set->kind <= 11) || set->kind == 17 || set->kind == kPieceHoop)) outer = set;
  }
  const ColumnSectionRecord* below = heights.below ? heights.below->section : nullptr;
  const bool narrower = below && (below->sizeX > group.section.sizeX || below->sizeY > group.section.sizeY);
  if (e.storey >= 3 && outer && narrower) AddNarrowingHoop(e, *outer);

  const Mm jointZone = heights.supported ? heights.clear : heights.headBand;
  for (std::size_t i = 4; i < 6 && jointZone > 0; ++i) {
    const std::optional<HoopSet> set = SetOf(e.spec, group.section, i);
    if (set && set->pitch != 0) AddHoops(e, *set, CountAtPitch(jointZone, set->pitch, kHoops) - (heights.supported ? 0 : 1));
  }
}

void AddCageBars(TakeoffEngineState& e, const ColumnGroup& group) {
  constexpr int kWithDeduction = 1, kCorners = 4;
  const ColumnPlacementRecord& record = *group.First().record;
  const ColumnHeights& heights = group.Heights();
  if (heights.above || record.cageType == 0) return;
  const Mm headDepth = record.cageType != kWithDeduction ? 0 : heights.supported ? heights.support.part : heights.deepestJoint;
  const int stock = StockFromSize(e.options);

  const auto row = [&](const BarWord& bar, int members, Mm length, Mm ends, int count, int name, int position) {
    const int diameter = bar.bars.Diameter(), size = diameter == 0 ? 0 : FindDiameterIndex(diameter, bar.group, e.spec);
    if (size == 0 || length <= 0) return;
    BarPart part;
    part.code = BarCode{bar.group, BarCode::kOrdinary, size}.Word();
    part.members = members;
    part.length = length;
    part.end1 = part.end2 = ends;
    part.perMember = count;
    part.nameCode = name;
    part.positionCode = position;
    part.metres = BarMetres(part, members > 0 ? StockRule::OnTotal : StockRule::Never, stock);
    if (part.metres != 0) e.rows.AddBar() = part;
  };
  const BarWord &first = group.section.mainBars[0][0], &second = group.section.mainBars[0][2];
  const auto cage = [&](const BarWord& bar, int count, Mm width) {
    const double lap =
        EvaluateLengthSpec(e.spec, e.spec.column.lap, {.diameter = bar.bars.Diameter(), .strength = e.group.strength, .group = bar.group});
    row(bar, e.group.count, width, static_cast<Mm>(lap) + headDepth, count, kCageBar, kCageShape);
  };
  cage(first, record.cageBarsAcross[0].value, group.First().box.Width());
  cage(second, record.cageBarsAcross[1].value, group.First().box.Width());
  cage(first, record.cageBarsAlong[0].value, group.First().box.Depth());
  cage(second, record.cageBarsAlong[1].value, group.First().box.Depth());
  if (record.cageType != kWithDeduction) return;

  // The main bars end below the cage: the corner bars at the head, the others ten diameters above its underside
  const int firstBars = first.bars.Count(), secondBars = second.bars.Count();
  const int firstCorners = std::min(firstBars, kCorners), secondCorners = std::min(secondBars, kCorners - firstCorners);
  const auto deduct = [&](const BarWord& bar, int count, Mm length) {
    row(bar, -e.group.count, length, 0, count, kColumnBar, kUprightShape);
  };
  deduct(first, firstCorners, headDepth);
  deduct(second, secondCorners, headDepth);
  deduct(first, firstBars - firstCorners, headDepth - 10 * first.bars.Diameter());
  deduct(second, secondBars - secondCorners, headDepth - 10 * second.bars.Diameter());
}

}  // namespace columns
