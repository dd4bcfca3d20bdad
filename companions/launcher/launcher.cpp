#include "companions/launcher/launcher.h"

#include "common/core/number.h"
#include "common/files/damage.h"
#include "common/files/new_project.h"
#include "common/files/printing.h"
#include "common/files/record_files.h"
#include "common/records/member_files.h"
#include "common/records/programs.h"
#include "companions/launcher/project_dialogs.h"
#include "ui/messages.h"
#include "ui/moves.h"
#include "ui/programs.h"

using namespace ui;

namespace {

constexpr const char* kTitle = "積算メニュー";
constexpr int kNew = 101, kOpen = 102, kKeyPlan = 103, kPlan = 106, kTakeoff = 107, kReports = 108, kEnd = 110, kBuilding = 301,
              kFolder = 302;
constexpr Ids kEditors = {103, 108}, kSections = {201, 208}, kButtons = {101, 208};
enum : int { kUp = 1, kDown, kLeft, kRight };
constexpr Colour kBlue = {0, 0, 191}, kLightGrey = {192, 192, 192}, kYellow = {255, 255, 223};

constexpr MenuProgram kPrograms[] = {kGridedit, kSpecedit, kFitsect, kPlanedit, kTakeoffcalc, kTallyprint};  // in the order of the buttons
// clang-format off
const Control kControls[] = {
    {Frame,  700,       {6, 6, 228, 26}},
    {Label,  100,       {12, 10, 40, 8}, "工事名称\tフォルダー", {0, 11}},
    {Label,  kBuilding, {56, 10, 176, 8}},
    {Label,  kFolder,   {56, 21, 176, 8}},
    {Label,  100,       {10, 38, 60, 8}, "工事と処理\t断面登録", {122, 0}},
    {Button, {101, 108}, {8, 49, 116, 14}, "［Ｆ１］  新規工事      \t［Ｆ２］  工事を開く    \t［Ｆ３］  キープラン入力\t［Ｆ４］  積算仕様入力  \t"
                                           "［Ｆ５］  建具登録      \t［Ｆ６］  伏図入力      \t［Ｆ７］  拾い出し      \t［Ｆ８］  明細表の印刷  ", {0, 17}},
    {Button, kSections,  {130, 49, 104, 14}, "［１］  独立基礎    \t［２］  連続基礎    \t［３］  基礎梁      \t［４］  柱          \t"
                                             "［５］  大梁・片持梁\t［６］  小梁        \t［７］  床板        \t［８］  壁          ", {0, 17}},
    {Button, kEnd,       {130, 188, 104, 14}, "［Ｆ10］  終　　了  "},
};
const KeyCommand kKeys[] = {
    {platform::F1, 101}, {platform::F2, 102}, {platform::F3, 103}, {platform::F4, 104}, {platform::F5, 105}, {platform::F6, 106},
    {platform::F7, 107}, {platform::F8, 108}, {platform::F10, kEnd},
    {'1', 201}, {'2', 202}, {'3', 203}, {'4', 204}, {'5', 205}, {'6', 206}, {'7', 207}, {'8', 208},
    {platform::Up, kUp}, {platform::Down, kDown}, {platform::Left, kLeft}, {platform::Right, kRight},
};
// clang-format on
const Tint kTints[] = {{100, kBlue}, {700, kBlue, kYellow}};
const Layout kLayout = {kTitle, 240, 208, kControls, kTints, kLightGrey};

MenuProgram ProgramOf(int button) {
  if (kSections.Has(button)) return {kSectionFiles[button - kSections.first].program, kSectionFiles[button - kSections.first].title};
  return kPrograms[button - kEditors.first];
}

}  // namespace

std::unique_ptr<Launcher> StartLauncher() {
  if (!platform::CanMeetOthers()) {
    platform::Box({}, "プログラム間の連絡に使うフォルダーが使用出来ません。\n\n環境変数 XDG_RUNTIME_DIR を確認して下さい。", "Error !");
    return nullptr;
  }
  if (const platform::Window running = platform::FindTopLevel(kTitle)) {
    platform::Raise(running);
    return nullptr;
  }
  return std::make_unique<Launcher>();
}

Launcher::Launcher() : MenuDialog(nullptr, kLayout, kKeys, kButtons) {}

void Launcher::EvInitDialog() {
  if (!CheckFoldersAreWritable(Handle(), {})) return Close();
  if (platform::Exists("drv.dat"))
    UpdateRecord<DriveSettings>(Handle(), "drv.dat", [&](DriveSettings& drive) { drive.launcher = Handle(); });
  ReadProject();
  ShowProject();
  Focus(folder_.empty() ? kNew : kEditors.first);
}

