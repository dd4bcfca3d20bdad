#include "takeoffcalc/engine/result_writer.h"

#include <algorithm>
#include <bit>
#include <span>
#include <utility>

#include "takeoffcalc/engine/detail_records.h"
#include "takeoffcalc/engine/page_map.h"
#include "takeoffcalc/engine/progress.h"
#include "takeoffcalc/engine/result_file.h"
#include "takeoffcalc/engine/subtotals.h"

namespace engine {

namespace {

using Options = TakeoffOptions;

enum LineCode { Blank = 0, GroupHeading = 100, Detail = 200, Subtotal = 300, Formula = 400, PositionList = 500, SubtotalHeading = 600 };

constexpr const char* kConcreteFormulas = "conc_a.csv";
constexpr const char* kFull =
    "『Qarvo』で拾うことの出来る件数をオーバーしました。\n\n部材指定で、個別の拾い '◎' の場合は通常の拾い '○' に変更して下さい。\n\n"
    "通常の拾い出しの場合は、拾い出す階数又は、部材を分割し合算集計して下さい。";
constexpr const char* kUnknownBars = "集計できない径の鉄筋があります！\n\n鉄筋仕様の使用する径を確認して下さい。";

// Footings and single items are cut after 50 rows, the others after 150.
std::size_t RowsOfBlock(EngineStatus status) {
  using enum EngineStatus;
  return status == PadFootings || status == StripFootings || status == Stairs || status == SingleWalls ? 50 : 150;
}

bool SingleItems(EngineStatus status) { return status >= EngineStatus::Stairs && status != EngineStatus::Stop; }

}  // namespace

struct ResultWriter::Core {
  TakeoffEngineState& e;
  const Owner owner;
  ResultFile<TakeoffDetailRecord> details{"D-TRN.DAT", 120000};
  ResultFile<TakeoffSubtotalRecord> subtotalRecords{"D-MID.DAT", 14000};
  ResultFile<TakeoffFormulaRecord> formulas{"D-CMT.DAT", 12000};
  PageMap map;
  std::string concreteFormulas;
  bool listsConcrete = false;

  Subtotals subtotals;
  bool subtotalsPending = false;
  int subtotalStorey = -1, subtotalGroup = -1;  // whose rows are being added up
  bool headingDone = false;
  int headingStorey = 0, headingGroup = 0;
  bool full = false, unknownBars = false;

  explicit Core(TakeoffEngineState& engine) : e(engine), owner(BoxOwner(engine)) {}

  bool Append(int code, int record = 0) {
    if (e.Stopped()) return false;
    const int file = map.File();
    if (!map.Append(code, record)) return Overflow();
    if (map.File() != file) headingDone = false;
    return true;
  }

  template <class R>
  bool Write(ResultFile<R>& file, const R& record, int code) {
    if (e.Stopped()) return false;
    return file.Full() ? Overflow() : Append(code, file.Add(record));
  }

  // The run ends here. What was written stays, with its subtotals as far as there is room.
  bool Overflow() {
    if (full) return false;
    full = true;
    FlushSubtotals();
    e.options.word[Options::Overflow] = 1;
    e.options.word[Options::OverflowPlace] = e.storey * 100 + static_cast<int>(e.status);
    e.status = EngineStatus::Stop;
    return false;
  }

  void BlankUnlessAtTop() {
    if (!map.AtPageStart()) Append(Blank);
  }

  void WriteHeading(int lastStorey) {
    BlankUnlessAtTop();
    Append(GroupHeading + e.group.tallyGroup, e.storey * 100 + lastStorey);
    headingDone = true;
  }

  void FlushSubtotals() {
    if (!subtotalsPending || e.Stopped()) return;
    subtotalsPending = false;
    const std::vector<Subtotals::Line> lines = std::exchange(subtotals, {}).Lines();
    for (const auto& [group, heading, record] : lines) {
      const bool mixed = group != 0 && (record.concreteKind != 0 || record.formworkKind != 0);
      if (!(heading ? Append(SubtotalHeading + group) : Write(subtotalRecords, record, Subtotal + group + (mixed ? 10 : 0)))) return;
    }
  }

  bool AddTo(Subtotals& sums, std::size_t row) const {
    if (const auto* part = PartOf(e.rows.concrete, row)) sums.Add(*part);
    if (const auto* part = PartOf(e.rows.formwork, row)) sums.Add(*part);
    const auto* part = PartOf(e.rows.bars, row);
    return !part || sums.Add(*part, e.spec);
  }

