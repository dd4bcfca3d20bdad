#include "takeoffcalc/engine/single_misc.h"

#include "common/core/number.h"
#include "common/records/single_items.h"
#include "common/rules/lengths.h"
#include "takeoffcalc/engine/record_file.h"
#include "takeoffcalc/engine/step_frame.h"

namespace engine {

namespace {

Mm FromMetres(double metres) { return ParseDigitsWithoutPoint(Format("%.3f", metres)); }

class MiscItems : public SingleItemModule {
 public:
  explicit MiscItems(TakeoffEngineState& engine) : e_(engine) {}

  const StepTraits& Traits() const override {
    static constexpr StepTraits kTraits = {EngineStatus::SingleMisc, TakeoffOptions::KindPending + TakeoffOptions::kMiscItems};
    return kTraits;
  }
  int Items() const override { return e_.keyPlan.nextMiscItem - 1; }
  bool Start() override { return items_.Open(e_) && lines_.Open(e_); }

  void TakeoffItem(int number) override {
    const auto item = items_.Read(number);
    if (!item || item->name.view().empty()) return;
    const int first = std::max(item->firstStorey + 1, e_.run.startStorey), last = std::min(item->lastStorey + 1, e_.run.endStorey);
    if (first > last) return;
    e_.storey = first;
    BeginBlock(e_, item->tallyGroup, 1, item->name.view());
    e_.rows.Head(0).places = item->places;
    for (int set = 0; set < 2; ++set)
      for (int i = 0; i < 50; ++i)
        if (item->inUse[set][i] == '1')
          if (const auto line = lines_.Read(item->line[set][i])) AddRow(*line, item->places);

    e_.out->WriteSingleItemHeading(last, -1);
    if (item->itemKind == 1 || item->itemKind == 3 || item->itemKind == 4) WriteHole(*item);
    e_.out->WriteComment(item->comment.view());
    e_.out->EmitMemberResult();
    e_.out->FlushSubtotals();
    e_.out->AskForHeading();  // each item has its own
  }

 private:
  void AddRow(const BuildoutLineRecord& line, int places) {
    const MaterialSelection& chosen = e_.run.materials;
    if (chosen.concrete)
      e_.rows.concrete.push_back({line.concreteKind, line.concretePlaces * places, FromMetres(line.concreteWidth),
                                  FromMetres(line.concreteHeight), FromMetres(line.concreteLength), 0, places * line.concreteVolume});
    if (chosen.formwork)
      e_.rows.formwork.push_back({line.formworkKind, line.formworkPlaces * places, FromMetres(line.formworkWidth),
                                  FromMetres(line.formworkLength), places * line.formworkArea});
    if (chosen.bars) AddBars(line, places);
  }

  void AddBars(const BuildoutLineRecord& line, int places) {
    const auto [kind, joint] = SingleItemBar::Of(line.barKind);
    const int size = line.barSize;
    BarPart& bar = e_.rows.AddBar();
    bar = {};
    const bool plain = kind == SingleItemBar::kPlain, spiral = kind == SingleItemBar::kSpiral;
    bar.code = BarCode{plain || spiral ? 0 : EstimationSpec::kGroups, spiral ? BarCode::kSpiral : BarCode::kOrdinary, size}.Word();
    bar.members = line.places * places;
    bar.length = FromMetres(line.barLength);
    bar.end1 = FromMetres(line.anchorage);
    bar.end2 = FromMetres(line.extraLength);
    bar.lap = FromMetres(line.lap);
    bar.perMember = static_cast<std::int16_t>(line.bars);
    bar.nameCode = line.totalLength != 0 ? kOtherBar : 0;
    if (joint == SingleItemBar::kWeldPlaces) {
      bar.pieces = static_cast<int>(line.welds) * 2 * places;
    } else {
      bar.welds = static_cast<int>(line.welds * 2 * places);
      bar.unequalWelds = joint != SingleItemBar::kEqualWelds;
    }
    bar.metres = places * line.totalLength;
    const int stock = e_.options.word[TakeoffOptions::StockLengths], bars = bar.members * bar.perMember;
    const double each = (bar.length + bar.end1 + bar.end2 + bar.lap) * 0.001;
    if (stock != 0 && size >= stock % 100 && bars > 0 && each != 0) bar.metres = bars * RoundUpToHalf(each);
  }

  void WriteHole(const SingleMiscIndexRecord& item) {
    static constexpr const char* kLabels[] = {"[ H1 ]  ", "[ H2 ]  ", "[ H3 ]  ", "[ H4 ]  ", "[ H5 ]  ", "[ H6 ]  ",
                                              "[ H7 ]  ", "[ M1 ]  ", "[ M2 ]  ", "[ M3 ]  ", "[ M4 ]  ", "[ MH1 ] ",
                                              "[ MH2 ] ", "[ MH3 ] ", "[ MH4 ] ", "[ MH5 ] ", "[ MH6 ] ", "[ MH7 ] "};
    if (item.holeKind < 1 || item.holeKind > 18) return;
    e_.out->WriteComment(Format("梁貫通孔　%s  %s", kLabels[item.holeKind - 1], item.holeShape != 0 ? "四角形" : "円形"));
  }

  TakeoffEngineState& e_;
  RecordFile<SingleMiscIndexRecord> items_{"zindx.dat"};
  RecordFile<BuildoutLineRecord> lines_{"z-trn.dat"};
};

}  // namespace

void SingleMiscTakeoff(TakeoffEngineState& e) {
  MiscItems items(e);
  RunStep(e, items);
}

}  // namespace engine
