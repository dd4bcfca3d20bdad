// The grand tally of a rebar group with concrete, formwork and bars in one table: a block of lines for each category or storey
#include <array>

#include "common/core/number.h"
#include "common/core/sjis.h"
#include "common/core/text.h"
#include "common/tally/page_lines.h"
#include "tallyprint/reports/combined_summary.h"
#include "tallyprint/reports/tally_wording.h"

using namespace report;

namespace {

using Table = GroupGrandTallyTable;

constexpr int kFirstRow = 8;  // of the table on its page
constexpr int kConcrete = 19, kFormwork = 56, kBars = 118, kRight = 199, kBarWidth = 10, kFormworkWidth = 10, kConcreteWidth = 9;
constexpr int kHalfConcretes = 4, kHalfFormworks = 6;

// clang-format off
constexpr TallyWording kWordings[] = {
    {kMemberGrand,         TallyBy::Member, false, 78, "鉄筋ｺﾝｸﾘｰﾄ部材別大集計表",       162, "部大"},
    {kStoreyGrand,         TallyBy::Storey, false, 70, "鉄筋ｺﾝｸﾘｰﾄ階別大集計表",         161, "階大"},
    {kBuildoutMemberGrand, TallyBy::Member, true,  78, "ふかし鉄筋ｺﾝｸﾘｰﾄ部材別大集計表", 164, "ふ部大"},
    {kBuildoutStoreyGrand, TallyBy::Storey, true,  70, "ふかし鉄筋ｺﾝｸﾘｰﾄ階別大集計表",   163, "ふ階大"},
};
// clang-format on

class CombinedTally {
 public:
  CombinedTally(const ReportRun& run, const TallyWording& wording, const Table& table)
      : run_(run),
        wording_(wording),
        table_(table),
        group_(run.session, wording.buildouts ? 0 : run.args.group),
        summary_(run, group_, wording.buildouts),
        pageRows_(wording.buildouts ? BuildoutPageRows(run.session.options) : Table::kPageRows),
        perStorey_(wording.by == TallyBy::Member && run.session.TallyPerStorey()) {}
  void LayOut(Page& page);

 private:
  void PrintCombinedHeading(Page& page) const;
  void PrintTitle(Page& page) const;
  void PrintCombinedRow(Page& page, int row, int gridRow);
  void PrintCombinedBodyValues(Page& page, const GroupGrandTallyRow& line, int gridRow);
  void PrintCombinedTotalValues(Page& page, const GroupGrandTallyRow& line, int gridRow);
  void PrintMaterials(Page& page, const GroupGrandTallyRow& line, int gridRow, Font font) const;
  void PrintBars(Page& page, int gridRow, int barKind, const Columns& quantities, bool tons, Font font) const;
  void DrawCombinedFrame(Page& page, bool longVertical, bool hasSummary) const;

  int StoreyOf(int page) const;
  bool ShowsTons(const GroupGrandTallyRow& line) const;
  Columns& RunningTons(int barKind) { return running_[OnSecondLine(barKind)][KindOf(barKind) == kSpirals]; }
  Columns CarryCombinedRowTons(const GroupGrandTallyRow& line);

  const ReportRun& run_;
  const TallyWording& wording_;
  const Table& table_;
  const RebarGroup group_;
  CombinedSummary summary_;
  const int pageRows_;
  const bool perStorey_;

