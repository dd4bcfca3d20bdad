#include "planedit/dialogs/buildout_editor/choice_panels.h"

#include "common/core/number.h"
#include "planedit/dialogs/buildout_editor/buildout_dialog.h"

using namespace ui;
using platform::Corner;

namespace {

constexpr Colour kPaleYellow = {255, 255, 223};
constexpr int kFirstKind = 101, kKinds = 7, kHeader = 100, kNames = 200, kGap = 56;

const Control kKindControls[] = {{Frame, 99, {0, 0, 72, 69}}, {Label, {kFirstKind, kFirstKind + kKinds - 1}, {4, 3, 66, 8}, "", {0, 9}}};
const Layout IDD_DIALOG_F1 = {"", 72, 69, kKindControls, {}, kPaleYellow, 12};
constexpr const char* kLineKinds[kKinds] = {"空白", "******", "明細行", "******", "ｺﾒﾝﾄ行", "明細行(手拾)", "ｺﾒﾝﾄ行(手拾)"};

const Control kNameControls[] = {{Label, kHeader, {1, 1, 70, 9}}, {List, kNames, {1, 11, 70, 102}}};
const Tint kNameTints[] = {{kHeader, kWhite, kBlue}};
const Layout IDD_DIALOG_F2 = {"", 72, 114, kNameControls, kNameTints, kPaleYellow, 12};

}  // namespace

ChoicePanel::ChoicePanel(Dialog& host, const Layout& layout) : Dialog(&host, layout, IDA_ACCEL_8, platform::Shape::Popup) {}

void ChoicePanel::PutAt(Point corner, Corner which) {
  const Rect host = Owner().Place(), own = Place();
  const int width = own.right - own.left, height = own.bottom - own.top;
  const int left = host.left + corner.x - (which == Corner::TopRight ? width : 0);
  const int top = host.top + corner.y - (which == Corner::BottomLeft ? height : 0);
  SetPlace(0, {left, top, left + width, top + height});
}

bool ChoicePanel::EvKey(int) {
  Owner().Focus(Owner().Focused());
  return true;
}

void ChoicePanel::EvMouse(platform::Mouse act, Point) {
  if (act == platform::Mouse::LeftUp) Owner().Focus(Owner().Focused());
}

Cad_kb::Cad_kb(Dialog& host, plan::MemberKind member) : ChoicePanel(host, IDD_DIALOG_F1), member_(member) {}

void Cad_kb::ShowChoices(int cell, Rect row) {
  constexpr int kBeforeCell = 55, kAboveRow = 30;
  for (int i = 0; i < kKinds; ++i) {
    const char* const bars = plan::BarKindName(member_, i + 1);
    SetText(kFirstKind + i,
            cell == plan::cell::kKind ? Format("%d : %s", i, kLineKinds[i]) : Format("%d : %s", i + 1, bars ? bars : "------"));
  }
  PutAt({row.left - kBeforeCell, row.top - kAboveRow}, Corner::TopRight);
}

Cad_nm::Cad_nm(Cad_Fks& host) : ChoicePanel(host, IDD_DIALOG_F2), host_(host) {}

std::string_view Cad_nm::NameOf(int kind) const {
  const KeyPlan& building = host_.Plan().State().keyPlan;
  return cell_ == plan::cell::kConcrete ? ConcreteName(building, kind) : FormworkName(building, kind);
}

void Cad_nm::ShowChoices(plan::cell::Id cell, int kind, Rect edit) {
  cell_ = cell;
  const bool concrete = cell == plan::cell::kConcrete;
  const int count = static_cast<int>(plan::FindCell(cell)->most);
  std::vector<std::string> lines;
  for (int number = 1; number <= count; ++number) lines.push_back(Format("%2d: ", number) + std::string(NameOf(number)));
  SetText(kHeader, concrete ? "No. ｺﾝｸﾘｰﾄ" : "No. 型枠種類");
  Fill(kNames, std::move(lines));
  Select(kNames, kind >= 1 && kind <= count ? kind - 1 : -1);
  const Rect own = Place();  // it leaves the line itself free
  const bool fitsBelow = host_.Place().top + edit.bottom + own.bottom - own.top <= platform::Screen().bottom;
  PutAt({edit.left - (concrete ? 0 : kGap), fitsBelow ? edit.bottom : edit.top}, fitsBelow ? Corner::TopLeft : Corner::BottomLeft);
}

bool Cad_nm::EvKey(int key) {  // after a click into it
  if (key == platform::Up || key == platform::Down) return false;
  if (key != platform::Enter) return ChoicePanel::EvKey(key);
  EvSelChange(kNames);
  return true;
}

void Cad_nm::EvSelChange(int) {
  const int kind = Selected(kNames) + 1;
  if (kind == 0) return platform::Beep();
  if (NameOf(kind).empty()) {
    platform::Beep();
    platform::Box(Handle(),
                  cell_ == plan::cell::kConcrete ? "先にコンクリート強度の名称を登録して下さい。" : "先に型枠の名称を登録して下さい。",
                  "注　意 !", platform::Icon::Information);
  }
  host_.PickName(cell_, kind);
}
