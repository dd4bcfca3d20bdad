#include "companions/sample/building.h"

#include "common/core/number.h"
#include "common/files/new_project.h"
#include "companions/sample/sections.h"
#include "planedit/buildout/buildout_job.h"
#include "planedit/dialogs/walls/wall_line.h"
#include "planedit/dialogs/walls/wall_rules.h"
#include "planedit/placement/place_member.h"
#include "planedit/placement/project.h"

namespace {

using namespace plan;

// Two storeys on a grid of three by two bays
constexpr int kBaysX = 3, kBaysY = 2, kStoreys = 2, kFoundation = 0;
constexpr Mm kBayX = 6000, kBayY = 7000, kLengthX = kBaysX * kBayX, kLengthY = kBaysY * kBayY;

struct Opening {
  Fitting fitting;
  Mm x;  // from the start of its wall
};

bool DescribeBuilding(std::string_view folder) {
  return UpdateRecord<KeyPlan>({}, PathOf(folder, "kpl.dat"), [](KeyPlan& building) {
    const auto divide = [](GridAxis& axis, const char* name, int bays, Mm length) {
      axis.spans = bays;
      for (int line = 0; line <= bays; ++line) {
        axis.line[line] = ToUnits(line * length);
        axis.name[line].set(Format("%s%d", name, line + 1));
      }
    };
    divide(building.x, "X", kBaysX, kBayX);
    divide(building.y, "Y", kBaysY, kBayY);
  });
}

class Draughtsman : PlanHost {  // places the members of a storey as the plan editor does when its keys are pressed
 public:
  explicit Draughtsman(std::string_view folder) : project_({}, *this, std::string(folder)) {}

  bool Draw() {
    if (!project_.ReadBuilding() || !project_.ReadSettings() || !project_.OpenFiles()) return false;
    for (int storey = kFoundation; storey <= kStoreys && good_; ++storey) {
      good_ = project_.ChangeStorey(storey);
      if (good_) DrawStorey(storey);
    }
    return good_ && project_.Save();
  }

 private:
  void DrawStorey(int storey) {
    const bool below = storey == kFoundation;
    for (int x = 0; x <= kBaysX; ++x) {
      for (int y = 0; y <= kBaysY; ++y) {
        const Point crossing = {x * kBayX, y * kBayY};
        if (below) Set(PickMode::IsolatedFooting, {crossing, crossing});
        Set(PickMode::Column, {crossing, crossing});
      }
    }
    const int family = below ? kFoundationBeam : kGirder;
    for (int y = 0; y <= kBaysY; ++y) Set(PickMode::BeamLine, {{0, y * kBayY}, {kLengthX, y * kBayY}}, family);
    for (int x = 0; x <= kBaysX; ++x) Set(PickMode::BeamLine, {{x * kBayX, 0}, {x * kBayX, kLengthY}}, family, below ? 1 : 2);
    for (int y = 0; y < kBaysY && !below; ++y)
      Set(PickMode::BeamLine, {{0, y * kBayY + kBayY / 2}, {kLengthX, y * kBayY + kBayY / 2}}, kSmallBeam);
    Set(PickMode::SlabByDiagonal, {{0, 0}, {kLengthX, kLengthY}});
    if (below) return;
    good_ = good_ && project_.LoadNeighbours();
    for (const Mm x : {0, kLengthX}) SetWalls({{x, 0}, {x, kLengthY}}, {});
    SetWalls({{0, 0}, {kLengthX, 0}}, {{kWindow, 600}, {kWindow, 3000}});
    SetWalls({{0, kLengthY}, {kLengthX, kLengthY}}, {{kDoor, 1000}, {kWindow, 3000}});
    BuildOutFront();
  }

  void Set(PickMode way, Segment points, int family = 0, int section = 1) {
    PlanState& state = project_.state;
    state.currentKind = KindOf(way);
    state.pickMode = way;
    state.picked = {2, {points.a, points.b}};
    state.placement = {};
    state.placement.section = section;
    state.placement.family = family;
    state.placement.across.offset = state.placement.horizontal.offset = 0;
    SetMember(state, *this, project_.engine, Setting::Place);
  }

  void SetWalls(Segment line, std::initializer_list<Opening> openings) {  // into every bay of it
    PlanState& state = project_.state;
    state.currentKind = MemberKind::Wall;
    state.pickMode = PickMode::WallLine;
    state.picked = {2, {line.a, line.b}};
    state.section.shape = MemberShape::Straight;
    state.section.direction = 1;
    WallLine bays(state, project_.engine);
    good_ = good_ && bays.Build();
    for (int bay = 0; good_ && bay < bays.Divisions(); ++bay) {
      WallEditRecord wall{};
      if (!bays.Load(bay, wall)) return Beep();
      ChangeSection(state, bays.Division(bay), wall, 1);
      auto row = wall.opening.begin();
      for (const auto& [fitting, x] : openings) {
        WallOpening& opening = *row++;
        opening = OpeningFor(state, fitting);
        opening.x = x;
        SetOpeningBars(WallSectionProposals::Of(*Registered(state.now.sections.walls, wall.section)), wall, opening);
      }
      good_ = bays.Register(bay, wall) && bays.Build();
    }
  }

  void BuildOutFront() {  // the girders on Y1, until they are flush with their columns
    constexpr int kFrontFace = 2;
    PlanState& state = project_.state;
    state.currentKind = MemberKind::Beam;
    state.picked = {};
    state.hits.clear();
    for (const Beam& beam : state.now.beams.Used()) {
      if (const Segment axis = LineOf(beam.axis); axis.a.y == 0 && axis.b.y == 0) state.hits.push_back({state.now.beams.SlotOf(beam) + 1});
    }
    if (!good_ || state.hits.empty()) return Beep();
    BuildoutJob girders({}, state, project_.lines);
    BeamPlacementRecord entered{};
    entered.buildoutThickness[kFrontFace] = 100;
    girders.TakeOff(entered, girders.StoredChoices(project_.user));
  }

  void Message(std::string_view text, std::string_view caption) override {
    platform::Box({}, text, caption);
    good_ = false;
  }
  void Beep() override { good_ = false; }  // something could not be placed
  void MembersRenumbered() override {}

  Project project_;
  bool good_ = true;
};

}  // namespace

bool BuildSample(std::string_view folder) {
  const NewProject project = {
      .folder = std::string(folder), .libraryFolder = kLibrary, .buildingName = "見本ビル", .aboveGround = kStoreys};
  if (!CreateProject({}, project)) return false;
  if (DescribeBuilding(folder) && RegisterSections(folder) && RegisterFittings(folder) && Draughtsman(folder).Draw()) return true;
  platform::Rename(PathOf(folder, "koj.dat"), PathOf(folder, kUnfinished));  // the next start begins anew
  return false;
}
