#include "planedit/dialogs/buildout/buildout_panel.h"

#include "common/core/number.h"

namespace {

constexpr int kShiftF1 = 131;

std::string TextOf(int thickness) { return thickness ? Format("%4d", thickness) : ""; }

}  // namespace

const ui::Rules BuildoutPanel::kFaceRules = {.fields = {{{kFaces, kFaces + 3}, 4, "%s"}}, .moves = {}, .report = {}};

BuildoutPanel::BuildoutPanel(Dialog& host, PlanWindow& plan, const ui::Layout& layout, const ui::Rules& rules)
    : PlanDialog(host, plan, layout, IDA_ACCEL_18, rules, platform::Shape::Panel) {}

void BuildoutPanel::EvInitDialog() {
  Enable({kToFaces + 1, kToFaces + 2}, false);
  PlanDialog::EvInitDialog();
}

void BuildoutPanel::EvCommand(int key) {
  if (key == kEnter) EnterField();
  if (key == kEscape) Owner().PostKey(kEscape);
  if (key == kShiftF1) Owner().PostKey(kOtherSide);
}

void BuildoutPanel::Command(int id) {
  if (id == kToFaces) Focus(kFaces);
}

bool BuildoutPanel::TakeEntry(int id, std::string& text) {
  const int thickness = Number(text);
  if (thickness < 0) {
    platform::Beep();
    SetText(id, Entry(id));
    return false;
  }
  if (!IsMeantBuildout(*this, thickness)) return Focus(id), false;
  text = TextOf(thickness);
  return true;
}

void BuildoutPanel::ShowFace(int face, int thickness) { SetEntry(kFaces + face, TextOf(thickness)); }

void BuildoutPanel::ReturnToHost() { Owner().Focus(Owner().Focused()); }
