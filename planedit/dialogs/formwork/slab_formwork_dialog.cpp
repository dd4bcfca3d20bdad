#include "planedit/dialogs/formwork/slab_formwork_dialog.h"

#include "common/core/number.h"

using namespace ui;

namespace {

constexpr int kBottom = 201, kSide = 202, kTop = 203;
constexpr Ids kFaces = {kBottom, kTop};

const Control kControls[] = {
    {Edit, kFaces, {66, 30, 16, 11}, "", {0, 18}},     {Label, 100, {4, 6, 28, 8}, "断面 ："},
    {Label, FormworkDialog::kName, {34, 6, 40, 8}},    {Label, 100, {14, 32, 50, 8}, "底面型枠No.=\t側面　〃　 =\t上面　〃　 =", {0, 18}},
    {Label, 100, {96, 3, 60, 8}, "No. 型枠名称"},      {List, FormworkDialog::kKinds, {94, 12, 81, 113}},
    {Button, kF10, {59, 128, 36, 13}, "OK"},           {Button, kCancelButton, {99, 128, 36, 13}, "ｷｬﾝｾﾙ"},
    {Button, kHelpButton, {139, 128, 36, 13}, "ﾍﾙﾌﾟ"},
};
const Tint kTints[] = {{FormworkDialog::kName, kBlue}};
const Layout IDD_DIALOG_93 = {"スラブの型枠", 179, 144, kControls, kTints, kLightGrey, 12};
const Rules kRules = {
    .fields = {{kFaces, 2, "%2d"}}, .moves = {{kEnter, {kBottom, kSide}, By(1)}, {kEnter, kCancelButton, kStay}}, .report = {}};

}  // namespace

Cad_93::Cad_93(PlanWindow& plan, Dialog* panel) : FormworkDialog(plan, panel, IDD_DIALOG_93, kRules) {}

void Cad_93::ShowSpec() {
  const SlabSectionRecord* section = plan::Registered(state_.now.sections.slabs, placement_.section);
  if (section) SetText(kName, CutText(section->name.view(), 7));
  const int bottom = plan::UseOf(state_, placement_.section) != kSuspendedSlab ? 0 : kPlainFormwork;
  const std::array<int, 3> kinds = placement_.formwork.slab.value_or(std::array<int, 3>{bottom, kPlainFormwork, 0});
  for (std::size_t face = 0; face < kinds.size(); ++face) SetEntry(kBottom + static_cast<int>(face), KindText(kinds[face]));
  Select(kKinds, kinds[0]);
}

void Cad_93::EvCommand(int key) { key == kF4 ? ChangeSide() : FormworkDialog::EvCommand(key); }

bool Cad_93::TakeEntry(int id, std::string& text) {
  if (!IsKind(id, Number(text))) return false;
  IsNamed(Number(text), kUnnamedKind);  // only a warning here
  return true;
}

void Cad_93::PickKind(int field, int kind) {
  if (!kFaces.Has(field)) return platform::Beep();
  IsNamed(kind, kUnnamedKind);
  SetEntry(field, KindText(kind));
  FocusFirst({field + 1, kTop}, kF10);
}

void Cad_93::StoreFormwork() { placement_.formwork.slab = {Value(kBottom), Value(kSide), Value(kTop)}; }