  int lastRowCode_ = 0, lastTotal_ = 0;  // on the page
  Columns running_[2][2] = {};           // [first, second line][lengths, spirals]
};

void CombinedTally::LayOut(Page& page) {
  PrintCombinedHeading(page);
  lastRowCode_ = lastTotal_ = 0;
  for (int i = 0; i < pageRows_; ++i) PrintCombinedRow(page, (page.number - 1) * pageRows_ + i, kFirstRow + i);
  const bool last = page.number == run_.pages.Last(), hasSummary = last || (perStorey_ && lastTotal_ == kGrandTotal);
  DrawCombinedFrame(page, last || perStorey_, hasSummary);
  if (!hasSummary) return;
  summary_.PrintCombinedSummary(page);
  for (auto& line : running_) std::fill(std::begin(line), std::end(line), Columns{});
}

int CombinedTally::StoreyOf(
    int page) const {  // of a tally that is kept per storey; a page with nothing but totals belongs to the one before
  for (int row = page * pageRows_ - 1; row >= 0; --row)
    if (const int storey = table_.At(row).Storey()) return storey;
  return 0;
}

void CombinedTally::PrintTitle(Page& page) const {
  const KeyPlan& plan = run_.session.plan;
  std::string title = wording_.title;
  if (!wording_.buildouts) title += "（" + group_.mark + "ｸﾞﾙｰﾌﾟ）";
  if (perStorey_ && !wording_.buildouts) {
    const std::string storey(StoreyName(plan, StoreyOf(page.number)));
    return page.Text({54, 1, 1, 2}, Font::Double, Format("%10s ", storey.c_str()) + title);
  }
  if (wording_.by == TallyBy::Member) PrintBeforeTitle(page, 76, StoreyRange(run_.session));
  page.Text({wording_.titleColumn, 1, 1, 2}, Font::Double, std::move(title));
}

void CombinedTally::PrintCombinedHeading(Page& page) const {
  const KeyPlan& plan = run_.session.plan;
  PrintTitle(page);
  const std::string mark = wording_.buildouts ? "" : Format("(%2s)", group_.mark.c_str());
  PrintHeadLine(run_, page, {3, wording_.dateColumn, Format("  %s%s  ", wording_.marker, mark.c_str()), 190});
  page.Text({5, 5, -2, 15}, Font::Cell, "集計区分");
  page.Text({26, 5, -2, 15}, Font::Cell, "コンクリート    ( \xF5\x48 )");
  page.Text({76, 5, -2, 15}, Font::Cell, "型　枠    ( ㎡ )");
  page.Text({149, 5, -2, 15}, Font::Cell, std::string("鉄　筋    ( ") + (run_.args.tons ? "ton )" : "\xF5\x47 )"));

  const int formworkNameWidth = run_.output.Shows() == Medium::Paper ? kFormworkWidth : kFormworkWidth + 1;  // of narrow letters
  for (const bool secondHalf : {false, true}) {
    const int row = secondHalf ? 7 : 6;
    if (secondHalf)
      for (const auto& [from, to] : {std::pair{kConcrete, 55}, {kFormwork, 117}, {kBars, 198}})
        page.Band({from, row, 4, 15}, {to, row + 1, 4, 15});
    std::string concretes;
    for (int i = 1; i <= kHalfConcretes; ++i)
      PutCell(concretes, i * kConcreteWidth - 1, ConcreteName(plan, i + (secondHalf ? kHalfConcretes : 0)));
    page.Text({kConcrete, row, 4, 15}, Font::Cell, std::move(concretes), secondHalf);
    for (int i = 0; i < kHalfFormworks; ++i) {
      std::string name = StripFormworkWord(FormworkName(plan, i + 1 + (secondHalf ? kHalfFormworks : 0)));
      name = CutText(name, static_cast<std::size_t>(formworkNameWidth));
      PadLeft(formworkNameWidth, name);
      page.Text({kFormwork + i * kFormworkWidth, row, 4, 15}, Font::Condensed, std::move(name), secondHalf);
    }
    page.Text({kBars, row, 4, 15}, Font::Cell, secondHalf ? group_.BuildDiameterHeading(kBarWidth) : group_.DiameterHeading(kBarWidth),
              secondHalf);
  }
}

void CombinedTally::PrintCombinedRow(Page& page, int row, int gridRow) {
  const GroupGrandTallyRow line = table_.At(row);
  const int code = line.Code();
  const bool isNew = code != lastRowCode_, isBlock = code >= 1 && code <= kMostStoreys + 1;
  const auto label = [&](std::string_view text) { page.Text({5, gridRow}, Font::Cell, std::string(text)); };
  switch (code) {
    case kTotalRule: page.Line({2, gridRow, 1, 2}, {kRight, gridRow, 1, 2}, Rule::Medium); break;
    case kPageTotal:
    case kCarriedTotal:
    case kGrandTotal:
      if (isNew) label(code == kPageTotal ? "頁    計" : code == kCarriedTotal ? "前 頁 計" : "合    計");
      PrintCombinedTotalValues(page, line, gridRow);
      if (code != kCarriedTotal) lastTotal_ = code;
      break;
    case kOtherCategory:
      label("その他");
      PrintCombinedBodyValues(page, line, gridRow);
      break;
    default:
      if (!isBlock) return;
      if (isNew && gridRow != kFirstRow + 1) page.Line({2, gridRow}, {kRight, gridRow}, Rule::Separator);
      if (isNew) label(wording_.by == TallyBy::Member ? TallyName(run_.session.plan, code) : StoreyName(run_.session.plan, code));
      PrintCombinedBodyValues(page, line, gridRow);
  }
  lastRowCode_ = code;
}

bool CombinedTally::ShowsTons(const GroupGrandTallyRow& line) const {
  return run_.args.tons && (KindOf(line.barKind) == kLengths || KindOf(line.barKind) == kSpirals);
}

// Of a line of the body: to those of the lines above it, which the next total shows
Columns CombinedTally::CarryCombinedRowTons(const GroupGrandTallyRow& line) {
  Columns tons{};
  for (std::size_t i = 0; i < tons.size(); ++i) {
    tons[i] = TonsOfLength(line.bars[i], group_.UnitWeight(OnSecondLine(line.barKind), static_cast<int>(i)), run_.args.minus);
    RunningTons(line.barKind)[i] += tons[i];
  }
  return tons;
}

void CombinedTally::PrintCombinedBodyValues(Page& page, const GroupGrandTallyRow& line, int gridRow) {
  PrintMaterials(page, line, gridRow, Font::Cell);
  const bool tons = ShowsTons(line);
  PrintBars(page, gridRow, line.barKind, tons ? CarryCombinedRowTons(line) : line.bars, tons, Font::Cell);
}

void CombinedTally::PrintCombinedTotalValues(Page& page, const GroupGrandTallyRow& line, int gridRow) {
  const Font font = line.Code() == kGrandTotal ? Font::Heading : Font::Cell;
  const bool tons = ShowsTons(line);
  PrintMaterials(page, line, gridRow, font);
  PrintBars(page, gridRow, line.barKind, tons ? RunningTons(line.barKind) : line.bars, tons, font);
  if (line.Code() == kGrandTotal) summary_.Add(line, tons ? &RunningTons(line.barKind) : nullptr);
}

void CombinedTally::PrintMaterials(Page& page, const GroupGrandTallyRow& line, int gridRow, Font font) const {
  const auto print = [&](int column, int right, const auto& quantities, int width, int gap, bool secondHalf) {
    std::string text;
    int end = -gap;
    for (const double quantity : quantities) PutCell(text, end += width, Written(quantity, {}, run_.args.minus));
    if (secondHalf) page.Band({column, gridRow}, {right, gridRow + 1, 0, 1, -1});
    if (!text.empty()) page.Text({column, gridRow}, font, std::move(text), secondHalf);
  };
  print(kConcrete, 55, line.concrete, kConcreteWidth, 1, line.concreteHalf != 0);
  print(kFormwork, 117, line.formwork, kFormworkWidth, 0, line.formworkHalf != 0);
}

void CombinedTally::PrintBars(Page& page, int gridRow, int barKind, const Columns& quantities, bool tons, Font font) const {
  if (KindOf(barKind) == kNoBars) return;
  Figure figure = FigureOf(KindOf(barKind));
  if (tons) figure.decimals = 3;
  std::string text;
  int end = 0;
  for (const double quantity : quantities) PutCell(text, end += kBarWidth, Written(quantity, figure, run_.args.minus));
  if (OnSecondLine(barKind)) page.Band({kBars, gridRow}, {198, gridRow + 1});
  page.Text({kBars, gridRow}, font, std::move(text), OnSecondLine(barKind));
}

void CombinedTally::DrawCombinedFrame(Page& page, bool longVertical, bool hasSummary) const {
  for (const auto& [from, to] : {std::pair{kConcrete, 54}, {kFormwork, 116}, {kBars, 198}}) page.Line({from, 6}, {to, 6}, Rule::Medium);
  for (const int row : {4, 8, 47, 57}) page.Line({2, row, 1, 2}, {kRight, row, 1, 2}, Rule::Medium);
  for (const auto& [column, row] : {std::pair{2, 57}, {18, longVertical ? 57 : 47}, {55, hasSummary ? 44 : 47}, {117, 47}, {kRight, 57}})
    page.Line({column, 4, 1, 2}, {column, row, 1, 2}, Rule::Medium);

  page.Text({4, 58}, Font::Cell, "* = 圧接か所(同径)　　/ = 圧接か所(異径)　　$ = スパイラル　　# = 溶接か所");
  group_.PrintGradeRanges(page, 58, kBars, kRight, 2);
  if (std::string note = group_.StockLengthNote(group_.mark); !note.empty()) page.Text({kBars, 59}, Font::Cell, std::move(note));
}

}  // namespace

Outcome PrintCombinedTally(const ReportRun& run) {
  const TallyWording& wording = WordingOf(kWordings, run.report);
  const std::string folder = run.session.Folder();
  const auto table = wording.buildouts ? LoadBuildoutGroupGrandTally(run.owner, folder, wording.by)
                                       : LoadGroupGrandTally(run.owner, folder, wording.by, run.args.group);
  if (!table) return Outcome::Empty;
  CombinedTally tally(run, wording, *table);
  return run.Print([&](Page& page) { tally.LayOut(page); });
}
