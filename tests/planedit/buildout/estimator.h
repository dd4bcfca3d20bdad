// An estimator in the build-out mode of the plan editor, on the small building: girders and columns every 6000 mm
#pragma once
#include "common/records/wall_words.h"
#include "planedit/dialogs/buildout_editor/buildout_dialog.h"
#include "planedit/window/plan_editor.h"
#include "platform/bench/state.h"
#include "tests/common/buildout/buildout_text.h"
#include "tests/keys.h"
#include "tests/tallyprint/reference_building.h"

using Texts = std::vector<std::string>;

class Estimator : public ReferenceBuilding {
 public:
  // From the menu or from another kind; the marker stands on X1-Y1 at first
  static constexpr const char *kColumns = "[F4]", *kBeams = "[F5]", *kSlabs = "[F6]", *kWalls = "[F9]";

  explicit Estimator(bool withWall = false) {
    Clear(kWallFile, 2);
    if (withWall) PlaceWallWithDoorAndWindow();
    UserSettings user{};
    ReadUsrFile({}, user);
    for (const auto& [kind, group] : {std::pair{3, 3}, {4, 4}, {6, 6}, {7, 7}}) user.tallyGroup[kind] = group;
    platform::Replace("usr.dat", BytesOf(user));
    Spec([](EstimationSpec& spec) {
      SlabOpeningRules& rules = spec.slabOpening;
      rules.upperBound = 1000;
      rules.perimeterSize = 0, rules.perimeterAnchorage = Millimetres(400);
      rules.diagonalBars = 1, rules.diagonalDiameter = 13, rules.diagonalAnchorage = Millimetres(500);
    });
    Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) {
      for (const int kind : {3, 4, 6, 7}) options.word[TakeoffOptions::KindChoice + kind] = 1;
    });
  }

  void StartMemberSet() {
    editor = StartPlanedit();
    editor->Create();
    for (int part = 0; part < 100 && editor->Status().empty(); ++part) bench.Pass(100);
    Type("[F2]");
  }
  void Start(const char* kind) {
    StartMemberSet();
    SwitchMode(kind);
  }
  void SwitchMode(const char* kind) {
    constexpr int kBuildoutLine = 6;
    Type(kind);
    bench.ChooseLine(kBuildoutLine);
    Type("[Shift+F10]");
  }
  void Type(std::string_view keys) {
    TypeKeys(bench, keys);
    bench.Pass(200);  // the plan pauses after a pick
  }
  void GiveUp() {  // whatever has been typed
    platform::state.answers = {true};
    Type("[Esc]");
    platform::state.answers.clear();
    bench.Boxes();
  }
  void End() {
    Type("[Alt+F4]");
    editor = nullptr;
  }

  // The dialog in the hands of the test, as a pick of these members opens it
  Cad_Fks& Open(std::vector<plan::Hit> hits) {
    editor->State().hits = std::move(hits);
    editor->LoadNeighbours();
    auto& dialog = static_cast<Cad_Fks&>(editor->Open(std::make_unique<Cad_Fks>(*editor)));
    bench.Pass(0);
    return dialog;
  }
  plan::StoreyTables& Now() { return editor->State().now; }

  template <class Row>
  Texts LinesOf(const Row& member) {  // in the work copy
    Texts texts;
    for (const BuildoutLineRecord& line : takeoff::MemberLines(*takeoff::ReadLines(member.buildout, editor->Lines()))) {
      if (line.kind != takeoff::kBlankLine) texts.push_back(TextOf(line));
    }
    return texts;
  }
  std::string Files() const {  // all that build-outs are stored in
    std::string bytes;
    for (const char* name : {"u-c.dat", "u-g.dat", "u-s.dat", "u-w.dat", "f-c.dat", "f-g.dat", "f-s.dat", "f-w.dat", "F-TRN.DAT"})
      bytes += Text(name);
    return bytes;
  }

  std::unique_ptr<Cad_1> editor;

 private:
  void PlaceWallWithDoorAndWindow() {
    Edit<FittingTable>("r-t.dat", [](FittingTable& fittings) {
      fittings.name[0].set("AW1"), fittings.width[0] = 1800, fittings.height[0] = 1200, fittings.shape[0] = OpeningShape::Rectangle;
      fittings.name[1].set("SD1"), fittings.width[1] = 900, fittings.height[1] = 2000, fittings.shape[1] = OpeningShape::Rectangle;
    });
    Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) { building.nextSection[8] = 3; });
    WallPlacementRecord wall = WallUnder(0, 0, 1200);
    SetOpening(wall, 0, {2, 900, 2000, 1000, 0});
    SetOpening(wall, 1, {1, 1800, 1200, 3000, 900});
    wall.revealFormwork = 1;
    Place(kWallFile, 2, wall);
  }
};

inline std::string Squeezed(std::string_view text) {  // with single blanks
  std::string words;
  for (const char c : text) {
    if (c != ' ' || (!words.empty() && words.back() != ' ')) words += c;
  }
  return words.substr(0, words.find_last_not_of(' ') + 1);
}

inline Texts RowsOf(const Cad_Fks& dialog) {  // those on the screen that are not blank
  Texts rows;
  for (int row = 0; row < fks::kRows; ++row) {
    const std::string text = Squeezed(dialog.Text(fks::kFirstRow + row));
    if (!text.ends_with(" 0") || text.size() > 4) rows.push_back(text);
  }
  return rows;
}

template <class Row>
std::string WordsOf(const Row& member, std::initializer_list<int> words) {
  std::string text;
  for (const int word : words) text += Format("%s%d", text.empty() ? "" : " ", int{plan::Words(member)[word]});
  return text;
}
