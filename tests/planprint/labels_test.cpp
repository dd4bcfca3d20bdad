// Where the labels of the members stand on paper
#include "common/core/number.h"
#include "plan/bodies/arcs.h"
#include "plan/drawing/plan_drawing.h"
#include "platform/bench/state.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

using platform::Drawn;

class PaperLabels : public Storey {
 protected:
  static constexpr int kCell = 10;

  PaperLabels() {
    state.scope = {{-5000, -5000}, 0.1, {0, 0, 2000, 1999}};  // a dot is 10 mm; the origin lies at (500, 1500)
    state.mode = Item::Print;
    state.keyPlan.concreteName[1].set("Fc30");
    now().sections.walls.resize(1);
    now().sections.walls[0].name.set("W1");
    now().sections.walls[0].thickness = 200;
  }
  Wall& AddWall(Segment axis, MemberShape shape = MemberShape::Straight) {
    Wall& wall = now().walls[now().walls.used++];
    wall.section = 1;
    wall.shape = shape;
    Store(wall.axis, axis);
    Store(wall.outline, axis.a - Point{0, 100}, axis.b + Point{0, 100});
    return wall;
  }
  std::string Print(const PrintChoice& choice = {}) {  // its texts from top to bottom
    std::vector<Drawn> drawn;
    platform::Recorder canvas(drawn);
    const auto formulas = [&](MemberKind, int sequence) { return std::vector{formula.empty() ? Format("V%d=1*2*3", sequence) : formula}; };
    PlanDrawing(canvas, state, {2000, 2000, 1, 0, 0, kCell}, choice, formulas).Draw();
    return TextsOf(drawn);
  }
  std::string Show() {  // on the screen
    std::vector<Drawn> drawn;
    platform::Recorder canvas(drawn);
    PlanDrawing(canvas, state, {2000, 2000, 1, 0, 0, kCell}).Draw();
    const auto girder = std::ranges::find(drawn, "G1", &Drawn::text);
    EXPECT_EQ(std::ranges::count(girder, drawn.end(), Drawn::Shape, &Drawn::kind), 0) << "no outline runs through its name";
    return TextsOf(drawn);
  }
  std::string TextsOf(const std::vector<Drawn>& drawn) {
    texts.clear();
    std::ranges::copy_if(drawn, std::back_inserter(texts), [](const Drawn& item) { return !item.text.empty(); });
    std::ranges::stable_sort(texts, {}, [](const Drawn& text) { return text.from.y; });
    std::string all;
    for (const Drawn& text : texts) all += text.text + Format("@%d ", text.from.y - 1500);
    return all;
  }
  platform::Point At(std::string_view text) const {
    const auto found = std::ranges::find(texts, text, &Drawn::text);
    return found == texts.end() ? platform::Point{-1, -1} : found->from;
  }
  static void Number(MemberIndexEntry& detail, int number) { detail.page = detail.sequence = number; }

  std::vector<Drawn> texts;
  std::string formula;
};

TEST_F(PaperLabels, OneWhosePlaceIsTakenMovesOnAndTheFormulasFollow) {
  Column& column = AddColumn(0, 0);
  Number(column.detail, 1);
  column.computedHeight = 2800;
  const PrintChoice choice{.mode = PrintChoice::DetailNumbers, .kinds = {true}, .dimensions = 1};
  EXPECT_EQ(Print(choice), "C1@10 P1-1@30 V1=1*2*3@50 ");
  EXPECT_LT(texts.back().font.width, kCell) << "a formula is narrow, to keep clear of its neighbours'";
  column.concreteKind.value = 2;
  state.display.names |= kConcreteNames;
  state.previousMode = Item::ColumnHeight;
  EXPECT_EQ(Print(choice), "C1@10 Fc30@30 2800@50 P1-1@70 V1=1*2*3@90 ");

  column.topX = column.topY = 2000 / 5;  // inclined: names in the middle, formulas under its head, no height
  EXPECT_EQ(Print(choice), "V1=1*2*3@-150 Fc30@-130 C1@-110 P1-1@-90 ");
  state.scope.origin.x = 1600;
  Print(choice);
  EXPECT_EQ(At("V1=1*2*3").x, -20) << "its middle is outside the view";
  state.scope.origin.x = 1200;
  column.topX = column.referenceX = 1500 / 5, column.topY = 0;
  Store(column.outline, Point{1500, -300}, Point{2100, 300});
  Print(choice);
  EXPECT_EQ(At("V1=1*2*3").x, 0) << "of a member that is seen the edge cuts nothing";
}

