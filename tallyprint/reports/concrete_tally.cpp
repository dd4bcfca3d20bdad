// The grand tally of concrete and formwork alone: a line for each category or storey
#include <algorithm>
#include <array>
#include <numeric>

#include "common/core/number.h"
#include "common/core/text.h"
#include "common/tally/page_lines.h"
#include "tallyprint/reports/figures.h"
#include "tallyprint/reports/tally_wording.h"

using namespace report;

namespace {

constexpr int kName = 4, kConcrete = 17, kFormwork = 97, kRight = 229, kConcreteCell = 10, kFormworkCell = 11;  // columns
constexpr int kFirstRow = 8, kTotalRow = 51, kSummaryRow = 53;
constexpr std::size_t kPageLines = kConcreteLines;
constexpr std::size_t kBlocks = 5;  // the kind of formwork that may stay apart

// clang-format off
constexpr TallyWording kWordings[] = {
    {kMemberGrand,         TallyBy::Member, false, 89, "コンクリート・型枠 部材別大集計表",       193, "  部大ｺﾝ  "},
    {kStoreyGrand,         TallyBy::Storey, false, 75, "コンクリート・型枠 階別大集計表",         193, "  階大ｺﾝ  "},
    {kBuildoutMemberGrand, TallyBy::Member, true,  89, "ふかしコンクリート・型枠 部材別大集計表", 191, "  ふ部大ｺﾝ  "},
    {kBuildoutStoreyGrand, TallyBy::Storey, true,  75, "ふかしコンクリート・型枠 階別大集計表",   193, "  階大ｺﾝ  "},
};
// clang-format on

struct Materials {
  std::array<double, 8> concrete{};
  std::array<double, 12> formwork{};
  void Add(const Materials& more) {
    std::ranges::transform(concrete, more.concrete, concrete.begin(), std::plus());
    std::ranges::transform(formwork, more.formwork, formwork.begin(), std::plus());
  }
};
struct Line : Materials {
  int code = 0;
};
struct Block {  // a storey of a tally by member that is kept per storey; else all
  int storey = 0;
  std::vector<Line> lines = {};
};

template <class Table>
std::vector<Block> BlocksOf(const Table& table, const TallyWording& wording, bool perStorey) {
  std::vector<Block> blocks(!perStorey);
  for (int r = 0; r < Table::kRows; ++r) {
    const GrandTallyRow row = table.At(r);
    const int code = row.Code();
    const bool isLine = code >= 1 && (code <= kMostStoreys + 1 || (wording.by == TallyBy::Member && code == kOtherCategory));
    if (!isLine) continue;
    if (perStorey && (blocks.empty() || blocks.back().storey != row.Storey())) blocks.push_back({row.Storey()});
    std::vector<Line>& lines = blocks.back().lines;
    if (lines.empty() || lines.back().code != code) lines.push_back({{row.concrete, row.formwork}, code});  // others tell of its bars
  }
  return blocks;
}

class ConcreteTally {
 public:
  ConcreteTally(const ReportRun& run, const TallyWording& wording, std::vector<Block> blocks, bool perStorey)
      : run_(run), wording_(wording), blocks_(std::move(blocks)), perStorey_(perStorey) {}
  void LayOut(Page& page);

 private:
  void PrintHead(Page& page, const Block& block) const;
  void PrintTitle(Page& page, const Block& block) const;
  void PrintLine(Page& page, const Line& line, int row) const;
  void PrintSummary(Page& page) const;
  static void PrintMaterials(Page& page, const Materials& materials, int row);
  static void PrintFrame(Page& page);

  const ReportRun& run_;
  const TallyWording& wording_;
  const std::vector<Block> blocks_;
  const bool perStorey_;

