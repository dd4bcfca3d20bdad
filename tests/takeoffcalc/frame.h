// A small building calculated by hand: all lengths in its specification are millimetres. Lines stand at 0 and 6000 mm.
#pragma once
#include "tests/takeoffcalc/project.h"

inline BarWord Bars(int count, int diameter, int group = 0) {
  BarWord word = {};
  word.bars = static_cast<std::uint16_t>(count * 100 + diameter);
  word.group = static_cast<std::uint16_t>(group);
  return word;
}
constexpr int Millimetres(int mm) { return 2 * 65536 + mm; }  // a length rule

class FrameProject : public TestProject {
 public:
  explicit FrameProject(int aboveGround = 1) : TestProject(aboveGround) {
    Edit<EstimationSpec>("ksn.dat", [](EstimationSpec& spec) {
      const int diameters[] = {10, 13, 16, 19, 22, 25, 29, 32};
      for (int i = 0; i < 16; ++i) {
        spec.diameter[0][i].set(i < 8 ? Format("%d", diameters[i]) : "");
        spec.tallyColumn[0][i].set(i < 8 ? Format("%d", diameters[i]) : "");
      }
      spec.highStrengthCount[0] = 0;
      for (I32& limit : spec.weldFrom[0]) limit = 19;
      for (I32& factor : spec.hookFactor[0][2]) factor = 1000;
      for (I32& rule : spec.memberRule) rule = 0;
      spec.columnPlates = spec.beamPlates = spec.footingTopFormwork = spec.slabOnGroundJoint = 0;
      for (I32& limit : spec.jointDeductionLimit) limit = 0;
      for (const int word : {3642, 3646}) spec.RuleWord(word) = Millimetres(700);  // columns
      for (const int word : {3698, 3710}) spec.RuleWord(word) = 3;                 // girders
      for (const int word : {3734, 3746}) spec.RuleWord(word) = Millimetres(300);
      spec.RuleWord(4090) = Millimetres(300);  // slabs
      spec.RuleWord(4094) = Millimetres(150);
      spec.RuleWord(4142) = Millimetres(400);
      for (const int word : {4210, 4214}) spec.RuleWord(word) = Millimetres(400);  // walls
      spec.RuleWord(4218) = Millimetres(500);
    });
    Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) {
      options.word[TakeoffOptions::StockLengths] = options.word[TakeoffOptions::FoundationColumnGroup] = 0;
    });
  }

  template <class Change>
  void Spec(Change change) const {
    Edit<EstimationSpec>("ksn.dat", change);
  }

  // A section of every storey, registered
  template <class R>
  void Register(const SectionFile& file, const R& section, int number = 1) const {
    const KeyPlan plan = Get<KeyPlan>("kpl.dat");
    const int blocks = file.perStorey ? Storeys(plan) + 1 : 1, size = SectionBlockSize(Storeys(plan) + 1);
    for (int storey = 0; storey < blocks; ++storey) Put(file.name, SectionRecord(storey, size, number), section);
    Edit<KeyPlan>("kpl.dat", [&](KeyPlan& changed) {
      I32& next = changed.nextSection[&file - kSectionFiles];
      next = std::max<int>(next, number + 1);
    });
  }

  // What the detail list shows: "symbol|concrete|formwork|bars", positions left out
  std::vector<std::string> Rows() const {
    std::vector<std::string> rows;
    const int next = Get<TakeoffOptions>("d-hir.dat").word[TakeoffOptions::NextDetail];
    for (int record = 1; record < next; ++record) {
      const auto row = Get<TakeoffDetailRecord>("D-TRN.DAT", record);
      if (row.lineType != 1) continue;
      const auto number = [](const I32& value) { return static_cast<int>(value); };
      std::string text(row.symbol.view().substr(0, row.symbol.view().find_last_not_of(' ') + 1));
      text += '|';
      if (row.concreteKind != 0)
        text += Format("%d,%d,%d,%d,%d=%.2f", number(row.concreteKind), number(row.concreteCount), number(row.concreteWidth),
                       number(row.concreteHeight), number(row.concreteLength), static_cast<double>(row.concreteVolume));
      text += '|';
      if (row.formworkKind != 0)
        text += Format("%d,%d,%d,%d=%.2f", number(row.formworkKind), number(row.formworkCount), number(row.formworkWidth),
                       number(row.formworkLength), static_cast<double>(row.formworkArea));
      text += '|';
      if (row.barCode != 0)
        text +=
            Format("%d:%d*%d*(%d+%d+%d+%d)=%.2f %d/%d w%d", number(row.barCode), number(row.bars), number(row.barsPerMember),
                   number(row.barLength), number(row.anchorage), number(row.extraLength), number(row.lap),
                   static_cast<double>(row.barMetres), number(row.arrangement), number(row.barShape), row.equalWelds + row.unequalWelds);
      rows.push_back(text);
    }
    return rows;
  }
};

inline ColumnSectionRecord ColumnSection() {  // C1: 600 x 600, 8-D22, hoops D10 at 100
  ColumnSectionRecord section = {};
  section.name.set("C1");
  section.sizeX = section.cutX[0] = section.sizeY = section.cutY[0] = 600;
  section.mainBars[0][0] = section.mainBars[0][1] = Bars(8, 22);
  section.hoops[0] = Bars(1, 10);
  section.hoopPiece[0].length = 2200;
  section.hoopPitch[0] = 100;
  section.tallyGroup = 3;
  return section;
}

