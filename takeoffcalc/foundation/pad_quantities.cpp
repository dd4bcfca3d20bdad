// Concrete and formwork of the footing itself
#include <cmath>

#include "takeoffcalc/foundation/pad_group.h"

namespace pad {
namespace {

constexpr std::string_view kAside = "   ! ", kTopAside = "  ! ";

double Thousandths(double area) { return RoundHalfUp(area * 1000); }  // as the formulas show m2 and m
double HeadArea(Head head) { return RoundToThousandths(head.a * 0.001 * head.b * 0.001); }
double HeadPerimeter(Head head) { return 2 * (head.a + head.b) * 0.001; }
Mm SquareSide(double area) { return RoundHalfUp(std::sqrt(area) * 1000); }

template <class Take>
void ForEachCut(const std::vector<CornerCut>& cuts, Take take) {  // take(cut, how many)
  for (auto cut = cuts.begin(); cut != cuts.end();) {
    const auto end = std::upper_bound(cut, cuts.end(), *cut);
    take(*cut, static_cast<int>(end - cut));
    cut = end;
  }
}

void AddAreaFormula(FormulaText& text, const PadGroup& group) {
  const Mm a = group.a, b = group.b;
  switch (group.shape) {
    case ColumnShape::Hexagon:
      text.Text("(").Metres(a).Squared().Text("+4").Times().Metres(a).Times().Metres(b).Text("+").Metres(b).Squared().Text(")");
      text.Times().Root().Text("3/4");
      return;
    case ColumnShape::Trapezoid:
      text.Metres(a).Times().Text("(").Metres(b).Text("+").Metres(TopSideOf(group.section).length).Text(")/2");
      return;
    default:
      text.Product(a, b);
      ForEachCut(group.cuts, [&](const CornerCut& cut, int count) {
        text.Text("-");
        if (count > 1) text.Number(count).Times();
        text.Product(cut.shorter, cut.longer);
        if (group.shape == ColumnShape::CutCorners) text.Text("/2");
      });
  }
}

void AddPerimeterFormula(FormulaText& text, const PadGroup& group) {
  const Mm a = group.a, b = group.b;
  const auto twice = [&](const char* times, Mm x, Mm y) { text.Text(times).Times().Text("(").Metres(x).Text("+").Metres(y).Text(")"); };
  if (group.shape == ColumnShape::Hexagon) return twice("3", a, b);
  if (group.shape != ColumnShape::Trapezoid) {
    if (a == b) {
      text.Text("4").Times().Metres(a);
    } else {
      twice("2", a, b);
    }
    if (group.shape == ColumnShape::NotchedCorners) return;
    ForEachCut(group.cuts, [&](const CornerCut& cut, int count) {
      text.Text("+");
      if (count > 1) text.Number(count).Times().Text("(");
      text.Metres(RoundHalfUp(std::hypot(cut.shorter, cut.longer))).Text("-");
      if (cut.shorter == cut.longer) {
        text.Text("2").Times().Metres(cut.shorter);
      } else {
        text.Metres(cut.shorter).Text("-").Metres(cut.longer);
      }
      if (count > 1) text.Text(")");
    });
    return;
  }
  const Mm top = WithinReach(group.section.cutX[1]), offset = WithinReach(group.section.cutX[0]), rest = b - offset - top;
  const Mm first = RoundHalfUp(std::hypot(a, offset)), second = RoundHalfUp(std::hypot(a, rest));
  text.Metres(b).Text("+").Metres(top).Text("+");
  if (first == second) {
    text.Text("2").Times().Metres(first);
  } else {
    text.Metres(first).Text("+").Metres(second);
  }
  AddSlant(text.Text(kAside), first, a, offset);
  if (first == second) return;
  AddSlant(text.Text(kAside), second, a, rest);
  text.Text(kAside).Metres(rest).Text("=").Metres(b).Text("-").Metres(offset).Text("-").Metres(top);
}

// ---- the part above the base

double UpperVolume(const PadGroup& group, Head head) {  // of one footing
  const double height = group.slope * 0.001, headArea = HeadArea(head);
  if (group.shape != ColumnShape::Rectangle) return (group.area + headArea + std::sqrt(group.area * headArea)) * height / 3;
  const double a = group.a * 0.001, b = group.b * 0.001, headA = head.a * 0.001, headB = head.b * 0.001;
  return height * ((2 * headA + a) * headB + (headA + 2 * a) * b) / 6;
}

void AddUpperConcrete(TakeoffEngineState& e, const PadGroup& group, Head head, int members, double volume) {
  const double headArea = HeadArea(head);
  if (!e.run.materials.concrete || headArea == 0) return;
  if (!e.rows.AddConcrete({e.group.concreteKind, members, 0, 0, 0, 0, members * volume})) return;
  const Mm a = group.a, b = group.b;
  FormulaText text(e.rows.concrete.back().m3);
  text.Metres(group.slope).Times();
  if (group.shape != ColumnShape::Rectangle) {
    const double base = Thousandths(group.area), top = Thousandths(headArea);
    text.Text("{").Metres(base).Text("+").Metres(top).Text("+").Root().Text("(").Metres(base).Times().Metres(top).Text(")}/3");
    text.Count(members).Text(kAside).Metres(top).Text("=").Metres(head.a).Times().Metres(head.b);
  } else if (a == b && head.a == head.b) {
    text.Text("(").Metres(a).Squared().Text("+").Metres(a).Times().Metres(head.a).Text("+").Metres(head.a).Squared().Text(")/3");
    text.Count(members);
  } else {
    text.Text("{(2").Times().Metres(a).Text("+").Metres(head.a).Text(")").Times().Metres(b);
    text.Text("+(2").Times().Metres(head.a).Text("+").Metres(a).Text(")").Times().Metres(head.b).Text("}/6").Count(members);
  }
  text.Flush(e, Column::Concrete);
}

void AddSlopesFormula(TakeoffEngineState& e, const PadGroup& group, Head head, int members, const TopFaces& faces) {
  const bool square = group.a == group.b && head.a == head.b, both = faces.alongA.formed && faces.alongB.formed;
  FormulaText text(e.rows.formwork.back().m2);
  const auto add = [&](const char* count, Mm top, Mm base, Mm slant) {
    text.Text(count).Times().Text("(").Metres(top).Text("+").Metres(base).Text(")").Times().Metres(slant).Text("/2");
  };
  if (square) {
    add("4", head.a, group.a, faces.alongA.slant);
  } else {
    if (both && members > 1) text.Text("{");
    if (faces.alongA.formed) add("2", head.a, group.a, faces.alongA.slant);
    if (both) text.Text("+");
    if (faces.alongB.formed) add("2", head.b, group.b, faces.alongB.slant);
    if (both && members > 1) text.Text("}");
  }
  text.Count(members).Flush(e, Column::Formwork);
  const auto explain = [&](const TopFace& face, Mm base, Mm top) {
    if (!face.formed) return;
    FormulaText aside(kTopAside);
    AddSlant(aside, face.slant, face.run, group.slope).Text(kTopAside);
    aside.Metres(face.run).Text("=(").Metres(base).Text("-").Metres(top).Text(")/2").Flush(e, Column::Formwork);
  };
  explain(faces.alongA, group.b, head.b);
  if (!square) explain(faces.alongB, group.a, head.a);
}

void AddRoundSlopeFormula(TakeoffEngineState& e, const PadGroup& group, Head head, int members, const TopFace& face) {
  const Mm side = SquareSide(group.area), headSide = SquareSide(HeadArea(head));
  const double perimeter = Thousandths(group.perimeter), headPerimeter = Thousandths(HeadPerimeter(head));
  FormulaText text(e.rows.formwork.back().m2);
  text.Text("(").Metres(perimeter).Text("+").Metres(headPerimeter).Text(")").Times().Metres(face.slant).Text("/2").Count(members);
  text.Text(kTopAside).Metres(headPerimeter);
  if (head.a == head.b) {
    text.Text("=4").Times().Metres(head.a);
  } else {
    text.Text("=2").Times().Text("(").Metres(head.a).Text("+").Metres(head.b).Text(")");
  }
  AddSlant(text.Text(kTopAside), face.slant, face.run, group.slope).Text(kTopAside);
  text.Metres(face.run).Text("=(").Metres(side).Text("-").Metres(headSide).Text(")/2").Text(kTopAside);
  text.Metres(side).Text("=").Root().Metres(Thousandths(group.area));
  if (head.a != head.b) text.Text(kTopAside).Metres(headSide).Text("=").Root().Text("(").Metres(head.a).Times().Metres(head.b).Text(")");
  text.Flush(e, Column::Formwork);
}

void AddFlatTopFormula(TakeoffEngineState& e, const PadGroup& group, Head head, int members) {
  const double top = Thousandths(HeadArea(head));
  FormulaText text(e.rows.formwork.back().m2);
  text.Text(members > 1 ? "(" : "").Metres(Thousandths(group.area)).Text("-").Metres(top).Text(members > 1 ? ")" : "").Count(members);
  text.Text(kTopAside).Metres(top).Text("=").Product(head.a, head.b).Flush(e, Column::Formwork);
}

void AddTopFormwork(TakeoffEngineState& e, const PadGroup& group, Head head, int members) {
  const double headArea = HeadArea(head);
  const bool sloped = group.slope > 0, rectangle = group.shape == ColumnShape::Rectangle;
  if (!e.run.materials.formwork || (sloped && headArea == 0)) return;
  const TopFaces faces = FacesAbove(e.spec, group, head);
  if (!faces.alongA.formed && !faces.alongB.formed) return;

  double area = group.area - headArea;
  if (sloped && rectangle) {
    area = (faces.alongA.slant * 0.001 * (group.a + head.a) + faces.alongB.slant * 0.001 * (group.b + head.b)) * 0.001;
  } else if (sloped) {
    area = (group.perimeter + HeadPerimeter(head)) * faces.alongA.slant * 0.001 / 2;
  }
  const bool whole = !sloped && rectangle && headArea == 0;
  if (!e.rows.AddFormwork({kFormworkKind, members, whole ? group.a : 0, whole ? group.b : 0, members * area})) return;
  if (sloped && rectangle) {
    AddSlopesFormula(e, group, head, members, faces);
  } else if (sloped) {
    AddRoundSlopeFormula(e, group, head, members, faces.alongA);
  } else if (headArea != 0) {
    AddFlatTopFormula(e, group, head, members);
  }
}

}  // namespace

PadGroup::PadGroup(std::span<const Footing> equal)
    : footings(equal),
      section(*equal[0].placed->section),
      shape(section.shape),
      cuts(CornerCuts(section.cutX, section.cutY)),
      a(SizeOf(section.sizeX)),
      b(SizeOf(section.sizeY)),
      height(SizeOf(section.baseHeight)),
      slope(SizeOf(section.slopeHeight)) {
  const bool hasCuts = cuts[0] != CornerCut{};
  if ((shape == ColumnShape::CutCorners || shape == ColumnShape::NotchedCorners) && !hasCuts) shape = ColumnShape::Rectangle;
  const double top = TopSideOf(section).length * 0.001, offset = TopSideOf(section).beside * 0.001;
  area = std::max(SectionArea(shape, a * 0.001, b * 0.001, top, cuts), 0.0);
  perimeter = std::max(SectionPerimeter(shape, a * 0.001, b * 0.001, top, offset, cuts), 0.0);
}

TopFaces FacesAbove(const EstimationSpec& spec, const PadGroup& group, Head head) {
  if (group.area == 0) return {};
  if (group.slope == 0) {
    const TopFace flat{0, 0, spec.footingTopFormwork == 1};
    return {flat, flat};
  }
  const auto face = [&](Mm base, Mm top) {
    const Mm run = RoundHalfUp((base - top) * 0.5);
    const bool formed = SlopeTakesFormwork(spec, group.slope, run);
    return TopFace{run, formed ? RoundHalfUp(std::hypot(run, group.slope)) : 0, formed};
  };
  if (group.shape == ColumnShape::Rectangle) return {face(group.b, head.b), face(group.a, head.a)};
  const TopFace round = face(SquareSide(group.area), SquareSide(HeadArea(head)));  // as if both were squares
  return {round, round};
}

void AddBaseConcrete(TakeoffEngineState& e, const PadGroup& group) {
  if (!e.run.materials.concrete) return;
  const int count = e.group.count;
  const double m3 = group.area * group.height * 0.001;
  ConcretePart part{e.group.concreteKind, count, 0, 0, 0, 0, count * m3};
  const bool rectangle = group.shape == ColumnShape::Rectangle;
  if (rectangle) part.a = group.a, part.b = group.b, part.c = group.height;
  if (!e.rows.AddConcrete(part)) return;
  if (rectangle) {
    e.csv.AddSizes(group.a, group.b, group.height);
    return;
  }
  const double area = group.shape == ColumnShape::Hexagon ? std::floor(group.area * 1000) : Thousandths(group.area);
  FormulaText text(e.rows.concrete.back().m3, m3);
  text.Metres(group.height).Times().Metres(area).Count(count).Text(kAside).Metres(area).Text("=");
  AddAreaFormula(text, group);
  text.FlushBody(e);
}

void AddSideFormwork(TakeoffEngineState& e, const PadGroup& group) {
  if (!e.run.materials.formwork) return;
  const auto add = [&](int count, double metres) {
    return e.rows.AddFormwork({kFormworkKind, count, RoundHalfUp(metres * 1000), group.height, count * metres * group.height * 0.001});
  };
  const int count = e.group.count;
  if (group.shape == ColumnShape::Rectangle) {
    add(group.a == group.b ? 4 * count : 2 * count, group.a * 0.001);
    if (group.a != group.b) add(2 * count, group.b * 0.001);
    return;
  }
  if (!add(count, group.perimeter)) return;
  FormulaText text("W ");
  text.Metres(Thousandths(group.perimeter)).Text("=");
  AddPerimeterFormula(text, group);
  text.Flush(e, Column::Formwork);
}

void AddUpperParts(TakeoffEngineState& e, const PadGroup& group) {
  if (group.slope == 0 && e.spec.footingTopFormwork == 0) return;
  for (auto run = group.footings.begin(); run != group.footings.end();) {
    const Head head = run->head;
    const auto end = std::find_if(run, group.footings.end(), [&](const Footing& footing) { return footing.head != head; });
    const int members = static_cast<int>(end - run);
    const double volume = UpperVolume(group, head);
    AddUpperConcrete(e, group, head, members, volume);
    AddTopFormwork(e, group, head, members);
    AddUpperBars(e, group, head, members, volume);
    run = end;
  }
}

}  // namespace pad
