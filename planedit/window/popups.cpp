// What the plan window shows over the plan without making it anew: the mark move box, the value popups, the popup menu
#include "planedit/controller/popup_menu.h"
#include "planedit/dialogs/value_popups.h"
#include "planedit/dialogs/walls/move_box.h"
#include "planedit/window/plan_editor.h"

void Cad_1::ShowMoveBox() {  // beside the line, on the side away from the middle
  constexpr int kGap = 20;
  platform::Send(moveBox_->Handle(), {UM_MOVE_REFRESH});
  const ui::Rect area = PlanArea(), box = moveBox_->Place();
  const int width = box.right - box.left, height = box.bottom - box.top;
  const auto& [a, b] = project_.state.picked.FirstTwo();
  const ui::Point from = project_.state.scope.ToScreen(a), to = project_.state.scope.ToScreen(b);
  const bool right = (from.x + to.x) / 2 > (area.right - area.left) / 2;
  const int left = area.left + (right ? std::max(from.x, to.x) + kGap : std::min(from.x, to.x) - kGap - width);
  const int x = std::clamp(left, area.left, std::max(area.right - width, area.left));
  const int y = std::clamp(area.top + to.y - height / 2, area.top, std::max(area.bottom - height, area.top));
  moveBox_->SetPlace(0, {x, y, x + width, y + height});
  moveBox_->Show(0);
}

void Cad_1::ShowPopup(const plan::Effect& effect) {
  ValuePopup& popup = effect.what == plan::Waiting::ValuePopup ? static_cast<ValuePopup&>(*valuePopup_) : *levelPopup_;
  constexpr int kLeft = 750, kGap = 5;
  const ui::Rect area = PlanArea(), place = popup.Place();
  const ui::Point at{area.left + kLeft, area.bottom + kGap};
  popup.SetPlace(0, {at.x, at.y, at.x + place.right - place.left, at.y + place.bottom - place.top});
  popup.Show(0);
  platform::Send(popup.Handle(), {UM_SET_POPUP_MODE, effect.value});
}

void Cad_1::HidePopups() {
  const auto hide = [&](ui::Dialog& popup, plan::Waiting answer) {
    if (popup.Shown() && controller_.WaitsFor() != answer) popup.Show(0, false);
  };
  hide(*valuePopup_, plan::Waiting::ValuePopup);
  hide(*levelPopup_, plan::Waiting::LevelPopup);
}

void Cad_1::ShowPopupMenu(const plan::Effect& effect) {  // called by a key, it stands at the marker
  const ui::Point marker = project_.state.scope.ToScreen(project_.state.marker), at{PlanArea().left + marker.x, PlanArea().top + marker.y};
  const int chosen = Choose(PopupLines(project_.state), effect.value == plan::kMenuKey ? std::optional(at) : std::nullopt);
  Run([&] { ChoosePopupLine(controller_, chosen); });
}
