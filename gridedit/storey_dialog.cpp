#include "gridedit/storey_dialog.h"

#include <algorithm>
#include <utility>

#include "common/core/number.h"
#include "common/files/new_project.h"
#include "gridedit/storey_count.h"
#include "ui/messages.h"
#include "ui/pick_list.h"

using namespace ui;

namespace {

constexpr int kRows = 20, kUpButton = 601, kDownButton = 602, kCountButton = 603, kRowNumber = 500, kDepthNotesLabel = 152;
constexpr int kBase[] = {200, 300, 350, 400, 1400};  // a field is the base of its column + its row
constexpr Ids kNames = {201, 220}, kHeights = {301, 320}, kDepths = {350, 370}, kConcretes = {400, 420}, kColumnConcretes = {1400, 1420};

constexpr const char* kHeightNotes =
    "≪ 各階高さ ≫\n\n◎ラーメン構造の場合\n  スラブ上端から上階スラブ上端\n  までの距離で設定する。\n\n"
    "◎壁式構造の場合\n  壁下端から上階スラブ上端\n  までの距離で設定する。";
constexpr const char* kDepthNotes =
    "≪ 基礎深さ ≫\n\n◎ラーメン構造の場合\n  最下階スラブ上端から基礎下端\n　までの距離で設定する。\n\n"
    "◎壁式構造の場合\n  最下階壁下端から基礎下端\n　までの距離で設定する。";

// The storeys stand as in the building: the foundation at the bottom.
const Control kControls[] = {
    // clang-format off
    {Frame,  700,              {82, 4, 184, 255}},
    {Label,  600,              {84, 6, 184, 10}, "No. 各階名称　 各階高 基礎深 ｺﾝｸﾘｰﾄ 柱ｺﾝｸﾘｰﾄ"},
    {Label,  600,              {112, 15, 20, 10}, "漢 5"},
    {Label,  600,              {154, 15, 10, 10}, "mm\tmm", {28, 0}},
    {Label,  kRowNumber,       {86, 246, 9, 10}, "0"},
    {Label,  {501, 520},       {86, 235, 9, 10}, "", {0, -11}},
    {Label,  200,              {98, 246, 44, 10}, "基礎階"},
    {Edit,   kNames,           {98, 234, 45, 11}, "", {0, -11}},
    {Edit,   kHeights,         {144, 234, 27, 11}, "", {0, -11}},
    {Edit,   kDepths,          {172, 245, 27, 11}, "", {0, -11}},
    {Edit,   kConcretes,       {201, 245, 30, 11}, "", {0, -11}},
    {Edit,   kColumnConcretes, {233, 245, 30, 11}, "", {0, -11}},
    {Label,  100,              {12, 30, 18, 10}, "塔屋\t地上\t地下\t基礎", {0, 13}},
    {Label,  103,              {32, 30, 10, 10}},
    {Label,  102,              {32, 43, 10, 10}},
    {Label,  101,              {32, 56, 10, 10}},
    {Label,  104,              {32, 69, 10, 10}},
    {Label,  100,              {44, 30, 10, 10}, "階\t階\t階\t層", {0, 13}},
    {Button, kUpButton,        {8, 100, 66, 14}, "[F1] 上階へ"},
    {Button, kDownButton,      {8, 116, 66, 14}, "[F2] 下階へ"},
    {Button, kCountButton,     {8, 136, 66, 14}, "[F3] 階数変更"},
    {Label,  150,              {14, 246, 66, 10}, "ＳＬ又は壁下端⇒"},
    {Label,  151,              {272, 6, 122, 74}, kHeightNotes},
    {Label,  kDepthNotesLabel, {272, 86, 122, 74}, kDepthNotes},
    {Label,  105,              {272, 166, 122, 10}, "［F9］入力切り替え\t［＝］コピー", {0, 10}},
    {Label,  106,              {272, 186, 126, 10}, "[SHIFT]＋\uE3B6\uE3B7\uE3B8\uE3B9カーソル移動"},
    {Button, kF10,             {300, 204, 66, 14}, "[F10] 終 了 "},
    {Button, kCancelButton,    {300, 221, 66, 14}, "[ESC]取り消し"},
    {Button, kHelpButton,      {300, 238, 66, 14}, "ﾍﾙﾌﾟ"},
    {Centred, kHintLine,       {4, 264, 392, 10}},
    // clang-format on
};
const Tint kTints[] = {
    // clang-format off
    {100, kNavy}, {{101, 106}, kBlue}, {150, kBlue}, {kRowNumber, kBlue}, {{501, 520}, kBlue}, {600, kNavy}, {700, kBlack, kLightGrey}, {kHintLine, kRed},
    // clang-format on
};
const Layout IDD_DIALOG_2 = {"キープラン入力（垂直データ・階方向）", 400, 278, kControls, kTints, kYellow};

constexpr const char* kConcreteHint = "※　各階のコンクリート強度を入力して下さい。（\uE3B6\uE3B7キーで選択し\uE3BA）";
const Rules kRules = {
    .fields = {{kNames, 10, "%s", "※　各階名称を入力して下さい。\uE3BA"},
               {kHeights, 5, "%5d", "※　各階の高さを入力して下さい。(単位 mm)\uE3BA"},
               {kDepths, 5, "%5d", "※　上部ＳＬから基礎下端までの深さを入力して下さい。(単位 mm)\uE3BA"},
               {kConcretes, 0, "%s", kConcreteHint},
               {kColumnConcretes, 0, "%s", kConcreteHint}},
    .moves =
        {
            // clang-format off
            {kF9,         kHeights,                 kDepths.first},
            {kF9,         kDepths,                  kConcretes.first},
            {kF9,         kConcretes,               kColumnConcretes.first},
            {kF9,         kColumnConcretes,         kNames.first},
            {kF9,         {kUpButton, kCountButton}, kNames.first},
            {kF9,         kAnything,                kHeights.first},
            {kUp,         kCancelButton,            kF10},
            {kUp,         kDownButton,              kUpButton},
            {kDown,       kF10,                     kCancelButton},
            {kDown,       kUpButton,                kDownButton},
            {kShiftUp,    kCancelButton,            kF10},
            {kShiftUp,    kDownButton,              kUpButton},
            {kShiftDown,  kF10,                     kCancelButton},
            {kShiftDown,  kUpButton,                kDownButton},
            {kShiftRight, kNames,                   By(300 - 200)},
            {kShiftRight, kHeights,                 By(350 - 300),    By(400 - 300)},
            {kShiftRight, kDepths,                  By(400 - 350)},
            {kShiftRight, kConcretes,               By(1400 - 400)},
            {kShiftLeft,  kHeights,                 By(200 - 300)},
            {kShiftLeft,  kDepths,                  By(300 - 350)},
            {kShiftLeft,  kConcretes,               By(350 - 400),    By(300 - 400)},
            {kShiftLeft,  kColumnConcretes,         By(400 - 1400)},
            // clang-format on
        },
    .hints = {{kUpButton, "※　上階のデータに変更します。"},
              {kDownButton, "※　下階のデータに変更します。"},
              {kCountButton, "※　階数を変更します。"},
              {kF10, "※　入力データを確定します。"},
              {kCancelButton, "※　入力データを取り消します。"}},
    .report = {UM_KEYPLAN_CHILD_DONE, 1},
    .sent = true,
    .takesTyped = true,
};

// The names of the concrete kinds beside the field that takes one
const Control kPickerControls[] = {{Label, 101, {0, 1, 60, 10}, "<ｺﾝｸﾘｰﾄ名称>"}, {List, 200, {0, 11, 60, 70}}};
const Tint kPickerTints[] = {{101, kWhite, kBlue}, {200, kBlack, kLightGrey}};
const Layout IDD_DIALOG_21 = {"", 60, 81, kPickerControls, kPickerTints, kLightGrey};

class Kpl_11 : public PickList {
 public:
  Kpl_11(Dialog& storeys, const KeyPlan& plan) : PickList(storeys, IDD_DIALOG_21, IDA_ACCEL_2), plan_(plan) {}