  void BreakPage() {
    FlushSubtotals();
    map.PadToPageEnd();
    headingDone = false;
  }

  // Moves a block of rows to the next page when it would not fit, with its heading, positions and subtotals.
  void KeepBlockOnPage(int places, std::size_t firstRow, std::size_t rows, std::size_t formulaLines) {
    Subtotals after = subtotals;
    for (std::size_t row = firstRow; row < firstRow + rows; ++row) AddTo(after, row);
    const int positions = places < 0 ? 0 : (places + 4) / 5 + 1;
    const int sums = std::max(1, static_cast<int>(after.Lines().size()));
    const int heading = e.group.tallyGroup != headingGroup || e.storey != headingStorey ? 3 : 0;
    const int need = positions + static_cast<int>(rows + formulaLines) + sums + heading;
    constexpr int kLines = PageMap::kPageLines;
    while (!e.Stopped()) {
      const int end = map.Next() + need;
      if (end > PageMap::kFileLines) {
        const int file = map.File();
        BreakPage();
        if (map.File() == file && !map.StartFile()) Overflow();
        continue;
      }
      if (!headingDone && need >= kLines) return;  // longer than a page
      const bool endsPage = end % kLines == 0;
      const bool fits = (map.Next() + kLines - 1) / kLines == (end + kLines - 1) / kLines;
      if (fits && (!endsPage || places < 0)) return;
      BreakPage();
      if (endsPage) return;
    }
  }

  void WritePositionList() {
    for (const TakeoffPositionRecord& record : PositionsOf(e))
      if (!Write(details, std::bit_cast<TakeoffDetailRecord>(record), PositionList)) return;
  }

  void WriteRows(std::size_t first, std::size_t end) {
    for (std::size_t row = first; row < end; ++row) {
      if (IsBlank(e.rows, row)) {
        if (!Append(Blank)) return;
        continue;
      }
      if (e.run.detailList && !Write(details, DetailOf(e.rows, row), Detail)) return;
      subtotalsPending = true;
      if (!AddTo(subtotals, row)) unknownBars = true;
    }
  }

  void WriteFormulaLines(std::size_t first, std::size_t end) {
    if (first >= end || !Append(Blank)) return;
    for (std::size_t line = first; line < end; ++line) {
      if (!Write(formulas, FormulaOf(e.rows, line), Formula)) return;
    }
  }

  void ShowCounts() const {
    if (e.progress)
      e.progress->ShowOutputCounts(
          {DetailPage({map.Next(), map.File()}), details.Next() - 1, subtotalRecords.Next() - 1, formulas.Next() - 1});
  }

  bool StoreConcreteFormulas() const {
    if (concreteFormulas.empty()) return true;
    platform::File file = OpenDataFile(owner, PathOf(e.folder, kConcreteFormulas));
    if (!file) return false;
    const long long size = file.Size();
    if (file.Write(size, std::as_bytes(std::span(concreteFormulas)))) return true;
    file.Cut(size);
    ShowFileError(owner, kConcreteFormulas, FileFault::Write);
    return false;
  }

