// How long a plan takes on the screen, and a full page of a list on the screen and on paper
#include <benchmark/benchmark.h>

#include "platform/qt/printer.h"
#include "report/output.h"

namespace {

using platform::Pen;

void PlanOfTwoThousandLines(benchmark::State& state) {  // 500 members, each with its outline
  const auto picture = platform::MakePicture(1610, 868);
  platform::Canvas& canvas = picture->Surface();
  for (auto _ : state) {
    for (int i = 0; i < 500; ++i) {
      canvas.SetPen({i % 5 ? Pen::Solid : Pen::Dot, 1, {0, 0, static_cast<unsigned char>(i)}});
      const int x = i % 25 * 62, y = i / 25 * 42, width = i % 2 ? 60 : 8, height = i % 2 ? 6 : 40;
      canvas.Line({x, y}, {x + width, y});
      canvas.Line({x + width, y}, {x + width, y + height});
      canvas.Line({x + width, y + height}, {x, y + height});
      canvas.Line({x, y + height}, {x, y});
    }
  }
}

report::Page FullPage() {  // of the detail list: 45 lines, most cells one text each
  report::Page page;
  for (int i = 0; i < 3000; ++i) page.Text({i % 60 * 3, 9 + i / 60}, report::Font::Cell, i % 10 ? i % 3 ? "12.5" : "0.012" : "柱主筋");
  return page;
}

void PageOfThreeThousandTextsOnTheScreen(benchmark::State& state) {
  const auto picture = platform::MakePicture(1610, 868);
  const report::CharGrid grid = report::ScreenGrid(2);
  const report::Page page = FullPage();
  for (auto _ : state) {
    picture->Surface().SetFont(grid.fonts[0]);
    for (const report::Item& item : page.items) picture->Surface().Text(grid.At(item.from), item.text);
  }
}

void PageOfThreeThousandTextsOnPaper(benchmark::State& state) {
  platform::ChoosePdf();
  const auto printer = platform::MakePrinter("bench");
  printer->SetUp();
  report::PrintOutput output(*printer, report::TallyGrids({printer->HorzRes(), printer->VertRes()}));
  report::Page page = FullPage();
  output.Begin("BENCH");
  for (auto _ : state) {
    output.Add(page);
    ++page.number;
  }
}

}  // namespace

BENCHMARK(PlanOfTwoThousandLines)->Unit(benchmark::kMillisecond);
BENCHMARK(PageOfThreeThousandTextsOnTheScreen)->Unit(benchmark::kMillisecond);
BENCHMARK(PageOfThreeThousandTextsOnPaper)->Unit(benchmark::kMillisecond);
