// Walls that stand on no plan: they have sizes, openings and bars, but no neighbours
#include <cmath>

#include "takeoffcalc/engine/record_file.h"
#include "takeoffcalc/engine/step_frame.h"
#include "takeoffcalc/wall/lines_below.h"
#include "takeoffcalc/wall/opening_group.h"
#include "takeoffcalc/wall/slits.h"
#include "takeoffcalc/wall/wall_step.h"

namespace walls {
namespace {

class SingleWalls : public SingleItemModule {
 public:
  explicit SingleWalls(TakeoffEngineState& e) : e_(e) {}
  const StepTraits& Traits() const override {
    static constexpr StepTraits kTraits{EngineStatus::SingleWalls, TakeoffOptions::KindPending + TakeoffOptions::kSingleWalls};
    return kTraits;
  }
  int Items() const override { return e_.keyPlan.nextSingleWall - 1; }
  bool Start() override { return file_.Open(e_); }
  void TakeoffItem(int item) override;

 private:
  void TakeoffStoreys(const SingleWallRecord& record, const WallSectionRecord& section, int first, int last);
  void AddOpenings(const SingleWallRecord& record, const Wall& wall);

  TakeoffEngineState& e_;
  RecordFile<SingleWallRecord> file_{"q-w.dat"};
};

void SingleWalls::TakeoffItem(int item) {
  const auto record = file_.Read(item);
  if (!record) return;
  const auto within = [](int value, int last) { return value >= 1 && value <= last; };
  const auto* section = e_.project->Section<WallSectionRecord>(record->section);
  const int storeys = e_.storeyCount + 1;
  const bool sound = section && within(record->tallyGroup, 30) && record->places >= 1 && within(record->firstStorey, storeys) &&
                     within(record->lastStorey, storeys) && record->length >= 1 && record->height >= 1;
  if (!sound) return;
  ForEachStrength(e_, record->firstStorey, record->lastStorey, record->concreteKind,
                  [&](int first, int last) { TakeoffStoreys(*record, *section, first, last); });
}

void SingleWalls::TakeoffStoreys(const SingleWallRecord& record, const WallSectionRecord& section, int first, int last) {
  constexpr int kPlacesOnPage = 5;
  const Wall wall(record, section);
  e_.storey = first;
  BeginBlock(e_, record.tallyGroup, SingleItemConcreteKind(e_, first, record.concreteKind), record.symbol.view());
  e_.rows.Head(0).places = wall.places;
  if (record.symbol.view().starts_with('%')) e_.rows.AddBlankRow();
  AddConcrete(e_, wall);
  AddFormwork(e_, wall);
  AddBars(e_, wall);
  AddOpenings(record, wall);
  AddThroughBars(e_, wall);
  e_.out->WriteSingleItemHeading(last, kPlacesOnPage);
  e_.out->EmitMemberResult();
  e_.out->FlushSubtotals();
  e_.out->AskForHeading();

  const int pieces = MeshPieces(e_);
  for (int storey = first; storey <= last && pieces != 0; ++storey)
    ChangeSlitRecord(e_, storey, [&](SlitSealingRecord& totals) { totals.weldedMesh = totals.weldedMesh + pieces; });
}

// ---- openings

struct LintelSizes {
  Mm length = 0, height = 0;
};
LintelSizes LintelOf(const TakeoffEngineState& e, const Wall& wall, const Opening& opening) {
  constexpr int kUpToTop = 1;
  const WallSectionRecord& section = wall.section;
  if (!wall.IsBlock() || section.lintelHeight == 0) return {};
  LintelSizes lintel{opening.width + 2 * WithinReach(section.lintelBearing)};
  const int fitting = FittingOf(e, opening);
  const FittingTable& fittings = e.project->Fittings();
  if (section.lintelHeight != kUpToTop || fitting == 0) return lintel;
  const bool round = fittings.shape[fitting - 1] == OpeningShape::Circle;  // the table has its diameter only
  const Mm height = round ? opening.height : Mm{fittings.height[fitting - 1]};
  lintel.height = std::max(WithinReach(std::int64_t{wall.height} - height - fittings.sill[fitting - 1]), 0);
  return lintel;
}

void SingleWalls::AddOpenings(const SingleWallRecord& record, const Wall& wall) {
  constexpr Mm kLongBar = 6000;
  const bool joined = (wall.edges.ReachesNextStorey() || wall.lapOption == kWithLap) && wall.height < kLongBar;
  LinesBelow lines(e_.rows);
  for (int i = 0; i < 5; ++i) {
    OpeningGroup group{.opening = {record.openingFitting[i], WithinReach(record.openingWidth[i]), WithinReach(record.openingHeight[i]), 0,
                                   0, record.openingVerticalBars[i], record.openingHorizontalBars[i], record.openingDiagonalBars[i]}};
    const Opening& opening = group.opening;
    const int number = record.openingCount[i] % 1000;
    if (!HasSize(group.opening, e_.project->Fittings(), RegisteredFittings(e_.keyPlan)) || number < 1) continue;
    group.count = number * wall.places;
    const Mm jamb = wall.IsBlock() ? WithinReach(wall.section.jambWidth) : 0;
    group.jambs = {jamb, jamb, jamb};
    const LintelSizes lintel = LintelOf(e_, wall, opening);
    group.lintelLength = lintel.length;
    group.lintelHeight = lintel.height;
    group.parts = PartsOf(e_, wall, opening, group.jambs);
    const int fitting = FittingOf(e_, opening);
    const bool atFloor = wall.edges.bottom && fitting != 0 && e_.project->Fittings().sill[fitting - 1] == 0;
    for (const CutBars& cut : CutsOf(group, RoundHalfUp(std::sqrt(group.parts.Area()) * 1000)))
      group.cuts.push_back({cut, cut.way == Way::Upright && atFloor});
    if (joined) group.splices = 1;

    lines.Add({NameOf(e_, opening, " ｶｲｺｳ "), '-', group.count}, [&] {
      WorkRuns<OpeningFace> faces;
      AddBothFaces(faces, wall, group);
      AddOpening(e_, wall, group, faces, group.count);
      if (!e_.run.materials.bars) return;
      if (group.IsCounted(e_.spec)) {
        DeductBars(e_, wall, group, kMainLayer);
        DeductBars(e_, wall, group, kOtherLayer);
      }
      for (const WallBars& bars : ReinforcementOf(e_, wall, opening)) AddRow(e_, wall, bars, group.count);
      AddLintelBars(e_, wall, group);
    });
  }
}

}  // namespace

void TakeoffSingleWalls(TakeoffEngineState& e) {
  SingleWalls walls(e);
  RunStep(e, walls);
}

}  // namespace walls