 protected:
  void EvInitDialog() override {
    std::vector<std::string> lines;
    for (int k = 1; k <= 8; ++k) lines.push_back(Format("%2d: %s", k, std::string(ConcreteName(plan_, k)).c_str()));
    Fill(200, lines);
  }
  void EvSelChange(int) override { Pick(ConcreteName(plan_, Selected(200) + 1)); }
  void EvCommand(int) override { Owner().Focus(Owner().Focused()); }

 private:
  const KeyPlan& plan_;
};

}  // namespace

Kpl_1::Kpl_1(Dialog& menu, Session& session)
    : KeyPlanDialog(menu, session, IDD_DIALOG_2, kRules, {{202, 220}, {302, 320}, {351, 370}, {401, 420}, {1401, 1420}}) {}

std::optional<Kpl_1::Cell> Kpl_1::CellOf(int id) {
  for (const Column column : {Name, Height, Depth, Concrete, ColumnConcrete}) {
    const int row = id - kBase[column];
    if (row >= (column < Depth ? 1 : 0) && row <= kRows) return Cell{column, row};
  }
  return std::nullopt;
}

int Kpl_1::IdOf(Column column, int row) { return kBase[column] + row; }

bool Kpl_1::Takes(Column column, int storey) const {
  const KeyPlan& plan = session_.plan;
  return storey >= (column < Depth ? 1 : 0) && storey <= (column == Depth ? std::max(plan.foundationLayers - 1, 0) : Storeys(plan));
}