inline BeamSectionRecord GirderSection() {  // G1: 400 x 800, 4-D22 top and bottom, stirrups D10 at 200
  BeamSectionRecord section = {};
  section.name.set("G1");
  section.arrangement = 1;
  section.width[0] = 400;
  section.depth[0] = 800;
  section.mainBars[0][0][0] = section.mainBars[0][2][0] = Bars(4, 22);
  section.stirrups[0][0] = Bars(1, 10);
  section.stirrupPiece[0][0].length = 2200;
  section.stirrupPitch[0][0] = 200;
  section.tallyGroup = section.postcastTallyGroup = 4;
  return section;
}

// Placed members; all coordinates in units of 5 mm
inline ColumnPlacementRecord ColumnAt(int x, int y, int section = 1) {
  ColumnPlacementRecord column = {};
  column.section = section;
  const int outline[] = {x - 60, y - 60, x + 60, y + 60};
  std::copy_n(outline, 4, column.outline);
  column.referenceX = x;
  column.referenceY = y;
  for (auto& face : column.face) face.firstFormwork = face.secondFormwork = 1;
  return column;
}

inline BeamPlacementRecord GirderBetween(int x1, int y1, int x2, int y2) {  // of two columns, along x or y
  BeamPlacementRecord girder = {};
  girder.sectionWord = 5 * 256 + 1;
  const bool alongX = y1 == y2;
  const int axis[] = {x1, y1, x2, y2};
  const int outline[] = {x1 + (alongX ? 60 : -40), y1 + (alongX ? -40 : 60), x2 + (alongX ? -60 : 40), y2 + (alongX ? 40 : -60)};
  std::copy_n(axis, 4, girder.axis);
  std::copy_n(outline, 4, girder.outline);
  girder.axisLength = x2 - x1 + y2 - y1;
  girder.shapeAndAlignment = 0x201;
  girder.side1Formwork = girder.soffit1Formwork = girder.side2Formwork = girder.soffit2Formwork = 1;
  girder.jointCode = 99;
  return girder;
}

// Four columns on footings, girders between them, a slab, and a wall under the girder at y = 0. All are of section 1.
inline void PlaceSmallBuilding(const FrameProject& project) {
  project.Register(kColumnSections, ColumnSection());
  project.Register(kGirderSections, GirderSection());
  IsolatedFootingSectionRecord footing = {};
  footing.name.set("F1");
  footing.sizeX = 2000;
  footing.sizeY = 1500;
  footing.baseHeight = 600;
  footing.bars[0] = 1113;
  footing.barLength[0] = 1900;
  footing.bars[2] = 1413;
  footing.barLength[2] = 1400;
  footing.tallyGroup = 1;
  project.Register(kSectionFiles[0], footing);
  SlabSectionRecord slab = {};
  slab.name.set("S1");
  slab.thickness = 150;
  slab.tallyGroup = 6;
  for (const int direction : {0, 1, 2, 3}) {
    slab.barCode[0][direction][0] = 1000;
    slab.barPitch[0][direction][0] = 200;
  }
  project.Register(kSectionFiles[6], slab);
  WallSectionRecord wall = {};
  wall.name.set("W1");
  wall.thickness = 180;
  wall.typeCode = 1;
  wall.verticalBars[0] = 1300;
  wall.horizontalBars[0] = 1000;
  wall.spacing[0] = wall.spacing[2] = 200;
  wall.tallyGroup = 7;
  project.Register(kSectionFiles[7], wall);

  const auto copy = [](std::initializer_list<int> values, I32* words) { std::copy(values.begin(), values.end(), words); };
  for (const int x : {0, 1200}) {
    for (const int y : {0, 1200}) {
      IsolatedFootingPlacementRecord placed = {};
      placed.section = 1;
      copy({x - 200, y - 150, x + 200, y + 150}, placed.outline);
      placed.referenceX = x;
      placed.referenceY = y;
      placed.level = -120;
      project.Place(kIsolatedFootingFile, 1, placed);
      project.Place(kColumnFile, 2, ColumnAt(x, y));
    }
  }
  for (const int at : {0, 1200}) {
    project.Place(kBeamFile, 2, GirderBetween(0, at, 1200, at));
    project.Place(kBeamFile, 2, GirderBetween(at, 0, at, 1200));
  }
  SlabPlacementRecord floor = {};
  floor.section = 1;
  copy({40, 40, 1160, 1160}, floor.outline);
  copy({0, 0, 1200, 1200}, floor.reference);
  floor.shapeAndDummy = 0x300;
  floor.bottomFormwork = floor.sideFormwork = 1;
  project.Place(kSlabFile, 2, floor);
  WallPlacementRecord panel = {};
  panel.section = 1;
  copy({60, -18, 1140, 18}, panel.outline);
  panel.length = 1080;
  panel.height = 540;
  panel.topLevel = -160;
  panel.shapeAndDummy = 0x200;
  panel.formwork = 0x11000;
  copy({0, 0, 1200, 0}, panel.axis);
  panel.edgeJointsAndForm = 0x1249;
  project.Place(kWallFile, 2, panel);
}
