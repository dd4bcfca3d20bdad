#include "takeoffcalc/main_dialog.h"

#include <algorithm>
#include <utility>

#include "common/core/number.h"
#include "common/files/record_files.h"
#include "common/files/today.h"
#include "common/rules/spec_defaults.h"
#include "takeoffcalc/engine/input_check.h"
#include "takeoffcalc/engine/left_out.h"
#include "takeoffcalc/keys.h"
#include "takeoffcalc/main_layout.h"
#include "takeoffcalc/progress_dialog.h"
#include "ui/messages.h"
#include "ui/programs.h"

using namespace ui;
using enum TakeoffOptions::Word;

namespace {

constexpr int kTallyWatch = 500;  // ms
constexpr int kLastFields[] = {kEndStorey, kMiscItems, kBars, kFormulas, kInStock, kUnequalWelds, kFoundationColumns};

bool IsList(int id) { return kStoreyLists.Has(id) || id == kStockFrom || kWeldLists.Has(id) || id == kFoundationColumns; }
bool HasThreeStates(int box) { return kMemberBoxes.Has(box) && box < kWalls; }

std::string Today(const ProjectRecord& project) {
  TodayRecord today;
  GetToday(today);
  const std::string weekday(today.weekdayName), era(project.eraName.view());
  if (era.empty()) return Format("   %4d年 %2d月 %2d日(%s)", today.year, today.month, today.day, weekday.c_str());
  return Format("%s %2d年 %2d月 %2d日(%s)", era.c_str(), today.year - project.eraBase, today.month, today.day, weekday.c_str());
}

}  // namespace

Hir_1::Hir_1(Dialog& frame) : Dialog(&frame, IDD_DIALOG_1, IDA_ACCEL_1) {}

void Hir_1::EvInitDialog() {
  if (!ReadProject()) {
    Close();
    return;
  }
  SetText(kDate, Today(session_.project));
  ShowOptions();
  Enable({106, 106}, false);
  Enable({108, 108}, false);
  Enable(kPlaceholder, false);
  Enable(kHelp, false);  // the system offers no help any more
  ShowHint(kChooseHint);
}

bool Hir_1::ReadProject() {
  auto& [drive, plan, project, spec, options] = session_;
  const ::Owner owner = Handle();
  if (!ReadDrvFile(owner, drive) || platform::Send(drive.launcher, {UM_LAUNCHER_QUERY}) == 0) return false;
  const std::string folder = session_.Folder();
  StoreyBlockLimits limits;
  if (!ReadKeyPlan(owner, folder, plan, limits)) {
    if (!platform::Exists(PathOf(folder, "kpl.dat"))) ShowFileError(owner, "kpl.dat", FileFault::Open);
    return false;
  }
  if (plan.earthwork != 0) {
    platform::Box(owner,
                  "現在土工事の計算のため、他の階層の基礎を基礎階で使用しています。\n\n"
                  "拾い出し処理は“基礎のコピー処理”で復旧処理後に使用可能となります。",
                  "警告！", platform::Icon::Information);
    return false;
  }
  if (!platform::Exists(PathOf(folder, "ksn.dat"))) {
    platform::Box(owner, "積算仕様ファイルが開けません！", "ERROR!");
    return false;
  }
  if (!engine::CheckSettings(owner, folder) || !ReadSpecFile(owner, folder, spec)) return false;
  if (MendSpliceRules(spec)) UpdateRecord<EstimationSpec>(owner, PathOf(folder, "ksn.dat"), MendSpliceRules);
  ReadKojFile(owner, folder, project);
  if (!ReadTakeoffOptions(owner, folder, options)) return false;
  return Register(Handle());
}

bool Hir_1::Register(platform::Window handle) {
  return UpdateRecord<DriveSettings>(Handle(), "drv.dat", [&](DriveSettings& stored) {
    stored.takeoffcalc = handle;
    session_.drive.takeoffcalc = handle;
  });
}

void Hir_1::Report() {  // however it ends
  if (session_.drive.takeoffcalc == Handle()) Register(0);
  platform::Post(Owner().Handle(), {UM_CLOSE_FRAME, 999});
}

void Hir_1::ShowHint(int code) { SetText(kHintLine, MainHint(code)); }

void Hir_1::ShowMark(int box) {
  const char* const marks[] = {"", "●", "◎"};
  SetText(box - 60, marks[std::clamp(Ticked(box), 0, 2)]);
}

// Keys

void Hir_1::EvCommand(int key) {
  if (kKeyButtons.Has(key)) {
    if (Enabled(key)) {
      Focus(key);
      FlashButton(key);
      Command(key);
    } else if (key == kF4) {
      OpenSection(kF4);
    }
    return;
  }
  switch (key) {
    case kEnter: return CmEnter();
    case kEscape:
      if (section_ == kIdle) Close();
      return;
    case kUp:
    case kDown:
      if (IsList(Focused())) return MoveInList(key == kUp ? -1 : 1);
      Follow(*this, kMainMoves, key);
      return;
    case kHome: return OpenCalculator(Handle());
    case kPadMinus:
    case kMinus: return SetBoxes(0);
    case kPadPlus:
    case kPlus: return SetBoxes(1);
    case kMakerInfo: return ShowMakerInfo(Handle());
    default: return;
  }
}

