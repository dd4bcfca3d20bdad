#include "gridprint/form.h"

#include "common/files/record_files.h"
#include "gridprint/proof_list.h"
#include "report/output.h"
#include "ui/messages.h"

namespace {

constexpr int kWidth = 301, kHeight = 103;  // pixels
constexpr int kMinchoProof = 1;             // bit of KeyPlan::printFonts
const ui::Control kControls[] = {{ui::Label, 1, {14, 18, 130, 12}, "キープランプルーフリスト印刷"}};
const ui::Layout kLayout = {"キープラン印刷", 150, 52, kControls, {}, {240, 240, 240}, 12, platform::Face::Proportional};

}  // namespace

TForm1::TForm1() : Dialog(nullptr, kLayout, {}, platform::Shape::Program) {}

void TForm1::EvInitDialog() {
  const platform::Rect screen = platform::Screen();
  SetPlace(0, {0, 0, kWidth, kHeight});
  CentreAt({(screen.left + screen.right) / 2, (screen.top + screen.bottom) / 2});

  const ::Owner owner(Handle(), true);
  StoreyBlockLimits limits;
  hasPlan_ = ReadDrvFile(owner, drive_) && ReadKeyPlan(owner, drive_.projectFolder.view(), plan_, limits);
  if (hasPlan_) ReadKojFile(owner, drive_.projectFolder.view(), project_);  // without it only the era's name is missing
  StartTimer(1, 200);
}

void TForm1::EvTimer(int) {
  if (hasPlan_) PrintProofList();
  Close();
  TellMenu();  // gridedit expects it twice
}

void TForm1::PrintProofList() {
  const auto printer = platform::MakePrinter(PathOf(drive_.projectFolder.view(), "print"));
  if (!printer->SetUp()) return;
  const auto face = plan_.printFonts & kMinchoProof ? platform::Face::Mincho : platform::Face::Gothic;
  report::PrintOutput output(*printer, {report::KeyPlanGrid({printer->HorzRes(), printer->VertRes(), face})});
  output.Begin("KEYPLAN_LIST");
  output.Add(ProofList(plan_, project_.eraName.view()));
  if (output.End() == report::Outcome::Failed) platform::Box(Handle(), "印刷できませんでした。", "Error !");
}

void TForm1::TellMenu() { platform::Post(drive_.gridedit, {UM_KEYPLAN_CHILD_DONE, 6, 0}); }

void TForm1::Report() {
  TellMenu();
  platform::Quit();
}
