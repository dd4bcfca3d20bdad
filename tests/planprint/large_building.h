// Six bays by three with small beams, walls and openings, a curved and an oblique bay at its right end, and its foundation
#pragma once
#include "plan/bodies/arcs.h"
#include "planedit/placement/place_member.h"
#include "tests/planprint/screen.h"

class LargeBuilding : public ReferenceBuilding {
 public:
  static constexpr plan::Mm kBayX = 6000, kBayY = 7000, kRight = 6 * kBayX, kTop = 3 * kBayY, kRise = 2000;
  static constexpr plan::Segment kChord{{kRight, kBayY}, {kRight, 0}};
  static constexpr plan::Point kTip{kRight + 3000, kBayY + kBayY / 2 + 1500};

  LargeBuilding() {
    for (const PlacementFile* file : {&kColumnFile, &kBeamFile, &kSlabFile, &kWallFile}) Clear(*file, 2);
    Clear(kIsolatedFootingFile, 1);
    Describe();
    RegisterFittings(*this);
    Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[TakeoffOptions::KindPending + 1] = 1; });  // strips too
    for (const int storey : {0, 1}) {
      Screen screen(*this, storey);
      PlaceFrame(screen);
      storey == 0 ? PlaceFootings(screen) : PlaceFloor(screen);
      EXPECT_TRUE(screen.project.Release());
    }
  }

 private:
  using enum plan::PickMode;

  void Describe() const {
    Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) {
      for (const auto& [axis, name, bays, bay] : {std::tuple{&building.x, "X", 6, kBayX}, {&building.y, "Y", 3, kBayY}}) {
        axis->spans = bays;
        for (int line = 0; line <= bays; ++line) {
          axis->line[line] = plan::ToUnits(line * bay);
          axis->name[line].set(Format("%s%d", name, line + 1));
        }
      }
      building.concreteName[1].set("Fc30");
    });
    BeamSectionRecord beam = GirderSection();
    beam.name.set("FG1");
    Register(kSectionFiles[2], beam);
    beam.name.set("B1");
    beam.width[0] = 300, beam.depth[0] = 550;
    Register(kSectionFiles[5], beam);
    Register(kSectionFiles[1], StripSection());
    WallSectionRecord blocks = WallSection();
    blocks.name.set("CB15");
    blocks.thickness = 150, blocks.typeCode = 10, blocks.lintelHeight = 200, blocks.lintelBearing = 300, blocks.jambWidth = 100;
    Register(kSectionFiles[7], blocks, 2);
  }

  static void Set(Screen& screen, plan::PickMode way, std::vector<plan::Point> points, int family = 0, int concrete = 0) {
    plan::PlanState& state = screen.state;
    state.currentKind = static_cast<plan::MemberKind>(static_cast<int>(way) / 10);
    state.pickMode = way;
    state.picked = {static_cast<int>(points.size())};
    std::ranges::copy(points, state.picked.at.begin());
    state.placement = {};
    state.placement.section = 1;
    state.placement.family = family;
    state.placement.across.offset = state.placement.horizontal.offset = 0;
    state.placement.arc[1] = kRise;
    state.placement.inclinedH2 = 3500;
    state.placement.concreteKind = concrete;
    plan::SetMember(state, screen, screen.project.engine, plan::Setting::Place);
  }

  static void PlaceFrame(Screen& screen) {
    const int family = screen.state.currentStorey == 0 ? kFoundationBeam : kGirder;
    for (plan::Mm x = 0; x <= kRight; x += kBayX)
      for (plan::Mm y = 0; y <= kTop; y += kBayY) Set(screen, Column, {{x, y}}, 0, x == kBayX ? 2 : 0);
    for (plan::Mm y = 0; y <= kTop; y += kBayY) Set(screen, BeamLine, {{0, y}, {kRight, y}}, family, y == kBayY ? 2 : 0);
    for (plan::Mm x = 0; x <= kRight; x += kBayX) Set(screen, BeamLine, {{x, 0}, {x, kTop}}, family);
  }

  static void PlaceFootings(Screen& screen) {
    for (plan::Mm x = 0; x <= kRight; x += kBayX)
      for (plan::Mm y = 0; y <= kTop; y += kBayY) Set(screen, IsolatedFooting, {{x, y}});
    Set(screen, FootingLine, {{kBayX / 2, 0}, {kBayX / 2, kBayY}});
    Set(screen, FootingLine, {{kBayX, kBayY / 2}, {3 * kBayX, kBayY / 2}});
    Set(screen, FootingLine, {{kRight, kBayY}, kTip});
  }

  static void PlaceFloor(Screen& screen) {
    const plan::Point low{kRight, kBayY}, high{kRight, 2 * kBayY};
    Set(screen, Column, {kTip});
    Set(screen, InclinedColumn, {{kRight + 1200, kTop - 3000}, {kRight + 3200, kTop - 1000}});
    for (plan::Mm y = kBayY / 2; y < kTop; y += kBayY) Set(screen, BeamLine, {{0, y}, {kRight, y}}, kSmallBeam);
    for (const plan::Point end : {low, high}) Set(screen, BeamLine, {end, kTip}, kGirder);
    Set(screen, BeamArc, {kChord.a, kChord.b}, kGirder);
    Set(screen, SlabByDiagonal, {{kBayX, 0}, {kRight, kTop}});
    Set(screen, SlabByThreePoints, {low, kTip, high}, 0, 2);
    Set(screen, SlabArc, {kChord.a, kChord.b});
    screen.state.currentLevel = -150;
    Set(screen, SlabByDiagonal, {{0, 0}, {kBayX, kTop}});
    screen.state.currentLevel = 0;

    SetWalls(screen, {{0, 0}, {2 * kBayX, 0}}, 1, {{1, 900, 2000, 600, 0}, {2, 1800, 1200, 2600, 900}});
    SetWalls(screen, {{2 * kBayX, 0}, {3 * kBayX, 0}}, 2, {{4, 3000, 2100, 500, 0}, {3, 600, 600, 4300, 1400}});
    SetWalls(screen, {{0, 0}, {0, kTop}}, 1, {{-1, 900, 2000, 2000, 0}});
    SetWalls(screen, {{0, kTop}, {kRight, kTop}}, 1, {});
    SetWalls(screen, {high, kTip}, 1, {{2, 1800, 1200, 300, 900}});
    SetWalls(screen, kChord, 1, {});
  }

  static void SetWalls(Screen& screen, plan::Segment line, int section, const std::vector<WallOpening>& openings) {  // into every bay
    plan::PlanState& state = screen.state;
    const auto arc = line == kChord ? plan::ArcFromChord(line, kRise) : std::nullopt;
    state.currentKind = plan::MemberKind::Wall;
    state.picked = {2, {line.a, line.b}};
    state.section.shape = arc ? MemberShape::Arc : MemberShape::Straight;
    plan::WallEditRecord wall{};
    ASSERT_TRUE(screen.project.engine.BuildLineSection(line, 1, arc ? arc->length : 0) && screen.project.engine.PreparePanelWall(0, wall));
    wall.section = section;
    for (std::size_t n = 0; n < openings.size(); ++n) wall.opening[n] = {openings[n]};
    using plan::ToUnits;
    if (arc)
      wall.arc = {ToUnits(arc->centre.x), ToUnits(arc->centre.y), arc->startAngle, arc->endAngle, ToUnits(arc->radius), ToUnits(kRise)};
    screen.project.engine.StorePanelWalls(0, wall);
  }
};
