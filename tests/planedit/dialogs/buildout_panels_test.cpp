#include "planedit/dialogs/buildout/beam_panel.h"
#include "planedit/dialogs/buildout/column_panel.h"
#include "tests/planedit/dialogs/desk.h"

using namespace platform;
using plan::MemberKind;

namespace {

class BuildoutPanels : public Desk {
 protected:
  BuildoutPanels() {
    state.placement.targetMember = 1;
    state.pickMode = plan::PickMode::Column;
  }
  std::string Labels(ui::Dialog& panel, std::initializer_list<int> ids) {
    std::string labels;
    for (const int id : ids) labels += panel.Shown(id) ? panel.Text(id) + "/" : "-/";
    return labels;
  }
  plan::PlacementState& placement = state.placement;
};

TEST_F(BuildoutPanels, FacesOfAColumn) {
  AddColumn(0, 0).height = 2800 / 5;
  ColumnSectionRecord cut = ColumnSection(600, 500), round = ColumnSection(700, 0);
  cut.shape = ColumnShape::CutCorners;
  cut.cutX[0] = 100;
  cut.cutY[0] = 150;
  round.shape = ColumnShape::Circle;
  now().sections.columns = {cut, round};
  plan::ColumnFaces& faces = placement.formwork.column.emplace();
  for (auto& face : faces) face.firstFormwork = face.secondFormwork = &face == &faces[2] ? 5 : 1;
  faces[0].secondFormwork = 2;
  Cad_7c& panel = Open<Cad_7c>(Window(), *this);
  panel.ShowSection(1, 2);
  EXPECT_EQ(Labels(panel, {124, 125, 128, 121}), "100/150/-/-/");  // the cut has come to the upper right
  EXPECT_EQ(Labels(panel, {111, 112, 134, 301, 302, 303, 304}), "600/500/2800/普通Ａ:K/円形:L/普通Ａ:K//");
  panel.ShowSection(1, 1);
  EXPECT_EQ(Labels(panel, {111, 112, 122}), "500/600/150/");

  panel.Focus(201);
  Keys("50\n-1\n");
  EXPECT_EQ(bench.Beeps(), 1);
  EXPECT_EQ(panel.Focused(), 202);
  EXPECT_EQ(panel.Text(202), "");
  Keys("\n\n70\n");
  EXPECT_EQ(plan::Of(placement.column.buildoutThickness), (plan::Words4{50, 0, 0, 70}));
  bench.Click(panel.Handle(), 701);
  EXPECT_EQ(panel.Text(701) + panel.Text(702), "上部定着下部引通");
  EXPECT_EQ(placement.column.buildoutAnchorFlags, 2);

  panel.ShowSection(2, 0);
  EXPECT_FALSE(panel.Shown(202));
  panel.Focus(201);
  Keys("80\n");
  EXPECT_EQ(plan::Of(placement.column.buildoutThickness), (plan::Words4{80, 80, 80, 80}));
}

TEST_F(BuildoutPanels, AColumnOnAFootingHasItsBarsAnchored) {
  AddColumn(0, 0);
  now().sections.isolatedFootings.resize(1);
  now().sections.isolatedFootings[0].baseHeight = 600;
  plan::IsolatedFooting& footing = now().isolatedFootings[now().isolatedFootings.used++];
  footing.section = 1;
  footing.level = -300;
  plan::Store(footing.outline, plan::Point{-900, -900}, plan::Point{900, 900});
  Cad_7c& panel = Open<Cad_7c>(Window(), *this);
  panel.ShowSection(1, 0);
  EXPECT_EQ(panel.Text(702), "下部定着");
  EXPECT_EQ(placement.column.buildoutAnchorFlags, 1);
}

TEST_F(BuildoutPanels, FacesOfABeamAndItsStirrups) {
  state.currentKind = MemberKind::Beam;
  state.picked = {2, {{{0, 0}, {6000, 0}}}};
  Place({{0, 0}, {6000, 0}});
  BeamSectionRecord& section = now().sections.girders[0];
  section.arrangement = BeamArrangement::TipAndRoot;
  section.width[1] = 500;
  section.depth[1] = 900;
  const struct {
    const char* keys;
    int arrow, type;  // chosen for the stirrups when they are asked for
  } cases[] = {{"\n\n\n\n", Up, 2}, {"\n70\n\n\n", Down, 1}, {"70\n\n\n\n", Up, 0}};
  for (const auto& [keys, arrow, type] : cases) {
    SCOPED_TRACE(keys);
    placement.beam = {};
    placement.beam.slabThickness[0] = placement.beam.slabThickness[1] = 150;
    Cad_7g& panel = Open<Cad_7g>(Window(), *this, &now().beams[0]);
    panel.ShowSection(kGirder, 1);
    EXPECT_EQ(Labels(panel, {102, 103, 401, 701}), "先端／元端 [mm]（片持ち）/400×700／500×900[mm]/図面上側/左部定着/");
    panel.Focus(201);
    Keys(keys);
    bench.Press(arrow);
    Keys("\n");
    EXPECT_EQ(placement.beam.buildoutMode, type);
    EXPECT_EQ(placement.beam.slabThickness[0], type == 0 ? 150 : 0);
    panel.Close();
    bench.Pass(0);
  }

  for (const auto& [thickness, left] : {std::pair{200, 0}, {0, 1}}) {  // stirrups go with the last face, those of a joint alone stay
    placement.beam = {};
    placement.beam.buildoutThickness[1] = thickness;
    placement.beam.buildoutMode = 1;
    Cad_7g& panel = Open<Cad_7g>(Window(), *this, &now().beams[0]);
    panel.Focus(201);
    Keys("\n0\n\n\n\n");
    EXPECT_EQ(placement.beam.buildoutMode, left);
    panel.Close();
    bench.Pass(0);
  }
}

}  // namespace
