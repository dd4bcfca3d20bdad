// Couplers and anchor plates of a rebar group, storey by storey
#include <array>
#include <numeric>

#include "common/core/number.h"
#include "common/tally/page_lines.h"
#include "tallyprint/data/tables.h"
#include "tallyprint/reports/rebar_group.h"
#include "tallyprint/reports/run.h"

using namespace report;

namespace {

constexpr int kName = 4, kFirstColumn = 17, kRight = 194, kFirstRow = 8, kTotalRow = 45;

using Counts = std::array<int, kWideColumns>;

struct Places {
  Counts couplers{}, anchorPlates{};
  void Add(const Places& more) {
    for (std::size_t i = 0; i < couplers.size(); ++i) couplers[i] += more.couplers[i], anchorPlates[i] += more.anchorPlates[i];
  }
};
struct Storey : Places {
  int number = 0;
};

std::vector<Storey> StoreysOf(const GrandTallyTable& table, std::size_t group) {
  std::vector<Storey> storeys;
  for (int r = 0; r < GrandTallyTable::kRows; ++r) {
    const GrandTallyRow row = table.At(r);
    const int number = row.Code();
    if (number < 1 || number > kMostStoreys + 1) continue;
    if (storeys.empty() || storeys.back().number != number) storeys.emplace_back().number = number;
    storeys.back().Add({row.couplers[group], row.anchorPlates[group]});
  }
  return storeys;
}

std::string Count(const char* mark, int count) { return count == 0 ? "" : mark + Grouped(Format("%d", count)); }

class OtherTally {
 public:
  OtherTally(const ReportRun& run, const GrandTallyTable& table)
      : run_(run), group_(run.session, run.args.group), storeys_(StoreysOf(table, static_cast<std::size_t>(run.args.group))) {}
  void LayOut(Page& page);

 private:
  void PrintHead(Page& page) const;
  void PrintFoot(Page& page) const;
  void PrintTotals(Page& page) const;
  static void PrintPlaces(Page& page, int row, const Places& places);

  const ReportRun& run_;
  const RebarGroup group_;
  const std::vector<Storey> storeys_;
  std::size_t next_ = 0;
  Places soFar_;
};

void OtherTally::LayOut(Page& page) {
  PrintHead(page);
  const auto printTotal = [&](int row, const char* name) {
    page.Text({kName, row}, Font::Cell, name);
    PrintPlaces(page, row, soFar_);
  };
  if (page.number > 1) printTotal(kFirstRow, "前 頁 計");
  for (int line = page.number > 1; line < kOtherLines; ++line) {
    const int row = kFirstRow + 2 * line;
    if (line > 0) page.Line({2, row}, {kRight, row}, Rule::Separator);
    if (next_ == storeys_.size()) continue;
    const Storey& storey = storeys_[next_++];
    page.Text({kName, row}, Font::Cell, std::string(StoreyName(run_.session.plan, storey.number)));
    PrintPlaces(page, row, storey);
    soFar_.Add(storey);
  }
  const bool last = page.number == run_.pages.Last();
  printTotal(kTotalRow, last ? "合    計" : "頁    計");
  PrintFoot(page);
  if (last) PrintTotals(page);
}

void OtherTally::PrintHead(Page& page) const {
  const Rule inner = run_.output.Shows() == Medium::Paper ? Rule::Thick : Rule::Medium;
  page.Text({70, 1, 1, 2}, Font::Double, "その他階別集計表(" + group_.mark + "ｸﾞﾙｰﾌﾟ)");
  PrintHeadLine(run_, page, {3, 159, Format("  他(%2s)  ", group_.mark.c_str()), 186, inner, 8});
  page.Text({kName, 5, 1, 2}, Font::Cell, "階名称");
  page.Text({98, 5, -2, 15}, Font::Cell, "鉄　筋   (か所)");
  page.Text({150, 5, -2, 15}, Font::Cell, group_.HighStrengthNote());
  page.Line({kFirstColumn, 6}, {193, 6}, inner);
  page.Text({kFirstColumn, 6, 4, 15}, Font::Cell, group_.WideHeading());
}

void OtherTally::PrintFoot(Page& page) const {
  for (const int row : {4, 7, 44, 48, 56}) page.Line({2, row, 1, 2}, {kRight, row, 1, 2}, Rule::Thick);
  for (const int column : {2, 16, kRight}) page.Line({column, 4, 1, 2}, {column, 56, 1, 2}, Rule::Thick);
  for (int column = 28; column < kRight - kWideCell; column += kWideCell) page.Line({column, 7, 1, 2}, {column, 48, 1, 2}, Rule::Dotted);
  page.Text({167, 49}, Font::Cell, "≪　備    考　≫　");
  page.Text({167, 51}, Font::Cell, "@ = 機械式継ぎ手　");
  page.Text({167, 52}, Font::Cell, "p = 定着プレート　");
  group_.PrintGradeRanges(page, 57, 120, kRight);
}

void OtherTally::PrintTotals(Page& page) const {
  const auto print = [&](int row, const char* name, const char* mark, const Counts& counts) {
    page.Text({20, row}, Font::Cell,
              Format("%s総数＝%12s か所", name, Count(mark, std::accumulate(counts.begin(), counts.end(), 0)).c_str()));
  };
  print(50, "機械式継ぎ手", "@", soFar_.couplers);
  print(52, "定着プレート", "p", soFar_.anchorPlates);
}

void OtherTally::PrintPlaces(Page& page, int row, const Places& places) {
  const auto print = [&](int at, const char* mark, const Counts& counts) {
    std::string text;
    int end = 0;
    for (const int count : counts) PutCell(text, end += kWideCell, Count(mark, count));
    page.Text({kFirstColumn, at}, Font::Cell, std::move(text));
  };
  print(row, "@", places.couplers);
  print(row + 1, "p", places.anchorPlates);
}

}  // namespace

Outcome PrintStoreyOtherTally(const ReportRun& run) {
  const auto table = LoadStoreyBars(run.owner, run.session, {{run.args.group}});
  if (!table) return Outcome::Empty;
  OtherTally tally(run, *table);
  return run.Print([&](Page& page) { tally.LayOut(page); }, Grid::Third);
}
