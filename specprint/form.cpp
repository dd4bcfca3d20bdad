#include "specprint/form.h"

#include "common/core/number.h"
#include "common/files/record_files.h"
#include "common/records/spec_printing.h"
#include "specprint/pages.h"
#include "ui/messages.h"

namespace specprint {

namespace {

constexpr int kWidth = 257, kHeight = 128;  // pixels
constexpr int kCancelButton = 101;
const ui::Control kControls[] = {{ui::Centred, 100, {4, 14, 120, 12}, "積算仕様印刷"},
                                 {ui::Button, kCancelButton, {39, 38, 50, 14}, "キャンセル"}};
const ui::Layout kLayout = {"積算仕様印刷", 128, 64, kControls, {}, {240, 240, 240}, 12, platform::Face::Proportional};

}  // namespace

TForm1::TForm1() : Dialog(nullptr, kLayout, {}, platform::Shape::Program) { StayOnTop(); }

void TForm1::EvInitDialog() {
  const platform::Rect screen = platform::Screen();
  SetPlace(0, {0, 0, kWidth, kHeight});
  CentreAt({(screen.left + screen.right) / 2, (screen.top + screen.bottom) / 2});
  Enable(kCancelButton, false);

  const ::Owner owner(Handle(), true);
  StoreyBlockLimits limits;
  ProjectRecord project{};
  read_ = ReadDrvFile(owner, drive_) && ReadKeyPlan(owner, drive_.projectFolder.view(), plan_, limits);
  if (read_) ReadKojFile(owner, drive_.projectFolder.view(), project);  // its loss is told, though no page shows anything of it
  read_ = read_ && ReadSpecFile(owner, drive_.projectFolder.view(), spec_);
  StartTimer(1, 1000);
}

void TForm1::EvTimer(int) {
  begun_ = true;
  End(read_ && PrintChosenPages());
}

bool TForm1::PrintChosenPages() {
  const auto printer = platform::MakePrinter(PathOf(drive_.projectFolder.view(), "print"));
  if (!printer->SetUp()) return false;
  Enable(kCancelButton);
  const auto face = plan_.printFonts & kPrintsInMincho ? platform::Face::Mincho : platform::Face::Gothic;
  report::PrintOutput output(*printer, {report::SpecificationGrid({printer->HorzRes(), printer->VertRes(), face})});
  for (int number = 1; number <= kPages && !stopped_; ++number) {
    if (!(plan_.specPages >> (number - 1) & 1)) continue;
    if (!PrintPage(output, number)) {
      platform::Box(Handle(), "印刷できませんでした。", "Error !");
      return false;
    }
    platform::Send(drive_.specPrinting, {UM_SPEC_PRINT_PROGRESS, number});
  }
  return true;
}

bool TForm1::PrintPage(report::Output& output, int number) {
  const auto print = [&](const std::string& title, int group) {
    output.Begin(title);
    output.Add(PageOf(number, group, spec_, plan_));
    return output.End() == report::Outcome::Done;
  };
  if (number != kBarPage) return print(Format("SIYOU%d_LIST", number), 0);
  for (int group = 0; group < EstimationSpec::kGroups; ++group)
    if (plan_.specPages >> (kFirstGroupBit + group) & 1 && !print(Format("SIYOU3-%d_LIST", group + 1), group)) return false;
  return true;
}

void TForm1::End(bool done) {
  if (done) platform::Send(drive_.specPrinting, {UM_SPEC_PRINT_PROGRESS, kRunIsOver});
  Close();
  if (!done) platform::Post(drive_.specPrinting, {UM_SPEC_PRINT_PROGRESS, kNotPrinted});
}

bool TForm1::EvKey(int) { return stopped_ = true; }
void TForm1::Command(int) { stopped_ = true; }

int TForm1::EvMessage(ui::Message message) {
  if (message.number == UM_SPEC_PRINT_STOP) stopped_ = true;
  return 0;
}

void TForm1::EvSysCommand() {
  stopped_ = true;
  if (!begun_) End(false);  // else the printing dialog would wait for ever
}

void TForm1::Report() {
  platform::Post(drive_.specPrinting, {UM_MENU_CHILD_DONE, kRunIsOver});
  platform::Quit();
}

}  // namespace specprint
