#include "planedit/dialogs/cut_list_dialog.h"

#include "planedit/cutlist/list_file.h"
#include "planedit/dialogs/plan_dialog.h"

namespace {

enum : int { kOkButton = 1, kHeading = 101, kList = 201 };

constexpr ui::Control kControls[] = {
    {ui::Label, kHeading, {1, 1, 325, 12}, "                       径   主長     定着    定/余     継手     実長"},
    {ui::Memo, kList, {0, 13, 326, 76}},
    {ui::Button, kOkButton, {276, 92, 50, 14}, "OK"},  // below the edge
};
constexpr ui::Tint kTints[] = {{kHeading, kWhite, ui::Colour{0, 0, 0xA0}}, {kList, kBlack, kWhite}};
constexpr ui::Layout kLayout{"", 328, 92, kControls, kTints, kLightGrey, 12, platform::Face::Gothic};

}  // namespace

Cad_TMeisai::Cad_TMeisai(PlanWindow& plan, std::string_view caption) : Dialog(&plan.Window(), kLayout, IDA_ACCEL_18), plan_(plan) {
  SetCaption(caption);
  PutBesideMarker();
}

void Cad_TMeisai::PutBesideMarker() {  // on the side of the screen that has more room
  constexpr int kAbove = 50;
  const ui::Rect screen = platform::Screen(), area = plan_.PlanArea(), place = Place();
  const ui::Point inPlan = plan_.State().scope.ToScreen(plan_.State().marker), marker{area.left + inPlan.x, area.top + inPlan.y};
  const int width = place.right - place.left, height = place.bottom - place.top;
  const int left = marker.x < (screen.left + screen.right) / 2 ? std::min(marker.x, screen.right - width) : marker.x - width;
  const int x = std::max(left, screen.left), y = marker.y < (screen.top + screen.bottom) / 2 ? marker.y : marker.y - kAbove - height;
  SetPlace(0, {x, y, x + width, y + height});
}

void Cad_TMeisai::EvInitDialog() { SetText(kList, plan::ReadCutList(plan_.Window().Handle(), plan_.State().folder)); }

void Cad_TMeisai::Command(int id) {
  if (id == kOkButton || id == kF10 || id == kEnter || id == kEscape) Close();
}

void Cad_TMeisai::Report() { platform::Post(Owner().Handle(), ChildResult(plan::AnswerCode::CutList, 0)); }