void Hir_1::Command(int id) {
  if (id == kF9) return StartTakeoffRun();
  if (id == kF10) return CmEnd();
  if (kKeyButtons.Has(id)) return OpenSection(id);
  if (id == kAsCalculated || id == kInStock) {
    Tick(kAsCalculated, id == kAsCalculated);
    Tick(kInStock, id == kInStock);
  } else if (kMemberBoxes.Has(id) || kMaterialBoxes.Has(id) || kOutputBoxes.Has(id)) {
    CycleBox(id);
  }
}

// The click has ticked or cleared it; a third state, each member its own entry, lies between.
void Hir_1::CycleBox(int box) {
  if (HasThreeStates(box) && Ticked(box) == 0 && Text(box - 60) == "●") Tick(box, 2);
  ShowMark(box);
}

void Hir_1::SetBoxes(int state) {  // from the focused one to the end of its group
  const int from = Focused();
  for (const Ids group : {kMemberBoxes, kMaterialBoxes, kOutputBoxes}) {
    if (!group.Has(from)) continue;
    for (int box = from; box <= group.last; ++box) {
      if (box == kPlaceholder) continue;
      Tick(box, state);
      ShowMark(box);
    }
  }
}

void Hir_1::CmEnter() {
  const int from = Focused();
  if (section_ == kRunning) return;
  if (kKeyButtons.Has(from)) return Command(from);
  if (std::ranges::count(kLastFields, from)) LeaveSection();
  Follow(*this, kMainMoves, kEnter);
}

void Hir_1::MoveInList(int step) {
  const int list = Focused(), line = Selected(list) + step;
  if (line < 0 || line >= lines_[list]) return platform::Beep();
  Select(list, line);
}

// Sections

void Hir_1::OpenSection(int key) {
  static constexpr struct {
    int key, first;
  } kFirstFields[] = {{101, kStartStorey}, {102, kIsolatedFootings}, {103, kConcrete},
                      {kF4, kTallyTables}, {105, kAsCalculated},     {kF7, kWeldsOfColumns}};
  const int focused = Focused();
  if (key == kF4 && section_ != kIdle && IsList(focused) && focused != kFoundationColumns) {
    listOpen_ = !listOpen_;
    return OpenList(focused, listOpen_);
  }
  const auto section = std::ranges::find(kFirstFields, key, [](const auto& field) { return field.key; });
  if (section == std::end(kFirstFields) || section_ == kRunning) return;
  section_ = static_cast<Section>(key - 100);
  Focus(section->first);
  Enable({101, kF9}, false);
}

void Hir_1::LeaveSection() {
  section_ = kIdle;
  for (const Ids keys : {Ids{101, 105}, Ids{kF7, kF7}, Ids{kF9, kF10}}) Enable(keys);
  ShowHint(kChooseHint);
}

void Hir_1::CmEnd() {
  if (section_ == kIdle) return Close();
  if (section_ == kStoreys && Selected(kEndStorey) < Selected(kStartStorey)) {
    platform::Beep();
    return platform::Box(Handle(), "入力エラー！", "ERROR !");
  }
  LeaveSection();
}

void Hir_1::EvSetFocus(int id) { ShowHint(kKeyButtons.Has(id) ? kChooseHint : id); }

void Hir_1::EvKillFocus(int id) {
  if (!IsList(id)) return;
  if (std::exchange(listOpen_, false)) OpenList(id, false);
  if (kStoreyLists.Has(id) && Selected(kEndStorey) < Selected(kStartStorey)) Select(kEndStorey, Selected(kStartStorey));
}

void Hir_1::EvSelChange(int id) {
  if (id != kFoundationColumns && IsList(id)) CmEnter();
}

// The run

void Hir_1::StartTakeoffRun() {
  if (section_ != kIdle || !ChoicesAreComplete()) return;
  section_ = kRunning;
  Enable(kKeyButtons, false);
  if (!StoreChoices()) return BecomeIdle();
  progress_ = &Open(std::make_unique<Hir_2>(*this, session_, project_));
  ShowHint(kRunningHint);
}

int Hir_1::EvMessage(Message message) {
  if (message.number == UM_TAKEOFF_AUTORUN) {
    automatic_ = true;
    PostKey(kF9);
    return 1;
  }
  if (message.number != UM_TAKEOFF_DONE || section_ != kRunning || (progress_ && progress_->Shown())) return 0;
  progress_ = nullptr;
  if (message.word == 1) TellLeftOut();
  if (message.word == 1 && session_.options.word[TallyTables] != 0 && StartProgram(Handle(), "tallyrun.exe", "ERROR TALLYRUN", &tally_)) {
    StartTimer(1, kTallyWatch);
    return 0;
  }
  BecomeIdle();
  return 0;
}

void Hir_1::TellLeftOut() {
  const std::string members = engine::MembersWithoutSection(*project_, session_.options);
  if (members.empty()) return;
  platform::Beep();
  platform::Box(Handle(), "断面が登録されていない部材は、拾い出していません。\n\n" + members, "警告！");
}

void Hir_1::EvTimer(int) {  // the tally tells its end; it may also end without a word
  if (section_ != kRunning || tally_ == 0) return;
  if (!std::exchange(tallyEnded_, !platform::Runs(tally_))) return StartTimer(1, kTallyWatch);  // its message may still be on the way
  platform::Box(Handle(), "集計処理が途中で終了しました！", "ERROR TALLYRUN");
  BecomeIdle();
}

void Hir_1::BecomeIdle() {
  tally_ = 0;
  tallyEnded_ = false;
  project_.reset();
  LeaveSection();
  Focus(kF10);
  if (std::exchange(automatic_, false)) PostKey(kF10);
}
