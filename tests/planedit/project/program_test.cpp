// The plan editor among the files of its project and the programs around it
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>

#include "common/files/old_sizes.h"
#include "takeoffcalc/columns/column_step.h"
#include "tests/planedit/editor.h"
#include "ui/messages.h"

using namespace platform;

namespace {

class Program : public PlanEditorTest {
 protected:
  Program() {
    launcher = bench.Foreign("ランチャー", [this](ui::Message message) { return notices += message.number == UM_LAUNCHER_NOTICE, 1; });
    UpdateRecord<DriveSettings>({}, "drv.dat", [&](DriveSettings& drive) { drive.launcher = launcher; });
  }
  plan::StoreyTables& Now() { return editor->State().now; }
  void SetColumn() { Press({Enter, '1', Enter, Enter, Enter}); }
  int Tell(int number, int word, int value = 0) {
    const int answer = Send(editor->Handle(), {number, word, value});
    bench.Pass(100);
    return answer;
  }
  int Stored(int record) const { return project.Get<ColumnPlacementRecord>("u-c.dat", record).section; }
  std::map<std::string, std::string> Files() const {
    std::map<std::string, std::string> files;
    for (const auto& entry : std::filesystem::directory_iterator(project.folder)) {
      std::ifstream in(entry.path(), std::ios::binary);
      files[entry.path().filename()].assign(std::istreambuf_iterator<char>(in), {});
    }
    return files;
  }

  Window launcher = 0;
  int notices = 0;
};

TEST_F(Program, ADamagedFileIsNoEmptyStorey) {
  project.Put("r-t.dat", 1, std::array<char, 6>{"AW1"});
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) { building.nextSection[KeyPlan::kFittings] = 2; });
  for (const char* name : {"u-c.dat", "r-g.dat", "r-t.dat", "ksn.dat", "d-hir.dat"}) {
    const std::string path = project.folder + "/" + name;
    std::filesystem::rename(path, path + ".whole");
    std::ofstream{path};
    Start();
    EXPECT_NE(bench.Boxes().find(name), std::string::npos);
    EXPECT_EQ(FindTopLevel("伏図入力処理"), 0);
    EXPECT_EQ(std::filesystem::file_size(path), 0u);
    editor = nullptr;
    std::filesystem::rename(path + ".whole", path);
  }
}

TEST_F(Program, TheColumnPanelOutlivesTheSectionsThatItShowed) {
  Start();
  Press({F2});
  SetColumn();
  Press({Enter});
  Send(FindTopLevel("部材のセット"), {UM_SECTION_REGISTERED, 1 << 16 | 1, 1});
  Press({Enter, Enter, Enter});
  EXPECT_EQ(Now().columns.used, 1);
  EXPECT_EQ(FindTopLevel("部材のセット"), 0);
}

TEST_F(Program, TheMemberSetOutlivesASectionChangeThatEndsWithoutAWord) {
  Start();
  Press({F2, Enter});
  const Window panel = FindTopLevel("部材のセット");
  Send(panel, {UM_SECTION_REGISTERED, 1, 1});
  bench.CloseBox(panel);
  bench.Pass(3000);
  EXPECT_FALSE(editor->Opened().files.IsOpen());
  bench.EndPrograms();
  bench.Pass(1000);
  Press({'1', Enter, Enter, Enter});
  End();
  EXPECT_EQ(Stored(504), 1);
}

TEST_F(Program, ABlockThatIsTooLargeIsRefused) {
  std::filesystem::resize_file(project.folder + "/u-c.dat", 9000 * sizeof(ColumnPlacementRecord));
  auto header = project.Get<ColumnPlacementRecord>("u-c.dat", 2);  // first record, last record
  plan::Words(header)[1] = plan::Words(header)[0] + 2000;
  project.Put("u-c.dat", 2, header);
  Start();
  EXPECT_NE(bench.Boxes().find("u-c.dat"), std::string::npos);
  EXPECT_EQ(FindTopLevel("伏図入力処理"), 0);
}

TEST_F(Program, JunctionBarsStartAsTheEstimationSpecificationHasThem) {
  const auto barsOf = [](CrossingBars& bars) { return std::tie(bars.doubled[WallRules::kCorner][0], bars.single[WallRules::kCross]); };
  project.Spec([&](EstimationSpec& spec) { barsOf(spec.wall.crossing) = std::tuple(213, 416); });
  Start();
  CrossingBars taken = editor->State().crossingBars;
  EXPECT_EQ(barsOf(taken), std::tuple(213, 416));
  End();
  platform::Replace(project.folder + "/proposed.dat", BytesOf(taken));
  Start();
  EXPECT_NE(bench.Boxes().find("proposed.dat"), std::string::npos) << "walls may keep bars of before";
}