TEST_F(PaperLabels, AWallKeepsClearOfItsGirder) {
  Number(AddWall({{0, 0}, {6000, 0}}).detail, 5);
  PrintChoice choice{.mode = PrintChoice::DetailNumbers, .kinds = {false, true, false, false, false, true}, .dimensions = 2};
  EXPECT_EQ(Print(choice), "W1@-20 P5-5@10 ");
  Place({{0, 0}, {6000, 0}});
  Number(now().beams[0].detail, 3);
  state.display.joints = 1;
  EXPECT_EQ(Print(choice), "W1 P5-5@-30 G1@-10 *-*@10 P3-3@30 V3=1*2*3@50 ");  // one line, to keep clear of a slab's
}

TEST_F(PaperLabels, MembersOnOneLineWriteAboveEachOther) {
  const PrintChoice walls{.mode = PrintChoice::DetailNumbers, .kinds = {false, false, false, false, false, true}};
  for (const int number : {5, 6}) Number(AddWall({{0, 0}, {6000, 0}}).detail, number);
  EXPECT_EQ(Print(walls), "W1 P6-6@-70 W1@-20 P5-5@10 ");
  now().walls.used = 1;
  Place({{0, 0}, {6000, 0}});
  EXPECT_EQ(Show(), "W1@-30 G1@-10 ");
  now().walls.used = 0;
  now().beams[1] = now().beams[0];
  now().beams[1].level = -200;
  now().beams.used = 2;
  EXPECT_EQ(Show(), "G1@-30 G1-1000@-10 ");
}

TEST_F(PaperLabels, AShortBayMakesItsFormulasNarrowerAndLiftsNothing) {
  for (const Mm start : {0, 1000}) Number(AddWall({{start, 0}, {start + 1000, 0}}).detail, 5);  // a bay of 10 cells
  for (const auto& [signs, width] : {std::pair{15, 6}, {18, 5}, {30, 5}}) {
    formula.assign(signs, '9');
    const std::string written = " " + formula + "@30";
    EXPECT_EQ(Print({.mode = PrintChoice::DetailNumbers, .kinds = {false, false, false, false, false, true}, .dimensions = 32}),
              "W1@-20 W1@-20 P5-5@10 P5-5@10" + written + written + " ");
    EXPECT_EQ(texts.back().font.width, width) << signs;
  }
}

TEST_F(PaperLabels, AWallIsNamedBesideTheNameOfTheSlab) {
  Slab& slab = now().slabs[now().slabs.used++];
  slab.section = 1, slab.shape = MemberShape::Rectangle;
  Store(slab.outline, Point{0, 0}, Point{6000, 300});
  Store(slab.reference, Point{0, 0}, Point{6000, 300});
  AddWall({{0, 0}, {6000, 0}});
  Print();
  const auto name = [&](std::string_view text) { return At(text).x; };
  EXPECT_GE(std::abs(name("W1") - name("S1")), 2 * kCell);
}