int Kpl_1::ConcreteKind(std::string_view name) const {
  for (int k = 1; k <= 8; ++k)
    if (!name.empty() && ConcreteName(session_.plan, k) == name) return k;
  return 0;
}

void Kpl_1::ShowSpec() {
  KeyPlan& plan = session_.plan;
  if (plan.storeyName[1].view().empty())
    for (int s = 1; s <= Storeys(plan); ++s) plan.storeyName[s].set(DefaultStoreyName(s, plan.basements));
  plan.storeyName[0].set(DefaultStoreyName(0, plan.basements));
  LoadTexts();
  const int counts[] = {plan.basements, plan.aboveGround, plan.penthouses, plan.foundationLayers};
  for (int i = 0; i < 4; ++i) SetText(101 + i, Format("%2d", counts[i]));
  ShowPage(1);
}

bool Kpl_1::IsMissing(Column column, const std::string& text) {
  return column == Height || column == Depth ? Number(text) / 5 == 0 : text.empty();  // lengths are stored in units of 5 mm
}

std::string Kpl_1::Confirmed(Column column, int s) const {
  const KeyPlan& plan = session_.plan;
  const int depth = plan.foundationDepth[s] * 5;
  switch (column) {
    case Name: return std::string(plan.storeyName[s].view());
    case Height: return s ? Format("%5d", plan.height[s - 1] * 5) : "";
    case Depth: return s && !depth ? "" : Format("%5d", depth);
    case Concrete: return std::string(ConcreteName(plan, s || plan.concrete[0] ? int(plan.concrete[s]) : 1));
    default: return std::string(ConcreteName(plan, plan.columnConcrete[s]));
  }
}

void Kpl_1::LoadTexts() {
  for (const Column column : {Name, Height, Depth, Concrete, ColumnConcrete})
    for (int s = 0; s <= kMostStoreys; ++s)
      if (!Takes(column, s) || IsMissing(column, texts_[column][s])) texts_[column][s] = Confirmed(column, s);
}

std::string Kpl_1::Entered() {  // on all pages
  std::string texts;
  ReadPage();
  for (const Column column : {Name, Height, Depth, Concrete, ColumnConcrete})
    for (int s = 0; s <= kMostStoreys; ++s)
      if (Takes(column, s) && texts_[column][s] != Confirmed(column, s)) texts += texts_[column][s] + '\t';
  return texts;
}

void Kpl_1::ShowPage(int first) {
  first_ = first;
  for (int row = 1; row <= kRows; ++row) SetText(kRowNumber + row, Format("%2d", StoreyOf(row)));
  for (const Column column : {Name, Height, Depth, Concrete, ColumnConcrete}) {
    for (int row = column < Depth ? 1 : 0; row <= kRows; ++row) {
      const int storey = StoreyOf(row);
      SetEntry(IdOf(column, row), storey <= Storeys(session_.plan) ? texts_[column][storey] : "");
      Enable(IdOf(column, row), Takes(column, storey));
    }
  }
  Enable(kUpButton, first_ + kRows <= Storeys(session_.plan));
  Enable(kDownButton, first_ > 1);
}

