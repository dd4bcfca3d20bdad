#include "planprint/form.h"

#include "planprint/jobs.h"
#include "ui/messages.h"

namespace planprint {
namespace {

constexpr int kWidth = 273, kHeight = 112;  // pixels
const ui::Control kControls[] = {{ui::Centred, 1, {0, 0, 1, 1}, "伏図印刷"}};
const ui::Layout kLayout = {"伏図印刷ｐ", 100, 42, kControls, {}, {240, 240, 240}, 16, platform::Face::Proportional};

}  // namespace

TForm1::TForm1() : Dialog(nullptr, kLayout, {}, platform::Shape::Program) { StayOnTop(); }

void TForm1::EvInitDialog() {
  const platform::Rect screen = platform::Screen();
  SetPlace(0, {0, 0, kWidth, kHeight});
  SetPlace(1, {0, kHeight / 3, kWidth, 2 * kHeight / 3});
  CentreAt({(screen.left + screen.right) / 2, (screen.top + screen.bottom) / 2});

  const ::Owner owner(Handle(), true);
  if (ReadDrvFile(owner, drive_)) order_ = ReadOrder(owner, drive_.projectFolder.view());
  StartTimer(1, 200);
}

void TForm1::EvTimer(int) {
  if (order_) Print();
  Close();
}

void TForm1::Print() {
  const auto printer = platform::MakePrinter(PathOf(drive_.projectFolder.view(), "print"));
  if (printer->SetUp() && !PrintJobs(*printer, *order_)) platform::Box(Handle(), "印刷できませんでした。", "Error !");
}

// Without an order the listener tells who waits: the plan window, or else the wall dialog for its elevation
void TForm1::Report() {
  const bool elevation =
      order_ ? order_->choice.mode == plan::PrintChoice::Elevation : drive_.planListener != 0 && drive_.planListener != drive_.planWindow;
  if (elevation) {
    platform::Post(drive_.planListener, {UM_ELEVATION_PRINTED});
  } else {
    platform::Post(drive_.planWindow, {UM_CHILD_RESULT, static_cast<int>(plan::AnswerCode::Printed)});
  }
  platform::Quit();
}

}  // namespace planprint
