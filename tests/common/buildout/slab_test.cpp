// The lines of a slab's openings and voids
#include <gtest/gtest.h>

#include "common/buildout/slab_buildout.h"
#include "common/records/standard_spec.h"
#include "tests/common/buildout/buildout_text.h"
#include "tests/common/rule_word.h"
#include "tests/takeoffcalc/frame_members.h"

namespace takeoff {
namespace {

using Texts = std::vector<std::string>;

SlabBuildout Built(SlabOpeningKind kind, int size1, int size2, int count, int formwork) {
  SlabPlacementRecord record = {};
  record.shape = MemberShape::Rectangle;
  record.openingKind = kind;
  record.openingSize[0] = size1;
  record.openingSize[1] = size2;
  record.voidDirectionAndCount = count;
  record.openingFormwork = formwork;
  record.voidLength = 5000;
  SlabSectionRecord section = {};
  section.thickness = 150;
  return BuildoutOf(Place(record, section, 0), {1, 24});
}

Texts Lines(const SlabBuildout& slab, const EstimationSpec& spec = StandardSpec()) {
  BuildoutSheet sheet;
  BuildSlabLines(slab, spec, sheet);
  return TextsOf(sheet);
}

TEST(SlabBuildout, OpeningsAndVoidsAreTakenOff) {
  using enum SlabOpeningKind;
  constexpr int kAllFaces = 0x10101;
  const struct {
    const char* what;
    SlabBuildout slab;
    Texts lines;
  } cases[] = {
      {"an opening", Built(Rectangle, 1000, 500, 2, 1), {"1000*500*150=-0.15 1000*500 -2=-1 ｽﾗﾌ開口"}},
      {"with all faces",
       Built(Rectangle, 600, 400, 2, kAllFaces),
       {"600*400*150=-0.07 600*400 -2=-0.48 ｽﾗﾌ開口", " 2000*150 2=0.6", " 600*400 -2=-0.48"}},
      {"too small to count", Built(Rectangle, 200, 200, 1, 0x100), {" 800*150 1=0.12"}},
      {"a round one", Built(Circle, 300, 300, 1, 0), {"0*0*0=-0.01 ｽﾗﾌ開口", "0.01＝(0.300/2)^x3.1416x0.150"}},
      {"round ones with their faces",
       Built(Circle, 600, 0, 2, kAllFaces),
       {"0*0*0=-0.08 0*0 -2=-0.57 ｽﾗﾌ開口", " 0*0 2=0.57", " 0*0 -2=-0.57", "0.08＝(0.600/2)^x3.1416x0.150x2 0.57＝(0.600/2)^x3.1416x2",
        "0.57＝0.600x3.1416x0.150x2"}},
      {"by area", Built(ByArea, 150, 5000, 1, kAllFaces), {"0*0*0=-0.23 0*0 -1=-1.5 ｽﾗﾌ開口", " 5000*150 1=0.75", "0.23＝1.500x0.150"}},
      {"none", Built(Rectangle, 1000, 500, 0, 1), {}},
      {"voids", Built(RectangularVoid, 200, 100, 3, 2), {"200*100*5000=-0.3 600*5000 3=9 中空ｽﾗﾌ", ""}},
      {"without formwork", Built(RectangularVoid, 200, 100, 3, 0), {"200*100*5000=-0.3 中空ｽﾗﾌ"}},
      {"round voids",
       Built(RoundVoid, 150, 0, 10, 0),
       {"0*0*0=-0.88 中空ｽﾗﾌ", "0.0884＝(0.150/2)^x3.1416x5.000 0.471＝0.150x3.1416", "0.88＝0.0884x10"}},
      {"voids by area", Built(VoidByArea, 20, 600, 3, 0), {"0*0*0=-0.3 中空ｽﾗﾌ", "0.1000＝0.020x5.000", "0.30＝0.1000x3"}},
      {"an unknown kind", Built(static_cast<SlabOpeningKind>(7), 20, 600, 3, 1), {}},
  };
  for (const auto& c : cases) EXPECT_EQ(Lines(c.slab), c.lines) << c.what;
}

Texts BarsOf(const Texts& lines) {
  Texts bars;
  for (const std::string& line : lines) {
    if (const std::size_t at = line.find(": "); at != std::string::npos) bars.push_back(line.substr(at - 1));
  }
  return bars;
}

// D13 at 100 mm along the short side, D10 at 300 mm along the long one
TEST(SlabBuildout, AnOpeningCutsTheBarsThatLieThere) {
  const Texts thinAlongX{"1: 15 D13 (300+0+0+0)x-1", "1: 1 D10 (1500+0+0+0)x-1"},
      thickAlongX{"1: 5 D10 (300+0+0+0)x-1", "1: 3 D13 (1500+0+0+0)x-1"};
  const struct {
    const char* what;
    Mm width, depth;
    int longSide;  // as it was entered: 1 along x, 2 along y
    int kind;
    const Texts& lines;
  } cases[] = {{"wide", 8000, 4000, 0, 0, thinAlongX},
               {"deep", 4000, 8000, 0, 0, thickAlongX},
               {"square", 6000, 6000, 0, 0, thickAlongX},
               {"square, its long side along x", 6000, 6000, 1, 0, thinAlongX},
               {"wide, its long side along y", 8000, 4000, 2, 0, thickAlongX},
               {"deep, its long side along x", 4000, 8000, 1, 0, thinAlongX},
               {"a deep cantilever", 1800, 6000, 0, 10 * kCantileverSlab, thickAlongX}};
  for (const auto& [what, width, depth, longSide, kind, lines] : cases) {
    SlabPlacementRecord record = {};
    record.shape = MemberShape::Rectangle;
    record.outline[2] = width / 5, record.outline[3] = depth / 5;
    record.longSideDirection = longSide;
    record.openingKind = SlabOpeningKind::Rectangle;
    record.openingSize[0] = 1500, record.openingSize[1] = 300;
    record.voidDirectionAndCount = 1;
    SlabSectionRecord section = {};
    section.kindCode = kind;
    const std::size_t list = kind == 0 ? 2 : 0, at = kind == 0 ? 0 : 1;  // of the bars along the long side
    section.barCode[0][0][0] = 1300, section.barPitch[0][0][0] = 100;
    section.barCode[0][list][at] = 1000, section.barPitch[0][list][at] = 300;
    EstimationSpec spec = StandardSpec();
    spec.slabOpening.upperBound = 0;
    EXPECT_EQ(BarsOf(Lines(BuildoutOf(Place(record, section, 0), {1, 24}), spec)), lines) << what;
  }
}

TEST(SlabBuildout, AnOpeningCutsBarsAndIsReinforced) {
  const struct {
    const char* what;
    void (*change)(SlabBuildout& slab, EstimationSpec& spec);
    Texts lines;
  } cases[] = {
      {"as many as were cut",
       [](SlabBuildout&, EstimationSpec&) {},
       {"1: 4 D13 (600+0+0+0)x-2", "2: 3 D10 (600+0+0+0)x-2", "1: 3 D13 (800+0+0+0)x-2", "4: 4 D13 (600+390+390+0)x2",
        "4: 3 D10 (600+300+300+0)x2", "4: 3 D13 (800+390+390+0)x2"}},
      {"equal ones at the top and at the bottom",
       [](SlabBuildout& slab, EstimationSpec&) {
         slab.bars[0][1] = {13, 10, 100};
       },
       {"1: 4 D13 (600+0+0+0)x-2", "2: 4 D13 (600+0+0+0)x-2", "2: 4 D10 (600+0+0+0)x-2", "1: 3 D13 (800+0+0+0)x-2",
        "4: 8 D13 (600+390+390+0)x2", "4: 4 D10 (600+300+300+0)x2", "4: 3 D13 (800+390+390+0)x2"}},
      {"of a chosen size, with bars at the corners",
       [](SlabBuildout& slab, EstimationSpec& spec) {
         slab.bars[0][1] = slab.bars[0][2] = {};
         spec.slabOpening.perimeterSize = 3;
         spec.slabOpening.diagonalBars = 2;
         spec.slabOpening.diagonalDiameter = 13;
         spec.slabOpening.diagonalAnchorage = Millimetres(500);
       },
       {"1: 4 D13 (600+0+0+0)x-2", "4: 4 D16 (600+480+480+0)x2", "4: 8 D13 (0+500+500+0)x2"}},
      {"not around a large one",
       [](SlabBuildout& slab, EstimationSpec& spec) { slab.bars[0][1] = slab.bars[0][2] = {}, spec.slabOpening.upperBound = 799; },
       {"1: 4 D13 (600+0+0+0)x-2"}},
      {"between the bars",
       [](SlabBuildout& slab, EstimationSpec&) {
         for (PitchedBars& bars : slab.bars[0]) bars.pitch = 800;
       },
       {}},
      {"not at all", [](SlabBuildout& slab, EstimationSpec&) { slab.hasBars = false; }, {}},
  };
  for (const auto& c : cases) {
    EstimationSpec spec = StandardSpec();
    spec.slabOpening.upperBound = 1000;
    spec.slabOpening.perimeterSize = spec.slabOpening.diagonalDiameter = 0;
    spec.slabOpening.perimeterAnchorage = LengthSpec::Of(LengthSpec::kDiameters, 30);
    SlabBuildout slab = Built(SlabOpeningKind::Rectangle, 800, 600, 2, 0);
    slab.bars[0][0] = {13, 0, 200};
    slab.bars[0][1] = {10, 0, 300};
    slab.bars[0][2] = {13, 0, 250};
    c.change(slab, spec);
    EXPECT_EQ(BarsOf(Lines(slab, spec)), c.lines) << c.what;
  }
}

}  // namespace
}  // namespace takeoff