void Kpl_1::ReadPage() {
  for (const Column column : {Name, Height, Depth, Concrete, ColumnConcrete}) {
    for (int row = column < Depth ? 1 : 0; row <= kRows; ++row) {
      const int id = IdOf(column, row);
      if (!Takes(column, StoreyOf(row))) continue;
      texts_[column][StoreyOf(row)] = Text(id);
      SetEntry(id, Text(id));
    }
  }
}

void Kpl_1::TurnTo(int first) {
  if (first == first_) return;
  ReadPage();
  ShowPage(first);
}

void Kpl_1::TurnPage(int to) {
  if (to < 1 || to > Storeys(session_.plan)) return platform::Beep();
  TurnTo(to);
  Focus(kNames.first);
}

bool Kpl_1::GoTo(Column column, int storey) {
  if (!Takes(column, storey)) return false;
  const int page = storey ? (storey - 1) / kRows * kRows + 1 : first_;
  TurnTo(page);
  return Focus(IdOf(column, storey ? storey - page + 1 : 0));
}

void Kpl_1::Step(Cell from, int by) {
  if (from.row + by < 0) return;
  const int storey = from.row + by == 0 && first_ > 1 ? first_ - 1 : StoreyOf(from.row + by);  // row 0 stands on every page
  GoTo(from.column, storey);
}

void Kpl_1::StepConcrete(int id, int by) {
  const int kind = ConcreteKind(Text(id)), next = kind ? kind + by : 1;
  const std::string_view name = ConcreteName(session_.plan, next);
  if (name.empty()) return platform::Beep();
  SetConcrete(id, std::string(name));
}

void Kpl_1::SetConcrete(int id, const std::string& name) {
  const auto [column, row] = *CellOf(id);
  const std::string former = std::exchange(texts_[column][StoreyOf(row)], name);
  SetEntry(id, name);
  const std::string& columns = texts_[ColumnConcrete][StoreyOf(row)];
  if (column == Concrete && (columns.empty() || columns == former)) SetConcrete(IdOf(ColumnConcrete, row), name);
}

void Kpl_1::EvCommand(int key) {
  const int id = Focused();
  const auto cell = CellOf(id);
  const bool concrete = cell && cell->column >= Concrete;
  for (const auto& [command, button] : {std::pair{kPageUp, kUpButton}, {kPageDown, kDownButton}, {kF3, kCountButton}}) {
    if (key != command) continue;
    ReadPage();  // before the field is left
    Focus(button);
    FlashButton(button);
    return Command(button);
  }
  if (concrete && (key == kUp || key == kDown)) return StepConcrete(id, key == kUp ? -1 : 1);
  if (cell && (key == kShiftUp || key == kShiftDown)) return Step(*cell, key == kShiftUp ? 1 : -1);
  if (key == kEquals && cell && cell->row == 1 && first_ > 1)  // the storey below stands on the page before
    return SetText(id, texts_[cell->column][first_ - 1]);
  KeyPlanDialog::EvCommand(key);
}

void Kpl_1::Command(int id) {
  if (id == kUpButton) return TurnPage(first_ + kRows);
  if (id == kDownButton) return TurnPage(first_ - kRows);
  if (id != kCountButton) return KeyPlanDialog::Command(id);
  TogglePicker(false);
  auto dialog = std::make_unique<Kpl_12>(*this, session_);
  storeyCount_ = dialog.get();
  Open(std::move(dialog));
}

int Kpl_1::EvMessage(Message message) {
  if (message.number != UM_KEYPLAN_CHILD_DONE) return 0;
  storeyCount_ = nullptr;
  if (message.value) {  // the building has other storeys now
    DeriveLimits(Storeys(session_.plan) + 1, session_.plan.foundationLayers, session_.limits);
    ShowSpec();
  }
  Focus(message.word);
  return 0;
}

bool Kpl_1::TakeEntry(int id, std::string& text) {
  const auto [column, row] = *CellOf(id);
  if (column == Height && Number(text) < 0) return Refuse(id, "※　各階高さは、1～32,767 の範囲内で入力して下さい。");
  if (column == Depth && Number(text) < 0) return Refuse(id, "基礎の深さは、1～32,767 の範囲内で入力して下さい。");
  if (column >= Concrete && !ConcreteKind(text)) { return Refuse(id, "コンクリート種類を選択して下さい。", "ERROR !", Loud); }
  if (column >= Concrete) SetConcrete(id, text);
  return true;
}

