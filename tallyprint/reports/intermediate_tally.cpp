// The intermediate tally of a rebar group: each subtotal of the take-off, with the totals of its category or its storey
#include <array>
#include <utility>

#include "common/core/number.h"
#include "common/core/text.h"
#include "tallyprint/data/results.h"
#include "tallyprint/reports/rebar_group.h"
#include "tallyprint/reports/tally_wording.h"

using namespace report;

namespace {

using Table = IntermediateTallyTable;

constexpr int kFirstRow = 9;                                                             // of the table on its page
constexpr int kConcrete = 43, kFormwork = 64, kBars = 99, kBarWidth = 11, kRight = 204;  // columns
constexpr int kTotalEnd = kColumns * kBarWidth + 16;                                     // of the bars of a block, from `kBars`
constexpr int kNone = -1;
constexpr std::string_view kBracket = "【 ", kBuildoutWord = "ふ か し ";  // in the title of the table

struct Wording : TallyWording {
  const char *heading, *table;
  int shortRule, markWidth;  // end of the rule below the table's title; of the mark in the note on stock lengths
};
// clang-format off
constexpr const char *kMemberHeading = "明細頁   部材名      階", *kStoreyHeading = "         階          部材名";
constexpr const char *kMemberTable = " 【 部 材 別 中 間 集 計 表 】", *kStoreyTable = "  【 階 別 中 間 集 計 表 】  ";
constexpr Wording kWordings[] = {
    {{kMemberIntermediate,         TallyBy::Member, false, 67, "鉄筋ｺﾝｸﾘｰﾄ部材別中間集計表",       166, "部中"},   kMemberHeading, kMemberTable, 37, 2},
    {{kStoreyIntermediate,         TallyBy::Storey, false, 69, "鉄筋ｺﾝｸﾘｰﾄ階別中間集計表",         166, "階中"},   kStoreyHeading, kStoreyTable, 36, 0},
    {{kBuildoutMemberIntermediate, TallyBy::Member, true,  62, "ふかし鉄筋ｺﾝｸﾘｰﾄ部材別中間集計表", 168, "ふ部中"}, kMemberHeading, kMemberTable, 37, 0},
    {{kBuildoutStoreyIntermediate, TallyBy::Storey, true,  62, "ふかし鉄筋ｺﾝｸﾘｰﾄ階別中間集計表",   168, "ふ階中"}, kStoreyHeading, kStoreyTable, 36, 0},
};
// clang-format on

std::string Quantity(std::string mark, double quantity, MinusSign minus) {  // of concrete or formwork
  PadLeft(2, mark);
  PutCell(mark, 10, Written(quantity, {}, minus));
  return mark;
}

class IntermediateTally {
 public:
  IntermediateTally(const ReportRun& run, const Wording& wording, const Table& table)
      : run_(run),
        wording_(wording),
        byMember_(wording.by == TallyBy::Member),
        tons_(run.args.tons && !byMember_ && !wording.buildouts),
        namesBuildouts_(wording.buildouts && run.output.Shows() == Medium::Screen),
        moved_(namesBuildouts_ && byMember_),
        table_(table),
        group_(run.session, wording.buildouts ? 0 : run.args.group),
        subtotals_(run.owner, run.session.Folder()) {
    const std::vector<int> tabs = TabGroups(run.session.options);
    isFirstTab_ = wording.buildouts || (!tabs.empty() && tabs.front() == run.args.group + 1);
    const auto pages = CountReportPages(run.session.options, 0);
    for (int list = kDetailVolume1; list <= kBuildoutDetail; ++list) firstPages_[list] = pages[static_cast<std::size_t>(list)].first;
  }
  void LayOut(Page& page);

 private:
  void PrintHead(Page& page) const;
  void PrintFoot(Page& page) const;
  void PrintRow(Page& page, int row, int gridRow);
  void PrintMemberLine(Page& page, const Table::Row& line, int gridRow);
  void PrintTotalLine(Page& page, const Table::Row& line, int gridRow);
  void PrintSeparator(Page& page, int row, int gridRow);
  void PrintBars(Page& page, int gridRow, int barKind, const std::array<double, kColumns>& bars, const std::string& total = {}) const;

  std::string CategoryOrStorey(bool category, int key) const;
  std::string DetailPage(int recordId) const;
  void SumIntermediateBlock(int row);
  std::string TakeSum(int barKind);