TEST_F(Program, TheEndOfTheSessionLosesOnlyTheOpenDialog) {
  Start();
  Press({F2});
  SetColumn();
  Press({Right, Enter, '1'});
  editor->EndSession();
  EXPECT_EQ(std::tuple(Stored(504), Stored(505), notices), std::tuple(1, 0, 1));
}

TEST_F(Program, StartsOnlyWithDataThatItCanEdit) {
  const auto version = [&](int number) {
    project.Edit<TakeoffOptions>("d-hir.dat", [=](TakeoffOptions& options) { options.word[TakeoffOptions::DataVersion] = number; });
  };
  const auto storeys = [&](int count) { project.Edit<KeyPlan>("kpl.dat", [=](KeyPlan& plan) { plan.aboveGround = count; }); };
  const struct {
    const char* what;
    std::function<void()> prepare;
    std::string box;
  } cases[] = {
      {"version 709", [&] { version(709); }, "警告！: このデータは Ver7.10 以前のデータです。\n\nデータを変更する必要があります！\n"},
      {"version 710", [&] { version(710); }, ""},
      {"51 storeys", [&] { storeys(51); },
       "Error !: このプログラムは、50 階建仕様となっております。\n\n現在ご使用のデータは、許容量をオーバーするため処理できません。\n"},
      {"no key plan", [&] { Remove(project.folder + "/kpl.dat"); }, "Error !: 先に、キープラン入力を行って下さい！\n"},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.what);
    test.prepare();
    notices = 0;
    Start();
    EXPECT_EQ(bench.Boxes(), test.box);
    EXPECT_EQ(FindTopLevel("伏図入力処理") != 0, test.box.empty());
    if (test.box.empty()) End();
    EXPECT_EQ(notices, 1);
    DriveSettings drive{};
    ReadDrvFile({}, drive);
    EXPECT_EQ(drive.planWindow, 0);
    editor = nullptr;
  }
  bench.Foreign("伏図入力処理 『テスト』", {});
  EXPECT_EQ(StartPlanedit(), nullptr);
  EXPECT_EQ(bench.Started(), "raise 伏図入力処理 『テスト』\n");
}

TEST_F(Program, WhatIsNotChangedIsEqualToTheByte) {
  project.Place(kColumnFile, 2, ColumnAt(0, 0));
  project.Place(kColumnFile, 2, ColumnAt(1200, 0));
  project.Place(kBeamFile, 2, GirderBetween(0, 0, 1200, 0));
  project.Place(kSlabFile, 2, SlabBetween(0, 0, 1200, 1000));
  project.Place(kWallFile, 2, WallUnder(0, 0, 1200));
  Start();
  editor->State().modified = true;
  Tell(UM_STATE_CHANGE, 1);  // the first save writes the section names beside the build-out
  editor->State().modified = true;
  const auto before = Files();
  Press({F1, Up, Enter, F1, Down, Enter});
  EXPECT_EQ(Now().walls.used, 1);
  EXPECT_TRUE(before == Files());
}

TEST_F(Program, OtherProgramsFindTheirChangesAgain) {
  Start();
  Press({F2});
  SetColumn();
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) { building.nextSection[8] = 7; });
  Tell(UM_SET_KEYPLAN_VALUE, 5);
  End();
  const auto building = project.Get<KeyPlan>("kpl.dat");
  EXPECT_EQ(std::tuple(+building.nextSection[8], +building.nextMiscItem, +building.planEdited.month), std::tuple(7, 5, 4));
  EXPECT_EQ(notices, 1);
}

TEST_F(Program, AStoreyThatCannotBeStoredIsNotLeftWithoutConsent) {
  Start();
  Press({F2});
  SetColumn();
  {
    const File other = File::Existing(project.folder + "/idx_uc.dat");
    bench.Say(false);
    Press({Alt + F4});
    EXPECT_TRUE(bench.Boxes().ends_with("警告！: 階データの書き込みに失敗しました。\n\n保存せずに続けますか？\n"));
    EXPECT_NE(FindTopLevel("伏図入力処理"), 0);
    bench.Say(true);
    Press({Escape, F1, Up, Enter});
    EXPECT_EQ(editor->Status(), "【 2F 】");
  }
  Press({F1, Down, Enter});
  EXPECT_EQ(Now().columns.used, 0);
}

