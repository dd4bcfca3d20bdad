// The estimator sets for each group of bars its grades, where welding begins, its hooks, and its tables of anchorages and laps
#include <algorithm>
#include <utility>

#include "common/core/number.h"
#include "common/rules/lengths.h"
#include "specedit/bar_general_layout.h"
#include "specedit/dialogs.h"
#include "specedit/group_dialog.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using namespace bar_general;
using Spec = EstimationSpec;

constexpr struct {
  Spec::Welded of;
  const char* title;
} kWeldRows[] = {{Spec::kWeldedColumns, "　柱　"},
                 {Spec::kWeldedBeams, "　梁　"},
                 {Spec::kWeldedSlabs, " 床板 "},
                 {Spec::kWeldedWalls, "　壁　"},
                 {Spec::kWeldedOthers, "その他"}};
constexpr struct {
  Spec::Bend ofRange;
  Spec::GradeBend ofGrade;
} kHookRows[] = {{Spec::kBend180, Spec::kGrade180}, {Spec::kBend135, Spec::kGrade135}, {Spec::kBend90, Spec::kGrade90}};
constexpr int kBends = std::size(kHookRows);
constexpr Spec::Table Spec::*kTableOf[kTableColumns] = {&Spec::anchorage, &Spec::beamBottomAnchorage, &Spec::slabBottomAnchorage,
                                                        &Spec::slabBottomLeast, &Spec::lap};

int RangeWith(int RangeControls::*control, int id) {  // -1: none
  const auto found = std::ranges::find(kRanges, id, control);
  return found == std::end(kRanges) ? -1 : static_cast<int>(found - kRanges);
}

bool IsLeastLength(int id) { return kTables.Has(id) && (id - kTables.first) % kTableColumns == kSlabLeast; }

class Ksn_20 : public GroupDialog {
 public:
  Ksn_20(ui::Dialog& menu, Session& session);

 private:
  void ShowGroupTab() override;
  bool TakeEntry(int id, std::string& text) override;
  bool StoreSpec() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  int EvMessage(ui::Message message) override;

  I32& WordOf(int id);  // of any field but a grade's
  std::string_view GradeName(int group, int range) const;
  void ShowRange(int range);
  bool Allows(int id, double value) const;
  void TakeGrade(int range, int grade);
  void ShowGradeList(bool on);
  void WaitForChild(bool waits);

  // A range follows the number of its grade, so that a grade can be renamed meanwhile. 0: its name is none of the table's.
  int grade_[Spec::kGroups][Spec::kRanges] = {};
  ui::Dialog* gradeList_ = nullptr;
  bool childOpen_ = false;
};

Ksn_20::Ksn_20(ui::Dialog& menu, Session& session) : GroupDialog(menu, session, BarGeneralLayout(), BarGeneralRules()) {
  for (int group = 0; group < Spec::kGroups; ++group) {
    for (int range = 0; range < Spec::kRanges; ++range) {
      const auto found = std::ranges::find(work_.gradeName, work_.gradeOfRange[range][group].view(), &Sjis<8>::view);
      if (found != std::end(work_.gradeName)) grade_[group][range] = static_cast<int>(found - work_.gradeName) + 1;
    }
  }
}

// ---- the record and the fields

I32& Ksn_20::WordOf(int id) {
  if (kWelds.Has(id)) return work_.weldFrom[group_][kWeldRows[id - kWelds.first].of];
  if (kHooks.Has(id)) return work_.hookFactor[group_][kHookRows[(id - kHooks.first) % kBends].ofRange][(id - kHooks.first) / kBends];
  for (int range = 0; range < Spec::kRanges; ++range) {
    const RangeControls& at = kRanges[range];
    if (at.thresholds.Has(id)) return work_.concreteRows[group_][range].threshold[id - at.thresholds.first];
    if (!at.tables.Has(id)) continue;
    const int line = (id - at.tables.first) / kTableColumns, row = line / 2 + (at.firstStrength == 0);
    return (work_.*kTableOf[(id - at.tables.first) % kTableColumns])[group_][row][line % 2][range];
  }
  return work_.diameterBound[group_][RangeWith(&RangeControls::bound, id)];
}

