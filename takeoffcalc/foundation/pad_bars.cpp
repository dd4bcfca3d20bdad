#include <cmath>

#include "takeoffcalc/foundation/pad_group.h"

namespace pad {
namespace {

struct Listed {  // bars of a section that stand under one name
  std::size_t first, last;
  int name, position;
};
constexpr Listed kBases{0, 1, kBaseBar, kBaseShape}, kSkirts{2, 3, kSkirtBar, kSkirtShape}, kDiagonals{4, 4, kDiagonalBar, kCrossedShape},
    kOthers{5, 7, kOtherBar, 0};

void AddBars(TakeoffEngineState& e, CountedBars<I32> bars, const FootingBarEnd& word, Mm length, int members, const Listed& as) {
  const int diameter = bars.Diameter();
  const BarEnd end = EndOf(e, word, diameter);
  BarPart bar;
  bar.members = members;
  bar.length = length;
  bar.end1 = 2 * end.hook;
  bar.end2 = 2 * end.length;
  bar.perMember = bars.Count();
  bar.nameCode = as.name;
  bar.positionCode = as.position;
  AddBaseBar(e, diameter, bar);
}

void AddBars(TakeoffEngineState& e, const PadGroup& group, const Listed& as) {
  for (std::size_t i = as.first; i <= as.last; ++i)
    AddBars(e, group.section.bars[i], group.section.barEnd[i], WithinReach(group.section.barLength[i]), e.group.count, as);
}

// They follow both slopes and go down both sides of the base
void AddSlopeBars(TakeoffEngineState& e, const PadGroup& group, std::size_t i, Mm base, Mm top, int members, bool explain) {
  const Mm run = RoundHalfUp((base - top) * 0.5), slant = RoundToTens(std::hypot(run, group.slope));
  const Mm length = WithinReach(2LL * slant + 2LL * group.height + top);
  const std::size_t rows = e.rows.bars.size();
  AddBars(e, group.section.bars[i], group.section.barEnd[i], length, members, kSkirts);
  if (!explain || e.rows.bars.size() == rows) return;
  FormulaText text(" D");
  text.Number(group.section.bars[i].Diameter()).Text("  ").Metres(length).Text("=").Metres(top).Text("+2").Times();
  text.Text("(").Metres(slant).Text("+").Metres(group.height).Text(")  ! ");
  AddSlant(text, slant, run, group.slope).Text("  ! ").Metres(run).Text("=(").Metres(base).Text("-").Metres(top).Text(")/2");
  text.Flush(e, Column::Bars);
}

void AddUprights(TakeoffEngineState& e, const PadGroup& group, Mm length, int members) {
  const auto across = [&](double side) {
    return std::int64_t{CountAtPitch(static_cast<Mm>(side + 1e-6), group.section.verticalBarPitch, kHoops)};
  };
  const double square = std::sqrt(group.area) * 1000;
  BarPart bar;
  bar.members = members;
  bar.length = length;
  bar.perMember = WithinReach(group.shape == ColumnShape::Rectangle ? across(group.a) * across(group.b) : across(square) * across(square));
  bar.nameCode = kTie;
  bar.positionCode = kSpacerShape;
  AddBaseBar(e, group.section.verticalBarDiameter.Diameter(), bar);
}

}  // namespace

void AddBaseBars(TakeoffEngineState& e, const PadGroup& group) {
  if (!e.run.materials.bars) return;
  const bool rectangle = group.shape == ColumnShape::Rectangle;
  const auto add = [&](std::initializer_list<Listed> lists) {
    for (const Listed& bars : lists) AddBars(e, group, bars);
    MergeTrailingBarRows(e.rows.bars);
  };
  add({kBases});
  if (group.slope == 0 || !rectangle) add({kSkirts});  // else they follow the slopes
  add({kDiagonals, kOthers});
  AddBars(e, group.section.perimeterBars, {}, RoundHalfUp(group.perimeter * 1000), e.group.count,
          {0, 0, kPerimeterBar, rectangle ? kRingShape : 0});
  if (group.slope == 0) AddUprights(e, group, group.height, e.group.count);
}

void AddUpperBars(TakeoffEngineState& e, const PadGroup& group, Head head, int members, double upperVolume) {
  if (!e.run.materials.bars || group.slope == 0) return;
  if (group.shape == ColumnShape::Rectangle) {
    AddSlopeBars(e, group, 2, group.a, head.a, members, true);
    AddSlopeBars(e, group, 3, group.b, head.b, members, group.a != group.b || head.a != head.b);
    MergeTrailingBarRows(e.rows.bars);
  }
  if (group.area != 0) AddUprights(e, group, group.height + RoundToTens(upperVolume / group.area * 1000), members);
}

}  // namespace pad
