// The estimator carries an estimation specification from job to job, through one of the library's five slots
#include "common/core/number.h"
#include "common/files/record_files.h"
#include "common/rules/spec_defaults.h"
#include "specedit/dialogs.h"
#include "ui/messages.h"

namespace specedit {

namespace {

using namespace ui;

constexpr int kSlots = 5, kNameBytes = 66;
constexpr int kHeading = 100, kNameFrame = 199, kNameTitle = 200, kName = 201, kList = 202;
constexpr const char* kListHeading = "No.  計算ライブラリー";

// clang-format off
const Control kReadControls[] = {
    {Label,  kHeading,   {10, 6, 200, 8}, kListHeading},
    {List,   kList,      {8, 16, 300, 52}},
    {Button, kF10,       {78, 74, 74, 14}, "[F10] 読み込み"},
    {Button, kEscape,    {164, 74, 74, 14}, "[ESC] 取り消し "},
    {Label,  kHintLine,  {8, 94, 300, 9}},
};
const Control kWriteControls[] = {
    {Frame,  kNameFrame, {8, 6, 300, 30}},
    {Label,  kNameTitle, {12, 10, 100, 8}, "《積算仕様名称》"},
    {Edit,   kName,      {12, 20, 292, 12}},
    {Label,  kHeading,   {10, 42, 200, 8}, kListHeading},
    {List,   kList,      {8, 52, 300, 52}},
    {Button, kF10,       {78, 110, 74, 14}, "[F10] 書き込み"},
    {Button, kEscape,    {164, 110, 74, 14}, "[ESC] 取り消し "},
    {Label,  kHintLine,  {8, 130, 300, 9}},
};
const Tint kTints[] = {{kHeading, kBlue}, {{kNameFrame, kNameTitle}, kBlue, kLightGrey}, {kHintLine, kRed}};
const Layout IDD_DIALOG_8 = {"「計算ﾗｲﾌﾞﾗﾘ」からの読み込み", 316, 106, kReadControls, kTints, kLightYellow};
const Layout IDD_DIALOG_9 = {"「計算ﾗｲﾌﾞﾗﾘ」への書き込み保存", 316, 142, kWriteControls, kTints, kLightYellow};

const Rules kReadRules = {
    .fields = {},
    .moves = {{kEnter, kList, kF10}},
    .hints = {{kList, "※　読み込むライブラリーを選択して下さい。"}},
    .report = {UM_MENU_CHILD_DONE, kF8},
    .endsCalculator = true,
    .restingHint = kRestingHint,
};
const Rules kWriteRules = {
    .fields = {{kName, 70, "%s", "※　積算仕様名を漢字（ 33 文字）で入力して下さい。"}},
    .moves = {{kEnter, kName, kList}},
    .hints = {{kList, "※　書き込み先ライブラリーを選択して下さい。"}},
    .report = {UM_MENU_CHILD_DONE, kF9},
    .endsCalculator = true,
    .restingHint = kRestingHint,
};
// clang-format on

class SlotDialog : public SettingsDialog {
 protected:
  using SettingsDialog::SettingsDialog;

  Folder Library() const { return session_.drive.libraryFolder.view(); }

  enum Listed { kFilledSlots, kAllSlots };
  void ListSlots(Listed listed, int line) {
    std::vector<std::string> lines;
    for (int slot = 1; slot <= kSlots; ++slot) {
      const std::string file = LibrarySlotName(Library(), slot);
      if (listed == kFilledSlots && !platform::Exists(file)) continue;
      EstimationSpec stored{};
      platform::File::ReadOnly(file).Read(0, BytesOf(stored));  // also of a damaged one, which is told when it is chosen
      slots_.push_back(slot);
      lines.push_back(Format(" %d: ", slot).append(stored.name.view()));
    }
    Fill(kList, lines);
    Select(kList, lines.empty() ? -1 : line);
    Focus(kList);
  }

  int ChosenSlot() const { return Selected(kList) < 0 ? 0 : slots_[static_cast<std::size_t>(Selected(kList))]; }

  int AskFor(const char* question, bool replaces) {  // the chosen slot; 0: there is none, or the estimator has said no
    const int slot = ChosenSlot();
    const platform::OnEnter preset = replaces ? platform::OnEnter::No : platform::OnEnter::Yes;
    if (slot == 0) platform::Beep();
    if (slot != 0 &&
        platform::Ask(Handle(), Format("ライブラリー No. %d の%s", slot, question), "確　認", platform::Icon::Question, preset))
      return slot;
    Focus(kList);
    return 0;
  }

  void EvCommand(int key) override {
    if (Focused() == kList && (key == kUp || key == kDown)) return StepInList(kList, key == kUp ? -1 : 1);
    SettingsDialog::EvCommand(key);
  }

 private:
  void EvDoubleClick(int) override { Key(kF10); }

  std::vector<int> slots_;  // of the lines
};

class Ksn_80 : public SlotDialog {
 public:
  Ksn_80(Dialog& menu, Session& session) : SlotDialog(menu, session, IDD_DIALOG_8, kReadRules) {}

 private:
  void ShowSpec() override { ListSlots(kFilledSlots, 0); }

  bool StoreSpec() override {
    const int slot = AskFor("データを読み込みます。", true);
    if (slot == 0) return false;
    SetText(kHintLine, "ファイル読み込み中・・・");
    const bool read = ReadLibrarySlot(Library(), session_.spec, slot);
    SetText(kHintLine, "");
    if (read) {
      ApplySpecDefaults(session_.spec);
      return true;
    }
    const std::string file = LibrarySlotName(Library(), slot);
    if (!platform::Exists(file)) return Refuse(kList, kOpenError, "Error !", Loud);
    ShowFileError(Handle(), file, FileFault::Read);
    Focus(kList);
    return false;
  }
};

class Ksn_90 : public SlotDialog {
 public:
  Ksn_90(Dialog& menu, Session& session) : SlotDialog(menu, session, IDD_DIALOG_9, kWriteRules) {}

 private:
  void ShowSpec() override {
    SetEntry(kName, std::string(session_.spec.name.view()));
    ListSlots(kAllSlots, 1);
  }

  bool TakeEntry(int, std::string& text) override {
    text.resize(CutText(text, kNameBytes).size());
    return true;
  }

  void EvCommand(int key) override { SlotDialog::EvCommand(key == kEnter && Focused() == kList ? kF10 : key); }

  bool StoreSpec() override {
    const int slot = AskFor("ファイルへ書き込みます。", platform::Exists(LibrarySlotName(Library(), ChosenSlot())));
    if (slot == 0) return false;
    session_.spec.slot = slot;
    EstimationSpec named = session_.spec;  // the job keeps its own name
    named.name.set(Entry(kName));
    SetText(kHintLine, "ファイル書き込み中・・・");
    const bool written = WriteLibrarySlot(Library(), named, slot);
    SetText(kHintLine, "");
    return written || Refuse(kList, Format("ライブラリー No. %d の書き込みに失敗しました。", slot), "ERROR !", Loud);
  }
};

}  // namespace

std::unique_ptr<Dialog> LibraryReadDialog(Dialog& menu, Session& session) { return std::make_unique<Ksn_80>(menu, session); }
std::unique_ptr<Dialog> LibraryWriteDialog(Dialog& menu, Session& session) { return std::make_unique<Ksn_90>(menu, session); }

}  // namespace specedit
