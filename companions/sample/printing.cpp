#include "companions/sample/printing.h"

#include <unistd.h>

#include <cstdio>
#include <memory>

#include "common/core/number.h"
#include "common/records/programs.h"
#include "plan/storey/print_request.h"
#include "planedit/controller/view.h"
#include "planprint/jobs.h"
#include "platform/charset.h"
#include "report/output.h"
#include "specprint/pages.h"
#include "takeoffcalc/steps.h"
#include "tallyprint/reports/catalogue.h"
#include "ui/dialog.h"
#include "ui/messages.h"

namespace {

constexpr int kPatience = 60000, kGlance = 50;  // ms

class Menu : public ui::Dialog {  // the launcher, as far as takeoffcalc asks for it
 public:
  Menu() : Dialog(nullptr, kLayout, {}) {}

 protected:
  int EvMessage(ui::Message) override { return 1; }

 private:
  static constexpr ui::Layout kLayout = {"", 10, 10, {}, {}, {}};
};

platform::Window MainDialog() {  // of takeoffcalc; 0: it has not opened
  DriveSettings drive{};
  return ReadDrvFile({}, drive) ? static_cast<platform::Window>(drive.takeoffcalc) : 0;
}

bool Fail(const char* why) {
  std::fprintf(stderr, "%s\n", why);
  return false;
}

const struct {
  int report;
  const char *jobTitle, *contents;
} kReportsToLookAt[] = {
    // clang-format off
    {kDetailVolume1,       "MEISAI1_LST",      "Detail list: every member with its sizes, formwork and bars"},
    {kBuildoutDetail,      "F_MEISAI_LST",     "Detail list of the build-outs"},
    {kMemberIntermediate,  "SYUKEI_BUZ1_LST",  "Intermediate tally by kind of member"},
    {kStoreyIntermediate,  "SYUKEI_KAI1_LST",  "Intermediate tally by storey"},
    {kMemberGrand,         "SYUKEI_DBUZ1_LST", "Grand tally by kind of member, with the weight of the bars"},
    {kStoreyGrand,         "SYUKEI_DKAI1_LST", "Grand tally by storey"},
    {kBuildoutMemberGrand, "SYUKEI_FDBUZ_LST", "Grand tally of the build-outs"},
    // clang-format on
};

bool PrintPlan(platform::Printer& printer, const Session& session) {  // of the first floor, as a plan window shows the whole of it
  const auto window = std::make_unique<plan::PlanState>();
  window->keyPlan = session.plan;
  window->currentStorey = 1;
  window->scope.client = {0, 0, 1200, 850};
  plan::ShowWholePlan(*window);
  if (!plan::WritePlanPrintRequest({}, plan::FillPlanPrintRequest(*window, {}))) return false;
  const auto order = planprint::ReadOrder({}, session.Folder());
  return order && planprint::PrintJobs(printer, *order);
}

bool PrintSpecification(platform::Printer& printer, const Session& session) {  // all its pages in one job
  report::PrintOutput output(printer, {report::SpecificationGrid({printer.HorzRes(), printer.VertRes()})});
  output.Begin("SIYOU_LIST");
  for (int number = 1; number <= specprint::kPages; ++number) output.Add(specprint::PageOf(number, 0, session.spec, session.plan));
  return output.End() == report::Outcome::Done;
}

void Name(const std::string& jobTitle, const char* contents) { std::printf("  %-21s %s\n", (jobTitle + ".pdf").c_str(), contents); }

}  // namespace

bool TakeOff(std::string_view folder) {
  Menu menu;
  const auto chooseAll = [](TakeoffOptions& options) {
    for (const TakeoffStep& step : TakeoffSteps()) options.word[step.choiceWord] = 1;
  };
  if (!UpdateRecord<TakeoffOptions>({}, PathOf(folder, "d-hir.dat"), chooseAll)) return false;
  const auto setMenu = [&](DriveSettings& drive) { drive.launcher = menu.Handle(), drive.takeoffcalc = 0; };
  if (!UpdateRecord<DriveSettings>({}, "drv.dat", setMenu)) return false;

  const auto [error, process] = platform::Start(kTakeoffcalc.file);
  if (error) return Fail("takeoffcalc cannot be started.");
  bool asked = false;
  for (int waited = 0; platform::Runs(process); waited += kGlance) {
    if (waited > kPatience) {
      platform::Close(platform::FindTopLevel(kTakeoffcalc.title));
      return Fail("The take-off does not come to an end.");
    }
    platform::HandleMessages(kGlance);
    if (!asked)
      if (const platform::Window dialog = MainDialog()) asked = platform::Send(dialog, {UM_TAKEOFF_AUTORUN}) == 1;
  }
  return asked || Fail("takeoffcalc has ended without a take-off.");
}

bool PrintReports() {
  Session session;
  if (!OpenSession({}, session)) return false;
  const std::string folder = PathOf(session.Folder(), "print");
  const auto printer = platform::MakePrinter(folder);
  printer->SetUp();
  const std::unique_ptr<char, void (*)(void*)> here(getcwd(nullptr, 0), free);
  std::printf("Please open these files in %s/%s:\n", here.get(), platform::SystemPath(folder).c_str());
  if (!PrintPlan(*printer, session)) return Fail("The plan could not be printed.");
  Name("FUSEZU_LIST", "Plan of the first floor");
  if (!PrintSpecification(*printer, session)) return Fail("The estimation specification could not be printed.");
  Name("SIYOU_LIST", "Estimation specification: the rules of the take-off");
  const platform::Time now = platform::Now();
  const ReportRunArgs args = {.eraYear = now.year - session.project.eraBase, .month = now.month, .day = now.day};
  for (const auto& [report, jobTitle, contents] : kReportsToLookAt) {
    report::PrintOutput output(*printer, report::TallyGrids({printer->HorzRes(), printer->VertRes()}));
    if (RunReport({}, session, report, args, output) != report::Outcome::Done) return Fail("A report could not be printed.");
    Name(jobTitle, contents);
  }
  return true;
}
