// Slits and sealing: every storey in every section, and totals that are the sums of the lines
#include "tallyprint/reports/catalogue.h"
#include "tests/tallyprint/random_slits.h"
#include "tests/tallyprint/reports/printed.h"

using namespace report;

TEST(SlitSealingTally, AddsUpInEverySection) {
  constexpr int kStoreys = 51, kTotalLine = 26;
  TalliedProject project(kStoreys - 1);
  AddRandomSlits(project, kStoreys, 25);
  KeptPages kept;
  ASSERT_EQ(RunReport({}, project.Opened(), kSlitSealing, {}, kept), Outcome::Done);
  ASSERT_EQ(kept.pages.size(), 6u);

  std::map<int, double> sums;  // by the column where they end
  int storeys = 0;
  for (const Page& page : kept.pages) {
    EXPECT_EQ(Collisions(page), "");
    const bool first = page.number % 2 == 1;
    if (first) sums.clear();
    const std::map<int, double> before = sums;
    for (int line = 0; line <= kTotalLine; ++line) {
      const int row = (3 * (line + 6) + 1) / 2;
      const bool carried = !first && line == 0, total = line == kTotalLine;
      storeys += !carried && !total && page.Cells(row, 4, 8) != "        ";
      for (int end = 25; end <= 196; end += 9) {
        const double value = Real(page.Cells(row, end - 9, 9));
        if (carried || total)
          EXPECT_NEAR(value, (carried ? before : sums).at(end), 1e-6) << page.number << " " << line << " " << end;
        else
          sums[end] += value;
      }
    }
  }
  EXPECT_EQ(storeys, 3 * kStoreys);
  EXPECT_EQ(kept.pages[0].Cells(6, 54, 16), " 幅 120 - 15 mm ");
  EXPECT_EQ(kept.pages[2].Cells(6, 18, 16), " 幅 200 - 15 mm ");
  EXPECT_EQ(kept.pages[0].Cells(11, 16, 7), "      2");
}