std::string_view Ksn_20::GradeName(int group, int range) const {
  const int grade = grade_[group][range];
  return grade != 0 ? session_.spec.gradeName[grade - 1].view() : work_.gradeOfRange[range][group].view();
}

void Ksn_20::ShowRange(int range) {
  const RangeControls& at = kRanges[range];
  const int grade = grade_[group_][range];
  SetEntry(at.grade, Focused() == at.grade && grade != 0 ? Format("%2d", grade) : "");
  for (const int label : {at.gradeName, at.aboveHooks, at.aboveTables}) SetText(label, GradeName(group_, range));
  for (int id = kHooks.first + kBends * range, bend = 0; bend < kBends; ++id, ++bend) SetEntry(id, Format("%5.2f", WordOf(id) * 0.01));
  for (int id = at.thresholds.first; id <= at.thresholds.last; ++id) SetEntry(id, Format("%3d", int{WordOf(id)}));
  for (int id = at.tables.first; id <= at.tables.last; ++id) SetEntry(id, Format(IsLeastLength(id) ? "%4d" : "%2d", int{WordOf(id)}));
  if (at.bound == 0) return;
  SetText(at.firstStrength, Format("%3d", int{work_.concreteRows[group_][range].label}));
  SetEntry(at.bound, Format("%2d", int{WordOf(at.bound)}));
  const int size = DiameterToSizeIndex(WordOf(at.bound)), next = size == 0 ? 0 : NominalDiameterOfIndex(size + 1);
  SetText(at.nextSize, next == 0 ? "??" : Format("%2d", next));
}

void Ksn_20::ShowGroupTab() {
  const std::string symbol = Format("%2s", MainSymbol().c_str());
  for (int id = kSymbols.first; id <= kSymbols.last; ++id) SetText(id, symbol);
  for (int row = 0; row < std::ssize(kWeldRows); ++row) {
    SetText(kWeldTitles.first + row, Format("%s圧接 %s　　以上", kWeldRows[row].title, symbol.c_str()));
    SetEntry(kWelds.first + row, Format("%2d", int{WordOf(kWelds.first + row)}));
  }
  for (int i = 0; i < std::ssize(work_.anchorageSymbol); ++i) {
    const std::string name(work_.anchorageSymbol[i].view());
    SetText(kAnchorageSymbols.first + i, name);
    SetText(kSymbolsAboveTables.first + i, Format("(%s)", name.c_str()));
  }
  for (int range = 0; range < Spec::kRanges; ++range) ShowRange(range);
}

bool Ksn_20::Allows(int id, double value) const {
  constexpr int kMostDiameters = 99;
  if (RangeWith(&RangeControls::grade, id) >= 0) return value >= 1 && value <= Spec::kGrades;
  const bool bound = RangeWith(&RangeControls::bound, id) >= 0;
  if (!bound && !kWelds.Has(id)) return value >= 0 && (value <= kMostDiameters || !kTables.Has(id) || IsLeastLength(id));
  const auto isIt = [&](const Sjis<4>& size) { return Number(size.view()) == value; };
  return value > 0 && std::any_of(work_.diameter[group_], work_.diameter[group_] + Spec::kDiameters, isIt) &&
         !(bound && value == NominalDiameterOfIndex(Spec::kDiameters));
}

bool Ksn_20::TakeEntry(int id, std::string& text) {
  if (kHooks.Has(id)) {
    const double factor = TypedNumber(text);
    if (!(factor >= 0 && factor <= 99.99)) return Refuse(id, "入力エラー！\n\n0 ～ 99.99 の範囲で入力して下さい。", "ERROR !", Loud);
    WordOf(id) = ParseDigitsWithoutPoint(Format("%5.2f", factor));
    return true;
  }
  const int value = Number(text), range = RangeWith(&RangeControls::grade, id);
  if (range >= 0 && value == grade_[group_][range]) return true;  // hooks that were entered since it was chosen stay
  if (!Allows(id, TypedNumber(text))) return Refuse(id, kInputError, "ERROR !", Loud);
  if (range >= 0) {
    TakeGrade(range, value);
  } else if (kWelds.Has(id)) {
    for (auto& limits : work_.weldFrom) limits[kWeldRows[id - kWelds.first].of] = value;
  } else {
    WordOf(id) = value;
    if (const int bounded = RangeWith(&RangeControls::bound, id); bounded >= 0) ShowRange(bounded);
  }
  return true;
}