TEST_F(Program, SectionsAreRegisteredWhileItIsOpen) {
  Start();
  Press({F2});
  SetColumn();
  project.Register(kColumnSections, PlanEditorTest::Named<ColumnSectionRecord>("C2", [](auto& c) { c.sizeX = 800; }), 2);
  Tell(UM_SECTION_REGISTERED, 0x10001, 2);
  EXPECT_EQ(Now().sections.columns.size(), 2U);
  EXPECT_EQ(Now().columns.used, 1);

  Tell(UM_SECTION_REGISTERED, 1, 2);  // a change of sections: the members are stored and let go
  EXPECT_EQ(bench.Started(), "sectfix.exe\n");
  EXPECT_EQ(Stored(504), 1);
  EXPECT_TRUE(File::Existing(project.folder + "/u-c.dat"));
  Press({Right, F4});
  EXPECT_EQ(editor->State().marker.x, 0) << "the plan waits";
  project.Place(kColumnFile, 2, ColumnAt(1200, 0));
  Tell(UM_REFRESH, 914);
  EXPECT_EQ(Now().columns.used, 1);
  Tell(UM_REFRESH, 915);
  EXPECT_EQ(Now().columns.used, 2);
  EXPECT_FALSE(File::Existing(project.folder + "/u-c.dat"));

  Press({Right});
  Press({Right});
  SetColumn();
  Tell(UM_REFRESH, 915);  // late
  Tell(UM_STATE_CHANGE, 0);
  EXPECT_EQ(Now().columns.used, 3) << "what was not stored yet is stored first";
  bench.FailStart(2);
  Tell(UM_SECTION_REGISTERED, 1, 2);
  EXPECT_EQ(bench.Boxes(), "ERROR SECTFIX: Error No. = 2\n");
  Press({Left, Left});
  EXPECT_EQ(editor->State().marker.x, 0) << "it goes on";
}

TEST_F(Program, MembersFollowTheirSections) {
  project.Place(kColumnFile, 3, ColumnAt(0, 0));
  Start();
  Press({F2});
  SetColumn();
  project.Register(kColumnSections, PlanEditorTest::Named<ColumnSectionRecord>("C1", [](auto& c) { c.sizeX = c.sizeY = 800; }));
  const auto before = project.Get<EstimationSpec>("ksn.dat");
  const std::string oldSizes = PathOf(project.folder, "refit.due");
  MarkOldSizes(project.folder);
  Press({Shift + F7, Tab, Space, F10});
  bench.Pass(100);
  EXPECT_TRUE(Exists(oldSizes)) << "there are other storeys";
  EXPECT_EQ(plan::BoxOf(Now().columns[0]).Width(), 800);
  auto spec = project.Get<EstimationSpec>("ksn.dat");
  EXPECT_EQ(spec.refitSlits, 1);
  spec.refitSlits = 0;
  EXPECT_EQ(std::memcmp(&spec, &before, sizeof spec), 0);

  project.Register(kColumnSections, PlanEditorTest::Named<ColumnSectionRecord>("C1", [](auto& c) { c.sizeX = c.sizeY = 500; }));
  Press({Shift + F7, Down, Space, F10});  // all storeys
  EXPECT_NE(FindTopLevel("伏図再計算"), 0);
  bench.Pass(500);
  EXPECT_EQ(FindTopLevel("伏図再計算"), 0);
  EXPECT_FALSE(Exists(oldSizes));
  EXPECT_EQ(bench.Started(), "sectfix.exe\n");
  for (const int record : {504, 1004}) EXPECT_EQ(plan::BoxOf(project.Get<ColumnPlacementRecord>("u-c.dat", record)).Width(), 500);
  Tell(UM_REFRESH, 915);
  Press({Right});
  EXPECT_EQ(editor->State().marker.x, 6000);
  End();

  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) { building.earthwork = 1; });
  Start();
  EXPECT_EQ(editor->Status(), "【 基礎階 】");
  Press({Shift + F7, F1, Up, Enter});
  const std::string boxes = bench.Boxes();
  EXPECT_NE(boxes.find("断面変更処理は“基礎のコピー処理”"), boxes.npos);
  EXPECT_NE(boxes.find("上階の入力は“基礎のコピー処理”"), boxes.npos);
  EXPECT_EQ(editor->Status(), "【 基礎階 】");
}

TEST_F(Program, ACopyTellsOfTheSectionsThatAnAddedStoreyLacks) {
  project.Place(kColumnFile, 2, ColumnAt(0, 0));
  project.Place(kBeamFile, 2, GirderBetween(0, 0, 1200, 0));
  project.Put("r-c.dat", SectionRecord(2, SectionBlockSize(3), 1), ColumnSectionRecord{});
  project.Put("r-g.dat", SectionRecord(2, SectionBlockSize(3), 1), BeamSectionRecord{});
  Start();
  Press({F4, Space, Down, Space, Down, Down, Down, Down, Down, Space, Down, Space, F10});  // to 2F, and to the foundation
  bench.Pass(200);
  EXPECT_EQ(
      bench.Boxes(),
      "警告！: 2F には、断面 C1 G1 が未登録です。\nその部材はコピーしていません。\n\n断面を登録してから、もう一度コピーして下さい。\n");
}

