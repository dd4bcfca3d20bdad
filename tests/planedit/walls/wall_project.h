// The small building without its wall, in the plan editor: columns of 600 on X1-Y1 and X2-Y1, a girder of 800 between them
#pragma once
#include "tests/keys.h"
#include "tests/planedit/editor.h"

inline WallSectionRecord SectionWithOpeningBars() {
  WallSectionRecord section = WallSection();
  section.openingVerticalBars = section.openingHorizontalBars = 113;
  section.openingVerticalExtension = section.openingHorizontalExtension = 500;
  section.openingDiagonalBars = 110;
  section.openingDiagonalLength = 1000;
  return section;
}

inline void RegisterFittings(FittingTable& table, KeyPlan& building) {
  const struct {
    const char* name;
    int width, height, sill, shape;
    unsigned sealing;
  } rows[] = {{"AW1", 1800, 1200, 900, 1, 0x20002}, {"SD1", 900, 2000, 0, 1, 0x20002}, {"SD2", 1800, 2000, 0, 3, 0x20002},
              {"･･････", 800, 1000, 0, -1, 0},      {"AW3", 800, 0, 1000, 2, 1},       {"FLAT", 800, 0, 0, 1, 0},
              {"HIGH", 600, 1200, 2000, 1, 0},      {"HALF", 1800, 2000, 0, 4, 0}};
  int row = 0;
  for (const auto& [name, width, height, sill, shape, sealing] : rows) {
    table.name[row].set(name);
    table.width[row] = width;
    table.height[row] = height;
    table.sill[row] = sill;
    table.shape[row] = OpeningShape{shape};
    table.sealing[row++] = sealing;
  }
  building.nextSection[KeyPlan::kFittings] = row + 1;
}

class WallProject : public PlanEditorTest {
 protected:
  static constexpr int kFirstRecord = 504;  // of the first storey

  WallProject() {
    PlaceSmallBuilding(project);
    project.Clear(kWallFile, 2);
    project.Register(kSectionFiles[7], SectionWithOpeningBars());
    project.Edit<FittingTable>("r-t.dat", [&](FittingTable& table) {
      project.Edit<KeyPlan>("kpl.dat", [&](KeyPlan& building) { RegisterFittings(table, building); });
    });
  }
  void Keys(std::string_view keys) { TypeKeys(bench, keys); }
  void StartWithWalls() {
    Start();
    Keys("[F2][F9]");
  }
  plan::WallTable& Walls() { return editor->State().now.walls; }
};