  bool Store(int pendingWord) {
    Options& options = e.options;
    if (!details.Store(owner) || !subtotalRecords.Store(owner) || !formulas.Store(owner)) return false;
    if (!map.Store(owner, e.folder, options) || !StoreConcreteFormulas()) return false;
    options.word[Options::NextDetail] = details.Next();
    options.word[Options::NextSubtotal] = options.word[Options::NextSubtotalCopy] = subtotalRecords.Next();
    options.word[Options::NextFormula] = formulas.Next();
    options.word[pendingWord] = 0;
    if (!full) options.word[Options::Overflow] = options.word[Options::OverflowPlace] = 0;
    return UpdateRecord<Options>(owner, PathOf(e.folder, "d-hir.dat"), [&](Options& stored) {
      for (int word = Options::PageMapFile; word <= Options::NextFormula; ++word) stored.word[word] = options.word[word];
      for (int word : {int{Options::NextSubtotalCopy}, pendingWord, int{Options::Overflow}, int{Options::OverflowPlace}})
        stored.word[word] = options.word[word];
    });
  }
};

ResultWriter::ResultWriter(TakeoffEngineState& engine) : core_(std::make_unique<Core>(engine)) {}
ResultWriter::~ResultWriter() = default;

bool ResultWriter::Open() {
  Core& c = *core_;
  const TakeoffEngineState& e = c.e;
  c.listsConcrete = platform::Exists(PathOf(e.folder, kConcreteFormulas));
  const bool opened = c.map.Load(c.owner, e.folder, e.options) &&
                      c.subtotalRecords.Open(c.owner, e.folder, e.options.word[Options::NextSubtotal]) &&
                      c.details.Open(c.owner, e.folder, e.options.word[Options::NextDetail], e.run.detailList) &&
                      c.formulas.Open(c.owner, e.folder, e.options.word[Options::NextFormula], e.run.formulas);
  if (opened) c.ShowCounts();
  return opened;
}

void ResultWriter::ChangeTallyGroup() {
  Core& c = *core_;
  if (c.subtotalStorey == c.e.storey && c.subtotalGroup == c.e.group.tallyGroup) return;
  c.FlushSubtotals();
  c.subtotalStorey = c.e.storey;
  c.subtotalGroup = c.e.group.tallyGroup;
  c.headingDone = false;
}

void ResultWriter::AskForHeading() { core_->headingDone = false; }
void ResultWriter::FlushSubtotals() { core_->FlushSubtotals(); }

void ResultWriter::EmitMemberResult(bool withPlaces) {
  Core& c = *core_;
  TakeoffEngineState& e = c.e;
  const bool single = SingleItems(e.status);
  const auto rows = static_cast<std::size_t>(e.rows.CommonRows()), formulas = static_cast<std::size_t>(e.rows.FormulaLines());
  if (rows + formulas == 0 && !single) return;
  const std::size_t block = RowsOfBlock(e.status);
  for (std::size_t first = 0; first == 0 || first < std::max(rows, formulas); first += block) {
    const std::size_t rowEnd = std::min(first + block, rows), formulaEnd = std::min(first + block, formulas);
    if (!single) {
      const int places = first == 0 ? e.group.count : 0;
      c.KeepBlockOnPage(places, first, std::max(rowEnd, first) - first, std::max(formulaEnd, first) - first);
      if (e.Stopped()) return;
      if (!c.headingDone) {
        c.WriteHeading(e.storey);
        c.headingStorey = e.storey;
        c.headingGroup = e.group.tallyGroup;
      }
    }
    if (e.run.detailList) {
      c.BlankUnlessAtTop();
      if (withPlaces && first == 0) {
        c.WritePositionList();
        c.Append(Blank);
      }
    }
    c.WriteRows(first, rowEnd);
    if (e.run.formulas) c.WriteFormulaLines(first, formulaEnd);
    if (e.Stopped()) return;
  }
  c.ShowCounts();
}

void ResultWriter::WriteSingleItemHeading(int lastStorey, int places) {
  Core& c = *core_;
  const auto rows = static_cast<std::size_t>(c.e.rows.CommonRows()), formulas = static_cast<std::size_t>(c.e.rows.FormulaLines());
  if (rows + formulas > 0) c.KeepBlockOnPage(places, 0, rows, formulas);
  if (!c.headingDone) c.WriteHeading(lastStorey);
}

void ResultWriter::WriteComment(std::string_view text) {
  Core& c = *core_;
  if (!c.e.run.formulas) return;
  TakeoffFormulaRecord record = {};
  record.kind[0] = 4;
  const std::string_view shown = CutText(text, sizeof record.text[0]);
  std::copy(shown.begin(), shown.end(), record.text[0].bytes);
  c.Write(c.formulas, record, Formula);
}

void ResultWriter::AddConcreteFormulaLine(std::string_view line) {
  if (core_->listsConcrete) core_->concreteFormulas.append(line).append("\r\n");
}

DetailPosition ResultWriter::Position() const { return {core_->map.Next(), core_->map.File()}; }

bool ResultWriter::Finish(int pendingWord) {
  Core& c = *core_;
  c.FlushSubtotals();
  c.map.PadToPageEnd();
  const bool stored = c.Store(pendingWord);
  if (!stored) c.e.status = EngineStatus::Stop;
  c.details.Close();
  c.subtotalRecords.Close();
  c.formulas.Close();
  if (stored) c.ShowCounts();
  if (c.full) {
    platform::Beep();
    platform::Box(c.owner, kFull, "ERROR !");
  } else if (c.unknownBars) {
    platform::Box(c.owner, kUnknownBars, "ERROR !");
  }
  return stored;
}

}  // namespace engine