TEST_F(Program, ACopyLeavesWhatDoesNotFit) {
  constexpr int kRoom = 2;
  for (int x = 0; x < 3; ++x) project.Place(kColumnFile, 2, ColumnAt(x * 1200, 0));
  project.Place(kColumnFile, 3, ColumnAt(0, 1000));
  auto header = project.Get<std::array<char, sizeof(ColumnPlacementRecord)>>("u-c.dat", 3);
  auto& block = reinterpret_cast<StoreyBlockHeader&>(header);
  block.last = block.first + kRoom - 1;
  project.Put("u-c.dat", 3, header);
  project.Place(kSlabFile, 2, SlabBetween(0, 0, 1200, 1000));
  project.Place(kBeamFile, 2, GirderBetween(0, 0, 1200, 0));
  Start();
  bench.Say(true);
  Press({F4, Space, Down, Down, Space, Down, Space, Down, Down, Down, Space, F10});  // columns, slabs, isolated footings to 2F
  EXPECT_EQ(bench.Boxes(), "確　認！: コピー先の部材が入れ替わります。\n\n2F：　柱 1\n\n続けますか？\n");
  EXPECT_EQ(editor->Guide(), "※ 計算中です。しばらくお待ち下さい。");
  bench.Pass(100);
  EXPECT_EQ(editor->Guide(), "※ 処理を選んで下さい。");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 2F には、全ての部材をコピー出来ません！\n\n登録可能件数は 2 件です。\n");
  Press({F1, Up, Enter});
  EXPECT_EQ(std::tuple(Now().columns.used, Now().slabs.used), std::tuple(1, 1));

  Press({F1, Down, Enter, F4, Space, Down, Space, Down, Down, Down, Down, Down, Down, Space, F10});  // columns and girders below
  bench.Pass(100);
  Press({F1, Down, Enter});
  EXPECT_EQ(editor->Status(), "【 基礎階 】");
  EXPECT_EQ(std::tuple(Now().columns.used, Now().beams.used), std::tuple(3, 0)) << "girders stand above the foundation";
}

TEST_F(Program, TheBuildoutStaysWithItsMember) {
  Start();
  Press({F2});
  SetColumn();
  Press({Right});
  SetColumn();
  Press({Right});
  SetColumn();
  BuildoutLineRecord line{};
  line.formworkPlaces = 3;
  BuildoutFiles lines(0, "", project.folder + "\\f-trn.tmp");
  End();
  ASSERT_TRUE(platform::Replace(project.folder + "\\F-TRN.DAT", std::as_bytes(std::span(&line, 1))));
  auto index = project.Get<BuildoutIndexRecord>("f-c.dat", 505);
  index.enteredLine[0] = 1;
  index.inUse[30] = '1';
  project.Put("f-c.dat", 505, index);

  Start();
  Press({F2, Enter, '0', Enter, Right});  // the column before it goes
  SetColumn();                            // and it is set again
  End();
  EXPECT_EQ(Stored(504) + Stored(505), 2);
  index = project.Get<BuildoutIndexRecord>("f-c.dat", 504);
  EXPECT_EQ(std::tuple(+index.enteredLine[0], index.inUse[30]), std::tuple(1, '1'));
  EXPECT_EQ(project.Get<BuildoutLineRecord>("F-TRN.DAT").formworkPlaces, 3);
}

TEST_F(Program, WhatWasPlacedIsTakenOff) {
  project.Register(kColumnSections, ColumnSection());
  project.Register(kGirderSections, GirderSection());
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) { building.y.line[1] = 1200; });
  Start();
  Press({F2});
  SetColumn();
  for (const int arrow : {Right, Up, Left}) {
    Press({arrow});
    SetColumn();
  }
  Press({F5});
  for (const int arrow : {Right, Down, Left, Up}) Press({Enter, arrow, Enter, '1', Enter, Enter});
  End();
  project.StartRun({TakeoffOptions::KindPending + 3});
  engine::TakeoffEngineState e;
  e.folder = project.folder;
  columns::TakeoffColumns(e);
  EXPECT_EQ(project.Rows(), (std::vector<std::string>{"C1|1,4,600,600,3500=5.04|1,16,600,3500=33.60|5:4*4*(3500+700+220+0)=70.72 6/22 w32",
                                                      "|||5:4*4*(3500+700+0+0)=67.20 6/21 w32", "|||1:4*28*(2200+0+0+0)=246.40 7/32 w0",
                                                      "G1||1,-8,400,800=-2.56|"}));
}

}  // namespace
