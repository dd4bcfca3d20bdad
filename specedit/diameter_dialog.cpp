// The estimator chooses the high-strength shear bars of a group, the diameters that are tallied, and the bars of build-outs
#include "common/core/number.h"
#include "common/files/record_files.h"
#include "common/rules/lengths.h"
#include "specedit/dialogs.h"
#include "specedit/tally_places.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using namespace ui;

constexpr int kReset = kF1, kDrop = kF3, kTitle = 150, kAreaTitle = 151, kArea = 199, kProducts = 200, kStandardSizes = 301;
constexpr Ids kPlaces = {201, 208}, kBuildouts = {401, 403};
constexpr Colour kCyan = {0, 255, 255};

// clang-format off
const Control kControls[] = {
    {Label,    kTitle,         {10, 9, 76, 8}, "高強度せん断補強筋"},
    {DropDown, kProducts,      {88, 7, 244, 12}},
    {Label,    kAreaTitle,     {10, 28, 322, 8}},
    {Frame,    kArea,          {8, 39, 324, 58}},
    {Label,    kStandardSizes, {44, 45, 280, 8}},
    {Radio,    kPlaces,        {34, 59, 32, 11}, "", {32, 0}},
    {Button,   kReset,         {50, 77, 118, 14}, "[F1] 径の並びを初期化する"},
    {Button,   kDrop,          {176, 77, 118, 14}, "[F3] 径を１つ削除する"},
    {Label,    kTitle,         {10, 104, 200, 8}, "ふかし補主筋の径（全グループ共通）"},
    {Frame,    kArea,          {8, 115, 324, 24}},
    {Label,    kTitle,         {30, 123, 10, 8}, "柱\t梁\t壁", {100, 0}},
    {DropDown, kBuildouts,     {42, 121, 66, 12}, "", {100, 0}},
    {Button,   kF10,           {90, 146, 74, 14}, "[F10] 確  定"},
    {Button,   kEscape,        {176, 146, 74, 14}, "[ESC] 取消し"},
    {Label,    kHintLine,      {6, 166, 332, 9}},
};
const Tint kTints[] = {{{kTitle, kAreaTitle}, kBlue}, {kArea, kBlack, kCyan}, {kHintLine, kRed}};
const Layout IDD_DIALOG_22 = {"", 340, 178, kControls, kTints, kLightYellow};

const Rules kRules = {
    .fields = {},
    .moves = {{kEnter, kPlaces, By(+1)}, {kEnter, kBuildouts, By(+1), kF10}},
    .hints = {
        {kEscape,   "※　設定しないで終了します。"},
        {kReset,    "※　初期の設定に戻します。"},
        {kDrop,     "※　今回の積算で、現在選択されている鉄筋径を削除します。"},
        {kF10,      "※　現在の鉄筋仕様で設定します。"},
        {kProducts, "※　高強度せん断補強筋の商品名を選択して下さい。"},
        {kPlaces,   "※　今回必要ない鉄筋径を削除することが出来ます。必要な場合はチェックして下さい。"},
    },
    .report = {UM_BAR_GENERAL_CHILD_DONE},
};
// clang-format on

std::vector<std::string> BuildoutSizes(int members) {                     // of an EstimationSpec::Buildout, in the order of BuildoutSize
  const int usual = members == EstimationSpec::kBuildoutWalls ? 10 : 16;  // D10, D16
  std::vector<std::string> sizes = {"１ランク下", "同じ径"};
  for (int index = 1; const int size = NominalDiameterOfIndex(index); ++index)
    sizes.push_back(Format(size == usual ? "D%d (基準)" : "D%d", size));
  return sizes;
}

class Ksn_22 : public SettingsDialog {
 public:
  Ksn_22(Dialog& owner, Session& session, int group)
      : SettingsDialog(owner, session, IDD_DIALOG_22, kRules, IDA_ACCEL_2), group_(group), places_(session.spec, group) {}

 private:
  void ShowSpec() override;
  bool StoreSpec() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSelChange(int id) override;
  void Report() override;

  bool ReadProducts();  // false: told
  void FillList(int id, std::vector<std::string> lines, int stored);
  void ShowProduct();
  void ShowPlaces();
  int MarkedPlace() const;  // -1: none
  void DropBar();

  const int group_;
  TallyPlaces places_;
  platform::File library_;                      // nobody changes it under the dialog
  std::vector<LibraryProductRecord> products_;  // by their choice: the first is none
};

bool Ksn_22::ReadProducts() {
  const std::string name = PathOf(session_.drive.libraryFolder.view(), "LIB-IDX.DAT");
  library_ = OpenDataFile(Handle(), name);
  if (!library_) return false;
  products_.resize(1 + static_cast<std::size_t>(library_.Size()) / sizeof(LibraryProductRecord));
  const auto bytes = std::as_writable_bytes(std::span(products_).subspan(1));
  if (bytes.empty() || library_.Read(0, bytes) == bytes.size()) return true;
  library_ = {};
  ShowFileError(Handle(), name, FileFault::Read);
  return false;
}

void Ksn_22::FillList(int id, std::vector<std::string> lines, int stored) {
  const bool listed = stored >= 0 && stored < std::ssize(lines);
  Fill(id, std::move(lines));
  Select(id, listed ? stored : -1);
}

