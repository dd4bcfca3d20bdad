#include "gridprint/proof_list.h"

#include "common/core/number.h"
#include "common/core/text.h"
#include "report/texts.h"

namespace {

using namespace report;

constexpr int kBelowRow = 15;  // dots from a row's top to its rule
constexpr int kFrameTop = 18, kHeading = 19, kFirstRow = 21, kFrameBottom = 53;
constexpr int kLeftHalf = 32;  // storeys in the left half of their frame
constexpr int kMillimetres = 5;

std::string LengthText(int units) { return NumberOrBlanks(units * kMillimetres, 5); }

struct ProofPage : Page {
  void Body(int column, int row, std::string text, bool halfDown = false) {
    Text({column, row, halfDown ? 1 : 0, 2}, Font::Cell, std::move(text));
  }
  void Rule(int column1, int row1, int column2, int row2, report::Rule rule = report::Rule::Medium) {
    Line({column1, row1, 0, 1, kBelowRow}, {column2, row2, 0, 1, kBelowRow}, rule);
  }
  void Frame(int left, int right, std::initializer_list<int> columns) {
    Box({left, kFrameTop, 0, 1, kBelowRow}, {right, kFrameBottom, 0, 1, kBelowRow}, report::Rule::Medium);
    Rule(left, kHeading + 1, right, kHeading + 1);
    for (const int column : columns) Rule(column, kFrameTop, column, kFrameBottom);
  }
};

void ListNames(ProofPage& page, int column, int perColumn, int count, const char* format, auto nameOf) {  // 1 1/2 rows each
  for (int i = 0; i < count; ++i) {
    const int halves = 15 + 3 * (i % perColumn);
    page.Body(column + i / perColumn * 24, halves / 2, Format(i < perColumn ? "%d. " : format, i + 1) + std::string(nameOf(i + 1)),
              halves % 2 != 0);
  }
}

void ListSettings(ProofPage& page, const KeyPlan& plan) {
  page.Body(0, 6, "《 階数・スパン数 》");
  page.Body(64, 6, "《 コンクリート名称 》");
  page.Body(128, 6, "《 型枠名称 》");
  page.Body(0, 8, "　　地　下　" + NumberOrBlanks(plan.basements, 2) + " 階　　　Ｘスパン数 ＝ " + NumberOrBlanks(plan.x.spans, 2));
  page.Body(0, 10, "　　地　上　" + NumberOrBlanks(plan.aboveGround, 2) + " 階　　　Ｙスパン数 ＝ " + NumberOrBlanks(plan.y.spans, 2));
  page.Body(0, 12,
            "　　塔　屋　" + NumberOrBlanks(plan.penthouses, 2) + " 階　　　基礎　層数 ＝ " + NumberOrBlanks(plan.foundationLayers, 2));
  ListNames(page, 66, 4, 8, "%d. ", [&](int kind) { return ConcreteName(plan, kind); });
  ListNames(page, 130, 6, 12, "%2d. ", [&](int kind) { return FormworkName(plan, kind); });
  page.Body(0, 15, std::string("基礎の種類 ＝ ") + (plan.foundationKind == 0 ? "直接基礎" : "杭基礎"));
  page.Body(44, 15, "基礎柱ふかし ＝ " + NumberOrBlanks(plan.columnThickening, 5) + " mm");
}

void ListStoreys(ProofPage& page, const KeyPlan& plan) {
  page.Body(0, kHeading, " No. 階名称　　　階高さ　基礎深さ　ｺﾝｸﾘｰﾄ　No. 階名称　　　階高さ　基礎深さ　ｺﾝｸﾘｰﾄ");
  for (int storey = 1; storey <= Storeys(plan); ++storey) {
    const bool hasHeight = storey <= plan.basements + plan.aboveGround;  // penthouses show none
    std::string line = Format("%3d  ", storey) + Padded(plan.storeyName[storey].view(), 10) + "  " +
                       LengthText(hasHeight ? plan.height[storey - 1] : 0) + " mm " + LengthText(plan.foundationDepth[storey]) + " mm  " +
                       std::string(ConcreteName(plan, plan.concrete[storey]));
    const bool left = storey <= kLeftHalf;
    page.Body(left ? 0 : 42, kFirstRow + (storey - 1) % kLeftHalf, std::move(line));
  }
  page.Body(60, kFrameBottom - 1, "基礎コンクリート  " + std::string(ConcreteName(plan, plan.concrete[0])));
  page.Frame(0, 84, {4, 42, 46});
}

void ListGridLines(ProofPage& page, int column, const char* heading, const GridAxis& axis) {
  constexpr int kLines = kMostSpans + 1;
  page.Body(column, kHeading, heading);
  int span = 1;  // from the grid line before: none ends the list
  for (int i = 0; i < kLines; ++i) {
    const bool last = i + 1 == kLines;
    const int next = last ? 0 : std::max(0, axis.line[i + 1] - axis.line[i]);
    const std::string name = last ? std::string(axis.name[i].view()) : Padded(axis.name[i].view(), 4);
    if (span > 0) page.Body(column, kFirstRow + i, Format("%3d   ", i + 1) + name + "       " + LengthText(next) + " mm");
    span = next;
  }
  page.Frame(column, column + 27, {column + 4});
}

}  // namespace

Page ProofList(const KeyPlan& plan, std::string_view eraName) {
  ProofPage page;
  const int date = plan.proofDate;
  page.Text({50, 1}, Font::Double, "※　キープラン　プルーフ　リスト　※");
  page.Body(2, 3, std::string(plan.buildingName.view()));
  page.Body(82, 3, std::string(plan.proofText.view()));
  page.Body(158, 3, DateText(eraName, date / 10000, date % 10000 / 100, date % 100));
  page.Rule(0, 4, 176, 4, Rule::Thick);
  ListSettings(page, plan);
  ListStoreys(page, plan);
  ListGridLines(page, 94, " No. Ｘ通り名称　スパン長", plan.x);
  ListGridLines(page, 129, " No. Ｙ通り名称　スパン長", plan.y);
  return page;
}