  const ReportRun& run_;
  const Wording& wording_;
  const bool byMember_, tons_;
  const bool namesBuildouts_, moved_;  // on the screen: in the title of the table; some texts stand elsewhere than on paper
  const Table& table_;
  const RebarGroup group_;
  TallySubtotals subtotals_;
  bool isFirstTab_ = false;
  int firstPages_[kBuildoutDetail + 1] = {};

  struct {  // what the lines above have shown: it is not repeated
    int firstKey = kNone, secondKey = kNone, concreteKind = kNone, formworkKind = kNone, total = kNone;
  } shown_;
  bool afterTotal_ = false;
  int separatorRow_ = 0;
  double sums_[2][kMarkedLengths] = {};  // of the block's bars by their kind; [1]: high-strength ones
};

void IntermediateTally::LayOut(Page& page) {
  PrintHead(page);
  shown_ = {};
  afterTotal_ = false;
  for (int i = 0; i < Table::kPageRows; ++i) PrintRow(page, (page.number - 1) * Table::kPageRows + i, kFirstRow + i);
  PrintFoot(page);
}

void IntermediateTally::PrintHead(Page& page) const {
  std::string title = wording_.title;
  if (!wording_.buildouts) title += " (" + group_.mark + "ｸﾞﾙｰﾌﾟ)";
  int column = wording_.titleColumn + (moved_ ? 5 : 0);
  if (byMember_ && !wording_.buildouts && run_.session.TallyPerStorey()) {
    int row = (page.number - 1) * Table::kPageRows;
    while (row < Table::kRows && table_.At(row).code != Table::kMember) ++row;
    title = Format("%10s ", std::string(StoreyName(run_.session.plan, table_.At(row).secondKey)).c_str()) + title;
    column = 50;
  }
  page.Text({column, 2, 1, 2}, Font::Double, std::move(title));
  const std::string mark = wording_.buildouts ? "" : Format("(%2s)", group_.mark.c_str());
  PrintHeadLine(run_, page, {4, wording_.dateColumn, Format("  %s%s  ", wording_.marker, mark.c_str()), 195});
  for (const int row : {5, 8}) page.Line({2, row, 1, 2}, {kRight, row, 1, 2}, Rule::Thick);

  page.Text({6, 6, 1, 2}, Font::Cell, wording_.heading);
  page.Text({41, 6, -2, 15}, Font::Cell, "コンクリート　　　  　　型　枠             鉄　筋");
  page.Text({42, 7, 4, 15}, Font::Cell,
            std::string("強度  ( \xF5\x48 )         種類  ( ㎡ )         ( ") + (tons_ ? "ton )" : "\xF5\x47 )"));
  page.Text({kBars, 6, -2, 15}, Font::Cell, group_.DiameterHeading(kBarWidth));
  page.Text({192, 6, 1, 2}, Font::Cell, "[ 鉄筋合計 ]");
  page.Band({kBars, 7, 4, 15}, {188, 8, 4, 15});
  page.Text({kBars, 7, moved_ ? 2 : 4, 15}, Font::Cell, group_.BuildDiameterHeading(kBarWidth), true);
  page.Line({34, 7}, {54, 7}, Rule::Medium);
  page.Line({55, 7}, {75, 7}, Rule::Medium);
  page.Line({76, 7}, {188, 7, 0, 1, 0, true}, Rule::Medium);
}

void IntermediateTally::PrintFoot(Page& page) const {
  page.Line({188, 5, 1, 2, 0, true}, {188, 55, 1, 2, 0, true}, Rule::Dotted);
  for (const int row : {55, 59}) page.Line({2, row, 1, 2}, {kRight, row, 1, 2}, Rule::Thick);
  PrintKindLegend(run_.session.plan, page);
  std::string mark = group_.mark;
  PadLeft(wording_.markWidth, mark);
  if (std::string note = group_.StockLengthNote("鉄筋 " + (wording_.buildouts ? "D" : mark)); !note.empty())
    page.Text({124, 58, 0, 1, wording_.buildouts ? 0 : 10}, Font::Cell, std::move(note));
}

void IntermediateTally::PrintRow(Page& page, int row, int gridRow) {
  const Table::Row line = table_.At(row);
  switch (line.code) {
    case Table::kTitle: {
      shown_ = {};
      std::string title = wording_.table;
      if (namesBuildouts_) title.insert(title.find(kBracket) + kBracket.size(), kBuildoutWord);
      return page.Text({6, gridRow}, Font::Cell, std::move(title));
    }
    case Table::kMember: return PrintMemberLine(page, line, gridRow);
    case Table::kTotal: return PrintTotalLine(page, line, gridRow);
    case Table::kSeparator: return PrintSeparator(page, row, gridRow);
    case Table::kShortRule: {
      const int end = wording_.shortRule + (namesBuildouts_ ? static_cast<int>(kBuildoutWord.size()) : 0);
      return page.Line({6, gridRow, 1, 6}, {end, gridRow, 1, 6}, Rule::Medium);
    }
  }
  if (!std::exchange(afterTotal_, false)) return;
  page.Line({15, gridRow, 1, 6}, {kRight, gridRow, 1, 6}, Rule::Dotted);
  if (!byMember_) shown_ = {};
}

std::string IntermediateTally::CategoryOrStorey(bool category, int key) const {
  const KeyPlan& plan = run_.session.plan;
  return std::string(!category ? StoreyName(plan, key) : key == 0 ? "その他" : TallyName(plan, key));
}

std::string IntermediateTally::DetailPage(int recordId) const {  // as it is numbered on paper
  const int list = recordId / 10000 - 1;
  if (list < kDetailVolume1 || list > kBuildoutDetail) return std::string(10, ' ');
  const char* const mark = list == kBuildoutDetail ? "。 " : list == kDetailVolume99 ? ".  " : "   ";
  return Format("   %4d%s", recordId % 10000 + firstPages_[list] - 1, mark);
}

void IntermediateTally::PrintMemberLine(Page& page, const Table::Row& line, int gridRow) {
  const TakeoffSubtotalRecord* const record = wording_.buildouts ? subtotals_.FindBuildout(line.record) : subtotals_.Find(line);
  if (!record) return run_.TellBadRecord();
  const std::string first = line.firstKey == shown_.firstKey ? "" : CategoryOrStorey(byMember_, line.firstKey);
  const std::string second = line.secondKey == shown_.secondKey ? "  〃" : CategoryOrStorey(!byMember_, line.secondKey);
  const int column = !byMember_ ? 15 : moved_ ? 8 : 5;
  page.Text({column, gridRow}, Font::Cell, (byMember_ ? DetailPage(line.recordId) : "") + Filled(first, 12) + second);

  const MinusSign minus = run_.args.minus;
  const int concrete = record->concreteKind, formwork = record->formworkKind;
  if (!byMember_ || isFirstTab_) {
    const auto mark = [](int kind, int before, std::string_view letters) { return kind == before ? "〃" : KindLetter(letters, kind); };
    page.Text({kConcrete, gridRow}, Font::Cell,
              Quantity(mark(concrete, shown_.concreteKind, kConcreteLetters), record->concreteVolume, minus));
    if (record->formworkArea != 0)
      page.Text({kFormwork, gridRow}, Font::Cell,
                Quantity(mark(formwork, shown_.formworkKind, kFormworkLetters), record->formworkArea, minus));
  }
  std::array<double, kColumns> bars;
  std::copy(std::begin(record->bars), std::end(record->bars), bars.begin());
  if (!byMember_ || wording_.buildouts || record->barGroup == run_.args.group) PrintBars(page, gridRow, record->rowCode, bars);
  shown_ = {line.firstKey, line.secondKey, concrete != 0 ? concrete : shown_.concreteKind, formwork != 0 ? formwork : shown_.formworkKind,
            shown_.total};
}

void IntermediateTally::PrintTotalLine(Page& page, const Table::Row& line, int gridRow) {
  afterTotal_ = true;
  if (line.firstKey != shown_.total)
    page.Text({15, gridRow}, Font::Cell, Filled(CategoryOrStorey(byMember_, line.firstKey), 12) + "合  計");
  if (line.record == 0) return;
  const Table::Totals totals = table_.TotalsAt(line.record);
  const MinusSign minus = run_.args.minus;
  page.Text({kConcrete, gridRow}, Font::Cell, Quantity(KindLetter(kConcreteLetters, totals.concreteKind), totals.concrete, minus));
  page.Text({kFormwork, gridRow}, Font::Cell, Quantity(KindLetter(kFormworkLetters, totals.formworkKind), totals.formwork, minus));

  if (totals.barKind == kSecondLine + kLengths) {  // what no line of its own has shown
    for (const auto& [kind, above] : {std::pair{kWeights, 0}, {kLengths, 1}})
      if (std::string sum = TakeSum(kind); !sum.empty()) page.Text({189, separatorRow_ - above}, Font::Cell, std::move(sum));
  }
  PrintBars(page, gridRow, totals.barKind, totals.bars, TakeSum(totals.barKind));
  shown_.total = line.firstKey;
}

void IntermediateTally::PrintSeparator(Page& page, int row, int gridRow) {
  shown_ = {};
  separatorRow_ = gridRow;
  page.Line({15, gridRow, 5, 6}, {kRight, gridRow, 5, 6}, Rule::Medium);
  SumIntermediateBlock(row + 1);
}

void IntermediateTally::PrintBars(Page& page, int gridRow, int barKind, const std::array<double, kColumns>& bars,
                                  const std::string& total) const {
  const BarKind kind = KindOf(barKind);
  if (kind == kNoBars) return;
  const bool secondLine = OnSecondLine(barKind), tons = tons_ && (kind == kLengths || kind == kSpirals);
  Figure figure = FigureOf(kind, 2);
  if (tons) figure.decimals = 3;
  std::string line;
  for (int i = 0; i < kColumns; ++i) {
    double quantity = bars[static_cast<std::size_t>(i)];
    if (tons) quantity = TonsOfLength(quantity, group_.UnitWeight(secondLine, i), run_.args.minus);
    PutCell(line, (i + 1) * kBarWidth, Written(quantity, figure, run_.args.minus));
  }
  PutCell(line, kTotalEnd, total);
  if (secondLine) page.Band({kBars, gridRow}, {188, gridRow + 1});
  page.Text({kBars, gridRow}, Font::Cell, std::move(line), secondLine);
}

// The sum of both kinds of pressure welds stands on the line of the first one.
constexpr BarKind SumKind(int barKind) { return KindOf(barKind) == kUnequalWelds ? kEqualWelds : KindOf(barKind); }
constexpr bool HasOwnSum(int barKind) { return OnSecondLine(barKind) && (KindOf(barKind) == kLengths || KindOf(barKind) == kWeights); }

void IntermediateTally::SumIntermediateBlock(int row) {
  constexpr int kMostLines = 18;
  for (auto& sums : sums_) std::fill(std::begin(sums), std::end(sums), 0);
  for (int end = row + kMostLines; row < end; ++row) {
    const Table::Row line = table_.At(row);
    if (line.code == Table::kMember || line.code == Table::kSeparator) return;
    if (line.code != Table::kTotal || line.record == 0) continue;
    const Table::Totals totals = table_.TotalsAt(line.record);
    if (SumKind(totals.barKind) == kMarkedLengths) continue;
    for (int i = 0; i < kColumns; ++i)
      sums_[HasOwnSum(totals.barKind) && i < group_.highStrengthBars][SumKind(totals.barKind)] += totals.bars[static_cast<std::size_t>(i)];
  }
}

std::string IntermediateTally::TakeSum(int barKind) {
  const BarKind kind = KindOf(barKind);
  if (kind == kNoBars || kind == kMarkedLengths) return {};
  const bool highStrength = HasOwnSum(barKind);
  Figure figure = FigureOf(kind, 2);
  if (tons_ && (kind == kLengths || kind == kSpirals)) figure.unit = "m";  // among tons
  std::string sum = Written(std::exchange(sums_[highStrength][SumKind(barKind)], 0), figure, run_.args.minus);
  if (sum.empty()) return sum;
  if (kind != kLengths && kind != kWeights) return sum + ' ';
  PadLeft(12, sum);
  const std::string mark = highStrength ? group_.hoopMark : group_.mark;
  return Format("%2s", !wording_.buildouts ? mark.c_str() : highStrength ? "U" : "D") + sum;
}

}  // namespace

Outcome PrintIntermediateTally(const ReportRun& run) {
  const Wording& wording = WordingOf(kWordings, run.report);
  const std::string folder = run.session.Folder();
  const auto table = wording.buildouts ? LoadBuildoutIntermediateIndex(run.owner, folder, wording.by)
                                       : LoadIntermediateIndex(run.owner, folder, wording.by, run.args.group);
  if (!table) return Outcome::Empty;
  IntermediateTally tally(run, wording, *table);
  return run.Print([&](Page& page) { tally.LayOut(page); });
}
