// An estimator at the plan editor: a building of two storeys, X1 to X3 every 6000 mm, Y1 and Y2 5000 mm apart
#pragma once
#include "planedit/window/plan_editor.h"
#include "tests/takeoffcalc/frame.h"

class PlanEditorTest : public testing::Test {
 protected:
  PlanEditorTest() {
    project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) {
      building.x.spans = 2;
      building.x.line[2] = 2400;
      building.y.line[1] = 1000;
      building.x.name[2].set("X3");
    });
    project.Register(kColumnSections, Named<ColumnSectionRecord>("C1", [](auto& c) { c.sizeX = c.sizeY = 600; }));
    for (const int number : {1, 2}) {
      project.Register(kGirderSections,
                       Named<BeamSectionRecord>(number == 1 ? "G1" : "G2",
                                                [&](auto& girder) {
                                                  girder.arrangement = BeamArrangement::Uniform;
                                                  girder.width[0] = 400;
                                                  girder.depth[0] = 600 + 100 * number;
                                                }),
                       number);
    }
    project.Register(kSectionFiles[6], Named<SlabSectionRecord>("S1", [](auto& slab) { slab.thickness = 150; }));
    project.Register(kSectionFiles[0], Named<IsolatedFootingSectionRecord>("F1", [](auto& pad) {
                       pad.sizeX = 2000;
                       pad.sizeY = 1500;
                       pad.baseHeight = 600;
                     }));
    project.Register(kSectionFiles[1], StripSection());
  }

  template <class R, class Fill>
  static R Named(const char* name, Fill fill) {
    R section{};
    section.name.set(name);
    fill(section);
    return section;
  }

  void Start() {
    editor = StartPlanedit();
    ASSERT_TRUE(editor);
    editor->Create();
    for (int part = 0; part < 100 && editor->Status().empty(); ++part) bench.Pass(100);  // however slow the machine is
  }
  void Press(std::initializer_list<int> keys) {
    for (const int key : keys) {
      bench.Press(key);
      bench.Pass(0);
    }
  }
  void End() {
    Press({platform::Alt + platform::F4});
    editor = nullptr;
  }

  platform::Bench bench;
  FrameProject project{2};
  std::unique_ptr<Cad_1> editor;
};