TEST_F(PaperLabels, TheEdgeCutsNoLabelOfAMemberThatIsSeen) {
  Number(AddWall({{0, 0}, {2000, 0}}).detail, 5);
  const PrintChoice choice{.mode = PrintChoice::DetailNumbers, .kinds = {false, false, false, false, false, true}, .dimensions = 32};
  for (const Point origin : {Point{-5000, 550}, {-5000, -19900}, {950, -5000}, {-19950, -5000}}) {  // its middle 5 dots inside an edge
    state.scope.origin = origin;
    Print(choice);
    ASSERT_EQ(texts.size(), 3U);
    for (std::size_t i = 0; i < texts.size(); ++i) {
      const Drawn& text = texts[i];
      EXPECT_TRUE(text.from.x >= 0 && text.from.y >= 0) << text.text << origin;
      EXPECT_LE(text.from.x + std::ssize(text.text) * text.font.width, 2001 + SheetMetrics::kMoreAtRight * kCell) << text.text << origin;
      EXPECT_LE(text.from.y + text.font.height, 2000 + SheetMetrics::kMoreBelow * kCell) << text.text << origin;
      EXPECT_TRUE(i == 0 || text.from.y >= texts[i - 1].from.y + 2 * kCell) << text.text << origin;
    }
  }
}

TEST_F(PaperLabels, TheMarksOfAKindCountInBothWaysOfPrinting) {
  Wall& wall = AddWall({{0, 0}, {6000, 0}});
  Number(wall.detail, 5);
  wall.concreteKind.value = 2;
  Slab& slab = now().slabs[now().slabs.used++];
  slab.section = 1, slab.shape = MemberShape::Rectangle, slab.level = -10;
  Store(slab.outline, Point{0, 2000}, Point{6000, 6000});
  Store(slab.reference, Point{0, 2000}, Point{6000, 6000});
  state.display.names |= kConcreteNames;
  EXPECT_EQ(Print({.dimensions = 32}), "S1@-410 -50@-390 W1@-20 Fc30@0 V5=1*2*3@30 ");
  EXPECT_EQ(Print({.mode = PrintChoice::DetailNumbers, .kinds = {true}, .dimensions = 32}), "Fc30@0 ");
  state.display.names = 0;
  EXPECT_EQ(Print({.kinds = {false, false, true}}), "S1@-410 ");
}

TEST_F(PaperLabels, TheFirstSideOfAnArcStandsOutside) {
  state.previousMode = Item::Formwork;
  const Point origin{0, 0};
  for (const Point end : {Point{6000, 0}, {-4000, 0}, {0, 6000}, {0, -4000}, {4000, 4000}, {-4000, -4000}, {4000, -4000}, {-4000, 4000}}) {
    const auto arc = *ArcFromChord({origin, end}, 1000);
    const auto outside = [&](std::string_view first, std::string_view second) {  // it bulges to the left of its chord
      const platform::Point a = At(first), b = At(second);
      return (a.x - b.x) * -end.y + (b.y - a.y) * end.x > 0;
    };
    now().walls.used = 0;
    Wall& wall = AddWall({origin, end}, MemberShape::Arc);
    SetArc(wall, {ToUnits(arc.centre.x), ToUnits(arc.centre.y), arc.startAngle, arc.endAngle, ToUnits(arc.radius), 1000 / 5});
    wall.formwork = 0x87000;
    now().beams.used = 1;
    Beam& beam = now().beams[0];
    beam.sectionWord = kGirder * 256 + 1, beam.alignment = kCentred, beam.shape = MemberShape::Arc;
    Store(beam.axis, origin, end);
    Store(beam.outline, arc.centre, origin);
    beam.haunchStart = ToUnits(arc.radius), beam.haunchEnd = 1000 / 5;
    beam.side1Formwork = 3, beam.side2Formwork = 4;

    state.currentKind = MemberKind::Beam;
    state.display.wallFormwork = 0;
    Print();
    EXPECT_TRUE(outside("3", "4")) << end;
    state.currentKind = MemberKind::Wall;
    state.display.wallFormwork = 1;
    Print();
    EXPECT_TRUE(outside("7", "8")) << end;
  }
}

}  // namespace
}  // namespace plan
