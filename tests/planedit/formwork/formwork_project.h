// The small building in the plan editor, with a round column 2, a column 3 with cut corners and a wide girder 3 to choose from
#pragma once
#include "common/geometry/plan_shape.h"
#include "tests/keys.h"
#include "tests/planedit/editor.h"

class FormworkProject : public PlanEditorTest {
 protected:
  static constexpr int kFirstRecord = 504;  // of the first storey

  FormworkProject() {
    PlaceSmallBuilding(project);
    project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) {
      building.y.line[1] = 1200;
      building.formworkName[3].set("打放型枠Ａ");
      building.formworkName[4].set("打放型枠Ｂ");
      building.formworkName[11].set("");
    });
    for (int record = kFirstRecord; record < kFirstRecord + 4; ++record) {  // as the member set leaves them
      auto girder = project.Get<BeamPlacementRecord>("u-g.dat", record);
      girder.soffit1Width = 400;
      project.Put("u-g.dat", record, girder);
    }
    project.Register(kColumnSections, Named<ColumnSectionRecord>("C2", [](auto& c) { c.sizeX = 800, c.shape = ColumnShape::Circle; }), 2);
    project.Register(kColumnSections,
                     Named<ColumnSectionRecord>("C3",
                                                [](auto& c) {
                                                  c.sizeX = 900, c.sizeY = 700, c.shape = ColumnShape::CutCorners;
                                                  c.cutX[0] = c.cutX[1] = 150, c.cutY[0] = c.cutY[1] = 200;
                                                }),
                     3);
    project.Register(kGirderSections, WideGirder(), 3);
  }
  static BeamSectionRecord WideGirder() {
    return Named<BeamSectionRecord>(
        "G3", [](auto& girder) { girder.arrangement = BeamArrangement::Uniform, girder.width[0] = 500, girder.depth[0] = 800; });
  }
  void Keys(std::string_view keys) {
    TypeKeys(bench, keys);
    bench.Pass(150);  // the plan pauses after a pick
  }
  plan::StoreyTables& Now() { return editor->State().now; }
};
