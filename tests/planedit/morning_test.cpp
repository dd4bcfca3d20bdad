// A morning's work: one storey of a small frame is entered, corrected and copied upward, the program ended and started again
#include <map>

#include "tests/planedit/editor.h"

using namespace platform;

namespace {

using Words = std::map<int, int>;  // of a record; those that are not named are 0

Words operator+(Words a, const Words& b) {
  a.insert(b.begin(), b.end());
  return a;
}

class Morning : public PlanEditorTest {
 protected:
  template <class R>
  Words Stored(const char* file, int record) const {
    const R found = project.Get<R>(file, record);
    Words words;
    for (int word = 0; word < static_cast<int>(sizeof(R) / 4); ++word)
      if (const int value = reinterpret_cast<const I32*>(&found)[word]; value != 0) words[word] = value;
    return words;
  }
  template <class R>
  void ExpectMembers(const char* file, const Words& all, const std::vector<Words>& members) const {
    for (int storey = 0; storey < 2; ++storey) {  // the copy holds the same words
      int record = 504 + 500 * storey;
      for (const Words& member : members) {
        SCOPED_TRACE(Format("%s %d", file, record));
        EXPECT_EQ(Stored<R>(file, record++), all + member);
      }
      EXPECT_EQ(Stored<R>(file, record), Words{});
      const auto header = Stored<R>(file, 2 + storey);
      EXPECT_EQ(header, (Words{{0, 504 + 500 * storey}, {1, 1003 + 500 * storey}, {2, record - 1}}));
    }
  }
};

TEST_F(Morning, AStoreyIsEnteredCorrectedAndCopied) {
  project.Register(kSectionFiles[7], Named<WallSectionRecord>("W18", [](auto& wall) { wall.thickness = 180, wall.typeCode = 2; }));
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) { building.nextSection[KeyPlan::kFittings] = 2; });
  project.Edit<FittingTable>("r-t.dat", [](FittingTable& fittings) {
    fittings.name[0].set("SD1");
    fittings.width[0] = 900, fittings.height[0] = 2000, fittings.shape[0] = OpeningShape::Rectangle;
  });
  Start();
  EXPECT_EQ(FindTopLevel("伏図入力処理 『テスト』"), editor->Handle());
  EXPECT_EQ(editor->Status(), "【 1F 】");
  EXPECT_EQ(editor->Guide(), "※ 処理を選んで下さい。");

  Press({F2});
  EXPECT_EQ(editor->Status(), "【 1F 】 部材のセット  柱・１点  ﾚﾍﾞﾙ 0  部材数 0");
  Press({Enter, '1', Enter, Enter, Enter});
  EXPECT_EQ(editor->Status(), "【 1F 】 部材のセット  柱・１点  ﾚﾍﾞﾙ 0  部材数 1");
  for (const int arrow : {Right, Right, Up, Left, Left}) Press({arrow, Enter, '1', Enter, Enter, Enter});
  EXPECT_EQ(editor->Status(), "【 1F 】 部材のセット  柱・１点  ﾚﾍﾞﾙ 0  部材数 6");

  Press({F5, Enter, Right, Right, Enter});
  EXPECT_TRUE(editor->Status().find("梁・２点") != std::string::npos) << "the panel of girders is open";
  Press({'1', Enter, Enter});
  Press({Enter, Down, Enter, '1', Enter, Enter});
  Press({Enter, Left, Left, Enter, '1', Enter, Enter});
  Press({Enter, Up, Enter, '1', Enter, Enter});
  Press({Right, Enter, Down, Enter, '1', Enter, Enter});
  EXPECT_EQ(editor->Status(), "【 1F 】 部材のセット  梁・２点  ﾚﾍﾞﾙ 0  部材数 7");

  Press({F6, Left, Enter, Right, Right, Up, Enter, '1', Enter});
  EXPECT_EQ(editor->Status(), "【 1F 】 部材のセット  スラブ・対角  ﾚﾍﾞﾙ 0  部材数 2");

  Press({F9, Enter, Left, Enter, Enter, '1', Enter, '1', Enter, Ctrl + Tab, '1', Enter, '1', '0', '0', '0', Right, Enter, F10, F10});
  EXPECT_EQ(editor->Status(), "【 1F 】 部材のセット  壁・２点  ﾚﾍﾞﾙ 0  部材数 1");

  Press({F5, Down, Enter, Right, Enter});  // a girder has the wrong section
  EXPECT_EQ(editor->Guide(), "※ 断面Ｎｏ．を入力して下さい。（ ０ は削除 ） 【ESC】ｷｬﾝｾﾙ");
  Press({'2', Enter, Enter});
  EXPECT_EQ(editor->Status(), "【 1F 】 部材のセット  梁・２点  ﾚﾍﾞﾙ 0  部材数 7");

  Press({Escape, F4, Space, Down, Space, Down, Space, Down, Down, Down, Space, Down, Space, F10});
  bench.Pass(100);
  EXPECT_EQ(editor->Guide(), "※ 処理を選んで下さい。");
  EXPECT_EQ(editor->Status(), "【 1F 】");
  Press({F1, Up, Enter});
  EXPECT_EQ(editor->Status(), "【 2F 】");
  End();
  EXPECT_EQ(FindTopLevel("伏図入力処理"), 0);
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_EQ(bench.Beeps(), 0);

  ExpectMembers<ColumnPlacementRecord>("u-c.dat", {{0, 1}, {8, 257}, {15, 65537}, {17, 65537}, {19, 65537}, {21, 65537}},
                                       {{{1, -60}, {2, -60}, {3, 60}, {4, 60}},
                                        {{1, 1140}, {2, -60}, {3, 1260}, {4, 60}, {6, 1200}, {11, 1200}},
                                        {{1, 2340}, {2, -60}, {3, 2460}, {4, 60}, {6, 2400}, {11, 2400}},
                                        {{1, 2340}, {2, 940}, {3, 2460}, {4, 1060}, {6, 2400}, {7, 1000}, {11, 2400}, {12, 1000}},
                                        {{1, 1140}, {2, 940}, {3, 1260}, {4, 1060}, {6, 1200}, {7, 1000}, {11, 1200}, {12, 1000}},
                                        {{1, -60}, {2, 940}, {3, 60}, {4, 1060}, {7, 1000}, {12, 1000}}});
  const Words g1{{0, 1281}}, alongX{{5, 108}, {6, 108}, {7, 1200}}, alongY{{5, 88}, {6, 88}, {7, 1000}};
  ExpectMembers<BeamPlacementRecord>(
      "U-G.DAT", {{9, 513}, {15, 65537}, {17, 65537}, {16, 400}, {32, 9830550}, {39, 1}},
      {g1 + alongX + Words{{1, 60}, {2, 960}, {3, 1140}, {4, 1040}, {12, 1000}, {13, 1200}, {14, 1000}},
       g1 + alongX + Words{{1, 1260}, {2, 960}, {3, 2340}, {4, 1040}, {11, 1200}, {12, 1000}, {13, 2400}, {14, 1000}},
       g1 + alongY + Words{{1, 2360}, {2, 60}, {3, 2440}, {4, 940}, {11, 2400}, {13, 2400}, {14, 1000}},
       g1 + alongX + Words{{1, 60}, {2, -40}, {3, 1140}, {4, 40}, {13, 1200}},
       alongX + Words{{0, 1282}, {1, 1260}, {2, -40}, {3, 2340}, {4, 40}, {11, 1200}, {13, 2400}},
       g1 + alongY + Words{{1, -40}, {2, 60}, {3, 40}, {4, 940}, {14, 1000}},
       g1 + alongY + Words{{1, 1160}, {2, 60}, {3, 1240}, {4, 940}, {11, 1200}, {13, 1200}, {14, 1000}}});
  ExpectMembers<SlabPlacementRecord>("u-s.dat", {{0, 1}, {13, 1}, {26, 1}, {11, 768}},
                                     {{{1, 40}, {2, 40}, {3, 1160}, {4, 960}, {9, 1200}, {10, 1000}},
                                      {{1, 1240}, {2, 40}, {3, 2360}, {4, 960}, {7, 1200}, {9, 2400}, {10, 1000}}});
  const Words body{{0, 1}, {1, 1260}, {2, 982}, {3, 2340}, {4, 1018}, {5, 1080}, {6, 560}, {7, -140}, {8, 512}, {9, 69632}};
  const Words door{{12, 1}, {17, 900}, {22, 2000}, {27, 1000}}, axis{{58, 1200}, {59, 1000}, {60, 2400}, {61, 1000}, {64, 1200}};
  ExpectMembers<WallPlacementRecord>("u-w.dat", {{62, 4681}, {66, 1}, {88, 1}, {91, 1}, {93, 30}}, {body + door + axis});
  const auto index = project.Get<BuildoutIndexRecord>("f-g.dat", 508);
  EXPECT_EQ(std::string(index.inUse, 60), std::string(60, '0'));
  EXPECT_EQ(index.sectionName.view(), "G2");
  EXPECT_EQ(project.Text("F-TRN.DAT"), "");
  const auto building = project.Get<KeyPlan>("kpl.dat");
  EXPECT_EQ((std::vector<int>{building.planEdited.year, building.planEdited.month, building.planEdited.day}), (std::vector{2024, 4, 1}));
  DriveSettings drive{};
  ReadDrvFile({}, drive);
  EXPECT_EQ(drive.planWindow | drive.planListener | drive.sectionMode | drive.fittingsListener, 0);

  Start();
  EXPECT_EQ(editor->Status(), "【 1F 】");
  Press({F2});
  EXPECT_EQ(editor->Status(), "【 1F 】 部材のセット  柱・１点  ﾚﾍﾞﾙ 0  部材数 6");
}

}  // namespace
