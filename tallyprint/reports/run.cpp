#include "tallyprint/reports/run.h"

#include <utility>

#include "common/core/number.h"
#include "common/core/text.h"
#include "report/texts.h"

using namespace report;

Outcome ReportRun::Print(const std::function<void(Page&)>& layOut, Grid grid) const {
  output.Begin(jobTitle, grid);
  for (int number = pages.first; number <= pages.Last(); ++number) {
    Page page{number};
    layOut(page);
    if (!output.Add(page)) break;
  }
  return output.End();
}

void ReportRun::TellBadRecord() const {
  if (!std::exchange(toldBadRecord, true)) platform::Box(owner, "データが異常です。", "ERROR !");
}

void PrintHeadLine(const ReportRun& run, Page& page, const HeadLine& line) {
  const ReportRunArgs& args = run.args;
  page.Text({2, line.row, 1, 4}, Font::Cell, "工事名称：　" + std::string(run.session.plan.buildingName.view()));
  page.Text({line.column, line.row, 1, 4}, Font::Cell,
            DateText(run.session.project.eraName.view(), args.eraYear, args.month, args.day) + std::string(line.marker) +
                Format("No. %4d", page.number));
  page.Line({line.ruleColumn, line.row + 1, 1, 4}, {line.ruleColumn + line.ruleWidth, line.row + 1, 1, 4}, line.rule);
}

void PrintBeforeTitle(Page& page, int end, std::string_view text) {
  page.Text({end - 2 * static_cast<int>(text.size()), 1, 1, 2}, Font::Double, std::string(text));
}

std::string StoreyRange(const Session& session) {
  const I32(&options)[150] = session.options.word;
  return std::string(StoreyName(session.plan, options[TakeoffOptions::FirstStorey])) + "～" +
         std::string(StoreyName(session.plan, options[TakeoffOptions::LastStorey]));
}

void PrintKindLegend(const KeyPlan& plan, Page& page) {
  constexpr int kEnds[] = {11, 22, 33, 44, 61, 76, 91, 106};  // four concretes, four kinds of formwork
  for (int line = 0; line < 3; ++line) {
    std::string text;
    for (int i = 0; i < 8; ++i) {
      const bool concrete = i < 4;
      const int kind = line * 4 + i % 4 + 1;
      if (i == 4) text += "  ";
      if (!concrete || line < 2)
        text += KindLetter(concrete ? kConcreteLetters : kFormworkLetters, kind) + "= " +
                std::string(concrete ? ConcreteName(plan, kind) : FormworkName(plan, kind));
      PadRight(kEnds[i], text);
    }
    page.Text({14, 56 + line}, Font::Cell, std::move(text));
  }
  page.Text({2, 56}, Font::Cell, "[記号一覧]");
  page.Text({122, 56}, Font::Cell, "*= 圧接か所(同径)   #= 溶接か所");
  page.Text({122, 57}, Font::Cell, "/= 圧接か所(異径)   $= スパイラル");
  page.Text({157, 56}, Font::Cell, "\xF5\x41= ｺﾝｸﾘｰﾄ計算式    \xF5\x43= 鉄 筋 計算式");
  page.Text({157, 57}, Font::Cell, "\xF5\x42= 型 枠 計算式    ！= 補 助 計算式");
}

std::string StripFormworkWord(std::string_view formwork) {
  constexpr std::string_view kWord = "型枠";
  std::string name(formwork);
  if (const std::size_t at = name.find(kWord); at != std::string::npos) name.erase(at, kWord.size());
  return name;
}
