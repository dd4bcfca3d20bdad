// Every report as PDF, to be looked at: they lie in "pages" where this program was started
#include "platform/qt/printer.h"
#include "report/output.h"
#include "tallyprint/reports/catalogue.h"
#include "tests/tallyprint/random_slits.h"
#include "tests/tallyprint/reference_building.h"
#include "tests/tallyrun/random_buildouts.h"

namespace {

const std::string kHere = std::unique_ptr<char, void (*)(void*)>(getcwd(nullptr, 0), free).get();  // before a test changes it

class Pages : public testing::TestWithParam<int> {  // tally options
 protected:
  void Print(const char* building, const Session& session, int most = 99) const {
    platform::ChoosePdf();
    const auto printer = platform::MakePrinter(kHere + Format("/pages/%s-%d", building, GetParam()));
    ASSERT_TRUE(printer->SetUp());
    for (int report = 0; report < kReports; ++report) {
      const ReportPages pages = PagesOf(session, report);
      if (pages.count == 0) continue;
      report::PrintOutput output(*printer, report::TallyGrids({printer->HorzRes(), printer->VertRes()}),
                                 {pages.first, pages.first + most - 1});
      EXPECT_EQ(RunReport({}, session, report, {.eraYear = 8, .month = 4, .day = 1}, output), report::Outcome::Done) << report;
    }
  }
};

}  // namespace

TEST_P(Pages, OfTheSmallBuilding) {
  ReferenceBuilding building;
  building.BuildOut();
  building.TakeOff(true);
  building.Tally(GetParam());
  EXPECT_EQ(building.bench.Boxes(), "");
  Print("small", building.Opened());
  EXPECT_EQ(building.bench.Boxes(), "");
}

TEST_P(Pages, OfALargeBuilding) {
  TalliedProject project(50);
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) {
    plan.buildingName.set("高層棟　新築工事");
    for (int i = 0; i < 30; ++i) plan.tallyName[i].set(Format("部材区分%d", i + 1));
  });
  AddRandomSubtotals(project, 51);
  RandomBuildouts(project, 51);
  AddRandomSlits(project, 51, 12);
  project.Tally(GetParam());
  EXPECT_EQ(project.bench.Boxes(), "");
  Print("large", project.Opened(), 4);
}

INSTANTIATE_TEST_SUITE_P(TallyOptions, Pages, testing::Values(0, 2, 3));
