// Between a foundation beam and the footing under its end the concrete is filled up; within the footing the beam ends
#include "common/bars/beam_at_footings.h"

#include "takeoffcalc/beam/beam_group.h"
#include "takeoffcalc/engine/project_snapshot.h"

namespace beams {
namespace {

struct Joint {  // of equal crossings
  const FootingCrossing& at;
  int count;
  Mm width;                 // of the beam
  int leftKind, rightKind;  // formwork of its sides
  Mm Top() const { return std::abs(at.aboveTop); }
  Mm Base() const { return std::abs(at.aboveBase); }
  bool Filled() const { return at.aboveBase >= 0 && at.aboveTop >= 0; }
  // The beam's underside lies between the top of the footing and that of its base: it is filled on one part of the length
  bool IsSplit() const { return at.footing == FootingCrossing::kPad && at.aboveTop < 0 && at.aboveBase > 0; }
  Mm TopPart() const { return static_cast<Mm>(std::int64_t{Top()} * at.length / (Top() + Base())); }
  Mm BasePart() const { return static_cast<Mm>(std::int64_t{Base()} * at.length / (Top() + Base())); }
};

void WriteMean(FormulaText& text, Mm a, Mm b) {  // without "/2"
  if (a == 0 || b == 0) {
    text.Metres(std::max(a, b));
  } else {
    text.Text("(").Metres(a).Text("+").Metres(b).Text(")");
  }
}

void AddFill(TakeoffEngineState& e, int places, Mm width, Mm a, Mm b, Mm length) {
  if (a == b) {
    e.rows.AddConcrete({e.group.concreteKind, places, width, a, length, 0, CubicMetres(width, a, length) * places});
    return;
  }
  AddVolume(e, places, CubicMetres(width, a + b, length) / 2, [&](FormulaText& text) {
    text.Metres(width).Times();
    WriteMean(text, a, b);
    text.Times().Metres(length).Text("/2");
  });
}

void AddConcrete(TakeoffEngineState& e, const Joint& joint) {
  const Mm top = joint.Top(), base = joint.Base(), length = joint.at.length;
  if (joint.at.footing == FootingCrossing::kStrip) {
    if (joint.at.aboveTop < 0) AddFill(e, -joint.count, joint.width, top, top, length);
  } else if (joint.IsSplit()) {
    AddFill(e, -joint.count, joint.width, top, 0, joint.TopPart());
    AddFill(e, joint.count, joint.width, base, 0, joint.BasePart());
  } else {
    AddFill(e, joint.Filled() ? joint.count : -joint.count, joint.width, top, base, length);
  }
}

void AddSlope(TakeoffEngineState& e, int kind, int places, Mm a, Mm b, Mm length) {
  if (a == b) {
    AddFace(e, kind, places, a, length);
    return;
  }
  AddArea(e, kind, places, SquareMetres(a + b, length) / 2, [&](FormulaText& text) {
    WriteMean(text, a, b);
    text.Times().Metres(length).Text("/2");
  });
}

void AddFormwork(TakeoffEngineState& e, const Joint& joint) {
  const Mm top = joint.Top(), base = joint.Base(), length = joint.at.length, width = joint.width;
  const int count = joint.count;
  const auto onSides = [&](int places, Mm a, Mm b, Mm along) {
    if (joint.leftKind == joint.rightKind) return AddSlope(e, joint.leftKind, 2 * places, a, b, along);
    AddSlope(e, joint.leftKind, places, a, b, along);
    AddSlope(e, joint.rightKind, places, a, b, along);
  };
  if (joint.at.footing == FootingCrossing::kStrip) {
    if (joint.at.aboveTop < 0) onSides(-count, top, top, length);
  } else if (joint.IsSplit()) {
    onSides(-count, top, 0, joint.TopPart());
    AddSlope(e, kPlainFormwork, 2 * count, base, 0, joint.BasePart());
    AddFace(e, kPlainFormwork, count, base, width);
  } else if (!joint.Filled()) {
    onSides(-count, top, base, length);
  } else if (top != base) {
    onSides(count, top, base, length);
    AddFace(e, kPlainFormwork, count, base, width);
  } else {
    AddFace(e, kPlainFormwork, count, top, 2 * length + (joint.at.within ? 2 : 1) * width);
  }
}

std::string_view NameOf(const TakeoffEngineState& e, const FootingCrossing& crossing) {
  if (crossing.footing == FootingCrossing::kPad) return e.project->Section<IsolatedFootingSectionRecord>(crossing.section)->name.view();
  return e.project->Section<ContinuousFootingSectionRecord>(crossing.section)->name.view();
}

}  // namespace

void AddJointsWithFootings(TakeoffEngineState& e, const BeamGroup& group, Mm thickening) {
  constexpr int kFilled = '+', kTakenOff = '-', kHeading = '[';
  const PlacedBeam& first = group.Beam();
  const Mm width = group.sizes.MeanWidth(), depth = group.sizes.MeanDepth();
  const auto crossings = CrossingsOf(group.spans, group.storey.members, e.spec, thickening);
  if (crossings.empty()) return;
  const int heading = e.rows.CommonRows();
  e.rows.AddBlankRow();
  for (const auto& [at, count] : crossings) {
    const Joint joint{at, count, width, first.record->side1Formwork, first.record->side2Formwork};
    e.rows.PadToCommonRow();
    const int row = e.rows.CommonRows();
    if (e.run.materials.concrete) AddConcrete(e, joint);
    if (e.run.materials.formwork) AddFormwork(e, joint);
    if (e.run.materials.bars && NeedsBars(at, e.spec))
      AddBarsAt(at, {e.spec, count, e.group.strength, width, depth, StockFromSize(e.options)}, e.rows.bars);
    if (e.rows.CommonRows() == row) continue;
    e.rows.Head(row) = {std::string(NameOf(e, at)), joint.Filled() ? kFilled : kTakenOff, count};
  }
  if (e.rows.CommonRows() == heading + 1) return e.rows.CutTo(heading);  // nothing was left after rounding
  e.rows.Head(heading) = {"[補強]", kHeading, 0};
}

}  // namespace beams
