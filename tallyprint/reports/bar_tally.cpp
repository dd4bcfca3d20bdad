// The grand tally of the bars alone: all diameters of a rebar group in one line
#include "common/core/number.h"
#include "common/tally/grand_tally.h"
#include "tallyprint/reports/bar_summary.h"
#include "tallyprint/reports/tally_wording.h"

using namespace report;

namespace {

constexpr int kPageRows = GrandTallyTable::kPageRows, kTotalRows = GrandQuantities::kBarKinds.size();
constexpr int kFirstRow = 7;  // of the table on its page
constexpr int kName = 4, kBars = 17, kRemarks = 194, kRight = 215;

// clang-format off
constexpr TallyWording kWordings[] = {
    {kMemberGrandBars,         TallyBy::Member, false, 90, "鉄筋 部材別大集計表",       175, "部大鉄"},
    {kStoreyGrandBars,         TallyBy::Storey, false, 82, "鉄筋 階別大集計表",         175, "階大鉄"},
    {kBuildoutMemberGrandBars, TallyBy::Member, true,  95, "ふかし鉄筋 部材別大集計表", 177, "ふ部大鉄"},
    {kBuildoutStoreyGrandBars, TallyBy::Storey, true,  87, "ふかし鉄筋 階別大集計表",   177, "ふ階大鉄"},
};
// clang-format on

struct Row : GrandTallyKey {
  int barKind = 0;
  WideLine bars{};
};

template <class Table>
std::vector<Row> RowsOf(const Table& table, int group) {
  std::vector<Row> rows;
  for (int r = 0; r < Table::kRows; ++r) {
    const GrandTallyRow row = table.At(r);
    rows.push_back({{row.key}, row.barKind, row.bars[static_cast<std::size_t>(group)]});
  }
  return rows;
}

// The pages of the build-outs are those of two reports, and this one may need fewer: then the grand total moves to the last one.
void Fill(std::vector<Row>& rows, int pages) {
  const auto total = std::find_if(rows.rbegin(), rows.rend(), [](const Row& row) { return row.Code() == kGrandTotal; });
  if (total == rows.rend()) return;
  const std::size_t end = static_cast<std::size_t>(pages * kPageRows);
  rows.resize(std::max(rows.size(), end));
  for (std::size_t last = static_cast<std::size_t>(rows.rend() - total); last < end; last += kPageRows) {
    const std::size_t rule = last - kTotalRows - 1, next = last + kPageRows;
    rows[rule + kPageRows] = rows[rule];
    for (std::size_t i = 1; i <= kTotalRows; ++i) {
      Row &before = rows[last - i], &carried = rows[last + 1 + kTotalRows - i];
      rows[next - i] = carried = before;
      before.key = kPageTotal;
      carried.key = kCarriedTotal;
    }
  }
}

// Kept per storey, the table has pages of its own for each storey that has anything. Without bars of this group they are no sheets.
void LeaveOutStoreysWithoutBars(std::vector<Row>& rows) {
  const auto hasBars = [](const Row& row) { return row.bars != WideLine{}; };
  std::vector<Row> kept;
  for (auto first = rows.begin(); first != rows.end();) {
    const auto total = std::find_if(first, rows.end(), [](const Row& row) { return row.Code() == kGrandTotal; });
    const auto end = total == rows.end() ? total : total + kTotalRows;
    if (std::any_of(first, end, hasBars)) kept.insert(kept.end(), first, end);
    first = end;
  }
  rows = std::move(kept);
}

class BarTally {
 public:
  BarTally(const ReportRun& run, const TallyWording& wording, std::vector<Row> rows)
      : run_(run),
        wording_(wording),
        rows_(std::move(rows)),
        group_(run.session, wording.buildouts ? 0 : run.args.group),
        summary_(run, group_),
        perStorey_(wording.by == TallyBy::Member && !wording.buildouts && run.session.TallyPerStorey()) {}
  void LayOut(Page& page);

 private:
  std::span<const Row> RowsOn(int page) const;
  void PrintTitle(Page& page) const;
  void PrintHead(Page& page) const;
  void PrintRow(Page& page, const Row& row, int gridRow);
  void PrintBars(Page& page, const Row& row, int gridRow);
  void PrintFrame(Page& page) const;

  const ReportRun& run_;
  const TallyWording& wording_;
  const std::vector<Row> rows_;
  const RebarGroup group_;
  BarSummary summary_;
  const bool perStorey_;

