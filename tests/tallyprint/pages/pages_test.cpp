// Every report of the small building as PDF, to be looked at: they lie in "pages" where this program was started
#include "platform/qt/printer.h"
#include "report/output.h"
#include "tallyprint/reports/catalogue.h"
#include "tests/tallyprint/reference_building.h"

TEST(Pages, OfEveryReport) {
  const std::unique_ptr<char, void (*)(void*)> here(getcwd(nullptr, 0), free);
  const std::string folder = std::string(here.get()) + "/pages";
  ReferenceBuilding building;
  building.TakeOff(true);
  building.Tally();
  EXPECT_EQ(building.bench.Boxes(), "");
  platform::ChoosePdf();
  const auto printer = platform::MakePrinter(folder);
  ASSERT_TRUE(printer->SetUp());
  const Session session = building.Opened();
  const auto pages = CountReportPages(session.options, 0);
  for (const int report : {kDetailVolume1, kMemberIntermediate, kStoreyIntermediate, kMemberGrand, kStoreyGrand}) {
    report::PrintOutput output(*printer, report::TallyGrids({printer->HorzRes(), printer->VertRes()}));
    EXPECT_GT(pages[static_cast<std::size_t>(report)].count, 0) << report;
    EXPECT_EQ(RunReport({}, session, report, {.eraYear = 8, .month = 4, .day = 1}, output), report::Outcome::Done) << report;
  }
  EXPECT_EQ(building.bench.Boxes(), "");
}