void Ksn_20::TakeGrade(int range, int grade) {
  grade_[group_][range] = grade;
  for (const auto& bend : kHookRows) {
    const int factor = session_.spec.gradeHookFactor[bend.ofGrade][grade - 1];
    if (factor != 0) work_.hookFactor[group_][bend.ofRange][range] = factor;
  }
  ShowRange(range);
}

// Only its own words: its dialogs have changed others in the session meanwhile
bool Ksn_20::StoreSpec() {
  Spec& spec = session_.spec;
  const auto take = [&](auto field) { std::memcpy(&(spec.*field), &(work_.*field), sizeof(spec.*field)); };
  take(&Spec::diameterBound);
  take(&Spec::weldFrom);
  take(&Spec::hookFactor);
  take(&Spec::concreteRows);
  for (const auto table : kTableOf) take(table);
  for (int group = 0; group < Spec::kGroups; ++group) {
    for (int range = 0; range < Spec::kRanges; ++range) spec.gradeOfRange[range][group].set(GradeName(group, range));
  }
  return true;
}

// ---- the list of grades, and the dialogs of F1 to F4

void Ksn_20::EvSetFocus(int id) {
  GroupDialog::EvSetFocus(id);
  const int range = RangeWith(&RangeControls::grade, id);
  if (range >= 0) ShowRange(range);
  ShowGradeList(range >= 0 && !childOpen_);
}

void Ksn_20::EvKillFocus(int id) {
  GroupDialog::EvKillFocus(id);
  if (RangeWith(&RangeControls::grade, id) >= 0) SetEntry(id, "");
}

void Ksn_20::ShowGradeList(bool on) {
  if (on == (gradeList_ != nullptr)) return;
  if (!on) return std::exchange(gradeList_, nullptr)->Close();
  auto list = GradeList(*this, session_);
  const ui::Rect own = Place(), name = Place(kRanges[0].gradeName), size = list->Place();
  list->CentreAt({own.left + name.right + (size.right - size.left) / 2, own.top + name.top + (size.bottom - size.top) / 2});
  gradeList_ = &Open(std::move(list));
}

void Ksn_20::EvCommand(int key) {
  if (childOpen_) return;
  if (key < kF1 || key > kF4) return GroupDialog::EvCommand(key);
  PressButton(key);
}

void Ksn_20::Command(int id) {
  if (childOpen_) return;
  if (id < kF1 || id > kF4) return GroupDialog::Command(id);
  WaitForChild(true);
  ShowGradeList(false);
  switch (id) {
    case kF1: Open(GradeDialog(*this, session_)); break;
    case kF2: Open(DiameterDialog(*this, session_, group_)); break;
    case kF3: Open(SpliceDialog(*this, session_)); break;
    default: Open(PlatesDialog(*this, session_));
  }
  SetText(kHintLine, "");
}

void Ksn_20::WaitForChild(bool waits) {
  childOpen_ = waits;
  Enable({kF1, kEscape}, !waits);
  Enable(kGroupTabs, !waits);
}

int Ksn_20::EvMessage(ui::Message message) {
  if (message.number != UM_BAR_GENERAL_CHILD_DONE) return 0;
  WaitForChild(false);
  Focus(kRanges[0].bound);
  ShowGroupTab();  // a grade may have another name
  return 1;
}

}  // namespace

std::unique_ptr<ui::Dialog> BarGeneralDialog(ui::Dialog& menu, Session& session) { return std::make_unique<Ksn_20>(menu, session); }

}  // namespace specedit
