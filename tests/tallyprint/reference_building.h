// The small building, taken off and tallied
#pragma once
#include "companions/tallyrun/window.h"
#include "takeoffcalc/steps.h"
#include "tallyprint/data/session.h"
#include "tests/takeoffcalc/frame.h"

class ReferenceBuilding : public FrameProject {
 public:
  ReferenceBuilding() {
    PlaceSmallBuilding(*this);
    Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) {
      plan.buildingName.set("基準建物　新築工事");
      for (const auto& [category, name] : {std::pair{1, "基礎"}, {3, "柱"}, {4, "大梁"}, {6, "床板"}, {7, "壁"}})
        plan.tallyName[category - 1].set(name);
    });
  }

  void BuildOut() {  // the four columns and girders
    const auto thicken = [this](const PlacementFile& members, auto member) {
      const int first = Get<StoreyBlockHeader>(members.name).last + 1;
      for (int record = first; record < first + 4; ++record) {
        member = Get<decltype(member)>(members.name, record);
        member.buildoutThickness[0] = 70;
        Put(members.name, record, member);
      }
    };
    thicken(kColumnFile, ColumnPlacementRecord{});
    thicken(kBeamFile, BeamPlacementRecord{});
    Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) {
      for (const int kind : {3, 4}) options.word[TakeoffOptions::KindChoice + kind] = 1;
    });
  }
  void TakeOff(bool formulas = false) {
    constexpr int kPending = TakeoffOptions::KindPending;
    StartRun({kPending, kPending + 3, kPending + 4, kPending + 6, kPending + 7}, formulas);
    for (const TakeoffStep& step : TakeoffSteps()) {
      engine::TakeoffEngineState e;
      e.folder = folder;
      step.takeOff(e);
    }
  }
  void Tally(int tallyOptions = 0) {
    Edit<TakeoffOptions>("d-hir.dat", [=](TakeoffOptions& options) { options.word[TakeoffOptions::TallyOptions] = tallyOptions; });
    tally::TallyWindow window;
    window.Create();
    bench.Pass(500);
  }
  Session Opened() const {
    Session session;
    EXPECT_TRUE(OpenSession({}, session));
    return session;
  }

  platform::Bench bench;
};
