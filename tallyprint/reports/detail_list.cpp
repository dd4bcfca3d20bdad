// The detail list of a volume: every row of the take-off with its subtotals, in the order in which the take-off laid it out
#include <array>
#include <cstdlib>

#include "common/bars/bar_names.h"
#include "common/bars/bar_texts.h"
#include "common/core/number.h"
#include "common/core/text.h"
#include "report/texts.h"
#include "tallyprint/data/results.h"
#include "tallyprint/reports/bar_names.h"
#include "tallyprint/reports/detail_page.h"

using namespace report;

namespace {

constexpr int kPageLines = DetailPageMap::kPageLines, kSlots = DetailPageMap::kSlots;
constexpr const char* kTimes = "\xF5\x44";
constexpr double kMetre = 0.001;

std::string Times(int members) { return members != 0 ? kTimes + Format("%d", members) : ""; }

class DetailList {
 public:
  DetailList(const ReportRun& run, const DetailVolume& volume) : run_(run), volume_(volume) {}
  void LayOut(Page& page) {
    PrintDetailHead(run_, page, 77, "鉄筋コンクリート計算書");
    const int first = (page.number - run_.pages.first) * kPageLines;
    for (int i = 0; i < kPageLines && first + i < kSlots; ++i) PrintLine(DetailLine(page, kFirstDetailRow + i), first + i);
    PrintDetailFoot(run_, page, 59);
    if (std::string note = groups_[0].StockLengthNote("鉄筋 D"); !note.empty()) page.Text({124, 58, 0, 1, 10}, Font::Cell, std::move(note));
  }

 private:
  enum LineKind { kBlank, kHeading, kDetail, kSubtotal, kFormula, kPositions, kSubtotalHeading };
  LineKind KindAt(int slot) const { return static_cast<LineKind>(volume_.map.lineCode[slot] / 100 % 10); }

  void PrintLine(DetailLine line, int slot);
  void PrintDetailLine(DetailLine& line, const TakeoffDetailRecord& record) const;
  void PrintBars(DetailLine& line, const TakeoffDetailRecord& record) const;
  void PrintPositionListLine(DetailLine& line, const TakeoffPositionRecord& record) const;

