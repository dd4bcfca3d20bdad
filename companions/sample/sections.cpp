#include "companions/sample/sections.h"

#include "common/files/record_files.h"
#include "common/records/member_files.h"

namespace {

enum Kind { kPads, kStrips, kFoundationBeams, kColumns, kGirders, kBeams, kSlabs, kWalls };  // as kSectionFiles
enum TallyGroup { kFootingGroup = 1, kFoundationBeamGroup, kColumnGroup, kGirderGroup, kBeamGroup, kSlabGroup, kWallGroup };

BarWord Bars(int count, int diameter) {
  BarWord word{};
  word.bars = static_cast<std::uint16_t>(count * 100 + diameter);
  return word;
}
PieceWord OfLength(int mm) {
  PieceWord word{};
  word.length = static_cast<std::uint16_t>(mm);
  return word;
}

ColumnSectionRecord Column() {  // 600 x 600, 12-D25, D13@100
  ColumnSectionRecord column{};
  column.name.set("C1");
  column.sizeX = column.cutX[0] = column.sizeY = column.cutY[0] = 600;
  column.mainBars[0][0] = column.mainBars[0][1] = Bars(12, 25);
  for (const int set : {0, 4}) {  // clear height and joint
    column.hoops[set] = Bars(1, 13);
    column.hoopPiece[set] = OfLength(2400);
    column.hoopPitch[set] = 100;
  }
  column.tallyGroup = kColumnGroup;
  return column;
}

BeamSectionRecord Beam(const char* name, int width, int depth, int bars, int diameter, int tallyGroup) {  // stirrups D10@200
  BeamSectionRecord beam{};
  beam.name.set(name);
  beam.arrangement = BeamArrangement::Uniform;
  for (int place = 0; place < 3; ++place) {
    beam.width[place] = width;
    beam.depth[place] = depth;
    beam.mainBars[0][0][place] = beam.mainBars[0][2][place] = Bars(bars, diameter);
    beam.stirrups[0][place] = Bars(1, 10);
    beam.stirrupPiece[0][place] = OfLength(2 * (width + depth));
    beam.stirrupPitch[0][place] = 200;
  }
  beam.tallyGroup = beam.postcastTallyGroup = tallyGroup;
  return beam;
}

SlabSectionRecord Slab() {  // 150, D10@200 everywhere
  SlabSectionRecord slab{};
  slab.name.set("S1");
  slab.thickness = 150;
  for (int layer = 0; layer < 4; ++layer) {
    slab.barCode[0][layer][0] = 1000;
    slab.barPitch[0][layer][0] = 200;
  }
  slab.tallyGroup = kSlabGroup;
  return slab;
}

WallSectionRecord Wall() {  // 180, D10@200 in two rows; 2-D13 along the edges of an opening, 1-D13 across its corners
  WallSectionRecord wall{};
  wall.name.set("W18");
  wall.thickness = 180;
  wall.typeCode = 2;
  for (int face = 0; face < 2; ++face) {
    wall.verticalBars[face] = wall.horizontalBars[face] = 1000;
    wall.spacing[face] = wall.spacing[2 + face] = 200;
  }
  wall.openingVerticalBars = wall.openingHorizontalBars = 213;
  wall.openingVerticalExtension = wall.openingHorizontalExtension = 500;
  wall.openingDiagonalBars = 113;
  wall.openingDiagonalLength = 1000;
  wall.tallyGroup = kWallGroup;
  return wall;
}

IsolatedFootingSectionRecord Pad() {  // 2200 x 2200 x 600, 12-D16 each way
  IsolatedFootingSectionRecord pad{};
  pad.name.set("F1");
  pad.sizeX = pad.sizeY = 2200;
  pad.baseHeight = 600;
  for (int direction = 0; direction < 2; ++direction) {
    pad.bars[direction] = 1216;
    pad.barLength[direction] = 2100;
  }
  pad.tallyGroup = kFootingGroup;
  return pad;
}

class Registration {  // stops at the first that cannot be written
 public:
  explicit Registration(std::string_view folder) : folder_(folder) { good_ = ReadKeyPlan({}, folder_, plan_, limits_); }

  template <class R>
  void Add(Kind kind, const R& section) {
    const SectionFile& sections = kSectionFiles[kind];
    const int storeys = sections.perStorey ? Storeys(plan_) + 1 : 1, number = plan_.nextSection[kind];
    platform::File file = OpenDataFile({}, PathOf(folder_, sections.name));
    for (int storey = 0; storey < storeys; ++storey) {
      const long long record = SectionRecord(storey, limits_.columnSections, number) - 1;
      good_ = good_ && file && file.Write(record * sections.recordSize, std::as_bytes(std::span(&section, 1)));
    }
    plan_.nextSection[kind] = number + 1;
  }
  bool Store() const {
    return good_ && UpdateRecord<KeyPlan>({}, PathOf(folder_, "kpl.dat"),
                                          [&](KeyPlan& plan) { std::ranges::copy(plan_.nextSection, plan.nextSection); });
  }

 private:
  const std::string_view folder_;
  KeyPlan plan_{};
  StoreyBlockLimits limits_{};
  bool good_;
};

}  // namespace

bool RegisterSections(std::string_view folder) {
  Registration sections(folder);
  sections.Add(kPads, Pad());
  sections.Add(kFoundationBeams, Beam("FG1", 400, 900, 4, 25, kFoundationBeamGroup));
  sections.Add(kColumns, Column());
  sections.Add(kGirders, Beam("G1", 400, 700, 4, 25, kGirderGroup));
  sections.Add(kGirders, Beam("G2", 400, 800, 5, 25, kGirderGroup));
  sections.Add(kBeams, Beam("B1", 300, 600, 3, 22, kBeamGroup));
  sections.Add(kSlabs, Slab());
  sections.Add(kWalls, Wall());
  return sections.Store();
}

bool RegisterFittings(std::string_view folder) {
  constexpr unsigned kSealedAllRound = SealedPlaces::Word(2, 2);
  constexpr struct {
    const char* name;
    int width, height, sill;
  } kFittings[] = {{"AW1", 1800, 1200, 900}, {"SD1", 900, 2000, 0}};  // [Fitting - 1]
  FittingTable table{};
  int row = 0;
  for (const auto& [name, width, height, sill] : kFittings) {
    table.name[row].set(name);
    table.width[row] = width;
    table.height[row] = height;
    table.sill[row] = sill;
    table.shape[row] = OpeningShape::Rectangle;
    table.sealing[row++] = kSealedAllRound;
  }
  return WriteFittingTable({}, folder, table) &&
         UpdateRecord<KeyPlan>({}, PathOf(folder, "kpl.dat"), [&](KeyPlan& plan) { plan.nextSection[KeyPlan::kFittings] = row + 1; });
}
