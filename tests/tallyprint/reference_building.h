// The small building, taken off and tallied. Its slab and its wall are filled in by hand.
#pragma once
#include "companions/tallyrun/window.h"
#include "takeoffcalc/beam/beam_step.h"
#include "takeoffcalc/columns/column_step.h"
#include "takeoffcalc/engine/step_frame.h"
#include "takeoffcalc/foundation/foundation_step.h"
#include "tallyprint/data/session.h"
#include "tests/takeoffcalc/frame.h"

template <class Record, class MemberIndex>
class FilledByHand : public engine::MemberModule {  // the only member of its kind
 public:
  using Fill = void (*)(engine::MemberRowTables&);
  FilledByHand(engine::TakeoffEngineState& engine, engine::StepTraits traits, int tallyGroup, const char* name, Fill fill)
      : e_(engine), traits_(traits), tallyGroup_(tallyGroup), name_(name), fill_(fill) {}
  const engine::StepTraits& Traits() const override { return traits_; }
  bool HasRegisteredSections() const override { return true; }
  idx_xx& Index() override { return index_; }
  StoreyRange LoadStorey(int storey) override { return e_.project->Block<Record>(storey).range; }
  void BuildMembers(std::vector<engine::MemberRow>& members) override { members.push_back({0, {0, 1, 102, 102}}); }
  void TakeoffGroup(std::span<const engine::MemberRow>) override {
    engine::BeginBlock(e_, tallyGroup_, 1, name_);
    fill_(e_.rows);
    e_.out->EmitMemberResult(3);
  }

 private:
  engine::TakeoffEngineState& e_;
  const engine::StepTraits traits_;
  const int tallyGroup_;
  const char* const name_;
  const Fill fill_;
  MemberIndex index_;
};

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
    for (const auto step : {foundation::TakeoffPadFootings, columns::TakeoffColumns, beams::TakeoffBeams, TakeoffSlab, TakeoffWall}) {
      engine::TakeoffEngineState e;
      e.folder = folder;
      step(e);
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

 private:
  static void AddBars(engine::MemberRowTables& rows, int size, int length, int end, int lap, int bars, int name, int shape) {
    engine::BarPart& bar = rows.AddBar();
    bar.code = size, bar.members = 1, bar.length = length, bar.end1 = bar.end2 = end, bar.lap = lap, bar.perMember = bars;
    bar.nameCode = name, bar.positionCode = shape;
    bar.metres = (length + 2 * end + lap) * bars * 0.001;
  }
  static void TakeoffSlab(engine::TakeoffEngineState& e) {
    FilledByHand<SlabPlacementRecord, idx_us> slab(e, {engine::EngineStatus::Slabs, TakeoffOptions::KindPending + 6, 3, 1, 6, "床板"}, 6,
                                                   "S1", [](engine::MemberRowTables& rows) {
                                                     rows.AddConcrete({1, 1, 5600, 5600, 150, 0, 4.704});
                                                     rows.AddFormwork({1, 1, 5600, 5600, 31.36});
                                                     for (int way = 0; way < 2; ++way) AddBars(rows, 1, 5600, 300, 400, 29, 1, 4);
                                                     for (int way = 0; way < 2; ++way) AddBars(rows, 1, 5600, 150, 0, 29, 2, 57);
                                                   });
    engine::RunStep(e, slab);
  }
  static void TakeoffWall(engine::TakeoffEngineState& e) {
    FilledByHand<WallPlacementRecord, idx_uw> wall(e, {engine::EngineStatus::Walls, TakeoffOptions::KindPending + 7, 3, 1, 7, "壁"}, 7,
                                                   "W1", [](engine::MemberRowTables& rows) {
                                                     rows.AddConcrete({1, 1, 5400, 2700, 180, 0, 2.6244});
                                                     rows.AddFormwork({1, 2, 5400, 2700, 29.16});
                                                     AddBars(rows, 2, 2700, 400, 500, 28, 31, 92);
                                                     AddBars(rows, 1, 5400, 400, 500, 15, 32, 93);
                                                   });
    engine::RunStep(e, wall);
  }
};