  int lastCode_ = 0;          // on the page
  WideLine running_[2] = {};  // tons of the lines above: lengths, spirals
};

std::span<const Row> BarTally::RowsOn(int page) const {
  const std::size_t first = std::min(rows_.size(), static_cast<std::size_t>((page - 1) * kPageRows));
  return std::span(rows_).subspan(first, std::min(rows_.size() - first, static_cast<std::size_t>(kPageRows)));
}

void BarTally::LayOut(Page& page) {
  PrintHead(page);
  lastCode_ = 0;
  int gridRow = kFirstRow;
  for (const Row& row : RowsOn(page.number)) PrintRow(page, row, gridRow++);
  PrintFrame(page);
  if (lastCode_ != kGrandTotal) return;
  summary_.Print(page);
  for (WideLine& tons : running_) tons = {};
}

void BarTally::PrintTitle(Page& page) const {
  std::string title = wording_.title;
  if (!wording_.buildouts) title += " (" + group_.mark + "ｸﾞﾙｰﾌﾟ)";
  int column = wording_.titleColumn;
  if (perStorey_) {
    int storey = 0;
    for (const Row& row : RowsOn(page.number))
      if (storey == 0) storey = row.Storey();
    PrintBeforeTitle(page, 86, StoreyName(run_.session.plan, storey));
    column = 88;
  } else if (wording_.by == TallyBy::Member) {
    PrintBeforeTitle(page, column - 2, StoreyRange(run_.session));
  }
  page.Text({column, 1, 1, 2}, Font::Double, std::move(title));
}

void BarTally::PrintHead(Page& page) const {
  PrintTitle(page);
  const std::string mark = wording_.buildouts ? "" : Format("(%2s)", group_.mark.c_str());
  PrintHeadLine(run_, page, {3, wording_.dateColumn, Format("  %s%s  ", wording_.marker, mark.c_str()), 206});
  if (wording_.by == TallyBy::Member)
    page.Text({kName, 5, 1, 2}, Font::Cell, "集計区分");
  else
    page.Text({kName, 5, 1, run_.output.Shows() == Medium::Paper ? 2 : 4}, Font::Cell, "階名称");
  page.Text({98, 5, -2, 15}, Font::Cell, std::string("鉄　筋   ( ") + (run_.args.tons ? "ton )" : "\xF5\x47 )"));
  page.Text({150, 5, -2, 15}, Font::Cell, group_.HighStrengthNote());
  page.Text({kBars, 6, 4, 15}, Font::Cell, group_.WideHeading());
}

void BarTally::PrintRow(Page& page, const Row& row, int gridRow) {
  const int code = row.Code();
  const bool isNew = code != lastCode_;
  std::string_view name;
  switch (code) {
    case 0: return;
    case kTotalRule: page.Line({2, gridRow, 1, 2}, {kRemarks, gridRow, 1, 2}, Rule::Medium); break;
    case kPageTotal: name = "頁    計"; break;
    case kCarriedTotal: name = "前 頁 計"; break;
    case kGrandTotal: name = "合    計"; break;
    case kOtherCategory: name = "その他"; break;
    default:
      if (isNew && gridRow != kFirstRow + 1) page.Line({2, gridRow}, {kRemarks, gridRow}, Rule::Separator);
      name = wording_.by == TallyBy::Member ? TallyName(run_.session.plan, code) : StoreyName(run_.session.plan, code);
  }
  if (isNew || code == kOtherCategory) page.Text({kName, gridRow}, Font::Cell, std::string(name));
  PrintBars(page, row, gridRow);
  lastCode_ = code;
}

void BarTally::PrintBars(Page& page, const Row& row, int gridRow) {
  const BarKind kind = KindOf(row.barKind);
  const bool isTotal = row.Code() >= kPageTotal, tons = run_.args.tons && (kind == kLengths || kind == kSpirals);
  WideLine& running = running_[kind == kSpirals];
  WideLine quantities = row.bars;
  Figure figure = FigureOf(kind);
  if (tons) {
    figure.decimals = 3;
    for (int i = 0; i < kWideColumns && !isTotal; ++i) {
      double& quantity = quantities[static_cast<std::size_t>(i)];
      quantity = TonsOfLength(quantity, group_.WideUnitWeight(i), MinusSign::Plain);
      running[static_cast<std::size_t>(i)] += quantity;
    }
    if (isTotal) quantities = running;
  }
  if (kind != kNoBars) page.Text({kBars, gridRow}, Font::Cell, WideText(quantities, figure));
  if (row.Code() == kGrandTotal) summary_.Add(kind, row.bars);
}

void BarTally::PrintFrame(Page& page) const {
  page.Line({kBars, 6}, {193, 6}, Rule::Medium);
  for (const int row : {4, 7, 44, 55}) page.Line({2, row, 1, 2}, {kRight, row, 1, 2}, Rule::Medium);
  for (const auto& [column, last] : {std::pair{2, 55}, {16, 55}, {kRemarks, 44}, {kRight, 55}})
    page.Line({column, 4, 1, 2}, {column, last, 1, 2}, Rule::Medium);
  PrintWideRules(page, 7, 44);
  page.Text({196, 38}, Font::Cell, "≪　備    考　≫");
  int row = 40;
  for (const char* const text : {"$ = スパイラル", "* = 圧接か所(同径)", "/ = 圧接か所(異径)", "# = 溶接か所"})
    page.Text({196, row++}, Font::Cell, text);
  if (std::string note = group_.StockLengthNote("鉄筋 D"); !note.empty()) page.Text({kName, 56}, Font::Cell, std::move(note));
  group_.PrintGradeRanges(page, 56, 120, kRight);
}

}  // namespace

std::optional<int> CountPagesWithBars(const Session& session, int group) {
  const auto table = std::make_unique<GrandTallyTable>();
  platform::File file = OpenPatiently(PathOf(session.Folder(), "d-gk1.dat"));
  if (!file || file.Read(0, BytesOf(*table)) < sizeof *table) return {};
  std::vector<Row> rows = RowsOf(*table, group);
  LeaveOutStoreysWithoutBars(rows);
  return static_cast<int>(rows.size()) / kPageRows;
}

Outcome PrintBarTally(const ReportRun& run) {
  const TallyWording& wording = WordingOf(kWordings, run.report);
  return PrintWholeBuilding(run, wording, [&](const auto& table) {
    std::vector<Row> rows = RowsOf(table, wording.buildouts ? 0 : run.args.group);
    if (wording.buildouts) Fill(rows, run.pages.count);
    if (run.report == kMemberGrandBars && run.session.TallyPerStorey()) LeaveOutStoreysWithoutBars(rows);
    BarTally tally(run, wording, std::move(rows));
    return run.Print([&](Page& page) { tally.LayOut(page); }, Grid::Wide);
  });
}