  const ReportRun& run_;
  const DetailVolume& volume_;
  const std::array<RebarGroup, 5> groups_ = {
      {{run_.session, 0}, {run_.session, 1}, {run_.session, 2}, {run_.session, 3}, {run_.session, 4}}};
};

// " +" and " -" before a name: rows that the take-off adds to a member or deducts from it
void PrintName(DetailLine& line, std::string_view name, int mark) {
  if (mark == 0) return line.Title(name);
  line.Cell(4, (mark == '+' ? " +" : mark == '-' ? " -" : "") + std::string(name));
}

void PrintFormulaLine(DetailLine& line, const TakeoffFormulaRecord& record) {
  constexpr const char* kMarks[] = {"\xF5\x41  ", "\xF5\x42  ", "\xF5\x43  ", "※  "};
  for (int part = 0; part < 3; ++part) {
    const int kind = record.kind[part];
    if (kind >= 1 && kind <= 4) line.Cell(20 + 60 * part, kMarks[kind - 1] + std::string(record.text[part].view()));
  }
}

constexpr int kWelded = 2, kWeldedSpirals = 13;  // kinds of bars

std::string MetresOf(const TakeoffDetailRecord& record, int kind) {
  if (kind == kWeldedSpirals || kind % 10 == 1) return Written(record.barMetres, {"$"}, MinusSign::Plain);
  return kind % 10 == 0 || kind % 10 == kWelded ? Written(record.barMetres, {}, MinusSign::Plain) : "";
}

std::string WeldsOf(const TakeoffDetailRecord& record, int kind) {
  const auto told = [](const std::string& places) { return Format("(%6s)", places.c_str()); };
  const int pieces = record.hoopPieces;  // each has its weld
  if (pieces != 0 && (kind == kWeldedSpirals || kind % 10 == kWelded)) return told(Format("#%d", pieces));
  const auto pressureWelds = [&](const char* mark, int halves) {
    return told(Format("%s%.1f", mark, static_cast<std::int16_t>(halves) * 0.5));
  };
  if (record.equalWelds != 0) return pressureWelds("*", record.equalWelds);
  return record.unequalWelds != 0 ? pressureWelds("/", record.unequalWelds) : "";
}

std::string GridLines(const GridAxis& axis, int code) {  // "  X1 通り", "  X1-X3"
  const auto name = [&](int line) { return std::string(line >= 1 && line <= kMostSpans + 1 ? axis.name[line - 1].view() : ""); };
  const int first = code / 100, last = code % 100;
  std::string text = name(first);
  PadLeft(4, text);
  text += first == last ? " 通り" : "-";
  if (first != last) text += name(last);
  text.resize(std::max<std::size_t>(text.size(), 9), ' ');
  return text;
}

void DetailList::PrintLine(DetailLine line, int slot) {
  const int code = volume_.map.lineCode[slot], number = volume_.map.record[slot];
  const auto print = [&](const auto* record, auto write) { record ? write(*record) : run_.TellBadRecord(); };
  switch (KindAt(slot)) {
    case kBlank: return;
    case kHeading: return line.Heading(run_.session.plan, code % 100, number / 100, number % 100);
    case kDetail: return print(volume_.details.Find(number), [&](const auto& record) { PrintDetailLine(line, record); });
    case kFormula: return print(volume_.formulas.Find(number), [&](const auto& record) { PrintFormulaLine(line, record); });
    case kPositions: return print(volume_.details.Find(number), [&](const auto& record) { PrintPositionListLine(line, Position(record)); });
    case kSubtotal: {
      const bool follows = slot > 0 && KindAt(slot - 1) == kSubtotal;
      const TakeoffSubtotalRecord* const before = follows ? volume_.subtotals.Find(volume_.map.record[slot - 1]) : nullptr;
      return print(volume_.subtotals.Find(number), [&](const auto& record) { line.Subtotals(record, before); });
    }
    case kSubtotalHeading:
      if (const std::size_t group = static_cast<std::size_t>(code % 10); group > 0 && group < groups_.size())
        line.Cell(136, groups_[group].SubtotalHeading());
      return line.SubtotalRules();
  }
}

void DetailList::PrintDetailLine(DetailLine& line, const TakeoffDetailRecord& record) const {
  PrintName(line, record.symbol.view(), record.mark);
  line.Cell(13, Times(record.places));
  if (record.concreteCount != 0)
    line.Concrete({record.concreteKind,
                   record.concreteCount,
                   {record.concreteWidth * kMetre, record.concreteHeight * kMetre, record.concreteLength * kMetre},
                   record.concreteVolume});
  if (record.formworkCount != 0 || record.formworkWidth != 0)
    line.Formwork(
        {record.formworkKind, record.formworkCount, {record.formworkWidth * kMetre, record.formworkLength * kMetre}, record.formworkArea});
  if (BarCode::Of(record.barCode).Exists() || record.barName == takeoff::kMesh) PrintBars(line, record);
}

void DetailList::PrintBars(DetailLine& line, const TakeoffDetailRecord& record) const {
  const auto [number, kind, size] = BarCode::Of(record.barCode);
  const int places = std::abs(record.barMembers);
  const RebarGroup& group = groups_[static_cast<std::size_t>(number) % groups_.size()];
  const std::string diameter = group.DiameterOf(size);
  RowOfBars part = {takeoff::ArrangementName(record.barName),
                  takeoff::BarShape(record.barShape),
                  Filled(diameter, 5),
                  size,
                  {record.barLength * kMetre, record.anchorage * kMetre, record.extraLength * kMetre, record.lap * kMetre},
                  0,
                  record.barsPerMember,
                  places,
                  MetresOf(record, kind),
                  WeldsOf(record, kind)};
  for (const double metres : part.metres) part.length += metres;
  if ((part.length == 0 && record.weldedMesh == 0) || places == 0) part.perPlace = 0;
  if (number != 0) part.label = Format("[%s]", diameter.c_str());
  line.Bars(group, part);
}

void DetailList::PrintPositionListLine(DetailLine& line, const TakeoffPositionRecord& record) const {
  constexpr int kMostEntries = std::size(TakeoffPositionRecord{}.gridCode);
  if (record.lineType != 2 || record.entries < 1 || record.entries > kMostEntries) return run_.TellBadRecord();
  const KeyPlan& plan = run_.session.plan;
  line.Title(record.symbol.view());
  std::string text = Filled(Times(record.places), 9) + Filled(MemberKindName(record.memberKindCode), 10);
  for (int i = 0; i < record.entries; ++i) {
    const int members = record.sequence[i];
    text += NumberOrBlanks(members, 3) + " ( " +
            Filled(GridLines(plan.x, record.gridCode[i].x) + " , " + GridLines(plan.y, record.gridCode[i].y) + " )", 26);
  }
  line.Cell(13, std::move(text));
}

}  // namespace

Outcome PrintDetailList(const ReportRun& run) {
  const auto volume = LoadDetailVolume(run.owner, run.session.Folder(), run.report == kDetailVolume99 ? 99 : run.report + 1);
  if (!volume) return Outcome::Empty;
  DetailList list(run, *volume);
  return run.Print([&](Page& page) { list.LayOut(page); });
}