  std::size_t block_ = 0, line_ = 0;  // the next one
  Materials page_, total_;            // of the page, of the block
};

void ConcreteTally::LayOut(Page& page) {
  const Block none, &block = block_ < blocks_.size() ? blocks_[block_] : none;
  PrintHead(page, block);
  const auto printTotal = [&](const char* name, const Materials& total, int row) {
    page.Text({kName, row}, Font::Cell, name);
    PrintMaterials(page, total, row);
  };
  std::size_t place = 0;
  if (line_ > 0) {
    printTotal("前 頁 計", page_, kFirstRow);
    ++place;
  }
  page_ = {};
  for (; place < kPageLines && line_ < block.lines.size(); ++place, ++line_) {
    const Line& line = block.lines[line_];
    PrintLine(page, line, kFirstRow + 2 * static_cast<int>(place));
    page_.Add(line);
    total_.Add(line);
  }
  const bool ends = perStorey_ ? line_ == block.lines.size() : page.number == run_.pages.Last();
  printTotal(ends ? "合    計" : "頁    計", ends ? total_ : page_, kTotalRow);
  PrintFrame(page);
  if (!ends) return;
  PrintSummary(page);
  ++block_;
  line_ = 0;
  total_ = {};
}

void ConcreteTally::PrintTitle(Page& page, const Block& block) const {
  int column = wording_.titleColumn;
  if (perStorey_) {
    PrintBeforeTitle(page, 80, StoreyName(run_.session.plan, block.storey));
    column = 82;
  } else if (wording_.by == TallyBy::Member) {
    PrintBeforeTitle(page, 87, StoreyRange(run_.session));
  }
  page.Text({column, 1, 1, 2}, Font::Double, wording_.title);
}

void ConcreteTally::PrintHead(Page& page, const Block& block) const {
  const KeyPlan& plan = run_.session.plan;
  PrintTitle(page, block);
  PrintHeadLine(run_, page, {3, wording_.dateColumn, wording_.marker, 220});
  page.Text({kName, 5, 1, 2}, Font::Cell, "集計区分");
  page.Text({45, 5, -2, 15}, Font::Cell, "コンクリート    ( \xF5\x40 )" + std::string(88, ' ') + "型　枠    ( ㎡ )");
  std::string concretes;
  for (int kind = 1; kind <= 8; ++kind) PutCell(concretes, kind * kConcreteCell - 2, ConcreteName(plan, kind));
  page.Text({kConcrete + 1, 6, 4, 15}, Font::Cell, std::move(concretes));
  for (int kind = 1; kind <= 12; ++kind) {
    std::string name = StripFormworkWord(FormworkName(plan, kind));
    PadLeft(kFormworkCell, name);
    page.Text({kFormwork + 1 + (kind - 1) * kFormworkCell, 6, 4, 15}, Font::Condensed, std::move(name));
  }
}

void ConcreteTally::PrintLine(Page& page, const Line& line, int row) const {
  const KeyPlan& plan = run_.session.plan;
  const bool isOther = line.code == kOtherCategory;
  if (row != kFirstRow && !isOther) page.Line({2, row}, {kRight, row}, Rule::Separator);
  const std::string_view name = wording_.by == TallyBy::Member ? TallyName(plan, line.code) : StoreyName(plan, line.code);
  page.Text({kName, row}, Font::Cell, std::string(isOther ? "その他" : name));
  PrintMaterials(page, line, row);
}

void ConcreteTally::PrintMaterials(Page& page, const Materials& materials, int row) {
  const auto print = [&](int column, const auto& quantities, int width, int gap) {
    std::string text;
    int end = -gap;
    for (const double quantity : quantities) PutCell(text, end += width, Written(quantity, {}, MinusSign::Plain));
    page.Text({column, row}, Font::Cell, std::move(text));
  };
  print(kConcrete, materials.concrete, kConcreteCell, 1);
  print(kFormwork, materials.formwork, kFormworkCell, 0);
}

void ConcreteTally::PrintSummary(Page& page) const {
  page.Text({kName, kSummaryRow}, Font::Cell, "総 合 計");
  const double concrete = std::accumulate(total_.concrete.begin(), total_.concrete.end(), 0.0);
  if (concrete != 0) page.Text({40, kSummaryRow}, Font::Cell, Format("コンクリート＝ %.2f \xF5\x40", concrete));
  const double formwork = std::accumulate(total_.formwork.begin(), total_.formwork.end(), 0.0);
  if (wording_.buildouts || run_.session.spec.excludeBlocks == 0) {
    const bool shifted = run_.report == kBuildoutMemberGrand && run_.output.Shows() == Medium::Screen;
    if (formwork != 0) page.Text({shifted ? 145 : 150, kSummaryRow}, Font::Cell, Format("型　枠＝ %.2f ㎡", formwork));
    return;
  }
  const double blocks = total_.formwork[kBlocks];
  const std::string name(FormworkName(run_.session.plan, kBlocks + 1));
  if (formwork != 0 || blocks != 0)
    page.Text({145, kSummaryRow}, Font::Cell, Format("型　枠＝ %.2f ㎡  ( %s＝ %.2f ㎡ )", formwork - blocks, name.c_str(), blocks));
}

void ConcreteTally::PrintFrame(Page& page) {
  page.Line({kConcrete, 6}, {96, 6}, Rule::Medium);
  page.Line({98, 6}, {228, 6}, Rule::Medium);
  for (const int row : {4, 7, 50, 52, 54}) page.Line({2, row, 1, 2}, {kRight, row, 1, 2}, Rule::Medium);
  for (const int column : {2, 16, kFormwork, kRight}) page.Line({column, 4, 1, 2}, {column, 54, 1, 2}, Rule::Medium);
  const auto rules = [&](int first, int end, int width) {
    for (int column = first; column < end; column += width) page.Line({column, 7, 1, 2}, {column, 52, 1, 2}, Rule::Dotted);
  };
  rules(26, 96, kConcreteCell);
  rules(kFormwork + kFormworkCell, kRight, kFormworkCell);
}

}  // namespace

Outcome PrintConcreteTally(const ReportRun& run) {
  const TallyWording& wording = WordingOf(kWordings, run.report);
  const bool perStorey = wording.by == TallyBy::Member && !wording.buildouts && run.session.TallyPerStorey();
  return PrintWholeBuilding(run, wording, [&](const auto& table) {
    ConcreteTally tally(run, wording, BlocksOf(table, wording, perStorey), perStorey);
    return run.Print([&](Page& page) { tally.LayOut(page); }, Grid::Wide);
  });
}
