// The detail list of the build-outs: member by member the lines that were computed and entered, below them the subtotals
#include <cstdlib>

#include "common/core/number.h"
#include "common/tally/stock_lengths.h"
#include "tallyprint/data/results.h"
#include "tallyprint/reports/bar_names.h"
#include "tallyprint/reports/detail_page.h"

using namespace report;

namespace {

constexpr double kMetre = 0.001;
constexpr int kPlainName = 0x100;  // flag of a line

class BuildoutDetailList {
 public:
  BuildoutDetailList(const ReportRun& run, const BuildoutList& list) : run_(run), list_(list) {}
  void LayOut(Page& page) {
    PrintDetailHead(run_, page, 68, "ふかし鉄筋コンクリート計算書");
    const int first = (page.number - run_.pages.first) * BuildoutPageMap::kPageLines;
    for (int i = 0; i < BuildoutPageMap::kPageLines && first + i < BuildoutPageMap::kSlots; ++i)
      PrintLine(DetailLine(page, kFirstDetailRow + i), first + i);
    PrintFoot(page);
  }

 private:
  enum LineKind { kBlank, kHeading, kBuildout, kSubtotal, kComment, kMember, kSubtotalRule };
  LineKind KindAt(int slot) const { return static_cast<LineKind>(list_.map.lineCode[slot] / 100 % 10); }

  void PrintFoot(Page& page) const;
  void PrintLine(DetailLine line, int slot);
  void PrintMemberLine(DetailLine& line, const BuildoutMember& member);
  void PrintBuildoutLine(DetailLine& line, const BuildoutLineRecord& record) const;
  void PrintBars(DetailLine& line, const BuildoutLineRecord& record) const;
  void PrintSubtotalLine(DetailLine& line, const TakeoffSubtotalRecord& record, int slot) const;

  const ReportRun& run_;
  const BuildoutList& list_;
  const RebarGroup group_{run_.session, 0};
  const int longBarColumn_ = LongBarColumn(run_.session.options);
  int memberKind_ = 0;  // of the lines that follow
};

void BuildoutDetailList::PrintFoot(Page& page) const {
  PrintDetailFoot(run_, page, 60);
  if (std::string note = group_.StockLengthNote("鉄筋 D"); !note.empty())
    page.Text({124, 58}, Font::Cell, std::move(note));
  else
    page.Text({124, 58, 0, 1, 10}, Font::Cell, "※　ふかしスタラップの主長は上下左右の合計で出力しています。");
  page.Text(
      {14, 59, 0, 1, 10}, Font::Cell,
      "コンクリート寸法・・・[柱・梁]Ｗ：ふかし厚　Ｈ：辺長　Ｌ：部材長さ ／ [床板]Ｗ：ｘ辺長　Ｈ：ｙ辺長　Ｌ：スラブ厚（ボイド長） ／ "
      "[壁]Ｗ：壁横辺　Ｈ：壁縦辺　Ｌ：ふかし厚");
}

void BuildoutDetailList::PrintLine(DetailLine line, int slot) {
  const int code = list_.map.lineCode[slot], number = list_.map.record[slot];
  const auto print = [&](const auto* record, auto write) { record ? write(*record) : run_.TellBadRecord(); };
  switch (KindAt(slot)) {
    case kBlank: return;
    case kHeading: return line.Heading(run_.session.plan, code % 100, number / 100, number % 100);
    case kBuildout: return print(list_.lines.Find(number), [&](const auto& record) { PrintBuildoutLine(line, record); });
    case kSubtotal: return print(list_.subtotals.Find(number), [&](const auto& record) { PrintSubtotalLine(line, record, slot); });
    case kComment: return print(list_.lines.Find(number), [&](const auto& record) { line.Cell(20, "※ " + Comment(record)); });
    case kMember: {
      const auto member = list_.members.find(number);
      return print(member == list_.members.end() ? nullptr : &member->second, [&](const auto& found) { PrintMemberLine(line, found); });
    }
    case kSubtotalRule: return line.SubtotalRules();
  }
}

void BuildoutDetailList::PrintMemberLine(DetailLine& line, const BuildoutMember& member) {
  memberKind_ = member.kind;
  line.Title(member.name);
  std::string text = Filled(
                         "\xF5\x44"
                         "1",
                         9) +
                     Filled(MemberKindName(member.kindCode), 10);
  if (member.page != 0 && member.sequence != 0) text += Format("[ P%d-%d ]", member.page, member.sequence);
  line.Cell(13, std::move(text));
}

void BuildoutDetailList::PrintBuildoutLine(DetailLine& line, const BuildoutLineRecord& record) const {
  if ((record.flags & kPlainName) != 0)
    line.Cell(4, std::string(record.name.view()));
  else
    line.Title(record.name.view(), false);
  if (record.concretePlaces != 0 || record.concreteVolume != 0)  // a quantity may have been typed without its sizes
    line.Concrete({record.concreteKind,
                   record.concretePlaces,
                   {record.concreteWidth * kMetre, record.concreteHeight * kMetre, record.concreteLength * kMetre},
                   record.concreteVolume});
  if (record.formworkPlaces != 0 || record.formworkWidth != 0 || record.formworkArea != 0)
    line.Formwork(
        {record.formworkKind, record.formworkPlaces, {record.formworkWidth * kMetre, record.formworkLength * kMetre}, record.formworkArea});
  if (record.barSize != 0) PrintBars(line, record);
}

void BuildoutDetailList::PrintBars(DetailLine& line, const BuildoutLineRecord& record) const {
  std::string diameter = group_.DiameterOf(record.barSize);
  diameter.erase(0, diameter.find_first_not_of(' '));
  diameter.resize(4, ' ');
  const std::string welds = record.welds != 0 ? Format("(%6s)", Format("*%.1f", static_cast<double>(record.welds)).c_str()) : "";
  line.Bars(group_, {BuildoutBarName(memberKind_, record.barKind),
                     BuildoutBarShape(memberKind_, record.barKind, record.flags),
                     std::move(diameter),
                     record.barSize,
                     {record.barLength * kMetre, record.anchorage * kMetre, record.extraLength * kMetre, record.lap * kMetre},
                     record.lengthPerBar,
                     static_cast<std::int16_t>(record.bars),
                     record.places,
                     Written(BuildoutBarMetres(record, longBarColumn_), {}, MinusSign::Plain),
                     welds});
}

void BuildoutDetailList::PrintSubtotalLine(DetailLine& line, const TakeoffSubtotalRecord& record, int slot) const {
  const bool follows = slot > 0 && KindAt(slot - 1) == kSubtotal;
  if (!follows) {  // also of a material that the first record does not have
    if (record.concreteKind == 0) line.Cell(36, "小　計");
    if (record.formworkKind == 0) line.Cell(64, "小　計");
  }
  line.Subtotals(record, follows ? list_.subtotals.Find(list_.map.record[slot - 1]) : nullptr);
}

}  // namespace

Outcome PrintBuildoutDetailList(const ReportRun& run) {
  const auto list = LoadBuildoutList(run.owner, run.session.Folder());
  if (!list) return Outcome::Empty;
  BuildoutDetailList layout(run, *list);
  return run.Print([&](Page& page) { layout.LayOut(page); });
}