void Ksn_22::ShowSpec() {
  const EstimationSpec& spec = session_.spec;
  const std::string symbol(spec.mainBarSymbol[group_].view());
  SetCaption(symbol + " グループ径の設定、及びリンクする高強度せん断補強筋の設定");
  if (!ReadProducts()) {
    for (const Ids ids : {Ids{kReset, kDrop}, Ids{kProducts, kPlaces.last}, kBuildouts}) Enable(ids, false);
    return;
  }
  std::vector<std::string> names = {"選択なし"};
  int stored = places_.Choice() == 0 ? 0 : -1;
  for (std::size_t i = 1; i < products_.size(); ++i) {
    names.emplace_back(products_[i].name.view());
    if (places_.Choice() != 0 && names.back() == places_.Product()) stored = static_cast<int>(i);
  }
  FillList(kProducts, names, stored);
  std::string sizes;
  for (int i = 0; i < EstimationSpec::kStandardDiameters; ++i)
    sizes += Format("%-8s", (symbol + std::string(spec.diameter[group_][i].view())).c_str());
  SetText(kStandardSizes, sizes);
  ShowProduct();
  for (int i = 0; i < std::ssize(spec.buildoutBar); ++i) FillList(kBuildouts.first + i, BuildoutSizes(i), spec.buildoutBar[i]);
}

void Ksn_22::ShowProduct() {
  const std::string title = "『Qarvo』で使用する鉄筋の径", mark(places_.Mark());
  SetText(kAreaTitle, mark.empty() ? title : title + Format("（%s** は高強度せん断補強筋）", mark.c_str()));
  ShowPlaces();
  Enable(kDrop, places_.CrowdsOut());
  Enable(kReset, places_.CrowdsOut() || (places_.IsFull() && places_.WouldCrowd()));
}

void Ksn_22::ShowPlaces() {
  for (int id = kPlaces.first; id <= kPlaces.last; ++id) {
    SetText(id, places_.Label(id - kPlaces.first));
    Tick(id, 0);
  }
}

int Ksn_22::MarkedPlace() const {
  for (int id = kPlaces.first; id <= kPlaces.last; ++id) {
    if (Ticked(id)) return id - kPlaces.first;
  }
  return -1;
}

void Ksn_22::EvCommand(int key) {
  const int id = Focused();
  const bool inList = id == kProducts || kBuildouts.Has(id);
  if (key == kReset || key == kDrop) {
    PressButton(key);
  } else if (inList && (key == kUp || key == kDown)) {
    const int before = Selected(id);
    StepInList(id, key == kUp ? -1 : 1);
    if (id == kProducts && Selected(id) != before) EvSelChange(id);
  } else if (key == kEnter && id == kProducts) {
    OpenList(id, false);
    Focus(Enabled(kDrop) ? kPlaces.first : kF10);
  } else if (key == kEnter && id == kPlaces.last) {
    if (MarkedPlace() < 0 || !Focus(kDrop)) Focus(kF10);
  } else {
    if (key == kEnter && inList) OpenList(id, false);
    SettingsDialog::EvCommand(key);
  }
}

void Ksn_22::EvSelChange(int id) {
  if (kBuildouts.Has(id)) Follow(kEnter);
  if (id != kProducts || Selected(id) < 0) return;
  places_.ChooseProduct(Selected(id), products_[static_cast<std::size_t>(Selected(id))]);
  ShowProduct();
}

void Ksn_22::Command(int id) {
  if (id == kDrop) return DropBar();
  if (id != kReset) return SettingsDialog::Command(id);
  places_.Reset();
  ShowPlaces();
  Enable(kReset, places_.CrowdsOut());
  Enable(kDrop, places_.WouldCrowd());
}

void Ksn_22::DropBar() {
  const int place = MarkedPlace();
  const char* const fault = place < 0                      ? "削除する径を選択（チェック）して下さい！"
                            : !places_.CrowdsOut()         ? "これ以上削除することは出来ません！"
                            : !places_.IsProductBar(place) ? "極太径は、削除出来ません。"
                                                           : nullptr;
  if (fault) return void(Refuse(Focused(), fault, "Error !", Loud));
  const std::string question = Format("' %s ' の径を削除します。よろしいでしょうか？", places_.Label(place).c_str());
  if (!platform::Ask(Handle(), question, "確 認！", platform::Icon::Information, platform::OnEnter::No)) return;
  places_.Drop(place);
  ShowPlaces();
  Enable(kDrop, places_.CrowdsOut());
  Focus(kF10);
}

bool Ksn_22::StoreSpec() {
  if (!library_) return true;  // nothing was offered
  EstimationSpec& spec = session_.spec;
  if (places_.Product() != spec.productName[group_].view()) {
    platform::Beep();
    platform::Box(Handle(), "既に断面データを入力済みの場合は、フープ、スタラップの\n\n鉄筋径を見直す必要があります。", "注 意！",
                  platform::Icon::Information);
  }
  places_.StoreIn(spec);
  for (int id = kBuildouts.first; id <= kBuildouts.last; ++id) {
    if (Selected(id) >= 0) spec.buildoutBar[id - kBuildouts.first] = Selected(id);
  }
  return true;
}

void Ksn_22::Report() {
  library_ = {};
  SettingsDialog::Report();
}

}  // namespace

std::unique_ptr<Dialog> DiameterDialog(Dialog& owner, Session& session, int group) {
  return std::make_unique<Ksn_22>(owner, session, group);
}

}  // namespace specedit