void Kpl_1::EvEntered(int id) {
  const auto [column, row] = *CellOf(id);
  const std::string entry = Entry(id);
  texts_[column][StoreyOf(row)] = entry;
  const int next = row ? StoreyOf(row) + 1 : first_;
  if (!GoTo(column, next)) {  // the column is complete
    if (column >= Concrete) {
      Focus(kF10);
      return;
    }
    TurnTo(1);
    Focus(column == Name ? kHeights.first : column == Height ? kDepths.first : kConcretes.first);
    return;
  }
  const std::string& there = texts_[column][next];
  if (IsMissing(column, there)) SetText(Focused(), entry);  // proposed
}

void Kpl_1::EvSetFocus(int id) {
  if (storeyCount_) {
    storeyCount_->Focus(storeyCount_->Focused());
    return;
  }
  const auto cell = CellOf(id);
  TogglePicker(cell && cell->column >= Concrete);
  KeyPlanDialog::EvSetFocus(id);
}

void Kpl_1::EvKillFocus(int id) {
  const auto cell = CellOf(id);
  if (!cell || cell->column < Concrete) KeyPlanDialog::EvKillFocus(id);  // a chosen concrete stays
}

void Kpl_1::TogglePicker(bool open) {
  if (open == (picker_ != nullptr)) return;
  if (!open) return std::exchange(picker_, nullptr)->Close();
  auto picker = std::make_unique<Kpl_11>(*this, session_.plan);
  picker_ = picker.get();
  const Rect dialog = Place(), field = Place(Focused()), last = Place(kColumnConcretes.first), own = picker->Place();
  const int height = own.bottom - own.top, lowest = Place(kDepthNotesLabel).bottom - height;  // the keys below stay in sight
  const int x = dialog.left + last.right + 8, y = dialog.top + std::min(field.top, lowest);
  picker->SetPlace(0, {x, y, x + own.right - own.left, y + height});
  Open(std::move(picker));
}

const char* Kpl_1::FaultOf(Column column, int storey) const {
  const std::string& text = texts_[column][storey];
  switch (column) {
    case Name: return IsMissing(column, text) ? "各階名称は、全ての階層分入力して下さい。" : nullptr;
    case Height:
      return Number(text) < 0          ? "各階高さは、1～32,767 の範囲内で入力して下さい。"
             : IsMissing(column, text) ? "各階高さは、全ての階層分入力して下さい。"
                                       : nullptr;
    case Depth:
      return Number(text) < 0          ? "基礎深さは、1～32,767 の範囲内で入力して下さい。"
             : IsMissing(column, text) ? "基礎深さは入力必須項目です。\n\n全ての階層分入力して下さい。"
                                       : nullptr;
    case Concrete: return ConcreteKind(text) ? nullptr : "コンクリート種類は、全ての階層分入力して下さい。";
    default: return ConcreteKind(text) ? nullptr : "柱コンクリート種類は、全ての階層分入力して下さい。";
  }
}

bool Kpl_1::StoreSpec() {
  ReadPage();
  for (const Column column : {Name, Height, Depth, Concrete, ColumnConcrete}) {
    for (int storey = 0; storey <= kMostStoreys; ++storey) {
      const char* fault = Takes(column, storey) ? FaultOf(column, storey) : nullptr;
      if (!fault) continue;
      if (storey == 0) TurnTo(1);
      GoTo(column, storey);
      return Refuse(Focused(), fault, "ERROR");
    }
  }

  KeyPlan& plan = session_.plan;
  for (int s = 0; s <= kMostStoreys; ++s) {
    if (s) plan.storeyName[s].set(texts_[Name][s]);
    if (s) plan.height[s - 1] = Number(texts_[Height][s]) / 5;
    plan.foundationDepth[s] = Number(texts_[Depth][s]) / 5;
    if (!Takes(Concrete, s)) continue;
    plan.concrete[s] = ConcreteKind(texts_[Concrete][s]);
    plan.columnConcrete[s] = ConcreteKind(texts_[ColumnConcrete][s]);
  }
  plan.concreteCopy = plan.concrete[0];
  plan.columnConcreteCopy = plan.columnConcrete[0];
  return true;
}