void Launcher::ReadProject() {
  DriveSettings drive{};
  KeyPlan plan{};
  folder_.clear();
  if (!platform::Exists("drv.dat") || !ReadDrvFile(Handle(), drive)) return;
  named_ = drive.projectFolder.view();
  if (named_.empty()) return;
  if (PrepareWorkplace(Handle(), drive.libraryFolder.view()) && CanBeOpened(Handle(), named_, plan)) folder_ = named_;
  building_ = plan.buildingName.view();
}

void Launcher::ShowProject() {
  SetText(kBuilding, folder_.empty() ? "（工事を選んで下さい）" : building_);
  SetText(kFolder, folder_);
  SetCaption(folder_.empty() ? kTitle : Format("%s 『%s』", kTitle, building_.c_str()));
  for (const Ids ids : {kEditors, kSections})
    for (int id = ids.first; id <= ids.last; ++id) Enable(id, !folder_.empty() && !platform::InstalledProgram(ProgramOf(id).file).empty());
}

const char* Launcher::Running() const { return RunningOf({kEditors, kSections}); }

const char* Launcher::RunningOf(std::initializer_list<Ids> buttons) const {
  for (const Ids ids : buttons) {
    for (int id = ids.first; id <= ids.last; ++id) {
      const auto started = processes_.find(id);
      const char* const title = ProgramOf(id).title;
      if ((started != processes_.end() && platform::Runs(started->second)) || platform::FindTopLevel(title)) return title;
    }
  }
  return nullptr;
}

// The plan editor keeps the grid and the sections as it has read them; it reads the other files again. A take-off and the printing
// of reports read them all, one after the other, and would mix what was before a change with what comes after it.
const char* Launcher::InTheWayOf(int button) const {
  if (button == kReports) return nullptr;
  if (ReportsArePrinted()) return ProgramOf(kReports).title;
  if (button == kTakeoff) return RunningOf({{kKeyPlan, kPlan}, kSections});
  if (const char* const takeoff = RunningOf({kTakeoff})) return takeoff;
  if (button == kPlan) return RunningOf({kKeyPlan, kSections});
  return button == kKeyPlan || kSections.Has(button) ? RunningOf({kPlan}) : nullptr;
}

void Launcher::TellRunning(const char* title) const {
  platform::Box(Handle(), Format("%s が起動中です。\n\n終了してから実行して下さい。", title), "注　意！", platform::Icon::Information);
}

void Launcher::EvCommand(int key) {
  switch (key) {
    case kUp: return Step(-1);
    case kDown: return Step(+1);
    case kLeft: return Step(kNew - kSections.first);
    case kRight: return Step(kSections.first - kNew);
    default: PressButton(key);
  }
}

void Launcher::Step(int distance) {  // past the buttons of programs that are not there
  for (int id = Focused() + distance; kButtons.Has(id); id += distance)
    if (Focus(id)) return;
}

void Launcher::Command(int id) {
  if (id == kEnd) return EvSysCommand();
  if (id != kNew && id != kOpen) return Start(id);
  if (const char* const running = Running()) return TellRunning(running);
  MenuDialog::Command(id);
}

std::unique_ptr<Dialog> Launcher::ChildOf(int button) {
  if (button == kNew) return std::make_unique<NewProjectDialog>(*this);
  return std::make_unique<OpenProjectDialog>(*this, named_);
}

void Launcher::Start(int button) {
  if (OpenChild() || (!kEditors.Has(button) && !kSections.Has(button))) return;
  const auto [file, title] = ProgramOf(button);
  if (const platform::Window running = platform::FindTopLevel(title)) return platform::Raise(running);
  if (platform::Runs(processes_[button])) return;  // its window is about to come
  if (const char* const running = InTheWayOf(button)) return TellRunning(running);
  if (KeyPlan plan{}; !CanBeOpened(Handle(), folder_, plan)) return;  // a program may have been killed since
  if (kSections.Has(button) && !UpdateRecord<DriveSettings>(Handle(), "drv.dat", [](DriveSettings& drive) {
        drive.planListener = 0;
        drive.sectionMode = 1;  // with all data, not only by name
      }))
    return;
  StartProgram(Handle(), file, file, &processes_[button]);
}

int Launcher::EvMessage(Message message) {
  const Rect screen = platform::Screen();
  switch (message.number) {
    case UM_LAUNCHER_QUERY: return (screen.bottom - screen.top) << 16 | (screen.right - screen.left);
    case UM_LAUNCHER_LAYOUT: return zoom > 1;
    case UM_LAUNCHER_CHILD_DONE:
      EvChildDone();
      if (message.word) ReadProject();
      ShowProject();
      if (!folder_.empty()) Focus(kEditors.first);
      return 0;
    default: return 0;  // that a program has ended is seen when it matters
  }
}

void Launcher::EvSysCommand() {
  if (const char* const running = Running())
    if (!platform::Ask(Handle(), Format("%s が起動中です。\n\nメニューを終了しますか？", running), "確　認！")) return;
  Close();
}

void Launcher::Report() { platform::Quit(); }
