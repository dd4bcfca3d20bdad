// A small building calculated by hand. Lines stand at 0 and 6000 mm.
#pragma once
#include "tests/takeoffcalc/frame_members.h"
#include "tests/takeoffcalc/project.h"
#include "tests/takeoffcalc/small_specification.h"

class FrameProject : public TestProject {
 public:
  explicit FrameProject(int aboveGround = 1, int foundationLayers = 1) : TestProject(aboveGround, foundationLayers) {
    Edit<EstimationSpec>("ksn.dat", SetSmallSpecification);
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
        text += Format("%d:%d*%d*(%d+%d+%d+%d)=%.2f %d/%d w%d", number(row.barCode), number(row.barMembers), number(row.barsPerMember),
                       number(row.barLength), number(row.anchorage), number(row.extraLength), number(row.lap),
                       static_cast<double>(row.barMetres), number(row.barName), number(row.barShape), row.equalWelds + row.unequalWelds);
      if (row.unequalWelds != 0) text += Format(" u%d", int{row.unequalWelds});
      if (row.anchorPlates != 0) text += Format(" a%d", number(row.anchorPlates));
      rows.push_back(text);
    }
    return rows;
  }

  // Computed lines of a member's build-out: "number: concrete m3, formwork m2, metres of bars"
  std::string BuildoutLines(const char* indexFile, int record) const {
    std::string text;
    const auto index = Get<BuildoutIndexRecord>(indexFile, record);
    for (int i = 0; i < 30; ++i) {
      const int number = index.computedLine[i];
      if (number == 0) continue;
      const auto line = Get<BuildoutLineRecord>("F-TRN.DAT", number);
      text += Format("%d%s %.2f %.2f %.2f; ", number, index.inUse[i] == '1' ? ":" : " free", static_cast<double>(line.concreteVolume),
                     static_cast<double>(line.formworkArea), static_cast<double>(line.totalLength));
    }
    return text;
  }

  // The formula texts of the concrete (0), the formwork or the bars, line by line; "x", "^" and "√" for the printers' signs
  std::vector<std::string> Formulas(std::size_t column = 1) const {
    std::vector<std::string> texts;
    const int next = Get<TakeoffOptions>("d-hir.dat").word[TakeoffOptions::NextFormula];
    for (int record = 1; record < next; ++record) {
      std::string text(Get<TakeoffFormulaRecord>("D-CMT.DAT", record).text[column].view());
      for (std::size_t at; (at = text.find('\xF5')) != std::string::npos;) text.replace(at, 2, text[at + 1] == '\x44' ? "x" : "^");
      for (std::size_t at; (at = text.find("\x87\x95")) != std::string::npos;) text.replace(at, 2, "√");
      text.erase(text.find_last_not_of(' ') + 1);
      if (!text.empty()) texts.push_back(text);
    }
    return texts;
  }
};

// Four columns on footings, girders between them, a slab, and a wall under the girder at y = 0. All are of section 1.
inline void PlaceSmallBuilding(const FrameProject& project) {
  project.Register(kColumnSections, ColumnSection());
  project.Register(kGirderSections, GirderSection());
  project.Register(kSectionFiles[0], PadSection());
  SlabSectionRecord slab = {};
  slab.name.set("S1");
  slab.thickness = 150;
  slab.tallyGroup = 6;
  for (const int direction : {0, 1, 2, 3}) {
    slab.barCode[0][direction][0] = 1000;
    slab.barPitch[0][direction][0] = 200;
  }
  project.Register(kSectionFiles[6], slab);
  project.Register(kSectionFiles[7], WallSection());

  for (const int x : {0, 1200}) {
    for (const int y : {0, 1200}) {
      project.Place(kIsolatedFootingFile, 1, PadAt(x, y));
      project.Place(kColumnFile, 2, ColumnAt(x, y));
    }
  }
  for (const int at : {0, 1200}) {
    project.Place(kBeamFile, 2, GirderBetween(0, at, 1200, at));
    project.Place(kBeamFile, 2, GirderBetween(at, 0, at, 1200));
  }
  project.Place(kSlabFile, 2, SlabBetween(0, 0, 1200, 1200));
  project.Place(kWallFile, 2, WallUnder(0, 0, 1200));
}
